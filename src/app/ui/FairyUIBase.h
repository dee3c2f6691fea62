#pragma once

#include "app/ui/PanelAction.h"
#include "core/Sounds.h"
#include "engine/ui/Ui.h"
#include "engine/world/SceneObject.h"

enum class PanelName;

/// A window. It stands on the scene object of its component, which is named after its PanelName:
///     class MissOutWindow : public FairyUIBase {
///         Ref<ui::Button> btn_yes, btn_no;        // found by name before OnInit
///         const FieldList& Fields() const override;  // FIELDS(MissOutWindow, btn_yes, btn_no)
/// and is made known by `RegisterWindow<MissOutWindow>(PanelName::MissOutWindow)`. It is built at its first
/// show, then shown and hidden any number of times. `engine/ui/files/README.md` shows a whole one.
class FairyUIBase : public Component {
public:
    Ref<ui::Group> mainUI;
    ActionItemBase actionItemBase; ///< of this show; gone once hidden

    virtual void OnInit() {}           ///< once, when all children are bound
    virtual void OnAddEvent() {}       ///< once, after it: handlers of buttons and lists
    virtual void DoShowAnimation();    ///< at every show; sets the texts and guards the first half second
    virtual void DoHideAnimation();    ///< at every hide that keeps the window
    virtual void OnLanguageChange() {} ///< sets the texts that no file holds, also while hidden

    void OnCreated() override;

protected:
    /// The payload of this show, or null without one. One of another type is an error in the log.
    template <class Item> const Item* Payload() const {
        ExpectPayload(typeid(Item));
        return std::any_cast<Item>(&actionItemBase);
    }
    /// A copy of it, which outlasts the hiding.
    template <class Item> Item PayloadOrDefault() const {
        const Item* item = Payload<Item>();
        return item ? *item : Item();
    }

    void CloseForLackOfPayload(); ///< an error in the log, and the end of the window

    /// What a button does, in place of what it did: `OnClick(btn_buy, &Shop::Buy)`, or a lambda that may
    /// capture `this`. The sound comes first. Dead while the window is decided or on its way out.
    void OnClick(const Ref<ui::Object>& button, OwnCall call, UISound sound = UISound::Click);
    /// The same for a press that decides: all these buttons are dead from then on, until the next show.
    void OnDecision(const Ref<ui::Object>& button, OwnCall call, UISound sound = UISound::Click);
    void UndoDecision() { isDecided_ = false; } ///< its payment or its film has failed

    /// For DoHideAnimation: hides when the transition has ended, then calls. False, and nothing happens, when
    /// it was hidden this way since its last show. A new show breaks it off.
    bool HideAfter(
        const Ref<ui::Transition>& transition, OwnCall then = [] {});

    template <class T> T& GetChild(std::string_view path) { return mainUI->Get<T>(path); }
    static std::string TranslateText(std::string_view textId);
    void ShowTip(const std::string& text);
    void ShowTipAction(const std::string& text, std::function<void()> action);
    static void ShowPanel(PanelName panel);
    static void HidePanel(PanelName panel);
    static void GoBack(); ///< for the back button of a screen: see Navigation
    void HideCurPanel();
    void DestoryCurPanel();
    PanelName OwnName() const { return name_; }
    /// It takes no press for half a second: once in the life of the window, and whenever it comes over a
    /// fight by itself and asks something there.
    void ResetZhezhao();

private:
    friend class FairyUIManager;
    void BeginShow();
    void ExpectPayload(const std::type_info& type) const;

    PanelName name_{};
    bool isInit_ = false, wasGuarded_ = false, isDecided_ = false;
    Ref<ui::Transition> leaving_; ///< from HideAfter to the next show
};

struct WindowClass {
    const ComponentType* type;
    std::string component; ///< "UI/BuyTipPanel"
};
std::map<PanelName, WindowClass>& WindowClasses();

std::string ComponentOf(PanelName panel);

template <std::derived_from<FairyUIBase> Window> void RegisterWindow(PanelName panel) {
    const std::string component = ComponentOf(panel);
    WindowClasses()[panel] = {&componentType<Window>, component};
    ui::RegisterBound<Window>(component);
}
