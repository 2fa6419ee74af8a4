/*
 * Drives the two settings panels of a fight, one for players and one for those who build the game.
 * Toggles write to the settings store as they change, and the players' panel reads them back
 * whenever it opens. Giving up is allowed by a condition that can change while the panel is open,
 * so OnFrame watches it and repaints the button. A shared flag remembers which panel was used
 * last: the admin one sets it, going back to the normal one clears it, and the normal one gives
 * way while it is set.
 */
#include "fight/screen/panels/UIFightSettings.h"

#include "base/Format.h"
#include "cards/collection/CollectionRequest.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "staff/admin/UIMainMenuSettingsAdmin.h"
#include "staff/desk/TempLogin.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr const char* kTokenVisualization = "Fight_TokenVisualization";

// With nothing stored, the second argument decides: true is read as 1 and counts as on. Music,
// sound and tokens start on in this way, the critical icon off.
bool IsStored(const char* key, bool otherwise) { return SettingsStore::GetInt(key, otherwise) == 1; }

void OnIconCritToggle(bool on) {
  PlayClick();
  SettingsStore::SetInt(SaveManager::Keys::CritIconFight, on);
}

void OnTokenVisualizationChange(bool on) {
  PlayClick();
  SettingsStore::SetInt(kTokenVisualization, on);
  // Storing alone would change nothing on the table, so the cards already there are told as well.
  PanelOf<UIFight>()->UpdateCardVisualization(on);
}

// Hiding the panel is not enough, as the state has to return to the fight too. Both panels close
// through here.
void BackToTheFight(Component& panel) {
  panel.object().SetActive(false);
  StateMachine::SetState(GameState::FightPvP);
}

bool MayGiveUp() { return FightFacts::giveUp_is_available && FightFacts::fightView.isNormalView(); }

}  // namespace

// For players --------------------------------------------------------------------------------------------------------

void UIFightSettings::OnCreated() {
  // Subscribed here and not in OnEnabled, which runs at every opening and would add the same
  // handler again.
  music_toggle->onChange.SubscribeForever(AudioManager::BackGroundOnOff);
  sound_toggle->onChange.SubscribeForever(AudioManager::SoundsOnOff);
  token_visualization_token->onChange.SubscribeForever(OnTokenVisualizationChange);
  icon_crit_toggle->onChange.SubscribeForever(OnIconCritToggle);
}

void UIFightSettings::OnEnabled() {
  // Gives way to the admin panel before anything below is filled in. In a release build the flag
  // is ignored.
  if (UIMainMenuSettingsAdmin::ShowAdminSettingsAlways && !Conf::isReleaseVersion()) return OnAdminSettingsOpen();
  version_label->SetText(Format("V. {0}", Conf::Version()));
  music_toggle->SetValue(IsStored(SaveManager::Keys::MusicOnOffValue, true), false);
  sound_toggle->SetValue(IsStored(SaveManager::Keys::SoundOnOffValue, true), false);
  icon_crit_toggle->SetValue(IsStored(SaveManager::Keys::CritIconFight, false), false);
  token_visualization_token->SetValue(IsStored(kTokenVisualization, true), false);
  // Remembered so that OnFrame can tell a change from what the button already shows.
  mayGiveUp = MayGiveUp();
  MaterialsCollection::SetGrayScale(leave_btn_sprite, !mayGiveUp);
  tempUserLogoutButton->SetActive(Player::TempUser().has_value());
  admin_button->SetActive(IsAdminMode());
}

void UIFightSettings::OnFrame() {
  // Works only on the frame where the answer flips, for instance when the player's turn begins
  // with the panel open.
  if (mayGiveUp == MayGiveUp()) return;
  mayGiveUp = !mayGiveUp;
  DisableLeaveBtn(!mayGiveUp);
  BlockScreenTimed::LetNewPricesBeSeen();  // a tap on the grey button only asks why
}

void UIFightSettings::DisableLeaveBtn(bool on) {
  MaterialsCollection::SetGrayScale(leave_btn_sprite, on);
  // The admin panel has a leave button of its own, which is kept in the same colour from here.
  if (!Conf::isReleaseVersion())
    MaterialsCollection::SetGrayScale(PanelOf<UIFightSettingsAdmin>()->leave_btn_sprite, on);
}

void UIFightSettings::OnLeave() {
  Log::Write("UIFight.giveUp_is_available = {0}", FightFacts::giveUp_is_available);
  // The two halves of MayGiveUp are asked apart because they are answered differently: a watcher's
  // tap does nothing, while a player who may not leave yet is told why.
  if (!FightFacts::fightView.isNormalView()) return;
  if (!FightFacts::giveUp_is_available) return ExplainLeaving();
  PlayClick();
  OnClose();
  Queue("GiveUpRequest", &FightPvPRequest_MyTurn::SendGiveUp);
}

void UIFightSettings::ExplainLeaving() {
  // The kind of fight has the first word. Only if it gives no reason does the text depend on
  // whether the server makes the turns.
  std::string reason = FightKind::Current().traits.whyNoGivingUp;
  if (reason.empty())
    reason = FightFacts::panel_data.serverTurn ? "Сдаваться можно со второго раунда при численном перевесе соперника"
                                               : "Сдаться можно в свой ход";
  Bubble::Set(leave_btn_sprite, Loc::Get(reason), 5, Bubble::UpLeft);
}

void UIFightSettings::OnTempUserLogout() { TempLogin::Leave(); }

void UIFightSettings::OnAdminSettingsOpen() {
  // Checked again here, because a tap on the button comes without passing the check in OnEnabled.
  if (Conf::isReleaseVersion()) return;
  // Closing sets the state to the fight, so it comes first and the admin panel is shown over that.
  OnClose();
  ShowPanel<UIFightSettingsAdmin>();
}

void UIFightSettings::OnClose() {
  PlayClose();
  Close();
}

void UIFightSettings::Close() { BackToTheFight(*this); }

// For those who build the game ---------------------------------------------------------------------------------------

bool UIFightSettingsAdmin::TokenVisualization() { return IsStored(kTokenVisualization, false); }

void UIFightSettingsAdmin::OnCreated() {
  token_visualization_token->onChange.SubscribeForever(OnTokenVisualizationChange);
}

void UIFightSettingsAdmin::OnEnabled() {
  token_visualization_token->SetValue(true, false);
  version_label->SetText(Format("V. {0}", Conf::Version()));
  // From now on opening the normal settings leads here, until OnNormalSettingsOpen clears it.
  UIMainMenuSettingsAdmin::ShowAdminSettingsAlways = true;
}

void UIFightSettingsAdmin::OnKillAll() {
  PlayClick();
  OnClose();
  // The same request as in OnKillFast, which sends true in place of false.
  Queue(RequestTypes::Admin_KillAll, false);
}

/// Wins, and is ready for the next fight at once.
void UIFightSettingsAdmin::OnKillFast() {
  OnWinFast.Raise();
  PlayClick();
  OnClose();
  Queue(RequestTypes::Admin_KillAll, true);

  // Looks among these three for the place the player came from. With any other answer the chain
  // below ends in the main menu.
  GameState back =
      StateHistory::GetLastState({GameState::Exploration, GameState::FightPvPWait_v02, GameState::FightTournament});
  StateMachine::SetState(back);
  // The kind is held by reference until the queue gets to it, so only kinds that outlive this call
  // may be passed.
  auto open = [](const char* filter, FightKind& kind) { Queue(filter, [&kind] { kind.OpenPlace(); }); };
  if (back == GameState::FightPvPWait_v02) open("KillAll_and_to_arena", FightKinds::Arena());
  else if (back == GameState::FightTournament) open("KillAll_and_to_tournament", FightKinds::Tournament());
  else if (back == GameState::Exploration) open("KillAll_and_to_exploration", FightKinds::Boss());
  else StateMachine::SetState(GameState::MainMenu);
  // Queued after the kill request and the opening of the place, so the collection is asked for
  // last.
  Queue("COLLECTION_AFTER_FAST_WIN", [] { RequestOf<CollectionRequest>()->Send(); });
}

void UIFightSettingsAdmin::OnLeave() {
  PlayClick();
  OnClose();
  Queue("GiveUpRequestAdmin", &FightPvPRequest_MyTurn::SendGiveUpAdmin);
}

void UIFightSettingsAdmin::OnNormalSettingsOpen() {
  // Has to be cleared before the normal panel is shown, or its OnEnabled would send the player
  // straight back here.
  UIMainMenuSettingsAdmin::ShowAdminSettingsAlways = false;
  OnClose();
  ShowPanel<UIFightSettings>();
}

void UIFightSettingsAdmin::OnClose() {
  PlayClose();
  Close();
}

void UIFightSettingsAdmin::Close() { BackToTheFight(*this); }
