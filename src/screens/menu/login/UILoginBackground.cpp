#include "screens/menu/login/UILoginBackground.h"

#include "base/Format.h"
#include "data/Conf.h"

void UILoginBackground::OnCreated() {
  version->SetText(Format("V. {0} {1}", Conf::Version(), Conf::isReleaseVersion() ? "" : "TEST"));
}
