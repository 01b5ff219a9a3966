// DesignRun: asks for the hangers that carry one end of the designed member.
#include <cmath>

#include "DesignRun.h"
#include "member/hangers/CHangerVAZ.h"
#include "member/hangers/HangerErrors.h"
#include "member/hangers/HangerService.h"
#include "platform/Numbers.h"
#include "platform/Web.h"

namespace selvara {
namespace {

using platform::Error;
using platform::toInt32;

// HTTP statuses from 500 up report a failure of the server itself. Lower ones, such as 404, get
// the general message.
constexpr int firstServerFailure = 500;  // of the statuses

// A factor of 0 means that none was given, and the second argument takes its place. For example,
// 0.9 gives 90, and 0 with a fallback of 1 gives 100.
std::int32_t perCent(float durationFactor, float otherwise) {
    return toInt32((durationFactor == 0 ? otherwise : durationFactor) * 100.0);
}

void writeReactions(const DesignedMember& member, int end, CHangerVAZ& query) {
    // The right end rests on the last support, which is number 3 when there are three.
    const int support = end == 1 ? 1 : member.geometry.Count(countSupports);
    const float spacing = member.design.Tributary(), weight = member.design.UniformWeight();
    const double slopeCorrection = member.geometry.SlopeCorrection();
    const auto down = [&](bool critical) {
        const GoverningReaction reaction =
            member.analysis.MaxVerticalReaction(support, totalLoad, spacing, weight, critical);
        return std::pair(toInt32(reaction.Value / slopeCorrection),
                         perCent(reaction.LoadDuration, member.properties.LoadDurationDL()));
    };
    // Critical and maximum are separate queries of the analysis, since the largest load need not
    // be the one that governs once its duration is counted.
    std::tie(query.CriticalLoad, query.CriticalLoadDuration) = down(true);
    std::tie(query.MaximumLoad, query.MaximumLoadDuration) = down(false);

    const auto up = [&](bool critical) {
        const GoverningReaction uplift =
            member.analysis.NetUplift(support, totalLoad, spacing, weight, false, critical);
        // The query holds uplift as a positive number, whatever sign the analysis gives it.
        // Without a duration it counts as 100 percent, while a downward load falls back on the
        // factor for dead load.
        return std::pair(toInt32(std::abs(uplift.Value / slopeCorrection)), perCent(uplift.LoadDuration, 1));
    };
    std::tie(query.CriticalUpLift, query.CriticalUpLiftDuration) = up(true);
    std::tie(query.MaximumUpLift, query.MaximumUpLiftDuration) = up(false);
}

void writeBearingLengths(const IDesign& design, int end, CHangerVAZ& query) {
    const float bare = design.MinBrgLength(end), stiffened = design.MinBrgLength(end, true);
    query.BearingLengthWithOutWS = platform::widened(bare);
    // The stiffened length is never sent as longer than the bare one: with 1.75 bare and 3.5
    // stiffened, both fields get 1.75.
    query.BearingLengthWithWS = platform::widened(std::min(bare, stiffened));
}

bool hasHeader(const CHangerVAZ& query) {
    return query.hWidth() != 0 && query.hHeight() != 0 && query.hType() != 0 && query.hPly() != 0;
}

std::string messageOf(const Error& error, int end) {
    const auto advice = [end](const std::string& missing) {
        return "Design without hangers may be feasible while the " + missing +
               " is unavailable. Go to the Spans tab and set " + (end == 1 ? "left" : "right") +
               " bearing to \"Bottom\".";
    };
    const std::string noConnection = "Selvara cannot connect to the Vazmark API server";
    if (error.number == platform::errWebUnknownHost)
        return noConnection + ". Please check internet connection. " + advice("internet connection");
    // The source is tested too, because numbers of 500 and more also occur in errors that are no
    // HTTP status.
    if (error.source == webStatusSource && error.number >= firstServerFailure)
        return noConnection + " because it is temporarily unavailable. Please try again later. " +
               advice("server");
    return "Selvara cannot proceed with hanger selection. The error information is: \r\n\r\n" +
           std::to_string(error.number) + ": " + error.what();
}

// A service that was never set up is no news: the page of hangers says so.
void tellFailure(Services& services, const Error& error, int end) {
    // During batch printing no box may wait for an answer. The caller still gets the failure in
    // the offer.
    if (services.application.BatchPrintingInProgress || error.number == errHangerSettings) return;
    services.host.ask(
        "The member is designed, but no hangers are listed for this end.\r\n\r\n" + messageOf(error, end),
        platform::boxCritical, std::string("Hanger Selection for ") + (end == 1 ? "Left" : "Right") + " End");
}

}  // namespace

bool DesignRun::needsHanger(int end) const {
    const bool overhangs = end == 1 ? design->LeftOverhangExists() : design->RightOverhangExists();
    // The end number serves as a bit mask: 1 is left, 2 is right, and 3 in the table means both
    // ends bear on the bottom.
    const bool bearsOnBottom = (geometry->BearingLocation() & end) != 0;
    return !design->IsLattica() && !overhangs && !bearsOnBottom;
}

// The answer is false when there is nothing to ask for.
bool DesignRun::fillHangerQuery(int end) {
    CHangerVAZ& query = *Hanger(end);
    // Comes before the early returns, so the design is handed this end's query even when no
    // hangers are asked for.
    design->Hanger(end, Hanger(end));
    if (design->IsLattica()) return false;
    query.LimitStatesMethod = properties.LimitStatesMethod();
    writeReactions(member(), end, query);
    writeBearingLengths(*design, end, query);
    // Ends count from 1 and this list from 0, so the left end reads entry 0.
    query.FlangeLength = FlangeLength[end - 1];
    if (!needsHanger(end)) return false;
    // Comes after the test of need, so an end that needs no hanger does not depend on the service.
    requireHangerService(services);
    query.ProductName = design->ProductName();
    return hasHeader(query);
}

HangerOffer DesignRun::GetHangerCollection(int end, const HangerOffer& justBefore) {
    if (!Complete()) return {};
    Application& application = services.application;
    const std::optional<Error>& earlier = justBefore.failure;
    try {
        // The query is filled before the batch flag is read, so its reactions are there even when
        // no request goes out.
        if (!fillHangerQuery(end) || application.batchWithoutHangerService) return {};
        // Stands after the filling, so an end that needs nothing gives an empty offer and not the
        // other end's failure.
        if (earlier && isConnectionFailure(*earlier)) return justBefore;
        Hanger(end)->GetHangers(services);
        return {.list = Hanger(end)->HangersCollection()};
    } catch (const Error& error) {
        // A refusal is an answer: the caller gets a list with nothing in it, and the user is not
        // told.
        if (error.number == errHangerRefused) return {.list = HangerList()};
        // Once the connection fails in a batch, the ends that follow skip the request instead of
        // waiting again.
        application.batchWithoutHangerService =
            application.BatchPrintingInProgress && isConnectionFailure(error);
        if (!earlier || earlier->number != error.number) tellFailure(services, error, end);
        return {.failure = error};
    }
}

}  // namespace selvara
