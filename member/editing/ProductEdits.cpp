// Depth and plies go into the record alone. applyInput() hands them on when the edit is whole, so that the
// design never complains of a section that is only half changed.
#include "ProductEdits.h"

#include <algorithm>

#include "Entries.h"
#include "LoadEdits.h"
#include "ProductChoices.h"
#include "SpanEdits.h"
#include "member/services/clsErrorHandle.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::Text;

constexpr std::int32_t textWideSpacing = 1548;
constexpr float mostDepthForWidth = 10;

// "(Select All)" takes the place of whatever is picked with it.
ProductChoices withPicks(ProductChoices list, std::vector<int> rows) {
    std::ranges::sort(rows);
    if (rows.empty() || rows.front() == 0) rows = {0};
    list.Picked = std::move(rows);
    return list;
}

float firstPickedInches(const ProductChoices& list) {
    return inchesOf(list.Entries.at(list.Picked.front()));
}

std::int16_t mostPlies(Editing member) {
    return static_cast<std::int16_t>(plyChoices(member).Entries.back().ItemData);
}

// A depth that is not on offer, or too slender for this width, is left to the design.
void useWidth(Editing member, const std::string& inches) {
    MemberValues& record = member.record();
    member.input().Width(platform::as<float>(inches));
    const bool isTooSlender = record.Width != 0 && record.Depth > mostDepthForWidth * record.Width;
    const bool isOffered = inputsOf(member).CustomDepth || !depthChoices(member).Picked.empty();
    if (isTooSlender || !isOffered) record.Depth = 0;
    if (!hasPlyChoice(member)) record.Multiple = 1;
}

void fitSizesToProduct(Editing member) {
    MemberValues& record = member.record();
    const MemberValues& saved = member.input().InputDetail(savedCopy);
    Choices widths = widthChoices(member);
    // A width that the saved series does not have is that of another one, which was only tried.
    if (widths.Chosen < 0 && !widths.Entries.empty() && record.Series == saved.Series) {
        record.Width = saved.Width;
        record.Depth = saved.Depth;
        record.Multiple = saved.Multiple;
        widths = widthChoices(member);
    }
    record.Multiple = std::min(record.Multiple, mostPlies(member));
    useWidth(member, widths.Entries.empty() ? "0" : widths.Entries[std::max(widths.Chosen, 0)].Value);
}

void useSpacing(Editing member, float feet) {
    if (feet == 0 && member.record().Tributary != 0) dropApplicationRows(member);
    member.input().Tributary(feet);
}

// A joist's spacing is left to the design. The width that a beam carries is nowhere but in the designer's
// plans.
void leaveSpacingOpen(Editing member) {
    IsBeamSelected(member.record()) ? useSpacing(member, 0) : pickSpacings(member, {0});
}

}  // namespace

void pickSeries(Editing member, std::vector<int> rows) {
    const bool fitsSpans = IsLatticaSelected(member.record()) && spanCount(member.record()) > 1;
    if (fitsSpans && !mayBecome(member, kindOf(member))) return;
    const ProductChoices list = withPicks(seriesChoices(member), std::move(rows));
    const int firstProduct = list.HasSelectAll ? 1 : 0;
    const int row = std::max(list.Picked.front(), firstProduct);
    ProductKey key{member.record().Series, {}, {}};  // when nothing is on offer
    if (row < std::ssize(list.Entries)) key = productOf(list.Entries[row]);
    if (list.Picked != std::vector{row}) key.Product = key.Grade = {};  // left to the design

    clsInputData& input = member.input();
    input.Category(key.Series);
    input.ProductType(key.Product);
    input.Grade(key.Grade);
    if (IsLatticaSelected(member.record())) input.OutputData().ProductList = SelectedList(list);
    if (fitsSpans) fitSpansToKind(member);
    fitSizesToProduct(member);
}

void pickDepths(Editing member, std::vector<int> rows) {
    const ProductChoices list = withPicks(depthChoices(member), std::move(rows));
    member.record().Depth = firstPickedInches(list);
    if (IsLatticaSelected(member.record())) member.output().DepthList = SelectedList(list, depthMark);
}

void pickSpacings(Editing member, std::vector<int> rows) {
    const ProductChoices list = withPicks(spacingChoices(member), std::move(rows));
    useSpacing(member, firstPickedInches(list) / member.services.user.BaseUnit());
    if (IsLatticaSelected(member.record())) member.output().TributaryList = SelectedList(list);
}

void pickFirstEntries(Editing member) {
    pickSeries(member, {0});
    pickDepths(member, {0});
    dropApplicationRows(member);
    if (IsBeamSelected(member.record()) || !member.record().Loading.MixedUnits()) leaveSpacingOpen(member);
    listPicks(member);
}

void chooseWidth(Editing member, int entry) {
    useWidth(member, widthChoices(member).Entries.at(entry).Value);
}

void enterPlies(Editing member, Text typed) {
    checkNotTooLarge(typed);
    const float plies = typedNumber(typed);
    if (plies < 0) beepAndRefuse(member, "Invalid number of plies.");
    member.record().Multiple = std::min(platform::toInt16(plies), mostPlies(member));
}

void enterCustomDepth(Editing member, Text typed) {
    const ProductChoices list = depthChoices(member);
    const std::string inches = inchesIn(typed);
    if (typedNumber(inches) == 0) {
        if (list.Picked.empty()) pickDepths(member, {0});
        return;
    }
    const int decimals = IsLatticaSelected(member.record()) ? 1 : 3;
    const auto depth = static_cast<float>(platform::roundEven(platform::strictNumber(inches), decimals));
    if (list.Entries.size() < 2 || depth < inchesOf(list.Entries[1]) || depth > inchesOf(list.Entries.back()))
        throw platform::Error(warningError, "Custom depth is not within the allowed range.");
    member.record().Depth = depth;
    member.output().DepthList.clear();
}

void enterCustomSpacing(Editing member, Text typed) {
    const ProductChoices list = spacingChoices(member);
    float feet = typedLength(typed);
    if (feet == 0) {
        if (list.Picked.empty()) leaveSpacingOpen(member);
        return;
    }
    const float widest = inchesOf(list.Entries.back()) / member.services.user.BaseUnit();
    if (IsBeamSelected(member.record())) {
        checkNotTooLarge(typed);
    } else if (feet > widest) {
        member.services.host.ask(member.services.texts[textWideSpacing], platform::boxExclamation);
        feet = widest;
    }
    useSpacing(member, ParseLength(FormatLength(feet)));  // no finer than it is shown
    member.output().TributaryList.clear();
}

}  // namespace selvara
