-- Rectangular sections for allowable stress design. Sample values, not for construction: the laminated veneer line
-- is of the order of published evaluation reports, glued-laminated beams (24F, balanced for one span) and sawn
-- lumber (No. 2 Douglas fir) of the national design standard for wood.

-- psi, moduli in millions of psi. The cost is that of a cubic foot; it is our own and ranks the products.
CREATE TEMP TABLE Wood (Category, Item, Series, Material, Name, Fb, FbBottom, Fc, Ft, Fv, Fcp, MOE, StabilityMOE,
                        Repetitive, Cost);
INSERT INTO Wood VALUES
    ('ZQ..',  'Kestrum', 'Kestrum', 'LVL', 'Kestrum',                2900, 2900, 2600, 1900, 285, 750, 2.0, 2.0, 1,    38),
    ('SS..',  'No.2',    'SS',      'DF',  'No.2 Douglas Fir-Larch',  900,  900, 1350,  575, 180, 625, 1.6, 1.6, 1.15, 12),
    ('GLB..', '24F',     'GLB',     'DF',  '24F GluLam',             2400, 1850, 1600, 1100, 265, 650, 1.8, 1.6, 1,    30);

CREATE TEMP TABLE Width (Category, Width);  -- inches
INSERT INTO Width VALUES ('ZQ..', 1.75), ('SS..', 1.5), ('SS..', 3.5), ('GLB..', 3.125), ('GLB..', 5.125);
CREATE TEMP TABLE Depth (Category, Depth);
INSERT INTO Depth VALUES
    ('ZQ..', 7.25), ('ZQ..', 9.25), ('ZQ..', 9.5), ('ZQ..', 11.25), ('ZQ..', 11.875), ('ZQ..', 14), ('ZQ..', 16),
    ('SS..', 5.5), ('SS..', 7.25), ('SS..', 9.25), ('SS..', 11.25),
    ('GLB..', 9), ('GLB..', 12), ('GLB..', 15), ('GLB..', 18), ('GLB..', 21), ('GLB..', 24);

-- The shortest bearings are 1.5 in at an end and 3 in inside; stiffeners have no place here.
INSERT INTO Product
SELECT 'ICBO', Category, Item, Series, '%w x %d ' || Name, 2, Material, 0, 0,
       Fb, FbBottom, Fc, Fcp, Ft, Fv,
       MOE, StabilityMOE,
       0, 0,
       Width, Depth,
       round(Fcp * Width * 1.5), round(Fcp * Width * 1.5), round(Fcp * Width * 1.5), round(Fcp * Width * 1.5),
       round(Fcp * Width * 3), round(Fcp * Width * 3), round(Fcp * Width * 3), round(Fcp * Width * 3),
       1.5, 1.5, 1.5, 1.5,
       3, 3, 3, 3,
       round(Fb * Width * Depth * Depth / 6 / 12), round(Fv * Width * Depth * 2 / 3),
       MOE * Width * Depth * Depth * Depth / 12, MOE * Width * Depth * Depth * Depth / 12,
       MOE * Width * Depth * 5 / 12,  -- shear modulus E / 16, form factor 6 / 5
       Repetitive,
       35, Cost * Width * Depth / 144,
       0, 0, 0
FROM Wood LEFT JOIN Width USING (Category) LEFT JOIN Depth USING (Category)
ORDER BY Wood.rowid, Width, Depth;

DROP TABLE Wood;
DROP TABLE Width;
DROP TABLE Depth;
