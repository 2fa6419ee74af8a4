/*
 * Set stores the offer, fills one reusable item per spell and lays them out; enabling hides the
 * items and starts Showing, which brings in the title, the items one by one and the note below.
 * OnFrame shows the remaining time and reports its end once. Between PrepareToWaiting and
 * EndWaiting the choice is frozen while the answer is awaited. Disabling clears the offer and lets
 * the next one time out anew.
 */
#include "fight/screen/spells/UISpellSelection.h"

#include <algorithm>
#include <utility>

#include "base/Format.h"
#include "base/Numbers.h"
#include "fight/screen/table/FightFacts.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/Times.h"

void UISpellSelection::Set(Spells list, std::function<void(const UserPvpSpell&)> choose_action,
                           std::function<void(const Spells&)> timeout_action, std::int64_t timeLeft,
                           bool newWithTimer) {
  cardDataList = std::move(list);
  OnTimeout = std::move(timeout_action);
  withTimer = newWithTimer;
  for (std::size_t i = 0; i < cardDataList.size(); ++i) Item(static_cast<int>(i)).Set(cardDataList[i], choose_action);
  PlaceItems();
  titleLabelTween->object().position.y = withTimer ? 20 : 0;
  const std::shared_ptr<GameManager>& rules = PanelOf<UIFight>()->gm_my;
  bool isExchanged = rules && rules->isChangeSpellAfterUse();
  bottomLabel->SetText(Loc::Get(isExchanged ? "После каждого применения заклинание сменится другим"
                                            : "Заклинание выбирается один раз на весь бой"));
  // Milliseconds to whole seconds, rounded down: 1500 gives 1.
  timer = static_cast<float>(timeLeft / 1000);
  timerLabel->SetActive(withTimer);
}

SpellSelection_Item& UISpellSelection::Item(int index) {
  // Items are made on demand, kept for later offers, and stay inactive until Showing plays them
  // in.
  while (static_cast<int>(cardsList.size()) <= index) {
    cardsList.push_back(Layout::Make<SpellSelection_Item>(*container, "UISpellSelection", "item"));
    cardsList.back()->SetActive(false);
  }
  return *cardsList[index];
}

void UISpellSelection::PlaceItems() {
  int count = std::min(static_cast<int>(cardDataList.size()), kMost);
  if (count == 0) return;
  // The column is centred on 0 in steps of 250. Three items stand at 250, 0 and -250; the header
  // goes to 430 and, as y ends at -500, the bottom label to -420.
  float top = 125.f * static_cast<float>(count - 1), y = top;
  for (int i = 0; i < count; ++i, y -= 250) cardsList[i]->object().position = {0, y};
  header->position = {0, top + 180};
  bottomLabel->object().position = {0, y + 250 - 170};
}

void UISpellSelection::OnEnabled() {
  for (const Ref<TweenAlpha>& tween : {titleLabelTween, timerTween, bottomLabelTween}) {
    tween->from = 0;
    tween->ToStart();
  }
  for (const Ref<SpellSelection_Item>& item : cardsList) item->SetActive(false);
  Showing();
}

Routine UISpellSelection::Showing() {
  co_await NextFrame{};
  titleLabelTween->PlayForward();
  timerTween->PlayForward();
  co_await Seconds{0.3};
  for (int i = 0; i < std::min(static_cast<int>(cardDataList.size()), kMost); ++i) {
    cardsList[i]->PlayShowAnimation();
    co_await Seconds{0.1};
  }
  co_await Seconds{0.2};
  bottomLabelTween->PlayForward();
}

void UISpellSelection::OnFrame() {
  if (!withTimer) return;
  // The flag comes last in the condition, so it is set only when the report is really made.
  if (timer < 0 && OnTimeout && !std::exchange(onTimeoutSended, true)) OnTimeout(cardDataList);
  timerLabel->SetText(Format("{0}: {1}", Loc::Get("Осталось"),
                             StringTools::SecondsToCooldownTwoFullWord(ToInt(std::max<double>(timer, 0)))));
}

void UISpellSelection::PrepareToWaiting(int spellId) {
  // An earlier, longer offer can leave more items than spells.
  for (std::size_t i = 0; i < std::min(cardsList.size(), cardDataList.size()); ++i) {
    if (cardDataList[i].getCardId() == spellId) cardsList[i]->SetLoading(true);
    else cardsList[i]->SetButtonEnable(false);
  }
}

void UISpellSelection::EndWaiting() {
  // Enabled first, or SetLoading(false) would leave the shadow on.
  for (const Ref<SpellSelection_Item>& item : cardsList) item->SetButtonEnable(true), item->SetLoading(false);
}

/// Nothing is offered any more; the fight asks anew if the server does.
void UISpellSelection::OnDisabled() {
  cardDataList.clear();
  UIFight::EndOffer();
  onTimeoutSended = false;
}
