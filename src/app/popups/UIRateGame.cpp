/*
 * Runs two windows, the question about the stars and the form for a written review. One to three
 * stars lead to the form, four or five to the store. SaveValue keeps the league for the next
 * question both in memory and in the save, with kNever to end the asking. The form's text goes out
 * through the sendByMail hook, once for each time it is opened with stars.
 */
#include "app/popups/UIRateGame.h"

#include <utility>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf8.h"
#include "data/Conf.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "platform/Device.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/VUI_Localization.h"

namespace {

/// The account that reads the reviews.
int ReviewerId() {
  auto settings = Conf::LoadAppDataToDictionary();
  return ParseInt(settings[Conf::isReleaseVersion() ? "reviewer_id" : "reviewer_id_test"]).value_or(0);
}

}  // namespace

void UIRateGame::SaveValue(int league) {
  currentLeagueWhenShow = league;
  SaveManager::SetSaveInt(SaveManager::Keys::ShowRateGame, league);
}

void UIRateGame::Set() {
  if (!Player::ShowRateGame() || !Lessons::IsComplete(Lesson::EvolutionAndCrit)) return;
  if (auto window = instance()) window->Open();
}

bool UIRateGame::IsAsking() {
  // A window that doesn't exist counts as closed.
  auto isOpen = [](Ref<PopUp> window) { return window && window->IsOpen(); };
  return isOpen(BuiltPanelOf<UIRateGame>()) || isOpen(BuiltPanelOf<UIRateGameReview>());
}

void UIRateGame::SetRateReview(const std::string& rate) {
  CloseRateGameMenu();
  PanelOf<UIRateGameReview>()->Set(rate);
}

void UIRateGame::OnRate() {
  PlayClick();
  SaveValue(kNever);
  CloseRateGameMenu();
  Device::OpenStorePage();
}

void UIRateGame::OnLater() {
  constexpr int kSecond = 16, kThird = 11;
  PlayClick();
  // Each "later" moves one step on: 20 becomes 16, 16 becomes 11, and 11 becomes kNever. Other
  // values below 16, such as 14, stay as they are.
  if (currentLeagueWhenShow > kSecond) SaveValue(kSecond);
  else if (currentLeagueWhenShow == kSecond) SaveValue(kThird);
  else if (currentLeagueWhenShow == kThird) SaveValue(kNever);
  CloseRateGameMenu();
}

void UIRateGame::OnNever() {
  PlayClose();
  SaveValue(kNever);
  CloseRateGameMenu();
}

void UIRateGameReview::OnCreated() {
  PopUp::OnCreated();
  Hear(inputField->onChange, [this] { OnInputChange(); });
}

void UIRateGameReview::Set(const std::string& stars) {
  assessment = stars;
  Open();
  // Fills the counter at once, before anything is typed.
  OnInputChange();
}

void UIRateGameReview::OnInputChange() {
  // Counts characters, not bytes, as a Cyrillic letter takes two bytes in UTF-8. With a limit of
  // 200, five letters leave 195.
  int left = inputField->limit - utf8text::Length(inputField->Text());
  symbolsLabel->SetText(Format(Loc::Get("Осталось символов 0"), left));
}

void UIRateGameReview::OnSend() {
  PlayClick();
  Send();
}

// Closing sends too, so the stars arrive even if nothing was written.
void UIRateGameReview::OnCloseReview() {
  PlayClose();
  Send();
}

void UIRateGameReview::Send() {
  if (assessment.empty()) return;  // sent already
  UIRateGame::SaveValue(UIRateGame::kNever);
  // Taking the stars out here marks the review as sent, so a further call stops at the check above
  // until Set brings new ones.
  std::string text = Format("{0} {1} - {2}", std::exchange(assessment, ""), VUI_Localization::currentLangServName(),
                            inputField->Text());
  sendByMail(ReviewerId(), text);
  inputField->SetText("");
  Deactivate();
}
