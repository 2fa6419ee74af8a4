/*
 * Pairs each help topic's server key with a function that returns its translated title. A single
 * macro writes both members, so a topic is one line of the table and its two halves stay together.
 * Callers take the key for the request and call the title function for the heading. Everything is
 * static and defined in the header, so no object of the struct is needed.
 */
#pragma once

#include <string>

#include "text/Loc.h"

/// The topics that the game can explain. The texts are the server's; here are the key of each and its title. A screen's
/// information button asks for one:
///
///     InformationRequest::Send(HelpData::CardsInfo(), HelpData::cardsInfoServer, ...);
struct HelpData {
// With gameRulesServer, "gameRules", GameRules and "ПРАВИЛА_ИГРЫ" it makes the constant
// HelpData::gameRulesServer, which is "gameRules", and the function HelpData::GameRules(), which
// returns the label of that term. The title is a function because the label has to be looked up at
// run time, at each call, whereas the key is fixed at compile time.
#define HELP_TOPIC(key, topic, Title, term) \
  static constexpr const char* key = topic; \
  static std::string Title() { return Loc::Label(term); }

  // The first and third arguments become member names, so each has to be unique within the struct;
  // neither is derived from the other, and their spelling follows no single pattern. The second
  // has to match what the server knows the topic by, and the fourth has to be a term of the
  // translations. The order of the lines has no effect. A key that shares another's page, as the
  // one at the end does, is a plain alias and gets no title function of its own.
  HELP_TOPIC(cardsInfoServer, "cardsInfo", CardsInfo, "ИНФОРМАЦИЯ_КАРТЫ")
  HELP_TOPIC(cardInfoServer, "cardInfo", CardInfo, "ИНФОРМАЦИЯ_КАРТА")
  HELP_TOPIC(arenaInfoServer, "pvpInfo", ArenaInfo, "ИНФОРМАЦИЯ_АРЕНА")
  HELP_TOPIC(leagueInfoServer, "leaguesInfo", LeagueInfo, "ИНФОРМАЦИЯ_ЛИГИ")
  HELP_TOPIC(adventureInfoServer, "adventuresInfo", AdventureInfo, "ИНФОРМАЦИЯ_ПРИКЛЮЧЕНИЯ")
  HELP_TOPIC(clanInfoServer, "clansInfo", ClanInfo, "ИНФОРМАЦИЯ_КЛАНЫ")
  HELP_TOPIC(clanTasksInfoServer, "clanTaskInfo", ClanTaskInfo, "ИНФОРМАЦИЯ_КЛАНОВЫЕ_ЗАДАНИЯ")
  HELP_TOPIC(clanCitadelInfoServer, "clanCitadelInfo", ClanCitadelInfo, "ИНФОРМАЦИЯ_ЦИТАДЕЛЬ_КЛАНА")
  HELP_TOPIC(clanBankInfoServer, "clanTreasuryInfo", ClanBankInfo, "ИНФОРМАЦИЯ_КАЗНА_КЛАНА")
  HELP_TOPIC(shopTrainingInfoServer, "shopTrainingInfo", ShopTrainingInfo, "ИНФОРМАЦИЯ_МАГАЗИН_ТРЕНИРОВКА")
  HELP_TOPIC(shopPremiumInfoServer, "shopPowerInfo", ShopPremiumInfo, "ИНФОРМАЦИЯ_МАГАЗИН_УСИЛЕНИЯ")
  HELP_TOPIC(shopChestInfoServer, "shopChestInfo", ShopChestInfo, "ИНФОРМАЦИЯ_МАГАЗИН_СУНДУК")
  HELP_TOPIC(shopInfoServer, "shopMainInfo", ShopInfo, "ИНФОРМАЦИЯ_МАГАЗИН_ОБЩЕЕ")
  HELP_TOPIC(questInfoServer, "tasksInfo", QuestInfo, "ИНФОРМАЦИЯ_ЗАДАНИЯ")
  HELP_TOPIC(missionInfoServer, "missionsInfo", MissionInfo, "ИНФОРМАЦИЯ_МИССИИ")
  HELP_TOPIC(tournamentInfoServer, "tournamentInfo", TournamentInfo, "ИНФОРМАЦИЯ_ТУРНИР")
  HELP_TOPIC(championshipInfoServer, "championshipInfo", ChampionshipInfo, "ИНФОРМАЦИЯ_ЧЕМПИОНАТ")
  HELP_TOPIC(ClanWarInfoServer, "clanWarInfo", ClanWarInfo, "ИНФОРМАЦИЯ_БИТВА_КЛАНОВ")
  HELP_TOPIC(autofightInfoServer, "autofightInfo", AutoFight, "ИНФОРМАЦИЯ_АВТОБОЙ")
  HELP_TOPIC(socialInfoServer, "socialInfo", SocialInfo, "ИНФОРМАЦИЯ_СОЦИАЛКИ")
  HELP_TOPIC(gameRulesServer, "gameRules", GameRules, "ПРАВИЛА_ИГРЫ")
  HELP_TOPIC(communicationRulesServer, "communicationRules", CommunicationRules, "ПРАВИЛА_ОБЩЕНИЯ")
  HELP_TOPIC(TermsOfUseServer, "termsOfUse", TermsOfUse, "УСЛОВИЯ_ПОЛЬЗОВАНИЯ")
  HELP_TOPIC(HalloweenServer, "halloweenInfo", Halloween, "HALLOWEEN_INFO")
  HELP_TOPIC(NewYearTreeInfoServer, "newYearTreeInfo", NewYearTree, "ИНФОРМАЦИЯ_НОВОГОДНЯЯ_ЕЛКА")
  HELP_TOPIC(ValentineServer, "valentineInfo", Valentine, "VALENTINE_INFO")
  HELP_TOPIC(GoblinsServer, "goblinsInfo", Goblins, "GOBLINS_INFO")
  HELP_TOPIC(GoblinsRewardServer, "goblinsRewardInfo", GoblinsReward, "GOBLINS_REWARD_INFO")
  HELP_TOPIC(GachaServer, "gachaInfo", Gacha, "GACHA_INFO")
  HELP_TOPIC(TowersInfoServer, "towersInfo", TowersInfo, "ИНФОРМАЦИЯ_БАШНИ")
  HELP_TOPIC(SpellBookInfoServer, "spellsInfo", SpellBookInfo, "ИНФОРМАЦИЯ_ЗАКЛИНАНИЯ")
  HELP_TOPIC(CritInfoServer, "critInfo", CritInfo, "ИНФОРМАЦИЯ_КРИТЫ")
  HELP_TOPIC(cardLevelInfoServer, "cardLevelInfo", CardLevelInfo, "ИНФОРМАЦИЯ_УРОВЕНЬ_КАРТЫ")
  HELP_TOPIC(qualityInfoServer, "qualityInfo", QualityInfo, "ИНФОРМАЦИЯ_КАЧЕСТВО")
  HELP_TOPIC(RaidInfoServer, "raidInfo", RaidInfo, "ИНФОРМАЦИЯ_НАБЕГ")
  HELP_TOPIC(CardFestInfoServer, "cardFestInfo", CardFestInfo, "ИНФОРМАЦИЯ_ФЕСТИВАЛЬ")
  HELP_TOPIC(IceArenaInfoServer, "iceArenaInfo", IceArenaInfo, "ИНФОРМАЦИЯ_ЛЕДЯНАЯ_АРЕНА")
  HELP_TOPIC(ValentineIceArenaInfoServer, "valentineIceArenaInfo", ValentineIceArenaInfo,
             "ИНФОРМАЦИЯ_ЛЕДЯНАЯ_АРЕНА_СЕРДЦЕ_ЗИМЫ")
  HELP_TOPIC(SafeInfoServer, "depositSaleInfo", SafeInfo, "ИНФОРМАЦИЯ_СЕЙФ")

#undef HELP_TOPIC

  static constexpr const char* NewYearShopServer = NewYearTreeInfoServer;  // the tree's page explains the shop too
};
