// Who runs the program, and what that user may do.
#pragma once
#include <cstdint>
#include <string>

#include "StringTable.h"
#include "platform/Numbers.h"
#include "platform/Value.h"

namespace selvara {

// One bit for the user's class, and one that may be added to it.
enum UserPermission : std::int32_t {
    glulamOnly = 8,
    residentialSales = 0x10000,
    commercialSales = 0x100000,
    otherEngineer = 0x1000000,  // of any other company
    engineer = 0x2000000,       // of the program's maker
};

class clsUser {
public:
    // Reads the installed profile. Error 33616 when it names no class of users.
    clsUser(const platform::Path& profile, const StringTable& texts);

    std::int32_t Permissions() const { return permissions; }
    std::string Extension() const { return extension; }  // stands behind the version on printed sheets
    std::string UserCode() const { return userCode; }    // these two choose the user's product lists
    std::string ProductCode() const { return permissions & glulamOnly ? "GLBONLY" : ""; }
    float BaseUnit() const { return platform::inchesPerFoot; }

private:
    std::int32_t permissions = 0;
    std::string extension, userCode;
};

}  // namespace selvara
