#pragma once

#include "host/desk/Request.h"

#include <array>

namespace UCommonModule {

enum class UPlatType { GP, IOS, CN };
constexpr auto NamesOf(UPlatType) { return std::to_array<std::string_view>({"GP", "IOS", "CN"}); }

/// The desktop's way to the host: an action by its name, "ranks_getR100", with its fields.
namespace TestHelper {

/// False, and no reply will come, when there is no host.
bool invoke(std::string_view action, std::string_view platform, const desk::Fields& fields,
            desk::Reply reply);
/// The same, marked as one for the server behind the host.
bool redirect(std::string_view action, std::string_view platform, desk::Fields fields, desk::Reply reply);

} // namespace TestHelper
} // namespace UCommonModule
