// The general forum and those of the clans: one set of operations below two addresses.

#include "practice/forum/Forum.h"

#include <algorithm>
#include <deque>

#include "base/Utf8.h"
#include "practice/staff/Sanctions.h"

namespace practice {
namespace {

// In characters.
constexpr int kLongestTitle = 50, kLongestOption = 40;
// All three count characters. The last one replaces either of the others for moderators and above,
// see `PostedText`.
constexpr int kLongestPost = 2000, kLongestFirstPost = 10'000, kLongestOfStaff = 999'999;
constexpr std::size_t kMostOptions = 5;

// Throws instead of refusing the call, so a caller gets either a text of 2 to `longest` characters
// or nothing. The length is counted in characters, not bytes, so Cyrillic titles may be as long as
// Latin ones.
std::string CheckedText(std::string text, int longest) {
  int length = utf8text::Length(text);
  if (length < 2 || length > longest) throw BadRequest("a text is too short or too long");
  return text;
}

std::string CheckedLine(std::string text, int longest) {
  // Line breaks and tabs become spaces, so "a\nb" turns into "a b". The cast matters: where char
  // is signed, the bytes of non-ASCII letters are negative and would be replaced too.
  std::ranges::replace_if(text, [](char c) { return static_cast<unsigned char>(c) < ' '; }, ' ');
  return CheckedText(std::move(text), longest);
}

std::string PostedText(const Call& call, int longest) {
  return CheckedText(call.question.Text("msg"), call.player.rank >= Rank::Moderator ? kLongestOfStaff : longest);
}

std::vector<std::string> PostedOptions(const Call& call) {
  std::vector<std::string> options = call.question.Texts("poll");
  // An empty list passes and means that there is no poll; a single answer is refused.
  if (options.size() == 1 || options.size() > kMostOptions) throw BadRequest("a poll has two to five answers");
  for (std::string& option : options) option = CheckedLine(option, kLongestOption);
  return options;
}

std::optional<ForumVisit> VisitTopic(Call& call) { return ForumVisit::ToTopic(call, call.question.Long("threadId")); }

// Gives the new post's id, so that the caller can show the page it is on.
Id WritePost(Call& call, ForumTopic& topic, int longest) {
  Id id = AddPost(call.game, topic,
                  {.author = call.player.id, .text = PostedText(call, longest), .writtenAt = call.game.Time()})
              .id;
  ForumReading& reading = call.player.State<ForumReading>();
  // From now on the topic counts for the "unreadThreads" badge when somebody else answers. The
  // player's own post is noted as read, or it would raise that badge itself.
  reading.follows.insert(topic.id);
  return reading.lastPost[topic.id] = id;
}

void ListForums(Call& call) {
  std::optional<Id> clanId = ForumVisit::ClanAskedFor(call);
  Id asked = call.question.Long("clanId");
  // A player without a clan is refused, and so is one who names another clan: a member of clan 7
  // may ask with 7 or with 0, but not with 9.
  if (!clanId || (*clanId && asked && asked != *clanId)) return call.Refuse(Error::Forbidden);
  JSONArray forums;
  for (const JSONValue& forum : ForumsOf(call, *clanId != 0)) forums.Add(JSONObject(forum).Add("page", 1));
  call.answer.Add("forums", forums);
}

void ListTopics(Call& call) {
  if (auto visit = ForumVisit::ToForum(call, call.question.Number("forumId"))) visit->TellTopics();
}

void ReadTopic(Call& call) {
  auto visit = VisitTopic(call);
  if (!visit) return;
  // Only a request with "inc" counts as a view; others read the topic without changing the number.
  if (call.question.Flag("inc")) ++visit->topic->views;
  visit->TellTopic();
}

void BeginTopic(Call& call) {
  auto visit = ForumVisit::ToForum(call, call.question.Number("forumId"));
  if (!visit) return;
  // Read before the rights are checked, because `WhyNoMore` needs to know whether the topic comes
  // with a poll.
  std::vector<std::string> options = PostedOptions(call);
  if (!visit->WhyNoTopic().empty() || !visit->WhyNoMore(!options.empty()).empty()) return call.Refuse(Error::Forbidden);
  // The poll's end is set even without a poll. It has no effect then, as `VoteInPoll` finds every
  // option out of range.
  ForumTopic& topic =
      call.game.Add(ForumTopic{.clanId = visit->clanId,
                               .forumId = visit->forum.GetInt("id"),
                               .title = CheckedLine(call.question.Text("name"), kLongestTitle),
                               .options = options,
                               .pollEndsAt = call.game.Time() + call.Data("forums").GetInt("pollLasts")});
  // Beside a poll, the first post may have only 2000 characters instead of 10'000.
  WritePost(call, topic, options.empty() ? kLongestFirstPost : kLongestPost);
  visit->TellTopics();
}

void AnswerInTopic(Call& call) {
  auto visit = VisitTopic(call);
  if (!visit) return;
  if (std::string reason = visit->WhyNoMessage(); !reason.empty()) {
    call.answer.Add("cantMessage", reason);
    return call.Refuse(Error::Forbidden);
  }
  visit->TellTopic(WritePost(call, *visit->topic, kLongestPost));
}

/// A second vote, or one that comes too late, only shows how the poll stands.
void VoteInPoll(Call& call) {
  auto visit = VisitTopic(call);
  if (!visit) return;
  ForumTopic& topic = *visit->topic;
  int option = call.question.Number("optionId");
  // With three options, 0 to 2 are valid. A topic without a poll has none, so every vote there
  // ends here.
  if (option < 0 || option >= std::ssize(topic.options)) return call.Refuse(Error::BadRequest);
  // `try_emplace` leaves an existing vote as it is. A vote in the very second of `pollEndsAt` is
  // too late.
  if (!topic.isClosed && call.game.Time() < topic.pollEndsAt) topic.votes.try_emplace(call.player.id, option);
  visit->TellTopic(topic.posts.front());
}

// Flag and value are template arguments, so that each combination is a plain function that fits
// into the table of operations.
template <bool ForumTopic::* flag, bool value>
void MarkTopic(Call& call) {
  auto visit = VisitTopic(call);
  if (!visit || !visit->Moderates()) return call.Refuse(Error::Forbidden);
  visit->topic->*flag = value;
  // Set on opening as well as on closing: it names whoever changed this flag last.
  if (flag == &ForumTopic::isClosed) visit->topic->closer = call.player.id;
  visit->TellTopic();
}

void RewritePost(Call& call, const ForumVisit& visit, Id id) {
  ForumPost* post = call.game.Find<ForumPost>(id);
  // The visit stands for one topic and the player's rights in it, so a post from another topic is
  // refused even if it exists.
  if (!post || post->topicId != visit.topic->id || post->isDeleted || !visit.MayChange(*post))
    return call.Refuse(Error::Forbidden);
  post->text = PostedText(call, id == visit.topic->posts.front() ? kLongestFirstPost : kLongestPost);
  post->editor = call.player.id;
  visit.TellTopic(id);
}

void EditPost(Call& call) {
  if (auto visit = VisitTopic(call)) RewritePost(call, *visit, call.question.Long("msgId"));
}

/// A poll may get more answers, but no fewer: votes count by their place.
void EditTopic(Call& call) {
  auto visit = VisitTopic(call);
  if (!visit) return;
  ForumTopic& topic = *visit->topic;
  topic.title = CheckedLine(call.question.Text("name"), kLongestTitle);
  if (std::vector<std::string> options = PostedOptions(call); !options.empty()) {
    // A vote holds the index of its option. With three options, a list of three to five is
    // accepted and two are refused. A topic that began without a poll can't get one.
    if (topic.options.empty() || options.size() < topic.options.size()) return call.Refuse(Error::BadRequest);
    topic.options = options;
  }
  RewritePost(call, *visit, topic.posts.front());
}

void DeletePost(Call& call) {
  ForumPost* post = call.game.Find<ForumPost>(call.question.Long("msgId"));
  // The topic comes from the post, not from the request. An unknown post asks for topic 0, which
  // must never exist: `post` is read below as soon as there is a visit.
  auto visit = ForumVisit::ToTopic(call, post ? post->topicId : 0);
  // The first post can't be deleted alone, since other operations read `posts.front()` without
  // checking for an empty list.
  if (!visit || post->id == visit->topic->posts.front() || !visit->MayChange(*post))
    return call.Refuse(Error::Forbidden);
  post->isDeleted = true;
  std::erase(visit->topic->posts, post->id);
  visit->TellTopic();
}

/// For the staff, who have to say whether it was in a clan's forum.
ForumTopic* TopicToRestore(Call& call, Id id) {
  ForumTopic* topic = call.game.Find<ForumTopic>(id);
  // A wrong "clan" flag gives the same null as an unknown topic, and the callers refuse both.
  return topic && (topic->clanId != 0) == call.question.Flag("clan") ? topic : nullptr;
}

void RestoreTopic(Call& call) {
  ForumTopic* topic = TopicToRestore(call, call.question.Long("threadId"));
  if (!topic || !topic->isDeleted) return call.Refuse(Error::Forbidden);
  topic->isDeleted = false;
}

void RestorePost(Call& call) {
  ForumPost* post = call.game.Find<ForumPost>(call.question.Long("messageId"));
  ForumTopic* topic = post ? TopicToRestore(call, post->topicId) : nullptr;
  if (!topic || !post->isDeleted) return call.Refuse(Error::Forbidden);
  post->isDeleted = false;
  // Needs `posts` sorted by id: 5 goes back into 3, 7, 9 as 3, 5, 7, 9. A topic that is itself
  // deleted stays so.
  topic->posts.insert(std::ranges::lower_bound(topic->posts, post->id), post->id);
}

/// Topics go with their first post.
void DeleteForumPostsOf(Game& game, Id author, bool) {
  for (const auto& [id, post] : game.All<ForumPost>()) {
    if (post.author != author || post.isDeleted) continue;
    ForumTopic& topic = *game.Find<ForumTopic>(post.topicId);
    // Here only the topic is marked. Its first post stays in `posts` and isn't marked, so
    // `RestoreTopic` brings both back by clearing one flag.
    if (id == topic.posts.front()) {
      topic.isDeleted = true;
    } else {
      // The loop sees posts as const, so the one to change is looked up again. Nothing is removed
      // from the game's own collection, which keeps the loop valid.
      game.Find<ForumPost>(id)->isDeleted = true;
      std::erase(topic.posts, id);
    }
  }
}

std::vector<Operation> ForumOperations() {
  const Operation ofEachForum[] = {
      {"", ListForums},
      {"/threads", ListTopics},
      {"/thread", ReadTopic},
      {"/addThread", BeginTopic},
      {"/addMessage", AnswerInTopic},
      {"/vote", VoteInPoll},
      {"/closeThread", MarkTopic<&ForumTopic::isClosed, true>},
      {"/openThread", MarkTopic<&ForumTopic::isClosed, false>},
      {"/attachThread", MarkTopic<&ForumTopic::isPinned, true>},
      {"/detachThread", MarkTopic<&ForumTopic::isPinned, false>},
      {"/removeThread", MarkTopic<&ForumTopic::isDeleted, true>},
      {"/editMessage", EditPost},
      {"/editThread", EditTopic},
      {"/removeMessage", DeletePost},
  };
  // A deque doesn't move its elements when it grows at the end, so pointers to earlier paths stay
  // valid; in a vector they could dangle. It is static because the operations outlive this call.
  static std::deque<std::string> paths;  // operations only point at theirs
  std::vector<Operation> all{{"/api/moder/restoreThread", RestoreTopic, Who::Support},
                             {"/api/moder/restoreMessage", RestorePost, Who::Support}};
  // Each entry is registered twice, "/vote" for example as "/api/forum/vote" and
  // "/api/clanForum/vote".
  for (std::string forum : {"/api/forum", "/api/clanForum"})
    for (const Operation& each : ofEachForum)
      all.push_back({paths.emplace_back(forum + std::string(each.path)), each.answer});
  return all;
}

const Area forums{ForumOperations()};
const MessageKeeper forumKeeper{{.deleteAllOf = DeleteForumPostsOf}};

}  // namespace
}  // namespace practice
