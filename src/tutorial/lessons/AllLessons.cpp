/*
 * Builds the lessons, one object of each class, and passes the controller to each. Lessons such as
 * TutorArena and TutorBuyGold subscribe to their events in the constructor, so building them is
 * enough to make them listen; none is run here.
 */
#include "tutorial/lessons/AllLessons.h"

#include "tutorial/lessons/TutorArena.h"
#include "tutorial/lessons/TutorBuyDaily.h"
#include "tutorial/lessons/TutorBuyGold.h"
#include "tutorial/lessons/TutorBuyPremium.h"
#include "tutorial/lessons/TutorCardExpBuy.h"
#include "tutorial/lessons/TutorChangeCard.h"
#include "tutorial/lessons/TutorEvolutionAndCrit.h"
#include "tutorial/lessons/TutorFirstFight.h"
#include "tutorial/lessons/TutorMainMenu.h"
#include "tutorial/lessons/TutorQualityAndSpells.h"
#include "tutorial/lessons/TutorQuest.h"
#include "tutorial/lessons/TutorRaid.h"
#include "tutorial/lessons/TutorSecondSquad.h"
#include "tutorial/lessons/TutorShop.h"
#include "tutorial/lessons/TutorUpgradeCard.h"
#include "tutorial/lessons/TutorUpgradeCard2.h"

// The vector owns the lessons and keeps the order of the calls below, so moving a line changes
// that lesson's place in the result.
std::vector<std::unique_ptr<TutorialBase>> MakeAllLessons(UITutorial& main) {
  std::vector<std::unique_ptr<TutorialBase>> all;
  all.emplace_back(new TutorFirstFight(main));
  all.emplace_back(new TutorUpgradeCard(main));
  all.emplace_back(new TutorUpgradeCard2(main));
  all.emplace_back(new TutorChangeCard(main));
  all.emplace_back(new TutorShop(main));
  all.emplace_back(new TutorBuyGold(main));
  all.emplace_back(new TutorBuyPremium(main));
  all.emplace_back(new TutorCardExpBuy(main));
  all.emplace_back(new TutorBuyDaily(main));
  all.emplace_back(new TutorQualityAndSpells(main));
  all.emplace_back(new TutorRaid(main));
  all.emplace_back(new TutorMainMenu(main));
  all.emplace_back(new TutorSecondSquad(main));
  all.emplace_back(new TutorArena(main));
  all.emplace_back(new TutorQuest(main));
  all.emplace_back(new TutorEvolutionAndCrit(main));
  return all;
}
