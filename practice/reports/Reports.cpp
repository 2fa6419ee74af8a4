// Reports of clients, and the pages of help.

#include "base/Format.h"
#include "practice/Area.h"

namespace practice {
namespace {

/// A page may speak of the player's energy, {0} of {1}. One that doesn't exist answers with its own key.
void Help(Call& call) {
  std::string key = call.question.Text("infoKey");
  JSONObject page = call.Data("help").GetObject(key);
  call.answer.Add("helpMessage",
                  page ? Format(page.GetString("text"), call.player.energy, call.player.energyMax) : key);
  call.answer.Add("helpMessageTitle", page ? page.GetString("title") : key);
}

const Area reports{{
    {"/api/log/error", Accept, Who::Anybody},
    {"/api/log/client", Accept, Who::Anybody},
    {"/api/help", Help, Who::Anybody},
}};

}  // namespace
}  // namespace practice
