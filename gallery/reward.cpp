#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "gallery/Exhibit.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "reward/steps/Steps.h"
#include "reward/widgets/UIDeck.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

using Script = std::function<void(UIReward_v03&)>;

CardPtr Won(int id, int gain) {
  DataPool::Card own = DataPool::MyCards.GetCard(id);
  auto card = std::make_shared<RewardCard>();
  card->id = id;
  card->is_new = !own;
  card->level = own ? own->level : 1;
  card->exp_before = own ? own->exp : 0;
  card->evolution = own ? own->evolution : 0;
  card->quality = own ? own->quality : 0;
  card->new_exp = gain;
  card->exp_after = card->exp_before + gain;
  return card;
}

RewardCards Offered(std::initializer_list<int> ids) {
  RewardCards cards;
  for (int id : ids) cards.push_back(Won(id, 40));
  return cards;
}

RewardResources Plenty() {
  RewardResources all{.gold = 60, .silver = 5200, .keys = 2};
  all.items.emplace_back(JSONObject::Parse(R"({"itemId": 3, "count": 2})"));
  all.particles.emplace_back(JSONObject::Parse(R"({"cardId": 5, "count": 3})"));
  all.gems.emplace_back(2, 0, 4, false);
  return all;
}

/// Plays these steps alone; the screen stays open after them.
Step Staged(Script script) {
  return Hurried([script] {
    UIReward_v03& screen = *PanelOf<UIReward_v03>();
    screen.Set(std::make_shared<RewardData>());
    script(screen);
    screen.Add<RA_Wait>(120.f, false);
    StateMachine::SetState(GameState::RewardTemp);
    screen.StartReward();
  });
}

/// The same out of a chest that has landed.
Step FromChest(Script script, int count = 1) {
  return Staged([=](UIReward_v03& screen) {
    screen.Add<RA_SetChestType>(Chest(Chest::SHOP, 3));
    screen.Add<RA_SetChestCounter>(count);
    screen.Add<RA_JumpingChest>(screen.chest, 0.f, true);
    screen.Add<RA_Wait>(0.5f, false);
    script(screen);
  });
}

const Step kTap = Hurried("UIReward_v03/tap");

Exhibit Still(const std::string& name, Step staged) { return Exhibit("reward-" + name, "veteran", {staged, Wait(3)}); }

void ChestWithThreeThings(UIReward_v03& screen) {
  screen.Add<RA_ResourceFromChest>(RewardResources{.silver = 900, .keys = 2});
  screen.Add<RA_CardExp>(Won(2, 30));
  screen.Add<RA_CardExp>(Won(13, 0));
}

void CardOfShards(UIReward_v03& screen) {
  CardPtr card = Won(17, 0);
  card->from_particles = true;
  screen.Add<RA_CardFromParticles>(card);
}

void GemOfShards(UIReward_v03& screen) { screen.Add<RA_GemFromShards>(GemData(3, 0, 10, false)); }

void Promotion(UIReward_v03& screen) {
  Player::league = {.id = 12, .stars = 3, .stars_max = 4};
  RewardData& data = *UIReward_v03::panel_data;
  data = {.silver = 1400, .league_id = 11, .pvp_stars = 1, .pvp_stars_max = 4};
  screen.Add<RA_SplashPvP>(true);
  screen.Add<RA_ResourcesUnderSplash>(data.GetResources());
}

void NewLegend(UIReward_v03& screen) {
  Player::league = {.id = 1, .stars = 5, .stars_max = 5};
  *UIReward_v03::panel_data = {.league_id = 0, .pvp_rating = 500, .pvp_stars = 1};
  screen.Add<RA_SplashPvP>(true);
}

void Trophy(UIReward_v03& screen) {
  TrophyData trophy;
  trophy.name = CardDataCollection::GetCard(7, 0, 1, 0, 0).name;
  trophy.card_id = 7;
  trophy.limitSilver = 15000;
  trophy.keysChance = trophy.missionGold = trophy.countSpells = 2;
  trophy.missionSilver = 300;
  screen.Add<RA_SplashQuestTrophy>();
  screen.Add<RA_QuestTrophyInfo>(trophy);
}

void Summary(UIReward_v03& screen) {
  RewardResources goods = Plenty();
  RewardData& data = *UIReward_v03::panel_data;
  data.boosters = {{.cards = Offered({2, 13, 2}),
                    .silver = 900,
                    .gold = 20,
                    .items = goods.items,
                    .particles = goods.particles,
                    .gems = goods.gems}};
  data.boosters[0].spells.emplace_back(CardDataCollection::GetSpellCard(1));
  screen.Add<RA_BackGlow>();
  screen.Add<RA_ScrollableResourceList>(data, 0, screen.new_chest_splash, "", true);
}

/// What no sequence shows yet.
void SpareWidgets(UIReward_v03& screen) {
  screen.Add<RA_BlackBack>();
  screen.Add<RA_BottomShadow>(-400.f, 400);
  screen.Add<RA_ResourceLimitFooter>();
  screen.Add<RA_SetChestType>(Chest(Chest::JACKPOT, 1));
  screen.Add<RA_ShowChest>();
  screen.Add<RA_Delegate>([&screen] {
    screen.chest->object().position = {150, -330};
    screen.rewards_controller->ShowGoldLimit({-130, 160}, {0.8f, 0.8f});
    screen.rewards_controller->ShowSilverLimit({130, 160}, {0.8f, 0.8f});
    screen.object().AddChild("counters").Add<UIPVPRewardsController>().ShowResources(-1, 300, 15, 0);
    auto& deck = screen.object().AddChild("deck").Add<UIDeck>();
    deck.object().position = {-170, -300};
    deck.CreateDeck(Offered({1, 2, 3}));
    deck.FlipNext();
  });
}

const Room room{
    Exhibit("reward-film-chest", "veteran",
            {Film(0.3), FromChest(ChestWithThreeThings, 3), Wait(1.9), kTap, Wait(3.4), kTap, Wait(0.8), kTap, Wait(1)})
        .OnlyByName(),
    Exhibit("reward-film-shards", "veteran", {FromChest(CardOfShards), Wait(1.8), Film(0.45), kTap, Wait(5)})
        .OnlyByName(),
    Exhibit("reward-film-gem", "veteran", {FromChest(GemOfShards), Wait(1.8), Film(0.4), kTap, Wait(4.5)}).OnlyByName(),
    Still("row", FromChest([](UIReward_v03& screen) { screen.Add<RA_ResourceFromChest>(Plenty()); }, 3)),
    Still("long-row", FromChest([](UIReward_v03& screen) {
            RewardResources more = Plenty();
            more.premium = {2, 72};
            more.particles[0].silverBonus = 250;
            screen.Add<RA_ResourceFromChest>(more);
          })),
    Still("card", FromChest([](UIReward_v03& screen) { screen.Add<RA_CardExp>(Won(2, 30)); }, 2)),
    Exhibit("reward-new-card", "veteran",
            {FromChest([](UIReward_v03& screen) { screen.Add<RA_CardExp>(Won(13, 0)); }), Wait(3), kTap, Wait(1.5)}),
    Exhibit("reward-card-of-shards", "veteran", {FromChest(CardOfShards), Wait(2), kTap, Wait(1.6)}),
    Exhibit("reward-gem-of-shards", "veteran", {FromChest(GemOfShards), Wait(2), kTap, Wait(4)}),
    Still("card-level", FromChest([](UIReward_v03& screen) {
            CardPtr card = Won(2, 200);
            card->newLevel = card->level + 1;
            screen.Add<RA_CardLevelUp>(card);
          })),
    Still("card-back", FromChest([](UIReward_v03& screen) { screen.Add<RA_CardBack>(2); })),
    Still("choose-card", FromChest([](UIReward_v03& screen) { screen.Add<RA_ChooseCard>(Offered({3, 13, 8})); })),
    Still("choose-of-many",
          FromChest([](UIReward_v03& screen) { screen.Add<RA_ChooseCard>(Offered({1, 2, 3, 4, 5, 6, 7})); })),
    Exhibit("reward-replace", "veteran",
            {FromChest([](UIReward_v03& screen) {
               screen.Add<RA_Replacements>(std::vector<RewardChoose>{{Offered({1, 2, 3})}, {Offered({4, 5})}});
             }),
             Wait(3), "swap1/button_replace", Wait(2)}),
    Still("choose-shards", FromChest([](UIReward_v03& screen) {
            std::vector<CardParticleData> shards(5);
            for (int id = 0; CardParticleData & offer : shards) offer.cardId = id += 4;
            screen.Add<RA_ChooseParticle>(shards);
          })),
    Still("choose-gem", FromChest([](UIReward_v03& screen) {
            screen.Add<RA_ChooseGem>(std::vector<GemData>{{1, 1, 3, false}, {2, 1, 2, false}, {3, 2, 1, false}},
                                     nullptr);
          })),
    Exhibit("reward-free-upgrade", "clan-leader",
            {"CommonPanelFooter_v05/sectors4", "clanChest", Wait(2), Hurried([](HeadlessGame& game) {
               while (!PanelOf<UIReward_v03>()->choose_card_controller->IsActive()) {
                 PanelOf<UIReward_v03>()->OnChest();
                 game.Run(1);
               }
             }),
             Wait(2)}),
    Still("goblins", FromChest([](UIReward_v03& screen) {
            screen.Add<RA_ResourceFromChest>(RewardResources{.eventTokens = GoblinTokens(8)});
          })),
    Still("summary", Staged(Summary)),
    Exhibit("reward-cards-list", "veteran",
            {Staged([](UIReward_v03& screen) {
               UIReward_v03::panel_data->boosters = {{Offered({2, 13, 4, 5, 7, 9, 17, 11})}};
               screen.Add<RA_Delegate>([list = screen.cards_list] {
                 if (list->SetCardsIntoContainer()) list->Show();
               });
             }),
             Wait(1)}),
    Still("jackpot", FromChest([](UIReward_v03& screen) { screen.Add<RA_JackpotSplash>(true); })),
    Exhibit("reward-promotion", "veteran", {Staged(Promotion), Wait(5)}),
    Exhibit("reward-new-legend", "veteran", {Staged(NewLegend), Wait(7)}),
    Still("trophy", Staged(Trophy)),
    Still("double-reward", Staged([](UIReward_v03& screen) {
            screen.Add<RA_SplashQuestMulti>();
            screen.Add<RA_QuestPremiumMulti>();
          })),
    Still("spell", Staged([](UIReward_v03& screen) {
            screen.Add<RA_SpellSplash>();
            screen.Add<RA_SpellInfo>(DataPool::SpellDataShort(CardDataCollection::GetSpellCard(1)));
          })),
    Still("new-chapter", Staged([](UIReward_v03& screen) {
            screen.Add<RA_Delegate>([&screen] { screen.chests_unlock_splash->Show({300, 900, 2700}, nullptr); });
          })),
    Still("spare-widgets", Staged(SpareWidgets)),
};

}  // namespace
}  // namespace gallery
