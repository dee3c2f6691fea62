#pragma once

namespace ui {
class Group;
}

/// Fills a group that holds `text_title`, `text_desc` and `lab_com` with what the running mission is about
/// and the photo of whom it is about. Hidden when no mission runs.
void ShowMissionInfo(ui::Group& info);
