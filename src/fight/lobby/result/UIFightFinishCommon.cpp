/*
 * Plays the numbered effects that end a fight and rewinds them for the next showing. Each Show
 * call plays one element on its own; a splash, tape or radiance number outside its list is logged
 * and shows nothing, while a missing shadow or text is passed over silently. A tap on the big
 * button leaves for the main menu.
 */
#include "fight/lobby/result/UIFightFinishCommon.h"

#include "shell/Log.h"
#include "shell/StateMachine.h"

namespace {

template <class T>
Ref<T> Numbered(const std::vector<Ref<T>>& list, int index, const std::string& what) {
  // With three entries, 0 to 2 are found, while -1 and 3 are logged and give none, which callers
  // must test for.
  if (index >= 0 && index < std::ssize(list)) return list[index];
  Log::WriteError("ANIMATION ERROR: No such " + what);
  return nullptr;
}

void RewindAllBelow(Object& object) {
  for (const Ref<Tween>& tween : object.GetAllBelow<Tween>()) tween->ToStart();
}

void PlayAllBelow(Object& object) {
  object.SetActive(true);
  for (const Ref<Tween>& tween : object.GetAllBelow<Tween>()) tween->Restart();
}

}  // namespace

void UIFightFinishCommon::OnCreated() {
  bigButton->onTap.Set([this] { OnClick(); });
}

// Tweens go back to their starts, but splashes and radiances that were switched on are not
// switched off here.
void UIFightFinishCommon::Reset() {
  for (const auto& splash : splashList) RewindAllBelow(*splash);
  for (const auto& tape : tapeList) tape->Reset(false);
  for (const auto& radiance : radianceAlphaList) radiance->ToStart();
  if (shadowPanel) shadowPanel->ToStart();
  if (textTween) RewindAllBelow(textTween->object());
}

void UIFightFinishCommon::ShowSplash(int index) {
  if (Ref<Object> splash = Numbered(splashList, index, "animation")) PlayAllBelow(*splash);
}

Ref<SplashTapeAnimation> UIFightFinishCommon::GetTape(int index) const { return Numbered(tapeList, index, "tape"); }

void UIFightFinishCommon::SetText(const std::string& text) {
  if (textTween) textTween->SetText(text);
}

void UIFightFinishCommon::ShowText() {
  if (textTween) PlayAllBelow(textTween->object());
}

void UIFightFinishCommon::ShowRadiance(int index) {
  Ref<TweenAlpha> radiance = Numbered(radianceAlphaList, index, "radiance");
  if (!radiance) return;
  radiance->SetActive(true);
  radiance->Restart();
}

void UIFightFinishCommon::ShowReward() {
  if (shadowPanel) shadowPanel->Restart();
}

void UIFightFinishCommon::OnClick() { StateMachine::SetState(GameState::MainMenu); }
