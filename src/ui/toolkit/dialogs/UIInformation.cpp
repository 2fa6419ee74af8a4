/*
 * Shows help texts, plain or rich, in a window over the screen or as a screen of their own. Both
 * fill their labels first, then size the frame from the measured text and start a reset that
 * OnFrame carries on for a few frames. The tag and caption of the last Set are kept for copying a
 * link.
 */
#include "ui/toolkit/dialogs/UIInformation.h"

#include <algorithm>

#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "ui/text/LocalURL.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/layout/ScreenTool.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr int kHighestText = 700, kMargins = 60;
constexpr int kAround = 96;                    // of the window, above and below the text's ground
constexpr int kAroundPage = 412, kBars = 286;  // a page's picture and buttons; what the screen's own bars take

// Lines are spaced by a third of the font size: a size of 24 gives 8.
void ShowRich(Label& label, const std::string& text) {
  VUILabel& rich = label.object().GetOrAdd<VUILabel>();
  rich.V_spacing = label.FontSize() / 3;
  rich.GenerateLabelObjects(text);
}

}  // namespace

void UIInformation::OnCreated() {
  Hide();
  // Any change of the game's state closes the window, so it can't outlive the screen it was opened
  // over.
  Hear(EventList::ChangeState, [this](GameState) { Hide(); });
  scroll_scale = scroll->GetOrAdd<TweenScale>();
  scroll_scale->from = {0.3f, 0.3f};
  scroll_scale->curve = Curves::Get("jumping");
}

void UIInformation::Set(const std::string& caption, const std::string& infoText, bool isBBCode,
                        const std::string& tag) {
  tagInfo = tag;
  tagTitle = caption;
  if (isBBCode) ShowRich(*textBB, infoText);
  else text->SetText(infoText);
  // Only the label that was just filled counts; the other may still hold an earlier text.
  int height = (isBBCode ? textBB : text)->Height();
  title->SetText(caption);
  GameTools::SetTweensToNull(true, scroll_scale);
  GameTools::SetObjActive(text, !isBBCode);
  GameTools::SetObjActive(textBB, isBBCode);
  Arrange(height);
  GameTools::SetObjActive(shadow);
  GameTools::SetObjActive(scroll);
  GameTools::JustPlayTweenAnimationForward(scroll_scale);
  reset.Begin(scrollView);
  AudioManager::Play(AudioList::WindowOpen);
}

// The text's height is capped, then the margins are added. A text of 300 gives a background of
// 360, a frame of 456 and a clip of 300; one of 900 is cut to 700, with 760 and 856 around it, and
// the rest is reached by scrolling.
void UIInformation::Arrange(int textHeight) {
  int height = std::min(textHeight, kHighestText);
  background->SetHeight(height + kMargins);
  frame->SetHeight(height + kMargins + kAround);
  if (Ref<Panel> panel = scrollView->object().Get<Panel>()) panel->clipSize.y = static_cast<float>(height);
}

void UIInformation::OnClose() {
  PlayClose();
  AudioManager::Play(AudioList::WindowOpen);
  Hide();
}

void UIInformation::Hide() {
  GameTools::SetObjActive(scroll, false);
  GameTools::SetObjActive(shadow, false);
  text->SetText("");
}

void UIInformation::OnCopyLink() { LocalURL::OnCopyHelpInfoURL(tagInfo, tagTitle, nullptr); }

void UIInformationState::Set(const std::string& caption, const std::string& infoText, const std::string& tag) {
  tagThisInfo = tag;
  textTitle = caption;
  title->SetText(caption);
  ShowRich(*textBB, infoText);
  // On a screen 1136 high the frame stops at 850: a text of 200 gives 612, while one above 438 has
  // to scroll.
  frame->SetHeight(std::min(textBB->Height() + kAroundPage, static_cast<int>(ScreenTool::ScreenHeight()) - kBars));
  reset.Begin(scrollView);
}

void UIInformationState::OnClose() { Taps::CloseTo({GameState::MainMenu, GameState::Clan}); }

void UIInformationState::OnReturn() { Taps::CloseTo(); }

void UIInformationState::OnCopyLink() { LocalURL::OnCopyHelpInfoURL(tagThisInfo, textTitle, nullptr); }
