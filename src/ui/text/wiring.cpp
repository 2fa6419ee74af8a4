/*
 * Installs Label::LanguageChanged as the relabel callback held by VUI_Localization.
 */
#include "ui/text/wiring.h"

#include "engine/widgets/Label.h"
#include "text/VUI_Localization.h"

void WireRichText() { VUI_Localization::calls.relabel = Label::LanguageChanged; }
