#pragma once

#include "app/ui/Payloads.h"
#include "core/EngineNotifications.h"
#include "engine/ui/objects/Bind.h"
#include "engine/ui/objects/Build.h"
#include "engine/world/SceneObject.h"

/// A window. It stands on the scene object of its component, which is named after its PanelName:
///     class MissOutWindow : public FairyUIBase {
///         Ref<ui::Button> btn_yes, btn_no;        // found by name before OnInit
///         Ref<ui::Transition> show;
///         const FieldList& Fields() const override;  // FIELDS(MissOutWindow, btn_yes, btn_no, show)
/// and is made known by `RegisterWindow<MissOutWindow>(PanelName::MissOutWindow)`. It is built at its first
/// show, then shown and hidden any number of times.
class FairyUIBase : public Component {
public:
    Ref<ui::Group> mainUI;
    ActionItemBase actionItemBase; ///< of this show; gone once hidden

    virtual void OnInit() {}           ///< once, when all children are bound
    virtual void OnAddEvent() {}       ///< once, after it: handlers of buttons and lists
    virtual void DoShowAnimation();    ///< at every show; sets the texts and guards the first half second
    virtual void DoHideAnimation();    ///< at every hide that keeps the window
    virtual void OnLanguageChange() {} ///< sets the texts, also while hidden

    void OnCreated() override;
    void OnDestroyed() override;

protected:
    /// The payload of this show, or null when it is of another kind.
    template <class Item> const Item* Payload() const { return std::any_cast<Item>(&actionItemBase); }

    template <class T> T& GetChild(std::string_view path) { return mainUI->Get<T>(path); }
    static std::string TranslateText(std::string_view textId);
    void ShowTip(const std::string& text);
    void ShowTipAction(const std::string& text, std::function<void()> action);
    static void ShowPanel(PanelName panel);
    static void HidePanel(PanelName panel);
    void HideCurPanel();
    void DestoryCurPanel();
    PanelName OwnName() const { return name_; }
    /// Takes all touches for half a second, once in the life of the window.
    void ResetZhezhao();

private:
    friend class FairyUIManager;
    PanelName name_{};
    bool isInit_ = false, wasGuarded_ = false;
    Ref<ui::Object> guard_;
};

struct WindowClass {
    const ComponentType* type;
    std::string component; ///< "UI/BuyTipPanel"
};
std::map<PanelName, WindowClass>& WindowClasses();

template <std::derived_from<FairyUIBase> Window> void RegisterWindow(PanelName panel) {
    const UIPackageName package = PanelTable::PackageOf(panel).value_or(UIPackageName::Common);
    const std::string component = std::string(PanelTable::NameOf(package)) + "/" + std::string(NameOf(panel));
    WindowClasses()[panel] = {&componentType<Window>, component};
    ui::RegisterBound<Window>(component);
}
