/*
 * Keeps the caller's callback from the opening of the popup to the choice.
 */
#include "ui/toolkit/widgets/UISmiles.h"

#include "shell/AudioManager.h"

void UISmiles::Set(std::function<void(const std::string&)> addSmile) {
  addSmileAction = std::move(addSmile);
  Open();
}

void UISmiles::AddSmile(const std::string& smile) {
  PlayClick();
  // The callback may be empty; the popup closes either way.
  if (addSmileAction) addSmileAction(smile);
  Deactivate();
}
