// The design of an open-web truss. Its candidates are the trusses that the engine ranked, and the analysis
// holds the results of one of them: for any other nothing has run.
#pragma once
#include <string>
#include <vector>

#include "QWBeamLink/Output.h"
#include "member/design/clsDesign.h"

namespace selvara {

class cQW_Input;

class clsDesignQW : public clsDesign {
public:
    using clsDesign::clsDesign;
    using clsDesign::Multiple;
    using clsDesign::TypeUse;

    bool IsLattica() const override { return true; }
    void TypeUse(int index) override;
    int Multiple() const override { return 1; }  // one truss takes the whole load
    float UniformWeight(bool = true) const override { return 0; }

    bool DesignBest() const override { return isRanked || clsDesign::DesignBest(); }
    void DoDesign(float basicLoad = 0) override;  // lists what the run of the analysis has found
    void DoBasicLoadCheck(float) override {}      // the engine has made it
    void ReDesign() override;
    void ResetFind(bool preserveOne = false) override;
    int OptimizedItemCount() const override { return isRanked ? static_cast<int>(trusses.size()) : 0; }
    OptimizedItem OptimizedGetItem(int number) const override;  // from 1
    std::string ListNote() const override { return listNote; }

    bool DesignOrAnalysisDidNotRun() const override {
        return !results();
    }  // a truss that was refused has run
    bool OK() const override;
    bool hasAnswer() const override;
    std::string ProductName() const override;  // with its mark when the depth of an end is not on offer
    std::string ProductDepths() const override;
    bool knowsDeflections() const override { return deflections() != nullptr; }
    LargestDeflection MaximumDeflectionLL(const DeflectionSearch& search = {}) const override;
    LargestDeflection MaximumDeflectionTL(const DeflectionSearch& search = {}) const override;
    std::string Notes(int* errorControl = nullptr) const override;
    std::string Messages(bool all = false) const override;

    std::string ReactionControl(int) const override { return {}; }
    std::string MomentControl(int) const override { return {}; }
    std::string ShearControl() const override { return {}; }
    std::string ControlLoadCombinationElementName(ControlKind, int, AnalysisIndexKind) const override {
        return {};
    }
    bool RequireWebStiffeners(float) const override { return false; }
    bool TryReinforcedOH() const override { return false; }
    void AssignProductToHanger(int) override {}

private:
    bool isTooSlender(float, int) const override { return false; }  // the engine limits the depth
    void list(const OptimizedItem& truss, const mirevo::TrussDeflections& ofTrial);
    void keepDeflections();
    const mirevo::TrussDeflections* deflections() const;  // of the current candidate; null when not known
    const cQW_Input* results() const;  // null unless they are those of the current candidate
    LargestDeflection deflectionOf(const DeflectionSearch& search, AnalysisLoadType loadType,
                                   float criterion) const;

    std::vector<OptimizedItem> trusses;                    // of each candidate
    std::vector<mirevo::TrussDeflections> allDeflections;  // the same; from its trial, then from its design
    std::string listNote;
    bool isRanked = false;
};

}  // namespace selvara
