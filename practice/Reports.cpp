// Reports of clients, and the pages of help.

#include "practice/Operations.h"

namespace {

void Accept(Call&) {}

/// A page that doesn't exist answers with its own key.
void Help(Call& call) {
  std::string key = call.question.Text("infoKey");
  JSONObject page = JSONObject(call.Data("help")).GetObject(key);
  call.answer.Add("helpMessage", page ? page.GetString("text") : key);
  call.answer.Add("helpMessageTitle", page ? page.GetString("title") : key);
}

}  // namespace

std::vector<Operation> ReportOperations() {
  using enum Operation::For;
  return {
      {"/api/log/error", Accept, Anybody},
      {"/api/log/client", Accept, Anybody},
      {"/api/help", Help, Anybody},
  };
}
