#pragma once

#include <vector>

#include "base/Event.h"
#include "data/Sales.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shop/sections/Training.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/labels/CountdownLabel.h"

struct PromoCardSettings;

/// The card of one regular offer, 188 wide. It has widgets for every kind of offer; the offer's presenter shows and
/// places those that it needs. As the detailed card of an offer's window it is a little taller.
class UIShopPromo_Card : public Component {
public:
  Ref<Sprite> frame, sprite_art, sprite_art_icon, sprite_bottom_shadow, sprite_bonus, sprite_bonus_40;
  Ref<Label> label_bonus, label_small_1, label_small_2, label_small_3;
  Ref<VUILabel> bblabel, bblabel_small;
  Ref<Sprite> sprite_red_title, sprite_multi_budge, sprite_card_frame, premiumIcon, goldPotIcon;
  Ref<Label> label_red_title, label_multi_budge, label_card_frame;
  Ref<Object> object_card_frame, object_counter3_root, counter_red, info_mark;
  std::vector<Ref<Sprite>> sprite_counter;
  std::vector<Ref<Label>> labels_counter;
  std::vector<Ref<Object>> expired_blocks;
  Ref<CountdownLabel> label_expired_timer;
  Ref<Button> button, info_button;
  Ref<Label> label_button_line_down, label_button_line_up;
  Ref<Sprite> sprite_button_line_down;
  Ref<VUILabel> vuilabel_button_price;
  Ref<Object> anim_price_wait;
  Ref<UIBorderAndSparksGlow> button_glow;
  FIELDS(UIShopPromo_Card, frame, sprite_art, sprite_art_icon, sprite_bottom_shadow, sprite_bonus, sprite_bonus_40,
         label_bonus, label_small_1, label_small_2, label_small_3, bblabel, bblabel_small, sprite_red_title,
         sprite_multi_budge, sprite_card_frame, premiumIcon, goldPotIcon, label_red_title, label_multi_budge,
         label_card_frame, object_card_frame, object_counter3_root, counter_red, info_mark, sprite_counter,
         labels_counter, expired_blocks, label_expired_timer, button, info_button, label_button_line_down,
         label_button_line_up, sprite_button_line_down, vuilabel_button_price, anim_price_wait, button_glow)

  SaleToken panel_data;
  const PromoCardSettings* settings_data = nullptr;
  bool is_detailed = false;

  void OnCreated() override;
  void OnEnabled() override;

  /// Without a presenter the card stays empty.
  void Set(SaleToken data, const PromoCardSettings* settings, bool is_detailed_view);
  void Clear();
  /// Covers an offer that was taken.
  void SetExpired(std::int64_t timer);
  void UpdateTimer(std::int64_t timer);
  void DrawAnew();

private:
  void ClearPictures();
  void ClearTexts();
  void ClearButtons();
  void FitAmount();
  void FitCaption();
};
