#include "fight/screen/cards/AdminFightCritInfo.h"

#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"

void AdminFightCritInfo::Set(UIFightCard& card) {
  fightCard = card;
  SetActive(false);  // so that it is enabled anew, and hides outside the admin mode
  SetActive(true);
}

void AdminFightCritInfo::OnFrame() {
  Ref<UIFight> table = PanelOf<UIFight>();
  if (!fightCard || !table || !table->gm_my) return;
  const UserPvpCard* card = table->gm_my->getMyCard(fightCard->Position());
  if (!card) return;
  if (fightCard->Friendly()) critChanceLabel->SetText(std::to_string(ToInt(card->getCritStep())));
  else object().SetActive(false);
}
