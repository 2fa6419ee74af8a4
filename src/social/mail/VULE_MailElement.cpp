/*
 * Draws the rows of the mail, where one element class serves both views: Fill makes a conversation
 * line or a letter from the record it is given and then sets the row's height to match. A tap on a
 * conversation has UIMail save the list before its letters are asked for.
 */
#include "social/mail/VULE_MailElement.h"

#include "base/Utf8.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/mail/MailRequest.h"
#include "social/mail/UIMail.h"
#include "text/StringTools.h"
#include "ui/text/VUI_BBcodes.h"
#include "ui/toolkit/effects/ColorsCollection.h"

namespace {

void ShowLetterDate(Label& label, const JSONObject& record) {
  label.color = ColorsCollection::ColorCommunicationsAdditionalDark;
  label.SetText(StringTools::GetTimeByTimesatmps(record.GetLong("date"), UIMail::inst()->lastTimestamp()));
}

/// As much of a text as fits into one line of the label, with dots for the rest.
void ShowBeginning(Label& label, const std::string& text) {
  // The width must be read before the fit changes, since a free label takes the width of its text.
  // A text of 80 letters is tried with 60 and dots, then 59 and so on until it fits; at 0 the dots
  // stand alone.
  constexpr int kMostLetters = 60;
  int room = label.Width(), length = utf8text::Length(text);
  label.SetFit(Label::Fit::Free);
  for (int shown = std::min(length, kMostLetters); shown >= 0; --shown) {
    label.SetText(Messages::OneLine(utf8text::Sub(text, 0, shown)) + (shown < length ? "…" : ""));
    if (label.Width() <= room) break;
  }
  label.SetFit(Label::Fit::Clamp);
}

}  // namespace

void MailTalkLine::Set(const JSONObject& record) {
  sprMainAvatar->SetArt(ArtCollection::GetPlayerAvatar(record.GetInt("userTalkAvatarId")));
  labelMainText->color = ColorsCollection::ColorCommunicationsMain;
  ShowBeginning(*labelMainText, Messages::Preview(record.GetString("text")));
  ShowLetterDate(*labelMainDate, record);
  Messages::ShowName(*labelMainUserName, record.GetInt("userTalkRights"), record.GetString("userTalkRatingLocale"),
                     record.GetString("userTalkName"));
  // The mere presence of the key marks unread letters; its value isn't looked at, and the label's
  // whole parent is switched.
  labelMainNewMessages->object().Parent()->SetActive(record.ContainsKey("notRead"));
  onlineMain->SetActive(record.GetBoolean("online"));
}

void VULE_MailElement::Fill() {
  const JSONObject& record = elementData->response;
  if (!record.ContainsKey("MainList")) return ShowLetter(record);
  if (!talk) talk = Layout::Make<MailTalkLine>(object(), "UIMail", "talk");
  talk->Set(record);
  GetMainWidget().SetHeight(talk->object().widget()->Height() + 5);
}

void VULE_MailElement::ShowLetter(const JSONObject& record) {
  bool isMine = userId() == Player::id;
  // The player's own letters and those of others use different layouts, so a row that changes
  // sides needs a new post; otherwise the old one is filled again.
  if (post && post->isMine != isMine) post->object().Destroy();
  if (!post || post->isMine != isMine)
    post = Layout::Make<MessagePost>(object(), "UIMail", isMine ? "myPost" : "otherPost");
  post->avatar->SetArt(ArtCollection::GetPlayerAvatar(record.GetInt(isMine ? "userAvatarId" : "userTalkAvatarId")));
  ShowLetterDate(*post->time, record);
  std::string text = record.GetString("text");
  post->Show(text, VUI_BBcodes::CheckBBCode(text, true, true), ColorsCollection::ColorCommunicationsMain,
             {.perRichLine = 5});
  GetMainWidget().SetHeight(post->Height());
}

void VULE_MailElement::OnOpen() {
  if (userId() < 0) return;
  PlayClick();
  // Saving must come before the request: OnBackButton returns to the list only if there is a saved
  // one.
  UIMail::inst()->Save();
  Queue("Player_Mail", &MailRequest::SendPersonalMailForced, userId());
}

void VULE_MailElement::OnProfile() { ProfileRequest::OnTap(userId()); }

void VULE_MailElement::OnMessageClick() {
  Messages::OfferToCopy(elementData->response.GetString("text"), post->ground);
}
