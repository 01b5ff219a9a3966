-- The same products for limit states design in Canada. Sample values, not for construction.
-- Published values go into the two tables that follow, as in
--     INSERT INTO JoistResistance VALUES
--         ('Vek-I', '210', 9.5, 4100, 1720, 1650, 1980, 1980, 2370, 3300, 3960, 3960, 4750, 0, 0, 0);
-- A product without a row there gets the estimate below.

-- Factored resistances of an I-joist at normal load duration, in the units of joists.sql, and what one unit of
-- reinforcement adds to them. 0 where no reaction or reinforcement is published.
CREATE TEMP TABLE JoistResistance (Category, Item, Depth, Moment, Shear,
                                   EndShort, EndLong, EndShortStiffened, EndLongStiffened,
                                   InnerShort, InnerLong, InnerShortStiffened, InnerLongStiffened,
                                   AddedMoment, AddedShear, AddedReaction, PRIMARY KEY (Category, Item, Depth));

-- Specified strengths of a solid section in psi. The design applies the resistance factors itself: 0.9, and 0.8 for
-- bearing.
CREATE TEMP TABLE WoodStrength (Category, Item, Fb, FbBottom, Fc, Ft, Fv, Fcp, PRIMARY KEY (Category, Item));

-- Allowable values that were typed there are told by their size: what is published for Canada is always larger.
CREATE TEMP TABLE Published (
    Product CONSTRAINT
        "JoistResistance needs Category, Item and Depth of a joist, WoodStrength Category and Item of a solid section"
        CHECK (Product IS NOT NULL),
    IsLarger CONSTRAINT "Resistances (lb, ft-lb) and strengths (psi) for Canada are larger than the allowable values"
        CHECK (IsLarger));
INSERT INTO Published
SELECT Product.rowid, New.Moment > Product.Moment AND New.Shear > Product.Shear
       AND EndShort NOT BETWEEN 1 AND ExtReaction1 AND EndLong NOT BETWEEN 1 AND ExtReaction2
       AND EndShortStiffened NOT BETWEEN 1 AND ExtReaction3 AND EndLongStiffened NOT BETWEEN 1 AND ExtReaction4
       AND InnerShort NOT BETWEEN 1 AND IntReaction1 AND InnerLong NOT BETWEEN 1 AND IntReaction2
       AND InnerShortStiffened NOT BETWEEN 1 AND IntReaction3 AND InnerLongStiffened NOT BETWEEN 1 AND IntReaction4
FROM JoistResistance AS New LEFT JOIN Product
    ON Section = 1 AND (Product.Category, Product.Item, Product.Depth) = (New.Category, New.Item, New.Depth)
UNION ALL
SELECT Product.rowid, New.Fb > Product.Fb AND New.FbBottom > Product.FbBottom AND New.Fc > Product.Fc
       AND New.Ft > Product.Ft AND New.Fv > Product.Fv AND New.Fcp > Product.Fcp
FROM WoodStrength AS New LEFT JOIN Product
    ON Section = 2 AND (Product.Category, Product.Item) = (New.Category, New.Item);

-- The estimate: a member shall carry the same loads by both methods where the live load is three times the dead load.
-- Its resistance is then its allowable value times the mean load factor, (1.25 x 1 + 1.5 x 3) / (1 + 3) = 1.4375.
CREATE TEMP TABLE Canadian AS SELECT * FROM Product;
UPDATE Canadian SET
    CodeFamily = 'NBC',
    Moment = round(Moment * 1.4375), Shear = round(Shear * 1.4375),
    ExtReaction1 = round(ExtReaction1 * 1.4375), ExtReaction2 = round(ExtReaction2 * 1.4375),
    ExtReaction3 = round(ExtReaction3 * 1.4375), ExtReaction4 = round(ExtReaction4 * 1.4375),
    IntReaction1 = round(IntReaction1 * 1.4375), IntReaction2 = round(IntReaction2 * 1.4375),
    IntReaction3 = round(IntReaction3 * 1.4375), IntReaction4 = round(IntReaction4 * 1.4375),
    MomentReinforcement = round(MomentReinforcement * 1.4375),
    ShearReinforcement = round(ShearReinforcement * 1.4375),
    ReactionReinforcement = round(ReactionReinforcement * 1.4375);
UPDATE Canadian SET
    Fb = round(Fb * 1.4375 / 0.9), FbBottom = round(FbBottom * 1.4375 / 0.9), Fc = round(Fc * 1.4375 / 0.9),
    Ft = round(Ft * 1.4375 / 0.9), Fv = round(Fv * 1.4375 / 0.9), Fcp = round(Fcp * 1.4375 / 0.8),
    RepetitiveFactor = min(RepetitiveFactor, 1.1)  -- CSA O86, members of a system
WHERE Section = 2;  -- of joists, flange stresses only tell how far buckling reduces the moment

UPDATE Canadian SET
    Moment = New.Moment, Shear = New.Shear,
    ExtReaction1 = EndShort, ExtReaction2 = EndLong, ExtReaction3 = EndShortStiffened, ExtReaction4 = EndLongStiffened,
    IntReaction1 = InnerShort, IntReaction2 = InnerLong,
    IntReaction3 = InnerShortStiffened, IntReaction4 = InnerLongStiffened,
    MomentReinforcement = AddedMoment, ShearReinforcement = AddedShear, ReactionReinforcement = AddedReaction
FROM JoistResistance AS New
WHERE (Canadian.Category, Canadian.Item, Canadian.Depth) = (New.Category, New.Item, New.Depth);
UPDATE Canadian SET Fb = New.Fb, FbBottom = New.FbBottom, Fc = New.Fc, Ft = New.Ft, Fv = New.Fv, Fcp = New.Fcp
FROM WoodStrength AS New
WHERE (Canadian.Category, Canadian.Item) = (New.Category, New.Item);

INSERT INTO Product SELECT * FROM Canadian;
DROP TABLE Canadian;
DROP TABLE Published;
DROP TABLE WoodStrength;
DROP TABLE JoistResistance;
