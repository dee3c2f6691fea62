#pragma once

#include "engine/world/Component.h"
#include "host/desk/Films.h"
#include "host/desk/Server.h"
#include "host/desk/TrueDate.h"

/// Takes the place of the phone's host application, in this process: nothing leaves the machine. The game
/// does not come here; it asks through USDKUtils, VXRSDK, GameEvents and the folder `answers`. Its values
/// stand in content/templates/managers/. A test chooses what it answers:
///     HostService::Current()->scripts["ranks_getR100"] = {.text = "{}", .seconds = 3};
///     HostService::Current()->films.outcome = desk::Films::Outcome::Watched;
class HostService : public Component {
public:
    /// Whatever the machine's own network does. Off: every request gets an empty text at once.
    bool haveInternet = true;
    desk::Fields parameters; ///< the remote values, by their names
    desk::Server server;
    desk::Films films;

    struct Script {
        static constexpr double Never = std::numeric_limits<double>::infinity();
        std::optional<std::string> text = {}; ///< in place of the server's, which then hears nothing
        double seconds = 0.05;                ///< of real time, until the answer comes
    };
    std::map<std::string, Script, std::less<>> scripts; ///< by action

    /// The one of the scene, or a bare one. When whatever stands in the scene has begun, its list of
    /// parameters comes unasked, and again after each midnight, and when the date was wrong. Both let a film
    /// end first.
    static HostService& Start();
    static HostService* Current(); ///< null before the start

    /// The actions are those of `desk::Server::Answer`.
    void Ask(std::string_view action, const desk::Fields& fields, desk::Reply reply);

    /// The host has sent this list: `{"status": 1, "param": {"logDebug": 1}, "datetimes": "2026-12-26
    /// 08:30:00"}`.
    static void DeliverPackageList(std::string_view reply);

    /// One line of the logs by which the game's makers see how it is played: an event and its texts.
    using GameLog = std::initializer_list<std::pair<const char*, std::string>>;
    static void SendGameLog(std::string_view event, const GameLog& texts);
    static void SendEvent(std::string_view event, const GameLog& texts); ///< the same, for analytics

    void OnFrame() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    void SendPackageList();

    desk::TrueDate date_;
    std::optional<Date> listDay_; ///< on which the last list was sent
};
