// Faults that the game does not have. Each breaks one promise that the other runs watch over: nothing gets
// lost, nothing comes twice, nobody is ever stuck, and nothing grows. A run that does not name its plant
// watches badly.
#include "app/ui/FairyUIManager.h"
#include "app/ui/Rest.h"
#include "core/FightNews.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "engine/world/World.h"
#include "life/Fingers.h"
#include "life/Runs.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/gifts/MailMgr.h"
#include "rules/services/QVSDKManager.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>
#include <list>

#include <sys/wait.h>
#include <unistd.h>

namespace {

/// Does the harm, whenever the game raises the event that a plant listens to.
class Gremlin : public Referable {
public:
    ~Gremlin() override { Retire(); }

    void ForgetCounts() {
        if (World::Current().clock.realNow > 5)
            return;
        for (const ItemType type : {ItemType::Coin, ItemType::Diamond, ItemType::Token})
            if (ItemManager::Instance()->GetItem(type) > 100)
                ItemManager::Instance()->SetItem(type, 100);
    }
    void PayLetterAgain() {
        const MailDatas opened = MailMgr::Instance()->Save();
        if (std::exchange(letters_, opened.mailDataList.size()) >= opened.mailDataList.size())
            return;
        for (const Mail& letter : MailMgr::Instance()->mailsEditor)
            if (letter.id == opened.mailDataList.back().id)
                QVSDKManager::Instance()->GiveReward(letter.rewardList);
    }
    void GiveCoin() { ItemManager::Instance()->AddItem(ItemType::Coin, 1); }
    void StopTime() { TimeMgr::SetTimeScale(0); }
    void KeepCustomer(ItemType, int) {
        if (ScriptedPlayer::Sees(PanelName::ShopPanel))
            ScriptedPlayer::Child(PanelName::ShopPanel, "btn_return").SetVisible(false);
    }
    void HideAll() {
        for (const PanelName window : OpenWindows())
            FairyUIManager::Instance()->HidePanelNew(window);
    }
    void PressOn() { Rest::Instance()->SetEnabled(false); }
    void Hoard() { hoard_.emplace_back(30 << 20, '\1'); }

private:
    std::size_t letters_ = 0;
    std::list<std::string> hoard_;
};

struct Plant {
    const char* name;
    void (*sow)(Gremlin& gremlin);
    int (*run)(const Order& order);
    const char* named; ///< what the run has to say
};

constexpr std::array Plants{
    Plant{"counts above 100 are forgotten at each start",
          [](Gremlin& gremlin) {
              EngineNotifications::GotServerTime.Add({&gremlin, &Gremlin::ForgetCounts});
          },
          &PlayByChance, "lost: Coin"},
    Plant{"letters are paid twice",
          [](Gremlin& gremlin) {
              EngineNotifications::MailsAlert.Add({&gremlin, &Gremlin::PayLetterAgain});
          },
          &PlayByChance, "more than was shown: "},
    Plant{"coins come by themselves",
          [](Gremlin& gremlin) {
              EngineNotifications::MailsAlert.Add({&gremlin, &Gremlin::GiveCoin});
          },
          &PlayByChance, "from nowhere: Coin"},
    Plant{"time stands still",
          [](Gremlin& gremlin) {
              EngineNotifications::MailsAlert.Add({&gremlin, &Gremlin::StopTime});
          },
          &PlayByChance, "time stands still in the menus"},
    Plant{"the shop lets nobody go who has bought something",
          [](Gremlin& gremlin) {
              EngineNotifications::ItemChanged.Add({&gremlin, &Gremlin::KeepCustomer});
          },
          &PlayByChance, "no way home"},
    Plant{"the menus vanish",
          [](Gremlin& gremlin) {
              EngineNotifications::MailsAlert.Add({&gremlin, &Gremlin::HideAll});
          },
          &PlayByChance, "nothing to press"},
    Plant{"a second press counts at once",
          [](Gremlin& gremlin) {
              EngineNotifications::GotServerTime.Add({&gremlin, &Gremlin::PressOn});
          },
          [](const Order& order) {
              Order shop = order;
              shop.only = "ShopPanel coins";
              return PlayImpatiently(shop);
          },
          "and not"},
    Plant{"each scene stays in memory",
          [](Gremlin& gremlin) {
              EngineNotifications::MissionEntitiesLoaded.Add({&gremlin, &Gremlin::Hoard});
          },
          &RepeatForLong, "its memory grows"},
};

/// All that a run says with that fault in the game.
std::string Hear(const Plant& plant, const Order& order) {
    int ends[2];
    if (pipe(ends) != 0)
        return "";
    const pid_t child = fork();
    if (child == 0) {
        dup2(ends[1], STDOUT_FILENO);
        close(ends[0]);
        close(ends[1]);
        Gremlin gremlin;
        plant.sow(gremlin);
        plant.run(order);
        std::fflush(nullptr);
        _exit(0);
    }
    close(ends[1]);
    std::string said;
    char part[4096];
    for (ssize_t got = 0; (got = read(ends[0], part, sizeof part)) > 0;)
        said.append(part, static_cast<std::size_t>(got));
    close(ends[0]);
    waitpid(child, nullptr, 0);
    return said;
}

} // namespace

int PlayWithPlants(const Order& order) {
    std::vector<Plant> chosen(Plants.begin(), Plants.end());
    std::erase_if(chosen, [&](const Plant& plant) {
        return std::string(plant.name).find(order.only) == std::string::npos;
    });
    return SideBySide(static_cast<int>(chosen.size()), [&](int number) {
        const Plant& plant = chosen[static_cast<std::size_t>(number)];
        const std::string said = Hear(plant, order);
        const bool isNamed = said.find(plant.named) != said.npos;
        std::printf("%s: %s\n", plant.name, isNamed ? "named" : "MISSED");
        return isNamed ? 0 : 1;
    });
}
