#pragma once

#include <string>
#include <string_view>

/// Settings and small flags on the device, by the names of this table. Some belong to the device, others to the player
/// who is logged in; the latter are read and written through the operations here, which save at once.
class SaveManager {
public:
  struct Keys {
    // Of the device: used with the settings store.
    static constexpr const char* PlayerName = "Player_Name";               // the player's name
    static constexpr const char* NewToken = "new_token";                   // until a login has settled who plays
    static constexpr const char* SoundsBundle = "sounds_loaded_version_";  // the version of the sounds last loaded
    // 1 = sign in to Google Play Games at login; 1 by default.
    static constexpr const char* UseGPG = "use_google_play_games";
    // The one-time notice that stars can now be lost has been shown.
    static constexpr const char* NowYouLoseYourStarsDone = "lose_your_stars_done";
    // The first guided look at the collection has ended.
    static constexpr const char* FirstLookingAtCollection = "first_looking_at_collection";
    static constexpr const char* MusicOnOffValue = "MusicOnOffValue";  // music on; 1 by default
    static constexpr const char* SoundOnOffValue = "SoundOnOffValue";  // sound effects on; 1 by default
    // Resource-saving mode: 1 keep loaded panel sprites, 2 free them when a panel hides; 1 by default.
    static constexpr const char* ResourcesEconomyMod = "ResourcesEconomyMod";
    // Main card-animation switch; 1 by default.
    static constexpr const char* AnimationPerformance = "AnimationPerformance";
    // Idle animation of small cards; 1 by default.
    static constexpr const char* AnimationIdleSmallCards = "AnimationIdleSmallCards";
    // Idle animation of cards in the collection; 1 by default.
    static constexpr const char* AnimationIdleBaseCards = "AnimationIdleBaseCards";
    // Idle animation of cards in fights; 1 by default.
    static constexpr const char* AnimationIdleBattleCards = "AnimationIdleBattleCards";
    // 1 = the animation settings have been chosen once for this device.
    static constexpr const char* detected_FPS = "detected_FPS";
    // Show the spell description scroll in fights; 1 by default.
    static constexpr const char* ShowSpellScroll = "ShowSpellScroll";
    static constexpr const char* Notifications_all = "notifications_all";  // local notifications on; 1 by default
    // Followed by the number of a kind of notice; 1 by default.
    static constexpr const char* Notification = "notification_";
    static constexpr const char* CardsDetailedMod = "cards_detailed_mod";  // 1 = detailed card view in the collection
    static constexpr const char* CardsTournamentMod = "cards_tournament_mod";  // 1 = tournament view in the collection
    // Friendly-fight card level restriction switch; 1 by default.
    static constexpr const char* CardLevel10 = "card_level_10";
    static constexpr const char* SupportOnlineValue = "SupportOnlineValue";      // live support available
    static constexpr const char* AutoFightMultiplier = "auto_fight_multiplier";  // chosen auto-fight multiplier
    static constexpr const char* ClanStatisticSort = "clan_statistic_sort";      // 1 = clan statistics sorted by silver
    // 1 = clan statistics sorted by tasks.
    static constexpr const char* ClanStatisticSortTasks = "clan_statistic_sort_tasks";
    static constexpr const char* CritIconFight = "crit_icon_fight";  // show critical-hit icons in fights
    static constexpr const char* ArenaEvent = "ArenaEvent";          // ice-arena switch
    // 1 until the snowflake scroll was shown once; 1 by default.
    static constexpr const char* SnowflakeScroll = "SnowflakeScroll";
    // {0} is a spell: 1 = its scroll may be skipped.
    static constexpr const char* CanSkipSpellScroll = "CanSkipSpellScroll_{0}";

    // Of each player: used with the operations below.
    static constexpr const char* AdminMode = "main_admin_mode";      // 1 = admin mode (test builds)
    static constexpr const char* SupportMode = "main_support_mode";  // 1 = support mode (test builds)
    // 1 = store purchases are left unconsumed (test builds).
    static constexpr const char* NotConsumePurchases = "main_admin_notconsumepurchases";
    static constexpr const char* ShowAdvancedShop = "show_advanced_shop";  // 1 = the full shop sections are open
    static constexpr const char* QuestsTab = "quests_tab";                 // last tab of the quests screen
    static constexpr const char* ClanReqruitTab = "clan_recruit_tab";      // last tab of clan recruiting; 1 by default
    static constexpr const char* ClanStatisticTab = "clan_statistic_tab";  // last tab of clan statistics; 1 by default
    static constexpr const char* ClanStatisticType = "clan_statistic_type";  // last type of clan statistics
    static constexpr const char* RatingTab = "rating_tab";                   // last upper tab of ratings; 1 by default
    static constexpr const char* RatingHeaderTab = "rating_header_tab";      // last lower tab of ratings
    static constexpr const char* ShopTab = "shop_tab";                       // last shop tab
    static constexpr const char* InventoryTab = "inventory_tab";             // last inventory tab
    // Collection tab used for squad positions 1 and 2; 1 by default.
    static constexpr const char* TabForMeelee = "coll_tab_for_meelee";
    // Collection tab used for squad positions 3 and 4; 2 by default.
    static constexpr const char* TabForRange = "coll_tab_for_range";
    static constexpr const char* ArenaBagIsEmptyShowed = "arena_bag_empty_showed";  // written by the time-shift tools
    // The league at which the rate-the-game offer shows; 20 by default.
    static constexpr const char* ShowRateGame = "show_rate_game";
    // 1 = the first fight against boss 3 was reported.
    static constexpr const char* Analytic_PlayerStart = "analytic_player_start";
    // 1 = the Halloween chest's multiplier stays available.
    static constexpr const char* Halloween_Multiplier = "halloween_multiplier";
    /// Per player twice: in the name and in the key, as stored files have it.
    static std::string AdminModeOnUniqueFlag();

    // Reserved: nothing reads or writes these.
    static constexpr const char* FightFuseTutorialDone = "fuse_tutorial_done";
    static constexpr const char* HighPerformanceMod = "HighPerformanceMod";
    static constexpr const char* AnimationAttacks = "AnimationAttacks";
    static constexpr const char* NotificationsPool = "notifications_pool";
    static constexpr const char* SettingsTab = "settings_tab";
    static constexpr const char* NewCardsList = "_new_cards_list";
    static constexpr const char* TrackInstallExtraDone = "track_install_extra_done";
    static constexpr const char* ShowOnlyNewCards = "show_only_new_cards";
    static constexpr const char* Gacha_Multiplier = "gacha_multiplier";
    static constexpr const char* Autofight = "autofight_state";
  };

  /// At the start: hands the stored choices to those who keep them in memory.
  static void BaseInitialization();

  static std::string PlayerKey(std::string_view key);
  static void SetSaveInt(std::string_view key, int value);
  static void SetSaveString(std::string_view key, std::string_view value);
  static void SetSaveBool(std::string_view key, bool value) { SetSaveInt(key, value ? 1 : 0); }
  static int GetSaveInt(std::string_view key, int otherwise);
  static bool GetSaveBool(std::string_view key, bool otherwise) { return GetSaveInt(key, otherwise ? 1 : 0) != 0; }
  static std::string GetSaveString(std::string_view key);

  /// One-time flags of the device: only their presence counts.
  static bool IsTutorialDone(std::string_view key);
  static void SetTutorialDone(std::string_view key);
};
