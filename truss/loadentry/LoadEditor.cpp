// The editor's time in the job file, its commands, and what it shows. LoadEntries.cpp has the edits.
#include "LoadEditor.h"

#include <algorithm>

#include "LoadPicture.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/projects/LoadSummary.h"
#include "truss/services/ErrorTraps.h"
#include "truss/services/InstalledFiles.h"
#include "truss/services/Lists.h"
#include "truss/startup/Engine.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textLoad{3017};
constexpr TextId textOutOf{3018};
constexpr TextId textNoLoadToDelete{3504};
constexpr TextId textNoGroupChosen{3505};
constexpr TextId textTooManyLoads{3508};
constexpr TextId textLastLoadReplaced{3512};

constexpr int firstNewLoadNumber = 1000;  // plus the count; tidying numbers them all anew
constexpr int compositeStep = 10;         // from one quantity to the next in the list of units
constexpr int sidePictures = 8, endPictures = 6, noPicture = 15;

}  // namespace

LoadEditor::LoadEditor(Engine& engine, int group)
    : engine(engine), tables(engine.units, engine.job, engine.records.identity.MemberTypeIDIndex) {
    FillLoadLists();
    Database& file = engine.job.JobDB.file();
    file.begin();
    // The units are converted before the group is read, so the loads held in memory are in display
    // units too. No destructor runs for a constructor that throws, so the transaction has to be
    // ended in the handler.
    try {
        tables.ConvertLoadUnits();
        chooseGroup(group);
    } catch (const Error&) {
        file.rollBack();
        throw;
    }
}

// Runs after close() as well, when the transaction has already ended.
LoadEditor::~LoadEditor() {
    succeeds(engine.services, [this] { engine.job.JobDB.file().rollBack(); });
}

bool LoadEditor::close() {
    Database& file = engine.job.JobDB.file();
    if (changed) {
        // Tidying happens inside the transaction, so that it is kept together with the edits.
        tables.TidyLoadGroups();
        file.commit();
    } else {
        file.rollBack();  // converted back, a magnitude might differ in its last digit
    }
    return changed;
}

void LoadEditor::FillLoadLists() {
    std::vector<int> activeUnits;
    // The table of units has one code for a quantity and its unit together: a quantity numbered 2
    // whose active unit has the index 3 is looked up as 10 * 2 + 3 = 23.
    for (const Quantity quantity : {Quantity::force, Quantity::lineLoad, Quantity::areaLoad})
        activeUnits.push_back(compositeStep * numberOf(quantity) + engine.units.ActiveUOM.of(quantity).Index);

    const QueryDatabase& unitsDatabase = engine.services.installed[unitsFile];
    Rows unit =
        unitsDatabase.file().read(BuildListFilterSql(LoadFields::units.table, "Composite", activeUnits));
    for (; unit.any(); unit.next())
        unitEntries.push_back({.DIndex = as<int>(unit["DIndex"]), .Text = textOf(unit[ScreenLanguage])});
}

std::string LoadEditor::ShowLoadPosition() const {
    const TextDatabase& texts = engine.services.texts;
    if (loads.empty()) return texts.caption(textNoneDefined);
    return texts.caption(textLoad) + " " + plain(current + 1) + " " + texts.caption(textOutOf) + "  " +
           plain(count());
}

// The blank load spares the other questions a check for an empty group. The reference holds only
// until the list of loads changes.
const LoadGroupDetail& LoadEditor::load() const {
    static const LoadGroupDetail blank;
    return loads.empty() ? blank : loads[current];
}

// A type without a layout of its own is shown like a point load, so callers get a layout in either
// case.
const LoadLayout& LoadEditor::layout() const {
    const LoadLayout* known = layoutOf(load().type());
    return known ? *known : *layoutOf(LoadType::point);
}

std::string LoadEditor::text(const LoadField& field) const {
    const Units& units = engine.units;
    const double value = load().*field.value;
    if (field.kind == LoadField::location)
        return loadDistanceText(units, engine.records.input, load(), value);
    // readLoad() also shortens the number: 1500.123456 pounds are shown as 1500.1, while the load
    // keeps its digits.
    if (field.kind == LoadField::magnitude) return units.readLoad(quantity(), plain(value)).text;
    return FormatLoadValue(units, value, field.kind == LoadField::angle ? slopeUnits : field.units);
}

std::string LoadEditor::unitsText(const LoadField& field) const {
    return field.units == lengthUnits ? "" : LoadUnitsText(engine.units, field.units);
}

Quantity LoadEditor::quantity() const {
    return LoadUnitKind(LoadUnitsText(engine.units, load().LoadUnitsID));
}

// A stored choice that the type does not allow stays in its list, so that the user sees what is there.
std::vector<TableEntry> LoadEditor::entries(const LoadList& list) const {
    const std::optional<Codes> codes = allowed(list);
    const bool withoutRoofLoads = list.code == LoadFields::loadClass.code &&
                                  engine.records.project.ProjectBuildingCode == canadianBuildingCode;

    std::vector<TableEntry> offered =
        list.code == LoadFields::units.code ? unitEntries : offeredEntries(engine.services.texts, list.table);
    std::erase_if(offered, [&](const TableEntry& entry) {
        // Stands first, so that it outweighs the building code as well as the type. With 1 to 4
        // allowed and 7 stored, the list has 1, 2, 3, 4 and 7.
        if (entry.DIndex == load().*list.code) return false;
        return (codes && !codes->contain(entry.DIndex)) ||
               (withoutRoofLoads && LoadClass{entry.DIndex} == LoadClass::roof);
    });
    return offered;
}

// No value means that the type sets no limit to this list. The end view has a single code, given
// as a range from itself to itself.
std::optional<Codes> LoadEditor::allowed(const LoadList& list) const {
    if (list.code == LoadFields::units.code) return layout().units;
    if (list.code == LoadFields::chord.code) return layout().chords;
    if (list.code == LoadFields::sideView.code) return layout().sideViews;
    if (list.code == LoadFields::endView.code) return Codes{layout().endView, layout().endView};
    return {};
}

int LoadEditor::sidePicture() const {
    const int applied = load().LoadAppliedToID;
    return layout().sidePicture && Codes{1, sidePictures}.contain(applied) ? applied : noPicture;
}

// The end pictures are numbered after the eight from the side: offset 1 gives picture 9, and
// offset 6 gives 14.
int LoadEditor::endPicture() const {
    const int offset = load().LoadOffsetID;
    return layout().endPicture && Codes{1, endPictures}.contain(offset) ? sidePictures + offset : noPicture;
}

void LoadEditor::AdditionalLoadsPictureDraw(Canvas& canvas) const {
    const LoadType type = load().type();
    // A wind screen is drawn whatever its chord code says. Other types need a code above 0, and
    // two of them are left out even then.
    const bool isOnChord = load().LoadingChordID > 0 && type != secondPointLoad && type != loadWithoutChord;
    LoadPicture picture(canvas, engine.units, engine.records);
    if (isOnChord || type == windScreen) picture.draw(load());
}

RightGridReference LoadEditor::rightGrid() const {
    return {engine.units, engine.records.input, load().chord(), load().type() == LoadType::point};
}

void LoadEditor::chooseGroup(int group) {
    loads = tables.loads(group);
    groupNumber = group;
    current = 0;
    // Set before add(), which counts on from here: in a group of two loads the next one gets the
    // number 1003.
    lastLoadNumber = firstNewLoadNumber + count();
    if (loads.empty()) add();
}

void LoadEditor::go(int position) {
    // Without loads the upper bound is -1, and the outer max() still gives 0. std::clamp() does
    // not permit bounds in that order.
    current = std::max(0, std::min(position, count() - 1));
}

void LoadEditor::add() {
    if (!hasRoom(productName)) return;
    // A group that the job file does not have stays without loads, and load() then answers with
    // the blank one.
    if (std::ranges::count(groups(), groupNumber, &LoadGroupSummary::LoadGroup) == 0) {
        prompt(engine.services, engine.services.texts.caption(textNoGroupChosen), boxInformation, caption);
        return;
    }
    append(tables.SetDefaultLoadRow(groupNumber, 0, MagnitudeUnits::display), boxInformation, caption);
}

void LoadEditor::copy() {
    // load() refers into the list that append() extends. append() takes its load by value, so the
    // copy outlives any move of the elements.
    if (hasRoom(caption) && !loads.empty()) append(load(), boxOK, productName);
}

void LoadEditor::remove() {
    Services& services = engine.services;
    if (loads.empty()) {
        prompt(services, textNoLoadToDelete);
        return;
    }
    // The row in the file goes first, and the list follows only on success. Both must keep the
    // same order, because removeLoad() finds the row by its position.
    const auto removed = [&] {
        tables.removeLoad(groupNumber, current);
        return true;
    };
    const auto failed = [&](const Error&) {
        return refuse(services, "An error occurred while attempting to delete the current load.  Try again.");
    };
    if (!trapped(services, removed, failed)) return;

    changed = true;
    loads.erase(loads.begin() + current);
    // When the last of several loads is removed, the position lies past the end and is brought
    // back: from 19 to 18 once 19 of 20 loads are left.
    go(current);
    if (!loads.empty()) return;
    add();
    prompt(services, textLastLoadReplaced);
}

bool LoadEditor::hasRoom(Text title) const {
    if (count() < mostLoadsInGroup) return true;
    const std::string limit = engine.services.texts.caption(textTooManyLoads);
    prompt(engine.services, replaceAll(limit, "<MaxLoadCount>", plain(mostLoadsInGroup)), boxInformation,
           title);
    return false;
}

// Stores the load under a new number and makes it the current one. The number is used up even when
// storing fails.
void LoadEditor::append(LoadGroupDetail load, int style, Text title) {
    Services& services = engine.services;
    load.LoadNumber = ++lastLoadNumber;
    // The order matters: if addLoad() throws, neither the flag nor the list has changed. count()
    // is one past the end, so go() stops at the new load.
    const auto added = [&] {
        tables.addLoad(load);
        changed = true;
        loads.push_back(load);
        go(count());
    };
    trapped(services, added,
            [&](const Error&) { prompt(services, services.texts.caption(textLoadNotStored), style, title); });
}

std::vector<TableEntry> offeredEntries(const TextDatabase& texts, Text table) {
    std::vector<TableEntry> entries = texts.entries(table);
    std::erase_if(entries, [](const TableEntry& entry) { return entry.DIndex < 0; });
    // False sorts before true, hence the negation: codes 1, 2 and 3 with 2 as the default come out
    // as 2, 1, 3.
    std::ranges::sort(entries, {},
                      [](const TableEntry& entry) { return std::pair(!entry.Default, entry.DIndex); });
    return entries;
}

}  // namespace trelvapi
