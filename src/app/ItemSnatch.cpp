/*
 * Gives ItemSnatch its field list, naming all nine of its members.
 */
#include "app/ItemSnatch.h"

FIELDS(ItemSnatch, item, isWeapon, id, count, probilty, quality, uncertain, uncertainTimes, isHave)
