/*
 * Writes a round or one side of a fight as nested text, in which the order of the Add calls is the
 * order of the fields. Plain values are quoted, while nested dumps, card lists and bare words go
 * in raw. The hooks appear only by a name that tells they are present, so the text shows that a
 * hook is set but not its state.
 */
#include <fmt/format.h>

#include "fight/engine/GameManager.h"

// The state of a fight as text. The server reads it in fight error reports, so its layout is fixed.

namespace {

class Dump {
public:
  // Opens two braces, one for the whole and one for the named object; Text closes both.
  explicit Dump(const char* name) : text(fmt::format("{{\"{}\":{{", name)) {}

  template <class T>
  Dump& Add(const char* key, const T& value) {
    return AddRaw(key, fmt::format("\"{}\"", value));
  }
  // The words have a pointer type, so this picks the template above and doesn't call itself.
  Dump& Add(const char* key, bool value) { return Add(key, value ? "True" : "False"); }
  // A missing value becomes a pair of quotes with nothing between.
  template <class T>
  Dump& Add(const char* key, const std::optional<T>& value) {
    return value ? Add(key, *value) : Add(key, "");
  }
  // The first field is led by 16 spaces, a later one by a comma and 17, then come two tabs. An
  // empty value leaves nothing after the colon.
  Dump& AddRaw(const char* key, const std::string& value) {
    text += first ? std::string(16, ' ') : "," + std::string(17, ' ');
    first = false;
    text += fmt::format("\t\t\"{}\":{}", key, value);
    return *this;
  }
  std::string Text() const { return text + "}}"; }

private:
  std::string text;
  bool first = true;
};

// Cards come in the walk order of the deck, in which the places were first filled, not by
// position.
std::string CardsOf(const Deck& deck) {
  std::string text;
  for (const UserPvpCard* card : deck) text += (text.empty() ? "" : ",") + card->ToString();
  return "[" + text + "]";
}

}  // namespace

std::string GameRound::ToString() const {
  return Dump("GameRound")
      .Add("round", getRound())
      .Add("countStep", getCountStep())
      .Add("finish", isFinish())
      .Add("currentTime", getCurrentTime())
      .Add("startTime", getStartTime())
      .Add("withoutCoolDown", isWithoutCoolDown())
      .Add("finishRound", getFinishRound())
      .Text();
}

std::string GameManager::ToString() const {
  // Gives the name or an empty text; for the attacked and killed cards it tells only whether there
  // are some.
  auto named = [](bool present, const char* name) { return std::string(present ? name : ""); };
  return Dump("GameManager")
      .Add("countMove", getCountMove())
      .Add("winner", isWinner())
      .Add("draw", isDraw())
      .Add("myTurn", isMyTurn())
      .Add("starter", isStarter())
      .Add("timeMove", getTimeMove())
      .AddRaw("gameRound", gameRound ? gameRound->ToString() : "")
      .Add("userId", getUserId())
      .AddRaw("attacked", named(!attacked.empty(), "UserPvpCards"))
      .AddRaw("killed", named(!killed.empty(), "UserPvpCards"))
      .Add("timeOut", getTimeOut())
      .Add("damage", getDamage())
      .Add("mirrorDamage", getMirrorDamage())
      .Add("damageInRound", getDamageInRound())
      .Add("maxDamage", getMaxDamage())
      .Add("prevDamageInRound", getPrevDamageInRound())
      .Add("heal", getHeal())
      .Add("tournamentType", getTournamentType())
      .Add("sumLevelKilledCards", getSumLevelKilledCards())
      .Add("resurrectCards", getResurrectCards())
      .AddRaw("myDeck", CardsOf(*myDeck))
      .AddRaw("enemyDeck", CardsOf(*enemyDeck))
      .AddRaw("myPositions", "Positions")
      .AddRaw("enemyPositions", "Positions")
      .AddRaw("taskMirrorCheck", named(taskMirrorCheck, "TaskCheck"))
      .AddRaw("cardCrit", named(cardCrit, "CardCrit"))
      .AddRaw("spellAction", named(spellAction, "SpellAction"))
      .AddRaw("questCheck", named(questCheck, "QuestCheck"))
      .Add("lastKilledPerRound", getLastKilledPerRound())
      .Add("killedPerRound", getKilledPerRound())
      .Add("lastRoundId", lastRoundId)
      .Add("fightLevel", getFightLevel())
      .Add("enableLog", isEnableLog())
      .Add("checkRes", isCheckRes())
      .Add("moveTimeLeft", getMoveTimeLeft())
      .Add("constMoveTimeLeft", getConstMoveTimeLeft())
      .Add("timeToSpell", timeToSpell)
      .Add("mana", getMana())
      .AddRaw("spellCard", spellCard ? spellCard->ToString() : "")
      .Add("seed", getSeed())
      .Text();
}
