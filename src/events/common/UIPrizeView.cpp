/*
 * Shows one prize by mapping it to a Look: the picture to show, its hint, its count and, for some
 * kinds, its art. Set, FlyResources and OnArtClick all go through LookOf, so the amount shown, the
 * amount that flies and the hint agree. Set stores the prize, and the other two do nothing until
 * it has run.
 */
#include "events/common/UIPrizeView.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Gems.h"
#include "data/ItemData.h"
#include "pve/exploration/UIExploration.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

UIPrizeView::Look UIPrizeView::LookOf(const IPrize& prize) const {
  constexpr int kCardsToChooseFrom = 3;
  using Art = ArtCollection;
  // Fields left out of the braces keep the defaults of Look: a count of 1, no art, and a bubble
  // that opens up and to the left.
  if (auto* gold = std::get_if<GoldPrize>(&prize)) return {goldArt, Loc::Get("Золото"), gold->Gold};
  if (auto* silver = std::get_if<SilverPrize>(&prize)) return {silverArt, Loc::Get("Серебро"), silver->Silver};
  if (auto* gem = std::get_if<GemPrize>(&prize))
    return {gemsArt, Gems::GetGemName(gem->Type), gem->Count, Art::GetGemArt(gem->Type, gem->Size)};
  if (auto* avatar = std::get_if<AvatarPrize>(&prize))
    return {avatarArt, Loc::Get("Праздничная аватарка"), 1, Art::GetPlayerAvatar(avatar->AvatarId)};
  if (auto* chest = std::get_if<BoosterPrize>(&prize))
    return {chestArt, Format(Loc::Get("какой-то сундук"), StringTools::GetBusterName(chest->BoosterId)), chest->Count,
            Art::GetChestArt(Chest(Chest::SHOP, chest->BoosterId)).baseSprite};
  // The chapter's name and the picture both follow from CoolnessFrom.
  if (auto* items = std::get_if<ItemsPrize>(&prize))
    return {itemsArt,
            Format(Loc::Get("Случайные предметы из Главы 0"), UIExploration::GetChapterName(items->CoolnessFrom)),
            items->Count, RandomItemData::GetSpriteNumByCool(items->CoolnessFrom), Bubble::UpRight};
  if (auto* shards = std::get_if<ParticlesPrize>(&prize))
    return {particlesArt, Loc::Get("Частицы карты"), shards->Count};
  if (auto* back = std::get_if<CardsBackPrize>(&prize))
    return {cardBackArt, Loc::Get("Праздничная рубашка"), 1, Art::GetCardBackHD(back->BackId)};
  if (std::holds_alternative<NewCardPrize>(prize)) return {cardArt, Loc::Get("Случайная новая карта")};
  if (std::holds_alternative<GoldCardPrize>(prize)) return {goldCardArt, Loc::Get("Золотая карта")};
  // Takes whatever the tests above let through, which is CardLevelPrize alone. A kind added to
  // IPrize needs its own test above, or it will be shown as a card level.
  return {cardLevelArt, Format(Loc::Get("+1 улучшение карте на выбор из 0"), kCardsToChooseFrom)};
}

void UIPrizeView::Set(const IPrize& data, bool received) {
  _data = data;
  const Look look = LookOf(data);
  // Every picture is switched, so a view that is set again drops the one it had. LookOf never
  // picks keysArt, so that one is just turned off.
  for (const Ref<Sprite>& picture : {goldArt, silverArt, avatarArt, keysArt, chestArt, particlesArt, itemsArt, gemsArt,
                                     cardArt, cardBackArt, goldCardArt, cardLevelArt})
    picture->SetActive(picture == look.picture);
  if (!look.art.empty()) look.picture->SetArt(look.art);
  GameTools::SetTweensToNull(true, {flyingRes->icon_tween_scale});
  flyingRes->icon_tween_scale->SetActive(true);  // a burst leaves it hidden
  SetActive(true);
  amount->SetText(FormatStringTool::ToStringWithSpaces(look.count));
  amount->SetActive(!received);
}

void UIPrizeView::FlyResources() {
  // The last branch below takes all that is not gold for silver. That holds only because this test
  // lets through just gold, silver, gems and avatars.
  if (!_data || !IsResourcePrize(*_data)) return;
  if (auto* gem = std::get_if<GemPrize>(&*_data)) {
    flyingRes->type = "gems";
    flyingRes->sybType = gem->Type;
    flyingRes->subType2 = gem->Size;
  } else if (std::holds_alternative<AvatarPrize>(*_data)) {
    flyingRes->type = "avatar";
  } else {
    flyingRes->type = std::holds_alternative<GoldPrize>(*_data) ? "gold" : "silver";
  }
  // The amount is the one that Set displayed: 500 gold fly as 500, an avatar as 1.
  flyingRes->PlayWithExplosion(LookOf(*_data).count, true);
}

void UIPrizeView::OnArtClick() {
  if (!_data) return;
  const Look look = LookOf(*_data);
  Bubble::Set(look.picture, look.hint, 3, look.hintDirection);
}
