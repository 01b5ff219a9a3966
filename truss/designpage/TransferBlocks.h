// The shop note that orders load transfer blocks for the top chord of a designed truss.
#pragma once
#include <string>

#include "truss/startup/Engine.h"

namespace trelvapi {

struct DesignRun;

// How a macro's note ends: with the lineal feet of material that it orders.
std::string totalFeetMark(const TextDatabase& texts, double feet);

class TransferBlocks {
public:
    static constexpr int quantityCharacters = 3;

    TransferBlocks(Engine& engine, const DesignRun& run) : engine(engine), run(run) {}

    void open();

    const quenmar::cListBox& types() const { return cboLTBType; }
    void chooseType(int place);
    const std::string& quantity() const { return txtQuantity; }
    void enterQuantity(platform::Text typed);

    // Builds the note anew, as each change does. It is empty without a quantity, and the user is told when
    // the materials are missing.
    void buildDescription();
    const std::string& description() const { return txtLTBDescription; }
    const std::string& topChordLength() const { return lblTLF; }

    bool transferDescription();  // False, and told, when it orders nothing
    std::string sShopNote;       // the one that was transferred

private:
    bool ordersBlocks() const { return !lblTLF.empty(); }

    Engine& engine;
    Services& services = engine.services;
    const DesignRun& run;

    quenmar::cListBox cboLTBType;
    std::string txtQuantity = "1", txtLTBDescription, lblTLF;
};

}  // namespace trelvapi
