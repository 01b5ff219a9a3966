-- What members are used for, and the loads that the codes ask for. Sample values, not for construction.
-- Live loads in psf and concentrated loads in lb: for the United States table 1607.1 of the IBC, for Canada tables
-- 4.1.5.3 and 4.1.5.9 of the NBC, rounded from kPa and kN. Snow loads are the site's own and stand here in steps.

-- One row for both countries; the Canadian class has the number of the other plus 100. Members start with the
-- classes 19 (floor), 22 (roof) and 27 (snow).
CREATE TEMP TABLE Occupancy (ID, [Use], Description, Residential, Live, Partition, Concentrated,
                             CanadaLive, CanadaPartition, CanadaConcentrated);
INSERT INTO Occupancy VALUES
    (19, 'Floor',     'Residential, living areas',          1,  40,  0,    0,  40,  0,    0),
    (20, 'Floor',     'Residential, sleeping areas',        1,  30,  0,    0,  40,  0,    0),
    (21, 'Floor',     'Residential, attic with storage',    1,  20,  0,  200,  30,  0,  300),
    (41, 'Floor',     'Office, first floor',                0,  50, 15, 2000, 100, 21, 2000),
    (23, 'Floor',     'Office, upper floors',               0,  50, 15, 2000,  50, 21, 2000),
    (24, 'Floor',     'Office, lobby or corridor',          0, 100,  0, 2000, 100,  0, 2000),
    (25, 'Floor',     'Retail, first floor',                0, 100,  0, 1000, 100,  0, 1000),
    (26, 'Floor',     'Retail, upper floors',               0,  75, 15, 1000, 100,  0, 1000),
    (34, 'Floor',     'Hotel, guest rooms',                 0,  40,  0,    0,  40,  0,    0),
    (35, 'Floor',     'School, classrooms',                 0,  40, 15, 1000,  50, 21, 1000),
    (36, 'Floor',     'Hospital, patient rooms',            0,  40, 15, 1000,  40, 21, 2000),
    (37, 'Floor',     'Library, reading rooms',             0,  60, 15, 1000,  61, 21, 1000),
    (38, 'Floor',     'Assembly, movable seats',            0, 100,  0,    0, 100,  0,    0),
    (39, 'Floor',     'Storage, light',                     0, 125,  0,    0, 100,  0,    0),
    (22, 'Roof',      'Roof',                               0,  20,  0,  300,  21,  0,  300),
    (27, 'Snow Roof', 'Snow roof, 25 psf',                  0,  25,  0,    0,  25,  0,    0),
    (28, 'Snow Roof', 'Snow roof, 30 psf',                  0,  30,  0,    0,  30,  0,    0),
    (29, 'Snow Roof', 'Snow roof, 35 psf',                  0,  35,  0,    0,  35,  0,    0),
    (30, 'Snow Roof', 'Snow roof, 40 psf',                  0,  40,  0,    0,  40,  0,    0),
    (31, 'Snow Roof', 'Snow roof, 50 psf',                  0,  50,  0,    0,  50,  0,    0),
    (32, 'Snow Roof', 'Snow roof, 60 psf',                  0,  60,  0,    0,  60,  0,    0),
    (33, 'Snow Roof', 'Snow roof, 70 psf',                  0,  70,  0,    0,  70,  0,    0),
    (40, 'Wind',      'Wind, 20 psf',                       0,  20,  0,    0,  20,  0,    0);

-- How long the load of a use acts (per cent), and its load type.
CREATE TEMP TABLE Duration ([Use], LoadType, States, Canada);
INSERT INTO Duration VALUES
    ('Floor',     1, 100, 100),
    ('Snow Roof', 2, 115, 100),
    ('Roof',      3, 125, 100),
    ('Wind',      4, 160, 115);

INSERT INTO AppClasslist
SELECT ID, ID + 100, Description, [Use], 'IBC ASD', Live, Partition, Concentrated, States, LoadType, Residential, 0
FROM Occupancy JOIN Duration USING ([Use])
ORDER BY Occupancy.rowid;

INSERT INTO AppClasslist
SELECT ID + 100, ID, Description, [Use], 'NBC LSD', CanadaLive, CanadaPartition, CanadaConcentrated, Canada, LoadType,
       Residential, 0
FROM Occupancy JOIN Duration USING ([Use])
ORDER BY Occupancy.rowid;

DROP TABLE Occupancy;
DROP TABLE Duration;
