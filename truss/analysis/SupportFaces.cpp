/*
 * Finds how hard a support must push on an overhanging top chord at its outer face, and adds those
 * pushes to the design cases as further multiples of analysis cases. The constructor needs the
 * solved analysis results, from which it tabulates the sink at both faces in the analysis cases,
 * those of the pushes included. Later questions combine that table linearly, and pushes() turns
 * the summed depths into forces that cannot pull. addSupportFaces runs this over the design cases,
 * whose multipliers must not yet hold any push.
 */
#include "SupportFaces.h"

#include "truss/loads/MemberLoads.h"

namespace trelvapi {

SupportFaces::SupportFaces(const LoadContext& context, const AnalysedLayout& layout)
    : model(context.model),
      layout(layout),
      sinks(Table<ByEnd<double>>::withRows(layout.loads.AnalysisCaseCount())) {
    for (const End end : bothEnds) {
        const std::optional<double> fromPin = overhungSupportFace(context, end);
        if (!fromPin) continue;
        faces.push_back({end, context.index.ChordMembers[Chord::top][end],
                         layout.loads.FirstCaseOfType(supportFaceType(end)), *fromPin});
        // The rows of the push cases are filled here too, and pushes() divides by them.
        for (int number = 1; number <= sinks.last(); ++number)
            sinks[number][end] = sinkUnder(faces.back(), number);
    }
}

// The chord sinks with its turn at the pin, and as a cantilever from there.
double SupportFaces::sinkUnder(const Face& face, int analysisCase) const {
    // The turn tilts the piece as a rigid line, so it counts in proportion to the distance from
    // the pin. The second term adds the bending of the piece itself, held fast at the pin.
    const double turn = layout.results.displacementOf(model, analysisCase, model.SupportNodes[face.end].pin,
                                                      Freedom::rotation);
    double bending = 0;
    for (const MemberLoad& load : layout.loads.loadsOf(analysisCase)) {
        if (load.LoadMember == face.piece) bending -= load.TransverseLoad * bendingUnder(face, load);
    }
    return inward(face.end) * turn * face.fromPin +
           bending / (layout.results.Stiffness[face.piece].bending * model.MemberLength[face.piece]);
}

// The deflection at the face times EI, under a load of 1.
double SupportFaces::bendingUnder(const Face& face, const MemberLoad& load) const {
    const double length = model.MemberLength[face.piece];
    const auto underPound = [&](double position) {
        // The left piece runs from its tip to the pin and the right one from the pin to its tip,
        // so the arm is measured from opposite ends.
        const double arm = face.end == End::left ? length - position : position;
        // The formula is the same with load and face exchanged: arm 6 and face 3 give 9 * (18 - 3)
        // / 6 = 22.5, and so do arm 3 and face 6. The names refer to the two arguments, which must
        // outlive them.
        const auto [near, far] = std::minmax(arm, face.fromPin);
        return near * near * (3 * far - near) / 6;
    };
    if (load.isConcentrated()) return underPound(load.StartPos);

    const double place = face.end == End::left ? length - face.fromPin : face.fromPin;
    // The formula changes at the face, so the load is split there. With the face at 5, a load from
    // 2 to 10 gives 2 to 5 and 5 to 10; with it at 12, the second part has no length.
    const double middle = std::clamp(place, load.StartPos, load.EndPos);
    double sum = 0;
    for (const auto& [from, to] : {std::pair{load.StartPos, middle}, {middle, load.EndPos}}) {
        for (const PointShare& share : asPointLoads(load, from, to))
            sum += share.length * underPound(share.position);
    }
    return sum;
}

// The push at one end also turns the chord at the other, though much less.
ByEnd<double> SupportFaces::pushes(const ByEnd<double>& depths) const {
    ByEnd<double> found;
    // One face is solved at once. Two depend on each other, so the rounds repeat, and the second
    // face uses the push just found for the first.
    const int rounds = faces.size() > 1 ? 7 : 1;
    for (int round = 0; round < rounds; ++round) {
        for (const Face& face : faces) {
            double depth = depths[face.end];
            for (const Face& another : faces) {
                if (another.end != face.end) depth += found[another.end] * sinks[another.pushCase][face.end];
            }
            // A push raises the chord, so its own sink is negative. A depth of 0.02 against
            // -0.0001 takes a push of 200; a depth of -0.01 would take a pull, which becomes 0.
            found[face.end] = std::max(depth / -sinks[face.pushCase][face.end], 0.0);
        }
    }
    return found;
}

ByEnd<bool> SupportFaces::endsHeldAgainst(const ByEnd<double>& depths) const {
    const ByEnd<double> found = pushes(depths);
    return {found[End::left] > 0, found[End::right] > 0};
}

std::vector<CaseMultiplier> SupportFaces::pushesAgainst(const ByEnd<double>& factored,
                                                        const ByEnd<double>& unfactored) const {
    // Because pulls are cut off at 0, the unfactored push cannot be scaled from the factored one
    // and is solved apart.
    const ByEnd<double> design = pushes(factored), deflecting = pushes(unfactored);
    std::vector<CaseMultiplier> multipliers;
    for (const Face& face : faces)
        multipliers.push_back({face.pushCase, design[face.end], deflecting[face.end]});
    return multipliers;
}

void addSupportFaces(const LoadContext& context, const AnalysedLayout& layout, CaseMultipliers& multipliers) {
    const SupportFaces faces(context, layout);
    if (!faces.any()) return;
    for (std::vector<CaseMultiplier>& ofDesignCase : multipliers) {
        ByEnd<double> factored, unfactored;
        for (const CaseMultiplier& each : ofDesignCase) {
            for (const End end : bothEnds) {
                factored[end] += each.factored * faces.sinksIn(each.analysisCase)[end];
                unfactored[end] += each.unfactored * faces.sinksIn(each.analysisCase)[end];
            }
        }
        // The pushes are appended after the sums are complete, so that they do not count among the
        // depths they answer.
        for (const CaseMultiplier& push : faces.pushesAgainst(factored, unfactored))
            ofDesignCase.push_back(push);
    }
}

}  // namespace trelvapi
