#include "ui/toolkit/widgets/UISmiles.h"

#include <array>

#include "shell/AudioManager.h"

void UISmiles::Set(std::function<void(const std::string&)> addSmile) {
  addSmileAction = std::move(addSmile);
  Open();
}

void UISmiles::OnEmotion(int number) {
  static constexpr std::array kSmiles = {";)", ":)", ":D", "T_T", ":-#"};
  AddSmile(kSmiles.at(static_cast<std::size_t>(number) - 1));
}

void UISmiles::AddSmile(const std::string& smile) {
  PlayClick();
  if (addSmileAction) addSmileAction(smile);
  Deactivate();
}
