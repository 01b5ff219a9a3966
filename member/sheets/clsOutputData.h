// The printed sheets and the pictures of a member, on top of the run that designs it.
#pragma once
#include <memory>
#include <string>

#include "member/run/DesignRun.h"

namespace selvara {

// The chosen hangers with their fasteners, and what was asked for. The window leaves them here for the
// report.
struct ChosenHangers {
    std::string HangerModelLeft, HangerModelRight;
    std::string HangerNailingTopLeft, HangerNailingTopRight;
    std::string HangerNailingFaceLeft, HangerNailingFaceRight;
    std::string HangerNailingMemberLeft, HangerNailingMemberRight;
    std::string HangerHeaderTypeLeft, HangerHeaderTypeRight;
    std::string HangerHeaderSizeLeft, HangerHeaderSizeRight;
    std::string JoistSlopeLeft, JoistSlopeRight;
    std::string JoistSkewLeft, JoistSkewRight;
};

// What a sheet tells besides the design.
struct SheetTexts {
    std::string Project{}, Location{}, Designer{}, JobNo{}, Company{};
    std::string Mark{}, Desc{};               // of the member
    std::string LeftHanger{}, RightHanger{};  // a "*" stands for web stiffeners
};

// What the report tells besides what a sheet does.
struct ReportTexts {
    std::string PathFileName{};
    std::string LeftBearing{}, RightBearing{};          // empty at an end that rests on its support anyway
    std::string SupportTypeList{};                      // from left to right, separated by "|"
    std::string LeftHangerPlace{}, RightHangerPlace{};  // the header, slope and skew that it was chosen for
    bool PrintSupplement = false;  // the deflections of every span and overhang; never for a truss
};

enum class SheetResults { governing, all };

// The picture of the results begins here, and not at GraphPortion::Top.
constexpr float resultsPictureTop = 0.11f;

struct SheetRequest;

class clsOutputData : public DesignRun, public ChosenHangers {
public:
    using DesignRun::DesignRun;

    void PrintCoverSheet(platform::Canvas& canvas, const SheetTexts& details);

    // Draws the diagrams of the member with its loads at this spacing; before a run only the loads.
    void ShowGraphs(platform::Canvas& canvas, float spacing, const GraphPortion& portion,
                    bool loadsOnly = false) const;

    // The calculation sheet of the current product. A picture with its diagrams at resultsPictureTop gets the
    // short form. False when there is no whole sheet: the user was told why, and no print job is left.
    bool PrintCalc(platform::Canvas& canvas, const GraphPortion& portion, const SheetTexts& details = {},
                   SheetResults results = SheetResults::governing);
    // The two halves of PrintCalc on a picture, for one that is drawn anew whenever its size changes.
    void drawResults(platform::Canvas& picture, SheetResults results);  // the short form
    void tellMessages() const;                                          // of the design, in a box
    void Preview(PreviewWindows& windows, const GraphPortion& portion);
    // The report: the paper sheet on the pages of a preview, with the same answer. It asks nothing, and is
    // refused for another product than the one that the user was last shown.
    bool VPrintCalc(platform::Canvas& pages, const SheetTexts& details, const ReportTexts& report);
    bool sheetIsForUse() const { return isForUse; }  // the last one; others say "DO NOT USE"
    void noteShownProduct() { shownProduct = Design().ProductName(); }  // every sheet does

private:
    bool printSheet(const SheetRequest& request);
    void tellTrouble(const platform::Error& error, bool ofReport) const;

    std::unique_ptr<PreviewWindow> preview;
    std::string shownProduct;
    bool isForUse = false;
};

}  // namespace selvara
