// Reads the webs: the tubes that are offered, their routs, and the angles that they must keep.
#include <algorithm>

#include "PropertyReader.h"
#include "StarterWebs.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

// Both rout readers subtract this and then keep the result from falling below the lowest rout.
constexpr int routsLostWhenReduced = 4;

// Codes 0 and 1 are always offered, 2 only if the request admits restricted webs, and any other
// code is left out.
bool IsWebAvailable(int availability, bool admitRestricted) {
    return availability == 0 || availability == 1 || (availability == 2 && admitRestricted);
}

// The two thinnest tubes have limits of their own.
double bucklingFactor(const std::string& label, double ofSeries) {
    // The label is the diameter with three decimals followed by the gauge, here 0.750 and 19. The
    // limit only lowers: a series factor of 1.0 becomes 0.9, but 0.85 stays 0.85.
    if (label == "0.75019") return std::min(ofSeries, 0.9);
    if (label == "1.00020") return std::min(ofSeries, 0.8);
    return ofSeries;
}

// Takes the buckling factor from properties.Series, so the series must be read before the webs.
WebMaterialRow webMaterial(const DataRow& row, const Properties& properties, const PropertyRequest& request) {
    // Asked once for each end, as the clip and the bearing chord can differ between them and a
    // tube may start the truss at one end only.
    const auto mayStart = [&](End end) {
        return StarterWebAllowed(request.input, request.chords, end, row.whole("Starter Web"),
                                 row.whole("Gauge"));
    };
    return {
        .WebMaterialID = row.whole("Web Material ID"),
        .Order = row.whole("Order"),
        .Label = row.text("Label"),
        .Diameter = row.number("Diameter"),
        .Gauge = row.whole("Gauge"),
        .Area = row.number("Area"),
        .RadiusOfGyration = row.number("Radius of Gyration"),
        .MaximumSlendernessRatio = row.number("Maximum Slenderness Ratio"),
        .BucklingFactor = bucklingFactor(row.text("Label"), properties.Series.WebBucklingFactor),
        .Tension = row.number("tension"),
        .Compression = row.number("Compression"),
        .FlattenCompression = row.number("Flatten Compression"),
        .PinCodeID = row.whole("Pin Code ID"),
        .TransitionWeb = row.whole("Transition Web"),
        .SplitOrForkTensionWeb = row.whole("Split or Fork Tension Web"),
        .SpecialCompressionWeb = row.whole("Special Compression Web"),
        .StarterAllowed = {mayStart(End::left), mayStart(End::right)},
        .RGBColor = row.whole("RGBColor"),
        .Cost = row.number("Cost"),
        .InstallationCharge = row.number("Installation Charge"),
    };
}

int pinOf(const DataRow& row) {
    return row.code("Pin Code ID", standardPin, largePin);
}

}  // namespace

// Builds the tube list, then the label list, then an empty rout table sized by the labels.
// ReadRoutTables depends on all of this.
void PropertyReader::ReadWebData() {
    Table<WebMaterialRow>& webs = properties.WebMaterialTable;
    for (DataRow row = query("qryWebData"); row.any(); row.next()) {
        if (IsWebAvailable(row.whole("Web Availability"), request.AdmitRestrictedWebs)) {
            webs.add(webMaterial(row, properties, request));
        }
    }
    // With no tube the error is added and the method still goes on, leaving an empty label list.
    if (webs.empty()) addLine(Missing::methodCodeAndSeries);
    // The stable sort keeps webs of equal Order in the sequence of the query, so the result does
    // not vary.
    std::ranges::stable_sort(webs, {}, &WebMaterialRow::Order);

    // Several webs can share a label. It is listed once, at its most preferred web, and its place
    // in this list is the index into RoutTable.
    for (const WebMaterialRow& web : webs) {
        if (!properties.WebLabelIndex(web.Label)) properties.WebLabelList.add(web.Label);
    }
    // The inner tables start at 0 because column 0 holds the routs of a tube alone at a pin; the
    // other columns stand for the second tube.
    const int labels = properties.WebLabelList.size();
    properties.RoutTable = Table<Table<RoutEntry>>::withRows(labels, Table<RoutEntry>::withBounds(0, labels));
}

// Run after ReadWebData, which sizes RoutTable and fills the labels, and after ReadSeriesData,
// which sets the range of routs.
void PropertyReader::ReadRoutTables() {
    readRoutsForTwoWebs();
    readRoutsForOneWeb();
    readRoutsAtClips();
    readExtraRouts();
}

// The rout tables name a tube by the id of any web with its label, of whatever series.
std::optional<int> PropertyReader::labelIndex(int webMaterialID) {
    // The label of each id is kept in webLabels, so the query runs once per id however many rout
    // rows name it. The result is empty when no offered web has that label.
    if (!webLabels.contains(webMaterialID)) {
        webLabels[webMaterialID] =
            DataRow::required(database, "qryGetWebLabel", {{"Enter Web Material ID", webMaterialID}})
                .text("Label");
    }
    return properties.WebLabelIndex(webLabels[webMaterialID]);
}

void PropertyReader::readRoutsForTwoWebs() {
    for (DataRow row = table("Routs for Two Webs"); row.any(); row.next()) {
        const auto first = labelIndex(row.whole("Web 1"));
        const auto second = labelIndex(row.whole("Web 2"));
        // The data covers tubes that this truss is not offered; a pair with one of them has no
        // place in the table.
        if (!first || !second) continue;
        // Only this order of the two tubes is filled. The reverse order needs a row of its own.
        RoutEntry& entry = properties.RoutTable[*first][*second];
        const int pin = pinOf(row);
        // Rout 7 is reduced to 3, while rout 3 would fall to -1 and is held at 1.
        const int reduced = std::max(1, row.whole("Rout ID") - routsLostWhenReduced);
        entry.Rout[pin] = row.whole("Rout ID");
        entry.ReducedRout[pin] = reduced;
        // The end routs of a pair come from the large pin alone, and both ends get the reduced
        // rout.
        if (pin == largePin) entry.EndRout = {reduced, reduced};
    }
}

void PropertyReader::readRoutsForOneWeb() {
    for (DataRow row = table("Routs for One Web"); row.any(); row.next()) {
        const auto tube = labelIndex(row.whole("web"));
        if (!tube) continue;
        RoutEntry& entry = properties.RoutTable[*tube][0];
        const int rout = row.whole("Rout ID");
        // For a double chord the last rout is 0, so every positive number from the data becomes 0
        // here.
        entry.Rout[pinOf(row)] = std::min(properties.Routs.LastRout, rout);
        entry.ReducedRout[pinOf(row)] = std::max(properties.Routs.FirstRout, rout - routsLostWhenReduced);
    }
}

void PropertyReader::readRoutsAtClips() {
    for (DataRow row = table("Routs at Double Bearing Clips"); row.any(); row.next()) {
        const auto tube = labelIndex(row.whole("Web Material ID"));
        if (!tube) continue;
        for (End end : bothEnds) {
            // Both ends are tested for each row, since they may have the same clip and then share
            // its rout.
            if (row.whole("Bearing Clip ID") == input.BearingClipRecords[end].ClipID) {
                properties.RoutTable[*tube][0].EndRout[end] = row.whole("Rout ID");
            }
        }
    }
}

void PropertyReader::readExtraRouts() {
    const DataRow row = table("Extra Rout Widths");
    if (!row.any()) return;
    properties.ExtraRouts = {row.whole("Bridging Rout ID"),
                             {row.whole("Header 1 Rout ID"), row.whole("Header 2 Rout ID")},
                             row.whole("Inverted Bearing Clip Rout ID")};
}

void PropertyReader::ReadWebToWebAngles() {
    DataRow row = query("qryWebToWebAngles", Missing::series,
                        {{"Enter Series ID", dataSeries(input.Series, &SharedData::webAngles)}});
    for (; row.any(); row.next()) {
        properties.WebToWebAngles.add({row.number("Left Web"), row.number("Right Web"),
                                       row.number("Split/Fork"), row.number("minimum")});
    }
}

// Asked for no depth and no reaction, the query gives all rows of the series.
void PropertyReader::readStarterAngles() {
    // The series whose starter angles apply is looked up and may differ from the truss's own
    // series.
    const int series = dataSeries(input.Series, &SharedData::starterWebs);
    const std::string use = parameters.isFloor() ? "Floor" : "Roof";
    const std::string depth = use + " Depth";
    // The rows do not say which kind of pin bearing they belong to. The loop asks for each kind
    // separately and stores the flag with its rows, first those without minimum pin bearing.
    for (bool minimumPinBearing : {false, true}) {
        // The use shapes both names: a roof asks qryRoofStarterAngle with "Roof Depth", which is
        // the query's parameter here and the column read below.
        DataRow row = query(
            "qry" + use + "StarterAngle",
            {{"Series", series}, {depth, 0}, {"MinPinBrg", minimumPinBearing}, {"Maximum Reaction", 0}});
        for (; row.any(); row.next()) {
            properties.StarterAngles.add({minimumPinBearing, row.number(depth),
                                          row.number("Maximum Reaction"), row.number("Minimum Angle")});
        }
    }
}

}  // namespace trelvapi
