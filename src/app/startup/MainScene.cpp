/*
 * Puts the game together and starts it. Build sets the language, hangs the work of each frame on
 * the scene, and then adds objects and components in an order that counts: what the login screen
 * uses comes before MainScene, what needs the server addresses after it. MainScene's OnCreated
 * loads the data, settles the addresses and enters the login state. From there the game either
 * submits the login or, on too weak a device, shows a message whose button quits.
 */
#include "app/startup/MainScene.h"

#include <utility>

#include "app/debug/DebugLogIOS.h"
#include "app/debug/SceneMonitor.h"
#include "app/debug/ScreenLog.h"
#include "app/navigation/MainMenuTimedUpdate.h"
#include "app/services/FPS.h"
#include "app/services/InstallAttribution.h"
#include "app/services/LifecicleMonitor.h"
#include "app/services/MenuCountdowns.h"
#include "app/services/PushNotificationsManager.h"
#include "app/services/Services.h"
#include "app/services/SocialPlatforms.h"
#include "app/startup/BundleLoader.h"
#include "app/startup/SceneLoader.h"
#include "app/startup/UISceneLoading.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "data/wiring.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Console.h"
#include "engine/system/SettingsStore.h"
#include "engine/system/Sound.h"
#include "engine/widgets/Widget.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/LoginState.h"
#include "net/Queue.h"
#include "net/RequestPool.h"
#include "net/session/AdTrackersManager.h"
#include "net/session/Reports.h"
#include "net/session/Session.h"
#include "platform/Device.h"
#include "shell/AudioManager.h"
#include "shell/BackKey.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "shell/Timers.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/VUI_Localization.h"
#include "ui/toolkit/effects/UIFlash.h"
#include "ui/toolkit/layout/Placing.h"
#include "ui/toolkit/layout/ScreenTool.h"
#include "ui/toolkit/scenery/VUI_Paralax.h"

void MainScene::Build(const GameOptions& options) {
  // "ru" gives 1, any other text that isn't empty gives 0. This is set ahead of Init, so that Init
  // can already use it.
  if (!options.language.empty())
    VUI_Localization::calls.storedLanguage = [code = options.language == "ru" ? 1 : 0] { return code; };
  VUI_Localization::Init();
  Scene::EveryFrame([last = Clock::Real()]() mutable {
    Console::Deliver();
    Sound::Tick();
    TimeTools::Tick(Clock::Real() - std::exchange(last, Clock::Real()));  // also what the phone slept
  });

  Object& root = Scene::Root().AddChild("UI Root");
  root.Add<UIRoot>();
  ScreenTool::Recalculate(false);
  Object& panels = root.AddChild("Panels");
  root.AddChild("UISceneLoading").Add<UISceneLoading>();
  root.AddChild("UIFlash").Add<UIFlash>();
  Scene::Root().AddChild("Audio").Add<AudioManager>();

  // The managers share the state machine's own object, where SocialLogoutWait later joins the
  // ActionManager.
  Object& machine = StateMachine::Create(panels).object();
  machine.GetOrAdd<ActionManager>();
  machine.GetOrAdd<ExceptionManager>();
  machine.Add<HardButtonsController>();
  machine.Add<TimerWatcher>();
  machine.Add<MainMenuTimedUpdate>();
  machine.Add<VUI_Paralax>();

  Object& services = Scene::Root().AddChild("Services");
  services.Add<SocialPlatformsController>();
  services.Add<GCLoginTimeoutHandler>();
  services.Add<PushNotificationsManager>();
  services.Add<MenuCountdowns>();
  services.Add<FPS>();
  services.Add<LifecicleMonitor>();
  // Without this component no panel counts as needing a load, and the login screen would open
  // without the pictures that the table lists.
  services.Add<SceneLoader>();
  services.AddChild("UpdateTimer").Add<UpdateTimer>();
  // Components must have been announced by now; a later Announce only lengthens the list.
  Services::AddAnnounced(services);

  // It enters the login screen, which reaches all of the above; what follows needs to know the servers.
  machine.Add<MainScene>(options);
  // Its OnCreated already builds bundle addresses from Conf::server_data, which MainScene may have
  // just replaced.
  services.Add<BundleLoader>(Device::MemoryMegabytes());
  services.Add<AttributionDataManager>();
  services.Add<StartUp>();
  services.Add<AdvertIdHelper>();

  root.AddChild("UITopBottomBlackLines").Add<UITopBottomBlackLines>();
  if (!Conf::isReleaseVersion()) root.AddChild("ScreenLog").Add<ScreenLog>();
  if (SIWAController::Debug()) root.AddChild("DebugLogIOS").Add<DebugLogIOS>();
}

void MainScene::OnCreated() {
  LoadPackagedData();
  SaveManager::BaseInitialization();
  SocialPlatformsController::Init();
  // A stored host counts only outside release builds and changes only the API address. A server
  // from the options is applied after it, so it wins, and it sets the data address too.
  if (!Conf::isReleaseVersion() && SettingsStore::Has("server_host"))
    Conf::server_api = SettingsStore::GetString("server_host");
  if (!options.server.empty()) {
    Conf::server_api = options.server;
    Conf::server_data = options.server + "/data";
  }
  Log::SetWriteToScreen(false);
  SceneMonitor::Create(*Scene::Find("UI Root"));  // before the login screen loads the first panels
  // Comes last, since it may submit the login, which needs the addresses settled above.
  InitMainScene();
}

void MainScene::InitMainScene() {
  // The login screen greets a known player otherwise than a new one.
  if (SettingsStore::Has("token")) Player::token = SettingsStore::GetString("token");
  LoginState::isNewToken = SettingsStore::Has(SaveManager::Keys::NewToken);  // the first login was cut short
  StateMachine::SetState(GameState::Login);
  if (Conf::CheckMinSystemRequirements()) {
    PushNotificationsManager::ClearAllNotifications();
    NetHooks::login.submit();
    return;
  }
  // Put together line by line; an empty line skips the translation and leaves a blank one in the
  // message.
  std::string text;
  for (const char* line :
       {"Нам очень жаль, но игра Dornvale не может быть запущена, поскольку ваше устройство не отвечает "
        "минимальным системным требованиям.",
        "", "Минимальные требования:", "Процессор: от 1.0 GHz", "Память: от 768MB RAM"})
    text += (*line ? Loc::Label(line) : "") + "\n";
  // The button's action holds `this`, so the component must live as long as the message.
  Device::Alert(text, Loc::Get("Выход"), [this] { RequirementsErrorAndroid(); });
  // This path submits no login: running routines are stopped and the login hook is reset before
  // the login panel is put on top.
  StateMachine::Instance()->StopRoutines();
  NetHooks::login.reset();
  StateMachine::PanelPool()->ActivateOnTop("UILogin");
}

void MainScene::RequirementsErrorAndroid() { Device::Quit(); }

void MainScene::OnStart() {
  // The install request goes out only while no token is stored, so a known player's start doesn't
  // repeat it.
  if (SettingsStore::GetString("token").empty()) RequestOf<TrackInstallRequest>()->Send();
}

/// A phone may end the game while it is away.
void MainScene::OnPause(bool paused) {
  if (paused) SettingsStore::Save();
}

void MainScene::OnDestroyed() { SettingsStore::Save(); }
