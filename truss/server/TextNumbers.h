// The texts that this folder uses.
#pragma once
#include "truss/records/Enums.h"
#include "truss/services/TextId.h"

namespace trelvapi {

// The numbers of these three are also their message ids.
constexpr TextId textRefused{99001}, textNoClipSuits{99002}, textSpecialHardware{99003};
constexpr TextId textRankingIncomplete{99005}, textOverhangTooShort{99008};

// The reasons of a refusal
constexpr TextId reasonBuildingCode{99011}, reasonDesignMethod{99012}, reasonSlope{99013};
constexpr TextId reasonBearingChord{99014}, reasonSupportWidth{99015}, reasonSpanReference{99029};
constexpr TextId reasonSpan{99016}, reasonOverhang{99017}, reasonProfile{99018};
constexpr TextId reasonEndDepth{99019}, reasonRidgeDepth{99020}, reasonNoDepthInLimits{99028};
constexpr TextId reasonSeries{99021}, reasonSpacing{99022}, reasonQuantity{99023}, reasonAction{99024};
constexpr TextId reasonTooManyLoads{99025}, reasonConcentratedLoad{99026}, reasonLoadIsNoNumber{99027};

// Of a save-only run
constexpr TextId reasonCodeOfProject{99030}, reasonTooManyGroups{99031}, reasonLoadOffChord{99032};
constexpr TextId textNoDisplay{99040}, textNotSaved{99041}, textOtherFolder{26005};
constexpr TextId textDurationsOfProject{99042}, textOldOutputsLeft{99043}, textNotCheckedIn{99044};
constexpr TextId textTakenMeanwhile{99045};

// Stops
constexpr TextId textProjectUnread{35511}, textClipsUnread{40701};
constexpr TextId textLayoutNotDesigned{40704};

constexpr ByEnd<TextId> textNameOfEnd{TextId{50030}, TextId{50031}};

}  // namespace trelvapi
