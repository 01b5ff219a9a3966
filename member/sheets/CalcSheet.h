// What the two calculation sheets have in common: the input that heads a printed one, its pages, and the
// lines that both write alike. A sheet lives for one drawing.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "SheetText.h"
#include "SheetTextNumbers.h"
#include "clsOutputData.h"
#include "member/run/DesignedMember.h"
#include "platform/Numbers.h"

namespace selvara {

// What a sheet is asked for.
struct SheetRequest {
    platform::Canvas& canvas;
    const GraphPortion& portion;
    const SheetTexts& details;
    SheetResults results = SheetResults::governing;
    const ReportTexts* report = nullptr;
};

inline std::string wholeNumber(double value) {
    return platform::plain(platform::toInt32(value));
}

class CalcSheet {
protected:
    CalcSheet(const DesignedMember& member, const SheetRequest& request, double pictureTextSize);
    ~CalcSheet() = default;

    // ---- Pages: the foot of each is kept free for the closing lines.

    void PrintCalcHeading(bool continued);
    // Prints what these steps do on one page: the next one when it does not fit here.
    void keepTogether(const std::function<void()>& print);
    // Prints the design below the diagrams. Where it does not fit, its blank lines give way one by one, and
    // then it goes on to the next page as a whole.
    void placeDesign();
    virtual void printDesign() = 0;     // the product, what it carries, and the notes
    virtual void printAdditions() = 0;  // what may stand on a further page
    // Leaves blank lines between two parts of the design. They give way where it doesn't fit, as far as
    // `least`, and all of them before a new page begins.
    void gap(int lines, int least = 1);
    void endLines(int count);

    // ---- The input, which only paper gets

    void printHeading();  // with the member's spacing
    void printApplicationLoad();
    void printLoads(clsGraph& graph);
    void printHoles();
    void printDiagrams(const clsGraph& graph, bool loadsOnly = false);

    // ---- The results: labels are bold, and end at a column of their own.

    static constexpr int labelColumn = 22, liveLoadColumn = 28;
    std::string spacingWords() const;
    void printProductLine(platform::Text line, double size);
    void printLabel(platform::Text label);
    void printSupportHeading();
    // The values of all supports stand on a new line. The duration of a load hangs to the right of its
    // column.
    template <class Value>
    void printSupportRow(platform::Text label, Value valueOf) {
        canvas.printLine();
        printLabel(label);
        for (int support = 1; support <= member.geometry.Count(countSupports); ++support)
            PrintRJustNew(canvas, valueOf(support), supportColumn(support), " ");
    }
    std::string percent(double share) const { return platform::format(share, texts[maskPercent]); }
    // A picture of a joist or beam has either its checks or, with all results, its reactions.
    bool tellsReactions() const { return onPaper || allResults || design.IsLattica(); }
    std::int32_t pounds(double reaction) const;  // as a sheet tells them
    std::string reactionText(double reaction) const;
    std::string reactionText(const GoverningReaction& reaction) const;  // "1234 (115)"
    void printEnteredReactions();             // what the next member gets, where the rows above don't tell it
    void printNetUplift(float memberWeight);  // when there is any
    void printRepetitiveFactor();
    void printDeflectionHeading(platform::Text unitName, int totalLoadColumn);
    void printDeflection(const LargestDeflection& deflection, int column, int ratioColumn,
                         DeflectionMark mark);
    void PrintResults();  // the deflections of every span and overhang

    bool hasFloorRating() const;  // one that was asked for

    // ---- The notes, red on a picture

    void printNotes();
    virtual bool isForUse() const = 0;  // else the sheet says "DO NOT USE"
    void printClosing();                // and ends the print job

    // ---- What the report adds; on other sheets these print nothing

    void printSupportTypes();
    void printFloorRating();
    void printSupplement();
    void printFilePath();

    std::string unit(SheetText name) const { return " " + texts[name]; }

    const DesignedMember& member;
    IDesign& design;
    IAnalysis& analysis;
    const StringTable& texts;
    platform::Canvas& canvas;
    const GraphPortion& portion;
    const SheetTexts& details;
    const ReportTexts* const report;
    const bool onPaper, allResults;
    const bool isShort;  // for the results picture
    const bool limitStates;
    const double textSize;
    std::vector<std::string> notes;  // of the design

private:
    void printProjectFields();
    void printUpTo(double right, platform::Text text);
    void continueOnNextPage();
    double foot();
    bool fits(const std::function<void()>& print);  // on this page, or on the picture
    bool designFitsOnNextPage();
    // One kind of live load as it was entered, by the way that it pulls: what it does at each support.
    struct EnteredLoad {
        std::int16_t Kind = Floor;
        bool Upward = false;
        std::vector<std::int32_t> Pounds{};
    };
    std::vector<EnteredLoad> enteredLoads() const;  // that the next member has to be told kind by kind
    bool countsInFull(std::int16_t loadType) const;
    int supportColumn(int support) const { return (onPaper ? 31 : 32) + 10 * (support - 1); }
    std::string durationWords(float duration) const;
    enum LoadShape { concentrated, spread };
    std::string loadWords(const std::string& live, const std::string& dead, SheetText unitName,
                          LoadShape shape, float duration) const;
    std::string deadLoadPlace(LoadShape shape) const;
    void printLoadName(const clsGraph& load);
    void printLoadValues(const LoadRow& load);
    void markStiffeners();
    std::string measuringLine() const;
    void printHole(int number, const HoleRow& hole);
    void printComment(const std::string& comment);
    void printNote(std::string note, bool isFailure = false);
    std::string repetitiveNote() const;

    std::vector<EnteredLoad> forNextMember;
    double headingEnd = 0;  // of the page
    int widestGap = 3;      // lines

    double loadColumn = 0, commentColumn = 0;
    bool needsStiffeners = false;  // under a point load
    bool tellsPlaces = false;      // of loads
};

}  // namespace selvara
