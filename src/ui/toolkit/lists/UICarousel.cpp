/*
 * Steps through sections by index. Each selection is checked, stored and shown in the counter at
 * once, while the scrolling may wait.
 */
#include "ui/toolkit/lists/UICarousel.h"

#include <stdexcept>

#include "base/Format.h"

Routine UICarousel::Begin() {
  co_await NextFrame();
  if (Count() > 0) SelectSection(0);
}

void UICarousel::SelectSection(int section, float delaySeconds) {
  if (section < 0 || section >= Count())
    throw std::out_of_range(Format("a carousel of {0} has no section {1}", Count(), section));
  _selectedSection = section;
  UpdateCounter();
  GoThere(delaySeconds);
}

Routine UICarousel::GoThere(float delaySeconds) {
  if (delaySeconds > 0) co_await Seconds(delaySeconds);
  // Reads the section only now, so a routine that has waited goes to the latest choice and not to
  // its own.
  scroll->CentreOn(*Sections.at(_selectedSection));
}

void UICarousel::UpdateCounter() { Counter->SetText(Format("{0}/{1}", _selectedSection + 1, Count())); }

void UICarousel::OnPressScrollLeft() {
  if (_selectedSection > 0) SelectSection(_selectedSection - 1);
}

void UICarousel::OnPressScrollRight() {
  if (_selectedSection + 1 < Count()) SelectSection(_selectedSection + 1);
}
