/*
 * Registers a lambda for each request type, which starts the matching request component and
 * ignores the entry it is given. RequestOf runs inside the lambda, so the component is looked up
 * at each call and not while WireNet runs.
 */
#include "net/wiring.h"

#include "net/ActionManager.h"
#include "net/GameLoggers.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/StartUp.h"
#include "text/VUI_Localization.h"

void WireNet() {
  using Types = ActionManager::RequestTypes;
  using Entry = ActionManager::RequestClass;

  ActionManager::SendsWith(Types::BaseData, [](const Entry&) { RequestOf<BaseDataRequest>()->Send(); });
  // This type starts two requests, the menu's own and then the card definitions.
  ActionManager::SendsWith(Types::MainMenu, [](const Entry&) {
    RequestOf<MainMenuRequest>()->Send();
    RequestOf<CardDataRequest>()->Send();
  });
  ActionManager::SendsWith(Types::MainMenu_CardsGet,
                           [](const Entry&) { RequestOf<MainMenuRequest>()->SendGetCards(); });
  ActionManager::SendsWith(Types::Admin_MaximizeCards,
                           [](const Entry&) { RequestOf<MainMenuRequest>()->SendMaximizeAllCards(); });
  ActionManager::SendsWith(Types::Admin_MinimizeCards,
                           [](const Entry&) { RequestOf<MainMenuRequest>()->SendMinimizeAllCards(); });

  GameLoggerFactory::makeRemote = [] { return std::make_shared<RemoteGameLogger>(); };
  // A change of language goes through a queue entry with FollowLanguage, not through a direct
  // Send.
  VUI_Localization::calls.reloadCards = [] { Queue("UpdateCardsLocale", &CardDataRequest::FollowLanguage); };
}
