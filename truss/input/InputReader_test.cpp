/*
 * Tests the path from the forms to the records, together with the helpers it relies on for header,
 * ends, slopes, clips and loads. The usual round is to change the records, fill the forms from
 * them and read the forms back, which enter() does in one call; fillForms() and readForms() split
 * it where a test types into a control in between. Expected values come from hand sums on the
 * sample truss, with a span of 288, end depths of 16 and supports 3.5 wide. Messages wait in the
 * services until takeMessages() collects them, so a test can look at their type first.
 */
#include "InputReader.h"

#include <gtest/gtest.h>

#include <cmath>

#include "ChordSlopes.h"
#include "EndInputs.h"
#include "GeneralForm.h"
#include "HeaderBoxes.h"
#include "HeaderLists.h"
#include "InvalidateDesign.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/properties/PropertyDatabase.h"
#include "truss/testing/EnteredTruss.h"

namespace trelvapi {
namespace {

// The references are short names for parts of the records and forms. They stay valid when records
// is assigned as a whole, as the round trip test does.
struct InputReader : testing::Test, EnteredTruss {
    TrussInput& input = records.input;
    ChordGeometry& chords = records.chords;
    quenmar::cMDI& header = forms.gMDI;
    quenmar::cfrmGeneral& general = forms.gfrmGeneral;

    // Gives the job a second truss by its index row alone, which is enough for the matching list
    // to offer it.
    void addTruss(const std::string& mark) {
        job.JobDB.file().run(
            {"INSERT INTO MasterIndex (ProjectNumber, ReleaseNumber, AreaName, MemberTypeID, MemberStatus) "
             "VALUES ('00000', '1', '** UNUSED **', ?, 5)",
             {mark}});
    }
    // Angles are in radians, so the tangent times 12 is the rise per foot. The values run left
    // top, left bottom, right top, right bottom.
    void expectRisesPerFoot(const BySegment<double>& angles, const BySegment<double>& rises) {
        for (const Segment segment : allSegments) {
            EXPECT_NEAR(std::tan(angles[segment]) * 12, rises[segment], 1e-6) << numberOf(segment);
        }
    }
};

// The chord ends stored in the job files serve as the answer for those the read computes.
TEST(InputOfFixtures, GivesTheSpansAndChordEndsThatTheirJobFilesHold) {
    for (const auto& [fixture, span] : {std::pair{Fixture::sample, 288}, {Fixture::trussA, 281}}) {
        EnteredTruss truss(fixture);
        TrussInput& input = truss.records.input;
        const TrussInput stored = input;
        // Wiped in the records but kept in stored, so the comparison cannot pass on values that
        // were merely left standing.
        for (const End end : bothEnds) input[end].TopChordEnd = input[end].BottomChordEnd = 0;
        EXPECT_EQ(truss.enter(), "");
        EXPECT_EQ(truss.takeMessages(), "");
        EXPECT_EQ(input.ClearSpan, span);
        EXPECT_EQ(truss.records.chords.DesignSpan, span);
        EXPECT_EQ(chordExtent(input, LoadedChord::top), chordExtent(stored, LoadedChord::top));
        EXPECT_EQ(chordExtent(input, LoadedChord::bottom), chordExtent(stored, LoadedChord::bottom));
    }
}

// A sound pitched truss, with values that the forms show exactly.
void moveEveryFieldOffItsDefault(TrussInput& input) {
    // The values must survive being shown as text and read back, so lengths are fractions such as
    // 1/8 and 1/16, which three or four decimals hold in full.
    input.Quantity = 12;
    input.ApplicationOCSpacing = 19.2;
    input.DirectCeiling = input.SymmetricalLayouts = input.RestrictToUniformLayout = true;
    input.PaintedTrussEnd = 2;
    input.Series = 2;
    input.ChordIndex = {31, 32};
    input.Profile = TrussProfile::pitched;
    input.BearingLocation = BearingChords::topBottom;
    input.ReferenceSpan = 400.125;
    input.BottomChordSlopeInput = {0.125, 0};
    input.RidgeLocation = 150.0625;
    input.RidgeDepth = 48.5;
    input.RidgeConnectorName = "Plate";
    input.RidgeConnectorID = 2;
    input.SpliceTensionConnector = input.FixedPin = true;
    input.FixedPinTol = 0.5;
    input.FixedPinDistanceFromGridInInches = 99;
    input.Matching = MatchingMode::camber;
    // Names a truss that must be in the job's index, so the test adds it before the forms are
    // filled.
    input.MatchToTypeID = "C";
    input.Camber = CamberMode::percent;
    input.CamberAmount = 75;

    for (const End which : bothEnds) {
        const bool left = which == End::left;
        // n is 1 at the left and 2 at the right. Nearly all values differ between the ends, so a
        // mix-up of the two shows in the comparison.
        const double n = numberOf(which);
        TrussEndInput& end = input[which];
        end.IsTopChordBearing = left;
        end.EndConfiguration = left ? SupportGroup::masonry : SupportGroup::cantilever;
        end.ReinforcementIndex = left ? 11 : 0;
        end.ClipIDIndex = left ? 201 : 211;
        end.TrussDepth = 20.125 + n;
        end.ReferenceLabel = left ? "A.1" : "07";
        end.OffsetDistance = 1.375 - n;
        end.OffsetLocationIndex = left ? SupportFace::centreLine : SupportFace::outside;
        end.SupportMaterialIndex = left ? 2 : 4;
        end.IsSupportSteel = !left;
        end.SupportWidth = 4.5 + n;
        // The size as text must agree with SupportWidth above: 4.5 + 1 = 5.5 and 4.5 + 2 = 6.5.
        end.UsersSupportSize = left ? "5.500\"" : "6.500\"";
        end.SkewAngle = n / 10;
        end.TopChordAdjustment = 8.25 + n;
        end.BtmChordAdjustment = 6.75 + n;
        end.TopMinimumCutoff = 1.5 + n;
        end.TopMaximumCutoff = 30.5 + n;
        end.BtmMinimumCutoff = 0.5 + n;
        end.BtmMaximumCutoff = 40.5 + n;
        end.MinimumFirstWeb = left ? 14.375 : 32.5;
        end.IsMinimumFirstWebAngle = !left;
        end.IsTopChordMinimum = left;
        end.IsBtmChordMinimum = !left;
        end.PreservativeTreatment = end.MinimumPinBearing = true;
        end.CantileverVerticalWebs = {left, !left};
        end.DetailResourceID = 4 + numberOf(which);
        end.ReinforceLoads = {100 * n, 200 * n, n, 2 * n};
    }
}

// Sends a changed truss through the job file and then through the forms, and compares the whole
// record, so a field that is lost on either way fails the test. Fields that are computed or looked
// up are brought into the expected record first.
TEST_F(InputReader, ATrussWithEveryFieldOffItsDefaultComesBackFromTheFormsAndTheJobFile) {
    ASSERT_EQ(enter(), "");  // the forms now hold another truss
    // Two trusses are added so that the list has more than the one to be matched.
    addTruss("B");
    addTruss("C");
    records.parameters.MemberApplication = Application::roof;
    // The application is saved apart from the truss input; the roof is needed below for the
    // unbalanced load of 50.
    SaveDesignParameters(services, job, parameterSetOf(records), records.parameters, Copy::input);
    options.FixedLayoutRequested = true;
    moveEveryFieldOffItsDefault(input);
    // A copy of what was entered, taken before the records are emptied.
    TrussInput entered = input;
    ASSERT_TRUE(SaveTrussInput(services, job, records));

    // Empties the records, so what comes back can only stem from the job file and the forms.
    records = {};
    readFixtureTruss(services, job, PropertyDB, records);
    ASSERT_EQ(enter(), "");
    EXPECT_EQ(takeMessages(), "");

    // These values follow from the entries, and from the property data.
    EXPECT_NEAR(input.ClearSpan, 400.125 + (0.375 - 2.75) / std::cos(0.1) + (-0.625 - 6.5) / std::cos(0.2),
                1e-9);
    // The left support is 5.5 wide and measured from its centre line, so 2.75 goes off the offset
    // of 0.375, and the skew of 0.1 stretches the result: -2.375 / cos 0.1 = -2.3869. The pin then
    // stands at 147.6756. At the right the whole width of 6.5 counts, as the reference is the
    // outside face, which leaves a clear span of about 390.468.
    EXPECT_NEAR(input.FixedPinLocation, 150.0625 + (0.375 - 2.75) / std::cos(0.1), 1e-9);
    EXPECT_NEAR(input.BottomChordSlopeInput[End::left], 0.125, 1e-15);
    EXPECT_EQ(input.SeriesText, "Vek-N");
    for (const auto derived :
         {&TrussInput::ClearSpan, &TrussInput::RidgeDistance, &TrussInput::FixedPinLocation}) {
        // The computed distances were checked above or depend on those, so they are copied and do
        // not disturb the comparison of the rest.
        entered.*derived = input.*derived;
    }
    for (const End end : bothEnds) {
        entered[end].TopChordEnd = input[end].TopChordEnd;
        entered[end].BottomChordEnd = input[end].BottomChordEnd;
        // Compared end by end first, because a failure here names the end, while the comparison of
        // the whole record does not.
        EXPECT_EQ(input[end], entered[end]) << numberOf(end);
    }
    // The slope passes through text and was compared with a tolerance above, so the exact
    // comparison takes the value that was read.
    entered.BottomChordSlopeInput = input.BottomChordSlopeInput;
    entered.BearingClipRecords = input.BearingClipRecords;
    entered.ClipDesignRecords = input.ClipDesignRecords;
    entered.SeriesText = "Vek-N";
    ReadCodeAndSeriesIDs(PropertyDB, records.project, entered);
    // Percent camber sets no special factors, so the dead load factor is 1. The pin factor is 1 as
    // well, because no pin was asked for by the user.
    entered.FixedPinFactor = entered.CamberDeadLoadFactor = 1;
    entered.UnbalancedLoadPercent = 50;
    EXPECT_EQ(input, entered);
}

// 16.001 in is 406.4254 mm and is shown as 406.43, so the depth comes back as 406.43 / 25.4. The
// error stays below half of the last digit, 0.005 mm.
TEST_F(InputReader, MetricFormsChangeALengthByHalfALastDigitAtMost) {
    units.ActiveUOM.Length.Index = lengthMillimetres;
    units.ActiveUOM.AreaLoad.Index = 4;
    units.ListUnitSystem = metricLists;
    input.LeftEnd.TrussDepth = input.RightEnd.TrussDepth = 16.001;
    EXPECT_EQ(enter(), "");
    EXPECT_EQ(general.cboSupportWidth[1].Text(), "88.90mm");
    EXPECT_EQ(general.cboSupportWidth[1].List(1), "140mm");
    EXPECT_NEAR(input.LeftEnd.TrussDepth, 406.43 / 25.4, 1e-9);
    // The span goes through the metric forms unharmed, because its metric value, 7315.2, needs a
    // single decimal.
    EXPECT_NEAR(input.ClearSpan, 288, 1e-9);
}

// Slope and camber have to come through repeated rounds unchanged, with control events switched on
// as they are when a user works.
TEST_F(InputReader, FillingTheHeaderAgainAndAgainKeepsSlopeAndCamber) {
    input.BottomChordSlopeInput = {0.25, 0};
    input.Camber = CamberMode::amount;
    input.CamberAmount = 0.5;
    records.parameters.MemberApplication = Application::snowRoof;
    services.flags.ControlEventsOn = true;
    for (int fill = 0; fill < 3; ++fill) EXPECT_EQ(enter(), "");
    // The slope of 0.25 is shown as the rise over 12, which is 3.
    EXPECT_EQ(header.txtLeftBottomChordSlope.Text(), "3.0/12");
    EXPECT_NEAR(input.BottomChordSlopeInput[End::left], 0.25, 1e-12);
    EXPECT_EQ(input.Camber, CamberMode::amount);
    EXPECT_EQ(input.CamberAmount, 0.5);
    // Filling must leave the flag as it found it, or later changes by the user would go unnoticed.
    EXPECT_TRUE(services.flags.ControlEventsOn);
}

// The profile decides which slope controls are offered, and the measure decides the caption and
// the marked menu entry.
TEST_F(InputReader, TheSlopeControlsFollowProfileAndMeasure) {
    struct Case {
        TrussProfile profile;
        SlopeMeasure measure;
        SlopeSource source;
        const char *caption, *direction;  // no direction: its button is hidden
        bool rightBox;
    };
    const Case cases[] = {
        {TrussProfile::parallel, SlopeMeasure::slopes, SlopeSource::leftToDesign, "Slope-R/R", "P", false},
        {TrussProfile::parallel, SlopeMeasure::rise, SlopeSource::fromTwoSlopes, "Slope-Rise", "<", true},
        {TrussProfile::parallel, SlopeMeasure::endHeights, SlopeSource::given, "Slope-Elev", "", true},
        {TrussProfile::pitched, SlopeMeasure::slopes, SlopeSource::given, "Slope-R/R", "", false},
        {TrussProfile::scissors, SlopeMeasure::slopes, SlopeSource::given, "Slope-R/R", "", true},
    };
    for (const Case& c : cases) {
        input.Profile = c.profile;
        input.SlopeMeasured = c.measure;
        input.SlopeDirection = c.source;
        SetSlopeHeader(units, input, header);
        quenmar::cButton& button = header.tbrMenu.Buttons[slopeButton];
        EXPECT_EQ(button.Caption, c.caption);
        // The measures are numbered from 3 and the menu entries from 0, and the chosen entry is
        // marked with an X.
        EXPECT_TRUE(button.ButtonMenus(numberOf(c.measure) - 3).Text().starts_with("X- "));
        // The third measure makes sense for parallel chords alone, so other profiles hide its
        // entry.
        EXPECT_EQ(button.ButtonMenus(2).Visible, c.profile == TrussProfile::parallel);
        // A hidden button counts as no caption, so a caption left over from an earlier case does
        // not matter.
        EXPECT_EQ(header.cmdSlopeDirection.Visible ? header.cmdSlopeDirection.Caption : "", c.direction);
        EXPECT_EQ(header.txtRightBottomChordSlope.Visible, c.rightBox);
    }
    // A profile outside the known ones is reported and does not pass silently.
    input.Profile = TrussProfile{0};
    SetSlopeHeader(units, input, header);
    EXPECT_EQ(takeMessages(), "Unknown profile 0.\n");
}

// A truss cannot match itself, so alone in its job it falls back to independent and the box is
// disabled.
TEST_F(InputReader, MatchingNeedsAnotherTruss) {
    input.Matching = MatchingMode::centrePanels;
    fillForms();
    EXPECT_EQ(input.Matching, MatchingMode::independent);
    EXPECT_FALSE(header.cboMatching.Enabled);

    addTruss("B");
    input.Matching = MatchingMode::centrePanels;
    // A name that is not in the list is kept as typed and raises no error, while the camber box is
    // disabled as long as the truss matches another.
    input.MatchToTypeID = "Gone";
    EXPECT_EQ(enter(), "");
    EXPECT_EQ(input.MatchToTypeID, "Gone");  // which is then to be designed, or another one chosen
    EXPECT_FALSE(header.cboCamber.Enabled);

    // Loading the lists with a given camber drops the matching, and the camber box shows that
    // amount.
    LoadHeaderLists(units, job, records, header, 0.375);
    EXPECT_EQ(input.Matching, MatchingMode::independent);
    EXPECT_EQ(header.cboCamber.Text(), "0.375\"");
}

// Four header controls are made wrong together, and the lines come in the order in which the
// header is read.
TEST_F(InputReader, AWrongHeaderStopsTheReadWithOneLineForEachFault) {
    fillForms();
    header.cboConfiguration.ListIndex(3);
    header.txtQuantity.Text("0.4");
    header.cboSpacing.Text("97");
    header.cboMatching.ListIndex(1);
    // A sound change on the other form. The header's errors end the read before the geometry, so
    // the depth must still be 16 at the end.
    general.txtDepth[1].Text("30");
    const std::string lines =
        "1. The support configuration chosen in the main window differs from the truss input.\r\n"
        "2. The quantity is not valid\r\n"
        "3. The spacing is above the maximum of 96.000\"\r\n"
        "4. The matching mode chosen in the main window differs from the truss input.\r\n";
    EXPECT_EQ(readForms(), lines);
    EXPECT_EQ(services.messages.waiting().at(0).ErrorType, mirevo::errtype_Constraint);
    EXPECT_EQ(takeMessages(), lines + "\n");
    EXPECT_EQ(input.LeftEnd.TrussDepth, 16);
}

// Three ways to leave the general form unusable; each stops the read with a line of its own.
TEST_F(InputReader, AGeneralFormThatCannotBeUsedStopsTheRead) {
    fillForms();
    // This entry is sound, but the form is taken as a whole: the cutoff that cannot be read keeps
    // the new depth out of the records as well.
    general.txtDepth[1].Text("30");
    general.txtTopChordCutoff[2].Text("2 METRES");
    EXPECT_EQ(readForms(), "1. '2 METRES' is not a length.\r\n");
    EXPECT_EQ(input.LeftEnd.TrussDepth, 16);
    EXPECT_EQ(services.messages.waiting().back().ErrorType, mirevo::errtype_Constraint);

    // Fills the forms from the records again, which takes away the faulty entry of the step
    // before.
    fillForms();
    general.cboSupportReference[2].ListIndex(-1);
    EXPECT_EQ(readForms(), "1. No support face is chosen.\r\n");

    fillForms();
    general.txtReferenceDimension.Text("");
    EXPECT_EQ(readForms(), "1. The supports leave no clear span between them.\r\n");
    // The read ended before the slopes, so none are set.
    EXPECT_EQ(chords.ChordSlopeAngle, BySegment<double>{});
}

TEST_F(InputReader, TypedValuesOfTheHeader) {
    // The limits of 8 and 96 have a tolerance of 0.02, so 7.98 and 96.02 pass, while 7.97 and
    // 96.03 do not.
    for (const char* spacing : {"7.98", "96.02"}) EXPECT_EQ(ValidateSpacing(units, spacing).words, "");
    EXPECT_EQ(ValidateSpacing(units, "7.97").words, "The spacing is below the minimum of 8.0\"");
    EXPECT_NE(ValidateSpacing(units, "96.03").words, "");

    struct Case {
        const char *typed, *shown;
        double amount;
    };
    // A percentage is rounded to a whole number and held between 1 and 100, so 12.6% becomes 13%
    // and 250% becomes 100%. A length may be typed as a fraction, and a negative one is raised to
    // 0.001.
    const Case cambers[] = {
        // clang-format off
        {"12.6%",  "13%",     13   },
        {"0%",     "1%",      1    },
        {"250%",   "100%",    100  },
        {"99999%", "100%",    100  },
        {"x%",     "1%",      100  },
        {"1/2",    "0.500\"", 0.5  },
        {"-1",     "0.001\"", 0.001},
        // clang-format on
    };
    fillForms();
    header.cboCamber.ListIndex(3);
    for (const Case& c : cambers) {
        header.cboCamber.Text(c.typed);
        ValidateCamber(units, header.cboCamber, input);
        EXPECT_EQ(header.cboCamber.Text(), c.shown);
        EXPECT_EQ(input.CamberAmount, c.amount) << c.typed;
    }

    // A bare number is a rise over 12, so 3 is stored as 0.25. The blank entry after it answers an
    // empty text and leaves that slope in place.
    EXPECT_EQ(ReadChordSlope(units, "3", End::right, input), "3.0/12");
    EXPECT_EQ(ReadChordSlope(units, "  ", End::right, input), "");
    EXPECT_NEAR(input.BottomChordSlopeInput[End::right], 0.25, 1e-12);
}

// With an offset of 2 from the outside face, an end moves the clear span by (2 - 3.5) / cos 30 =
// -1.7321. Both ends together take 288 down to 284.5359. The ends mirror each other, so the top
// chord reaches 1.0104 beyond 0 at the left and beyond 288 at the right.
TEST_F(InputReader, SkewAndFlushClipsMoveTheChordEnds) {
    for (const End end : bothEnds) {
        input[end].OffsetDistance = 2;
        input[end].OffsetLocationIndex = SupportFace::outside;
        input[end].SkewAngle = 30 * radiansPerDegree;
    }
    EXPECT_EQ(enter(), "");
    EXPECT_NEAR(input.LeftEnd.TopChordEnd, -1.0104, 5e-5);
    EXPECT_NEAR(input.RightEnd.TopChordEnd, 289.0104, 5e-5);
    EXPECT_NEAR(input.ClearSpan, 284.5359, 5e-5);

    // It reaches 0.75 over the support, whatever the skew.
    input.BearingClipRecords[End::right] = {.ClipID = 113, .Style = ClipStyle::flush};
    // Comes to 287: the offset of 2 is added to the span, then the adjustment of 0.25 and the 2.75
    // of support that the chord does not cover are taken off.
    EXPECT_EQ(EndChordPosition(input, End::right, Chord::top), 288 + 2 - 0.25 - (3.5 - 0.75));
}

// Compares the three kinds of end. The top chord is cut back by 3.25 at both ends. At the left,
// which bears on its top chord, the bottom cutoff is the fixed 9 and the first web of 12 is taken;
// at the right, the bottom cutoff is its own overhang of 2.75 and the web entry is ignored.
TEST_F(InputReader, CutoffsDependOnHowTheEndBears) {
    input.LeftEnd.MinimumFirstWeb = input.RightEnd.MinimumFirstWeb = 12;
    input.LeftEnd.VerticalWeb = input.RightEnd.VerticalWeb = true;
    input.RightEnd.IsTopChordBearing = false;
    TransferEndInputs(input, chords);
    EXPECT_EQ(chords.ChordCutoff, (BySegment<double>{3.25, 9, 3.25, 2.75}));
    EXPECT_EQ(chords.FirstWebOfEnd, (ByEnd<double>{12, 0}));
    // An end that bears on its top chord can have no vertical web, so the flag is cleared in the
    // input itself.
    EXPECT_FALSE(input.LeftEnd.VerticalWeb);
    EXPECT_TRUE(input.RightEnd.VerticalWeb);

    TrussEndInput& right = input.RightEnd;
    right.EndConfiguration = SupportGroup::cantilever;
    // Seven different numbers, so that a value put in the wrong field is seen.
    std::tie(right.TopMinimumCutoff, right.BtmMinimumCutoff, right.TopMaximumCutoff, right.BtmMaximumCutoff,
             right.TopChordAdjustment, right.BtmChordAdjustment, right.SupportWidth) =
        std::tuple{1, 2, 3, 4, 50, 60, 5};
    // A second transfer into the same chords: the cantilever's range and extensions replace the
    // old cutoffs at the right, and the left end keeps its values. The extensions are 50 + 5 and
    // 60 + 5.
    TransferEndInputs(input, chords);
    EXPECT_EQ(chords.ChordCutoff, (BySegment<double>{3.25, 9, 1, 2}));
    EXPECT_EQ(chords.ChordCutoffMaximum, (BySegment<double>{0, 0, 3, 4}));
    EXPECT_EQ(chords.CantileverChordExtension, (BySegment<double>{0, 0, 55, 65}));
}

// A stretch given back to front comes back in order. The bottom chord starts at 0.75, so a margin
// of -1 holds the load at 1.75 or more, and one that reaches past both ends is cut to fit. A chord
// number that is not known gives no stretch.
TEST_F(InputReader, ALoadIsKeptOnItsChord) {
    EXPECT_EQ(bClampLoadToChord(input, LoadedChord::top, {10, 2}, 0), (Stretch{2, 10}));
    EXPECT_EQ(bClampLoadToChord(input, LoadedChord::bottom, {-5, 300}, -1), (Stretch{1.75, 286.25}));
    EXPECT_FALSE(bClampLoadToChord(input, LoadedChord::both, {2, 10}, 148));
    EXPECT_FALSE(bClampLoadToChord(input, LoadedChord{4}, {2, 10}, 0));
}

// Parallel chords share one slope, whichever way it was entered, so the four segments must agree.
TEST_F(InputReader, ParallelChordsTakeTheirSlopeFromTheBoxes) {
    struct Case {
        SlopeSource source;
        SlopeMeasure measure;
        ByEnd<double> boxes;
        double rise;  // per foot, over 288 in
    };
    // Heights of 120 and 96 fall 24 over 288, which is -1 per foot, and a rise of 12 is 0.5. A
    // given slope takes the left box alone, so the 5 at the right is ignored. A slope that the
    // design has yet to find stays 0 and sets SlopeToBeFound.
    const Case cases[] = {
        // clang-format off
        {SlopeSource::given,         SlopeMeasure::slopes,     {1 / 12.0, 5},        1  },
        {SlopeSource::given,         SlopeMeasure::endHeights, {120, 96},            -1 },
        {SlopeSource::given,         SlopeMeasure::rise,       {12, 0},              0.5},
        {SlopeSource::fromTwoSlopes, SlopeMeasure::slopes,     {1 / 12.0, 1 / 12.0}, 1  },
        {SlopeSource::fromTwoSlopes, SlopeMeasure::rise,       {-24, -24},           -1 },
        {SlopeSource::fromTwoSlopes, SlopeMeasure::rise,       {12, -12},            0.5},
        {SlopeSource::leftToDesign,  SlopeMeasure::slopes,     {0.25, 0},            0  },
        // clang-format on
    };
    for (const Case& c : cases) {
        input.SlopeDirection = c.source;
        input.SlopeMeasured = c.measure;
        input.BottomChordSlopeInput = c.boxes;
        // Entered twice, because the second round reads what the first one showed and stored, and
        // must come to the same slope.
        EXPECT_EQ(enter() + enter(), "");
        expectRisesPerFoot(chords.TrussChordSlope, {c.rise, c.rise, c.rise, c.rise});
        EXPECT_EQ(input.SlopeToBeFound, c.source == SlopeSource::leftToDesign);
    }
}

// Slopes that contradict each other, or a source that the profile does not allow, end in one line
// and leave the slopes at zero.
TEST_F(InputReader, SlopesThatDoNotFitGiveOneLine) {
    struct Case {
        TrussProfile profile;
        SlopeSource source;
        ByEnd<double> boxes;
        TextId line;
    };
    const Case cases[] = {
        {TrussProfile::parallel, SlopeSource::fromTwoSlopes, {0, 0.0646}, TextId{33502}},  // 0.6 in longer
        {TrussProfile::parallel, SlopeSource::fromTwoSlopes, {0.1, -0.1}, TextId{33503}},
        {TrussProfile::tapered, SlopeSource::fromTwoSlopes, {}, TextId{33505}},
        {TrussProfile::pitched, SlopeSource::leftToDesign, {}, TextId{33506}},
    };
    for (const Case& c : cases) {
        input.Profile = c.profile;
        input.SlopeDirection = c.source;
        input.BottomChordSlopeInput = c.boxes;
        // The caption starts with its own full stop, so only the number goes before it.
        EXPECT_EQ(enter(), "1" + services.texts.caption(c.line) + "\r\n");
        EXPECT_EQ(chords.ChordSlopeAngle, BySegment<double>{});
    }
}

// The ridge at 96 divides the chords into parts of 96 and 192. The bottom chord rises 96 * 2 / 12
// = 16 and falls 192 * 0.5 / 12 = 8. The top chord is 40 above it at the ridge and 28 above it at
// the right end.
TEST_F(InputReader, ARidgeBreaksTheChords) {
    input.Profile = TrussProfile::scissors;
    input.BottomChordSlopeInput = {2 / 12.0, -0.5 / 12};
    input.RidgeLocation = 96;
    input.RidgeDepth = 40;
    input.RightEnd.TrussDepth = 28;
    EXPECT_EQ(enter(), "");
    // The bottom chord stands at 0, 16 and 8; the top chord at 16, 56 and 36.
    expectRisesPerFoot(chords.TrussChordSlope, {5, 2, -1.25, -0.5});
    // These angles run straight from end to end and ignore the ridge: the top chord goes from 16
    // to 36 over 24 feet, the bottom chord from 0 to 8.
    expectRisesPerFoot(chords.ChordSlopeAngle, {20 / 24.0, 8 / 24.0, 20 / 24.0, 8 / 24.0});
    EXPECT_TRUE(input.FixedPin);

    // A ridge only 24 from the right end gives no slopes, and the old ones are cleared, not kept.
    input.RidgeDistance = 288 - 24;
    ComputeChordSlopes(services.texts, input, chords);
    EXPECT_EQ(chords.TrussChordSlope, BySegment<double>{});

    input.Profile = TrussProfile::parallel;
    // The ridge entries have to be reset with the profile; the next read then clears the pin and
    // the location stays 0.
    ApplyRidgeConnectorState(services.texts, RidgeInputs::reset, input, general);
    EXPECT_EQ(enter(), "");
    EXPECT_FALSE(input.FixedPin);
    EXPECT_EQ(input.RidgeLocation, 0);
}

// The clips allow a rise of 0.5 per foot. Exactly 0.5 passes, and -0.51 fails, so the direction
// does not matter.
TEST_F(InputReader, AFlushClipLimitsTheSlopeAndItsLineIsNotHidden) {
    for (const End end : bothEnds) {
        input.BearingClipRecords[end] = {.ClipID = 113, .Style = ClipStyle::flush};
        input.ClipDesignRecords[end].MaximumSlope = 0.5;
    }
    input.BottomChordSlopeInput = {0.5 / 12, 0};
    EXPECT_EQ(enter(), "");
    input.BottomChordSlopeInput = {-0.51 / 12, 0};
    const std::string line = ". Input top chord slope exceeds the allowable for the clip selected at the ";
    // Both ends have the same clip and are judged apart, so one slope gives two lines.
    EXPECT_EQ(enter(), "1" + line + "left end.\r\n2" + line + "right end.\r\n");
    EXPECT_EQ(services.messages.waiting().at(0).ErrorType, mirevo::errtype_Constraint);

    // Resetting the left support takes its clip away, and with it the limit at that end.
    ResetSupportConfiguration(End::left, input, general);
    EXPECT_EQ(enter(), "1" + line + "right end.\r\n");
}

TEST_F(InputReader, TheApplicationDecidesTheCamberFactors) {
    struct Case {
        Application application;
        CamberMode camber;
        double rise, live, dead;
    };
    // For snow the live factor is halved once for reduced camber and once for a slope, so both
    // together give 0.25. Floors and roofs keep a live factor of 0 and vary the dead factor
    // instead.
    const Case cases[] = {
        // clang-format off
        {Application::snowRoof,        CamberMode::standard, 0,    1,    1   },
        {Application::snowRoof,        CamberMode::standard, 1,    0.5,  1   },
        {Application::snowRoof,        CamberMode::reduced,  0,    0.5,  1   },
        {Application::snowRoof,        CamberMode::reduced,  0.25, 0.25, 1   },
        {Application::commercialFloor, CamberMode::standard, 0,    0,    1.5 },
        {Application::commercialFloor, CamberMode::reduced,  0,    0,    1   },
        {Application::roof,            CamberMode::reduced,  0,    0,    1.25},
        // clang-format on
    };
    for (const Case& c : cases) {
        records.parameters.MemberApplication = c.application;
        input.Camber = c.camber;
        input.BottomChordSlopeInput = {c.rise / 12, 0};
        EXPECT_EQ(enter(), "");
        EXPECT_EQ(input.CamberLiveLoadFactor, c.live);
        EXPECT_EQ(input.CamberDeadLoadFactor, c.dead);
        // Full unbalanced snow is not asked for here, so snow roofs get 50 like the other roofs.
        EXPECT_EQ(input.UnbalancedLoadPercent, records.parameters.isFloor() ? 100 : 50);
    }
}

// With both ends 16 deep, the line from end to end is level. The ridge of 28 in the middle rises
// 12 over 144, 1 in per foot, and that must be enough to count as sloped.
TEST_F(InputReader, APitchedRoofIsSlopedThoughItsEndsAreLevel) {
    input.Profile = TrussProfile::pitched;
    input.RidgeLocation = 144;
    input.RidgeDepth = 28;
    EXPECT_EQ(enter(), "");
    EXPECT_TRUE(bIsSlopedTruss(input, chords));
}

// A change to a control clears the design and deletes its output file, but a control that the
// program fills itself must not do so.
TEST_F(InputReader, AChangeForgetsTheDesignUnlessControlsAreBeingFilled) {
    TrussModel model;
    model.DesignPasses = true;
    forms.gfrmDesign.lstOverLoaded.AddItem("Overload");
    const JobOutputs outputs{services, job, records.identity};
    const auto stale = OutputFileName(outputs, OutputType::profile, "A", "qwp");
    // The file of another truss in the same job, which has to survive the clean-up of truss A.
    const auto others = OutputFileName(outputs, OutputType::profile, "B", "qwp");
    platform::writeFile(stale, "");
    platform::writeFile(others, "");
    // Two calls that must do nothing: the first comes with control events off, the second with
    // events on but false as its last argument.
    InvalidateByControl(outputs, model, forms.gfrmDesign);
    services.flags.ControlEventsOn = true;
    InvalidateByControl(outputs, model, forms.gfrmDesign, false);
    EXPECT_TRUE(model.DesignPasses);
    EXPECT_TRUE(FileExists(stale));

    // The same call with events on takes effect: the result, the list of overloads and the file of
    // truss A all go.
    InvalidateByControl(outputs, model, forms.gfrmDesign);
    EXPECT_FALSE(model.DesignPasses);
    EXPECT_EQ(forms.gfrmDesign.lstOverLoaded.ListCount(), 0);
    EXPECT_FALSE(FileExists(stale));
    EXPECT_TRUE(FileExists(others));
}

}  // namespace
}  // namespace trelvapi
