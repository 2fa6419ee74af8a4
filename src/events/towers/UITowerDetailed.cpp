/*
 * Shows one tower with its floors and footer, and asks the server to open the tower or a stage.
 * UITowerDetailed::Set keeps the tower, works out the footer and then fills a row for each stage,
 * which shares the same tower pointer. The footer's priceString matters beyond its label: CanOpen
 * tests whether it is empty, and the button and the taps on a closed tower's floors go by that.
 * Refresh looks the tower up again in UITowersMain::panelData.
 */
#include "events/towers/UITowerDetailed.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "events/towers/UITowersMain.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/effects/ColorsCollection.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/widgets/CardArtHelper.h"

namespace {

constexpr Color tableValueColor = Color::Hex(0xfff6e0), tableValueColor2 = Color::Hex(0xff8a7a);
constexpr Color numberColorGreen = Color::Hex(0xffffff), numberColorNormal = Color::Hex(0xb9c3ea);

Color WallColorOf(const TowerData& tower) {
  return Color::Hex(tower.IsHardTower() ? 0xe0786a : tower.towerId == 2 ? 0xb08cf0 : 0x9db4d8);
}

}  // namespace

// A floor ------------------------------------------------------------------------------------------------------------

void UITowerStage::Set(TowerPtr ownTower, const TowerData::Stage& data) {
  tower = std::move(ownTower);
  m_data = data;
  stageLabel->SetText(FormatStringTool::ToStringWithSpaces(data.StageId));
  ShowBoss();
  ShowReward();
  // Only the top floor of the hard tower has this part, and with it a taller row.
  WithLevelForCard(tower->IsHardTower() && data.StageId == tower->StageMax());

  // The two exclude each other, so exactly one of completeLabel, swords and locker is shown.
  // IsActual needs an opened tower; in a closed one the floors not yet passed all show the locker.
  const bool isActual = tower->IsActual(data), isPassed = tower->IsPassed(data);
  glow->SetActive(isActual);
  numberFrameGreen->SetActive(isActual);
  numberFrameNormal->SetActive(!isActual);
  stageLabel->color = isActual ? numberColorGreen : numberColorNormal;
  completeLabel->SetActive(isPassed);
  swords->SetActive(!isPassed && isActual);
  locker->SetActive(!isPassed && !isActual);
  resourcesObject->SetActive(!isPassed);
}

/// All bosses look to the right.
void UITowerStage::ShowBoss() {
  const CardArtHelper::CardArtSettings face = CardArtHelper::GetSettings(m_data.BossId);
  const bool isFlipped = face.faceDirrection != Vec2{1, 0};
  enemyArt->SetArt(ArtCollection::GetBigSprite(m_data.BossId));
  enemyArt->mirror = isFlipped ? Mirror::Horizontal : Mirror::None;
  // A mirrored picture has its face on the other side, so the x offset changes sign with it: 12
  // becomes -12.
  enemyArt->object().position = {isFlipped ? -face.faceOffset.x : face.faceOffset.x, face.faceOffset.y};
}

void UITowerStage::ShowReward() {
  const RewardCommon& reward = m_data.reward;
  for (const auto& [label, amount] : {std::pair(silverLabel, reward.silver),
                                      {goldLabel, reward.gold},
                                      {userExpLabel, reward.userExp},
                                      {cardExpLabel, reward.exp}}) {
    label->SetText(FormatStringTool::ToStringWithSpaces(amount));
    // A kind of reward with the amount 0 is hidden.
    label->SetActive(amount != 0);
  }
  rewardedMark->SetActive(m_data.Rewarded);
}

void UITowerStage::WithLevelForCard(bool hasIt) {
  background->SetHeight(hasIt ? 150 : 120);
  levelForCardObject->SetActive(hasIt);
}

void UITowerStage::OnClick() {
  if (!tower->opened) {
    // On a closed tower the tap explains what is still to be done, through OnOpenTower. When
    // nothing is left it does nothing, so a tap on a floor never opens the tower; that is left to
    // the button.
    if (Ref<UITowerDetailed> screen = PanelOf<UITowerDetailed>(); !screen->CanOpen()) screen->OnOpenTower();
    return;
  }
  if (!tower->IsActual(m_data) && !tower->IsPassed(m_data))
    return Bubble::Set(locker, Loc::Get("Закрыто"), 3, Bubble::UpLeft);
  UITowersMain::lastSelectedBossId = m_data.BossId;
  Queue("OPEN_TOWER_STAGE_REQUEST", &FightPvPRequest::SendOpenTowerStage, tower->towerId, m_data.StageId);
}

void UITowerStage::OnClickBoss() {
  Bubble::Set(nullptr, CardDataCollection::GetCard(m_data.BossId, 0, 1, 0, 0).name, 3, Bubble::UpRight);
}

// The tower ----------------------------------------------------------------------------------------------------------

void UITowerDetailed::Set(TowerPtr data) {
  using FormatStringTool::ToStringWithSpaces;
  m_data = std::move(data);
  const TowerData& tower = *m_data;
  timeLeftValue->SetText(StringTools::SecondsToLongCooldown(static_cast<double>(tower.SecondsLeft())));
  stagesValue->SetText(
      Format(Loc::Get("0 из 1"), ToStringWithSpaces(tower.currentStage), ToStringWithSpaces(tower.StageMax())));
  attemptsValue->SetText(ToStringWithSpaces(tower.currentCountAppeal));
  attemptsValue->color = TowerData::NotEnoughLeague() ? tableValueColor2 : tableValueColor;
  difficultSprite->SetArt(Format("TowerDifficult/skull_difficult{0}", tower.Difficult()));
  title->SetText(tower.TowerName());
  wall->color = WallColorOf(tower);
  // Only towers 2 and 3 have a portrait of their own; any other id takes that of tower 1.
  portrait->SetArt(Format("events/tower{0}", tower.IsHardTower() || tower.towerId == 2 ? tower.towerId : 1));
  SetFooter();
  SetStages();
}

void UITowerDetailed::SetFooter() {
  const TowerData& tower = *m_data;
  // Has to be set first, since CanOpen tests this string and the price label, the button and its
  // glow go by CanOpen.
  priceString = tower.GetPriceText();
  priceLabel->SetActive(!CanOpen());
  if (!CanOpen()) priceLabel->SetText(Format(Loc::Get("Выполните 0"), priceString));
  towerCompleteLabel->SetActive(tower.finished);
  towerOpenedLabel->SetActive(!tower.finished && tower.opened);
  button->SetActive(!tower.finished && !tower.opened);

  if (tower.finished) {
    std::string text = Loc::Get("Башня пройдена!");
    // The time of a finished tower counts down to its reopening; for the hard tower no such moment
    // is named.
    if (!tower.IsHardTower())
      text += "\n" + Format(Loc::Get("Башня откроется снова через: 0"),
                            StringTools::SecondsToLongCooldown(static_cast<double>(tower.SecondsLeft())));
    towerCompleteLabel->SetText(text);
  } else if (tower.opened) {
    towerOpenedLabel->SetText(Format(Loc::Get("У вас осталось 0 чтобы пройти башню"),
                                     StringTools::SecondsToLongCooldownFullWords(tower.SecondsLeft(), 2)));
  } else {
    MaterialsCollection::SetGrayScale({button}, !CanOpen());
    button->object().position.y = CanOpen() ? 0 : -34;  // below the price, when there is one
    buttonGlow->SetActive(CanOpen());
    buttonLabel->color = CanOpen() ? ColorsCollection::ColorBtnGreen : ColorsCollection::ColorBtnGray;
  }
}

/// A row hangs down from its place, so each stands its own height above the one below.
void UITowerDetailed::SetStages() {
  constexpr float kGap = 15;
  std::optional<float> below;
  stages.Show(m_data->stages, [&](UITowerStage& row, const TowerData::Stage& stage) {
    // Set comes before the height is read, because WithLevelForCard changes it.
    row.Set(m_data, stage);
    // The first row lies at 0. With heights of 120 the next ones lie at 135 and 270, and a fourth
    // of 150, as on top of the hard tower, at 270 + 150 + 15 = 435. This needs the stages listed
    // from the bottom up.
    below = below ? *below + static_cast<float>(row.background->Height()) + kGap : 0;
    row.object().position = {0, *below};
  });
  // One gap above the place of the top row, or at 15 when there are no stages.
  summit->object().position = {0, below.value_or(0) + kGap};
}

bool UITowerDetailed::Refresh() {
  // Before the first Set, or when the id is no longer listed, the screen stays as it is and the
  // result is false.
  TowerPtr fresh = m_data ? UITowersMain::panelData.GetTower(m_data->towerId) : nullptr;
  if (fresh) Set(fresh);
  return fresh != nullptr;
}

// Refresh runs first, so the rows are filled before the state changes, and its result picks that
// state.
void UITowerDetailed::ResetTower() { StateMachine::SetState(Refresh() ? GameState::TowerDetailed : GameState::Towers); }

void UITowerDetailed::OnOpenTower() {
  if (!CanOpen()) return Bubble::Set(button, Format(Loc::Get("Нужно выполнить 0"), priceString), 3, Bubble::UpLeft);
  // CanOpen is also true before the first Set, as priceString starts empty, so m_data needs its
  // own test.
  if (m_data) Queue("TOWERS_REQUEST", &TowersRequest::SendOpenTower, m_data->towerId);
}

void UITowerDetailed::OnAppealsValue() {
  if (TowerData::NotEnoughLeague())
    Bubble::Set(attemptsValue, Loc::Get("Достигни 20 лиги на Арене, чтобы призывать карты"), 3, Bubble::UpLeft);
}

void UITowerDetailed::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::Towers);
}

// Returns to the last state in the history, not to a fixed screen.
void UITowerStageDetailed::OnClose() { StateMachine::SetState(StateHistory::GetLastState()); }
