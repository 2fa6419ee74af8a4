/*
 * Connects the text code with the card data and loads the packaged tables at the start.
 */
#include "data/wiring.h"

#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/CardDescription.h"
#include "data/Conf.h"
#include "data/DataPool.h"
#include "data/LeagueData.h"
#include "data/Packaged.h"
#include "text/ParseTools.h"

void WireData() {
  // Name and ownership are looked up at each question, so later changes to the player's cards are
  // seen.
  ParseTools::cards = {
      .isDefined = ArtCollection::CheckCardId,
      .name = [](int id) { return CardDataCollection::GetCard(id, 0, 1, 0, 0).name; },
      .isOwned = [](int id) { return DataPool::MyCards.GetCard(id) != nullptr; },
  };
}

void LoadPackagedData() {
  Conf::LoadAppData();
  // When a table isn't there, its reader gets empty text.
  CardDescription::InitTags(Packaged::text("card_tags").value_or(""));
  LeagueData::InitProps(Packaged::text("leagues").value_or(""));
  ArtCollection::Load();
}
