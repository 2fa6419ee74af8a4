#pragma once

#include <functional>
#include <string>

/// What the one shared dialog is to show. A new text replaces the one that is there.
struct Dialog {
  std::string text;
  std::string ok = {};  // shows with its action
  std::function<void()> onOk = {};
  std::string cancel = {};              // shows with its action
  std::function<void()> onCancel = {};  // also when the player taps beside the dialog
  bool closeButton = false;
  bool staysOnTapBeside = false;
  bool waiting = false;    // the turning mark: the game works on it
  double closesAfter = 0;  // seconds; 0: when the player closes it
  std::string type = {};   // by which its owner finds it again: "BadConnection"

  /// For a button that only closes.
  static void Close() {}
};
