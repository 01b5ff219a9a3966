#include "ProjectMembers.h"

#include <cmath>

#include "Numbers.h"
#include "Texts.h"
#include "clsMember.h"
#include "clsProject.h"
#include "clsSystem.h"

namespace selvara {
namespace {

struct Controller : DocumentController {
    const clsMember* currentMember() const override { return nullptr; }
};

void read(const clsMember& file, clsErrorHandle& errors, clsInputData& input) {
    clsInput& member = input.InputDetail();
    static_cast<MemberValues&>(member) = file.values();
    member.Loading.SetRows(member.Loading.GetRows(allLoads, file), errors);
    member.Holes.SetRows(member.Holes.GetRows(file), errors);
    input.ObjectID(file.SpanID());
    input.LoadDBInputComplete();
    input.LoadDBInputSaveChanges();
}

}  // namespace

void forEachMember(platform::Host& host, const platform::Path& projectFile,
                   const std::function<void(clsInputData&)>& step) {
    Services services(host);
    services.application.BatchPrintingInProgress = true;
    clsSystem system(services);
    clsProperties properties(services, system);
    const Controller controller;
    cJetODBC file(host);
    file.dbConnect(projectFile);
    clsProject project(properties);
    project.DataSource(&file);
    project.takeDesignMethod();
    clsMember member;
    member.DataSource(&file);

    const platform::Grid projects = project.PickList(projectRecord);
    for (const platform::Value& projectID : projects.at(0)) {
        project.ProjectID(controller, platform::as<std::int32_t>(projectID));
        const auto header = std::make_shared<clsInputProject>();
        static_cast<ProjectHeader&>(*header) = project.header();
        const platform::Grid members = project.PickList(spansRecord);
        for (const platform::Value& spanID : members.at(0)) {
            member.MarkID(controller, platform::as<std::int32_t>(spanID));
            clsInputData input(services, properties);
            input.InputProject(header);
            read(member, services.errors, input);
            input.OpenMark();
            step(input);
        }
    }
}

std::string productText(const IDesign& design) {
    const std::string plies = design.Multiple() > 1 ? platform::plain(design.Multiple()) + " x " : "";
    return plies + platform::replaceAll(design.ProductName(), " INCH", "\"");
}

Control governing(const IDesign& design) {
    Control largest;
    const auto compare = [&](const char* name, double applied, double allowable) {
        const double share = allowable == 0 ? 0 : std::abs(applied / allowable);
        if (share > largest.Share) largest = {name, share};
    };
    if (design.ICrossSection()) {  // a beam gets the bearing that its reactions need
        compare("end reaction", design.ControlReaction(1), design.DesignReaction(1).Value);
        compare("inner reaction", design.ControlReaction(2), design.DesignReaction(2).Value);
    }
    compare("moment", design.ControlMoment(1), design.DesignMoment(1).Value);
    compare("moment at a support", design.ControlMoment(2), design.DesignMoment(2).Value);
    compare("shear", design.ControlShear(), design.DesignShear().Value);
    compare("shear at a hole", design.ControlHoleShear(), design.DesignHoleShear().Value);
    const LargestDeflection live = design.MaximumDeflectionLL(), total = design.MaximumDeflectionTL();
    compare("live load deflection", live.Value, live.Allowable);
    compare("total load deflection", total.Value, total.Allowable);
    return largest;
}

}  // namespace selvara
