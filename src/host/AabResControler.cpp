/*
 * Plays the delivery of a pack out of the packed bundles and reports its progress as JSON messages
 * to one scene object. A request starts a chain of timed steps; the last one marks the pack as
 * delivered, and only from then on are asset paths given out for it. Receiver, method and
 * delivered packs share one record, so `init` has to come before the first report for anyone to
 * hear it.
 */
#include "host/AabResControler.h"

#include "engine/files/Resources.h"
#include "engine/world/World.h"

#include <nlohmann/json.hpp>

#include <cctype>

namespace {

constexpr int Steps = 4;
constexpr double StepSeconds = 0.1;
enum Code { Downloading = 2, Completed = 4, Failed = 5 };

struct {
    std::string receiver, method;
    std::set<std::string> delivered;
} host;

// Bundles are looked up in lower case: "Harbour" becomes "Bundles/harbour".
std::filesystem::path FileOf(std::string pack) {
    std::ranges::transform(pack, pack.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return Resources::Packed().FileOf("Bundles/" + pack);
}

void Report(const std::string& pack, Code code, const std::string& message = "") {
    const nlohmann::ordered_json report{{"packName", pack}, {"code", code}, {"msg", message}};
    if (SceneObject* receiver = World::Current().Find(host.receiver))
        receiver->Send(host.method, report.dump());
}

// Looks the file up anew at each step; when it is missing, the failure is reported and no further
// step is scheduled.
void Deliver(const std::string& pack, int step) {
    if (FileOf(pack).empty())
        return Report(pack, Failed);
    if (step == Steps) {
        host.delivered.insert(pack);
        return Report(pack, Completed);
    }
    // Steps 0 to 3 report "0.0", "0.25", "0.5" and "0.75"; the cast keeps the division from
    // dropping the fraction. Step 4 completes, about 0.4 seconds after the first.
    Report(pack, Downloading, nlohmann::json(static_cast<double>(step) / Steps).dump());
    World::Current().delays.AfterRealSeconds(StepSeconds, [pack, step] { Deliver(pack, step + 1); });
}

} // namespace

void AabResControler::init(const std::string& receiver, const std::string& method) {
    host.receiver = receiver;
    host.method = method;
}

void AabResControler::downloadAssets(const std::string& pack) {
    // Waiting a frame keeps the first report from arriving inside this call.
    World::Current().delays.AfterFrames(1, [pack] { Deliver(pack, 0); });
}

std::string AabResControler::getAssetsPath(const std::string& pack, const std::string& asset) {
    if (!host.delivered.contains(pack))
        return {};
    const std::filesystem::path file = FileOf(asset);
    if (file.empty())
        return {};
    return nlohmann::ordered_json{{"path", file.string()}, {"offset", 0}, {"size", file_size(file)}}.dump();
}

void AabResControler::Forget() { host = {}; }
