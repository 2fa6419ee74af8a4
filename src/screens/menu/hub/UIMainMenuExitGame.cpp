#include "screens/menu/hub/UIMainMenuExitGame.h"

#include "platform/Device.h"

void UIMainMenuExitGame::OnOk() { Device::Quit(); }
void UIMainMenuExitGame::OnClose() { object().SetActive(false); }

void UIMainMenuExitGame::OnCreated() {
  backAction.own.Set([this] { OnClose(); });
}
void UIMainMenuExitGame::OnEnabled() { HardButtonsController::RegisterBackAction(backAction); }
void UIMainMenuExitGame::OnDisabled() { HardButtonsController::RemoveCurrentButtonFromPool(backAction); }
