/*
 * Writes a fight record from practice cards, makes the rules from it and gives them to the fight
 * screen. A move changes the rules first and fills `log`, which the screen's animation then plays.
 * Differences and Leftovers compare the screen with the rules and with its resting state, so they
 * are meant for the time after the animation. Deal has to come first, because `rules` is null
 * until then.
 */
#include "harness/FightStage.h"

#include <fmt/format.h>

#include "data/Player.h"
#include "fight/screen/table/UIFight.h"
#include "practice/Catalog.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/effects/LoopAnimation.h"

namespace {

// Used both in the fight record and in the screen's facts, so that both mean the same opponent.
constexpr int kOpponent = 987654;

}  // namespace

FightStage::Setup FightStage::WithCard(int id) {
  Setup setup;
  setup.own[0] = id;
  return setup;
}

// Dereferences the panel without a check, so the fight screen must be there; Deal goes to it.
UIFight& FightStage::Table() const { return *PanelOf<UIFight>(); }

JSONArray FightStage::Squad(const std::array<int, 4>& ids, const Setup& setup) const {
  JSONArray cards;
  int position = 0;
  for (int id : ids) {
    // Positions count from 1, because 0 means the spell in Use.
    JSONObject card = game.Practice().Cards().Record({.cardId = id}, ++position);
    // Full health is at least 4 above the current one. With the default of 14, a card of 12 gets
    // 18 and a card of 30 keeps 30; both start at 14.
    int full = std::max(card.GetInt("health"), setup.health + 4);
    card.Add("health", full).Add("healthOri", full).Add("currentHealth", setup.health);
    card.Add("hidden", setup.isHidden).Add("isGold", setup.isGold).Add("evolution", 2);
    cards.Add(card.Add("criticalDamage", 2).Add("criticalChance", setup.criticalChance));
  }
  return cards;
}

void FightStage::Deal(const Setup& setup) {
  JSONObject pvp;
  pvp.Add("userId", Player::id).Add("enemyId", kOpponent).Add("timeOut", 45).Add("enemyTimeOut", 45);
  // The two sides get neighbouring seeds, 1 and 2 by default, so a fight can be repeated with the
  // same setup.
  pvp.Add("seed", setup.seed).Add("enemySeed", setup.seed + 1).Add("tournamentType", setup.tournamentType);
  pvp.Add("starter", true).Add("myTurn", true).Add("countStep", 1).Add("withoutCoolDown", true);
  pvp.Add("me", Squad(setup.own, setup)).Add("target", Squad(setup.other, setup));
  // Without a spell the record has no spell cards and no mana fields at all.
  if (setup.spell != 0) {
    JSONObject spell = game.Practice().Cards().SpellRecord(setup.spell, {}).Add("canMove", true);
    pvp.Add("spellCard", spell).Add("enemySpellCard", spell).Add("mana", 10).Add("enemyMana", 10);
  }
  rules = Fight::FromJSON(pvp, Player::id);

  // A second Deal finds the screen open and only puts the new rules on it.
  if (StateMachine::State() != GameState::FightPvP) game.GoTo(GameState::FightPvP);
  UIFight::TakeFacts(
      {.current_enemy_data = {.is_bot = true, .tournament_type = setup.tournamentType, .player_id = kOpponent},
       .fight_status = {.fight_type = 0},
       .fight_with_bot = true});
  Table().InitFight(rules, false);
  Table().freezeFight = true;  // nobody is asked for moves
  game.Frames(1);
}

bool FightStage::Use(int position, bool helps) {
  const GameManager& side = OnTurn();
  const UserPvpCard* card = position == 0 ? side.getSpellCard() : side.getMyCard(position);
  Positions enemies = side.getTargets(position), friends = side.getFriendlyTargets(position);
  // A card casts when it has no enemy to attack, or when help is wanted and a friend can take it.
  // With enemies 1 and 2 and friend 3 it casts on 3; with `helps` false it attacks 1.
  bool casts = enemies.empty() || (helps && !friends.empty());
  StatePvpMove move{side.getUserId(), position, casts ? GameManager::MOVE_CAST : GameManager::MOVE_ACTION_ATTACK};
  // Takes targets in the order of the list up to the card's count, and at least one if there is
  // any. A cast with a count of 2 and friends 1, 3 and 4 goes to 1 and 3.
  for (int target : casts ? friends : enemies)
    if (static_cast<int>(move.targets.size()) <
        std::max(1, casts ? card->getCastTargetsCount() : card->getTargetsCount()))
      move.targets.push_back(target);
  return Play(move);
}

bool FightStage::Play(const StatePvpMove& move) {
  log.clear();
  // The rules may refuse the move; then nothing is played and the screen stays as it was.
  if (!OnTurn().move(move.from, move.act, move.targets, log)) return false;
  Table().fight_animation->PlayAnimations(log);
  return true;
}

std::string FightStage::Differences() const {
  std::string found;
  // Both decks are read from the lower side's view of the fight.
  for (const Deck* deck : {&rules->my.getMyDeck(), &rules->my.getEnemyDeck()})
    for (const UserPvpCard* card : deck->Places()) {
      const IFightCard& view = *Table().GetCard(card->getUserId(), card->getPosition());
      auto compare = [&](const char* what, int shown, int right) {
        if (shown != right)
          found += fmt::format("card {} shows {} {}, not {}; ", card->getCardId(), what, shown, right);
      };
      compare("id", view.ID(), card->getCardId());
      compare("dead", view.Dead(), card->isDead());
      compare("health", view.Health(), card->getCurrentHealth());
      // For a dead card only id, death and health have to agree.
      if (card->isDead()) continue;
      compare("attack", view.Attack(), ToInt(card->getAttack()));
      compare("shield", view.Shield(), card->isShield());
    }
  return found;
}

std::string FightStage::Leftovers() const {
  std::string found;
  UIFight& table = Table();
  // A grave may stay as long as the card above it in the tree is dead; other effects that still
  // exist are named.
  for (const Ref<Object>& effect : FightAnimation::animations_collector)
    if (effect && (effect->name != "grave" || !effect->GetAbove<UIFightCard>()->Dead())) found += effect->name + "; ";
  for (const Ref<LoopAnimation>& loop : table.fight_animation->object().GetAllBelow<LoopAnimation>(false))
    found += loop->animationTag + "; ";
  for (std::size_t view = 0; view < table.card_objects.size(); ++view) {
    const UIFightCard& card = *table.card_objects[view];
    const Object& object = card.object();
    // Compared exactly, without tolerance: an animation has to put a card back on its very place,
    // not just near it.
    bool liesStill = object.position == UIFight::card_positions[view] && object.rotation == Vec3{} &&
                     object.scale == Vec2{1, 1} && card.visual_root->rotation == Vec3{} && !card.TopMost();
    if (!liesStill) found += fmt::format("view {} is astray; ", view);
  }
  if (table.table_root->position != Vec2{}) found += "the table is shifted; ";
  // While something still plays, the other findings may only be passing states.
  if (table.fight_animation->IsPlaying() || AnimationSeries::AnimationInProcess) found += "it still plays; ";
  return found;
}
