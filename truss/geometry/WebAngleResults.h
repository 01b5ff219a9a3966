// What the checks of the webs' angles and lengths found. It lasts for one design run. Degrees and inches.
#pragma once
#include "truss/records/Enums.h"

namespace trelvapi {

// The angles at a node: of the web on its left to the chord, between its two webs, of the web on its right.
enum class AnglePosition { leftWeb = 1, betweenWebs = 2, rightWeb = 3 };

struct CheckedAngle {
    double Required = 0;  // only where the check failed
    double Measured = 0;

    bool operator==(const CheckedAngle&) const = default;
};

using NodeAngles = FixedTable<CheckedAngle, AnglePosition::leftWeb, AnglePosition::rightWeb>;

struct WebAngleResults {
    bool EndWebAngleFlag = false;    // a web at a bearing is steeper than its clip or the user allows
    bool WebChordAngleFlag = false;  // a web lies too flat on a chord
    bool WebPairAngleFlag = false;   // two webs open too little
    bool WebOrderFlag = false;       // a web leans backward
    bool ShortWebFlag = false;

    ByEnd<bool> EndWebMode;           // the webs of that end begin one node further in
    Table<NodeAngles> WebAngleTable;  // by node, from 3; of the last mesh that was checked

    // The last failure of each kind, by which the search compares layouts
    double WebChordFailureAngle = 0;
    int WebChordFailureNode = 0;  // the web's lower node
    double WebPairFailureAngle = 0;
    int WebPairFailureNode = 0;

    // This is 0.1 after the first failure of an end's starter web, and then how far its foot must move
    // inward.
    ByEnd<double> MatchAdjustment;
    ByEnd<double> EndPairAngle;  // what the tubes of the first and the last pair of webs need

    bool anyAngleFails() const {
        return EndWebAngleFlag || WebChordAngleFlag || WebPairAngleFlag || WebOrderFlag;
    }
    void clearAngleFlags() { EndWebAngleFlag = WebChordAngleFlag = WebPairAngleFlag = WebOrderFlag = false; }

    bool operator==(const WebAngleResults&) const = default;
};

}  // namespace trelvapi
