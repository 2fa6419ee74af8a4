// Founding, joining and leaving a clan; its ranks, settings and history.

#include <algorithm>

#include "base/Utf8.h"
#include "practice/Paging.h"
#include "practice/clan/Clan.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

// Answers the calls by which players found, join, run and leave clans. A handler first gets the
// clan from OwnClan with the rank it demands, then checks the other player and the clan's room,
// and only then changes anything. Entering ends in Admit, mostly by way of TakeIn, and parting
// ends in Dismiss, with an event recorded for the history. An application is kept on both sides,
// in the player's appliedTo and the clan's applicants, and the two must agree. Settings share one
// template that checks the rank and shows the changed clan.
constexpr int kCrests = 12, kLongestText = 300, kListedOnline = 8;

bool MayJoin(const Player& player) { return !ClanOf(player) && player.level >= ClanRule(*player.game, "fromLevel"); }

/// The player of the field "userId".
Player& Addressee(Call& call) {
  if (Player* player = call.game.PlayerById(call.question.Long("userId"))) return *player;
  throw BadRequest("no such player");
}

std::string TextOf(Call& call, const char* field) {
  std::string text = call.question.Text(field);
  if (utf8text::Length(text) > kLongestText) throw BadRequest("too long");
  return text;
}

/// Refuses the call unless the field "name" is allowed and free.
bool CheckClanName(Call& call) {
  std::string name = call.question.Text("name");
  std::u32string letters = utf8text::ToCodePoints(name);
  // Latin letters and everything from U+00C0 up, which takes in accented letters and other
  // alphabets but no digits or ASCII punctuation.
  auto isLetter = [](char32_t c) { return (c >= U'A' && c <= U'Z') || (c >= U'a' && c <= U'z') || c >= U'\u00C0'; };
  // Counts code points, not bytes, so accented letters weigh the same as plain ones. Spaces may
  // stand inside but not at the ends: "Ab C" passes, "Abc " doesn't.
  if (letters.size() < 4 || letters.size() > 20 || !isLetter(letters.front()) || !isLetter(letters.back()) ||
      !std::ranges::all_of(letters, [&](char32_t c) { return c == U' ' || isLetter(c); }))
    call.Refuse(Error::NameNotAllowed);
  else if (std::ranges::any_of(call.game.All<Clan>(), [&](const auto& other) {
             // Compared in upper case, so names that differ only in case count as the same. When
             // renaming, the clan's own present name is among those compared.
             return utf8text::Upper(other.second.name) == utf8text::Upper(name);
           }))
    call.Refuse(Error::NameTaken);
  return !call.refusal;
}

/// Takes a player in, unless the clan is full.
void TakeIn(Call& call, Clan& clan, Player& player, ClanEvent::Code how) {
  if (clan.IsFull()) return call.Refuse(Error::ClanFull);
  Admit(clan, player);
  // An officer who takes somebody in is the actor and the newcomer the other player; one who comes
  // by themselves is the actor alone.
  Record(clan, how, call.player, how == ClanEvent::TookIn ? &player : nullptr);
  TellClan(call, clan);
}

// Coming and going.

void Create(Call& call) {
  if (!MayJoin(call.player)) return call.Refuse(Error::BadRequest);
  // The name is checked before the charge, so a refused name costs nothing.
  if (!CheckClanName(call) || !Charge(call, {.gold = ClanRule(call.game, "price")})) return;
  TellClan(call, Found(call.player, {.name = call.question.Text("name"),
                                     .language = call.player.language,
                                     .isOpen = call.question.Number("entryType", 1, 2) == 1}));
}

void Join(Call& call) {
  Clan* clan = call.game.Find<Clan>(call.question.Long("id"));
  if (!clan || !MayJoin(call.player)) return call.Refuse(Error::BadRequest);
  // An open clan admits at once; from here on it is about applying to a closed one.
  if (clan->isOpen) return TakeIn(call, *clan, call.player, ClanEvent::Joined);
  ClanLife& life = call.player.State<ClanLife>();
  // Asking again changes nothing, which keeps the player from being listed twice.
  if (life.appliedTo == clan->id) return;
  if (life.appliedTo != 0) return call.Refuse(Error::AppliedToAnotherClan);
  if (clan->IsFull()) return call.Refuse(Error::ClanFull);
  // Set together with the entry in `applicants`; Withdraw takes both back.
  life.appliedTo = clan->id;
  life.appliedAt = call.game.Time();
  clan->applicants.push_back(call.player.id);
}

void Leave(Call& call) {
  Clan* clan = OwnClan(call);
  if (!clan) return;
  // Recorded first, because Dismiss removes the clan when its last member goes.
  Record(*clan, ClanEvent::Left, call.player);
  Dismiss(call.player);
}

bool StandsAbove(const Player& officer, const Player& member) {
  const Membership &upper = officer.State<Membership>(), &lower = member.State<Membership>();
  // Strictly above, so nobody stands above themselves or an equal. Two players without a clan
  // share the clanId 0, but both are recruits, so the answer is still false.
  return upper.clanId == lower.clanId && SeniorityOf(upper.rank) > SeniorityOf(lower.rank);
}

void Kick(Call& call) {
  Clan* clan = OwnClan(call, ClanRank::General);
  if (!clan) return;
  Player& member = Addressee(call);
  if (!StandsAbove(call.player, member)) return call.Refuse(Error::CannotKick);
  Record(*clan, ClanEvent::Kicked, call.player, &member);
  Dismiss(member);
}

void KickByStaff(Call& call) {
  Player& member = Addressee(call);
  Clan* clan = ClanOf(member);
  // The clan named in the call must be the player's present one, so a call about an earlier clan
  // doesn't remove them from the next.
  if (!clan || clan->id != call.question.Long("clanId")) return call.Refuse(Error::CannotKick);
  // Entered under the sender's name. Rank plays no part here: a leader can be removed too, and
  // Dismiss then names an heir.
  Record(*clan, ClanEvent::Kicked, call.sender, &member);
  Dismiss(member);
}

void StepDown(Call& call, Clan& clan, ClanRank rank) {
  ClanRank& own = call.player.State<Membership>().rank;
  if (own == ClanRank::Leader) {
    // A leader alone has nobody to follow them. Leader and Marshal change places only through the
    // handover in ChangeRank.
    if (clan.members.size() == 1 || rank == ClanRank::Marshal) return call.Refuse(Error::ClanRankTooLow);
    // Names the successor before the leader's own rank falls, so the clan isn't left without a
    // leader.
    NameHeir(clan, call.player);
  }
  own = rank;
  Record(clan, ClanEvent::Demoted, call.player, &call.player, std::to_string(static_cast<int>(rank)));
}

void ChangeRank(Call& call) {
  Clan* clan = OwnClan(call, ClanRank::General);
  if (!clan) return;
  Player& member = Addressee(call);
  auto rank = static_cast<ClanRank>(call.question.Number("rankId", 1, 5));
  ClanRank &own = call.player.State<Membership>().rank, &theirs = member.State<Membership>().rank;
  // Lowering oneself is decided apart, as the rule below demands standing above the member.
  if (&member == &call.player && SeniorityOf(rank) < SeniorityOf(own)) return StepDown(call, *clan, rank);
  // Leadership passes only to the Marshal, and the old leader takes the Marshal's place.
  bool handsOver = rank == ClanRank::Leader && own == ClanRank::Leader && theirs == ClanRank::Marshal;
  // Nobody gives a rank equal to or above their own, except in a handover: a Marshal (3) can make
  // a recruit a General (2), but not a second Marshal.
  if (!StandsAbove(call.player, member) || (SeniorityOf(rank) >= SeniorityOf(own) && !handsOver))
    return call.Refuse(Error::ClanRankTooLow);
  // No change, so no line in the history.
  if (rank == theirs) return;
  if (rank == ClanRank::Marshal && std::ranges::any_of(clan->members, [&](Id id) {
        return call.game.Players().at(id).State<Membership>().rank == ClanRank::Marshal;
      }))
    return call.Refuse(Error::OnlyOneMarshal);

  // Must come before the assignment below: `theirs` refers to the stored rank, and the comparison
  // needs the old one.
  Record(*clan, SeniorityOf(rank) > SeniorityOf(theirs) ? ClanEvent::Promoted : ClanEvent::Demoted, call.player,
         &member, std::to_string(static_cast<int>(rank)));
  theirs = rank;
  if (handsOver) own = ClanRank::Marshal;
}

// Invitations, applications and those who look for a clan.

void Invite(Call& call) {
  Clan* clan = OwnClan(call, ClanRank::General);
  if (!clan) return;
  Player& guest = Addressee(call);
  Id& invitedBy = guest.State<ClanLife>().invitedBy;
  if (invitedBy == clan->id) return call.Refuse(Error::AlreadyInvited);
  // An invitation from a clan that has since ended doesn't stand in the way and is overwritten.
  if (call.game.All<Clan>().contains(invitedBy) || ClanOf(guest)) return call.Refuse(Error::InvitedByAnother);
  if (!MayJoin(guest)) return call.Refuse(Error::BadRequest);
  if (clan->IsFull()) return call.Refuse(Error::ClanFull);
  invitedBy = clan->id;
}

void AcceptInvitation(Call& call) {
  // Asks no MayJoin: Invite did so, and Admit wipes the invitation of anyone who joins a clan. If
  // the clan is full, the invitation stays.
  if (Clan* clan = call.game.Find<Clan>(call.player.State<ClanLife>().invitedBy))
    TakeIn(call, *clan, call.player, ClanEvent::AcceptedInvitation);
  else call.Refuse(Error::BadRequest);
}

void DeclineInvitation(Call& call) { call.player.State<ClanLife>().invitedBy = 0; }

void Seek(Call& call) {
  // A "want" of 0 starts the search and other values end it. For a player who may not join, it
  // ends in either case.
  bool seeks = call.question.Number("want") == 0 && MayJoin(call.player);
  call.player.State<ClanLife>().seeksSince = seeks ? call.game.Time() : 0;
}

void FreePlayers(Call& call) {
  if (!OwnClan(call, ClanRank::General)) return;
  JSONArray seekers, online;
  for (const auto& [id, player] : call.game.Players()) {
    if (!MayJoin(player)) continue;
    JSONObject row = MemberAnswer(player);
    // Seekers are all listed and sorted out first, so nobody appears in both lists; the others
    // only if online, and eight at most.
    if (player.State<ClanLife>().seeksSince != 0) seekers.Add(row);
    else if (row.GetBoolean("isOnline") && online.Length() < kListedOnline) online.Add(row);
  }
  call.answer.Add("clanWants", seekers).Add("online", online);
}

void AcceptSeeker(Call& call) {
  Clan* clan = OwnClan(call, ClanRank::General);
  if (!clan) return;
  Player& seeker = Addressee(call);
  // A set seeksSince also shows that the player has no clan, since Admit clears it.
  if (seeker.State<ClanLife>().seeksSince == 0) return call.Refuse(Error::InvitedByAnother);
  TakeIn(call, *clan, seeker, ClanEvent::TookIn);
}

JSONArray Listed(Game& game, const std::vector<Id>& players) {
  JSONArray rows;
  for (Id id : players) rows.Add(MemberAnswer(game.Players().at(id)));
  return rows;
}

void Applications(Call& call) {
  if (Clan* clan = OwnClan(call, ClanRank::General))
    call.answer.Add("clanRequests", Listed(call.game, clan->applicants));
}

void AcceptApplicant(Call& call) {
  Clan* clan = OwnClan(call, ClanRank::General);
  if (!clan) return;
  Player& applicant = Addressee(call);
  // Only an application to this very clan counts. Admit then withdraws it, which clears both
  // sides.
  if (applicant.State<ClanLife>().appliedTo != clan->id) return call.Refuse(Error::InvitedByAnother);
  TakeIn(call, *clan, applicant, ClanEvent::TookIn);
}

void DeclineApplicants(Call& call) {
  Clan* clan = OwnClan(call, ClanRank::General);
  if (!clan) return;
  Id one = call.question.Long("userId");
  // A userId of 0 turns down everyone, another value just that applicant; an id not in the list
  // does nothing. The copy is needed because Withdraw erases from the list itself.
  for (Id id : std::vector(clan->applicants))
    if (one == 0 || id == one) Withdraw(*call.game.PlayerById(id));
}

void TellApplications(Player& player, JSONObject& badges) {
  const Clan* clan = ClanOf(std::as_const(player));
  // Only officers get the count, as only they may open the list.
  if (clan && IsOfficer(player)) badges.Add("clanWantCount", std::ssize(clan->applicants));
}

// Lists that anybody may read.

void Members(Call& call) {
  const Clan* clan = call.game.Find<Clan>(call.question.Long("clanId"));
  // An unknown clan gives an empty list, not a refusal.
  std::vector<Id> members = clan ? clan->members : std::vector<Id>();
  std::ranges::sort(members, {}, [&](Id id) {
    // Negated so that the highest rank comes first, the leader with -4 and recruits with 0; equals
    // go by id.
    return std::pair(-SeniorityOf(call.game.Players().at(id).State<Membership>().rank), id);
  });
  call.answer.Add("clanMembers", Listed(call.game, members));
}

void History(Call& call) {
  const auto& all = call.game.All<ClanEvent>();
  Id clanId = call.question.Long("clanId");
  std::vector<Id> ids;
  // Runs backwards through the ids, in keeping with the NewestFirst given to Slice.
  for (auto event = all.rbegin(); event != all.rend(); ++event)
    if (event->second.clanId == clanId) ids.push_back(event->first);
  Slice page = Slice::ByIds(call.question, ids, Slice::NewestFirst);
  call.answer.Add("clanHistories", page.Of(ids, [&](Id id) { return ToJson(all.at(id)); }));
}

// Settings.

template <ClanRank least, void (*change)(Call&, Clan&)>
void Setting(Call& call) {
  Clan* clan = OwnClan(call, least);
  if (clan) change(call, *clan);
  // Without a clan OwnClan has already refused, so the pointer isn't dereferenced here. `change`
  // may refuse as well, and then the clan isn't told.
  if (!call.refusal) TellClan(call, *clan);
}

bool PayForChange(Call& call, Clan& clan) {
  clan.gold -= ClanRule(call.game, "changePrice");
  if (clan.gold < 0) call.Refuse(Error::BadRequest);
  return !call.refusal;
}

void Rename(Call& call, Clan& clan) {
  // Payment comes last, after the name has been found allowed and free.
  if (!CheckClanName(call) || !PayForChange(call, clan)) return;
  clan.name = call.question.Text("name");
  Record(clan, ClanEvent::Renamed, call.player, nullptr, clan.name);
}

void ChangeCrest(Call& call, Clan& clan) {
  int crest = call.question.Number("avatarId", 0, kCrests - 1);
  // Choosing the present crest again costs nothing.
  if (crest != clan.avatarId && PayForChange(call, clan)) clan.avatarId = crest;
}

void ChangeClanLanguage(Call& call, Clan& clan) {
  clan.language = call.question.Text("language");
  if (clan.language.size() != 2) call.Refuse(Error::BadRequest);
}

// 1 is open, 2 by application. Applications that already wait are left as they are.
void ChangeEntry(Call& call, Clan& clan) { clan.isOpen = call.question.Number("entryType", 1, 2) == 1; }

void ChangeAbout(Call& call, Clan& clan) {
  // TextOf throws on a text that is too long before anything is assigned, so the old one stays.
  clan.about = TextOf(call, "about");
  Record(clan, ClanEvent::Described, call.player, nullptr, clan.about);
}

void Notify(Call& call, Clan& clan) {
  // Reaches the sender too and replaces a notice not yet seen. Each member gets it once, with the
  // next clanInfo that TellClanInfo builds.
  for (Id id : clan.members) {
    Membership& member = call.game.PlayerById(id)->State<Membership>();
    member.notice = TextOf(call, "notify");
    member.noticeFrom = call.player.name;
  }
}

// A setting's least rank stands here as a template argument; the other handlers name theirs in
// their own code.
const Area members{{
                       {"/api/clan/create", Create},
                       {"/api/clan/joinToClan", Join},
                       {"/api/clan/leaveClan", Leave},
                       {"/api/clan/kickUser", Kick},
                       {"/api/clan/changeRank", ChangeRank},
                       {"/api/clan/inviteUser", Invite},
                       {"/api/clan/acceptInvite", AcceptInvitation},
                       {"/api/clan/declineInvite", DeclineInvitation},
                       {"/api/clan/wantListAdd", Seek},
                       {"/api/clan/wantList", FreePlayers},
                       {"/api/clan/acceptInWant", AcceptSeeker},
                       {"/api/clan/reception", Applications},
                       {"/api/clan/acceptInReception", AcceptApplicant},
                       {"/api/clan/clearReception", DeclineApplicants},
                       {"/api/clan/members", Members},
                       {"/api/clan/history", History},
                       {"/api/clan/changeName", Setting<ClanRank::Marshal, Rename>},
                       {"/api/clan/changeAvatar", Setting<ClanRank::Marshal, ChangeCrest>},
                       {"/api/clan/changeLang", Setting<ClanRank::Marshal, ChangeClanLanguage>},
                       {"/api/clan/changeEntryType", Setting<ClanRank::Marshal, ChangeEntry>},
                       {"/api/clan/changeAbout", Setting<ClanRank::General, ChangeAbout>},
                       {"/api/clan/notify", Setting<ClanRank::General, Notify>},
                       {"/api/moder/kickFromClan", KickByStaff, Who::Moderator, Right::Ban},
                   },
                   {.toBadges = TellApplications}};

}  // namespace
}  // namespace practice
