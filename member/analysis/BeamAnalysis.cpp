/*
 * Collects the members, loads, holes and result locations of a beam, solves it for its load
 * conditions and answers questions about both. The Append methods fill the tables in beam; solve
 * checks them and replaces solved as a whole, and LoadObject and accumulate read from that. Loads
 * and members therefore have to be in place before solve, while questions such as
 * MaximumConcentratedLoad need the tables alone. Stored loads are negative when they press down,
 * the reverse of an AnalysisLoad. copyTo turns them back and feeds the beam to another analysis
 * through the same Append methods.
 */
#include "BeamAnalysis.h"

#include <algorithm>
#include <cmath>

#include "SolvedBeam.h"

namespace selvara {

namespace {

// Turns a stored load back into one that AppendLoad takes, by reversing the sign and dividing the
// factor out: -15 under a factor of 1.5 becomes 10. A record is either dead or live, so only one
// of the two pairs is filled.
AnalysisLoad asEntered(const LoadRecord& load, float factor) {
    // Floating-point division would not stop at 0 but pass infinity on to the other analysis.
    if (factor == 0)
        throw platform::Error(platform::errDivisionByZero, "Division by zero", "IAnalysis.Clone");
    const bool dead = load.Category == deadPart;
    AnalysisLoad entered;
    (dead ? entered.StartDL : entered.StartLL) = static_cast<float>(-load.StartIntensity / factor);
    (dead ? entered.EndDL : entered.EndLL) = static_cast<float>(-load.EndIntensity / factor);
    entered.StartLocation = static_cast<float>(load.StartPosition);
    entered.EndLocation = static_cast<float>(load.EndPosition);
    entered.LoadDurationIndex = load.DurationIndex;
    entered.LoadDuration = load.DurationFactor;
    entered.PointLoad = load.IsPointLoad;
    entered.UseOC = load.PerSpacing;
    entered.Replace = load.Replace;
    entered.ApplicationLoad = load.ApplicationLoad;
    return entered;
}

}  // namespace

BeamAnalysis::BeamAnalysis(const StringTable& texts)
    : texts(texts), beam(std::make_unique<BeamTables>()), solved(std::make_unique<SolvedBeam>()) {}
// Defined here because deleting what the unique_ptrs hold needs the complete types.
BeamAnalysis::~BeamAnalysis() = default;

void BeamAnalysis::AppendMember(float length, MemberKind kind) {
    beam->appendMember(length, kind);
}

void BeamAnalysis::AppendLoad(const AnalysisLoad& load) {
    beam->appendLoad(load);
}

void BeamAnalysis::AppendHole(float diameter, float height, float width, float location, std::int32_t index) {
    beam->appendHole({diameter, height, width, location, index});
}

void BeamAnalysis::AppendResultLocation(double location) {
    beam->ResultLocations.push_back(location);
}

// Appends two loads over the whole length: live with dead load, then the partitions as dead load.
// The mark of -1 lets copyTo recognise them and leave them out for an analysis that says
// IsLattica.
void BeamAnalysis::ApplicationLoads(const ApplicationLoadValues& loads) {
    AnalysisLoad load;
    load.StartLL = load.EndLL = loads.LiveLoad;
    load.StartDL = load.EndDL = loads.DeadLoad;
    load.EndLocation = loads.OverallLength;
    load.LoadDurationIndex = loads.LoadDurationIndex;
    load.LoadDuration = loads.LoadDuration;
    load.UseOC = true;
    load.ApplicationLoad = -1;
    AppendLoad(load);
    // The same object is used again, so the live load is cleared to keep it from counting twice.
    load.StartLL = load.EndLL = 0;
    load.StartDL = load.EndDL = loads.PartitionLoad;
    AppendLoad(load);
}

// The option decides which loads go over: 0, 4 and 7 take live and dead ones, 2 and -1 the dead
// ones alone, and other values none. Members, holes and result locations are copied in any case.
void BeamAnalysis::copyTo(IAnalysis& other, int option, float deadLoadFactor, float liveLoadFactor) const {
    constexpr int underSameCombination = -1, deadLoads = 2, upliftCopy = 7;
    const bool withLive = option == 0 || option == 4 || option == upliftCopy;
    const bool withDead = withLive || option == deadLoads || option == underSameCombination;

    // Only the counts are compared, so the other analysis should be empty or already have the same
    // members; otherwise these are added to its own.
    if (other.memberCount() != memberCount())
        for (const AnalysisMember& member : beam->Members) other.AppendMember(member.Length, member.Kind);
    if (option == upliftCopy) other.UpliftAnalysis(true);
    for (const LoadRecord& load : beam->Loads) {
        const bool dead = load.Category == deadPart;
        if (!(dead ? withDead : withLive) || (load.ApplicationLoad == -1 && other.IsLattica())) continue;
        // A kept factor means dividing by 1. For uplift this applies to dead load that presses
        // down: -6.25 stored under a factor of 1.25 goes over as 6.25, not as 5.
        const bool keepsFactor =
            option == underSameCombination || (option == upliftCopy && dead && load.StartIntensity < 0);
        other.AppendLoad(asEntered(load, keepsFactor ? 1 : dead ? deadLoadFactor : liveLoadFactor));
    }
    other.LoadDurationDL(loadDurationDL);
    for (const HoleRecord& hole : beam->Holes)
        other.AppendHole(hole.Diameter, hole.Height, hole.Width, hole.Location, hole.Index);
    for (double location : beam->ResultLocations) other.AppendResultLocation(location);
    // The stations go over as well, so that the other analysis has results at the same positions
    // as this one.
    for (const Station& station : solved->stations()) other.AppendResultLocation(station.Position);
}

// All checks come before solved is replaced, so input refused by them leaves the earlier result in
// place. The loads are taken by value: the self weight is added to this copy and does not pile up
// in the beam's tables when it is solved again.
void BeamAnalysis::solve(std::vector<LoadRecord> loads, const std::vector<LoadDuration>& durations,
                         bool checkLoads) {
    constexpr const char* source = "IAnalysis.DoAnalysis";
    const auto isPoint = [](const AnalysisMember& member) {
        return member.Kind == spanMember && member.Length <= 0;
    };
    // A load may fall to 0 at one end, where the product is 0, but may not run from downward to
    // upward.
    const auto changesSign = [](const LoadRecord& load) {
        return load.StartIntensity * load.EndIntensity < 0;
    };
    if (beam->Supports.size() < 2)
        throw platform::Error(platform::errIndex, "Subscript out of range", source);
    if (std::any_of(beam->Members.begin(), beam->Members.end(), isPoint))
        throw platform::Error(platform::errDivisionByZero, "Division by zero", source);
    if (memberCount() > loadMask::mostMembers || std::any_of(loads.begin(), loads.end(), changesSign))
        throw platform::Error(34050, texts[1282], source);  // "Bad analysis input data"

    // The weight has a category of its own, by which a condition can take it or leave it out.
    LoadRecord weight;
    weight.Category = selfWeight;
    weight.EndPosition = beam->TotalLength;
    weight.StartIntensity = weight.EndIntensity = -nominalWeight;
    loads.push_back(weight);
    *solved = SolvedBeam(*beam, loads, loadConditions(*beam, durations, checkLoads));
}

// The condition whose diagram is shown has the most load, or the first check load.
int BeamAnalysis::displayCondition() const {
    // Searches from the last condition back, so the highest number wins when several load all
    // spans.
    for (int i = solved->conditionCount(); i > deadCondition; --i)
        if (solved->condition(i).Mask == loadMask::allSpans) return i;
    // The minimum keeps the number in range when nothing follows the dead load condition.
    return std::min(deadCondition + 1, solved->conditionCount());
}

void BeamAnalysis::LoadObject(DiagramReceiver& diagram, float, float baseUnit, int loadCondition) const {
    if (!Complete()) return;
    const int condition = loadCondition == 0 ? displayCondition() : loadCondition;
    diagram.OverallVMLength(beam->TotalLength / baseUnit);
    const std::vector<Station>& stations = solved->stations();
    // A support or point load makes the shear jump, so a station gets two values: where the next
    // stretch starts and where the previous one ended. Left of the first station it is 0.
    double shearBefore = 0;
    for (std::size_t i = 0; i < stations.size(); ++i) {
        const StretchForces forces = solved->forces(condition, static_cast<int>(i) + 1);
        // Moments are divided by the base unit as positions are: 43740 inch-pounds become 3645
        // foot-pounds.
        diagram.AppendVM(forces.ShearStart, shearBefore, forces.MomentStart / baseUnit,
                         stations[i].Position / baseUnit);
        shearBefore = forces.ShearEnd;
    }
    // Between stations the moment peaks where the shear passes through 0, and without these points
    // the diagram would miss the peak. A point on a station is left out, as that position has been
    // sent already. They follow after all stations, so the receiver can get locations out of
    // order.
    for (const ZeroShearPoint& point : solved->zeroShearPoints()) {
        const auto isThere = [&](const Station& station) {
            return std::abs(station.Position - point.Location) < samePosition;
        };
        if (point.ConditionIndex == condition && std::none_of(stations.begin(), stations.end(), isThere))
            diagram.AppendVM(0, 0, point.Moment / baseUnit, point.Location / baseUnit);
    }
}

// Point loads on the same 6 inches count together: the maker's rule. Walls count with them, as far as they
// stand there: our own rule.
float BeamAnalysis::MaximumConcentratedLoad(float spacing, std::optional<float> location) const {
    constexpr double together = 6;
    std::vector<LoadRecord> loads;
    for (LoadRecord load : beam->Loads) {
        if (!load.IsPointLoad && !load.isWall()) continue;
        // Without a location, or with a negative one, the whole beam counts. Otherwise a load is
        // first cut to the 6 inches on either side, so a long wall enters with that part only.
        if (location && *location >= 0 && !load.cut(*location - together, *location + together)) continue;
        loads.push_back(load);
    }
    double largest = 0;
    for (const LoadRecord& each : loads) {
        // Tries the stretches that begin where a load begins or end where one ends. Two point
        // loads of 500 at 100 and 105 in both lie in the stretch from 100 to 106 and make 1000.
        for (const double from : {each.StartPosition, each.EndPosition - together}) {
            // Downward and upward forces are summed apart, so uplift does not reduce a load beside
            // it. The answer is the larger size, without a sign.
            double down = 0, up = 0;
            for (LoadRecord load : loads) {
                if (!load.cut(from, from + together)) continue;
                const double force = load.resultant() * (load.PerSpacing ? spacing : 1);
                (force < 0 ? down : up) += std::abs(force);
            }
            largest = std::max({largest, down, up});
        }
    }
    return static_cast<float>(largest);
}

namespace {

// A post or a wall bends nothing as far as it stands on a support, and a wall not at all if its middle does.
// On a slope of 12/12 that of 5.5 in over the very end of a clear beam lies 6.01 in from the support.
bool leaveWhatBends(const std::vector<double>& supports, MemberLoad& load) {
    constexpr double halfBearing = 3, middleOfWall = 6.1, everywhere = LoadCondition::everywhere;  // inches
    // Cuts the load in place, support by support, and stops with false once nothing is left. A
    // wall from 100 to 124 in with a support at 120 has its middle 8 in away, so the part from 100
    // to 117 stays.
    return std::ranges::all_of(supports, [&](double support) {
        return (load.IsPointLoad || std::abs(load.Middle - support) > middleOfWall) &&
               (load.StartPosition < support ? load.cut(-everywhere, support - halfBearing)
                                             : load.cut(support + halfBearing, everywhere));
    });
}

}  // namespace

// Adds up the signed resultants, so downward load gives a negative sum. Unless the stretch is
// wholeMember, point loads and walls lose what stands on a support.
double BeamAnalysis::accumulate(int loadCondition, float spacing, float from, float to,
                                const std::array<double, loadTypeCount>& factors, Stretch stretch) const {
    const LoadCondition& condition = solved->condition(loadCondition);
    double sum = 0;
    for (const LoadSet& set : solved->loads()) {
        if (!condition.takes(set.Category, set.DurationIndex)) continue;
        // A load of 10 entered per foot of spacing counts as 30 at a spacing of 2 and a factor of
        // 1.5.
        const double factor = factors[set.DurationIndex] * (set.SpacingPart == 1 ? spacing : 1);
        // Works on a copy that is narrowed step by step: to the condition, to the range and last
        // to what bends. The order matters, since resultant reads what remains.
        for (MemberLoad load : set.Loads) {
            // A point load at one of the two ends does not count.
            if (static_cast<float>(load.StartPosition) < to && static_cast<float>(load.EndPosition) > from &&
                condition.limit(set.Category, load.Member, load) && load.cut(from, to) &&
                (stretch == wholeMember || !(load.IsPointLoad || set.IsWall) ||
                 leaveWhatBends(beam->Supports, load)))
                sum += factor * load.resultant();
        }
    }
    return sum;
}

bool BeamAnalysis::Complete() const {
    return solved->isApplied();
}

int BeamAnalysis::memberCount() const {
    return static_cast<int>(beam->Members.size());
}

int BeamAnalysis::supportCount() const {
    return static_cast<int>(beam->Supports.size());
}

int BeamAnalysis::MemberNumber(int side, double location) const {
    return beam->memberNumber(side, location);
}

int BeamAnalysis::SupportNumber(double location) const {
    return beam->supportNumber(location);
}

int BeamAnalysis::HoleNumber(float location) const {
    return beam->holeNumber(location);
}

// Before :: only namespaces and types are looked up, so the parameter of the same name does not
// get in the way.
std::int32_t BeamAnalysis::LoadMaskGroup(std::int32_t loadMask) const {
    return loadMask::groupOf(loadMask, LoadCombinationElementID());
}

const AnalysisMember& BeamAnalysis::Member(int number) const {
    return rowOf(beam->Members, number);
}

double BeamAnalysis::Support(int number) const {
    return rowOf(beam->Supports, number);
}

// Gives 0 without holes, and otherwise brings the number into range: of three holes, 0 gives the
// first and 9 the third.
std::int32_t BeamAnalysis::HoleIndex(int holeNumber) const {
    if (beam->Holes.empty()) return 0;
    return beam->Holes[std::clamp<std::size_t>(holeNumber, 1, beam->Holes.size()) - 1].Index;
}

// Loads may differ in size, but each has to be even and reach both ends within nearPosition. A
// beam without loads counts as simple, too.
bool BeamAnalysis::SimpleUniformLoad() const {
    return std::all_of(beam->Loads.begin(), beam->Loads.end(), [&](const LoadRecord& load) {
        return !load.IsPointLoad && load.StartIntensity == load.EndIntensity &&
               load.StartPosition < nearPosition && load.EndPosition > beam->TotalLength - nearPosition;
    });
}

}  // namespace selvara
