/*
 * Withdraws a caption on disabling, unless another has replaced it.
 */
#include "gameplay/missions/cutscenes/CGCaption.h"

FIELDS(CGCaption, text)

void CGCaption::OnDisabled() {
    if (Shown == this)
        Shown = nullptr;
}
