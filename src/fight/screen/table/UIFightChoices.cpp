/*
 * Puts the server's offers before the player during a fight: a card to replace a fallen one, or a
 * spell. An empty offer closes the matching dialog and returns to the table. Otherwise the dialog
 * is filled, given callbacks that send the pick, and shown last by a change of state. The spell
 * choice runs as a routine because it may have to wait for the entrance.
 */
#include "base/Random.h"
#include "data/Player.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/spells/UISpellSelection.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

/// What the player reads now would be covered: the server offers again with its next answer.
bool ReadsAboutCard() {
  return StateMachine::State() == GameState::CardInfoFromFight || StateMachine::State() == GameState::CardInfo;
}

/// One of the offered cards has been chosen, and the server hasn't heard of it yet.
bool IsSummonOnItsWay() { return ActionManager::IsToBeSent(FightKind::Current().traits.summonFilter); }

}  // namespace

// A card for a fallen one --------------------------------------------------------------------------------------------

void UIFight::ShowResurrectChoice(const std::vector<DataPool::Card>& cards, const JSONObject& pvp) {
  if (cards.empty()) {
    if (StateMachine::State() == GameState::CardSelectionInFight) StateMachine::SetState(GameState::FightPvP);
    return;
  }
  if (FightWasFinishedActualy) return;  // the answer was late, and the result shows
  // The first card's position stands for the whole offer; the null test below must come before
  // IsChangable.
  Ref<IFightCard> fallen = GetCard(Player::id, cards.front()->position);
  if (ReadsAboutCard() || IsSummonOnItsWay() || !fallen || !fallen->IsChangable()) return;

  Ref<UICardSelectionCommon> dialog = PanelOf<UICardSelectionCommon>();
  std::vector<DataPool::CardDataShort> offered;
  for (const DataPool::Card& card : cards) offered.push_back(*card);
  // Runs after this function has returned, so it holds its own reference to the dialog.
  dialog->Set(std::move(offered), [dialog](const DataPool::CardDataShort& card) {
    FightKind::Current().Summon(card.id);
    dialog->PrepareToWaiting(card.id);
  });
  dialog->SetLabel(Loc::Get("Выберите карту вместо погибшей"));
  // The clock takes the times of this answer first, so that the seconds left are read from them.
  SincTime(pvp.GetLong("currentTime"), pvp.GetLong("timeMove"), pvp.GetLong("enemyMove"));
  dialog->SetBottomLabelAsTimer(animation_timer->TimeLeftInt());
  StateMachine::SetState(GameState::CardSelectionInFight);
}

// A spell for the fight ----------------------------------------------------------------------------------------------

void UIFight::ShowSpellSelector(std::vector<UserPvpSpell> spells) {
  if (!object().IsActiveInScene()) return;
  // A newer offer replaces one that still waits for the entrance, so two routines never compete
  // for the dialog.
  choosingSpell.Stop();
  choosingSpell = ProcessShowSpellSelector(std::move(spells));
}

// The list is taken by value because the routine outlives its caller while it waits. The state is
// examined only after the wait, since the screen may have changed meanwhile.
Routine UIFight::ProcessShowSpellSelector(std::vector<UserPvpSpell> spells) {
  while (waiting_starting) co_await NextFrame();
  if (spells.empty()) {
    if (StateMachine::State() == GameState::SpellSelectionInFight) StateMachine::SetState(GameState::FightPvP);
    co_return;
  }
  if (ReadsAboutCard()) co_return;

  auto choose = [](const UserPvpSpell& spell) {
    Queue("SELECT_SPELL", &FightPvPRequest_MyTurn::SendSelectSpell, spell.getCardId());
    PanelOf<UISpellSelection>()->PrepareToWaiting(spell.getCardId());
  };
  // Finds the table when it is called instead of capturing this one.
  auto late = [](const std::vector<UserPvpSpell>& offered) { PanelOf<UIFight>()->SetRandomSpell(offered); };
  PanelOf<UISpellSelection>()->Set(spells, choose, late, gm_my->getTimeToSpell(), !panel_data.isBoss);
  StateMachine::SetState(GameState::SpellSelectionInFight);
}

void UIFight::SetRandomSpell(const std::vector<UserPvpSpell>& spells) {
  if (spells.empty()) return;
  // The draw needs at least one spell; with three offered, the index has to be 0, 1 or 2.
  int id = spells[Random::Below(static_cast<int>(spells.size()))].getCardId();
  Queue("SELECT_SPELL_RANDOM", &FightPvPRequest_MyTurn::SendSelectSpell, id);
}
