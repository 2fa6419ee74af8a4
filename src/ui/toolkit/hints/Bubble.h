#pragma once

#include <functional>
#include <string>

#include "base/Cause.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"

/// The one hint bubble: any screen shows it beside something to explain it, for some seconds or until the back key. A
/// new one replaces the old.
class Bubble : public Component {
public:
  /// Above or below the target, and which way it extends. The automatic ones extend toward the middle of the screen.
  enum BubbleDir {
    UpRight = 0,
    UpLeft = 1,
    DownRight = 2,
    DownLeft = 3,
    Up = 4,
    Down = 5,
    Right = 6,
    Left = 7,
    Up_HorizontalAuto = 8,
    Down_HorizontalAuto = 9,
  };

  /// What the bubble explains: a widget or any object; none is what was touched last.
  struct Target {
    Ref<Object> object;
    Ref<Widget> widget;

    Target(std::nullptr_t);
    Target(Object& object) : object(object) {}
    Target(Widget& widget) : object(widget.object()), widget(widget) {}
    template <class T>
    Target(const Ref<T>& target) : Target(nullptr) {
      if (target) *this = Target(*target);
    }
  };
  using Content = std::function<Widget&(Object& holder)>;

  static constexpr float UntilBackKey = -1;

  /// "[bb]" makes a text rich, "[br]" breaks its line.
  static void Set(Target target, const std::string& text, float time, BubbleDir dir, Vec2 offset = {});
  /// Shows what `createContent` builds below the holder; it is destroyed with the bubble.
  static void Set(Target target, const Content& createContent, float time, BubbleDir dir, Vec2 offset = {});
  /// How wide a rich text runs.
  static void SetWidthBB(int width);
  static std::string PrepareBBstring(const std::string& text) { return "[bb][center]" + text + "[/center]"; }
  /// Offers a refill of energy below the text.
  static void WithBuyEnergyBtn();
  static bool IsActive() { return isActive; }
  static void Close();

  void CloseBubble();
  bool IsSpeachText() const { return bubble_sprite->object().IsActive(); }
  bool ShowsCustomObject() const { return !_showText; }

  /// A part of the bubble that fills itself when it is shown.
  struct Extra {
    virtual ~Extra() = default;
    virtual void Set() = 0;
  };

  Ref<Sprite> bubble_sprite, bubble_tail;
  Ref<Label> bubble_text;
  Ref<VUILabel> bubble_text_VUI;
  Ref<Object> buy_energy_btn;
  FIELDS(Bubble, bubble_sprite, bubble_tail, bubble_text, bubble_text_VUI, buy_energy_btn)

  void OnCreated() override;
  void OnFrame() override;
  void OnLateFrame() override;

private:
  Label& RichLabel();
  Widget& ShowText(std::string text);
  void Show(const Target& newTarget, const Content& createContent, float time, BubbleDir dir, Vec2 newOffset);
  void Place();
  Routine FollowTarget();
  void PutOn(BubbleDir dir);
  void UncoverTarget(bool isAbove);
  bool FitsInHeight() const;
  void KeepOnScreen();
  Routine CloseAfter(float seconds);

  static inline bool isActive = false;
  Cause::Shared opener;
  Target target{nullptr};
  Vec2 offset;
  BubbleDir mDir = UpRight;
  bool _showText = true;
  int margin = 0;
  Ref<Widget> currentContent;
  Routine speach_routine, touched;
};
