#include "core/Daily.h"

#include "core/TimeMgr.h"
#include "engine/base/DateText.h"

Daily Daily::Today() { return {TimeMgr::Instance()->Today()}; }

std::string Daily::Text() const { return WriteDay(date); }
