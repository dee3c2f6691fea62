/*
 * Names the members of five kinds of effect and material rows for their field lists.
 */
#include "data/rows/Effects.h"

FIELDS(EffectEntity, id, name, prefab, layer)
FIELDS(EffectUIEntity, id, name, prefab, rotate, scale)
FIELDS(EmojiEntity, id, name, material, icon)
FIELDS(MaterialEntity, id, name)
FIELDS(GameEffectEntity, id, name, prefab)
