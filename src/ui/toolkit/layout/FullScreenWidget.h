#pragma once

#include "base/Event.h"
#include "engine/widgets/Widget.h"

/// Keeps a widget stretched over the part of the screen that no notch covers.
class FullScreenWidget : public Component {
public:
  Ref<Widget> _widget;   // its own without one
  Ref<Widget> SafeArea;  // anchored to the screen's edges; its upper and lower side keep off the notch

  void FitScreen();
  void OnStart() override;
};
