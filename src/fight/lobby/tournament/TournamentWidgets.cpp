/*
 * Drives the tournament lobby's smaller widgets: honour, hearts, schedule with lock countdown, and
 * the plain window for picking a reward card. Honour and hearts get their values through Set,
 * while the schedule and the card window read TournamentData::current, which therefore has to be
 * filled before they are called. The schedule is rebuilt about once a second; when a countdown
 * runs out it raises isOutdated, and OnFrame turns that into a queued request. A pick goes from
 * the card's item up to the window, which refuses further picks until the answer arrives.
 */
#include "fight/lobby/tournament/TournamentWidgets.h"

#include <algorithm>

#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "cards/collection/views/SmallCard.h"
#include "engine/scene/Clock.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "net/Queue.h"
#include "reward/screen/RewardData.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

DateTime Local(std::int64_t moment) { return TimeTools::GetLocalTimeFromServerTimestamp(moment); }

bool IsToday(std::int64_t moment) { return Local(moment).Day() == Local(TimeTools::ServerTime).Day(); }

std::string AtTimeOf(const char* term, std::int64_t moment) {
  // Rounding is done on the whole moment before hour and minute are read, so both parts come from
  // the same rounded time.
  DateTime time = TimeTools::RoundOffDateTimeMinutes(Local(moment));
  return Format(Loc::Get(term), StringTools::TwoCharInt(time.Hour()) + ":" + StringTools::TwoCharInt(time.Minute()));
}

}  // namespace

void UIFightTournamentHonor::Set(int count) {
  my_label->SetText(std::to_string(count));
  cap->SetActive(count == 0);
  title->SetActive(count != 0);
}

// Lives --------------------------------------------------------------------------------------------------------------

void UIFightTournamentHealth::Set(const TournamentData& data) {
  // A loss is only staged when an earlier count was drawn and the new one is lower. With 3 shown
  // and 2 arriving, 3 stays on screen and 2 waits in pendingLives; the first Set, a gain or data
  // that isn't `animated` is drawn at once and drops a waiting loss.
  bool isLost = shownLives && data.animated && data.live < *shownLives;
  pendingLives = isLost ? std::optional(data.live) : std::nullopt;
  if (!isLost) shownLives = data.live;
  Show(*shownLives, data.live_max);
}

// Hearts beyond `most` are hidden altogether. With lives 2 and most 3, hearts 0 and 1 are filled,
// 2 is empty and later ones vanish. ToStart undoes an earlier fade, so a heart that was lost and
// regained is drawn from its first state again.
void UIFightTournamentHealth::Show(int lives, int most) {
  health_current = lives;
  health_max = most;
  for (int i = 0; i < std::ssize(hearts_filled); ++i) {
    hearts_filled[i]->ToStart();
    hearts_filled[i]->SetActive(i < most && i < lives);
    hearts_empty[i]->SetActive(i < most && i >= lives);
  }
  for (const auto& offer : hearts_upgrade) offer->SetActive(most < std::ssize(hearts_filled));
  for (int i = 0; i < std::ssize(leo_tween_alpha); ++i) {
    // Index 0 stands for the last life: with 1 life left only index 1 is out, with 0 both are.
    // Before the tournament has started none is out, whatever the count.
    bool isOut = TournamentData::current.started && lives <= i;
    isOut ? leo_tween_alpha[i]->ToEnd() : leo_tween_alpha[i]->ToStart();
    leo_particles[i]->SetActive(!isOut);
  }
}

void UIFightTournamentHealth::TryToAnimate() {
  if (!pendingLives) return;
  // Emptying pendingLives while taking it keeps a second enabling from playing the same loss
  // again.
  shownLives = std::exchange(pendingLives, std::nullopt);
  LoseLife(*shownLives);
}

// `lives` is the count after the loss, which is also the index of the heart that goes: falling
// from 3 to 2 fades heart 2. When several are lost at once only this one is animated, and the
// closing Show corrects the rest.
Routine UIFightTournamentHealth::LoseLife(int lives) {
  while (!SceneLoader::IsReady({"UIFightTournament"})) co_await NextFrame();
  co_await Seconds{0.5};
  if (lives >= 0 && lives < std::ssize(hearts_filled)) {
    if (lives < std::ssize(leo_tween_alpha)) leo_tween_alpha[lives]->PlayForward();
    co_await Seconds{0.5};
    hearts_empty[lives]->SetActive(true);
    hearts_filled[lives]->PlayForward();
    hearts_particle[lives]->Play();
    co_await Seconds{hearts_filled[lives]->duration};
  }
  // Reads shownLives anew instead of using `lives`, since Set may have brought another count
  // during the waits.
  Show(*shownLives, health_max);
}

void UIFightTournamentHealth::OnUpgrade() {
  PlayClick();
  UIShop_v02::ScrollToPremium(UIShop_v02::ScreenFromOptions::Tournament);
}

void UIFightTournamentHealth::OnOther() {
  Bubble::Set(nullptr, Loc::Get("При проигрыше вы теряете 1 жизнь. Потеряв все жизни, вы больше"), 3, Bubble::UpLeft);
}

// Times --------------------------------------------------------------------------------------------------------------

void UIFightTournamentDateText::OnFrame() {
  // The timer begins at 0, so the first frame refreshes the texts at once; after that they change
  // about once a second.
  update_timer -= static_cast<float>(Clock::Delta());
  if (update_timer > 0) return;
  update_timer = 1;
  EveryTimeAction();
  // The answer opens the lobby: whoever looks at something else over it, or is on the way into a fight, stays there.
  if (StateMachine::State() != GameState::FightTournament || UIFightTournament::fight_enter_process) return;
  // Clears the flag as it asks, so one raise gives one request. When the check above returns early
  // the flag stays up, and the request is made once the lobby is the current state again.
  if (std::exchange(isOutdated, false)) Queue("TOURNAMENT_UPDATING", &FightTournamentRequest::Send);
}

void UIFightTournamentDateText::Set() {
  // Forgetting that the countdowns were running means that one already over in the new data isn't
  // taken for one that has just ended.
  isWaitTimer = isWaitTimerFinished = isOutdated = false;
  EveryTimeAction();
}

void UIFightTournamentDateText::EveryTimeAction() {
  my_label->SetText(Schedule());
  ShowLockCountdown();
}

std::string UIFightTournamentDateText::Schedule() {
  const TournamentData& data = TournamentData::current;
  if (!UIFightTournament::IsTournamentStarted()) {
    if (IsToday(data.start)) return AtTimeOf("Турнир начнется сегодня в 0", data.start);
    return Format(Loc::Get("Турнир начнется 0"), StringTools::GetWeekDaysCaseWhen(Local(data.start).DayOfWeek()));
  }
  std::int64_t untilOpen = TimeTools::SecondsUntil(data.start_today);
  Log::Write("От текущего времени до старта турнира {0}", untilOpen);
  Log::Write("Начало турнира {0}", data.start_today);
  if (untilOpen > 0)
    return AtTimeOf(IsToday(data.start_today) ? "Продолжение сегодня в 0" : "Продолжение завтра в 0", data.start_today);

  // The day's opening time has passed but the data still says not started, so each refresh raises
  // the flag again until newer data arrives.
  if (!data.started) isOutdated = true;
  // The extra second makes `left` 1 when the end is exactly now, so 1 is the last value that
  // counts as running.
  std::int64_t left = TimeTools::SecondsUntil(data.end_today) + 1;
  if (data.end == data.end_today) {
    if (left <= 1 && data.started) isOutdated = true;
    return Format(Loc::Get("Подведение итогов через 0"), StringTools::SecondsToCooldownTwoFullWordAccusative(left));
  }
  // Fires only on the change from running to over: the former pass saw at least 1 and this one
  // sees less. The text is held at 1 second so that it never shows zero or a negative time.
  if (std::exchange(isWaitTimerFinished, left >= 1) && left < 1) isOutdated = true;
  return Format(Loc::Get("Турнир будет идти еще 0"),
                StringTools::SecondsToCooldownTwoFullWordAccusative(std::max<std::int64_t>(left, 1)));
}

void UIFightTournamentDateText::ShowLockCountdown() {
  using namespace StringTools;
  const TournamentData& data = TournamentData::current;
  std::int64_t left = TimeTools::SecondsUntil(UIFightTournament::IsTournamentStarted() ? data.start_today : data.start);
  // The same change from running to over as for the day's end, here for the opening time.
  if (std::exchange(isWaitTimer, left > 0) && left <= 0) isOutdated = true;

  constexpr struct {
    int seconds;
    std::string (*word)(std::int64_t);
  } kUnits[] = {{86400, GetProperNumeralString_Days},
                {3600, GetProperNumeralString_Hours},
                {60, GetProperNumeralString_Minutes},
                {1, GetProperNumeralString_Seconds}};
  // Picks the largest unit that fits at least once, stopping at seconds so the walk can't leave
  // the table. 5000 seconds gives 1 hour, 90 gives 1 minute, and a time already past gives 0
  // seconds.
  const auto* unit = kUnits;
  while (left < unit->seconds && unit->seconds > 1) ++unit;
  std::int64_t count = std::max<std::int64_t>(left, 0) / unit->seconds;
  UIFightTournament& lobby = *object().GetAbove<UIFightTournament>();
  lobby.locker_number->SetText(std::to_string(count));
  lobby.locker_word->SetText(unit->word(count));
}

// The plain choice ---------------------------------------------------------------------------------------------------

void UIFightTournamentCardSelect_Item::Set(const RewardCard& card) {
  // The card view is made on the first Set and reused for later offers.
  if (!my_card) my_card = SmallCard::Make(object());
  cardId = card.id;
  choose->choice = std::to_string(card.id);
  my_card->Set(std::make_shared<DataPool::CardDataShort>(card.id, card.exp_before, card.level, card.isGold));
  my_card->on_click = SmallCard::OnClickActions::none;
  exp_bonus->SetText(Format(Loc::Get("0 опыта"), Format("+{0}", card.exp_after)));
}

void UIFightTournamentCardSelect_Item::OnChoose() { object().GetAbove<UIFightTournamentCardSelect>()->Pick(cardId); }

void UIFightTournamentCardSelect::Pick(int cardId) {
  if (isWaiting) return;
  WaitFor(cardId);
  // The window may be gone when the answer comes, so it is held by a Ref and checked. The result
  // is ignored: after a failure too, the cards become available again.
  auto onAnswer = [self = Ref<UIFightTournamentCardSelect>(this)](bool) {
    if (self) self->WaitFor({});
  };
  Queue("TOURNAMENT_TAKE_REWARD", &FightTournamentRequest::SendTakeReward, cardId, onAnswer);
}

void UIFightTournamentCardSelect::WaitFor(std::optional<int> cardId) {
  isWaiting = cardId.has_value();
  for (const Ref<UIFightTournamentCardSelect_Item>& card : cards)
    MaterialsCollection::SetAvailable(card->object(), !cardId || card->cardId == *cardId);
}

void UIFightTournamentCardSelect::SetAndOpen() {
  const RewardCards& offered = TournamentData::current.drop_cards;
  if (offered.empty()) return;
  prize->SetText(TournamentData::current.PrizeText());
  picks->SetText(Format(Loc::Get("Осталось выбрать карт: 0"), TournamentData::current.count_reward));
  // Slots without an offer are hidden: with three slots and two offers, the third disappears.
  // Offers beyond the number of slots aren't shown.
  for (std::size_t i = 0; i < cards.size(); ++i) {
    cards[i]->SetActive(i < offered.size());
    if (i < offered.size()) cards[i]->Set(*offered[i]);
  }
  // The window is reused for the next pick, so the wait left from the former one is lifted here.
  WaitFor({});
  SetActive(true);
  panel_tween->Restart();
}
