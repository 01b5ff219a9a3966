/*
 * Turns the trusses of one release into rows of display text, keeps track of which one is chosen,
 * prints the rows as a paged table and submits the release for pricing. show() sets the keys,
 * reads the query and has each record worded by cellsOf(); the choice is then held as a mark in
 * the keys, not as a row number, so that it survives a new reading. Printing works from the rows
 * already read, while submitting reads them again afterwards.
 */
#include "DeliverySummary.h"

#include <algorithm>

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/services/ErrorTraps.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textProjectWord{21041}, textListNotPrinted{21513}, textNoDepth{24036},
    textNotSubmitted{48503};

constexpr char missing[] = "--";
// The place of the mark in a row made by cellsOf(). choose() and chosenRow() read the key from
// there, so it must move along with the columns.
constexpr int markColumn = 1;
constexpr int poundsPerFoot = 0;  // a unit of line loads

// Cuts the last eight characters when the word is found, so "Tapered Profile" becomes "Tapered".
// The search leaves out the blank, so a name that is just "Profile" is found too; the minimum then
// cuts its seven characters instead of letting the size wrap below zero. The names in the table
// have to end with the word.
std::string profileName(TextDatabase& texts, int profile) {
    constexpr Text suffix = " Profile";
    std::string name = texts.sGetTableText("ProfilesForCBO", profile);
    if (findText(name, suffix.substr(1)) != Text::npos)
        name.resize(name.size() - std::min(name.size(), suffix.size()));
    return name;
}

// The cells of one truss. What its row lacks, or holds in a form that cannot be shown, is "--".
DeliverySummary::Row cellsOf(const Units& units, const Rows& truss) {
    TextDatabase& texts = units.services.texts;
    // An Error is caught for each cell, so one unreadable value costs its own cell and not the
    // whole list.
    const auto cell = [&](Text column, const auto& wording) -> std::string {
        try {
            return isNull(truss[column]) ? missing : wording(truss[column]);
        } catch (const Error&) {
            return missing;
        }
    };
    // A price figure shows from the status copiedClean upwards, compared by number, and when it is
    // not noValue. The status is read inside the wording, so that an Error from it also ends as
    // "--" through cell().
    const auto price = [&](Text column, const auto& wording) {
        return cell(column, [&](const Value& value) -> std::string {
            const bool priced = as<int>(truss["MemberStatus"]) >= numberOf(DesignStatus::copiedClean);
            return priced && as<double>(value) != noValue ? wording(plain(as<double>(value))).text : missing;
        });
    };
    const auto depths = [&](const Value& profile) {
        return DepthText(units, as<int>(profile), as<double>(truss["Left_TrussDepth"]),
                         as<double>(truss["RidgeDepth"]), as<double>(truss["Right_TrussDepth"]));
    };
    // The order must match DeliverySummary::headings, since names and cells are paired by
    // position. The mark is read without cell(), because it serves as a key and "--" would name no
    // truss.
    return {
        cell("Quantity", [](const Value& quantity) { return textOf(quantity); }),
        textOf(truss["MemberTypeID"]),
        cell("Series", [&](const Value& code) { return texts.sGetTableText("SeriesForCBO", as<int>(code)); }),
        cell("Profile", [&](const Value& code) { return profileName(texts, as<int>(code)); }),
        cell("Profile", depths),
        price("PricingLength",
              [&](Text inches) { return units.ConvertLength(inches, baseUnit, lengthFraction); }),
        price("PriceLoad",
              [&](Text load) {
                  return units.ConvertLoad(Quantity::lineLoad, load, baseUnit, poundsPerFoot, "0");
              }),
        cell("MemberStatus",
             [&](const Value& code) { return texts.sGetTableText("MemberStatusForCBO", as<int>(code)); }),
    };
}

// Every page has the heading, and the names of the columns.
class ListPrint {
public:
    ListPrint(Canvas& pages, std::string heading, const std::vector<DeliverySummary::Row>& rows)
        : pages(pages), heading(std::move(heading)), rows(rows) {}

    // The font is set before measuring because the widths depend on it, and the columns are
    // measured before the head, whose rule needs their edges.
    void draw() {
        pages.font = {.size = 9, .bold = true};
        measureColumns();
        drawHead();
        for (const DeliverySummary::Row& row : rows) {
            // Tested before a row is drawn, so a full last page is not followed by an empty one.
            // On a page 15840 twips high a row may start at 15200 at the latest; the first starts
            // at 1270, which gives 50 rows.
            if (top + lineHeight > pages.area().y - margin) {
                pages.newPage();
                drawHead();
            }
            drawRow(row);
        }
        pages.finish();
    }

private:
    static constexpr double margin = 360, gap = 240, lineHeight = 280;  // twips

    // Each column is as wide as its widest text, name included, so an empty list still gets proper
    // columns. With a widest text of 500 the second column starts at 360 + 500 + 240 = 1100. The
    // edges are appended, so this may run once per print.
    void measureColumns() {
        for (std::size_t column = 0; column < names.size(); ++column) {
            double width = pages.extent(names[column]).x;
            for (const DeliverySummary::Row& row : rows) width = std::max(width, pages.extent(row[column]).x);
            edges.push_back(edges.back() + width + gap);
        }
    }

    // Sets bold itself, since a new page comes after plain rows, and leaves it off for the rows
    // that follow. The names start at 360 + 560 = 920 and move top to 1200, where the rule is
    // drawn; a quarter line more makes 1270.
    void drawHead() {
        pages.font.bold = true;
        pages.at = {margin, margin};
        pages.print(heading);
        top = margin + 2 * lineHeight;
        drawRow(names);
        pages.line({margin, top}, {edges.back() - gap, top});
        top += lineHeight / 4;
        pages.font.bold = false;
    }

    void drawRow(const DeliverySummary::Row& cells) {
        for (std::size_t column = 0; column < cells.size(); ++column) {
            pages.at = {edges[column], top};
            pages.print(cells[column]);
        }
        top += lineHeight;
    }

    Canvas& pages;
    const std::string heading;
    // Refers to the caller's list, which must stay unchanged until draw() returns.
    const std::vector<DeliverySummary::Row>& rows;
    const DeliverySummary::Row names{DeliverySummary::headings.begin(), DeliverySummary::headings.end()};
    std::vector<double> edges{margin};  // the left one of each column, and one behind the last
    double top = 0;                     // of the next row
};

}  // namespace

// For depths of 20, 48 and 30, a parallel profile words 20, a tapered one 20 and 30, and the three
// peaked ones all of them. A number outside these profiles leaves the switch and gets the caption
// for no depth.
std::string DepthText(const Units& units, int profile, double left, double ridge, double right) {
    const auto depth = [&](double inches) { return units.FormatLength(inches, false, 1); };
    switch (static_cast<TrussProfile>(profile)) {
        case TrussProfile::parallel:
            return depth(left);
        case TrussProfile::tapered:
            return depth(left) + "/" + depth(right);
        case TrussProfile::pitched:
        case TrussProfile::radiusPitched:
        case TrussProfile::scissors:
            return depth(left) + "/" + depth(ridge) + "/" + depth(right);
    }
    return units.services.texts.caption(textNoDepth);
}

void DeliverySummary::show(const std::string& release, const std::string& mark) {
    // refresh() passes in strings that belong to chosen itself. The new keys are built in full
    // before they replace the old ones; clearing chosen first would empty the arguments.
    chosen = {engine.records.identity.ProjectNumber, release, unusedAreaName, mark};
    about = ReleaseDescription(engine.services.texts, engine.job, chosen);
    trusses.clear();
    for (Rows rows = engine.job.JobDB.read("qryGetTrussIDsForDefaultsGrid", chosen.parameters()); rows.any();
         rows.next())
        trusses.push_back(cellsOf(engine.units, rows));
    // A mark that is not found gives -1, which becomes the first row. In an empty list row 0 does
    // not exist either, and choose() clears the mark.
    choose(std::max(chosenRow(), 0));
}

// A row outside the list is allowed and leaves no truss chosen.
void DeliverySummary::choose(int row) {
    chosen.MemberTypeID = row >= 0 && row < std::ssize(trusses) ? trusses[row][markColumn] : "";
}

int DeliverySummary::chosenRow() const {
    const auto found = std::ranges::find_if(
        trusses, [&](const Row& row) { return sameText(row[markColumn], chosen.MemberTypeID); });
    return found == trusses.end() ? -1 : static_cast<int>(found - trusses.begin());
}

std::string DeliverySummary::printHeading() const {
    return engine.services.texts.caption(textProjectWord) + " " + chosen.ProjectNumber + ", " +
           engine.records.identity.ProjectName + ", R" + chosen.ReleaseNumber + " - " + trimmed(about);
}

void DeliverySummary::print(Canvas& pages, const std::function<void()>& send) const {
    try {
        // send() is reached after the whole list has been drawn, so pages broken off by an Error
        // are not handed over.
        ListPrint(pages, printHeading(), trusses).draw();
        send();
    } catch (const Error& error) {
        prompt(engine.services,
               plain(error.number) + ". " + error.what() + engine.services.texts.caption(textListNotPrinted),
               boxOK);
    }
}

void DeliverySummary::submit() {
    trapped(
        engine.services, [&] { engine.pricing.SubmitDeliveries(chosen.ProjectNumber, chosen.ReleaseNumber); },
        [&](const Error&) { prompt(engine.services, textNotSubmitted); });
    // Stands outside the trap, so an Error while reading again is not reported as a failed
    // submission.
    refresh();
}

}  // namespace trelvapi
