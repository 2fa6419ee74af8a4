#pragma once

#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>
#include <string>

#include "base/Json.h"

/// Messages between the process of a test and those of its players.
class Pipe {
public:
  explicit Pipe(int socket) : socket(socket) {}

  void Send(const JSONObject& message) const {
    std::string text = message.ToString();
    auto size = static_cast<std::uint32_t>(text.size());
    text.insert(0, reinterpret_cast<const char*>(&size), sizeof size);
    for (std::size_t sent = 0; sent < text.size();) {
      ssize_t now = send(socket, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
      if (now <= 0) _exit(1);  // the other side is gone
      sent += static_cast<std::size_t>(now);
    }
  }

  /// None when the other side is gone.
  JSONObject Receive() const {
    std::uint32_t size = 0;
    std::string text;
    if (!Read(reinterpret_cast<char*>(&size), sizeof size)) return JSONObject::None();
    text.resize(size);
    return Read(text.data(), size) ? JSONObject::Parse(text) : JSONObject::None();
  }

private:
  bool Read(char* into, std::size_t size) const {
    for (ssize_t now; size > 0; into += now, size -= static_cast<std::size_t>(now))
      if (now = recv(socket, into, size, 0); now <= 0) return false;
    return true;
  }

  int socket;
};
