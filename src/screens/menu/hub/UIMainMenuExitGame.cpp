/*
 * Quits the game on consent, else just hides the question.
 */
#include "screens/menu/hub/UIMainMenuExitGame.h"

#include "platform/Device.h"

void UIMainMenuExitGame::OnOk() { Device::Quit(); }
void UIMainMenuExitGame::OnClose() { object().SetActive(false); }
