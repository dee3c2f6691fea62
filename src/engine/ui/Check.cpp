#include "engine/ui/Check.h"

#include "engine/world/World.h"
#include "engine/ui/Stage.h"

#include <filesystem>
#include <set>

namespace ui {

namespace {

constexpr float LeastTouch = 48;
constexpr float Slack = 0.6f; ///< points that rounding may cost

struct Found {
    const Object* object;
    Rect place; ///< in points of the screen
};

class Inspector {
public:
    Inspector(Kit& kit, std::string where, std::set<std::string>& problems)
        : kit_(kit), where_(std::move(where)), problems_(problems) {}

    void Look(const Group& window, const Stage& stage) {
        points_ = stage.Size().x / static_cast<float>(stage.Pixels().x);
        Collect(window);
        const Rect screen{{-Slack, -Slack}, stage.Size() + 2 * Slack};
        for (const Found& button : buttons_) {
            const glm::vec2 size = button.place.size, end = button.place.at + size;
            if (size.x < LeastTouch - Slack || size.y < LeastTouch - Slack)
                Report(button, "is only " + Lengths(size) + " points large");
            if (!screen.Has(button.place.at) || !screen.Has(end))
                Report(button, "lies outside the screen");
        }
        FindOverlaps(buttons_, "covers");
        FindOverlaps(texts_, "runs into");
    }

private:
    static std::string Lengths(glm::vec2 size) {
        return std::to_string(std::lround(size.x)) + " x " + std::to_string(std::lround(size.y));
    }

    Found At(const Object& object, const Rect& inside) const {
        const Frame& frame = object.OnScreen();
        const glm::vec2 from = frame.ToScreen(inside.at), to = frame.ToScreen(inside.at + inside.size);
        return {&object, {from * points_, (to - from) * points_}};
    }

    void Collect(const Group& group) {
        const Rect list = At(group, {{0, 0}, group.Size()}).place;
        for (const auto& child : group.Children()) {
            if (!group.IsInSight(*child))
                continue;
            if (dynamic_cast<const List*>(&group))
                if (const Rect cell = At(*child, {{0, 0}, child->Size()}).place;
                    cell.Common(list).size != cell.size)
                    continue; // half scrolled away
            if (const auto* text = dynamic_cast<const Text*>(child.get()); text && !text->Words().empty()) {
                texts_.push_back(At(*text, text->Ink()));
                if (text->Fitted().cut || text->Fitted().split)
                    Report(texts_.back(), "'" + text->Words() + "' does not fit into its place");
                if (text->LacksSigns())
                    Report(texts_.back(), "the font lacks a sign of '" + text->Words() + "'");
            }
            if (const auto* inner = dynamic_cast<const Group*>(child.get())) {
                if (dynamic_cast<const Button*>(inner))
                    buttons_.push_back(
                        At(*inner, {{0, 0}, inner->Size() / inner->OnScreen().sharp / points_}));
                Collect(*inner);
            }
        }
    }

    void FindOverlaps(const std::vector<Found>& all, const std::string& verb) {
        for (std::size_t i = 0; i < all.size(); ++i)
            for (std::size_t j = i + 1; j < all.size(); ++j)
                if (const glm::vec2 common = all[i].place.Common(all[j].place).size;
                    common.x > Slack && common.y > Slack)
                    Report(all[j], verb + " " + Way(*all[i].object));
    }

    /// `special.buy`, without the window itself.
    static std::string Way(const Object& object) {
        const Group* parent = object.Parent();
        const std::string own = object.name.substr(0, object.name.find(".ui"));
        return parent && parent->Parent() && parent->Parent()->Parent() ? Way(*parent) + "." + own : own;
    }

    void Report(const Found& found, const std::string& problem) {
        problems_.insert("ui/" + where_ + Way(*found.object) + ": " + problem);
    }

    Kit& kit_;
    std::string where_;
    std::set<std::string>& problems_;
    float points_ = 1;
    std::vector<Found> buttons_, texts_;
};

} // namespace

std::vector<std::string> Check(World& world, Kit& kit, const std::string& file) {
    std::set<std::string> problems;
    const auto before =
        std::exchange(kit.report, [&](const std::string& problem) { problems.insert(problem); });
    Stage stage(world, kit, {1280, 720});
    Group& window = stage.Open(file);
    const bool isWindow = !std::isnan(window.place.x.far);
    world.Step(5); // things have arrived
    const auto look = [&](const std::string& where) {
        stage.Arrange();
        Inspector(kit, file + ".ui: " + where, problems).Look(window, stage);
    };
    if (isWindow)
        for (const std::string& language : kit.Languages()) {
            kit.SetLanguage(language);
            for (const glm::ivec2 pixels :
                 {glm::ivec2(1680, 720), glm::ivec2(1280, 800), glm::ivec2(1280, 720)}) {
                stage.Resize(pixels);
                look(language + ": ");
            }
            for (const auto& pages : window.AllPages()) {
                for (std::size_t page = pages->Count(); page-- > 0;) {
                    pages->Turn(page);
                    look(language + ": ");
                }
            }
        }
    kit.SetLanguage(kit.Languages().front());
    window.Free();
    kit.report = before;
    return {problems.begin(), problems.end()};
}

std::vector<std::string> AllComponents(const std::string& contentFolder) {
    const std::filesystem::path root = contentFolder + "/ui";
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
        if (entry.path().extension() == ".ui")
            files.push_back(std::filesystem::relative(entry.path(), root).replace_extension().string());
    std::ranges::sort(files);
    return files;
}

} // namespace ui
