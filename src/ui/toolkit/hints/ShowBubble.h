#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"

/// What a card or a spell says in a fight: "I have moved in this round already". It has a bubble at either side.
class ShowBubble : public Component {
public:
  int boardPosition = 0;  // 0 to 3; the card sets it

  Ref<Label> speach_text_left, speach_text_right;
  Ref<Sprite> speach_sprite_left, speach_sprite_right;
  FIELDS(ShowBubble, speach_text_left, speach_text_right, speach_sprite_left, speach_sprite_right)

  void SetSpeachText(const std::string& text, float time);
  void DropSpeachText();
  bool IsSpeachText() const;
  void MoveBubbleUp();

  void OnCreated() override { DropSpeachText(); }
  void OnDisabled() override { DropSpeachText(); }

private:
  Routine HideAfter(float time);
  Routine speach_routine;
};
