// Rules that every verdict keeps, whatever the right values are: of more load, length or hole none gets
// better, and a member is the same one when it is turned round or its loads are written otherwise. Random
// members are held against them; SELVARA_MEMBERS=<count> compares more of them, and the number of a member
// makes it again.
#include <cmath>
#include <random>
#include <sstream>

#include "DocumentTest.h"
#include "member/services/BuildingCodes.h"
#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

// Each test draws members by number, has the program's own document design them, and compares two
// designs or a design with its printed sheet. RandomMembers builds a Member, designOf writes it
// into the one shared document and gathers a Result, and sheetOf adds what the printed calculation
// says. The checks raise a counter for members that really say something about the rule, and
// everyMember goes on drawing until that counter is high enough. Since the document is used again
// for each design, what is read from it directly must be read before the next one.
struct Product {
    const char *series, *item;
    float width;
    std::vector<float> depths;
};
// A width of 0 marks the joists: the search test tells by it which of the two tables to walk. The
// order of the entries and of their depths matters as well, because that test expects the search
// to find the first one that passes.
const std::vector<Product> joists = {{"Vek-I", "165", 0, {9.5f, 11.875f, 14, 16}},
                                     {"Vek-I", "210", 0, {9.5f, 11.875f, 14, 16}},
                                     {"Vek-I", "240", 0, {9.5f, 11.875f, 14, 16}},
                                     {"Vek-I", "300", 0, {11.875f, 14, 16}},
                                     {"Vek-IR", "165", 0, {9.5f, 11.875f}}};
const std::vector<Product> solidSections = {
    {"ZQ..", "Kestrum", 1.75f, {7.25f, 9.25f, 9.5f, 11.25f, 11.875f, 14, 16}},
    {"SS..", "No.2", 1.5f, {5.5f, 7.25f, 9.25f, 11.25f}},
    {"SS..", "No.2", 3.5f, {5.5f, 7.25f, 9.25f, 11.25f}},
    {"GLB..", "24F", 3.125f, {9, 12, 15, 18, 21, 24}},
    {"GLB..", "24F", 5.125f, {9, 12, 15, 18, 21, 24}}};

// The code stands apart from the values because the document takes it by a call of its own, while
// the values are copied into the input as a whole.
struct Member {
    std::int32_t code = IBC2021;
    MemberValues values;
    std::vector<LoadRow> loads;
    std::vector<HoleRow> holes;

    bool isBeam() const { return values.AppMemUse.ends_with("Beam"); }
    // Spans are numbered from 1 and end at the first zero: 12, 9, 0 makes two. The bound is tested
    // before the next span is read, so a member with all spans filled stays within the array.
    int spans() const {
        int count = 0;
        while (count < values.Span.Last && values.Span[count + 1] != 0) ++count;
        return count;
    }
    // Overhangs count too. Loads and holes are placed from the left end of the whole member, not
    // from the first support.
    float length() const {
        float sum = values.OHLeft + values.OHRight;
        for (int span = 1; span <= spans(); ++span) sum += values.Span[span];
        return sum;
    }
};

// Mirrors a member about its middle. On a length of 20, a load from 2 to 8 comes to lie from 12 to
// 18, and its values at the two ends change places.
Member turnedRound(const Member& member) {
    Member turned = member;
    MemberValues& values = turned.values;
    std::swap(values.OHLeft, values.OHRight);
    values.Slope = -values.Slope;
    // Reads from the untouched member, as the first half of the spans would be overwritten before
    // the second half is filled from it.
    for (int span = 1; span <= member.spans(); ++span)
        values.Span[span] = member.values.Span[member.spans() + 1 - span];
    const float length = member.length();
    for (LoadRow& load : turned.loads) {
        // Kept because the new end is worked out from the old start, which the next line
        // overwrites.
        const float start = load.StartLocation;
        load.StartLocation = length - (load.PointLoad() ? start : load.EndLocation);
        // A point load has only a start. Its end remains 0 and must not be mirrored.
        if (load.PointLoad()) continue;
        load.EndLocation = length - start;
        std::swap(load.StartingLL, load.EndingLL);
        std::swap(load.StartingDL, load.EndingDL);
    }
    for (HoleRow& hole : turned.holes) hole.Location = length - hole.Location;
    return turned;
}

// The same loads are written with each point load and each long uniform one in two pieces, and every load in
// the other unit. A short piece would count as a wall.
Member writtenOtherwise(const Member& member) {
    Member other = member;
    other.loads.clear();
    for (LoadRow load : member.loads) {
        // The factor is chosen before the flag is flipped. With a tributary width of 2, a value of
        // 40 under UseOC becomes 80 without it, and 80 without it becomes 40 with it.
        const float width = load.UseOC ? member.values.Tributary : 1 / member.values.Tributary;
        load.UseOC = !load.UseOC;
        for (float LoadRow::*part :
             {&LoadRow::StartingLL, &LoadRow::EndingLL, &LoadRow::StartingDL, &LoadRow::EndingDL})
            load.*part *= width * (load.PointLoad() ? 0.5f : 1);
        other.loads.push_back(load);
        // Only uniform loads are split, since both pieces keep the same values at their ends; a
        // tapered load would need the value at the cut. With more than 5 to cut, each piece is
        // longer than 2.5.
        const bool isLong = load.TypeCode == "U" && load.EndLocation - load.StartLocation > 5;
        // The piece already stored ends at the middle and the one in hand starts there: 2 to 10
        // becomes 2 to 6 and 6 to 10.
        if (isLong)
            load.StartLocation = other.loads.back().EndLocation = (load.StartLocation + load.EndLocation) / 2;
        // A point load is stored twice at the same place, each time with half its value.
        if (isLong || load.PointLoad()) other.loads.push_back(load);
    }
    return other;
}

// Gives the whole member for the message of a failed check. The code is written in hexadecimal, so
// the stream is set back to decimal before the other numbers.
std::string describe(const Member& member) {
    std::ostringstream text;
    const MemberValues& values = member.values;
    text << std::hex << member.code << std::dec << " " << values.AppMemUse << " " << values.Series << " "
         << values.Product << " " << values.Multiple << " x " << values.Width << " x " << values.Depth << ", "
         << values.OHLeft << " |";
    for (int span = 1; span <= member.spans(); ++span) text << " " << values.Span[span];
    text << " | " << values.OHRight << " ft, slope " << values.Slope << (values.ClearSpan ? ", clear" : "")
         << ", width " << values.Tributary << ", live " << values.AppLiveLoad << " dead "
         << values.AppDeadLoad << " partition " << values.AppPartitionLoad << " safe " << values.AppSafeLoad
         << ", unbraced " << values.UnBracedTop << " " << values.UnBracedBottom << ", L/" << values.LLDefl
         << " L/" << values.TLDefl << (values.Repetitive ? ", repetitive" : "");
    for (const LoadRow& load : member.loads)
        text << "\n  " << load.TypeCode << load.LoadDurationIndex << (load.UseOC ? " oc " : " ")
             << load.StartingLL << " to " << load.EndingLL << " live, " << load.StartingDL << " to "
             << load.EndingDL << " dead, at " << load.StartLocation << " to " << load.EndLocation;
    for (const HoleRow& hole : member.holes)
        text << "\n  hole " << hole.Shape << " " << hole.Height << " x " << hole.Width << " at "
             << hole.Location;
    return text.str();
}

// Every choice comes from one generator seeded with the number of the member, so the order of the
// draws is part of the result: a draw that is added or moved changes the members behind the
// numbers. Remainders are taken instead of the standard distributions, whose results may differ
// between libraries. The system and the blank values are held by reference and must outlive this.
class RandomMembers {
public:
    RandomMembers(unsigned number, const clsSystem& system, const MemberValues& blank)
        : random(number), system(system), blank(blank) {}

    // A value that is listed twice is drawn twice as often.
    template <class Choices>
    auto any(const Choices& choices) {
        return std::begin(choices)[random() % std::size(choices)];
    }
    // Needed beside the template above, because a braced list cannot be deduced as a container.
    template <class T>
    T any(std::initializer_list<T> choices) {
        return choices.begin()[random() % choices.size()];
    }
    // Works in 10007 steps from the lower bound, so the upper one is approached but not drawn,
    // rounding aside.
    float between(float least, float most) {
        return least + (most - least) * static_cast<float>(random() % 10007) / 10007;
    }
    bool oneIn(unsigned count) { return random() % count == 0; }
    // Entries of the table without a year are passed over by drawing again.
    std::int32_t anyCode() {
        const BuildingCode& code = buildingCodes[random() % std::size(buildingCodes)];
        return code.Year == 0 ? anyCode() : code.DesignMethod;
    }

    // The order of the steps counts: the class of use depends on the code, and the product, the
    // width and the slope depend on the use.
    Member simpleSpan() {
        Member member;
        // At least a quarter of the members get this code, so that limit states design is met even
        // in a short run.
        member.code = oneIn(4) ? NBC2015 : anyCode();
        member.values = blank;
        chooseUse(member);
        const bool isBeam = member.isBeam(), isRoof = member.values.AppLoadDurIndex != Floor;
        // Beams get solid sections only; joists get one in a quarter of the cases.
        chooseProduct(member.values, any(isBeam || oneIn(4) ? solidSections : joists));
        MemberValues& values = member.values;
        // Joist spacings are listed in inches and divided into feet: 16 becomes 1.33.
        values.Tributary = isBeam ? between(1, 12) : any({12.0f, 16.0f, 19.2f, 24.0f}) / 12;
        values.Span[1] = between(4, isBeam ? 18 : 24);
        values.Slope = isRoof ? any({0.0f, 0.25f, 4.0f, 7.0f}) : 0;
        values.ClearSpan = oneIn(3);
        values.UnBracedTop = any({0.0f, 0.0f, 24.0f, unbracedAtSupports});
        values.UnBracedBottom = isBeam ? any({0.0f, unbracedAtSupports, 48.0f}) : 0;
        values.LLDefl = any({360, 480});
        values.TLDefl = any({240, 360});
        values.Repetitive = oneIn(2);
        return member;
    }

    // Loads come last, as addLoad spreads them over the length that the spans and overhangs make.
    Member anyMember() {
        Member member = simpleSpan();
        // Stops at the first draw that fails, so half of the members have one span, a quarter two,
        // and an eighth each three and four.
        for (int span = 2; span <= 4 && oneIn(2); ++span) member.values.Span[span] = between(3, 20);
        if (oneIn(3)) member.values.OHLeft = between(0.3f, 5);
        if (oneIn(3)) member.values.OHRight = between(0.3f, 5);
        for (int loads = any({0, 0, 1, 2, 3}); loads > 0; --loads) addLoad(member, -300);
        return member;
    }

    // The second argument is the lowest live load before scaling, zero or negative. It applies
    // only to durations from Wind upwards; others start at 0. Spans and overhangs must be set
    // before the call.
    void addLoad(Member& member, float mostUplift) {
        const float length = member.length();
        LoadRow load;
        load.TypeCode = any({"U", "T", "P"});
        load.LoadDurationIndex = member.values.AppLoadDurIndex;
        if (oneIn(4)) load.LoadDurationIndex = any({Wind, Quake});
        load.UseOC = oneIn(2);
        // Point loads are ten times as large as distributed ones: a live load of 400 becomes 1200
        // or 120.
        const float scale = load.PointLoad() ? 3 : 0.3f;
        load.StartingLL = scale * between(load.LoadDurationIndex >= Wind ? mostUplift : 0, 400);
        load.StartingDL = scale * between(0, 200);
        load.EndingLL = load.TypeCode == "T" ? load.StartingLL * any({0.0f, 0.4f, 2.0f}) : load.StartingLL;
        load.EndingDL = load.StartingDL;
        // Leaves at least 0.6 before the right end, so that the end drawn below can lie 0.5 or
        // more behind the start and still be on the member.
        load.StartLocation = between(0, length - 0.6f);
        load.EndLocation = load.PointLoad() ? 0 : between(load.StartLocation + 0.5f, length);
        member.loads.push_back(load);
    }

    // Sizes are not fitted to the depth of the product, so a hole may well be one that the design
    // refuses or fails. A round hole has its height as its width, and the other tests keep to
    // that.
    void addHole(Member& member) {
        HoleRow hole;
        hole.Shape = any({roundHole, rectangularHole});
        hole.Height = between(1, 9);
        hole.Width = hole.Shape == roundHole ? hole.Height : between(1, 14);
        hole.Location = between(0.5f, member.length() - 0.5f);
        member.holes.push_back(hole);
    }

private:
    void chooseUse(Member& member) {
        static constexpr std::pair<const char*, int> uses[] = {
            // clang-format off
            {"Glued Floor Joist", 19},
            {"Floor Joist",       23},
            {"Floor Beam",        39},
            {"Roof Joist",        22},
            {"Roof Beam",         22},
            {"Snow Roof Joist",   28},
            {"Snow Roof Beam",    31}
            // clang-format on
        };
        const auto [use, occupancy] = any(uses);
        MemberValues& values = member.values;
        values.AppMemUse = use;
        // The classes for limit states have ids that are higher by 100: 19 becomes 119. The code
        // of the member must therefore be chosen already.
        values.AppClassID = occupancy + (isLimitStates(member.code) ? 100 : 0);
        // The result is used without a test, so each id in the list above must exist in the
        // system, with and without the 100.
        const ApplicationClass loads = *system.AppClassInfo(values.AppClassID);
        values.AppLiveLoad = loads.LiveLoad + between(0, 20);
        // A quarter of the members may get a heavy dead load of up to 90, the others at most 25.
        values.AppDeadLoad = between(5, oneIn(4) ? 90 : 25);
        values.AppPartitionLoad = loads.PartitionLoad;
        values.AppSafeLoad = static_cast<std::int16_t>(loads.SafeLoad);
        values.AppLoadDur = static_cast<std::int16_t>(loads.LoadDuration);
        values.AppLoadDurIndex = loads.LoadDurationIndex;
    }

    void chooseProduct(MemberValues& values, const Product& product) {
        values.Series = product.series;
        values.Product = product.item;
        values.Width = product.width;
        values.Depth = any(product.depths);
        values.Multiple = any({1, 1, 2});
    }

    std::mt19937 random;
    const clsSystem& system;
    const MemberValues& blank;
};

// With a refusal the other members keep their defaults. The reactions and the word of the sheet
// are filled by sheetOf only.
struct Result {
    std::string refusal{};
    bool passes = false, sheetSaysUse = false;
    double use = 0;                   // the largest share of a limit
    std::vector<double> forces{};     // that govern the checks
    std::vector<double> reactions{};  // on the sheet, from left to right
};

class MemberRules : public DocumentTest {
protected:
    // The blank values are those of the type in the new project. They are copied before a design
    // has changed the input, and each drawn member starts from them.
    MemberRules() {
        document.MarkID(1);
        blank = input();
    }

    // Draws members until enough have been compared: a rule may say nothing about the one that is drawn.
    void everyMember(const std::function<void(RandomMembers&)>& check) {
        const char* asked = std::getenv("SELVARA_MEMBERS");
        const unsigned count = asked ? static_cast<unsigned>(std::atoi(asked)) : 5;
        for (unsigned number = 1; compared < count; ++number) {
            // With 5 to compare, the test fails once the number reaches 100. Without this a rule
            // whose checks always return early would loop for ever.
            ASSERT_LT(number, 20 * count) << "Hardly any is compared.";
            SCOPED_TRACE(testing::Message() << "member " << number);
            // A generator of its own for each number makes the member independent of those drawn
            // before.
            RandomMembers make(number, system, blank);
            check(make);
        }
    }

    // Enters the member in the document as a user would, designs it and collects the results. An
    // error that the design throws becomes the refusal, not a failed test, as drawn members need
    // not be possible ones.
    Result designOf(const Member& member) {
        if (document.InputData().DesignMethod() != member.code) document.BuildingCode(member.code);
        clsInput& entered = input();
        // Copies only the part that MemberValues covers. Loads and holes lie outside it and are
        // replaced below, so that none of the previous member remain.
        static_cast<MemberValues&>(entered) = member.values;
        entered.Loading = entered.LoadingClone();
        for (const LoadRow& load : member.loads) entered.Loading.Append(load);
        entered.Holes = entered.HolesClone();
        for (const HoleRow& hole : member.holes) entered.Holes.Append(hole);
        Result result;
        result.refusal = platform::errorTextOf([&] { document.design(); });
        if (!result.refusal.empty()) return result;
        const IDesign& design = document.OutputData().Design();
        result.passes = design.OK();
        result.use = largestUse(member, design);
        // The shear is taken without its sign, which changes when the member is turned round; the
        // moments keep theirs.
        result.forces = {design.ControlMoment(1), design.ControlMoment(2), std::abs(design.ControlShear())};
        return result;
    }

    Result sheetOf(const Member& member) {
        Result result = designOf(member);
        if (result.refusal.empty()) readSheet(result);
        return result;
    }

    // What fails stays as far beyond its limits under more of what burdens it. In Canada wood counts as
    // weaker where dead load prevails, and gains up to 3 % by live load.
    void expectNoBetter(const Member& lighter, const Member& heavier) {
        const double gain = isLimitStates(lighter.code) ? 1.03 : 1.0001;
        const Result before = designOf(lighter);
        // A lighter member that passes, or fails by no more than the tolerance, proves nothing
        // here and is not counted. One that is refused goes on, with a use of 0: the heavier one
        // must then be refused or fail too.
        if (before.passes || (before.refusal.empty() && before.use < passLimit * gain)) return;
        if (before.refusal.empty()) ++compared;
        const Result after = designOf(heavier);
        // A refusal counts as worse than any failure. With a gain of 1.03, a use of 1.20 before
        // demands more than about 1.165 after.
        EXPECT_TRUE(!after.refusal.empty() || (!after.passes && after.use * gain > before.use))
            << describe(lighter) << "\nfails at " << before.use << " " << before.refusal << "\n"
            << describe(heavier) << "\nuses " << after.use;
    }

    // Both may be refused, with different words, but then the pair is not counted. Lists of
    // different length are never the same.
    void expectSame(const Member& member, const Result& one, const Result& other) {
        const auto near = [](const std::vector<double>& a, const std::vector<double>& b) {
            // Allows for rounding: 2000 may differ by 3.5, and a small value by about 1.5.
            return std::ranges::equal(
                a, b, [](double x, double y) { return std::abs(x - y) <= 1.5 + 0.001 * std::abs(x); });
        };
        if (one.refusal.empty()) ++compared;
        // So near the limit, rounding alone may turn the verdict, so the two need not agree on it.
        const bool close = std::abs(one.use - passLimit) < 0.002;
        EXPECT_TRUE(one.refusal.empty() == other.refusal.empty() && near(one.forces, other.forces) &&
                    near(one.reactions, other.reactions) && (close || one.passes == other.passes))
            << describe(member) << "\n"
            << testing::PrintToString(one.forces) << testing::PrintToString(one.reactions) << one.use
            << one.refusal << "\n"
            << testing::PrintToString(other.forces) << testing::PrintToString(other.reactions) << other.use
            << other.refusal;
    }

    // Names what the document designed last, in a form that the search test can compare as text.
    static std::string choiceOf(const IDesign& design) {
        return platform::plain(design.Multiple()) + " x " + design.ProductName();
    }

    // Raised by the checks and read by everyMember. Each test has a fixture of its own and so
    // starts at 0.
    unsigned compared = 0;

private:
    // Prints the calculation on a recording canvas and reads the words back, so the sheet is
    // tested as its reader sees it. The document must hold a finished design.
    void readSheet(Result& result) {
        platform::RecordingCanvas paper({11520, 15120}, platform::Surface::printer);
        document.OutputData().PrintCalc(paper, {0, 1 / 15.0f, 5});
        const std::string words = paper.words();
        // Both searches are needed, because the refusing phrase contains the approving word.
        result.sheetSaysUse =
            words.find(" USE ") != std::string::npos && words.find("DO NOT USE") == std::string::npos;
        std::istringstream lines(words);
        for (std::string line; std::getline(lines, line);) {
            if (line.find("Live Load (DOL)") == std::string::npos &&
                line.find("Dead Load:") == std::string::npos &&
                line.find("Net Uplift (DOL)") == std::string::npos)
                continue;
            // The reactions are the lines right below a heading that begin with a digit or a
            // minus. The test for an empty line must come before its first character is read.
            while (std::getline(lines, line) && !line.empty() && (std::isdigit(line[0]) || line[0] == '-'))
                result.reactions.push_back(std::atof(line.c_str()));
        }
    }

    // Works out the largest share from the single results, apart from the verdict of the design,
    // so that the two can be held against each other.
    static double largestUse(const Member& member, const IDesign& design) {
        double largest = 0;
        const auto take = [&](double applied, double allowable) {
            // What is not applied uses nothing, even where nothing is allowed. A load against an
            // allowable of 0 gives a huge share instead of a division by zero.
            if (applied != 0) largest = std::max(largest, std::abs(applied) / std::max(allowable, 1e-9));
        };
        for (const int kind : {1, 2}) {
            if (design.ICrossSection()) take(design.ControlReaction(kind), design.DesignReaction(kind).Value);
            take(design.ControlMoment(kind), design.DesignMoment(kind).Value);
        }
        take(design.ControlShear(), design.DesignShear().Value);
        take(design.ControlHoleShear(), design.DesignHoleShear().Value);
        for (const bool maxAbs : {false, true}) {
            const LargestDeflection live = design.MaximumDeflectionLL({.MaxAbs = maxAbs}),
                                    total = design.MaximumDeflectionTL({.MaxAbs = maxAbs});
            take(live.Value, live.Allowable);
            take(total.Value, total.Allowable);
        }
        // Overhangs are numbered along with the spans: two spans between two overhangs make 4,
        // with the left tip as 1 and the right one as 4.
        const int last = member.spans() + (member.values.OHLeft > 0) + (member.values.OHRight > 0);
        if (member.values.OHLeft > 0) takeTip(design, 1, member.values.OHLeft, largest);
        if (member.values.OHRight > 0) takeTip(design, last, member.values.OHRight, largest);
        return largest;
    }

    // A tip may miss the ratios of spans when it moves little.
    static void takeTip(const IDesign& design, int number, float feet, double& largest) {
        for (const bool up : {false, true}) {
            const DeflectionSearch search{.Direction = up ? upwardDeflection : downwardDeflection,
                                          .MemberNumber = number};
            const LargestDeflection live = design.MaximumDeflectionLL(search),
                                    total = design.MaximumDeflectionTL(search);
            const double ofRatio =
                std::max(std::abs(live.Value) / live.Allowable, std::abs(total.Value) / total.Allowable);
            const double ofTip = std::max(std::abs(live.Value) / (up ? 0.5 : 0.333),
                                          std::abs(total.Value) / (up ? 0.75 : 0.5));
            // From half a foot on, meeting either limit is enough, so the smaller share counts. A
            // live deflection of 0.4 downwards, where the ratio allows 0.25, is 1.6 by ratio but
            // 1.2 by the limit of 0.333. A shorter tip has the ratio only.
            largest = std::max(largest, feet < 0.5f ? ofRatio : std::min(ofRatio, ofTip));
        }
    }

    MemberValues blank;
};

TEST_F(MemberRules, MoreLiveLoadNeverHelps) {
    everyMember([&](RandomMembers& make) {
        Member lighter = make.simpleSpan();
        // The lower bound of 0 keeps uplift out, since more live load could otherwise relieve the
        // single span.
        for (int loads = make.any({0, 1, 2}); loads > 0; --loads) make.addLoad(lighter, 0);
        Member heavier = lighter;
        if (lighter.loads.empty() || make.oneIn(2))
            heavier.values.AppLiveLoad += make.between(1, 30);
        else {
            // Both ends grow by the same share, so the load keeps its shape, and its dead part
            // stays as it was.
            LoadRow& load = heavier.loads.front();
            const float share = make.between(1, 1.5f);
            load.StartingLL *= share;
            load.EndingLL *= share;
        }
        expectNoBetter(lighter, heavier);
    });
}

TEST_F(MemberRules, AnUpwardLiveLoadNeverHelps) {
    everyMember([&](RandomMembers& make) {
        const Member without = make.anyMember();
        Member lifted = without;
        make.addLoad(lifted, 0);
        LoadRow& load = lifted.loads.back();
        load.StartingLL = -std::abs(load.StartingLL);
        load.EndingLL = -std::abs(load.EndingLL);
        // A dead part would press down and could offset the uplift that is to be tested.
        load.StartingDL = load.EndingDL = 0;
        expectNoBetter(without, lifted);
    });
}

TEST_F(MemberRules, ALongerSpanNeverHelps) {
    everyMember([&](RandomMembers& make) {
        // A simple span has no loads or holes of its own, so nothing has to be moved when it
        // grows.
        const Member shorter = make.simpleSpan();
        Member longer = shorter;
        longer.values.Span[1] += make.between(0.05f, 5);
        expectNoBetter(shorter, longer);
    });
}

TEST_F(MemberRules, ALargerHoleNeverHelps) {
    // An engineer of the maker may place holes where others may not.
    platform::writeFile(host.folders / "Profile", "\"\",DUNK,TOLVEK");
    // The user must be replaced before the first design, as all the members below are designed
    // under it.
    services.user = clsUser(host.folders / "Profile", services.texts);
    everyMember([&](RandomMembers& make) {
        Member smaller = make.anyMember();
        make.addHole(smaller);
        if (make.oneIn(3)) make.addHole(smaller);
        Member larger = smaller;
        // Only the first hole grows. A second one is the same in both members, so the spacing
        // between holes takes part as well.
        HoleRow& hole = larger.holes.front();
        const float more = make.between(0.1f, 4);
        if (hole.Shape == roundHole || make.oneIn(2)) hole.Height += more;
        // A round hole stays round. A rectangular one that has not become higher must become
        // wider, or both members would be equal.
        if (hole.Shape == roundHole)
            hole.Width = hole.Height;
        else if (hole.Height == smaller.holes.front().Height || make.oneIn(2))
            hole.Width += more;
        expectNoBetter(smaller, larger);
    });
}

TEST_F(MemberRules, AMemberTurnedRoundHasItsResultsTurnedRound) {
    everyMember([&](RandomMembers& make) {
        Member member = make.anyMember();
        if (make.oneIn(4)) make.addHole(member);
        Result turned = sheetOf(turnedRound(member));
        const Result result = sheetOf(member);
        const std::size_t supports = member.spans() + 1;
        // Each row of the sheet has one reaction for each support and is reversed by itself. With
        // three supports and eight reactions, these are 0 to 2 and 3 to 5.
        for (std::size_t row = 0; row + supports <= turned.reactions.size(); row += supports)
            std::reverse(turned.reactions.begin() + row, turned.reactions.begin() + row + supports);
        // What is left behind the full rows, 6 and 7 in that case, is reversed as one shorter row.
        std::reverse(turned.reactions.begin() + turned.reactions.size() / supports * supports,
                     turned.reactions.end());
        expectSame(member, result, turned);
    });
}

TEST_F(MemberRules, ALoadMayBeWrittenInOtherUnitsAndPieces) {
    everyMember([&](RandomMembers& make) {
        Member member = make.anyMember();
        // One more load makes sure that there is something to write otherwise.
        make.addLoad(member, -300);
        expectSame(member, sheetOf(member), sheetOf(writtenOtherwise(member)));
    });
}

TEST_F(MemberRules, TheSheetSaysUseWhenEveryCheckIsWithinItsLimit) {
    everyMember([&](RandomMembers& make) {
        Member member = make.anyMember();
        if (make.oneIn(4)) make.addHole(member);
        const Result result = sheetOf(member);
        // Near the limit the share worked out here and the verdict may differ by rounding, so
        // these members are left out.
        if (!result.refusal.empty() || std::abs(result.use - passLimit) < 0.002) return;
        ++compared;
        EXPECT_TRUE(result.passes == (result.use < passLimit) && result.passes == result.sheetSaysUse)
            << describe(member) << "\nuses " << result.use << ", passes " << result.passes << ", sheet "
            << result.sheetSaysUse;
    });
}

// A search leaves a product that is at its limit for a stronger one.
TEST_F(MemberRules, ASearchFindsTheFirstProductThatPassesByItself) {
    everyMember([&](RandomMembers& make) {
        Member open = make.anyMember();
        MemberValues& values = open.values;
        // An empty product, a depth of 0 and 0 plies leave the choice to the search. The product
        // and the plies are left open in only some of the members.
        const std::string item = values.Series == "Vek-I" && make.oneIn(2) ? "" : values.Product;
        const int plies = make.oneIn(2) ? 0 : values.Multiple;
        values.Depth = 0;
        values.Product = item;
        values.Multiple = static_cast<std::int16_t>(plies);
        const Result found = designOf(open);
        if (!found.refusal.empty()) return;
        ++compared;
        // Taken now, because the designs in the loop below replace the output.
        const std::string choice = found.passes ? choiceOf(document.OutputData().Design()) : "none";

        const int offered = properties.MaximumMultiple(values.Series);
        // For joists left open in their plies, no more than two are tried, even where the series
        // offers more.
        const int most = plies != 0                           ? plies
                         : values.Series.starts_with("Vek-I") ? std::min(offered, 2)
                                                              : offered;
        std::string passed = "none";
        // The loops set the order that the search is held to: fewer plies come first, then the
        // products of the table, then the depths.
        for (int number = std::max(plies, 1); number <= most; ++number)
            for (const Product& product : values.Width == 0 ? joists : solidSections) {
                if (product.series != values.Series || product.width != values.Width ||
                    (!item.empty() && item != product.item))
                    continue;
                for (const float depth : product.depths) {
                    values.Product = product.item;
                    values.Depth = depth;
                    values.Multiple = static_cast<std::int16_t>(number);
                    const Result alone = designOf(open);
                    if (!alone.passes) continue;
                    passed = choiceOf(document.OutputData().Design());
                    const bool atLimit = alone.use > 0.995;
                    // The search may have left this one out as too near its limit, so the next
                    // that passes is tried. If it did choose it, the comparison below settles the
                    // matter.
                    if (passed != choice && atLimit) continue;
                    EXPECT_EQ(choice, passed) << describe(open) << "\nuses " << alone.use;
                    return;
                }
            }
        // Reached when nothing passed, or only products near their limit that were not chosen. The
        // search must then have found nothing either.
        EXPECT_TRUE(choice == "none" || choice == passed) << choice << " is found for " << describe(open);
    });
}

}  // namespace
}  // namespace selvara
