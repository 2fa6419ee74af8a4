/*
 * Shows the invasion in the main menu: the camp with its caption and health, and the buttons for
 * rewards and rating. The controller pushes each readable snapshot into both components; the camp
 * copies what it needs into bound fields and then triggers one update. Taps go back to the
 * controller, which queues the requests, except that a tap on the camp before the start only tells
 * how long is left.
 */
#include "events/goblins/GoblinsInMenu.h"

#include "data/ArtCollection.h"
#include "engine/layout/Layout.h"
#include "events/goblins/GoblinsController.h"
#include "events/goblins/GoblinsShopData.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/hints/Bubble.h"

LAYOUT_COMPONENT(UIGoblinCamp)
LAYOUT_COMPONENT(UIMainMenuGoblins)

namespace {

// The wave matters only while it runs or has just ended: wave 2 gives the term the numbers 2 and 5
// during the invasion. The switch has no default, so a value outside the enum falls through to the
// throw.
std::string CampCaption(GoblinInvasionData::InvasionState state, int wave) {
  switch (state) {
    case GoblinInvasionData::BeforeInvasion: return Loc::Get("goblins_camp_soon");
    case GoblinInvasionData::Invasion:
      return Format(Loc::Get("goblins_invasion_0_of_1"), wave, GoblinInvasionData::kWaves);
    case GoblinInvasionData::InvasionFinished: return Format(Loc::Get("goblins_camp_wave_0_finished"), wave);
    case GoblinInvasionData::EventFinished: return Loc::Get("goblins_camp_event_finished");
  }
  throw std::invalid_argument(Format("Unknown goblin invasion state {0}", static_cast<int>(state)));
}

}  // namespace

// Looked up in the main menu at every call and dereferenced at once, so the camp must exist there.
UIGoblinCamp& UIGoblinCamp::Instance() { return *PanelOf<UIMainMenu>()->object().GetBelow<UIGoblinCamp>(); }

void UIGoblinCamp::Set(GoblinInvasionData::InvasionState state, std::int64_t timeBeforeStart, const CampData& data) {
  _state = state;
  untilStart = static_cast<double>(timeBeforeStart);
  // The defender and the camp exclude each other. The sprite below is therefore left alone once
  // the event is over, as the camp is hidden then.
  ShowBestDefender = state == GoblinInvasionData::EventFinished;
  ShowCamp = !ShowBestDefender;
  ShowHp = state == GoblinInvasionData::Invasion;
  HpPercent = data.HealthShare();
  if (ShowCamp) CampSprite = state == GoblinInvasionData::InvasionFinished ? DestroyedCampSprite : IntactCampSprite;
  InvasionLabelText = CampCaption(state, data.CurrentStage);
  // The event can end without a known best defender; the name and avatar then keep their former
  // values.
  if (ShowBestDefender && data.BestDefender) {
    BestDefenderName = data.BestDefender->Name;
    BestDefenderAvatar = ArtCollection::GetPlayerAvatar(data.BestDefender->AvatarId);
  }
  // Comes last, so that one update shows all the fields set above together.
  object().Get<DataBindingUpdateTrigger>()->TriggerUpdate();
}

void UIGoblinCamp::OnCampPressed() {
  PlayClick();
  if (_state != GoblinInvasionData::BeforeInvasion) return GoblinsController::Instance().StartOpenEventScreen();
  // A countdown past its end counts as 0, so the bubble shows no negative time. Fractions are cut
  // off: 59.9 becomes 59.
  auto seconds = static_cast<std::int64_t>(std::max<double>(untilStart, 0));
  std::string left = StringTools::SecondsToLongCooldownFullWords(seconds, 2);
  Bubble::Set(BubbleTarget, Format(Loc::Get("goblins_event_starts_in_0"), left), 5, Bubble::UpRight);
}

UIMainMenuGoblins& UIMainMenuGoblins::Instance() {
  return *PanelOf<UIMainMenu>()->object().GetBelow<UIMainMenuGoblins>();
}

void UIMainMenuGoblins::ShowButtons(bool areShown) {
  rewardsMenuElement->SetActive(areShown);
  ratingMenuElement->SetActive(areShown);
}

void UIMainMenuGoblins::Set(const GoblinInvasionData& data) {
  HaveRewardVersion->SetActive(data.HaveReward);
  NoRewardVersion->SetActive(!data.HaveReward);
  // The button's height follows the version shown, 140 with a waiting reward and 100 without.
  rewardsMenuElement->Get<UIMainMenuRightButtonCustomHeight>()->customHeight = data.HaveReward ? 140 : 100;
  // An invasion may come without shop data; the label then shows 0.
  TokensLabel->SetText(FormatStringTool::ToStringWithSpaces(data.ShopData ? data.ShopData->Tokens.Amount : 0));
}

void UIMainMenuGoblins::OnRewards() {
  PlayClick();
  GoblinsController::Instance().StartOpenRewardScreen();
}

void UIMainMenuGoblins::OnRating() {
  PlayClick();
  GoblinsController::Instance().StartOpenRatingScreen();
}
