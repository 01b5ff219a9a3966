// The loads on the member; after the toolbar's "Graph" also its shears and moments.
#pragma once
#include "member/workspace/Workspace.h"
#include "platform/qt/PictureBox.h"

namespace selvara {

class LoadsView : public platform::PictureBox {
public:
    explicit LoadsView(Workspace& workspace);

    void display();  // out of sight it waits until it is shown
    bool showsGraphs() const;

protected:
    void resizeEvent(QResizeEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    bool draw();  // false when it cannot
    void drawLoads();

    Workspace& workspace;
};

}  // namespace selvara
