/*
 * Shows a poll under its topic's first message, with vote buttons or with result bars. `Fill`
 * reads the answers into `options`, which the later steps index side by side with `optionButtons`,
 * then places the buttons and picks one of the two looks. `UpdateVotes` swaps in new poll data and
 * picks again without reading the answers' texts anew.
 */
#include "social/forum/VULE_ForumPoll.h"

#include <algorithm>

#include "base/Format.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "social/forum/UIForumCreationPollPanel.h"
#include "text/Loc.h"

std::vector<VULE_ForumPoll::Share> VULE_ForumPoll::SharesOf(const std::vector<int>& votes) {
  std::int64_t sum = 0;
  for (int count : votes) sum += count;
  // Tenths of a per cent, cut off, so 2 of 3 votes give 666. The product is taken in 64 bits, as a
  // count above about two million times 1000 would overflow an int. Without votes the share is 0.
  auto tenthsOf = [sum](int count) { return sum > 0 ? static_cast<int>(count * std::int64_t{1000} / sum) : 0; };
  int total = 0;
  // Votes {2, 1} round to 67 and 33, which make 100, so whole numbers are shown. Votes {1, 1, 1}
  // round to 33 each, which make 99, so each reads "33.3% (1)".
  for (int count : votes) total += (tenthsOf(count) + 5) / 10;

  std::vector<Share> shares;
  for (int count : votes) {
    int tenths = tenthsOf(count), percent = (tenths + 5) / 10;
    shares.push_back({percent, total != 100 && tenths % 10 != 0
                                   ? Format("{0}.{1}% ({2})", tenths / 10, tenths % 10, count)
                                   : Format("{0}% ({1})", percent, count)});
  }
  return shares;
}

void VULE_ForumPoll::Fill() {
  const ForumView* view = UIForum::View();
  if (!view || view->threadId < 1) return wgtMessage->SetActive(false);

  int textHeight = ShowMessage();
  JSONObject texts = elementData->pollResponse.GetObject("options");
  options.clear();
  // Keys run "0", "1" and so on; reading stops at the first gap or when the buttons run out, so
  // every option has a button.
  while (options.size() < optionButtons.size() && texts.ContainsKey(std::to_string(options.size())))
    options.push_back(texts.GetString(std::to_string(options.size())));
  ResizePrefab(textHeight);
  ShowEnd(*view);
  // `ShowClosedNote` stands first so that it runs even when there are votes to show.
  if (ShowClosedNote(*view) || elementData->pollResponse.GetObject("votes").Length() > 0) ResuldPoll();
  else OptionPoll();
}

void VULE_ForumPoll::ResizePrefab(int textHeight) {
  constexpr int kOptionHeight = 65;
  int height = std::max(textHeight, kLeastHeight);
  // Buttons stack downwards below the text: from a height of 200 they would sit at -200, -265 and
  // -330. The height left after the loop is where the editor line goes.
  for (std::size_t i = 0; i < options.size(); ++i, height += kOptionHeight)
    optionButtons[i]->object().position.y = -static_cast<float>(height);
  wgtMessage->SetHeight(height + kEditorLine);
}

void VULE_ForumPoll::UpdateVotes(const Data& data) {
  const ForumView* view = UIForum::View();
  if (!view) return;
  elementData->pollResponse = data->pollResponse;  // the row is built anew whenever it comes into sight
  // `ShowEnd` comes first because it also refreshes the editor line, which would be skipped after
  // a vote otherwise.
  if (ShowEnd(*view) || !data->pollResponse.GetString("selected").empty()) ResuldPoll();
  else OptionPoll();
}

/// True when nobody can vote any more.
bool VULE_ForumPoll::ShowEnd(const ForumView& view) {
  bool hasEnded = view.isClosed || elementData->pollResponse.GetBoolean("expired");
  std::optional<std::string> editor = Editor();
  ShowEditorLine(hasEnded ? Loc::Get("poll_closed") : editor ? Format(Loc::Get("poll_editor"), *editor) : "");
  return hasEnded;
}

void VULE_ForumPoll::ResuldPoll() {
  ShowOptions(true);
  std::vector<int> votes;
  // One count per option, with negatives taken as 0, so that shares and buttons match by index.
  for (std::size_t i = 0; i < options.size(); ++i)
    votes.push_back(std::max(elementData->pollResponse.GetObject("votes").GetInt(std::to_string(i)), 0));
  std::vector<Share> shares = SharesOf(votes);
  for (std::size_t i = 0; i < shares.size(); ++i) {
    optionButtons[i]->progress->SetValue(static_cast<float>(shares[i].percent) / 100);
    optionButtons[i]->textCount->SetText(shares[i].text);
  }
}

void VULE_ForumPoll::ShowOptions(bool withResults) {
  for (std::size_t i = 0; i < optionButtons.size(); ++i) {
    ForumPollOption& option = *optionButtons[i];
    option.SetActive(i < options.size());
    if (i >= options.size()) continue;
    option.answer->SetText(Format("{0}) {1}", i + 1, Messages::OneLine(options[i])));
    option.vote->SetActive(!withResults);
    option.progress->SetActive(withResults);
    option.textCount->SetActive(withResults);
  }
}

void VULE_ForumPoll::OnVoteClick(int option) {
  PlayClick();
  if (const ForumView* view = UIForum::View()) Queue("Player_Forum_Send", &ForumRequest::SendAddVote, *view, option);
}

void VULE_ForumPoll::OpenEditor(const ForumView& view) {
  UIForumCreationPollPanel::inst()->OnEditPoll(userName, Text(), view.threadTitle, options,
                                               elementData->response.GetInt("id"));
}
