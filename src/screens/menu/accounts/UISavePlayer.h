#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "screens/menu/accounts/RulesPages.h"
#include "shell/PanelPool.h"

/// Gives a new player's character a name and a face, so that it is kept, and links it to the phone's game account if
/// the player likes.
class UISavePlayer : public Component, public UIPopUpWindow {
public:
  static constexpr Color defaultColor = Color::Hex(0x4c5ea3), activeColor = Color::Hex(0xe9b44c);

  Ref<TextInput> input_name;
  Ref<Label> error_label;
  Ref<Toggle> GPG_toggle;
  Ref<Object> toggle_radiance, waiting_circle;
  Ref<Button> defaultAvatar, mAvatar, wAvatar;
  Ref<Sprite> defaultBorderAvatar, mBorderAvatar, wBorderAvatar;
  FIELDS(UISavePlayer, input_name, error_label, GPG_toggle, toggle_radiance, waiting_circle, defaultAvatar, mAvatar,
         wAvatar, defaultBorderAvatar, mBorderAvatar, wBorderAvatar, SelectDefaultAvatar, SelectMAvatar, SelectWAvatar,
         OnSave, OnClose, OnGameRules, OnCommunionRules, OnTermsOfUse)

  static inline int selectedAvatarId = 0;

  // The three faces: the present one, a man's, a woman's.
  void SelectDefaultAvatar() { Select(0); }
  void SelectMAvatar() { Select(1); }
  void SelectWAvatar() { Select(2); }

  void OnSave();
  void OnClose();
  void OnGameRules() { OpenRules(RulesPage::Game); }
  void OnCommunionRules() { OpenRules(RulesPage::Communication); }
  void OnTermsOfUse() { OpenRules(RulesPage::TermsOfUse); }

  // The server's word.
  /// Saved, or the account leads to another character, whose token this is.
  void Succes(const std::string& token);
  void ShowErrorLabel(const std::string& text);
  static void ShowWrongName();

  void OnCreated() override;
  void OnEnabled() override;

private:
  void ChooseAvatars();
  void Select(int choice);
  void Auth();
  void SetWaiting(bool state);
  void OnChangeToggle(bool on);
  void OfferOtherCharacter(const std::string& token);

  int avatars[3] = {-1, -1, -1};
  std::int64_t old_id = 0;  // before saving
};
