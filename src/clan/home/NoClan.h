#pragma once

#include "clan/ClanData.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

/// What a player without a clan can do: have one found, look at the best, found their own.
class UIClanYouAreNotIn : public Component, public UIPopUpWindow {
public:
  static constexpr Color want_lbl_c_0 = Color::Hex(0xc9cede), want_lbl_c_1 = Color::Hex(0xfff6e0);

  Ref<Object> want_loading;
  Ref<Button> want_btn;
  Ref<Label> want_lbl;
  bool want_btn_disabled = false;
  FIELDS(UIClanYouAreNotIn, want_loading, want_btn, want_lbl, OnClanWant, OnClanRaiting, OnClanCreate, OnClose)

  /// As the server has it.
  void Set(bool isSearching);
  bool IsSearchingClan() const { return isSearchingClan; }
  void IsSearchingClan(bool value);
  void ClanWasFound(bool found);
  /// The player is in a clan now, by this search or otherwise.
  void WasTakenIn();
  void SetDisableWantBtn(bool state);

  void OnClanWant();
  void OnClanRaiting();
  void OnClanCreate();
  void OnClose();
  void OnEnabled() override;
  void OnFrame() override;

private:
  static constexpr double kCheckEvery = 10;

  void ShowCaption(bool isSearching);

  Countdown nextCheck;
  bool isSearchingClan = false;
};

class UIClanCreate : public Component, public UIPopUpWindow {
public:
  Ref<TextInput> name_input;
  Ref<VUILabel> price_label;
  Ref<Toggle> type_toggle;  // on: open for all
  int clan_price = 0;
  FIELDS(UIClanCreate, name_input, price_label, type_toggle, OnBuy, OnTypeToggle, OnInfo, OnClose)

  void Set(int price);
  void CreateSuccess(ClanData clan);
  void CreateError(int error);

  void OnBuy();
  void OnTypeToggle();
  void OnInfo();
  void OnClose();
  void OnEnabled() override;
};
