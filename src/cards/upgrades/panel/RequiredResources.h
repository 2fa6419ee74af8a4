#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "cards/upgrades/views/InventoryViews.h"
#include "reward/widgets/ArtHolders.h"

/// A tile for one thing that an upgrade needs, in red while the player has too little. A free upgrade shows only the
/// picture.
class RequiredResourceToken : public Component {
public:
  using Action = std::function<void()>;

  Ref<Sprite> rootBack;
  Ref<Object> artRoot;
  Ref<ResourceArt> resourceArt;
  Ref<ParticleArt> particleArt;
  Ref<ItemArt> itemArt;
  Ref<GemArt> gemArt;
  Ref<Label> value, oldValue;
  FIELDS(RequiredResourceToken, rootBack, artRoot, resourceArt, particleArt, itemArt, gemArt, value, oldValue, OnClick)

  /// "gold" or "silver".
  void SetResource(std::string_view type, int count, int oldPrice, bool isFree);
  void SetParticle(const CardParticleData& data, Action action, bool isFree);
  void SetItem(const ItemData::ShortData& data, Action action, bool isFree);
  void SetGem(const GemData& data, Action action, bool isFree);
  void OnClick();

private:
  void Reset();
  void Show(ArtHolder& picture, Action action, bool isFree);
  void SetValue(int count, int required);
  void SetVisual(bool isFree);

  Action onClick;
};

/// All that an upgrade needs, in one centred row. A tap on a tile leads to where that thing is found.
class CardInfoRequiredResources : public Component {
public:
  struct PanelData {
    std::vector<ItemData::ShortData> requiredItems;
    std::vector<GemData> requiredGems;
    std::optional<CardParticleData> requiredCardParticle;
    std::function<void()> onParticleClickAction;
    int silver_cost = 0, old_silver_cost = 0;
    int gold_cost = 0, old_gold_cost = 0;
    bool isFree = false;

    bool isDiscount() const { return old_gold_cost > 0 || old_silver_cost > 0; }
  };

  void Set(const PanelData& data);
  int ResourcesCount() const { return currentIndex; }

private:
  RequiredResourceToken& CreateToken();
  void AddItem(const ItemData::ShortData& item, bool isFree);
  void AddGem(const GemData& gem, bool isFree);
  void AddParticle(const CardParticleData& shards, RequiredResourceToken::Action onClick, bool isFree);
  void AddResource(std::string_view type, int value, int oldPrice, bool isFree);

  std::vector<Ref<RequiredResourceToken>> list;
  int currentIndex = 0;
};
