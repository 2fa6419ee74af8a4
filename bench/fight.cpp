#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

#include "app/wiring.h"
#include "data/CardDataCollection.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "data/wiring.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "engine/system/Window.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/table/UIFight.h"
#include "fight/screen/wiring.h"
#include "net/ActionManager.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/StartUp.h"
#include "net/wiring.h"
#include "platform/wiring.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/wiring.h"

// The fight screen at 640 by 1136 without a graphics card, while moves play: a frame has 16.7 ms.

namespace {

constexpr double kFrame = 1.0 / 60;

void Step() {
  Clock::Advance(kFrame);
  Scene::Step();
  Scene::Clean();
}

template <class Condition>
bool StepUntil(Condition condition, int frames = 6000) {
  for (; !condition(); Step())
    if (--frames < 0) return false;
  return true;
}

HttpStandIn::Reply Ask(practice::Server& server, const HttpStandIn::Question& sent) {
  std::string_view address = sent.address;
  address.remove_prefix(std::min(address.find('/', address.find("//") + 2), address.size()));
  std::size_t mark = std::min(address.find('?'), address.size());
  practice::Reply reply =
      server.Ask({std::string(address.substr(0, mark)),
                  practice::ReadFields(address.substr(std::min(mark + 1, address.size()))), sent.form.Fields()});
  return {reply.text, ""};
}

/// A player with a fight against the computer.
UIFight& BeginFight(practice::Server& server) {
  Files::UseScratchFolders();
  Clock::SetManual();
  Window::Open({640, 1136, true});
  Loc::AddTables("assets/texts");
  Loc::SetLanguage("Russian");
  Layout::translate = Loc::Label;
  WireData(), WirePlatform(), WireNet(), WireToolkit(), WireApp(), WireFight();
  Object& root = Scene::Root().AddChild("UI Root").Add<UIRoot>().object();
  StateMachine::Create(root).object().GetOrAdd<ActionManager>();

  Conf::server_api = "http://game";
  HttpStandIn::answer = [&server](const HttpStandIn::Question& question) { return Ask(server, question); };
  Player::token = server.World().NewPlayer().token;
  ActionManager::RequestClass_add([] { ActionManager::GetRequest<CardDataRequest>()->Send(); }, "cards");
  StepUntil([] { return CardDataCollection::IsLoaded(); });
  BaseDataRequest::dataLoaded = true;
  ActionManager::RequestClass_add([] { ActionManager::GetRequest<MainMenuRequest>()->Send(); }, "main");
  StepUntil([] { return ActionManager::RequestsInList() == 0; });
  ActionManager::RequestClass_add([] { ActionManager::GetRequest<FightPvPRequest>()->SendPVPWithBot(); }, "fight");
  StepUntil([] { return StateMachine::State() == GameState::FightPvP; });
  return *PanelOf<UIFight>();
}

/// Takes any card in hand and strikes with it.
void Move(UIFight& table) {
  for (int view = 0; view < 4; ++view) {
    UIFightCard& card = *table.card_objects[view];
    if (card.Dead() || !card.Enabled() || card.GetAllowedEnemyTargets(*table.gm_my).empty()) continue;
    table.OnCardSelect(card);
    for (int target = 4; target < 8 && table.selected_card; ++target)
      if (table.card_objects[target]->CanBeTargeted()) table.OnCardSelect(*table.card_objects[target]);
    return;
  }
}

std::vector<double> times;  // milliseconds

void PlayFight(benchmark::State& state) {
  static practice::Server server({.seed = 1, .clock = [] { return 1'700'000'000 + Clock::Real(); }});
  static UIFight& table = BeginFight(server);
  for (auto _ : state) {
    state.PauseTiming();
    bool isOver = FightFacts::FightWasFinishedActualy;
    if (!isOver && table.MyTurn() && !table.waiting_starting && !table.fight_animation->IsPlaying()) Move(table);
    state.ResumeTiming();
    auto begin = std::chrono::steady_clock::now();
    Step();
    Window::Draw();
    std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - begin;
    if (table.fight_animation->IsPlaying()) times.push_back(time.count());
  }
}

}  // namespace

BENCHMARK(PlayFight)->Unit(benchmark::kMillisecond)->Iterations(3600);

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
  if (times.empty()) return 1;
  std::ranges::sort(times);
  auto at = [](double part) { return times[static_cast<std::size_t>(part * static_cast<double>(times.size() - 1))]; };
  std::printf("While a move plays: half of the frames in %.1f ms, 99 of 100 in %.1f ms, the slowest %.1f ms\n", at(0.5),
              at(0.99), at(1));
}
