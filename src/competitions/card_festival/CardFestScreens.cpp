/*
 * Fills the festival's windows from CardFestData and handles their buttons. Each window's Set()
 * first calls that of its base: the common one fills the banners of the sides, the timed one adds
 * the countdown, and the last adds points and title or the comparison of the sides. When the
 * countdown ends, or a side is chosen, a CardFestRequest is queued, and its answer decides which
 * window comes next.
 */
#include "competitions/card_festival/CardFestScreens.h"

#include <algorithm>

#include "base/Format.h"
#include "net/Queue.h"
#include "net/session/Pages.h"
#include "profile/ratings/UIEventRating.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

using FormatStringTool::ToStringWithSpaces;

// Called once for each side with the points swapped. The mark needs strictly more points, so in a
// tie neither side gets it.
void ShowSidePoints(Label& label, Object& mark, int points, int others) {
  constexpr int kLongNumber = 1'000'000, kWidest = 132, kHeight = 36;
  // From 1 000 000 up the text shrinks into a fixed box; smaller numbers keep their free size. The
  // fit is set on every call, so a label that once held a long number goes back to normal.
  label.SetFit(points >= kLongNumber ? Label::Fit::Shrink : Label::Fit::Free);
  if (points >= kLongNumber) label.SetSize(kWidest, kHeight);
  label.SetText(ToStringWithSpaces(points));
  mark.SetActive(points > others);
}

}  // namespace

// A side -------------------------------------------------------------------------------------------------------------

void UICardFestSide::Set(const CardFestData::Side& side, const CardFestData& festData) {
  // A copy, because the button handlers read it later, when the caller's data may be gone.
  sideData = side;
  sideArt->SetArt(side.id == 2 ? "competitions/side-frost" : "competitions/side-flame");
  sideTitle->SetText(side.title);
  sideTitle->color = GetSideColor(side.id);
  // With a side chosen, this says that the choice is made before the start, and names the player's
  // team after it. With playerSide 0 the words don't matter, as the subtitle then matches no
  // banner of side 1 or 2 and stays hidden.
  SetSubTitle(festData.playerSide == 0 || !festData.HasStarted());
  // A player without a side may still join while the festival runs, up to its end.
  buttonSelect->SetActive(festData.playerSide == 0 && !festData.HasEnded());
  sideSubTitle->SetActive(festData.playerSide == side.id);
}

void UICardFestSide::SetSubTitle(bool isChoosed) {
  sideSubTitle->SetTerm(isChoosed ? "Выбор сделан" : "Ваша команда");
  sideSubTitle->color = Color::Hex(isChoosed ? 0xffffff : 0xb0b0b0);
}

Color UICardFestSide::GetSideColor(int id) { return Color::Hex(id == 1 ? 0xef3510 : id == 2 ? 0x39b5e3 : 0xffffff); }

void UICardFestSide::OnArt() {
  // Without a description there is neither a bubble nor a click sound.
  if (sideData.description.empty()) return;
  PlayClick();
  Bubble::Set(sideArt, sideData.description, 5, Bubble::UpRight);
}

void UICardFestSide::OnSelectSide() {
  PlayClick();
  Queue("CHOOSE_CARDFEST_SIDE", &CardFestRequest::SendChooseSide, sideData.id);
}

// The windows --------------------------------------------------------------------------------------------------------

void CardFestScreen::Set(const CardFestData& data) {
  // The layout sets the number of banners. With two banners and one side in the data the second is
  // hidden; sides beyond the banners aren't shown.
  for (std::size_t i = 0; i < sides.size(); ++i) {
    sides[i]->SetActive(i < data.sides.size());
    if (i < data.sides.size()) sides[i]->Set(data.sides[i], data);
  }
}

void CardFestScreen::OnInfo() {
  PlayClose();
  Queue("information_cardFest",
        [] { RequestOf<InformationRequest>()->Send(Loc::Get("СПРАВКА_ФЕСТИВАЛЬ"), "cardFestInfo", true, false); });
}

void CardFestScreen::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::MainMenu);
}

void CardFestTimedScreen::Set(const CardFestData& data) {
  CardFestScreen::Set(data);
  // Captured by value below, so the words keep to the moment this countdown was started for, even
  // once that moment has passed.
  bool toStart = !data.HasStarted();
  timer->words = [toStart](std::int64_t seconds) {
    return Format(Loc::Get(toStart ? "До начала: 0" : "До конца: 0"),
                  StringTools::SecondsToCooldownTwoShortWord(seconds));
  };
  timer->onEnd = [] { Queue("CARDFEST_REQUEST", &CardFestRequest::Send); };  // the next window, or the results
  // At least one second: if the moment passed 3 seconds ago, the timer still runs for 1 and then
  // asks the server again.
  timer->Start(
      static_cast<double>(std::max<std::int64_t>(1, TimeTools::SecondsUntil(toStart ? data.start : data.end))));
}

void UICardFest::Set(const CardFestData& data) {
  CardFestTimedScreen::Set(data);
  rank->SetText(data.rank);
  cups->SetText(ToStringWithSpaces(data.festPoint));
  // No next title means a full bar without numbers, and it also keeps the division below away from
  // zero. With 300 of 400 the bar stands at 0.75 and reads "300/400".
  bool isHighest = data.festNext <= 0;
  rankProgressBar->SetValue(isHighest ? 1 : static_cast<float>(data.festCurrent) / static_cast<float>(data.festNext));
  rankProgressPoints->SetText(
      isHighest ? "" : Format("{0}/{1}", ToStringWithSpaces(data.festCurrent), ToStringWithSpaces(data.festNext)));
}

void UICardFestResults::Set(const CardFestData& data) {
  CardFestScreen::Set(data);
  // The sides are found by id, whatever their order in the list. One that is absent is replaced by
  // an empty side with zeros, so all the comparisons below still work; `missing` must outlive both
  // references.
  const CardFestData::Side missing, &one = data.GetSide(1) ? *data.GetSide(1) : missing,
                                    &two = data.GetSide(2) ? *data.GetSide(2) : missing;
  header_fest_title->SetText(Format("[989898FF]{0}: [FFFFFFFF]{1}", Loc::Get("Ваш титул"), data.rank));
  header_fest_points->GenerateLabelObjects(
      Format("[center]{0}: [img=32]#FEST_CUP#[/img][img=4]#SPACE#[/img][color=#FFFFFFFF]{1}[/color][/center]",
             Loc::Get("Ваш вклад"), ToStringWithSpaces(data.festPoint)));

  auto [share1, share2] = Shares(one.sideCount, two.sideCount);
  side1_count->SetText(Format("{0}%", share1));
  side2_count->SetText(Format("{0}%", share2));
  // Compares the percentages as shown, so a mark can't contradict them. At 50 to 50 both stay off.
  side1_count_mark->SetActive(share1 > share2);
  side2_count_mark->SetActive(share2 > share1);
  ShowSidePoints(*side1_pvp_points, *side1_pvp_mark, one.sidePvpPoint, two.sidePvpPoint);
  ShowSidePoints(*side2_pvp_points, *side2_pvp_mark, two.sidePvpPoint, one.sidePvpPoint);
  ShowSidePoints(*side1_massPvp_points, *side1_massPvp_mark, one.sideMassPvpPoint, two.sideMassPvpPoint);
  ShowSidePoints(*side2_massPvp_points, *side2_massPvp_mark, two.sideMassPvpPoint, one.sideMassPvpPoint);

  total_result->SetText(Format("{0} - {1}", ToStringWithSpaces(one.resultPoint), ToStringWithSpaces(two.resultPoint)));
  // Only resultPoint decides the winner; the players' shares and the other points have no say
  // here.
  winners->SetText(one.resultPoint == two.resultPoint
                       ? Loc::Get("Ничья!")
                       : Format(Loc::Get("Победили 0"), (one.resultPoint > two.resultPoint ? one : two).title));
}

// Negative counts are taken as 0. The sum is done in 64 bits, because a count above some 21
// million times 100 would overflow an int.
std::pair<int, int> UICardFestResults::Shares(int first, int second) {
  std::int64_t ours = std::max(first, 0), total = ours + std::max(second, 0);
  // With no players at all both shares are 0, the one case where they don't add up to 100.
  if (total == 0) return {0, 0};
  // Rounds down, and the second side gets the rest: 1 against 2 gives 33 and 67.
  int share = static_cast<int>(ours * 100 / total);
  // 1001 against 1000 rounds down to 50, which would look like a tie, so it becomes 51 and 49.
  // 1000 against 1001 already comes out as 49 and 51.
  if (share == 50 && first != second) share += first > second ? 1 : -1;
  return {share, 100 - share};
}

void UICardFestResults::OnRating() {
  PlayClick();
  PanelOf<UIEventRating>()->Reset();
}
