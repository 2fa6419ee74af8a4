/*
 * Adapts the common fight screen to the clan war by overriding the steps where it differs. The
 * table gets a timer, and taps and summons depend on the time left for the move. Calls to the
 * server go through the queue for the most part, and data about the war is read from
 * UIClanWar::panel_data. When the fight ends, the result is taken from the finishing answer if the
 * reward is there, and asked for otherwise.
 */
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/UIClanWar.h"
#include "competitions/clan_war/UIFightClanWarTimer.h"
#include "competitions/clan_war/results/UIClanWarFinish.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/panels/UIFightResurrectCards.h"
#include "fight/screen/requests/FightTalk.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"

namespace {

/// One fight of a clan war. The server starts a move's clock only when the player has seen the moves before it, and
/// what may be summoned are the gifts of clan mates.
class ClanWarFight : public FightKind {
public:
  ClanWarFight() {
    traits = {.addressBase = "/api/clanWar",
              .viewAddress = "/api/clanWar/fightView",
              .background = FightFacts::FightBackgrounds::ClanWar,
              .enemySummons = Traits::EnemySummons::Secret,
              .summonsNeedLeague = false,
              .summonFilter = "CHOOSE_CARD_REQUEST_CW",
              .whyNoGivingUp = "В Битве Кланов сдаваться нельзя"};
  }

  void Rejoin() override { Queue("ClanWar_waiting_withLog", &ClanWarRequest::SendWithLog); }
  void PrepareTable(UIFight& table) override {
    // The timer is made once, under the first table, and kept for later fights. A preview hides it
    // but still runs FirstInit.
    if (!timer) timer = table.object().AddInactiveChild("clanWarTimer").Add<UIFightClanWarTimer>();
    timer->SetActive(!table.is_preview);
    timer->FirstInit();
  }
  void ClearTable(UIFight&) override {
    // There is no timer until PrepareTable has run.
    if (timer) timer->SetActive(false);
  }

  void TakeAnswer(const JSONObject& answer) override { UIClanWar::SetJSON(answer.GetObject("clanWar")); }
  bool HasTimeLeft() const override { return FightFacts::panel_data.moveTimeLeftTimer != 0; }
  // With no time left the tap is refused, and the timer's bubble is shown in its place.
  bool AllowsTap(UIFight&) override {
    if (HasTimeLeft()) return true;
    if (timer) timer->ShowBubble();
    return false;
  }
  void OnMovesShown(UIFight& table) override {
    if (!FightFacts::fightView.isNormalView()) return;
    // The round and step are read when the queue runs this, not when it is queued, and the
    // captured Ref gives it the table to read them from.
    Queue("FINISH_TURN_ANIMATION", [table = Ref<UIFight>(table)] {
      RequestOf<FightPvPAnimationSend>()->SendFinishAnimation(table->Round(), table->CountStep());
    });
  }

  bool AllowsSummons() const override { return true; }
  bool HasCardToSummon() const override { return HasTimeLeft() && UIClanWar::IsCanSetCard(); }
  void AskForSummons(int position) override {
    Queue("SETDEAD_CARD_REQUEST", &ClanWarRequest::SendSetDeadCard, position);
  }
  std::vector<DataPool::Card> OwnCardsToSummon() const override {
    std::vector<DataPool::Card> cards;
    // Each card is copied into an object of its own, so the result does not point into the record.
    for (const auto& card : UIClanWar::panel_data.setCards)
      cards.push_back(std::make_shared<DataPool::CardDataShort>(card));
    return cards;
  }
  void Summon(int cardId) override {
    Queue(traits.summonFilter, [cardId] {
      // Table, round and step are looked up only when the queued call runs, so the server gets the
      // values of that moment.
      Ref<UIFight> table = PanelOf<UIFight>();
      RequestOf<ClanWarRequest>()->SendChooseCard(cardId, table->Round(), table->CountStep());
    });
  }
  bool ShowCardsToSummon() override {
    UIFightResurrectCards::Show(UIClanWar::panel_data.myCards);
    return true;
  }

  void ShowResult(UIFight& table, bool, bool) override {
    const JSONObject& answer = FightFacts::panel_data.finishResponse;
    // The finishing answer may already carry the reward, in which case no further request is
    // needed.
    if (answer.GetObject("clanWar").ContainsKey("reward")) TakeResult(answer);
    else AskForResult(table, "CLANWAR_reward_restore");
  }
  void TakeResult(const JSONObject& answer) override {
    Ref<UIFight> table = PanelOf<UIFight>();
    // The finish screen gets its data first. Then the timer, playback, header and footer are put
    // away, and only after that is the reward screen shown.
    PanelOf<UIClanWarFinish>()->Set(UIClanWar::panel_data.countFight, answer.GetObject("clanWar"));
    ClearTable(*table);
    table->fightPlayback->Hide();
    table->ShowHideHeaderFooter(false);
    UIClanWarFinish::ShowOnRewardScreen();
  }
  void OpenPlace() override { RequestOf<ClanWarRequest>()->Send(); }

private:
  Ref<UIFightClanWarTimer> timer;
};

}  // namespace

FightKind& FightKinds::ClanWar() {
  // A single object serves all clan war fights, which is why the timer outlives each of them.
  static ClanWarFight kind;
  return kind;
}
