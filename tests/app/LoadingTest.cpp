/*
 * Follows scene bundles and panel pictures from the download to their release. The Loading world
 * serves three bundles from its own server and runs on a private copy of the assets, so its scene
 * table can differ from the shipped one. A test starts the game and then adds further loaders to
 * play later starts with other amounts of memory. The last two tests need no bundles and use
 * plainer worlds.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "GameWorld.h"
#include "World.h"
#include "app/debug/SceneMonitor.h"
#include "app/startup/BundleLoader.h"
#include "app/startup/PrefabRestorator.h"
#include "app/startup/SceneLoader.h"
#include "engine/scene/Scene.h"
#include "engine/system/Bundles.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Sprite.h"
#include "screens/menu/hub/UIMainBackground.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

namespace {

const std::string kFolder = "/data/assets/Resourses/Android/Scenes/1/";

// The picture is packed with ".png" in its name but is later looked up without it, as in
// "menu/lights".
std::string BundleOf(const std::string& picture) {
  return Bundle::Pack({{picture + ".png", Pictures::EncodePng(*Pictures::Plain(4, 4, Color::Hex(0xffffff)))}});
}

/// The game with two more scenes than it ships, one for each larger tier of memory.
struct Loading : GameWorld {
  Loading() : GameWorld("veteran", {.start = false}) {
    namespace fs = std::filesystem;
    // The path is made absolute and the files are copied before the assets folder is switched, so
    // the table is rewritten in the copy and the shipped one stays untouched.
    fs::path shipped = fs::absolute(Files::AssetsFolder()), assets = Files::DataFolder() + "/assets";
    fs::create_directories(assets);
    fs::copy(shipped, assets, fs::copy_options::recursive);
    Files::Write(assets / "tables/bundles.txt", "0:menu\n1024:arena\n2048:giant\n");
    Files::SetAssetsFolder(assets);
    Resources::Refresh();
    for (const char* scene : {"menu", "arena", "giant"}) server.Answer(kFolder + scene + ".bundle", BundleOf("lights"));
  }
  static BundleLoader& Loader() { return *Scene::Find("Services")->Get<BundleLoader>(); }
  /// As at another start, on a device with so much memory.
  BundleLoader& LoadAgain(int megabytes) { return Root().AddChild("Bundles").Add<BundleLoader>(megabytes); }
  static PictureRef Lights() {
    return PanelOf<UIMainBackground>()->visualRoot->Find("lights")->Get<Sprite>()->picture();
  }
  int Asked(const std::string& scene) {
    return static_cast<int>(std::ranges::count(server.asked, kFolder + scene + ".bundle"));
  }
};

}  // namespace

TEST(Bundles, AFirstStartFetchesThemWithAMovingBarAndTheNextOneHasThem) {
  Loading world;
  // The delay stretches the download over many frames, so the bar has something to show.
  world.server.delay = 0.3;
  world.Launch().Frames(1);
  BundleLoader& first = world.Loader();
  EXPECT_TRUE(first.IsUpdate());
  float before = 0;
  int moves = 0;
  for (int i = 0; i < 400; ++i, world.Frames(1)) {
    EXPECT_GE(first.Set_fill_sv(), before);
    // Counts the frames in which the bar grew. A bar that leapt from empty to full would pass the
    // other checks but not the demand for more than 20 moves.
    moves += first.Set_fill_sv() > before;
    before = first.Set_fill_sv();
  }
  EXPECT_EQ(first.Set_fill_sv(), 1);
  EXPECT_GT(moves, 20);
  EXPECT_NE(BundleLoader::PictureOf("menu/lights"), nullptr);

  BundleLoader& second = world.LoadAgain(1024);
  EXPECT_FALSE(second.IsUpdate());
  world.Run(3);
  EXPECT_EQ(second.Set_fill_sv(), 1);
  EXPECT_EQ(second.Set_fill_sv_sub(), 0);
  // Still one request per scene after two loaders: the second took them from what the first had
  // stored.
  for (const char* scene : {"menu", "arena", "giant"}) EXPECT_EQ(world.Asked(scene), 1) << scene;
}

TEST(Bundles, MemoryDecidesWhichScenesOpen) {
  Loading world;
  world.Start().Run(2);
  // The table's limits leave room for devices that report less than their nominal size: 880 is
  // enough for the 1024 row and 1800 for the 2048 row, but 800 is not enough for 1024.
  for (auto [megabytes, arena, giant] : {std::tuple{800, false, false}, {880, true, false}, {1800, true, true}}) {
    // Scenes of the round before are unloaded first, or their pictures would still be found.
    for (const char* scene : {"Arena", "Giant"}) BundleLoader::UnLoadScene(scene);
    world.LoadAgain(megabytes);
    world.Run(2);
    EXPECT_EQ(BundleLoader::PictureOf("arena/lights") != nullptr, arena) << megabytes;
    EXPECT_EQ(BundleLoader::PictureOf("giant/lights") != nullptr, giant) << megabytes;
  }
}

TEST(Bundles, OneThatFailsIsTriedAgainEverySecond) {
  Loading world;
  world.server.LoseNextRequest(kFolder + "menu.bundle", 6);
  world.Launch().Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::MainMenu);
  EXPECT_EQ(world.Lights(), nullptr);
  world.Run(5);
  // Six lost requests and the seventh that succeeds. The failure held up neither the main menu nor
  // the arena bundle, which was asked for once.
  EXPECT_EQ(world.Asked("menu"), 7);
  EXPECT_EQ(world.Asked("arena"), 1);
  EXPECT_NE(world.Lights(), nullptr);  // on the screen that the player sees already
}

TEST(SceneLoader, PicturesLeaveWithTheirPanelOnlyWhenThePlayerSavesMemory) {
  Loading world;
  world.Start().Run(2);
  PanelPool& panels = *StateMachine::PanelPool();
  for (int economy : {1, 2}) {
    SettingsStore::SetInt(SaveManager::Keys::ResourcesEconomyMod, economy);
    panels.Activate(std::vector<std::string>{"UIMainBackground"});
    // In the second round this also shows that the picture is there when its panel is shown. After
    // the panel has gone, mode 1 keeps it and mode 2 lets it go.
    EXPECT_NE(world.Lights(), nullptr);
    panels.Activate(std::vector<std::string>{});
    EXPECT_EQ(world.Lights() != nullptr, economy == 1);
  }
}

TEST(SceneMonitor, ListsALoadedPanelUntilTenSecondsAfterItWasFreed) {
  GameWorld world;
  SceneMonitor::instance->object().SetActive(true);
  Object& rows = *SceneMonitor::instance->list_root;
  // Eleven seconds are more than the ten that a freed panel stays listed, so a row still present
  // belongs to a loaded one. The checks after unloading fall at 9 and 11 seconds, on either side
  // of that limit.
  world.Run(11);
  EXPECT_TRUE(rows.Find("UIMainBackground"));
  SceneLoader::UnLoadScene("UIMainBackground");
  world.Run(9);
  EXPECT_TRUE(rows.Find("UIMainBackground"));
  world.Run(2);
  EXPECT_FALSE(rows.Find("UIMainBackground"));
}

TEST(PrefabRestorator, FillsOnlyEmptySprites) {
  World world;
  PictureRef original = Pictures::Plain(2, 2, Color::Hex(0xff0000)), own = Pictures::Plain(2, 2, Color::Hex(0xff));
  Object &prefab = world.root.AddChild("prefab"), &clone = world.root.AddChild("clone");
  // The prefab gets a child "c" that the clone lacks, so restoring must cope with a part that has
  // no counterpart.
  for (Object* object : {&prefab, &prefab.AddChild("a"), &prefab.AddChild("b"), &prefab.AddChild("c")})
    object->Add<Sprite>().SetPicture(original);
  Sprite &top = clone.Add<Sprite>(), &empty = clone.AddChild("a").Add<Sprite>(),
         &full = clone.AddChild("b").Add<Sprite>();
  full.SetPicture(own);
  PrefabRestorator::RestoreClone(prefab, clone);
  EXPECT_EQ(empty.picture(), original);
  EXPECT_EQ(full.picture(), own);
  // RestoreClone fills the children and leaves the top object empty; RestoreClone2 fills the top
  // as well.
  EXPECT_EQ(top.picture(), nullptr);
  PrefabRestorator::RestoreClone2(prefab, clone);
  EXPECT_EQ(top.picture(), original);
}
