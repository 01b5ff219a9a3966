#include "ProjectEdits.h"

#include "EditingTest.h"
#include "KindEdits.h"
#include "LoadEdits.h"
#include "Notes.h"
#include "ProductEdits.h"

namespace selvara {
namespace {

class CodeEdits : public EditingTest {
protected:
    CodeEdits() { edit(chooseBuildingCode, IBC2021); }
};

TEST_F(CodeEdits, OtherCountryMovesTheOccupancyAndKeepsTheLoads) {
    edit(enterAppLoad, AppLoad::live, "55");
    EXPECT_EQ(edit(chooseBuildingCode, NBC2015), "");
    saveAndReopen();
    EXPECT_EQ(buildingCodeChoices(member).Text, "2015 NBC LSD (Canada)");
    EXPECT_EQ(record().AppClassID, 119);
    EXPECT_EQ(record().AppLiveLoad, 55);
    EXPECT_EQ(record().Product, "210");
    EXPECT_FALSE(inputsOf(member).ResidentialKind);
    EXPECT_EQ(kindHeading(services.texts, Kind::beam, NBC2015), "Kestrum™ LVL Beam, Glulam Beam");
    EXPECT_EQ(vibrationNote(member), services.texts[2097]);
}

TEST_F(CodeEdits, DurationAndMissingLoadsAreThoseOfTheNewClass) {
    edit(chooseRoof);
    edit(enterConcentratedLoad, "");
    edit(chooseBuildingCode, NBC2010);
    EXPECT_EQ(record().AppMemUse, "Roof Joist");
    EXPECT_EQ(record().AppClassID, 122);
    EXPECT_EQ(record().AppLoadDur, 100);
    EXPECT_EQ(record().AppSafeLoad, 300);
}

TEST_F(CodeEdits, ProductThatTheCodeLacksGoesOnlyWithConsent) {
    platform::Database::open(services.application.Path(platform::Folder::commonData) / "Selvara.sys")
        .run({"DELETE FROM ProductList WHERE BuildingCode = 'NBC' AND Product = '210'"});
    host.answers = {platform::answerNo, platform::answerYes};
    EXPECT_EQ(edit(chooseBuildingCode, NBC2015), services.texts[2096]);
    EXPECT_EQ(CurrentDesignMethod(member), IBC2021);
    EXPECT_FALSE(member.input().HasChanged(true));

    edit(chooseBuildingCode, NBC2015);
    EXPECT_EQ(CurrentDesignMethod(member), NBC2015);
    EXPECT_EQ(record().Series + "|" + record().Product, "Vek-I|");
    EXPECT_EQ(record().Depth, 14);
}

TEST_F(CodeEdits, ResidentialJoistBecomesACommercialOneInCanada) {
    edit(chooseKind, Kind::residentialJoist);
    edit(pickSeries, std::vector{1});
    host.answers = {platform::answerYes};
    EXPECT_EQ(edit(chooseBuildingCode, NBC2015), services.texts[2096]);
    EXPECT_EQ(record().Series, "Vek-I");
    edit(chooseKind, Kind::residentialJoist);
    EXPECT_EQ(record().Series, "Vek-I");
}

TEST_F(CodeEdits, HeaderEditsLeaveTheStoredCommentsAlone) {
    member.input().ProjectDesc("Second phase");
    edit(enterDesigner, "A. Mason");
    edit(enterLocation, "Mill Street");
    EXPECT_EQ(edit(enterLocation, "90210"), "Input number is too large.");
    edit(enterComments, "Over the garage");
    edit(chooseBuildingCode, IBC2024);
    saveAndReopen();
    const ProjectHeader& header = *member.input().InputProject();
    EXPECT_EQ(header.ProjectDesc + "|" + header.Designer + "|" + header.Location + "|" + record().AppDesc,
              "Second phase|A. Mason|Mill Street|Over the garage");
}

}  // namespace
}  // namespace selvara
