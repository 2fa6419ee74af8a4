/*
 * Checks what has to outlast a run or a failure: settings, files, resources and console lines. The
 * tests work in scratch folders and often write the files behind the store's back, then call
 * Reload, which drops what is in memory and reads the disk again. Those that point the assets
 * folder elsewhere put the packaged one back at their end, because it is shared by the whole
 * process.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <thread>

#include <gmock/gmock.h>

#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "engine/system/Resources.h"
#include "engine/system/SettingsStore.h"
#include "harness/Problems.h"

using testing::ElementsAre;
using testing::HasSubstr;

TEST(Settings, KeepTheirKindAndFallBackToTheDefault) {
  Files::UseScratchFolders();
  SettingsStore::SetInt("MusicOnOffValue", 0);
  SettingsStore::SetFloat("speed", 2);
  SettingsStore::SetString("Player_Name", "Ёж \"Кол\"\n\\");
  SettingsStore::SetInt("gone", 1);
  SettingsStore::Delete("gone");
  ASSERT_TRUE(SettingsStore::Save());
  // This 5 is never saved, so Reload has to bring back the 0 from the disk.
  SettingsStore::SetInt("MusicOnOffValue", 5);
  SettingsStore::Reload();
  EXPECT_EQ(SettingsStore::GetInt("MusicOnOffValue", 1), 0);
  EXPECT_EQ(SettingsStore::GetFloat("speed"), 2);
  EXPECT_EQ(SettingsStore::GetString("Player_Name"), "Ёж \"Кол\"\n\\");
  // A value of another kind counts as absent: the text is not converted, and the caller's default
  // of 7 comes back.
  EXPECT_EQ(SettingsStore::GetInt("Player_Name", 7), 7);
  EXPECT_FALSE(SettingsStore::Has("gone"));
}

TEST(Settings, HoldTheLastSavedStateWhenTheGameIsKilled) {
  Files::UseScratchFolders();
  SettingsStore::SetInt("left", 0);
  SettingsStore::SetInt("right", 0);
  ASSERT_TRUE(SettingsStore::Save());
  std::string path = Files::DataFolder() + "/settings.json";
  for (int round = 0; round < 10; ++round) {
    int before = SettingsStore::GetInt("left", -1);
    // Taken before the fork, so that the parent can tell when the child's first save has reached
    // the disk. Without that wait, the kill could come before any save and left would not have
    // grown.
    auto file = Files::Read(path);
    pid_t game = fork();
    if (game == 0) {
      // The child must never leave this loop, or it would go on running the tests as a second
      // process. Only SIGKILL ends it.
      for (int i = before + 1;; ++i) {
        SettingsStore::SetInt("left", i);
        // The long text makes each save bigger, which gives the kill more chance to fall in the
        // middle of one. Since left and right are set to the same i before Save, a whole state
        // always has them equal.
        SettingsStore::SetString("long", std::string(20000, static_cast<char>('a' + i % 26)));
        SettingsStore::SetInt("right", i);
        SettingsStore::Save();
      }
    }
    while (Files::Read(path) == file) usleep(1000);
    // The delay grows from 0 to 27 ms over the ten rounds, so the kill falls at different moments
    // of saving.
    usleep(3000 * static_cast<unsigned>(round));
    kill(game, SIGKILL);
    // Waiting for the child's end makes sure that nothing writes any more when the settings are
    // read again.
    waitpid(game, nullptr, 0);
    SettingsStore::Reload();
    ASSERT_GT(SettingsStore::GetInt("left", -1), before);
    ASSERT_EQ(SettingsStore::GetInt("left"), SettingsStore::GetInt("right"));
  }
}

TEST(Settings, ThatCouldNotBeWrittenAreSavedTheNextTime) {
  Problems::Expect("can't write");
  Files::UseScratchFolders();
  SettingsStore::SetString("token", "mine");
  std::string path = Files::DataFolder() + "/settings.json";
  // Writing below the path turns settings.json into a folder, which a save can't replace until it
  // is deleted.
  Files::Write(path + "/in-the-way", "");
  EXPECT_FALSE(SettingsStore::Save());
  Files::Delete(path);
  EXPECT_TRUE(SettingsStore::Save());
  SettingsStore::Reload();
  EXPECT_EQ(SettingsStore::GetString("token"), "mine");
}

TEST(Settings, KeepWhatIsWholeInADamagedFileAndSaySo) {
  Files::UseScratchFolders();
  std::string path = Files::DataFolder() + "/settings.json";
  SettingsStore::SetInt("level", 3);
  SettingsStore::SetString("token", "a,\"b\"\n{c}");
  SettingsStore::SetString("zone", "far");
  ASSERT_TRUE(SettingsStore::Save());
  std::string damaged = Files::Read(path).value_or("");
  // The cut falls inside the value of zone, and the byte 0xff, which never occurs in UTF-8, spoils
  // the value of level. Only token remains whole, although its text holds quotes, a comma and
  // braces that could mislead a reader looking for the next entry.
  damaged.resize(damaged.find("far"));
  damaged[damaged.find('3')] = '\xff';
  Files::Write(path, damaged);
  // The second pass reloads after a save: token must still be there, and the copy ending in
  // .damaged must keep the bytes of the first damage.
  for (int start = 0; start < 2; ++start) {
    SettingsStore::Reload();
    EXPECT_FALSE(SettingsStore::Has("level") || SettingsStore::Has("zone"));
    EXPECT_EQ(SettingsStore::GetString("token"), "a,\"b\"\n{c}");
    EXPECT_THAT(Console::LastLines().back().text, HasSubstr("damaged"));
    ASSERT_TRUE(SettingsStore::Save());
  }
  EXPECT_EQ(Files::Read(path + ".damaged"), damaged);
}

TEST(Files, KeepTheOldOnesWhenWritingFails) {
  Problems::Expect("can't write");
  Files::UseScratchFolders();
  std::string folder = Files::DataFolder();
  ASSERT_TRUE(Files::Write(folder + "/inner/a", "1"));
  EXPECT_FALSE(Files::Write(folder + "/inner", "2"));
  EXPECT_EQ(Files::Read(folder + "/inner/a"), "1");
  // The empty list shows that the failed write left no half-written file beside inner, and that a
  // folder is not listed as a file.
  EXPECT_THAT(Files::List(folder), ElementsAre());
  EXPECT_TRUE(Files::Delete(folder));
  EXPECT_FALSE(Files::Exists(folder));
  EXPECT_EQ(Files::Read(folder + "/inner/a"), std::nullopt);
}

TEST(Resources, FindByShortPathAndNeverOutsideTheAssets) {
  Files::UseScratchFolders();
  std::string packaged = Files::AssetsFolder(), assets = Files::DataFolder() + "/assets";
  Files::Write(Files::DataFolder() + "/secret.txt", "token");
  Files::Write(assets + "/config/app_config.txt", "\xEF\xBB\xBFserver_url=a\r\nserver_data=b");
  Files::Write(assets + "/art/PlayerAvatars/Avatar02.svg", "2");
  Files::Write(assets + "/art/PlayerAvatars/Avatar01.svg", "1");
  // This folder's name begins like PlayerAvatars, so a plain comparison of prefixes would wrongly
  // take it in.
  Files::Write(assets + "/art/PlayerAvatarsOld/Avatar00.svg", "0");
  Files::SetAssetsFolder(assets);
  EXPECT_EQ(Resources::Text("app_config"), "server_url=a\nserver_data=b");
  EXPECT_EQ(Resources::Bytes("PlayerAvatars/Avatar02"), "2");
  EXPECT_THAT(Resources::Under("PlayerAvatars"),
              ElementsAre("art/PlayerAvatars/Avatar01.svg", "art/PlayerAvatars/Avatar02.svg"));
  // Both paths to the secret climb out of the assets to a file that does exist, one of them by way
  // of a real folder inside. The path "config" names a folder, which has no bytes to give.
  for (const char* path : {"", "missing", "../secret", "config/../../secret.txt", "config", "/etc/passwd"})
    EXPECT_EQ(Resources::Bytes(path), std::nullopt) << path;
  Files::SetAssetsFolder(packaged);
}

TEST(Console, RaisesLinesOfEveryThreadOnTheMainOneAndNeverLoops) {
  Problems::Expect("exception: first");
  Console::Clear();
  std::vector<std::string> reported;
  Subscription subscription = Console::Written().Subscribe([&](const Console::Line& line) {
    // The subscriber itself writes an exception and then throws. Neither may be raised to it
    // again, or it would call itself without end.
    reported.push_back(line.text);
    Console::Exception("the report failed");
    throw std::runtime_error("and broke");
  });
  std::thread([] { Console::Log("from the net"); }).join();
  Console::Exception("first", "stack");
  // A line written on the main thread is raised at once, while the earlier one from the other
  // thread waits for Deliver.
  EXPECT_THAT(reported, ElementsAre("first"));
  Console::Deliver();
  EXPECT_THAT(reported, ElementsAre("first", "from the net"));
  // Two lines were written by the test, and each of the two calls of the subscriber adds its own
  // exception and the one it throws: 2 + 2 * 2 = 6.
  EXPECT_EQ(Console::LastLines().size(), 6);
}
