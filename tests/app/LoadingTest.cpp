#include <gmock/gmock.h>

#include "World.h"
#include "app/debug/SceneMonitor.h"
#include "app/startup/BundleLoader.h"
#include "app/startup/PrefabRestorator.h"
#include "app/startup/SceneLoader.h"
#include "app/wiring.h"
#include "data/Conf.h"
#include "engine/layout/Fields.h"
#include "engine/system/Bundles.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Sprite.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

/// A screen with one picture that comes from the server.
struct Menu : Component, UIRootNode {
  Ref<Sprite> lights;
  FIELDS(Menu, lights)
};

namespace {

const std::string kFolder = "/data/assets/Resourses/Android/Scenes/1/";

std::string BundleOf(const std::string& picture) {
  return Bundle::Pack({{picture + ".png", Pictures::EncodePng(*Pictures::Plain(4, 4, Color::Hex(0xffffff)))}});
}

struct Start : World {
  Start() {
    std::string assets = Files::DataFolder() + "/assets";
    Files::Write(assets + "/tables/bundles.txt", "0:menu\n1024:arena\n2048:giant\n");
    Files::Write(assets + "/tables/panel_pictures.txt", "Menu:lights:menu/lights\nMenu\n");
    Files::Write(assets + "/layouts/SceneMonitor.xml", Resources::Text("layouts/app/SceneMonitor").value());
    Files::Write(assets + "/art/frames/plain.png", Pictures::EncodePng(*Pictures::Plain(4, 4, {})));
    Files::SetAssetsFolder(assets);
    Resources::Refresh();
    WireApp();
    PanelPool::Announce<Menu>();
    Conf::server_data = "http://game.test/data";
    root.AddChild("Audio").Add<AudioManager>();
    root.AddChild("Scenes").Add<SceneLoader>();
    AudioManager::InitStatic();
    SceneLoader::InitStatic();
    Run(0.5);
  }
  BundleLoader& Load(int megabytes = 1024) { return root.AddChild("Bundles").Add<BundleLoader>(megabytes); }
  int Asked(const std::string& scene) {
    return static_cast<int>(std::ranges::count(server.asked, kFolder + scene + ".bundle"));
  }
};

}  // namespace

TEST(Bundles, AFirstStartFetchesThemWithAMovingBarAndTheNextOneHasThem) {
  Start start;
  for (const char* scene : {"menu", "arena", "giant"})
    start.server.Answer(kFolder + scene + ".bundle", BundleOf("lights"));
  start.server.delay = 0.3;
  BundleLoader& first = start.Load();
  EXPECT_TRUE(first.IsUpdate());
  float before = 0;
  int moves = 0;
  for (int i = 0; i < 300; ++i, start.Frames(1)) {
    EXPECT_GE(first.Progress(), before);
    moves += first.Progress() > before;
    before = first.Progress();
  }
  EXPECT_EQ(first.Progress(), 1);
  EXPECT_GT(moves, 20);
  EXPECT_NE(BundleLoader::PictureOf("menu/lights"), nullptr);
  EXPECT_EQ(BundleLoader::PictureOf("giant/lights"), nullptr);  // too large for this device, but kept

  start.server.asked.clear();
  BundleLoader& second = start.Load();
  EXPECT_FALSE(second.IsUpdate());
  start.Run(3);
  EXPECT_EQ(second.Progress(), 1);
  EXPECT_EQ(second.Activity(), 0);
  EXPECT_TRUE(start.server.asked.empty());
}

TEST(Bundles, MemoryDecidesWhichScenesOpen) {
  Start start;
  for (const char* scene : {"menu", "arena", "giant"})
    start.server.Answer(kFolder + scene + ".bundle", BundleOf("art"));
  for (auto [megabytes, arena, giant] : {std::tuple{800, false, false}, {880, true, false}, {1800, true, true}}) {
    for (const char* scene : {"Arena", "Giant"}) BundleLoader::UnLoadScene(scene);
    start.Load(megabytes);
    start.Run(2);
    EXPECT_EQ(BundleLoader::PictureOf("arena/art") != nullptr, arena) << megabytes;
    EXPECT_EQ(BundleLoader::PictureOf("giant/art") != nullptr, giant) << megabytes;
  }
}

TEST(Bundles, OneThatFailsIsTriedAgainEverySecond) {
  Start start;
  start.server.LoseNextRequest(kFolder + "menu.bundle", 3);
  start.server.Answer(kFolder + "menu.bundle", BundleOf("lights"));
  start.server.Answer(kFolder + "arena.bundle", BundleOf("gate"));
  start.server.Answer(kFolder + "giant.bundle", BundleOf("tower"));
  StateMachine::PanelPool()->Activate(std::vector<std::string>{"Menu"});
  Ref<Sprite> lights = PanelOf<Menu>()->lights;
  start.Load();
  start.Run(1);

  EXPECT_EQ(lights->picture(), nullptr);
  start.Run(4);
  EXPECT_EQ(start.Asked("menu"), 4);
  EXPECT_EQ(start.Asked("arena"), 1);
  EXPECT_NE(lights->picture(), nullptr);  // on the screen that the player sees already
}

TEST(SceneLoader, PicturesLeaveWithTheirPanelOnlyWhenThePlayerSavesMemory) {
  Start start;
  for (const char* scene : {"menu", "arena", "giant"})
    start.server.Answer(kFolder + scene + ".bundle", BundleOf("lights"));
  start.Load();
  start.Run(2);
  PanelPool& panels = *StateMachine::PanelPool();
  for (int economy : {1, 2}) {
    SettingsStore::SetInt(SaveManager::Keys::ResourcesEconomyMod, economy);
    panels.Activate(std::vector<std::string>{"Menu"});
    EXPECT_NE(PanelOf<Menu>()->lights->picture(), nullptr);
    panels.Activate(std::vector<std::string>{});
    EXPECT_EQ(PanelOf<Menu>()->lights->picture() != nullptr, economy == 1);
  }
}

TEST(SceneMonitor, ListsALoadedPanelUntilTenSecondsAfterItWasFreed) {
  Start start;
  SceneMonitor::Create(start.root);
  SceneMonitor::instance->object().SetActive(true);
  SceneLoader::UnLoadScene("Menu");
  SceneLoader::PreLoad({"Menu"});
  Object& rows = *SceneMonitor::instance->list_root;
  start.Run(11);
  EXPECT_EQ(rows.ChildCount(), 1);
  SceneLoader::UnLoadScene("Menu");
  start.Run(9);
  EXPECT_EQ(rows.ChildCount(), 1);
  start.Run(2);
  EXPECT_EQ(rows.ChildCount(), 0);
}

TEST(PrefabRestorator, FillsOnlyEmptySprites) {
  World world;
  PictureRef original = Pictures::Plain(2, 2, Color::Hex(0xff0000)), own = Pictures::Plain(2, 2, Color::Hex(0xff));
  Object &prefab = world.root.AddChild("prefab"), &clone = world.root.AddChild("clone");
  for (Object* object : {&prefab, &prefab.AddChild("a"), &prefab.AddChild("b"), &prefab.AddChild("c")})
    object->Add<Sprite>().SetPicture(original);
  Sprite &top = clone.Add<Sprite>(), &empty = clone.AddChild("a").Add<Sprite>(),
         &full = clone.AddChild("b").Add<Sprite>();
  full.SetPicture(own);
  PrefabRestorator::RestoreClone(prefab, clone);
  EXPECT_EQ(empty.picture(), original);
  EXPECT_EQ(full.picture(), own);
  EXPECT_EQ(top.picture(), nullptr);
  PrefabRestorator::RestoreClone2(prefab, clone);
  EXPECT_EQ(top.picture(), original);
}
