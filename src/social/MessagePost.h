#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"

/// A message in its speech bubble, beside its author's picture: the player's own at the right, others at the left. It
/// hangs on its upper edge and is as high as its text asks.
class MessagePost : public Component {
public:
  static constexpr int maxMessageWidth = 370, maxCardsWidth = 320;

  /// What stands around the text, in units.
  struct Room {
    int leastWidth = 0;
    int above = 0, below = 0;  // for a name; for a button
    int perRichLine = 0;
  };

  Ref<Sprite> avatar, ground, tail;
  Ref<Label> message, time;
  Ref<VUILabel> bbMessage;
  bool isMine = false;
  int textEdge = 0;  // where own texts end, and those of others begin
  FIELDS(MessagePost, avatar, ground, tail, message, time, bbMessage, isMine, textEdge)

  /// A card that stands at the very beginning doesn't count; a squad never does.
  static bool ShowsCards(const std::string& text);

  /// After `time` has its text, for the bubble is never narrower than that.
  void Show(const std::string& text, bool isRich, Color color, const Room& room);
  int Height() const { return height; }
  /// Of the text and what stands above and below it.
  const Area& Inside() const { return inside; }

private:
  Vec2 ShowPlain(const std::string& text, Color color, int leastWidth);
  Vec2 ShowRich(const std::string& text, Color color, int leastWidth, int perLine);

  Area inside;
  int height = 0;
};
