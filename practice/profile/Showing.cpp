// What anybody may see of a player, and the ratings of players and clans.

#include "practice/profile/Showing.h"

#include <algorithm>

#include "base/Utf8.h"
#include "practice/arena/Arena.h"
#include "practice/clan/Clan.h"
#include "practice/company/Company.h"
#include "practice/profile/Progress.h"
#include "practice/profile/Ranking.h"
#include "practice/pve/Quests.h"
#include "practice/staff/Desk.h"

namespace practice {
namespace {

constexpr int kLongestStatus = 60;

struct Biography {
  std::string status;
  std::int64_t beganAt = 0;
  int wins = 0;
  KEPT(status, beganAt, wins)
};

// Throws for an unknown id, so the callers can use the reference without a check.
const Player& PlayerAskedFor(Call& call) {
  auto found = call.game.Players().find(call.question.Long("id"));
  if (found == call.game.Players().end()) throw BadRequest("no such player");
  return found->second;
}

/// The computer's players have one in the reader's language.
std::string StatusOf(Call& call, const Player& player) {
  const std::string& written = player.State<Biography>().status;
  if (!written.empty() || !IsInCompany(player)) return written;
  JSONArray statuses = call.Data("company").GetArray("statuses");
  // The id picks the text, so a player keeps the same one from view to view: with 10 statuses, id
  // 47 has the one at index 7.
  return statuses.begin()[player.id % statuses.Length()].AsString();
}

JSONObject ShownCard(const Card& card) { return JSONObject(ToJson(card)).Add("isNew", false); }

void View(Call& call) { TellProfile(call, PlayerAskedFor(call)); }

void ViewCards(Call& call) {
  JSONArray cards;
  for (const Card& card : PlayerAskedFor(call).cards) cards.Add(ShownCard(card));
  call.answer.Add("userCards", cards);
}

void ChangeStatus(Call& call) {
  std::string status = call.question.Text("status");
  // The limit is in characters of the text, not bytes, and exactly 60 still passes. The old status
  // stays when the new one is refused.
  if (utf8text::Length(status) > kLongestStatus) return call.Refuse(Error::BadRequest);
  call.player.State<Biography>().status = status;
  TellProfile(call, call.player);
}

/// Who begins above the first level has a past.
void BeginBiography(Player& player, const JSONObject&) {
  // Each level above the first stands for four days, and the wins are the square of those levels:
  // level 6 gives 20 days and 25 wins, level 1 gives none of either.
  std::int64_t risen = player.level - 1;
  player.State<Biography>() = {.beganAt = player.game->Time() - risen * 4 * 24 * 3600,
                               .wins = static_cast<int>(risen * risen)};
}

void CountWin(Player& player, const Deed& deed) {
  if (deed.kind == Deed::WonFight || deed.kind == Deed::BeatBoss) ++player.State<Biography>().wins;
}

// Ratings.

int CardLevelsOf(const Player& player) {
  int levels = 0;
  for (const Card& card : player.cards) levels += card.level;
  return levels;
}

/// Near a player are those of their language, and two thirds of the computer's.
void PlayerRating(Call& call) {
  // Any tag other than "GLO" means the local rating, and any sort other than 0 means the one by
  // card levels.
  bool isLocal = call.question.Text("tag") != "GLO", isArena = call.question.Number("sort") == 0;
  std::vector<Ranked> all;
  for (const auto& [id, player] : call.game.Players()) {
    if (isLocal && (IsInCompany(player) ? id % 3 == 0 : player.language != call.player.language)) continue;
    const Standing& standing = player.State<Standing>();
    // SortByPlace puts greater numbers first, so the league is negated to let league 1 stand
    // before league 2. Rating and then stars decide within a league.
    if (isArena) all.push_back({{-standing.league, standing.rating, standing.stars}, id});
    else all.push_back({{CardLevelsOf(player)}, id});
  }
  call.answer.Add("rating", PageOf(call.question, std::move(all), call.player.id, [&](Id id) {
                    const Player& player = call.game.Players().at(id);
                    // Both numbers are sent whichever of them the list was sorted by.
                    return MemberAnswer(player)
                        .Add("rating", CardLevelsOf(player))
                        .Add("legendRating", player.State<Standing>().rating);
                  }));
}

void ClanRating(Call& call) {
  // Zero for a player without a clan. No row then matches, and PageOf begins a page that should be
  // centred on their own clan at the top instead.
  Id own = std::as_const(call.player).State<Membership>().clanId;
  std::vector<Ranked> all;
  // The player's own clan is let in whatever its language, so that the page can be centred on it;
  // clans in English are shown to everybody.
  for (const auto& [id, clan] : call.game.All<Clan>())
    if (call.question.Text("tag") == "GLO" || id == own || clan.language == call.player.language ||
        clan.language == "EN")
      all.push_back({{clan.level, clan.exp}, id});
  // PageOf writes the place under "id", so the clan's own id travels as "clanId".
  call.answer.Add("ratingClans", PageOf(call.question, std::move(all), own, [&](Id id) {
                    const Clan& clan = call.game.All<Clan>().at(id);
                    return JSONObject()
                        .Add("clanId", id)
                        .Add("name", clan.name)
                        .Add("level", clan.level)
                        .Add("avatarId", clan.avatarId);
                  }));
}

const Area showing{{
                       {"/api/profile/view", View},
                       {"/api/profile/cards", ViewCards},
                       {"/api/profile/status", ChangeStatus},
                       {"/api/main/rating", PlayerRating},
                       {"/api/clan/rating", ClanRating},
                   },
                   {.setUpPlayer = BeginBiography, .onDeed = CountWin}};

}  // namespace

// Two players meet here: `player` is the one shown and call.player the one looking, and they are
// the same after ChangeStatus. Facts about the viewer's clan must come from call.player.
void TellProfile(Call& call, const Player& player) {
  const Biography& life = player.State<Biography>();
  const ClanLife& plans = player.State<ClanLife>();
  JSONArray squad;
  // Only the squad in use is shown. If no squad has that id the list stays empty, and cards the
  // player no longer has are passed over.
  if (auto fighting = std::ranges::find(player.squads, player.squad, &Squad::id); fighting != player.squads.end())
    for (int id : fighting->cards)
      if (const Card* card = player.FindCard(id)) squad.Add(ShownCard(*card));

  JSONObject profile;
  profile.Add("id", player.id).Add("name", player.name).Add("level", player.level).Add("exp", player.exp);
  profile.Add("avatarId", player.avatarId).Add("premiumId", player.premiumId).Add("league", LeagueAnswer(player));
  profile.Add("status", StatusOf(call, player)).Add("regTime", life.beganAt).Add("profileWin", life.wins);
  // Never earlier than the beginning of the biography, which for players who started above level 1
  // lies before their creation.
  profile.Add("lastGet", std::max(life.beganAt, MemberAnswer(player).GetLong("lastGet"))).Add("userCards", squad);
  profile.Add("trophies", TrophiesOf(player, &call.sender))
      .Add("countChapter", call.game.Data("bosses").GetArray("chapters").Length());
  const Id invitedBy = call.game.All<Clan>().contains(plans.invitedBy) ? plans.invitedBy : 0;  // it may be gone
  profile.Add("inviteClanId", invitedBy).Add("isInvited", invitedBy != 0);
  const Clan* own = ClanOf(std::as_const(call.player));
  // Tells whether the player shown has applied to the viewer's clan; it is false when the viewer
  // has none.
  profile.Add("sendReqMyClan", own && plans.appliedTo == own->id).Add("rights", static_cast<int>(player.rank));
  if (JSONObject clan = ClanInfoOf(player)) profile.Add("clanInfo", clan);
  profile.Add("expNext", ExperienceForNext(player));
  AddStaffFacts(call, player, profile);
  call.answer.Add("profile", profile);
}

}  // namespace practice
