#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Widget.h"

/// One block of the shop's page. Its place is the middle of its upper edge, and the next one begins where its
/// `sizeWidget` ends.
class ShopSection : public Component {
public:
  Ref<Widget> sizeWidget;
  FIELDS(ShopSection, sizeWidget)
};
