/*
 * Compares the attack and health on the table with those of the rules, for both decks, and logs
 * the differences.
 */
#include "fight/screen/cards/CardController.h"

#include "fight/screen/table/UIFight.h"
#include "shell/Log.h"

bool CardController::CheckField(const UIFight& fight_panel, const GameManager& gm_my) {
  bool agrees = true;
  for (const Deck* deck : {&gm_my.getMyDeck(), &gm_my.getEnemyDeck()})
    for (const UserPvpCard* card : deck->Places()) {
      if (!card) continue;
      Ref<IFightCard> view = fight_panel.GetCard(card->getUserId(), card->getPosition());
      // A card without a view counts as agreeing. The loop goes on after a difference, so one pass
      // logs them all.
      if (view && !CheckCard(*view, *card)) agrees = false;
    }
  return agrees;
}

bool CardController::CheckCard(const IFightCard& card_obj, const UserPvpCard& card_pvp) {
  // ToInt matches FightCardData::Set, so both sides compare whole numbers.
  int attack = ToInt(card_pvp.getAttack()), health = card_pvp.getCurrentHealth();
  if (attack != card_obj.Attack())
    Log::WriteToScreen("Attack name = {2}, pvp = {0}, obj={1}", attack, card_obj.Attack(), card_obj.Name());
  if (health != card_obj.Health())
    Log::WriteToScreen("Health name = {2}, pvp = {0}, obj={1}", health, card_obj.Health(), card_obj.Name());
  return attack == card_obj.Attack() && health == card_obj.Health();
}
