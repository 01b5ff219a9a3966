// The calculation sheet of an open-web truss.
#pragma once
#include "CalcSheet.h"

namespace selvara {

class OpenWebSheet final : CalcSheet {
public:
    OpenWebSheet(const DesignedMember& member, const SheetRequest& request);
    void print();
    bool isForUse() const override { return status == trussPasses; }

private:
    void printInput();
    void printDesign() override;
    void printAdditions() override;
    void printProduct();
    void printForces();
    void printReactions();
    void printDeflections();
    std::string lateralSupport() const;
    void printStatements();

    static constexpr int totalLoadColumn = 44;
    const OpenWebResults& truss;
    const OpenWebResults::Output output;
    const bool onlyVibrates;  // too much, though it is strong and stiff enough
    const bool isCritical;    // the critical component carries too much
    TrussVerdict status;
};

}  // namespace selvara
