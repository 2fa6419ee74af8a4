#pragma once

#include <map>
#include <string>
#include <string_view>

#include "practice/Area.h"
#include "practice/Server.h"

namespace practice {

/// The road of every request: who asks and may they, was it answered before, the world catches up, the operation runs,
/// and all that it changed is kept or none of it.
class Answering {
public:
  explicit Answering(Game& game) : game(game) {}

  Reply Answer(const Question& question);
  /// Only an error code, and what every answer carries.
  Reply Refusal(const Question& question, Error error, JSONObject keys = {});

private:
  Reply Run(const Operation& operation, const Question& question);
  bool MayAsk(const Operation& operation, const Player& sender) const;
  void CatchUp(Player* player);
  JSONObject Envelope(Player* player);

  Game& game;
  const std::map<std::string_view, Operation> operations = Area::Operations();
};

}  // namespace practice
