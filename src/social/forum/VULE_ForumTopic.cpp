/*
 * Fills a forum list row, either as a heading for a forum or topic, or as a message inside an open
 * topic. The view decides which: `Fill` stores the choice in `isMessage`, which `GetMainWidget`
 * reads afterwards, and shows the matching widget. Editing takes another split, by the element's
 * id.
 */
#include "social/forum/VULE_ForumTopic.h"

#include <algorithm>

#include "base/Format.h"
#include "social/forum/UIForum.h"
#include "social/forum/UIForumCreationPanel.h"
#include "text/Counts.h"
#include "text/Loc.h"

void VULE_ForumTopic::Fill() {
  const ForumView* view = UIForum::View();
  if (!view) return;
  isMessage = view->IsTopic();
  mainWgt->SetActive(!isMessage);
  if (!isMessage) return ShowHeading(*view);

  int height = ShowMessage();
  std::optional<std::string> editor = Editor();
  ShowEditorLine(editor ? Format(Loc::Get("Сообщение отредактировал 0"), *editor) : "");
  // Room for the editor line is added only when there is an editor, and a short message still gets
  // the least height.
  wgtMessage->SetHeight(std::max(height + (editor ? kEditorLine : 0), kLeastHeight));
  ShowClosedNote(*view);
}

void VULE_ForumTopic::ShowHeading(const ForumView& view) {
  const JSONObject& record = elementData->response;
  wgtMessage->SetActive(false);
  labelForumTitle->SetText(view.TitleBy(record.GetObject("user"), record.GetString("name")));
  viewCount->SetActive(view.IsTopicList());
  if (!view.IsTopicList()) return sprTopicIco->SetArt("menu/forum");

  viewCount->SetText(StringTools::CookNumStringShort(record.GetInt("viewsCount"), "0", 10'000));
  // The first match wins, so a pinned topic that is also closed shows the pin, and a closed poll
  // shows the lock.
  sprTopicIco->SetArt(record.GetBoolean("attached") ? "forum/pin"
                      : record.GetBoolean("closed") ? "icons/lock"
                      : elementData->isPoll         ? "forum/poll"
                                                    : "forum/topic");
  sprTopicIco->color = record.GetBoolean("unread") ? Color() : Color::Hex(0xa6a6a6);
}

void VULE_ForumTopic::OpenEditor(const ForumView& view) {
  const JSONObject& record = elementData->response;
  Ref<UIForumCreationPanel> editor = UIForumCreationPanel::inst();
  // Id 0 marks the topic's first message, which is edited together with the title.
  if (elementData->id == 0) editor->OnEditTopic(userName, Text(), view.threadTitle, record.GetInt("id"));
  else editor->OnEditMessage(userName, Text(), record.GetInt("id"), record.GetInt("rights"));
}
