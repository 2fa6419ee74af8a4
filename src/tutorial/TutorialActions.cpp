/*
 * Carries out the steps that a lesson queues. Some wait for a time, a tap or a condition; many are
 * a single action handed to TA_Custom, which works on the overlay when the step plays; the rewards
 * send a request and count as answered when the reply comes or the attempts run out. Constructors
 * run while the lesson is written and the actions later, so those actions copy their arguments and
 * refer to the controller, which must outlive its queue.
 */
#include "tutorial/TutorialActions.h"

#include "app/hud/FlyingResource.h"
#include "cards/collection/screen/UICardColl.h"
#include "engine/scene/Clock.h"
#include "fight/screen/spells/UISpellSelection.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "reward/parse/ParserTool.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/EventList.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"

// Steps that wait.

void TA_Wait::Play() { deadline = Clock::Real() + time; }
// Counted from Play, not from when the step was written: begun at 10 with a time of 0.5, it ends
// at 10.5.
bool TA_Wait::IsComplete() const { return Clock::Real() >= deadline; }

void TA_Wait::Skip() {
  // The clock is past zero, so the next check completes the step.
  if (withSkip) deadline = 0;
}

TA_WaitClick::TA_WaitClick(Hole hlSettings) : hole(std::move(hlSettings)) {
  // The old action is copied into the new one before being replaced, and runs first. The flag is
  // shared rather than reached through this, so a tap does not depend on the step still being
  // there.
  hole->action = [own = hole->action, tapped = wasTapped] {
    if (own) own();
    *tapped = true;
  };
}

void TA_WaitClick::Play() {
  if (hole) hole->DontHandleClick = false;
}

void TA_WaitClick::Skip() {
  // With a hole a skip does nothing: the tap has to land in it, or its action would not run.
  if (!hole) JustComplete();
}

void TA_WaitUntilCondition::Play() { Log::Write("The lesson waits for a condition"); }

// Steps that are complete at once.

void TA_Highlight::Play() {
  // The target is checked as the step plays, because it may have gone since the lesson was
  // written. Without one the lesson fails here and no hole opens.
  if (!settings->target.object) return screen.TutorialFailed(UITutorial::CurrentTutorial(), "Нечего подсветить");
  opened = screen.SetHighlight(settings);
}

void TA_SelectSpell::Play() {
  Ref<UISpellSelection> choice = PanelOf<UISpellSelection>();
  if (choice->Offered().empty()) return;
  opened = screen.SetHighlight(MakeHole({.target = PanelOf<UIFight>(), .size = {580, 700}, .form = HoleForm::Square}));
  // One hidden hole for each spell, bounded by both lists: three offers and four items give three
  // holes. Each captures its own item, so a tap selects the spell under it.
  for (std::size_t i = 0; i < std::min(choice->Offered().size(), choice->Items().size()); ++i) {
    Ref<SpellSelection_Item> item = choice->Items()[i];
    opened = screen.SetHighlight(MakeHole(
        {.target = item, .size = {550, 220}, .form = HoleForm::Hidden, .action = [item] { item->OnSelectSpell(); }}));
  }
}

TA_HighlightReset::TA_HighlightReset(UITutorial& screen, Hole hlSettings)
    : TA_Custom([&screen, hlSettings] { screen.RestoreHighlight(hlSettings); }) {}

TA_Hand::TA_Hand(UITutorial& screen, TutorialTarget target, Vec2 offset, Mirror flip)
    : TA_Custom([&screen, target, offset, flip] {
        // Without a target the offset is itself the position, and the flip stays as an earlier
        // step left it.
        if (!target.object) return screen.hand->ShowInPos(offset);
        screen.hand->SetFlip(flip);
        screen.hand->ShowAt(target, offset);
      }) {}

TA_HandHide::TA_HandHide(UITutorial& screen) : TA_Custom([&screen] { screen.hand->Hide(); }) {}
TA_NarratorShow::TA_NarratorShow(UITutorial& screen) : TA_Custom([&screen] { screen.narrator->Show(); }) {}
TA_NarratorHide::TA_NarratorHide(UITutorial& screen) : TA_Custom([&screen] { screen.narrator->Hide(); }) {}

TA_NarratorTextShow::TA_NarratorTextShow(UITutorial& screen, std::string text)
    : TA_Custom([&screen, text] {
        screen.narrator->TurnTailToFigure();
        screen.narrator->ShowText(text);
      }) {}

TA_NarratorTextHide::TA_NarratorTextHide(UITutorial& screen) : TA_Custom([&screen] { screen.narrator->HideText(); }) {}

TA_SetNarratorPos::TA_SetNarratorPos(UITutorial& screen, Vec2 position)
    : TA_Custom([&screen, position] { screen.narrator->SetNarratorPosition(position); }) {}

TA_SetNarratorTextPos::TA_SetNarratorTextPos(UITutorial& screen, Vec2 position)
    : TA_Custom([&screen, position] { screen.narrator->SetBubblePosition(position); }) {}

TA_NameScrollShow::TA_NameScrollShow(UITutorial& screen, std::function<void()> onOk)
    : TA_Custom([&screen, onOk] {
        screen.nameScroll->SetActions(onOk);
        screen.nameScroll->Show();
      }) {}

TA_NameScrollHide::TA_NameScrollHide(UITutorial& screen) : TA_Custom([&screen] { screen.nameScroll->Hide(); }) {}

TA_SetBlockScreen::TA_SetBlockScreen(UITutorial& screen, bool state)
    : TA_Custom([&screen, state] {
        screen.blockCollider->SetActive(state);
        if (state) screen.skipButton->Show();
        else screen.skipButton->Hide();
      }) {}

TA_BlurBackground::TA_BlurBackground(UITutorial& screen)
    : TA_Custom([&screen] {
        // Set on each blur, because TA_BlurAlpha writes the same field and its value would
        // otherwise stay; 160 of 255 is about 0.63.
        screen.shadow->shadow->to = 160.f / 255;
        screen.shadow->Blur();
      }) {}

TA_BlurOffBackground::TA_BlurOffBackground(UITutorial& screen, bool immediate)
    : TA_Custom([&screen, immediate] { immediate ? screen.shadow->Clear() : screen.shadow->BlurOff(); }) {}

TA_BlurAlpha::TA_BlurAlpha(UITutorial& main, float value)
    : TA_Custom([&main, value] {
        main.shadow->shadow->to = value;
        main.shadow->shadow->ToEnd();
      }) {}

TA_FakeFrame::TA_FakeFrame(UITutorial& main, TutorialTarget target, Vec2 size, Vec2 offset,
                           std::function<void()> OnClose)
    : TA_Custom([=, &main] { main.fake_frame->Show(target, size, offset, OnClose); }) {}

TA_FakeFrameHide::TA_FakeFrameHide(UITutorial& main) : TA_Custom([&main] { main.fake_frame->Hide(); }) {}

TA_FightCentralText::TA_FightCentralText(bool up)
    : TA_Custom([up] {
        FightCentralText_v3& text = *PanelOf<UIFight>()->text_center_animator;
        if (up) text.ChangeDepth(UITutorial::kRaisedCentralTextDepth);
        else text.ResetDepth();
      }) {}

TA_SaveStage::TA_SaveStage(Lesson lesson, int stage)
    : TA_Custom([=] { TutorialHistory::MarkAsComplete(static_cast<int>(lesson), stage, false, true); }) {}

TA_FinishTutorial::TA_FinishTutorial(UITutorial& main, Lesson lesson, bool softReset)
    : TA_Custom([=, &main] {
        // Taken before the controller is cleared or reset, because the event passes it on
        // afterwards. The history is marked before that event too, so listeners come after the
        // lesson is complete.
        TutorialBase* finished = UITutorial::CurrentTutorial();
        TutorialHistory::MarkAsComplete(static_cast<int>(lesson), Lessons::kComplete, false, true);
        if (softReset) main.ClearTutorial();
        else main.Reset();
        EventList::TutorialFinished.Raise(finished);
      }) {}

// Steps that ask for a reward.

Task<> TA_Reward::Asking() {
  constexpr int kRepeats = 3;
  // Keeps the step alive while the routine is suspended, even if the queue of steps lets it go.
  auto self = std::static_pointer_cast<TA_Reward>(shared_from_this());
  // The first try and three repeats make four requests at most.
  for (int attempt = 0; attempt <= kRepeats && !isAnswered; ++attempt) {
    Queue(filter, [self] { self->Send(); });
    // The wait also ends when the queue holds no request under this filter; if no answer came, the
    // loop sends another.
    co_await Until([this] { return isAnswered || !ActionManager::HasRequest(filter); });
  }
  // After the last attempt the step gives up and counts as answered, so the lesson can go on
  // without the reward.
  isAnswered = true;
}

void TA_GoodsReward::Send() {
  // Holding alive keeps this valid until the reply comes. An empty reply counts as an answer too
  // and is not asked for again.
  RequestOf<TutorialRewardRequest>()->Send(id, [this, alive = shared_from_this()](std::shared_ptr<RewardData> reward) {
    isAnswered = true;
    if (reward) show(reward);
    else Log::Write("Tutorial reward {0} holds nothing", static_cast<int>(id));
  });
}

TA_ChestReward::TA_ChestReward(UITutorial& screen, TutorialRewardID id, const ResourceSequence& sequence)
    : TA_GoodsReward(screen, id, [sequence](std::shared_ptr<RewardData> reward) { PlayAsChest(reward, sequence); }) {}

void TA_ChestReward::PlayAsChest(std::shared_ptr<RewardData> reward, const ResourceSequence& sequence,
                                 RewardSource source, std::optional<Chest> chest) {
  // The call to front() below needs a booster, so a reward without one gets an empty one to take
  // its contents.
  if (reward->boosters.empty()) reward->boosters.emplace_back();
  ParserTool::MoveRewardToBooster(*reward, reward->boosters.front());
  UIRewardsController::SetResourceSequence(sequence);
  Ref<UIReward_v03> stage = PanelOf<UIReward_v03>();
  stage->initiator_type = source;
  stage->Open(reward, chest);
}

TA_NarratorResources::TA_NarratorResources(UITutorial& screen, TutorialRewardID id)
    : TA_GoodsReward(screen, id, [narrator = screen.narrator](std::shared_ptr<RewardData> reward) {
        for (auto [type, amount] : {std::pair{"gold", reward->gold}, {"silver", reward->silver}}) {
          if (amount <= 0) continue;
          // Gold and silver share one flying object, so the type is set before each play. With 50
          // gold and 0 silver just the gold flies.
          narrator->flyingResource->type = type;
          narrator->flyingResource->PlayWithExplosion(amount, true);
        }
      }) {}

void TA_SquadUp::Send() {
  RequestOf<TutorialAbstractRewardRequest>()->Send(id, [this, alive = shared_from_this()](const JSONObject& reward) {
    isAnswered = true;
    if (reward) Apply(reward);
    else Log::Write("Tutorial reward {0} holds nothing", static_cast<int>(id));
  });
}

void TA_SquadUp::Apply(const JSONObject& reward) const {
  if (!reward.ContainsKey("dropCards")) return;
  std::vector<DataPool::Card> improved;
  for (const JSONValue& entry : reward.GetArray("dropCards")) {
    JSONObject told(entry);
    DataPool::Card owned = DataPool::MyCards.GetCard(told.GetInt("cardId"));
    if (!owned) continue;
    // Improve writes to a copy, so the owned card keeps its values here and the show gets the
    // improved one.
    improved.push_back(std::make_shared<DataPool::CardDataShort>(*owned));
    Improve(*improved.back(), told);
  }
  Show(improved);
}

void TA_SquadEvolutionUp::Improve(DataPool::CardDataShort& card, const JSONObject& told) const {
  // The reply gives the new values themselves, not the increase; fields not set here stay as in
  // the owned card.
  card.evolution = told.GetInt("newEvolution");
  card.critValue = told.GetInt("newCriticalValue");
  card.critChance = told.GetNumber("newCriticalChance");
}

void TA_SquadEvolutionUp::Show(std::vector<DataPool::Card> cards) const { PanelOf<UICardColl>()->EvolutionUp(cards); }

void TA_SquadQualityUp::Improve(DataPool::CardDataShort& card, const JSONObject& told) const {
  card.quality = told.GetInt("newQuality");
}

void TA_SquadQualityUp::Show(std::vector<DataPool::Card> cards) const { PanelOf<UICardColl>()->QualityUp(cards); }
