/*
 * Sets out pictures and films of the reward screen as exhibits, built from a starting player and
 * the steps that lead to the view. Staged and FromChest fill the screen's queue of actions by
 * hand, while Casket, Buy and the task and championship steps earn a reward from the practice
 * server, and TapOnTo presses through it until a given view shows. Staged scripts share panel_data
 * and Player::league with the screen, so they run after the fresh data is set and before
 * StartReward. The room is built from the constants above it, so those must stay ahead of it.
 */
#include "data/Player.h"
#include "engine/system/Window.h"
#include "gallery/Ways.h"
#include "practice/Deed.h"
#include "practice/Game.h"
#include "practice/competitions/Championship.h"
#include "practice/fight/Fights.h"
#include "practice/promo/Offers.h"
#include "practice/reward/Grant.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "reward/steps/Steps.h"
#include "reward/widgets/UIDeck.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

using Script = std::function<void(UIReward_v03&)>;

// Starts from the player's own copy of the card; one that isn't in the collection counts as new,
// at level 1 with no experience, evolution or quality. The sum in exp_after doesn't touch the
// level: a card with 50 that gains 30 ends at 80 on the same level. Whoever wants a level-up must
// set newLevel too.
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

// The cards keep the order of the ids, and a gain of 40 goes to each, owned or new.
RewardCards Offered(std::initializer_list<int> ids) {
  RewardCards cards;
  for (int id : ids) cards.push_back(Won(id, 40));
  return cards;
}

// Fills six kinds of resource with one entry for each, so a row made from it has something of all
// six. The result is a new value on each call, which a caller may change freely.
RewardResources Plenty() {
  RewardResources all{.gold = 60, .silver = 5200, .keys = 2};
  all.items.emplace_back(JSONObject::Parse(R"({"itemId": 3, "count": 2})"));
  all.particles.emplace_back(JSONObject::Parse(R"({"cardId": 5, "count": 3})"));
  all.gems.emplace_back(2, 0, 4, false);
  return all;
}

/// Plays these steps alone; the screen stays open after them.
Step Staged(Script script) {
  // The script is copied into the step, because the step runs long after Staged has returned.
  return Hurried([script] {
    UIReward_v03& screen = *PanelOf<UIReward_v03>();
    // Fresh data goes in before the script, since some scripts write through panel_data and would
    // otherwise have nothing new of their own to fill.
    screen.Set(std::make_shared<RewardData>());
    script(screen);
    // Queued behind the script's own actions, so that the queue still has something to do while
    // the picture is taken.
    screen.Add<RA_Wait>(120.f, false);
    // No server answer leads here, so the state is set by hand, before the queue is started.
    StateMachine::SetState(GameState::RewardTemp);
    screen.StartReward();
  });
}

/// The same out of a chest that has landed.
Step FromChest(Script script, int count = 1) {
  // Puts the chest's actions ahead of the script's in the same queue: type and counter first, so
  // the chest lands with both already chosen, then a short rest before the first thing comes out.
  return Staged([=](UIReward_v03& screen) {
    screen.Add<RA_SetChestType>(Chest(Chest::SHOP, 3));
    screen.Add<RA_SetChestCounter>(count);
    screen.Add<RA_JumpingChest>(screen.chest, 0.f, true);
    screen.Add<RA_Wait>(0.5f, false);
    script(screen);
  });
}

// Presses the screen's own tap area once. The films use it with waits timed by hand, where TapOnTo
// would press at moments of its own.
const Step kTap = Hurried("UIReward_v03/tap");

constexpr const char *kShop = "CommonPanelFooter_v05/sectors0", *kQuests = "UIMainMenu/quest_btn";

/// Taps through a reward until this is on the stage, and looks at it. A patient player lets the films play.
template <class View>
Step TapOnTo(Ref<View> RewardStage::* view, double look = 3, bool isPatient = false) {
  // Waits for the reward to begin, then alternates between looking for the view and pressing.
  // There are at most 30 rounds of 0.7 each, so the search ends after about 21 even if the view
  // never comes.
  return Hurried([=](HeadlessGame& game) {
    // The screen is looked up anew at each call, as it may not be shown yet. The view counts only
    // once a sprite below it is active in the scene, so a widget that exists but draws nothing
    // doesn't end the search.
    auto isThere = [view] {
      Ref<UIReward_v03> screen = ShownPanelOf<UIReward_v03>();
      Ref<Sprite> picture = screen ? ((*screen).*view)->object().template GetBelow<Sprite>(false) : nullptr;
      return picture && picture->object().IsActiveInScene();
    };
    game.RunUntilState(GameState::RewardTemp);
    // The look comes before the press, so no tap is spent when the view is already there; one tap
    // too many could carry the reward past it.
    for (int looks = 0; looks < 30 && !game.HappensWithin(0.7, isThere); ++looks) {
      auto screen = ShownPanelOf<UIReward_v03>();
      // Null when no screen is shown or no action is current; a patient player then doesn't press.
      const RewardAnimationState* step = screen ? screen->animationQueue->Current() : nullptr;
      // An impatient player presses in each round, which cuts films short. A patient one presses
      // only when the current action asks for it, as the safe needs. The middle of the window will
      // do, so no widget has to be named.
      if (!isPatient || (step && step->WaitsForATap())) game.PressAt(Window::PixelSize() * 0.5f).Release();
    }
    // The loop may also have ended by running out of rounds, so the view is asked for once more
    // before the time to look at it begins.
    game.RunUntil(isThere, 1);
    game.Run(look);
  });
}

/// The player buys a casket, and this is in it; `words` is what else the server says of it.
Steps Casket(practice::Reward prize, const char* words = "{}") {
  // The words are kept as a bare pointer, so they must outlive the step; the callers pass
  // literals.
  auto fill = [=](HeadlessGame& game) {
    // Grant gives the prize to the practice player and returns the telling of it, so what the
    // screen says and what the player owns agree.
    JSONObject told = practice::Grant(game.Me(), prize);
    // Adds what the prize alone doesn't say. The gem of shards passes an empty prize and a gems
    // entry here, with a count of 10 and a haveCount of 7.
    for (const JSONMember& word : JSONObject::Parse(words)) told.Add(word);
    JSONArray drawn = JSONArray().Add(told);
    // The answer is the shop's usual one with the drawn reward added. It is asked for after the
    // grant and must be laid ready before the purchase button is pressed.
    game.server.Next("/api/shop/gacha", game.Other("hero").Ask("/api/shop").Add("gachaRewards", drawn).ToString());
  };
  // The purchase comes last, once the section is in view and the answer is prepared.
  return {kShop, ScrollTo("gacha_section/info"), Hurried(fill), Hurried("gacha_section/buttonSprite_X1")};
}

// Leaves a single regular offer and no special one, so that offer1 can only be the one wanted. The
// result of DealOffer is dereferenced at once, so the type must be one that can be dealt to this
// player.
Steps Buy(practice::OfferType type) {
  auto deal = [type](HeadlessGame& game) {
    auto& offers = game.Me().State<practice::PlayerOffers>();
    offers.regular = {*practice::DealOffer(game.Me(), type, 1)};
    offers.special.reset();
  };
  // The deal is made before the shop opens, and the prices are waited for in between.
  return {Hurried(deal), Hurried(WaitForPrices), kShop, Hurried("offer1/promoCard/button")};
}

// Changes only the special offer, which is bought from a section of its own, so the regular ones
// may stay.
Steps Buy(practice::SpecialOfferType type) {
  auto deal = [type](HeadlessGame& game) {
    game.Me().State<practice::PlayerOffers>().special = practice::DealSpecialOffer(game.Me(), type, 1);
  };
  return {Hurried(deal), Hurried(WaitForPrices), kShop, Hurried("promo_spec_section/button_buy")};
}

/// A pick that the server hasn't answered yet.
Step OnItsWay(const char* pick) {
  // The answer is held back for 3 and the game runs on for 1, so the step ends with the request
  // still open. The delay must stay longer than the run and whatever time the picture takes.
  return Hurried([pick](HeadlessGame& game) {
    game.server.delay = 3;
    game.Tap(pick).Run(1);
  });
}

/// The veteran has finished all tasks, and has taken the rewards of these too.
Step DoneAndTaken(const char* path, std::vector<int> tasks) {
  // Does the deeds first, since a task's reward can be asked for only when the task is finished.
  // The listed tasks are then emptied, which leaves the others for the exhibit to press; an empty
  // list leaves them all.
  return [=](HeadlessGame& game) {
    using practice::Deed;
    // Twenty of each deed at one stroke, instead of playing the fights and raids.
    for (Deed::Kind deed : {Deed::WonFight, Deed::BeatBoss, Deed::SpentEnergy, Deed::FinishedRaid})
      practice::Announce(game.Me(), {deed, practice::Terms::Arena, 20});
    for (int task : tasks) game.Other("hero").Ask(path, {{"typeId", std::to_string(task)}});
  };
}

/// Their prize has no card to raise before the gems.
void WinAmongTheJuniors(HeadlessGame& game) {
  // Records a day with as many wins as WinsOfDay gives for this group, last seen at the present
  // time of the practice world. No fight has to be played for the championship's rewards.
  constexpr auto kJuniors = practice::Contender::Juniors;
  practice::Game& world = game.Practice();
  practice::RecordDay(game.Me(),
                      {.type = kJuniors, .wins = practice::WinsOfDay(world, kJuniors), .lastSeen = world.Time()});
}

// Remembers the level at the start and grants experience in lots of 100 until it differs, so at
// least one lot is given. The player needs a level left to gain, or the loop has no end.
void GainALevel(HeadlessGame& game) {
  for (int level = game.Me().level; game.Me().level == level;) practice::Grant(game.Me(), {.experience = 100});
  ComeBack(game);
}

// Takes the reward of task 70 out of the way and presses the button in the sixth row. The trophy,
// the spell and the safe are views along this one reward, so their exhibits share it.
const Steps kChapterEnd{DoneAndTaken("/api/task/getQuestReward", {70}), kQuests, Hurried("UIQuests/task6/button")};
// Needs a player with a clan, which is why its exhibits start from the clan leader.
const Steps kFreeUpgrade{"CommonPanelFooter_v05/sectors4", Hurried("clanChest"),
                         TapOnTo(&RewardStage::choose_card_controller, 2)};
// Built from kFreeUpgrade when the program starts, so it must stay below it.
const Steps kUpgradeChoice = kFreeUpgrade + Steps{"choose_card_controller/choice1/btn_choose"};

// For a staged view that needs no tap: 3 is long enough for the chest to land and its first thing
// to come out.
Exhibit Still(const std::string& name, Step staged) { return Exhibit("reward-" + name, "veteran", {staged, Wait(3)}); }

// Three things in three actions; the film passes 3 as the chest's count, and the two numbers
// should change together.
void ChestWithThreeThings(UIReward_v03& screen) {
  screen.Add<RA_ResourceFromChest>(RewardResources{.silver = 900, .keys = 2});
  screen.Add<RA_CardExp>(Won(2, 30));
  screen.Add<RA_CardExp>(Won(13, 0));
}

// With a gain of 0 the experience before and after is the same; only the mark for particles sets
// this card apart from one won whole.
void CardOfShards(UIReward_v03& screen) {
  CardPtr card = Won(17, 0);
  card->from_particles = true;
  screen.Add<RA_CardFromParticles>(card);
}

void GemOfShards(UIReward_v03& screen) { screen.Add<RA_GemFromShards>(GemData(3, 0, 10, false)); }

// Shows a move between two places: Player::league holds league 12 with 3 of 4 stars, the reward
// data league 11 with 1 of 4. Both must be filled before the splash is played.
void Promotion(UIReward_v03& screen) {
  Player::league = {.id = 12, .stars = 3, .stars_max = 4};
  // Assigns into the object that Staged has just set, not to the pointer. Fields that aren't named
  // go back to their defaults.
  RewardData& data = *UIReward_v03::panel_data;
  data = {.silver = 1400, .league_id = 11, .pvp_stars = 1, .pvp_stars_max = 4};
  screen.Add<RA_SplashPvP>(true);
  // The resources are read from the data here, so this has to follow the assignment; the 1400
  // silver would be missing otherwise.
  screen.Add<RA_ResourcesUnderSplash>(data.GetResources());
}

// The move from league 1 to league 0, which comes with a rating of 500. No resources are queued
// under this splash.
void NewLegend(UIReward_v03& screen) {
  Player::league = {.id = 1, .stars = 5, .stars_max = 5};
  *UIReward_v03::panel_data = {.league_id = 0, .pvp_rating = 500, .pvp_stars = 1};
  screen.Add<RA_SplashPvP>(true);
}

/// What no sequence shows yet.
void SpareWidgets(UIReward_v03& screen) {
  screen.Add<RA_BlackBack>();
  screen.Add<RA_BottomShadow>(-400.f, 400);
  screen.Add<RA_ResourceLimitFooter>();
  screen.Add<RA_SetChestType>(Chest(Chest::JACKPOT, 1));
  screen.Add<RA_ShowChest>();
  // Runs when the queue gets here, after the chest has been set and shown; moving the chest while
  // the script is still filling the queue would be too early.
  screen.Add<RA_Delegate>([&screen] {
    screen.chest->object().position = {150, -330};
    screen.rewards_controller->ShowGoldLimit({-130, 160}, {0.8f, 0.8f});
    screen.rewards_controller->ShowSilverLimit({130, 160}, {0.8f, 0.8f});
    screen.object().AddChild("counters").Add<UIPVPRewardsController>().ShowResources(-1, 300, 15, 0);
    // The deck must have its cards before one can be flipped.
    auto& deck = screen.object().AddChild("deck").Add<UIDeck>();
    deck.object().position = {-170, -300};
    deck.CreateDeck(Offered({1, 2, 3}));
    deck.FlipNext();
  });
}

// The first film starts before the chest does, while the other two let it land for 1.8 and film
// only what follows. The stills keep one moment of the same scripts, and films are made only when
// asked for by name.
const Room room{
    Exhibit("reward-film-chest", "veteran",
            {Film(0.3), FromChest(ChestWithThreeThings, 3), Wait(1.9), kTap, Wait(3.4), kTap, Wait(0.8), kTap, Wait(1)})
        .OnlyByName(),
    Exhibit("reward-film-shards", "veteran", {FromChest(CardOfShards), Wait(1.8), Film(0.45), kTap, Wait(5)})
        .OnlyByName(),
    Exhibit("reward-film-gem", "veteran", {FromChest(GemOfShards), Wait(1.8), Film(0.4), kTap, Wait(4.5)}).OnlyByName(),
    Still("row", FromChest([](UIReward_v03& screen) { screen.Add<RA_ResourceFromChest>(Plenty()); }, 3)),
    Still("long-row", FromChest([](UIReward_v03& screen) {
            // Changes its own copy of Plenty. The bonus goes to particles[0], which is there
            // because Plenty puts one entry in.
            RewardResources more = Plenty();
            more.premium = {2, 72};
            more.particles[0].silverBonus = 250;
            screen.Add<RA_ResourceFromChest>(more);
          })),
    Still("card", FromChest([](UIReward_v03& screen) { screen.Add<RA_CardExp>(Won(2, 30)); }, 2)),
    Exhibit("reward-new-card", "veteran",
            {FromChest([](UIReward_v03& screen) { screen.Add<RA_CardExp>(Won(13, 0)); }), Wait(3), kTap, Wait(1.5)}),
    Exhibit("reward-card-of-shards", "veteran",
            Casket({.shards = {{17, 10}}}) + Steps{TapOnTo(&RewardStage::assemble_card_particle, 1), kTap, Wait(1.6)}),
    Exhibit("reward-gem-of-shards", "veteran",
            Casket({}, R"({"gems": [{"type": 3, "size": 0, "count": 10, "haveCount": 7}]})") +
                Steps{TapOnTo(&RewardStage::assemble_gem_particle, 2), kTap, Wait(4)}),
    Still("card-level", FromChest([](UIReward_v03& screen) {
            // Won leaves the level as it was, so the next one is set by hand to match the large
            // gain.
            CardPtr card = Won(2, 200);
            card->newLevel = card->level + 1;
            screen.Add<RA_CardLevelUp>(card);
          })),
    Exhibit("reward-choose-card", "veteran",
            Buy(practice::kPairChest) + Steps{TapOnTo(&RewardStage::choose_card_controller)}),
    Exhibit("reward-choose-of-many", "veteran",
            Buy(practice::kExperienceBundle) + Steps{TapOnTo(&RewardStage::selectCard_splash)}),
    Exhibit("reward-replace", "veteran",
            Buy(practice::kReplacementChest) +
                Steps{TapOnTo(&RewardStage::replacement_card_controller), "swap1/button_replace", Wait(2)})
        .Allowing("replacement_card_controller/beside"),  // the room behind the cards
    Exhibit("reward-choose-shards", "veteran",
            Buy(practice::kParticleChoiceOffer) + Steps{TapOnTo(&RewardStage::particle_selector)}),
    Exhibit("reward-choose-gem", "veteran",
            {WinAmongTheJuniors, "UIMainMenu/championship", "UIChampionship/rewards",
             TapOnTo(&RewardStage::choose_gem_controller)}),
    Exhibit("reward-card-on-its-way", "veteran",
            Buy(practice::kExperienceBundle) + Steps{TapOnTo(&RewardStage::selectCard_splash),
                                                     OnItsWay("card_selector/list_root/choice2/btn_choose")}),
    Exhibit("reward-gem-on-its-way", "veteran",
            {WinAmongTheJuniors, "UIMainMenu/championship", "UIChampionship/rewards",
             TapOnTo(&RewardStage::choose_gem_controller), Wait(1), OnItsWay("gemChoice2/button")}),
    Exhibit("reward-free-upgrade", "clan-leader", kFreeUpgrade),
    Exhibit("reward-free-upgrade-card", "clan-leader", kUpgradeChoice),
    Exhibit("reward-free-upgrade-chosen", "clan-leader", kUpgradeChoice + Steps{"buttonLevelUp"}),
    Still("goblins", FromChest([](UIReward_v03& screen) {
            screen.Add<RA_ResourceFromChest>(RewardResources{.eventTokens = GoblinTokens(8)});
          })),
    Exhibit("reward-cards-list", "veteran",
            {Staged([](UIReward_v03& screen) {
               // One booster with eight cards, written before StartReward so that the list finds
               // them when its action comes.
               UIReward_v03::panel_data->boosters = {{.cards = Offered({2, 13, 4, 5, 7, 9, 17, 11})}};
               screen.Add<RA_Delegate>([list = screen.cards_list] {
                 // The list opens only if it reports that it has taken the cards in.
                 if (list->SetCardsIntoContainer()) list->Show();
               });
             }),
             Wait(1)}),
    Exhibit("reward-jackpot", "veteran", Casket({.spells = {7}}) + Steps{TapOnTo(&RewardStage::jackpot_splash)}),
    Exhibit("reward-promotion", "veteran", {Staged(Promotion), Wait(5)}),
    Exhibit("reward-new-legend", "veteran", {Staged(NewLegend), Wait(7)}),
    Exhibit("reward-trophy", "veteran", kChapterEnd + Steps{TapOnTo(&RewardStage::quest_trophy)}),
    Exhibit("reward-double-reward", "veteran",
            {DoneAndTaken("/api/task/getReward", {10, 2, 3, 4}), kQuests, "UIQuests/daily",
             Hurried("UIQuests/task6/button"), TapOnTo(&RewardStage::quest_multi)}),
    Exhibit("reward-of-yesterday", "veteran",
            {kQuests, DoneAndTaken("/api/task/getReward", {}), "UIQuests/close",
             [](HeadlessGame& game) { game.PassDays(1); }, Hurried(kQuests), Wait(4)}),
    Exhibit("reward-spell", "veteran", kChapterEnd + Steps{TapOnTo(&RewardStage::spell_info)}),
    Exhibit("reward-safe", "veteran", kChapterEnd + Steps{TapOnTo(&RewardStage::Safe, 3, true)}),
    Exhibit("reward-new-level", "veteran", {Hurried(GainALevel), TapOnTo(&RewardStage::new_level_splash)}),
    Still("new-chapter", Staged([](UIReward_v03& screen) {
            screen.Add<RA_Delegate>([&screen] { screen.chests_unlock_splash->Show({300, 900, 2700}, nullptr); });
          })),
    Still("spare-widgets", Staged(SpareWidgets)),
};

}  // namespace
}  // namespace gallery
