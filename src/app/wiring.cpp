/*
 * Connects modules that don't know each other by putting functions of one into the function slots
 * of another. Most assignments here only store a call for later, while the text tables, the test
 * panel and the analytics provider are handed over at once. WireApp runs the groups one after the
 * other.
 */
#include "app/wiring.h"

#include "app/debug/UITestPanel.h"
#include "app/hud/wiring.h"
#include "app/navigation/StateScreen.h"
#include "app/navigation/StateTable.h"
#include "app/popups/wiring.h"
#include "app/services/InstallAttribution.h"
#include "app/services/LifecicleMonitor.h"
#include "app/services/PushNotificationsManager.h"
#include "app/startup/SceneLoader.h"
#include "data/ArtCollection.h"
#include "data/CardDescription.h"
#include "data/Lessons.h"
#include "data/Packaged.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "platform/Attribution.h"
#include "shell/AnalyticManager.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shell/TestingMode.h"
#include "shell/Timers.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/ScreenChanger.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

namespace {

/// As sprites name them: below the art folder, without ending.
std::vector<std::string> PicturesUnder(std::string_view folder) {
  // Cuts the folder in front and the ending behind: "art/cards/wolf.png" has its last point at 14,
  // so 10 letters from place 4 give "cards/wolf". Each path must begin with "art/".
  constexpr std::string_view kArt = "art/";
  std::vector<std::string> names;
  for (const std::string& path : Resources::Under(std::string(kArt).append(folder)))
    names.push_back(path.substr(kArt.size(), path.rfind('.') - kArt.size()));
  return names;
}

void WireAssets() {
  Packaged::text = Resources::Text;
  Packaged::exists = Resources::Exists;
  Packaged::under = PicturesUnder;
  ArtCollection::writeError = Console::Error;
  Loc::AddTables(Files::AssetsFolder() + "/texts");
  Layout::translate = Loc::Label;
}

void WireStates() {
  PanelPool::Announce<UITestPanel>();

  StateMachine::hooks.configure = ConfigureScreen;
  StateCalls& calls = StateCalls::all;
  calls.requestMainState = [] { Queue("MAIN_MENU_REQUEST", &MainMenuRequest::Send); };
  // The inner hook is looked up when the queued call runs, not while wiring, so openExploration
  // may be set after this line.
  calls.requestExploration = [] { Queue("TO_EXPLORATION", [] { NetHooks::start.openExploration(); }); };
  calls.isMainMenuBlocked = [] { return TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::MainMenu); };
  calls.hideBackShadow = BackShadow::Hide;
  CardDescription::isFightShown = [] { return StateMachine::State() == GameState::FightPvP; };
  calls.logAttributionId = [] { Log::WriteToScreen("AttributionId = {0}", Attribution::DeviceId()); };
}

void WireServices() {
  NetHooks::answers.testMode = TestingMode::SetMode;
  NetHooks::mainState.scheduleNotices = PushNotificationsManager::SetAllNotifications;
  NoticeSources::all.upgradeText = UpgradeTimerHelper::GetResultNotification;
  Player::hooks.timerChanged = TimerWatcher::Set;
  AudioManager::unmuteGlobalSound = LifecicleMonitor::UnmuteGlobalSound;
  AnalyticManager::AddProvider(std::make_unique<AttributionAnalytic>());
  // With these three, PanelPool reaches the loader without including it. They take lists of class
  // names, except loadSingle, which takes one name.
  PanelPool::hooks.isLoaded = SceneLoader::IsLoaded;
  PanelPool::hooks.load = SceneLoader::Load;
  PanelPool::hooks.loadSingle = SceneLoader::LoadSingle;
  // ScreenChanger passes a window, the loader wants names, so the window's object must bear the
  // panel's name. IsReady is used here rather than IsLoaded because it also starts the loading
  // that the screen waits for.
  ScreenChanger::hooks.preLoad = [](Object& window) { SceneLoader::PreLoad({window.name}); };
  ScreenChanger::hooks.isReady = [](Object& window) { return SceneLoader::IsReady({window.name}); };
}

}  // namespace

// A target that is a Hook remembers the line that set it. Running this again is accepted by such a
// hook, but setting it from a second line as well throws.
void WireApp() {
  WireAssets();
  WireStates();
  WireHud();
  WireAppPopUps();
  WireServices();
}
