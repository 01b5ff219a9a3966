/*
 * Turns what the record holds for the hanger of one member end into codes that are on offer, and
 * hands them to the hanger query of that end. Inputs are read through code(), which starts from
 * the stored value and, where needed, checks it against the list from options(). The list of
 * header sizes depends on the code of the header type, which may itself be a default, so a
 * replaced type can replace the size too. apply() only fills the query and the output, while
 * storeDefaults() writes the shown values back to the record.
 */
#include "ApplyHangers.h"

#include <algorithm>

#include "member/products/clsSystem.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::widened;

// Must stand in the order of HangerInput, as stored() uses the enum value as the index.
constexpr PerEnd<std::int32_t> MemberValues::*fields[hangerInputCount] = {
    &MemberValues::HangerStyle,  &MemberValues::HangerSkew,   &MemberValues::HangerSlope,
    &MemberValues::HeaderType,   &MemberValues::HeaderSize,   &MemberValues::FlangeOpen,
    &MemberValues::FlangeSloped, &MemberValues::FlangeOffset,
};

std::vector<HangerOption> headerTypes(bool limitStates) {
    CHangerVAZ query;
    query.LimitStatesMethod = limitStates;
    std::vector<HangerOption> types = query.HeaderTypeList();
    // An empty option left at the front would become the default that listed() falls back to.
    std::erase(types, HangerOption());
    return types;
}

std::vector<HangerOption> headerSizes(const clsSystem& system, std::int32_t type) {
    const platform::Grid rows = system.PickList(SystemList::headerSizes, {.HeaderType = type});
    std::vector<HangerOption> sizes;
    for (std::size_t row = 0; !rows.empty() && row < rows[0].size(); ++row)
        sizes.push_back({platform::as<std::int32_t>(rows[0][row]), platform::textOf(rows[1][row])});
    return sizes;
}

HeaderSize headerOf(const clsSystem& system, std::int32_t size) {
    HeaderSize header = system.HangerHeaderSize(size).value_or(HeaderSize());
    // A size that is not found gives a default header. With 0 plies topWidth() would multiply the
    // width away.
    if (header.Plies == 0) header.Plies = 1;
    return header;
}

// The plies of a plate or nailer lie on each other.
float topWidth(const HeaderSize& header) {
    const auto says = [&](const char* word) { return header.Description.find(word) != std::string::npos; };
    // Two plies of 1.75 make 3.5, but with "(Nailer)" in the description the width stays 1.75.
    return platform::roundEven(header.Width * (says("(Nailer)") || says("Plate") ? 1 : header.Plies), 4);
}

}  // namespace

std::vector<HangerOption> HungEnd::options(HangerInput which) const {
    switch (which) {
        case hangerStyle:
            return CHangerVAZ::HangerStyleList();
        case hangerSkew:
            return CHangerVAZ::JoistSkewList();
        case hangerSlope:
            return CHangerVAZ::JoistSlopeList();
        case headerType:
            return headerTypes(properties.LimitStatesMethod());
        case headerSize:
            return headerSizes(properties.System(), code(headerType));
        case flangeOpen:
            return CHangerVAZ::TopFlangeOpenClosedList();
        case flangeSloped:
            return CHangerVAZ::TopFlangeSlopedDownList();
        case flangeOffset:
            return CHangerVAZ::TopFlangeOffsetList();
    }
    return {};
}

// A 0 normally stays 0. Only the header type gets a default for it, and the header size does so
// while no type is stored either. With type 0 and size 0 both become the first on offer; with a
// stored type and size 0 the size stays 0, still to be chosen.
std::int32_t HungEnd::code(HangerInput which) const {
    std::int32_t wanted = stored(which);
    if (which == hangerSlope && wanted == 0) wanted = memberSlope();
    const bool headerIsOpen = which == headerType || (which == headerSize && stored(headerType) == 0);
    return wanted == 0 && !headerIsOpen ? 0 : listed(which, wanted);
}

// The wanted code when it is on offer, else the first one that is.
std::int32_t HungEnd::listed(HangerInput which, std::int32_t wanted) const {
    const std::vector<HangerOption> offered = options(which);
    if (std::ranges::count(offered, wanted, &HangerOption::Code) > 0) return wanted;
    return offered.empty() ? 0 : offered.front().Code;
}

float HungEnd::flangeLength() const {
    // An entered length belongs to the stored header size, so it is dropped when another size
    // takes its place.
    const float entered = isReplaced(headerSize) ? 0 : input.InputDetail().FlangeLength[end - 1];
    return entered != 0 ? entered : topWidth(headerOf(properties.System(), code(headerSize)));
}

bool HungEnd::isReplaced(HangerInput which) const {
    return stored(which) != 0 && code(which) != stored(which);
}

bool HungEnd::hasOtherHeader() const {
    return isReplaced(headerType) || isReplaced(headerSize);
}

std::int32_t HungEnd::memberSlope() const {
    const auto degrees = platform::toInt32(input.SlopeAngleDegrees());
    // The same slope runs up seen from one end and down from the other: 5 degrees are asked for as
    // 5 at end 1 and as -5 at end 2.
    return CHangerVAZ::slopeCode(end == 1 ? degrees : -degrees);
}

// A const method can hand out a writable reference because input is itself a reference;
// storeDefaults() writes through it.
std::int32_t& HungEnd::stored(HangerInput which) const {
    return (input.InputDetail().*fields[which])[end - 1];
}

void HungEnd::storeDefaults() const {
    // The hanger of the record was chosen for the header that is replaced here.
    if (hasOtherHeader()) input.InputDetail().HangerName[end - 1].clear();
    // Has to precede the loop. Once a replacement size is stored, isReplaced() is false, and the
    // length entered for the old header would count again.
    input.InputDetail().FlangeLength[end - 1] = flangeLength();
    // With the type stored first, an unset size would no longer count as open, code() would give 0
    // for it, and its default would be lost.
    for (int which = hangerInputCount - 1; which >= 0; --which)  // the size before the type that it follows
        if (const std::int32_t shown = code(HangerInput(which)); shown != 0)
            stored(HangerInput(which)) = shown;
}

void HungEnd::apply() const {
    CHangerVAZ& query = *input.OutputData().Hanger(end);
    query.LimitStatesMethod = properties.LimitStatesMethod();
    query.Style(code(hangerStyle));
    query.Skew(0, code(hangerSkew));
    query.Slope(0, code(hangerSlope));
    query.tfoc(code(flangeOpen));
    query.tfsl(code(flangeSloped));
    query.tfosType(code(flangeOffset));

    const HeaderSize header = headerOf(properties.System(), code(headerSize));
    query.hType(code(headerType));
    query.hPly(header.Plies);
    query.hWidth(widened(header.Width));
    query.hHeight(widened(header.Height));
    input.OutputData().FlangeLength[end - 1] = widened(flangeLength());
}

}  // namespace selvara
