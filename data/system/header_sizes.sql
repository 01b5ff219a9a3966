-- Headers that joists hang from, by kind: width of one ply and depth in inches, as they are commonly sold. Sample
-- values, not for construction. A plate and a nailer lie flat, so that their width and height change places in the
-- list. Project files hold the numbers of sizes (kind, ply, depth): they never change.

CREATE TEMP TABLE Depth (Kind, No, Height, Name);
INSERT INTO Depth VALUES
    (1, 1, 5.5, '5-1/2'), (1, 2, 7.25, '7-1/4'), (1, 3, 9.25, '9-1/4'), (1, 4, 11.25, '11-1/4'),
    (2, 1, 9, '9'), (2, 2, 12, '12'), (2, 3, 15, '15'), (2, 4, 18, '18'), (2, 5, 21, '21'), (2, 6, 24, '24'),
    (3, 1, 9.5, '9-1/2'), (3, 2, 11.875, '11-7/8'), (3, 3, 14, '14'), (3, 4, 16, '16'),
    (4, 1, 7.25, '7-1/4'), (4, 2, 9.25, '9-1/4'), (4, 3, 9.5, '9-1/2'), (4, 4, 11.25, '11-1/4'),
    (4, 5, 11.875, '11-7/8'), (4, 6, 14, '14'), (4, 7, 16, '16'), (4, 8, 18, '18'),
    (5, 1, 8, '8'), (5, 2, 16, '16'), (5, 3, 24, '24');

-- 1 sawn lumber, 2 glued-laminated, 3 I-joists, 4 laminated veneer and strand lumber, 5 masonry and concrete
CREATE TEMP TABLE Ply (Kind, No, Width, Plies, Name);
INSERT INTO Ply VALUES
    (1, 1, 1.5, 1, '1-1/2'), (1, 2, 1.5, 2, '(2) 1-1/2'), (1, 3, 1.5, 3, '(3) 1-1/2'), (1, 4, 3.5, 1, '3-1/2'),
    (1, 5, 5.5, 1, '5-1/2'),
    (2, 1, 3.125, 1, '3-1/8'), (2, 2, 5.125, 1, '5-1/8'), (2, 3, 6.75, 1, '6-3/4'),
    (3, 1, 1.75, 1, '1-3/4'), (3, 2, 2.5, 1, '2-1/2'), (3, 3, 3.5, 1, '3-1/2'), (3, 4, 1.75, 2, '(2) 1-3/4'),
    (3, 5, 2.5, 2, '(2) 2-1/2'),
    (4, 1, 1.75, 1, '1-3/4'), (4, 2, 1.75, 2, '(2) 1-3/4'), (4, 3, 1.75, 3, '(3) 1-3/4'), (4, 4, 3.5, 1, '3-1/2'),
    (4, 5, 5.25, 1, '5-1/4'),
    (5, 1, 7.625, 1, '7-5/8'), (5, 2, 9.625, 1, '9-5/8'), (5, 3, 11.625, 1, '11-5/8');

INSERT INTO HeaderSizes
SELECT Kind * 100 + Ply.No * 10 + Depth.No, Ply.Name || ' x ' || Depth.Name, Width, Height, Plies
FROM Ply JOIN Depth USING (Kind)
ORDER BY 1;

INSERT INTO HeaderSizes VALUES  -- 6 top plates of walls, 7 nailers on steel
    (601, '(2) 2x4 Plate', 3.5, 1.5, 2),
    (602, '(2) 2x6 Plate', 5.5, 1.5, 2),
    (603, '(2) 2x8 Plate', 7.25, 1.5, 2),
    (701, '2x4 (Nailer)', 3.5, 1.5, 1),
    (702, '2x6 (Nailer)', 5.5, 1.5, 1),
    (703, '2x8 (Nailer)', 7.25, 1.5, 1),
    (704, '2x10 (Nailer)', 9.25, 1.5, 1);

INSERT INTO HeaderSizeGroups SELECT HeaderSizeID, HeaderSizeID / 100, 0 FROM HeaderSizes;

-- Which kind a header type of the hanger request takes; from 65537 on they are ledgers.
INSERT INTO HeaderTypeSizeGroup VALUES
    (1, 1), (2, 1), (3, 1), (4, 1), (9, 2), (12, 4), (13, 4), (14, 4), (15, 5), (24, 5), (43, 3), (44, 3),
    (50, 7), (51, 6), (52, 6), (53, 6), (54, 6), (55, 6), (56, 6), (57, 6), (58, 6), (59, 6), (60, 6),
    (65537, 1), (65539, 1), (65540, 1), (65548, 4), (65549, 4), (65550, 4);

DROP TABLE Depth;
DROP TABLE Ply;
