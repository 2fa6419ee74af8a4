#pragma once

#include "social/forum/ForumMessageRow.h"

/// A row of the forum's list: a forum or a topic to open, or a topic's message.
class VULE_ForumTopic : public ForumMessageRow {
public:
  Ref<Widget> mainWgt;
  Ref<Label> labelForumTitle, viewCount;
  Ref<Sprite> sprTopicIco;
  FIELDS(VULE_ForumTopic, mainWgt, labelForumTitle, viewCount, sprTopicIco)

  Widget& GetMainWidget() override { return isMessage ? *wgtMessage : *mainWgt; }

private:
  void Fill() override;
  void ShowHeading(const ForumView& view);
  void OpenEditor(const ForumView& view) override;

  bool isMessage = false;
};
