// The chord grades and ridge connectors that a series offers, and their names. An error names an id or a
// series that the text database lacks.
#pragma once
#include <string>

#include "truss/records/Enums.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

struct SeriesChord {
    int ChordID = 0;
    bool Multigrade = false;

    bool operator==(const SeriesChord&) const = default;
};

Table<SeriesChord> ReadSeriesChords(const TextDatabase& texts, int series, Chord chord);
Table<int> ReadSeriesRidgeConnectors(const TextDatabase& texts, int series);  // their styles

std::string ChordLabel(const TextDatabase& texts, int chordID);
std::string RidgeConnectorLabel(const TextDatabase& texts, int styleID);

}  // namespace trelvapi
