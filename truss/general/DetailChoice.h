// The rules of the window of bearing details: a detail drawing for each end, and the loads on its overhang.
#pragma once
#include <array>
#include <vector>

#include "CResLoad.h"
#include "truss/records/TrussInput.h"

namespace trelvapi {

class TrussWorkspace;

enum OverhangLoad { fasciaLive, fasciaDead, uniformLive, uniformDead };

// The choice works on a copy: only confirm() changes the truss.
class DetailChoice {
public:
    struct Detail {
        int number = 0;
        std::string name;
    };

    struct EndChoice {
        std::vector<Detail> details;  // those that fit the end's reinforcement, clip and support
        std::optional<int> chosen;    // its place; none in an empty list
        std::optional<platform::Path> picture;
        bool hasOverhang = false;
        std::array<std::string, 4> loads{"0", "0", "0", "0"};  // by OverhangLoad
    };

    explicit DetailChoice(TrussWorkspace& workspace);

    void open();  // on the truss in work
    const EndChoice& operator[](End end) const { return ends[end]; }

    void choose(End end, int place);
    void enterLoad(End end, OverhangLoad load, platform::Text typed);  // what is no number becomes 0

    // An end without overhang loses its loads; one without a detail to choose keeps its number.
    void confirm();

private:
    void CreatePictureLoader(std::string resourceFileName);
    void FillDetailList(End end);
    void fillLoads(End end);

    TrussWorkspace& workspace;
    TrussInput& input;
    CResLoad pictures;
    ByEnd<EndChoice> ends;
};

}  // namespace trelvapi
