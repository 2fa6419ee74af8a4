/*
 * Turns a reward into cells: a scrolling grid of everything won, and a window with the cards as
 * they stand afterwards. Cards from the chests are first merged into one entry per id, which both
 * views can show. Cells are kept between rewards: each fill hides the old ones, takes them again
 * by index and rewrites their contents. Filling and showing are separate steps, and the fill comes
 * first.
 */
#include "reward/widgets/RewardList.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "data/CardDataCollection.h"
#include "data/ResourceTags.h"
#include "fight/lobby/spellbook/UISpell.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/TokenPool.h"
#include "reward/widgets/UICardBase.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

// Shared by resources, shards, items and gems; cards and spells pass a scale of their own.
constexpr float kListArtScale = 0.48f;

std::string Pieces(int count) { return Format(Loc::Get("0 шт."), FormatStringTool::ToStringWithSpaces(count)); }
std::string NameOfCard(int id) { return CardDataCollection::GetCard(id, 0, 1, 0, 0).name; }

}  // namespace

// A negative start counts as 0, and a start past the last chest gives an empty list. Cards with
// ids 7, 3, 7 become two entries, 7 then 3, because a new id is appended and a known one is added
// to.
std::vector<AggregateCard> CardListCombine::CombineCardsAtBoosters(int start_index, const RewardData& data) {
  std::vector<AggregateCard> all;
  for (std::size_t i = std::max(start_index, 0); i < data.boosters.size(); ++i)
    for (const CardPtr& card : data.boosters[i].cards) {
      auto entry = std::ranges::find(all, card->id, [](const AggregateCard& one) { return one.cardData->id; });
      // The card data is a snapshot from the first drop alone, and SetCardsIntoContainer later
      // adds the summed experience to it. Insertion can move the vector's storage, so the iterator
      // it returns replaces the old one.
      if (entry == all.end()) entry = all.insert(entry, {.cardData = card->GetCardDataShort()});
      CombineCards(*entry, *card);
    }
  return all;
}

// Experience is summed as differences: drops going from 100 to 130 and from 130 to 150 add up to
// 50. The level is the highest one seen, and one new drop is enough to mark the whole entry as
// new.
void CardListCombine::CombineCards(AggregateCard& agreg, const RewardCard& card) {
  agreg.totalExp = SafeAdd(agreg.totalExp, SafeSub(card.exp_after, card.exp_before));
  agreg.totalSilver = SafeAdd(agreg.totalSilver, card.silver);
  agreg.newLevel = std::max(agreg.newLevel, card.newLevel);
  agreg.isNew = agreg.isNew || card.is_new;
}

// Only the first gain that applies is named, in the order level, new card, experience, silver. A
// new card with 40 experience and no new level is therefore announced as collected, without the
// 40. With no gain the line is empty.
std::string SmallCardExpirience::GainOf(const AggregateCard& values) {
  if (values.newLevel > 0) return Loc::Get("плюс 1 уровень");
  if (values.isNew) return Loc::Get("Карта собрана") + "!";
  if (values.totalExp >= 1) return ShortGainInWords("0 опыта", values.totalExp);
  return values.totalSilver >= 1 ? ShortGainInWords("0 серебра", values.totalSilver) : "";
}

// A cell --------------------------------------------------------------------------------------------------------------

void ResourceToken::Reset() {
  // Pictures are hidden, not removed, so that a cell used again for another kind of prize can find
  // them later.
  for (const Ref<Object>& art : artRoot->Children()) art->SetActive(false);
  shardsLabel->SetActive(false);
}

// Looks for a picture of the wanted type below artRoot and adds one only if there is none. The
// reference is returned so that the caller can fill the picture with its own data.
template <class Art>
Art& ResourceToken::Show(float scale, const std::string& name, const std::string& amount) {
  Reset();
  title->SetText(name);
  value->SetText(amount);
  Ref<Art> art = artRoot->GetBelow<Art>();
  if (!art) art = artRoot->AddInactiveChild("art").Add<Art>();
  art->object().scale = {scale, scale};
  art->SetActive(true);
  return *art;
}

void ResourceToken::SetResource(std::string_view type, int count) {
  std::string amount = "+" + FormatStringTool::ToStringWithSpaces(count);
  Show<ResourceArt>(kListArtScale, ResourceTags::GetNameOfResource(type), amount).Set(type);
}

void ResourceToken::SetResource(const ITokens& token) {
  Show<ResourceArt>(kListArtScale, token.Title(), "+" + std::to_string(token.Amount)).Set(token);
}

void ResourceToken::SetParticle(const CardParticleData& data) {
  // Shards that bring silver show the silver instead of their number: 3 shards with no bonus read
  // as 3 pieces, with a bonus of 50 as a gain of 50 silver.
  std::string amount = data.silverBonus < 1 ? Pieces(data.count) : ShortGainInWords("0 серебра", data.silverBonus);
  Show<ParticleArt>(kListArtScale, NameOfCard(data.cardId), amount).Set(data);
}

void ResourceToken::SetItem(const ItemData::ShortData& data) {
  Show<ItemArt>(kListArtScale, data.Data() ? data.Data()->name : "", Pieces(data.count)).Set(data);
}

void ResourceToken::SetGem(const GemData& data) {
  Show<GemArt>(kListArtScale, Gems::GetGemName(data.type), Pieces(data.count)).Set(data);
  // Has to follow Show, whose Reset switches this label off.
  shardsLabel->SetActive(data.size == 0);
}

void ResourceToken::SetCard(const AggregateCard& card) {
  Show<SmallCard>(0.62f, NameOfCard(card.cardData->id), SmallCardExpirience::GainOf(card)).Set(card.cardData, false);
}

void ResourceToken::SetSpell(const DataPool::SpellDataShort& data) {
  Show<UISpell>(1, data.name, Loc::Get("Новое заклинание!")).Set(data, nullptr, true);
}

// The list ------------------------------------------------------------------------------------------------------------

void ScrollableResourceList::Set(const RewardResources& resources, const std::vector<AggregateCard>& cards,
                                 const RewardSpells& spells, Ref<ISplash> heading, std::function<void()> OnClose) {
  splash = std::move(heading);
  cbOnClose = std::move(OnClose);
  // The title is cleared on each fill, so SetSplashTitle takes effect only when called after Set
  // and before Show.
  customSplashTitle.clear();
  if (splash) {
    splash->GetObject().SetParent(scroll_view->object(), false);
    splash->GetObject().position = {0, 110};
    splash->GetObject().SetActive(true);
  }
  // Starting again at 0 reuses the cells from the first one on. All are hidden beforehand, since a
  // shorter reward would otherwise leave cells of the last one visible.
  currentIndex = 0;
  for (const Ref<ResourceToken>& token : list) token->SetActive(false);
  AddGoods(resources);
  for (const AggregateCard& card : cards) AddCard(card);
  for (const DataPool::SpellDataShort& spell : spells) AddSpell(spell);
}

// The order of the calls is the order of the cells: plain amounts above zero, event tokens, items
// of type 2, gems, shards, then the remaining items.
void ScrollableResourceList::AddGoods(const RewardResources& resources) {
  const std::pair<std::string_view, int> plain[] = {{"exp", resources.exp},
                                                    {"gold", resources.gold},
                                                    {"silver", resources.silver},
                                                    {"diamond", resources.diamond},
                                                    {"keys", resources.keys},
                                                    {"pumpkin", resources.pumpkin},
                                                    {"snowflake", resources.snowflake},
                                                    {"heart", resources.hearts}};
  for (const auto& [tag, amount] : plain)
    if (amount > 0) AddResource(tag, amount);
  if (resources.eventTokens && resources.eventTokens->Amount > 0) AddResource(*resources.eventTokens);

  auto addItems = [&](bool consumables) {
    for (const ItemData::ShortData& item : resources.items)
      if (consumables == (item.Data() && item.Data()->type == 2)) AddItem(item);
  };
  addItems(true);
  for (const GemData& gem : resources.gems) AddGem(gem);
  for (const CardParticleData& shards : resources.particles) AddParticle(shards);
  addItems(false);
}

ResourceToken& ScrollableResourceList::CreateToken() {
  ResourceToken& token = Pooled(list, currentIndex, *listRoot, "entry");
  // The index moves on only here, after Pooled has used it, so cell and place share the same
  // number.
  token.object().position = ThreeColumnPlace(currentIndex++, 200, 240);
  token.SetActive(true);
  return token;
}

void ScrollableResourceList::Show() {
  SetActive(true);
  if (splash) splash->Show(customSplashTitle.empty() ? Loc::Get("Шкатулки открыты") : customSplashTitle, "");
  scroll_view->Reset();
}

void ScrollableResourceList::Close() {
  // Only tells the owner; the list does not hide itself, and the callback is kept until the next
  // Set.
  if (cbOnClose) cbOnClose();
}

// Fills the window without opening it, so Show is a separate call. Without reward data it returns
// before touching the cells; with data but no cards it hides them all and returns false.
bool UIRewardCardsList::SetCardsIntoContainer() {
  if (!UIReward_v03::panel_data) return false;
  const std::vector<AggregateCard> cards = CardListCombine::CombineCardsAtBoosters(0, *UIReward_v03::panel_data);
  for (const Ref<SmallCardExpirience>& view : cards_list) view->SetActive(false);
  for (std::size_t i = 0; i < cards.size(); ++i) {
    const AggregateCard& won = cards[i];
    const DataPool::CardDataShort& before = *won.cardData;
    SmallCardExpirience& view = Pooled(cards_list, i, cardsContainer->object(), "card");
    view.Set(won);
    view.card->Set(
        std::make_shared<DataPool::CardDataShort>(before.id, SafeAdd(before.exp, won.totalExp),
                                                  won.newLevel > 0 ? won.newLevel : before.level, before.is_gold),
        false);
    view.card->SetIsNew(won.isNew);
    view.object().position = ThreeColumnPlace(i, 180, 230) - Vec2{180, 0};
    view.SetActive(true);
  }
  return !cards.empty();
}

void UIRewardCardsList::Show() {
  SetActive(true);
  cardsContainer->Reset();
  cardsPanel->Restart();
}
