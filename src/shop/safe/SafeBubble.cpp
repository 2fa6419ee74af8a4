/*
 * Writes the amount or the word for a full safe, then fits the background around it.
 */
#include "shop/safe/SafeBubble.h"

#include "text/Counts.h"
#include "text/Loc.h"

void SafeBubble::ShowAmount(int amount) {
  text->SetText(FormatStringTool::ToStringWithSpaces(amount));
  gold->SetActive(true);
  Fit();
}

void SafeBubble::ShowFull() {
  text->SetText(Loc::Get("safe_is_full"));
  gold->SetActive(false);
  Fit();
}

void SafeBubble::Fit() {
  constexpr int kMargins = 40;
  int icon = gold->object().IsActive() ? gold->Width() : 0;
  // With a text 100 wide and an icon of 30, the text stands at -50 + 15 = -35 and the ground is
  // 170 wide.
  text->object().position = {static_cast<float>(-(text->Width() / 2) + icon / 2), 2};
  ground->SetWidth(icon + text->Width() + kMargins);
}
