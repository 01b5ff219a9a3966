// The names under which load conditions are printed.
#include "BeamAnalysis.h"
#include "BeamTables.h"
#include "LoadMask.h"

namespace selvara {

namespace {

// Text is an index into texts. A pattern that counts supports takes the text after its own when
// the member begins with a span, so these numbers must stay in a row: adjacentFifth then uses
// 1371, the text of adjacentSixth.
struct PatternName {
    std::int32_t Mask;
    int Text;
    bool CountsSupports;  // from the left end; a span that begins there has a support of its own
};
constexpr PatternName patternNames[] = {
    // clang-format off
    {loadMask::memberWeight,   1360, false},
    {loadMask::deadLoad,       1361, false},
    {loadMask::simpleSpan,     1362, false},
    {loadMask::allSpans,       1363, false},
    {loadMask::oddMembers,     1364, false},
    {loadMask::evenMembers,    1365, false},
    {loadMask::adjacentFirst,  1366, true },
    {loadMask::adjacentSecond, 1367, true },
    {loadMask::adjacentThird,  1368, true },
    {loadMask::adjacentFourth, 1369, true },
    {loadMask::adjacentFifth,  1370, true },
    {loadMask::adjacentSixth,  1371, false},
    // clang-format on
};

// Numbers count from 1 and include a left overhang, so behind one the spans are numbered one
// lower: member 2 is "Span 1". A number past the last member gives "Right Overhang". The list must
// not be empty, since its front is read first.
std::string memberName(const std::vector<AnalysisMember>& members, int number) {
    const bool left = members.front().Kind == leftOverhang;
    if (left && number == 1) return "Left Overhang";
    const bool span = number <= static_cast<int>(members.size()) && members[number - 1].Kind == spanMember;
    return span ? "Span " + std::to_string(number - (left ? 1 : 0)) : "Right Overhang";
}

// Compares the whole mask with each place joined to each member's bit: 0x6004002 is the left end
// of member 2. groupOf tests only a range, so a mask may get here and match none; it takes the
// last name.
std::string checkLoadName(const std::vector<AnalysisMember>& members, std::int32_t mask) {
    constexpr std::pair<std::int32_t, const char*> places[] = {{loadMask::checkLeftEnd, "Left End "},
                                                               {loadMask::checkMiddle, "Middle "},
                                                               {loadMask::checkRightEnd, "Right End "}};
    for (const auto& [place, name] : places)
        for (int number = 1; number <= loadMask::checkedMembers; ++number)
            if (mask == (place | loadMask::member(number))) return name + memberName(members, number);
    return "Right Overhang";
}

}  // namespace

std::string BeamAnalysis::LoadMaskName(std::int32_t mask, int holeNumber) const {
    const bool right = (mask & loadMask::rightOfHole) != 0;
    if (holeNumber != 0) {
        const bool round = rowOf(beam->Holes, holeNumber).Diameter != 0;
        return (round   ? "Center"
                : right ? "Right side"
                        : "Left side") +
               (" hole H" + std::to_string(holeNumber));
    }
    // Has to come before the tests below: -1 has all bits set and would end up as "Right End Span
    // #127".
    if (mask == -1) return {};
    for (const PatternName& pattern : patternNames) {
        if (mask != pattern.Mask) continue;
        const bool shifted = pattern.CountsSupports && Member(1).Kind == spanMember;
        return texts[pattern.Text + (shifted ? 1 : 0)];
    }
    // The element matters to groupOf only for the dead load mask, which the table has already
    // named, so 0 will do.
    if (loadMask::groupOf(mask, 0) == loadMask::checkLoads) return checkLoadName(beam->Members, mask);
    return (right ? "Right End Span #" : "Left End Span #") + std::to_string(mask & 0x7F);
}

}  // namespace selvara
