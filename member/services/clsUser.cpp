/*
 * Finds the class of user in the installed profile and takes rights, sheet extension and product
 * list codes from the matching row of a table. The constructor reads three words and walks the
 * rows from the top; without a match it throws, so no user object exists without rights. The list
 * of all codes comes from the same table.
 */
#include "clsUser.h"

#include <algorithm>

#include "UserCodes.h"
#include "platform/Error.h"
#include "platform/FieldReader.h"
#include "platform/Files.h"

namespace selvara {
namespace {

using platform::Text;

// The code words are values of the profile file. The first row that fits holds; an empty word fits any.
struct Profile {
    Text userWord, productWord, companyWord;
    std::int32_t permissions;
    Text extension, userCode;
};
// Rows with more words must stand above the general ones for the same user word. DUNK with DODAZU
// and TOLVEK stops at the first row and so is not limited by glulamOnly.
constexpr Profile profiles[] = {
    // clang-format off
    {"DUNK",     "",       "TOLVEK",   engineer,                      "WE", "ENGR"    },
    {"DUNK",     "",       "VudAvuro", engineer,                      "WE", "ENGR"    },
    {"DUNK",     "DODAZU", "",         otherEngineer | glulamOnly,    "E",  "NWENGR"  },
    {"DUNK",     "",       "",         otherEngineer,                 "E",  "NWENGR"  },
    {"FALCATE",  "",       "",         commercialSales,               "C",  "COMSALES"},
    {"WINSLOPE", "DODAZU", "",         residentialSales | glulamOnly, "RG", "RESSALES"},
    {"WINSLOPE", "ZUZIZ",  "",         residentialSales,              "RI", "RESSALES"},
    {"WINSLOPE", "",       "",         residentialSales,              "R",  "RESSALES"},
    // clang-format on
};

UserCodes codesOf(const Profile& profile) {
    return {std::string(profile.userCode), profile.permissions & glulamOnly ? "GLBONLY" : ""};
}

bool fits(Text word, Text expected) {
    return expected.empty() || word == expected;
}

}  // namespace

std::vector<UserCodes> allUserCodes() {
    std::vector<UserCodes> all;
    // Gives one entry per row, so equal pairs repeat: the first two rows both give "ENGR" with no
    // product code.
    std::ranges::transform(profiles, std::back_inserter(all), codesOf);
    return all;
}

clsUser::clsUser(const platform::Path& file, const StringTable& texts) {
    platform::FieldReader reader(platform::readFile(file));
    // The initializers run from left to right, and this order is the order of the fields in the
    // file: product, user, company.
    const std::string productWord = reader.field(), userWord = reader.field(), companyWord = reader.field();
    for (const Profile& profile : profiles) {
        // The user word is compared exactly, case included; the empty word that fits anything is
        // allowed for the other two.
        if (userWord != profile.userWord || !fits(productWord, profile.productWord) ||
            !fits(companyWord, profile.companyWord))
            continue;
        permissions = profile.permissions;
        extension = profile.extension;
        userCode = profile.userCode;
        return;
    }
    throw platform::Error(33616, texts[848]);
}

}  // namespace selvara
