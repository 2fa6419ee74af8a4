/*
 * Times frames of one synthetic screen with Google Benchmark, once without drawing and once with
 * it, so the difference between the two results is roughly the cost of drawing. The screen is
 * built once, before any timing, and both benchmarks go on stepping that same scene.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Window.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"

// A frame of a busy screen: 2,000 live widgets, 300 of them in sight, a third of them texts, one in ten moving.

namespace {

constexpr int kLive = 2000, kInSight = 300;

void BuildScreen() {
  Window::Open({640, 1136, true});
  Clock::SetManual();
  Object& root = Scene::Root().AddChild("UI Root");
  root.Add<UIRoot>();
  root.Add<Panel>();
  auto& background = root.AddChild("background").Add<Sprite>();
  background.SetArt("backgrounds/menu");
  background.SetSize(640, 1136);
  const char* art[] = {"frames/tile-blue", "icons/gold", "cards/frame-rare", "frames/button-green", "glyphs/sword"};
  for (int i = 0; i < kLive; ++i) {
    Object& object = root.AddChild("widget");
    bool isSeen = i < kInSight;
    // Twelve columns, 50 apart, in rows of 42. Widget 299 lands at (275, 488), while 300 starts
    // row 25 and is pushed from 530 to 1430, past the screen's half height of 568.
    object.position = {static_cast<float>(i % 12 * 50 - 275),
                       static_cast<float>(i / 12 * 42 - 520) + (isSeen ? 0 : 900)};
    if (i % 3 == 0) {
      auto& label = object.Add<Label>();
      label.SetSize(100, 30);
      label.SetFontSize(20);
      label.SetOutline(i % 2);
      label.SetText("Отряд " + std::to_string(i));
    } else {
      auto& sprite = object.Add<Sprite>();
      sprite.SetArt(art[i % std::size(art)]);
      sprite.SetSize(90, 74);
    }
    // Ping-pong keeps these moving however many iterations run; a one-way tween would end after a
    // second.
    if (i % 10 == 0) TweenPosition::Begin(object, 1, object.position + Vec2{0, 20}).style = Tween::Style::PingPong;
  }
}

void Step() {
  // Game time advances equally per iteration, however long the frame really took.
  Clock::Advance(1.0 / 60);
  Scene::Step();
}

void Logic(benchmark::State& state) {
  for (auto _ : state) {
    Step();
    Scene::Clean();
  }
}

void LogicAndDrawing(benchmark::State& state) {
  for (auto _ : state) {
    Step();
    Window::Draw();
    Scene::Clean();
  }
}

}  // namespace

BENCHMARK(Logic)->Unit(benchmark::kMillisecond);
BENCHMARK(LogicAndDrawing)->Unit(benchmark::kMillisecond);

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  BuildScreen();
  benchmark::RunSpecifiedBenchmarks();
  Window::Save("build-fast/frame.png");
}
