#pragma once

#include <cstdint>
#include <string>

#include "base/Event.h"
#include "social/MessagePost.h"
#include "ui/toolkit/lists/VandrelUnlimitedListElement.h"

class FriendlyFightItem;

/// What any row of a chat can do with its message.
class ChatRow : public VandrelUnlimitedListElement {
public:
  FIELDS(ChatRow, OnResend, OnEdit)

  /// How long ago it was written.
  void UpdateTimer();
  /// Begins an answer to its author.
  void OnResend();
  /// The moderators' view of it.
  void OnEdit();

protected:
  const JSONObject& Record() const { return elementData->response; }
  std::int64_t userId() const { return Record().GetLong("userId"); }
  bool isMyPost() const;
  Color TextColor() const;
  /// None when the row shows no time.
  virtual Ref<Label> TimeLabel() = 0;
};

/// A speech bubble with what a chat adds to it; the player's own has no name, rank or answer button.
class ChatPost : public MessagePost {
public:
  Ref<Label> labelName, labelRank;
  Ref<Object> online, btnAnswer, btnEdit, copySquad;
  FIELDS(ChatPost, labelName, labelRank, online, btnAnswer, btnEdit, copySquad)

  /// After `time` has its text.
  void Set(const JSONObject& record, Color color);

private:
  /// Gives the width that name, rank and time need.
  int ShowAuthor(const JSONObject& record);
};

/// A row of the chat: the player's message, somebody else's, or the card of a duel.
class ChatElement : public ChatRow {
public:
  static constexpr int maxNameWidth = 270;
  FIELDS(ChatElement, OnProfile, OnMessageClick, OnCopySquad)

  void OnEnabled() override;

  void RefreshOnline(const Data& element);
  void OnProfile();
  void OnMessageClick();
  void OnCopySquad();

protected:
  void Fill() override;
  Ref<Label> TimeLabel() override { return post ? post->time : nullptr; }

private:
  static void Delete(const UnlimitedListData& message);

  Ref<ChatPost> post;  // one of these two
  Ref<FriendlyFightItem> friendlyFight;
};

/// A compact row for a chat: the name and the text run on in one line.
class VULE_Chat : public ChatRow {
public:
  Ref<Label> labelText, labelName, labelTimer;
  Ref<VUILabel> labelBBCodes;
  Ref<Sprite> sprAvatar;
  Ref<Button> btnAnswer;
  FIELDS(VULE_Chat, labelText, labelName, labelTimer, labelBBCodes, sprAvatar, btnAnswer, OnProfile)

  int GetHeight() override { return GetMainWidget().Height() + 4; }
  void OnProfile();

protected:
  void Fill() override;
  Ref<Label> TimeLabel() override { return labelTimer; }
};
