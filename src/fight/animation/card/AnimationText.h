#pragma once

#include "engine/widgets/Label.h"

/// Lets the number on its object swell up and glow in a colour when it changes, then lie as before.
class AnimationText : public Component {
public:
  float scale_factor = 1.2f;
  float time = 1;  // seconds
  Color color_inc = Color::Hex(0x6cff5a), color_dec = Color::Hex(0xff3c32);
  bool fromWhite = false;  // else from the colour that the label has

  /// The pulse of the numbers of cards and spells: half a second.
  static void Pulse(Label& label, Color color, float factor, bool fromWhite = false);

  void PlayIncriment() { Play(color_inc); }
  void PlayDecriment() { Play(color_dec); }
  void Reset();
  /// The colour that it comes from and returns to.
  Color TextColor() const { return rest; }
  void SetTextColor(Color color) { rest = color; }
  void OnFrame() override;

private:
  void Play(Color color);

  Color rest, glow;
  Color shown;  // as this pulse left the label; another colour was set by its owner
  float left = 0;
};
