/*
 * Lists the members that the views of lost and returned gifts hand out through Fields().
 */
#include "screens/side/range/GiftNumbers.h"

FIELDS(KilledGuest, text_giftnumber, show)
FIELDS(ReturnedGift, text_giftnumber)
