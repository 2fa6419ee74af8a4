// Who is playing: tokens, names and the outside accounts that lead back to a player.

#include "practice/Area.h"
#include "practice/company/Company.h"
#include "practice/profile/Names.h"
#include "practice/reward/Grant.h"
#include "text/StringTools.h"

namespace practice {
namespace {

constexpr int kSocialReward = 50;

struct SocialReward {
  bool taken = false;
  KEPT(taken)
};

void AnswerAs(Call& call, Player& player) {
  call.answer.Add("token", player.token);
  if (&player != &call.player) call.answer.Add("user", PlayerBlock(player));
}

/// The outside account that a form names; an empty id when it names none. Friends know each other's Facebook ids, so
/// that one needs the access token that it is made from; the others nobody but their owner knows.
std::pair<std::string, std::string> AccountOf(const Question& question) {
  for (const char* kind : {"googleId", "appleId", "signInWithAppleId"})
    if (std::string account = question.Text(kind); !account.empty()) return {kind, account};
  std::string account = question.Text("facebookId");
  std::string own = "desktop-facebook-" + StringTools::CalculateMD5Hash(question.Text("accessToken"));
  if (!account.empty() && account != own) throw BadRequest("this isn't the account's access token");
  return {"facebookId", account};
}

void TrackInstall(Call& call) {
  Player& player = call.game.Newcomer();
  bool isNamed = player.name != Game::NumberedName(player.id, player.language);
  if (call.question.Text("language") == "RU") player.language = "RU";
  if (!isNamed) player.name = Game::NumberedName(player.id, player.language);
  AnswerAs(call, player);
}

/// The character of the platform account, else the one that is playing.
void Login(Call& call) {
  auto [kind, account] = AccountOf(call.question);
  Player* saved = call.game.PlayerByAccount(kind, account);
  AnswerAs(call, saved ? *saved : call.player);
}

void Save(Call& call) {
  auto [kind, account] = AccountOf(call.question);
  Player& player = call.player;
  Player* owner = call.game.PlayerByAccount(kind, account);
  if (owner && owner != &player) return AnswerAs(call, *owner);

  std::string name = call.question.Text("name");
  if (name.empty() && !account.empty()) return call.Refuse(Error::NoSavedCharacter);
  if (auto error = CheckName(player, name)) return call.Refuse(*error);
  player.name = name;
  player.avatarId = call.question.Number("avatarId", 0, call.Data("looks").GetArray("avatars").Length() - 1);
  player.saved = true;
  if (!account.empty()) player.accounts[kind] = account;
  AnswerAs(call, player);
}

/// Binds an outside account, or leads to the character that it belongs to already.
void Bind(Call& call) {
  auto [kind, account] = AccountOf(call.question);
  if (Player* owner = call.game.PlayerByAccount(kind, account)) return AnswerAs(call, *owner);
  if (account.empty() || call.player.accounts.contains(kind)) return call.Refuse(Error::NoCharacterBound);
  call.player.accounts[kind] = account;
  AnswerAs(call, call.player);
}

void AttachFacebook(Call& call) {
  Bind(call);
  if (call.game.PlayerByAccount("facebookId", call.question.Text("facebookId")) != &call.player) return;
  if (!std::exchange(call.player.State<SocialReward>().taken, true)) Grant(call.player, {.gold = kSocialReward});
}

void DetachFacebook(Call& call) { call.player.accounts.erase("facebookId"); }

void Social(Call& call) {
  int gold = call.player.State<SocialReward>().taken ? 0 : kSocialReward;
  call.answer.Add("facebookReward", JSONObject().Add("gold", gold));
}

/// Who of these friends plays here, and as whom. Those that nobody has linked an account for are of the company.
void Friends(Call& call) {
  const std::vector<Id>& company = CompanyOf(call.game);
  std::size_t next = 0;
  JSONArray friends;
  for (const JSONValue& id : call.question.List("friendsIds")) {
    std::string account = id.AsString();
    Player* player = call.game.PlayerByAccount("facebookId", account);
    if (!player && next < company.size()) player = call.game.PlayerById(company[next++]);
    if (!player) break;
    friends.Add(JSONObject()
                    .Add("facebookId", account)
                    .Add("id", player->id)
                    .Add("name", player->name)
                    .Add("avatarId", player->avatarId));
  }
  call.answer.Add("friends", friends);
}

const Area session{{
    {"/api/auth/trackInstall", TrackInstall, Who::Anybody},
    {"/api/auth/savePartner", Accept, Who::Anybody},
    {"/api/auth/start", Login},
    {"/api/auth/login", Login},
    {"/api/auth/save", Save},
    {"/api/auth/saveGoogleId", Bind},
    {"/api/auth/saveAppleId", Bind},
    {"/api/auth/saveSignInWithAppleId", Bind},
    {"/api/auth/attachFB", AttachFacebook},
    {"/api/auth/detachFB", DetachFacebook},
    {"/api/auth/social", Social},
    {"/api/auth/facebookFriends", Friends},
}};

}  // namespace
}  // namespace practice
