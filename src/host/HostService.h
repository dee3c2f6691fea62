#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

/// Takes the place of the phone's host application: a small service in this process that answers for account
/// and parameters without a server.
namespace HostService {

/// Soon, when whatever stands in the scene has begun, the parameter list comes unasked, as a phone's would.
void Start();

/// The host has sent this list: `{"status": 1, "param": {"logDebug": 1}, "datetimes": "2026-12-26
/// 08:30:00"}`.
void DeliverPackageList(std::string_view reply);

/// One line of the logs by which the game's makers see how it is played: an event and its texts.
using GameLog = std::initializer_list<std::pair<const char*, std::string>>;
void SendGameLog(std::string_view event, const GameLog& texts);

} // namespace HostService
