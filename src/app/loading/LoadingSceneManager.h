#pragma once

#include "app/ui/PanelAction.h"
#include "core/TSingleton.h"
#include "core/Types.h"

enum class PanelName;
enum class TiaoZhuanType;

/// Leads from the menus into a mission and back. Mode and row must stand on GameController before. One switch
/// at a time: calls during one are logged and do nothing.
class LoadingSceneManager : public TSingleton<LoadingSceneManager> {
public:
    LoadType loadType = LoadType::Ui; ///< of the switch under way, or the last one
    PanelName panelName{};            ///< what "Main" opens
    TiaoZhuanType reason{};           ///< why it does
    ActionItemBase payload;           ///< with which it does

    void Init();
    /// To "Main", where it opens this window.
    static void LoadUI(PanelName panel, TiaoZhuanType reason = {}, ActionItemBase payload = {});
    static void LoadScene(); ///< into the scene of the mode's row
    static bool IsLoading(); ///< a switch is under way

private:
    bool Begin(LoadType type);
};
