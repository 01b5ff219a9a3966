/*
 * Lists the chord lumber and ridge connectors of a series, and copies the chosen ones into the
 * truss input. Chord lumber goes straight from the rows of the series into the input, as an ID
 * together with its multigrade mark. A ridge connector goes by way of the form: its list is
 * filled, an entry is selected, and takeRidgeConnector then reads the selection back, so these
 * steps must keep that order.
 */
#include "Lumber.h"

#include "truss/input/DefaultChord.h"
#include "truss/services/Lists.h"

namespace trelvapi {
namespace {

constexpr TextId textMultigrade{1538};

void take(const SeriesChord& lumber, Chord chord, TrussInput& input) {
    input.ChordIndex[chord] = lumber.ChordID;
    input.MultiGradeChord[chord] = lumber.Multigrade;
}

// Without a default the chord has no lumber until somebody chooses: that of another series is not offered.
void takeDefault(const TextDatabase& texts, Chord chord, TrussInput& input) {
    const auto lumber =
        SelectDefaultChordMaterial(ReadSeriesChords(texts, input.Series, chord), input.Series);
    take(lumber.value_or(SeriesChord{}), chord, input);
}

// The first entry is the default.
void FillRidgeConnectorList(const TextDatabase& texts, int series, quenmar::cListBox& list) {
    list.Clear();
    list.ListIndex(0);
    for (const int style : ReadSeriesRidgeConnectors(texts, series)) {
        list.AddItem(RidgeConnectorLabel(texts, style));
        // The style is kept with the entry just added, because takeRidgeConnector gets it from
        // there and not from the label.
        list.ItemData(list.ListCount() - 1, style);
    }
}

}  // namespace

LumberList FillChordMaterialList(const TextDatabase& texts, const TrussInput& input, Chord chord) {
    LumberList list;
    const SeriesChord stored{input.ChordIndex[chord], input.MultiGradeChord[chord]};
    for (const SeriesChord& lumber : ReadSeriesChords(texts, input.Series, chord)) {
        // Both the ID and the multigrade mark must match. The size before the entry is added is
        // its index, and of equal entries the first one counts.
        if (lumber == stored && list.chosen < 0) list.chosen = static_cast<int>(list.names.size());
        list.names.push_back(ChordLabel(texts, lumber.ChordID) +
                             (lumber.Multigrade ? texts.caption(textMultigrade) : ""));
    }
    return list;
}

void chooseLumber(const TextDatabase& texts, Chord chord, int place, TrussInput& input) {
    // The rows are read anew, so the place must come from a list that was filled for the same
    // series and chord.
    take(ReadSeriesChords(texts, input.Series, chord)[place + 1], chord, input);
}

void takeRidgeConnector(const TextDatabase& texts, const quenmar::cfrmGeneral& form, TrussInput& input) {
    // Cleared first, so that a profile without a ridge connector, or a series that offers none,
    // does not keep the former choice.
    input.RidgeConnectorID.reset();
    input.RidgeConnectorName = "NA";
    if (!hasRidgeConnector(input.Profile) || form.cboRidgeConnector.ListCount() == 0) return;
    input.RidgeConnectorID = ListItemData(form.cboRidgeConnector);
    input.RidgeConnectorName = RidgeConnectorLabel(texts, *input.RidgeConnectorID);
}

void selectStoredLumber(const Services& services, TrussInput& input, quenmar::cfrmGeneral& form) {
    const TextDatabase& texts = services.texts;
    for (const Chord chord : bothChords) {
        // Lumber that was chosen before stays even if the series does not offer it, except in
        // ZipvaneMode, where the default replaces it.
        const bool neverChosen = input.ChordIndex[chord] <= 0;
        if ((neverChosen || services.flags.ZipvaneMode) &&
            FillChordMaterialList(texts, input, chord).chosen < 0)
            takeDefault(texts, chord, input);
    }
    FillRidgeConnectorList(texts, input.Series, form.cboRidgeConnector);
    selectItemData(form.cboRidgeConnector, input.RidgeConnectorID.value_or(noItem));
    takeRidgeConnector(texts, form, input);
}

void selectDefaultLumber(const TextDatabase& texts, TrussInput& input, quenmar::cfrmGeneral& form) {
    for (const Chord chord : bothChords) takeDefault(texts, chord, input);
    // No stored connector is selected here, as it belonged to the former series; the input takes
    // the first entry.
    FillRidgeConnectorList(texts, input.Series, form.cboRidgeConnector);
    takeRidgeConnector(texts, form, input);
}

bool hasRidgeConnector(TrussProfile profile) {
    return profile == TrussProfile::pitched || profile == TrussProfile::scissors;
}

}  // namespace trelvapi
