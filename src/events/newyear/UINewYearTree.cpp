/*
 * Draws the shared tree from the static data and guards its buttons. Set works from a few facts:
 * how full the tree is, how many toys the player holds, whether the prize was taken and whether
 * decorating has ended. OnDecorate and OnGift test the data again on a tap and answer with a
 * bubble, or queue a request once the tests pass. When the countdown runs out, Set runs again, so
 * the button and the gift change without a new answer.
 */
#include "events/newyear/UINewYearTree.h"

#include <algorithm>

#include "base/Format.h"
#include "events/newyear/NewYearRequest.h"
#include "events/newyear/UIHalloweenChest.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/Deferred.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/effects/ColorsCollection.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

// The moment data.end itself still counts as decorating time; only a later server time ends it.
bool UINewYearTree::isDecoreFinish() { return data.end < TimeTools::ServerTime; }

void UINewYearTree::Set() {
  using FormatStringTool::ToStringWithSpaces;
  const NewYearData::Tree& tree = data.newYearTree;
  progressBar->SetValue(tree.Fill());
  progressLabel->SetText(Format("{0}: {1} / {2}", Loc::Get("Игрушки"), ToStringWithSpaces(tree.toys),
                                StringTools::CookNumStringShort(tree.maxToys, "", 10000)));
  SetTree(tree.Fill());
  // While the number animation is running, the label's text is left to it.
  if (!ornamentValue->inProcess()) ornamentValue->label().SetText(ToStringWithSpaces(data.toys));
  snowflakeValue->SetText(ToStringWithSpaces(data.snowflake));

  timerLabel->SetActive(!isDecoreFinish());
  timerLabel->words = [](std::int64_t seconds) {
    return Format("{0}: {1}", Loc::Get("Осталось"), StringTools::SecondsToCooldownTwoShortWord(seconds));
  };
  timerLabel->onEnd = [this] { Set(); };
  timerLabel->Start(static_cast<double>(TimeTools::SecondsUntil(data.end)));
  giftRadiance->SetActive(tree.IsFull() && !data.takenPrize && isDecoreFinish());

  const bool canDecorate = data.toys >= 1 && !isDecoreFinish();
  MaterialsCollection::SetGrayScale({buttonSprite}, !canDecorate);
  buttonLabel->color = canDecorate ? ColorsCollection::ColorBtnGreen : ColorsCollection::ColorBtnGray;
}

void UINewYearTree::SetTree(float value) {
  // Stages are fifths counted from 0: a value of 0.45 gives int(2.25) - 1 = 1, and 1 gives 4.
  // Below 0.2 the result is -1, which matches no index, so no picture is shown.
  const int stage = static_cast<int>(std::clamp(value, 0.f, 1.f) * 10 * 0.5f) - 1;
  for (int i = 0; i < std::ssize(treeIterations); ++i) treeIterations[i]->SetActive(i == stage);
}

void UINewYearTree::AnimateOrnaments(int count) {
  ornamentValue->PlayNumbers(0, 1);
  particles->Play();
  // The delayed call captures just the count, and InvokeMessage is static, so it does not need
  // this panel to exist by then.
  StaticRoutineContainer::Instance().object().GetOrAdd<WaitAndExecute>().Set(3, [count] { InvokeMessage(count); });
}

void UINewYearTree::InvokeMessage(int count) {
  UICommonDialog::ShowDialog({.text = Format(Loc::Get("Поздравляем! Вы добавили на ёлку 0 игрушек!"), count),
                              .OnOK = [] {},
                              .text_ok = Loc::Get("Отлично!"),
                              .auto_close = true});
}

void UINewYearTree::OnDecorate() {
  PlayClick();
  if (isDecoreFinish()) return Bubble::Set(buttonSprite, Loc::Get("Ёлка уже наряжена"), 3, Bubble::UpLeft);
  if (data.toys < 1) return Bubble::Set(buttonSprite, Loc::Get("Нарядить елку ПОДСКАЗКА"), 3, Bubble::UpLeft);
  Queue("PUTTOYS_REQUEST", &NewYearRequest::SendPutToys);
}

void UINewYearTree::OnGift() {
  PlayClick();
  auto hint = [this](const std::string& text) { Bubble::Set(*giftRadiance->Parent(), text, 3, Bubble::UpLeft); };
  // The order picks the hint: a tree that is not full comes first, then a prize already taken,
  // then one that cannot be taken yet.
  if (!data.newYearTree.IsFull()) return hint(Loc::Get("newYear_gift_hint_process"));
  if (data.takenPrize) return hint(Loc::Get("newYear_gift_hint_taked"));
  if (!data.canTakePrize) return hint(Loc::Get("newYear_gift_hint_ready"));
  Queue("GET_REWARD_REQUEST", &NewYearRequest::SendGetReward, 0, nullptr);
}

void UINewYearTree::OnChest() {
  PlayClick();
  PanelOf<UIHalloweenChest>()->Show();
}

void UINewYearTree::OnTakeGiftADMIN() {
  Queue("GET_REWARD_REQUEST_ADMIN", &NewYearRequest::SendGetRewardADMIN, 0, nullptr);
}

void UINewYearTree::OnInfo() {
  Taps::Help("information_new_year_tree", "СПРАВКА_НОВОГОДНЯЯ_ЕЛКА", HelpData::NewYearTreeInfoServer);
}

void UINewYearTree::OnClose() { Taps::CloseTo({GameState::MainMenu}); }
