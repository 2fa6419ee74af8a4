#include "cards/collection/SquadRequests.h"

#include <algorithm>
#include <map>
#include <utility>

#include "cards/collection/CollectionRequest.h"
#include "data/CardDataCollection.h"
#include "data/Conf.h"
#include "net/Exchange.h"
#include "net/JSONWWW.h"
#include "net/Queue.h"
#include "net/QueueWWW.h"
#include "pve/raids/UIRaidSquad.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

/// False when it wasn't stored; the player is told why, and sees what the server has. `form` may be asked for twice.
Task<bool> Save(std::string path, int squad, std::function<HttpForm()> form) {
  static std::map<std::pair<std::string, int>, int> saves;
  int& latest = saves[{path, squad}];
  const int number = ++latest;
  const std::string session = JSONWWW::SessionToken();  // who logs in meanwhile has squads of their own
  auto isLatest = [&] { return number == latest && session == JSONWWW::SessionToken(); };
  auto send = [&]() -> Task<BackgroundAnswer> {
    BackgroundAnswer told = co_await AskInBackground("", Conf::Address(path), form());
    // No central check reads it, but a notice of the clan or a new level is told only once.
    if (session == JSONWWW::SessionToken()) JSONWWW::TakePlayer(told.json, told.asked);
    co_return told;
  };
  BackgroundAnswer answer;
  {
    OwnChanges::Saving saving(squadChanges);
    bool mayOvertake = !saving.IsNext();
    answer = co_await send();
    // An older save may have reached the server after this one: then the latest is sent once more.
    while (mayOvertake && !saving.IsNext()) co_await NextFrame();
    if (mayOvertake && isLatest()) answer = co_await send();
  }
  bool isStored = answer.json && !answer.json.ContainsKey("error");
  if (isStored || !isLatest()) co_return isStored;
  std::string reason = answer.json ? JSONWWW::RefusalText(answer.json.GetInt("error")) : "";
  UICommonDialog::Tell(reason.empty() ? Loc::Get("Не удалось сохранить колоду") : reason);
  while (squadChanges.AreBeingSaved()) co_await NextFrame();  // else the server's squads would count as out of date
  Queue(RequestTypes::MainMenu);                              // it tells which one raids
  Queue("squads_not_saved", [] {
    RequestOf<CollectionRequest>()->Send(true, [] {
      if (auto raid = ShownPanelOf<UIRaidSquad>()) raid->SetCards();
    });
  });
  co_return false;
}

}  // namespace

DataPool::MyCardsClass ReadSquad(const JSONObject& json) {
  int id = json.GetInt("deckId");
  return {id, json.ContainsKey("iconId") ? json.GetInt("iconId") : id, json.GetString("name"),
          DataPool::ReadCards(json.GetArray("cards"))};
}

std::string SquadJson(const DataPool::MyCardsClass& squad) {
  JSONArray cards;
  for (const DataPool::Card& card : squad.cards)
    if (card->id != 0) cards.Add(JSONObject().Add("position", card->position).Add("cardId", card->id));
  return cards.ToString();
}

DataPool::Squad FindSquad(int id) {
  const std::vector<DataPool::Squad>& squads = DataPool::MyDeck.decks;
  auto found = std::ranges::find(squads, id, &DataPool::MyCardsClass::id);
  return found == squads.end() ? nullptr : *found;
}

void PutIntoSquad(DataPool::MyCardsClass& squad, DataPool::CardDataShort card, int position) {
  squadChanges.Note();
  for (const DataPool::Card& entry : squad.cards)
    if (entry->id == card.id) entry->Set(0, 0, 1, 0, 0, false);
  // The server may leave empty positions out.
  auto entry = std::ranges::find_if(squad.cards, [&](const auto& one) { return one->position == position; });
  if (entry == squad.cards.end()) {
    auto next = std::ranges::find_if(squad.cards, [&](const auto& one) { return one->position > position; });
    entry = squad.cards.insert(next, std::make_shared<DataPool::CardDataShort>());
    (*entry)->position = position;
  }
  (*entry)->Set(card.id, card.exp, card.level, card.evolution, card.quality, card.is_gold);
}

Routine SquadSaveRequest::Send(int deckId, std::string deck_json, Settings settings) {
  auto form = [&] {
    DataPool::Squad shown = FindSquad(deckId);  // sent once more, the server may have filled it meanwhile
    return HttpForm{{"deckId", deckId},
                    {"cards", shown ? SquadJson(*shown) : deck_json},
                    {"changeDeck", settings.changeDeck ? "1" : "0"},
                    {"raidDeck", settings.raidSquad ? "1" : "0"}};
  };
  if (co_await Save("/api/main/set_deck", deckId, form) && settings.action) settings.action();
}

Routine CustomizationSquadSlotRequest::Send(int slotId, int iconId, std::string slotName) {
  co_await Save("/api/main/update_deck", slotId,
                [&] { return HttpForm{{"deckId", slotId}, {"name", slotName}, {"iconId", iconId}}; });
}

Routine AutoTeamRequest::Send(int deckId, std::function<void()> callBack, int excludeId) {
  HttpForm query{{"deckId", deckId}};
  if (excludeId >= 0) query.AddField("excludeId", excludeId);
  auto cards = [&] {
    DataPool::Squad squad = FindSquad(deckId);
    return squad ? SquadJson(*squad) : "";
  };
  const std::string before = cards();
  OwnChanges::Saving saving(squadChanges);
  co_await ActionManager::HoldUntil([&] { return saving.IsNext(); });
  Answer answer = co_await Exchange(Get("/api/main/autoTeam", query), kWrite, {.unanswered = Frees::Nothing});
  if (!answer || !answer.GetObject("userDeck")) co_return;
  if (cards() == before) {  // else the player has changed it since, and that is saved last
    auto filled = std::make_shared<DataPool::MyCardsClass>(ReadSquad(answer.GetObject("userDeck")));
    DataPool::Squad squad = FindSquad(filled->id);
    if (squad) squad->cards = filled->cards;  // the player may have renamed it meanwhile
    else DataPool::MyDeck.decks.push_back(filled);
  }
  if (callBack) callBack();
}

Routine SquadRequest::Send() {
  Answer answer = co_await Exchange(Get("/api/main/user_decks"), kRead, {.unanswered = Frees::Nothing});
  if (!answer) co_return;
  DataPool::MyDeckClass squads{.deck_current = answer.GetInt("deckId")};
  for (const JSONValue& value : answer.GetArray("userDecks")) {
    DataPool::MyCardsClass read = ReadSquad(JSONObject(value));
    for (const DataPool::Card& card : read.cards) {
      int position = card->position;
      *card = DataPool::CardDataShort(card->id, card->exp, 1);
      card->position = position;
    }
    squads.decks.push_back(
        std::make_shared<DataPool::MyCardsClass>(DataPool::MyCardsClass{read.id, 0, "", read.cards}));
  }
  while (!CardDataCollection::IsLoaded()) co_await NextFrame();
  if (!squadChanges.AreNewerThan(answer)) DataPool::MyDeck = std::move(squads);
}
