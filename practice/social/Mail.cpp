// Letters between two players, and each player's friends and black list.

#include <algorithm>
#include <ranges>

#include "practice/Paging.h"
#include "practice/company/Company.h"
#include "practice/social/Authors.h"

namespace practice {
namespace {

// Keeps letters between players, their friends and their black lists. A letter is stored once;
// Deliver puts its id into the mailboxes of both sides, and LettersOf picks what one side hasn't
// deleted, from which reading, paging and counting start. Sending passes TakesReview, NamedPlayer
// and MayWriteTo before Deliver, then answers with the conversation. A letter to one of the
// computer's players also notes a due time, and AnswerLetters delivers the answer once that has
// come. The handlers for friends and black list share templates that take the list as a parameter.
constexpr int kLettersPerPage = 10, kLongestLetter = 1000, kLongestList = 200;
constexpr int kComputerAnswersAfter = 15;  // seconds

struct Letter {
  Id id = 0, from = 0, to = 0;
  std::string text;
  std::string saying;  // in place of a text: one of the computer's, in the reader's language
  std::int64_t date = 0;
  bool isRead = false;
  std::set<Id> deletedBy;  // each side deletes for itself
  KEPT(id, from, to, text, saying, date, isRead, deletedBy)

  Id Other(Id player) const { return from == player ? to : from; }
  bool IsNewTo(Id player) const { return to == player && !isRead; }
};

struct Mailbox {
  std::set<Id> letters;                   // sent and received, also deleted ones
  std::map<Id, std::int64_t> answersDue;  // from the computer's players
  std::set<Id> friends, blackList;
  KEPT(letters, answersDue, friends, blackList)
};

const Mailbox& MailboxOf(const Player& player) { return player.State<Mailbox>(); }

// A letter to oneself counts as read from the start and, as the ids form a set, enters the mailbox
// once. Both players have to exist, because both mailboxes are written.
void Deliver(Game& game, Letter letter) {
  letter.isRead |= letter.from == letter.to;
  Id id = game.Add(letter).id;
  for (Id side : {letter.from, letter.to}) game.PlayerById(side)->State<Mailbox>().letters.insert(id);
}

/// What the player hasn't deleted, the newest first; with everybody, or with one.
std::vector<const Letter*> LettersOf(const Player& player, Id other = 0) {
  std::vector<const Letter*> letters;
  // The set is sorted by id, so the newest is the one added last, whatever its date says.
  for (Id id : MailboxOf(player).letters | std::views::reverse) {
    const Letter& letter = player.game->All<Letter>().at(id);
    if (!letter.deletedBy.contains(player.id) && (other == 0 || letter.Other(player.id) == other))
      letters.push_back(&letter);
  }
  return letters;
}

// LettersOf returns a list of its own with pointers to const letters. The change goes through Find
// and touches only a flag, so nothing that is being walked changes its shape.
void MarkRead(const Player& player, Id other = 0) {
  for (const Letter* letter : LettersOf(player, other))
    if (letter->IsNewTo(player.id)) player.game->Find<Letter>(letter->id)->isRead = true;
}

void DeleteLetters(const Player& player, Id other = 0) {
  for (const Letter* letter : LettersOf(player, other))
    player.game->Find<Letter>(letter->id)->deletedBy.insert(player.id);
}

const Player& NamedPlayer(Call& call, const char* field) {
  auto found = call.game.Players().find(call.question.Long(field));
  if (found == call.game.Players().end()) throw BadRequest("no such player");
  return found->second;
}

JSONObject LetterAnswer(Call& call, const Letter& letter, JSONObject told) {
  return told.Add("date", letter.date)
      .Add("text",
           letter.saying.empty() ? letter.text : call.Data("talk").GetObject("sayings").GetString(letter.saying));
}

JSONObject PartnerAnswer(const Player& partner) {
  JSONObject told;
  told.Add("userTalkId", partner.id).Add("userTalkName", partner.name).Add("userTalkAvatarId", partner.avatarId);
  told.Add("userTalkRights", static_cast<int>(partner.rank)).Add("userTalkRatingLocale", partner.language);
  return told.Add("online", IsOnline(partner));
}

/// Clients count places from the page that they asked for, so one beyond the end is empty.
Slice AskedPages(Call& call, std::size_t size) {
  Slice slice = Slice::ByPages(call.question, size, kLettersPerPage);
  // Twelve letters fill two pages, so page 3 becomes the range from 12 to 12, which is empty, and
  // the answer still calls it page 3.
  if (int page = call.question.Number("page"); page > slice.pages) slice = {size, size, page, slice.pages};
  return slice;
}

JSONObject PagesAnswer(const Slice& slice, std::size_t size) {
  return JSONObject().Add("page", slice.page).Add("count", size).Add("pageSize", kLettersPerPage);
}

void TellConversations(Call& call) {
  Id own = call.player.id;
  std::vector<const Letter*> newest;
  std::set<Id> seen, unread;
  for (const Letter* letter : LettersOf(call.player)) {
    // The letters come newest first, so the first one met with a partner stands for the whole
    // conversation, and later ones fail to insert.
    if (seen.insert(letter->Other(own)).second) newest.push_back(letter);
    // An unread letter marks its conversation even when it isn't the newest there, so the flag is
    // only told after the whole walk.
    if (letter->IsNewTo(own)) unread.insert(letter->from);
  }
  Slice slice = AskedPages(call, newest.size());
  JSONArray posters = slice.Of(newest, [&](const Letter* letter) {
    JSONObject told = LetterAnswer(call, *letter, PartnerAnswer(call.game.Players().at(letter->Other(own))));
    return unread.contains(letter->Other(own)) ? told.Add("notRead", true) : told;
  });
  call.answer.Add("posts", PagesAnswer(slice, newest.size()).Add("posters", posters));
}

/// If not, the answer says why.
bool MayWriteTo(Call& call, const Player& partner) {
  if (!MayWrite(call, Audience::Few)) return false;
  // Staff from Support up get past the black list, but not past a silence, which MayWrite has
  // checked before.
  if (call.player.rank >= Rank::Support || !MailboxOf(partner).blackList.contains(call.player.id)) return true;
  call.answer.Add("acl", JSONObject().Add("cantMessage", call.Data("talk").GetString("blackListed")));
  return false;
}

void TellConversation(Call& call) {
  const Player& partner = NamedPlayer(call, "userTalkId");
  MarkRead(call.player, partner.id);
  // Only its "acl" matters here: the conversation can be read even if the player may not write to
  // the partner.
  MayWriteTo(call, partner);
  JSONArray relations;
  if (MailboxOf(call.player).friends.contains(partner.id)) relations.Add("FRIEND");
  if (MailboxOf(call.player).blackList.contains(partner.id)) relations.Add("BLACKLISTED");

  std::vector<const Letter*> letters = LettersOf(call.player, partner.id);
  Slice slice = AskedPages(call, letters.size());
  JSONObject poster = PartnerAnswer(partner);
  poster.Add("userAvatarId", call.player.avatarId).Add("relationships", relations);
  poster.Add("posts", slice.Of(letters, [&](const Letter* letter) {
    // Here "userTalkId" is whoever wrote the letter, possibly the reader, while in PartnerAnswer
    // it is always the other side.
    return LetterAnswer(call, *letter, JSONObject().Add("id", letter->id).Add("userTalkId", letter->from));
  }));
  call.answer.Add("posts", PagesAnswer(slice, letters.size()).Add("poster", poster));
}

/// What players who like the game less write about it. The client sends it as a letter to an account that is no
/// player's, "reviewer_id" in its settings; here it is kept for whoever runs the server.
struct Review {
  Id id = 0, from = 0;
  std::string text;
  std::int64_t date = 0;
  KEPT(id, from, text, date)
};

bool TakesReview(Call& call) {
  constexpr Id kReviewer = 1;
  if (call.question.Long("userTalkId") != kReviewer) return false;
  call.game.Add(
      Review{.from = call.player.id, .text = WrittenText(call, "msg", kLongestLetter), .date = call.game.Time()});
  return true;
}

void SendLetter(Call& call) {
  // Has to come first, as NamedPlayer would throw for the reviewer's id, which belongs to no
  // player.
  if (TakesReview(call)) return;
  const Player& partner = NamedPlayer(call, "userTalkId");
  if (!MayWriteTo(call, partner)) return call.Refuse(Error::Forbidden);
  std::int64_t now = call.game.Time();
  Deliver(call.game,
          {.from = call.player.id, .to = partner.id, .text = WrittenText(call, "msg", kLongestLetter), .date = now});
  // An earlier due time stays as it is: after letters at 100 and 110, a single answer is due at
  // 115.
  if (IsInCompany(partner)) call.player.State<Mailbox>().answersDue.emplace(partner.id, now + kComputerAnswersAfter);
  TellConversation(call);
}

void ReadAllLetters(Call& call) {
  MarkRead(call.player);
  TellConversations(call);
}

void RemoveAllLetters(Call& call) {
  DeleteLetters(call.player);
  TellConversations(call);
}

void RemoveConversation(Call& call) {
  DeleteLetters(call.player, NamedPlayer(call, "userTalkId").id);
  TellConversations(call);
}

// Undoes the deletions of both sides at once. The mailboxes have kept the id, so clearing the set
// is enough to show the letter again. One that nobody deleted is refused.
void RestoreLetter(Call& call) {
  Letter* letter = call.game.Find<Letter>(call.question.Long("messageId"));
  if (!letter || letter->deletedBy.empty()) return call.Refuse(Error::Forbidden);
  letter->deletedBy.clear();
}

// Friends and the black list ------------------------------------------------------------------------------------------

using Relation = std::set<Id> Mailbox::*;

template <Relation list>
void TellRelations(Call& call) {
  JSONArray told;
  for (Id id : MailboxOf(call.player).*list)
    told.Add(JSONObject()
                 .Add("user", AuthorAnswer(call.game.Players().at(id)))
                 .Add("type", list == &Mailbox::friends ? "FRIEND" : "BLACKLISTED"));
  call.answer.Add("relationship", told);
}

template <Relation list>
void AddRelation(Call& call) {
  const Player& other = NamedPlayer(call, "userId");
  std::set<Id>& ids = call.player.State<Mailbox>().*list;
  // Staff from Support up can be friends, but not be put on the black list. Adding oneself is
  // refused for both lists.
  bool shutsOutStaff = list == &Mailbox::blackList && other.rank >= Rank::Support;
  if (other.id == call.player.id || shutsOutStaff || std::ssize(ids) >= kLongestList)
    return call.Refuse(Error::BadRequest);
  ids.insert(other.id);
  TellRelations<list>(call);
}

// An id that isn't in the list changes nothing. The player isn't looked up, so an unknown id
// doesn't throw, and the list is told either way.
template <Relation list>
void RemoveRelation(Call& call) {
  (call.player.State<Mailbox>().*list).erase(call.question.Long("userId"));
  TellRelations<list>(call);
}

// What happens by itself ----------------------------------------------------------------------------------------------

void AnswerLetters(Player& player) {
  Game& game = *player.game;
  // Walks a copy, because the loop erases entries from the map itself.
  for (auto [from, due] : std::map(MailboxOf(player).answersDue)) {
    if (due > game.Time()) continue;
    // Erased before the black list is looked at, so the answer of someone shut out is dropped for
    // good and doesn't stay due.
    player.State<Mailbox>().answersDue.erase(from);
    if (MailboxOf(player).blackList.contains(from)) continue;
    JSONArray answers = game.Data("talk").GetArray("answers");
    // Where letters and answers take turns, 1, 3 and 5 letters pick the answers 0, 1 and 2, and
    // after the last one the list starts over. It mustn't be empty, as its length is the divisor.
    std::string saying = answers.begin()[LettersOf(player, from).size() / 2 % answers.Length()].AsString();
    // Dated when it was due and not when this ran, so a late call doesn't shift the time that the
    // player sees.
    Deliver(game, {.from = from, .to = player.id, .saying = saying, .date = due});
  }
}

void CountUnreadLetters(Player& player, JSONObject& badges) {
  auto isNew = [&](const Letter* letter) { return letter->IsNewTo(player.id); };
  badges.Add("unreadPost", std::ranges::count_if(LettersOf(player), isNew));
}

/// "talk": {"letters": true} gives the hero the letters and the friend of `talk.json`.
void SetUpMail(Game& game, const JSONObject& keys) {
  Player* hero = game.FindNamed("hero");
  const std::vector<Id>& company = CompanyOf(game);
  if (!hero || company.empty() || !keys.GetObject("talk").GetBoolean("letters")) return;
  for (const JSONValue& value : game.Data("talk").GetArray("letters")) {
    JSONObject letter(value);
    // The remainder keeps the place within the company: with 5 players, a "with" of 7 means the
    // third.
    Id other = company[letter.GetInt("with") % company.size()];
    bool isOwn = letter.GetBoolean("own");
    Deliver(game, {.from = isOwn ? hero->id : other,
                   .to = isOwn ? other : hero->id,
                   .saying = letter.GetString("says"),
                   .date = game.Time() - 60 * letter.GetInt("minutesAgo"),
                   .isRead = !letter.GetBoolean("unread")});
    if (letter.GetBoolean("friend")) hero->State<Mailbox>().friends.insert(other);
  }
}

// Without lettersToo nothing happens. With it, what the author wrote disappears for both sides,
// while letters that they received remain. The deleted ones are still stored, so RestoreLetter can
// bring them back.
void DeleteLettersBy(Game& game, Id author, bool lettersToo) {
  if (!lettersToo) return;
  for (Id id : MailboxOf(game.Players().at(author)).letters)
    if (Letter* letter = game.Find<Letter>(id); letter->from == author) letter->deletedBy = {letter->from, letter->to};
}

const MessageKeeper mailKeeper{{.deleteAllOf = DeleteLettersBy}};
const Area mail{{{"/api/post", TellConversations},
                 {"/api/post/view", TellConversation},
                 {"/api/post/sendMessage", SendLetter},
                 {"/api/post/readAllMessages", ReadAllLetters},
                 {"/api/post/removeAll", RemoveAllLetters},
                 {"/api/post/remove", RemoveConversation},
                 {"/api/moder/restoreMailMessage", RestoreLetter, Who::Support},
                 {"/api/relationship/FRIEND", TellRelations<&Mailbox::friends>},
                 {"/api/relationship/FRIEND/add", AddRelation<&Mailbox::friends>},
                 {"/api/relationship/FRIEND/remove", RemoveRelation<&Mailbox::friends>},
                 {"/api/relationship/BLACKLISTED", TellRelations<&Mailbox::blackList>},
                 {"/api/relationship/BLACKLISTED/add", AddRelation<&Mailbox::blackList>},
                 {"/api/relationship/BLACKLISTED/remove", RemoveRelation<&Mailbox::blackList>}},
                {.setUpWorld = SetUpMail, .asTimePassesFor = AnswerLetters, .toBadges = CountUnreadLetters}};

}  // namespace
}  // namespace practice
