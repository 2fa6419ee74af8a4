#include "practice/Game.h"

#include <algorithm>
#include <chrono>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include <fmt/format.h>

#include "base/Utf8.h"
#include "practice/Fight.h"
#include "practice/Operations.h"

namespace {

constexpr std::size_t kRememberedAnswers = 200;
constexpr std::int64_t kFirstPlayerId = 3'000'001;

enum Refused { UnknownToken = 400, NameTaken = 406, NoSuchOperation = 407, NameNotAllowed = 423 };

JSONValue ReadFile(const std::string& path) {
  std::ifstream file(path);
  std::stringstream text;
  text << file.rdbuf();
  JSONValue value = JSONValue::Parse(text.str());
  if (value.IsNull()) throw std::runtime_error(path + " is missing or is no JSON");
  return value;
}

JSONValue InLanguage(const JSONValue& value, const std::string& language) {
  if (value.IsList()) {
    JSONArray list;
    for (const JSONValue& element : *std::get<std::shared_ptr<JSONList>>(value.data))
      list.Add(InLanguage(element, language));
    return list;
  }
  if (!value.IsObject()) return value;
  JSONObject object(value);
  if (object.Length() == 2 && object.ContainsKey("ru") && object.ContainsKey("en")) return object.Get(language);
  JSONObject result;
  for (const JSONMember& member : object) result.Add(member.key, InLanguage(member.value, language));
  return result;
}

}  // namespace

void PracticePlayer::Give(std::string_view key, int amount) { Set(key, std::max(0, Number(key) + amount)); }

bool PracticePlayer::Pay(std::string_view key, int amount) {
  if (amount < 0 || Number(key) < amount) return false;
  Give(key, -amount);
  return true;
}

PracticeCard* PracticePlayer::Card(int cardId) {
  auto found = std::ranges::find(cards, cardId, &PracticeCard::cardId);
  return found == cards.end() ? nullptr : &*found;
}

PracticeSquad& PracticePlayer::Squad(int id) {
  auto found = std::ranges::find(squads, id, &PracticeSquad::id);
  return found == squads.end() ? squads.emplace_back(PracticeSquad{id, "", {}}) : *found;
}

PracticeGame::PracticeGame(const std::string& dataFolder) : dataFolder(dataFolder) {
  now = [] { return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count(); };
}

std::string PracticeGame::Answer(const Question& question) {
  std::string reqId = question.Text("reqId");
  if (!reqId.empty()) {
    reqId += question.path;
    auto before = std::ranges::find(given, reqId, &std::pair<std::string, std::string>::first);
    if (before != given.end()) return before->second;
  }

  const Operation* operation = FindOperation(question.path);
  if (!operation) return Refusal(question, NoSuchOperation);
  PracticePlayer* player = PlayerByToken(question.Text("token"));
  if (!player && operation->whom == Operation::For::Players) return Refusal(question, UnknownToken);

  PracticeCards::InFights ownCards(cards);
  PracticePlayer nobody;
  Call call{*this, question, player ? *player : nobody, {}};
  operation->answer(call);
  JSONObject answer = Envelope(player);
  for (const JSONMember& member : call.answer) answer.Add(member);
  std::string text = answer.ToString();

  if (!reqId.empty()) given.emplace_back(std::move(reqId), text);
  if (given.size() > kRememberedAnswers) given.pop_front();
  return text;
}

std::string PracticeGame::Refusal(const Question& question, int error, int timeEnd) {
  JSONObject answer = Envelope(PlayerByToken(question.Text("token")));
  answer.Add("error", error);
  if (timeEnd) answer.Add("timeEnd", timeEnd);
  return answer.ToString();
}

JSONObject PracticeGame::Envelope(PracticePlayer* player) {
  JSONObject answer;
  answer.Add("time", Time()).Add("testMode", false).Add("liveSupport", false);
  if (JSONObject(Data("arena")).GetInt("resurrections") > 0) answer.Add("crazyArena", true);
  if (!player) return answer;
  JSONObject user = player->user;
  user.Add("inFight", player->fight && !player->fight->IsOver()).Add("inQueue", player->ForgotSearch(now()) ? 1 : 0);
  for (const JSONMember& member : player->news) user.Add(member);
  player->news = JSONObject();
  return answer.Add("user", user);
}

PracticePlayer& PracticeGame::NewPlayer() {
  JSONObject start(Data(newPlayers));
  PracticePlayer& player = players.emplace_back();
  player.id = kFirstPlayerId + static_cast<std::int64_t>(players.size()) - 1;
  player.user = start.GetObject("user");
  player.Set("id", player.id).Set("name", fmt::format("Hero {}", players.size()));
  for (const JSONValue& card : start.GetArray("cards")) player.cards.push_back(PracticeCard::Read(JSONObject(card)));
  for (const JSONValue& value : start.GetArray("squads")) {
    JSONObject squad(value);
    PracticeSquad& own = player.squads.emplace_back(PracticeSquad{squad.GetInt("id"), squad.GetString("name"), {}});
    for (const JSONValue& card : squad.GetArray("cards")) own.cards.push_back(card.AsInt());
  }
  for (const JSONValue& spell : start.GetArray("spells")) player.spells.push_back(spell.AsInt());
  NewToken(player);
  return player;
}

const std::string& PracticeGame::NewToken(PracticePlayer& player) {
  return player.token = fmt::format("{:016x}{:016x}", chance(), chance());
}

void PracticeGame::GiveExperience(PracticePlayer& player, int amount) {
  JSONArray needs = JSONObject(Data("levels")).GetArray("playerExperience");
  int level = player.Number("level");
  int exp = player.Number("exp") + amount;
  int reached = level;
  auto need = [&](int of) { return needs.begin()[std::clamp(of, 1, needs.Length()) - 1].AsInt(); };
  while (exp >= need(reached)) exp -= need(reached++);
  player.Set("exp", exp);
  player.Set("expNext", need(reached));
  if (reached == level) return;
  int gold = 5 * (reached - level);
  player.Set("level", reached);
  player.Give("gold", gold);
  player.Set("energy", std::max(player.Number("energy"), player.Number("energyMax")));
  player.news.Add("levelUp", JSONObject().Add("gold", gold).Add("energy", player.Number("energyMax")));
}

PracticePlayer* PracticeGame::PlayerByToken(std::string_view token) {
  if (token.empty()) return nullptr;
  auto found = std::ranges::find(players, token, &PracticePlayer::token);
  return found == players.end() ? nullptr : &*found;
}

PracticePlayer* PracticeGame::PlayerById(std::int64_t id) {
  auto found = std::ranges::find(players, id, &PracticePlayer::id);
  return found == players.end() ? nullptr : &*found;
}

PracticePlayer* PracticeGame::PlayerByAccount(const std::string& kind, const std::string& account) {
  auto found = std::ranges::find_if(players, [&](const PracticePlayer& player) {
    auto own = player.accounts.find(kind);
    return own != player.accounts.end() && own->second == account;
  });
  return found == players.end() ? nullptr : &*found;
}

int PracticeGame::CheckName(const std::string& name, const PracticePlayer& player) {
  std::u32string letters = utf8text::ToCodePoints(name);
  bool allowed = letters.size() >= 3 && letters.size() <= 12 && letters.front() != U' ' && letters.back() != U' ';
  for (char32_t c : letters) {
    bool sign = c == U' ' || (c >= U'0' && c <= U'9') || (c >= U'A' && c <= U'Z') || (c >= U'a' && c <= U'z');
    allowed &= sign || c >= U'\u00C0';
  }
  if (!allowed) return NameNotAllowed;
  bool taken = std::ranges::any_of(players, [&](const PracticePlayer& other) {
    return &other != &player && !other.user.GetBoolean("notSaved") && other.user.GetString("name") == name;
  });
  return taken ? NameTaken : 0;
}

const JSONValue& PracticeGame::Data(const std::string& name) {
  JSONValue& value = data[name];
  if (value.IsNull()) value = ReadFile(dataFolder + "/" + name + ".json");
  return value;
}

const JSONValue& PracticeGame::Data(const std::string& name, std::string_view language) {
  std::string code = language == "RU" ? "ru" : "en";
  JSONValue& value = data[name + "." + code];
  if (value.IsNull()) value = InLanguage(Data(name), code);
  return value;
}
