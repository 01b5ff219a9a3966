-- Load combinations of the building codes. Sample values, not for construction.
-- IBC: the allowable stress combinations of ASCE 7-05 (IBC 2009), 7-10 (2012, 2015), 7-16 (2018, 2021) and 7-22
-- (2024). NBC: table 4.1.3.2.-A of the codes of 2010 (edition "2005") and 2015.
-- A combination counts for a member that carries all its load types, so each mixture of types has a row.

-- build_data lists the building codes with the factors that bring snow and wind, as they are entered, to service
-- level.
CREATE TEMP TABLE Edition AS
SELECT Combinations AS Code, Edition, 1000 * row_number() OVER (ORDER BY Combinations, Edition) AS FirstID,
       ServiceSnow AS Snow, ServiceWind AS Wind, iif(Combinations = 'IBC ASD', 0.7, 1) AS Quake
FROM (SELECT DISTINCT Combinations, Edition, ServiceSnow, ServiceWind FROM DesignCode);

-- Edition '' is every edition that has no row of its own for the element. Element 1 is dead load alone and 2 dead
-- and floor load; 90 and 92 check a concentrated load, whose factor stands under Floor. LongFloor and LongSnow weigh
-- floor and snow against the dead load when the duration of a mixture is found (CSA O86: the standard-term load is
-- L + 0.5 S or S + 0.5 L; the live load of a roof is part of L).
CREATE TEMP TABLE Mixture (Code, Edition, Element, Elements, Duration, Dead, Floor, Snow, Roof, Wind, Quake,
                           LongFloor, LongSnow);
INSERT INTO Mixture VALUES
    --                                       duration  D     L     S     R     W     E
    ('IBC ASD', '',      1, 'D',               0.90, 1,    0,    0,    0,    0,    0,    0, 0),
    ('IBC ASD', '',      2, 'D+L',             1.00, 1,    1,    0,    0,    0,    0,    0, 0),
    ('IBC ASD', '',      3, 'D+S',             1.15, 1,    0,    1,    0,    0,    0,    0, 0),
    ('IBC ASD', '',      4, 'D+R',             1.25, 1,    0,    0,    1,    0,    0,    0, 0),
    ('IBC ASD', '',      5, 'D+L+S',           1.15, 1,    0.75, 0.75, 0,    0,    0,    0, 0),
    ('IBC ASD', '',      6, 'D+L+R',           1.25, 1,    0.75, 0,    0.75, 0,    0,    0, 0),
    ('IBC ASD', '',      7, 'D+W',             1.60, 1,    0,    0,    0,    1,    0,    0, 0),
    ('IBC ASD', '',      8, 'D+E',             1.60, 1,    0,    0,    0,    0,    1,    0, 0),
    ('IBC ASD', '',      9, 'D+L+W',           1.60, 1,    0.75, 0,    0,    0.75, 0,    0, 0),
    ('IBC ASD', '',     10, 'D+S+W',           1.60, 1,    0,    0.75, 0,    0.75, 0,    0, 0),
    ('IBC ASD', '',     11, 'D+R+W',           1.60, 1,    0,    0,    0.75, 0.75, 0,    0, 0),
    ('IBC ASD', '',     12, 'D+L+S+W',         1.60, 1,    0.75, 0.75, 0,    0.75, 0,    0, 0),
    ('IBC ASD', '',     13, 'D+L+R+W',         1.60, 1,    0.75, 0,    0.75, 0.75, 0,    0, 0),
    ('IBC ASD', '',     14, 'D+L+E',           1.60, 1,    0.75, 0,    0,    0,    0.75, 0, 0),
    ('IBC ASD', '',     15, 'D+L+S+E',         1.60, 1,    0.75, 0.75, 0,    0,    0.75, 0, 0),
    ('IBC ASD', '',     16, 'D+W',             1.60, 0.6,  0,    0,    0,    1,    0,    0, 0),
    ('IBC ASD', '',     17, 'D+E',             1.60, 0.6,  0,    0,    0,    0,    1,    0, 0),
    ('IBC ASD', '',     18, 'D+S+E',           1.60, 1,    0,    0.75, 0,    0,    0.75, 0, 0),
    ('IBC ASD', '2009', 19, 'D+R+E',           1.60, 1,    0,    0,    0.75, 0,    0.75, 0, 0),
    ('IBC ASD', '2009', 20, 'D+L+R+E',         1.60, 1,    0.75, 0,    0.75, 0,    0.75, 0, 0),
    ('IBC ASD', '',     90, 'Safe',            1.00, 1,    1,    0,    0,    0,    0,    0, 0),

    ('NBC LSD', '',      1, 'D',               0.65, 1.4,  0,    0,    0,    0,    0,    0, 0),
    ('NBC LSD', '',      2, 'D+L',             1.00, 1.25, 1.5,  0,    0,    0,    0,    1, 0),
    ('NBC LSD', '',      3, 'D+S',             1.00, 1.25, 0,    1.5,  0,    0,    0,    0, 1),
    ('NBC LSD', '',      4, 'D+R',             1.00, 1.25, 0,    0,    1.5,  0,    0,    0, 0),
    ('NBC LSD', '2005',  5, 'D+L+S',           1.00, 1.25, 1.5,  0.5,  0,    0,    0,    1, 0.5),
    ('NBC LSD', '2005',  6, 'D+L+S',           1.00, 1.25, 0.5,  1.5,  0,    0,    0,    0.5, 1),
    ('NBC LSD', '',      5, 'D+L+S',           1.00, 1.25, 1.5,  1.0,  0,    0,    0,    1, 0.5),
    ('NBC LSD', '',      6, 'D+L+S',           1.00, 1.25, 1.0,  1.5,  0,    0,    0,    0.5, 1),
    ('NBC LSD', '',      7, 'D+W',             1.15, 1.25, 0,    0,    0,    1.4,  0,    0, 0),
    ('NBC LSD', '',      8, 'D+L+W',           1.15, 1.25, 0.5,  0,    0,    1.4,  0,    0, 0),
    ('NBC LSD', '',      9, 'D+S+W',           1.15, 1.25, 0,    0.5,  0,    1.4,  0,    0, 0),
    ('NBC LSD', '',     10, 'D+E',             1.15, 1,    0,    0,    0,    0,    1,    0, 0),
    ('NBC LSD', '',     11, 'D+L+E',           1.15, 1,    0.5,  0,    0,    0,    1,    0, 0),
    ('NBC LSD', '',     12, 'D+W',             1.15, 0.9,  0,    0,    0,    1.4,  0,    0, 0),
    ('NBC LSD', '',     13, 'D+L+W',           1.15, 1.25, 1.5,  0,    0,    0.4,  0,    0, 0),
    ('NBC LSD', '',     14, 'D+S+W',           1.15, 1.25, 0,    1.5,  0,    0.4,  0,    0, 0),
    ('NBC LSD', '',     15, 'D+L+R',           1.00, 1.25, 1.5,  0,    1.5,  0,    0,    1, 0),
    ('NBC LSD', '',     16, 'D+R+W',           1.15, 1.25, 0,    0,    0.5,  1.4,  0,    0, 0),
    ('NBC LSD', '',     17, 'D+R+W',           1.15, 1.25, 0,    0,    1.5,  0.4,  0,    0, 0),
    ('NBC LSD', '',     18, 'D+L+R+W',         1.15, 1.25, 0.5,  0,    0.5,  1.4,  0,    0, 0),
    ('NBC LSD', '',     19, 'D+L+R+W',         1.15, 1.25, 1.5,  0,    1.5,  0.4,  0,    0, 0),
    ('NBC LSD', '',     20, 'D+S+E',           1.15, 1,    0,    0.25, 0,    0,    1,    0, 0),
    ('NBC LSD', '',     21, 'D+L+S+E',         1.15, 1,    0.5,  0.25, 0,    0,    1,    0, 0),
    ('NBC LSD', '',     22, 'D+R+E',           1.15, 1,    0,    0,    0.5,  0,    1,    0, 0),
    ('NBC LSD', '',     23, 'D+L+R+E',         1.15, 1,    0.5,  0,    0.5,  0,    1,    0, 0),
    -- Where the dead load holds a member down that live loads lift, its factor is 0.9.
    ('NBC LSD', '',     24, 'D+L',             1.00, 0.9,  1.5,  0,    0,    0,    0,    1, 0),
    ('NBC LSD', '',     25, 'D+S',             1.00, 0.9,  0,    1.5,  0,    0,    0,    0, 1),
    ('NBC LSD', '',     26, 'D+R',             1.00, 0.9,  0,    0,    1.5,  0,    0,    0, 0),
    ('NBC LSD', '2005', 27, 'D+L+S',           1.00, 0.9,  1.5,  0.5,  0,    0,    0,    1, 0.5),
    ('NBC LSD', '2005', 28, 'D+L+S',           1.00, 0.9,  0.5,  1.5,  0,    0,    0,    0.5, 1),
    ('NBC LSD', '',     27, 'D+L+S',           1.00, 0.9,  1.5,  1.0,  0,    0,    0,    1, 0.5),
    ('NBC LSD', '',     28, 'D+L+S',           1.00, 0.9,  1.0,  1.5,  0,    0,    0,    0.5, 1),
    ('NBC LSD', '',     29, 'D+L+R',           1.00, 0.9,  1.5,  0,    1.5,  0,    0,    1, 0),
    ('NBC LSD', '',     30, 'D+L+W',           1.15, 0.9,  0.5,  0,    0,    1.4,  0,    0, 0),
    ('NBC LSD', '',     31, 'D+S+W',           1.15, 0.9,  0,    0.5,  0,    1.4,  0,    0, 0),
    ('NBC LSD', '',     32, 'D+L+W',           1.15, 0.9,  1.5,  0,    0,    0.4,  0,    0, 0),
    ('NBC LSD', '',     33, 'D+S+W',           1.15, 0.9,  0,    1.5,  0,    0.4,  0,    0, 0),
    ('NBC LSD', '',     34, 'D+R+W',           1.15, 0.9,  0,    0,    0.5,  1.4,  0,    0, 0),
    ('NBC LSD', '',     35, 'D+R+W',           1.15, 0.9,  0,    0,    1.5,  0.4,  0,    0, 0),
    ('NBC LSD', '',     36, 'D+L+R+W',         1.15, 0.9,  0.5,  0,    0.5,  1.4,  0,    0, 0),
    ('NBC LSD', '',     37, 'D+L+R+W',         1.15, 0.9,  1.5,  0,    1.5,  0.4,  0,    0, 0),
    ('NBC LSD', '',     90, 'Safe',            1.00, 1.25, 1.5,  0,    0,    0,    0,    0, 0),
    ('NBC LSD', '',     92, 'Safe',            1.00, 0.9,  1.5,  0,    0,    0,    0,    0, 0);

INSERT INTO LoadCombinations
SELECT FirstID + Element, Element, Elements, '', 'Strength', e.Code, e.Edition, Duration,
       Dead, Floor, round(m.Snow * e.Snow, 4), Roof, round(m.Wind * e.Wind, 4), round(m.Quake * e.Quake, 4),
       0, LongFloor, LongSnow, Roof > 0, 0, 0
FROM Edition e JOIN Mixture m ON m.Code = e.Code AND m.Edition = (
    SELECT max(Edition) FROM Mixture WHERE Code = e.Code AND Element = m.Element AND Edition IN ('', e.Edition))
ORDER BY FirstID, Element;
-- Since ASCE 7-22 only a tenth of the snow counts beside an earthquake.
UPDATE LoadCombinations SET Snow = 0.1
WHERE [Building Code] = 'IBC ASD' AND Edition >= '2024' AND Snow > 0 AND Quake > 0;

-- Deflections: the partner of each strength combination, under the same element, but for the check load and
-- those against uplift. Limit states design takes the loads as they are.
INSERT INTO LoadCombinations
SELECT ID + 500, [Element ID], Elements, '', 'Service', [Building Code], Edition, [Load Duration],
       Dead, Floor, Snow, Roof, Wind, Quake, 0, 0, 0, 0, 0, 0
FROM LoadCombinations
WHERE Elements <> 'Safe' AND Dead >= 1;
UPDATE LoadCombinations
SET Dead = Dead > 0, Floor = Floor > 0, Snow = Snow > 0, Roof = Roof > 0, Wind = Wind > 0, Quake = Quake > 0
WHERE [Use] = 'Service' AND [Building Code] = 'NBC LSD';

-- All loads of the member as they were entered.
INSERT INTO LoadCombinations
SELECT FirstID + 591, 91, 'Un-factored', '', 'Service', Code, Edition, 1, 1, 1, 1, 1, 1, 1, 0, 0, 0, 0, 0, 0
FROM Edition WHERE Code = 'NBC LSD';

UPDATE LoadCombinations SET Description = CASE Elements
    WHEN 'Safe' THEN 'Concentrated load'
    WHEN 'Un-factored' THEN 'Loads as entered'
    ELSE replace(replace(replace(replace(replace(replace(replace(Elements, '+', ', '),
        'D', 'Dead'), 'L', 'floor'), 'S', 'snow'), 'R', 'roof'), 'W', 'wind'), 'E', 'quake') END;
DROP TABLE Mixture;
DROP TABLE Edition;
