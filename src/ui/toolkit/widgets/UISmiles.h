/*
 * Offers five fixed smiles, one for each handler that the layout can name. Set takes a callback
 * and opens the popup; a handler passes its text to AddSmile, which hands it to that callback and
 * closes.
 */
#pragma once

#include <functional>
#include <string>

#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// Lets the player choose a smile for a message.
class UISmiles : public PopUp {
public:
  FIELDS(UISmiles, OnEmotion1, OnEmotion2, OnEmotion3, OnEmotion4, OnEmotion5)
  static Ref<UISmiles> instance() { return PanelOf<UISmiles>(); }

  void Set(std::function<void(const std::string& smile)> addSmile);
  void OnEmotion1() { AddSmile(";)"); }
  void OnEmotion2() { AddSmile(":)"); }
  void OnEmotion3() { AddSmile(":D"); }
  void OnEmotion4() { AddSmile("T_T"); }
  void OnEmotion5() { AddSmile(":-#"); }
  void AddSmile(const std::string& smile);

private:
  // Kept after the choice, until the next Set replaces it.
  std::function<void(const std::string&)> addSmileAction;
};
