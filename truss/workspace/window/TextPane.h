// A long text to read, in letters of one width.
#pragma once
#include <QPlainTextEdit>

#include "platform/Value.h"

namespace trelvapi {

class TextPane : public QPlainTextEdit {
public:
    explicit TextPane(const QString& name);  // its objectName

    void display(platform::Text text, int points);  // the same text again stays where it was scrolled to
};

}  // namespace trelvapi
