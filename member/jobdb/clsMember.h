// The cursor on one member of a project file: its row of Spans, and the rows of Application, Product, Loads
// and HoleInfo that belong to it.
#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "DocumentController.h"
#include "member/model/MemberRecords.h"
#include "member/model/clsInput.h"
#include "member/services/cJetODBC.h"

namespace selvara {

// A stored member has the id of its row, a new one an id below 0 until AddMark. Whatever changes the member
// changes its own rows only, and fails when they are gone (Error 3021).
class clsMember : public MemberRecords {
public:
    void DataSource(cJetODBC* source);  // null for none; it belongs to the controller
    clsMember Clone() const;  // for another member in the same project, whose LastSpanID is this one

    // Selects a member. One without rows still answers the names and sizes of their columns.
    void MarkID(const DocumentController& caller, std::int32_t id);
    std::int32_t MarkID() const { return spanID; }
    std::int32_t SpanID() const override { return spanID; }
    std::string CurMarkID() const { return std::to_string(spanID); }
    std::string CurSpanID() const { return CurMarkID(); }
    std::int32_t LastSpanID() const { return lastSpanID; }  // the first id: a new member's own
    std::int32_t ProjectID() const { return projectID; }
    void ProjectID(std::int32_t id);  // changes nothing for a stored member

    // A note of the controller's, which deletes the member at the next save.
    bool Deleted() const { return deleted; }
    void Deleted(bool value) { deleted = value; }

    // Runs the steps in one transaction, with a copy of this cursor that takes its place at the end. When one
    // of them fails, the file and this cursor are as before.
    void together(const std::function<void(clsMember&)>& steps);

    // What the rows of Spans, Application and Product hold. Error 94 when a value is empty that the member
    // needs, 13 for a text in the place of a number, 3021 and 3265 when a row or a column is missing.
    MemberValues values() const;
    std::string Mark() const;
    // Reads the mark of any member, also of one whose other columns cannot be read; empty when there is none.
    static std::string storedMark(cJetODBC& file, std::int32_t id);
    std::string CurAppID() const;
    std::int32_t AppClassID() const;
    int TypeUse() const;  // as SaveMemberUse takes it

    // The current row of a kind. What is not there is Null, 0 or an empty text.
    platform::Value Columns(platform::Text column, MemberRecordKind kind) const;
    int ColumnCount(MemberRecordKind kind) const override;
    std::string ColumnName(MemberRecordKind kind, int column) const override;
    int ColumnSize(platform::Text column, MemberRecordKind kind) const;  // characters of a text column
    platform::Grid GetRows(MemberRecordKind kind) const override;

    // These walk through the loads, whose three kinds have one current row, the holes and the product.
    bool IsBOF(MemberRecordKind kind) const;
    bool IsEOF(MemberRecordKind kind) const;
    void MoveFirst(MemberRecordKind kind);
    void MoveLast(MemberRecordKind kind);
    void MoveNext(MemberRecordKind kind);
    void MovePrevious(MemberRecordKind kind);  // for clients

    bool isStored() const;  // the file has its row of Spans
    // Gives the member its rows in its project, which must be stored, and selects them. Answers its new id;
    // one that was deleted elsewhere keeps its own.
    std::int32_t AddMark(platform::Text name);
    void AddFirstProject();    // for clients: the member of an empty file
    void AddNewApplication();  // for clients: begins a row that nothing stores
    void DeleteMark();
    // Deletes the project with its members.
    static void DeleteAllMarks(cJetODBC& file, std::int32_t projectID);

    void CloseMember();  // keeps nothing of the file open; OpenMember returns to the same rows
    void OpenMember();

    void EditMarkName(platform::Text name);
    void UpdateGeometry(const MemberValues& member);
    void SaveTributary(float feet);
    void SaveAppClass(const MemberValues& member);
    void SaveMemberUse(int typeUse);
    void updateProduct(const MemberValues& member);
    // For clients: changes one column of the product.
    void UpdateDesignColumn(platform::Text column, const platform::Value& value);

    // Put the rows of clsLoading::GetRows and clsHoles::GetRows in the place of the stored ones.
    void UpdateLoads(const platform::Grid& rows);
    void UpdateHoles(const platform::Grid& rows);
    void AppendLoad(LoadRow load, float duration);  // a factor, or from 10 on a percentage

    // These are for clients. The first one adds another member of this geometry, named after its number, and
    // the second one gives a member without a product this one.
    void SaveGeometry(const MemberValues& member);
    void SaveProduct(const MemberValues& member, bool saveHangers);

private:
    enum Table { spans, application, product, holes, loads, tableCount };
    static constexpr Table lists[] = {product, holes, loads};  // may hold several rows
    using ColumnValues = cJetODBC::ColumnValues;

    static Table tableOf(MemberRecordKind kind);  // tableCount when the kind has no current row
    static bool isList(MemberRecordKind kind);    // its rows can be walked through
    const platform::Rows& rowsOf(MemberRecordKind kind) const;

    platform::Database& database() const;  // Error 91 without one
    platform::Rows openTable(Table table, const platform::Value& link) const;
    platform::Rows own(Table table) const;  // on the member's row, as it is now
    void open(std::int32_t id);
    void moveTo(std::int32_t id);
    void addRows(const char* memberUse);  // and selects them
    void change(Table table, const ColumnValues& values);
    void change(Table table, const char* column, const platform::Value& value);
    void replace(Table table, std::vector<ColumnValues> rows);

    cJetODBC* file = nullptr;
    std::array<platform::Rows, tableCount> records;
    std::array<int, tableCount> placesAtClosing{};
    std::int32_t spanID = 0, projectID = 0, lastSpanID = 0;
    bool deleted = false;
};

}  // namespace selvara
