/*
 * Checks how a text table is read and looked up, and how the game settles on a language at the
 * start and when the server names one. Device replaces the calls through which VUI_Localization
 * reaches the platform, so each test decides what the region, the system and the stored choice
 * say, and sees what was stored or reloaded.
 */
#include "text/Loc.h"

#include <gmock/gmock.h>

#include "text/TextFixture.h"
#include "text/VUI_Localization.h"

using testing::ElementsAre;

TEST(Loc, ReadsATableAndRemembersWhatIsMissing) {
  // One table with every oddity: a byte order mark, a comment, an empty line, Windows line ends, a
  // key without a text, which stands for itself, and a text with more equals signs, of which only
  // the first divides.
  Loc::AddTable("Russian", "\xEF\xBB\xBF# заметка\r\n\r\nДа\r\n Раунд N = Раунд {0}\\nбой = 1 = да\r\n");
  EXPECT_EQ(Loc::Get("Да"), "Да");
  EXPECT_EQ(Loc::Get("Раунд N"), "Раунд {0}\nбой = 1 = да");
  EXPECT_EQ(Loc::GetWithoutN("Раунд N"), "Раунд {0}бой = 1 = да");
  // Get answers a missing key with nothing, while Label returns the key itself.
  EXPECT_EQ(Loc::Get("Нет") + Loc::Get("Нет") + Loc::Get(""), "");
  EXPECT_EQ(Loc::Label("Да\r") + Loc::Label("Вряд ли"), "ДаВряд ли");
  EXPECT_FALSE(Loc::SetLanguage("Elvish"));
  // Each missing key is listed once, in sorted order, and the empty key is not listed.
  EXPECT_THAT(Loc::Missing(), ElementsAre("Russian: Вряд ли", "Russian: Нет"));
}

namespace {

/// A device that keeps the chosen language in `stored`.
struct Device {
  // Empty means that no language was ever chosen, which is not the same as 0, English.
  std::optional<int> stored;
  int relabelled = 0, reloaded = 0;

  // The calls keep a pointer to this object, so it must stay alive and in place while the test
  // uses VUI_Localization.
  Device(std::string region, std::string system, std::optional<int> chosenBefore = {}) : stored(chosenBefore) {
    VUI_Localization::calls = {
        .storedLanguage = [this] { return stored; },
        .storeLanguage = [this](int code) { stored = code; },
        .systemLanguage = [system] { return system; },
        .regionCode = [region] { return region; },
        .relabel = [this] { ++relabelled; },
        .reloadCards = [this] { ++reloaded; },
    };
    LoadTables();
  }
};

}  // namespace

TEST(Languages, FirstStartFollowsTheDevice) {
  // The region outweighs the system language and is read in either case: "by" gives Russian on an
  // English device.
  Device device("by", "English");
  EXPECT_EQ(VUI_Localization::currentLangCode(), -1);
  VUI_Localization::Init();
  EXPECT_EQ(VUI_Localization::currentLangServName(), "RU");
  EXPECT_EQ(device.stored, 1);
}

TEST(Languages, ARegionThatCannotBeReadLeavesTheSystemLanguage) {
  Device device("", "Russian");
  VUI_Localization::Init();
  EXPECT_EQ(VUI_Localization::currentLangCode(), 1);
}

TEST(Languages, EveryoneElseStartsInEnglish) {
  Device device("FR", "French");
  VUI_Localization::Init();
  EXPECT_EQ(VUI_Localization::currentLangNativeName(), "English");
  EXPECT_EQ(Loc::Get("Золото"), "Gold");
}

TEST(Languages, TheServersWordSwitchesOnceAndLoadsTheCardsAnew) {
  // The stored 0 wins over a Russian region and system.
  Device device("RU", "Russian", 0);
  VUI_Localization::Init();
  EXPECT_EQ(Loc::Get("Золото"), "Gold");
  VUI_Localization::AuthSwitching("en");
  // Neither the current language nor an unknown code may cause a reload. Of the next two calls
  // only the first changes anything.
  VUI_Localization::AuthSwitching("XX");
  EXPECT_EQ(device.reloaded, 0);
  VUI_Localization::AuthSwitching("ru");
  VUI_Localization::AuthSwitching("RU");
  EXPECT_EQ(Loc::Get("Золото"), "Золото");
  EXPECT_EQ(VUI_Localization::GetCurrentCulture(), "ru-RU");
  EXPECT_EQ(device.stored, 1);
  EXPECT_EQ(device.relabelled, 2);
  EXPECT_EQ(device.reloaded, 1);
}
