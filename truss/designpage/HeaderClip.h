// The shop note for a header clip at a top chord pin of a designed truss: what is entered for it, and why the
// header may not fit. Lengths are inches, whatever the screen shows.
#pragma once
#include <optional>
#include <string>

#include "truss/startup/Engine.h"

namespace trelvapi {

struct DesignRun;
struct HeaderPlace;
class DataRow;

class HeaderClip {
    Engine& engine;
    Services& services = engine.services;

public:
    HeaderClip(Engine& engine, const DesignRun& run) : engine(engine), run(run) {}

    bool open();  // False, and told, when no pin carries a header

    quenmar::cListBox cboPinNumber, cboDepth, cboThickness;

    // The distance from the top of the top chord down to the top of the header.
    const std::string& distance() const { return txtDistance; }
    bool enterDistance(platform::Text typed);

    // Makes the note; none when the header cannot stand there: one box has then given the reasons.
    std::optional<std::string> createNote();

private:
    class Objections;

    void fillLists();
    std::optional<std::string> checkedNote();
    void checkPlace(const HeaderPlace& header, const DataRow& materials, Objections& objections) const;
    void checkClearances(const HeaderPlace& header, Objections& objections) const;
    std::string webObjection(double required) const;
    std::string composeNote(const HeaderPlace& header, const DataRow& materials) const;

    Converted inches(platform::Text length) const;
    std::string text(TextId id) const { return services.texts.caption(id); }

    const DesignRun& run;
    const TrussInput& input = engine.records.input;
    std::string txtDistance = "4.5\"";
};

}  // namespace trelvapi
