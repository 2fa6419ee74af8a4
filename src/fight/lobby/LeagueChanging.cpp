/*
 * Plays the change from one league to another as a timed routine: a glow rises for half a second,
 * the caller's action redraws the league at its peak, and the glow falls again. Both directions
 * reset first, which stops a change still running, so two of them don't work on the same tweens.
 */
#include "fight/lobby/LeagueChanging.h"

#include "data/Player.h"
#include "net/Raised.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"

void LeagueChanging::OnCreated() {
  league_emission->from = 0;
  league_avatar_old_alpha->to = 0;
  league_avatar_old_alpha->duration = 0.5f;
  league_scale_tween->from = {0.5f, 0.5f};
  league_scale_tween->curve = Curves::Get("jumping");
  ResetAll();
}

void LeagueChanging::ResetAll() {
  StopRoutines();
  // The glow rests at its start, which is invisible, and the old emblem at its end, which is faded
  // out.
  league_emission->ToStart();
  league_avatar_old_alpha->ToEnd();
  rating->SetActive(false);
}

void LeagueChanging::ChangeUp(std::function<void()> change_action) {
  ResetAll();
  Change(true, std::move(change_action));
}

void LeagueChanging::ChangeDown(std::function<void()> change_action) {
  ResetAll();
  Change(false, std::move(change_action));
}

Routine LeagueChanging::Change(bool up, std::function<void()> change_action) {
  Raised busy{in_process};
  AudioManager::Play(up ? AudioList::RewardArenaRankInc : AudioList::RewardArenaStarDec);
  league_emission->duration = 0.5f;
  league_emission->Restart();
  co_await Seconds{0.5};
  change_action();
  if (up) {
    league_scale_tween->Restart();
    league_firework->Play();
    co_await Seconds{0.2};
    league_emission->duration = 0.4f;
  } else {
    league_wind->Play();
    // The action has just drawn the lower league, so the old emblem starts opaque over it and
    // fades.
    league_avatar_old_alpha->Restart();
  }
  league_emission->Restart(false);
}

// Gains get a sign of their own: 5 gives "+5", 0 gives "0" and -5 gives "-5".
void LeagueChanging::ChangeRating(int value) { ShowRating((value >= 1 ? "+" : "") + std::to_string(value)); }

void LeagueChanging::JustShowRating() {
  ShowRating(FormatStringTool::ToStringWithSpaces(Player::league.legend_rating));
}

void LeagueChanging::ShowRating(const std::string& text) {
  rating->SetText(text);
  rating->SetActive(true);
  rating->object().scale = {0, 0};
  TweenScale::Begin(rating->object(), 0.3f, {1, 1});
}
