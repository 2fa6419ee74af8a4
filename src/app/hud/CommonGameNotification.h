#pragma once

#include <string>
#include <vector>

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"

/// The body of a banner about the championship or the clan war.
class CommonGameNotificationScroll : public Component {
public:
  Ref<Label> text, title;
  FIELDS(CommonGameNotificationScroll, text, title)
};

/// A strip that slides into the hub screens: a quest moves on or is done, a clan looks for people, a battle begins. One
/// at a time; the others wait in line.
class CommonGameNotification : public Component, public UIRootNode {
public:
  enum Type { QUEST_PROGRESS = 0, CLAN_ADVERT = 1, CHAMP = 2, CLANWAR = 3 };

  struct PanelData {
    int type_id = 1;    // the kind of quest
    int type_task = 1;  // 1 daily, 2 story, 3 mission
    std::string name;
    int finish = 0;
    int used_id = 0, used_id2 = 0;  // what the quest is about; the first may be a league
    int count = 0, prevCount = 0;
    std::string advert_text;
    std::string advert_username;  // or the title of a battle
    Type type = QUEST_PROGRESS;
    int number = 0;  // tells banners apart

    PanelData() = default;
    PanelData(const JSONObject& json, Type type);
    bool IsFinished() const { return count == finish; }
  };

  std::vector<PanelData> notif_list;  // the first one is next

  Ref<Label> Quest_Name, textClanAdvert, title, progressLabel, finalLabel;
  Ref<Object> complete_container, progress_container;
  Ref<Sprite> quest_icon_container, clan_crest_icon;
  Ref<Widget> scrollWidget, progressBorder;
  Ref<TweenPosition> tween_pos;                    // in from a side
  Ref<TweenScale> tween_scale, tween_scale_champ;  // each body shrinks away
  Ref<TweenScale> progressScale;
  Ref<CommonGameNotificationScroll> scroll_champ;
  FIELDS(CommonGameNotification, Quest_Name, textClanAdvert, title, progressLabel, finalLabel, complete_container,
         progress_container, quest_icon_container, clan_crest_icon, scrollWidget, progressBorder, tween_pos,
         tween_scale, tween_scale_champ, progressScale, scroll_champ)

  /// Puts a banner in line. News of a quest that waits already only bring its count up to date.
  void Set(const JSONObject& json, Type type = QUEST_PROGRESS);
  void SetChamp(const std::string& text, const std::string& title) { SetBattle(text, title, CHAMP); }
  void SetClanWar(const std::string& text, const std::string& title) { SetBattle(text, title, CLANWAR); }
  void RemoveNotifFromPool(int type_task, int type_id);
  /// None of them is true any more, whether it shows or waits.
  void Withdraw(Type type);

  /// Shows the next one, where and when it may.
  void ShowGameNotifications();
  void OnClick();
  void Hide();
  /// Also true while it is on its way.
  bool IsScrollClosed() const;
  void ResetTweens();

  void OnCreated() override;
  void OnFrame() override;

private:
  void SetBattle(const std::string& text, const std::string& title, Type type);
  bool MayShow() const;
  void ClearBody();
  void ShowAdvert();
  void ShowQuest();
  void ShowProgress();
  void MakeRoom();
  Routine DelayedNotification(float seconds, bool isFinished);
  Routine HideAfterTimeout(float timeOut);
  Routine LabelUpdateProcess(Ref<Label> label, int old_count, int new_count);

  void Add(PanelData banner);

  PanelData current;
  int added = 0;
  float timer = 60;
  bool canShow = true;  // news of progress; a minute after any banner
};
