#include "DocumentTest.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/PulledDrive.h"
#include "platform/testing/SmallDisk.h"

namespace selvara {
namespace {

using platform::Database;
using platform::errorOf;
using platform::Path;

using DocumentFile = DocumentTest;

TEST_F(DocumentFile, IsBroughtUpToDateOrRefused) {
    const Path other = host.folders / "Other.qzd";
    const std::string refusal =
        "The \"" + other.string() + "\" file version is not compatible with this version of Selvara™.";
    struct Case {
        const char* change;
        std::string refusal;
    };
    const Case cases[] = {
        {"ALTER TABLE Loads DROP COLUMN AddOrReplace", ""},
        {"DROP TABLE SystemVersion", ""},
        {"UPDATE SystemVersion SET Version = '7.1.0'", refusal},
        {"DROP TABLE Loads", refusal},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.change);
        document.DataSource({});
        platform::copyFile(templateFile, other);
        Database::open(other).run({c.change});
        host.asked = {{"", 0, ""}};
        document.DataSource(path);
        document.DataSource(other);
        EXPECT_EQ(document.DataSource(), c.refusal.empty() ? other : Path());
        EXPECT_EQ(host.asked.back().text, c.refusal);
    }
}

TEST_F(DocumentFile, ThatIsDamagedIsCalledSo) {
    const Path other = host.folders / "Damaged.qzd";
    platform::writeFile(other, platform::readFile(templateFile).substr(0, 3000));
    document.DataSource(other);
    EXPECT_EQ(host.asked.back().text,
              "The \"" + other.string() + "\" file is damaged and cannot be repaired.");
    EXPECT_EQ(document.DataSource(), Path());
}

TEST_F(DocumentFile, ThatIsNoDatabaseIsLeftAlone) {
    const Path other = host.folders / "Letter.qzd";
    const std::string ofEarlierVersion = std::string("\0\1\0\0Standard Jet DB\0\1", 21) + "...";
    for (const auto& [content, refusal] :
         {std::pair{std::string("Dear Sir"), " file is not a Selvara™ file."},
          {ofEarlierVersion, " file version is not compatible with this version of Selvara™."}}) {
        platform::writeFile(other, content);
        document.DataSource(other);
        EXPECT_EQ(host.asked.back().text, "The \"" + other.string() + '"' + refusal);
        EXPECT_EQ(platform::readFile(other), content);
    }
    EXPECT_EQ(errorOf([&] { document.DataSource("missing.qzd"); }), platform::errDatabaseNotFound);
    EXPECT_EQ(document.DataSource(), Path());
}

TEST_F(DocumentFile, ACopyTakesOverWhatIsNotSaved) {
    const Path copy = host.folders / "Copy.qzd";
    document.MarkID(1);
    input().Span[1] = 15;
    document.SaveAs(path);
    EXPECT_NE(errorOf([&] { document.SaveAs(host.folders / "missing" / "Copy.qzd"); }), 0);
    EXPECT_EQ(document.DataSource(), path);

    document.SaveAs(copy);
    EXPECT_EQ(document.DataSource(), copy);
    EXPECT_TRUE(document.HasChanged());
    document.save();
    EXPECT_EQ(rows("SELECT Span1 FROM Spans"), "20 ");
    EXPECT_EQ(platform::as<int>(Database::open(copy).read({"SELECT Span1 FROM Spans"})[0]), 15);

    std::filesystem::remove(copy);
    input().Span[1] = 16;
    EXPECT_NE(errorOf([&] { document.save(); }), 0);
    document.SaveAs(copy);
    document.save();
    EXPECT_EQ(platform::as<int>(Database::open(copy).read({"SELECT Span1 FROM Spans"})[0]), 16);
}

TEST_F(DocumentFile, ThatAnotherProgramReplacesCostsNoWork) {
    const Path fromAbove = host.folders / "Synchronised.qzd", kept = host.folders / "Kept.qzd";
    for (const char* change : {"", "UPDATE Spans SET Qty = 7", "UPDATE Project SET Designer = 'Bert'"}) {
        SCOPED_TRACE(change);
        platform::copyFile(templateFile, fromAbove);
        document.DataSource(path);
        document.MarkID(1);
        input().Span[1] = 15;
        addMember("B2");
        Database::open(fromAbove).run({change});
        std::filesystem::rename(fromAbove, path);
        const std::string told = platform::errorTextOf([&] { document.save(); });
        for (const char* part : {"was replaced", "\"Save As\" with another name"})
            EXPECT_NE(told.find(part), std::string::npos) << told;

        host.asked.clear();
        document.SaveAs(kept);
        EXPECT_EQ(host.asked.size(), *change ? 1 : 0);  // a colleague's work stays behind
        document.save();
        EXPECT_EQ(platform::as<int>(Database::open(kept).read(
                      {"SELECT count(*) FROM Spans WHERE Span1 = 15 OR Mark = 'B2'"})[0]),
                  2);
        document.DataSource({});
        platform::copyFile(templateFile, path);
    }
}

// With changes of two members, a new one and a new folder.
TEST_F(DocumentFile, OnADriveThatWasGoneCostsNoWork) {
    document.MarkID(1);
    addMember("B2");
    addMember("Unchanged");
    document.save();
    const auto changed = [](const Path& file) {
        return platform::as<int>(Database::open(file).read(
            {"SELECT count(*) FROM Spans WHERE Span1 = 15 OR Mark = 'B3' AND ProjID = 2"})[0]);
    };
    const Path away = host.folders / "away.qzd", kept = host.folders / "Kept.qzd";
    struct Return {
        const char* name;
        std::function<void()> happens;
    };
    const Return returns[] = {
        {"the same file", [] {}},
        {"another one for the system",
         [&] {
             std::filesystem::rename(path, away);
             std::filesystem::copy_file(away, path);
         }},
    };
    for (const Return& c : returns) {
        SCOPED_TRACE(c.name);
        document.DataSource(path);
        for (const std::int32_t id : {1, 2}) {
            document.MarkID(id);
            input().Span[1] = 15;
        }
        document.MarkID(3);
        document.ProjectID(document.AddProject("Roof"));
        addMember("B3");
        platform::pullDriveOf(path);
        std::filesystem::rename(path, away);
        EXPECT_EQ(errorOf([&] { document.save(); }), platform::errDisk);  // and not that it is damaged
        document.MarkID(3);
        const std::string unread = platform::errorTextOf([&] { document.MarkID(4); });
        EXPECT_NE(unread.find("This type cannot be opened. The file"), std::string::npos) << unread;
        EXPECT_EQ(errorOf([&] { document.SaveAs(kept); }), platform::errDatabaseNotFound);
        std::filesystem::rename(away, path);
        c.happens();
        const std::string told = platform::errorTextOf([&] { document.save(); });
        EXPECT_NE(told.find("\"Save As\" with another name"), std::string::npos) << told;
        {
            const platform::SmallDisk full(8192);
            EXPECT_EQ(errorOf([&] { document.SaveAs(kept); }), platform::errDisk);
        }
        EXPECT_FALSE(std::filesystem::exists(kept));
        EXPECT_EQ(document.DataSource(), path);

        document.SaveAs(kept);
        document.save();
        EXPECT_EQ(changed(kept), 3);
        EXPECT_EQ(changed(path), 0);
        document.DataSource({});
        std::filesystem::remove(kept);
    }
}

TEST_F(DocumentFile, OfAnotherWindowIsAnotherOne) {
    const Path second = host.folders / "Second.qzd";
    platform::copyFile(templateFile, second);
    document.MarkID(1);
    Database::open(second).run({"UPDATE Project SET BuildingCode = ?", {-NBC2010}});
    clsArdeno window(services, properties);
    window.DataSource(second);
    window.MarkID(1);
    EXPECT_TRUE(properties.LimitStatesMethod());
    document.MarkID(1);
    EXPECT_FALSE(properties.LimitStatesMethod());
    input().Span[1] = 11;
    window.InputData().InputDetail().Span[1] = 12;
    document.save();
    window.save();
    EXPECT_EQ(rows("SELECT Span1 FROM Spans"), "11 ");
    EXPECT_EQ(platform::as<int>(Database::open(second).read({"SELECT Span1 FROM Spans"})[0]), 12);
}

}  // namespace
}  // namespace selvara
