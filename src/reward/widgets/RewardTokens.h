#pragma once

#include <string_view>

#include "app/hud/FlyingResource.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "reward/widgets/ArtHolders.h"
#include "ui/text/VUILabel.h"

/// Where in the header a resource flies to, and as what.
struct HeaderFlight {
  Ref<Object> target;
  Ref<ParticleEffect> particles;
  Ref<Label> label;  // its counter there

  /// An unknown tag flies like gold; diamonds don't fly.
  static HeaderFlight Of(std::string_view tag);
  /// The icon of `flying` swells and bursts, then up to six particles set off. The routine belongs to `flying`.
  static Routine Burst(FlyingResource& flying, HeaderFlight flight, int count);
};

/// One amount that was won, on a plate of 240 by 330: it rises into its place, and later bursts and flies to the
/// header. The classes below add the picture of their kind.
class UIGoldReward : public Component {
public:
  Ref<Label> value, title;
  Ref<Label> shardsLabel;       // says that these are but shards of what the title names
  Ref<TweenAlpha> alpha_group;  // the words
  Ref<FlyingResource> flying_resource;
  Ref<Object> background;
  float duration = 0.4f;
  FIELDS(UIGoldReward, value, title, shardsLabel, alpha_group, flying_resource, background, duration)

  // Of the whole token.
  TweenAlpha& gold_tween_alpha() { return object().GetOrAdd<TweenAlpha>(); }
  TweenPosition& gold_tween_pos() { return object().GetOrAdd<TweenPosition>(); }
  TweenScale& gold_tween_scale() { return object().GetOrAdd<TweenScale>(); }
  HeaderFlight flight;

  /// It comes to rest 210 above `pos`; with `custom_pos` it stands there from the start.
  void Show(int count, Vec2 pos, std::string_view type, Vec2 scale, bool custom_pos);
  void Show(Vec2 pos, const ITokens& token, Vec2 scale, bool custom_pos);
  void ShowInstant(int count, std::string_view type, Vec2 pos, Vec2 scale);
  /// Premium time comes in hours and is shown in days; the type "custom" keeps the text.
  void SetCount(int count, std::string_view type = "");
  void ConfigureGeometry(Vec2 pos, Vec2 scale, bool custom_pos);
  void ShowValue() { alpha_group->Restart(); }
  void Move(Vec2 pos, Vec2 scale, float seconds);
  void MoveInstant(Vec2 pos, Vec2 scale) { Move(pos, scale, 0); }
  void Hide();

  void InitFlyingAnimation(std::string_view type) { flight = HeaderFlight::Of(type); }
  void InitFlyingAnimation(const ITokens& token);
  void ChangeInstant(std::string_view type) { InitFlyingAnimation(type); }
  void FlyParticlesToObj(int count);
  /// To where the flight's own `type` says.
  void FlyParticlesNew(int count) { flying_resource->PlayWithExplosion(count, false); }

private:
  void ShowAnew();
};

class UIResourcesReward : public UIGoldReward {
public:
  Ref<ResourceArt> art;
  FIELDS(UIResourcesReward, art)

  void Show(int count, Vec2 pos, std::string_view type, Vec2 scale, bool custom_pos);
  void Show(const ITokens& token, Vec2 pos, Vec2 scale, bool custom_pos);
};

class UIItemReward : public UIGoldReward {
public:
  Ref<ItemArt> art;
  FIELDS(UIItemReward, art)

  void Show(const ItemData::ShortData& item, Vec2 pos, Vec2 scale, bool custom_pos);
};

class UIGemReward : public UIGoldReward {
public:
  Ref<GemArt> art;
  FIELDS(UIGemReward, art)

  void Show(const GemData& gem, Vec2 pos, Vec2 scale, bool custom_pos);
  void ShowInstant(const GemData& gem, Vec2 pos, Vec2 scale);

protected:
  void SetGem(const GemData& gem);
};

/// Shards of a card; those that the card can't use any more show the silver that they bring.
class UIParticleReward : public UIGoldReward {
public:
  Ref<ParticleArt> art;
  Ref<VUILabel> silverCompensationLabel;
  Ref<Label> maxLabel;
  FIELDS(UIParticleReward, art, silverCompensationLabel, maxLabel)

  void Show(const CardParticleData& particle, Vec2 pos, Vec2 scale, bool custom_pos);
};

/// Gold, silver or experience that flies to the header from any place, without a token.
class UIResource : public Component {
public:
  Ref<FlyingResource> flying_resource;
  FIELDS(UIResource, flying_resource)

  void Set(std::string_view type);
  void FlyParticlesToObj(int count, std::string_view type);
  void Hide() { SetActive(false); }

private:
  HeaderFlight flight;
};

/// Plays the alpha and the scale tween of its object whenever it is shown.
class ReplayTweenOnEnable : public Component {
public:
  void OnEnabled() override;
};
