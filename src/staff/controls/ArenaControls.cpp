// The staff's controls in the arena, the tournament and a fight. Only layouts name them.

#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "fight/lobby/FightEnter.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "staff/Forms.h"
#include "staff/ModerControllsRequest.h"
#include "staff/RevealObject.h"
#include "staff/Typed.h"

// Asks for an amount in a number form and hands it to a queued request. UpdateArenaInfo goes along
// as the answer's callback and sends FightEnter, so the arena's data is asked for again after the
// change was answered, not before.
class RevealModerArenaControls : public RevealObject {
public:
  FIELDS(RevealModerArenaControls, OnAddLeagueStars, OnAddLegendRating)

  void OnAddLeagueStars() {
    AskForNumber("Выдать/отнять звезды", {"stars", "Количество звезд", 1}, [](int stars) {
      Queue("Moder_AddArenaStars", &ModerControllsRequest::SendAddLeagueStars, stars, UpdateArenaInfo);
    });
  }
  void OnAddLegendRating() {
    AskForNumber("Выдать/отнять очки рейтинга", {"rating", "Очки рейтинга", 100}, [](int rating) {
      Queue("Moder_AddArenaLegendRating", &ModerControllsRequest::SendAddLegendRating, rating, UpdateArenaInfo);
    });
  }

private:
  static void UpdateArenaInfo(const JSONObject&) { Queue("back_toFightWait", &FightEnter::Send); }
};

class RevealModerTournamentControlls : public RevealObject {
public:
  Ref<TextInput> honorInput;
  FIELDS(RevealModerTournamentControlls, honorInput, OnChangeHonor, OnGiveLife)

  void OnChangeHonor() {
    PlayClick();
    // Text that yields no number counts as 0, and the request is queued all the same.
    Queue("MODER_CHANGE_HONOR", &ModerControllsRequest::SendChangeHonor, TypedNumber(*honorInput).value_or(0), {});
    // The change above passes an empty callback, so the refresh is queued here instead. Keep it
    // second: queued first, it could fetch the tournament as it was before the change.
    TournamentUpdate();
  }
  void OnGiveLife() {
    PlayClick();
    Queue("MODER_GIVE_LIFE", &ModerControllsRequest::SendGiveLife, {});
    TournamentUpdate();
  }

private:
  static void TournamentUpdate() { Queue("TOURNAMENT_UPDATE", &FightTournamentRequest::Send); }
};

/// Whoever acts as a player needn't stay in that player's fight.
class RevealModerFightControlls : public RevealObject {
public:
  Ref<Object> LeaveFightButton;
  FIELDS(RevealModerFightControlls, LeaveFightButton, OnLeaveFightPress)

  void Reveal() override {
    RevealObject::Reveal();
    // Comes after the base call so that this line has the last word on the button: it shows only
    // while a temporary user is set.
    LeaveFightButton->SetActive(Player::TempUser().has_value());
  }
  void OnLeaveFightPress() {
    // Set before the state changes, so that code which runs on the switch to the main menu already
    // sees the flag.
    Player::IgnoreTempUserFight = true;
    StateMachine::SetState(GameState::MainMenu);
  }
};

LAYOUT_COMPONENT(RevealModerArenaControls)
LAYOUT_COMPONENT(RevealModerTournamentControlls)
LAYOUT_COMPONENT(RevealModerFightControlls)
