/*
 * Lets the player choose who moves first and whether card levels count, and posts the challenge to
 * the clan's or the general chat. The static methods serve the chat: they queue withdrawals and
 * acceptances, which FriendlyFightRequest then sends. Whether the player's own challenge is
 * waiting is static state too, and OnChanged tells listeners when it has been set. The level
 * choice lives in the settings and outlasts the panel, while the choice of the first move is held
 * in selected.
 */
#include "fight/lobby/duel/UIFriendlyFight.h"

#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "fight/lobby/duel/ChatDuels.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "social/chat/UIChatV2.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"

// The click goes up to the panel, which dims all coins before it lights one; value must therefore
// be this coin's index in the panel's coins.
void UIFriendlyFightCoin::OnClick() { object().GetAbove<UIFriendlyFight>()->Select(value); }

void UIFriendlyFightCoin::Reset() {
  radianceSprite->SetActive(false);
  coinSprite->color = Color::Hex(0x999999);
}

void UIFriendlyFightCoin::Select() {
  radianceSprite->SetActive(true);
  coinSprite->color = Color::Hex(0xffffff);
}

UIFriendlyFight::DuelData::DuelData(const JSONObject& json)
    : id(json.GetInt("id")),
      actorId(json.GetLong("actorId")),
      userId(json.GetLong("userId")),
      actorName(json.GetString("actorName")),
      userName(json.GetString("userName")),
      actorAvatarId(json.GetInt("actorAvatarId")),
      userAvatarId(json.GetInt("userAvatarId")),
      actorLeague(json.GetInt("actorLeague")),
      userLeague(json.GetInt("userLeague")),
      winner(json.GetLong("winner")),
      starterId(json.GetLong("starterId")),
      startType(json.GetInt("startType")),
      status(json.GetInt("status")),
      createdAt(json.GetInt("createdAt")),
      levelRestriction(json.GetBoolean("levelRestriction")) {}

// The event is raised after the assignment, so listeners read the new value, and also when the
// value has not changed.
void UIFriendlyFight::SetWaitingProcess(bool isWaiting) {
  waitingProcess = isWaiting;
  OnChanged.Raise();
}

// Until the player changes it, the restriction is on.
bool UIFriendlyFight::LevelRestriction() { return SettingsStore::GetInt(SaveManager::Keys::CardLevel10, 1) == 1; }

void UIFriendlyFight::SetLevelRestriction(bool isOn) {
  SettingsStore::SetInt(SaveManager::Keys::CardLevel10, isOn ? 1 : 0);
  SettingsStore::Save();
}

void UIFriendlyFight::RemoveFightRequest(std::int64_t msgId) {
  Queue("REMOVE_FIGHT_FROM_CHAT", &FriendlyFightRequest::SendRemoveFromChat, Player::clanUser.clan_id, msgId);
}

void UIFriendlyFight::RemoveOwnRequest() {
  // The lambda reads currentMessageId when it runs. If a challenge posted just before is answered
  // in the meantime, ProcessRequest has stored its number by then.
  Queue("REMOVE_FIGHT_FROM_CHAT",
        [] { RequestOf<FriendlyFightRequest>()->SendRemoveFromChat(Player::clanUser.clan_id, currentMessageId); });
}

void UIFriendlyFight::OnApplyFightRequest(std::int64_t msgId) {
  Queue("APPLY_FIGHT_FROM_CHAT", &FriendlyFightRequest::SendApplyToFight, Player::clanUser.clan_id, msgId);
}

void UIFriendlyFight::OnCreated() {
  Hear(toggle->onChange, [this](bool) { OnChangeToggle(); });
}

// The type is both the index of the coin and of its text, so it must lie between 0 and 2 and the
// coins must stand in the order of kOptions. With 1, the second coin lights up and the text says
// that the player begins.
void UIFriendlyFight::Select(int type) {
  constexpr const char* kOptions[] = {"Случайный игрок ходит первым", "Вы первый", "Вы второй"};
  for (const auto& coin : coins) coin->Reset();
  coins.at(type)->Select();
  turnTypeText->SetText(Loc::Get("Очередность хода") + "\n" + Loc::Get(kOptions[type]));
  selected = type;
}

void UIFriendlyFight::OnSubmit() {
  PlayClick();
  if (!isShowDuelMessages) UIChatV2::inst()->SetHideFriendlyFight();
  // The clan id is 0 outside the clan chat, which sends the challenge to the general one. The
  // panel then goes back at once and does not wait for the answer.
  Queue("FRIENDLYFIGHT_TO_CHAT", &FriendlyFightRequest::SendAddToChat,
        UIChatV2::InClan() ? Player::clanUser.clan_id : 0, selected, LevelRestriction() ? 1 : 0);
  StateMachine::SetState(StateHistory::GetLastState());
}

void UIFriendlyFight::OnClose() { Taps::CloseTo(); }
