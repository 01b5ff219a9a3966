/*
 * Fills the engine's records from a client's member, after clearing what an earlier member left
 * there. Units and application come first, because later choices depend on the application. The
 * member is then checked before project, application, product, shape and ends are transferred in
 * that order. The order carries data: the series is looked up with the project's records, and the
 * shape of a pitched truss needs the series. A member that fails a check, or a series without
 * data, is refused on the way.
 */
#include "MemberTransfer.h"

#include <algorithm>
#include <cmath>

#include "CTransferLoads.h"
#include "MemberChecks.h"
#include "MemberLengths.h"
#include "Refusal.h"
#include "ScratchJob.h"
#include "TextNumbers.h"
#include "platform/Error.h"
#include "platform/Texts.h"
#include "truss/input/DefaultChord.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/properties/PropertyDatabase.h"
#include "truss/records/InputQuestions.h"
#include "truss/services/Lists.h"

namespace trelvapi {
namespace {

// In the order dead, floor, snow, roof, wind, seismic, the same as in durationFactorsOf.
constexpr ByLoadClass<float> usualDurationFactors{0.9f, 1, 1.15f, 1.25f, 1.6f, 1.6f};
constexpr float leastDurationFactor = 0.001f;

// A roof in the client's settings becomes a snow roof; any other code that is not a floor becomes
// a plain roof. The structural class counts for floors alone.
Application applicationOf(const mirevo::Settings& settings) {
    if (settings.ApplicationType == mirevo::SysT_Roof) return Application::snowRoof;
    if (settings.ApplicationType != mirevo::SysT_Floor) return Application::roof;
    return settings.StructuralClass == mirevo::SC_Residential ? Application::residentialFloor
                                                              : Application::commercialFloor;
}

// The "Building Code ID" of the property data.
int buildingCodeOf(const mirevo::Settings& settings) {
    switch (settings.BuildCode) {
        case mirevo::BuildCode_DSA:
            return 4;
        case mirevo::BuildCode_LAC:
            return 5;
        case mirevo::BuildCode_NBCC:
            return canadianBuildingCode;
        default:
            // Codes without a case of their own share this one, BOCA and IBC among them.
            return 1;
    }
}

// The code of the ceiling list: 0 for one that is not fastened to the trusses.
int ceilingOf(const mirevo::Settings& settings) {
    return settings.CeilingType == mirevo::CT_HalfInchGypsum     ? 1
           : settings.CeilingType == mirevo::CT_FiveEightsGypsum ? 2
                                                                 : 0;
}

void transferProject(const mirevo::Settings& settings, JobRecords& records) {
    // A project without a name or a location cannot be read back.
    const auto filled = [](const std::string& text) {
        // Text of nothing but blanks counts as empty. Other text is kept as it came, with any
        // blanks around it.
        return platform::trimmed(text).empty() ? scratchProjectNumber : text;
    };
    records.identity.ProjectName = filled(settings.ProjectName);
    records.identity.CityState = filled(settings.ProjectLocation);
    records.project.ProjectBuildingCode = buildingCodeOf(settings);
    // The cast has no test of its own; checkSettings has already limited the code to the range
    // from ASD to LSD.
    records.project.DesignMethodologyID = DesignMethod{settings.DesignMeth};
}

ByLoadClass<float> durationFactorsOf(const mirevo::Settings& settings) {
    ByLoadClass<float> factors{settings.LoadDurationFactorDead, settings.LoadDurationFactorFloor,
                               settings.LoadDurationFactorSnow, settings.LoadDurationFactorRoof,
                               settings.LoadDurationFactorWind, settings.LoadDurationFactorSeismic};
    for (const LoadClass duration : allLoadClasses) {
        float& factor = factors[duration];
        // A factor that is not finite, negative or under 0.001 counts as not given: a roof factor
        // of 0.0009 becomes 1.25, while a snow factor of 1 stays 1 and not 1.15. There is no upper
        // limit.
        if (!std::isfinite(factor) || factor < leastDurationFactor) factor = usualDurationFactors[duration];
    }
    return factors;
}

void transferApplication(Services& services, const mirevo::Member& member, JobRecords& records) {
    const mirevo::Settings& settings = *member.Settings();
    const ByLoadClass<float> factors = durationFactorsOf(settings);
    // The same factors go to both design methods, so the records hold them whichever one the
    // project uses.
    records.durations.Project = {factors, factors};

    DesignParameterInput& parameters = records.parameters;
    // MemberApplication must have been set by TransferUnitsAndApplication; the load class, its
    // factor and the snow choice below all follow from it.
    parameters.ApplicationLoadTYPE = applicationLoadClass(parameters.MemberApplication);
    parameters.ApplicationLoadFactor = factors[parameters.ApplicationLoadTYPE];
    parameters.BaseLoads = baseLoadsOf(member);
    parameters.FullUnbalancedSnowLoad =
        parameters.MemberApplication == Application::snowRoof && settings.AllowUnbalancedSnowLoading;
    parameters.DeflectionIndex = DefaultListIndex(services, "DeflectionsForCBO");
    parameters.RepetitiveMemberIncrease = settings.AllowMemberIncrease;
    parameters.GluedFlooring = settings.UseGlueNailedDecking;
    records.input.DesignParameterID = defaultParameterSet;
    records.input.DirectCeiling = ceilingOf(settings) != 0;
    // What follows is for floors. On a roof the deck index stays without a value.
    if (!parameters.isFloor()) return;

    // A negative load becomes 0. checkProfile has refused NaN and infinity on floors before this.
    parameters.ConcentratedLoadRequirement = std::max(settings.ConcentratedLoadRequirement, 0.0);
    parameters.DeckMaterialIndex = settings.deck();
    parameters.CeilingMaterialIndex = ceilingOf(settings);
    parameters.ToppingMaterialIndex = settings.topping();
    // Here DirectCeiling tells of a gypsum ceiling, code 1 or 2; a suspended one gives 0 and
    // leaves the camber as it was.
    if (records.input.DirectCeiling) records.input.Camber = CamberMode::reduced;
}

// Sets the series and its lumber. Answers false when the data have no such series, or no lumber for it.
bool takeSeries(const Engine& engine, TrussInput& input) try {
    // Must come before the loop, which looks up the lumber of both chords by input.Series.
    ReadCodeAndSeriesIDs(engine.PropertyDB, engine.records.project, input);
    for (const Chord chord : bothChords) {
        const std::optional<SeriesChord> lumber = SelectDefaultChordMaterial(
            ReadSeriesChords(engine.services.texts, input.Series, chord), input.Series);
        // The first chord may already be set when the second has no lumber, so the input is of use
        // only after a true answer.
        if (!lumber) return false;
        input.ChordIndex[chord] = lumber->ChordID;
        input.MultiGradeChord[chord] = lumber->Multigrade;
    }
    return true;
} catch (const platform::Error& error) {
    // Only a missing row means that the series is unknown. Other database errors go on to the
    // caller, so that a broken file is not reported as a wrong series.
    if (error.number != platform::errNoCurrentRow) throw;
    return false;
}

void transferProduct(const mirevo::Product& product, Engine& engine) {
    TrussInput& input = engine.records.input;
    input.SeriesText = "Vek-" + mirevo::seriesLetters(product.Series);
    // checkProduct has made sure that the series has letters; this refusal is for letters that the
    // property data cannot serve.
    if (!takeSeries(engine, input)) refuse(engine.services, reasonSeries, {.Value = input.SeriesText});
    input.ApplicationOCSpacing = product.TributaryWidth;
    input.Quantity = product.Quantity;
}

void transferShape(const TextDatabase& texts, const mirevo::Member& member, const mirevo::Product& product,
                   TrussInput& input) {
    const MemberLengths lengths(member, product);
    input.Profile = TrussProfile{product.Profile};
    input.ReferenceSpan = lengths.ReferenceSpan();
    // The share is taken of the client's total length, since DepthAtLocation counts from the
    // client's left end. Without overhangs the shares are 0 and 1, and the depths are those at the
    // two ends.
    for (const End end : bothEnds)
        input[end].TrussDepth = member.DepthAtLocation(lengths.shareAtSupport(end) * lengths.totalLength());
    // The slope comes as inches per foot and is kept as a ratio: 3 becomes 0.25.
    if (input.Profile == TrussProfile::parallel)
        input.BottomChordSlopeInput[End::left] = member.Settings()->MemberSlope / inchesPerFoot;
    if (input.Profile != TrussProfile::pitched) return;

    input.RidgeDepth = product.RidgeDepth;
    // Counted from the left grid line, not from the left tip.
    input.RidgeLocation = lengths.middle();
    input.FixedPin = true;
    input.RidgeConnectorID = ReadSeriesRidgeConnectors(texts, input.Series)[1];
    input.RidgeConnectorName = RidgeConnectorLabel(texts, *input.RidgeConnectorID);
}

// checkMember must stay ahead of the transfers, which cast and divide without tests of their own.
// transferProject must precede transferProduct, which reads the project's record, and
// transferShape must follow it, since the ridge connectors are read by series.
void SetEngineDefaultsAndTransfer(mirevo::Member& member, const ByEnd<OverhangKind>& overhangs,
                                  Engine& engine) {
    const mirevo::Product& product = *member.Products(1);  // and DepthAtLocation now goes by it
    checkMember(engine.services, member, product);
    transferProject(*member.Settings(), engine.records);
    transferApplication(engine.services, member, engine.records);
    transferProduct(product, engine);
    transferShape(engine.services.texts, member, product, engine.records.input);
    transferEnds(member, product, overhangs, engine);
}

}  // namespace

void TransferUnitsAndApplication(const mirevo::Settings& settings, Engine& engine) {
    // Length units 3 and 4 select mode "1"; any other value selects "0".
    const bool metric = settings.UOMLength == 3 || settings.UOMLength == 4;
    engine.UnitsMode = metric ? "1" : "0";
    engine.records.parameters.MemberApplication = applicationOf(settings);
}

void transferMember(mirevo::Member& member, Engine& engine, const ByEnd<OverhangKind>& overhangs) {
    // Must come before the units and application are transferred, because the application is
    // written into these records and would be wiped.
    engine.records = {};
    engine.forms = quenmar::Forms();
    engine.JobPreparationActive = true;
    TransferUnitsAndApplication(*member.Settings(), engine);
    if (!readUnitSettings(engine.units)) stop(engine.services);
    SetEngineDefaultsAndTransfer(member, overhangs, engine);
}

}  // namespace trelvapi
