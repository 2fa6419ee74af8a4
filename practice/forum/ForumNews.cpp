// What stands in the forum of a new world, and what a player is told about as unread.

#include "practice/clan/Clan.h"
#include "practice/company/Company.h"
#include "practice/forum/Forum.h"

namespace practice {
namespace {

constexpr int kNewsForum = 1, kCompetitionsForum = 5;
constexpr int kSecondsBetweenPosts = 7 * 60;

/// Topics up to this one are older than the players, and raise no badge.
struct ForumPast {
  Id lastTopic = 0;
  KEPT(lastTopic)
};

/// "by" is a place among the writers; a post without it is the team's.
void WriteFirstTopic(Game& game, const JSONObject& keys, const std::string& language, const std::vector<Id>& writers,
                     Id clanId = 0) {
  auto member = [&](int place) { return writers.at(place % writers.size()); };
  std::int64_t moment = game.Time() - keys.GetInt("hoursAgo") * 3600;
  ForumTopic& topic = game.Add(ForumTopic{.clanId = clanId,
                                          .forumId = keys.GetInt("forum"),
                                          .title = keys.GetString("title"),
                                          .language = language,
                                          .views = keys.GetInt("views"),
                                          .isPinned = keys.GetBoolean("pinned"),
                                          .isClosed = keys.GetBoolean("closed"),
                                          .options = Read<std::vector<std::string>>(keys.Get("options")),
                                          .pollEndsAt = moment + game.Data("forums").GetInt("pollLasts")});
  auto write = [&](Id author, std::string text) {
    AddPost(game, topic, {.author = author, .text = std::move(text), .writtenAt = moment += kSecondsBetweenPosts});
  };
  for (const JSONObject& post : ReadList<JSONObject>(keys.GetArray("posts")))
    write(post.ContainsKey("by") ? member(post.GetInt("by")) : 0, post.GetString("text"));
  for (int number = 1; number <= keys.GetInt("countsTo"); ++number)
    write(member(number % 9 * 7), std::to_string(number) + "!");

  int voter = 0, option = 0;
  for (const JSONValue& votes : keys.GetArray("votes")) {
    for (int i = 0; i < votes.AsInt(); ++i) topic.votes[member(voter++)] = option;
    ++option;
  }
}

/// The hero's clan has talked before the game begins.
void WriteFirstClanTopics(Game& game) {
  const Player* hero = game.FindNamed("hero");
  const Clan* clan = hero ? ClanOf(*hero) : nullptr;
  if (!clan) return;
  std::vector<Id> mates = clan->members;
  std::erase_if(mates, [&](Id id) { return !IsInCompany(game.Players().at(id)); });
  if (mates.empty()) return;
  for (const char* language : {"RU", "EN"})
    for (const JSONValue& topic : game.Data("forums", language).GetArray("clanTopics"))
      WriteFirstTopic(game, JSONObject(topic), language, mates, clan->id);
}

/// In a situation, "forum": {"isNew": true} makes the first news unread.
void WriteFirstTopics(Game& game, const JSONObject& world) {
  for (const char* language : {"RU", "EN"})
    for (const JSONValue& topic : game.Data("forums", language).GetArray("topics"))
      WriteFirstTopic(game, JSONObject(topic), language, CompanyOf(game));
  WriteFirstClanTopics(game);
  if (!world.GetObject("forum").GetBoolean("isNew"))
    game.State<ForumPast>().lastTopic = game.All<ForumTopic>().rbegin()->first;
}

/// News and competitions count until they are opened; other topics when somebody has answered where the player wrote.
void TellUnreadTopics(Player& asker, JSONObject& badges) {
  const Player& player = asker;
  const ForumReading& reading = player.State<ForumReading>();
  const auto& past = player.game->All<ForumPast>();
  std::map<int, std::vector<Id>> unopened;
  int answered = 0;
  for (const auto& [id, topic] : player.game->All<ForumTopic>()) {
    if (topic.clanId || !IsListedFor(player, topic)) continue;
    answered += reading.follows.contains(id) && IsUnreadBy(player, topic);
    if (!reading.lastPost.contains(id) && (past.empty() || id > past.begin()->second.lastTopic))
      unopened[topic.forumId].push_back(id);
  }
  // The only one is named by its id; 1 stands for several.
  auto mark = [&](int forum) -> Id {
    return unopened[forum].size() == 1 ? unopened[forum][0] : !unopened[forum].empty();
  };
  badges.Add("unreadThreads", answered);
  badges.Add("unreadNewsCount", unopened[kNewsForum].size()).Add("unreadNews", mark(kNewsForum));
  badges.Add("unreadCompetitionsCount", unopened[kCompetitionsForum].size());
  badges.Add("unreadCompetitions", mark(kCompetitionsForum));
}

const Area forumNews{{}, {.setUpWorld = WriteFirstTopics, .toBadges = TellUnreadTopics}};

}  // namespace
}  // namespace practice
