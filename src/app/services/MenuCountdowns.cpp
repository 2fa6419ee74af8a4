/*
 * Refreshes the text of the five menu countdowns on every frame.
 */
#include "app/services/MenuCountdowns.h"

#include "text/Times.h"

void MenuCountdowns::Countdown::Frame() {
  // With a `longest` of 86400, 90000 seconds show nothing and 80000 show a text.
  bool counts = isOn() && time_to_start > 0 && (longest == 0 || time_to_start < longest);
  show(counts ? StringTools::SecondsToCooldownTwoShortWord(static_cast<std::int64_t>(time_to_start)) : "");
}

void MenuCountdowns::OnFrame() {
  for (Countdown* countdown : {&Tournament(), &Championship(), &ClanWar(), &Raid(), &Towers()}) countdown->Frame();
}
