// The tabs of the Defaults window, and the controls that they have in common.
#pragma once
#include "truss/defaults/ProjectDefaults.h"
#include "truss/workspace/window/View.h"

namespace platform {
class Printer;
}

namespace trelvapi {

struct DefaultsContext {
    Engine& engine;
    Defaults& rules;
    View& window;
    std::function<void(JobLevel)> browse;
};

class DefaultsTab : public QWidget, public View {
public:
    void display() override;  // the controls that were made here

protected:
    explicit DefaultsTab(const DefaultsContext& context);

    void changed() override { context.window.display(); }

    // These controls edit a value, and show it by themselves.
    platform::EditBox* valueBox(const QString& name, DefaultsBox value, TextId help, int characters,
                                platform::KeyFilter keys);
    platform::EditBox* percentBox(const QString& name, DefaultsBox value, TextId help);
    platform::InputCombo* valueList(const QString& name, DefaultsList value, std::optional<TextId> help = {});
    QCheckBox* valueTick(const QString& name, bool DesignParameterInput::*value, TextId caption, TextId help);

    // A list of texts, of which a pick reports the text.
    platform::InputCombo* nameList(const QString& name, TextId help,
                                   std::function<void(const std::string&)> picked);

    QPushButton* browseButton(JobLevel level, TextId help);
    static QWidget* panel(QLayout* content);  // to hide or disable it as one
    platform::Section* frame(const QString& name, TextId caption, QLayout* content);

    const DefaultsContext context;
    Engine& engine = context.engine;
    Defaults& rules = context.rules;

private:
    std::vector<std::function<void()>> showings;
};

DefaultsTab* makeProjectTab(const DefaultsContext& context, platform::Printer& printer);
DefaultsTab* makeParametersTab(const DefaultsContext& context);
DefaultsTab* makeSystemTab(const DefaultsContext& context);
DefaultsTab* makeDeflectionTab(const DefaultsContext& context);

}  // namespace trelvapi
