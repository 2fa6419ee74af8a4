/*
 * A libFuzzer target that lays out arbitrary bytes as a message and aborts when the result
 * outgrows them. Window, clock, network answers and three cards are set up once; after that all
 * inputs share one label object. Once the sizes are checked, a frame is played as well, so that
 * trouble after the layout shows too.
 */
#include <cstdio>
#include <cstdlib>

#include "data/CardDataCollection.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Http.h"
#include "engine/system/Window.h"
#include "ui/text/VUILabel.h"
#include "ui/text/VUILabel_Text.h"

// Whatever a player sends as a message, a label shows it: at once, and without taking more room than the message.

namespace {

// The abort is what makes the fuzzer report the input as a crash.
void Require(bool holds, const char* what) {
  if (holds) return;
  std::fprintf(stderr, "%s\n", what);
  std::abort();
}

VUILabel& Message(int width) {
  static Ref<Object> object = Scene::Root().AddChild("UI Root").AddChild("message");
  object->GetOrAdd<Label>().SetFit(Label::Fit::Height);
  object->GetOrAdd<Label>().SetWidth(width);
  return object->GetOrAdd<VUILabel>();
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  Window::Open({.hidden = true});
  Clock::SetManual();
  // Addresses in a message get this text for an answer instead of going out to the network.
  HttpStandIn::answer = [](const HttpStandIn::Question&) { return HttpStandIn::Reply{.text = "no picture"}; };
  CardDataCollection::CardList.emplace();
  for (int id : {0, 1, 12}) {
    CardData card;
    card.id = id;
    CardDataCollection::CardList->Add(card);
  }
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, std::size_t size) {
  // The first two bytes are switches and width. With exactly two the text is empty, and then no
  // piece and at most one line may come out.
  if (size < 2) return 0;
  unsigned char switches = data[0];
  // Widths go from 0 to 765 in steps of 3.
  VUILabel& label = Message(data[1] * 3);
  // One bit for each switch: 5 sets right and Is_only_cards. All six are written every time,
  // because the label still has those of the input before.
  label.right = switches & 1;
  label.Is_only_smiles = switches & 2;
  label.Is_only_cards = switches & 4;
  label.Allow_urls = switches & 8;
  label.Is_need_width = switches & 16;
  label.isResizeSmilesToText = switches & 32;
  std::string text(reinterpret_cast<const char*>(data) + 2, size - 2);
  label.GenerateLabelObjects(text);

  // Sizes are in bytes: a text of 20 may give 40 bytes, 20 pieces and 21 lines.
  std::size_t letters = 0, pieces = 0;
  for (Ref<VUILabel_Text>& line : label.object().GetAllBelow<VUILabel_Text>())
    for (const TextPiece& piece : line->Line().pieces) {
      letters += piece.text.size();
      ++pieces;
    }
  Require(letters <= 2 * text.size(), "The message grows");
  Require(pieces <= text.size(), "There are more pieces than letters");
  Require(label.LineCount() <= static_cast<int>(text.size()) + 1, "There are more lines than letters");

  Clock::Advance(1.0 / 60);
  Scene::Step();
  Scene::Clean();
  return 0;
}
