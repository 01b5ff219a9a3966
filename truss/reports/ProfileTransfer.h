// A designed truss as the profile writer takes it. Lengths are inches, slopes the rise in 12.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "truss/design/DesignRun.h"
#include "truss/jobfiles/DirectorySystems.h"
#include "truss/records/JobRecords.h"
#include "truss/units/Units.h"

namespace trelvapi {

struct PanelColumn {
    int count = 0;
    double length = 0;

    bool operator==(const PanelColumn&) const = default;
};

// The runs of equal panels between the first and the last pin of each chord. None runs over a ridge.
struct PanelArrays {
    std::vector<PanelColumn> vTopPanels, vBtmPanels;

    ByChord<std::size_t> vDiffPanels() const { return {vTopPanels.size(), vBtmPanels.size()}; }
};

struct ProfileWeb {
    double Diameter = 0;
    int Gauge = 0;
    int quantity = 1;
    std::string type;  // by its pins: "S" standard, "L" large, "T" one of each

    bool operator==(const ProfileWeb&) const = default;
};

struct ProfileEnd {
    bool TopBearing = false;
    int BrgPin1 = 0, BrgPin2 = 0;  // panel points of the bearing chord; 0 without a second
    bool DoubleBearings = false;
    std::string sBearingInfo;
    double CantileverLength = 0;
    double TopCutoff = 0;  // with the camber; 0 in a flush clip
    int DetailResourceFileNumber = 0;
    double SupportWidth = 0, TopChordAdjustment = 0, BtmChordAdjustment = 0;
    bool IsBtmChordMinimum = false;
    int ReinforcementIndex = 0;
};

// The shape of a profile, which has only the values that describe it.
struct ProfileShape {
    double TopChordSlope = 0, BtmChordSlope = 0, LeftDepth = 0;
    std::optional<double> TopChordSlopeRight, BtmChordSlopeRight, RightDepth, RidgeDepth, RidgeCorrection;
    std::optional<double> RidgeLocation, RidgeLocationRight;  // from the outermost top pins
};

struct ProfileTransfer {
    bool ZipvaneMode = false, RunningTestVersion = false;
    platform::Path ProfilePathAndFileName;
    std::string ProjectName, ProjectLocation, MemberTypeID, ProjectNumber, ReleaseNumber;
    int QuantityToBuild = 0;
    std::string DesignDateAndTime, LatticaProgramVersion, UnitsOfMeasure;

    std::string Series;
    int SeriesPointer = 0;
    TrussProfile BeamProfile = TrussProfile::parallel;
    bool bBigSlope = false;
    ProfileShape shape;
    double Camber = 0, SpanDimensionInches = 0;

    ByEnd<ProfileEnd> ends;
    bool DroppedFlushClipCapPlate = false;
    double InputLeftTopCutoff = 0, LeftBtmCutoff = 0, LeftFirstWeb = 0;
    int NbrWebsTopLeft = 0;

    // A chord in one piece is all left half.
    double fChordDepth = 0;
    double fTopChordLength = 0, fTopChordLengthRight = 0, fBtmChordLength = 0, fBtmChordLengthRight = 0;
    std::string sTopChordMaterial, sTopChordMaterialRight, sBtmChordMaterial, sBtmChordMaterialRight;
    bool BottomChordConnector = false;

    std::vector<ProfileWeb> vWebs;
    int ValidWebRows = 0;

    std::vector<std::string> BridgingLocs;
    int BridgingOption = 0, BridgingRows = 0;
};

// What a profile is made from. The run has a finished design.
struct ProfileSource {
    Services& services;
    const Units& units;
    const QueryDatabase& PropertyDB;
    const JobRecords& job;
    const DesignRun& run;
    std::string UnitsMode;
};

ProfileTransfer profileTransfer(const ProfileSource& source, const platform::Path& file);

PanelArrays BuildPanelArrays(const TrussModel& model, TrussProfile profile,
                             const ByChord<PanelGroups>& groups);
std::vector<ProfileWeb> BuildWebArray(const Table<WebDesign>& webs, const Table<WebMaterialRow>& materials);

}  // namespace trelvapi
