// What both analyses of a beam have in common: the member that they are given, and the answers that don't
// depend on a load combination.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "IAnalysis.h"
#include "member/services/StringTable.h"

namespace selvara {

struct BeamTables;
struct LoadRecord;
class SolvedBeam;

class BeamAnalysis : public IAnalysis {
public:
    ~BeamAnalysis() override;

    void ApplicationLoads(const ApplicationLoadValues& loads) override;
    void LoadDurationDL(float factor) override { loadDurationDL = factor; }
    bool Complete() const override;
    void LoadObject(DiagramReceiver& diagram, float spacing, float baseUnit,
                    int loadCondition) const override;
    void AppendLoad(const AnalysisLoad& load) override;
    void AppendHole(float diameter, float height, float width, float location, std::int32_t index) override;
    void AppendMember(float length, MemberKind kind) override;
    void AppendResultLocation(double location) override;
    std::string LoadMaskName(std::int32_t loadMask, int holeNumber) const override;
    std::int32_t LoadMaskGroup(std::int32_t loadMask) const override;
    float MaximumConcentratedLoad(float spacing, std::optional<float> location) const override;

    int memberCount() const override;
    const AnalysisMember& Member(int number) const override;
    bool SimpleUniformLoad() const override;
    int supportCount() const override;
    double Support(int number) const override;
    int MemberNumber(int side, double location) const override;
    int SupportNumber(double location) const override;
    int HoleNumber(float location) const override;
    std::int32_t HoleIndex(int holeNumber) const override;

    void UpliftAnalysis(bool value) override { uplift = value; }
    bool UpliftAnalysis() const override { return uplift; }

protected:
    explicit BeamAnalysis(const StringTable& texts);

    // See Clone. The loads are handed over without these factors.
    void copyTo(IAnalysis& other, int option, float deadLoadFactor, float liveLoadFactor) const;
    // Errors 9 without a span, 11 for a span without length, 34050 for loads that make no sense.
    void solve(std::vector<LoadRecord> loads, const std::vector<LoadDuration>& durations, bool checkLoads);
    // Beside supports, posts and walls count only where they bend the member; all other load counts whole.
    enum Stretch { wholeMember, besideSupports };
    // What acts between two positions under a load condition, times the factor of its type.
    double accumulate(int loadCondition, float spacing, float from, float to,
                      const std::array<double, loadTypeCount>& factors, Stretch stretch = wholeMember) const;

    const StringTable& texts;
    std::unique_ptr<BeamTables> beam;
    std::unique_ptr<SolvedBeam> solved;  // without conditions until the run
    float loadDurationDL = 0;

private:
    int displayCondition() const;

    bool uplift = false;
};

}  // namespace selvara
