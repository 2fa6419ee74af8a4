#pragma once

#include "clan/ClanControls.h"
#include "net/OwnChanges.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/dialogs/PlainWindow.h"

/// A small window in which a text of the clan is written.
class ClanTextChange : public PlainWindow {
public:
  Ref<TextInput> input;

  /// The clan has this text now. What was written since stays open.
  void CloseSaved(const std::string& text);
};

class UIClanNameChange : public ClanTextChange {
public:
  Ref<Label> gold;
  Ref<VUILabel> btn_label;
  FIELDS(UIClanNameChange, input, gold, btn_label, OnChange, OnClose)

  void ShowPrice();
  void OnChange();
  void OnEnabled() override { ShowPrice(); }
};

/// Changes the clan's description.
class UIClanInfoChange : public ClanTextChange {
public:
  Ref<Label> length_label;
  FIELDS(UIClanInfoChange, input, length_label, OnChange, OnClose)

  void OnKey();
  void OnChange();
  void OnEnabled() override;
};

class UIClanCrestChange : public PlainWindow {
public:
  std::vector<Ref<Button>> crestButtons;  // by the crest's id
  Ref<Object> radiance, button;
  Ref<VUILabel> buttonLabel;
  Ref<Label> goldLabel;
  int Selected = 0;
  FIELDS(UIClanCrestChange, crestButtons, radiance, button, buttonLabel, goldLabel, Select, OnSubmit, OnClose)

  void Set(int id);
  void CloseSaved(int id);
  void Select(int num);
  void OnSubmit();
};

/// Officers change the clan here, and everybody can leave it.
class UIClanSettings : public Component, public UIPopUpWindow {
public:
  static constexpr int frame_h_big = 666, frame_h_small = 273;

  Ref<Label> clan_name, clan_lang, clan_info, clan_type;
  Ref<Toggle> clan_type_toggle;  // on: open for all
  Ref<Sprite> clan_crest, frame_sprite;
  Ref<Object> content_leader_obj, contenr_others_obj;
  Ref<UIClanCrestChange> crest_change;
  Ref<UIClanNameChange> name_change;
  Ref<UIClanInfoChange> info_change;
  FIELDS(UIClanSettings, clan_name, clan_lang, clan_info, clan_type, clan_type_toggle, clan_crest, frame_sprite,
         content_leader_obj, contenr_others_obj, crest_change, name_change, info_change, OnChangeName, OnChangeInfo,
         OnChangeLanguage, OnChangeCrest, OnLeave, OnClose)

  /// For a player who comes in.
  void Open();
  /// Shows the clan as it is now. An open window keeps what is being written or chosen in it.
  void Set();
  void ResetOtherWindows();
  /// Puts the switch where the clan has it.
  void ShowEntryType();
  static void LeaveClan();

  void OnChangeName();
  void OnChangeInfo();
  void OnChangeLanguage();
  void OnChangeRequestType();
  void OnChangeCrest();
  void OnLeave();
  void OnClose();
  void OnCreated() override;

  OwnChanges entryTypeChoice;
};
