#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"
#include "ui/text/VUILabel.h"

/// A message in a chat that holds all that a message can hold, as a phone shows it.
class RichTextExhibit : public Component {
public:
  Ref<Sprite> bubble;
  Ref<VUILabel> message;
  FIELDS(RichTextExhibit, bubble, message)

  /// In the current language.
  void Fill();
  void OnFrame() override { FitBubble(); }

private:
  void FitBubble();
};

/// For the picture gallery.
void AddTextExhibits();
