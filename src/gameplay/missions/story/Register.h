#pragma once

/// Names the controllers of story missions for content.
void RegisterStory();
