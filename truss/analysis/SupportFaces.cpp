// What a support does to a top chord that overhangs it alone and lies flat on it. At its outer face the
// support pushes as hard as it must to keep the chord from sinking there. A chord that rises leaves it, as
// where the span sinks or wind lifts the overhang; then the bearing pin alone holds the whole end piece.
#include "LoadCaseSteps.h"
#include "MovingPound.h"
#include "truss/loads/MemberLoads.h"

namespace trelvapi {

namespace {

class OuterFace {
public:
    OuterFace(const LoadContext& context, const AnalysedLayout& layout, End end, double fromPin)
        : context(context),
          layout(layout),
          end(end),
          piece(context.index.ChordMembers[Chord::top][end]),
          fromPin(fromPin),
          pushCase(layout.loads.FirstCaseOfType(supportFaceType(end))) {
        for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
            sinks.add(sinkUnder(number));
            if (layout.loads.AnalysisCases[number].CaseType == AnalysisType::unitPlace)
                ofPound.reach(sinks[number]);
        }
    }

    // The case of the push, with what it comes to under the other cases.
    CaseMultiplier pushUnder(const std::vector<CaseMultiplier>& multipliers) const {
        CaseMultiplier sink{pushCase};
        for (const CaseMultiplier& each : multipliers) {
            sink.factored += each.factored * sinks[each.analysisCase] + leastUnderRoaming(each);
            sink.unfactored += each.unfactored * sinks[each.analysisCase];
        }
        const auto push = [&](double depth) { return std::max(depth / -sinks[pushCase], 0.0); };
        return {pushCase, push(sink.factored), push(sink.unfactored)};
    }

private:
    // How far the chord would sink below the face in an analysis case: with its turn at the pin, and as a
    // cantilever from there.
    double sinkUnder(int analysisCase) const {
        const TrussModel& model = context.model;
        const double turn = layout.results.displacementOf(model, analysisCase, model.SupportNodes[end].pin,
                                                          Freedom::rotation);
        double bending = 0;
        for (const MemberLoad& load : layout.loads.loadsOf(analysisCase)) {
            if (load.LoadMember == piece) bending -= load.TransverseLoad * bendingUnder(load);
        }
        return inward(end) * turn * fromPin +
               bending / (layout.results.Stiffness[piece].bending * model.MemberLength[piece]);
    }

    // The deflection at the face times EI, under a load of 1.
    double bendingUnder(const MemberLoad& load) const {
        const double length = context.model.MemberLength[piece];
        const auto underPound = [&](double position) {
            const double arm = end == End::left ? length - position : position;
            const auto [near, far] = std::minmax(arm, fromPin);
            return near * near * (3 * far - near) / 6;
        };
        if (load.isConcentrated()) return underPound(load.StartPos);

        const double face = end == End::left ? length - fromPin : fromPin;
        const double middle = std::clamp(face, load.StartPos, load.EndPos);
        double sum = 0;
        for (const auto& [from, to] : {std::pair{load.StartPos, middle}, {middle, load.EndPos}}) {
            for (const PointShare& share : asPointLoads(load, from, to))
                sum += share.length * underPound(share.position);
        }
        return sum;
    }

    // A roaming load may stand where it lifts the chord furthest.
    double leastUnderRoaming(const CaseMultiplier& multiplier) const {
        const auto load =
            roamingPartOf(context, layout.loadList, layout.loads.AnalysisCases[multiplier.analysisCase]);
        Extent sink;
        if (load) sink.add(ofPound, load->magnitude * multiplier.factored);
        return sink.least;
    }

    const LoadContext& context;
    const AnalysedLayout& layout;
    const End end;
    const int piece;
    const double fromPin;
    const int pushCase;
    Table<double> sinks;  // by analysis case
    Extent ofPound;       // the same of a roaming load of 1 lb
};

}  // namespace

void addSupportFaces(const LoadContext& context, const AnalysedLayout& layout, CaseMultipliers& multipliers) {
    std::vector<OuterFace> faces;
    for (const End end : bothEnds) {
        if (const std::optional<double> fromPin = overhungSupportFace(context, end))
            faces.emplace_back(context, layout, end, *fromPin);
    }
    // The push at one end also turns the chord at the other, though much less.
    const int rounds = faces.size() > 1 ? 6 : 0;
    for (std::vector<CaseMultiplier>& ofDesignCase : multipliers) {
        const std::size_t first = ofDesignCase.size();
        for (const OuterFace& face : faces) ofDesignCase.push_back(face.pushUnder(ofDesignCase));
        for (int round = 0; round < rounds; ++round) {
            for (std::size_t place = 0; place < faces.size(); ++place) {
                CaseMultiplier& push = ofDesignCase[first + place];
                push.factored = push.unfactored = 0;
                push = faces[place].pushUnder(ofDesignCase);
            }
        }
    }
}

}  // namespace trelvapi
