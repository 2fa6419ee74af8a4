/*
 * Declares the treasury screen and the small window that asks for a sum. The screen's fixed prices
 * tie its parts together: a price's index picks its sprite, its label and its click handler. A
 * click goes through an Offer method to AskForSum, which hands currency and sum to the window; the
 * window then makes the deposit by itself.
 */
#pragma once

#include <array>

#include "clan/ClanData.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"

/// Asks how much to put into the treasury.
class UIClanBankSumInput : public Component {
public:
  Ref<Widget> frame;
  Ref<Object> info_obj;
  // Starts with the sum of the tapped button. OnSubmit reads the text back, so an edited sum
  // counts.
  Ref<TextInput> count_label;
  Ref<Label> info_label, title_label;
  FIELDS(UIClanBankSumInput, frame, info_obj, count_label, info_label, title_label, OnSubmit, OnClose)

  void Set(bool gold, int def);
  void OnSubmit();
  void OnClose() { SetActive(false); }

private:
  // Kept from Set until OnSubmit, which needs it to choose the purse to check and the request to
  // send.
  bool isGold = false;
};

/// The clan's treasury, which pays for its buildings.
class UIClanBank : public Component, public UIPopUpWindow {
public:
  // A further price needs its own sprite, label and click handler.
  static constexpr std::array silver_prices{1000, 10'000, 100'000}, gold_prices{10, 100, 1000};
  static constexpr Color sprite_enabled = Color::Hex(0xffffff), sprite_disabled = Color::Hex(0x70748c),
                         label_enabled = Color::Hex(0xfff6e0), label_disabled = Color::Hex(0x9aa0b8);

  Ref<Sprite> crest_spr;
  Ref<Label> silver_lbl, gold_lbl;
  // In the order of the prices and at least as many: SetDisableButton reads them with at(), which
  // throws when one is lacking.
  std::vector<Ref<Sprite>> btn_silver_sprs, btn_gold_sprs;
  std::vector<Ref<Label>> btn_silver_lbls, btn_gold_lbls;
  Ref<UIClanBankSumInput> sum_input;
  FIELDS(UIClanBank, crest_spr, silver_lbl, gold_lbl, btn_silver_sprs, btn_gold_sprs, btn_silver_lbls, btn_gold_lbls,
         sum_input, OnClickSilver1, OnClickSilver2, OnClickSilver3, OnClickGold1, OnClickGold2, OnClickGold3, OnInfo,
         OnStat, OnClose)

  /// Fills it and goes there.
  static void Open();

  /// Without data: the present clan.
  void Set(const ClanData* data = nullptr);
  // Greys out by the player's own silver, not the clan's.
  void SetSilverButtons();
  void SetGoldButtons();
  /// `num` counts from 0; true: too dear.
  void SetDisableButton(bool gold, int num, bool state);
  void AnimateSilver();
  void AnimateGold();

  void OnClickSilver1() { OfferSilver(silver_prices[0]); }
  void OnClickSilver2() { OfferSilver(silver_prices[1]); }
  void OnClickSilver3() { OfferSilver(silver_prices[2]); }
  void OnClickGold1() { OfferGold(gold_prices[0]); }
  void OnClickGold2() { OfferGold(gold_prices[1]); }
  void OnClickGold3() { OfferGold(gold_prices[2]); }
  void OnInfo();
  void OnStat();
  void OnClose();
  void OnEnabled() override;

private:
  // Nothing happens when the player can't give so much.
  void OfferSilver(int sum);
  void OfferGold(int sum);
  void AskForSum(bool gold, int def);
};
