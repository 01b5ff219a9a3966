// The calculation sheet of a joist or beam.
#pragma once
#include "CalcSheet.h"

namespace selvara {

class JoistSheet final : CalcSheet {
public:
    JoistSheet(const DesignedMember& member, const SheetRequest& request);
    void print();
    bool isForUse() const override { return !isOverstressed || omitsOverstress; }

private:
    void printInput(clsGraph& graph);
    void printDesign() override;
    void printAdditions() override;
    void printProduct();
    void printReactions();

    struct StrengthCheck;
    void printStrength();
    void printStrengthCheck(const StrengthCheck& check);
    void printReactionCheck(int support);
    void printMomentCheck(int sign);

    void printDeflections();
    void printRatedDeflections(const LargestDeflection& live, const LargestDeflection& total,
                               DeflectionMark mark);
    void printStiffness();
    void printExponent(platform::Text digit);

    void printEnd();
    void printHangers();

    struct Columns {
        int percent, governing, carried, duration, totalLoad;
    };
    // The bars begin behind the longest ratio, 2L / 99999, and end before the next number.
    static constexpr Columns paperColumns = {36, 51, 58, 63, 50};
    static constexpr Columns pictureColumns = {36, 53, 61, 68, 53};
    const Columns& columns;

    const bool isOverstressed;
    bool omitsOverstress = false;                // on the user's wish
    double liveLoadBars = 0, totalLoadBars = 0;  // where those of the deflections stand
};

}  // namespace selvara
