/*
 * Lays out a speech bubble around a text that stands in one of two labels, plain or rich. Show
 * picks the label, has it measure the text within the allowed width, and places text, time and
 * background from that size. The area and the height that result are kept for whoever places
 * things around the bubble.
 */
#include "social/MessagePost.h"

#include <algorithm>

#include "social/Messages.h"

bool MessagePost::ShowsCards(const std::string& text) {
  std::size_t first = text.find("[card=");
  // Only the first card is looked at, so a text that begins with one gives false even when more
  // cards follow.
  return first != text.npos && first > 0;
}

void MessagePost::Show(const std::string& text, bool isRich, Color color, const Room& room) {
  constexpr float kTop = -26, kTimeLine = 22, kBorder = 14;
  constexpr int kAroundText = 60;
  // The cap keeps the lower bound of the later std::clamp from exceeding its upper one, which
  // would be undefined behaviour.
  int leastWidth = std::min(std::max(room.leastWidth, time->Width()), maxMessageWidth);
  message->SetActive(!isRich);
  bbMessage->SetActive(isRich);
  Vec2 size = isRich ? ShowRich(text, color, leastWidth, room.perRichLine) : ShowPlain(text, color, leastWidth);

  float left = static_cast<float>(textEdge) - (isMine ? size.x : 0), textTop = kTop - static_cast<float>(room.above);
  // Y grows upwards. A text 40 high with 30 above and nothing below starts at -56, and the area
  // ends at -56 - 40 - 22 = -118.
  inside = {left, textTop - size.y - static_cast<float>(room.below) - kTimeLine, left + size.x, kTop};
  message->object().position = bbMessage->object().position = {left, textTop};
  time->object().position = {inside.right, inside.bottom};
  ground->object().position = {left - kBorder, kTop + 10};
  ground->SetSize(static_cast<int>(size.x + 2 * kBorder), static_cast<int>(inside.Height()) + 20);
  height = static_cast<int>(size.y) + room.above + room.below + kAroundText;
}

Vec2 MessagePost::ShowPlain(const std::string& text, Color color, int leastWidth) {
  bbMessage->SetNull();
  message->color = color;
  // The text is first measured at its natural width, then set to the clamped one, where the height
  // follows from the wrapping.
  message->SetFit(Label::Fit::Free);
  message->SetText(Messages::AsWritten(text));
  int width = std::clamp(message->Width(), leastWidth, maxMessageWidth);
  message->SetFit(Label::Fit::Height);
  message->SetWidth(width);
  return message->Size();
}

Vec2 MessagePost::ShowRich(const std::string& text, Color color, int leastWidth, int perLine) {
  bool hasCards = ShowsCards(text);
  int widest = hasCards ? std::max(maxCardsWidth, leastWidth) : maxMessageWidth;
  Widget& label = *bbMessage->object().widget();
  label.color = color;
  label.SetWidth(widest);
  bbMessage->GenerateLabelObjects(text);
  int width = hasCards ? widest : std::clamp(bbMessage->TextWidth(), leastWidth, widest);
  return {static_cast<float>(width), static_cast<float>(label.Height() + perLine * bbMessage->LineCount())};
}
