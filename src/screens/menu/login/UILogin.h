#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "screens/menu/login/UILoadingProgress.h"
#include "screens/menu/login/UILoginBackground.h"
#include "screens/menu/login/UILoginHelpText.h"
#include "shell/PanelPool.h"

/// The way into the game, at its start and whenever the session has to be begun anew: a bar and a hint, while behind
/// them the game loads, the player's account is found, and the server says who plays.
class UILogin : public Component, public UIRootNode {
public:
  Ref<UILoginBackground> background;
  Ref<UILoadingProgress> loading_bar;
  Ref<UILoginHelpText> help_text;
  Ref<Object> admin_btns;  // the developers' choice of servers
  Ref<Label> version;
  Ref<Label> loading_text;  // what else is being fetched
  Ref<TextInput> custom_server_input;
  FIELDS(UILogin, background, loading_bar, help_text, admin_btns, version, loading_text, custom_server_input,
         ChooseServer, ChooseCustomServer, OnTrackInstall, OnLogOut, OnLoadBaseData)

  static inline bool auth_in_progress = true;              // until it is settled who plays
  static inline bool SocialAuthenticationProcess = false;  // the phone's game account is being asked
  static inline bool deniedOldCharacter = false;           // the player wanted a new game instead

  /// Begins the way in, unless it is being gone.
  void Submit();
  /// Breaks it off.
  void ResetScreen();
  /// Signs in to the phone's game account, asking the player only when it must.
  static void SilentAuth();
  static void OnSocialLogOut();

  // For developers; none of it works in a release.
  void ShowAdminBtns();
  void ChooseServer(int number);
  void ChooseCustomServer();
  void OnTrackInstall();
  void OnLogOut();
  void OnLoadBaseData() { background->Loading(); }

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

private:
  Routine Loading();
  Task<> LoadGame();
  Task<> FindCharacter();
  Task<> LogIn();
  void OfferSavedCharacter();
  Task<> AskMainState();
  void SwitchServer(const std::string& address);

  std::string unique_id;  // of the device
};
