/*
 * Turns taps into moves, and moves into a change of the rules, an animation and a request.
 * OnCardSelect leads to SelectActor or SelectTarget; with the last wanted target, ApplyMove builds
 * the move and DoMove plays it through PlayMove, animates the resulting log and queues the
 * request. The choice under way lives in selected_card and targeted_cards until ClearSelectedCards
 * ends it, and taps made during an animation wait in earlyTaps. The rest shows what the opponent
 * points at and keeps spells and mana level between rules and views.
 */
#include <algorithm>
#include <span>
#include <utility>

#include "data/CardDataCollection.h"
#include "fight/engine/CardJson.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/requests/FightTalk.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/table/Blow.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/Log.h"
#include "staff/admin/AdminRequest.h"
#include "text/Loc.h"

namespace {

// Names a move's request by its step, so that IsMoveOnItsWay and ForgetNextMove can find it again.
std::string MoveFilter(int step) { return "DO_MY_MOVE_ON_COUNTSTEP_" + std::to_string(step); }

/// Seen by the attack that it copies, not by its own.
bool CopiesTargets(int cardId) { return cardId == 24 || cardId == 9; }

}  // namespace

// Choosing -----------------------------------------------------------------------------------------------------------

void UIFight::OnCardSelect(IFightCard& card) {
  if (!FightKind::Current().AllowsTap(*this)) return;
  if (FightWasFinishedActualy || IsRoundFinished()) return;
  fight_emotions->ClosePanel(false);
  if (HaveSpellsToChoose()) return;

  // In a playback or with autofight on, a tap only describes the card.
  if (!fightView.isPlayback && !autofightManager.IsOn()) {
    if (card.IsChangable() && !fight_animation->IsPlaying()) return ChangeDeadCard(card);
    if (MyTurn() && !is_preview) return selected_card ? SelectTarget(card) : SelectActor(card);
    // Outside the player's turn, a hidden card of the opponent stays undescribed.
    if (!card.Friendly() && card.Hidden()) return;
  }
  UpdateDescriptionText(&card);
}

void UIFight::SelectActor(IFightCard& card) {
  // Once one tap waits, later ones queue up behind it, or a target could be taken before its
  // actor.
  if (!earlyTaps.empty()) return earlyTaps.push_back(&card);
  if (!card.Friendly()) {
    if (card.Hidden()) return;
    UpdateDescriptionText(&card);
    return SendMyAnimateMove(OpponentsCard, card.Position());
  }
  if (card.Dead()) return;
  if (!card.Enabled()) {
    card.SetSpeachText(SelectedBehaviour::CantMove,
                       card.IsStunned(*gm_my) ? Loc::Get("В этом раунде я больше не хожу") : "");
    return UpdateDescriptionText(&card);
  }
  // Comes after the tests for dead and disabled cards: those are answered at once, even during an
  // animation.
  if (fight_animation->IsPlaying()) return earlyTaps.push_back(&card);

  // Set first, because UpdateAllowedTargets and UpdateCentralText both read it.
  selected_card = &card;
  card.SetSelectedAnimated(true);
  SendMyAnimateMove(OwnCard, card.Position());
  UpdateAllowedTargets();
  UpdateCentralText();
  SetCurrentPlayer();
  button_unselect->SetActive(true);
}

/// A quick player's taps count as soon as the table rests.
void UIFight::TakeEarlyTaps() {
  // In the player's own turn the taps wait for the animation to end. Outside it they are taken out
  // below and dropped.
  if (earlyTaps.empty() || (MyTurn() && fight_animation->IsPlaying())) return;
  // The queue is emptied before the taps are replayed: SelectActor would put them back into a
  // filled one, and ClearSelectedCards clears it in the middle of the loop. A tap that completes a
  // move starts an animation, and the taps after it are dropped.
  for (const Ref<IFightCard>& card : std::exchange(earlyTaps, {}))
    if (card && MyTurn() && !fight_animation->IsPlaying()) OnCardSelect(*card);
}

void UIFight::SelectTarget(IFightCard& card) {
  // A tap on a dead card that can't be a target counts as one on the background and ends the
  // choice; a living one makes the actor say why not.
  if (!card.CanBeTargeted()) return card.Dead() ? OnBackgroundClick() : Refuse(card);

  // A second tap on a chosen target takes it back.
  auto chosen = std::ranges::find(targeted_cards, &card, [](const Ref<IFightCard>& target) { return target.get(); });
  bool isTakenBack = chosen != targeted_cards.end();
  if (isTakenBack) targeted_cards.erase(chosen);
  else targeted_cards.push_back(&card);
  card.SetGlow(!isTakenBack);
  UpdateAllowedTargets();
  UpdateCentralText();
  // Taking back may leave no targets, and TargetsLeft needs at least one.
  if (isTakenBack) return;

  if (TargetsLeft() > 0) return;
  bool isAimed = !selected_card->DrawsItsTargets(*gm_my);  // else the frame would stay on a card that is spared
  ApplyMove(*selected_card, targeted_cards);
  // Only after ApplyMove, which still reads the actor and the targets that this wipes.
  ClearSelectedCards(isAimed);
}

// Needs an actor and at least one target, whose side decides which counts apply. With 3 wanted, 2
// allowed and 1 chosen, min(3, 2) - 1 leaves 1. A wanted count of 0 is raised to 1.
int UIFight::TargetsLeft() const {
  const IFightCard& actor = *selected_card;
  bool helps = targeted_cards.front()->Friendly();
  auto allowed = std::ssize(helps ? actor.GetAllowedFriendlyTargets(*gm_my) : actor.GetAllowedEnemyTargets(*gm_my));
  int wanted = helps ? actor.GetCastTargetsCount(*gm_my) : actor.GetTargetsCount(*gm_my);
  return std::min(std::max(1, wanted), static_cast<int>(allowed)) - static_cast<int>(targeted_cards.size());
}

// An empty answer means that there is somebody to choose. Needs selected_card.
std::string UIFight::WhyNobody() const {
  const IFightCard& actor = *selected_card;
  if (!actor.GetAllowedEnemyTargets(*gm_my).empty() || !actor.GetAllowedFriendlyTargets(*gm_my).empty()) return "";
  if (!actor.IsSpell()) return Loc::Get("Мешает своя карта впереди");
  bool looksWounded = std::ranges::any_of(card_objects, [](const Ref<UIFightCard>& card) {
    return card->Friendly() && !card->Dead() && card->IsPoisoned();
  });
  // The words about poison need both an actor that heals and a living, poisoned card on the
  // player's side.
  return Loc::Get(actor.Heals(*gm_my) && looksWounded ? "Отнятое ядом не вылечить" : "Сейчас некого выбрать");
}

/// The card in hand says why it can't.
void UIFight::Refuse(const IFightCard& card) {
  if (std::string why = WhyNobody(); !why.empty())
    return selected_card->SetSpeachText(SelectedBehaviour::CantAttack, why);
  selected_card->SetSpeachText(selected_card == &card ? SelectedBehaviour::CantAttackYourself
                               : card.Friendly()      ? SelectedBehaviour::CantAttackFriendly
                                                      : SelectedBehaviour::CantAttack);
}

void UIFight::UpdateAllowedTargets() {
  if (!selected_card || !gm_my) return ClearSelectedCards(false);
  // The first target decides for a side.
  bool mayAttack = targeted_cards.empty() || !targeted_cards.front()->Friendly();
  bool mayHelp = targeted_cards.empty() || targeted_cards.front()->Friendly();
  Positions enemies = selected_card->GetAllowedEnemyTargets(*gm_my);
  Positions friends = selected_card->GetAllowedFriendlyTargets(*gm_my);
  Positions killed = selected_card->GetAllowedKilledTargets(*gm_my);
  for (int position = 1; position <= 4; ++position) {
    UIFightCard &above = *GetCardObject(position, false), &below = *GetCardObject(position, true);
    bool isTarget = mayAttack && enemies.Contains(position);
    // Danger depends on the side alone, not on whether this position can be chosen.
    above.SetInDanger(selected_card->Hurts(false, *gm_my));
    below.SetInDanger(selected_card->Hurts(true, *gm_my));
    above.SetCanBeTargeted(isTarget);
    // A hidden card gets no skull, which would give away that the blow kills it.
    above.SetSkullMark(isTarget && !above.Hidden() && killed.Contains(position));
    below.SetCanBeTargeted(mayHelp && friends.Contains(position));
  }
}

void UIFight::OnBackgroundClick() {
  if (selected_card) {
    selected_card->SetSelectedAnimated(false);
    // Sent while selected_card is still there to give its position.
    SendMyAnimateMove(Nothing, selected_card->Position());
    ClearSelectedCards(false);
  }
  fight_emotions->ClosePanel(false);
  help_text->HideEnemy();
  // The player's own description stays after a tap on the background, except under autofight.
  if (autofightManager.IsOn()) help_text->HideMy();
  if (victory_screen->IsShown()) victory_screen->OnSkip();
}

void UIFight::ClearSelectedCards(bool dump_glow) {
  if (selected_card) selected_card->SetSelectedAnimated(false);
  button_unselect->SetActive(false);
  selected_card = nullptr;
  // With dump_glow the frames go out animated, otherwise at once.
  ClearGlows(dump_glow);
  targeted_cards.clear();
  earlyTaps.clear();
  for (const Ref<UIFightCard>& card : card_objects) {
    card->SetCanBeTargeted(false);
    card->SetSkullMark(false);
  }
  // Follows the clearing, so that the prompt goes back to the first choice.
  UpdateCentralText();
  SetCurrentPlayer();
}

// Unselects the views and forgets the opponent's choice; the player's selected_card and
// targeted_cards are not touched.
void UIFight::ClearAllSelectedCards() {
  auto unselect = [](IFightCard& card) {
    if (card.Selected()) card.SetSelectedAnimated(false);
  };
  for (const Ref<UIFightCard>& card : card_objects) unselect(*card);
  unselect(*spellBlock);
  unselect(*enemySpellBlock);
  enemy_selected_card = nullptr;
}

void UIFight::ClearGlows(bool dump_glow) {
  for (const Ref<UIFightCard>& card : card_objects) dump_glow ? card->SetGlowAnimated(false) : card->SetGlow(false);
}

void UIFight::ClearEnemyHighlights() {
  for (const Ref<UIFightCard>& card : card_objects) card->SetEnemyHighlighting(false);
  for (const Ref<UIFightSpell>& spell : {spellBlock, enemySpellBlock})
    if (spell->IsSet()) spell->SetEnemyHighlighting(false);
}

// Moving -------------------------------------------------------------------------------------------------------------

void UIFight::ApplyMove(IFightCard& actor, const std::vector<Ref<IFightCard>>& targets) {
  MoveData move;
  move.user_id = BottomPlayerId();
  move.from = actor.Position();
  // The first target speaks for all, since a choice keeps to one side. A move without targets goes
  // out as an attack.
  move.act = !targets.empty() && targets.front()->Friendly() ? GameManager::MOVE_CAST : GameManager::MOVE_ACTION_ATTACK;
  for (const Ref<IFightCard>& target : targets) move.targets.push_back(target->Position());
  DoMove(move);
}

bool UIFight::DoMove(const MoveData& move) {
  if (!gm_my || IsRoundFinished()) return false;
  // Read before PlayMove changes the count: the request must carry the step at which the move was
  // made.
  int step = CountStep();
  Log::Write("DoMove count step before {0}", step);
  Log::Write("DoMove before my_moves = {0}, enemy_moves = {1}", gm_my->getCountMove(), gm_enemy->getCountMove());
  Log::Write("move.FROM: {0} move.ACT: {1}", move.from, move.act);
  for (int target : move.targets) Log::Write("__target_element: {0}", target);
  FightLog log;
  // A move that the rules refuse is neither animated nor sent.
  if (!PlayMove(move, log)) return false;
  Log::Write("DoMove count step after {0}", CountStep());
  Log::Write("DoMove after my_moves = {0}, enemy_moves = {1}", gm_my->getCountMove(), gm_enemy->getCountMove());
  Log::Write("DoMove MyTurn = {0}", MyTurn());
  fight_animation->PlayAnimations(std::move(log));

  JSONArray targets;
  for (int target : move.targets) targets.Add(target);
  sentStep = step;
  // The lambda owns copies of the move and the text, as it may run after this method has returned.
  QueueFirst(MoveFilter(step), [move, step, text = targets.ToString()] {
    RequestOf<FightPvPRequest_MyTurn>()->Send(move.from, move.act, text, step);
  });
  return true;
}

// A negative sentStep stands for no move sent.
bool UIFight::IsMoveOnItsWay() const { return sentStep >= 0 && ActionManager::IsToBeSent(MoveFilter(sentStep)); }

void UIFight::ForgetNextMove() {
  earlyTaps.clear();
  if (IsMoveOnItsWay()) ActionManager::UnActualizeRequest({MoveFilter(sentStep)});
}

bool UIFight::PlayMove(const MoveData& move, FightLog& log) {
  GameManager& mover = move.user_id == BottomPlayerId() ? *gm_my : *gm_enemy;
  // The names and the value for the log are taken before the rules play the move, which may change
  // the targets and the actor's power.
  MoveData shown = CookMoveData(move);
  shown.round = Round();
  shown.countMove = CountStep();
  int value = ValueForLog(move);
  // The log may already hold entries; only those added by this move count as its blows.
  std::size_t before = log.size();

  if (move.act == GameManager::MOVE_MANA) {
    FightLog added = mover.addMana(ReturnManaByMoveData(move));
    log.insert(log.end(), added.begin(), added.end());
  } else if (move.act == GameManager::MOVE_RESURRECT) {
    if (!mover.resurrectCard(ReturnCardByMoveData(move), GameManager::ACTION_RESURRECT, log)) return false;
  } else if (!mover.move(move.from, move.act, Positions(move.targets), log)) {
    return false;
  }
  std::string sum;
  // An own attack and the opponent's cast land above; an own cast and the opponent's attack land
  // below.
  bool areBelow = (&mover == gm_my.get()) == (move.act == GameManager::MOVE_CAST);
  std::int64_t side = (areBelow ? gm_my : gm_enemy)->getUserId();
  // The hardest blow replaces the value worked out beforehand: of blows of 30, 50 and 40 the entry
  // shows 50 and how it adds up.
  if (std::vector<Blow> blows = BlowsOn(side, move, std::span(log).subspan(before)); !blows.empty()) {
    const Blow& hardest = *std::ranges::max_element(blows, {}, &Blow::points);
    value = hardest.points;
    sum = hardest.HowItAddsUp();
    // One target chosen but three cards struck: the entry then lists all three. For a spell the
    // struck cards replace the list in any case.
    if (shown.spell || blows.size() > shown.targets.size()) {
      shown.targets.clear();
      for (const Blow& blow : blows) shown.targets.push_back(GetCardObject(blow.position, areBelow)->ID());
    }
  }
  if (fight_log) fight_log->AddEntry(shown, value, sum);
  return true;
}

// Zero for mana, a resurrection, a move from position 0, a missing card or a move without targets.
int UIFight::ValueForLog(const MoveData& move) const {
  const UserPvpCard* card = GetCardGM(move.user_id, move.from);
  bool isCardsMove = move.act != GameManager::MOVE_MANA && move.act != GameManager::MOVE_RESURRECT && move.from != 0;
  bool isPassed = move.targets.empty();  // the time ran out
  if (!card || !isCardsMove || isPassed) return 0;
  return move.act == GameManager::MOVE_ACTION_ATTACK ? ToInt(card->getAttack()) : card->getPower();
}

// Turns positions into card ids for the fight log. It reads the rules as they stand, so it belongs
// before the move is played.
UIFight::MoveData UIFight::CookMoveData(const MoveData& move) const {
  MoveData shown = move;
  // Here the targets hold the new card's properties, not positions, and must stay as they are.
  if (move.act == GameManager::MOVE_RESURRECT) return shown;
  shown.targets.clear();
  if (move.act == GameManager::MOVE_MANA) return shown;

  bool isOwn = move.user_id == BottomPlayerId();
  Ref<IFightCard> actor = GetCard(move.user_id, move.from);
  shown.from = actor ? actor->ID() : 0;
  shown.spell = actor ? actor->Spell_ID() : 0;
  // The list stays empty, since the targets aren't known yet; PlayMove fills it from the blows.
  if (shown.spell && actor->DrawsItsTargets(isOwn ? *gm_my : *gm_enemy)) return shown;
  Positions targets(move.targets);
  // For these cards the rules name the targets, whatever positions the move brought.
  if (CopiesTargets(shown.from)) targets = (isOwn ? gm_my : gm_enemy)->getTargets(move.from);
  bool areBelow = isOwn == (move.act == GameManager::MOVE_CAST);
  for (int position : targets)
    if (Ref<UIFightCard> card = GetCardObject(position, areBelow)) shown.targets.push_back(card->ID());
  return shown;
}

UserPvpCard UIFight::ReturnCardByMoveData(const MoveData& move) {
  // A ready card wins; otherwise targets serves as a flat list of the card's properties. Those
  // missing at its end count as 0.
  if (move.userPvpCard) return *move.userPvpCard;
  auto value = [&](std::size_t index) { return index < move.targets.size() ? move.targets[index] : 0; };
  UserPvpCard card = CardDataCollection::GetCardObject(value(0), value(1), move.user_id, move.from);
  card.setGold(value(2) != 0);
  card.setQuality(value(3));
  card.setEvolution(value(4));
  // Comes as a percentage: 25 becomes 0.25.
  card.setCriticalChance(value(5) / 100.0);
  card.setCriticalValue(value(6));
  return card;
}

// Pointing -----------------------------------------------------------------------------------------------------------

void UIFight::SendMyAnimateMove(int action, int position) {
  Queue("SEND_MY_MOVE_ANIMATED_" + std::to_string(current_count_step), &FightPvPAnimationSend::Send, action, position);
}

void UIFight::ShowEnemyAnimateMove(int action, int position) {
  ClearEnemyHighlights();
  if (action == Nothing) {
    if (enemy_selected_card) enemy_selected_card->SetSelectedAnimated(false);
    return ClearAllSelectedCards();
  }
  // The opponent's words are seen from their side: their OpponentsCard stands below, and their
  // OwnCard above.
  if (action == OpponentsCard) {
    if (Ref<IFightCard> card = GetCard(BottomPlayerId(), position)) card->SetEnemyHighlighting(true);
    return;
  }
  Ref<IFightCard> card = gm_enemy ? GetCard(gm_enemy->getUserId(), position) : nullptr;
  // A repeated message about the same card leaves its selection as it is.
  if (action != OwnCard || !card || card == enemy_selected_card) return;
  if (enemy_selected_card) enemy_selected_card->SetSelectedAnimated(false);
  enemy_selected_card = card;
  card->SetSelectedAnimated(true);
}

// Cards, spells and mana ---------------------------------------------------------------------------------------------

void UIFight::ChangeDeadCard(IFightCard& card) {
  if (fight_status.isResurectAllowed()) FightKind::Current().AskForSummons(card.Position());
}

void UIFight::SetSpell(const UserPvpSpell& spell, bool isEnemy) {
  const std::shared_ptr<GameManager>& gm = isEnemy ? gm_enemy : gm_my;
  if (!gm) return;
  // The rules come first, because the view is then refreshed from them.
  gm->setSpellCard(spell);
  UpdateSpellData(gm, isEnemy);
}

void UIFight::ShowNewSpell(bool isEnemy) {
  int mana = (isEnemy ? enemySpellBlock : spellBlock)->Mana();  // the rules may be some moves ahead
  // Refreshing takes the mana from the rules, so the amount seen before is put back afterwards.
  UpdateSpellData(isEnemy ? gm_enemy : gm_my, isEnemy);
  SetMana(mana, isEnemy);
}

void UIFight::SetMana(int value, bool isEnemy) {
  const Ref<UIFightSpell>& slot = isEnemy ? enemySpellBlock : spellBlock;
  if (slot->IsSet()) slot->SetMana(value);
}

void UIFight::SetResurrectCardForSpell(const JSONObject& spell, const std::shared_ptr<GameManager>& gm) {
  UserPvpSpell* card = gm ? gm->getSpellCard() : nullptr;
  // Filled only while empty, so a card already set isn't replaced.
  if (card && card->getRespawnCard().empty())
    UserPvpCardExtensions::SetResurrectCard(*card, spell.GetArray("respawnCard"), gm->getUserId());
}

void UIFight::OnAdminIncMana() {
  constexpr int kMana = 100;
  if (!IsAdminMode() || !MyTurn() || !gm_my->getSpellCard()) return;
  // Rules and view are raised apart by the same amount, or the slot would show another sum than
  // the rules hold.
  gm_my->addMana(kMana);
  spellBlock->IncMana(kMana);
  Queue("admin_inc_mana", &AdminRequest::SendIncMana, kMana);
}
