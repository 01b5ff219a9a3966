/*
 * The member's loads become the engine's load groups here, each load with its type, units, class
 * and place on the top chord. The base loads are passed over, as baseLoadsOf hands them on
 * separately, and loads of no size are dropped. What remains is sorted into wind and other loads,
 * and the others are grouped a second time without the roaming ones if there are any. Earthquakes
 * and wind are parted where they meet. The object is made for one run and reads the chord's ends
 * when it is made, so these must be in the records by then.
 */
#include "CTransferLoads.h"

#include <algorithm>
#include <cmath>

#include "MemberLengths.h"
#include "Refusal.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/input/EndInputs.h"
#include "truss/properties/PropertyDatabase.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using platform::plain;

namespace {

using Loads = Table<TrussGroupLoad>;

// Inches
constexpr double loadMargin = 0.00001, pointLoadMargin = 0.125;  // inside the ends of the top chord
constexpr double lengthTolerance = 0.001;                        // the client rounds its locations

constexpr int poundUnits = 1;  // of LoadUnitsID

constexpr LoadClass exclusiveClasses[] = {LoadClass::earthquake, LoadClass::wind};

// A base load is known by being the very object that the member names, together with its flag. An
// equal load that the client added itself is still transferred.
bool isBaseLoad(const mirevo::Member& member, const std::shared_ptr<mirevo::Load>& load) {
    return load->IsApplicationLoad && (load == member.BaseLoad() || load == member.BaseAdditionalLoad());
}

// The shape matters only for distributed loads, so IsUniform is asked last.
LoadType typeOf(const mirevo::Load& load) {
    if (load.TypeOfLoad == mirevo::LT_Concentrated) return LoadType::point;
    if (load.TypeOfLoad == mirevo::LT_Anywhere) return LoadType::roaming;
    return load.IsUniform() ? LoadType::uniform : LoadType::tapered;
}

// The class of a live load; nothing for a code that names none.
std::optional<LoadClass> liveClassOf(const mirevo::Load& load) {
    switch (load.LiveLoadClassification) {
        case mirevo::LC_Floor:
        case mirevo::LC_Live:
            return LoadClass::live;
        case mirevo::LC_Snow:
            return LoadClass::snow;
        case mirevo::LC_Roof:
            return LoadClass::roof;
        case mirevo::LC_Wind:
            return LoadClass::wind;
        case mirevo::LC_Seismic:
            return LoadClass::earthquake;
        default:
            // The caller then puts the class of the application in its place.
            return std::nullopt;
    }
}

// The type must be set already, as it decides whether the end has a size of its own and which
// units apply. A load that depends on the spacing is an area load if distributed and a line load
// if it is a point, so its units have one length more than those of a load that does not.
void takeMagnitudes(const mirevo::Load& from, TrussGroupLoad& load) {
    const bool tapered = load.LoadTypeID == LoadType::tapered;
    load.StartDeadLoad = from.StartMagnitudeDead;
    load.StartLiveLoad = from.StartMagnitudeLive;
    load.EndDeadLoad = tapered ? from.EndMagnitudeDead : from.StartMagnitudeDead;
    load.EndLiveLoad = tapered ? from.EndMagnitudeLive : from.StartMagnitudeLive;
    if (isDistributed(load)) {
        load.LoadUnitsID = from.IsSpacingSensitiveLoad ? areaLoadUnits : lineLoadUnits;
        load.ReplacesApplicationLoad = from.ReplacesApplicationLoad;
    } else {
        load.LoadUnitsID = from.IsSpacingSensitiveLoad ? lineLoadUnits : poundUnits;
    }
}

// A load without a live part takes the class of the application, as the classes of all loads are counted.
void takeClass(const mirevo::Load& from, LoadClass application, TrussGroupLoad& load) {
    // The load group goes before the classification, so a load in the wind group is wind whatever
    // its code says.
    if (from.LoadGroupID == mirevo::LT_Wind) {
        load.LiveLoadClass = LoadClass::wind;
    } else {
        if (from.LiveLoadClassification == mirevo::LC_Dead) {
            // A live part that is classed as dead joins the dead part and leaves zero behind: 0
            // dead and 400 live become 400 dead and 0 live. Both ends are moved, or a distributed
            // load would change its shape.
            load.StartDeadLoad += std::exchange(load.StartLiveLoad, 0);
            load.EndDeadLoad += std::exchange(load.EndLiveLoad, 0);
        }
        load.LiveLoadClass = hasLiveLoad(load) ? liveClassOf(from).value_or(application) : application;
    }
    if (hasDeadLoad(load)) load.DeadLoadClass = LoadClass::dead;
}

class CTransferLoads {
public:
    CTransferLoads(const mirevo::Member& member, const mirevo::Product& product, Engine& engine)
        : member(member), lengths(member, product), engine(engine) {}

    Table<TrussLoadGroup> run() {
        Loads primary, inPlace, wind;
        for (int position = 1; position <= member.Loads_Count(); ++position) {
            const std::shared_ptr<mirevo::Load> given = member.Loads(position);
            if (isBaseLoad(member, given)) continue;
            const TrussGroupLoad load = convert(*given);
            // Dropped loads leave no gap, as the numbers are given later, when the groups are
            // made.
            if (!hasDeadLoad(load) && !hasLiveLoad(load)) continue;
            checkConnection(load);
            const bool isWind = given->LoadGroupID == mirevo::LT_Wind;
            (isWind ? wind : primary).add(load);
            // A load that is neither wind nor roaming goes into both tables, and so may be stored
            // in several groups.
            if (!isWind && load.LoadTypeID != LoadType::roaming) inPlace.add(load);
        }
        // The order of these calls sets the group numbers. There can be five groups at most: two
        // from each call of addPrimary and one for the wind group.
        addPrimary(primary);
        // A roaming load always stands where it presses most, and so would hold the truss down.
        if (inPlace.size() < primary.size()) addPrimary(inPlace);
        addGroup(wind, "Wind Load");
        return groups;
    }

private:
    // The steps build on each other: the magnitudes need the type, the class may move a live part
    // that has been filled in, and the place depends on the type again.
    TrussGroupLoad convert(const mirevo::Load& from) const {
        TrussGroupLoad load;
        load.LoadTypeID = typeOf(from);
        load.LoadAppliedToID = appliedAtPosition;
        load.ReferenceLocationID = numberOf(End::left);
        load.LoadComment = from.Comments;
        takeMagnitudes(from, load);
        takeClass(from, engine.records.parameters.ApplicationLoadTYPE, load);
        place(from, load);
        return load;
    }

    void place(const mirevo::Load& from, TrussGroupLoad& load) const {
        double start = lengths.fromGridLine(from.StartLocation()),
               end = lengths.fromGridLine(from.EndLocation());
        if (load.LoadTypeID == LoadType::point) {
            load.LoadStartLocation = load.LoadEndLocation = ontoChord(start, pointLoadMargin);
            return;
        }
        if (load.LoadTypeID == LoadType::roaming) {
            // A roaming load that reaches an end of the member is stretched to the end of the
            // chord, which need not lie at the same place. With a chord from -1.5 in, a load from
            // 0 starts at the chord's end and not at 0. The tolerance at the far end allows for
            // rounded locations.
            if (from.StartLocation() <= 0) start = chord.start;
            if (from.EndLocation() >= lengths.totalLength() - lengthTolerance) end = chord.end;
        }
        load.LoadStartLocation = ontoChord(start, loadMargin);
        load.LoadEndLocation = ontoChord(end, loadMargin);
    }

    // Loads run over the whole member, but the chord is cut short on its supports. What lies further off
    // stays there, and the checks of the design refuse it.
    double ontoChord(double location, double margin) const {
        // A location may lie off the chord by the width of the support and still be meant for the
        // chord.
        const double first = chord.start - input.LeftEnd.SupportWidth - lengthTolerance;
        const double last = chord.end + input.RightEnd.SupportWidth + lengthTolerance;
        if (location < first || location > last) return location;
        // With a chord that starts at -24 in, a point load at the tip moves to -23.875, and a
        // distributed one only by the smaller margin.
        return std::min(std::max(location, chord.start + margin), chord.end - margin);
    }

    void checkConnection(const TrussGroupLoad& load) const {
        if (load.LoadTypeID != LoadType::point) return;
        // A point load that depends on the spacing is given per inch, so the spacing turns it into
        // pounds before it is compared.
        const double scale = load.LoadUnitsID == lineLoadUnits ? input.ApplicationOCSpacing : 1;
        // The dead load is also taken alone, because an uplift can cancel it: 300 lb dead with
        // -200 live leaves 100, but the connection must still hold 300. With -800 live the sum
        // counts, at 500 lb.
        const double force =
            scale * std::max(std::abs(load.StartDeadLoad), std::abs(load.StartDeadLoad + load.StartLiveLoad));
        const double limit = ReadSeriesData(engine.PropertyDB, engine.records.project, input.Series)
                                 .APIMaximumLoadForInvertedBearingDesign;
        // A force equal to the limit passes. The report does not stop the transfer.
        if (force > limit)
            fileText(services, textSpecialHardware, {.Value = forceText(force), .Limit = forceText(limit)});
    }

    std::string forceText(double pounds) const {
        return engine.units.loadText(Quantity::force, pounds) + " " + engine.units.ForceUnits();
    }

    // Wind and earthquakes never act together, and no group holds both: each then gets one of its own, with
    // all other loads.
    void addPrimary(const Loads& loads) {
        // Both classes must occur at least once. With only one of them, or neither, all loads can
        // stay together in a single group.
        const bool hasBoth = std::ranges::all_of(exclusiveClasses, [&](LoadClass loadClass) {
            return std::ranges::count(loads, loadClass, &TrussGroupLoad::LiveLoadClass) > 0;
        });
        if (!hasBoth) return addGroup(loads);
        for (const LoadClass absent : exclusiveClasses) addGroup(without(loads, absent));
    }

    // The loads without the live parts of that class.
    Loads without(const Loads& loads, LoadClass absent) const {
        Loads others;
        for (TrussGroupLoad load : loads) {
            // The load is a copy, so its live part can be dropped here and still be there for the
            // other group. A load of 100 lb dead and 600 lb wind stays in the group without wind
            // as 100 lb dead, in the class of the application. One without a dead part is left
            // out.
            if (load.LiveLoadClass == absent) {
                dropLiveLoad(load);
                load.LiveLoadClass = engine.records.parameters.ApplicationLoadTYPE;
                if (!hasDeadLoad(load)) continue;
            }
            others.add(load);
        }
        return others;
    }

    // A group without loads could not be read.
    void addGroup(Loads loads, const std::string& name = {}) {
        if (loads.empty()) return;
        // A group with just the largest number allowed still passes.
        if (loads.size() > mostLoadsInGroup)
            refuse(services, reasonTooManyLoads,
                   {.Value = plain(loads.size()), .Limit = plain(mostLoadsInGroup)});
        for (int number = 1; number <= loads.size(); ++number) {
            TrussGroupLoad& load = loads[number];
            // The numbers start at 1 in each group. The table came by value, so a load may have
            // another number in another group.
            load.LoadNumber = number;
            if (load.LoadComment.empty()) load.LoadComment = "Default " + plain(number);
        }
        // Empty groups have returned before this, so the numbers run on without a gap.
        const int number = groups.size() + 1;
        groups.add({.LoadGroup = number,
                    .LoadGroupOCSpacing = input.ApplicationOCSpacing,
                    .LoadGroupLaminationID = DefaultListIndex(services, "LaminationsForCBO"),
                    .LoadGroupTrussQuantity = input.Quantity,
                    .LoadGroupComment = name.empty() ? primaryGroupComment(number) : name,
                    .Loads = std::move(loads)});
    }

    const mirevo::Member& member;
    const MemberLengths lengths;
    Engine& engine;
    Services& services = engine.services;
    const TrussInput& input = engine.records.input;
    // This reads input, which reads engine, so it must stay below both: members are initialised in
    // the order in which they are declared.
    const Stretch chord = chordExtent(input, LoadedChord::top);
    Table<TrussLoadGroup> groups;
};

}  // namespace

std::string primaryGroupComment(int number) {
    return "DEFAULT " + plain(number);
}

AreaLoads baseLoadsOf(const mirevo::Member& member) {
    AreaLoads loads;
    if (const auto base = member.BaseLoad()) {
        loads.TCLiveLoad = base->StartMagnitudeLive;
        loads.TCDeadLoad = base->StartMagnitudeDead;
    }
    // The live and dead parts of the partitions are added into one value. A load that the member
    // lacks leaves its value as a new AreaLoads has it.
    if (const auto partitions = member.BaseAdditionalLoad())
        loads.TCPartLoad = partitions->StartMagnitudeLive + partitions->StartMagnitudeDead;
    return loads;
}

Table<TrussLoadGroup> TransferAPILoadsToLattica(const mirevo::Member& member, const mirevo::Product& product,
                                                Engine& engine) {
    return CTransferLoads(member, product, engine).run();
}

}  // namespace trelvapi
