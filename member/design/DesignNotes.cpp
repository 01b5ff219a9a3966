// clsDesign: the notes and messages that a designer reads about the candidate.
#include <algorithm>
#include <array>
#include <cmath>

#include "clsDesign.h"
#include "floor/FloorTables.h"
#include "member/model/clsGeometry.h"
#include "member/products/ProductKinds.h"
#include "member/services/BuildingCodes.h"
#include "member/services/modTools.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// Texts are looked up by these numbers. An entry without a value is one more than the entry above
// it, so textOnePiece is 514 and textJoistBottom 2057. An entry put in the middle would shift all
// that follow it up to the next explicit value.
enum TextNumber : std::int32_t {
    textLoadOnTop = 512,
    textTripleJoists,
    textOnePiece,
    textTopContinuous = 2047,
    textBothContinuous,
    textTopContinuousBottomAtBearings,
    textBottomContinuousTopAtBearings,
    textBothAtBearings,
    textTopSpacedBottomAtBearings,
    textTopSpacedBottomContinuous,
    textBottomSpacedTopAtBearings,
    textBottomSpacedTopContinuous,
    textBothSpaced,
    textJoistBottom,  // an I-joist's bottom edge has rules of its own
    textReviewConnection = 6002,
    textNetUplift,
    textNetUpliftOfBeam,
};

constexpr const char* twoLines = "\r\n\r\n";
constexpr float upliftToTell = 200;       // lb, upright; these two are the maker's rules
constexpr int stiffenedPointLoad = 1500;  // lb
constexpr const char* reviewedCategory = "PRI";

// The values serve as indexes into the tables of lateralSupport, so their order has to match the
// rows and columns there.
enum Bracing { continuous, atBearings, spaced };

// Two marker values stand for continuous bracing and for bracing at the supports. They are
// compared exactly, and whatever equals neither is taken as a distance in feet.
Bracing bracing(float unbracedFeet) {
    return unbracedFeet == unbracedContinuous   ? continuous
           : unbracedFeet == unbracedAtSupports ? atBearings
                                                : spaced;
}

}  // namespace

// The lateral support that the two edges need; each "?" stands for a distance between braces. What the maker
// recommends for an I-joist's bottom edge holds it beside inner supports and overhangs.
std::string clsDesign::lateralSupport() const {
    // A top edge braced continuously over a bottom edge braced at distances reads notes[0][2],
    // textBottomSpacedTopContinuous. Each text needs one "?" for each spaced edge, or the
    // replacement below throws.
    static constexpr TextNumber notes[3][3] = {
        // by the bracing of the top edge, then of the bottom edge
        {textBothContinuous, textTopContinuousBottomAtBearings, textBottomSpacedTopContinuous},
        {textBottomContinuousTopAtBearings, textBothAtBearings, textBottomSpacedTopAtBearings},
        {textTopSpacedBottomContinuous, textTopSpacedBottomAtBearings, textBothSpaced},
    };
    const StringTable& texts = services.texts;
    const float top = geometry->UnbracedLength(topEdge), bottom = geometry->UnbracedLength(bottomEdge);
    std::string note = texts[notes[bracing(top)][bracing(bottom)]];
    // Only a continuously braced bottom edge gets the joist's own wording. The note is then built
    // anew, from a sentence for the top edge and one for the bottom.
    if (ICrossSection() && bracing(bottom) == continuous && !candidate().bendsUpward()) {
        const std::array<std::string, 3> ofTop = {
            texts[textTopContinuous], "Lateral support required at bearings for top edge.",
            "Lateral support required at ? inches on center along top edge."};
        note = ofTop[bracing(top)] + "  " + texts[textJoistBottom];
    }
    // The top edge comes first and each pass fills the first "?" that is left, so where both edges
    // are spaced the text has to name the top distance first.
    for (const float unbraced : {top, bottom}) {
        if (bracing(unbraced) != spaced) continue;
        const float inches = platform::roundEven(unbraced * services.user.BaseUnit());
        note.replace(note.find('?'), 1, platform::plain(inches));
    }
    return note;
}

// Gives the first reason that applies, or an empty string. The conflict with the building code is
// tested before the offer, so it hides a wrong width or depth.
std::string clsDesign::whyNotOffered() const {
    // A member keeps its product when the code of its project is chosen beside another one.
    if (category == residentialSeries && isLimitStates(designMethod))
        return platform::trimmed("Product " + category + " " + item) + " is not offered under " +
               buildingCode(designMethod).Name + ".";
    switch (candidate().offer()) {
        case clsProduct::Offer::otherProduct:
            return platform::trimmed("Product " + category + " " + item) +
                   " is not offered, or not in this width.";
        case clsProduct::Offer::otherDepth:
            return IsLattica() ? "" : "Custom depth is not within the allowed range.";  // the engine knows
        case clsProduct::Offer::asAsked:
            break;
    }
    return {};
}

// The panels that a floor is designed with; empty for other members.
std::string clsDesign::sheathingNote() const {
    if (!IsFloor() || IsBeam() || DeckMaterialName.empty()) return {};
    // Rounding keeps a spacing such as 19.2 in, held in feet and turned back, from exceeding an
    // equal panel span by a float error.
    const float spacing = platform::roundEven(Tributary() * services.user.BaseUnit(), 2);
    const auto isTooThin = [&](const flooring::SheathingType& type) {
        return type.Code == DeckMaterial && type.Span < spacing;
    };
    const std::string note = "Sheathing: " + DeckMaterialName;
    // A material whose code is not in the table is never found too thin, so its name is given
    // without a warning.
    if (std::ranges::none_of(flooring::sheathingTypes, isTooThin)) return note;
    return note + " does not span " + platform::plain(spacing) + " in. Choose thicker panels";
}

std::string clsDesign::Notes(int*) const {
    const clsProduct& product = candidate();
    std::string notes = product.ControlReactionNotes(slope);
    const auto add = [&](platform::Text note) { notes = AppendNote(notes, note, Delimiter()); };
    add(whyNotOffered());
    add(lateralSupport());
    if (IsBeam() && product.needsLoadOnTop()) add(services.texts[textLoadOnTop]);
    if (geometry->Count(countSpans) > 1) add(services.texts[textOnePiece]);
    // This is for a product that keeps the specified limits but misses the recommended ratio. One
    // that misses the limits themselves is reported by Messages instead.
    if (product.ControlDeflection() && IsFloor() && !IsBeam() && !product.ControlDeflectionRecommended())
        add("Live load deflection meets code but may not meet Vostrel™ recommendations.");
    add(UpliftDetectedMsg(2));
    add(product.MultipleNote());
    add(sheathingNote());
    return notes;
}

// Without all, only the stiffener message can come back. With it, a design that did not run
// returns its overstress text alone, without what was gathered before.
std::string clsDesign::Messages(bool all) const {
    const clsProduct& product = candidate();
    std::string messages;
    const auto add = [&](platform::Text message) { messages = AppendNote(messages, message, "  "); };
    if (ICrossSection()) {
        // Rounded to whole pounds first, so 1499.6 lb counts as 1500 and asks for stiffeners,
        // while 1499.4 lb does not.
        if (std::round(analysis->MaximumConcentratedLoad(Tributary())) >= stiffenedPointLoad)
            add("Web stiffeners tight to top flange are required at point loads of " +
                platform::plain(stiffenedPointLoad) +
                " pounds or greater. See the Vostrel™ design guide for installation requirements.");
        // DoDesign tries at most two plies of an I-joist when the number is left open, so three
        // come from a number that was given.
        if (all && product.Multiple() == 3) add(services.texts[textTripleJoists]);
    }
    if (!all) return messages;
    if (product.DesignOrAnalysisDidNotRun()) return product.OverStressedMsg();

    if (!product.ControlDeflection()) add("Product does not meet specified deflection limits.");
    if (const std::string uplift = UpliftDetectedMsg(1); !uplift.empty()) add(twoLines + uplift);
    if (const std::string overstress = product.OverStressedMsg(); !overstress.empty()) {
        // The list must hold negative moment and nothing else. That moment compresses the bottom
        // edge, where bracing helps; if shear fails as well, bracing alone would not do, and the
        // hint is left out.
        const bool ofBottomEdge =
            IsBeam() && product.failedChecks() == std::vector{StrengthCheck::negativeMoment};
        // The inner parentheses matter: two plain character pointers cannot be added, so each sum
        // has to start with a std::string on one side.
        add(twoLines + ("PRODUCT OVERSTRESSED" + (twoLines + overstress)) + "\r\nSELECT NEW PRODUCT" +
            (ofBottomEdge ? " OR CHECK LATERAL SUPPORT AT BOTTOM EDGE" : ""));
    }
    return messages;
}

// Type 1 gives the wording for Messages and type 2 the one for Notes; other types give nothing.
std::string clsDesign::UpliftDetectedMsg(int outputType) const {
    // Uplift is negative in the analysis, hence the sign change. Starting at zero leaves out
    // supports that are only pressed down.
    double largest = 0;
    for (int support = 1; support <= geometry->Count(countSupports); ++support)
        largest =
            std::max(largest, -analysis->NetUplift(support, totalLoad, Tributary(), UniformWeight()).Value);
    // The slope correction turns the force into its upright part. With a correction of 1.25, 250
    // lb come to exactly 200, which is not yet told.
    if (largest / geometry->SlopeCorrection() <= upliftToTell || outputType < 1 || outputType > 2) return {};

    const StringTable& texts = services.texts;
    const bool asMessage = outputType == 1, reviewed = Category() == reviewedCategory;
    // A beam has its uplift told in the notes only. For joists of the reviewed category it is the
    // other way round: no note, and a message that holds just the text on the connection.
    if (IsBeam()) return asMessage ? "" : texts[textNetUpliftOfBeam];
    if (!asMessage) return reviewed ? "" : texts[textNetUplift];
    return AppendNote(reviewed ? "" : texts[textNetUplift], texts[textReviewConnection], "  ");
}

}  // namespace selvara
