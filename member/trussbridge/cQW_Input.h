// One call of the truss engine: it hands a member over, and keeps what comes back.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "TrussRequest.h"
#include "truss/link/CConnector.h"

namespace selvara {

// The reactions of one design case, with the duration factor of its loads.
struct CaseReactions {
    mirevo::Each<double, 2> Live, Total;  // by support
    float LoadDuration = 1;
};

// A call holds the server for as long as it lives. What reads results throws Error 91 until a run was
// answered.
class cQW_Input : public OpenWebResults {
public:
    // Answers the server's status. Error 34313 without a server, and for an answer that makes no sense.
    std::int32_t Run(const trelvapi::ServerSource* server, const TrussRequest& request);

    Output DesignOutput() const override;
    std::string BearingInfo(int end) const override;  // Error 9 for any other end than 1 and 2

    const mirevo::Product& product() const;              // that the results belong to
    std::vector<mirevo::OptimizedItem> ranking() const;  // the best first; empty without a choice
    std::vector<CaseReactions> reactions() const;        // the first is of the dead load alone
    GoverningReaction netUplift(int support) const;      // factored by limit states; 0 without any
    std::vector<mirevo::PatternDesignValue> deflections() const;
    std::vector<mirevo::Message> listedMessages() const;  // those that are for the user
    std::optional<std::string> carriedText(mirevo::KnownMessage carrier) const;

private:
    mirevo::Member& answer() const;
    std::vector<mirevo::Message> messages() const;
    platform::Error stoppedBy(std::int32_t status) const;
    bool makesSense(std::int32_t status) const;

    std::shared_ptr<mirevo::Member> member;
    std::optional<trelvapi::CConnector> connector;
};

}  // namespace selvara
