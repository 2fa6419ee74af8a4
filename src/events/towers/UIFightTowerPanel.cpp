/*
 * Shows how many fallen cards each side may still replace, and explains the numbers on a tap. The
 * counts are read from FightFacts::panel_data whenever they are needed, so the panel keeps none of
 * its own.
 */
#include "events/towers/UIFightTowerPanel.h"

#include "base/Format.h"
#include "events/towers/TowerData.h"
#include "fight/screen/table/FightFacts.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr Color valueColorNormal = Color::Hex(0xfff6e0), valueColorBad = Color::Hex(0xff8a7a);

/// Over the players' bars, so that the cards beside the counter stay free.
void ExplainOwn(const std::string& text) { Bubble::Set(nullptr, text, 3, Bubble::DownRight, {0, -66}); }
std::string SummonsLeft(int count) {
  return Format(Loc::Get("Вы сможете призвать еще 0 карты взамен погибших"), count);
}

}  // namespace

void UIFightTowerPanel::OnCreated() {
  // The arguments of the event are ignored, because Set reads both counts from panel_data again.
  Hear(FightFacts::OnResurrectCards, [this](int, int) { Set(); });
  Set();
}

void UIFightTowerPanel::Set() {
  enemyResurrectLabel->SetText(std::to_string(FightFacts::panel_data.enemyResurrectCards));
  myResurrectLabel->SetText(std::to_string(FightFacts::panel_data.resurrectCards));
  // Only the player's own count depends on the league, so the enemy's keeps its colour.
  myResurrectLabel->color = TowerData::NotEnoughLeague() ? valueColorBad : valueColorNormal;
}

void UIFightTowerPanel::OnButtonMy() {
  ExplainOwn(TowerData::NotEnoughLeague() ? Loc::Get("Достигни 20 лиги на Арене, чтобы призывать карты")
                                          : SummonsLeft(FightFacts::panel_data.resurrectCards));
}

void UIFightTowerPanel::OnButtonEnemy() {
  Bubble::Set(nullptr, SummonsLeft(FightFacts::panel_data.enemyResurrectCards), 3, Bubble::UpRight, {0, 66});
}
