#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"
#include "shell/StateMachine.h"
#include "ui/text/VUILabel.h"

/// Keeps a scroll view at its beginning while a new text takes its place there.
class ScrollToTop {
public:
  void Begin(const Ref<ScrollView>& view) {
    isNeedResetPosition = 4;
    view->Reset();
  }
  void Step(const Ref<ScrollView>& view) {
    if (isNeedResetPosition <= 0) return;
    --isNeedResetPosition;
    if (view) view->Reset();
  }

private:
  int isNeedResetPosition = 0;  // frames
};

/// A help text over the present screen, with which it goes. Its window is as high as the text, up to a limit; then it
/// scrolls.
class UIInformation : public Component {
public:
  Ref<Object> scroll, shadow;  // the window, and what darkens the screen behind it
  Ref<Sprite> frame, background;
  Ref<Label> title, text, textBB;
  Ref<ScrollView> scrollView;
  Ref<TweenScale> scroll_scale;
  FIELDS(UIInformation, scroll, shadow, frame, background, title, text, textBB, scrollView, OnClose, OnCopyLink)

  static Ref<UIInformation> instance() { return PanelOf<UIInformation>(); }

  void Set(const std::string& caption, const std::string& infoText, bool isBBCode, const std::string& tag);
  void OnClose();
  void Hide();
  /// For a message: whoever taps the link there reads this text.
  void OnCopyLink();
  const std::string& Tag() const { return tagInfo; }

  void OnCreated() override;
  void OnFrame() override { reset.Step(scrollView); }

private:
  /// The window is as high as its text needs.
  void Arrange(int textHeight);

  std::string tagInfo, tagTitle;
  ScrollToTop reset;
};

/// The same as a screen of its own, with a way back.
class UIInformationState : public Component, public UIPopUpWindow {
public:
  Ref<Sprite> frame;
  Ref<Label> title, textBB;
  Ref<ScrollView> scrollView;
  FIELDS(UIInformationState, frame, title, textBB, scrollView, OnClose, OnReturn, OnCopyLink)

  void Set(const std::string& caption, const std::string& infoText, const std::string& tag);
  /// To the main menu or the clan.
  void OnClose();
  /// To the screen before.
  void OnReturn();
  void OnCopyLink();

  void OnFrame() override { reset.Step(scrollView); }

private:
  std::string tagThisInfo, textTitle;
  ScrollToTop reset;
};
