// A clan's tasks, and the chest that their diamonds fill in a season.

#include <algorithm>

#include "practice/Calendar.h"
#include "practice/clan/Clan.h"
#include "practice/company/Company.h"
#include "practice/reward/Grant.h"
#include "practice/shop/LatePrizes.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {
namespace {

// Runs the tasks that clan members share and the chests that follow from them. A member takes a
// task, a second may join as helper, and their deeds reach Work, which closes the task once the
// goal is met and adds its diamonds to the clan. Each worker then collects a share of the money,
// or PayLate sets it aside for them. RenewTasks starts finished or expired tasks afresh and, when
// the season number changes, turns the diamonds into a chest level for the members. Those levels
// wait in Membership until OpenWaitingChest takes them one at a time.
constexpr int kDiamondsPerLevel = 100;
constexpr const char* kChestChoice = "clanChest";
// Used twice: as the time to finish a task once it is taken, and as the time after its end during
// which a finished task still waits for its workers to collect.
constexpr std::int64_t kTaskTime = 36 * 3600;
constexpr std::int64_t kSingleRewardTime = 30 * 3600;  // the last of those hours; the client counts on it

// Keys are the "deed" names in the task rules. CountForTask looks them up with at(), which throws
// for a missing name, so a new deed in the data needs an entry here first.
const std::map<std::string, Deed::Kind, std::less<>> kDeeds{
    {"WonFight", Deed::WonFight},       {"BeatBoss", Deed::BeatBoss},     {"SpentEnergy", Deed::SpentEnergy},
    {"SpentSilver", Deed::SpentSilver}, {"RaisedCard", Deed::RaisedCard}, {"Fought", Deed::Fought}};

JSONObject RuleOf(const JSONObject& data, const ClanTask& task) {
  return data.GetObject("tasks").GetObject(std::to_string(task.taskId));
}

int CountOf(const ClanTask& task) { return task.user.count + task.helper.count; }

// An empty hand has player 0, so asking for player 0 would find an empty hand; pass only real ids.
const ClanTask::Hand* HandOf(const ClanTask& task, Id player) {
  return task.user.player == player ? &task.user : task.helper.player == player ? &task.helper : nullptr;
}

ClanTask::Hand* HandOf(ClanTask& task, Id player) {
  return const_cast<ClanTask::Hand*>(HandOf(std::as_const(task), player));
}

// A task that already has a user can still be taken, by a helper. Since the search for other
// unfinished tasks includes this one, the user can't become their own helper. A finished task that
// still owes its reward doesn't block a new one.
bool CanTake(const Player& player, const Clan& clan, const ClanTask& task) {
  return !task.isDone && task.helper.player == 0 && task.startsAt <= player.game->Time() && !IsOnProbation(player) &&
         std::ranges::none_of(clan.tasks, [&](const ClanTask& any) { return !any.isDone && HandOf(any, player.id); });
}

// A helper can't refuse; only the one in the user hand can, and only until the task is done.
bool CanRefuse(const Player& player, const ClanTask& task) { return !task.isDone && task.user.player == player.id; }

bool CanReward(const Player& player, const ClanTask& task) {
  const ClanTask::Hand* hand = HandOf(task, player.id);
  return task.isDone && hand && !hand->isPaid;
}

// Levels count from 1, so level 1 is the first chest in the list. Level 0 would step back before
// the beginning: callers must rule it out.
JSONObject ChestOfLevel(Game& game, int level) {
  return JSONObject(*std::next(game.Data("clans").GetArray("chests").begin(), level - 1));
}

/// As far as the clan's own level lets it rise.
int TopChestLevel(Game& game, const Clan& clan) {
  // The number of chests within reach serves as the level, which holds only while the list is
  // sorted by rising "levelNeed".
  int level = 0;
  for (const JSONValue& chest : game.Data("clans").GetArray("chests"))
    if (JSONObject(chest).GetInt("levelNeed") <= clan.level) ++level;
  return level;
}

// With 250 diamonds the level is 2, but a clan whose own level allows just the first chest stays
// at 1.
int ChestLevelOf(Game& game, const Clan& clan) {
  return std::min(clan.diamonds / kDiamondsPerLevel, TopChestLevel(game, clan));
}

// The cap lies one level's worth above the top chest: with 3 chests in reach the clan can hold 400
// diamonds, though 300 already give level 3. A negative amount takes diamonds away, down to 0.
void AddDiamonds(Game& game, Clan& clan, int diamonds) {
  clan.diamonds = std::clamp(clan.diamonds + diamonds, 0, (TopChestLevel(game, clan) + 1) * kDiamondsPerLevel);
}

JSONObject TaskAnswer(const Call& call, const Clan& clan, const ClanTask& task) {
  const Player& viewer = call.player;
  JSONObject rule = RuleOf(call.Data("clans"), task), told;
  int goal = rule.GetInt("finish");
  bool isResting = task.startsAt > call.game.Time();
  told.Add("taskId", task.taskId).Add("name", rule.Get("name")).Add("finish", goal).Add("count", CountOf(task));
  // "time" has two meanings: the end of the rest while "coolDown" is true, otherwise the end of
  // the task.
  told.Add("coolDown", isResting).Add("time", isResting ? task.startsAt : task.endsAt);
  told.Add("canTake", CanTake(viewer, clan, task)).Add("canRefuse", CanRefuse(viewer, task));
  told.Add("canReward", CanReward(viewer, task));
  // Contributions are whole percentages of the goal, rounded down: 1 of 3 is told as 33. An empty
  // hand is left out.
  for (auto [key, hand] : {std::pair<std::string, ClanTask::Hand>("user", task.user), {"helper", task.helper}})
    if (hand.player != 0)
      told.Add(key, MemberAnswer(call.game.Players().at(hand.player)))
          .Add(key + "Contribution", 100 * hand.count / goal);
  // Both possible rewards are told, "reward1" for the normal one and "reward2" for the doubled
  // one, because which applies is settled only when the task is finished.
  for (int times : {1, 2}) {
    JSONObject reward =
        JSONObject().Add("gold", times * rule.GetInt("gold")).Add("silver", times * rule.GetInt("silver"));
    told.Add("reward" + std::to_string(times),
             reward.Add("diamondReward", std::to_string(times * rule.GetInt("diamonds"))));
  }
  return told;
}

/// Does something with one task of the player's clan; `act` says whether it was allowed.
void WithTask(Call& call, const char* field, auto act) {
  Clan* clan = OwnClanAfterProbation(call);
  if (!clan) return;
  auto task = std::ranges::find(clan->tasks, call.question.Number(field), &ClanTask::taskId);
  // The test for end() has to come first, as act gets a reference to the task. The clan is told
  // after act, so the answer already shows the change.
  if (task == clan->tasks.end() || !act(*clan, *task)) return call.Refuse(Error::BadRequest);
  TellClan(call, *clan);
}

void TakeTask(Call& call) {
  WithTask(call, "taskId", [&](Clan& clan, ClanTask& task) {
    // Not being able to take it is no error in itself: the request is refused only if the task
    // still has no user afterwards, as when it is resting.
    if (CanTake(call.player, clan, task)) Assign(call.game, task, call.player.id);
    return task.user.player != 0;  // who comes too late sees who has it
  });
}

void RefuseTask(Call& call) {
  WithTask(call, "taskId", [&](Clan&, ClanTask& task) {
    if (!CanRefuse(call.player, task)) return false;
    Release(task, call.player.id);
    return true;
  });
}

/// Each of the two gets their share of the money.
JSONObject PayForTask(Player& player, ClanTask& task) {
  // The caller must have checked CanReward; for a player without a hand in the task this would
  // dereference null.
  ClanTask::Hand& hand = *HandOf(task, player.id);
  hand.isPaid = true;
  JSONObject rule = RuleOf(player.game->Data("clans"), task);
  auto share = [&](const char* key) {
    // Worked out in 64 bits so that the product doesn't overflow. With 50 gold doubled to 100, a
    // hand that did 3 of 10 gets 30. Shares are rounded down, yet a helper who counted nothing
    // still gets 1.
    std::int64_t all = std::int64_t{rule.GetInt(key)} * (task.paysDouble ? 2 : 1);
    return static_cast<int>(std::max<std::int64_t>(1, all * hand.count / rule.GetInt("finish")));
  };
  JSONObject reward = Grant(player, {.gold = share("gold"), .silver = share("silver")});
  Announce(player, {Deed::FinishedClanTask});
  // Only reported to the player: the clan received these diamonds when Work finished the task.
  return reward.Add("diamond", share("diamonds"));
}

/// For who doesn't take it: they are told of it in the shop.
void PayLate(Player& player, ClanTask& task) {
  // Calling this again does no harm, since PayForTask marks the hand as paid and CanReward then
  // fails.
  if (CanReward(player, task)) ShowLater(player, kChestChoice, PayForTask(player, task));
}

void TakeTaskReward(Call& call) {
  WithTask(call, "taskId", [&](Clan& clan, ClanTask& task) {
    if (!CanReward(call.player, task)) return false;
    call.answer.Add("reward", PayForTask(call.player, task));
    // Has to be the last step: renewing may reset this task, or add to the list and leave the
    // reference to it dangling.
    RenewTasks(call.game, clan);
    return true;
  });
}

void PushTask(Call& call) {
  WithTask(call, call.question.Has("typeId") ? "typeId" : "taskId", [&](Clan& clan, ClanTask& task) {
    ClanTask::Hand* hand = HandOf(task, call.player.id);
    if (task.isDone || task.user.player == 0) return false;
    // Progress goes to the player's own hand if they have one in this task, otherwise to the
    // user's. Work cuts off whatever exceeds the goal.
    Work(call.game, clan, task, hand ? *hand : task.user, call.question.Number("count", 0, 1'000'000));
    return true;
  });
}

void GiveDiamonds(Call& call) {
  Clan* clan = OwnClan(call);
  if (!clan) return;
  AddDiamonds(call.game, *clan, call.question.Number("diamond", -10'000, 10'000));
  TellClan(call, *clan);
}

/// The choice of a chest that is open already; the game may have ended before the pick.
JSONObject UntakenUpgrade(const Player& player) {
  JSONObject offer = OpenChoices(player, kChestChoice);
  return offer.ContainsKey("cardsUp") ? offer : JSONObject::None();
}

/// 0 when none waits for the player.
int WaitingChest(const Player& player) {
  // An opened chest whose upgrade is still unpicked goes before the next closed one; its level is
  // remembered in openedChest, as chestLevel has moved on by then.
  return UntakenUpgrade(player) ? player.State<ClanLife>().openedChest : player.State<Membership>().chestLevel;
}

/// Experience for some cards, the chosen one among them; the higher chests also upgrade one.
JSONObject OpenWaitingChest(Player& player, int chosenCard = 0) {
  Membership& own = player.State<Membership>();
  // Takes the current level and moves the oldest queued one up. With chestLevel 2 and laterChests
  // 3, 1 it opens 2 and leaves 3 with 1 behind it. chestLevel must be above 0 on entry.
  const int level = std::exchange(own.chestLevel, own.laterChests.empty() ? 0 : own.laterChests.front());
  if (!own.laterChests.empty()) own.laterChests.erase(own.laterChests.begin());
  player.State<ClanLife>().openedChest = level;
  JSONObject chest = ChestOfLevel(*player.game, level);
  std::vector<int> cards;
  for (const Card& card : player.cards) cards.push_back(card.cardId);
  std::ranges::shuffle(cards, player.game->chance);
  // Moving the chosen card to the front puts it among the first countCards. If the id is 0 or not
  // one of the player's cards, the draw stays random.
  if (auto chosen = std::ranges::find(cards, chosenCard); chosen != cards.end()) std::iter_swap(cards.begin(), chosen);

  Reward reward;
  for (int i = 0; i < chest.GetInt("countCards") && i < std::ssize(cards); ++i)
    reward.cardExperience[cards[i]] = chest.GetInt("exp");
  if (chest.ContainsKey("countLevelUp")) {
    // Comes after the experience was dealt out, because it removes cards from the same list. The
    // chosen card stays first if it can be upgraded.
    std::erase_if(cards, [&](int id) { return !CanUpgrade(player, *player.FindCard(id), Upgrade::Level, true); });
    // Only ever shortens the list; a count of 0 offers all the cards that are left.
    if (int offered = chest.GetInt("countLevelUp"); offered > 0 && offered < std::ssize(cards)) cards.resize(offered);
    if (!cards.empty())
      reward.choices = {{.source = kChestChoice, .upgrades = {static_cast<int>(Upgrade::Level)}, .among = cards}};
  }
  return Grant(player, reward);
}

void OpenClanChest(Call& call) {
  Clan* clan = OwnClan(call);
  if (!clan) return;
  JSONObject reward = UntakenUpgrade(call.player);
  if (!reward && std::as_const(call.player).State<Membership>().chestLevel == 0) return call.Refuse(Error::BadRequest);
  // While an upgrade is unpicked, asking again returns that same choice and opens nothing, so the
  // next chest has to wait until the pick is made.
  call.answer.Add("reward", reward ? reward : OpenWaitingChest(call.player, call.question.Number("cardId")));
  TellClan(call, *clan);
}

void CountForTask(Player& player, const Deed& deed) {
  if (!ClanOf(std::as_const(player))) return;
  Clan& clan = *ClanOf(player);
  for (ClanTask& task : clan.tasks) {
    ClanTask::Hand* hand = HandOf(task, player.id);
    if (hand && !task.isDone && kDeeds.at(RuleOf(player.game->Data("clans"), task).GetString("deed")) == deed.kind)
      Work(*player.game, clan, task, *hand, deed.count);
  }
}

void RenewOwnTasks(Player& player) {
  if (ClanOf(std::as_const(player))) RenewTasks(*player.game, *ClanOf(player));
}

void TellTasks(Player& player, JSONObject& badges) {
  const Clan* clan = ClanOf(std::as_const(player));
  if (!clan) return;
  bool isOwed = std::ranges::any_of(clan->tasks, [&](const ClanTask& task) { return CanReward(player, task); });
  // The "clan" badge also lights up for a waiting chest, "clanTask" only for an unpaid task.
  badges.Add("clanTask", isOwed).Add("clan", isOwed || WaitingChest(player) > 0);
}

const Area tasks{{
                     {"/api/clan/takeTask", TakeTask},
                     {"/api/clan/refuseTask", RefuseTask},
                     {"/api/clan/getTaskReward", TakeTaskReward},
                     {"/api/clan/getChestReward", OpenClanChest},
                     {"/api/admin/clanTaskAdd", PushTask, Who::Tester},
                     {"/api/admin/clanAddDiamonds", GiveDiamonds, Who::Tester},
                     {"/api/moder/addDiamond", GiveDiamonds, Who::Moderator, Right::GiveResources},
                     {"/api/moder/clanTaskAdd", PushTask, Who::Moderator, Right::GiveResources},
                 },
                 {.asTimePassesFor = RenewOwnTasks, .onDeed = CountForTask, .toBadges = TellTasks}};

}  // namespace

int GoalOf(Game& game, const ClanTask& task) { return RuleOf(game.Data("clans"), task).GetInt("finish"); }

// The first member starts the clock; a helper joins without extending it. Any helper already there
// would be replaced, so check CanTake first.
void Assign(Game& game, ClanTask& task, Id member) {
  task.workedAt = game.Time();
  if (task.user.player != 0) {
    task.helper = {.player = member};
    return;
  }
  task.user = {.player = member};
  task.endsAt = game.Time() + kTaskTime;
}

// The hand must be one of this task's own two, since the total is read back from the task.
void Work(Game& game, Clan& clan, ClanTask& task, ClanTask::Hand& hand, int count) {
  int goal = GoalOf(game, task);
  // Keeps the total from passing the goal: at 8 of 10, a count of 5 adds just 2.
  hand.count += std::min(count, goal - CountOf(task));
  if (CountOf(task) < goal) return;
  task.isDone = true;
  // Double pay needs more than 30 of the 36 hours left: finishing after 5 hours pays double, after
  // exactly 6 it no longer does.
  task.paysDouble = task.endsAt - game.Time() > kSingleRewardTime;
  int diamonds = RuleOf(game.Data("clans"), task).GetInt("diamonds") * (task.paysDouble ? 2 : 1);
  AddDiamonds(game, clan, diamonds);
  for (ClanTask::Hand* worker : {&task.user, &task.helper}) {
    Player* member = game.PlayerById(worker->player);
    // A hand without a player counts as paid at once, otherwise a task done alone would never be
    // over in RenewTasks. So does that of a member in a company, who therefore can't collect.
    worker->isPaid = !member || IsInCompany(*member);
    if (!member) continue;
    ShareOf(*member).diamond += diamonds * worker->count / goal;
    ++ShareOf(*member).clanTasks;
  }
}

void Release(ClanTask& task, Id member) {
  // In a finished task the leaver gives up the reward, but their count stays. In an open one their
  // count is lost and a helper moves up to user with their own, while the end time stays. Without
  // a helper the task is free again.
  ClanTask::Hand* hand = HandOf(task, member);
  if (!hand) return;
  if (task.isDone) hand->isPaid = true;
  else if (hand == &task.user) task.user = std::exchange(task.helper, {});
  else task.helper = {};
}

void PayOff(Clan& clan, Player& member) {
  if (IsInCompany(member)) return;
  for (ClanTask& task : clan.tasks) PayLate(member, task);
  // The choice from the opened chest is set aside before the loop opens others under the same
  // source. The loop ends because each opening uses up one level.
  if (UntakenUpgrade(member)) ShowLater(member, kChestChoice);
  while (member.State<Membership>().chestLevel > 0) ShowLater(member, kChestChoice, OpenWaitingChest(member));
}

void RenewTasks(Game& game, Clan& clan) {
  if (std::int64_t season = OccasionOf(game, "clanTasks").number; season != clan.season) {
    // Must be read before the diamonds are set to 0 below. It is the same level for the whole
    // clan, whatever each member contributed.
    const int level = ChestLevelOf(game, clan);
    for (Id id : clan.members) {
      Player& member = *game.PlayerById(id);
      if (level == 0 || IsInCompany(member) || IsOnProbation(member)) continue;
      Membership& own = member.State<Membership>();
      // An unopened chest from an earlier season is kept, and new ones queue behind it.
      if (own.chestLevel == 0) own.chestLevel = level;
      else own.laterChests.push_back(level);
    }
    clan.season = season;
    clan.diamonds = 0;
  }
  // Ids follow the position in the list, so the data must number its tasks from 1 without gaps.
  for (int count = game.Data("clans").GetObject("tasks").Length(); std::ssize(clan.tasks) < count;)
    clan.tasks.push_back({.taskId = static_cast<int>(clan.tasks.size()) + 1});
  for (ClanTask& task : clan.tasks) {
    if (task.isDone && task.endsAt + kTaskTime <= game.Time())  // nobody who stays away keeps it from the others
      for (Id id : {task.user.player, task.helper.player})
        if (Player* worker = game.PlayerById(id)) PayLate(*worker, task);
    // A done task is over when both hands are paid, which PayLate may have just seen to. An
    // unfinished one is over when its time runs out, and its progress is dropped without pay. An
    // untaken task doesn't expire.
    bool isOver =
        task.isDone ? task.user.isPaid && task.helper.isPaid : task.user.player != 0 && task.endsAt <= game.Time();
    if (isOver) task = {.taskId = task.taskId, .startsAt = game.Time() + 60 * ClanRule(game, "taskRestMinutes")};
  }
}

void AddTasksAndChest(const Call& call, const Clan& clan, JSONObject& answer) {
  answer.Add("chestLevel", ChestLevelOf(call.game, clan)).Add("diamond", clan.diamonds);
  const Membership& own = std::as_const(call.player).State<Membership>();
  // Viewers from outside the clan get only the chest level and the diamonds.
  if (own.clanId != clan.id) return;
  JSONArray told, chests;
  for (const ClanTask& task : clan.tasks) told.Add(TaskAnswer(call, clan, task));
  for (const JSONValue& value : call.game.Data("clans").GetArray("chests")) {
    JSONObject chest(value);
    // The level is the position counted from 1, the same numbering that ChestOfLevel uses.
    chests.Add(chest.Add("level", chests.Length() + 1).Add("countCards", std::to_string(chest.GetInt("countCards"))));
  }
  answer.Add("tasks", told).Add("chestRewards", chests).Add("finishTaskSeason", OccasionOf(call.game, "clanTasks").end);
  if (int level = WaitingChest(call.player)) answer.Add("chestReward", JSONObject().Add("chestLevel", level));
}

}  // namespace practice
