/*
 * Takes a request to its reply so that its changes are kept as a whole or not at all. Answer finds
 * the operation and turns exceptions into refusals; Run checks rights, repeats a remembered reply
 * or lets time catch up and calls the operation; Refusal builds the reply with an error code.
 * KeepChanges and UndoChanges mark the borders: an undo takes back what has happened since the
 * last keep, so their order matters everywhere here.
 */
#include "practice/Answering.h"

#include <algorithm>
#include <deque>

#include "practice/Catalog.h"
#include "practice/staff/Sanctions.h"

namespace practice {
namespace {

constexpr std::size_t kRememberedForEachPlayer = 32;

struct RememberedAnswer {
  Id id = 0;
  std::string text;
  KEPT(id, text)
};

/// A player's last requests that carried a "reqId". One that comes again gets the same answer and does nothing.
struct AnsweredRequests {
  struct Request {
    std::string key;
    Id answer = 0;
    KEPT(key, answer)
  };
  std::deque<Request> last;
  KEPT(last)
};

// The path is part of the key, so the same "reqId" sent to two addresses counts as two requests.
std::string KeyOf(const Question& question) { return question.path + " " + question.Text("reqId"); }

const RememberedAnswer* Recall(const Player& player, const Question& question) {
  const auto& last = player.State<AnsweredRequests>().last;
  auto found = std::ranges::find(last, KeyOf(question), &AnsweredRequests::Request::key);
  return found == last.end() ? nullptr : player.game->Find<RememberedAnswer>(found->answer);
}

// The list and the stored texts shrink together: the 33rd request goes in, then the text of the
// first is removed along with its entry, so no text stays behind without a request.
void Remember(Player& player, const Question& question, const std::string& text) {
  auto& last = player.State<AnsweredRequests>().last;
  last.push_back({KeyOf(question), player.game->Add(RememberedAnswer{.text = text}).id});
  if (last.size() <= kRememberedForEachPlayer) return;
  player.game->Remove<RememberedAnswer>(last.front().answer);
  last.pop_front();
}

// Acting as somebody else takes the right and a rank at least as high; an equal rank is enough.
bool MayActAs(const Player& sender, const Player& player) {
  return &sender == &player || (sender.Has(Right::LoginAsUser) && sender.rank >= player.rank);
}

JSONObject Joined(JSONObject envelope, const JSONObject& keys) {
  for (const JSONMember& member : keys) envelope.Add(member);
  return envelope;
}

}  // namespace

Reply Answering::Answer(const Question& question) {
  Catalog::InFights cards(game.Cards());
  auto operation = operations.find(question.path);
  if (operation == operations.end()) {
    Reply reply = Refusal(question, Error::BadRequest);
    reply.unknownPath = true;
    return reply;
  }
  if (!question.IsWellFormed()) return Refusal(question, Error::BadRequest);

  // No client reads the "reason"; it is for whoever looks at the answer.
  auto undoAndRefuse = [&](Error error, const std::exception& reason) {
    // Must come before Refusal, which starts with KeepChanges and would otherwise keep the
    // half-made changes of the failed operation.
    game.UndoChanges();
    return Refusal(question, error, JSONObject().Add("reason", reason.what()));
  };
  try {
    game.KeepChanges();  // those that were made between requests
    return Run(operation->second, question);
  } catch (const BadRequest& reason) {
    return undoAndRefuse(Error::BadRequest, reason);
  } catch (const JSONTypeError& reason) {
    return undoAndRefuse(Error::BadRequest, reason);
  } catch (const std::exception& reason) {
    // Only this branch fills `failure`; the two above blame the request, not the server.
    Reply reply = undoAndRefuse(Error::ServerFailed, reason);
    reply.failure = question.path + ": " + reason.what();
    return reply;
  }
}

Reply Answering::Run(const Operation& operation, const Question& question) {
  Player* player = game.PlayerByToken(question.Text("token"));
  if (!player && operation.who != Who::Anybody) return Refusal(question, Error::UnknownToken);
  // Without an "adminToken" players act for themselves. With one that belongs to nobody, sender is
  // null and the request is forbidden.
  Player* sender = player;
  if (player && question.Has("adminToken")) sender = game.PlayerByToken(question.Text("adminToken"));
  if (player && !(sender && MayActAs(*sender, *player) && MayAsk(operation, *sender)))
    return Refusal(question, Error::Forbidden);
  // The sender can't be null here: an operation that isn't for anybody has a player by now, and
  // the check above has refused a missing sender.
  if (operation.who != Who::Anybody && IsBlocked(*sender)) return Refusal(question, Error::Banned);

  // A repeat is answered before time catches up and before the operation runs, but after the
  // checks of rights. Refused requests and files are never remembered, so they run anew.
  bool hasId = player && !question.Text("reqId").empty();
  if (const RememberedAnswer* earlier = hasId ? Recall(*player, question) : nullptr) return {.text = earlier->text};

  CatchUp(player);
  // Stands in for the player when there is no token; Call holds references, so it has to live as
  // long as the call.
  Player nobody{.game = &game};
  Call call{game, question, player ? *player : nobody, player ? *sender : nobody};
  operation.answer(call);
  if (call.refusal) {
    game.UndoChanges();
    return Refusal(question, *call.refusal, call.answer);
  }

  if (call.file) {
    game.KeepChanges();
    return {.text = std::move(*call.file)};
  }

  JSONObject answer = Envelope(player);
  // Taking the news empties it, and the KeepChanges below makes that last. If the operation sent
  // its own "user", the news stays for a later answer.
  if (player && !call.answer.ContainsKey("user"))
    answer.Add("user", Joined(answer.GetObject("user"), std::exchange(player->news, {})));
  Reply reply{.text = Joined(answer, call.answer).ToString()};
  // Remembered before the keep, so that the changes and the memory of having made them are kept
  // together.
  if (hasId) Remember(*player, question, reply.text);
  game.KeepChanges();
  return reply;
}

// Time catches up only to show the player a current envelope, and is then undone. The keep at the
// start limits that undo to the catching up, so callers must have undone their own changes before.
// If catching up fails too, the reply still has the time and the error code, and `failure` says
// why.
Reply Answering::Refusal(const Question& question, Error error, JSONObject keys) {
  Catalog::InFights cards(game.Cards());
  Reply reply;
  JSONObject envelope;
  try {
    game.KeepChanges();
    Player* player = game.PlayerByToken(question.Text("token"));
    CatchUp(player);
    envelope = Envelope(player);
  } catch (const std::exception& failure) {
    reply.failure = question.path + ": " + failure.what();
    envelope.Add("time", game.Time());
  }
  game.UndoChanges();  // the next answer catches up again
  reply.text = Joined(envelope, keys.Add("error", static_cast<int>(error))).ToString();
  return reply;
}

bool Answering::MayAsk(const Operation& operation, const Player& sender) const {
  switch (operation.who) {
    case Who::Anybody:
    case Who::Player: return true;
    case Who::Moderator: return sender.Has(operation.right);
    case Who::Support: return sender.rank >= Rank::Support && sender.Has(operation.right);
    case Who::Administrator: return sender.rank == Rank::Administrator;
    case Who::Tester: return game.options.testServer;
  }
  return false;
}

void Answering::CatchUp(Player* player) {
  Area::Each(&Hooks::asTimePasses, game);
  if (player) Area::Each(&Hooks::asTimePassesFor, *player);
}

JSONObject Answering::Envelope(Player* player) {
  JSONObject envelope;
  envelope.Add("time", game.Time()).Add("testMode", false).Add("liveSupport", false);
  if (!player) return envelope;
  Area::Each(&Hooks::toEnvelope, *player, envelope);
  return envelope.Add("user", PlayerBlock(*player));
}

}  // namespace practice
