-- I-joists for allowable stress design. Sample values, not for construction: one ply at normal load duration, of
-- the order of the published trade standard for performance-rated I-joists.

-- EI in millions of lb-in2 and K in millions of lb; the moment in ft-lb; the weight in lb/ft; the cost of a foot is our
-- own and ranks the products. The reactions in lb are those at an end on 1.75 and 3.5 in of bearing, then the same with
-- web stiffeners, and those inside on 3.5 and 5.25 in; 0 where none is published.
CREATE TEMP TABLE Joist (Category, Item, Flange, Depth, EI, Moment, Shear,
                         EndShort, EndLong, EndShortStiffened, EndLongStiffened,
                         InnerShort, InnerLong, InnerShortStiffened, InnerLongStiffened, K, Weight, Cost);
INSERT INTO Joist VALUES
    ('Vek-I', '165', 1.75,    9.5,  161, 3225, 1120,  945, 1134, 1134, 1361, 1905, 2286, 2286, 2743, 4.94, 2.4, 2.10),
    ('Vek-I', '165', 1.75, 11.875,  280, 4170, 1420,  945, 1134, 1134, 1361, 1905, 2286, 2286, 2743, 6.18, 2.5, 2.30),
    ('Vek-I', '165', 1.75,     14,  407, 5030, 1710,  945, 1134, 1134, 1361, 1905, 2286, 2286, 2743, 7.28, 2.7, 2.60),
    ('Vek-I', '165', 1.75,     16,  556, 5840, 1970,  945, 1134, 1134, 1361, 1905, 2286, 2286, 2743, 8.32, 2.8, 2.90),
    ('Vek-I', '210',  2.5,    9.5,  193, 2735, 1120, 1080, 1296, 1296, 1555, 2160, 2592, 2592, 3110, 4.94, 2.6, 2.40),
    ('Vek-I', '210',  2.5, 11.875,  330, 3545, 1420, 1200, 1440, 1440, 1728, 2500, 3000, 3000, 3600, 6.18, 2.8, 2.60),
    ('Vek-I', '210',  2.5,     14,  482, 4270, 1710, 1200, 1440, 1440, 1728, 2500, 3000, 3000, 3600, 7.28, 2.9, 2.95),
    ('Vek-I', '210',  2.5,     16,  657, 4950, 1970, 1200, 1440, 1440, 1728, 2500, 3000, 3000, 3600, 8.32, 3.0, 3.30),
    ('Vek-I', '240',  2.5,    9.5,  231, 3780, 1120, 1080, 1296, 1296, 1555, 2160, 2592, 2592, 3110, 4.94, 2.6, 2.70),
    ('Vek-I', '240',  2.5, 11.875,  396, 4900, 1420, 1200, 1440, 1440, 1728, 2500, 3000, 3000, 3600, 6.18, 2.8, 2.95),
    ('Vek-I', '240',  2.5,     14,  584, 5895, 1710, 1200, 1440, 1440, 1728, 2500, 3000, 3000, 3600, 7.28, 2.9, 3.30),
    ('Vek-I', '240',  2.5,     16,  799, 6835, 1970, 1200, 1440, 1440, 1728, 2500, 3000, 3000, 3600, 8.32, 3.0, 3.70),
    ('Vek-I', '300',  3.5, 11.875,  547, 6940, 1420, 1280, 1536, 1536, 1843, 2760, 3312, 3312, 3974, 6.18, 3.1, 3.60),
    ('Vek-I', '300',  3.5,     14,  802, 8360, 1710, 1280, 1536, 1536, 1843, 3020, 3624, 3624, 4349, 7.28, 3.2, 4.00),
    ('Vek-I', '300',  3.5,     16, 1092, 9690, 1970, 1280, 1536, 1536, 1843, 3265, 3918, 3918, 4702, 8.32, 3.3, 4.45),
    ('Vek-IR', '165', 1.75,    9.5, 136.85, 2741,  952, 803, 964, 964, 1157, 1619, 1943, 1943, 2332, 4.199, 2.4, 1.785),
    ('Vek-IR', '165', 1.75, 11.875,    238, 3545, 1207, 803, 964, 964, 1157, 1619, 1943, 1943, 2332, 5.253, 2.5, 1.955);

-- What one unit of reinforcement adds at an overhang (ft-lb, lb).
CREATE TEMP TABLE Reinforcement (Category, Depth, Moment, Shear, Reaction);
INSERT INTO Reinforcement VALUES
    ('Vek-I',  9.5, 600, 400, 600), ('Vek-I',  11.875, 700, 450, 700), ('Vek-I', 14, 800, 500, 800),
    ('Vek-I',  16,  900, 550, 900),
    ('Vek-IR', 9.5, 510, 340, 510), ('Vek-IR', 11.875, 595, 383, 595);

-- The flanges of these joists are machine-rated lumber: psi, moduli in millions of psi, in the order of beams.sql.
CREATE TEMP TABLE FlangeWood (Fb, FbBottom, Fc, Ft, Fv, Fcp, MOE, StabilityMOE);
INSERT INTO FlangeWood VALUES (2400, 2400, 1800, 1600, 180, 625, 1.8, 1.8);

-- These joists also share the thickness of the flanges, 1.5 in, their longest web holes and the lengths of their
-- bearings. One whose depth has no reinforcement above is refused.
INSERT INTO Product
SELECT 'ICBO', Category, Item, Category, '%d ' || Category || ' ' || Item, 1, 'OSB', Flange, 1.5,
       Fb, FbBottom, Fc, Fcp, Ft, Fv,
       MOE, StabilityMOE,
       18, 800,
       0, Depth,
       EndShort, EndLong, EndShortStiffened, EndLongStiffened,
       InnerShort, InnerLong, InnerShortStiffened, InnerLongStiffened,
       1.75, 3.5, 1.75, 3.5,
       3.5, 5.25, 3.5, 5.25,
       Joist.Moment, Joist.Shear,
       EI, EI * 1.2, K,
       1,
       Weight, Cost,
       Reinforcement.Moment, Reinforcement.Shear, Reinforcement.Reaction
FROM Joist LEFT JOIN Reinforcement USING (Category, Depth) CROSS JOIN FlangeWood;

DROP TABLE Joist;
DROP TABLE Reinforcement;
DROP TABLE FlangeWood;
