/*
 * Registers the fight's windows with the gallery, each with a function that opens it and, save for
 * the fight itself, one that puts it away. The openers fill a panel with made-up spells, cards or
 * moves before activating it, so no running fight has to supply them. Only the "Fight" entry asks
 * the server for a real fight, against a bot.
 */
#include "fight/screen/Exhibits.h"

#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Tween.h"
#include "fight/engine/GameManager.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
#include "fight/screen/panels/UIFightSettings.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/spells/UISpellSelection.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/Gallery.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr int kBoss = 6;

void BeginFight() {
  // The picture is taken when nothing moves any more, and cards take a while to fall.
  Object& clock = Scene::Root().AddChild("clock");
  // The tween serves as a timer: the object has nothing to show, and it destroys itself when the
  // tween finishes.
  TweenPosition::Begin(clock, 5, {1, 0}).onFinish.Add([&clock] { clock.Destroy(); });
  Queue("EXHIBIT", [] { RequestOf<FightPvPRequest>()->SendBotJoin(kBoss); });
}

template <class Panel>
void Open() {
  StateMachine::PanelPool()->Activate<Panel>();
}
template <class Panel>
void Hide() {
  PanelOf<Panel>()->object().SetActive(false);
}

void OfferSpells() {
  UISpellSelection::Spells spells;
  // An id without a spell in the collection is skipped, so fewer than three may be offered. The
  // commas keep all the setters under the `if`, where `back()` is the spell just added.
  for (int id : {3, 9, 12})
    if (auto spell = CardDataCollection::GetSpellCardObject(JSONObject().Add("id", id).Add("cardId", id), Player::id))
      spells.push_back(*spell), spells.back().setMana(4), spells.back().setAttack(6), spells.back().setPower(6);
  PanelOf<UISpellSelection>()->Set(spells, nullptr, nullptr, 29'000, true);
  Open<UISpellSelection>();
}

void OfferCards() {
  Ref<UICardSelectionCommon> dialog = PanelOf<UICardSelectionCommon>();
  dialog->Set({{14, 0, 3}, {48, 0, 4}, {22, 0, 2, true}}, nullptr);
  dialog->SetLabel(Loc::Get("Выберите карту вместо погибшей"));
  dialog->SetBottomLabelAsTimer(24'000);
  Open<UICardSelectionCommon>();
}

void ShowLog() {
  Ref<UIFightLog> log = PanelOf<UIFightLog>();
  log->Clear();
  FightFacts::MoveData move;
  // Nine moves alternate between the player and user 1, four to a round. For i = 5 that gives user
  // 1 in round 2 casting from card 38 at three targets, all of them card 35, with power 9.
  for (int i = 0; i < 9; ++i) {
    move.user_id = i % 2 ? 1 : Player::id;
    move.round = 1 + i / 4;
    move.act = i == 5 ? GameManager::MOVE_CAST : GameManager::MOVE_ACTION_ATTACK;
    move.from = 3 + i * 7;
    // `assign` replaces the targets of the previous turn of the loop, as `move` is reused.
    move.targets.assign(1 + i % 3, 10 + i * 5);
    log->AddEntry(move, 4 + i);
  }
  Open<UIFightLog>();
}

}  // namespace

void ExhibitFight() {
  Gallery::Add("Fight", BeginFight);
  // The others lie over the table, which stays.
  Gallery::Add(
      "Fight rules",
      [] {
        // The rules belong to the table's own tutorials, so the table has to be open before them.
        Open<UIFight>();
        PanelOf<UIFight>()->fightTutorials->OpenRules();
      },
      [] { PanelOf<UIFight>()->fightTutorials->CloseAllTutorials(); });
  Gallery::Add("Fight settings", Open<UIFightSettings>, Hide<UIFightSettings>);
  Gallery::Add("Fight log", ShowLog, Hide<UIFightLog>);
  Gallery::Add("Choosing a spell", OfferSpells, Hide<UISpellSelection>);
  Gallery::Add("Choosing a card", OfferCards, Hide<UICardSelectionCommon>);
}
