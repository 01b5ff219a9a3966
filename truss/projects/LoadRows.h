// The rows in which a job file holds the additional loads of a truss, as a user edits them.
#pragma once
#include <string>

#include "truss/records/TrussLoadList.h"

namespace trelvapi {

struct LoadGroupSummary {
    int LoadGroup = 0;  // from 1, without gaps
    std::string LoadGroupComment;
    double LoadGroupOCSpacing = 0;  // inches
    int LoadGroupLaminationID = 0;
    int LoadGroupTrussQuantity = 1;

    bool operator==(const LoadGroupSummary&) const = default;
};

// In which units a row holds its four magnitudes. A design takes them as internal ones, whatever this says.
enum class MagnitudeUnits { internal = -1, display = 1 };

// Values of ReferencePointID; those of ReferenceLocationID are the numbers of End.
enum ReferencePoint : int { fromGridLine = 1, fromTopChordEnd = 2, fromSupport = 3 };

// Values of LoadUnitsID beside those of Quantity
constexpr int lengthUnits = 0, slopeUnits = 6;

// Inches, radians and pounds, but for the magnitudes. The fields that end in ID hold codes of the lists.
struct LoadGroupDetail {
    int LoadGroup = 0;
    int LoadNumber = 0;
    int LoadTypeID = 0;
    std::string LoadComment;

    // Places count from the left grid line; the reference only tells how they are shown.
    int ReferenceLocationID = 0;
    int ReferencePointID = 0;
    double LoadStartLocation = 0;
    double LoadEndLocation = 0;
    double LoadRepeatDistance = 0;
    int LoadingChordID = 0;
    int LoadAppliedToID = 0;
    int LoadOffsetID = 0;
    double AnglefromHorizontal = 0;
    bool SlottedBraceFlag = false;

    int LoadClassID = 0;
    int AddReplaceID = 0;
    int LoadUnitsID = 0;
    MagnitudeUnits ACM = MagnitudeUnits::internal;
    double StartLiveLoad = 0;
    double EndLiveLoad = 0;
    double StartDeadLoad = 0;
    double EndDeadLoad = 0;

    // A wind screen
    bool WsBottomPinFlag = false;
    double WsScreenHeight = 0;
    double WsCenterLineHeight = 0;
    double WsHorizontalWindPressure = 0;
    double WsHorizontalWindPressureOpp = 0;
    double WsOnCenterPostSpacing = 0;
    double WsPostWeight = 0;
    double WsScreenWeight = 0;

    LoadType type() const { return LoadType{LoadTypeID}; }
    LoadedChord chord() const { return LoadedChord{LoadingChordID}; }

    bool operator==(const LoadGroupDetail&) const = default;
};

}  // namespace trelvapi
