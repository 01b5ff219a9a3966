// For what cannot be edited, but is there to be read.
#pragma once

class QWidget;

namespace trelvapi {

// Its labels, boxes and lists keep the colour of their texts when they are disabled. Its buttons fade.
void keepLegible(QWidget& frame);

// For good: nothing about them then looks as if it could be opened.
void showListsAsLabels(QWidget& frame);

}  // namespace trelvapi
