#pragma once

// All that a window needs. `files/README.md` shows how one is written.
#include "engine/ui/objects/Bind.h"
#include "engine/ui/objects/Build.h"
#include "engine/ui/objects/Button.h"
#include "engine/ui/objects/Holder.h"
#include "engine/ui/objects/List.h"
#include "engine/ui/objects/Loader.h"
#include "engine/ui/objects/Picture.h"
#include "engine/ui/objects/Shown.h"
#include "engine/ui/objects/Slider.h"
#include "engine/ui/objects/TextInput.h"
