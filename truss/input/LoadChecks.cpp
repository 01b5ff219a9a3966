/*
 * Walks the load groups of one member and gathers a line of text for each fault. Each row becomes
 * a Load, which is checked by its type, while its class and roaming direction are kept until the
 * group's last load. The classes of the groups are then merged, since snow and roof load may stand
 * in different groups. A load that cannot be placed ends the whole walk with the lines found so
 * far. A separate function answers the same question of place for a single load, without messages.
 */
#include "LoadChecks.h"

#include <cmath>
#include <set>

#include "EndInputs.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"

namespace trelvapi {

using namespace platform;

namespace {

// Inches
constexpr double shortestLoad = 1.0;
// Half of this must fit on either side of the load: on a chord from 0 to 240 a point load may
// stand from 0.0625 to 239.9375.
constexpr double pointLoadWidth = 0.125;

// The live class of the application counts as one of the three, even if no load of the group
// carries it.
constexpr std::size_t mostClassesInGroup = 3;

// Codes of the job file that no design meets.
constexpr int gridLine = 1, replacing = 2;

struct Load {
    explicit Load(const Rows& row)
        : number(as<int>(row["LoadNumber"])),
          type(LoadType{as<int>(row["LoadTypeID"])}),
          loadClass(LoadClass{as<int>(row["LoadClassID"])}),
          chord(LoadedChord{as<int>(row["LoadingChordID"])}),
          fromEnd(End{as<int>(row["ReferenceLocationID"])}),
          fromGridLine(as<int>(row["ReferencePointID"]) == gridLine),
          replaces(as<int>(row["AddReplaceID"]) == replacing),
          start(as<double>(row["LoadStartLocation"])),
          end(as<double>(row["LoadEndLocation"])),
          startDead(as<double>(row["StartDeadLoad"])),
          endDead(as<double>(row["EndDeadLoad"])),
          startLive(as<double>(row["StartLiveLoad"])),
          endLive(as<double>(row["EndLiveLoad"])) {}

    // Axial loads are exempt because their check asks only for the end. The others compare their
    // locations with the chord's extent, which needs the left grid line as origin.
    bool canBePlaced() const { return type == LoadType::axial || (fromEnd == End::left && fromGridLine); }

    int number;
    LoadType type;
    LoadClass loadClass;
    LoadedChord chord;
    End fromEnd;
    bool fromGridLine, replaces;
    double start, end;
    double startDead, endDead, startLive, endLive;
};

bool isPoint(LoadType type) {
    return type == LoadType::point || type == secondPointLoad || type == LoadType::angled ||
           type == windScreen;
}

// Both limits are inclusive. The ends of a stretch pass a width of 0 and so may lie exactly on the
// ends of the chord.
bool isOnChord(const TrussInput& input, LoadedChord loaded, double location, double width) {
    const Stretch chord = chordExtent(input, loaded);
    return location >= chord.start + width / 2 && location <= chord.end - width / 2;
}

LoadClass liveClassOf(Application application) {
    if (application == Application::snowRoof) return LoadClass::snow;
    return application == Application::roof ? LoadClass::roof : LoadClass::live;
}

// The check of one group, whose lines name it by its position.
class GroupCheck {
public:
    // Keeps references to the services, input and error lines, so these must outlive the check.
    // The position is expected to count from 1.
    GroupCheck(Services& services, const TrussInput& input, int position, ErrorLines& errors)
        : services(services), input(input), group(plain(position)), errors(errors) {}

    // Complete only after run has answered true. The caller then merges it away, which moves
    // elements out of this set.
    std::set<LoadClass> classes;  // but for dead load

    // Runs the check. Answers false when a load ended it as a whole.
    bool run(Rows rows, Application application) {
        // A group without loads adds no class, not even that of the application.
        if (rows.any()) classes.insert(liveClassOf(application));
        for (; rows.any(); rows.next()) {
            const Load load(rows);
            // Tested before the class is noted or any other check runs, because those would judge
            // locations that have another origin.
            if (!load.canBePlaced()) {
                add("Load location check is not prepared to check for load placement\r\n"
                    "when reference end is right or reference location is not grid line.");
                return false;
            }
            // Rests on the order of LoadClass: classes numbered outside live to earthquake are not
            // counted.
            if (load.loadClass >= LoadClass::live && load.loadClass <= LoadClass::earthquake) {
                classes.insert(load.loadClass);
            }
            check(load);
        }
        // The set counts a repeated class once. Under a roof application, live and earthquake
        // loads make roof, live and earthquake, which is 3 and passes; a fourth class brings the
        // line.
        if (classes.size() > mostClassesInGroup) add(text(textTooManyClasses));
        if (classes.contains(LoadClass::wind) && classes.contains(LoadClass::earthquake)) {
            add(text(textWindWithEarthquake));
        }
        // The flags gather over the roaming loads of the group, so one upward and one downward
        // load are enough, as is a single load whose dead and live parts have opposite signs.
        if (roamsPositive && roamsNegative) add(text(textRoamingBothWays));
        return true;
    }

private:
    void check(const Load& load) {
        const LoadType type = load.type;
        // These three checks come on top of the placing checks below, of which a load gets at most
        // one.
        if (type == LoadType::tapered) checkTaper(load);
        if (type == LoadType::roaming) noteDirection(load);
        if (type == windScreen) checkScreen(load);

        if (isStretch(type)) {
            checkStretch(load);
        } else if (type == LoadType::axial) {
            checkAxial(load);
        } else if (isPoint(type)) {
            CheckLoadOnChord(load, load.start, pointLoadWidth);
        }
    }

    void checkTaper(const Load& load) {
        // The product is negative only if the signs differ: 10 and -5 give -50, a fault, while 10
        // and 0 give 0, so a load may taper to nothing.
        if (load.startDead * load.endDead < 0 || load.startLive * load.endLive < 0)
            add(load, textLoadChangesSign);
        if (load.startDead == 0 && load.endDead == 0 && load.startLive == 0 && load.endLive == 0) {
            add(load, textLoadIsNothing);
        }
    }

    void noteDirection(const Load& load) {
        roamsPositive |= load.startDead > 0 || load.startLive > 0;
        roamsNegative |= load.startDead < 0 || load.startLive < 0;
    }

    void checkScreen(const Load& load) {
        if (load.loadClass != LoadClass::wind) add(text(textScreenNotWind));
        services.messages.ReportMessage(
            "Screens were not a feature when error testing routine formalized.  Retest checks for screen.",
            boxOK);
    }

    void checkAxial(const Load& load) {
        for (const End end : bothEnds) {
            // Only the end that the load is measured from matters; a cantilever at the other end
            // brings no line.
            if (load.fromEnd == end && input[end].EndIsCantilevered()) add(load, textEndLoadOnCantilever);
        }
    }

    void checkStretch(const Load& load) {
        // The absolute length keeps a reversed load from being called too short: 50 to 40 is 10
        // long and gets only the line about its order below, while 40 to 40.5 is too short.
        if (std::abs(load.end - load.start) < shortestLoad) add(load, textLoadTooShort);
        const bool replacesTopChordLoad =
            load.type != LoadType::roaming && load.replaces && load.chord == LoadedChord::top;
        if (replacesTopChordLoad && load.startDead == 0 && load.endDead == 0) {
            add(text(textReplacingWithoutDeadLoad) + ".  Load Group: " + group +
                ",  Load: " + plain(load.number));
        }
        // The ends are checked one by one, so a load that overshoots both ends of the chord gets
        // two lines.
        CheckLoadOnChord(load, load.start, 0);
        CheckLoadOnChord(load, load.end, 0);
        if (load.start > load.end) {
            add("Load Start Location greater than Load End Location.  Load Group: " + group +
                ",  Load Number: " + plain(load.number));
        }
    }

    void CheckLoadOnChord(const Load& load, double location, double width) {
        if (isOnChord(input, load.chord, location, width)) return;
        add("Load is not located on the chord member. Load Group: " + group +
            ", Load #: " + plain(load.number));
    }

    MessageText text(TextId id) const { return services.texts.sGetmessage(id); }
    void add(const MessageText& line) { errors.addOnNewLine(". " + line); }
    void add(const Load& load, TextId fault) {
        add(services.texts.caption(textLoadGroup) + group + ", " + services.texts.caption(textLoad) +
            plain(load.number) + ". " + text(fault));
    }

    Services& services;
    const TrussInput& input;
    std::string group;
    ErrorLines& errors;
    bool roamsPositive = false, roamsNegative = false;
};

}  // namespace

ErrorLines ValidateLoadGroups(Services& services, const JobFile& job, int member, const TrussInput& input,
                              Application application) {
    ErrorLines errors;
    std::set<LoadClass> classes;
    const std::pair<Text, Value> ofMember{"Enter MemberTypeIDIndex", member};
    for (Rows groups = job.JobDB.read("qryLoadGroups", {ofMember}); groups.any(); groups.next()) {
        const std::pair<Text, Value> ofGroup{"Enter LoadGroup", groups["LoadGroup"]};
        GroupCheck group(services, input, groups.position() + 1, errors);
        // Leaves the remaining groups unread and skips the test of snow with roof, since the
        // classes are incomplete.
        if (!group.run(job.JobDB.read("qryLoadGroupLoads", {ofMember, ofGroup}), application)) return errors;
        classes.merge(group.classes);
    }
    // Looks across groups, and the class of the application takes part as well.
    if (classes.contains(LoadClass::snow) && classes.contains(LoadClass::roof)) {
        errors.addOnNewLine(". " + services.texts.sGetmessage(textSnowWithRoof));
    }
    return errors;
}

bool liesOnChord(const TrussInput& input, LoadType type, LoadedChord chord, double start, double end) {
    if (isStretch(type)) return isOnChord(input, chord, start, 0) && isOnChord(input, chord, end, 0);
    // Types that are neither stretch nor point, such as axial, have no place to test and answer
    // true.
    return !isPoint(type) || isOnChord(input, chord, start, pointLoadWidth);
}

}  // namespace trelvapi
