/*
 * Runs the shared services on installed database files which the tests alter through a TrussHost,
 * from texts, messages and lists to queries, defaults, error traps and key filters. The fixture
 * stores known rows before it opens the text database, so that the tests can count on their
 * numbers and types. Many results are read back from the messages that wait in the message
 * routine, where they gather because just one test attaches an output.
 */
#include "Services.h"

#include <gtest/gtest.h>

#include <regex>

#include "Defaults.h"
#include "ErrorTraps.h"
#include "InstalledFiles.h"
#include "KeyFilters.h"
#include "Lists.h"
#include "MessageLists.h"
#include "platform/testing/ErrorOf.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

using namespace platform;
using Texts = std::vector<std::string>;

// These are rows which the fixture stores, except 7: it is deleted and not stored again, so a
// lookup of it must fail.
constexpr TextId warning{1}, stop{2}, limit{3}, substituted{4}, retyped{6}, absent{7};

class ServicesTest : public testing::Test {
protected:
    // The codes 5, 2 and 9 are not sorted, which tells the order of the table from that of the
    // codes. The -1 under Default marks code 2 as the default.
    ServicesTest() {
        host.change(textFile, R"(
            DELETE FROM General_Strings WHERE ID <= 7;
            INSERT INTO General_Strings (ID, Type, [Ignore], English, [Zanth-BeamID], API_Substitute) VALUES
                (1, 2, 0, 'Warning', NULL, NULL), (2, 3, 0, 'Stop', 0, 0), (3, 0, -1, '3.25', NULL, NULL),
                (4, 4, -1, 'Remark', NULL, 5), (5, 2, -1, 'Substitute', NULL, 1), (6, 2, 0, '', 4, NULL);
            CREATE TABLE SizesForCBO (DIndex LONG, [Default] BIT, English TEXT);
            INSERT INTO SizesForCBO VALUES (5, 0, '1 in|25 mm'), (2, -1, '2 in|51 mm'), (9, 0, 'Other');
            CREATE TABLE EmptyForCBO (DIndex LONG, [Default] BIT, English TEXT);)");
        OpenTextDatabase(services);
    }

    // Something must have been reported before, as the last message is taken without asking
    // whether there is one.
    const mirevo::Message& lastMessage() const { return services.messages.waiting().back(); }
    Texts reported() const {
        Texts all;
        for (const auto& message : services.messages.waiting()) all.push_back(message.MessageString);
        return all;
    }

    // The order of these members matters: services is made from host, and texts refers into
    // services.
    TrussHost host;
    Services services{host};
    TextDatabase& texts = services.texts;
    quenmar::cListBox list;
};

// Works without the fixture, on the installed texts as they are, and looks up each number that the
// sources write in braces after a TextId.
TEST(InstalledTexts, HoldEveryTextThatTheEngineNames) {
    TrussHost host;
    Services services(host);
    OpenTextDatabase(services);
    const std::regex named(R"(\w+\{(\d+)\})");
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(ENGINE_SOURCES)) {
        const std::string name = file.path().filename();
        // Tests are passed over because they may name a text that is missing, as absent{7} does
        // above.
        if (!name.ends_with(".h") && (!name.ends_with(".cpp") || name.ends_with("_test.cpp"))) continue;
        const std::string code = readFile(file.path());
        for (auto from = code.find("TextId"); from != Text::npos; from = code.find("TextId", from + 1)) {
            // The piece ends at the next semicolon or parenthesis, so "TextId a{1}, b{2};" yields
            // both 1 and 2. Where neither follows, the length is larger than the rest, and
            // substr() stops at the end of the code.
            const std::string statement = code.substr(from, code.find_first_of(";()", from) - from);
            for (std::sregex_iterator id(statement.begin(), statement.end(), named), end; id != end; ++id) {
                EXPECT_TRUE(services.texts.has(TextId{std::stoi(id->str(1))})) << id->str() << " in " << file;
                ++count;
            }
        }
    }
    // Without this the test would also pass if the search matched nothing at all.
    EXPECT_GT(count, 0);
}

TEST_F(ServicesTest, ALiteralMessageTakesItsTypeFromTheIcon) {
    struct Case {
        int style, type;
        bool ignore;
    };
    // The buttons do not count: a critical box with yes and no still gives type 3.
    const Case cases[] = {
        {boxCritical, 3, false},    {boxCritical | boxYesNo, 3, false},
        {boxExclamation, 2, false}, {boxInformation, 0, true},
        {boxQuestion, 0, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.style);
        services.messages.ReportMessage("Problems", c.style, {.messageID = 8});
        EXPECT_EQ(lastMessage().ErrorType, c.type);
        EXPECT_EQ(lastMessage().Ignore, c.ignore);
        // The number 8 is not filed with plain words; the next test files it with texts from the
        // database.
        EXPECT_EQ(lastMessage().MessageID, 0);
        EXPECT_EQ(lastMessage().MessageLocationOnOutput, mirevo::MO_DesignControls);
    }
}

TEST_F(ServicesTest, AMessageHasTheKindOfItsOwnTextsAlone) {
    // Stop has type 3 and Warning type 2, so the sum stays at 3 though Warning comes later, and
    // the information icon does not lower it to 0.
    const MessageText prompt = texts.sGetmessage(stop) + texts.sGetmessage(warning);
    texts.sGetmessage(retyped);  // looked up, and not used
    services.messages.ReportMessage(prompt, boxInformation, {.messageID = 8});
    EXPECT_EQ(lastMessage().MessageString, "StopWarning");
    EXPECT_EQ(lastMessage().ErrorType, 3);
    EXPECT_FALSE(lastMessage().Ignore);
    // The number that was passed goes before the text's own, which would be 2.
    EXPECT_EQ(lastMessage().MessageID, 8);

    // The text looked up here has type 4, but the plain message after it gets 3: a lookup leaves
    // no trace in the next message.
    texts.sGetmessage(retyped);
    services.messages.ReportMessage("Problems");
    EXPECT_EQ(lastMessage().ErrorType, 3);
    // The stored Type 2 of text 6 does not come out, as its [Zanth-BeamID] is 4; the 0 which text
    // 2 has there leaves its Type 3 alone.
    EXPECT_EQ(texts.sGetmessage(retyped).kind->ErrorType, 4);
}

// Text 4 returns its own words and files text 5 with 4 as its source. Text 5 names a substitute
// too, text 1, but that is not filed. Though text 5 is stored with Ignore -1, it is filed as one
// that the user must see.
TEST_F(ServicesTest, ASubstituteIsFiledWheneverItsTextIsLookedUp) {
    EXPECT_EQ(texts.sGetmessage(substituted).words, "Remark");
    EXPECT_EQ(reported(), Texts{"Substitute"});
    EXPECT_EQ(lastMessage().MessageID, 5);
    EXPECT_EQ(lastMessage().MessageSourceID, 4);
    EXPECT_FALSE(lastMessage().Ignore);
}

TEST_F(ServicesTest, MessagesWaitForTheFirstOutput) {
    // The services start in API mode, so no sentence about the program shutting down is added, and
    // the words can be compared whole.
    ShutDown(services, "Early");
    EXPECT_TRUE(services.flags.ShuttingDown);
    const auto first = std::make_shared<mirevo::Output>(), second = std::make_shared<mirevo::Output>();
    services.messages.attach(first);
    services.messages.ReportMessage("Late");
    services.messages.attach(second);
    ASSERT_EQ(first->Messages_Count(), 2);
    EXPECT_EQ(first->GetMessageByIndex(1)->MessageString, "Early");
    // The waiting message went to the first output together with the late one, and is not handed
    // out again.
    EXPECT_EQ(second->Messages_Count(), 0);
}

TEST_F(ServicesTest, WhatIsMissingIsNamedAndNoLimitReadsAsZero) {
    EXPECT_EQ(texts.number(limit), 3.25);
    EXPECT_EQ(errorTextOf([&] { texts.number(absent); }), "5: Text not found: 7");
    EXPECT_EQ(errorOf([&] { texts.number(warning); }), errTypeMismatch);

    EXPECT_EQ(texts.sGetmessage(absent).words, "");
    EXPECT_EQ(texts.sGetTableText("SizesForCBO", 9), "Other");
    EXPECT_EQ(texts.sGetTableText("SizesForCBO", 1), "");
    // The whole string is taken as the name of one table, which does not exist, and not as a
    // second statement.
    EXPECT_EQ(texts.sGetTableText("SizesForCBO; DROP TABLE x", 9), "");
    // Once the file is closed, even text 1, which it holds, is reported as not found.
    texts.CloseTextDB();
    EXPECT_EQ(texts.caption(warning), "");
    // Text 7 was asked for twice but is listed once: the lookup that throws does not report as
    // well.
    EXPECT_EQ(reported(),
              (Texts{"Text not found: 7", "Text not found in its table. SizesForCBO 1",
                     "TEXT_QW.MDB has no table 'SizesForCBO; DROP TABLE x'.", "Text not found: 1"}));
}

TEST_F(ServicesTest, AListIsFilledInTheTablesOrderAndSelectsByCode) {
    // Code 9 is in the table and gets selected, -1 selects the default, code 2, and 7 is not
    // there, so the first row, code 5, is selected.
    for (const auto& [selection, code] : {std::pair{9, 9}, {-1, 2}, {7, 5}}) {
        FillListFromTable(services, list, selection, "SizesForCBO");
        // Three rows after each round show that filling replaces the old entries.
        EXPECT_EQ(list.ListCount(), 3);
        EXPECT_EQ(ListItemData(list), code);
    }
    // The empty table is reported and leaves the earlier rows in the list. Of "1 in|25 mm" the
    // second field is then kept; "Other" has no bar, so it stays whole and is reported.
    FillListFromTable(services, list, -1, "EmptyForCBO");
    KeepListField(services, list, 2);
    EXPECT_EQ((Texts{list.List(0), list.List(1), list.List(2)}), (Texts{"25 mm", "51 mm", "Other"}));
    EXPECT_EQ(reported(),
              (Texts{"Empty list table: EmptyForCBO", "List entry has no text for this unit system."}));

    ErrorLines errors;
    AddErrorLineIfChanged(texts, 5, list, warning, errors);
    list.ListIndex(-1);
    AddErrorLineIfChanged(texts, 5, list, stop, errors);
    EXPECT_EQ(errors.text.words, "1. Stop\r\n");
}

TEST_F(ServicesTest, TheDefaultOfATableIsFoundOrReported) {
    EXPECT_EQ(DefaultListIndex(services, "SizesForCBO"), 2);
    EXPECT_EQ(DefaultListIndex(services, "SizesForCBO", "DIndex", 9), 9);
    EXPECT_EQ(DefaultListIndex(services, "SizesForCBO", "DIndex", 4), noItem);
    EXPECT_EQ(reported(), Texts{"No matching SizesForCBO record for  4"});

    EXPECT_EQ(LookupListValue(services, "SizesForCBO", 9), "Other");
    EXPECT_EQ(ListIndexFromText(services, "SizesForCBO", "other"), 9);
    // The quotation mark belongs to the text that is sought. If it could end a string in the
    // statement, the OR might match some row.
    EXPECT_FALSE(ListIndexFromText(services, "SizesForCBO", "\" OR 1"));
    EXPECT_EQ(reported().back(), "No matching SizesForCBO record for  \" OR 1");
}

TEST_F(ServicesTest, QueriesTakeTheirParametersByName) {
    const StoredQuery query{"qryJoin", "Enter Left|Enter Right", "SELECT ?1 || ?2"};
    const QueryDatabase database(texts.TextDB().file(), {query});
    // The pairs stand in the opposite order and one differs in letter case, yet Left is bound
    // first. The apostrophe and the question mark come back unchanged, as they are bound values
    // and no part of the statement.
    const QueryParameters swapped = {{"enter right", "b'?"}, {"Enter Left", "a"}};
    EXPECT_EQ(textOf(database.read("QRYJOIN", swapped)[0]), "ab'?");
    // Only "Enter Left" is handed over here, so the error has to name the other one.
    EXPECT_EQ(errorTextOf([&] { database.read("qryJoin", {swapped[1]}); }),
              "3075: The query 'qryJoin' needs the parameter 'Enter Right'.");
    EXPECT_EQ(errorTextOf([&] { database.read("qryChordLabels"); }),
              "3075: TEXT_QW.MDB has no query 'qryChordLabels'.");
}

TEST_F(ServicesTest, AnInstalledFileIsReadAsItIsNow) {
    // Both files have a table of the same name, so rows kept for one would be noticed if they
    // turned up for the other.
    host.change(unitsFile, "CREATE TABLE Pins (Pin TEXT); INSERT INTO Pins VALUES ('of units')");
    host.change(patternsFile, "CREATE TABLE Pins (Pin TEXT); INSERT INTO Pins VALUES ('of patterns')");
    host.change(unitsFile, "INSERT INTO StoredQuery VALUES ('qryPins', '', 'SELECT Pin FROM Pins')");
    const QueryDatabase &units = services.installed[unitsFile], &patterns = services.installed[patternsFile];
    const auto expectPin = [&](const char* pin) {
        // The second round can be answered from kept rows, and has to agree with the first.
        for (int reading = 1; reading <= 2; ++reading) {
            EXPECT_EQ(units.readTable("Pins").rest(), Grid{{pin}});
            EXPECT_EQ(units.read("qryPins").rest(), Grid{{pin}});
            EXPECT_EQ(patterns.readTable("Pins").rest(), Grid{{"of patterns"}});
        }
    };
    expectPin("of units");
    host.change(unitsFile, "UPDATE Pins SET Pin = 'changed'");
    expectPin("changed");

    Database writer = Database::open(host.installedFile(unitsFile));
    writer.begin();
    writer.run({"UPDATE Pins SET Pin = 'undone'"});
    expectPin("undone");
    writer.rollBack();
    expectPin("changed");
    writer.close();
    {
        // For as long as this lives the units file is not checked, so "later" is found only after
        // the block.
        const OneLook forOneTruss(units);
        host.change(unitsFile, "UPDATE Pins SET Pin = 'later'");
        expectPin("changed");
    }
    expectPin("later");

    const Path update = host.folders / "update";
    std::filesystem::copy_file(host.installedFile(unitsFile), update);
    Database::open(update).run({"UPDATE Pins SET Pin = 'replaced'"});
    // The path now leads to another file, so the reader has to open it again and not go on with
    // the one it holds.
    std::filesystem::rename(update, host.installedFile(unitsFile));
    expectPin("replaced");
    // Changing the statement of a query must take effect as well, which needs the queries read
    // anew and not just the rows.
    host.change(unitsFile, "UPDATE StoredQuery SET Sql = 'SELECT 7' WHERE Name = 'qryPins'");
    EXPECT_EQ(units.read("qryPins").rest(), Grid{{7}});

    // Kept rows do not hide that the file is gone. The failed reading does no lasting harm: with
    // the file back, the same object reads on.
    std::filesystem::rename(host.installedFile(unitsFile), update);
    EXPECT_EQ(errorOf([&] { units.readTable("Pins"); }), errDatabaseNotFound);
    std::filesystem::rename(update, host.installedFile(unitsFile));
    EXPECT_EQ(units.readTable("Pins").rest(), Grid{{"replaced"}});
}

TEST_F(ServicesTest, DefaultsAreChangedOnlyByWhoOpensThemToStore) {
    const auto store = [&](DefaultsUse use) {
        OpenDefaultsDB(services, use).file().run({"UPDATE DefaultPath SET DefaultPath = 'Jobs'"});
    };
    // Which error it is does not matter here, only that the change is refused.
    EXPECT_NE(errorOf([&] { store(DefaultsUse::read); }), 0);
    store(DefaultsUse::store);
    EXPECT_EQ(ReadQueryFields(services, "qryDefaultPath", {"DefaultPath"}), Values{"Jobs"});

    std::filesystem::remove(host.installedFile(defaultsFile));
    EXPECT_TRUE(
        errorTextOf([&] { OpenDefaultsDB(services); }).starts_with("3024: Unable to open the Defaults"));
}

TEST_F(ServicesTest, DefaultsThatAreInstalledReadOnlyAreStoredInTheUsersCopy) {
    const auto defaultPath = [&] { return ReadQueryFields(services, "qryDefaultPath", {"DefaultPath"}); };
    const auto store = [&] {
        OpenDefaultsDB(services, DefaultsUse::store)
            .file()
            .run({"UPDATE DefaultPath SET DefaultPath = 'Jobs'"});
    };
    const auto installed = defaultPath();
    // The installed file can now be read but not written, so storing has to turn to a copy.
    std::filesystem::permissions(host.installedFile(defaultsFile), std::filesystem::perms::owner_read);

    // Sends the copy to a folder of the test host instead of the real user's data.
    setenv("XDG_DATA_HOME", host.folder(Folder::documents).c_str(), 1);
    store();
    EXPECT_EQ(defaultPath(), Values{"Jobs"});

    // Nothing can be created below a device, so storing fails, while reading falls back to the
    // installed file. Its old value shows that the first store did not touch it.
    setenv("XDG_DATA_HOME", "/dev/null", 1);  // where no copy can be made
    EXPECT_EQ(errorOf(store), errPermissionDenied);
    EXPECT_EQ(defaultPath(), installed);
    // The environment belongs to the whole process and would reach the tests that follow.
    unsetenv("XDG_DATA_HOME");
}

TEST_F(ServicesTest, AnUnexpectedErrorIsReportedOnceUnlessTrapsAreOff) {
    const auto fail = [](Services& services) {
        // The error passes two traps, and the outer one must not report it a second time.
        trapped(services, [&] { trapped(services, [] { throw Error(errIndex, "No such node."); }); });
    };
    EXPECT_EQ(errorTextOf([&] { fail(services); }), "-2147151504: The truss engine stopped the design.");
    ASSERT_EQ(reported().size(), 1u);
    EXPECT_NE(lastMessage().MessageString.find(":\r\nNo such node.\r\n\r\n"), Text::npos);
    EXPECT_EQ(lastMessage().ErrorType, 3);

    host.arguments = "-notrp";
    // The command line is read when the services are made, so the switch needs a second set of
    // them. There the error comes through with its own number.
    Services developers(host);
    EXPECT_EQ(errorOf([&] { fail(developers); }), errIndex);
}

TEST_F(ServicesTest, AFindingBecomesOneLineOfItsList) {
    quenmar::cfrmDesign form;
    Findings found;
    const MessageLists lists{found, form.lstOverLoaded};
    const std::string longText = std::string(150, 'a') + " " + std::string(150, 'b');
    texts.sGetmessage(stop);  // looked up, and not used
    // Blanks and commas at both ends are cut off, and the kind survives that. In the next call
    // nothing is left of " , ", so no entry is made.
    AddToMessageList(services, lists, MessageList::warnings, " " + texts.sGetmessage(warning) + ", ");
    AddToMessageList(services, lists, MessageList::cautions, " , ");
    AddToMessageList(services, lists, MessageList::overloaded, longText);
    EXPECT_EQ(wordsOf(found.warnings), std::vector<std::string>{"Warning"});
    EXPECT_EQ(found.warnings[0].kind.value().ErrorType, 2);
    EXPECT_TRUE(found.cautions.empty());
    // All 301 characters stay in one entry.
    EXPECT_EQ(form.lstOverLoaded.List(0), longText);
    // There is no list 9, and the text is refused with an error instead of being dropped.
    EXPECT_EQ(errorOf([&] { AddToMessageList(services, lists, MessageList{9}, "Lost"); }), errEngine);
}

TEST_F(ServicesTest, KeyFiltersPassWhatANumberNeeds) {
    std::string projectNumber;
    // The minus is in the first list and passes; the quotation mark and the dot are in the second
    // and are held back. Backspace passes without being in either.
    for (const char key : Text("7A-\".\bM', /"))
        if (NumericKeyFilter(services, key, "-_", "\".")) projectNumber += key;
    EXPECT_EQ(projectNumber, "7-\b");
}

TEST_F(ServicesTest, SignsAreNotTypedTwice) {
    // Collects the keys that the filter lets through for a given text; x is no sign and passes in
    // each case below.
    const auto passing = [&](Text text, bool allSelected) {
        std::string keys;
        for (const char key : Text(".-,x"))
            if (SignKeyFilter(services, key, text, allSelected)) keys += key;
        return keys;
    };
    EXPECT_EQ(passing("12.5", false), "-,x");
    // A comma is refused right after another one, as here, but "1,2" below takes it.
    EXPECT_EQ(passing("-1,", false), ".x");
    EXPECT_EQ(passing("1,2", false), ".-,x");
    // With everything selected the key replaces the text, so the signs in it do not count.
    EXPECT_EQ(passing("-1.5,", true), ".-,x");
}

TEST_F(ServicesTest, TextsKeepToTheirLength) {
    EXPECT_FALSE(KeyLengthLimit(services, '7', "1234", 5));
    // True means that the key is held back: a fifth character fits, a sixth does not, and
    // backspace is let through at the limit.
    EXPECT_TRUE(KeyLengthLimit(services, '7', "12345", 5));
    EXPECT_FALSE(KeyLengthLimit(services, '\b', "12345", 5));
    EXPECT_EQ(LimitTextLength("  abcdefg", 5), "abcde");
    // Blanks in front do not count towards the five. This text fits and stays as it is, blanks
    // included, while the one above loses them and is cut.
    EXPECT_EQ(LimitTextLength("  abcde", 5), "  abcde");
}

}  // namespace
}  // namespace trelvapi
