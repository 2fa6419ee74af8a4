#include "events/towers/UIFightTowerPanel.h"

#include "base/Format.h"
#include "events/towers/TowerData.h"
#include "fight/screen/table/FightFacts.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr Color valueColorNormal = Color::Hex(0xfff6e0), valueColorBad = Color::Hex(0xff8a7a);

void ExplainSummons(int count) {
  Bubble::Set(nullptr, Format(Loc::Get("Вы сможете призвать еще 0 карты взамен погибших"), count), 3, Bubble::UpRight);
}

}  // namespace

void UIFightTowerPanel::OnCreated() {
  summons = FightFacts::OnResurrectCards.Subscribe([this](int, int) { Set(); });
  Set();
}

void UIFightTowerPanel::Set() {
  enemyResurrectLabel->SetText(std::to_string(FightFacts::panel_data.enemyResurrectCards));
  myResurrectLabel->SetText(std::to_string(FightFacts::panel_data.resurrectCards));
  myResurrectLabel->color = TowerData::NotEnoughLeague() ? valueColorBad : valueColorNormal;
}

void UIFightTowerPanel::OnButtonMy() {
  if (!TowerData::NotEnoughLeague()) return ExplainSummons(FightFacts::panel_data.resurrectCards);
  Bubble::Set(nullptr, Loc::Get("Достигни 20 лиги на Арене, чтобы призывать карты"), 3, Bubble::UpRight);
}

void UIFightTowerPanel::OnButtonEnemy() { ExplainSummons(FightFacts::panel_data.enemyResurrectCards); }
