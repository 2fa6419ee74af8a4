/*
 * Reads a championship's state from the server's JSON and derives the texts and the stage from it.
 * The stage isn't sent as such: round() works it out from the fights still to come, and
 * PartOfFinal() puts such a number into words.
 */
#include "competitions/championship/ChampionshipData.h"

#include <algorithm>

#include "base/Format.h"
#include "text/Loc.h"

// The five listed numbers have a text each; any other, such as 128, is put into the general
// pattern.
std::string PartOfFinal(int part) {
  constexpr std::pair<int, const char*> kNamed[] = {
      {4, "1_4 ФИНАЛА"}, {8, "1_8 ФИНАЛА"}, {16, "1_16 ФИНАЛА"}, {32, "1_32 ФИНАЛА"}, {64, "1_64 ФИНАЛА"}};
  for (auto [named, text] : kNamed)
    if (part == named) return Loc::Get(text);
  return Format(Loc::Get("1_0 ФИНАЛА"), part);
}

ChampionshipProgress::ChampionshipProgress(const JSONObject& champ)
    : countWin(champ.GetInt("countWin")),
      countFight(champ.GetInt("countFight")),
      countAll(champ.GetInt("countAll")),
      countAlive(champ.GetInt("countAlive")),
      countDead(champ.GetInt("countDead")),
      countWinner(champ.GetInt("countWinner")),
      cardsLeft(champ.GetInt("cardsLeft")) {}

// Doubles for each fight left: with countAll 5 and countFight 2 it is 1 << 3 = 8, and after the
// fifth fight 1. More fights than countAll give 0. The shift stops at 30, as 1 << 31 wouldn't fit
// an int.
int ChampionshipProgress::round() const {
  std::int64_t fightsLeft = std::int64_t{countAll} - countFight;
  return fightsLeft < 0 ? 0 : 1 << std::min<std::int64_t>(fightsLeft, 30);
}

// Those still fighting and the winners share the colour `goingOn`; only those who dropped out get
// `out`.
std::string ChampionshipProgress::CountersText(const char* words, const char* goingOn, const char* out) const {
  auto line = [&](const char* term, const char* colour, int count) {
    return Format("[{0}]{1}: [-][{2}]{3}[-]", words, Loc::Get(term), colour, count);
  };
  return line("В боях", goingOn, countAlive) + "\n" + line("Победители", goingOn, countWinner) + "\n" +
         line("Выбыло", out, countDead);
}

// championship_main_reward isn't read here and stays null until someone sets it.
ChampionshipData::ChampionshipData(const JSONObject& champ)
    : CompetitionTimes(champ),
      ChampionshipProgress(champ),
      rating_list(ReadList<TournamentRatingPlayer>(champ.GetArray("winners"))),
      hasReward(champ.GetBoolean("hasChampReward")) {
  for (const JSONValue& card : champ.GetArray("cardsLeftList"))
    cardsLeftList.push_back(JSONObject(card).GetInt("cardId"));
}
