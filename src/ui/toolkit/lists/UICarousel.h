#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Scroll.h"

/// Goes through the sections of a scroll view one by one, with arrows and a counter ("2/5"). It opens on the first.
class UICarousel : public Component {
public:
  Ref<ScrollView> scroll;
  Ref<Label> Counter;
  std::vector<Ref<Widget>> Sections;
  FIELDS(UICarousel, scroll, Counter, Sections, OnPressScrollLeft, OnPressScrollRight)

  /// Remembers a section without going there.
  void Set(int selectedSection) { _selectedSection = selectedSection; }
  /// Goes there after a while; of several on their way the last one counts.
  void SelectSection(int section, float delaySeconds = 0);
  void ResetPosition() { SelectSection(0); }
  int SelectedSection() const { return _selectedSection; }
  void UpdateCounter();

  void OnPressScrollLeft();
  void OnPressScrollRight();
  void OnEnabled() override { Begin(); }

private:
  Routine Begin();
  Routine GoThere(float delaySeconds);
  int Count() const { return static_cast<int>(Sections.size()); }
  int _selectedSection = 0;
};
