// A list of series, depths or spacings, in which one entry or several are picked.
#pragma once
#include <QListWidget>
#include <functional>
#include <vector>

#include "member/editing/ProductChoices.h"
#include "platform/qt/EditBox.h"

namespace selvara {

class cListBoxExt : public QListWidget {
public:
    explicit cListBoxExt(const QString& name);  // its objectName

    // Reports all rows that are picked then.
    void onPicked(std::function<void(std::vector<int> rows)> listener) { picked = std::move(listener); }
    // The box for a value that is not listed. While one is being typed there, no entry shows as picked.
    void MyPartner(platform::EditBox& box);

    void MultiSelect(bool several) { setSelectionMode(several ? ExtendedSelection : SingleSelection); }
    void SetupListBox(ProductChoices choices);  // reports nothing

    QSize sizeHint() const override { return minimumSizeHint(); }  // it takes the room that it is given

private:
    void showEntries();
    void showPicks(const std::vector<int>& rows);
    void reportPicks();

    ProductChoices shown;
    platform::EditBox* partner = nullptr;
    std::function<void(std::vector<int>)> picked;
};

}  // namespace selvara
