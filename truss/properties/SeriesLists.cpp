/*
 * Looks up in the text database what a series offers, as ids, and what those ids are called in the
 * language of the screen. A caller first reads the list for its series and then asks for the label
 * of each id.
 */
#include "SeriesLists.h"

#include "DataRow.h"

namespace trelvapi {

Table<SeriesChord> ReadSeriesChords(const TextDatabase& texts, int series, Chord chord) {
    const char* query = chord == Chord::top ? "qryChordMaterials_Top" : "qryChordMaterials_Btm";
    Table<SeriesChord> grades;
    // The first row is at hand once the query has run, so the loop tests before it moves on.
    for (auto row = DataRow::required(texts.TextDB(), query, {{"Enter Series ID", series}}); row.any();
         row.next()) {
        grades.add({row.whole("ChordID"), row.flag("Multigrade")});
    }
    return grades;
}

Table<int> ReadSeriesRidgeConnectors(const TextDatabase& texts, int series) {
    Table<int> styles;
    auto row = DataRow::required(texts.TextDB(), "qryRidgeConnectors", {{"Enter Series ID", series}});
    for (; row.any(); row.next()) styles.add(row.whole("Style ID"));
    return styles;
}

std::string ChordLabel(const TextDatabase& texts, int chordID) {
    return DataRow::required(texts.TextDB(), "qryChordLabels", {{"Enter ChordID", chordID}})
        .text(ScreenLanguage);
}

std::string RidgeConnectorLabel(const TextDatabase& texts, int styleID) {
    return DataRow::required(texts.TextDB(), "qryRidgeConnectorLabels", {{"Enter Style ID", styleID}})
        .text(ScreenLanguage);
}

}  // namespace trelvapi
