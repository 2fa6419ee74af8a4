// Reports of clients, and the pages of help.

#include "practice/Area.h"

namespace practice {
namespace {

/// A page that doesn't exist answers with its own key.
void Help(Call& call) {
  std::string key = call.question.Text("infoKey");
  JSONObject page = call.Data("help").GetObject(key);
  call.answer.Add("helpMessage", page ? page.GetString("text") : key);
  call.answer.Add("helpMessageTitle", page ? page.GetString("title") : key);
}

const Area reports{{
    {"/api/log/error", Accept, Who::Anybody},
    {"/api/log/client", Accept, Who::Anybody},
    {"/api/help", Help, Who::Anybody},
}};

}  // namespace
}  // namespace practice
