#pragma once

/// The rules of the game, as the server has them.
enum class RulesPage { Game, Communication, TermsOfUse };
void OpenRules(RulesPage page);
