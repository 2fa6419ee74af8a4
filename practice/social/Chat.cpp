// The general chat and those of the clans.

#include "practice/social/Chat.h"

#include <algorithm>
#include <ranges>

#include "base/Format.h"
#include "practice/arena/Duels.h"
#include "practice/clan/Clan.h"
#include "practice/company/Company.h"
#include "practice/social/Authors.h"
#include "text/Times.h"

namespace practice {
namespace {

// Lets players read, post and remove lines, which lie in one store ordered by id and are told
// apart by clanId. Reading and posting pass AskedChat first and end in TellLines, which answers a
// page and moves the reader's mark forward. CountUnreadLines counts from those marks for the
// badges. Removal only sets isDeleted, so code that walks the lines has to skip the deleted ones.
// SetUpChats gives a new world its opening lines.
constexpr int kLongestLine = 500, kMostLinesAsked = 100, kMostUnread = 99;

struct ChatReader {
  Id readUpTo = 0, clanReadUpTo = 0;
  bool showsDuels = true;  // as last asked; a post doesn't say
  KEPT(readUpTo, clanReadUpTo, showsDuels)
};

/// What was said before the world began is nobody's news.
struct ChatOpening {
  Id lastLine = 0;
  KEPT(lastLine)
};

Audience AudienceOf(Id clanId) { return clanId ? Audience::Few : Audience::Everybody; }

/// The chat that the request's "clanId" names. False, with a refusal, for that of another clan.
bool AskedChat(Call& call, Id& clanId) {
  clanId = call.question.Long("clanId");
  // A player who has just lost their clan names the clan 0, and doesn't mean the general chat.
  if (!call.question.Has("clanId") || (clanId != 0 && MayRead(call.player, clanId))) return true;
  call.Refuse(Error::ClanRankTooLow);
  return false;
}

JSONObject LineAnswer(Call& call, const ChatLine& line) {
  constexpr int kServersZone = 3 * 3600;
  JSONObject told = AuthorAnswer(call.game.Players().at(line.authorId));
  // The author goes out as "userId", because "id" names the line here. answersId holds a player
  // and not a line, so it can be compared with the reader.
  told.Add("id", line.id).Add("userId", line.authorId).Add("msgForMe", line.answersId == call.player.id);
  told.Add("msg", line.saying.empty() ? line.text : call.Data("talk").GetObject("sayings").GetString(line.saying));
  told.Add("timeStamp", line.writtenAt);
  told.Add("time", StringTools::CookDateTimeString(DateTime(line.writtenAt + kServersZone)));
  if (line.duelId) told.Add("fight", DuelAnswer(call.game, call.game.All<Duel>().at(line.duelId)));
  return told;
}

/// The newest first. Way 1 is what was said before "from", any other what was said from it on.
std::vector<const ChatLine*> AskedLines(Call& call, Id clanId) {
  const auto& all = call.game.All<ChatLine>();
  std::size_t limit = std::clamp(call.question.Number("limit"), 1, kMostLinesAsked);
  bool showsDuels = std::as_const(call.player).State<ChatReader>().showsDuels;
  std::vector<const ChatLine*> lines;
  // Walks either way until the page is full. Hidden lines don't use up the limit, so a page is
  // short only when the chat runs out.
  auto take = [&](auto at, auto end) {
    for (; at != end && lines.size() < limit; ++at)
      if (const ChatLine& line = at->second; line.clanId == clanId && !line.isDeleted && (showsDuels || !line.duelId))
        lines.push_back(&line);
  };
  Id from = call.question.Long("from");
  if (from <= 0 || call.question.Number("way") == 1) {
    take(std::reverse_iterator(from <= 0 ? all.end() : all.lower_bound(from)), all.rend());
  } else {
    // Here "from" is included. Lines are gathered oldest first, so the limit keeps those nearest
    // to "from", and are then turned round.
    take(all.lower_bound(from), all.end());
    std::ranges::reverse(lines);
  }
  return lines;
}

int OnlineIn(Game& game, Id clanId) {
  return static_cast<int>(std::ranges::count_if(game.Players() | std::views::values, [clanId](const Player& player) {
    return MayRead(player, clanId) && IsOnline(player);
  }));
}

void TellLines(Call& call, Id clanId) {
  ChatReader& reader = call.player.State<ChatReader>();
  Id& readUpTo = clanId ? reader.clanReadUpTo : reader.readUpTo;
  JSONArray page;
  for (const ChatLine* line : AskedLines(call, clanId)) {
    page.Add(LineAnswer(call, *line));
    // The mark only rises, so looking through older pages doesn't make newer lines unread again.
    readUpTo = std::max(readUpTo, line->id);
  }
  call.answer.Add("chat", page).Add("onlineUsersCount", OnlineIn(call.game, clanId));
}

void ReadChat(Call& call) {
  Id clanId = 0;
  if (!AskedChat(call, clanId)) return;
  // Has to be stored before TellLines, since AskedLines takes the choice from the player's state.
  call.player.State<ChatReader>().showsDuels = call.question.Flag("duels");
  LetDuelsGoOn(call.player, clanId);
  // Called for its "acl" alone: a player who may not write can still read.
  MayWrite(call, AudienceOf(clanId));
  TellLines(call, clanId);
}

void PostLine(Call& call) {
  Id clanId = 0;
  if (!AskedChat(call, clanId)) return;
  if (!MayWrite(call, AudienceOf(clanId))) return call.Refuse(Error::Forbidden);
  call.game.Add(ChatLine{.clanId = clanId,
                         .authorId = call.player.id,
                         .answersId = call.question.Long("answerId"),
                         .text = WrittenText(call, "msg", kLongestLine),
                         .writtenAt = call.game.Time()});
  TellLines(call, clanId);
}

void RemoveLine(Call& call) {
  ChatLine* line = call.game.Find<ChatLine>(call.question.Long("msgId"));
  if (!line || !MayDeleteWordsOf(call.sender, call.game.Players().at(line->authorId)))
    return call.Refuse(Error::Forbidden);
  line->isDeleted = true;
}

int UnreadIn(const Player& player, Id clanId, Id readUpTo, std::int64_t since) {
  Game& game = *player.game;
  const auto& all = game.All<ChatLine>();
  // A mark of 0 means that nothing was read yet. The end of the opening takes its place, so those
  // lines don't count as unread.
  if (readUpTo == 0 && !game.All<ChatOpening>().empty()) readUpTo = game.All<ChatOpening>().begin()->second.lastLine;
  bool showsDuels = player.State<ChatReader>().showsDuels;
  int unread = 0;
  for (auto at = all.upper_bound(readUpTo); at != all.end() && unread < kMostUnread; ++at) {
    const ChatLine& line = at->second;
    // A player's own lines don't count, nor do those from before "since", which for a clan is when
    // the member joined.
    unread += line.clanId == clanId && line.authorId != player.id && !line.isDeleted && line.writtenAt >= since &&
              (showsDuels || !line.duelId);
  }
  return unread;
}

void CountUnreadLines(Player& asking, JSONObject& badges) {
  const Player& player = asking;
  const ChatReader& reader = player.State<ChatReader>();
  const Membership& member = player.State<Membership>();
  badges.Add("unreadChat", UnreadIn(player, 0, reader.readUpTo, 0));
  if (member.clanId)
    badges.Add("unreadClanChat", UnreadIn(player, member.clanId, reader.clanReadUpTo, member.joinedAt));
}

/// Those of the computer's players say the lines of `talk.json`, the last of them a minute ago.
Id OpenChat(Game& game, Id clanId, const std::vector<Id>& speakers, const char* script) {
  constexpr int kBetweenLines = 200;
  JSONArray lines = game.Data("talk").GetArray(script);
  // Each line adds 200 seconds before it is stored, so the start lies one step before the first:
  // three lines come 460, 260 and 60 seconds ago.
  std::int64_t at = game.Time() - 60 - kBetweenLines * lines.Length();
  Id last = 0;
  for (const JSONValue& value : lines) {
    JSONObject line(value);
    last = game.Add(ChatLine{.clanId = clanId,
                             .authorId = speakers[line.GetInt("by") % speakers.size()],
                             .saying = line.GetString("says"),
                             .writtenAt = at += kBetweenLines})
               .id;
  }
  return last;
}

/// "talk": {"unreadChat": 4} leaves so many of the opening lines unread by the hero.
void SetUpChats(Game& game, const JSONObject& keys) {
  if (CompanyOf(game).empty()) return;
  Id last = OpenChat(game, 0, CompanyOf(game), "general");
  if (Player* hero = game.FindNamed("hero")) {
    // Relies on the general lines having just been added one after another: if the last id is 12
    // and 4 are to be unread, the mark is 8.
    hero->State<ChatReader>().readUpTo = last - keys.GetObject("talk").GetInt("unreadChat");
    const Clan* clan = ClanOf(std::as_const(*hero));
    std::vector<Id> mates;
    if (clan)
      std::ranges::copy_if(clan->members, std::back_inserter(mates),
                           [&](Id id) { return IsInCompany(game.Players().at(id)); });
    if (!mates.empty()) last = OpenChat(game, clan->id, mates, "clan");
  }
  // If the clan's chat was opened too, this is its last line, which comes after the general ones,
  // so one mark covers both.
  game.State<ChatOpening>().lastLine = last;
}

void DeleteLinesOf(Game& game, Id author, bool) {
  for (const auto& [id, line] : game.All<ChatLine>())
    if (line.authorId == author) game.Find<ChatLine>(id)->isDeleted = true;
}

// The clanId stays 0, so the ban appears in the general chat, addressed to the banned player. Its
// text is fixed in the moderator's language, unlike a saying.
void AnnounceBan(Player& moderator, const Player& banned, int hours, const std::string& reason) {
  Game& game = *moderator.game;
  std::string text = Format(game.Data("talk", moderator.language).GetString("ban"), banned.name, hours, reason);
  game.Add(ChatLine{.authorId = moderator.id, .answersId = banned.id, .text = text, .writtenAt = game.Time()});
}

const MessageKeeper chatKeeper{{.deleteAllOf = DeleteLinesOf, .announceBan = AnnounceBan}};
const Area chat{
    {{"/api/chat", ReadChat}, {"/api/chat/message", PostLine}, {"/api/chat/removeMessage", RemoveLine, Who::Moderator}},
    {.setUpWorld = SetUpChats, .toBadges = CountUnreadLines}};

}  // namespace

bool MayRead(const Player& player, Id clanId) { return clanId == 0 || player.State<Membership>().clanId == clanId; }

}  // namespace practice
