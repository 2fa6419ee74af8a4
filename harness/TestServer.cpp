/*
 * Answers the game's HTTP requests inside the process by hooking `HttpStandIn::answer`. Each
 * request is parsed into a `Question`, noted, matched with the trouble that waits for it, and then
 * answered from a script, an injected refusal, a standing answer or the practice server, in that
 * order. While a record is on, requests and practice answers are also written down as JSON lines,
 * which `CatchUp` replays on another instance to bring its practice server to the same state.
 */
#include "harness/TestServer.h"

#include <algorithm>
#include <cmath>

#include "base/Json.h"
#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/system/Files.h"
#include "harness/Problems.h"
#include "practice/Server.h"

using practice::Fields;
using practice::Question;
using practice::ReadFields;
using practice::Reply;

namespace {

constexpr std::string_view kFiles = "/data/";
constexpr const char* kBroken = "the line broke";

Question Read(std::string_view address, Fields form) {
  address.remove_prefix(std::min(address.find('/', address.find("//") + 2), address.size()));
  std::size_t mark = std::min(address.find('?'), address.size());
  return {std::string(address.substr(0, mark)), ReadFields(address.substr(std::min(mark + 1, address.size()))),
          std::move(form)};
}

std::string Encoded(const Fields& fields) {
  HttpForm form;
  for (const auto& [name, value] : fields) form.AddField(name, value);
  return form.Encoded();
}

/// Whole milliseconds, so that a record says exactly when something was asked.
std::int64_t Milliseconds() { return std::llround(Clock::Real() * 1000); }

JSONObject Entry(const Question& question) {
  // A file becomes a pair, its field with its name and then its content, and `QuestionOf` relies
  // on that order.
  Fields files;  // two fields a file
  for (const Question::File& file : question.files)
    files.insert(files.end(), {{file.field, file.name}, {"content", file.content}});
  return JSONObject()
      .Add("at", Milliseconds())
      .Add("path", question.path)
      .Add("query", Encoded(question.query))
      .Add("form", Encoded(question.form))
      .Add("files", Encoded(files));
}

Question QuestionOf(const JSONObject& entry) {
  Question question{entry.GetString("path"), ReadFields(entry.GetString("query")), ReadFields(entry.GetString("form"))};
  Fields files = ReadFields(entry.GetString("files"));
  // Takes the fields in twos; an odd one at the end is ignored.
  for (std::size_t i = 0; i + 1 < files.size(); i += 2)
    question.files.push_back({files[i].first, files[i].second, files[i + 1].second});
  return question;
}

}  // namespace

TestServer::TestServer() {
  Clock::SetManual();
  Conf::server_api = kAddress;
  // The hook holds `this`, so the destructor has to clear it.
  HttpStandIn::answer = [this](const HttpStandIn::Question& sent) { return Transfer(sent); };
}

TestServer::~TestServer() { HttpStandIn::answer = nullptr; }

int TestServer::TimesAsked(std::string_view path) const { return static_cast<int>(std::ranges::count(asked, path)); }

Question TestServer::LastAsked(std::string_view path) const {
  auto last = std::ranges::find(questions.rbegin(), questions.rend(), path, &Question::path);
  if (last != questions.rend()) return *last;
  Problems::Report(std::string(path) + " was never asked");
  return {};
}

// Queues behind what already waits for the path; each request uses up one entry.
void TestServer::Befall(const std::string& path, const Trouble& what, int times) {
  waiting[path].insert(waiting[path].end(), times, what);
}

practice::Server& TestServer::Practice(practice::Options options) {
  // Only the first call's options count; later calls get the existing server.
  if (behind) return *behind;
  if (!options.seed) options.seed = 1;
  if (!options.clock)
    options.clock = [start = Clock::LocalDateTime() - static_cast<long long>(Clock::Real())] {
      return static_cast<double>(start * 1000 + Milliseconds()) / 1000;
    };
  behind = std::make_unique<practice::Server>(std::move(options));
  return *behind;
}

HttpStandIn::Reply TestServer::Transfer(const HttpStandIn::Question& sent) {
  Question question = Read(sent.address, sent.form.Fields());
  for (const HttpPart& part : sent.parts) {
    if (part.IsFile()) question.files.push_back({part.name, part.fileName, part.data});
    else question.form.emplace_back(part.name, part.data);
  }
  // Noted before any trouble is drawn, so lost requests count as asked too.
  Note(question);

  Trouble what = TroubleFor(question);
  double after = delay + what.delay;
  if (what.isRequestLost) return {"", kBroken, after};

  std::string text;
  if (!what.script.empty()) {
    text = what.script;
  } else if (what.refusal) {
    // With a practice server the refusal goes through it and into the record; without one, a bare
    // error object is enough.
    text = behind ? AskDirectly(question, what.refusal).text : JSONObject().Add("error", what.refusal).ToString();
  } else if (auto found = standing.find(question.path); found != standing.end()) {
    text = found->second;
  } else if (!behind) {
    Problems::Report("no script answers " + question.path);
    text = "{}";
  } else if (question.path.starts_with(kFiles)) {
    auto file = Files::Read("practice/data/files/" + question.path.substr(kFiles.size()));
    if (!file) return {"", "HTTP 404", after};
    text = *file;
  } else {
    Reply reply = AskDirectly(question);
    after += reply.delay;
    if (reply.dropped) return {"", kBroken, after};
    if (reply.status >= 400) return {"", "HTTP " + std::to_string(reply.status), after};
    text = std::move(reply.text);
  }
  // Checked last: the practice server has already carried out the request, and only its answer
  // vanishes.
  if (what.isAnswerLost) return {"", kBroken, after};
  return {text, "", after};
}

void TestServer::Note(const Question& question) {
  asked.push_back(question.path);
  questions.push_back(question);
  if (record) record->push_back(Entry(question).ToString());
}

TestServer::Trouble TestServer::TroubleFor(const Question& question) {
  // Leaves the row untouched, so what waits there befalls later requests once the line is back.
  if (isLineCut) return {.isRequestLost = true};
  std::deque<Trouble>& row = waiting[question.path];
  if (row.empty()) return trouble ? trouble(question) : Trouble{};
  Trouble next = std::move(row.front());
  row.pop_front();
  return next;
}

Reply TestServer::AskDirectly(const Question& question, int refusal) {
  // Queued just before the question, so that this very request meets the error.
  if (refusal) Practice().Next({.path = question.path, .error = refusal});
  Reply reply = Practice().Ask(question);
  if (reply.unknownPath) Problems::Report("the practice server doesn't know " + question.path);
  if (!reply.failure.empty()) Problems::Report("the practice server failed at " + question.path + ": " + reply.failure);
  // A second entry besides the one from `Note`; its "answer" key tells `CatchUp` to ask again
  // rather than only note.
  if (record) record->push_back(Entry(question).Add("refusal", refusal).Add("answer", reply.text).ToString());
  return reply;
}

std::vector<std::string> TestServer::EndRecord() {
  // `BeginRecord` must have come first; the exchange also stops recording.
  std::vector<std::string> entries = std::move(*std::exchange(record, nullptr));
  // Has a time but no path, so that the replay also moves the clock over the quiet time at the
  // end.
  entries.push_back(JSONObject().Add("at", Milliseconds()).ToString());
  return entries;
}

/// The practice server is seeded and runs on the game's clock: the same requests leave it in the same state.
void TestServer::CatchUp(const std::vector<std::string>& entries) {
  waiting.clear();
  bool isSame = true;
  for (const std::string& text : entries) {
    JSONObject entry = JSONObject::Parse(text);
    // Advances by the difference: an entry at 20500 moves a clock at 20 s on by 0.5 s.
    Clock::Advance(static_cast<double>(entry.GetLong("at")) / 1000 - Clock::Real());
    Question question = QuestionOf(entry);
    if (entry.ContainsKey("answer")) {
      std::string answer = AskDirectly(question, entry.GetInt("refusal")).text;
      // The exchange lets only the first difference be reported, as later ones may just follow
      // from it.
      if (answer != entry.GetString("answer") && std::exchange(isSame, false))
        Problems::Report("in the killed run the server was changed by hand, or by unseeded chance: " + question.path +
                         " was answered\n" + entry.GetString("answer") + "\nand now\n" + answer);
    } else if (entry.ContainsKey("path")) {
      Note(question);
    }
  }
}
