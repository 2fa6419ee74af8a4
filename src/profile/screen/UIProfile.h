/*
 * Declares the profile panel and two of its parts, the row of round buttons and the editor of the
 * status line. The panel keeps the record it shows in panel_data, and a new or changed record goes
 * in through Set. Other code works on that record too: the clan tools edit its clan data and then
 * set the panel again.
 */
#pragma once

#include "cards/collection/views/SmallCard.h"
#include "engine/widgets/Scroll.h"
#include "net/OwnChanges.h"
#include "profile/ProfileData.h"
#include "profile/screen/UIProfileClanTools.h"
#include "shell/PanelPool.h"

/// The row of round buttons.
class UIProfileInnerMenu : public Component {
public:
  Ref<Object> btnAchievement, btnInfo;
  FIELDS(UIProfileInnerMenu, btnAchievement, btnInfo, OnClickMessage, OnClickAchievements, OnClickInfo, OnClickPresent,
         OnClickBuff, OnClickOther)

  void Set(const ProfileData& data);

  void OnClickMessage();
  void OnClickAchievements();
  void OnClickInfo();
  void OnClickPresent();
  // Shares the handler of the info button, so a change to OnClickInfo changes this button as well.
  void OnClickBuff() { OnClickInfo(); }
  void OnClickOther() { OnClickPresent(); }
};

/// Edits the line under the player's own profile.
class UIProfileStatus : public Component {
public:
  Ref<TextInput> statusInput;
  FIELDS(UIProfileStatus, statusInput, OnChange, OnClose)

  std::string refused;  // what the player wrote last, when the server hasn't taken it

  // Fills the input and leaves `refused` as it is; a caller that wants the refused text dropped
  // has to clear it.
  void Set(const std::string& text) { statusInput->SetText(text); }
  void OnChange();
  void OnClose();
  void OnEnabled() override;
};

/// Who somebody is: their clan, league, trophies and squad.
class UIProfile : public Component, public UIPopUpWindow {
public:
  using PanelData = ProfileData;

  // UIProfileClanTools compares the id in here with that of a late answer, edits clan_data in
  // place and passes the whole record back to Set. Set takes its argument by value, so it works on
  // a copy and not on this member itself.
  PanelData panel_data;
  OwnChanges statusChoice;

  Ref<Sprite> Avatar, buff_ico, ClanIcon, AvatarSpriteLeague, AvatarTrophy, spellBook;
  Ref<Label> Name, Level, ClanName, YourRate, clan_days, clan_constancy, NameOfLeage, leagui_value, leagui_rating,
      CountTrophy, status, was_in_game, Wins, plays;
  Ref<Object> clan_bottom_info, Normal, Legend, tempLogoutButton, blockButton, statusPencil;
  std::vector<Ref<SmallCard>> BestCards;
  // Also reached from outside the panel: the hook for a refused clan invitation calls
  // SetDisableInvite(false) on it.
  Ref<UIProfileClanTools> clan_tools;
  Ref<UIProfileInnerMenu> innerMenu;
  Ref<UIProfileStatus> statusMenu;
  Ref<ScrollView> my_scroll_view;
  Ref<Button> clan, link;
  FIELDS(UIProfile, clan, link, Avatar, buff_ico, ClanIcon, AvatarSpriteLeague, AvatarTrophy, spellBook, Name, Level,
         ClanName, YourRate, clan_days, clan_constancy, NameOfLeage, leagui_value, leagui_rating, CountTrophy, status,
         was_in_game, Wins, plays, clan_bottom_info, Normal, Legend, tempLogoutButton, blockButton, statusPencil,
         BestCards, clan_tools, innerMenu, statusMenu, my_scroll_view, OnClanDown, OnClanIn, OnTrophy, ShowDeClCards,
         OnChangeStatus, OnBlockUser, OnTempLogout, OnSpellBook, OnCopyLink, OnClose, OnReturn)

  void Set(PanelData data);
  void SetStatus(const std::string& newStatus);
  void SetPremiumIco();

  void OnClanDown();
  void OnClanIn();
  void OnTrophy();
  void ShowDeClCards();
  void OnChangeStatus();
  void OnBlockUser();
  void OnTempLogout();
  void OnSpellBook();
  void OnCopyLink();
  void OnClose();
  void OnReturn();
  void OnEnabled() override;

private:
  void ShowClan();
  void ShowLeague();
  void ShowSquad();
  void ShowStatusOrBan();
  void ShowFigures();
  void FollowSettings();

  // Starts empty, which keeps "no language noted" apart from a language whose number is 0.
  std::optional<int> filledIn;  // the language
};
