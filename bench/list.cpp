/*
 * Measures three uses of one long chat: scrolling it steadily, jumping to distant places and
 * filling its list anew. main builds the chat once through Open() before any benchmark runs, and
 * all three reach it through the global pointer, so each starts from the list as the one before
 * left it. Frame() moves a manual clock by a sixtieth of a second, whatever the real time a frame
 * takes.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Window.h"
#include "harness/LongChat.h"

// A frame of a chat of 50,000 messages while it is read: the whole frame, drawn. 16.6 ms are 60 frames a second.

namespace {

LongChat* chat = nullptr;

void Frame() {
  Clock::Advance(1.0 / 60);
  Scene::Step();
  Window::Draw();
  Scene::Clean();
}

/// Every message is known, as after a long evening.
void Open() {
  Window::Open({640, 1136, true});
  Clock::SetManual();
  Object& root = Scene::Root().AddChild("UI Root");
  root.Add<UIRoot>();
  chat = &root.AddChild("chat").Add<LongChat>();
  chat->Open();
  for (const auto& message : chat->Page(1, LongChat::kMessages)) chat->list->AddElement(message);
  // Sixty frames, one second of game time, pass before anything is measured.
  for (int i = 0; i < 60; ++i) Frame();
}

void Read(benchmark::State& state) {
  ScrollView& scroll = *chat->list->object().Get<ScrollView>();
  // The argument is in units a second: -1000 becomes about -16.7 units a frame.
  float speed = static_cast<float>(state.range(0)) / 60;
  std::size_t rows = 0;
  for (auto _ : state) {
    scroll.MoveBy({0, speed});
    Frame();
    rows = std::max(rows, chat->list->listOfObjects.size());
  }
  state.counters["rows"] = static_cast<double>(rows);
}

void Jump(benchmark::State& state) {
  int place = 1;
  for (auto _ : state) {
    // The remainder keeps the place between 1 and kMessages: with 50,000 messages 1 leads to
    // 17323, then 34645, then round the end to 1967.
    chat->GoTo(place = (place + 17'321) % LongChat::kMessages + 1);
    Frame();
  }
}

void AddFiftyThousand(benchmark::State& state) {
  auto all = chat->Page(1, LongChat::kMessages);
  for (auto _ : state) {
    chat->list->SetNull();
    for (const auto& message : all) chat->list->AddElement(message);
  }
}

}  // namespace

BENCHMARK(Read)->ArgName("units/s")->Arg(0)->Arg(-1000)->Arg(-4000)->Arg(4000)->Unit(benchmark::kMillisecond);
BENCHMARK(Jump)->Unit(benchmark::kMillisecond);
BENCHMARK(AddFiftyThousand)->Unit(benchmark::kMillisecond);

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  Open();
  benchmark::RunSpecifiedBenchmarks();
  Scene::Reset();
  Window::Close();
}
