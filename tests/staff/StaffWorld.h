#pragma once

#include <gmock/gmock.h>

#include "GameWorld.h"
#include "engine/widgets/Scroll.h"
#include "shell/StateMachine.h"

/// The game of somebody who works through long forms.
struct StaffWorld : GameWorld {
  using GameWorld::GameWorld;

  StaffWorld& Go(Path path) { return HeadlessGame::Go(path), *this; }
  /// Brings a widget of a list into its middle.
  StaffWorld& Reach(Path path) {
    Ref<Object> found = Find(path);
    Ref<ScrollView> list = found ? found->GetAbove<ScrollView>() : nullptr;
    if (list)
      list->MoveBy(
          {0, list->object().Parent()->ToLocal({}).y - list->object().Parent()->ToLocal(found->WorldPosition()).y});
    Run(0.6);  // nobody is quicker to see it
    return *this;
  }
  StaffWorld& Fill(Path path, std::string_view text) {
    Reach(path).Write(path, text);
    return *this;
  }
  StaffWorld& Use(Path path) { return Reach(path).Go(path); }
  /// The dialog's text; it is closed.
  std::string Verdict() {
    std::string text = Text("UICommonDialog/text");
    Go("UICommonDialog/button_close");
    return text;
  }
};
