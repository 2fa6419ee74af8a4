/*
 * Asks the server for the player's collection, for a player's spells and for a card's values, and
 * shows the answers. The collection requests all run through Load, which first stores what was
 * received in `DataPool`, then refreshes or opens screens according to the request type, and calls
 * the caller's action last. The spell and card value requests fill their panel directly from the
 * answer and then switch the game state.
 */
#include "cards/collection/CollectionRequest.h"

#include <algorithm>

#include "cards/collection/SquadRequests.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/info/UICardInfoDetailed.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/frames/UpgradeFrames.h"
#include "fight/lobby/spellbook/UISpellBook.h"
#include "net/Raised.h"
#include "shell/StateMachine.h"

namespace {

constexpr int kUpgradeDiscountSale = 28;

// Must run before any screen is refreshed, as the screens show what is stored here.
void TakeOwned(const Answer& answer) {
  DataPool::MyDeckClass squads{.deck_current = answer.GetInt("deckId")};
  for (const JSONValue& squad : answer.GetArray("userDecks"))
    squads.decks.push_back(std::make_shared<DataPool::MyCardsClass>(ReadSquad(JSONObject(squad))));
  // Squads are replaced only when the answer brings some and the player's own changes are not
  // newer; cards and spells are taken over either way.
  if (!squads.decks.empty() && !squadChanges.AreNewerThan(answer)) DataPool::MyDeck = std::move(squads);
  DataPool::UpdateCollection(answer.GetArray("userCards"));
  DataPool::mySpells = ReadList<DataPool::SpellDataShort>(answer.GetArray("userSpells"));
}

// Each missing card is built with no experience at level 1, beside the particles owned and the
// particles needed.
void ListMissing(UICardColl& screen, const JSONObject& answer) {
  std::vector<NotFoundCard> missing;
  for (const JSONValue& value : answer.GetArray("haveNotCards")) {
    JSONObject card(value);
    missing.push_back({.data = std::make_shared<DataPool::CardDataShort>(card.GetInt("cardId"), 0, 1),
                       .currParticles = card.GetInt("currParticles"),
                       .particles = card.GetInt("particles")});
  }
  screen.not_found_collection->SetHaveNotList(std::move(missing));
}

/// The player may be back at a card that was trained in the shop meanwhile, and over a collection that has grown there.
void ShowOwnedAnew(const JSONObject& answer) {
  if (auto screen = BuiltPanelOf<UICardColl>()) {
    // An answer without this key leaves the list as it was, instead of emptying it.
    if (answer.ContainsKey("haveNotCards")) ListMissing(*screen, answer);
    screen->ScreenUpdate();
  }
  if (auto info = BuiltPanelOf<UIBigCardInfo>()) info->FollowCollection();
}

void OpenCollection(const JSONObject& answer) {
  Ref<UICardColl> screen = UICardColl::inst();
  ListMissing(*screen, answer);
  // Cleared first, since the panel may still hold the value from an earlier opening; one matching
  // sale is enough to set it.
  screen->isDiscount = false;
  for (const JSONValue& sale : answer.GetArray("salesList"))
    if (JSONObject(sale).GetInt("typeId") == kUpgradeDiscountSale) screen->isDiscount = true;
  screen->Set();
  StateMachine::SetState(GameState::Collection);
}

/// After an administrator has changed it.
void ShowCardAnew() {
  if (auto info = BuiltPanelOf<UIBigCardInfo>()) info->ActualizeCard();
  // The upgrade frames are asked for only while their own state is the current one.
  if (StateMachine::State() == GameState::CardEvolution) PanelOf<UICardEvolution>()->ActualizeCard();
  if (StateMachine::State() == GameState::CardQuality) PanelOf<UICardQualityUpFrame>()->ActualizeCard();
}

}  // namespace

void CollectionRequest::Send(bool data_update, std::function<void()> responseAction) {
  Load(Get("/api/main/user_cards"), data_update ? kReadResend : kRead, ReqType::UPDATE, std::move(responseAction));
}

void CollectionRequest::SendAndOpen(std::function<void()> responseAction) {
  Load(Get("/api/main/user_cards"), kRead, ReqType::OPEN, std::move(responseAction));
}

// With type NONE the answer is still stored, but no screen is refreshed or opened.
void CollectionRequest::SendLookAtNewCard(int id) {
  Load(Get("/api/main/setNotNew", {{"cardId", id}}), kRead, ReqType::NONE, nullptr);
}

void CollectionRequest::SendCardLevelUp(int id, int type) { Boost({{"cardId", id}, {"type", type}}); }

// Differs from a level up only by `minus`: card 7 with type 2 sends cardId=7, minus=true, type=2.
void CollectionRequest::SendCardLevelDown(int id, int type) {
  Boost({{"cardId", id}, {"minus", "true"}, {"type", type}});
}

void CollectionRequest::Boost(HttpForm query) {
  // ShowCardAnew is the final action, so it finds the collection already updated.
  Load(Get("/api/admin/cardBoost", query), kWrite, ReqType::UPDATE, ShowCardAnew);
}

// The parameters are taken by value because the coroutine goes on using them after its caller has
// returned.
Routine CollectionRequest::Load(ApiCall call, ExchangeKind kind, ReqType type, std::function<void()> responseAction) {
  Raised loading{in_process};
  Answer answer = co_await Exchange(std::move(call), kind, {.unanswered = Frees::Nothing});
  // Without an answer nothing is stored or shown, and the caller's action is not called.
  if (!answer) co_return;
  TakeOwned(answer);
  if (type == ReqType::UPDATE) ShowOwnedAnew(answer);
  if (type == ReqType::OPEN) OpenCollection(answer);
  // Asked after OpenCollection has set the state; if the game has moved on from there, the action
  // is dropped. Updates call theirs regardless.
  bool isElsewhere = type == ReqType::OPEN && StateMachine::HasMovedOn();
  if (responseAction && !isElsewhere) responseAction();
}

Routine SpellsRequest::Send(std::int64_t id, std::function<void()> callback) {
  Raised loading{in_process};
  Answer answer = co_await Exchange(Get("/api/profile/spells", {{"id", id}}), kRead);
  if (!answer) co_return;
  // The owner's id and name are nested under "profile", while the spells and their level stand at
  // the top of the answer.
  JSONObject owner = answer.GetObject("profile");
  PanelOf<UISpellBook>()->Set({owner.GetLong("id"), owner.GetString("name"),
                               ReadList<DataPool::SpellDataShort>(answer.GetArray("userSpells")),
                               answer.GetInt("spellLevel")});
  StateMachine::SetState(GameState::SpellBook);
  if (callback) callback();
}

Routine CardInfoDetailedRequest::Send(int id) {
  Answer answer = co_await Exchange(Get("/api/main/card_stats", {{"cardId", id}}), kRead);
  // An answer without the table opens nothing.
  if (!answer || !answer.ContainsKey("cardStats")) co_return;
  UICardInfoDetailed::PanelData table{id, answer.GetInt("currentCardLevel"), answer.GetInt("tournamentLevel")};
  for (const JSONValue& value : answer.GetArray("cardStats")) {
    JSONObject row(value);
    int level = row.GetInt("cardLevel");
    // The last value marks the tournament row: with a tournament level of 5, it is true for level
    // 5 alone.
    table.card_level_data.push_back(
        {level, row.GetInt("attack"), row.GetInt("health"), row.GetInt("power"), level == table.level_tournament});
  }
  PanelOf<UICardInfoDetailed>()->Set(std::move(table));
  StateMachine::SetState(GameState::CardInfoDetailed);
}
