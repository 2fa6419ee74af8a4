#include "screens/menu/accounts/OtherCharacter.h"

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "cards/collection/CollectionRequest.h"
#include "data/Bosses.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/Session.h"
#include "shell/StateMachine.h"
#include "shop/store/PurchaseDataCollector.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

void OtherCharacter::Offer(const std::string& text, std::function<void()> load, std::function<void()> decline) {
  UICommonDialog::ShowDialog({.text = text,
                              .OnOK = std::move(load),
                              .OnCancel = std::move(decline),
                              .text_ok = Loc::Get("Да, загрузить"),
                              .text_cancel = Loc::Get("Отмена")});
  BringBackOwn();
}

void OtherCharacter::BringBackOwn() {
  Queue("OWN_CHARACTER", [] {
    RequestOf<MainMenuRequest>()->Send();
    ActionManager::Repeat();
  });
}

void OtherCharacter::Load(const std::string& token) {
  if (Session::AdoptToken(token)) {
    // What the former one still waits for isn't done by this one, and doesn't crowd its cards out of the queue.
    ActionManager::UnActualizeRequests();
    NetHooks::refusals.stopArenaSearch();
    NetHooks::refusals.stopTournamentSearch();
    PurchaseDataCollector::ResetCollector();
    Bosses::beaten = 0;  // by the former one's victories, lessons of the map would begin or end for this one
    Queue("COLLECTON_REQUEST_AFTER_SAVE", [] { RequestOf<CollectionRequest>()->Send(true); });
    Queue("exploration_bosses", [] {
      NetHooks::start.loadExploration();
      ActionManager::Repeat();  // without the map they would be taken for a beginner
    });
  }
  Queue("MAIN_REQUEST_AFTER_SAVE", &MainMenuRequest::Send);
  PanelOf<CommonPanelHeader>()->UpdateResources();
}

std::string OtherCharacter::AlreadyBound(const std::string& account, const std::string& name, int level) {
  return Format(Loc::Get("Ваш аккаунт 0 уже привязан к персонажу"), account, name, level, name, level);
}
