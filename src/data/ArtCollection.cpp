/*
 * Finds the paths of pictures for cards, avatars, items, chests and icons, and keeps the art and
 * placement of the cards. `Load` fills two tables from the package: `lists`, read by list name and
 * index, and `collection`, read by card id. It must run before the getters that use them, which
 * find nothing otherwise. The other getters build a path from a pattern and check that the package
 * has it. A picture that isn't found is an empty string, unless the getter has a default to fall
 * back on.
 */
#include "data/ArtCollection.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <stdexcept>

#include <fmt/format.h>

#include "base/Lines.h"
#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "data/CardDataCollection.h"
#include "data/ClanUser.h"
#include "data/LeagueData.h"
#include "data/Packaged.h"

const std::array<Color, 3> ArtCollection::level_colors = {Color{160, 159, 159}, Color{93, 155, 226},
                                                          Color{152, 102, 250}};
std::map<int, ArtCollection::ArtEntry> ArtCollection::collection;
Hook<void(const std::string&)> ArtCollection::writeError;

namespace {

using Picture = ArtCollection::Picture;
using Pictures = ArtCollection::Pictures;

// Folders 00 to 93 are tried; a card in folder 94 needs this raised.
constexpr int kCardFolders = 94;

/// Icons and frames by the name of their list.
std::map<std::string, Pictures, std::less<>> lists;

// The shared empty list lets this return a reference for an unknown name too. Don't keep the
// reference across a `Load`, which clears the lists.
const Pictures& List(std::string_view name) {
  static const Pictures kNone;
  auto found = lists.find(name);
  return found == lists.end() ? kNone : found->second;
}

// The bounds are checked here, so the getters below can pass on an index as they receive it.
Picture At(std::string_view name, int index) {
  const Pictures& list = List(name);
  return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : "";
}

Picture IfThere(Picture path) { return Packaged::exists(path) ? path : ""; }

template <class... Args>
Picture Path(fmt::format_string<Args...> pattern, Args&&... args) {
  return IfThere(fmt::format(pattern, std::forward<Args>(args)...));
}

/// "top_pos 0 -35.5 0"; a broken number leaves the place at zero.
Vec3 ReadPlace(const std::vector<std::string>& words) {
  float at[3] = {};
  for (std::size_t i = 0; i < 3; ++i) {
    // The first word is the key, so number `i` stands in word `i + 1`. Three numbers are needed
    // and further ones are ignored; if one is missing, the whole place is zero.
    if (i + 1 >= words.size()) return {};
    const std::string& word = words[i + 1];
    // `from_chars` takes no notice of the locale, so the decimal point is read alike on every
    // device.
    if (std::from_chars(word.data(), word.data() + word.size(), at[i]).ec != std::errc()) return {};
  }
  return {at[0], at[1], at[2]};
}

// The pointer leads into the map and is valid until the next `Load`.
const ArtCollection::ArtEntry* Entry(int id) {
  auto found = ArtCollection::collection.find(id);
  return found == ArtCollection::collection.end() ? nullptr : &found->second;
}

}  // namespace

std::string ArtCollection::ArtEntry::ToString() const {
  return fmt::format("[ArtEntry] id = {}, top_pos = ({}, {}, {})", id, top_pos.x, top_pos.y, top_pos.z);
}

void ArtCollection::Load() {
  lists.clear();
  // The first word names the list and the rest are its pictures, whose order is the index that the
  // getters use. A name that comes twice keeps its last line.
  for (const auto& line : ReadTableLines(Packaged::text("art_lists").value_or(""), ' '))
    lists[line.front()] = {line.begin() + 1, line.end()};

  collection.clear();
  for (int folder = 0; folder < kCardFolders; ++folder) {
    auto text = Packaged::text(fmt::format("CardArt/{:02}/cfg", folder));
    // A gap in the folder numbers is no error; the folder is passed over.
    if (!text) continue;
    ArtEntry entry;
    for (const auto& words : ReadTableLines(*text, ' ')) {
      // The id comes from the text, not from the folder's number. One that can't be parsed becomes
      // 0, the entry that `GetBigSprite` falls back on.
      if (words[0] == "id" && words.size() > 1) entry.id = ParseInt(words[1]).value_or(0);
      else if (words[0] == "top_pos") entry.top_pos = ReadPlace(words);
      else if (words[0] == "cube_pos") entry.cube_pos = ReadPlace(words);
      else if (words[0] == "fulltop_pos") entry.fulltop_pos = ReadPlace(words);
    }
    entry.big = Path("CardArt/{:02}/cube", folder);
    entry.top = Path("CardArt/{:02}/top", folder);
    entry.fulltop = Path("CardArt/{:02}/fulltop", folder);
    if (entry.fulltop.empty()) entry.fulltop = entry.big;  // most cards have one picture for all occasions
    // Skins lie in a folder of their own, without the leading zero.
    for (int skin = 1;; ++skin) {
      // Skins must be numbered from 1 without gaps: with skin1 and skin3 but no skin2, only the
      // first is found. This keeps skin `n` at index `n - 1`, as `GetTopSprite` expects.
      Picture path = Path("CardArt/{}/skin{}", folder, skin);
      if (path.empty()) break;
      entry.additionalSkins.push_back(std::move(path));
    }
    // `std::move` is only a cast here, so `entry.id` is still whole when it is read as the key. If
    // two folders give the same id, the later one wins.
    collection[entry.id] = std::move(entry);
  }
}

// `skinId` counts from 1; with 0 or less, or for a card without skins, the ordinary picture is
// returned. A number too high is reported and gives the last skin: with 2 skins, 5 becomes min(5,
// 2) - 1, index 1.
Picture ArtCollection::GetTopSprite(int id, int skinId) {
  const ArtEntry* entry = Entry(id);
  if (!entry) return "";
  int skins = static_cast<int>(entry->additionalSkins.size());
  if (skinId < 1 || skins == 0) return entry->fulltop;
  if (skinId > skins) {
    writeError(
        fmt::format("Trying to load skin {} for card {} but only {} additional skins available", skinId, id, skins));
  }
  return entry->additionalSkins[std::min(skinId, skins) - 1];
}

// An id that the card list doesn't know gives nothing, while a known card without art of its own
// borrows the picture of entry 0.
Picture ArtCollection::GetBigSprite(int id) {
  if (!CheckCardId(id)) return "";
  const ArtEntry* entry = Entry(id);
  if (!entry) entry = Entry(0);
  return entry ? entry->big : "";
}

// While `CardList` isn't set, no id passes.
bool ArtCollection::CheckCardId(int id) {
  return CardDataCollection::CardList && CardDataCollection::CardList->ContainsKey(id);
}

Vec3 ArtCollection::GetTopPosition(int id) {
  const ArtEntry* entry = Entry(id);
  return entry ? entry->top_pos : Vec3{};
}

Vec3 ArtCollection::GetFullTopPosition(int id, bool fliped) {
  const ArtEntry* entry = Entry(id);
  if (!entry) return {};
  // Flipping moves the picture 15 to the right and sets its depth to zero: (-10, 4, 2) becomes (5,
  // 4, 0).
  return fliped ? Vec3{entry->fulltop_pos.x + 15, entry->fulltop_pos.y, 0} : entry->fulltop_pos;
}

Vec3 ArtCollection::GetCubePosition(int id) {
  const ArtEntry* entry = Entry(id);
  return entry ? entry->cube_pos : Vec3{};
}

Picture ArtCollection::GetCardAvatar(int id) {
  // Cards 69 to 90 are new versions of old ones and share their faces.
  static constexpr std::array kOlder = {1,  2,  3,  5,  7,  8,  9,  10, 14, 43, 26,
                                        28, 32, 34, 38, 40, 41, 45, 63, 68, 61, 35};
  // The list has 22 entries for the 22 ids: 69 takes index 0 and becomes 1, 90 takes index 21 and
  // becomes 35. Change the range and the list together, or the index runs past its end.
  if (id >= 69 && id <= 90) id = kOlder[id - 69];
  Picture avatar = Path("CardAvatars/avatar-{}", id);
  return avatar.empty() ? Path("CardAvatars/avatar-0") : avatar;
}

Picture ArtCollection::GetMinionAvatar(int id) { return Path("CardAvatars/avatar-minion-{}", id); }

Picture ArtCollection::GetLeagueAvatar(int id) { return Path("CardAvatars/avatar-{}", LeagueData::GetAvatarId(id)); }

Picture ArtCollection::GetSpell(int id) {
  Picture spell = Path("SpellsArt/spell_{}", id);
  return spell.empty() ? Path("SpellsArt/spell_0") : spell;
}

Picture ArtCollection::GetSmallCardForm(bool gold, bool detail) {
  // The list holds plain with detail, plain without, gold with detail, gold without, at 0 to 3.
  return At("small_card_form", (gold ? 2 : 0) + (detail ? 0 : 1));
}
// Here and in the getters below, `gold` is itself the index: false takes the first picture, true
// the second.
Picture ArtCollection::GetSmallCardExpBorder(bool gold) { return At("small_card_exp_border", gold); }
Picture ArtCollection::GetSmallCardSkillCap(bool gold) { return At("small_card_skill_cap", gold); }
Picture ArtCollection::GetBaseCardForm(bool gold) { return At("base_card_form", gold); }
Picture ArtCollection::GetBaseCardSkillCap(bool gold) { return At("base_card_skill_cap", gold); }
Picture ArtCollection::GetBaseCardLevelFrame(bool gold) { return At("base_card_level_frame", gold); }
Picture ArtCollection::GetFightCardBaseForm(bool gold) { return At("fight_card_base_form", gold); }
Picture ArtCollection::GetFightCardSkillForm(bool gold) { return At("fight_card_skill_form", gold); }
// Only the first three icons are given out, even if the list is longer.
Picture ArtCollection::GetAttackTypeIcon(int index) { return index <= 2 ? At("attack_type_icons", index) : ""; }
Color ArtCollection::GetQualityColor(int quality) { return level_colors[std::clamp(quality, 0, 2)]; }
// Quality counts from 1 here, so 1 takes the first gem; `GetQualityColor` counts from 0.
Picture ArtCollection::GetCardQualityGem(int quality) { return At("qualityGems", SafeSub(quality, 1)); }

Picture ArtCollection::GetCardBackHD(int id) {
  Picture back = At("cardBacksHD", id);
  return back.empty() ? At("cardBacksHD", 0) : back;
}

Picture ArtCollection::GetPlayerAvatar(int id) { return Path("PlayerAvatars/Avatar{:02}", id); }
Pictures ArtCollection::GetAllPlayerAvatars() { return Packaged::under("PlayerAvatars/"); }
Picture ArtCollection::GetCrestAvatar(int id) { return Path("CrestAvatars/avatar-{}", std::max(id, 0)); }

Picture ArtCollection::GetClanMemberFrame(int rank) {
  if (rank == ClanUser::Leader || rank == ClanUser::Marshal) return At("clan_member_frames", 0);
  if (rank == ClanUser::General) return At("clan_member_frames", 2);
  // Any other rank gets the last frame, so frames added to the list must go before it. The size is
  // made signed before the subtraction: an empty list gives -1, which `At` answers with an empty
  // path.
  return At("clan_member_frames", static_cast<int>(List("clan_member_frames").size()) - 1);
}

Picture ArtCollection::GetClanBuilding(std::string_view source, int type) {
  return Path("ClanBuildings/{}{}", source, type);
}
Picture ArtCollection::GetClanBuildingIcon(std::string_view source) { return Path("ClanBuildings/{}icon", source); }
Picture ArtCollection::GetClanTasksChestFrame(int id) { return At("clanTasksChestLevelFrames", id); }
Picture ArtCollection::GetPlace(int id) { return At("ratingPlace", id); }
Picture ArtCollection::GetBuffIco(int id) { return At("buffIcons", id); }
Picture ArtCollection::GetRatingTabIco(int id) { return At("RatingTabIcons", id); }
Picture ArtCollection::GetButton(int id) { return At("buttons", id); }
Picture ArtCollection::GetSmallCrown(int index) { return At("crown_small", index); }
Picture ArtCollection::GetSquadIcon(int id) { return At("squadIcons", id); }
Picture ArtCollection::GetResourceIcon(int id) { return At("resources_icon", id); }
Picture ArtCollection::GetGemFrame(int frameId) { return At("gemsFrame", frameId); }
Picture ArtCollection::GetCritIcon(int id) { return At("CritIcons", id); }
Picture ArtCollection::GetCritIconFight(int id) { return At("FightCritIcons", id); }
Picture ArtCollection::GetChampionshipIcon() { return At("championship_icon", 0); }

Picture ArtCollection::GetSaleIcon(bool isStarterPack) {
  // The starter pack's icon is the seventh; a shorter list gives the common one instead.
  return At("saleIcons", isStarterPack && List("saleIcons").size() > 6 ? 6 : 0);
}

Picture ArtCollection::GetChooseGems(int typeId) { return At("chooseGems", SafeSub(typeId, 1)); }
Picture ArtCollection::GetBusterIcon(int id) { return At("shop_chest", SafeSub(id, 1)); }
Picture ArtCollection::GetFightBackGround(std::string_view bg_name) { return Path("BackGrounds/{}", bg_name); }

Picture ArtCollection::GetPromoBonusIcon(PromoBonusIconType iconType) {
  int type = static_cast<int>(iconType);
  // `Spell` is taken as the last kind, so a kind added after it throws until this bound is moved.
  if (type < 0 || type > static_cast<int>(PromoBonusIconType::Spell))
    throw std::invalid_argument(fmt::format("Promo bonus type icon is not set for {}", type));
  return At("PromoBonusIcons", type);
}

Picture ArtCollection::GetResourceArt(std::string_view type) { return Path("ResourcesArt/{}", type); }
Picture ArtCollection::GetItemArt(int id) { return Path("ItemArt/item{}", id); }
Picture ArtCollection::GetItemFrameArt(int quality) { return Path("ItemArt/Frame/ItemFrame_{}", quality); }
Picture ArtCollection::GetConsumable(int value) { return Path("ItemArt/Consumable_{}", value); }

Picture ArtCollection::GetGemArt(int type, int size) {
  // Types count from 1 but the files from 0. Sizes above the largest drawn one share its picture.
  return Path("ItemArt/Gems/Gem_{}_{}", SafeSub(type, 1), std::min(size, MAX_GEM_ART_SIZE));
}

Picture ArtCollection::GetItemQualityArt(int itemCoolness) {
  return Path("ItemArt/ItemsQuality/Quality_{}", SafeSub(itemCoolness, 1));
}

Picture ArtCollection::GetItemCoolnessIcon(int coolness) {
  bool known = coolness >= 1 && coolness <= MAX_ITEM_COOLNESS_SIZE;
  // Two neighbouring values share a square: 1 and 2 give 1, 3 and 4 give 2, 5 and 6 give 3. A
  // value out of range gets square 5.
  return Path("ItemArt/itemsQualitySquare/items_{}", known ? (coolness + 1) / 2 : 5);
}

Picture ArtCollection::GetChestRoot(int chest) { return At("chest_roots", chest); }
Picture ArtCollection::GetChestRootTop(int chest) { return At("chest_roots_top", chest); }
Picture ArtCollection::GetChestLidsOpened(int chest) { return At("chest_lids_opened", chest); }
Picture ArtCollection::GetChestLidsClosed(int chest) { return At("chest_lids_closed", chest); }

ArtCollection::ChestArt ArtCollection::GetChestArt(const Chest& chest, bool animated) {
  // `chest.type` is the index, so the order must match the type numbers of `Chest`. A type outside
  // the list returns empty art without a report.
  static constexpr std::array kKinds = {"CommonChest/commonChest",
                                        "ClanChest/ClanChest",
                                        "ShopChest/ShopChest",
                                        "TournamentChest/tournamentChest",
                                        "DailyOfferChest/DailyOfferChest",
                                        "SpecialSaleChest/SpecialSaleChest",
                                        "HalloweenChest/HalloweenChest",
                                        "NewYearChest/newYearChest",
                                        "Gacha/chest_gacha",
                                        "InventoryBag/inventory_bag",
                                        "Jackpot/chest_jackpot"};
  if (chest.type < 0 || chest.type >= static_cast<int>(kKinds.size())) return {};
  auto missing = [](const std::string& path) -> ChestArt {
    writeError(fmt::format("No picture of the chest {}", path));
    return {};
  };
  std::string path = fmt::format("ChestsArt/{}", kKinds[chest.type]);
  // Only these chests have a group in the name: group 2 and index 3 end in "SpecialSaleChest2_3",
  // whereas a clan chest with index 3 ends in "ClanChest3".
  if (chest.type == Chest::SPECIAL_SALE) path += fmt::format("{}_", chest.group);
  path += std::to_string(chest.index);

  if (!animated) return Packaged::exists(path) ? ChestArt{.baseSprite = path} : missing(path);
  // A chest that opens is a folder with its parts, in this order.
  Pictures parts = Packaged::under(path + "/");
  // All four parts are read below, so a folder with fewer counts as missing.
  if (parts.size() <= 3) return missing(path);
  // The folder's order is base, lid, back, root, which differs from the order of the fields; the
  // indexes make up for that.
  return {.baseSprite = parts[0], .rootSprite = parts[3], .rootBackSprite = parts[2], .lidSprite = parts[1]};
}
