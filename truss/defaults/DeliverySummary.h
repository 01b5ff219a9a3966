// The list of a delivery's trusses in the Defaults window, as they were last designed.
#pragma once
#include <array>
#include <functional>
#include <vector>

#include "platform/Canvas.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// Words the depth at each place where the profile has one, with "/" between them.
std::string DepthText(const Units& units, int profile, double left, double ridge, double right);

class DeliverySummary {
public:
    static constexpr std::array headings{"Qty.",     "Type ID",  "Series",  "Profile",
                                         "Depth(s)", "P. Lgth.", "P. Load", "Status"};
    using Row = std::vector<std::string>;

    explicit DeliverySummary(Engine& engine) : engine(engine) {}

    // Reads a delivery of the current project. The truss of that mark is chosen, else the first.
    void show(const std::string& release, const std::string& mark = {});
    void refresh() { show(chosen.ReleaseNumber, chosen.MemberTypeID); }

    const std::string& description() const { return about; }
    const std::vector<Row>& rows() const { return trusses; }

    void choose(int row);
    int chosenRow() const;                             // -1 in a delivery without trusses
    const MemberKeys& keys() const { return chosen; }  // of that truss; it need not be the one in work

    // Draws the list, and hands the pages over. A failure of either is told.
    void print(platform::Canvas& pages, const std::function<void()>& send) const;
    void submit();  // to the pricing server

private:
    std::string printHeading() const;

    Engine& engine;
    MemberKeys chosen;
    std::string about;
    std::vector<Row> trusses;
};

}  // namespace trelvapi
