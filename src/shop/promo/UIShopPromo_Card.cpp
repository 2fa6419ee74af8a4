/*
 * Draws an offer's card by returning its widgets to a plain state and then letting the offer's
 * settings object switch on and place what it needs. Set keeps its three arguments, so a cancelled
 * purchase or the arrival of prices can repeat the same drawing through DrawAnew. The order inside
 * Set matters: clearing comes first, the presenter next, and the fitting steps last, because they
 * measure what the presenter wrote. Timer ticks are heard while the card is shown and touch
 * nothing but the countdown.
 */
#include "shop/promo/UIShopPromo_Card.h"

#include "shop/promo/PromoCardSettings.h"
#include "shop/screen/ShopTimers.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"

namespace {

constexpr Vec2 vector_bottom_shadow{0, -30};
constexpr int kCardHeight = 312, kDetailedExtra = 32;
constexpr float kButtonY = -134;

void Reset(Component& widget, Vec2 place) {
  widget.SetActive(false);
  widget.object().position = place;
  widget.object().scale = {1, 1};
}

// The inner call takes the Component overload, so a label is also hidden and set back to scale 1;
// whoever fills it must switch it on again.
void Reset(Label& label, Vec2 place, int font, Label::Fit fit, int width, int height) {
  Reset(label, place);
  label.SetFontSize(font);
  label.SetFit(fit);
  label.SetSize(width, height);
}

}  // namespace

void UIShopPromo_Card::OnCreated() {
  Hear(IAPModule_v02::OnPurchaseCanceled, [this] { DrawAnew(); });
  Hear(PurchaseDataCollector::PricesCame, [this] { DrawAnew(); });
}

void UIShopPromo_Card::OnEnabled() {
  HearWhileShown(ShopTimers::ShopUpdateTimer, [this](int seconds) { UpdateTimer(seconds); });
}

void UIShopPromo_Card::Set(SaleToken data, const PromoCardSettings* settings, bool is_detailed_view) {
  panel_data = std::move(data);
  settings_data = settings;
  // Clear reads this flag to choose the card's height, so it has to be stored before that call.
  is_detailed = is_detailed_view;
  Clear();
  // Clear has just made the button usable and emptied its handler, so it is turned off here again.
  if (!settings) return button->SetUsable(false);
  if (is_detailed) settings->SetAsInfo(*this, panel_data);
  else settings->Set(*this, panel_data);
  FitAmount();
  FitCaption();
  // Clear emptied this handler, so one found here was set by the presenter in this pass.
  info_button->SetActive(!info_button->onTap.IsEmpty());
  info_mark->SetActive(!is_detailed && !info_button->onTap.IsEmpty());
}

void UIShopPromo_Card::Clear() {
  // A detailed card is 312 + 32 = 344 high, with its button at -134 - 32 = -166 and bblabel at -52
  // - 32 = -84.
  int extra = is_detailed ? kDetailedExtra : 0;
  frame->SetHeight(kCardHeight + extra);
  button->object().position.y = kButtonY - extra;
  button_glow->object().position = button->object().position;
  bblabel->object().position.y = -52 - extra;
  ClearPictures();
  ClearTexts();
  ClearButtons();
  for (const Ref<Object>& block : expired_blocks) block->SetActive(false);
}

void UIShopPromo_Card::ClearPictures() {
  for (const auto& sprite : {sprite_art, sprite_art_icon, sprite_bonus, sprite_bonus_40}) sprite->SetArt("");
  sprite_art->SetWidth(252);
  sprite_art->object().position = {-1, -3};
  sprite_art_icon->SetSize(90, 78);
  sprite_art_icon->object().position = {};
  sprite_art_icon->object().scale = {1, 1};
  Reset(*sprite_bottom_shadow, vector_bottom_shadow);
  sprite_bottom_shadow->SetHeight(111);
  Reset(*sprite_multi_budge, {40, 32});
  Reset(*premiumIcon, {-45, -69});
  Reset(*goldPotIcon, {46, -64});
  object_counter3_root->position = {0, -58};
  for (const auto& part : {object_card_frame, object_counter3_root, counter_red}) part->SetActive(false);
}

void UIShopPromo_Card::ClearTexts() {
  Reset(*label_bonus, {14, 77}, 26, Label::Fit::Shrink, 170, 36);
  Reset(*label_small_1, {0, 112}, 22, Label::Fit::Height, 172, 30);
  Reset(*label_small_2, {0, -99}, 20, Label::Fit::Height, 160, 66);
  Reset(*label_small_3, {}, 17, Label::Fit::Shrink, 80, 22);
  label_small_3->SetOutline(0);
  bblabel->SetActive(false);
  bblabel_small->SetActive(false);
  sprite_red_title->SetActive(false);
  label_red_title->SetText("");
}

void UIShopPromo_Card::ClearButtons() {
  button->SetUsable(true);
  button->onTap.Clear();
  info_button->onTap.Clear();
  info_button->SetActive(false);
  info_mark->SetActive(false);
  info_mark->position = {74, 44};
  label_button_line_down->SetActive(false);
  label_button_line_up->SetActive(false);
  sprite_button_line_down->SetActive(false);
  vuilabel_button_price->SetActive(false);
  anim_price_wait->SetActive(false);
  button_glow->SetActive(false);
  for (const auto& sparks : {button_glow->BorderAnimation, button_glow->SparksAnimation}) {
    sparks->color = Color::Hex(0xffe39a, 120);
    sparks->playOnEnabled = true;
  }
}

/// The icon stands right before the amount, however long that is.
void UIShopPromo_Card::FitAmount() {
  // Without art there is no icon to place, and the label keeps the fit it has.
  if (sprite_bonus->Art().empty()) return;
  label_bonus->SetFit(Label::Fit::Free);
  // The fit is changed before the width is read, so that the text is no longer held to its box.
  // For a width of 100 the icon lands at -50 - 19 = -69.
  sprite_bonus->object().position.x = -label_bonus->Width() / 2.f - 19;
}

/// A third line would cover the picture.
void UIShopPromo_Card::FitCaption() {
  if (label_small_2->LineCount() <= 2) return;
  label_small_2->SetFit(Label::Fit::Shrink);
  label_small_2->SetSize(172, 48);
}

void UIShopPromo_Card::SetExpired(std::int64_t timer) {
  for (const Ref<Object>& block : expired_blocks) block->SetActive(true);
  label_expired_timer->Show(static_cast<double>(timer));
  button->SetUsable(false);
}

void UIShopPromo_Card::UpdateTimer(std::int64_t timer) {
  if (label_expired_timer->IsActive()) label_expired_timer->Show(static_cast<double>(timer));
}

void UIShopPromo_Card::DrawAnew() {
  // These events are heard even while the card is hidden, hence the check. Set takes the token by
  // value, so the member is copied first and then moved back into itself.
  if (IsActive() && settings_data) Set(panel_data, settings_data, is_detailed);
}
