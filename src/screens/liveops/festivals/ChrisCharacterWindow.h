#pragma once

#include "app/ui/FairyUIBase.h"

/// The winter fair: a snowman and the winter post turn round each other, and ways lead to the candy shop, the
/// boxes and the map. The pair waits for its bundles.
class ChrisCharacterWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override { ShowTimeLeft(); }
    void OnFrame() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    void ShowTimeLeft();
    void ShowDownload();
    void ShowPair();
    SceneObject& PutFigure(std::string_view suit, glm::vec3 place, float yaw);

    Ref<ui::Loader> Gloader_bg;
    Ref<ui::Object> btn_close, btn_sugarshop, btn_lottery, btn_event, btn_redownload;
    ui::Child<ui::Group> remain{"btn_lottery.badge"}; ///< how many boxes are held
    Ref<ui::Text> text_endtime;
    Ref<ui::Holder> Ggraph_mode_axis;
    Ref<ui::ProgressBar> bar;
    Ref<ui::Controller> download;
    Ref<ui::Transition> show, chose, redownload;

    Ref<SceneObject> modeFather_; ///< carries both, and turns; only while the window shows
    bool startDownLoad_ = false;
};
