#pragma once

#include <functional>
#include <map>
#include <string>

/// What stands behind HostService: the account, the boards, the mail and the films of this one machine.
namespace desk {

using Fields = std::map<std::string, std::string>;     ///< of a request
using Reply = std::function<void(const std::string&)>; ///< takes the answer, mostly JSON

} // namespace desk
