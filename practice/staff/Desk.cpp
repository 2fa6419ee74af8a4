// What the staff do to a player from that player's page: sanctions, grants, accounts and rights.

#include "practice/staff/Desk.h"

#include <algorithm>
#include <climits>
#include <ranges>

#include "base/Numbers.h"
#include "practice/arena/Arena.h"
#include "practice/company/Company.h"
#include "practice/profile/Showing.h"
#include "practice/reward/Grant.h"
#include "practice/shop/StaffGifts.h"
#include "practice/staff/Sanctions.h"

namespace practice {
namespace {

// Being 64 bits wide, it also widens the products with an int of hours: INT_MAX hours make about
// 7.7e12 seconds, which would overflow an int.
constexpr std::int64_t kSecondsOfAnHour = 3600;
constexpr int kLongestHistory = 100;

// One entry of the staff's log, written by Note and read back by TellHistory. The type goes to the
// client as its number, so new types belong at the end. "moder" is who acted, "user" whom it
// concerned, and hours stays 0 for actions without a duration.
struct StaffAction {
  enum Type { Ban = 1, Silence, Block, Unban, DeleteMessages, Gift };
  Id id = 0, moder = 0, user = 0;
  int type = 0, hours = 0;
  std::int64_t date = 0;
  std::string reason;
  KEPT(id, moder, user, type, hours, date, reason)
};

/// What only the staff are told of a player.
struct StaffFile {
  std::string locale;  // the language that they look after as a moderator; empty: their own
  std::string build;   // of the client that they last played with
  KEPT(locale, build)
};

// Until ChangeLocale has set one, the locale is the language that the player plays in.
std::string LocaleOf(const Player& player) {
  const std::string& locale = player.State<StaffFile>().locale;
  return locale.empty() ? player.language : locale;
}

// Logs the action and then answers with the profile. Callers make their changes first, so that the
// profile shows them.
void Note(Call& call, const Player& player, StaffAction::Type type, int hours = 0) {
  call.game.Add(StaffAction{.moder = call.sender.id,
                            .user = player.id,
                            .type = type,
                            .hours = hours,
                            .date = call.game.Time(),
                            .reason = call.question.Text("reason")});
  TellProfile(call, player);
}

/// Runs an operation on the player concerned, who has to rank below the one who asks.
template <void (*operation)(Call&, Player&)>
void OnJunior(Call& call) {
  Player& player = PlayerConcerned(call);
  // Equals are refused as well, and with them anybody who names their own id.
  if (player.rank >= call.sender.rank) return call.Refuse(Error::Forbidden);
  operation(call, player);
}

/// By name, else by id; no profile when there is nobody.
void FindUser(Call& call) {
  // The name goes first, so a player who is called "123" is found before the one with id 123. Text
  // that isn't a number is looked up as id 0.
  std::string text = call.question.Text("find");
  Player* found = call.game.PlayerByName(text);
  if (!found) found = call.game.PlayerById(ParseInt(text).value_or(0));
  if (found) TellProfile(call, *found);
}

// Sanctions.

void Ban(Call& call, Player& player) {
  int hours = call.question.Number("hours", 1, INT_MAX);
  Sanctions& imposed = player.State<Sanctions>();
  imposed.silence = call.question.Flag("silence");
  if (imposed.silence && !call.sender.Has(Right::Silence)) return call.Refuse(Error::Forbidden);
  // A new ban replaces the old end instead of adding to it. At time 1,000,000 a ban of 2 hours
  // ends at 1,007,200, whatever was in force before.
  imposed.bannedUntil = call.game.Time() + hours * kSecondsOfAnHour;
  imposed.banReason = call.question.Text("reason");
  // Both duties of a keeper are optional, and one that doesn't announce bans has a null pointer
  // here.
  if (call.question.Flag("withMessage"))
    for (const MessageKeeper::Duties& keeper : MessageKeeper::All())
      if (keeper.announceBan) keeper.announceBan(call.sender, player, hours, imposed.banReason);
  // A ban that also silences is logged as Silence, so the history tells the two apart without a
  // further field.
  Note(call, player, imposed.silence ? StaffAction::Silence : StaffAction::Ban, hours);
}

// A block has an end and a reason of its own and leaves a ban as it is, so both can be in force at
// once.
void Block(Call& call, Player& player) {
  int hours = call.question.Number("hours", 1, INT_MAX);
  player.State<Sanctions>().blockedUntil = call.game.Time() + hours * kSecondsOfAnHour;
  player.State<Sanctions>().blockReason = call.question.Text("reason");
  Note(call, player, StaffAction::Block, hours);
}

// Puts back the whole of Sanctions, so ban, silence and block go together, along with their
// reasons.
void Unban(Call& call, Player& player) {
  player.State<Sanctions>() = {};
  Note(call, player, StaffAction::Unban);
}

void DeleteMessages(Call& call, Player& player) {
  bool lettersToo = call.question.Flag("mail");
  // Letters need a second right beyond that of the route. The check comes before the keepers are
  // called, so that a refused call deletes nothing.
  if (lettersToo && !call.sender.Has(Right::DeletePostMessages)) return call.Refuse(Error::Forbidden);
  for (const MessageKeeper::Duties& keeper : MessageKeeper::All())
    if (keeper.deleteAllOf) keeper.deleteAllOf(call.game, player.id, lettersToo);
  Note(call, player, StaffAction::DeleteMessages);
}

// Here "rights" is the number of the rank, not the set of rights that Appoint fills.
JSONObject InShort(const Player& player) {
  JSONObject told;
  told.Add("id", player.id).Add("name", player.name).Add("avatarId", player.avatarId);
  return told.Add("rights", static_cast<int>(player.rank));
}

/// The newest first.
void TellHistory(Call& call, Id StaffAction::* party, Id id) {
  // The member pointer chooses the side to search by: the user for a player's history, the
  // moderator for what a member of staff has done.
  JSONArray lines;
  for (const StaffAction& action : call.game.All<StaffAction>() | std::views::values | std::views::reverse) {
    if (action.*party != id || action.type == StaffAction::Gift) continue;
    JSONObject line(ToJson(action));
    // The record holds bare ids, while the client gets a short block for each party. Since at()
    // throws for an unknown id, whoever is named in the log has to stay among the players.
    line.Add("moder", InShort(call.game.Players().at(action.moder)));
    lines.Add(line.Add("user", InShort(call.game.Players().at(action.user))));
    // Counted after the filter, so entries that were skipped don't use up the hundred lines.
    if (lines.Length() == kLongestHistory) break;
  }
  call.answer.Add("banHistory", lines);
}
void PlayerHistory(Call& call) { TellHistory(call, &StaffAction::user, call.question.Long("userId")); }
void ModeratorHistory(Call& call) { TellHistory(call, &StaffAction::moder, call.question.Long("moderId")); }

// Grants.

/// The amount in a field; one above the limit of data/staff.json refuses the call.
int Limited(Call& call, const char* field) {
  // The limit holds in both directions: with 500 in the data, -500 to 500 pass and 501 is refused.
  // The 0 returned after a refusal is also a valid amount, so callers have to look at call.refusal
  // before they change anything.
  int amount = call.question.Number(field), limit = call.game.Data("staff").GetObject("grantLimits").GetInt(field);
  if (amount >= -limit && amount <= limit) return amount;
  call.Refuse(Error::GrantLimit);
  return 0;
}

/// A negative amount takes away, down to nothing.
void GiveOrTake(Call& call, const char* field, int Player::* purse, int Reward::* gift) {
  // The purse and the gift have to name the same resource, since giving goes through Grant and
  // taking works on the purse itself. With 30 in the purse, an amount of -50 grants 0 and leaves
  // max(0, 30 - 50) = 0, while an amount of 50 grants 50 and then subtracts nothing.
  Player& player = PlayerConcerned(call);
  int amount = Limited(call, field);
  if (call.refusal) return;
  Reward reward{.isBought = true};
  reward.*gift = std::max(amount, 0);
  Grant(player, reward);
  player.*purse = std::max(0, player.*purse + std::min(amount, 0));
  NoteGrant(call, player);
}
void GrantSilver(Call& call) { GiveOrTake(call, "silver", &Player::silver, &Reward::silver); }
void GrantGold(Call& call) { GiveOrTake(call, "gold", &Player::gold, &Reward::gold); }
void GrantKeys(Call& call) { GiveOrTake(call, "keys", &Player::keys, &Reward::keys); }
void GrantHeroExperience(Call& call) { GiveOrTake(call, "exp", &Player::exp, &Reward::experience); }

/// The player opens it as a chest, with their next visit to the shop.
void GrantCardExperience(Call& call) {
  Player& player = PlayerConcerned(call);
  // Both fields are read before the refusal is looked at, so one check serves for both limits.
  int each = Limited(call, "cardExp"), count = Limited(call, "cardExpCount");
  if (call.refusal) return;
  // Unlike the purses, cards can't lose experience this way: zero and negative numbers are
  // refused.
  if (each < 1 || count < 1) return call.Refuse(Error::BadRequest);
  Reward gift;
  // Each chosen card gets the full amount, it isn't shared out: "cardExp" 50 with "cardExpCount" 3
  // asks for 50 on each of three cards.
  for (int cardId : SomeOwnCards(player, count)) gift.cardExperience[cardId] = each;
  LeaveStaffGift(player, gift);
  NoteGrant(call, player);
}

void GrantPremium(Call& call) {
  Player& player = PlayerConcerned(call);
  // The limit applies to days, before they become hours: 7 days pass as 7 and turn into 168 hours.
  int hours = Limited(call, "days") * 24;
  if (call.refusal) return;
  Grant(player, {.premiumId = call.question.Number("premiumId", 1, 2), .premiumHours = std::max(hours, 0)});
  // Only a player with a premium can lose time from it. An amount of -2 days is -48 hours and
  // moves the end 172,800 seconds back.
  if (hours < 0 && player.premiumId != 0) {
    player.premiumUntil += hours * kSecondsOfAnHour;
    // The end may now lie in the past, so the hooks that follow the time run once more before the
    // profile is told.
    Area::Each(&Hooks::asTimePassesFor, player);
  }
  NoteGrant(call, player);
}

// Accounts and rights.

/// The client goes on with this token beside its own.
void ActAs(Call& call) {
  Player& player = PlayerConcerned(call);
  // Equal ranks pass here, unlike in OnJunior, which is why this handler finds its player and
  // compares the ranks itself.
  if (player.rank > call.sender.rank) return call.Refuse(Error::Forbidden);
  call.answer.Add("token", player.token).Add("user", PlayerBlock(player));
}

// Erasing a kind that isn't linked does nothing, so a repeated request simply answers with the
// profile. Changes to accounts leave no entry in the staff's log.
void Unlink(Call& call, Player& player, std::initializer_list<const char*> kinds) {
  for (const char* kind : kinds) player.accounts.erase(kind);
  TellProfile(call, player);
}
// The game account covers the Google and the Apple id together. Sign in with Apple is a separate
// kind with its own request.
void UnlinkGameAccount(Call& call, Player& player) { Unlink(call, player, {"googleId", "appleId"}); }
void UnlinkFacebook(Call& call, Player& player) { Unlink(call, player, {"facebookId"}); }
void UnlinkAppleId(Call& call, Player& player) { Unlink(call, player, {"signInWithAppleId"}); }

/// Whoever holds those accounts gets into the target's game, so it too has to rank below the one who asks.
void MoveLinks(Call& call, Player& player) {
  Player* target = call.game.PlayerById(call.question.Long("targetId"));
  if (!target || target == &player || IsInCompany(*target)) return call.Refuse(Error::BadRequest);
  if (target->rank >= call.sender.rank) return call.Refuse(Error::Forbidden);
  // The player's links are emptied while the loop runs over the old ones. A kind that the target
  // already has is overwritten and its other kinds stay: Google A moved onto Google B and Facebook
  // C gives Google A and Facebook C.
  for (const auto& [kind, account] : std::exchange(player.accounts, {})) target->accounts[kind] = account;
  TellProfile(call, player);
}

/// A player becomes a moderator, any member of staff a player.
void ChangeRank(Call& call, Player& player) {
  Appoint(player, player.rank == Rank::Player ? Rank::Moderator : Rank::Player);
  TellProfile(call, player);
}

void ChangeLocale(Call& call) {
  Player& player = PlayerConcerned(call);
  std::string locale = call.question.Text("locale");
  // An empty text is refused too, so a locale once set can be changed here but not cleared. The
  // player's own language stays as it was.
  if (locale != "RU" && locale != "EN") return call.Refuse(Error::BadRequest);
  player.State<StaffFile>().locale = locale;
  TellProfile(call, player);
}

/// The highest ranks first.
void ListStaff(Call& call) {
  JSONArray staff;
  // One pass over the players for each rank keeps the ranks together; within a rank the order is
  // that of Players().
  for (Rank rank : {Rank::Administrator, Rank::Support, Rank::Moderator})
    for (const auto& [id, player] : call.game.Players())
      if (player.rank == rank) staff.Add(InShort(player));
  call.answer.Add("forum", JSONObject().Add("modersList", staff));
}

// Ordinary players have no such key in their block at all.
void TellLocale(Player& player, JSONObject& user) {
  if (player.rank != Rank::Player) user.Add("playerRatingLocale", LocaleOf(player));
}

void NoteBuild(Call& call) {
  // When a member of staff acts as the player, the sender is somebody else and the build is that
  // of the staff's client, so it isn't kept. Otherwise "v" 1.4 with "build" 17 is stored as
  // "1.4.17".
  if (&call.sender == &call.player && call.question.Has("build"))
    call.player.State<StaffFile>().build = call.question.Text("v") + "." + call.question.Text("build");
}

// Operations that take a player as well as the call enter this table through OnJunior, which finds
// the player and compares the ranks. Handlers that take just the call look up whom they concern
// themselves.
const Area desk{{
                    {"/api/forum/getModersList", ListStaff},
                    {"/api/moder/findUser", FindUser, Who::Moderator},
                    {"/api/moder/banHistory", PlayerHistory, Who::Moderator},
                    {"/api/moder/banModerHistory", ModeratorHistory, Who::Moderator},
                    {"/api/moder/ban", OnJunior<Ban>, Who::Moderator, Right::Ban},
                    {"/api/moder/block", OnJunior<Block>, Who::Moderator, Right::Block},
                    {"/api/moder/unBan", OnJunior<Unban>, Who::Moderator, Right::Unban},
                    {"/api/moder/deleteMessages", OnJunior<DeleteMessages>, Who::Moderator, Right::DeleteUserMessages},
                    {"/api/moder/giveSilver", GrantSilver, Who::Moderator, Right::GiveResources},
                    {"/api/moder/giveGold", GrantGold, Who::Moderator, Right::GiveResources},
                    {"/api/moder/keys", GrantKeys, Who::Moderator, Right::GiveResources},
                    {"/api/moder/addExp", GrantHeroExperience, Who::Moderator, Right::GiveResources},
                    {"/api/moder/addReward", GrantCardExperience, Who::Moderator, Right::GiveResources},
                    {"/api/moder/addPremium", GrantPremium, Who::Moderator, Right::GiveResources},
                    {"/api/moder/login", ActAs, Who::Moderator, Right::LoginAsUser},
                    {"/api/moder/gaClear", OnJunior<UnlinkGameAccount>, Who::Moderator, Right::ChangeSocial},
                    {"/api/moder/facebookClear", OnJunior<UnlinkFacebook>, Who::Moderator, Right::ChangeSocial},
                    {"/api/moder/signInWithAppleIdClear", OnJunior<UnlinkAppleId>, Who::Moderator, Right::ChangeSocial},
                    {"/api/moder/replaceSocial", OnJunior<MoveLinks>, Who::Moderator, Right::ChangeSocial},
                    {"/api/moder/setModer", OnJunior<ChangeRank>, Who::Moderator, Right::SetModerator},
                    {"/api/moder/setLocale", ChangeLocale, Who::Moderator, Right::SetModerator},
                },
                {.toPlayerBlock = TellLocale, .toMainState = NoteBuild}};

}  // namespace

// Throwing instead of refusing lets callers use the reference without a check.
Player& PlayerConcerned(Call& call) {
  Player* player = call.game.PlayerById(call.question.Long("userId"));
  if (!player) throw BadRequest("there is no such player");
  Area::Each(&Hooks::asTimePassesFor, *player);  // or their new day would sweep a gift away
  return *player;
}

// The log keeps grants under their own type, which the histories of sanctions leave out.
void NoteGrant(Call& call, const Player& player) { Note(call, player, StaffAction::Gift); }

// The rights are replaced as a whole, so none of the former rank's, nor any given singly, survive.
// Assigning player.rank alone would leave the old set in place.
void Appoint(Player& player, Rank rank) {
  player.rank = rank;
  const char* usual = rank == Rank::Moderator ? "moderator" : rank == Rank::Support ? "support" : "";
  player.rights = Read<std::set<std::string>>(player.game->Data("staff").GetObject("rights").Get(usual));
}

void AddStaffFacts(const Call& call, const Player& player, JSONObject& profile) {
  if (JSONObject ban = BanAnswer(player)) profile.Add("ban", ban);
  // What follows depends on the rank of the one who asks, not of the player shown. Everybody else
  // gets no more than the ban.
  if (call.sender.rank == Rank::Player) return;
  // The staff learn which kinds of account are linked, not the account ids themselves.
  auto has = [&](const char* kind) { return player.accounts.contains(kind); };
  profile.Add("apple", has("appleId")).Add("google", has("googleId")).Add("faceBook", has("facebookId"));
  profile.Add("signInWithApple", has("signInWithAppleId")).Add("locale", LocaleOf(player));
  profile.Add("gameVersion", player.State<StaffFile>().build);
  if (call.sender.rank >= Rank::Support) profile.Add("ip", "127.0.0.1");  // nobody else can reach this server
}

}  // namespace practice
