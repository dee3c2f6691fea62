/*
 * Names the members of text, tip and country rows, with one text column for each language.
 */
#include "data/rows/Texts.h"

FIELDS(LanguageEntity, id, CN_s, EN, TC, JP, RU, FR, DE, ES, PT, RI, MY)
FIELDS(GameTipEntity, id, desc, icon, title, info)
FIELDS(CountryEntity, id, name, index, photoF, photoY)
