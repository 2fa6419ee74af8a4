#pragma once

#include <string>
#include <vector>

#include "social/forum/ForumMessageRow.h"

/// One answer of a poll: a button to vote with, or a bar with its share.
class ForumPollOption : public Component {
public:
  Ref<Button> vote;
  Ref<ProgressBar> progress;
  Ref<Label> answer, textCount;
  FIELDS(ForumPollOption, vote, progress, answer, textCount)
};

/// A topic's first message with its poll.
class VULE_ForumPoll : public ForumMessageRow {
public:
  struct Share {
    int percent = 0;
    std::string text;  // "67% (2)"
  };
  /// In whole per cent where those add up to 100, else with a decimal.
  static std::vector<Share> SharesOf(const std::vector<int>& votes);

  std::vector<Ref<ForumPollOption>> optionButtons;
  FIELDS(VULE_ForumPoll, optionButtons, OnVoteClick)

  /// After a vote, and when the topic was closed or opened.
  void UpdateVotes(const Data& data);

private:
  void Fill() override;
  void ResizePrefab(int textHeight);
  /// The answers as buttons; as bars with their shares.
  void OptionPoll() { ShowOptions(false); }
  void ResuldPoll();
  void ShowOptions(bool withResults);
  bool ShowEnd(const ForumView& view);
  void OpenEditor(const ForumView& view) override;
  void OnVoteClick(int option);

  std::vector<std::string> options;
};
