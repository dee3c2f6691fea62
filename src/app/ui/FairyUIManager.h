#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/Navigation.h"
#include "app/ui/PanelTable.h"
#include "app/ui/Texts.h"
#include "core/TSingleton.h"

struct CountryEntity;
struct GetRewardWindowItem;
namespace ui {
class Holder;
class Text;
} // namespace ui

/// Owns every window: makes it at its first show, shows, hides and ends it by its PanelName. Windows live
/// across scenes; a scene switch ends those of the side that is left.
///     FairyUIManager::Instance()->ShowPanelNew(PanelName::MissOutWindow, MissOutWindowItem{.panel = offer});
/// Packages come by themselves with their windows.
class FairyUIManager : public TSingleton<FairyUIManager>, public Navigation {
public:
    /// Null, with an error in the log, for a name that no class is registered for.
    FairyUIBase* ShowPanelNew(PanelName panel, ActionItemBase payload = {});
    /// Returns to a screen of the menus, behind it the background and above it the status bar.
    void ShowMenu(PanelName screen, TiaoZhuanType reason = TiaoZhuanType::None, ActionItemBase payload = {});
    /// The action runs first, whether the window is there or not.
    void HidePanelNew(PanelName panel, const PanelAction& action = {}, bool destroy = false);

    bool PanelIsShow(PanelName panel) const;
    bool GetPanelVisible(PanelName panel) const { return PanelIsShow(panel); }
    /// A window with a button for Enter or Escape is open. It has keys and mouse, also above a running fight.
    bool AwaitsAnswer(const FairyUIBase* except = nullptr) const;
    ui::Group* GetPanelObj(PanelName panel) const; ///< null when it is not there
    template <class Window> Window* GetPanel(PanelName panel) const {
        return dynamic_cast<Window*>(Find(panel));
    }

    void HideAllGameOutPanel(std::span<const PanelName> keep); ///< those to keep are only hidden
    void HideAllGameIn();
    void HideAllGameOut(PanelName keep, bool hide);
    bool BagShow() const;

    /// Forgets the files of a package. What was made from them stays as it is.
    void RemovePackage(std::string_view name);
    void RemoveUIPackage();    ///< on the way into a mission
    void RemoveFightPackage(); ///< on the way back

    /// The text in the player's language; the id itself when there is none.
    std::string GetLanguageStr(std::string_view id) const;
    /// Types it sign by sign, in real time. A text with markup stands at once.
    void ShowDotext(const std::string& text, float seconds, ui::Text& field);

    void ShowTipWindow(std::string_view textId, std::string_view key = "");
    void ShowTipWindowList(std::vector<std::string> texts);
    void ShowGetRewardWindow(GetRewardWindowItem item);
    bool Active = false; ///< a toast shows, and others are dropped

    void SetNewChapterTip(); ///< a chapter has opened
    void GetNewChapterTip(); ///< tells it, once

    /// A template of the effects table, in a holder of a window.
    void CreateUIEffectByEffectId(std::string_view effectId, ui::Holder& holder);

    const CountryEntity* GetRandomCountry() const;
    const CountryEntity* GetRandomCountry(int rank) const;

    // Addresses of pictures.
    static std::string GetWeaponURl(const std::string& name) { return "GunImage/" + name; }
    static std::string GetPanelBGPhotoPath(const std::string& name) { return "PanelBG/" + name; }
    static std::string GetFlagPhotoPath(const std::string& name) { return "Flag/" + name; }

    PanelName curPage{}; ///< the page shown last

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void Open(PanelName panel, ActionItemBase payload) override;
    void Close(PanelName panel, bool destroy) override { HidePanelNew(panel, {}, destroy); }
    void FollowLanguage() { Texts::GiveToWindows(); }
    FairyUIBase* Find(PanelName panel) const;
    FairyUIBase* Create(PanelName panel, ActionItemBase payload);
    void LeaveScreens(PanelName next);
    void End(PanelName panel);
    std::vector<PanelName> Of(PanelSide side) const;
    Routine Type(std::vector<std::string> steps, float seconds, Ref<ui::Text> field);

    std::array<Ref<ui::Group>, PanelTable::LayerCount> layers_;
    std::map<PanelName, Ref<FairyUIBase>> windows_;
    std::vector<const CountryEntity*> randomCountryEntity_;
};
