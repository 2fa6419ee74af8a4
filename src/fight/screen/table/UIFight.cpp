/*
 * Runs the table of a fight: it fills the card and spell slots from the rules' state and carries
 * the server's answers into `running`, which others read through `FightFacts`. `InitFight` begins
 * each fight in a strict order: clear what the last one left, take the new state, draw the field,
 * then play the entrance. `gm_my` and `gm_enemy` are set together in `TakeFight`; methods that may
 * be called earlier check one of them and return. Slots are counted as views: 0 to 3 for the lower
 * side, 4 to 7 for the upper.
 */
#include "fight/screen/table/UIFight.h"

#include <algorithm>
#include <cmath>

#include "data/CardDataCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "fight/animation/card/CardMotions.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/lobby/splash/FightPvPEnter_v02.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/cards/CardController.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "shell/AdminMode.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/layout/ScreenResizer.h"

// Indexed by view, like `card_objects`; the table below gives for the same index the place where
// that card's fall starts.
const std::array<Vec2, 8> UIFight::card_positions{
    {{-120, -400}, {130, -400}, {-120, -175}, {130, -175}, {-120, 179}, {130, 179}, {-120, 405}, {130, 405}}};
const std::array<Vec2, 8> UIFight::fall_card_positions{
    {{-450, -900}, {450, -900}, {-450, -295}, {460, -295}, {-450, 299}, {460, 299}, {-450, 905}, {460, 905}}};

void UIFight::OnCreated() {
  InitCards();
  // Also out of sight: between two fights its bars are away.
  Hear(ScreenResizer::OnScreenResize, [this] { WithBars([](TweenPosition&) {}); });
}

void UIFight::OnEnabled() {
  tempLogoutButton->SetActive(Player::TempUser().has_value());
  Log::Write("UIFight is shown, fight_type = {0}", fight_status.fight_type);
  HearWhileShown(fight_animation->OnFinishAnimation, [this] { Fight_animation_OnFinishAnimation(); });
}

void UIFight::OnDisabled() {
  // Overwritten in place, so the references in `FightFacts` stay valid and now tell of no fight:
  // type -1, step -1, nobody's names.
  running = {};
  Log::Write("UIFight is hidden");
  EndInterruptions();
}

// A fight begins -----------------------------------------------------------------------------------------------------

void UIFight::InitFight(std::shared_ptr<Fight> fight, bool preview) {
  EndInterruptions();
  isEndTold = false;
  sentStep = -1;
  is_preview = preview;
  ResetHardTimeOut();
  NoteAnswer(true);
  AnimationFightTimer::is_boom_animation = false;
  fight_log = PanelOf<UIFightLog>();
  previewButtons->SetActive(preview);
  adminTools->SetActive(IsAdminMode() && fightView.isNormalView());

  autofightManager.Reset();
  fight_animation->Stop();
  fight_emotions->Reset();
  victory_screen->Hide();
  victory_screen->maxLeagueBefore = ::PanelData::current.maxLeague;
  ResetHeaderFooter();
  // The table is shared by all kinds, so each one clears it, not just the present one.
  // `PrepareTable` has to follow, or its work could be cleared away again.
  for (FightKind* kind : FightKind::All()) kind->ClearTable(*this);
  FightKind::Current().PrepareTable(*this);
  fightPlayback->Set();
  SetBackground(GetCurrentBackground(&current_enemy_data));
  InitCards();

  // Everything from here on reads the managers that this sets; `ShowWholeField` uses both without
  // a check.
  TakeFight(fight);
  ShowWholeField();
  SetRoundLabel(Round());
  Log::Write("Init count_step = {0}, time_left = {1}", CountStep(), animation_timer->TimeLeft());
  BeginEntrance();

  // At step 0 and in a recording the plate names the side that starts. A fight restored in its
  // middle, say at step 5, names the side that is on turn now.
  text_center_animator->SetRoundText(Round(), CountStep() == 0 || fightView.isPlayback ? MyTurnFirst() : MyTurn());
  fight_header->Set(current_enemy_data);
  fight_footer->Set();
  fight_header->turn1_icon->SetActive(gm_enemy->isStarter());
  fight_footer->turn1_icon->SetActive(gm_my->isStarter());
  button_settings->SetUsable(true);
  OnStartFight.Raise(current_enemy_data);
}

void UIFight::TakeFight(const std::shared_ptr<Fight>& fight) {
  // Both pointers share the ownership of the whole `Fight` while each points to one of its
  // members, so the fight lives as long as either is held. `fight` must not be null.
  gm_my = std::shared_ptr<GameManager>(fight, &fight->my);
  gm_enemy = std::shared_ptr<GameManager>(fight, &fight->enemy);
  SeeTurn(MyTurn());
}

void UIFight::ShowWholeField() {
  UpdateCardData(gm_my);
  UpdateSpellData(gm_my, false);
  UpdateSpellData(gm_enemy, true);
  ClearSelectedCards(false);
  timeout_locked = false;
  SetCardsAlpha(1);

  bool showsSpellStats = FightKind::Current().traits.showsSpellStats;
  resurrectCardsPanel->SetActive(fight_status.isResurectAllowed(), showsSpellStats);
  SetResurrectCards(gm_my->getResurrectCards(), gm_enemy->getResurrectCards());
  SetSpellsStats(showsSpellStats, false);
  UpdateField();
  if (fight_log) fight_log->Clear();

  animation_timer->enemyCameOut = false;
  // A preview has no clock: the value lies far above the 15000 at which the fuse starts, and the
  // timer is hidden as well.
  if (is_preview) animation_timer->SetTimeLeft(99999, 99999);
  else ShowTimeLeft();
  animation_timer->Show(!is_preview);
}

void UIFight::BeginEntrance() {
  bool hasEntrance = !fight_with_bot && FightKind::Current().traits.hasEntrance;
  if (!hasEntrance && !is_preview) fight_emotions->talk_btn->SetActive(false);
  bool hasTime = animation_timer->IsTimeForEnterScreen() && !IsRoundFinished();
  if (!hasEntrance || !hasTime) return enter_screen->Hide();

  // Set only when the entrance really plays, because the central banner stays hidden as long as
  // this is true.
  waiting_starting = true;
  fight_emotions->talk_btn->SetActive(false);
  enter_screen->PlayPvPAnimation();
}

// The table ----------------------------------------------------------------------------------------------------------

void UIFight::InitCards() {
  // The cards are made all at once, so the first stands for all. `InitFight` calls this again and
  // then makes nothing.
  if (card_objects[0]) return;
  fight_animation->Set(*this);
  auto select = [this](IFightCard& card) { OnCardSelect(card); };
  spellBlock->on_select = enemySpellBlock->on_select = select;
  for (std::size_t i = 0; i < card_objects.size(); ++i) {
    UIFightCard& card = Layout::Make<UIFightCard>(*table_root, "UIFightCard", "card");
    card.object().name = "card" + std::to_string(i);
    card.on_select = select;
    card.SetDefaultPosition(card_positions[i]);
    card.startFallPosition = fall_card_positions[i];
    card.SetActive(false);
    card_objects[i] = card;
  }
}

void UIFight::UpdateCardData(const std::shared_ptr<GameManager>& gm) {
  if (!gm) return;
  for (int view = 0; view < 8; ++view) {
    const UserPvpCard* card =
        view < 4 ? gm->getMyCard(card_pos_transition[view]) : gm->getEnemyCard(card_pos_transition[view]);
    // The card's data object is kept and rewritten, also when the place is empty, so whoever
    // shares it sees the change. It must exist already.
    std::shared_ptr<FightCardData> data = card_objects[view]->card_data;
    if (card) data->Set(*card, view);
    else *data = FightCardData();
    card_objects[view]->Set(std::move(data));
  }
}

void UIFight::UpdateSpellData(const std::shared_ptr<GameManager>& gm, bool isEnemy) {
  if (!gm) return;
  UIFightSpell& slot = isEnemy ? *enemySpellBlock : *spellBlock;
  std::shared_ptr<FightSpellData> data;
  // Without a spell `data` stays null and the slot is emptied, though it still receives the mana.
  if (const UserPvpSpell* spell = gm->getSpellCard()) {
    data = slot.spellData ? slot.spellData : std::make_shared<FightSpellData>();
    data->Set(*spell, isEnemy ? 4 : 0);
  }
  slot.spellData = data;
  slot.Set(data, gm->getMana());
}

void UIFight::UpdateField() {
  ClearGlows(false);
  for (const Ref<UIFightCard>& card : card_objects) card->UpdateRoot();
  if (!fightView.isPlayback) SetRoundLabel(Round());
  SetCurrentPlayer();
  if (fight_animation->Count() == 1 && gm_my) CardController::CheckField(*this, *gm_my);
}

void UIFight::SetRoundLabel(int round) {
  // The rules count on to a round that is never played.
  if (gm_my && round >= gm_my->getGameRound()->getFinishRound()) round = std::max(round, 2) - 1;
  round_label->SetText(std::to_string(round));
}

void UIFight::SetCurrentPlayer() {
  if (!autofightManager.IsOn()) UpdateDescriptionText();
}

void UIFight::SetResurrectCards(int my, int enemy) {
  // The record is written before the event goes out, so a listener that reads `panel_data` finds
  // the numbers that it was passed.
  running.panel_data.resurrectCards = my;
  running.panel_data.enemyResurrectCards = enemy;
  resurrectCardsPanel->Set(my, enemy);
  OnResurrectCards.Raise(my, enemy);
  for (const Ref<UIFightCard>& card : card_objects)
    if (!card->Hidden()) card->UpdateRoot();
}

void UIFight::SetAllEmpty() {
  // Each card needs a data object of its own: `UpdateCardData` writes into it in place, and a
  // shared one would show the same card everywhere.
  for (const Ref<UIFightCard>& card : card_objects) card->Set(std::make_shared<FightCardData>());
}

void UIFight::SetAllDisabled() {
  for (const Ref<UIFightCard>& card : card_objects) card->SetEnabled(false);
}

void UIFight::UpdateCardVisualization(bool advanced) {
  for (const Ref<UIFightCard>& card : card_objects) card->SetAdvancedVisualization(advanced);
}

void UIFight::MoveToFightPositions() {
  for (std::size_t i = 0; i < card_objects.size(); ++i)
    if (card_objects[i]->object().IsActive())
      card_objects[i]->object().GetOrAdd<AnimationObjectMove>().Play(card_objects[i], card_positions[i]);
}

bool UIFight::HaveSpellsToChoose() const { return !panel_data.spellsToChoose.empty() && !spellBlock->IsSet(); }

Ref<IFightCard> UIFight::GetCard(std::int64_t owner, int position) const {
  bool isOwn = owner == BottomPlayerId();
  if (position == 0) return Ref<IFightCard>((isOwn ? spellBlock : enemySpellBlock).get());
  // Looks for the position that the card itself reports, so the result is null when no card on
  // that side reports it.
  for (int view = isOwn ? 0 : 4, end = view + 4; view < end; ++view)
    if (card_objects[view]->Position() == position) return Ref<IFightCard>(card_objects[view].get());
  return nullptr;
}

Ref<UIFightCard> UIFight::GetCardObject(int position, bool own) const {
  if (position < 1 || position > 4) return nullptr;
  // Computes the slot without looking at the card: position 1 of the upper side is view 4,
  // position 4 is view 7. For the lower side this agrees with `UpdateCardData`, which reads the
  // table from view to position, only while the first four entries are their own inverse.
  return card_objects[own ? card_pos_transition[position - 1] - 1 : position + 3];
}

UserPvpCard* UIFight::GetCardGM(std::int64_t owner, int position) const {
  if (!gm_my) return nullptr;
  bool isOwn = owner == BottomPlayerId();
  if (position == 0) return (isOwn ? gm_my : gm_enemy)->getSpellCard();
  // Cards of both sides are read through `gm_my`, which calls the upper ones enemy cards; only the
  // spell comes from its owner's manager. The pointer belongs to the fight.
  return isOwn ? gm_my->getMyCard(position) : gm_my->getEnemyCard(position);
}

// What the server says -----------------------------------------------------------------------------------------------

void UIFight::SetJSON(const JSONObject& pvp, const JSONObject& answer) {
  if (!pvp) return;
  PanelData& data = running.panel_data;
  data.lastFightResponse = answer;
  // Later answers without this key leave the stored one in place, unlike `lastFightResponse`,
  // which is replaced each time.
  if (pvp.ContainsKey("finish")) data.finishResponse = answer;
  data.serverTurn = pvp.GetBoolean("myTurn");
  running.FightWasFinishedActualy = pvp.GetBoolean("finish");
  NoteWarClock(pvp);
  data.moveTimeLeftTimer = static_cast<float>(pvp.GetInt("moveTimeLeftTimer")) / 1000;
  // Taken over only when the answer has the key; otherwise the manager keeps the time it had.
  if (gm_my && pvp.ContainsKey("moveTimeLeft")) gm_my->setMoveTimeLeft(pvp.GetInt("moveTimeLeft"));
  if (gm_enemy && pvp.ContainsKey("moveTimeLeftEnemy")) gm_enemy->setMoveTimeLeft(pvp.GetInt("moveTimeLeftEnemy"));
  if (pvp.ContainsKey("spells")) TakeSpellsToChoose(pvp);
  if (pvp.ContainsKey("appealCards")) TakeCardsToChoose(pvp);
}

void UIFight::TakeSpellsToChoose(const JSONObject& pvp) {
  JSONArray offered = pvp.GetArray("spells");
  std::vector<UserPvpSpell>& spells = running.panel_data.spellsToChoose;
  if (offered.Length() == 0) {
    // An empty offer matters only while the player is choosing: it then ends the choice and leads
    // back to the fight.
    if (StateMachine::State() != GameState::SpellSelectionInFight) return;
    spells.clear();
    return StateMachine::SetState(GameState::FightPvP);
  }
  // Filled once; an offer that is repeated in later answers doesn't add its spells again. A
  // `userId` below 1 means that the spells go to the player.
  if (spells.empty()) {
    std::int64_t owner = pvp.GetLong("userId") >= 1 ? pvp.GetLong("userId") : Player::id;
    for (const JSONValue& element : offered)
      if (auto spell = CardDataCollection::GetSpellCardObject(JSONObject(element), owner)) spells.push_back(*spell);
  }
  // With no time left to choose, or with a single spell on offer, the choice is made for the
  // player. Against a boss the time doesn't count.
  bool isLate = !panel_data.isBoss && gm_my && gm_my->getTimeToSpell() < 1;
  if (isLate || offered.Length() == 1) SetRandomSpell(spells);
}

void UIFight::TakeCardsToChoose(const JSONObject& pvp) {
  std::vector<DataPool::Card> cards = DataPool::ReadCards(pvp.GetArray("appealCards"));
  // An answer that names no cards falls back on those that the kind of fight offers.
  if (cards.empty()) cards = FightKind::Current().OwnCardsToSummon();
  ShowResurrectChoice(cards, pvp);
}

void UIFight::ShowTimeLeft() {
  if (!gm_my) return;
  const GameManager& onTurn = MyTurn() ? *gm_my : *gm_enemy;
  animation_timer->SetTimeLeft(static_cast<float>(onTurn.getTimeToMove()), static_cast<float>(onTurn.getTimeOut()));
}

void UIFight::SincTime(std::int64_t currentTime, std::int64_t timeMove, std::int64_t enemyMove) {
  if (!gm_my) return;
  gm_my->getGameRound()->setCurrentTime(currentTime);
  gm_my->setTimeMove(timeMove);
  gm_enemy->setTimeMove(enemyMove);
  // Last, since it reads the times that were just set.
  ShowTimeLeft();
}

void UIFight::SincTimeSoft(std::int64_t currentTime, std::int64_t timeMove, std::int64_t enemyMove,
                           std::int64_t tolerance) {
  if (!gm_enemy) return;
  // Only the opponent's time is compared, but a difference above the tolerance sets all three:
  // with 1000 allowed, 1000 apart changes nothing and 1500 does. As doubles, two far-apart values
  // can't overflow in the subtraction.
  double apart = std::abs(static_cast<double>(gm_enemy->getTimeMove()) - static_cast<double>(enemyMove));
  if (apart > static_cast<double>(tolerance)) SincTime(currentTime, timeMove, enemyMove);
}

void UIFight::CheckTurn() {
  // While a move is on its way the server and the table may differ for good reason. Otherwise a
  // different turn means that the table has gone astray, and the fight is rebuilt from the latest
  // answer.
  if (!fightView.isNormalView() || IsMoveOnItsWay() || panel_data.serverTurn == MyTurn()) return;
  FightPvPRequest::RestoreFight(panel_data.lastFightResponse, "");
}

// An answer that names no step is never out of step.
bool UIFight::IsOutOfStep(const JSONObject& pvp) const {
  return !fightView.isPlayback && !IsMoveOnItsWay() && pvp.ContainsKey("countStep") &&
         pvp.GetInt("countStep") != CountStep();
}
