/*
 * Runs the window where the player enters a name, picks one of three faces and saves the
 * character. `OnSave` queues the request directly or, with the toggle on, lets `Auth` log in to
 * the phone's game account first. The outcome comes back through `Succes`, `ShowErrorLabel` or
 * `ShowWrongName`. `old_id` links the two halves: it is noted on saving and tells `Succes` whether
 * the account belongs to another character.
 */
#include "screens/menu/accounts/UISavePlayer.h"

#include "app/services/SocialPlatforms.h"
#include "base/Format.h"
#include "base/Random.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/accounts/OtherCharacter.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AnalyticManager.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

/// One of these, but not the face that the player has already.
int Draw(std::vector<int> faces, int present) {
  // At least one face must remain after this, or there would be nothing to draw from.
  std::erase(faces, present);
  return faces[Random::Below(static_cast<int>(faces.size()))];
}

}  // namespace

void UISavePlayer::OnCreated() {
  Hear(GPG_toggle->onChange, [this](bool on) { OnChangeToggle(on); });
}

void UISavePlayer::OnEnabled() {
  SetWaiting(false);
  error_label->SetActive(false);
  toggle_radiance->SetActive(false);
  GPG_toggle->SetValue(SocialPlatformsController::IsAuthenticated(), false);
  // Drawn anew only when the player's own face has changed, so reopening the window keeps the
  // offered faces and the choice.
  if (avatars[0] != PanelData::current.avatarId) ChooseAvatars();
  AnalyticManager::TutorialStart(TutorialSteps::SAVE_PLAYER, "SavePlayerStart");
}

void UISavePlayer::ChooseAvatars() {
  int present = PanelData::current.avatarId;
  avatars[0] = present;
  avatars[1] = Draw({0, 2, 3, 4, 5, 6, 9, 12}, present);
  // -1 matches no face, so all five stay in the draw. In the line above, a present face 4 leaves
  // seven of eight.
  avatars[2] = Draw({1, 7, 8, 10, 11}, -1);
  // The order must be that of `avatars` and of `borders` in `Select`: one index stands for the
  // face, its button and its border.
  const Ref<Button> faces[] = {defaultAvatar, mAvatar, wAvatar};
  for (int i = 0; i < 3; ++i) faces[i]->SetArt(ArtCollection::GetPlayerAvatar(avatars[i]));
  Select(0);
}

void UISavePlayer::Select(int choice) {
  const Ref<Sprite> borders[] = {defaultBorderAvatar, mBorderAvatar, wBorderAvatar};
  for (int i = 0; i < 3; ++i) borders[i]->color = i == choice ? activeColor : defaultColor;
  selectedAvatarId = avatars[choice];
}

void UISavePlayer::OnSave() {
  if (input_name->Text().empty()) return ShowWrongName();
  // Noted before anything is sent, because the answer may put another character's id into
  // `Player::id`.
  old_id = Player::id;
  if (GPG_toggle->Value()) return Auth();
  Queue("SAVE_PLAYER_REQUEST", [name = input_name->Text(), face = selectedAvatarId] {
    RequestOf<SavePlayerRequest>()->Send(name, Device::UniqueId(), "", face);
  });
}

/// The phone's game account first, then the character with it.
void UISavePlayer::Auth() {
  // Blocks the screen until the login ends. Both callbacks below must lift the block, or the
  // player couldn't tap anything any more.
  SetWaiting(true);
  SocialPlatformsController::Authenticate(
      [this] {
        Log::WriteToScreen("Welcome {0}", GameServices::UserName());
        // The name is read only now, after the login, whereas saving without an account copies it
        // at the tap.
        Queue(RequestTypes::SavePlayer,
              ActionManager::Texts{input_name->Text(), Device::UniqueId(), GameServices::UserId()});
        SetWaiting(false);
      },
      [this] {
        Log::WriteToScreen("Authentication failed.");
        std::string text = Loc::Get("Не удалось соединиться с 0") + "[br]" +
                           Loc::Get("Авторизуйтесь в 0 и попробуйте еще раз, либо отключите данную опцию");
        Bubble::Set(GPG_toggle, Format(text, SocialPlatformsController::Name), 10, Bubble::UpLeft, {0, -10});
        toggle_radiance->SetActive(true);
        SetWaiting(false);
      });
}

void UISavePlayer::SetWaiting(bool state) {
  BlockScreen::SetBlock(state);
  waiting_circle->SetActive(state);
}

void UISavePlayer::OnChangeToggle(bool on) {
  SettingsStore::SetInt(SaveManager::Keys::UseGPG, on ? 1 : 0);
  SettingsStore::Save();
  if (!on) toggle_radiance->SetActive(false);
}

void UISavePlayer::Succes(const std::string& token) {
  // An answer that comes after the window was left changes nothing here.
  if (StateMachine::State() != GameState::SavePlayer) return;
  error_label->SetActive(false);
  // If the id was 7 on saving and is 9 now, the account leads to character 9, and the player has
  // to choose.
  if (Player::id == old_id) {
    ActionManager::ShowError(Loc::Get("Сохранение прошло успешно"));
    OnClose();
  } else {
    OfferOtherCharacter(token);
  }
  PanelOf<UIMainMenu>()->Set();
}

void UISavePlayer::OfferOtherCharacter(const std::string& token) {
  auto load = [this, token] {
    OtherCharacter::Load(token);
    OnClose();
  };
  // Declining leaves the window open with the game account switched off, so the next save goes by
  // device alone.
  auto decline = [this] {
    GPG_toggle->SetValue(false);
    UIMainMenuSettings::inst()->Set_use_GPG(false);
  };
  // The name and level are the other character's at this moment. The text must be built before
  // `Offer` asks the server for the own character, which puts them back.
  OtherCharacter::Offer(
      OtherCharacter::AlreadyBound(SocialPlatformsController::Name, Player::name(), PanelData::current.level), load,
      decline);
}

void UISavePlayer::ShowErrorLabel(const std::string& text) {
  error_label->SetText(text);
  error_label->SetActive(true);
}

void UISavePlayer::ShowWrongName() {
  ActionManager::ShowError(Loc::Get("Имя должно содержать символы, цифры и пробелы, длина от 3 до 12 символов"));
}

void UISavePlayer::OnClose() {
  StateMachine::SetState(StateHistory::GetLastState({GameState::MainMenu, GameState::FightPvPWait_v02}));
}
