// Members as the member program sends them to the design server.
#pragma once
#include <memory>
#include <vector>

#include "QWBeamLink/Member.h"

namespace trelvapi {

// What a designer has entered of a truss. Inches, and psf.
struct ClientTruss {
    double span = 240;
    bool clearSpan = false;  // else it runs between the supports' centre lines
    double leftOverhang = 0, rightOverhang = 0;
    mirevo::LatticaChord bearing = mirevo::QW_Top;

    mirevo::ProfileType profile = mirevo::Parallel;
    double rise = 0;  // of the right end or the ridge over the left end

    // The products that are offered. With more than one series, depth or spacing the server ranks them.
    std::vector<mirevo::LatticaSeries> series = {mirevo::QW_T};
    std::vector<double> depths = {16};
    std::vector<double> spacings = {24};

    int application = mirevo::SysT_Floor;  // a residential one; SysT_Roof has snow, and 0 is a roof without
    double live = 40, dead = 15;
};

// Makes the member, under allowable stress design and with a glued deck. Its two loads are those of the
// application.
std::shared_ptr<mirevo::Member> clientMember(const ClientTruss& truss = {});

// Places count as the designer counts them: from the left support point, or from the tip of a left overhang.
struct ClientLoad {
    mirevo::LoadType type = mirevo::LT_Concentrated;
    double from = 0, to = 0;
    double dead = 0, live = 0;  // pounds, or pounds per inch
    mirevo::LoadClass loadClass = mirevo::LC_Floor;
};
mirevo::Load& addLoad(mirevo::Member& member, const ClientLoad& load);

// Adds a dead load in pounds that may stand anywhere on the member.
mirevo::Load& addRoamingLoad(mirevo::Member& member, double pounds);

}  // namespace trelvapi
