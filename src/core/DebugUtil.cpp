#include "core/DebugUtil.h"

#include "engine/base/Log.h"

void DebugUtil::Log(std::string_view message) {
    if (mIsDebugOn)
        ::Log::Information(message);
}

void DebugUtil::LogWarning(std::string_view message) {
    if (mIsDebugOn)
        ::Log::Warning(message);
}

void DebugUtil::LogError(std::string_view message) {
    if (mIsDebugOn)
        ::Log::Error(message);
}

void DebugUtil::LogTrace(std::string_view message) {
    if (mIsDebugOn)
        ::Log::ErrorByDesign(message);
}
