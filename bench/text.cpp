/*
 * Times VUILabel on two texts of 1,000 characters: a chat message full of markup, and one word
 * without a single gap. Both run through Layout(), which main registers once for each text after
 * opening the window.
 */
#include <benchmark/benchmark.h>

#include "base/Utf8.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Window.h"
#include "ui/text/VUILabel.h"

// Laying out a message of 1,000 characters at a phone's width: a chat that scrolls does it for every row.

namespace {

std::string Message() {
  constexpr const char* kPart =
      "[color=gold]Всем привет![/color] Сегодня вечером берём [b]старую башню[/b] :) С собой: 5 "
      "[img=24]#ENERGY#[/img], "
      "лекаря и двух щитоносцев. Вопросы — к [url=player=17]Мирославе[/url].[ul][li]раз[li]два[/ul]";
  std::string message;
  while (utf8text::Length(message) < 1000) message += kPart;
  // Counts characters and not bytes, as a Cyrillic letter takes two bytes in UTF-8. The cut need
  // not fall on the end of a repeated part.
  return utf8text::Sub(message, 0, 1000);
}

void Layout(benchmark::State& state, const std::string& text) {
  Object& object = Scene::Root().AddChild("message");
  Label& label = object.Add<Label>();
  label.SetFontSize(22);
  label.SetSize(490, 40);
  VUILabel& rich = object.Add<VUILabel>();
  for (auto _ : state) {
    rich.GenerateLabelObjects(text);
    // Inside the loop, so cleaning up counts towards every layout.
    Scene::Clean();
  }
  // The next text starts with an object of its own.
  object.Destroy();
}

}  // namespace

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  Window::Open({640, 1136, true});
  Clock::SetManual();
  benchmark::RegisterBenchmark("Message", Layout, Message())->Unit(benchmark::kMillisecond);
  benchmark::RegisterBenchmark("LongWord", Layout, std::string(1000, 'w'))->Unit(benchmark::kMillisecond);
  benchmark::RunSpecifiedBenchmarks();
}
