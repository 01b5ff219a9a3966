/*
 * Builds the wording for a designed product and for the findings about an open-web truss. A
 * product name passes through BrandedProductName, which adds the trademark sign, and then
 * productWords, which sets inch marks and puts the taper and ply words in front. The truss
 * findings are separate: status bits are matched against a ranked table. Nothing is kept between
 * calls, and the words come from the string table.
 */
#include "ProductWords.h"

#include "SheetTextNumbers.h"
#include "member/services/modArdeno.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

const std::string laminatedBrand = "Kestrum", trademark = "™";

}  // namespace

std::string MultipleWord(const StringTable& texts, int plies) {
    if (plies < 0) throw platform::Error(platform::errInvalidArgument, "A member has no plies below 0.");
    // The ply words stand in one string, ten characters to each: 3 plies start at 20. No plies, or
    // a number past the last word, gives empty text.
    constexpr std::size_t places = 10;
    const std::string& words = texts[textPlies];
    const std::size_t start = plies == 0 ? words.size() : (plies - 1) * places;
    return start < words.size() ? platform::trimmed(words.substr(start, places)) : "";
}

std::string BrandedProductName(const IDesign& design) {
    std::string name = design.ProductName();
    if (design.Item().find(laminatedBrand) == std::string::npos) return name;
    // The item decides whether the sign is due, the name only where it goes. "LVL" without the
    // brand in it becomes "LVL™".
    const std::size_t brand = name.find(laminatedBrand);
    return name.insert(brand == std::string::npos ? name.size() : brand + laminatedBrand.size(), trademark);
}

std::string productWords(const StringTable& texts, const IDesign& design, std::string name) {
    name = withInchMark(std::move(name));
    if (design.IsBeam()) name = platform::replaceAll(name, " x ", "\"x");
    // The blank stays even when there is no ply word, so a single member's description begins with
    // one.
    return (design.IsTapered() ? texts[textTapered] : "") + MultipleWord(texts, design.Multiple()) + " " +
           name;
}

std::string DesignNotesStatusText(const StringTable& texts, std::int32_t status, StatusText which) {
    constexpr std::int32_t geometryAlone = designUnfinished | geometricConstraint;
    // With both bits set the shared bit means geometry. Left in, it would match the hardware row,
    // which is tried earlier.
    if ((status & geometryAlone) == geometryAlone) status &= ~hardwareOrConstraint;

    const struct {
        std::int32_t bits;
        std::int32_t heading, explanation;
    } findings[] = {
        {clipOverloaded, textClipOverloaded, 0},
        {hardwareOrConstraint | specialHardware, textSpecialHardware, textHardwareAdvice},
        {geometricConstraint, textGeometricConstraint, textConstraintExamples},
    };
    // The first matching row wins, so the order of the table is the order of importance.
    for (const auto& [bits, heading, explanation] : findings)
        if (status & bits)
            return ExpandResourceText(texts, which == statusHeading       ? heading
                                             : which == statusExplanation ? explanation
                                                                          : textCustomDesigned);
    return {};
}

}  // namespace selvara
