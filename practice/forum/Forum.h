#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "practice/Area.h"

namespace practice {

struct ForumPost {
  Id id = 0, topicId = 0;
  Id author = 0;  // 0: the game's own team
  std::string text;
  std::int64_t writtenAt = 0;
  Id editor = 0;
  bool isDeleted = false;  // the staff can bring it back
  KEPT(id, topicId, author, text, writtenAt, editor, isDeleted)
};

struct ForumTopic {
  Id id = 0;
  Id clanId = 0;  // 0: in the general forum
  int forumId = 0;
  std::string title;
  std::string language;   // only its speakers find it in the list; empty: everybody
  std::vector<Id> posts;  // those that aren't deleted, the oldest first; the first one stays
  int views = 0;
  bool isPinned = false, isClosed = false, isDeleted = false;
  Id closer = 0;
  std::vector<std::string> options;  // of a poll
  std::map<Id, int> votes;           // by player
  std::int64_t pollEndsAt = 0;
  KEPT(id, clanId, forumId, title, language, posts, views, isPinned, isClosed, isDeleted, closer, options, votes,
       pollEndsAt)
};

/// What a player has seen of the forums.
struct ForumReading {
  std::map<Id, Id> lastPost;  // by topic
  std::set<Id> follows;       // the topics that they wrote in
  KEPT(lastPost, follows)
};

/// One forum, general or of a clan, as the player who asks may use it.
class ForumVisit {
public:
  static constexpr int kPageSize = 15;  // the client counts places by it

  /// None, and the call refused, when there is no such forum or topic, or not for this player.
  static std::optional<ForumVisit> ToForum(Call& call, int forumId);
  static std::optional<ForumVisit> ToTopic(Call& call, Id topicId);
  /// The clan whose forum is asked for; 0 for the general one, and none for a player who has no clan.
  static std::optional<Id> ClanAskedFor(const Call& call);

  /// Closes, pins and deletes topics: the staff, and in a clan its officers.
  bool Moderates() const;
  bool MayChange(const ForumPost& post) const;
  // Why not, in the player's language; empty when they may.
  std::string WhyNoMessage() const;
  std::string WhyNoTopic() const;
  std::string WhyNoMore(bool polls) const;

  /// The answer's "forum": the pages that were asked for, unless a topic's post is named that must be among them.
  void TellTopics() const;
  void TellTopic(Id withPost = 0) const;

  Call& call;
  Id clanId = 0;
  JSONObject forum;  // from data/forums.json
  ForumTopic* topic = nullptr;

private:
  std::string Reason(const char* name) const;
  std::string WhySilent() const;
  JSONObject Heading(std::size_t count, int page) const;
  JSONObject PollAnswer() const;
  JSONObject PostAnswer(const ForumPost& post) const;

  ForumVisit(Call& call, Id clanId, JSONObject forum) : call(call), clanId(clanId), forum(std::move(forum)) {}
};

/// The general forums, or those that every clan has.
JSONArray ForumsOf(const Call& call, bool ofClan);
ForumPost& AddPost(Game& game, ForumTopic& topic, ForumPost post);
const ForumPost& FirstPostOf(Game& game, const ForumTopic& topic);
/// Whether the player finds it in the list of its forum.
bool IsListedFor(const Player& player, const ForumTopic& topic);
bool IsUnreadBy(const Player& player, const ForumTopic& topic);

}  // namespace practice
