// For tests: how far the loads on its top chord use a truss. Of the engine it takes the layout, the materials
// and the capacities; the forces come from a frame of its own.
#pragma once
#include "truss/analysis/DenseFrameTest.h"
#include "truss/checks/PanelFormulas.h"
#include "truss/checks/PinFormulas.h"
#include "truss/checks/WebFormulas.h"
#include "truss/design/DesignContext.h"
#include "truss/loads/CheckFactors.h"
#include "truss/loads/MemberLoads.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

// The loads on the top chord in one combination.
struct TopLoads {
    double perInch = 0;  // of plan
    double pounds = 0;   // at one place
    double duration = 1;
};

// Works by superposition: the frame is solved once for a uniform load of 1, once for a push of 1
// at each support face that the chord rests on, and once for 1 pound at each place asked for.
// Combinations are scaled sums of these responses, so a further combination costs no new solution.
// The percentages only grow from one call of add to the next.
class TrussEnvelope {
public:
    explicit TrussEnvelope(const DesignContext& context)
        : run(context.run),
          input(context.job.input),
          method(context.job.project.DesignMethodologyID),
          group(run.analysed.loadList.Groups[run.analysed.loadList.BaseGroupIndex]),
          model(asBuilt(run)),
          index(SetEndConditions(model, input, context.job.chords)),
          frame(model, run.properties.Series.DoubleChord ? 0 : run.properties.Series.SpringFactor),
          underUniform(responseTo(uniformLoads())) {
        // An end that does not rest on its support's face keeps an empty response, so underPush
        // may be read only after restsOnFace has agreed.
        for (const End which : bothEnds) {
            if (restsOnFace(which)) underPush[which] = responseTo({pushAtFace(which)});
        }
    }

    double end(End which) const { return model.NodeX[index.ChordEndNodes[Chord::top][which]]; }

    // Adds these combinations, with the concentrated load at x.
    void add(double x, const std::vector<TopLoads>& combinations) {
        // One solution for a pound at x serves all combinations of this call; x is in the
        // coordinates of the model's NodeX.
        const Response underPound = responseTo(poundAt(x));
        for (const TopLoads& loads : combinations) {
            const Table<Six> forces = onSupports(loads, underPound).forces;
            for (int web = 1; web <= model.WebMemberCount; ++web)
                raise(webs[web], webRatio(web, forces[web]));
            for (const Chord chord : bothChords) addChord(chord, forces, loads, x);
        }
    }

    // How far the tip of an overhang sinks with the concentrated load on it.
    double tipMovement(End which, const TopLoads& loads) const {
        // Each node has three moves: along, up and turning. The second is positive upward, so the
        // sign is turned to make sinking positive.
        return -onSupports(loads, responseTo(poundAt(end(which))))
                    .moves[3 * index.ChordEndNodes[Chord::top][which] + 1];
    }

private:
    using Six = DenseFrame::Six;

    // Works on a copy, so the mesh of the run stays as the design left it while the areas and
    // moduli of the chosen materials go in.
    static TrussModel asBuilt(const DesignRun& run) {
        TrussModel model = run.mesh.model;
        const auto modulusAt = [&](int node) {
            const ChordMaterialRow& grade = run.properties.ChordMaterialTable[run.tables.NodeChordRow[node]];
            return grade.E * grade.k_moe;
        };
        for (int web = 1; web <= model.WebMemberCount; ++web)
            model.MemberArea[web] = run.properties.WebMaterialTable[run.tables.Webs[web].MaterialRow].Area;
        for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member) {
            const auto [start, end] = model.MemberNodes[member];
            // A chord member whose ends lie in different grades gets the weaker stiffness along
            // its whole length: 1.6 and 1.8 million give 1.6 million.
            model.MemberModulus[member] = std::min(modulusAt(start), modulusAt(end));
        }
        return model;
    }

    // Takes a ratio and keeps the largest as percent: 0.85 after an earlier 70 leaves 85.
    static void raise(double& percent, double ratio) { percent = std::max(percent, 100 * ratio); }

    double startOf(int member) const { return model.NodeX[model.MemberNodes[member].start]; }
    bool isOnTop(int member) const { return member <= model.lastMember(Chord::top); }
    // Each member owns its start but not its end, so a load at a shared node is counted once. The
    // last top member also takes what lies past its end. Behind a left end piece the first
    // carrying member gives up its start as well, because a load right over that bearing pin goes
    // to the support.
    bool carries(int member, double x) const {
        const double from = x - startOf(member);
        const bool startsAtBearing = hasEndPiece(index, End::left) && member == carryingMembers()[End::left];
        return (startsAtBearing ? from > 0 : from >= 0) &&
               (from < model.MemberLength[member] * model.MemberCos[member] ||
                member == model.lastMember(Chord::top));
    }

    // What a load does to the frame, and how far it presses an overhanging chord into its support's face.
    struct Response {
        std::vector<double> moves;
        Table<Six> forces;
        // Positive where the chord would press into the support, negative where it lifts off.
        ByEnd<double> sink;

        // Adds the other response times its share to moves, forces and sink alike; all three must
        // change together, since onSupports reads the sink to decide on the push.
        void add(const Response& more, double share) {
            for (std::size_t i = 0; i < moves.size(); ++i) moves[i] += share * more.moves[i];
            for (int member = 1; member <= forces.last(); ++member) {
                for (std::size_t i = 0; i < 6; ++i) forces[member][i] += share * more.forces[member][i];
            }
            for (const End which : bothEnds) sink[which] += share * more.sink[which];
        }
    };

    Response responseTo(const std::vector<MemberLoad>& loads) const {
        const DenseFrame::Solution solution = frame.solve(loads);
        Response response{solution.moves, solution.memberForces, {}};
        for (const End which : bothEnds) {
            if (!restsOnFace(which)) continue;
            const int piece = index.ChordMembers[Chord::top][which];
            double bending = 0;
            // Only loads on the end piece itself bend it between pin and face; loads elsewhere
            // reach the face through the turning of the pin. Downward loads are negative, so the
            // minus makes their bending a positive sink.
            for (const MemberLoad& load : loads) {
                if (load.LoadMember == piece) bending -= load.TransverseLoad * bendingAtFace(which, load);
            }
            // The sink is the turn at the pin times the distance to the face, plus the piece's own
            // bending. The factor inward makes a turn that lowers the overhang count as positive
            // at either end.
            response.sink[which] =
                inward(which) * solution.moves[3 * model.SupportNodes[which].pin + 2] * toFace(which) +
                bending / (model.MemberModulus[piece] * model.MemberInertia[piece]);
        }
        return response;
    }

    // The support pushes at its face where the chord would sink there, and lets it rise.
    Response onSupports(const TopLoads& loads, const Response& underPound) const {
        Response sum = underUniform;
        // The sum already holds the uniform response once, so one less is added: with 3 pounds per
        // inch, 1 + 2 makes 3, and with none, 1 - 1 cancels it.
        sum.add(underUniform, loads.perInch - 1);
        sum.add(underPound, loads.pounds);
        for (const End which : bothEnds) {
            // A push of 1 lifts the chord, so its own sink is negative and the share comes out
            // positive. With a sink of 0.02 and -0.001 per pound, the push is 20 pounds and brings
            // the sink back to 0.
            if (restsOnFace(which) && sum.sink[which] > 0)
                sum.add(underPush[which], -sum.sink[which] / underPush[which].sink[which]);
        }
        return sum;
    }

    // A sloping chord, or one on a higher clip, touches the support nowhere.
    bool restsOnFace(End which) const {
        // An eighth of an inch in 12 inches, about 0.0104: a rise of 0.1 in 12 still counts as
        // flat, one of 0.25 in 12 does not.
        constexpr double flatRise = 0.125 / 12;
        constexpr int lastLowClip = 106;
        const int piece = index.ChordMembers[Chord::top][which];
        return isChordOverhang(input[which]) && input.BearingClipRecords[which].ClipID <= lastLowClip &&
               std::abs(model.MemberSin[piece] / model.MemberCos[piece]) <= flatRise;
    }
    // From the bearing pin
    double toFace(End which) const {
        // The adjustment is the part beyond the support's outside face, so what remains of the end
        // piece lies between pin and face: 26 inches with an adjustment of 24 leave 2.
        return model.MemberLength[index.ChordMembers[Chord::top][which]] - input[which].TopChordAdjustment;
    }

    // The deflection of a cantilever times EI at the face, under a load of 1 at one place or all along it.
    double bendingAtFace(End which, const MemberLoad& load) const {
        // The uniform formula gives the familiar length^4 / 8 when the face is at the tip. The one
        // for a single load is symmetric in load and face, so only the nearer and the farther
        // matter: both at 2 inches give 4 * (6 - 2) / 6 = 8 / 3, which is 2^3 / 3.
        const double face = toFace(which), length = model.MemberLength[load.LoadMember];
        if (!load.isConcentrated())
            return face * face * (6 * length * length - 4 * length * face + face * face) / 24;
        // Distances count from the pin, but a member's positions count from its left node, which
        // is the tip at the left end and the pin at the right end.
        const double arm = which == End::left ? length - load.StartPos : load.StartPos;
        const auto [near, far] = std::minmax(arm, face);
        return near * near * (3 * far - near) / 6;
    }

    // One pound straight up, split along and across the piece. StartPos counts from the start of
    // the member and EndPos from its end, so the two add up to its length.
    MemberLoad pushAtFace(End which) const {
        const int piece = index.ChordMembers[Chord::top][which];
        const double length = model.MemberLength[piece], face = toFace(which);
        const double from = which == End::left ? length - face : face;
        return {.StartPos = from,
                .EndPos = length - from,
                .AxialLoad = model.MemberSin[piece],
                .TransverseLoad = model.MemberCos[piece],
                .LoadMember = piece,
                .LoadShape = Shape::point};
    }

    // What stands on the chord at a bearing pin or beyond it goes straight to the support.
    ByEnd<int> carryingMembers() const {
        ByEnd<int> members = index.ChordMembers[Chord::top];
        // Moves one member inward past an end piece: if member 12 is the left end piece, the loads
        // begin on member 13.
        for (const End end : bothEnds) members[end] += hasEndPiece(index, end) ? inward(end) : 0;
        return members;
    }

    std::vector<MemberLoad> uniformLoads() const {
        std::vector<MemberLoad> all;
        const ByEnd<int> members = carryingMembers();
        for (int member = members[End::left]; member <= members[End::right]; ++member) {
            // The load is given per inch of plan, so a slope spreads it thinner: with a cosine of
            // 0.8 and a sine of 0.6, each inch of member carries 0.8, of which 0.64 acts across it
            // and 0.48 along it.
            const double cosine = model.MemberCos[member];
            all.push_back({.EndPos = model.MemberLength[member],
                           .AxialLoad = -cosine * model.MemberSin[member],
                           .TransverseLoad = -cosine * cosine,
                           .LoadMember = member});
        }
        return all;
    }
    std::vector<MemberLoad> poundAt(double x) const {
        const ByEnd<int> members = carryingMembers();
        for (int member = members[End::left]; member <= members[End::right]; ++member) {
            if (!carries(member, x)) continue;
            const double length = model.MemberLength[member];
            // The clamp matters for the last top member, which also accepts places past its tip;
            // there the load is put at the tip.
            const double from = std::clamp((x - startOf(member)) / model.MemberCos[member], 0.0, length);
            // Between the pin and the face the support takes the load directly. Both comparisons
            // with the face are strict, so a load exactly at the face still acts on the overhang.
            const bool isOverLeft =
                member == members[End::left] && restsOnFace(End::left) && length - from < toFace(End::left);
            const bool isOverRight = member == members[End::right] && restsOnFace(End::right) && from > 0 &&
                                     from < toFace(End::right);
            if (isOverLeft || isOverRight) return {};  // the load goes straight to the support
            return {{.StartPos = from,
                     .EndPos = length - from,
                     .AxialLoad = -model.MemberSin[member],
                     .TransverseLoad = -model.MemberCos[member],
                     .LoadMember = member,
                     .LoadShape = Shape::point}};
        }
        // No carrying member holds x, as over a bearing pin next to an end piece; the empty list
        // then stands for no load on the frame.
        return {};
    }

    StrengthFactors factorsFor(int grade, const TopLoads& loads) const {
        return {.duration = loads.duration,
                .cappedDuration = loads.duration,
                .repetitive = RepetitiveFactor(run.properties, grade, group),
                .spacing = SpacingFactor(group)};
    }

    double webRatio(int web, const Six& forces) const {
        const WebMaterialRow& tube = run.properties.WebMaterialTable[run.tables.Webs[web].MaterialRow];
        const TubeEnds ends{.forked = tube.SplitOrForkTensionWeb != 0,
                            .flattened = std::ranges::count(run.tables.FlattenedEndWebs, web) > 0};
        const double column =
            ColumnCapacity(tube, run.properties.Miscellaneous, method, model.MemberLength[web]);
        // forces[0] is compression at the web's start, so its negative tells ForceSense whether
        // the web pulls, and thereby which of the capacities applies.
        return std::abs(forces[0]) / WebCapacity(tube, ends, column)[ForceSense(-forces[0])];
    }

    // Steps from joint to joint, so each member must end where the next begins. The first and the
    // last member get no panel check: with members 12 to 18, panels 13 to 17 are checked, and the
    // joints from 12|13 to 17|18 where the pin is an ordinary one.
    void addChord(Chord chord, const Table<Six>& forces, const TopLoads& loads, double x) {
        const int first = model.firstMember(chord), last = model.lastMember(chord);
        for (int member = first; member < last; ++member) {
            if (member > first) raise(panels[member], panelRatio(member, forces[member], loads, x));
            const int node = model.MemberNodes[member].end;
            if (run.analysed.cases.NodeKind[node] == PanelPointCheckKind::ordinary)
                raise(pins[node], pinRatio(member, forces[member], forces[member + 1], loads));
        }
    }

    // The largest moment between a panel's pins, and the compression at that place, which the loads along a
    // sloping panel change on the way. The bottom chord carries nothing but its ceiling, whose bending is
    // ignored.
    ForceAndMoment largestBending(int member, const Six& forces, const TopLoads& loads, double x) const {
        if (!isOnTop(member)) return {forces[0], 0};
        const double length = model.MemberLength[member], cosine = model.MemberCos[member];
        const double sine = model.MemberSin[member], uniform = loads.perInch * cosine, shear = forces[1];
        const double pounds = carries(member, x) ? loads.pounds : 0;
        // Without a concentrated load in this panel its place is set to the far end, which leaves
        // no stretch beyond it for the last candidate below.
        const double load = pounds != 0 ? (x - startOf(member)) / cosine : length;
        // Moment at a distance from the panel's start, positive when the panel sags, from the
        // shear and moment at the start less what the loads up to there take away.
        const auto sagging = [&](double place) {
            return shear * place - forces[2] - cosine * uniform * place * place / 2 -
                   cosine * pounds * std::max(place - load, 0.0);
        };
        // In a rising panel the loads pass down toward the start, so compression falls on the way
        // up; in a falling panel it grows.
        const auto compression = [&](double place, double ofLoad) {
            return forces[0] - sine * (uniform * place + ofLoad);
        };
        // The middle is the starting value and counts with either sign, so a panel that bends
        // upward is covered there; the other places replace it only with a larger sagging moment.
        ForceAndMoment largest{compression(length / 2, length / 2 > load ? pounds : 0),
                               std::abs(sagging(length / 2))};
        const auto consider = [&](double place, double from, double to, double ofLoad) {
            if (place > from && place < to && sagging(place) > largest.moment)
                largest = {compression(place, ofLoad), sagging(place)};
        };
        // Compression jumps at the load. The larger side is taken: past the load in a falling
        // panel, before it in a rising one.
        consider(load, 0, length, sine < 0 ? pounds : 0);
        // The moment peaks where the shear runs out. Take a flat panel with a shear of 100, 5
        // pounds per inch and 50 pounds at 6 inches: 100 / 5 = 20 lies past the load and is
        // dropped, while (100 - 50) / 5 = 10 is considered. Without a uniform load the quotient is
        // infinite or not a number, and the comparisons reject it.
        consider(shear / (cosine * uniform), 0, load, 0);
        consider((shear - cosine * pounds) / (cosine * uniform), load, length, pounds);
        return largest;
    }

    double panelRatio(int member, const Six& forces, const TopLoads& loads, double x) const {
        const auto [compression, moment] = largestBending(member, forces, loads, x);
        const ForceAndMoment load{std::abs(compression), moment};
        const auto [start, end] = model.MemberNodes[member];
        double largest = 0;
        // The grade may change at a joint, so the panel is checked with the wood of both its ends
        // and the worse result counts.
        for (const int node : {start, end}) {
            const int row = run.tables.NodeChordRow[node];
            const ChordMaterialRow& grade = run.properties.ChordMaterialTable[row];
            const ChordPanel panel{run.properties, grade, model.MemberLength[member]};
            const StrengthFactors factors = factorsFor(row, loads);
            // The sign of the compression chooses the check, and the load itself goes in as a
            // magnitude; a force of exactly 0 goes through the tension check.
            largest = std::max(largest, compression > 0 ? CheckPanelNDS2001(panel, load, factors)
                                                        : CheckTensionPanel(grade, load, factors));
        }
        return largest;
    }

    // The pin presses on the wood away from the panel that pulls more, or presses less, so that only this
    // panel's force passes beside the hole.
    double pinRatio(int left, const Six& before, const Six& after, const TopLoads& loads) const {
        const int node = model.MemberNodes[left].end, row = run.tables.NodeChordRow[node];
        const DrilledChord wood{run.properties.ChordMaterialTable[row], run.tables.NodePinZone[node],
                                run.tables.NodeRout[node]};
        const StrengthFactors factors = factorsFor(row, loads);
        // Forces 0 to 2 act at a member's start and 3 to 5 at its end. Their sum at the joint is
        // what the pin must pass into the wood: a pull of 500 on the left and 300 on the right
        // leaves 200.
        const PinForces onWood{std::abs(before[3] + after[0]), std::abs(before[4] + after[1])};
        const double leftForce = before[3], rightForce = -after[0];  // tension
        // In terms of tension the larger value is the panel that pulls more or presses less: -800
        // and -500 give -500, so the pin is checked for 500 in compression.
        const double force = std::max(leftForce, rightForce);
        const ForceAndMoment load{std::abs(force), isOnTop(left) ? std::abs(after[2]) : 0};
        const double combined =
            force > 0 ? CheckTensionPin(wood, load, factors, run.analysed.cases.ShortPanelLength[node])
                      : CheckPinSquared(wood, load, factors);
        return std::max({combined, PinBearingRatio(wood, onWood, factors),
                         CrossGrainBendingRatio(wood, onWood, factors)});
    }

    // The members are initialised in this order, and each may use only those above it: the index
    // needs the model, the frame needs the model, and the first response needs all three. run and
    // input are references, so the design context must outlive this object.
    const DesignRun& run;
    const TrussInput& input;
    const DesignMethod method;
    const TrussLoadGroup& group;
    const TrussModel model;
    const ChordIndexTables index;
    const DenseFrame frame;
    const Response underUniform;
    ByEnd<Response> underPush;

public:
    // The use of each part in percent, by member or node.
    Table<double> panels = Table<double>::withRows(model.MemberCount), webs = panels,
                  pins = Table<double>::withRows(model.NodeCount);
};

}  // namespace trelvapi
