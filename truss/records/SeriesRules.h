// What the engine's rules go by for each series of trusses. What is measured of a series stands in the
// property data. Inches, unless a field says otherwise.
#pragma once
#include <array>
#include <optional>

#include "Enums.h"
#include "platform/Value.h"
#include "truss/services/TextId.h"

namespace trelvapi {

enum class ChordMake {
    unknown,
    routed,   // one flat piece, with routs at the pins for its webs
    doubled,  // two pieces on edge, with the webs between them
    lowTwin,  // two lower pieces, which can also be bridged on their pins and bent to a radius
};

// An end counts as shallow when the truss grows deeper by the first value. It then needs two panels of its
// own, or one, when it is at most so much deeper than the second.
struct ShallowEndRule {
    double TaperAllowance = 0;
    double EndDepthAllowance = 0;
    double forTwoPanels = 0, forOnePanel = 0;
};

// The angle between two webs, in degrees, of a truss that is matched at its other end or in the middle: one
// below the first value becomes the second, which gives a little more room.
struct MatchedWebAngle {
    double below = 0, becomes = 0;
};

// The texts that hold these numbers.
struct SeriesLimits {
    TextId longestSpan, leastDepth, largestEndDepth, largestRidgeDepth;
    std::optional<TextId> shortestSplicePanel = {};  // only double chords are spliced by a connector
};

// What follows from how the chords and webs are made.
struct FrameRules {
    ChordMake chords = ChordMake::unknown;
    double shearArea = 0;                            // in2, by which the webs resist shear
    double thickStarterWeb = 0;                      // a thicker tube needs the larger angle of its clip
    std::optional<double> deepestEvenEnd = {};       // up to here the panels of a pitched truss count as even
    std::optional<double> steepestRadiusPitch = {};  // radians between the chords; none if they do not bend
    ShallowEndRule shallowEnd = {};
    MatchedWebAngle matchedWebAngle = {};
    std::optional<SeriesLimits> limits = {};
};

// What a series has in common with series 1, and stands in the data for that one alone.
struct SharedData {
    bool clips = false, webAngles = false, starterWebs = false, bridging = false;
};

struct SeriesRules {
    int number = 0;
    const char* name = "";
    FrameRules frame = {};
    Lumber lumber = Lumber::lvl;
    bool onlyLvl = false;  // of a stock of its own, whose top chord no design exchanges
    bool hasWideChord = false;
    bool hasWholeSpecialChords = false;  // the grades 50, 52 and 54 also serve between a chord's ends
    SharedData shared = {};
    std::optional<double> largePinCap = {};  // lb along the grain
    int lastSupportType = 0;                 // of those that reinforce the top chord
    int usualBottomClip = 0;
    std::array<int, 4> clipsWithReactionNote{};
};

// A series without a row has chords of an unknown make.
const SeriesRules& seriesRules(int series);

// How a series counts when a floor of it is rated.
struct RatedSeries {
    int number;
    float weightPerDepth, baseWeight;  // twelfths of a pound per foot, the first for each inch
    float SeriesEIFactor;              // the share of its stiffness that counts
};
const RatedSeries* ratedSeries(int series);  // none for a series that is not rated

// The share of a truss's stiffness that counts in the vibration criterion, which goes by the series' name.
float stiffnessShareInVibration(platform::Text seriesName);

// The number of the series whose data serve this one.
int dataSeries(int series, bool SharedData::*data);

bool isRoutedSeries(int series);
bool isDoubleChordSeries(int series);
bool hasLowTwinChords(int series);
bool hasTwinChords(int series);  // either of the last two

constexpr int plainChordSeries = 1;
bool hasPlainChord(int series);  // its chord, and so its clips

}  // namespace trelvapi
