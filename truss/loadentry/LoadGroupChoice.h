// Restricting work to some of a truss's load groups: a what-if design, and the results report.
#pragma once
#include <string>
#include <vector>

#include "truss/services/TextDatabase.h"

namespace trelvapi {

struct AnalysedLayout;
struct JobFile;

// Chooses which of the stored groups a design is to take; at first all.
class LoadGroupChoice {
public:
    struct Group {
        int number;
        std::string caption;
        bool ticked = true;
    };

    LoadGroupChoice(const JobFile& job, int member);

    const std::vector<Group>& groups() const { return offered; }
    void tick(std::size_t place, bool ticked) { offered.at(place).ticked = ticked; }
    void tickAll(bool ticked);

    std::vector<int> GetSelectedLoadGroups() const;  // their numbers

private:
    std::vector<Group> offered;
};

// What the results report is to be about: all groups, or one of those that the design cases use.
class ReportedGroups {
public:
    ReportedGroups(const TextDatabase& texts, const AnalysedLayout& analysed);

    const std::vector<std::string>& entries() const { return offered; }
    int chosen() const { return place; }
    void choose(int newPlace);

    bool hasAllGroups() const { return place == 0; }
    bool critical = true;  // only for all groups, and the only results for which there is a report

private:
    std::vector<std::string> offered;
    int place = 0;
};

}  // namespace trelvapi
