/*
 * Checks what reaches the outside analytics services by reading the calls that StandIn has
 * recorded, counting the events that may be sent only once.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "app/services/InstallAttribution.h"
#include "platform/StandIn.h"
#include "screens/menu/accounts/FacebookAnalytic.h"

TEST(Analytics, TheSocialNetworkHearsOfTheFirstSaveOnlyAndOfPurchasesWithoutTheStoresFee) {
  GameWorld world;
  AnalyticManager::AddProvider(std::make_unique<FacebookAnalytic>());
  AnalyticManager::SavePlayer("First", 0, true);
  AnalyticManager::SavePlayer("Renamed", 0, false);
  // Of the 10 EUR paid 7 are reported, as three tenths are taken off for the store.
  AnalyticManager::Purchase("EUR", 10, "", "", "", "", "", "");
  EXPECT_THAT(StandIn::Asked(), testing::Contains(testing::HasSubstr("fb_mobile_complete_registration")).Times(1));
  EXPECT_THAT(StandIn::Asked(), testing::Contains("facebook purchase 7 EUR"));
}

TEST(Analytics, AFinishedTutorialIsReportedOnce) {
  GameWorld world;
  for (int i = 0; i < 2; ++i) AttributionEvents::TutorialComplete("fight");
  EXPECT_THAT(StandIn::Asked(), testing::Contains(testing::HasSubstr("af_tutorial_completion_fight")).Times(1));
}
