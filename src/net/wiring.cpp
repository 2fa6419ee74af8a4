#include "net/wiring.h"

#include "net/ActionManager.h"
#include "net/GameLoggers.h"
#include "net/Hooks.h"
#include "net/session/Accounts.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/StartUp.h"
#include "text/VUI_Localization.h"

void WireNet() {
  using Types = ActionManager::RequestTypes;
  using Entry = ActionManager::RequestClass;

  ActionManager::SendsWith(Types::BaseData, [](const Entry&) { ActionManager::GetRequest<BaseDataRequest>()->Send(); });
  ActionManager::SendsWith(Types::SavePlayer, [](const Entry& entry) {
    const auto& texts = entry.V_str_params;
    ActionManager::GetRequest<SavePlayerRequest>()->Send(texts[0], texts[1], texts[2],
                                                         NetHooks::accounts.chosenAvatar());
  });
  ActionManager::SendsWith(Types::MainMenu, [](const Entry&) {
    ActionManager::GetRequest<MainMenuRequest>()->Send();
    ActionManager::GetRequest<CardDataRequest>()->Send();
  });
  ActionManager::SendsWith(Types::MainMenu_CardsGet,
                           [](const Entry&) { ActionManager::GetRequest<MainMenuRequest>()->SendGetCards(); });
  ActionManager::SendsWith(Types::Admin_MaximizeCards,
                           [](const Entry&) { ActionManager::GetRequest<MainMenuRequest>()->SendMaximizeAllCards(); });
  ActionManager::SendsWith(Types::Admin_MinimizeCards,
                           [](const Entry&) { ActionManager::GetRequest<MainMenuRequest>()->SendMinimizeAllCards(); });

  GameLoggerFactory::makeRemote = [] { return std::make_shared<RemoteGameLogger>(); };
  VUI_Localization::calls.reloadCards = [] {
    ActionManager::RequestClass_add([] { ActionManager::GetRequest<CardDataRequest>()->SendForce(); },
                                    "UpdateCardsLocale");
  };
}
