#include "net/ReadPart.h"

#include "base/Format.h"
#include "engine/system/Console.h"

JSONObject ReadAnswer(const std::string& text) {
  constexpr std::size_t kLargest = 4 << 20;  // all the cards of the game take less than a tenth of it
  return text.size() <= kLargest ? JSONObject::Parse(text) : JSONObject::None();
}

void ReadPart(std::string_view name, const std::function<void()>& read) {
  try {
    read();
  } catch (const JSONTypeError& error) {
    Console::Warning(Format("Unreadable \"{0}\" in an answer: {1}", name, error.what()));
  }
}
