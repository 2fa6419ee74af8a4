#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "ui/toolkit/lists/VandrelUnlimitedListElement.h"

enum class ForumType { Main, Clan };

/// What one answer of the forum shows: the list of forums, some pages of a forum's topics, or some of a topic's
/// messages.
struct ForumView {
  using Entry = VandrelUnlimitedListElement::Data;
  using Refusal = std::optional<std::string>;  // why not; none when the player may

  /// `startPage` is the one that was asked for; the answer may name another.
  ForumView(const JSONObject& answer, ForumType type, int startPage);

  bool IsTopic() const { return threadId >= 0; }
  bool IsTopicList() const { return forumId >= 0 && threadId < 0; }
  /// It stands in the topic's first entry.
  bool HasPoll() const { return !listOfElements.empty() && listOfElements.front()->pollResponse; }
  bool IsSamePlace(const ForumView& other) const {
    return forumType == other.forumType && forumId == other.forumId && threadId == other.threadId;
  }
  /// In the same language and forum, and with the same rights.
  bool IsForSameReader(const ForumView& other) const;
  /// In the general forum only the support and administrators may use markup in a title.
  std::string TitleBy(const JSONObject& author, const std::string& title) const;

  std::int64_t currentTime = 0;
  ForumType forumType;
  int forumId = -1, threadId = -1;
  std::string forumTitle, threadTitle;
  int lastForumId = -1;  // where going back leads: 0 is the list of forums, -1 out of the forum
  int lastLangCode = 0, lastUserRights = 0, lastUserClanRank = 0, lastClanId = 0;
  int elementsCount = 0, pageMax = 0, pageSize = 0, startPage = 1;
  int postType = 0;  // 1: only the staff begins topics
  std::vector<Entry> listOfElements;

  std::string closerName;
  bool isClosed = false, isPinned = false;
  Refusal cantCreate, cantCreateTopic, cantCreatePoll, cantCreateMessage;
  bool isCanClose = true, isCanAttached = true, isCanDelete = true;

private:
  void ReadForum(const JSONObject& forum);
  void ReadRights(const JSONObject& acl);
  void ReadTopic(const JSONObject& thread);
  void AddEntries(const JSONArray& records);
};
