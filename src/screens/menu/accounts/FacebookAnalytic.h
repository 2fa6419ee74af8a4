#pragma once

#include "data/Player.h"
#include "screens/menu/accounts/SocialWrapperFB.h"
#include "shell/AnalyticManager.h"

/// Tells the social network of purchases, registrations and new levels. The game doesn't register it at present;
/// `AnalyticManager::AddProvider` switches it on.
class FacebookAnalytic : public IAnalytic {
public:
  void Purchase(Text currency, float amount, Text, Text, Text, Text, Text, Text) override {
    constexpr float kShareAfterStoreFee = 0.7f;
    SocialWrapperFB::TrackSuccessPurchase(amount * kShareAfterStoreFee, currency);
  }
  void SavePlayer(Text name, int, bool first_save) override {
    if (first_save) SocialWrapperFB::TrackPlayerSave(name, Player::id);
  }
  void LevelUp(int level, int, int) override { SocialWrapperFB::TrackNewLevel(level); }
};
