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
          underUniform(frame.solve(uniformLoads()).memberForces) {}

    double end(End which) const { return model.NodeX[index.ChordEndNodes[Chord::top][which]]; }

    // Adds these combinations, with the concentrated load at x.
    void add(double x, const std::vector<TopLoads>& combinations) {
        const Table<Six> underPound = frame.solve(poundAt(x)).memberForces;
        for (const TopLoads& loads : combinations) {
            Table<Six> forces = underUniform;
            for (int member = 1; member <= model.MemberCount; ++member) {
                for (std::size_t i = 0; i < 6; ++i)
                    forces[member][i] =
                        loads.perInch * forces[member][i] + loads.pounds * underPound[member][i];
            }
            for (int web = 1; web <= model.WebMemberCount; ++web)
                raise(webs[web], webRatio(web, forces[web]));
            for (const Chord chord : bothChords) addChord(chord, forces, loads, x);
        }
    }

    // How far the tip of an overhang sinks with the concentrated load on it. A top chord that overhangs alone
    // does so as a cantilever from the support's face on, and rises as it turns about the pin.
    double tipMovement(End which, const TopLoads& loads) const {
        if (input[which].EndIsCantilevered()) {
            const auto sinkUnder = [&](const std::vector<MemberLoad>& all) {
                return -frame.solve(all).moves[3 * index.ChordEndNodes[Chord::top][which] + 1];
            };
            return loads.perInch * sinkUnder(uniformLoads()) + loads.pounds * sinkUnder(poundAt(end(which)));
        }
        const int pin = model.SupportNodes[which].pin, piece = index.ChordMembers[Chord::top][which];
        const auto turnUnder = [&](const std::vector<MemberLoad>& all) {
            return inward(which) * frame.solve(all).moves[3 * pin + 2];
        };
        const double turn =
            loads.perInch * turnUnder(uniformLoads()) + loads.pounds * turnUnder(poundAt(end(which)));
        const double length = input[which].TopChordAdjustment, cube = length * length * length;
        const double held = turn < 0 ? model.MemberLength[piece] - length : 0;
        const double bending = loads.perInch * cube * (length / 8 + held / 6) +
                               loads.pounds * length * length * (length / 3 + held / 2);
        return turn * (length + held) + bending / (model.MemberModulus[piece] * model.MemberInertia[piece]);
    }

private:
    using Six = DenseFrame::Six;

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
            model.MemberModulus[member] = std::min(modulusAt(start), modulusAt(end));
        }
        return model;
    }

    static void raise(double& percent, double ratio) { percent = std::max(percent, 100 * ratio); }

    double startOf(int member) const { return model.NodeX[model.MemberNodes[member].start]; }
    bool isOnTop(int member) const { return member <= model.lastMember(Chord::top); }
    bool carries(int member, double x) const {
        const double from = x - startOf(member);
        const bool startsAtBearing = hasEndPiece(index, End::left) && member == carryingMembers()[End::left];
        return (startsAtBearing ? from > 0 : from >= 0) &&
               (from < model.MemberLength[member] * model.MemberCos[member] ||
                member == model.lastMember(Chord::top));
    }

    // How much of a member lies on a support, for the loads on a chord that overhangs alone: their lever arms
    // count from its face. A sloping chord touches no more than its clip.
    ByEnd<double> heldOf(int member) const {
        constexpr double flatRise = 0.125 / 12;
        const bool liesFlat = std::abs(model.MemberSin[member] / model.MemberCos[member]) <= flatRise;
        ByEnd<double> held;
        for (const End which : bothEnds) {
            if (!isChordOverhang(input[which]) || member != index.ChordMembers[Chord::top][which]) continue;
            held[which] = liesFlat ? model.MemberLength[member] - input[which].TopChordAdjustment
                                   : run.properties.Supports[which].ClipLengthReduction;
        }
        return held;
    }

    // What stands on the chord at a bearing pin or beyond it goes straight to the support.
    ByEnd<int> carryingMembers() const {
        ByEnd<int> members = index.ChordMembers[Chord::top];
        for (const End end : bothEnds) members[end] += hasEndPiece(index, end) ? inward(end) : 0;
        return members;
    }

    std::vector<MemberLoad> uniformLoads() const {
        std::vector<MemberLoad> all;
        const ByEnd<int> members = carryingMembers();
        for (int member = members[End::left]; member <= members[End::right]; ++member) {
            const double cosine = model.MemberCos[member];
            const auto [heldLeft, heldRight] = heldOf(member).entries;
            all.push_back({.StartPos = heldLeft,
                           .EndPos = model.MemberLength[member] - heldRight,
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
            const auto [heldLeft, heldRight] = heldOf(member).entries;
            const double length = model.MemberLength[member];
            const double from = std::clamp(
                (x - startOf(member)) / model.MemberCos[member] + heldLeft - heldRight, 0.0, length);
            return {{.StartPos = from,
                     .EndPos = length - from,
                     .AxialLoad = -model.MemberSin[member],
                     .TransverseLoad = -model.MemberCos[member],
                     .LoadMember = member,
                     .LoadShape = Shape::point}};
        }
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
        return std::abs(forces[0]) / WebCapacity(tube, ends, column)[ForceSense(-forces[0])];
    }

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
        const double load = pounds != 0 ? (x - startOf(member)) / cosine : length;
        const auto sagging = [&](double place) {
            return shear * place - forces[2] - cosine * uniform * place * place / 2 -
                   cosine * pounds * std::max(place - load, 0.0);
        };
        const auto compression = [&](double place, double ofLoad) {
            return forces[0] - sine * (uniform * place + ofLoad);
        };
        ForceAndMoment largest{compression(length / 2, length / 2 > load ? pounds : 0),
                               std::abs(sagging(length / 2))};
        const auto consider = [&](double place, double from, double to, double ofLoad) {
            if (place > from && place < to && sagging(place) > largest.moment)
                largest = {compression(place, ofLoad), sagging(place)};
        };
        consider(load, 0, length, sine < 0 ? pounds : 0);
        consider(shear / (cosine * uniform), 0, load, 0);
        consider((shear - cosine * pounds) / (cosine * uniform), load, length, pounds);
        return largest;
    }

    double panelRatio(int member, const Six& forces, const TopLoads& loads, double x) const {
        const auto [compression, moment] = largestBending(member, forces, loads, x);
        const ForceAndMoment load{std::abs(compression), moment};
        const auto [start, end] = model.MemberNodes[member];
        double largest = 0;
        for (const int node : {start, end}) {
            const int row = run.tables.NodeChordRow[node];
            const ChordMaterialRow& grade = run.properties.ChordMaterialTable[row];
            const ChordPanel panel{run.properties, grade, model.MemberLength[member]};
            const StrengthFactors factors = factorsFor(row, loads);
            largest = std::max(largest, compression > 0 ? CheckPanelNDS2001(panel, load, factors)
                                                        : CheckTensionPanel(grade, load, factors));
        }
        return largest;
    }

    // Compressed panels press on the pin with the smaller of their forces alone.
    double pinRatio(int left, const Six& before, const Six& after, const TopLoads& loads) const {
        const int node = model.MemberNodes[left].end, row = run.tables.NodeChordRow[node];
        const DrilledChord wood{run.properties.ChordMaterialTable[row], run.tables.NodePinZone[node],
                                run.tables.NodeRout[node]};
        const StrengthFactors factors = factorsFor(row, loads);
        const PinForces onWood{std::abs(before[3] + after[0]), std::abs(before[4] + after[1])};
        const double leftForce = before[3], rightForce = -after[0];  // tension
        const bool rightIsLarger = std::abs(rightForce) > std::abs(leftForce);
        const bool bothCompressed = leftForce < 0 && rightForce < 0;
        const double force = rightIsLarger != bothCompressed ? rightForce : leftForce;
        const ForceAndMoment load{std::abs(force), isOnTop(left) ? std::abs(after[2]) : 0};
        const double combined =
            force > 0 ? CheckTensionPin(wood, load, factors, run.analysed.cases.ShortPanelLength[node])
                      : CheckPinSquared(wood, load, factors);
        return std::max({combined, PinBearingRatio(wood, onWood, factors),
                         CrossGrainBendingRatio(wood, onWood, factors)});
    }

    const DesignRun& run;
    const TrussInput& input;
    const DesignMethod method;
    const TrussLoadGroup& group;
    const TrussModel model;
    const ChordIndexTables index;
    const DenseFrame frame;
    const Table<Six> underUniform;

public:
    // The use of each part in percent, by member or node.
    Table<double> panels = Table<double>::withRows(model.MemberCount), webs = panels,
                  pins = Table<double>::withRows(model.NodeCount);
};

}  // namespace trelvapi
