-- The products: one row for each size, in any order. Sample values, not for construction.
-- What the programs would misread is refused, and the build says why by the name of a constraint.

CREATE TABLE Product (
    -- 'ICBO' is allowable stress design. 'NBC' is limit states design: what an I-joist carries is then its factored
    -- resistance, while the design multiplies the strengths of solid sections by their resistance factors itself.
    CodeFamily TEXT NOT NULL CONSTRAINT "CodeFamily is 'ICBO' for the United States and 'NBC' for Canada"
        CHECK (CodeFamily IN ('ICBO', 'NBC')),

    -- Designers choose by Category and Item. The Category also decides what kind of product it is; 'Vek-IR' is the
    -- residential line. Lists show 'ZQ..' as 2.0E, 'SS..' as Sawn Lumber and 'GLB..' as GluLam.
    Category TEXT NOT NULL CONSTRAINT
        "Category is 'Vek-I' or 'Vek-IR' for I-joists and 'Vek-QW' for trusses; no other one contains Vek-I or QW"
        CHECK (CASE Section WHEN 0 THEN Category = 'Vek-QW' WHEN 1 THEN Category IN ('Vek-I', 'Vek-IR')
               ELSE Category NOT LIKE '%Vek-I%' AND Category NOT LIKE '%QW%' END),
    Item TEXT NOT NULL,  -- of a truss 'N' or 'T', its series in the truss engine

    -- No designer sees the Series, which all Items of a Category share. It decides the formulas of a solid section,
    -- unless the Material is 'LVL'.
    Series TEXT NOT NULL CONSTRAINT
        "Series is 'SS' for sawn lumber and 'GLB' for glued-laminated timber; only the Material 'LVL' takes others"
        CHECK (Section <> 2 OR Material = 'LVL' OR Series IN ('SS', 'GLB'))
        CONSTRAINT "Sawn lumber takes the size factors of NDS table 4A, which are not for 'SP' or timbers from 5 in on"
        CHECK (Series <> 'SS' OR (Material <> 'SP' AND Width < 5)),

    -- What sheets call the product; each Item has its own. %d stands for the depth, and %w for the width.
    Name TEXT NOT NULL CONSTRAINT "Name contains %d, and that of a solid section also %w"
        CHECK (instr(Name, '%d') AND (Section <> 2 OR instr(Name, '%w'))),
    Section INTEGER NOT NULL CONSTRAINT "Section is 0 for an open-web truss, 1 for an I-joist, 2 for a solid section"
        CHECK (Section IN (0, 1, 2)),

    -- Of the web; of a solid section its own. 'LVL' is laminated veneer lumber and decides the formulas. Hangers are
    -- chosen for it and for the species 'SP', 'DF', 'HF' and 'SPF'; 'SP' also decides the size factor of 'GLB'.
    Material TEXT NOT NULL CONSTRAINT "Material is 'LVL' or 'SP' for solid sections only"
        CHECK (Section = 2 OR Material NOT IN ('LVL', 'SP')),

    FlangeWidth REAL NOT NULL,
    FlangeThickness REAL NOT NULL CONSTRAINT
        "FlangeWidth and FlangeThickness are in inches, such as 2.5 and 1.5, and 0 for a solid section"
        CHECK (iif(Section = 2, FlangeWidth = 0 AND FlangeThickness = 0,
                   FlangeWidth BETWEEN 1 AND 8 AND FlangeThickness BETWEEN 0.5 AND FlangeWidth)),

    -- Fb is for bending, FbBottom for bending with the bottom edge in compression, Fc for compression along the grain,
    -- Fcp across it, Ft for tension, Fv for shear; of an I-joist they are those of its flanges. The design applies load
    -- duration itself, and multiplies Fb by a factor for the size: (12 / depth) ^ 0.136 for laminated veneer lumber,
    -- that of NDS table 4A for the grades Select Structural to No. 3 of sawn lumber, at most 1 for glued-laminated
    -- timber.
    Fb REAL NOT NULL, FbBottom REAL NOT NULL, Fc REAL NOT NULL, Fcp REAL NOT NULL, Ft REAL NOT NULL,
    Fv REAL NOT NULL
        CONSTRAINT "Fb, FbBottom, Fc, Fcp, Ft and Fv are in psi, such as 2400, 1850, 1600, 650, 1100 and 265"
        CHECK (min(Fb, FbBottom, Fc, Fcp, Ft, Fv) >= 50 AND max(Fb, FbBottom, Fc, Fcp, Ft, Fv) <= 10000)
        CONSTRAINT
        "Fv is less than Fcp and Ft, Ft at most Fb, and Fcp less than Ft in an I-joist and than Fc but in sawn lumber"
        CHECK (Fv < min(Fcp, Ft) AND (Fcp < Fc OR Series = 'SS') AND (Fcp < Ft OR Section <> 1) AND Ft <= Fb)
        CONSTRAINT "FbBottom is Fb, and less only in glued-laminated timber"
        CHECK (FbBottom = Fb OR (FbBottom < Fb AND Series = 'GLB')),
    MOE REAL NOT NULL CONSTRAINT "MOE is in millions of psi, such as 1.8" CHECK (MOE BETWEEN 0.5 AND 3),
    StabilityMOE REAL NOT NULL  -- about the weak axis, for buckling
        CONSTRAINT "StabilityMOE is E, not Emin, in millions of psi, such as 1.6 beside an MOE of 1.8"
        CHECK (StabilityMOE BETWEEN 0.7 * MOE AND 1.3 * MOE),

    -- The web holes of an I-joist that are longer than its web is deep; 0 allows none.
    LongHoleMaxLength REAL NOT NULL,
    LongHoleShear REAL NOT NULL
        CONSTRAINT "LongHoleMaxLength is in inches, such as 18, and LongHoleShear in lb, such as 800"
        CHECK (LongHoleMaxLength BETWEEN 0 AND 48 AND LongHoleShear BETWEEN 0 AND 2 * Shear),

    Width REAL NOT NULL CONSTRAINT
        "Width is in inches, such as 1.75, and at most the Depth; it is 0 for an I-joist or a truss"
        CHECK (iif(Section = 2, Width BETWEEN 1 AND Depth, Width = 0))
        CONSTRAINT "Sawn lumber has its actual size, such as 1.5 x 9.25 for a 2 x 10"
        CHECK (Series <> 'SS' OR (round(4 * Width) % 4 = 2 AND round(4 * Depth) % 4 = iif(Depth < 6, 2, 1))),
    Depth REAL NOT NULL CONSTRAINT "Depth is in inches, such as 11.875" CHECK (Depth BETWEEN 3 AND 80),

    -- What an I-joist carries at an end and at an inner support: 1 on a short bearing and 2 on a long one, 3 and 4 the
    -- same with web stiffeners. 0 means that none is published, and the joist does without. Sheets ask for
    -- stiffeners where a post brings more than ExtReaction2 at normal load duration, or than 1000 lb where that is 0.
    ExtReaction1 INTEGER NOT NULL, ExtReaction2 INTEGER NOT NULL,
    ExtReaction3 INTEGER NOT NULL, ExtReaction4 INTEGER NOT NULL,
    IntReaction1 INTEGER NOT NULL, IntReaction2 INTEGER NOT NULL,
    IntReaction3 INTEGER NOT NULL, IntReaction4 INTEGER NOT NULL
        CONSTRAINT "The reactions are in lb; an I-joist has some, such as 1200 at an end, and no less inside"
        CHECK (min(ExtReaction1, ExtReaction2, ExtReaction3, ExtReaction4) >= 0
               AND min(IntReaction1, IntReaction2, IntReaction3, IntReaction4) >= 0
               AND (Section <> 1 OR max(ExtReaction1, ExtReaction3) BETWEEN 1 AND max(IntReaction1, IntReaction3)
                    AND max(IntReaction1, IntReaction2, IntReaction3, IntReaction4) <= 4 * Shear))
        CONSTRAINT "A reaction on a long bearing needs that on the short one beside it, and is no less"
        CHECK ((ExtReaction2 = 0 OR ExtReaction1 BETWEEN 1 AND ExtReaction2)
               AND (ExtReaction4 = 0 OR ExtReaction3 BETWEEN 1 AND ExtReaction4)
               AND (IntReaction2 = 0 OR IntReaction1 BETWEEN 1 AND IntReaction2)
               AND (IntReaction4 = 0 OR IntReaction3 BETWEEN 1 AND IntReaction4)),
    -- The lengths of these bearings. Of a solid section the first ones count, as the shortest that it may have.
    ExtBearing1 REAL NOT NULL, ExtBearing2 REAL NOT NULL, ExtBearing3 REAL NOT NULL, ExtBearing4 REAL NOT NULL,
    IntBearing1 REAL NOT NULL, IntBearing2 REAL NOT NULL, IntBearing3 REAL NOT NULL, IntBearing4 REAL NOT NULL
        CONSTRAINT "The bearings are in inches, such as 1.75 and 3.5, and no long one is shorter than the short one"
        CHECK (min(ExtBearing1, ExtBearing3, IntBearing1, IntBearing3) >= 1
               AND max(ExtBearing2, ExtBearing4, IntBearing2, IntBearing4) <= 24
               AND ExtBearing1 <= ExtBearing2 AND ExtBearing3 <= ExtBearing4
               AND IntBearing1 <= IntBearing2 AND IntBearing3 <= IntBearing4),

    -- Moment, Shear and EI count for I-joists only: those of a solid section follow from Fb, Fv and MOE.
    Moment INTEGER NOT NULL,
    Shear INTEGER NOT NULL CONSTRAINT "Moment is in ft-lb, such as 3545, and Shear in lb, such as 1420"
        CHECK (Section <> 1 OR Shear BETWEEN 40 * Depth AND 400 * Depth
               AND Moment BETWEEN 0.05 * Shear * Depth AND Shear * Depth),
    EI REAL NOT NULL  -- The flanges alone have MOE * width * thickness * (depth - thickness)^2 / 2.
        CONSTRAINT "EI is in millions of lb-in2, such as 330, and fits the MOE and the size of the flanges"
        CHECK (Section <> 1 OR 2 * EI / (MOE * FlangeWidth * FlangeThickness * (Depth - FlangeThickness)
                                         * (Depth - FlangeThickness)) BETWEEN 0.5 AND 2),
    GluedEI REAL NOT NULL,  -- with a glued deck; it is only listed, as the design works it out for each deck
    K REAL NOT NULL  -- The shear deflection is 8 M / K.
        CONSTRAINT "K is in millions of lb, such as 6.18 for an I-joist or 17.3 for a solid 1.75 x 11.875"
        CHECK (K / Depth / iif(Section = 2, MOE * Width, 1) BETWEEN 0.2 AND 1),

    RepetitiveFactor REAL NOT NULL  -- on the moment of members that share their loads
        CONSTRAINT "RepetitiveFactor is 1, or more, such as 1.15" CHECK (RepetitiveFactor BETWEEN 1 AND 1.5),
    Weight REAL NOT NULL CONSTRAINT
        "Weight is in lb/ft for an I-joist, such as 2.8, and in lb/ft3 for a solid section, such as 35"
        CHECK (CASE Section WHEN 0 THEN Weight >= 0 WHEN 1 THEN Weight BETWEEN 1 AND 15
               ELSE Weight BETWEEN 20 AND 70 END),
    CostValue REAL NOT NULL  -- of a foot; it only ranks the products
        CONSTRAINT "CostValue is above 0" CHECK (CostValue > 0),

    -- What each unit of reinforcement adds at an overhang; 0 allows none.
    MomentReinforcement INTEGER NOT NULL, ShearReinforcement INTEGER NOT NULL,
    ReactionReinforcement INTEGER NOT NULL
        CONSTRAINT "MomentReinforcement is in ft-lb and the other two in lb, none more than the joist carries by itself"
        CHECK (MomentReinforcement BETWEEN 0 AND Moment AND ShearReinforcement BETWEEN 0 AND Shear
               AND ReactionReinforcement BETWEEN 0 AND max(IntReaction1, IntReaction3))
) STRICT;

-- A corrected row has to take the place of the old one, also when its depth says 11.88 and not 11.875.
CREATE UNIQUE INDEX "This size of an Item is already there"
ON Product (CodeFamily, Category, Item, round(Width, 2), round(Depth, 2));

-- A joist that was copied for another depth has the values of the first one until they are replaced.
CREATE UNIQUE INDEX "Two depths of an I-joist have the same Moment"
ON Product (CodeFamily, Category, Item, iif(Section = 1, Moment, NULL));
CREATE UNIQUE INDEX "Two depths of an I-joist have the same EI"
ON Product (CodeFamily, Category, Item, iif(Section = 1, EI, NULL));
