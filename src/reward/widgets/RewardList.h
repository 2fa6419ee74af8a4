#pragma once

#include <functional>

#include "cards/collection/views/SmallCard.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Tween.h"
#include "reward/screen/RewardData.h"
#include "reward/widgets/ArtHolders.h"

class ISplash;
class UISpell;

/// One entry for each card, in the order in which the chests bring them, with the sums of what it gained.
struct CardListCombine {
  static std::vector<AggregateCard> CombineCardsAtBoosters(int start_index, const RewardData& data);
  static void CombineCards(AggregateCard& agreg, const RewardCard& card);
};

/// A small card with a line that says what it gained.
class SmallCardExpirience : public Component {
public:
  Ref<Label> expLabel;
  Ref<SmallCard> card;
  FIELDS(SmallCardExpirience, expLabel, card)

  void Set(const AggregateCard& values) { expLabel->SetText(GainOf(values)); }
  static std::string GainOf(const AggregateCard& values);
};

/// One cell of the list: any one thing that was won, its name and its amount.
class ResourceToken : public Component {
public:
  Ref<Label> title, shardsLabel, value;
  Ref<Object> artRoot;
  FIELDS(ResourceToken, title, shardsLabel, value, artRoot)

  void SetResource(std::string_view type, int count);
  void SetResource(const ITokens& token);
  void SetParticle(const CardParticleData& data);
  void SetItem(const ItemData::ShortData& data);
  void SetGem(const GemData& data);
  void SetCard(const AggregateCard& card);
  void SetSpell(const DataPool::SpellDataShort& data);
  void Reset();

private:
  /// Shows the picture of this kind alone, and the two texts.
  template <class Art>
  Art& Show(float scale, const std::string& name, const std::string& amount);
};

/// All of a reward at once, in a grid that scrolls under a splash.
class ScrollableResourceList : public Component {
public:
  Ref<Object> listRoot;
  Ref<ScrollView> scroll_view;
  FIELDS(ScrollableResourceList, listRoot, scroll_view)

  void Set(const RewardResources& resources, const std::vector<AggregateCard>& cards, const RewardSpells& spells,
           Ref<ISplash> heading, std::function<void()> OnClose);
  /// Empty for its own.
  void SetSplashTitle(std::string title) { customSplashTitle = std::move(title); }
  void Show();
  void Close();

  // Each fills the next cell.
  void AddResource(std::string_view type, int value) { CreateToken().SetResource(type, value); }
  void AddResource(const ITokens& tokens) { CreateToken().SetResource(tokens); }
  void AddItem(const ItemData::ShortData& item) { CreateToken().SetItem(item); }
  void AddGem(const GemData& gem) { CreateToken().SetGem(gem); }
  void AddParticle(const CardParticleData& shards) { CreateToken().SetParticle(shards); }
  void AddCard(const AggregateCard& card) { CreateToken().SetCard(card); }
  void AddSpell(const DataPool::SpellDataShort& spell) { CreateToken().SetSpell(spell); }

private:
  ResourceToken& CreateToken();
  void AddGoods(const RewardResources& resources);

  Ref<ISplash> splash;
  std::vector<Ref<ResourceToken>> list;
  std::size_t currentIndex = 0;
  std::function<void()> cbOnClose;
  std::string customSplashTitle;
};

/// The cards of the present reward as they are after it, in a window.
class UIRewardCardsList : public Component {
public:
  Ref<TweenScale> cardsPanel;
  Ref<ScrollView> cardsContainer;
  FIELDS(UIRewardCardsList, cardsPanel, cardsContainer, Reset)

  /// False when the reward has no cards.
  bool SetCardsIntoContainer();
  void Show();
  void Reset() { SetActive(false); }

private:
  std::vector<Ref<SmallCardExpirience>> cards_list;
};
