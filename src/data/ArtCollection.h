#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "base/Hook.h"
#include "base/Vector.h"
#include "data/Chest.h"

/// Which picture belongs to which card, chest, item or icon. Pictures are named by their path in the package; an empty
/// path is none.
class ArtCollection {
public:
  using Picture = std::string;
  using Pictures = std::vector<Picture>;

  /// The pictures of one card, and where they are placed.
  struct ArtEntry {
    int id = 0;
    Picture big;
    Picture top;
    Pictures additionalSkins;
    Picture fulltop;
    Vec3 top_pos, cube_pos, fulltop_pos;

    std::string ToString() const;
  };

  /// The parts of a chest that opens; a still one has its base alone.
  struct ChestArt {
    Picture baseSprite, rootSprite, rootBackSprite, lidSprite;
  };

  struct FightBackgrounds {
    static constexpr const char* Exploration = "FightBackground0";
    static constexpr const char* Arena = "FightBackground1";
    static constexpr const char* Tournament = "FightBackground2";
    static constexpr const char* Championship = "FightBackground3";
    static constexpr const char* ClanWar = "FightBackground4";
    static constexpr const char* Towers = "FightBackground5";
    static constexpr const char* IceArena = "FightBackground6";
  };

  enum class PromoBonusIconType { Cards, Particles, Silver, Keys, Quest, Spell };

  static constexpr int MAX_GEM_ART_SIZE = 3;
  static constexpr int MAX_ITEM_COOLNESS_SIZE = 10;
  static const std::array<Color, 3> level_colors;

  static std::map<int, ArtEntry> collection;
  static Hook<void(const std::string&)> writeError;

  /// Reads what the package says about the cards' pictures and the lists of icons.
  static void Load();

  // Cards, by card id.
  /// The card's full picture, or one of its skins from 1 on.
  static Picture GetTopSprite(int id, int skinId = -1);
  static Picture GetBigSprite(int id);
  static bool CheckCardId(int id);
  static Vec3 GetTopPosition(int id);
  static Vec3 GetFullTopPosition(int id, bool fliped);
  static Vec3 GetCubePosition(int id);
  static Picture GetCardAvatar(int id);
  static Picture GetMinionAvatar(int id);
  static Picture GetLeagueAvatar(int id);
  static Picture GetSpell(int id);

  // Frames, colours and backs.
  static Picture GetSmallCardForm(bool gold, bool detail);
  static Picture GetSmallCardExpBorder(bool gold);
  static Picture GetSmallCardSkillCap(bool gold);
  static Picture GetBaseCardForm(bool gold);
  static Picture GetBaseCardSkillCap(bool gold);
  static Picture GetBaseCardLevelFrame(bool gold);
  static Picture GetFightCardBaseForm(bool gold);
  static Picture GetFightCardSkillForm(bool gold);
  static Picture GetAttackTypeIcon(int index);
  static Color GetQualityColor(int quality);
  static Picture GetCardQualityGem(int quality);
  static Picture GetCardBackHD(int id);
  static Picture GetCardBack(int id) { return GetCardBackHD(id); }

  // Players, clans, ratings, shop and promotion.
  static Picture GetPlayerAvatar(int id);
  static Pictures GetAllPlayerAvatars();
  static Picture GetCrestAvatar(int id);
  static Picture GetClanMemberFrame(int rank);
  static Picture GetClanBuilding(std::string_view source, int type);
  static Picture GetClanBuildingIcon(std::string_view source);
  static Picture GetClanTasksChestFrame(int id);
  static Picture GetPlace(int id);
  static Picture GetBuffIco(int id);
  static Picture GetRatingTabIco(int id);
  static Picture GetButton(int id);
  static Picture GetSmallCrown(int index);
  static Picture GetSquadIcon(int id);
  static Picture GetResourceIcon(int id);  // 0 silver, 1 gold, 2 shards, 3 keys
  static Picture GetGemFrame(int frameId);
  static Picture GetCritIcon(int id);
  static Picture GetCritIconFight(int id);
  static Picture GetChampionshipIcon();
  static Picture GetSaleIcon(bool isStarterPack);
  static Picture GetChooseGems(int typeId);
  static Picture GetBusterIcon(int id);
  static Picture GetFightBackGround(std::string_view bg_name);
  static Picture GetPromoBonusIcon(PromoBonusIconType iconType);

  // Items, gems and resources.
  static Picture GetResourceArt(std::string_view type);
  static Picture GetItemArt(int id);
  static Picture GetItemFrameArt(int quality);
  static Picture GetConsumable(int value);
  static Picture GetGemArt(int type, int size);
  static Picture GetItemQualityArt(int itemCoolness);
  static Picture GetItemCoolnessIcon(int coolness);

  // Chests.
  static Picture GetChestRoot(int chest);
  static Picture GetChestRootTop(int chest);
  static Picture GetChestLidsOpened(int chest);
  static Picture GetChestLidsClosed(int chest);
  static ChestArt GetChestArt(const Chest& chestType, bool animated = false);
};
