// The pages of a report, as the Print page and the batch keep them.
#pragma once
#include "member/workspace/Reports.h"
#include "platform/qt/PageDocument.h"

namespace selvara {

struct ReportPages : ReportDocument {
    platform::Canvas& canvas() override { return pages; }
    void clear() override { pages.clearDocument(); }
    bool hasPages() const override { return pages.pageCount() > 0; }
    void savePdf(const platform::Path& file) override { pages.savePdf(file); }

    platform::PageDocument pages;
};

}  // namespace selvara
