/*
 * Turns one answer of the forum into plain fields that the panel can show and compare. The
 * constructor takes either a list of forums or a single forum; ReadForum fills in the forum's
 * counts and rights, then goes on to a topic's messages or to the list of topics. AddEntries
 * numbers both by place, so the start page and page size have to be read before it runs. Ids left
 * at -1 tell the three kinds of answer apart.
 */
#include "social/forum/ForumView.h"

#include <algorithm>

#include "data/Player.h"
#include "text/LinkMarkup.h"
#include "text/VUI_Localization.h"

namespace {

constexpr int kPlacesOnAPage = 15;  // whatever the server's page size is
constexpr int kLastPage = 10'000'000;
constexpr int kUnlistedNewsForum = 1;  // it has a button of its own

}  // namespace

ForumView::ForumView(const JSONObject& answer, ForumType type, int startPage)
    : currentTime(answer.GetLong("time")),
      forumType(type),
      lastLangCode(VUI_Localization::currentLangCode()),
      lastUserRights(Player::rights),
      lastUserClanRank(Player::clanUser.rank),
      lastClanId(Player::clanUser.clan_id),
      startPage(startPage) {
  if (answer.ContainsKey("forum")) {
    ReadForum(answer.GetObject("forum"));
    return;
  }
  // Here an entry's id is the forum's own id, whereas topics and messages get their place as id.
  for (const JSONObject& forum : ReadList<JSONObject>(answer.GetArray("forums")))
    if (type == ForumType::Clan || forum.GetInt("id") != kUnlistedNewsForum)
      listOfElements.push_back(std::make_shared<UnlimitedListData>(forum.GetInt("id"), forum.GetInt("page"), forum));
}

bool ForumView::IsForSameReader(const ForumView& other) const {
  return lastLangCode == other.lastLangCode && lastUserRights == other.lastUserRights && forumType == other.forumType &&
         lastUserClanRank == other.lastUserClanRank;
}

std::string ForumView::TitleBy(const JSONObject& author, const std::string& title) const {
  bool isPlain = forumType == ForumType::Main && author && author.GetInt("rights") < 2;
  std::string line = isPlain ? LinkMarkup::ClearTextBBcode(title) : title;
  // The unsigned parameter matters: bytes of UTF-8 text above 127 would be negative as a signed
  // char and would be blanked too.
  std::ranges::replace_if(line, [](unsigned char character) { return character < ' '; }, ' ');
  return line;
}

void ForumView::ReadForum(const JSONObject& forum) {
  forumId = forum.GetInt("id");
  forumTitle = forum.GetString("name");
  elementsCount = std::max(forum.GetInt("count"), 0);
  pageSize = std::max(forum.GetInt("pageSize"), 0);
  pageMax = pageSize > 0 ? elementsCount / pageSize : 0;
  postType = forum.GetInt("postType");
  // The upper bound keeps the places in AddEntries within an int: ten million pages of 15 come to
  // about 150 million.
  startPage = std::clamp(forum.ContainsKey("page") ? forum.GetInt("page") : startPage, 1, kLastPage);
  if (forum.ContainsKey("clanId")) lastClanId = forum.GetInt("clanId");
  lastForumId = 0;
  ReadRights(forum.GetObject("acl"));
  if (forum.ContainsKey("thread")) return ReadTopic(forum.GetObject("thread"));
  AddEntries(forum.GetArray("threads"));
  for (const Entry& topic : listOfElements) topic->isPoll = topic->response.ContainsKey("poll");
}

void ForumView::ReadRights(const JSONObject& acl) {
  // The key's presence is the refusal, so even an empty text counts as one.
  auto refusal = [&](const char* key) { return acl.ContainsKey(key) ? Refusal(acl.GetString(key)) : std::nullopt; };
  cantCreateMessage = refusal("cantMessage");
  cantCreate = refusal("cantThread");
  cantCreateTopic = refusal("cantThreadLimit");
  cantCreatePoll = refusal("cantThreadPollLimit");
  isCanClose = !acl.GetBoolean("cantClose");
  isCanAttached = !acl.GetBoolean("cantAttached");
  isCanDelete = !acl.ContainsKey("cantDelete");
}

void ForumView::ReadTopic(const JSONObject& thread) {
  threadId = thread.GetInt("id");
  lastForumId = forumId;
  isClosed = thread.GetBoolean("closed");
  isPinned = thread.GetBoolean("attached");
  closerName = thread.GetObject("closer").GetString("name");
  // Entries come first, because the title's markup and the poll both depend on the first of them.
  AddEntries(thread.GetArray("messages"));
  Entry first = listOfElements.empty() ? nullptr : listOfElements.front();
  threadTitle = TitleBy(first ? first->response.GetObject("user") : JSONObject::None(), thread.GetString("name"));
  if (!first || !thread.ContainsKey("poll")) return;
  first->isPoll = true;
  first->pollResponse = thread.GetObject("poll");
}

void ForumView::AddEntries(const JSONArray& records) {
  int number = 0;
  for (const JSONObject& record : ReadList<JSONObject>(records)) {
    // With a start page of 3 and 15 to a page, record 17 gets place 30 + 17 = 47 and page 3 + 1 =
    // 4; a page size of 0 leaves every record on the start page.
    int place = (startPage - 1) * kPlacesOnAPage + number, page = startPage + (pageSize > 0 ? number / pageSize : 0);
    listOfElements.push_back(std::make_shared<UnlimitedListData>(place, page, record));
    ++number;
  }
}
