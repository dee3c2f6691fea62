/*
 * Registers CardMgr as a component under the name "CardMgr".
 */
#include "rules/progress/offers/Register.h"

#include "rules/progress/offers/CardMgr.h"

void RegisterCards() { RegisterComponent<CardMgr>("CardMgr"); }
