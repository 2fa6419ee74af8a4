/*
 * Moves the narrator and his speech bubble in and out, and asks a new player for a name. Flags
 * remember what is open, so that hiding twice plays the animation only once. Whenever the figure
 * or the bubble is moved, the portrait is fitted anew to the distance between them. The name goes
 * to the server through the request queue, and the lesson continues only when the answer has no
 * error.
 */
#include "tutorial/overlay/Narrator.h"

#include <algorithm>

#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Tween.h"
#include "net/Queue.h"
#include "platform/Accounts.h"
#include "platform/Device.h"
#include "screens/menu/accounts/AccountRequests.h"
#include "screens/menu/login/UILogin.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

GameTools::Tweens TweensOf(const Object& object) { return object.GetAllBelow<Tween>(); }

const char* ComplaintAboutName(int error) {
  if (error == ServerError::NameTaken) return "Такое имя уже существует";
  if (ServerError::IsAboutTheName(error))
    return "Имя должно содержать символы, цифры и пробелы, длина от 3 до 12 символов";
  return "Неправильно введён ник";
}

}  // namespace

void UITutorialNarrator::Show() {
  narratorSprite->SetActive(true);
  GameTools::JustPlayTweenAnimationForward(TweensOf(*narratorSprite));
  showingParticles->Play();
  isNarratorOpen = true;
}

void UITutorialNarrator::Hide() {
  if (std::exchange(isNarratorOpen, false)) GameTools::JustPlayTweenAnimationReverse(TweensOf(*narratorSprite));
}

void UITutorialNarrator::ShowText(const std::string& text) {
  bubbleSprite->SetActive(true);
  textLabel->SetText("[000000]" + text);
  GameTools::JustPlayTweenAnimationForward(TweensOf(*bubbleSprite));
  isBubbleOpen = true;
  textShownAt = Clock::Real();
}

bool UITutorialNarrator::IsTextNew() const {
  constexpr double kFirstWord = 0.4;
  // A text shown at 10.0 counts as new until 10.4.
  return isBubbleOpen && Clock::Real() < textShownAt + kFirstWord;
}

void UITutorialNarrator::HideText() {
  if (std::exchange(isBubbleOpen, false)) GameTools::JustPlayTweenAnimationReverse(TweensOf(*bubbleSprite));
}

// The position setters don't turn the tail, so this has to follow them. At the base positions the
// bubble (-54) is above the figure (-332), and the tail hangs from its lower edge.
void UITutorialNarrator::TurnTailToFigure() {
  bool isAbove = bubbleSprite->position.y > narratorSprite->position.y;
  bubbleTail->mirror = isAbove ? Mirror::Vertical : Mirror::None;
  bubbleTail->object().position = isAbove ? bubbleTailBottomPos : bubbleTailTopPos;
}

void UITutorialNarrator::SetNarratorPosition(Vec2 position) {
  narratorSprite->position = position;
  StandOnBubble();
}

void UITutorialNarrator::SetBubblePosition(Vec2 position) {
  bubbleSprite->position = position;
  StandOnBubble();
}

void UITutorialNarrator::StandOnBubble() {
  constexpr float kStep = 252;  // from the bubble's middle to his own
  constexpr float kHeight = 360, kSmallest = 0.9f;
  float height = narratorSprite->position.y - bubbleSprite->position.y;
  // Only a figure above the bubble's middle, and nearer to it than a full step, is lifted. A
  // height of 230 gives a lift of 22, and a figure below the bubble gets none.
  float lift = height > 0 ? std::max(kStep - height, 0.f) : 0;
  // Up to a lift of 36 he shrinks by just as much as he rises, so his top stays where it was.
  // Beyond that the smallest scale holds, and his top rises too.
  float scale = std::max(1 - lift / kHeight, kSmallest);
  portrait->scale = {scale, scale};
  // Scaling works from the middle and would raise his lower edge as well; the second term takes
  // that back. For a lift of 52 and a scale of 0.9 it is 52 - 18 = 34.
  portrait->position.y = lift - kHeight / 2 * (1 - scale);
}

void UITutorialNarrator::Clear() {
  GameTools::SetTweensToNull(true, TweensOf(object()));
  narratorSprite->SetActive(false);
  bubbleSprite->SetActive(false);
  SetNarratorPosition(narratorBasePosition);
  SetBubblePosition(bubbleBasePosition);
  isNarratorOpen = isBubbleOpen = false;
}

void UITutorialNameScroll::Show() {
  isShown = true;
  SetActive(true);
  GameTools::JustPlayTweenAnimationForward(TweensOf(object()));
  input->Propose(Player::name_static);
}

void UITutorialNameScroll::Hide() {
  // From here `OnOk` does nothing, so a tap while the scroll slides away sends no second request.
  isShown = false;
  input->Select(false);
  GameTools::JustPlayTweenAnimationReverse(TweensOf(object()));
}

void UITutorialNameScroll::Clear() {
  isShown = false;
  onOk = nullptr;  // a late answer must not go on with a lesson that has ended
  GameTools::SetTweensToNull(true, TweensOf(object()));
  SetActive(false);
}

void UITutorialNameScroll::OnOk() {
  if (!isShown) return;
  PlayClick();
  bool hasAccount = !UILogin::deniedOldCharacter && GameServices::IsSignedIn();
  SavePlayerRequest::RequestSettings settings{
      .name = input->Text(),
      .device_id = Device::UniqueId(),
      .google_id = hasAccount ? GameServices::UserId() : "",
      .responseAction = [self = Ref(this)](int error) { self->RequestComplete(error); },
      .dontHandleErrors = true};
  // The settings are copied into the queued call, which may run after this method has returned.
  // The name is the one written at the time of the tap.
  Queue("SAVE_PLAYER_REQUEST", [settings] { RequestOf<SavePlayerRequest>()->Send(settings); });
}

void UITutorialNameScroll::RequestComplete(int error) {
  // `onOk` is kept on an error, so the player can correct the name and send it again.
  if (error != 0) return Bubble::Set(input, Loc::Get(ComplaintAboutName(error)), 5, Bubble::UpRight);
  Bubble::Close();
  // Emptied before the call: a second good answer finds nothing to run, and the action may set a
  // new one.
  if (auto next = std::exchange(onOk, nullptr)) next();
}
