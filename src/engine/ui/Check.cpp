#include "engine/ui/Check.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "engine/ui/files/Kit.h"
#include "engine/world/World.h"

#include <set>

namespace ui {

namespace {

constexpr float LeastTouch = 48;
constexpr float Slack = 0.6f; ///< points that rounding may cost

struct Found {
    const Object* object;
    Rect place; ///< in points of the root
};

bool StandsIn(const Object& inner, const Object& outer) {
    const Object* each = &inner;
    while (each && each != &outer)
        each = each->Parent();
    return each != nullptr;
}

/// Reports its texts at once, and its buttons when asked.
class Inspector {
public:
    Inspector(const Group& window, std::string where, std::set<std::string>& faults)
        : window_(window), where_(std::move(where)), faults_(faults) {
        Collect(window_);
        FindOverlaps(texts_, "runs into");
    }

    void LookAtButtons() {
        const Rect screen{{-Slack, -Slack}, rootSize + 2 * Slack};
        for (const Found& button : buttons_) {
            const glm::vec2 size = button.place.size;
            if (size.x < LeastTouch - Slack || size.y < LeastTouch - Slack)
                Report(button, "is only " + Lengths(size) + " points large");
            if (!screen.Has(button.place.at) || !screen.Has(button.place.End()))
                Report(button, "lies outside the screen");
        }
        FindOverlaps(buttons_, "covers");
    }

private:
    static std::string Lengths(glm::vec2 size) {
        return std::to_string(std::lround(size.x)) + " x " + std::to_string(std::lround(size.y));
    }

    void Collect(const Group& group) {
        for (const auto& child : group.Children()) {
            if (!group.IsInSight(*child) || child->Alpha() <= 0)
                continue;
            if (dynamic_cast<const Scroll*>(&group))
                if (const Rect cell = child->InRoot(); cell.Common(group.InRoot()).size != cell.size)
                    continue; // half scrolled away
            if (const auto* text = dynamic_cast<const Text*>(child.get()); text && !text->GetText().empty())
                LookAt(*text);
            if (const auto* inner = dynamic_cast<const Group*>(child.get())) {
                if (dynamic_cast<const Button*>(inner) && inner->IsTouchable())
                    buttons_.push_back({inner, inner->InRoot()});
                Collect(*inner);
            }
        }
    }

    void LookAt(const Text& text) {
        const Rect ink = text.Ink();
        const glm::vec2 from = text.ToRoot(ink.at), to = text.ToRoot(ink.End());
        texts_.push_back({&text, {from, to - from}});
        if (text.Fitted().isCut || text.Fitted().isSplit)
            Report(texts_.back(), "'" + text.GetText() + "' does not fit into its place");
    }

    void FindOverlaps(const std::vector<Found>& all, const std::string& verb) {
        for (std::size_t i = 0; i < all.size(); ++i)
            for (std::size_t j = i + 1; j < all.size(); ++j)
                if (const glm::vec2 common = all[i].place.Common(all[j].place).size;
                    common.x > Slack && common.y > Slack && !StandsIn(*all[j].object, *all[i].object))
                    Report(all[j], verb + " " + Way(*all[i].object));
    }

    std::string Way(const Object& object) const {
        std::string way = object.name;
        for (const Group* above = object.Parent(); above && above != &window_; above = above->Parent())
            way = above->name + "." + way;
        return way;
    }

    void Report(const Found& found, const std::string& fault) {
        faults_.insert(where_ + Way(*found.object) + ": " + fault);
    }

    const Group& window_;
    std::string where_;
    std::set<std::string>& faults_;
    std::vector<Found> buttons_, texts_;
};

/// In every language, shape of the screen, and page.
void LookEverywhere(const Group& window, const std::string& component, std::set<std::string>& faults) {
    Kit& kit = Kit::Current();
    const std::string before = kit.Language();
    for (const std::string& language : kit.Languages()) {
        kit.SetLanguage(language);
        const auto look = [&] {
            Inspector(window, "ui/" + component + ".ui: " + language + ": ", faults).LookAtButtons();
        };
        for (const glm::ivec2 pixels :
             {glm::ivec2(1680, 720), glm::ivec2(1280, 800), glm::ivec2(1280, 720)}) {
            Root::Current().Resize(pixels);
            look();
        }
        for (const auto& controller : window.Controllers())
            for (int page = controller->Count(); page-- > 0;) {
                controller->Turn(page);
                look();
            }
    }
    kit.SetLanguage(before);
}

} // namespace

std::vector<std::string> CheckComponent(const std::string& component) {
    Kit& kit = Kit::Current();
    std::set<std::string> faults;
    const auto report = std::exchange(kit.report, [&](const std::string& fault) { faults.insert(fault); });
    Group& built = Root::Current().Add(Build(component));
    const auto [first, last] = BoundRecords().equal_range(component);
    for (auto record = first; record != last; ++record)
        record->second(built);
    if (!std::isnan(built.Place().x.far)) // a window, and no part of one
        LookEverywhere(built, component, faults);
    built.Free();
    gone.clear();
    kit.report = report;
    return {faults.begin(), faults.end()};
}

std::vector<std::string> CheckComponents(const std::string& contentFolder, TextSource texts,
                                         const std::function<bool(const std::string& file)>& isMeant) {
    World world;
    world.templates.readFile = [&](const std::string& file) { return ReadFile(contentFolder + "/" + file); };
    input::Input input(world, input::Actions(contentFolder + "/input.txt"));
    std::vector<std::string> faults;
    Kit kit(contentFolder);
    kit.SetTextSource(std::move(texts));
    Root root(world, input);
    for (const std::string& component : kit.Components())
        if (isMeant("ui/" + component + ".ui"))
            std::ranges::copy(CheckComponent(component), std::back_inserter(faults));
    const LogWatch log; // a broken picture stands there
    for (const std::string& name : kit.pieces.Names())
        if (isMeant(kit.pieces.Find(name)->file))
            kit.pieces.Draw(*kit.pieces.Find(name), 8, 8);
    std::ranges::copy(log.Errors(), std::back_inserter(faults));
    return faults;
}

std::vector<std::string> WordsOutOfPlace(const Group& window) {
    std::set<std::string> faults;
    const Inspector words(window, "", faults);
    return {faults.begin(), faults.end()};
}

} // namespace ui
