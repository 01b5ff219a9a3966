#include "ControllingCheck.h"

#include <algorithm>

#include "Numbers.h"
#include "Services.h"
#include "Texts.h"

namespace trelvapi {
namespace {

enum class Part { web, pin, panel };

struct RatedPart {
    double percent;
    Part part;
    int number;  // of the member or the node
    PinCheck check = PinCheck::combinedLoad;
};

// In the order in which the first of equal ones controls.
std::vector<RatedPart> partsAbove(const DesignRun& run, double limit) {
    const TrussModel& model = run.mesh.model;
    const LayoutUse& use = run.use;
    std::vector<RatedPart> parts;
    const auto rate = [&](const RatedPart& part) {
        if (part.percent > limit) parts.push_back(part);
    };

    for (int web = 1; web <= model.WebMemberCount; ++web) rate({use.WebPercent[web], Part::web, web});
    for (int node = 3; node <= model.NodeCount - 2; ++node) {
        if (model.isVirtualNode(node)) continue;
        rate({use.PinPercent[node], Part::pin, node, PinCheck::combinedLoad});
        rate({use.ParallelGrainPercent[node], Part::pin, node, PinCheck::parallelToGrain});
        rate({use.CrossGrainPercent[node], Part::pin, node, PinCheck::crossGrain});
        rate({use.PinBearingPercent[node], Part::pin, node, PinCheck::bearing});
    }
    for (int member = model.firstMember(Chord::top) + 1; member < model.lastMember(Chord::bottom); ++member)
        rate({use.PanelPercent[member], Part::panel, member});
    return parts;
}

std::string wordsFor(const DesignContext& context, const RatedPart& rated) {
    const DesignRun& run = context.run;
    if (rated.part == Part::web) return WebControlText(run.words, run.properties, run.tables, rated.number);
    if (rated.part == Part::panel)
        return ChordControlText(run.words, run.mesh.model, run.tables, rated.number);
    return NodeControlText(run.words, context.services.messages, run.mesh.model, context.job.input,
                           run.tables, rated.number, rated.check);
}

ControllingValue largestOf(const DesignContext& context, const std::vector<RatedPart>& parts) {
    if (parts.empty()) return {};
    const RatedPart& largest = *std::ranges::max_element(parts, {}, &RatedPart::percent);
    return {largest.percent, platform::format(largest.percent, "0.00") + wordsFor(context, largest)};
}

double leftSupportX(const ChordGeometry& chords) {
    const auto longerOf = [](const BySegment<double>& lengths) {
        return std::max(lengths[Segment::topLeft], lengths[Segment::bottomLeft]);
    };
    const double cantilever = longerOf(chords.CantileverChordExtension);
    return cantilever > 0 ? cantilever : longerOf(chords.ChordCutoffLength);
}

void MarkOverloadLocations(const DesignContext& context, const std::vector<RatedPart>& overloads) {
    MeshRecords& mesh = context.run.mesh;
    const double left = leftSupportX(context.job.chords), right = left + context.job.chords.DesignSpan;
    ByEnd<bool> liesBeyond;
    for (const RatedPart& rated : overloads) {
        const int node = rated.part == Part::pin ? rated.number : mesh.model.MemberNodes[rated.number].start;
        if (mesh.model.NodeX[node] < left) liesBeyond[End::left] = true;
        if (mesh.model.NodeX[node] > right) liesBeyond[End::right] = true;
    }
    for (Segment segment : allSegments)
        mesh.cantilevers[segment].CantileverSkipMainLayout = liesBeyond[endOf(segment)];
}

}  // namespace

std::string FindControllingCheck(const DesignContext& context, double limitPercent) {
    return largestOf(context, partsAbove(context.run, limitPercent)).text;
}

void FindControllingCheck(const DesignContext& context) {
    DesignRun& run = context.run;
    const std::vector<RatedPart> overloads = partsAbove(run, run.control.DesignCapacityLimit);
    const ControllingValue largest = largestOf(context, overloads);
    run.control.ControlText = largest.text;
    run.control.ControlPercent = largest.percent;
    run.mesh.model.DesignPasses = overloads.empty();
    MarkOverloadLocations(context, overloads);
}

ControllingValue ControllingRatio(const DesignContext& context) {
    const RunControl& control = context.run.control;
    if (!control.ControlText.empty()) return {control.ControlPercent, control.ControlText};
    const ControllingValue largest = largestOf(context, partsAbove(context.run, 0));
    return largest.text.empty() ? ControllingValue{largestPercent, ""} : largest;
}

double RatioFromControlText(const std::string& text) {
    const std::string words = platform::trimmed(text);
    const std::size_t blank = words.find(' ');
    if (blank == std::string::npos || !platform::isDigit(words.front())) return unknownRatio;
    return platform::leadingNumber(words.substr(0, blank));
}

}  // namespace trelvapi
