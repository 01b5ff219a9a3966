/*
 * Shows, saves, deletes, copies and renames a project's sets of design parameters. The engine's
 * record is the working copy and stored is what the job file holds; the difference between them
 * decides whether save() writes. A new name goes through BeginSetNameEntry(), newName() and
 * acceptName(), and EndSetNameEntry() closes the entry with or without a result. After a change to
 * the sets, the list in the main window is filled again as well.
 */
#include "DesignParameterSets.h"

#include "platform/Texts.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/projects/ParameterSetRows.h"
#include "truss/workspace/JobLists.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textCopyWord{21039}, textRenameWord{21040};
constexpr TextId textDefaultsKeepName{21507}, textDefaultsStay{21508};
constexpr TextId textDeleteUsedSet{21509}, textSetNotDeleted{21510};
constexpr TextId textSetNameTooShort{21511}, textSetNameTaken{21512};

// The job file does not tell names apart by their case.
bool isDefaultSet(Text name) {
    return sameText(name, defaultParameterSet);
}

}  // namespace

void DesignParameterSets::show(const std::string& name) {
    sets = listedParameterSets(engine);
    const ParameterSetKeys set{engine.records.identity.ProjectNumber, listedOrFirst(sets, name)};
    ReadDesignParameters(engine.job, set, engine.records.parameters);
    // Keys and comparison copy change after the reading, so an Error there leaves current on the
    // earlier set.
    current = set;
    stored = engine.records.parameters;
}

void DesignParameterSets::save() {
    if (!isEdited()) return;
    SaveDesignParameters(engine.services, engine.job, current, engine.records.parameters, Copy::input);
    stored = engine.records.parameters;
}

void DesignParameterSets::choose(const std::string& name) {
    save();
    show(name);
}

std::string DesignParameterSets::about(TextId text, const std::string& set) const {
    return replaceAll(engine.services.texts.caption(text), "<DesignParameterID>", set);
}

void DesignParameterSets::deleteShown() {
    Services& services = engine.services;
    if (isDefaultSet(shown())) {
        prompt(services, textDefaultsStay, boxOK);
        return;
    }
    // The question is asked just for a set that is in use; an unused one is deleted at once.
    if (bDesignParameterAssigned(engine.job, current) &&
        prompt(services, about(textDeleteUsedSet, shown()), boxOKCancel) != answerOK) {
        prompt(services, about(textSetNotDeleted, shown()), boxOK);
        return;
    }

    engine.job.JobDB.file().together([&] {
        ResetMembersDesignedWithSet(engine.job, shown());
        removeShown();
    });
    // Moves current to a set that still exists. Otherwise the next save() could write under the
    // deleted name.
    show(defaultParameterSet);
    quenmar::cListBox& mainList = engine.forms.gMDI.cboDesignParameter;
    FillDesignParameterList(engine, mainList.Text(), mainList);
}

void DesignParameterSets::removeShown() {
    for (const Copy copy : {Copy::input, Copy::designed}) DeleteDesignParameterSet(engine.job, current, copy);
}

void DesignParameterSets::BeginSetNameEntry(SetNameMode purpose) {
    if (purpose == SetNameMode::rename && isDefaultSet(shown())) {
        prompt(engine.services, textDefaultsKeepName, boxOK);
        return;
    }
    // Edits belong to the set that is shown. Accepting a name ends in show(), which reads the
    // record anew, so they have to be in the file before that.
    save();
    mode = purpose;
    const TextId word = purpose == SetNameMode::copy ? textCopyWord : textRenameWord;
    // When adding, the shown name itself is offered, which acceptName() refuses as taken until it
    // is changed.
    newName(purpose == SetNameMode::add ? shown() : shown() + " " + engine.services.texts.caption(word));
}

// The second trim is for a blank left at the end by the cut: a name of 24 characters, a blank and
// a further word are cut to 25, and the blank then goes too.
void DesignParameterSets::newName(Text typed) {
    typedName = trimmed(cut(trimmed(typed), longestName));
}

void DesignParameterSets::acceptName() {
    Services& services = engine.services;
    // Comes before the other checks, since the set's own name is in the list and would be refused
    // as taken. A change of case alone therefore renames nothing.
    if (mode == SetNameMode::rename && sameText(typedName, shown())) return EndSetNameEntry();
    // A name that a cut to three characters leaves whole is too short: "Abc" is refused, "Abcd" is
    // not.
    if (cut(typedName, shortestName - 1) == typedName) {
        prompt(services, textSetNameTooShort, boxOK);
        return;
    }
    if (const std::optional<std::string> taken = listed(sets, typedName)) {
        prompt(services, about(textSetNameTaken, *taken), boxOK);
        return;
    }

    const ParameterSetKeys named{current.ProjectNumber, typedName};
    quenmar::cListBox& mainList = engine.forms.gMDI.cboDesignParameter;
    std::string inMainWindow = mainList.Text();
    if (mode == SetNameMode::rename) {
        rename(named);
        // The main window and the truss in work may refer to the old name. They are compared while
        // shown() still gives it, so this must precede show().
        for (std::string* name : {&inMainWindow, &engine.records.input.DesignParameterID})
            if (sameText(*name, shown())) *name = typedName;
    } else {
        replaceParameterSet(services, engine.job, named, engine.records.parameters);
    }
    FillDesignParameterList(engine, inMainWindow, mainList);
    // Takes typedName by reference, so the entry is ended, and the name cleared, afterwards.
    show(typedName);
    EndSetNameEntry();
}

void DesignParameterSets::rename(const ParameterSetKeys& renamed) {
    engine.job.JobDB.file().together([&] {
        // The old rows can go first because the new set is written from the engine's record, not
        // copied from them.
        removeShown();
        RenameDesignParameter(engine.job, current, renamed.DesignParameterID);
        replaceParameterSet(engine.services, engine.job, renamed, engine.records.parameters);
    });
}

void DesignParameterSets::EndSetNameEntry() {
    mode.reset();
    typedName.clear();
}

}  // namespace trelvapi
