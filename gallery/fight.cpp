/*
 * Builds the Room for the fight: its table, log, settings and the choices before and during it.
 * Some exhibits only open a window over a boss fight, others need a situation that must first be
 * played. For these PlayUntil repeats MakeATap, which makes one tap at a time for the player,
 * until a condition holds. The small Choose functions decide what that tap hits. Other steps
 * prepare the server, such as a duel between two strangers, or write made-up values straight into
 * the cards.
 */
#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "fight/screen/panels/UIFightSettings.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/table/UIFight.h"
#include "gallery/Ways.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/fight/Fights.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

constexpr const char* kArena = "UIMainMenu/arena_btn";

/// Gold, stars, gems, wounds and a shield, cards that have moved, and one in hand that speaks.
void ShowAllMarks(HeadlessGame& game) {
  UIFight& table = *PanelOf<UIFight>();
  // Set before the cards are touched, since the values below are invented and must stay as they
  // are for the picture.
  table.freezeFight = true;
  // Needs eight cards on the table. The remainders spread the marks: view 5 is gold and worn, with
  // evolution 7, quality 0, skill 10 and 4 of 28 health.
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
    // Hands the changed data back to the card, so that its widget is filled from them.
    card.Set(card.card_data);
  }
  game.Tap("UIFight/card2").Run(0.5).Tap("UIFight/card2");
  table.animation_timer->SetTimeLeft(5000, 40);
}

/// A duel of two others, played to its end or just begun.
Steps WatchADuel(bool isOver) {
  // Runs before the chat is opened, so the duel is there to be watched. The host's answer gives
  // the message id with which the guest joins, and only then is there a fight to play out.
  auto duel = [isOver](HeadlessGame& game) {
    practice::Game& world = game.Practice();
    OtherPlayer host = game.NewPlayer(), guest = game.NewPlayer();
    world.PlayerById(host.id)->name = "Isolde";
    world.PlayerById(guest.id)->name = "Brannagh";
    world.PlayerById(guest.id)->squad = 1;
    int message = host.Ask("/api/fight/addChatFight").GetInt("msgId");
    guest.Ask("/api/fight/joinChatFight", {{"msgId", std::to_string(message)}});
    if (isOver) practice::FightOf(*world.PlayerById(host.id))->PlayOut();
  };
  auto watch = [](HeadlessGame& game) {
    game.Tap("UIChatV2/watch");
    game.RunUntilState(GameState::FightPvP);
    // Reaching the state is not enough: the table may still be waiting for its start.
    game.RunUntil([] { return !PanelOf<UIFight>()->waiting_starting; });
  };
  return {duel, "UIMainMenu/communication", "UICommunicationPanel/chat", Hurried(watch), Wait(3)};
}

// Stands first in its lists, before a fight is entered.
void SwitchToolsOn() { SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1); }

// Ends at the choice of a spell, not in the fight. Steps after it must make that choice, by a tap
// or through MakeATap.
void FindAnOpponent(HeadlessGame& game) {
  game.Tap("UIFightWait_v02/locker");
  game.RunUntilState(GameState::SpellSelectionInFight, 60);
}

/// A card that can act, a strong one first.
Ref<UIFightCard> ChooseCard(const UIFight& fight) {
  Ref<UIFightCard> best;
  // Only a higher attack replaces the choice, so of equals the first stays. The result is null
  // when no card of the player's has a target.
  for (const Ref<UIFightCard>& card : fight.card_objects)
    if (card->Friendly() && !card->Dead() && card->Enabled() && !card->GetAllowedEnemyTargets(*fight.gm_my).empty() &&
        (!best || card->Attack() > best->Attack()))
      best = card;
  return best;
}

/// The spell when there is mana for it, else a card.
Ref<IFightCard> ChooseActor(const UIFight& fight) {
  const UIFightSpell& spell = *fight.spellBlock;
  // Mana alone is not enough, the spell also needs a target. Otherwise a card is tried, and the
  // result may be null.
  if (spell.CanCast() && !spell.GetAllowedEnemyTargets(*fight.gm_my).empty()) return fight.spellBlock;
  return ChooseCard(fight);
}

/// Whom it would kill, else the weakest.
Ref<UIFightCard> ChooseTarget(const UIFight& fight) {
  Ref<UIFightCard> best;
  for (const Ref<UIFightCard>& card : fight.card_objects) {
    if (!card->CanBeTargeted() || card->Glow() || card->Friendly()) continue;
    // A marked card ends the search at once, even if a weaker one has been found before.
    if (card->Data()->skull_mark) return card;
    if (!best || card->Health() < best->Health()) best = card;
  }
  return best;
}

// One tap for each call, so an attack takes two: the first picks the actor, the second the target.
// It does nothing while the opponent moves or when there is nothing to choose.
void MakeATap(HeadlessGame& game) {
  if (StateMachine::State() == GameState::SpellSelectionInFight) return void(game.Tap("UISpellSelection/choose"));
  if (!IsMyMove()) return;
  UIFight& fight = *PanelOf<UIFight>();
  Ref<IFightCard> choice = ChooseActor(fight);
  // With a card in hand the target replaces the actor, also when it is null. Then no tap is made.
  if (fight.selected_card) choice = ChooseTarget(fight);
  if (choice) game.PressAt(Window::SceneToPixel(choice->CurrentTransform().WorldPosition())).Release();
}

void PlayUntil(HeadlessGame& game, const std::function<bool()>& isReached) {
  // Checks before each tap, so nothing is touched once the condition holds. After 300 on the clock
  // it returns without a sign, and a caller that relies on the condition has to test it again.
  for (double end = Clock::Real() + 300; !isReached() && Clock::Real() < end; game.Run(0.75)) MakeATap(game);
}

/// The first line of the log that says how its number came about.
Ref<UIFightLog_EntrySegment> LineWithASum() {
  // Searches the log while its window is still closed, as PlayUntilASum runs before the log is
  // opened.
  for (const auto& line : PanelOf<UIFightLog>()->table_root->GetAllBelow<UIFightLog_EntrySegment>(true))
    if (!line->action_sum->Text().empty()) return line;
  return nullptr;
}

void PlayUntilASum(HeadlessGame& game) {
  PlayUntil(game, [] { return IsMyMove() && LineWithASum(); });
}

// Comes after PlayUntilASum and the tap on the log, and expects that there is a line with a sum.
void ScrollToTheSum(HeadlessGame& game) {
  Ref<UIFightLog_EntrySegment> line = LineWithASum();
  PanelOf<UIFightLog>()->scroll_view->CentreOn(*line->object().widget());
  game.Run(2);
}

void PlayUntilOneFallsAndTapIt(HeadlessGame& game) {
  const auto& cards = PanelOf<UIFight>()->card_objects;
  // Searches afresh at each call, because cards fall while the fight is played.
  auto fallen = [&] {
    return std::ranges::find_if(cards, [](const auto& card) { return card->Friendly() && card->IsChangable(); });
  };
  PlayUntil(game, [&] { return IsMyMove() && fallen() != cards.end(); });
  // The play may have ended by time with no card fallen.
  if (fallen() == cards.end()) return;
  game.PressAt(Window::SceneToPixel((*fallen())->CurrentTransform().WorldPosition())).Release().Run(2);
}

void PlayUntilASpellIsRead(HeadlessGame& game) {
  PlayUntil(game, [&] { return game.IsShown("UIFight/spellIntro/scroll"); });
}

/// The move comes when the server has just passed for the player.
void MoveTooLate(HeadlessGame& game) {
  PlayUntil(game, IsMyMove);
  // Stops between the two taps of an attack: the card is in hand, the target not yet chosen.
  PlayUntil(game, [] { return PanelOf<UIFight>()->selected_card != nullptr; });
  practice::Referee& fight = *practice::FightOf(game.Me());
  // The server makes the player's move for the step the client still shows. The tap after it then
  // sends a move for a step that is over.
  fight.MoveFor(fight.SideOf(game.Me()), PanelOf<UIFight>()->CountStep(), false);
  MakeATap(game);
  game.RunUntilShown("UIFight/error_text");
}

void PlayAWholeFight(HeadlessGame& game) {
  Queue("FILM", &FightPvPRequest::SendPVPWithBot);
  game.RunUntilState(GameState::FightPvP);
  // The end of the fight stops the tapping, and the further run takes in what follows it.
  PlayUntil(game, [] { return FightFacts::FightWasFinishedActualy; });
  game.Run(6);
}

// FindAnOpponent follows kArena in each list that uses it. fight-watched and fight-replayed share
// WatchADuel and differ in whether the duel has been played out.
const Room room{
    Exhibit("fight", "veteran", ToBossFight()),
    // While a card is in hand, what it can do lies over the player's bar.
    Exhibit("fight-marks", "veteran", ToBossFight() + Steps{Wait(3), Hurried(ShowAllMarks), Wait(0.3)})
        .DeadEnd()
        .Allowing("by Panels/UIFight/help_text"),
    Exhibit("fight-out-of-reach", "veteran",
            ToBossFight() + Steps{Wait(2), "UIFight/card3", Hurried("UIFight/card6"), Wait(0.4)})
        .Allowing("by Panels/UIFight/help_text"),
    Exhibit("fight-watched", "veteran", WatchADuel(false)),
    Exhibit("fight-replayed", "admin", Steps{SwitchToolsOn} + WatchADuel(true)),
    Exhibit("fight-rules", "veteran", ToBossFight() + Steps{"UIFight/button_rules"}),
    Exhibit("fight-card-numbers", "veteran", ToBossFight() + Steps{"UIFight/button_rules", "UIFight/to_stats"}),
    Exhibit("fight-settings", "veteran", ToBossFight() + Steps{"UIFight/button_settings"}),
    Exhibit("fight-log", "veteran", {kArena, FindAnOpponent, PlayUntilASum, "UIFight/button_log", ScrollToTheSum}),
    Exhibit("fight-settings-staff", "admin",
            Steps{SwitchToolsOn} + ToBossFight() + Steps{"UIFight/button_settings", "UIFightSettings/admin_button"}),
    Exhibit("fight-emotions", "veteran", {kArena, FindAnOpponent, "UISpellSelection/choose", "UIFight/talk_btn"})
        .Allowing("by Panels/UIFight/fight_emotions"),  // it slides over the lower row
    Exhibit("fight-spell-scroll", "veteran", {kArena, FindAnOpponent, Hurried(PlayUntilASpellIsRead), Wait(0.8)}),
    Exhibit("fight-restored", "veteran", {kArena, FindAnOpponent, Hurried(MoveTooLate), Wait(1)}),
    Exhibit("fight-choosing-a-spell", "veteran", {kArena, FindAnOpponent}),
    Exhibit("fight-choosing-a-first-spell", "crazy-arena", {kArena, FindAnOpponent}),
    Exhibit("fight-choosing-a-card", "crazy-arena", {kArena, FindAnOpponent, PlayUntilOneFallsAndTapIt}),
    Exhibit("fight-film", "veteran", {Film(1), PlayAWholeFight}).OnlyByName(),
};

}  // namespace
}  // namespace gallery
