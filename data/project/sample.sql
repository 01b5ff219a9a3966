-- The sample project: one member of each kind that a house needs first.

INSERT INTO Project (JobNo, Project, Location, Designer, "Desc", BuildingCode)
VALUES ('2025-001', 'Lakeside house', 'Duluth, Minnesota', 'A. Designer',
        'Sample project. Its products are sample values, not for construction.', 0x10020);

INSERT INTO Application (AppID, ProjID, AppClassID, LiveLoad, DeadLoad, LoadDur, LoadDurIndex, MemUse)
VALUES (1, 1, 19, 40, 15, 100, 1, 'Glued Floor Joist'),
       (2, 1, 30, 40, 15, 115, 2, 'Snow Roof Joist'),
       (3, 1, 19, 40, 15, 100, 1, 'Floor Beam'),
       (4, 1, 19, 40, 15, 100, 1, 'Floor Beam'),
       (5, 1, 19, 40, 15, 100, 1, 'Glued Floor Joist'),
       (6, 1, 19, 40, 15, 100, 1, 'Glued Floor Joist'),
       (7, 1, 30, 40, 15, 115, 2, 'Snow Roof Joist');

INSERT INTO Spans (SpanID, ProjID, AppID, Mark, Span1, Span2, OHRight, Slope, Tributary, UnbracedBottom,
                   CheckPerformance, ClearSpan)
VALUES (1, 1, 1, 'J1 Living room floor',   16, 14, 0, 0, 16 / 12.0, 0,  -1, 0),
       (2, 1, 2, 'R1 Porch roof',          14, 0,  2, 4, 2,         0,  0, 0),
       (3, 1, 3, 'H1 Window header',       6,  0,  0, 0, 6,         -1, 0, 0),
       (4, 1, 4, 'B1 Kitchen beam',        14, 0,  0, 0, 6,         -1, 0, 0),
       (5, 1, 5, 'J2 Bath floor, drilled', 16, 0,  0, 0, 16 / 12.0, 0,  -1, 0),
       (6, 1, 6, 'T1 Floor over garage',   24, 0,  0, 0, 2,         0,  -1, -1),
       (7, 1, 7, 'T2 Garage roof',         28, 0,  0, 0.5, 2,       0,  0, -1);

INSERT INTO Product (SpanID, Series, Product, Profile, Depth, Width, OC, Multiple, SectionType, MemType, Glued,
                     LLDefl, TLDefl, Sheathing)
VALUES (1, 'Vek-I', '210',     'Parallel', 11.875, 0,    16, 1, 'Joist', 'Joist', -1, 480, 240, 4),
       (2, 'Vek-I', '165',     'Parallel', 9.5,    0,    24, 1, 'Joist', 'Snow',  0,  240, 180, 0),
       (3, 'ZQ..',  'Kestrum', 'Parallel', 9.25,   1.75, 0,  2, 'Beam',  'Beam',  0,  360, 240, 0),
       (4, 'ZQ..',  'Kestrum', 'Parallel', 11.875, 1.75, 0,  2, 'Beam',  'Beam',  0,  360, 240, 0),
       (5, 'Vek-I', '210',     'Parallel', 11.875, 0,    16, 1, 'Joist', 'Joist', -1, 480, 240, 4),
       (6, 'Vek-QW', 'T',      'Parallel', 20,     0,    24, 1, 'Joist', 'Joist', -1, 480, 240, 4),
       (7, 'Vek-QW', 'N',      'Pitched',  16,     0,    24, 1, 'Joist', 'Snow',  0,  240, 180, 0);

INSERT INTO Loads (SpanID, TypeCode, StLiveLoad, StDeadLoad, StartLoc, EndLoc, Units, LoadDur, LoadDurIndex, "Desc")
VALUES (3, 'U', 250, 150, 0,  6, 'plf', 115, 2, 'Roof above'),
       (4, 'P', 900, 450, 5,  0, 'lb',  100, 1, 'Post from the upper floor'),
       (4, 'P', 600, 300, 10, 0, 'lb',  100, 1, 'Stair header');

INSERT INTO HoleInfo (SpanID, Shape, Height, Width, Location, "Desc")
VALUES (5, 'Round',       6, 6, 4, 'Drain'),
       (5, 'Rectangular', 5, 7, 8, 'Duct');
