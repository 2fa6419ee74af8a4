/*
 * Fills in the lower player's part of the table and fades its turn light. Set takes name and
 * picture from the watched player if there is one, otherwise from the player's own data. The light
 * follows a shared flag in every frame, so nobody has to announce a change of turn.
 */
#include "fight/screen/table/UIFightFooter.h"

#include <algorithm>

#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "fight/screen/table/FightFacts.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void UIFightFooter::Set() {
  const FightFacts::EnemyData& watched = FightFacts::bottom_enemy_data;
  bool isWatched = watched.Exists();
  player_name->SetText(isWatched ? watched.name : Player::name());
  my_league = Player::league.id;
  league_number->SetText(std::to_string(my_league));
  avatar->SetArt(ArtCollection::GetPlayerAvatar(isWatched ? watched.enemyAvatarId : PanelData::current.avatarId));
  bool isOthersFight = !FightFacts::fightView.isNormalView();
  league_obj->SetActive(isOthersFight && my_league != 0);
  leagueLegend_obj->SetActive(isOthersFight && my_league == 0);

  bool inClan = isWatched && watched.clan_user.inClan();
  clan_player->SetActive(inClan);
  clan_player->SetText(watched.clan_user.clan_name);
  // Makes room for the clan line; the other value puts the name back when Set runs again without a
  // clan.
  player_name->object().position.y = inClan ? 10.8f : 2;
}

void UIFightFooter::OnClickCoin() {
  if (FightFacts::FightWasFinishedActualy || !FightFacts::fightView.isNormalView()) return;
  PlayClick();
  std::string text = Loc::Get("Вы ходите первым в каждом раунде") + ",\n" + Loc::Get("но в первом только трижды");
  Bubble::Set(player_name, text, 5, Bubble::Up_HorizontalAuto);
}

void UIFightFooter::OnFrame() { FadeTurnLight(*turn_light, FightFacts::TurnWeSeeMy); }

// Moves the light by the share of the fade time that has passed, so its speed doesn't depend on
// the frame rate. A frame of 0.07 seconds gives a step of 0.2, hence five such frames from dark to
// lit. The clamp holds it at either end.
void FadeTurnLight(Sprite& light, bool isOnTurn) {
  constexpr float kFadeTime = 0.35f;  // seconds
  float step = static_cast<float>(Clock::Delta()) / kFadeTime;
  light.alpha = std::clamp(light.alpha + (isOnTurn ? step : -step), 0.f, 1.f);
}
