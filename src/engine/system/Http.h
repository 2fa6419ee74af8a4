#pragma once

#include <concepts>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Each operation of the server has its own way to write a flag, so a plain one doesn't compile in a form.
template <class T>
concept WholeNumber = std::integral<T> && !std::same_as<T, bool>;

/// A URL-encoded form: fields in the order in which they were added; a name may come several times.
class HttpForm {
public:
  struct Field {
    std::string name, value;
    Field(std::string_view name, std::string_view value) : name(name), value(value) {}
    Field(std::string_view name, WholeNumber auto value) : name(name), value(std::to_string(value)) {}
  };

  HttpForm() = default;
  /// HttpForm{{"cardId", card.id}, {"name", name}}
  HttpForm(std::initializer_list<Field> list) {
    for (const Field& field : list) AddField(field.name, field.value);
  }

  void AddField(std::string_view name, std::string_view value);
  void AddField(std::string_view name, WholeNumber auto value) { AddField(name, std::to_string(value)); }

  const std::vector<std::pair<std::string, std::string>>& Fields() const { return fields; }
  std::string Encoded() const;

private:
  std::vector<std::pair<std::string, std::string>> fields;
};

/// One part of a multipart form: a text, or a file when it has a file name.
struct HttpPart {
  std::string name;
  std::string data;
  std::string fileName;
  std::string contentType;

  bool IsFile() const { return !fileName.empty(); }
};

struct HttpOptions {
  double connectSeconds = 10;
  double stallSeconds = 20;   // ends a transfer in which nothing moves for so long
  double totalSeconds = 120;  // 0: as long as it takes
  long long largestBody = 64 << 20;
  bool leavesServer = false;  // follows redirects to other servers, which see all that was sent
  std::string file;           // when set, the body goes into this file and `text` stays empty
};

/// Answers all transfers in place of the network, for tests: `HttpStandIn::answer = ...`.
struct HttpStandIn {
  struct Question {
    std::string address;
    HttpForm form;
    std::vector<HttpPart> parts;
  };
  struct Reply {
    std::string text, error;
    double after = 0;  // seconds
  };
  static inline std::function<Reply(const Question&)> answer;
};

/// A running or finished transfer. It works in the background and is polled; nothing here ever waits, also not for a
/// name look-up. Letting go of it ends it, from any thread. An empty one (`if (!transfer)`) is done and has no text.
class HttpTransfer {
public:
  HttpTransfer() = default;

  static HttpTransfer Get(const std::string& address, const HttpOptions& options = {});
  static HttpTransfer Post(const std::string& address, const HttpForm& form, const HttpOptions& options = {});
  static HttpTransfer Post(const std::string& address, const std::vector<HttpPart>& parts,
                           const HttpOptions& options = {});

  explicit operator bool() const { return exchange != nullptr; }
  bool isDone() const;
  /// Empty when all went well, and while it runs. Answers from 400 on are errors too: "HTTP 501". Never holds the
  /// address, which can carry the player's token.
  const std::string& error() const;
  /// The answer's body, text or not; empty while the transfer runs.
  const std::string& text() const;
  /// How much of the body has come, 0 to 1.
  double progress() const;
  void Release() { exchange = nullptr; }

private:
  friend class HttpNetwork;
  struct Exchange;
  static HttpTransfer Answered(const HttpStandIn::Question& question, const HttpOptions& options);
  std::shared_ptr<Exchange> exchange;
};

/// A text made safe for a place in an address or a form: all but letters, digits and "-._~" as %XX.
std::string PercentEncode(std::string_view text);
