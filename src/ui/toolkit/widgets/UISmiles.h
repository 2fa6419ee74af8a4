#pragma once

#include <functional>
#include <string>

#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// Lets the player choose a smile for a message.
class UISmiles : public PopUp {
public:
  FIELDS(UISmiles, OnEmotion)
  static Ref<UISmiles> instance() { return PanelOf<UISmiles>(); }

  void Set(std::function<void(const std::string& smile)> addSmile);
  void OnEmotion(int number);  // from 1 on
  void AddSmile(const std::string& smile);

private:
  std::function<void(const std::string&)> addSmileAction;
};
