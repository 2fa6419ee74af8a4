/*
 * Builds the markup for token amounts. The result of WithIcon can be passed on as the tokens of
 * Held or Collected.
 */
#include "events/common/TokenTexts.h"

#include "base/Format.h"
#include "text/Loc.h"

std::string TokenTexts::WithIcon(const std::string& labelCode, int iconSize, const std::string& amount) {
  return Format("[img={0}]{1}[/img] [img=4]#SPACE#[/img]{2}", iconSize, labelCode, amount);
}

std::string TokenTexts::Held(const std::string& tokens) {
  return Format("[center]{0}: {1}[/center]", Loc::Get("У вас"), tokens);
}

std::string TokenTexts::Collected(const std::string& tokens) {
  // Here the localized text is itself the pattern that takes the tokens, unlike in Held, where it
  // is only an argument. Hence two calls of Format.
  return Format("[center]{0}[/center]", Format(Loc::Get("Вы собрали: 0"), tokens));
}
