/*
 * Puts together the explanatory texts for the loads of a member. The help and the assumptions look
 * up the building code by the member's current design method and read from leveledLoads whether it
 * takes a load at service or at strength level. The captions depend only on the member's slope,
 * kind and spacing. Nothing is stored here, so a text has to be asked for again after an edit.
 */
#include "LoadNotes.h"

#include <algorithm>

#include "MemberKind.h"
#include "member/services/BuildingCodes.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

// The texts stand in the order of AppLoad.
constexpr const char* loadHelps[] = {
    "\"Live Load\" is full-length uniform live load. Duration is by \"Occupancy or Use\". It can be replaced "
    "by \"Uniform\" or \"Tapered\" load. Load to member depends on spacing. See \"Design\" tab for spacing "
    "input.",
    "\"Dead Load\" is full-length uniform dead load. Can be replaced by \"Uniform\" or \"Tapered\" load. "
    "Load to member depends on spacing. See \"Design\" tab for spacing input. Weight of rectangular sections "
    "is automatically added to dead load at design time. There is no need to include beam weight in the dead "
    "load input. Weight of Vek-I joists or open-web trusses is not added to dead load at design time. The "
    "weight is assumed to be included in this dead load input.",
    "\"Partition Load\" is full-length uniform load. Duration is in accordance with selected building code. "
    "Can be replaced by \"Uniform\" or \"Tapered\" load. Load to member depends on spacing. See \"Design\" "
    "tab for spacing input.",
    "\"Roaming Load\" allows for a single point load anywhere on the top chord of the truss. The roaming "
    "load is a dead load. It does not depend on spacing.",
};

}  // namespace

// A const at namespace scope would be local to its file. The extern declaration in LoadNotes.h,
// included above, makes this and the next text visible to others.
const char* const occupancyHelp =
    "\"Occupancy or Use\" refers to a table of minimum live loads per the selected building code. Snow and "
    "wind depend on the site. Loads may be edited after selection of occupancy or use.";

const char* const concentratedLoadHelp =
    "Concentrated live load is assumed to be distributed over a 2.5' square concurrent with dead load only. "
    "It is placed so as to produce the maximum load effects in the member. For joists and trusses at "
    "24\" o.c. or less, load sharing is assumed. Half the concentrated load is applied in these cases. At "
    "spacing greater than 24\" o.c., and on beams, the full load is applied.";

// The AppLoad value is the index into loadHelps, so a new load needs its text at the same place.
std::string loadHelp(Editing member, AppLoad load) {
    const std::string help = loadHelps[static_cast<int>(load)];
    const BuildingCode& code = buildingCode(CurrentDesignMethod(member));
    // Looks for the duration type of the application loads, such as snow or wind. A floor load has
    // no entry and yields the end of the table.
    const auto leveled =
        std::ranges::find(leveledLoads, member.record().AppLoadDurIndex, &LeveledLoad::LoadType);
    // The end of the table must be ruled out before the lines below read through leveled.
    if (load != AppLoad::live || isCanadian(code.DesignMethod) || leveled == std::end(leveledLoads))
        return help;
    return help + "\n\n" + std::to_string(code.Year) + " IBC ASD load input assumption: " + leveled->Name +
           " load is " + (leveled->isService(code) ? "SERVICE" : "STRENGTH") + " level.";
}

// For the code of 2009 both snow and wind are at service level: snow is skipped, wind is named,
// and the result ends with \"Wind: Service Level. Quake: Strength Level.\" The quake part is fixed
// text and does not come from the table.
std::string loadAssumptions(Editing member) {
    const BuildingCode& code = buildingCode(CurrentDesignMethod(member));
    if (isCanadian(code.DesignMethod)) return "";
    std::string levels;
    for (const LeveledLoad& load : leveledLoads) {
        const bool isService = load.isService(code);
        if (isService && load.LoadType == Snow) continue;  // where it is expected
        levels += load.Name + std::string(isService ? ": Service Level. " : ": Strength Level. ");
    }
    return std::string(code.Name) + " Load Input Assumptions\n" + levels + "Quake: Strength Level.";
}

// A flat member gets the bare caption. Graphs of a sloped one always say that the slope is not
// shown, as in \"4:12 not shown\"; the load diagram leaves that out for a member with a top chord
// slope of its own.
std::string SlopeNote(Editing member, LoadPicture picture) {
    const std::string caption = picture == LoadPicture::loads ? "Load Diagram" : "Total Load Graphs";
    const float slope = member.record().Slope;
    if (slope <= 0) return caption;
    const std::string notShown = ": Member slope of " + platform::plain(slope) + ":12 not shown.";
    if (picture == LoadPicture::graphs) return caption + notShown;
    return caption + (inputsOf(member).TopChordSlope ? "" : notShown) +
           " Input vertical loads and horizontal locations.";
}

// A spacing of exactly 0 stands for none chosen, and the loads are then those on one foot of
// width. A joist at 1.5 ft reads \"for a spacing of 1'- 6.0\"\".
std::string loadDiagramNote(const MemberValues& record, float spacing) {
    const std::string width = IsBeamSelected(record) ? "tributary width" : "spacing";
    return "Live plus dead load, " +
           (spacing == 0 ? "for each foot of " + width + ", as none is chosen"
                         : "for a " + width + " of " + FormatLength(spacing)) +
           ". The solid bar is the member.";
}

}  // namespace selvara
