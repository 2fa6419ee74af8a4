#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "fight/engine/GameManager.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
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
    Exhibit("fight-rules", "veteran", {SitAtTheTable, [] { PanelOf<UIFight>()->fightTutorials->OpenRules(); }}),
    Exhibit("fight-settings", "veteran", {SitAtTheTable, "UIFight/button_settings"}),
    Exhibit("fight-log", "veteran", {SitAtTheTable, ShowLog}),
    Exhibit("fight-choosing-a-spell", "veteran", {SitAtTheTable, OfferSpells}),
    Exhibit("fight-choosing-a-card", "veteran", {SitAtTheTable, OfferCards, Wait(1.5)}),
    Exhibit("fight-film", "veteran", {Film(1), PlayAWholeFight}).OnlyByName(),
};

}  // namespace
}  // namespace gallery
