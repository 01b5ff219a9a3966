// Takes the sample truss through the truss engine's forms and its job file, then spoils its input and prints
// what the engine finds wrong with it. It works on a copy of the installed data.
#include <iostream>

#include "Engine.h"
#include "GeneralForm.h"
#include "HeaderLists.h"
#include "InputReader.h"
#include "MemberSave.h"
#include "StoredTruss.h"
#include "Texts.h"

using namespace trelvapi;

namespace {

// From the records to the forms and back; answers the numbered lines of what is wrong.
std::string enter(Engine& engine) {
    // Both forms must be filled before ReadTrussInputs, which takes the input from them; otherwise
    // it would read what an earlier call left there.
    LoadHeaderLists(engine.units, engine.job, engine.records, engine.forms.gMDI);
    FillGeneralDialog(engine.units, engine.records.input, engine.forms.gfrmGeneral);
    return ReadTrussInputs(engine.units, engine.forms, engine.job, engine.PropertyDB, engine.options,
                           engine.records);
}

// Starts from empty records, so that after a save nothing of the old input can make the comparison
// come out equal.
void readTruss(Engine& engine) {
    engine.records = {};
    readFixtureTruss(engine.services, engine.job, engine.PropertyDB, engine.records);
}

void printForms(const quenmar::Forms& forms) {
    const quenmar::cMDI& header = forms.gMDI;
    const quenmar::cfrmGeneral& general = forms.gfrmGeneral;
    std::cout << "  " << header.cboSeries.Text() << ", " << header.cboProfile.Text() << ", bearing "
              << header.cboConfiguration.Text() << ", " << header.cboSpacing.Text() << " apart, slope "
              << header.txtLeftBottomChordSlope.Text() << "\n  Clear span " << general.lblClearSpan.Caption()
              << '\n';
    for (const int end : {1, 2}) {
        std::cout << (end == 1 ? "  Left:  " : "  Right: ") << general.txtDepth[end].Text() << " deep, on "
                  << general.cboSupportWidth[end].Text() << ' ' << general.cboSupportMaterial[end].Text()
                  << ", top chord cutoff " << general.txtTopChordCutoff[end].Text() << '\n';
    }
}

// Leaves the truss in the records, where showWrongInput takes it up.
bool showRoundTrip(Engine& engine) {
    readTruss(engine);
    // A quarter inch per foot as a plain ratio: 0.25 / 12, about 0.0208.
    engine.records.input.BottomChordSlopeInput[End::left] = 0.25 / inchesPerFoot;
    if (!enter(engine).empty()) return false;
    std::cout << "The sample truss with a slope, as the forms show it:\n";
    printForms(engine.forms);

    // A copy, since readTruss clears the records. It is taken after the forms were read, so any
    // rounding in them affects both sides of the comparison.
    const TrussInput entered = engine.records.input;
    if (!SaveTrussInput(engine.services, engine.job, engine.records)) return false;
    readTruss(engine);
    // enter has to run first, as it writes the input that is then compared.
    const bool equal = enter(engine).empty() && engine.records.input == entered;
    std::cout << "Saved to " << engine.job.JobFileName << " and read back: " << (equal ? "equal" : "CHANGED")
              << ".\n";
    return equal;
}

// Here success means that the engine does find something wrong.
bool showWrongInput(Engine& engine) {
    TrussInput& input = engine.records.input;
    input.ReferenceSpan = 800;
    input.LeftEnd.TrussDepth = input.RightEnd.TrussDepth = 9;
    input.RightEnd.SupportWidth = 1;
    // Pounds per square inch: 30 psf / 144 is about 0.208.
    engine.records.parameters.BaseLoads.TCLiveLoad = 30 / 144.0;
    const std::string lines = enter(engine);
    std::cout << "\nThe same, too long and too shallow, on a narrow support, under 30 psf:\n";
    printForms(engine.forms);
    std::cout << platform::replaceAll(lines, lineBreak, "\n") << '\n';
    return !lines.empty();
}

}  // namespace

int main() {
    try {
        TrussHost host(Fixture::sample);
        Engine engine(host);
        engine.units.ListUnitSystem = imperialLists;
        if (engine.start()) {
            engine.job = openJobFile(host.newJobFile());
            // The order matters: the second step spoils the input that the first one leaves.
            if (showRoundTrip(engine) && showWrongInput(engine)) return 0;
        }
        // Reached when the start or one of the steps fails; whatever messages wait are printed
        // before the program answers 1.
        for (const auto& message : engine.services.messages.waiting())
            std::cerr << message.MessageString << '\n';
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
    }
    return 1;
}
