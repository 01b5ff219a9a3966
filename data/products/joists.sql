-- I-joists for allowable stress design. Sample values, not for construction: one ply at normal load duration, of
-- the order of the published trade standard for performance-rated I-joists.

-- EI in millions of lb-in2 and K in millions of lb; the moment in ft-lb; the reactions in lb are those of 1.75 in
-- of bearing at an end and 3.5 in inside; the weight in lb/ft; the cost of a foot is our own and ranks the products.
CREATE TEMP TABLE Joist (Item, Flange, Depth, EI, Moment, Shear, EndReaction, InnerReaction, K, Weight, Cost);
INSERT INTO Joist VALUES
    ('165', 1.75,  9.5,    161, 3225, 1120,  945, 1905, 4.94, 2.4, 2.10),
    ('165', 1.75, 11.875,  280, 4170, 1420,  945, 1905, 6.18, 2.5, 2.30),
    ('165', 1.75, 14,      407, 5030, 1710,  945, 1905, 7.28, 2.7, 2.60),
    ('165', 1.75, 16,      556, 5840, 1970,  945, 1905, 8.32, 2.8, 2.90),
    ('210', 2.5,   9.5,    193, 2735, 1120, 1080, 2160, 4.94, 2.6, 2.40),
    ('210', 2.5,  11.875,  330, 3545, 1420, 1200, 2500, 6.18, 2.8, 2.60),
    ('210', 2.5,  14,      482, 4270, 1710, 1200, 2500, 7.28, 2.9, 2.95),
    ('210', 2.5,  16,      657, 4950, 1970, 1200, 2500, 8.32, 3.0, 3.30),
    ('240', 2.5,   9.5,    231, 3780, 1120, 1080, 2160, 4.94, 2.6, 2.70),
    ('240', 2.5,  11.875,  396, 4900, 1420, 1200, 2500, 6.18, 2.8, 2.95),
    ('240', 2.5,  14,      584, 5895, 1710, 1200, 2500, 7.28, 2.9, 3.30),
    ('240', 2.5,  16,      799, 6835, 1970, 1200, 2500, 8.32, 3.0, 3.70),
    ('300', 3.5,  11.875,  547, 6940, 1420, 1280, 2760, 6.18, 3.1, 3.60),
    ('300', 3.5,  14,      802, 8360, 1710, 1280, 3020, 7.28, 3.2, 4.00),
    ('300', 3.5,  16,     1092, 9690, 1970, 1280, 3265, 8.32, 3.3, 4.45);

-- What one unit of reinforcement adds at an overhang (ft-lb, lb).
CREATE TEMP TABLE Reinforcement (Depth, Moment, Shear, Reaction);
INSERT INTO Reinforcement VALUES
    (9.5, 600, 400, 600), (11.875, 700, 450, 700), (14, 800, 500, 800), (16, 900, 550, 900);

-- The residential line is item 165 in its two smaller depths, with a share of all its values.
CREATE TEMP TABLE Line (Category, Item, LargestDepth, Share);
INSERT INTO Line VALUES
    ('Vek-I',  '165', 16, 1), ('Vek-I', '210', 16, 1), ('Vek-I', '240', 16, 1), ('Vek-I', '300', 16, 1),
    ('Vek-IR', '165', 12, 0.85);

-- A longer bearing and web stiffeners raise a reaction by a fifth each, a glued deck the stiffness.
CREATE TEMP TABLE Raised (Bearing, Stiffened, GluedEI);
INSERT INTO Raised VALUES (1.2, 1.2, 1.2);

INSERT INTO Product
SELECT 'ICBO', Category, Item, Category, '%d ' || Category || ' ' || Item, 1, 'OSB', Flange, 1.5,
       2400, 2400, 1800, 625, 1600, 180,  -- psi, of the flanges: machine-rated lumber
       1.8, 1.8,
       18, 800,
       0, Depth,
       round(EndReaction * Share),
       round(EndReaction * Share * Bearing),
       round(EndReaction * Share * Stiffened),
       round(EndReaction * Share * Bearing * Stiffened),
       round(InnerReaction * Share),
       round(InnerReaction * Share * Bearing),
       round(InnerReaction * Share * Stiffened),
       round(InnerReaction * Share * Bearing * Stiffened),
       1.75, 3.5, 1.75, 3.5,
       3.5, 5.25, 3.5, 5.25,
       round(Joist.Moment * Share), round(Joist.Shear * Share),
       EI * Share, EI * Share * GluedEI, K * Share,
       1,
       Weight, Cost * Share,
       round(Reinforcement.Moment * Share), round(Reinforcement.Shear * Share), round(Reinforcement.Reaction * Share)
FROM Line JOIN Joist USING (Item) JOIN Reinforcement USING (Depth) JOIN Raised
WHERE Depth <= LargestDepth
ORDER BY Line.rowid, Depth;

DROP TABLE Joist;
DROP TABLE Reinforcement;
DROP TABLE Line;
DROP TABLE Raised;
