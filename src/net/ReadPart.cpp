#include "net/ReadPart.h"

#include "base/Format.h"
#include "base/Json.h"
#include "engine/system/Console.h"

void ReadPart(std::string_view name, const std::function<void()>& read) {
  try {
    read();
  } catch (const JSONTypeError& error) {
    Console::Warning(Format("Unreadable \"{0}\" in an answer: {1}", name, error.what()));
  }
}
