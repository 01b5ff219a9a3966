// Lists what the products of a category carry on one span: ListProducts [category] [span in feet] [load type]
#include <algorithm>
#include <cmath>
#include <iomanip>
#include <iostream>

#include "Error.h"
#include "Numbers.h"
#include "QtHost.h"
#include "Texts.h"
#include "clsProperties.h"
#include "clsSystem.h"
#include "modArdeno.h"

using namespace selvara;
using platform::Error;

namespace {

// The defaults apply to the arguments that are not given.
struct Use {
    std::string category = "Vek-I";
    float span = 16;  // feet
    LoadDurationIndex loadType = Floor;
};

// Arguments count by their place, so a load type can be given only after a category and a span.
Use readUse(const std::vector<std::string>& arguments) {
    Use use;
    if (arguments.size() > 0) use.category = arguments[0];
    if (arguments.size() > 1) use.span = static_cast<float>(platform::leadingNumber(arguments[1]));
    // Zero must not get through, because capacities() divides by the span.
    if (use.span <= 0) throw Error(platform::errInvalidArgument, "The span is a number of feet.");
    if (arguments.size() <= 2) return use;
    for (LoadDurationIndex type : {Floor, Snow, Roof, Wind, Quake}) {
        // Set before the comparison, so that the match is already in place on return. If nothing
        // matches, the function throws and the last type tried goes nowhere.
        use.loadType = type;
        if (platform::sameText(LoadTypeName(type), arguments[2])) return use;
    }
    throw Error(platform::errInvalidArgument, "The load type is Floor, Snow, Roof, Wind or Quake.");
}

// Products are numbered from 1. The names of the categories are gathered on the way for the error
// message.
std::vector<std::int32_t> productsOf(const clsProperties& products, const std::string& category) {
    std::vector<std::int32_t> found;
    std::vector<std::string> categories;
    for (std::int32_t i = 1; i <= products.ProductCount(); ++i) {
        const std::string& each = products.Category(i);
        if (each == category) found.push_back(i);
        // Compares with the last name only, so each category is listed once as long as its
        // products stand together.
        if (categories.empty() || categories.back() != each) categories.push_back(each);
    }
    if (found.empty())
        throw Error(platform::errInvalidArgument,
                    "The categories are " + platform::join(categories, ", ") + ", not " + category + ".");
    // The first product answers for the whole category. There is one, because an empty list has
    // thrown above.
    if (products.IsLattica(found.front()))
        throw Error(platform::errInvalidArgument, "Open-web trusses are designed one by one.");
    return found;
}

// Of one ply with its edges braced, on a simple span.
struct Capacities {
    double moment, shear, reaction;  // ft-lb, lb, and lb on the shortest bearing
    double totalLoad, liveLoad;      // lb/ft: by strength, and by a deflection of span / 480
};

// Works in pounds and inches, with the span turned from feet, except for the moment, which stays
// in ft-lb.
Capacities capacities(const clsProperties& products, std::int32_t product, const Use& use) {
    const float width = products.Width(product), depth = products.Depth(product), length = use.span * 12;
    // The design method selects the table of factors, and the load type the entry in it.
    const float duration =
        (products.LimitStatesMethod() ? limitStatesDurations : allowableStressDurations)[use.loadType];
    const bool isJoist = products.ICrossSection(product);

    BendingCase bending;
    bending.LoadDuration = duration;
    bending.MemberLength = length;
    BearingLengths shortest{};
    const double moment = products.AllowableMoment(product, width, depth, bending, 0, 1);
    const double shear = products.AllowableShear(product, width, depth, duration, 0, length);
    const double reaction =
        products.AllowableReaction(product, {}, width, depth, 0, duration, 0, shortest, 0);
    // A joist can fail at its end by shear or by bearing, so the lower value counts.
    const double end = isJoist ? std::min(shear, reaction) : shear;  // beams get the bearing that they need

    const double modulus = products.DeflectionEI(product, depth, 1, 0, false, 0);
    // For a joist the value is the whole stiffness already. For other products it is multiplied by
    // width times depth cubed over 12: a section of 1.75 by 9.5 in has 125 in^4.
    const double stiffness = isJoist ? modulus : modulus * width * std::pow(depth, 3) / 12;
    // The usual 5wL^4 / 384EI for a uniform load, with w = 1, plus a part for shear that grows
    // with the square of the length.
    const double deflection =  // of 1 lb/in, by bending and by shear
        5 * std::pow(length, 4) / (384 * stiffness) + length * length / products.DeflectionK(product, depth);
    // A uniform load w gives a moment of wL^2 / 8 and an end shear of wL / 2. On 16 ft, 3200 ft-lb
    // and 1000 lb allow min(1600, 2000) / 16 = 100 lb/ft. For the live load, 192 in / 480 allows
    // 0.4 in; if 1 lb/in bends the product by 0.04 in, that is 10 lb/in or 120 lb/ft.
    return {moment, shear, reaction, std::min(8 * moment / use.span, 2 * end) / use.span,
            length / 480 / deflection * 12};
}

// A template so that headings and numbers share the same columns, 32 wide for the name and 11 for
// each entry. Numbers are rounded to whole ones.
template <class Entry>
void print(const std::string& name, std::initializer_list<Entry> entries) {
    std::cout << std::left << std::setw(32) << name << std::right << std::fixed << std::setprecision(0);
    for (const Entry& entry : entries) std::cout << std::setw(11) << entry;
    std::cout << '\n';
}

}  // namespace

int main(int argc, char** argv) {
    try {
        const auto host = platform::terminalHost(argc, argv);
        const Use use = readUse({argv + 1, argv + argc});
        Services services(*host);
        clsSystem system(services);
        clsProperties products(services, system);
        // Chosen before the capacities, which depend on the method for their duration factors.
        products.DesignsMethod(products.DefaultDesignsMethod());
        // Looked up before the headings are printed, so a wrong category shows the error alone.
        const auto found = productsOf(products, use.category);

        std::cout << "One ply on a span of " << platform::plain(use.span) << " ft, "
                  << platform::lower(LoadTypeName(use.loadType))
                  << " load. Sample values, not for construction.\n\n";
        print("", {"Moment", "Shear", "Reaction", "Total load", "Live load"});
        print("", {"ft-lb", "lb", "lb", "lb/ft", "at L/480"});
        for (const std::int32_t product : found) {
            const Capacities c = capacities(products, product, use);
            print(products.ProductName(product, 0, 0, ""),
                  {c.moment, c.shear, c.reaction, c.totalLoad, c.liveLoad});
        }
    } catch (const Error& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
