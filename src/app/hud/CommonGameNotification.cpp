/*
 * Keeps a line of banners and shows them one at a time on the hub screens. Set and SetBattle add
 * to the end; ShowGameNotifications copies the first into current, fills the body and starts
 * DelayedNotification, which slides the strip in and only then takes the entry out of the line. A
 * tap, a timeout, a withdrawal or leaving the hub ends in Hide, which shrinks the body away.
 * Whether the strip is open is read from the factors of the tweens, so these have to be reset
 * before each showing.
 */
#include "app/hud/CommonGameNotification.h"

#include <algorithm>
#include <cmath>

#include "app/hud/Hooks.h"
#include "app/popups/UINewLevel.h"
#include "app/popups/UIRateGame.h"
#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "base/Utf8.h"
#include "data/ArtCollection.h"
#include "data/LeagueData.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Touch.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/MainMenu.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/layout/ScreenTool.h"

namespace {

constexpr int kMission = 3;
constexpr int kBodyHeight = 112;
constexpr int kLongestText = 60;
constexpr float kPause = 60;  // seconds between two banners about progress

bool IsHub(GameState state) {
  return SeesMainMenu() || state == GameState::Exploration || state == GameState::FightPvPWait_v02;
}

// The search goes on behind the inserted value, so a value that contains the placeholder is not
// replaced again without end.
void Replace(std::string& text, std::string_view place, const std::string& value) {
  for (std::size_t at = 0; (at = text.find(place, at)) != std::string::npos; at += value.size())
    text.replace(at, place.size(), value);
}

std::string Grouped(int number) { return FormatStringTool::ToStringWithSpaces(number); }

void MoveLeftEnd(Label& label, float x, int width) {
  label.object().position.x = x;
  label.SetWidth(width);
}

// Tells a wrapped text by its height: at font size 20, anything above 40 is long.
bool IsLong(const Label& label) { return label.Height() > 2 * label.FontSize(); }

}  // namespace

// The line.

CommonGameNotification::PanelData::PanelData(const JSONObject& json, Type type)
    : type_id(json.GetInt("typeId")),
      type_task(json.GetInt("typeTask")),
      name(json.GetString("name")),
      finish(json.GetInt("finish")),
      count(json.GetInt("count")),
      prevCount(json.GetInt("prevCount")),
      advert_text(json.GetString("text")),
      advert_username(name),
      type(type) {
  // Some quests are about nothing that has a number.
  auto number = [&](const char* key) {
    // A value of the wrong type counts as 0, so such a quest still gets its banner.
    try {
      return json.GetInt(key);
    } catch (const JSONTypeError&) {
      return 0;
    }
  };
  used_id = number("usedId");
  used_id2 = number("usedId2");
  // advert_username was copied from the name before this, so it keeps the placeholders.
  Replace(name, ":finish", Grouped(finish));
  // Must come before ":usedId", which is the beginning of this placeholder. The other way round, a
  // used_id of 5 would turn ":usedId2" into "52".
  Replace(name, ":usedId2", Grouped(used_id2));
  Replace(name, ":usedId", Grouped(used_id));
}

void CommonGameNotification::Set(const JSONObject& json, Type type) {
  if (!json) return;
  PanelData banner(json, type);
  if (type == QUEST_PROGRESS) {
    // A count that is zero or has fallen is no progress worth a banner.
    if (banner.count < banner.prevCount || banner.count == 0) return;
    auto same = std::ranges::find(notif_list, banner.type_id, &PanelData::type_id);
    if (same != notif_list.end()) {
      // prevCount and the place in line stay. News of 2 to 3 and then 3 to 5 becomes one banner
      // that counts from 2 to 5.
      same->count = banner.count;
      return;
    }
  }
  Add(std::move(banner));
}

void CommonGameNotification::SetBattle(const std::string& text, const std::string& title, Type type) {
  PanelData banner;
  banner.advert_text = text;
  banner.advert_username = title;
  banner.type = type;
  Add(std::move(banner));
}

void CommonGameNotification::Add(PanelData banner) {
  // Numbers start at 1 and only rise, so DelayedNotification finds its entry again even if others
  // before it were removed.
  banner.number = ++added;
  notif_list.push_back(std::move(banner));
}

// Takes out the first match alone. A banner on show lives on in current and is not touched.
void CommonGameNotification::RemoveNotifFromPool(int type_task, int type_id) {
  auto found = std::ranges::find_if(
      notif_list, [&](const PanelData& banner) { return banner.type_task == type_task && banner.type_id == type_id; });
  if (found != notif_list.end()) notif_list.erase(found);
}

void CommonGameNotification::Withdraw(Type type) {
  std::erase_if(notif_list, [type](const PanelData& banner) { return banner.type == type; });
  // current is a copy, so emptying the line does not close a banner that is already open.
  if (current.type == type && !IsScrollClosed()) Hide();
}

// Showing one.

void CommonGameNotification::OnCreated() {
  object().GetOrAdd<Panel>();
  tween_pos->from = {700, 0};
  tween_pos->duration = 0.35f;
  for (Ref<TweenScale> shrink : {tween_scale, tween_scale_champ}) {
    shrink->to = {0.9f, 0};
    shrink->duration = 0.2f;
  }
  progressScale->to = {1.2f, 1.2f};
  progressScale->curve = Curve({{0, 0, 0, 5}, {0.4f, 1, 0, 0}, {1, 0, 0, 0}});
  ResetTweens();
}

// Puts the strip back to its starting side and both bodies to full size. Without this, the shrink
// of the last banner would leave a factor above 0, and the next one would never count as open.
void CommonGameNotification::ResetTweens() {
  tween_pos->SetActive(false);  // a wide screen reaches to where it waits
  tween_pos->ToStart();
  tween_scale->ToStart();
  tween_scale_champ->ToStart();
  progressScale->ToStart();
}

bool CommonGameNotification::MayShow() const {
  return !notif_list.empty() && IsHub(StateMachine::State()) && !UINewLevel::IsShown() && !UIRateGame::IsAsking() &&
         !HudHooks::banner.isPremiumEndOpen();
}

// The caller picks the moment: nothing here asks whether a banner is open, so a call during a
// showing replaces it.
void CommonGameNotification::ShowGameNotifications() {
  if (!MayShow()) return;
  const PanelData& next = notif_list.front();
  bool isQuest = next.type == QUEST_PROGRESS;
  // Progress that comes within the pause is dropped, not kept for later. Finished quests, adverts
  // and battles do not wait for the pause. One call drops one entry at most; the following entry
  // has its turn at the next call.
  if (isQuest && !next.IsFinished() && !canShow) {
    notif_list.erase(notif_list.begin());
    return;
  }
  object().SetActive(true);  // from the first banner on, in every state
  ResetTweens();
  // Copied, because next points into the line, where the entry may move or vanish while the banner
  // is still needed.
  current = next;
  bool isBattle = current.type == CHAMP || current.type == CLANWAR;
  tween_scale->SetActive(!isBattle);
  tween_scale_champ->SetActive(isBattle);
  ClearBody();
  if (isBattle) {
    scroll_champ->text->SetText(current.advert_text);
    scroll_champ->title->SetText(current.advert_username);
  } else if (isQuest) {
    ShowQuest();
  } else {
    ShowAdvert();
  }

  tween_pos->from = {Random::Below(2) == 0 ? 700.f : -700.f, 0};
  tween_pos->ToStart();
  // A routine left from the last banner could hide this one too early or write an old count into
  // its label.
  StopRoutines();
  AudioManager::Play(AudioList::Notice);
  DelayedNotification(0.1f, isQuest && current.IsFinished());
}

// Quests and adverts share one body, and each changes sizes and places in it. Everything goes back
// to the usual form first, so the functions that follow need only switch on and adjust what they
// use.
void CommonGameNotification::ClearBody() {
  quest_icon_container->SetActive(false);
  clan_crest_icon->SetActive(false);
  Quest_Name->SetActive(false);
  textClanAdvert->SetActive(false);
  progress_container->SetActive(false);
  scrollWidget->SetHeight(kBodyHeight);
  MoveLeftEnd(*Quest_Name, -152, 312);
  MoveLeftEnd(*title, -152, 312);
}

void CommonGameNotification::ShowAdvert() {
  clan_crest_icon->SetArt(ArtCollection::GetCrestAvatar(Player::clanUser.avatar_id));
  clan_crest_icon->SetActive(true);
  textClanAdvert->SetActive(true);
  title->SetActive(true);
  complete_container->SetActive(false);
  title->object().position.y = -30;
  title->SetText(Format(Loc::Get("Объявление от 0"), current.advert_username));
  textClanAdvert->SetText(current.advert_text);
  bool isShort = textClanAdvert->Height() < 2 * textClanAdvert->FontSize();
  textClanAdvert->object().position.y = isShort ? -62 : -50;
  // The scroll grows with a long text: a height of 60 makes it 135 instead of 112.
  if (IsLong(*textClanAdvert)) scrollWidget->SetHeight(textClanAdvert->Height() + 75);
}

void CommonGameNotification::ShowQuest() {
  bool isMission = current.type_task == kMission;
  Quest_Name->SetActive(true);
  if (isMission) {
    // A mission has no icon, so its texts begin 90 further left and are 90 wider. The right end
    // stays put: -152 + 312 and -242 + 402 both give 160.
    MoveLeftEnd(*Quest_Name, -242, 402);
    MoveLeftEnd(*title, -242, 402);
  }
  std::string text = current.name;
  Replace(text, ":league", LeagueData::GetName(current.used_id));
  // Counts letters, not bytes, since a Cyrillic letter takes two bytes in UTF-8. The league's name
  // is already in the text, so it counts too.
  if (utf8text::Length(text) > kLongestText) text = utf8text::Sub(text, 0, kLongestText) + "...";
  Quest_Name->SetText(text);

  if (!isMission) {
    std::string icon = HudHooks::banner.questIcon(
        {current.type_id, current.finish, current.used_id, current.used_id2, current.type_task == 1});
    quest_icon_container->SetArt(icon.empty() ? "icons/quest" : icon);
    quest_icon_container->SetActive(true);
  }

  bool isFinished = current.IsFinished();
  title->SetActive(isFinished);
  complete_container->SetActive(isFinished);
  Quest_Name->object().position.y = isFinished ? -70 : -56;
  if (!isFinished) return ShowProgress();
  title->SetText(Loc::Get(isMission ? "Миссия завершена" : "Задание завершено"));
  title->object().position.y = IsLong(*Quest_Name) ? -18 : -30;
}

/// "3/10" in a frame at the right end; the text keeps out of its way.
void CommonGameNotification::ShowProgress() {
  constexpr int kMargin = 18, kUsualWidth = 88;
  progress_container->SetActive(true);
  // The label carries the whole text only to measure the frame, with the new count in it. Below it
  // keeps just "/10", and progressLabel takes the old count to the left of that, ready to be
  // counted up.
  finalLabel->SetText(Format("{0}/{1}", Grouped(current.count), Grouped(current.finish)));
  progressBorder->SetWidth(finalLabel->Width() + 2 * kMargin);
  progressLabel->SetText(Grouped(current.prevCount));
  finalLabel->SetText(Format("/{0}", Grouped(current.finish)));
  progressLabel->object().position.x = static_cast<float>(-finalLabel->Width() - kMargin);
  // A text 60 wide makes a frame of 96, which is 8 over the usual width, so the quest's text gives
  // up 8.
  if (progressBorder->Width() > kUsualWidth)
    Quest_Name->SetWidth(Quest_Name->Width() - (progressBorder->Width() - kUsualWidth));
}

Routine CommonGameNotification::DelayedNotification(float seconds, bool isFinished) {
  if (StateMachine::State() == GameState::FightPvPWait_v02)
    while (HudHooks::banner.areStarsFlying()) co_await NextFrame();
  co_await Seconds{seconds};
  // The player may have left during the wait. The entry is still in the line then, as it is erased
  // only at the end, so it can come up again.
  if (!IsHub(StateMachine::State())) {
    Hide();
    co_return;
  }
  MakeRoom();
  tween_pos->SetActive(true);
  tween_pos->PlayForward();
  // Each banner that slides in, of whatever type, starts the pause anew.
  canShow = false;
  timer = kPause;
  // Only unfinished progress leaves by itself, after 3 seconds. The others stay until something
  // else calls Hide.
  if (current.type == QUEST_PROGRESS && !isFinished) {
    LabelUpdateProcess(progressLabel, current.prevCount, current.count);
    HideAfterTimeout(3);
  }
  // The line may have changed meanwhile.
  auto shown = std::ranges::find(notif_list, current.number, &PanelData::number);
  if (shown != notif_list.end()) notif_list.erase(shown);
}

/// On a short phone the arena's league and its stars stand at the usual place: there the banner hangs, a little
/// smaller, between them and the seal on the gate.
void CommonGameNotification::MakeRoom() {
  constexpr float kBelowTheLeague = 198, kSmaller = 0.86f, kAboveTheStars = 430, kHeight = 240;
  // With the top of the screen at 650 the strip would reach down to 410, below the 430 of the
  // stars, so it is crowded; from 670 on it is not.
  bool isCrowded = StateMachine::State() == GameState::FightPvPWait_v02 &&
                   ScreenTool::ScreenTopPosition() - kHeight < kAboveTheStars;
  Object& banner = tween_pos->object();
  // The height is meant from the parent's own origin, so the parent's offset is taken off. Both
  // ends get the same y, which keeps the slide level.
  tween_pos->from.y = tween_pos->to.y = isCrowded ? kBelowTheLeague - banner.Parent()->position.y : 0;
  banner.scale = isCrowded ? Vec2{kSmaller, kSmaller} : Vec2{1, 1};
}

Routine CommonGameNotification::LabelUpdateProcess(Ref<Label> label, int old_count, int new_count) {
  constexpr double kTime = 0.5;
  co_await Seconds{0.3};
  progressScale->PlayForward();
  for (double elapsed = 0; elapsed < kTime;) {
    elapsed += Clock::SmoothDelta();
    // Held at 1, so the last step writes exactly the new count however long the frame was. From 2
    // to 10, the label shows 6 after a quarter of a second.
    double part = std::min(elapsed / kTime, 1.0);
    label->SetText(Grouped(ToInt(std::lerp(old_count, new_count, part))));
    co_await NextFrame();
  }
}

Routine CommonGameNotification::HideAfterTimeout(float timeOut) {
  co_await Seconds{timeOut};
  Hide();
}

void CommonGameNotification::Hide() {
  // Ends a pending timeout and a count still running, so neither acts on the banner after it has
  // gone.
  StopRoutines();
  (current.type == CHAMP || current.type == CLANWAR ? tween_scale_champ : tween_scale)->PlayForward();
}

// Open means slid in fully and not yet shrinking: factors of 1, 0 and 0. A strip half way in
// counts as closed, so OnFrame ignores taps until it has arrived.
bool CommonGameNotification::IsScrollClosed() const {
  return tween_pos->Factor() != 1 || tween_scale->Factor() != 0 || tween_scale_champ->Factor() != 0;
}

void CommonGameNotification::OnClick() {
  Hide();
  switch (current.type) {
    case CLAN_ADVERT: return;
    case CHAMP: return HudHooks::screens.championship();
    case CLANWAR: return HudHooks::screens.castle();
    case QUEST_PROGRESS: break;
  }
  // Task types 1, 2 and 3 lead to tabs 1, 0 and 2; another type gives -1.
  int tab = current.type_task == 1 ? 1 : current.type_task == 2 ? 0 : current.type_task == kMission ? 2 : -1;
  HudHooks::screens.questsTab(tab);
  Queue(RequestTypes::QuestDaily);
}

void CommonGameNotification::OnFrame() {
  if (Touch::WentDown()) {
    if (IsScrollClosed()) return;
    Ref<Object> touched = Touch::LastTouched();
    // A tap beside the strip dismisses it too, except for a clan's advert, which has to be tapped
    // itself.
    if (touched && touched->IsBelow(object())) OnClick();
    else if (current.type != CLAN_ADVERT) Hide();
  }
  if (!IsScrollClosed() && !IsHub(StateMachine::State())) Hide();
  if (canShow) return;
  timer -= static_cast<float>(Clock::Delta());
  if (timer < 0) canShow = true;
}
