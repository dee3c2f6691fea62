/*
 * Defines Fields() for each view from the members named.
 */
#include "screens/fight/signs/Views.h"

FIELDS(KillBanner, icon, text_desc, show, kill)
FIELDS(HurtArrow, show)
FIELDS(HeadBar, sign, tomid, tolow)
FIELDS(PartnerBar, text_number)
