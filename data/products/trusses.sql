-- Open-web trusses. Only their depths matter here: the truss engine designs them. The wood values are those of
-- their chords. Sample values, not for construction.

INSERT INTO Product
WITH Series(Item) AS (VALUES ('N'), ('T')),
     Depths(Depth) AS (VALUES (12) UNION ALL SELECT Depth + 2 FROM Depths WHERE Depth < 48)  -- inches
SELECT 'ICBO', 'Vek-QW', Item, 'Vek-QW', '%d Vek-QW ' || Item, 0, 'STEEL', 3.5, 1.5,
       2400, 2400, 1800, 625, 1600, 180,  -- psi
       1.8, 1.8,
       0, 0,
       0, Depth,
       0, 0, 0, 0, 0, 0, 0, 0,
       1.75, 3.5, 1.75, 3.5, 3.5, 5.25, 3.5, 5.25,
       0, 0,
       0, 0, 0.45 * Depth,
       1,
       0, 3 + 0.05 * Depth,
       0, 0, 0
FROM Series JOIN Depths
ORDER BY Item, Depth;
