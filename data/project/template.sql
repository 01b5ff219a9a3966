-- What a new project file holds: one folder with one joist.

INSERT INTO Project (Project) VALUES ('New Folder');

INSERT INTO Application (ProjID, AppClassID, LiveLoad, DeadLoad, MemUse)
VALUES (1, 19, 40, 15, 'Glued Floor Joist');

INSERT INTO Spans (ProjID, AppID, Mark, Span1, Tributary, UnbracedBottom, CheckPerformance)
VALUES (1, 1, 'New Type', 20, 16 / 12.0, -1, -1);

INSERT INTO Product (SpanID, Series, Product, Profile, Depth, OC, SectionType, MemType, Glued, Sheathing)
VALUES (1, 'Vek-I', '210', 'Parallel', 14, 16, 'Joist', 'Joist', -1, 4);
