// The design run of one member, and the sheets that show its result.
#pragma once
#include <array>
#include <memory>
#include <optional>
#include <string>

#include "DesignedMember.h"
#include "member/diagram/PreviewWindow.h"
#include "member/hangers/CsstHgrOut.h"

namespace selvara {

// What the window leaves here for the next design run, the hanger query and the report.
struct OutputChoices {
    bool PerformanceCheck = false;                      // the floor is rated
    std::string ProductList, DepthList, TributaryList;  // where several are chosen, separated by "|"
    PerEnd<double> FlangeLength;
    PerEnd<bool>
        HangerSlopeChosen;  // by the designer, so that a level hanger is meant on a sloped member too

    // The chosen hangers with their fasteners, and what was asked for.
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

// What the hanger service offers for one end. There is no list when it was not asked, or failed.
struct HangerOffer {
    std::optional<HangerList> list{};
    std::optional<platform::Error> failure{};
};

enum class SheetResults { governing, all };

// An error of a run, of which the user has been told.
struct ToldError : platform::Error {
    explicit ToldError(const platform::Error& error) : platform::Error(error) {}
};

// The picture of the results begins here, and not at GraphPortion::Top.
constexpr float resultsPictureTop = 0.11f;

struct SheetRequest;

class clsOutputData : public OutputChoices, private DesignOwner {
public:
    // The input outlives this object, and so do the tables that are set below.
    clsOutputData(Services& services, clsProperties& properties, const MemberInput& input);
    virtual ~clsOutputData();

    void PrintCoverSheet(platform::Canvas& canvas, const SheetTexts& details);

    // Makes a new design and a new analysis for the kind of member that the input is.
    void DesignMethod(std::int32_t code);
    // Makes a new analysis when this one has run or is not of the input's kind, or by force. A design of the
    // other kind is replaced.
    void ResetAnalysis(bool openWeb, bool force = false);

    IDesign& Design() { return *design; }
    const std::shared_ptr<CHangerVAZ>& Hanger(int end) const { return hangers[end]; }  // 1 left, 2 right
    bool needsHanger(int end) const;  // of the designed member: it has no overhang, and is not on its bottom
    // A failure is told, except in a batch. After one for the other end just before, the same one is not told
    // again, and a service that was out of reach is not waited for again.
    HangerOffer GetHangerCollection(int end, const HangerOffer& justBefore = {});

    void Loading(clsLoading& loads) { loading = &loads; }
    void Geometry(clsGeometry& spans);
    void Holes(const clsHoles& table);

    // Draws the diagrams of the member with its loads at this spacing; before a run only the loads.
    void ShowGraphs(platform::Canvas& canvas, float spacing, const GraphPortion& portion,
                    bool loadsOnly = false) const;

    // The runs. The user is told of an error before it is thrown; one of the last check is only told. What a
    // truss leaves open without a list is chosen from all on offer.
    void DoDesign(float basicLoad = 0, PreviewWindows* displayAllGraphs = nullptr);
    void ReDesign(float basicLoad = 0, PreviewWindows* displayAllGraphs = nullptr);  // of the chosen product
    void DoBasicLoadCheck(float basicLoad);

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
    void noteShownProduct() { shownProduct = design->ProductName(); }  // every sheet does
    // The design of a truss does not ask for that.
    bool meetsDeflectionLimits() const;
    void requireFeasibleDesign() const;  // else there is no sheet, and the error says so

    bool Complete() const { return analysis->Complete(); }       // the analysis has results
    const OpenWebResults* QW() const { return analysis->QW(); }  // null but for a truss that has run
    void CalculateShearsMoments(float spacing, float memberWeight) {
        analysis->CalculateShearsMoments(spacing, memberWeight);
    }

protected:
    virtual std::unique_ptr<IAnalysis> CreateAnalysis(bool openWeb) const;
    virtual std::unique_ptr<IDesign> CreateDesign(bool openWeb) const;

private:
    DesignedMember member() const;  // Error 91 before its tables are set
    void replaceAnalysis(bool openWeb);
    template <class Steps>
    void run(Steps steps);
    void setApplicationRows();
    void loadCandidate(std::string series, float depth);
    void analyse(AnalysisRun run);
    bool fillHangerQuery(int end);
    bool printSheet(const SheetRequest& request);
    void tell(const platform::Error& error, bool ofReport = false) const;

    Services& services;
    clsProperties& properties;
    const MemberInput& input;
    std::unique_ptr<IAnalysis> analysis;
    std::unique_ptr<IDesign> design;
    clsGeometry* geometry = nullptr;
    clsLoading* loading = nullptr;
    const clsHoles* holes = nullptr;
    Numbered<std::shared_ptr<CHangerVAZ>, 1, 2> hangers;
    std::unique_ptr<PreviewWindow> preview;
    std::string shownProduct;
};

}  // namespace selvara
