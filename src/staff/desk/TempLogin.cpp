#include "staff/desk/TempLogin.h"

#include "app/hud/CommonPanelHeader.h"
#include "cards/collection/CollectionRequest.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"

void TempLogin::UpdatePlayer(std::int64_t playerId) {
  StateHistory::RemoveState(GameState::BanUser);  // the desk from which they came is the moderator's
  ProfileRequest::Open(playerId);
  Queue("TEMP_CARDS", &CollectionRequest::Send, false, nullptr);
  Queue("TEMP_HEADER", [] { CommonPanelHeader::Instance()->UpdateResources(); });  // its level is another one now
}

Routine TempLogin::SendLogin(std::int64_t userId) {
  if (!Player::TempUser()) ownId = Player::id;
  std::string storedName = SettingsStore::GetString(SaveManager::Keys::PlayerName);
  Answer answer = co_await Exchange(Post("/api/moder/login", {{"userId", userId}}), kRead);
  // With an empty token every edit would hit the moderator's own account.
  if (!answer || answer.GetString("token").empty()) co_return;
  if (answer.ContainsKey("user")) {
    Player::SetTempUser(Player::TempPlayer(answer));
    SettingsStore::SetString(SaveManager::Keys::PlayerName,
                             storedName);  // the answer's block was taken for the own one
  }
  // A player in a fight is followed onto the table, which has its own buttons to leave by.
  if (Player::TempUser() && !Player::inFight) UpdatePlayer(Player::TempUser()->id);
}

void TempLogin::Logout() {
  std::int64_t own = Player::TempUser() ? ownId : Player::id;
  Player::SetTempUser(std::nullopt);
  if (StateMachine::PanelPool()->IsShown("UIFight")) StateMachine::SetState(GameState::MainMenu);
  UpdatePlayer(own);
}

void TempLogin::Leave() {
  PlayClick();
  if (Player::TempUser()) Queue("TEMP_LOGOUT", &TempLogin::Logout);
}
