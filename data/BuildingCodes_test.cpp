// What a building code has in several places.
#include <gtest/gtest.h>

#include <algorithm>

#include "member/products/clsSystem.h"
#include "member/services/BuildingCodes.h"
#include "member/services/Services.h"
#include "member/trussbridge/TrussRequest.h"
#include "platform/Files.h"
#include "platform/Texts.h"
#include "truss/loads/LoadFactors.h"
#include "truss/testing/StoredTruss.h"

namespace {

using selvara::loadTypeCount;
using Loads = selvara::LoadFactors;  // by LoadDurationIndex, also in psf

// 0 for a combination with a load that is not there: each mixture has one of its own.
double factoredSum(const Loads& loads, const Loads& factors) {
    // The loads and the factors are indexed by the same load type, so each product belongs to one
    // type.
    double sum = 0;
    for (int type = 0; type < loadTypeCount; ++type) {
        // For a dead load of 10 and a floor load of 20, factors of 1 and 1 give 30. If the
        // combination also has a factor for snow and there is none, it gives 0 and cannot be the
        // largest.
        if (factors[type] != 0 && loads[type] == 0) return 0;
        sum += factors[type] * loads[type];
    }
    return sum;
}

// Takes only the strength combinations that come from the code itself; other kinds of rows would
// have no partner on the side of the trusses.
std::vector<Loads> joistFactors(const selvara::clsSystem& system, std::int32_t code) {
    std::vector<Loads> all;
    for (const selvara::LoadCombinationRow& row : system.combinationsOf(code))
        if (row.isStrength() && row.Kind == selvara::CombinationKind::ofCode) all.push_back(row.Factors);
    return all;
}

// With what becomes of a load on its way to the engine.
std::vector<Loads> trussFactors(trelvapi::StoredTruss& truss, std::int32_t code) {
    selvara::TrussRequest request{
        .Span = 240, .Candidate = {.Series = "T", .Depth = 16}, .DesignMethod = code};
    // One point load of size 1 for each type except dead. What arrives in the member is then the
    // factor by which the request has scaled that type.
    for (std::int16_t type = selvara::Floor; type < loadTypeCount; ++type)
        request.Loads.push_back({.StartLL = 1, .LoadDurationIndex = type, .PointLoad = true});
    mirevo::Member member;
    writeMember(request, member);
    const mirevo::Settings& settings = *member.Settings();
    // The method goes through the member and back, so the factors are read for what the engine
    // would receive and not for the code given here.
    truss.records.project.DesignMethodologyID = trelvapi::DesignMethod{settings.DesignMeth};

    std::vector<Loads> all;
    for (const trelvapi::LoadCombination& row :
         ReadLoadFactors(truss.services, truss.records.project, truss.records.parameters,
                         {.CodeEdition = settings.CodeEdition})
             .Combinations) {
        // Starts with zeros, and every type is filled in below.
        Loads factors{};
        for (int type = 0; type < loadTypeCount; ++type) {
            // Load classes are numbered one higher than load types: type 0 is class 1.
            const trelvapi::LoadClass loadClass{type + 1};
            factors[type] = row.CombinationFactor[loadClass] * row.LoadFactor[loadClass];
            // The loads follow in the order of their types, so this is the one of the same type.
            // If a load of 1 arrives as 0.6, a factor of 1 becomes 0.6. The request has no such
            // load for Dead, whose factor stays as it is.
            if (type != selvara::Dead) factors[type] *= member.Loads(3 + type)->StartMagnitudeLive;
        }
        all.push_back(factors);
    }
    return all;
}

// Their load combinations stand in files of their own.
TEST(BuildingCodes, AskTheSameOfJoistsAndTrusses) {
    platform::ScriptedHost host;
    selvara::Services services(host);
    const selvara::clsSystem system(services);
    trelvapi::StoredTruss truss;
    constexpr double psf[] = {0, 20, 60};
    // Five types beside dead, each with three possible sizes, give 243 mixtures. Another load type
    // would need another factor of 3 here, or some mixtures would be left out.
    constexpr int mixtures = 3 * 3 * 3 * 3 * 3;
    for (const selvara::BuildingCode& code : selvara::buildingCodes) {
        if (code.Year == 0) continue;
        // Read once for each code, as the factors do not depend on the mixture.
        const auto joist = joistFactors(system, code.DesignMethod),
                   engine = trussFactors(truss, code.DesignMethod);
        for (int mixture = 0; mixture < mixtures; ++mixture) {
            // Sets the first type, dead, to 10 and the others to 0.
            Loads loads{10};
            // Reads the mixture as a number to base 3, one digit for each type. Mixture 5 has the
            // digits 2 and 1, so floor gets 60, the next type 20, and the rest nothing.
            for (int type = selvara::Floor, rest = mixture; type < loadTypeCount; ++type, rest /= 3)
                loads[type] = psf[rest % 3];
            // Compares only the governing sum, so the two files may list their combinations in
            // another order or number.
            const auto largest = [&](const std::vector<Loads>& combinations) {
                double sum = 0;
                for (const Loads& factors : combinations) sum = std::max(sum, factoredSum(loads, factors));
                return sum;
            };
            // Stops the test at the first difference, as one wrong factor would fail in many
            // mixtures.
            ASSERT_NEAR(largest(joist), largest(engine), 0.01)
                << code.Name << " under " << testing::PrintToString(loads);
        }
    }
}

// Its number alone tells by which method a code designs. Sheets print the name that is stored.
TEST(BuildingCodes, AreNamedAfterTheirMethod) {
    platform::ScriptedHost host;
    const selvara::Services services(host);
    for (const selvara::BuildingCode& code : selvara::buildingCodes) {
        // Entries without a year have no name of this form.
        if (code.Year == 0) continue;
        const bool canadian = selvara::isCanadian(code.DesignMethod);
        const std::string year = std::to_string(code.Year);
        // The name is put together from the year, the combinations and the country, so a new code
        // has to be named in just this way.
        EXPECT_EQ(code.Name, year + " " + code.Combinations() + (canadian ? " (Canada)" : " (US)"));
        // The stored names of these two do not follow the pattern below. Their names in the table
        // are still checked above.
        if (code.DesignMethod == selvara::IBC2009 || code.DesignMethod == selvara::NBC2010) continue;
        EXPECT_EQ(designMethodName(services.texts, code.DesignMethod),
                  (canadian ? "Canadian Limit States Design " : "Allowable Stress Design ") + year);
    }
}

// Fails when a code is added to the table but its year is not written in both pages. Only the
// digits of the year are looked for, anywhere in the text.
TEST(BuildingCodes, StandInTheHelpAndAmongTheFormulas) {
    for (const char* page : {"data/help/project.md", "doc/member-formulas.md"}) {
        const std::string text = platform::readFile(platform::Path(SOURCES) / page);
        for (const selvara::BuildingCode& code : selvara::buildingCodes)
            EXPECT_TRUE(platform::contains(text, std::to_string(code.Year))) << code.Name << ": " << page;
    }
}

}  // namespace
