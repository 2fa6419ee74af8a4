#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"

/// On a window whose frame can turn into the next window's.
class UIFrame : public Component {
public:
  Ref<Widget> frame;               // none: the widget of its own object
  float offsetX = 0, offsetY = 0;  // from the frame's own place to where the moving one is to stand
  bool withHeader = false;
  bool showButtons = true;  // to close and to return
  bool showCopyButton = false, showChatButtons = false;
  FIELDS(UIFrame, offsetX, offsetY, withHeader, showButtons, showCopyButton, showChatButtons)

  Widget& Frame() const { return frame ? *frame : *object().Get<Widget>(); }
  Vec2 Place() const { return Frame().object().position + Vec2{offsetX, offsetY}; }
};

/// The frame that moves from one window to the next, with the buttons that frames have.
class UIFakeFrame : public Component, public UIRootNode {
public:
  Ref<Widget> frame;
  Ref<Object> closeButton, returnButton, header, copyButton, chatButtons;
  FIELDS(UIFakeFrame, frame, closeButton, returnButton, header, copyButton, chatButtons)

  static Ref<UIFakeFrame> Instance();

  TweenHeight& frameTH() { return frame->object().GetOrAdd<TweenHeight>(); }
  TweenWidth& frameTW() { return frame->object().GetOrAdd<TweenWidth>(); }
  TweenPosition& frameTP() { return frame->object().GetOrAdd<TweenPosition>(); }
  TweenAlpha& fader();

  void SetButtons(bool state);
  void SetHeader(bool state);
  /// Comes in softly; with `fadeAnimation` it goes out instead.
  void SetCopyButton(bool state, bool fadeAnimation = false);
  void SetChatButtons(bool state, bool fadeAnimation = false);
  /// Takes the shape of a window's frame.
  void StandAs(const UIFrame& window);
  void MoveTo(const UIFrame& last, const UIFrame& next);

private:
  void Fade(Object& button, bool state, bool out, float delay);
};

/// Switches frames that several windows share.
class UISceneFrame : public Component, public UIRootNode {
public:
  std::vector<Ref<Object>> Frames;
  FIELDS(UISceneFrame, Frames)

  void Show();
  void Hide();
  /// Strictly between.
  static bool BetweenTo(float number, float leftBoreder, float rightBorder) {
    return leftBoreder < number && number < rightBorder;
  }
};
