#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "fight/engine/GameManager.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
#include "fight/screen/panels/UIFightResurrectCards.h"
#include "fight/screen/panels/UIFightSettings.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/spells/UISpellSelection.h"
#include "fight/screen/table/UIFight.h"
#include "gallery/Exhibit.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace gallery {
namespace {

constexpr int kBoss = 6;

bool IsMyMove() {
  Ref<UIFight> fight = ShownPanelOf<UIFight>();
  return fight && fight->gm_my && fight->MyTurn() && !fight->waiting_starting && !fight->fight_animation->IsPlaying();
}

void SitAtTheTable(HeadlessGame& game) {
  Queue("EXHIBIT", [] { RequestOf<FightPvPRequest>()->SendBotJoin(kBoss); });
  game.RunUntil(IsMyMove);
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

void WatchARecording() {
  UIFight& table = *PanelOf<UIFight>();
  FightFacts::fightView.isPlayback = true;
  table.autofightButton->SetActive(false);
  table.fightPlayback->Set();
  table.fightPlayback->SetObservers(3);
  table.fight_emotions->SetEnemyBubble(2);
}

void ShowGivenCards() {
  UIFightResurrectCards::Show(
      {{{14, 0, 3}, "Idony"}, {{48, 0, 4}, "Rowan"}, {{22, 0, 2, true}, "Ragnara"}, {{5, 0, 6}, "Idony"}});
}

void OfferSpells() {
  UISpellSelection::Spells spells;
  for (int id : {3, 9, 12})
    if (auto spell = CardDataCollection::GetSpellCardObject(JSONObject().Add("id", id).Add("cardId", id), Player::id))
      spells.push_back(*spell), spells.back().setMana(4), spells.back().setAttack(6), spells.back().setPower(6);
  PanelOf<UISpellSelection>()->Set(spells, nullptr, nullptr, 29'000, true);
  ShowPanel<UISpellSelection>();
}

void OfferCards() {
  Ref<UICardSelectionCommon> dialog = PanelOf<UICardSelectionCommon>();
  dialog->Set({{14, 0, 3}, {48, 0, 4}, {22, 0, 2, true}}, nullptr);
  dialog->SetLabel(Loc::Get("Выберите карту вместо погибшей"));
  dialog->SetBottomLabelAsTimer(24'000);
  ShowPanel<UICardSelectionCommon>();
}

void ShowLog() {
  Ref<UIFightLog> log = PanelOf<UIFightLog>();
  log->Clear();
  FightFacts::MoveData move;
  for (int i = 0; i < 9; ++i) {
    move.user_id = i % 2 ? 1 : Player::id;
    move.round = 1 + i / 4;
    move.act = i == 5 ? GameManager::MOVE_CAST : GameManager::MOVE_ACTION_ATTACK;
    move.from = 3 + i * 7;
    move.targets.assign(1 + i % 3, 10 + i * 5);
    log->AddEntry(move, 4 + i);
  }
  ShowPanel<UIFightLog>();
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

void PlayAWholeFight(HeadlessGame& game) {
  Queue("FILM", &FightPvPRequest::SendPVPWithBot);
  game.RunUntilState(GameState::FightPvP);
  for (double end = Clock::Real() + 300; !FightFacts::FightWasFinishedActualy && Clock::Real() < end;) {
    game.Run(0.75);
    MakeATap(game);
  }
  game.Run(6);
}

const Room room{
    Exhibit("fight", "veteran", {SitAtTheTable}),
    // While a card is in hand, what it can do lies over the player's bar.
    Exhibit("fight-marks", "veteran", {SitAtTheTable, Wait(3), Hurried(ShowAllMarks), Wait(0.3)})
        .Allowing("by Panels/UIFight/help_text"),
    Exhibit("fight-watched", "veteran", {SitAtTheTable, Wait(3), WatchARecording}),
    Exhibit("fight-given-cards", "veteran", {SitAtTheTable, ShowGivenCards}),
    Exhibit("fight-rules", "veteran", {SitAtTheTable, [] { PanelOf<UIFight>()->fightTutorials->OpenRules(); }}),
    Exhibit("fight-settings", "veteran", {SitAtTheTable, "UIFight/button_settings"}),
    Exhibit("fight-log", "veteran", {SitAtTheTable, ShowLog}),
    Exhibit("fight-choosing-a-spell", "veteran", {SitAtTheTable, OfferSpells}),
    Exhibit("fight-choosing-a-card", "veteran", {SitAtTheTable, OfferCards, Wait(1.5)}),
    Exhibit("fight-film", "veteran", {Film(1), PlayAWholeFight}).OnlyByName(),
};

}  // namespace
}  // namespace gallery
