/*
 * Turns a `RulesPage` into a `Taps::Help` call with that page's name, title and server text.
 */
#include "screens/menu/accounts/RulesPages.h"

#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

void OpenRules(RulesPage page) {
  // There is no default case: a value added to the enum opens nothing until it is listed here.
  switch (page) {
    case RulesPage::Game: return Taps::Help("information_gameRules", "Правила игры", HelpData::gameRulesServer);
    case RulesPage::Communication:
      return Taps::Help("information_communicationRules", "Правила общения", HelpData::communicationRulesServer);
    case RulesPage::TermsOfUse:
      return Taps::Help("information_termsOfUse", "Условия пользования", HelpData::TermsOfUseServer, false);
  }
}
