/*
 * Calls the registration functions of the engine, the app, the rules, the gameplay, the screens
 * and the developer's trials, one after the other. Game's constructor runs it before it reads and
 * loads the scene, and so before BootGame. The calls have no conditions and no error handling
 * between them: an exception from one skips the rest and leaves the constructor. A new folder with
 * its own Register.h takes part once its header is included and its function is called here.
 */
#include "main/Register.h"

#include "app/Register.h"
#include "app/audio/Register.h"
#include "app/bundles/Register.h"
#include "app/effects/Register.h"
#include "app/outlines/Register.h"
#include "app/ui/Register.h"
#include "core/scene/Register.h"
#include "engine/animation/Register.h"
#include "engine/files/Resources.h"
#include "engine/physics/LayerRules.h"
#include "engine/physics/Register.h"
#include "engine/picture/Register.h"
#include "engine/sound/Register.h"
#include "gameplay/actors/Register.h"
#include "gameplay/actors/figure/Register.h"
#include "gameplay/actors/vehicles/Register.h"
#include "gameplay/agent/Register.h"
#include "gameplay/missions/actions/Register.h"
#include "gameplay/missions/actions/attacks/Register.h"
#include "gameplay/missions/cutscenes/Register.h"
#include "gameplay/missions/story/Register.h"
#include "gameplay/pvp/Register.h"
#include "gameplay/racing/Register.h"
#include "gameplay/racing/road/Register.h"
#include "gameplay/shooting/cameras/Register.h"
#include "gameplay/shooting/player/Register.h"
#include "gameplay/shooting/range/Register.h"
#include "gameplay/shooting/weapons/Register.h"
#include "gameplay/side/Register.h"
#include "gameplay/side/candy/Register.h"
#include "gameplay/side/gamble/Register.h"
#include "gameplay/side/range/Register.h"
#include "gameplay/side/theatre/Register.h"
#include "main/developer/trials/Register.h"
#include "rules/agent/Register.h"
#include "rules/arsenal/Register.h"
#include "rules/arsenal/gear/Register.h"
#include "rules/economy/draws/Register.h"
#include "rules/economy/shop/Register.h"
#include "rules/liveops/festivals/Register.h"
#include "rules/liveops/pass/Register.h"
#include "rules/liveops/tasks/Register.h"
#include "rules/progress/Register.h"
#include "rules/progress/offers/Register.h"
#include "rules/pvp/Register.h"
#include "rules/services/Register.h"
#include "rules/side/Register.h"
#include "screens/agent/Register.h"
#include "screens/arsenal/gear/Register.h"
#include "screens/arsenal/library/Register.h"
#include "screens/arsenal/offers/Register.h"
#include "screens/arsenal/upgrade/Register.h"
#include "screens/common/dialogs/Register.h"
#include "screens/common/film/Register.h"
#include "screens/common/loading/Register.h"
#include "screens/common/purse/Register.h"
#include "screens/economy/boxes/Register.h"
#include "screens/economy/candy/Register.h"
#include "screens/economy/films/Register.h"
#include "screens/economy/jackpot/Register.h"
#include "screens/economy/refills/Register.h"
#include "screens/economy/shop/Register.h"
#include "screens/economy/wheels/Register.h"
#include "screens/fight/briefing/Register.h"
#include "screens/fight/hud/Register.h"
#include "screens/fight/offers/Register.h"
#include "screens/fight/photo/Register.h"
#include "screens/fight/posters/Register.h"
#include "screens/fight/results/Register.h"
#include "screens/fight/signs/Register.h"
#include "screens/frontend/guide/Register.h"
#include "screens/frontend/home/Register.h"
#include "screens/frontend/map/Register.h"
#include "screens/frontend/rating/Register.h"
#include "screens/frontend/settings/Register.h"
#include "screens/frontend/status/Register.h"
#include "screens/frontend/title/Register.h"
#include "screens/leaderboards/Register.h"
#include "screens/liveops/festivals/Register.h"
#include "screens/liveops/gifts/Register.h"
#include "screens/liveops/hub/Register.h"
#include "screens/liveops/pass/Register.h"
#include "screens/pvp/Register.h"
#include "screens/pvp/match/Register.h"
#include "screens/racing/Register.h"
#include "screens/side/gamble/Register.h"
#include "screens/side/range/Register.h"

// Runs once for each Game that is constructed, with nothing here to stop a second round, so a
// process that makes two games registers everything twice. No tables or saves have been loaded for
// the new game at this point, so a registration cannot count on them; the world, input, kit and
// root of the Game do exist already.
void RegisterEverything() {
    RegisterCore();
    // Without a packed "layers" file an empty text is handed over instead of stopping here. The
    // file is asked for without its extension, as packed names have none.
    physics::ReadLayerRules(Resources::Packed().Read("layers").value_or(""), "layers.txt");
    // The engine's parts keep their functions in namespaces and can share the plain name Register.
    // Those of the game are global, so a new one needs a name of its own.
    animation::Register();
    physics::Register();
    picture::Register();
    sound::Register();
    RegisterServices();

    RegisterApp();
    RegisterAudio();
    RegisterBundles();
    RegisterEffects();
    RegisterOutlines();
    RegisterUi();

    // Rules and gameplay share this block, and one feature can have calls far apart: pvp has
    // RegisterPvpRules and RegisterPvp here, and RegisterPvpWindows and RegisterMatchWindows among
    // the screens below. The agent mode and racing are spread in the same way, so look in both
    // blocks when a feature is added or taken out.
    RegisterProgress();
    RegisterArsenal();
    RegisterAgentRules();
    RegisterShop();
    RegisterTasks();
    RegisterPass();
    RegisterFestivals();
    RegisterGear();
    RegisterCards();
    RegisterDraws();
    RegisterSideRules();
    RegisterPvpRules();
    RegisterWeapons();
    RegisterCameras();
    RegisterPlayer();
    RegisterRange();
    RegisterActors();
    RegisterFigure();
    RegisterVehicles();
    RegisterActions();
    RegisterAttacks();
    RegisterCutscenes();
    RegisterStory();
    RegisterRacing();
    RegisterRoad();
    RegisterSideModes();
    RegisterBoards();
    RegisterTargets();
    RegisterCandyDefence();
    RegisterTheatre();
    RegisterPvp();
    RegisterAgent();

    // The windows come after the rules and gameplay that they show.
    RegisterCommonDialogs();
    RegisterPurse();
    RegisterFilm();
    RegisterLoadingWindows();
    RegisterTitle();
    RegisterHome();
    RegisterGearWindows();
    RegisterBoxWindows();
    RegisterJackpotWindows();
    RegisterWheelWindows();
    RegisterGuide();
    RegisterStatusBar();
    RegisterSettings();
    RegisterMap();
    RegisterShopWindow();
    RegisterRefills();
    RegisterFilmOffers();
    RegisterCandyShop();
    RegisterWeaponLibrary();
    RegisterWeaponUpgrade();
    RegisterWeaponOffers();
    RegisterPassWindow();
    RegisterGiftWindows();
    RegisterFestivalWindows();
    RegisterEventHub();
    RegisterBriefing();
    RegisterFightSigns();
    RegisterHud();
    RegisterPhotoHud();
    RegisterResults();
    RegisterAgentWindows();
    RegisterCardWindows();
    RegisterPosters();
    RegisterRating();
    RegisterPvpWindows();
    RegisterRacingWindows();
    RegisterMatchWindows();
    RegisterGambleWindows();
    RegisterRangeWindows();
    RegisterLeaderboards();

    // Called in every run: whether the player gave --developer is not asked here.
    RegisterTrials();
}
