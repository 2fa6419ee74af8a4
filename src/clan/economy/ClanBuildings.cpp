/*
 * Draws the clan's buildings in the valley and runs the window where one of the four common ones
 * is built or raised. The controller hands each kind its data, then works out one shared stage for
 * bank and citadel. A building in the valley keeps the data it was last given, and the window
 * reads its picture source and level label from there, so the valley has to be filled first. The
 * war bonus is added to the levels shown, not to the stored data. An upgrade is just queued here;
 * Reset later shows what UIClan::panel_data holds.
 */
#include "clan/economy/ClanBuildings.h"

#include <algorithm>
#include <map>

#include "base/Cause.h"
#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "clan/home/UIClan.h"
#include "clan/requests/ManagementRequests.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Counts.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"

namespace {

struct BuildingTerms {
  const char *name, *bonus, *resource;
};

// Also the list of kinds that the controller walks through, so a new id needs a case in OfKind
// too: its result is used there without a null check.
const std::map<int, BuildingTerms> kBuildingTerms{
    {UIClanBuilding::CLAN_UNITY,
     {"Братство клана", "+0% к опыту героя и клана в Приключениях",
      "+0 опыта герою и клану при сборе ресурсов за каждый трофей"}},
    {UIClanBuilding::SOURCE_OF_WISDOM,
     {"Источник мудрости", "+0% опыта карт в Тренировке",
      "+0 опыта случайной карте при сборе ресурсов за каждый трофей"}},
    {UIClanBuilding::ANCIENT_ALTAR,
     {"Древний алтарь", "+0% к выпадению вещей в Приключениях", "+0 частичек случайной карты"}},
    {UIClanBuilding::SILVER_MINE,
     {"Серебряный рудник", "+0% серебра на Арене", "+0 серебра при сборе ресурсов за каждый трофей"}},
};

// The altar's amount is cut to a whole number and worded as particles; the other kinds keep their
// fraction. An id without terms makes at() throw.
std::string BonusLines(int id, float bonus, float resource, const char* align) {
  const BuildingTerms& terms = kBuildingTerms.at(id);
  std::string amount = id == UIClanBuilding::ANCIENT_ALTAR
                           ? StringTools::GetProperNumeralString_Particles(ToInt(resource))
                           : FormatStringTool::ToStringWithFraction(resource);
  return Format("[{0}]{1}[br][br]{2}[/{0}]", align,
                Format(Loc::Get(terms.bonus), FormatStringTool::ToStringWithFraction(bonus)),
                Format(Loc::Get(terms.resource), amount));
}

int WarBonus() { return UIClan::panel_data.clanReward.buildLevel; }

}  // namespace

void UIClanBuilding::Set(const Data& d) {
  SetUsersInCitadel(d.in_citadel);
  if (level_label) SetLevel(d);
  // The picture is reloaded just when the stage changes or on the first call. Going from level 12
  // to 13 stays in stage 2 and leaves the art alone.
  if (!data || gradation(d) != gradation(*data)) {
    Clear();
    // Stages beyond the last sprite keep using it: level 35 is stage 4, but with three sprites the
    // third is shown. Stage 0 leaves all of them hidden after Clear.
    if (int stage = std::min(gradation(d), static_cast<int>(sprites.size())); stage > 0) {
      sprites[stage - 1]->SetArt(ArtCollection::GetClanBuilding(source, stage));
      sprites[stage - 1]->SetActive(true);
    }
  }
  // Stored last, because the comparison above needs the former data.
  data = d;
}

void UIClanBuilding::Clear() {
  for (const Ref<Sprite>& sprite : sprites) {
    sprite->SetActive(false);
    sprite->SetArt("");
  }
}

void UIClanBuilding::SetUsersInCitadel(int count) {
  for (int seat = 0; const Ref<Object>& mark : busy) mark->SetActive(seat++ < count);
}

void UIClanBuilding::SetLevel(const Data& d) {
  using Colors = UIClanBuildingsController;
  // An unbuilt building still shows a level if the clan has a war bonus: 0 + 2 gives 2. The label
  // is hidden when the sum is 0.
  int shown = SafeAdd(WarBonus(), d.level);
  level_label->SetText(std::to_string(shown));
  level_label->color = WarBonus() >= 1 ? Colors::bonusLevelColor : Colors::normalLevelColor;
  level_label->SetActive(shown > 0);
}

Ref<UIClanBuilding> UIClanBuildingsController::OfKind(int id) const {
  switch (id) {
    case UIClanBuilding::CLAN_UNITY: return clan_unity;
    case UIClanBuilding::SOURCE_OF_WISDOM: return source_wisdom;
    case UIClanBuilding::ANCIENT_ALTAR: return altar;
    case UIClanBuilding::SILVER_MINE: return silver_mine;
    default: return nullptr;
  }
}

void UIClanBuildingsController::Set(const ClanData& data) {
  int stages = 0;
  for (const auto& [id, terms] : kBuildingTerms) {
    // A kind that the clan has no entry for still gets a Set, with a default building under its
    // id, so that the picture of a former clan doesn't stay.
    ClanBuilding building;
    building.id = id;
    if (const ClanBuilding* built = data.GetBuildById(id)) building = *built;
    OfKind(id)->Set(building);
    stages = SafeAdd(stages, UIClanBuilding::gradation(building));
  }
  ClanBuilding shared;
  // The average stage of the four, rounded down and at least 1, so bank and citadel never look
  // unbuilt. Levels 25, 25, 12 and 3 are stages 3, 3, 2 and 1; 9 / 4 gives 2, which SetGradation
  // turns into level 19. The upper bound keeps stage * 10 within kLargestAmount.
  UIClanBuilding::SetGradation(shared, std::clamp(stages / 4, 1, kLargestAmount / 10));
  bank->Set(shared);
  // Set after the bank has had its copy, so the head count reaches the citadel alone.
  shared.in_citadel = data.countInTower;
  citadel->Set(shared);
}

void UIClanCommonBuildings::Set(ClanBuilding d) {
  data = d;
  SetCurrentBuilding();
  // An unbuilt building can grow but has no next-level block, since its first level is already
  // shown as the main bonus. Visitors get neither the button nor the note about the top level.
  bool isOwn = UIClan::IsMyClan(), canGrow = isOwn && !UIClanBuilding::isMaxLevel(data);
  nextlevel_block->SetActive(canGrow && data.level > 0);
  btn_block->SetActive(canGrow);
  btn_block_max->SetActive(isOwn && !canGrow);
  resources_block->SetActive(canGrow);
  background_footer->SetActive(canGrow);
  if (canGrow) ShowPrice();
  ResizeFrame();
}

void UIClanCommonBuildings::ShowPrice() {
  ClanControls::ShowAsUsable(*button_sprite, *btn_label->object().Get<Label>(), Player::isCanClanInvite());
  bool isGold = data.level == 0 || data.price.gold != 0;
  btn_label->GenerateLabelObjects(ClanControls::PriceCaption(data.level == 0 ? "Построить за" : "Улучшить за",
                                                             isGold ? "#GOLD#" : "#SILVER#",
                                                             isGold ? data.price.gold : data.price.silver));
  gold->SetText(ClanControls::Amount(UIClan::panel_data.gold));
  silver->SetText(ClanControls::Amount(UIClan::panel_data.silver));
}

void UIClanCommonBuildings::Reset() {
  const ClanBuilding* now = UIClan::panel_data.GetBuildById(data.id);
  if (!now) return;
  // Has to be worked out before Set, which overwrites data with the new level.
  const bool isRaisedByOthers = now->level != data.level && !Cause::IsPlayers(Cause::Current());
  Set(*now);
  if (isRaisedByOthers && IsActive()) BlockScreenTimed::LetNewPricesBeSeen();
}

void UIClanCommonBuildings::SetCurrentBuilding() {
  Ref<UIClanBuilding> inValley = PanelOf<UIClan>()->buildings->OfKind(data.id);
  art->SetArt(inValley ? ArtCollection::GetClanBuildingIcon(inValley->source) : "");
  if (!inValley) return;
  // This label takes the level from the valley's building, not from data, and shows 0 until that
  // building has been filled.
  level->SetText(std::to_string(inValley->data ? inValley->data->level : 0));

  std::string name = Loc::Get(kBuildingTerms.at(data.id).name);
  if (data.level < 1) {
    title->SetText(name);
    // Not built yet: the title has no level, and the bonuses are those that the first level would
    // bring.
    return bonus1->GenerateLabelObjects(BonusLines(data.id, data.bonusNext, data.bonusTowerNext, "left"));
  }
  std::string levels = std::to_string(data.level);
  // The war bonus stays a separate part of the text: level 7 with a bonus of 2 reads 7+2, not 9.
  if (WarBonus() >= 1) levels += Emphasis::Gain(Format("+{0}", WarBonus()));
  title->SetText(Format("{0} ({1})", name, Format(Loc::Get("0 ур"), levels)));
  bonus1->GenerateLabelObjects(BonusLines(data.id, data.bonus, data.bonusTower, "left"));
  if (!UIClanBuilding::isMaxLevel(data))
    next_bonus1->GenerateLabelObjects(BonusLines(data.id, data.bonusNext, data.bonusTowerNext, "center"));
}

void UIClanCommonBuildings::ResizeFrame() {
  // A visible window gets its height three frames later, a hidden one at once.
  if (IsActive()) ResizeSoon();
  else FrameResizing();
}

Routine UIClanCommonBuildings::ResizeSoon() {
  for (int frames = 0; frames < 3; ++frames) co_await NextFrame();
  FrameResizing();
}

void UIClanCommonBuildings::FrameResizing() {
  bool showsNextLevel = data.level > 0 && !UIClanBuilding::isMaxLevel(data);
  // The tallest frame makes room for the next-level block, so this condition must match the one in
  // Set that shows it.
  frame->SetHeight(!UIClan::IsMyClan() ? 350 : showsNextLevel ? 712 : 501);
}

void UIClanCommonBuildings::OnUpgrade() {
  if (!Player::isCanClanInvite())
    return ClanControls::Explain("Улучшать постройки могут Лидер и Генералы", Bubble::UpLeft);
  const ClanData& clan = UIClan::panel_data;
  // A price in silver decides the currency; gold is compared just when silver is 0. Both are
  // checked against the clan's treasury, not the player's purse.
  if (data.price.silver != 0 && clan.silver < data.price.silver) return UINeedResources::INeedSilverClan();
  if (data.price.silver == 0 && clan.gold < data.price.gold) return UINeedResources::INeedGoldClan();
  Queue(Format("BUILD_UPGRADE {0}", data.id), &ClanBuildingUpgrade::Send, data.id, data.price.gold, data.price.silver);
  AudioManager::Play(AudioList::ShopBuy);
}

void UIClanCommonBuildings::OnClose() { ClanControls::CloseToClan(); }
