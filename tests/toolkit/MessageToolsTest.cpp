/*
 * Checks the helpers for chat messages: putting the player's squad into the text, taking an id
 * from a picture's name, and telling a message's age. The squad test sets up the shared card check
 * and decks first, since the helper finds the current squad there and not in its arguments.
 */
#include <gtest/gtest.h>

#include "World.h"
#include "base/Utf8.h"
#include "data/DataPool.h"
#include "text/Loc.h"
#include "text/ParseTools.h"
#include "ui/toolkit/objects/VandrelToolsGlobal.h"

using namespace VandrelToolsGlobal;

TEST(MessageTools, ASquadIsAddedOnceAndOnlyWhereItFits) {
  World world;
  ParseTools::cards.isDefined = [](int id) { return id <= 4; };
  auto squad = std::make_shared<DataPool::MyCardsClass>();
  for (int id = 1; id <= 4; ++id) squad->cards.push_back(std::make_shared<DataPool::CardDataShort>(id, 0, 10 * id));
  squad->id = 7;
  DataPool::MyDeck.decks = {squad};
  DataPool::MyDeck.deck_current = 7;

  TextInput& input = world.root.AddChild("message").Add<TextInput>();
  input.SetText("Смотрите: ");
  EXPECT_EQ(AddCardBBCodes(input, false), "");
  std::vector<int> cards;
  EXPECT_TRUE(ParseTools::TryParseSquad(input.Text(), cards));
  std::string full = input.Text();
  // A second squad is refused, and the refusal must leave the text as it was.
  EXPECT_EQ(AddCardBBCodes(input, false), Loc::Get("Вы уже добавили свою колоду в данное сообщение"));
  EXPECT_EQ(input.Text(), full);

  // The greeting is 10 characters long, so the rest is the length of the squad's tag. The loop
  // then fills the text up to 1000 less that tag. Lengths are in characters, as each of these
  // letters takes two bytes.
  int tag = utf8text::Length(full) - 10;
  std::string text;
  for (int i = tag; i < 1000; ++i) text += "ж";
  input.SetText(text);
  EXPECT_EQ(AddCardBBCodes(input, false), "") << "exactly as much as fits";
  input.SetText(text + "ж");
  EXPECT_TRUE(AddCardBBCodes(input, false).ends_with(": 1"));

  // No deck has id 5, so the current squad counts as one without cards.
  DataPool::MyDeck.deck_current = 5;
  EXPECT_EQ(AddCardBBCodes(input, false), Loc::Get("В Команде нет карт"));
}

TEST(MessageTools, NamesOfPictures) {
  // Folder and extension are cut off, but a slash or dot in the very first place doesn't count as
  // a separator.
  for (auto [name, id] :
       {std::pair("icons/gold.png", "gold"), {"/gold.png", "/gold"}, {".hidden", ".hidden"}, {"gold", "gold"}})
    EXPECT_EQ(GetObjectId(name), id);
}

TEST(MessageTools, AgesInTheLargestUnit) {
  World world;
  // Sending times run three hours ahead of "now", and SetTime has to allow for that. An age of
  // 7300 s is passed as now + 10800 - 7300 and comes out as 2 whole hours.
  DateTime now(2030, 5, 5, 12), sent = now + 3 * 3600;
  for (auto [seconds, text] :
       {std::pair(59, ""), {60, "1 мин. назад"}, {7300, "2 ч. назад"}, {3 * 86400, "3 дн. назад"}})
    EXPECT_EQ(SetTime(sent - seconds, now), text);
}
