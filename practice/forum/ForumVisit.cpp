// Who may do what in a forum, and what they get to see of it.

#include <algorithm>

#include "practice/Paging.h"
#include "practice/clan/Clan.h"
#include "practice/forum/Forum.h"
#include "practice/social/Authors.h"

namespace practice {
namespace {

// A window that slides with the present moment, not a calendar day: a topic stops counting 86,400
// seconds after its first post was written.
constexpr std::int64_t kLimitsLastFor = 24 * 3600;

// An author who isn't among the players, whom ForumAuthor shows as the team, ranks as an
// administrator, so MayChange weighs a moderator's rank against that one.
Rank RankOfAuthor(Game& game, Id author) {
  auto player = game.Players().find(author);
  return player == game.Players().end() ? Rank::Administrator : player->second.rank;
}

JSONObject ForumAuthor(const Call& call, Id id) {
  auto found = call.game.Players().find(id);
  return found == call.game.Players().end() ? call.Data("forums").GetObject("team") : AuthorAnswer(found->second);
}

}  // namespace

JSONArray ForumsOf(const Call& call, bool ofClan) { return call.Data("forums").GetArray(ofClan ? "clan" : "general"); }

// The new id goes to the end of topic.posts, which keeps the opening post first and the latest
// last. FirstPostOf, IsUnreadBy and the sorting in TellTopics rely on that order.
ForumPost& AddPost(Game& game, ForumTopic& topic, ForumPost post) {
  post.topicId = topic.id;
  ForumPost& added = game.Add(std::move(post));
  topic.posts.push_back(added.id);
  return added;
}

// Both lookups throw when they find nothing, so a topic needs its opening post before it can be
// listed or counted against a limit.
const ForumPost& FirstPostOf(Game& game, const ForumTopic& topic) {
  return game.All<ForumPost>().at(topic.posts.at(0));
}

// A topic without a language is for everybody. Otherwise there are just two groups, RU and the
// rest: a player with "DE" sees a topic in "EN", but none in "RU".
bool IsListedFor(const Player& player, const ForumTopic& topic) {
  return !topic.isDeleted && (topic.clanId == 0 || topic.clanId == player.State<Membership>().clanId) &&
         (topic.language.empty() || (topic.language == "RU") == (player.language == "RU"));
}

// Relies on later posts having greater ids: who has read up to post 40 finds the topic unread once
// post 45 is its last.
bool IsUnreadBy(const Player& player, const ForumTopic& topic) {
  const auto& read = player.State<ForumReading>().lastPost;
  auto last = read.find(topic.id);
  return last == read.end() || last->second < topic.posts.back();
}

// Zero means the general forums and an empty result means a clan path asked for by a player
// without a clan, so the two must not be mixed up.
std::optional<Id> ForumVisit::ClanAskedFor(const Call& call) {
  if (!call.question.path.starts_with("/api/clanForum")) return 0;
  const Clan* clan = ClanOf(std::as_const(call.player));
  return clan ? std::optional(clan->id) : std::nullopt;
}

// Searches only the list that goes with the path, general or clan. Whenever nothing is returned,
// the call has already been refused.
std::optional<ForumVisit> ForumVisit::ToForum(Call& call, int forumId) {
  if (std::optional<Id> clanId = ClanAskedFor(call))
    for (const JSONValue& forum : ForumsOf(call, *clanId != 0))
      if (JSONObject(forum).GetInt("id") == forumId) return ForumVisit(call, *clanId, JSONObject(forum));
  call.Refuse(Error::Forbidden);
  return std::nullopt;
}

std::optional<ForumVisit> ForumVisit::ToTopic(Call& call, Id topicId) {
  ForumTopic* topic = call.game.Find<ForumTopic>(topicId);
  // An empty optional equals no id, not even the 0 of general topics, so a player without a clan
  // reaches none through the clan path. A topic that fails here is looked up as forum 0, which
  // ends in ToForum's refusal as long as no forum in the data has that id.
  bool isThere = topic && !topic->isDeleted && ClanAskedFor(call) == topic->clanId;
  std::optional<ForumVisit> visit = ToForum(call, isThere ? topic->forumId : 0);
  if (visit) visit->topic = topic;
  return visit;
}

// In a clan's forum only the office in the clan counts, and a staff rank gives no power there.
bool ForumVisit::Moderates() const { return clanId ? IsOfficer(call.player) : call.player.rank >= Rank::Moderator; }

// Needs a topic. Whoever may not write may not change anything either, not even their own posts.
bool ForumVisit::MayChange(const ForumPost& post) const {
  if (!WhySilent().empty()) return false;
  if (post.author == call.player.id) return !topic->isClosed || Moderates();
  if (!Moderates()) return false;
  Rank own = call.player.rank, authors = RankOfAuthor(call.game, post.author);
  // Clan officers need no comparison of ranks. Elsewhere a higher rank is needed, or an equal one
  // above Moderator: two moderators can't change each other's posts.
  return clanId || own > authors || (own == authors && own > Rank::Moderator);
}

// An empty reason stands for permission throughout this class, so a name used here needs a text in
// the data.
std::string ForumVisit::Reason(const char* name) const {
  return call.Data("forums").GetObject("reasons").GetString(name);
}

std::string ForumVisit::WhySilent() const {
  if (IsSilenced(call.player, clanId ? Audience::Few : Audience::Everybody)) return Reason("silenced");
  return call.player.saved ? "" : Reason("unsaved");
}

// A closed topic takes no new messages from moderators either, though MayChange still lets them
// edit there.
std::string ForumVisit::WhyNoMessage() const { return topic->isClosed ? Reason("closed") : WhySilent(); }

std::string ForumVisit::WhyNoTopic() const {
  bool isStaffOnly = forum.GetInt("postType") == 1;
  return isStaffOnly && call.player.rank < Rank::Support ? Reason("staffOnly") : WhySilent();
}

// Counts the topics this player opened in the window, over all forums of the same clan or all
// general ones, with polls and plain topics apart. Deleted topics count too, so deleting one
// doesn't make room for another. With a limit of 3, the third topic passes and the fourth is
// refused.
std::string ForumVisit::WhyNoMore(bool polls) const {
  auto today = std::ranges::count_if(call.game.All<ForumTopic>(), [&](const auto& row) {
    const ForumPost& first = FirstPostOf(call.game, row.second);
    return first.author == call.player.id && first.writtenAt > call.game.Time() - kLimitsLastFor &&
           row.second.clanId == clanId && row.second.options.empty() != polls;
  });
  const char* limit = polls ? "pollsADay" : "topicsADay";
  return !Moderates() && today >= call.Data("forums").GetInt(limit) ? Reason(limit) : "";
}

// The acl lists only what is forbidden, so a missing key means allowed. Whether a topic is set
// decides between the rules for writing a message and those for opening a topic.
JSONObject ForumVisit::Heading(std::size_t count, int page) const {
  JSONObject acl;
  auto forbid = [&](const char* key, const std::string& reason) {
    if (!reason.empty()) acl.Add(key, reason);
  };
  if (topic) {
    forbid("cantMessage", WhyNoMessage());
  } else {
    forbid("cantThread", WhyNoTopic());
    forbid("cantThreadLimit", WhyNoMore(false));
    forbid("cantThreadPollLimit", WhyNoMore(true));
  }
  if (!Moderates()) acl.Add("cantClose", true).Add("cantAttached", true).Add("cantDelete", true);

  JSONObject heading = forum;
  heading.Add("count", count).Add("pageSize", kPageSize).Add("page", page).Add("acl", acl);
  return clanId ? heading.Add("clanId", clanId) : heading;
}

void ForumVisit::TellTopics() const {
  std::vector<const ForumTopic*> topics;
  for (const auto& [id, each] : call.game.All<ForumTopic>())
    if (each.clanId == clanId && each.forumId == forum.GetInt("id") && IsListedFor(call.player, each))
      topics.push_back(&each);
  // Pinned topics come first, then those with the latest post: a pinned one whose last post is 12
  // stands before an unpinned one with 90.
  std::ranges::sort(topics, std::greater(),
                    [](const ForumTopic* each) { return std::pair(each->isPinned, each->posts.back()); });

  Slice slice = Slice::ByPages(call.question, topics.size(), kPageSize);
  JSONArray threads = slice.Of(topics, [&](const ForumTopic* each) {
    JSONObject thread;
    thread.Add("id", each->id).Add("name", each->title).Add("viewsCount", each->views);
    thread.Add("user", ForumAuthor(call, FirstPostOf(call.game, *each).author));
    thread.Add("attached", each->isPinned).Add("closed", each->isClosed).Add("unread", IsUnreadBy(call.player, *each));
    return each->options.empty() ? thread : thread.Add("poll", true);
  });
  call.answer.Add("forum", Heading(topics.size(), slice.page).Add("threads", threads));
}

/// The counts are a secret until the player has voted, or can't any more.
JSONObject ForumVisit::PollAnswer() const {
  auto own = topic->votes.find(call.player.id);
  bool hasVoted = own != topic->votes.end(), hasEnded = call.game.Time() >= topic->pollEndsAt;
  JSONObject options, votes, poll;
  // Texts and counts share the option's index as their key. A player has one entry in votes, so a
  // count is the number of players whose choice is that index.
  for (int i = 0; i < std::ssize(topic->options); ++i) {
    options.Add(std::to_string(i), topic->options[i]);
    if (hasVoted || hasEnded || topic->isClosed)
      votes.Add(std::to_string(i), std::ranges::count(topic->votes, i, [](const auto& vote) { return vote.second; }));
  }
  if (hasVoted) poll.Add("selected", own->second);
  return poll.Add("options", options).Add("votes", votes).Add("expired", hasEnded);
}

JSONObject ForumVisit::PostAnswer(const ForumPost& post) const {
  JSONObject user = ForumAuthor(call, post.author), message;
  message.Add("id", post.id).Add("text", post.text).Add("dateAdded", post.writtenAt).Add("user", user);
  message.Add("rights", user.Get("rights")).Add("avatarId", user.Get("avatarId"));
  if (post.editor) message.Add("editor", ForumAuthor(call, post.editor));
  return message.Add("acl", JSONObject().Add("canEditMessage", MayChange(post)));
}

void ForumVisit::TellTopic(Id withPost) const {
  const std::vector<Id>& posts = topic->posts;
  Slice slice = Slice::ByPages(call.question, posts.size(), kPageSize);
  std::size_t place = std::ranges::find(posts, withPost) - posts.begin();
  // A wanted post outside the requested slice moves it to that post's page and lets it run for up
  // to three pages. If a page held 10 posts, place 37 would give page 4, first 30 and last at most
  // 60. A post that isn't in the topic has place posts.size() and changes nothing.
  if (place < posts.size() && (place < slice.first || place >= slice.last)) {
    slice.page = static_cast<int>(place / kPageSize) + 1;
    slice.first = place - place % kPageSize;
    slice.last = std::min(posts.size(), slice.first + 3 * kPageSize);
  }

  JSONObject thread;
  thread.Add("id", topic->id).Add("name", topic->title).Add("closed", topic->isClosed).Add("attached", topic->isPinned);
  if (topic->isClosed) thread.Add("closer", ForumAuthor(call, topic->closer));
  // The poll goes only with the slice that holds the opening post.
  if (!topic->options.empty() && slice.first == 0) thread.Add("poll", PollAnswer());
  thread.Add("messages", slice.Of(posts, [&](Id id) { return PostAnswer(call.game.All<ForumPost>().at(id)); }));
  call.answer.Add("forum", Heading(posts.size(), slice.page).Add("thread", thread));

  // Opening the topic marks it read to its very last post, even when the slice ends before that.
  if (IsUnreadBy(call.player, *topic)) call.player.State<ForumReading>().lastPost[topic->id] = posts.back();
}

}  // namespace practice
