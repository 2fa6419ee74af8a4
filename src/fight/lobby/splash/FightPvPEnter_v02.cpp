/*
 * Plays the splash before a fight and then hands the table over to the players. PlayPvPAnimation
 * starts a timed routine and fills both plates, the coin and the texts from FightFacts; on an
 * inactive object it only notes the wish, and OnEnabled calls it again. The routine brings the
 * halves in, tosses the coin, sends it to the side that begins, drops the cards and at its end
 * clears the table's waiting_starting. Both the routine and SetData take the first move from the
 * table, so text and coin agree.
 */
#include "fight/lobby/splash/FightPvPEnter_v02.h"

#include <algorithm>
#include <random>

#include "base/Format.h"
#include "base/Utf8.h"
#include "competitions/championship/UIFightChampionship.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "events/towers/UITowersMain.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

void VersusPlate::SetName(const std::string& playerName, const std::string& playerTitle) {
  // Length is counted in characters, not bytes, since a Cyrillic letter takes two bytes in UTF-8.
  // A name of 12 stays whole; one of 15 becomes its first 11 and two dots.
  constexpr int kLongest = 12;
  name->SetText(utf8text::Length(playerName) > kLongest ? utf8text::Sub(playerName, 0, kLongest - 1) + ".."
                                                        : playerName);
  title->SetActive(!playerTitle.empty());
  title->SetText(playerTitle);
}

void VersusPlate::SetClan(const ClanUser& member, const char* termWithoutClan) {
  crest_art->SetActive(member.inClan());
  clan->SetText(member.inClan() ? member.clan_name : Loc::Get(termWithoutClan));
  if (member.inClan()) crest_art->SetArt(ArtCollection::GetCrestAvatar(member.avatar_id));
}

// SetLeague and SetFace each switch off what the other shows, so a plate that is filled again for
// another kind of fight keeps nothing of the last one. An id below 1 counts as legendary and hides
// the normal league badge.
void VersusPlate::SetLeague(int id, int rating) {
  avatar->SetActive(false);
  ligue->SetActive(true);
  legendary->SetActive(id < 1);
  normal->SetActive(id > 0);
  ligue_id->SetText(std::to_string(id));
  ligue_rate->SetText(std::to_string(rating));
  league_art->SetArt(ArtCollection::GetLeagueAvatar(id));
}

void VersusPlate::SetFace(const std::string& art, int level, bool showsLevel) {
  ligue->SetActive(false);
  avatar->SetActive(true);
  avatar_art->SetArt(art);
  level_plate->SetActive(showsLevel);
  level_label->SetText(std::to_string(level));
}

UIFight& FightPvPEnter_v02::Table() const { return *object().GetAbove<UIFight>(); }

void FightPvPEnter_v02::OnEnabled() {
  if (play_at_enable) PlayPvPAnimation();
}

void FightPvPEnter_v02::PlayPvPAnimation() {
  // The flag is set before SetActive, because OnEnabled reads it to start the show. Once the
  // object is active in the scene, the same line clears the flag, and the routine starts afresh
  // after older ones are stopped.
  play_at_enable = !object().IsActiveInScene();
  if (play_at_enable) return SetActive(true);
  StopRoutines();
  ProcessPvPAnimation(Table().MyTurnFirst());
  SetData();
}

// The waiting start is dropped too, or the next activation would play the splash after all.
// Routines stop before the tweens are reset, since a running one would set them moving again.
void FightPvPEnter_v02::Hide() {
  play_at_enable = false;
  StopRoutines();
  tween_my_part->ToStart();
  tween_enemy_part->ToStart();
  tween_center->ToStart();
  tween_center_champ->ToStart();
  tween_shadow->ToStart();
  tween_scale_coin->SetActive(false);
}

void FightPvPEnter_v02::SetData() {
  const FightFacts::EnemyData &upper = FightFacts::current_enemy_data, &lower = FightFacts::bottom_enemy_data;
  bool isMyTurn = Table().MyTurnFirst(), isTower = FightFacts::fight_status.isTower();
  Table().text_center_animator->line->SetActive(false);
  // Without data for the lower side, that side is the player of this device.
  std::string lowerName = lower.Exists() ? lower.name : Player::name();
  my->SetName(lowerName, lower.title);
  enemy->SetName(upper.name, upper.title);
  // A lower player with another id means that this player only watches. If the id is the player's
  // own, the plates are filled as for a fight of one's own.
  bool isWatched = lower.Exists() && lower.player_id != Player::id;
  if (isWatched) {
    // Watchers aren't told the lower player's league and level.
    my->SetFace(ArtCollection::GetPlayerAvatar(lower.enemyAvatarId), 0, false);
    enemy->SetFace(ArtCollection::GetPlayerAvatar(upper.enemyAvatarId), 0, false);
  } else if (upper.is_tournament || isTower) {
    // Tournament and tower fights show faces instead of leagues. In a tower the upper face is the
    // boss last selected there, and neither side shows a level.
    my->SetFace(ArtCollection::GetPlayerAvatar(PanelData::current.avatarId), PanelData::current.level, !isTower);
    enemy->SetFace(isTower ? ArtCollection::GetCardAvatar(UITowersMain::lastSelectedBossId)
                           : ArtCollection::GetPlayerAvatar(upper.enemyAvatarId),
                   upper.enemy_level, !isTower);
  } else {
    my->SetLeague(Player::league.id, Player::league.legend_rating);
    enemy->SetLeague(upper.league_id, upper.league_rating);
  }
  SetClans();

  Object& coin = tween_scale_coin->object();
  coin.GetOrAdd<TweenPosition>().ToStart();
  // An earlier run has left the coin under one of the halves, so it comes back to the splash
  // before it is placed. It starts at y -65 if this side begins, else at 105.
  coin.SetParent(object(), false);
  coin.position = {0, isMyTurn ? -65.f : 105.f};

  if (FightFacts::fightView.isNormalView())
    center_text->SetText(Loc::Get(isMyTurn ? "Вы ходите первым" : "Соперник ходит первым"));
  else center_text->SetText(Format(Loc::Get("0 ходит первым"), isMyTurn ? lowerName : upper.name));

  bool isChampionship = FightFacts::fight_status.isChampionship();
  center_champ_text->SetText(isChampionship ? UIFightChampionship::GetRoundText() : "");
  // The routine plays this tween in every fight. Outside a championship its goal is therefore a
  // scale of zero, and the scale is also zeroed at once.
  tween_center_champ->to = isChampionship ? Vec2{1, 1} : Vec2{0, 0};
  if (!isChampionship) tween_center_champ->object().scale = {0, 0};
}

void FightPvPEnter_v02::SetClans() {
  const FightFacts::EnemyData& lower = FightFacts::bottom_enemy_data;
  my->SetClan(lower.Exists() ? lower.clan_user : Player::clanUser, "Без клана");
  enemy->SetClan(FightFacts::current_enemy_data.clan_user,
                 FightFacts::fight_status.isTower() ? "Страж Башни" : "Без клана");
}

// The waits add up to 6.25 seconds before the first card falls. Each card then adds 0.025 and the
// landing 0.45, so ten cards are revealed after about 6.95 seconds.
Routine FightPvPEnter_v02::ProcessPvPAnimation(bool is_my_turn) {
  UIFight& table = Table();
  // A run that was stopped halfway leaves its tweens anywhere, so all of them go to their start
  // first.
  for (Tween* tween :
       std::initializer_list<Tween*>{tween_my_part.get(), tween_enemy_part.get(), tween_center.get(),
                                     tween_shadow.get(), tween_scale_coin.get(), tween_center_champ.get()})
    tween->ToStart();
  table.HideHeaderFooter();
  table.SetCardsAlpha(0);
  // Where summons are allowed the table is emptied here, and ShowSummons prepares it again under
  // the same condition once the cards have fallen.
  if (FightFacts::fight_status.isResurectAllowed()) {
    table.resurrectCardsPanel->SetActive(false, false);
    FightKind::Current().ClearTable(table);
  }
  table.SetSpellsStats(FightFacts::fight_status.isIceArena(), true);
  co_await Seconds{1};

  tween_shadow->Restart();
  co_await Seconds{0.5};

  tween_my_part->Restart();
  tween_enemy_part->Restart();
  tween_center_champ->Restart();
  co_await Seconds{1.5};

  tween_center_champ->Restart(false);
  co_await Seconds{0.5};

  tween_center->Restart();
  AudioManager::Play(AudioList::Coin);
  tween_scale_coin->SetActive(true);
  tween_scale_coin->Restart();
  co_await Seconds{2};

  // The coin has to change its parent before the halves run back, or it would stay behind in the
  // middle.
  FlyCoinTo(is_my_turn);
  tween_center->Restart(false);
  co_await Seconds{0.5};

  AudioManager::Play(AudioList::ribbon);
  tween_my_part->Restart(false);
  tween_enemy_part->Restart(false);
  tween_shadow->Restart(false);
  table.ShowHideHeaderFooter(true);
  co_await Seconds{0.25};

  // The shuffle works on a copy, so the cards fall in random order while the table keeps its own.
  UIFight::CardViews cards = table.card_objects;
  std::ranges::shuffle(cards, std::minstd_rand(std::random_device()()));
  int depth = 100;
  for (const Ref<UIFightCard>& card : cards) {
    // Depths run 101, 102 and on, which puts each falling card over those before it. They return
    // to 0 at the reveal.
    card->SetDepth(++depth);
    card->StartFall();
    co_await Seconds{0.025};
  }

  ShowSummons();
  table.PlaySpellsStatsHolderAnimation(true);
  tween_scale_coin->SetActive(false);
  co_await Seconds{0.45};

  for (const Ref<UIFightCard>& card : cards) {
    card->SetDepth(0);
    card->RevealCardAfterFall();
  }
  if (FightFacts::fightView.isNormalView() && !FightFacts::fight_status.isTower())
    table.fight_emotions->talk_btn->SetActive(true);
  // This stays last: until here the cards are still falling or unrevealed.
  table.waiting_starting = false;
}

/// The coin joins the half of the one who begins, and leaves with it.
void FightPvPEnter_v02::FlyCoinTo(bool is_my_turn) {
  Object& coin = tween_scale_coin->object();
  auto& flight = coin.GetOrAdd<TweenPosition>();
  flight.from = coin.position;
  coin.SetParent((is_my_turn ? tween_my_part : tween_enemy_part)->object(), true);
  flight.to = is_my_turn ? next_coin_pos_my : next_coin_pos_enemy;
  flight.Restart();
}

void FightPvPEnter_v02::ShowSummons() {
  if (!FightFacts::fight_status.isResurectAllowed()) return;
  UIFight& table = Table();
  FightKind::Current().PrepareTable(table);
  // In a clan war the panel appears as well, but gets no cards from here.
  if (!FightFacts::fight_status.isClanWar())
    table.resurrectCardsPanel->Set(FightFacts::panel_data.resurrectCards, FightFacts::panel_data.enemyResurrectCards);
  table.resurrectCardsPanel->SetActive(true, FightFacts::fight_status.isIceArena());
  table.resurrectCardsPanel->PlayAnimation();
}
