// Saves the reports of all types that are ticked in the project tree.
#pragma once
#include "Page.h"

class QLabel;

namespace selvara {

class BatchPage : public Page {
public:
    explicit BatchPage(PageWindow& owner);

    void display() override;

private:
    void saveAll();

    QLabel *folder, *ticked;
};

}  // namespace selvara
