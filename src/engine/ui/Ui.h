#pragma once

// All that a window needs. `files/README.md` shows how one is written.
#include "engine/ui/contents/Holder.h"
#include "engine/ui/contents/Loader.h"
#include "engine/ui/contents/Picture.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Cells.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/objects/Bind.h"
#include "engine/ui/objects/Build.h"
#include "engine/ui/objects/Shown.h"
