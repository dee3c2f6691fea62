#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

/// The plain choice of what to play: today's photo jobs and the candy yard, which no other window starts,
/// beside the way to the map. After a won level it may offer a part for less.
class ChoosePanel : public FairyUIBase {
public:
    static void OpenFor(MissionType mode); ///< on its tab
    void OnAddEvent() override;
    void DoShowAnimation() override; ///< on the tab that `Navigation::PassIndex` asks for, once
    void OnLanguageChange() override { ShowJobs(); }
    const FieldList& Fields() const override;

private:
    struct JobRow : ui::View {
        Ref<ui::Text> title, value;
        Ref<ui::Loader> sign; ///< of what the value counts
        const FieldList& Fields() const;
    };
    struct Job {
        std::string icon, title, value;
        std::function<void()> start;
        std::string sign{};
    };
    using Jobs = std::vector<Job>;

    void ShowJobs();
    static Jobs MapJobs();
    static Jobs PhotoJobs();
    static Jobs CandyJobs();

    Ref<ui::Button> btn_back, btn_candy;
    ui::Cells<JobRow> list_jobs;
    Ref<ui::Controller> tab;
};
