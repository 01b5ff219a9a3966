/*
 * Runs the jobs window against a real job file with three trusses, along with the duplication of a
 * delivery. A test opens a window through open or openToSave, enters texts, sets the answers the
 * host will give and calls a command. It then compares the messages, the stored rows and the
 * current records with what is expected; before holds the records as they were at the start, for
 * commands that must leave them alone.
 */
#include "JobItems.h"

#include "Duplication.h"
#include "platform/Texts.h"
#include "truss/jobfiles/DirectorySystems.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/jobfiles/ShopNotes.h"
#include "truss/jobfiles/Titles.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/testing/DialogTest.h"

namespace trelvapi {
namespace {

using namespace platform;
using Texts = std::vector<std::string>;

// Delivery 1 holds "A", of 24 ft with a load group and a shop note; delivery 2 holds "A" and "B", of 30 and
// 32 ft with neither. The current truss is "B".
class JobsWindow : public DialogTest {
protected:
    // Both new trusses are copied from truss 1 and get the indexes 2 and 3. The script sets their
    // spans to 312 + 48 = 360 and 312 + 72 = 384 inches, while truss 1 keeps 288. So the span
    // tells which truss a record was read or copied from.
    JobsWindow() : DialogTest(Fixture::trussA) {
        SaveShopNotes(job, 1, "2|Paint it.|");
        const MemberKeys first{"00000", "2", unusedAreaName, "A"}, second{"00000", "2", unusedAreaName, "B"};
        AddJobRecords(services, job, {JobLevel::release, first, "Roof", 4, 1}, {});
        AddJobRecords(services, job, {JobLevel::member, second, "", 5, 1}, {});
        change(
            "UPDATE TrussIDInfo SET ReferenceSpan = 312 + 24 * MemberTypeIDIndex WHERE MemberTypeIDIndex > "
            "1");
        // The current truss is set by hand, including its span in the records, because adding rows
        // does not make a truss current.
        identity.ReleaseNumber = "2";
        identity.MemberTypeID = "B";
        identity.MemberTypeIDIndex = 3;
        records.input.ReferenceSpan = 384;
        before = records;
        // Trusses in this set count as free for replacement, which would hide the cases below.
        job.TrussesMade.clear();  // as if the project had had all three before
    }

    // Each call replaces the previous window, so a reference from an earlier call must not be used
    // afterwards.
    JobItems& open(const JobsRequest& request) {
        window.emplace(engine, request);
        window->open();
        return *window;
    }
    JobItems& open(JobLevel level, JobsMode mode = JobsMode::create) { return open({level, mode}); }
    JobItems& openToSave(const std::string& mark = {}, int quantity = 12) {
        return open({.saves = TrussToSave{mark, quantity}});
    }

    // The name is built from the identity at the time of the call, so the delivery has to be
    // current when the file is written.
    Path writtenOutput(OutputType type, const std::string& truss) {
        const Path file = OutputFileName({services, job, identity}, type, truss, "txt");
        writeFile(file, "output");
        return file;
    }

    void change(Text script) { job.JobDB.file().runScript(script); }
    // Makes each later insert into the table fail. Being temporary, the trigger belongs to the
    // connection and does not become part of the job file.
    void refuseRows(const std::string& table) {
        change("CREATE TEMP TRIGGER Refuse BEFORE INSERT ON " + table +
               " BEGIN SELECT RAISE(ABORT, 'refused'); END");
    }
    // The query must call its column x. The values are joined with blanks into one text that can
    // be compared at once.
    std::string stored(const std::string& query) const {
        return textOf(job.JobDB.file().read({"SELECT group_concat(x, ' ') FROM (SELECT " + query + ")"})[0]);
    }
    // In the order in which the rows were added, "1A 2A 2B" at the start.
    std::string trusses() const {
        return stored("ReleaseNumber || MemberTypeID AS x FROM MasterIndex ORDER BY rowid");
    }
    // Delivery and truss, index and span, "2B 3 384" at the start.
    std::string current() const {
        return identity.ReleaseNumber + identity.MemberTypeID + " " +
               std::to_string(identity.MemberTypeIDIndex) + " " + textOf(records.input.ReferenceSpan);
    }

    JobIdentity& identity = records.identity;
    quenmar::cListBox& mainBox = engine.forms.gMDI.cboMemberTypeID;
    JobRecords before;
    std::optional<JobItems> window;
};

TEST_F(JobsWindow, ChecksAndTidiesWhatCanBeEdited) {
    const JobInputs good{{" 12345", "Barn ", "Boise"}, " 007", "Roof", " a-1 ", ""};
    JobInputs tidied = good;
    EXPECT_FALSE(ValidateJobInputs(tidied, {true, true, true}).any());
    EXPECT_EQ(tidied.project, (ProjectNames{"12345", "Barn", "Boise"}));
    // " 007" becomes "7" and " a-1 " becomes "A-1"; joined they give this text.
    EXPECT_EQ(tidied.ReleaseNumber + tidied.MemberTypeID, "7A-1");

    const std::string length = "1. Project Number must be five (5) to fifteen (15) characters in length.\r\n";
    const std::string range = "1. Delivery Number must be between 1 and 999, inclusive.\r\n";
    const std::string numeric = "1. Delivery Number must be numeric.\r\n";
    // Each case spoils a good set of inputs in one way and gives the exact lines expected, with an
    // empty text where the entry must pass. Lengths and numbers are tried on both sides of their
    // limits: 15 and 16 characters, 999 and 1000.
    const std::pair<std::function<void(JobInputs&)>, std::string> cases[] = {
        {[](JobInputs& in) { in.project.ProjectNumber = "1234"; }, length},
        {[](JobInputs& in) { in.project.ProjectNumber = std::string(15, '1'); }, ""},
        {[](JobInputs& in) { in.project.ProjectNumber = std::string(16, '1'); }, length},
        {[](JobInputs& in) { in.ReleaseNumber = "0"; }, range},
        {[](JobInputs& in) { in.ReleaseNumber = "999"; }, ""},
        {[](JobInputs& in) { in.ReleaseNumber = "1000"; }, range},
        {[](JobInputs& in) { in.ReleaseNumber = "2.0"; }, numeric},
        {[](JobInputs& in) { in.MemberTypeID = "ABCDEFG"; },
         "1. Member Type ID is limited to six characters.\r\n"},
        {[](JobInputs& in) { in.project.ProjectName = in.ReleaseDescription = " "; },
         "1. Project Name must be input.\r\n2. Delivery Description must be input.\r\n"},
    };
    for (const auto& [spoil, lines] : cases) {
        // A fresh copy for each case, as the check writes into its inputs.
        JobInputs inputs = good;
        spoil(inputs);
        EXPECT_EQ(ValidateJobInputs(inputs, {true, true, true}).text.words, lines);
    }
}

TEST_F(JobsWindow, AProjectWithoutALocationGetsItsTruss) {
    // The project check would demand a location, but it does not run at the level of a truss.
    identity.CityState = "";
    JobItems& jobs = open(JobLevel::member);
    jobs.enterMember("c");
    jobs.enterQuantity("2.5");
    jobs.create();

    EXPECT_EQ(said(), "");
    // The new truss gets index 4 and the span of 2B, which was picked when the window opened.
    EXPECT_EQ(current(), "2C 4 384");
    // The typed 2.5 is stored as the whole number 2.
    EXPECT_EQ(records.input.Quantity, 2);
    // There is nothing to copy here, since 2B has no load groups.
    EXPECT_TRUE(ReadLoadGroupRows(job, 4).empty());
    EXPECT_TRUE(jobs.outcome().gNewMemberCreated);
    EXPECT_EQ(jobs.members(), (Texts{"A", "B", "C"}));
    EXPECT_EQ(mainBox.Text(), "C");
    EXPECT_EQ(mainBox.ListCount(), 3);
}

TEST_F(JobsWindow, ANewTrussIsAllOfTheOneThatWasPicked) {
    JobItems& jobs = open(JobLevel::release);
    // The window opens on the current truss with its stored quantity of 5.
    EXPECT_EQ(jobs.inputs().MemberTypeID + jobs.inputs().Quantity, "B5");
    jobs.enterDelivery("1");
    EXPECT_EQ(jobs.inputs().MemberTypeID + jobs.inputs().Quantity + jobs.inputs().ReleaseDescription,
              "A1000Delivery 1");
    // Picking another delivery shows it without changing the current records.
    EXPECT_EQ(records, before);

    // "03" is not listed, so 1A stays picked and becomes the source.
    jobs.enterDelivery("03");
    EXPECT_FALSE(jobs.exists(jobs.inputs()));
    jobs.create();
    EXPECT_EQ(said(), "");
    // The span 288 shows that 1A was copied and not the current 2B, which would give 384.
    EXPECT_EQ(current(), "3A 4 288");
    EXPECT_EQ(ReadLoadGroupRows(job, 4), ReadLoadGroupRows(job, 1));
    EXPECT_EQ(JoinShopNotes(records.design.ShopNotes), "2|Paint it.|");
    EXPECT_EQ(jobs.deliveries(), (Texts{"1", "2", "3"}));
    // The main window now lists the trusses of delivery 3, of which there is one.
    EXPECT_EQ(mainBox.ListCount(), 1);
}

TEST_F(JobsWindow, TheSetFollowsTheNewTruss) {
    // Truss 2A alone refers to the set ROOF.
    change(
        "INSERT INTO DesignParameterInfo (ProjectNumber, DesignParameterID, MemberApplication) VALUES "
        "('00000', 'ROOF', 4);"
        "UPDATE TrussIDInfo SET DesignParameterID = 'ROOF' WHERE MemberTypeIDIndex = 2");
    JobItems& jobs = open(JobLevel::member);
    // Entering "A" picks the source, and "D" then names the new truss without changing that pick.
    // The records read afterwards must hold the set of 2A.
    jobs.enterMember("A");
    jobs.enterMember("D");
    jobs.create();
    EXPECT_EQ(records.parameters.MemberApplication, Application::roof);
}

TEST_F(JobsWindow, WhatExistsOrCannotNameAFileIsNotCreated) {
    JobItems& members = open(JobLevel::member);
    // Found as "B", because the keys are in capitals.
    members.enterMember("b");
    members.create();
    EXPECT_EQ(said(), wording(30012));
    // No such truss exists, so the text gets as far as the check of its characters, which refuses
    // the slash.
    members.enterMember("A/B");
    members.create();
    EXPECT_EQ(said(), "1. " + wording(30068) + "\r\n");

    open(JobLevel::area).create();
    EXPECT_EQ(said(), wording(30011));

    // Stored with a leading zero, as the window itself would not write it. Typing "5" must find it
    // and not create a second delivery 5.
    change("INSERT INTO ReleaseInfo VALUES ('00000', '05', 'From elsewhere')");
    JobItems& deliveries = open(JobLevel::release);
    for (const auto& [typed, existing] : {std::pair{" 01", "1"}, {"5", "05"}}) {
        deliveries.enterDelivery(typed);
        deliveries.enterMember("Z");
        deliveries.create();
        EXPECT_EQ(said(), wording(30008) + " " + existing + " " + wording(30009) + "\r\n" + wording(30010));
        // After the refusal the window has gone back to the current delivery, although another
        // number was typed.
        EXPECT_EQ(deliveries.inputs().ReleaseNumber, "2");
    }
    EXPECT_EQ(trusses(), "1A 2A 2B");
    EXPECT_EQ(records, before);
}

TEST_F(JobsWindow, AfterAFailureNothingCountsAsCreatedAndUserAndClientLearnWhy) {
    // The insert into this table fails in the middle of the creation; the list of trusses checked
    // below must show no trace of the new one.
    refuseRows("TrussIDInfo");
    JobItems& jobs = open(JobLevel::member);
    jobs.enterMember("C");
    jobs.create();

    const std::string told = said();
    EXPECT_TRUE(told.starts_with(wording(30512) + " \"C\".")) << told;
    EXPECT_NE(told.find("Unable to update 'TrussIDInfo' table in Project File."), Text::npos);
    // The client waits for the same words that the user was shown.
    EXPECT_EQ(services.messages.waiting().back().MessageString, told);
    EXPECT_EQ(trusses(), "1A 2A 2B");
    EXPECT_EQ(records, before);
    EXPECT_FALSE(jobs.outcome().gNewMemberCreated);
}

TEST_F(JobsWindow, ATrussToSaveIsOfferedAnIDThatTakesNobodysPlace) {
    // A and B hold trusses, so C is the first free letter. It also stands in for "b", which is
    // taken, for "A/B" with its slash, and for "TRUSS17", which has seven characters where six are
    // allowed.
    for (const auto& [own, proposed] :
         {std::pair{"", "C"}, {" f3 ", "F3"}, {"b", "C"}, {"A/B", "C"}, {"TRUSS17", "C"}}) {
        JobItems& jobs = openToSave(own);
        EXPECT_EQ(jobs.inputs().MemberTypeID, proposed);
        ASSERT_TRUE(jobs.choose());
        EXPECT_EQ(jobs.outcome().chosen->keys.MemberTypeID, proposed);
    }
    // The second has no input yet, and a window has just made the third.
    change("UPDATE TrussIDInfo SET ReferenceSpan = 0 WHERE MemberTypeIDIndex = 2");
    // Truss 2A without a span counts as empty, so its ID is offered before a new letter.
    EXPECT_EQ(openToSave().inputs().MemberTypeID, "A");
    // Index 3 is truss 2B, which is now free because it is among the trusses just made.
    job.TrussesMade = {3};
    EXPECT_EQ(openToSave("b").inputs().MemberTypeID, "B");

    // Fills the rest of the alphabet, so the proposal has to go on from Z to A2.
    for (char mark = 'C'; mark <= 'Z'; ++mark) {
        const MemberKeys keys{"00000", "2", unusedAreaName, {mark}};
        AddJobRecords(services, job, {.keys = keys, .source = 1}, {});
    }
    change("UPDATE TrussIDInfo SET ReferenceSpan = 100");
    // Without this the trusses added above could count as just made, and their IDs as free.
    job.TrussesMade.clear();
    EXPECT_EQ(openToSave().inputs().MemberTypeID, "A2");
    EXPECT_EQ(said(), "");
    EXPECT_EQ(records, before);
}

TEST_F(JobsWindow, ATrussToSaveKeepsItsQuantityUntilAnotherIsTyped) {
    JobItems& jobs = openToSave();
    // Truss 2A has a quantity of 4 in the file, yet the 12 of the truss to be saved stays.
    jobs.enterMember("A");
    jobs.enterMember("F3");
    EXPECT_EQ(jobs.inputs().Quantity, "12");
    // Nothing, no number, zero, a negative number, one more than the greatest quantity of 32767,
    // and a number far too large.
    for (const char* typed : {"", "many", "0", "-3", "32768", "1e999"}) {
        jobs.enterQuantity(typed);
        EXPECT_FALSE(jobs.choose());
        EXPECT_EQ(said(), wording(30071)) << typed;
    }
    jobs.enterQuantity("7");
    EXPECT_TRUE(jobs.choose());
    EXPECT_EQ(jobs.outcome().chosen->Quantity, 7);
}

TEST_F(JobsWindow, APersonIsAskedBeforeATrussIsReplaced) {
    JobItems& jobs = openToSave();
    jobs.enterMember("b");
    // No answer was prepared, so the question does not come back as Yes and nothing is chosen.
    EXPECT_FALSE(jobs.choose());
    EXPECT_EQ(host.asked.at(0).style & boxSecondIsDefault, boxSecondIsDefault);
    EXPECT_TRUE(said().starts_with("This delivery already has a truss B."));
    EXPECT_FALSE(jobs.outcome().chosen);

    host.answers = {answerYes};
    EXPECT_TRUE(jobs.choose());
    EXPECT_EQ(jobs.outcome().chosen->keys.MemberTypeID, "B");
    EXPECT_TRUE(jobs.outcome().chosen->replaces);

    // Gives the stored truss a small letter, as a file from elsewhere may have it. The typed "B"
    // must find it, and the outcome must carry the stored "b".
    change("UPDATE MasterIndex SET MemberTypeID = 'b' WHERE MemberTypeIDIndex = 3");
    JobItems& elsewhere = openToSave("B");
    elsewhere.enterMember("B");
    host.answers = {answerYes};
    EXPECT_TRUE(elsewhere.choose());
    EXPECT_EQ(elsewhere.outcome().chosen->keys.MemberTypeID, "b");
}

TEST_F(JobsWindow, OfAnOlderFileThePersonTellsWhichLoadGroupsGo) {
    // Groups 1 and 2 get an entry in ClientLoadGroups and group 3 gets none. The question must
    // list the first two and leave out "Mine".
    change(
        "INSERT INTO LoadGroupSummary (MemberTypeIDIndex, LoadGroup, LoadGroupComment) VALUES "
        "(3, 1, 'DEFAULT 1'), (3, 2, 'Screen'), (3, 3, 'Mine');"
        "INSERT INTO ClientLoadGroups VALUES (3, 1, 2), (3, 2, 2)");
    for (const auto& [answer, chosen, dropped] :
         {std::tuple{answerCancel, false, false}, {answerNo, true, false}, {answerYes, true, true}}) {
        JobItems& jobs = openToSave();
        jobs.enterMember("B");
        // The first answer allows the replacement, and the second decides about the groups.
        host.answers = {answerYes, answer};
        EXPECT_EQ(jobs.choose(), chosen);
        // After Cancel there is no chosen truss, and a default one stands in for it.
        EXPECT_EQ(jobs.outcome().chosen.value_or(ChosenTruss()).dropsUnknownGroups, dropped);
        EXPECT_NE(said().find("truss B:\r\n\r\n1. DEFAULT 1\r\n2. Screen\r\n\r\n"), Text::npos);
    }
}

TEST_F(JobsWindow, ALevelWithoutItsItemCanOnlyBeClosed) {
    // The first three lack a project or a delivery in the identity. Project 99999 has both but no
    // deliveries in the file, which shows only after the list is read. JobLevel{4} lies beyond the
    // last level.
    const std::tuple<const char*, const char*, JobLevel, int> cases[] = {
        {"", "1", JobLevel::release, 30032}, {"00000", "", JobLevel::area, 30035},
        {"", "1", JobLevel::member, 30038},  {"99999", "1", JobLevel::member, 30028},
        {"00000", "1", JobLevel{4}, 30041},
    };
    for (const auto& [project, delivery, level, text] : cases) {
        identity.ProjectNumber = project;
        identity.ReleaseNumber = delivery;
        JobItems& jobs = open({.level = level, .saves = TrussToSave{}});
        EXPECT_EQ(said(), wording(text));
        EXPECT_FALSE(jobs.isIn(JobsMode::create));
        // Refused because ready was not set, even though there is a truss to save.
        EXPECT_FALSE(jobs.choose());
    }
}

TEST_F(JobsWindow, AfterADeletionTheFirstItemLeftIsCurrentAndRead) {
    // The designed copies have a span of 100, so the spans 360 and 288 below prove that the input
    // was read and not the design.
    change(
        "INSERT INTO TrussIDInfo_Designed SELECT * FROM TrussIDInfo;"
        "UPDATE TrussIDInfo_Designed SET ReferenceSpan = 100");  // before they were changed
    open(JobLevel::member, JobsMode::remove).remove();
    EXPECT_EQ(trusses() + ", " + current(), "1A 2A, 2A 2 360");
    EXPECT_EQ(mainBox.ListCount(), 1);

    // Delivery 2 still holds 2A at this point. With the whole delivery gone, the first truss of
    // delivery 1 becomes current.
    open(JobLevel::release, JobsMode::remove).remove();
    EXPECT_EQ(trusses() + ", " + current(), "1A, 1A 1 288");
    EXPECT_EQ(engine.forms.gMDI.Caption, MemberTitleText(identity));
    EXPECT_TRUE(window->outcome().JobsChanged);
    EXPECT_EQ(said(), "");
}

TEST_F(JobsWindow, TheLastItemKeepsItsRowsAndItsOutputs) {
    const Path ofB = writtenOutput(OutputType::loadGroups, "B");
    const Path ofA = writtenOutput(OutputType::manufacturing, "A");
    // 2B may go because 2A remains, and its output goes with it. From here on 2A is the last truss
    // of its delivery.
    open(JobLevel::member, JobsMode::remove).remove();
    EXPECT_FALSE(FileExists(ofB));

    for (const auto& [level, item] : {std::pair{JobLevel::member, "Truss A"},
                                      {JobLevel::area, "Area ** UNUSED **"},
                                      {JobLevel::project, "Project 00000"}}) {
        open(level, JobsMode::remove).remove();
        EXPECT_EQ(said(), item + wording(30021));
    }
    // The refusal comes before any output is deleted, so the file of A is still there.
    EXPECT_TRUE(FileExists(ofA));
    EXPECT_EQ(trusses(), "1A 2A");
}

TEST_F(JobsWindow, ADeletedDeliveryTakesTheReportsOfAllItsTrussesAlong) {
    const Path ofA = writtenOutput(OutputType::loadGroups, "A");
    const Path ofB = writtenOutput(OutputType::loadGroups, "B");
    // The current truss is B, so the missing file of A shows that the outputs of the whole
    // delivery were deleted.
    open(JobLevel::release, JobsMode::remove).remove();
    EXPECT_EQ(trusses(), "1A");
    EXPECT_FALSE(FileExists(ofA) || FileExists(ofB));
}

TEST_F(JobsWindow, ATrussWhoseOutputsCannotBeDeletedStays) {
    // A plain file where the folder of the project belongs makes the deletion of the outputs fail.
    // The rows must then stay.
    writeFile(job.NetDrive.DefaultFilePath() / "00000", "in the place of the folder");
    open(JobLevel::member, JobsMode::remove).remove();
    EXPECT_EQ(said(), wording(29525));
    EXPECT_EQ(trusses(), "1A 2A 2B");
}

TEST_F(JobsWindow, ApplyStoresWhatWasEditedWhenTheUserConfirmsIt) {
    // Every truss starts with status 5, so a 4 afterwards shows which trusses a change has
    // reached.
    change("UPDATE MasterIndex SET MemberStatus = 5");
    const auto state = [&] {
        return stored("ProjectNumber || ':' || ReleaseDescription AS x FROM ReleaseInfo ORDER BY rowid") +
               " " + stored("MemberStatus AS x FROM MasterIndex ORDER BY rowid");
    };
    JobItems& jobs = open(JobLevel::project, JobsMode::modify);
    jobs.enterDelivery("1");
    jobs.apply();
    EXPECT_EQ(said(), wording(30501));

    jobs.enterDescription("Floor");
    host.answers = {answerCancel};
    jobs.apply();
    // Cancel has left both the description and the statuses as they were.
    EXPECT_EQ(state(), "00000:Delivery 1 00000:Roof 5 5 5");
    // No answer is left in the list, and the one the host then gives is not Cancel. The new
    // description reaches the truss of delivery 1 and not those of delivery 2.
    jobs.apply();
    EXPECT_EQ(state(), "00000:Floor 00000:Roof 4 5 5");

    EXPECT_FALSE(jobs.enterProjectNumber("12/345"));
    jobs.enterProjectNumber("12345");
    // Changed together with the project number to show that one confirmation stores both. The
    // number reaches both deliveries, hence status 4 for all three trusses.
    jobs.enterDescription("Loft");
    jobs.apply();
    EXPECT_EQ(state(), "12345:Loft 12345:Roof 4 4 4");
    // Takes the messages so far away, so that the next comparison sees only the last one.
    said();
    jobs.apply();
    EXPECT_EQ(said(), wording(30501));

    jobs.close();
    // Of the current records only the project number may differ, although delivery 1 was shown and
    // edited while 2B was current.
    before.identity.ProjectNumber = "12345";
    EXPECT_EQ(records, before);
}

TEST_F(JobsWindow, ADeliveryOfThePricingServerIsCreatedUnlessItExists) {
    JobItems& jobs = open(JobLevel::release);
    // A dismissed question, seven characters, a dot and at last a good ID. The first three each
    // bring their own message and another question.
    host.texts = {std::nullopt, "SEVENXX", "T.1", " t1 "};
    const std::string mark = jobs.AskMemberTypeID();
    EXPECT_EQ(said(), wording(30066) + "\n1. " + wording(30067) + "\r\n\n1. " + wording(30068) + "\r\n");

    // Delivery 1 exists, so it is shown with its own description and "Priced" is dropped.
    jobs.SelectServerDelivery("r1", "Priced", mark);
    EXPECT_EQ(jobs.inputs().ReleaseDescription, "Delivery 1");
    jobs.SelectServerDelivery("R12", "Priced", mark);
    // The "R" is gone from the number, and the ID that was typed as "t1" is stored in capitals.
    EXPECT_EQ(trusses(), "1A 2A 2B 12T1");
    EXPECT_EQ(jobs.deliveries(), (Texts{"1", "2", "12"}));
}

TEST_F(JobsWindow, ADuplicateNeedsANewPlainNumberAndTrussesToCopy) {
    change("INSERT INTO ReleaseInfo VALUES ('00000', '9', 'Empty')");
    Duplication copy(engine);
    copy.open();
    EXPECT_EQ(copy.members(), (Texts{"A", "B"}));
    const std::string noNumber = wording(20508) + wording(20509);
    // The order matters: " 03" creates delivery 3, so the "3" after it is refused as existing,
    // just as "01" is for delivery 1.
    for (const auto& [number, told] : {std::pair<Text, std::string>{"", noNumber},
                                       {"0", noNumber},
                                       {"3.0", noNumber},
                                       {"01", wording(20515)},
                                       {" 03", ""},
                                       {"3", wording(20515)}}) {
        copy.enterNewNumber(number);
        EXPECT_TRUE(copy.duplicate().empty());
        EXPECT_EQ(said(), told) << number;
    }
    // Delivery 9 has no trusses, so there is nothing to copy. Number 10 must not appear in the
    // list below.
    copy.chooseSource("9");
    copy.enterNewNumber("10");
    copy.duplicate();
    EXPECT_EQ(said(), "Project 00000 " + wording(20520) + " 9");
    EXPECT_EQ(trusses(), "1A 2A 2B 3A 3B");
    EXPECT_EQ(copy.deliveries(), (Texts{"1", "2", "3", "9"}));
    // Duplicating leaves the current truss as it was.
    EXPECT_EQ(records, before);
}

TEST_F(JobsWindow, ADeliveryThatWasNotCopiedIsNotListed) {
    // The copy fails at the row of the delivery itself, and the list must then show the two old
    // deliveries alone.
    refuseRows("ReleaseInfo");
    Duplication copy(engine);
    copy.open();
    copy.enterNewNumber("3");
    EXPECT_EQ(copy.duplicate().at(0), wording(20016));
    EXPECT_NE(said().find(wording(20600)), Text::npos);
    EXPECT_EQ(copy.deliveries(), (Texts{"1", "2"}));
}

}  // namespace
}  // namespace trelvapi
