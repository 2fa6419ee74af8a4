// Who is playing: tokens, names and the outside accounts that lead back to a player.

#include "practice/Operations.h"

namespace {

// 408: `Bind` got no account, or this player has another of that kind. 417: `Save` got an unknown
// account and no name.
enum Refused { NoCharacterBound = 408, NoneSaved = 417 };

constexpr int kSocialReward = 50;

void AnswerAs(Call& call, PracticePlayer& player) { call.answer.Add("token", player.token).Add("user", player.user); }

/// The outside account that a form names; an empty id when it names none.
std::pair<std::string, std::string> AccountOf(const Question& question) {
  // The first kind with a value wins, so a form that names both a "googleId" and a "facebookId" is
  // treated as a Google one.
  for (const char* kind : {"googleId", "appleId", "signInWithAppleId", "facebookId"})
    if (std::string account = question.Text(kind); !account.empty()) return {kind, account};
  return {};
}

// Makes a new player on each call and answers with their token, which the client needs for later
// requests. Only "RU" changes the language; any other leaves the default.
void TrackInstall(Call& call) {
  PracticePlayer& player = call.game.NewPlayer();
  if (call.question.Text("language") == "RU") player.Set("language", "RU");
  AnswerAs(call, player);
}

/// The character of the platform account, else the one that is playing.
void Login(Call& call) {
  auto [kind, account] = AccountOf(call.question);
  // An account that nobody owns isn't bound here; the client just goes on with its present player.
  PracticePlayer* saved = account.empty() ? nullptr : call.game.PlayerByAccount(kind, account);
  AnswerAs(call, saved ? *saved : call.player);
}

// Gives the playing character a name and, if the form has one, an account. If that account belongs
// to someone else, the answer switches to that owner and nothing is saved.
void Save(Call& call) {
  auto [kind, account] = AccountOf(call.question);
  PracticePlayer& player = call.player;
  PracticePlayer* owner = account.empty() ? nullptr : call.game.PlayerByAccount(kind, account);
  if (owner && owner != &player) return AnswerAs(call, *owner);

  std::string name = call.question.Text("name");
  // An unknown account without a name is a client looking for an old character, so there is
  // nothing to save.
  if (name.empty() && !account.empty()) return call.Refuse(NoneSaved);
  // All refusals come before the first change, so a refused save leaves the player as they were.
  if (int error = call.game.CheckName(name, player)) return call.Refuse(error);
  player.Set("name", name);
  player.Set("avatarId", call.question.Number("avatarId"));
  player.user.Remove("notSaved");
  if (!account.empty()) player.accounts[kind] = account;
  AnswerAs(call, player);
}

/// Binds an outside account, or leads to the character that it belongs to already.
void Bind(Call& call) {
  auto [kind, account] = AccountOf(call.question);
  PracticePlayer* owner = call.game.PlayerByAccount(kind, account);
  // Also the way out when the account is already this player's own, so binding twice does no harm.
  if (owner) return AnswerAs(call, *owner);
  std::string& own = call.player.accounts[kind];
  // One account of each kind: a player who has a "googleId" must not get a second one over it.
  if (account.empty() || !own.empty()) return call.Refuse(NoCharacterBound);
  own = account;
  if (kind == "signInWithAppleId" || kind == "facebookId") call.player.Set(kind, account);
  AnswerAs(call, call.player);
}

void AttachFacebook(Call& call) {
  Bind(call);
  // `Bind` may have answered as another owner. Then this player's id differs from the one asked
  // for, and no gold is given.
  if (call.player.accounts["facebookId"] != call.question.Text("facebookId") || call.player.socialRewardTaken) return;
  // The mark outlasts `DetachFacebook`, so detaching and attaching again doesn't pay twice.
  call.player.socialRewardTaken = true;
  call.player.Give("gold", kSocialReward);
  AnswerAs(call, call.player);
}

// The id is taken from the accounts, which lead back to the player, and from the user block that
// the client receives.
void DetachFacebook(Call& call) {
  call.player.accounts.erase("facebookId");
  call.player.user.Remove("facebookId");
}

void Social(Call& call) {
  // Announces 0 once the reward is taken, in step with what `AttachFacebook` would pay.
  int gold = call.player.socialRewardTaken ? 0 : kSocialReward;
  call.answer.Add("facebookReward", JSONObject().Add("gold", gold));
}

void Accept(Call&) {}

}  // namespace

std::vector<Operation> SessionOperations() {
  using enum Operation::For;
  // The three addresses that save an id share `Bind`, because `AccountOf` tells the kind by the
  // field that is filled, not by the path.
  return {
      {"/api/auth/trackInstall", TrackInstall, Anybody},
      {"/api/auth/savePartner", Accept, Anybody},
      {"/api/auth/start", Login},
      {"/api/auth/login", Login},
      {"/api/auth/save", Save},
      {"/api/auth/saveGoogleId", Bind},
      {"/api/auth/saveAppleId", Bind},
      {"/api/auth/saveSignInWithAppleId", Bind},
      {"/api/auth/attachFB", AttachFacebook},
      {"/api/auth/detachFB", DetachFacebook},
      {"/api/auth/social", Social},
      {"/api/auth/facebookFriends", Accept},
  };
}
