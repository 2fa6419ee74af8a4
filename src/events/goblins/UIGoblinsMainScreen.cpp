/*
 * Turns the latest snapshot into what the main screen shows and decides what its buttons do. Set
 * derives the bound texts and flags from the invasion's state; between snapshots only the timers
 * and the multiplier button change them. The chosen multiplier is the one thing that outlives a
 * snapshot, and it links the button's caption with the price passed to the controller. Set must
 * have run before the buttons are used, because their handlers read the snapshot without testing
 * it.
 */
#include "events/goblins/UIGoblinsMainScreen.h"

#include <algorithm>

#include "data/ArtCollection.h"
#include "events/goblins/GoblinsController.h"
#include "events/goblins/GoblinsShopData.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/hints/Bubble.h"

using enum GoblinInvasionData::InvasionState;

namespace {

std::string Priced(const char* term, const char* picture, int price) {
  return Format(Loc::Get(term), Format("[img=28]{0}[/img] [img=4]#SPACE#[/img]{1}", picture, price));
}

std::string ShortCount(int goblins) { return StringTools::CookNumStringShort(goblins, "", 10000); }

}  // namespace

// The timers call back into this screen, which rewrites its text from the time left.
void UIGoblinsMainScreen::OnCreated() {
  EventTimer->OnTick = [this](float left) { UpdateEventTimer(left); };
  WaveTimer->OnTick = [this](float left) { UpdateWaveTimer(left); };
}

void UIGoblinsMainScreen::Set(std::shared_ptr<const GoblinInvasionData> data) {
  constexpr float kTolerance = 2;
  _data = std::move(data);
  const CampData& camp = _data->Camp;
  const auto state = _data->State;
  const int fights = _data->AvailableFightsCount;

  ShowTimeLeft = state == Invasion || state == InvasionFinished;
  if (ShowTimeLeft) EventTimer->Set(static_cast<float>(_data->TimeBeforeEnd), kTolerance);

  ShowHealth = ShowFightsLeft = state == Invasion;
  if (state == Invasion) {
    HealthText = Format(Loc::Get("goblins_left_0_of_1"), ShortCount(camp.Health), ShortCount(camp.MaxHealth));
    HealthPercent = camp.HealthShare();
    InvasionText = Format(Loc::Get("goblins_invasion_0_of_1"), camp.CurrentStage, GoblinInvasionData::kWaves);
    FightsLeftText = Format(Loc::Get("goblins_fights_left_0"), fights);
  }

  ShowWaveFinished = state == InvasionFinished;
  if (ShowWaveFinished) {
    InvasionFinishedText =
        Format(Loc::Get("goblins_wave_0_of_1_finished"), camp.CurrentStage, GoblinInvasionData::kWaves);
    // With 0 there is nothing to count down, so the wave timer is left alone and the notice about
    // the calculation is shown instead.
    ShowCalculatingReward = camp.TimeBeforeStageEnd == 0;
    if (!ShowCalculatingReward) WaveTimer->Set(static_cast<float>(camp.TimeBeforeStageEnd), kTolerance);
  }

  ShowMultiplier = state == Invasion && fights > 0;
  // The player's choice survives a new snapshot unless multipliers are hidden or the list has
  // become too short: index 2 with two prices falls back to -1, which means none. This must happen
  // before the button is updated, since Chosen uses the index unchecked.
  if (!ShowMultiplier || _selectedMulIndex >= std::ssize(_data->MultiplyPrices)) _selectedMulIndex = -1;
  UpdateBuyButtonAndMultiplier();

  ShowFightersTired = state == Invasion && fights <= 0;
  // Grey only when pressing could bring neither a fight nor more fights: 0 fights with 2 refreshes
  // stays green. The flag changes the looks; OnJoinPressed decides by the state itself.
  IsButtonInactive = state != Invasion || (fights <= 0 && _data->FightsCountRefreshes <= 0);
  RaidButton->SetArt(IsButtonInactive ? "frames/button-grey" : "frames/button-green");
  ShowBestDefenders = state == EventFinished;
  if (ShowBestDefenders) SetDefenders();
  // Judged by TokensAll and not by Tokens, the balance that packs are paid from.
  ShowReward = _data->ShopData && _data->ShopData->TokensAll.Amount > 0;
  RewardAvailable = state == EventFinished && _data->HasFinalReward && !_data->ReceivedFinalReward;
  BackgroundTint = state == InvasionFinished ? WaveFinishedBackgroundTint
                   : state == EventFinished  ? EventFinishedBackgroundTint
                                             : "#ffffff";
  // The update triggered by UpdateBuyButtonAndMultiplier came before the fields below it were set,
  // so a second one is needed.
  TriggerUpdate();
}

void UIGoblinsMainScreen::SetDefenders() {
  // The pairs hold references, so writing to them fills the bound fields directly. With two
  // defenders the third place keeps its former values.
  const std::pair<std::string&, std::string&> places[] = {
      {Defender1Ava, Defender1Name}, {Defender2Ava, Defender2Name}, {Defender3Ava, Defender3Name}};
  for (std::size_t i = 0; i < std::min(std::size(places), _data->BestDefenders.size()); ++i) {
    places[i].first = ArtCollection::GetPlayerAvatar(_data->BestDefenders[i].AvatarId);
    places[i].second = _data->BestDefenders[i].Name;
  }
}

// Without a choice this is the default price, multiplier 1 for 0 keys.
GoblinInvasionData::MultiplyPrice UIGoblinsMainScreen::Chosen() const {
  return IsRewardMultiplierSelected() ? _data->MultiplyPrices[_selectedMulIndex] : GoblinInvasionData::MultiplyPrice{};
}

void UIGoblinsMainScreen::UpdateBuyButtonAndMultiplier() {
  const bool isInvasion = _data->State == Invasion;
  ShowMultiplier = isInvasion && _data->AvailableFightsCount > 0;
  ShowRewardIncreased = ShowMultiplier && IsRewardMultiplierSelected();
  if (ShowMultiplier) MultiplierText = Format("X{0}", CurrentMultiplier());
  if (ShowRewardIncreased) RewardIncreasedText = Format(Loc::Get("goblins_reward_increased_0"), CurrentMultiplier());

  // A chosen multiplier shows its price in keys; with no fights left but some for sale, the button
  // shows the gold price. When there is nothing to buy either, the last caption stays, and the
  // plain one is set only if there was none yet.
  if (ShowRewardIncreased) SetCaption(Priced("goblins_fight_for_0", "#KEYS#", Chosen().keys));
  else if (isInvasion && !ShowMultiplier && _data->FightsCountRefreshes > 0)
    SetCaption(Priced("goblins_5_more_fights_for_0", "#GOLD#", _data->RefreshPrice));
  else if (!isInvasion || ShowMultiplier || !hasCaption) SetCaption(Loc::Get("goblins_fight_button"));
  TriggerUpdate();
}

void UIGoblinsMainScreen::SetCaption(const std::string& caption) {
  ButtonText->GenerateLabelObjects(Format("[center]{0}[/center]", caption));
  hasCaption = true;
}

void UIGoblinsMainScreen::Tick(std::string& text, const char* term, float timer) {
  // The bounds keep the float within what the integer can hold, and a timer past its end shows 0.
  auto seconds = static_cast<std::int64_t>(std::clamp(timer, 0.f, 1e12f));
  std::string now = Format(Loc::Get(term), StringTools::SecondsToCooldownTwoShortWord(seconds));
  // The exchange stores the new text and returns the old one, so ticks that don't change the text
  // cause no update.
  if (std::exchange(text, now) != now) TriggerUpdate();
}

void UIGoblinsMainScreen::TriggerUpdate() { object().Get<DataBindingUpdateTrigger>()->TriggerUpdate(); }

void UIGoblinsMainScreen::OnMultiplierPressed() {
  PlayClick();
  // Goes through the prices and then back to none: with two prices -1, 0, 1, -1. An empty list
  // stays at -1.
  if (++_selectedMulIndex == std::ssize(_data->MultiplyPrices)) _selectedMulIndex = -1;
  UpdateBuyButtonAndMultiplier();
}

void UIGoblinsMainScreen::OnJoinPressed() {
  auto explain = [&](const std::string& text, float seconds) {
    Bubble::Set(RaidButton, text, seconds, Bubble::Up_HorizontalAuto, {0, 20});
  };
  if (_data->State == EventFinished) return explain(Loc::Get("goblins_event_finished_bubble"), 5);
  if (_data->State == InvasionFinished)
    return explain(Format(Loc::Get("goblins_wave_0_finished_bubble"), _data->Camp.CurrentStage), 2);
  PlayClick();
  // A multiplier of 1 is always passed with the price 0, because TryStartFight takes 1 with any
  // other price for the purchase of more fights. That purchase is the last branch, reached with no
  // fights left and some for sale.
  if (_data->AvailableFightsCount > 0 || _data->FightsCountRefreshes <= 0)
    GoblinsController::Instance().TryStartFight(CurrentMultiplier(), CurrentMultiplier() == 1 ? 0 : Chosen().keys);
  else GoblinsController::Instance().TryStartFight(1, _data->RefreshPrice);
}

void UIGoblinsMainScreen::ShowDefender(int place) {
  // Places count from 1, so place 1 is index 0. A place that nobody holds does nothing.
  if (place <= std::ssize(_data->BestDefenders)) ProfileRequest::Open(_data->BestDefenders[place - 1].UserId);
}

void UIGoblinsMainScreen::OnRewardPressed() {
  auto explain = [&](const char* term) { Bubble::Set(RewardButton, Loc::Get(term), 2, Bubble::Up_HorizontalAuto); };
  // The order matters: before the end the trophy is only promised, and afterwards a received one
  // is explained before an available one is claimed. A player with neither gets no reaction.
  if (_data->State != EventFinished) explain("goblins_trophy_after_invasion");
  else if (_data->ReceivedFinalReward) explain("goblins_trophy_already_received");
  else if (RewardAvailable) GoblinsController::Instance().ReceiveFinalReward();
}

void UIGoblinsMainScreen::OnClose() { StateMachine::SetState(GameState::MainMenu); }

void UIGoblinsMainScreen::OnInfo() { Taps::Help("information_goblins", "goblins_main_title", HelpData::GoblinsServer); }
