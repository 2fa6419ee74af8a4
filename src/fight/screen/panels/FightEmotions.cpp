/*
 * Lets a player send a phrase or a face to the opponent and shows what each side says for a few
 * seconds. A choice on the sliding panel goes to SetMyBubble, which queues a request, or shows it
 * directly in an online view. Everything shown passes through Say, which clears that side first
 * and starts its countdown, and OnFrame hushes the side when the time is up. For recorded fights a
 * list sorted by step feeds the same bubbles as Notify is told of each step.
 */
#include "fight/screen/panels/FightEmotions.h"

#include <algorithm>
#include <cmath>

#include "data/CardDataCollection.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Touch.h"
#include "fight/screen/requests/FightTalk.h"
#include "fight/screen/table/FightFacts.h"
#include "fight/screen/table/UIFight.h"
#include "fight/screen/table/UIFightFooter.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void FightEmotions::OnCreated() { PrepareSlide(); }

void FightEmotions::OnFrame() {
  for (int side : {0, 1}) {
    if (secondsLeft[side] <= 0) continue;
    // Each side counts down by itself, and only the frame that crosses zero starts the shrinking,
    // since a side at zero is skipped above.
    secondsLeft[side] -= static_cast<float>(Clock::Delta());
    if (secondsLeft[side] <= 0) Hush(side, false);
  }
  if (panel_is_shown && Touch::BackKey()) OnClosePanel();
  if (Touch::IsHeld() || Touch::WentDown()) HushWhatIsTouched();
}

/// A fight may begin before the panel was ever seen.
void FightEmotions::PrepareSlide() {
  constexpr Vec2 kShown{0, -360};
  // The resting place may be read only once, before the first slide. Read again with the panel
  // open, it would make both ends of the slide the same.
  if (my_tween_pos->to == kShown) return;
  my_tween_pos->from = my_tween_pos->object().position;
  my_tween_pos->to = kShown;
}

void FightEmotions::Reset() {
  PrepareSlide();
  object().SetActive(true);
  block_btn->SetActive(false);
  talk_btn->SetActive(FightFacts::fightView.isNormalView());
  isEnemyEmotionsBlocked = false;
  panel_is_shown = false;
  my_tween_pos->ToStart();
  for (int side : {0, 1}) Hush(side, true);
  TweenAlpha::Begin(info_label->object(), 0, 0);
}

void FightEmotions::Set() {
  ChangeEnemyButton();
  // Ids start at 1, so the label at index 0 gets phrase 1.
  for (std::size_t i = 0; i < prase_labels.size(); ++i)
    prase_labels[i]->SetText(CardDataCollection::GetEmotionById(static_cast<int>(i) + 1));
}

void FightEmotions::OnOpenEmotionsPanel() {
  Set();
  panel_is_shown = true;
  my_tween_pos->PlayForward();
  block_btn->SetActive(true);
}

void FightEmotions::ClosePanel(bool fast) {
  PrepareSlide();
  // A panel that is already closed jumps to its start too, as there is nothing to slide back.
  if (!panel_is_shown || fast) my_tween_pos->ToStart();
  else my_tween_pos->PlayReverse();
  panel_is_shown = false;
  block_btn->SetActive(false);
  TweenAlpha::Begin(info_label->object(), 0, 0);
}

void FightEmotions::ChangeEnemyButton() {
  block_btn_block_sprite->SetActive(!isEnemyEmotionsBlocked);
  block_btn_talk_sprite->SetActive(isEnemyEmotionsBlocked);
}

void FightEmotions::OnBlockEnemy() {
  isEnemyEmotionsBlocked = !isEnemyEmotionsBlocked;
  ChangeEnemyButton();
  info_label->SetText(Loc::Get(isEnemyEmotionsBlocked ? "Эмоции отключены" : "Эмоции включены"));
  // The last fade left the label transparent, so it is made visible again, stays for 1.5 seconds
  // and then fades over half a second.
  info_label->alpha = 1;
  TweenAlpha::Begin(info_label->object(), 0.5f, 0).delay = 1.5f;
}

void FightEmotions::SetMyBubble(int id) {
  ClosePanel(true);
  if (FightFacts::fightView.isOnlineView) return ShowMyBubble(id);
  Queue("send_emotion_request", &FightPVPEmotionSend::Send, id);
}

void FightEmotions::SetEnemyBubble(int id) {
  if (!isEnemyEmotionsBlocked) Say(1, id);
}

void FightEmotions::Say(int side, int id) {
  // Clears both the text and the face of this side, so a face never stands beside an older phrase.
  Hush(side, true);
  Ref<Widget> said;
  if (id < kFirstSmile) {
    BubbleOf(side)->SetText(CardDataCollection::GetEmotionById(id));
    said = BubbleOf(side);
  } else {
    said = SmileOf(side);
    // Faces are built from the layout each time, so the earlier one has to go or they would pile
    // up. Id 9 builds "smile9".
    for (const Ref<Object>& before : said->object().Children()) before->Destroy();
    Layout::Make(said->object(), "FightSmiles", "smile" + std::to_string(id));
  }
  said->SetActive(true);
  said->object().scale = {0, 0};
  TweenScale::Begin(said->object(), 0.2f, {1, 1});
  secondsLeft[side] = bubble_timer;
}

void FightEmotions::Hush(int side, bool atOnce) {
  secondsLeft[side] = 0;
  for (Ref<Object> said : {Ref<Object>(BubbleOf(side)->object()), Ref<Object>(SmileOf(side)->object())}) {
    // One put away by a touch leaves its countdown running. When that ends, the activity check
    // below passes over it.
    if (atOnce) said->SetActive(false);
    else if (said->IsActive()) TweenScale::Begin(*said, 0.2f, {0, 0});
  }
}

void FightEmotions::HushWhatIsTouched() {
  constexpr Vec2 kMargin{30, 20};
  Vec2 finger = object().ToLocal(Touch::Place());
  for (const Ref<Widget>& said : std::initializer_list<Ref<Widget>>{my_bubble, enemy_bubble, my_smile, enemy_smile}) {
    // Half the size plus the margin: a bubble of 100 by 40 is hit less than 80 to the side and 40
    // up or down from its centre.
    Vec2 away = finger - said->object().position, reach = said->Size() * 0.5f + kMargin;
    if (said->object().IsActive() && std::abs(away.x) < reach.x && std::abs(away.y) < reach.y)
      return said->SetActive(false);
  }
}

void FightEmotions::SpeachLimit() {
  ClosePanel(true);
  Bubble::Set(PanelOf<UIFight>()->fight_footer->player_name, Loc::Get("Ваш герой устал общаться. Попробуйте позже"), 5,
              Bubble::Up_HorizontalAuto);
}

void FightEmotionsPlayback::LoadFromJSON(const JSONArray& log, std::int64_t my_id) {
  for (const JSONValue& element : log) {
    JSONObject said(element);
    Add(said.GetInt("countStep"), said.GetInt("id"), said.GetLong("userId") != my_id);
  }
}

void FightEmotionsPlayback::Add(int count, int id, bool is_enemy) {
  // Keeps the list sorted by step. An equal step goes behind those already there, so with 2, 5, 5
  // a new 5 comes last and the order of adding is kept.
  auto place = std::ranges::upper_bound(list, count, {}, &EmotionLog::count);
  list.insert(place, {count, id, is_enemy});
}

void FightEmotionsPlayback::Notify(int count) {
  Ref<UIFight> fight = PanelOf<UIFight>();
  // Takes everything up to this step, so steps that were jumped over are caught up. Each entry is
  // removed as it is said and cannot come twice.
  while (!list.empty() && count >= list.front().count) {
    // A copy, because the erase below would leave a reference to the front pointing at another
    // entry.
    EmotionLog said = list.front();
    list.erase(list.begin());
    if (said.is_enemy) fight->fight_emotions->SetEnemyBubble(said.id);
    else fight->fight_emotions->ShowMyBubble(said.id);
  }
}
