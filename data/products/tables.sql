-- The products as the data file holds them: one row for each size, those of one product in one run by width and
-- rising depth. Sample values, not for construction.

CREATE TABLE Product (
    CodeFamily TEXT NOT NULL DEFAULT 'ICBO',  -- 'ICBO' the United States, 'NBC' Canada
    Category TEXT, Item TEXT, Series TEXT,
    Name TEXT,                  -- %w and %d are the width and the depth
    Section SHORT,              -- 0 open web, 1 I-joist, 2 solid
    Material TEXT,              -- of the web; of a solid section its own
    FlangeWidth SINGLE, FlangeThickness SINGLE,  -- inches
    Fb SINGLE, FbBottom SINGLE,  -- psi: bending, and bending with the bottom edge in compression
    Fc SINGLE, Fcp SINGLE, Ft SINGLE, Fv SINGLE,  -- psi
    MOE SINGLE, StabilityMOE SINGLE,  -- millions of psi
    LongHoleMaxLength SINGLE, LongHoleShear SINGLE,  -- inches, lb

    Width SINGLE, Depth SINGLE,  -- inches
    -- lb at four bearings (inches): short and long, then both with web stiffeners
    ExtReaction1 LONG, ExtReaction2 LONG, ExtReaction3 LONG, ExtReaction4 LONG,
    IntReaction1 LONG, IntReaction2 LONG, IntReaction3 LONG, IntReaction4 LONG,
    ExtBearing1 SINGLE, ExtBearing2 SINGLE, ExtBearing3 SINGLE, ExtBearing4 SINGLE,
    IntBearing1 SINGLE, IntBearing2 SINGLE, IntBearing3 SINGLE, IntBearing4 SINGLE,
    Moment LONG, Shear LONG,            -- ft-lb, lb
    EI SINGLE, GluedEI SINGLE, K SINGLE,  -- millions of lb-in2, and of lb: shear deflection is 8 M / K
    RepetitiveFactor SINGLE,
    Weight SINGLE,     -- lb/ft of an I-joist, lb/ft3 of other sections
    CostValue SINGLE,  -- of a foot; it only ranks the products
    MomentReinforcement LONG, ShearReinforcement LONG, ReactionReinforcement LONG  -- each unit adds ft-lb, lb
);
