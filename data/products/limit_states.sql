-- The same products for limit states design in Canada. Sample values, not for construction.
-- A member shall carry the same loads by both methods where the live load is three times the dead load. Its
-- resistance is then its allowable value times the mean load factor, (1.25 x 1 + 1.5 x 3) / (1 + 3) = 1.4375.
-- The design applies the resistance factors of solid sections itself: 0.9, and 0.8 for bearing.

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

INSERT INTO Product SELECT * FROM Canadian;
DROP TABLE Canadian;
