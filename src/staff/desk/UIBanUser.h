#pragma once

#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "profile/ProfileData.h"
#include "shell/PanelPool.h"
#include "staff/desk/ChangePlayerRights.h"

enum class SocialLink;

/// The staff's page of one player: sanctions, grants, linked accounts and rights, each as far as the viewer may use it.
/// A button takes the player and its inputs when it is pressed, since an answer may show somebody else before its turn
/// comes. Grants and accounts are in UIBanUserGrants.cpp.
class UIBanUser : public Component, public UIRootNode {
public:
  Ref<ScrollView> myScrollView;
  Ref<Sprite> avatar;
  Ref<Label> name_label, userId_label, userIp_label, userBuild_label, currentPlayerLevelLabel, currentPlayerExpLabel;
  Ref<Object> banBlock, blockBlock, deleteMessagesBlock, removeRestrictionsBlock, grants, social, tempLogin,
      fullSilenceWidget, chatMessageWidget, deleteInMailWidget;
  Ref<TextInput> searchInput, banTime_input, banReason_input, blockTime_input, blockReason_input,
      deleteMessagesReason_input, removeRestrictionsReason_input;
  Ref<Toggle> fullSilenceToggle, chatMessageToggle, deleteInMailToggle;
  Ref<TextInput> giveSilverValue_input, giveSilverReason_input, giveGoldValue_input, giveGoldReason_input,
      giveKeyValue_input, giveKeyReason_input, giveLifeReason_input, giveSpecialReason_input, giveHeroExp_input,
      giveCardExpChestReason_input, givePremiumReason_input, socialPlayerID_input;
  Ref<Button> button_socialApple, button_socialGoogle, button_socialFacebook, button_socialSIWA;
  Ref<ChangePlayerRights> playerRights;
  FIELDS(UIBanUser, myScrollView, avatar, name_label, userId_label, userIp_label, userBuild_label,
         currentPlayerLevelLabel, currentPlayerExpLabel, banBlock, blockBlock, deleteMessagesBlock,
         removeRestrictionsBlock, grants, social, tempLogin, fullSilenceWidget, chatMessageWidget, deleteInMailWidget,
         searchInput, banTime_input, banReason_input, blockTime_input, blockReason_input, deleteMessagesReason_input,
         removeRestrictionsReason_input, fullSilenceToggle, chatMessageToggle, deleteInMailToggle,
         giveSilverValue_input, giveSilverReason_input, giveGoldValue_input, giveGoldReason_input, giveKeyValue_input,
         giveKeyReason_input, giveLifeReason_input, giveSpecialReason_input, giveHeroExp_input,
         giveCardExpChestReason_input, givePremiumReason_input, socialPlayerID_input, button_socialApple,
         button_socialGoogle, button_socialFacebook, button_socialSIWA, playerRights, OnIdClick, OnSearch, OnHistory,
         OnHistoryModer, OnBan, OnBlock, OnDeleteMessages, OnRemoveRestrictions, OnLogin, OnGiveSilver, OnGiveGold,
         OnGiveKey, OnGiveLife, OnGiveHeroExp, OnGiveCardExpChest, OnGivePremium, OnSpecial, OnSocialGameCenter,
         OnSocialGooglePlay, OnSocialFacebook, OnSocialAppleID, OnSocialReplace, OnClose)

  ProfileData currentProfile;

  void Set(const ProfileData& data);
  /// Puts the inputs back to what they are for this player at first, unless more was written since the last action.
  void UpdateWindow();

  /// Tells how an operation has ended.
  static void RequestIsSuccess(int error);
  /// After an operation: this screen and the one below it show what came of it, unless it is the next player's turn.
  static void RefreshProfileOf(const JSONObject& answer);
  /// Tells how it has ended, and shows what came of it.
  static void ProcessResponse(const JSONObject& answer);

  void OnCreated() override;
  void OnEnabled() override { myScrollView->Reset(); }

  void OnIdClick();
  void OnSearch();
  void OnHistory();
  void OnHistoryModer();
  void OnBan();
  void OnBlock();
  void OnDeleteMessages();
  void OnRemoveRestrictions();
  void OnLogin();
  void OnClose();

  void OnGiveSilver();
  void OnGiveGold();
  void OnGiveKey();
  void OnGiveLife();
  void OnGiveHeroExp();
  void OnGiveCardExpChest();
  void OnGivePremium();
  void OnSpecial();
  void OnSocialGameCenter();
  void OnSocialGooglePlay();
  void OnSocialFacebook();
  void OnSocialAppleID();
  void OnSocialReplace();

private:
  void BuildBlocks();
  void SetFields();
  void ShowPlayerExp(int level, std::int64_t exp, std::int64_t expNext);
  void UpdateSocialButtons();
  static void ChangeButtonMaterial(const Ref<Button>& button, bool isLinked);
  void OnCopyClipboard();
  void AskToUnlink(bool isLinked, const char* filter, SocialLink link);

  // These click, and point at what is missing.
  bool HasReason(TextInput& reason);
  /// 0 when the reason or the number is missing.
  int NumberWithReason(TextInput& number, TextInput& reason, const char* hint);

  bool isWriting = false;
};
