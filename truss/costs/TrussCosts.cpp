/*
 * Gathers the lengths of chords and webs and the number of pins into rows, one for each kind and
 * material, and then prices the rows. The three add functions share the row list and leave the
 * unit cost at 0. CostWebsAndPins fills it in afterwards, so that a material is looked up once
 * however many members use it.
 */
#include "TrussCosts.h"

#include <algorithm>

#include "TextNumbers.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

using Rows = std::vector<CostRow>;

// Kind and id together make the key, since a web and a chord may have the same id. The label stays
// that of the first part.
void add(Rows& rows, const CostRow& part) {
    const auto same = std::ranges::find_if(
        rows, [&](const CostRow& row) { return row.kind == part.kind && row.materialID == part.materialID; });
    if (same == rows.end()) {
        rows.push_back(part);
    } else {
        same->amount += part.amount;
    }
}

// Grades are chosen by node, so a member in which the grade changes is half of each.
void addChords(Rows& rows, const TrussModel& model, const Table<ChordMaterialRow>& grades,
               const Table<int>& NodeChordRow) {
    // One loop covers both chords, which relies on the bottom chord's members following those of
    // the top chord.
    for (int member = model.firstMember(Chord::top); member <= model.lastMember(Chord::bottom); ++member) {
        for (const End end : bothEnds) {
            const int row = NodeChordRow[model.MemberNodes[member].at(end)];
            if (!grades.has(row)) continue;
            // A 24 in member between nodes of two grades gives 12 in to each. Where both nodes
            // have the same grade, the halves meet again in one row.
            add(rows, {CostKind::chord, grades[row].ChordMaterialID, grades[row].Label,
                       model.MemberLength[member] / 2});
        }
    }
}

void addWebs(Rows& rows, const TrussModel& model, const Table<WebMaterialRow>& tubes,
             const Table<WebDesign>& webs) {
    for (int web = 1; web <= model.WebMemberCount; ++web) {
        // A web's number is also its member number, so the same index finds its design and its
        // length.
        const int row = webs[web].MaterialRow;
        if (tubes.has(row))
            add(rows, {CostKind::web, tubes[row].WebMaterialID, tubes[row].Label, model.MemberLength[web]});
    }
}

void addPins(Rows& rows, const TrussModel& model, const TrussInput& input) {
    for (const Chord chord : bothChords) {
        for (const int node : pinsOf(model, input, chord)) {
            // Pins that are no panel point are not counted. The series serves as the material id.
            if (isPanelPoint(model, input, chord, node))
                add(rows, {CostKind::pin, input.Series, input.SeriesText, 1});
        }
    }
}

}  // namespace

double TrussCosts::total() const {
    double sum = 0;
    for (const CostRow& row : rows) sum += row.cost();
    return sum;
}

TrussCosts CostWebsAndPins(const TrussModel& model, const TrussInput& input, const Properties& properties,
                           const MemberDesignTables& tables, const UnitCosts& unitCosts) {
    TrussCosts costs;
    addChords(costs.rows, model, properties.ChordMaterialTable, tables.NodeChordRow);
    addWebs(costs.rows, model, properties.WebMaterialTable, tables.Webs);
    addPins(costs.rows, model, input);
    for (CostRow& row : costs.rows) {
        const auto known = unitCosts.find({row.kind, row.materialID});
        // With 1 as the cost, a row without a price counts by its bare amount: 100 in of chord
        // cost 100. The flag then tells that the total is no real cost.
        row.unitCost = known == unitCosts.end() ? 1 : known->second;
        costs.lacksUnitCosts |= known == unitCosts.end();
    }
    return costs;
}

void warnOfMissingUnitCosts(Services& services, const TrussCosts& costs) {
    if (costs.lacksUnitCosts)
        services.messages.ReportMessage(services.texts.sGetmessage(textUnitCostsMissing));
}

}  // namespace trelvapi
