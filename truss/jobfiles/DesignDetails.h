// The result of a truss's design in the job file: its bridging rows, panels, webs and chord grades.
//
// The rows of a table are replaced as a whole: the old ones are marked, and deleted when the new ones are
// written. That is one transaction here, but a file from elsewhere may hold marked rows of a save that broke
// off.
#pragma once
#include <functional>

#include "JobFile.h"
#include "QWVirtualForms/cListBox.h"
#include "truss/properties/Properties.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/StoredDesign.h"
#include "truss/services/Services.h"

namespace trelvapi {

class NewRows;

enum class DetailTable { bridging, panels, panelMisc, webs, chords };

// Each function replaces the truss's rows of one table. When a new row cannot be written it keeps the old
// ones, says so in the list and answers False. Any other failure throws.
class DetailWriter {
public:
    DetailWriter(Services& services, JobFile& job, int member, quenmar::cListBox& lstOverLoaded)
        : services(services), job(job), member(member), lstOverLoaded(lstOverLoaded) {}

    bool SaveBridgingDesigns(const Table<BridgingPin>& pins);
    bool SavePanelDesigns(const FixedPanelLayout& layout);
    bool SavePanelMisc(const FixedPanelLayout& layout);
    bool ReplaceWebDesigns(const Table<WebDesign>& webs, const Table<WebMaterialRow>& materials);
    bool ReplaceChordDesigns(const ByChord<ChordGradeRecord>& chords,
                             const Table<ChordMaterialRow>& materials);

private:
    bool replace(DetailTable table, const std::function<void(NewRows&)>& write);

    Services& services;
    JobFile& job;
    int member;
    quenmar::cListBox& lstOverLoaded;
};

// Removes the truss's rows from all five tables. False when that fails, which is reported.
bool ClearDesignDetails(Services& services, JobFile& job, int member);

void DeleteMarkedRows(JobFile& job, int member, DetailTable table);

struct DetailsRead {
    bool found = false;   // and taken; else the record is as it was
    bool marked = false;  // the table holds marked rows of the truss
};

// Reads the rows of bridging. Their number goes to NumberBridgingRows.
DetailsRead ReadBridgingLocations(const JobFile& job, int member, BridgingState& bridging,
                                  Table<BridgingPin>& pins);

// Reads the panel layout, but only a complete one: with as many groups on each chord as its summary counts.
DetailsRead ReadPanelLayout(const JobFile& job, int member, FixedPanelLayout& layout);

// Reads the webs into Materials.Webs and FixedWebMaterials. Webs that do not fit the materials of today are
// reported, and none is taken.
DetailsRead LoadWebDesigns(Services& services, const JobFile& job, int member,
                           const Table<WebMaterialRow>& materials, StoredDesign& design);

DetailsRead LoadChordDesigns(const JobFile& job, int member, ByChord<ChordGradeRecord>& chords);

}  // namespace trelvapi
