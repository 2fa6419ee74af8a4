/*
 * Fills the upper player's bar from the opponent's record and lights its lamp while the turn on
 * show isn't the player's. A monster gets a card's or minion's face, a person an avatar and a
 * league.
 */
#include "fight/screen/table/UIFightHeader.h"

#include "data/ArtCollection.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFightFooter.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void UIFightHeader::Set(const FightFacts::EnemyData& enemy) {
  const FightKind::Traits& kind = FightKind::Current().traits;
  bool isMonster = enemy.is_bot || kind.isAgainstMonsters;
  if (isMonster) {
    avatar->SetArt(enemy.card_id != 0 ? ArtCollection::GetCardAvatar(enemy.card_id)
                                      : ArtCollection::GetMinionAvatar(1));
  } else {
    enemy_league = enemy.league_id;
    league_number->SetText(std::to_string(enemy_league));
    avatar->SetArt(ArtCollection::GetPlayerAvatar(enemy.enemyAvatarId));
  }
  enemy_name->SetText(enemy.name);
  bool hasLeague = !isMonster && kind.showsEnemyLeague;
  // League 0 trades the number for the legend mark: a person in league 3 shows league_obj, one in
  // league 0 leagueLegend_obj, a monster neither.
  league_obj->SetActive(hasLeague && enemy.league_id != 0);
  leagueLegend_obj->SetActive(hasLeague && enemy.league_id == 0);

  bool inClan = enemy.clan_user.inClan();
  clan_enemy->SetActive(inClan);
  clan_enemy->SetText(enemy.clan_user.clan_name);
  // The name rises to leave room for the clan's line.
  enemy_name->object().position.y = inClan ? 32.5f : 24;
}

void UIFightHeader::OnClickCoin() {
  if (FightFacts::FightWasFinishedActualy) return;
  PlayClick();
  Bubble::Set(avatar, Loc::Get("Враг ходит первым в каждом раунде"), 5, Bubble::DownRight);
}

void UIFightHeader::OnFrame() { FadeTurnLight(*turn_light, !FightFacts::TurnWeSeeMy); }
