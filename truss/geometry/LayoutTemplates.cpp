/*
 * Reads the panel patterns for the ends of a truss from the installed database and turns their
 * formulas into lengths. ReadLayoutTemplates chooses the rows, parses each into declared panels
 * and weighted terms, and closes the list with an empty template. TemplateOffset and
 * FindZeroOffsetPanels later evaluate the terms for a given main panel length and overwrite the
 * panel lengths in the template. Both walk the terms once, front to back, and so depend on the
 * sorting done while reading.
 */
#include "LayoutTemplates.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/properties/DataRow.h"
#include "truss/services/InstalledFiles.h"
#include "truss/services/Services.h"

namespace trelvapi {

namespace {

constexpr int TemplatePanelLimit = 10;  // in one segment
constexpr int profileOfEveryTruss = 1;

bool wantsAllTemplates(const TrussInput& input, const SeriesProperties& series) {
    // In all other cases only the rows with profileOfEveryTruss are taken.
    return input.Matching == MatchingMode::leftEnd || input.Matching == MatchingMode::rightEnd ||
           (input.Profile != TrussProfile::parallel && series.DoubleChord) || IsLargeSlope(input);
}

// Whether the search is to have main panels alone. A pin at the ridge or a truss to match needs the templates
// in any case.
bool needsMainPanelsAlone(const TrussInput& input) {
    return input.RestrictToUniformLayout && !input.FixedPin && input.Matching == MatchingMode::independent;
}

// One entry of the column Values, as it is stored.
struct Entry {
    int segment, panel, referenceSegment, referencePanel;
    double weight;
};

std::optional<Entry> readEntry(platform::Text text) {
    std::vector<double> items;
    for (const std::string& item : platform::split(text, ",")) {
        const std::optional<double> number = platform::wholeNumber(item);
        if (!number) return std::nullopt;
        items.push_back(*number);
    }
    // An entry is exactly five numbers: the panel's segment and number, those of its reference,
    // and the weight.
    if (items.size() != 5) return std::nullopt;

    const auto isWithin = [&](std::size_t item, int first, int last) {
        return items[item] >= first && items[item] <= last;
    };
    // The ranges are checked before the conversion to 16 bits, so each value fits. A reference may
    // be 0, which a panel itself may not.
    if (!isWithin(0, 1, 4) || !isWithin(1, 1, TemplatePanelLimit) || !isWithin(2, 0, 4) ||
        !isWithin(3, 0, TemplatePanelLimit)) {
        return std::nullopt;
    }
    using platform::toInt16;
    return Entry{toInt16(items[0]), toInt16(items[1]), toInt16(items[2]), toInt16(items[3]), items[4]};
}

std::vector<Entry> readEntries(const DataRow& row) {
    const std::vector<std::string> fields = platform::split(platform::trimmed(row.text("Values")), "|");
    std::vector<Entry> entries;
    // Starts at 1 because whatever stands before the first bar is not an entry. One unreadable
    // entry stops the whole read with an error that quotes it.
    for (std::size_t field = 1; field < fields.size(); ++field) {
        const std::optional<Entry> entry = readEntry(fields[field]);
        if (!entry) {
            throw platform::Error(platform::errInvalidArgument,
                                  "Template " + platform::plain(row.whole("Number")) + " of " + patternsFile +
                                      " has a panel that cannot be read: \"" + fields[field] + "\".",
                                  "ReadLayoutTemplates");
        }
        entries.push_back(*entry);
    }
    return entries;
}

// A segment has as many panels as are declared for it. An entry about one beyond them has no effect.
void addEntry(LayoutTemplate& layout, const Entry& entry, double longestPanel) {
    const auto exists = [&](int segment, int panel) {
        // Segment 0 must be ruled out before the cast, as it is no Segment.
        return segment > 0 && layout.TemplatePanelLengths[static_cast<Segment>(segment)].has(panel);
    };
    if (!exists(entry.segment, entry.panel)) return;

    const TemplatePanel panel{static_cast<Segment>(entry.segment), entry.panel};
    // Weight 0 marks a fixed length instead of a term. Otherwise reference panel 0 stands for the
    // main panel, whatever the reference segment says, and a reference to a panel that does not
    // exist is dropped.
    if (entry.weight == 0) {
        layout.length(panel) = longestPanel;
    } else if (entry.referencePanel == 0) {
        layout.TemplateCoefficients.push_back({panel, {}, entry.weight});
    } else if (exists(entry.referenceSegment, entry.referencePanel)) {
        const TemplatePanel reference{static_cast<Segment>(entry.referenceSegment), entry.referencePanel};
        layout.TemplateCoefficients.push_back({panel, reference, entry.weight});
    }
}

LayoutTemplate readTemplate(const DataRow& row, double longestPanel) {
    const std::vector<Entry> entries = readEntries(row);
    BySegment<std::set<int>> declared;
    // A first pass over all entries, because an entry may refer to a panel that is declared after
    // it. The set counts a panel with several terms once.
    for (const Entry& entry : entries) declared[static_cast<Segment>(entry.segment)].insert(entry.panel);

    LayoutTemplate layout;
    layout.TemplateDescription = platform::trimmed(row.text("Description"));
    for (Segment segment : allSegments) {
        // The size is the count of distinct panels, not the highest number: if only panels 1 and 3
        // are declared, the segment gets two, and the entries of panel 3 are ignored.
        layout.TemplatePanelLengths[segment].resize(static_cast<int>(declared[segment].size()));
    }
    for (const Entry& entry : entries) addEntry(layout, entry, longestPanel);
    // Brings the terms of one panel together, which offsetBy needs to find them in a single run;
    // terms of the same panel keep their stored order.
    std::ranges::stable_sort(layout.TemplateCoefficients, {}, &TemplateTerm::panel);
    return layout;
}

// Works out the formula of one panel, whose terms begin here, and goes on to those of the next. A result
// above 0 becomes the panel's length.
using Terms = std::vector<TemplateTerm>::const_iterator;
double offsetBy(LayoutTemplate& layout, Terms& term, TemplatePanel panel, double mainPanelLength) {
    double length = 0;
    for (; term != layout.TemplateCoefficients.end() && term->panel == panel; ++term) {
        // A reference counts with its length at this moment: panels evaluated earlier in the walk
        // are already new, later ones still hold their old length. Weight 2 on a main panel of 24
        // and -1 on a reference of 20 give 48 - 20 = 28.
        length +=
            term->weight * (term->reference.panel == 0 ? mainPanelLength : layout.length(term->reference));
    }
    // A sum of 0 or less leaves the old length in place, but the caller still gets the sum. A
    // panel without terms gives 0.
    if (length > 0) layout.length(panel) = length;
    return length;
}

}  // namespace

double LayoutTemplate::length(Segment segment) const {
    // The start value must be 0.0, since an integer 0 would make the sum an integer and cut off
    // fractions.
    return std::accumulate(TemplatePanelLengths[segment].begin(), TemplatePanelLengths[segment].end(), 0.0);
}

double LayoutTemplate::length(Chord chord) const {
    return length(EndChordToCode(chord, End::left)) + length(EndChordToCode(chord, End::right));
}

int LayoutTemplate::panelCount(Chord chord) const {
    return TemplatePanelCounts(EndChordToCode(chord, End::left)) +
           TemplatePanelCounts(EndChordToCode(chord, End::right));
}

LayoutTemplates ReadLayoutTemplates(const Services& services, const TrussInput& input,
                                    const Properties& properties) {
    const QueryDatabase& patterns = services.installed[patternsFile];
    const bool wantsAll = wantsAllTemplates(input, properties.Series);

    LayoutTemplates read;
    read.Templates.clear();
    for (DataRow row = DataRow::required(patterns, "qryTemplates", {}); row.any(); row.next()) {
        // Rows passed over are not parsed, so an unreadable entry in one of them raises no error.
        if (wantsAll || row.whole("Profile") == profileOfEveryTruss) {
            read.Templates.add(readTemplate(row, properties.PanelSizes.MaxTopPanelLength));
            // The first accepted row is enough here; the empty template still follows it.
            if (needsMainPanelsAlone(input)) break;
        }
    }
    // Without panels or terms, this template leaves the chord to the main panels.
    read.Templates.add({});
    return read;
}

void TemplateOffset(LayoutTemplate& layout, double mainPanelLength) {
    // offsetBy moves term past all terms of the panel, at least one each time, so the loop ends.
    // It takes the panel by value, because term->panel changes as term moves.
    for (Terms term = layout.TemplateCoefficients.begin(); term != layout.TemplateCoefficients.end();)
        offsetBy(layout, term, term->panel, mainPanelLength);
}

Table<TemplatePanel> FindZeroOffsetPanels(LayoutTemplate& layout, double mainPanelLength) {
    constexpr int mostPanels = 4;
    Table<TemplatePanel> found;
    Terms term = layout.TemplateCoefficients.begin();
    for (Segment segment : allSegments) {
        for (int panel = 1; panel <= layout.TemplatePanelCounts(segment); ++panel) {
            // Evaluates the panel and stores its length as a side effect. Panels must be visited
            // in the order of the sorted terms, or term would stay on a panel already passed and
            // the rest would all give 0. Panels of fixed length have no terms and so count as
            // found.
            if (offsetBy(layout, term, {segment, panel}, mainPanelLength) != 0) continue;
            // A fifth match ends the search at once, and the panels after it keep the lengths they
            // had.
            if (found.size() == mostPanels) return found;
            found.add({segment, panel});
        }
    }
    return found;
}

bool IsLargeSlope(const TrussInput& input) {
    // The limit itself counts: a ridge depth of 60 over an end of 34 differs by 26 and is large.
    const auto differMuch = [](double one, double two) { return std::abs(one - two) >= 26; };
    const double left = input.LeftEnd.TrussDepth, right = input.RightEnd.TrussDepth;
    // One end that differs enough from the ridge will do; the two ends are not compared with each
    // other.
    if (hasRidge(input.Profile))
        return differMuch(input.RidgeDepth, left) || differMuch(input.RidgeDepth, right);
    return input.Profile == TrussProfile::tapered && differMuch(left, right);
}

}  // namespace trelvapi
