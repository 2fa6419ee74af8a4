#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "fight/screen/panels/UIFightSettings.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/table/UIFight.h"
#include "gallery/Exhibit.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/fight/Fights.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace gallery {
namespace {

constexpr int kBoss = 6;
constexpr const char* kArena = "UIMainMenu/arena_btn";

bool IsMyMove() {
  Ref<UIFight> fight = ShownPanelOf<UIFight>();
  return fight && fight->gm_my && fight->MyTurn() && !fight->waiting_starting && !fight->fight_animation->IsPlaying();
}

void WaitForMyMove(HeadlessGame& game) { game.RunUntil(IsMyMove); }

/// The short way to a boss.
void SitAtTheTable(HeadlessGame& game) {
  Queue("EXHIBIT", [] { RequestOf<FightPvPRequest>()->SendBotJoin(kBoss); });
  WaitForMyMove(game);
}

/// Gold, stars, gems, wounds and a shield, cards that have moved, and one in hand that speaks.
void ShowAllMarks(HeadlessGame& game) {
  UIFight& table = *PanelOf<UIFight>();
  table.freezeFight = true;
  for (int view = 0; view < 8; ++view) {
    UIFightCard& card = *table.card_objects[view];
    FightCardData& data = *card.card_data;
    bool isWorn = view % 4 == 1;
    data.isGold = view % 3 != 1;
    data.evolution = view + 2;
    data.quality = view % 5;
    data.skill = 2 * view;
    data.health_max = 28;
    data.health = isWorn ? 4 : 28 - view;
    data.is_enabled = !isWorn;
    data.is_hidden = view == 0 || view == 7;
    data.is_shield = view == 4;
    card.Set(card.card_data);
  }
  game.Tap("UIFight/card2").Run(0.5).Tap("UIFight/card2");
  table.animation_timer->SetTimeLeft(5000, 40);
}

/// A duel of two others, played to its end or just begun.
Step WatchADuel(FightPvPRequest::RequestType type) {
  return [type](HeadlessGame& game) {
    practice::Game& world = game.Practice();
    OtherPlayer host = game.NewPlayer(), guest = game.NewPlayer();
    world.PlayerById(host.id)->name = "Isolde";
    world.PlayerById(guest.id)->name = "Brannagh";
    world.PlayerById(guest.id)->squad = 1;
    int message = host.Ask("/api/fight/addChatFight").GetInt("msgId");
    guest.Ask("/api/fight/joinChatFight", {{"msgId", std::to_string(message)}});
    if (type == FightPvPRequest::DUEL_LOG) practice::FightOf(*world.PlayerById(host.id))->PlayOut();
    Queue("EXHIBIT", [type] { RequestOf<FightPvPRequest>()->SendFightView("/api/fight/getDuelView", 1, type); });
    game.RunUntilState(GameState::FightPvP);
    game.RunUntil([] { return !PanelOf<UIFight>()->waiting_starting; });
  };
}

void SwitchToolsOn() { SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1); }

void FindAnOpponent(HeadlessGame& game) {
  game.Tap("UIFightWait_v02/locker");
  game.RunUntilState(GameState::SpellSelectionInFight, 60);
}

/// A card that can act, a strong one first.
Ref<UIFightCard> ChooseCard(const UIFight& fight) {
  Ref<UIFightCard> best;
  for (const Ref<UIFightCard>& card : fight.card_objects)
    if (card->Friendly() && !card->Dead() && card->Enabled() && !card->GetAllowedEnemyTargets(*fight.gm_my).empty() &&
        (!best || card->Attack() > best->Attack()))
      best = card;
  return best;
}

/// The spell when there is mana for it, else a card.
Ref<IFightCard> ChooseActor(const UIFight& fight) {
  const UIFightSpell& spell = *fight.spellBlock;
  if (spell.CanCast() && !spell.GetAllowedEnemyTargets(*fight.gm_my).empty()) return fight.spellBlock;
  return ChooseCard(fight);
}

/// Whom it would kill, else the weakest.
Ref<UIFightCard> ChooseTarget(const UIFight& fight) {
  Ref<UIFightCard> best;
  for (const Ref<UIFightCard>& card : fight.card_objects) {
    if (!card->CanBeTargeted() || card->Glow() || card->Friendly()) continue;
    if (card->Data()->skull_mark) return card;
    if (!best || card->Health() < best->Health()) best = card;
  }
  return best;
}

void MakeATap(HeadlessGame& game) {
  if (StateMachine::State() == GameState::SpellSelectionInFight) return void(game.Tap("UISpellSelection/choose"));
  if (!IsMyMove()) return;
  UIFight& fight = *PanelOf<UIFight>();
  Ref<IFightCard> choice = ChooseActor(fight);
  if (fight.selected_card) choice = ChooseTarget(fight);
  if (choice) game.PressAt(Window::SceneToPixel(choice->CurrentTransform().WorldPosition())).Release();
}

void PlayUntil(HeadlessGame& game, const std::function<bool()>& isReached) {
  for (double end = Clock::Real() + 300; !isReached() && Clock::Real() < end; game.Run(0.75)) MakeATap(game);
}

void PlayARound(HeadlessGame& game) {
  PlayUntil(game, [] { return IsMyMove() && PanelOf<UIFight>()->Round() > 1; });
}

/// The latest round would stand at the top, and has hardly begun.
void LeafBack() { PanelOf<UIFightLog>()->scroll_view->MoveBy({0, -2000}); }

void PlayUntilOneFallsAndTapIt(HeadlessGame& game) {
  const auto& cards = PanelOf<UIFight>()->card_objects;
  auto fallen = [&] {
    return std::ranges::find_if(cards, [](const auto& card) { return card->Friendly() && card->IsChangable(); });
  };
  PlayUntil(game, [&] { return IsMyMove() && fallen() != cards.end(); });
  if (fallen() == cards.end()) return;
  game.PressAt(Window::SceneToPixel((*fallen())->CurrentTransform().WorldPosition())).Release().Run(2);
}

void PlayUntilASpellIsRead(HeadlessGame& game) {
  PlayUntil(game, [&] { return game.IsShown("UIFight/spellIntro/scroll"); });
}

void ReturnAfterAPause() {
  UIFight& table = *PanelOf<UIFight>();
  table.RestoreFight(nullptr,
                     Loc::Get("Вы не успели сходить. Убедитесь что интернет работает быстро и ходите заранее."));
}

void PlayAWholeFight(HeadlessGame& game) {
  Queue("FILM", &FightPvPRequest::SendPVPWithBot);
  game.RunUntilState(GameState::FightPvP);
  PlayUntil(game, [] { return FightFacts::FightWasFinishedActualy; });
  game.Run(6);
}

const Room room{
    Exhibit("fight", "veteran",
            {"UIMainMenu/exploration", "UIExploration/boss12", "UIBossPreview/buttonFight", "UISpellSelection/choose",
             WaitForMyMove}),
    // While a card is in hand, what it can do lies over the player's bar.
    Exhibit("fight-marks", "veteran", {SitAtTheTable, Wait(3), Hurried(ShowAllMarks), Wait(0.3)})
        .DeadEnd()
        .Allowing("by Panels/UIFight/help_text"),
    Exhibit("fight-watched", "veteran", {WatchADuel(FightPvPRequest::DUEL_VIEW_ONLINE), Wait(3)}),
    Exhibit("fight-replayed", "admin", {SwitchToolsOn, Hurried(WatchADuel(FightPvPRequest::DUEL_LOG)), Wait(3)}),
    Exhibit("fight-rules", "veteran", {SitAtTheTable, "UIFight/button_rules"}),
    Exhibit("fight-card-numbers", "veteran", {SitAtTheTable, "UIFight/button_rules", "UIFight/to_stats"}),
    Exhibit("fight-settings", "veteran", {SitAtTheTable, "UIFight/button_settings"}),
    Exhibit("fight-log", "veteran", {kArena, FindAnOpponent, PlayARound, "UIFight/button_log", LeafBack}),
    Exhibit("fight-settings-staff", "admin",
            {SwitchToolsOn, SitAtTheTable, "UIFight/button_settings", "UIFightSettings/admin_button"}),
    Exhibit("fight-emotions", "veteran", {kArena, FindAnOpponent, "UISpellSelection/choose", "UIFight/talk_btn"})
        .Allowing("by Panels/UIFight/fight_emotions"),  // it slides over the lower row
    Exhibit("fight-spell-scroll", "veteran", {kArena, FindAnOpponent, Hurried(PlayUntilASpellIsRead), Wait(0.8)}),
    Exhibit("fight-restored", "veteran", {SitAtTheTable, Hurried(ReturnAfterAPause), Wait(2)}),
    Exhibit("fight-choosing-a-spell", "veteran", {kArena, FindAnOpponent}),
    Exhibit("fight-choosing-a-card", "crazy-arena", {kArena, FindAnOpponent, PlayUntilOneFallsAndTapIt}),
    Exhibit("fight-film", "veteran", {Film(1), PlayAWholeFight}).OnlyByName(),
};

}  // namespace
}  // namespace gallery
