// The New Year: snowflakes open the ice chest and buy toys, and all players hang those on one tree. When it is full by
// the end of the phase "open", everybody who has helped takes a gift, or is sent it when the event ends.

#include <algorithm>
#include <deque>

#include "practice/company/Company.h"
#include "practice/events/Seasons.h"
#include "practice/reward/Grant.h"
#include "practice/shop/LatePrizes.h"

namespace practice {
namespace {

constexpr std::size_t kWinnersKept = 10;
constexpr const char *kGiftChoice = "newYearTree", *kStaffGiftChoice = "newYearTreeOfStaff", *kChestChoice = "iceChest";

const TokenEvent treeToys{"newYear", "toys", TokenEvent::kNoTrack};

struct TreeWinner {
  static constexpr int kGift = -1;

  int id = 0;
  Id userId = 0;
  int prize = kGift;  // or one of the data's "luckyFinds"
  KEPT(id, userId, prize)
};

struct NewYearTree {
  std::int64_t occasion = 0;
  std::map<Id, std::int64_t> hung;  // by player
  std::set<Id> gifted;
  std::deque<TreeWinner> winners;
  int companyFinds = 0;
  KEPT(occasion, hung, gifted, winners, companyFinds)
};

int NewYearRule(Game& game, const char* key) { return game.Data("newYear").GetInt(key); }

JSONObject GrantGift(Player& player, const char* source) {
  return GrantPrizes(player, player.game->Data("newYear").GetArray("gift"), source);
}

std::int64_t ToysOn(const NewYearTree& tree, Game& game, int (*scoreOfCompany)(Game&, const TokenEvent&, int place)) {
  std::int64_t toys = 0;
  for (int place = 0; place < kKeenCompany; ++place) toys += scoreOfCompany(game, snowflakes, place);
  for (const auto& [player, count] : tree.hung) toys += count;
  return std::min<std::int64_t>(toys, INT32_MAX);
}

/// Sends what nobody came for under the last tree.
void RenewTree(Game& game) {
  NewYearTree& tree = game.State<NewYearTree>();
  const std::int64_t occasion = snowflakes.When(game).number;
  if (tree.occasion == occasion) return;
  const NewYearTree last = std::exchange(tree, {.occasion = occasion});
  if (ToysOn(last, game, CompanyScoreAtTheEnd) >= NewYearRule(game, "maxToys"))
    for (const auto& [id, count] : last.hung)
      if (Player& player = *game.PlayerById(id); !last.gifted.contains(id))
        ShowLater(player, kGiftChoice, GrantGift(player, kGiftChoice));
  for (const auto& [id, player] : game.Players())
    for (const char* source : {kGiftChoice, kChestChoice})
      if (OpenChoices(player, source)) ShowLater(*game.PlayerById(id), source);
}

NewYearTree& TreeOf(Game& game) {
  RenewTree(game);
  return game.State<NewYearTree>();
}

std::int64_t ToysOnTree(Game& game) { return ToysOn(TreeOf(game), game, CompanyScore); }

std::int64_t EndOfDecorating(Game& game) {
  const JSONObject first(game.Data("calendar").GetObject("newYear").GetArray("phases").First());
  return snowflakes.When(game).start + first.GetInt("minutes") * 60;
}

bool HasEarnedGift(const Player& player) {
  Game& game = *player.game;
  return snowflakes.When(game).phase == "gifts" && ToysOnTree(game) >= NewYearRule(game, "maxToys") &&
         TreeOf(game).hung.contains(player.id);
}

/// A gift whose card is not picked yet is offered again, and so is a chest's: it opens for nothing.
JSONObject NewYearBlock(const Player& player) {
  Game& game = *player.game;
  const bool isTaken = TreeOf(game).gifted.contains(player.id) && !OpenChoices(player, kGiftChoice);
  JSONObject block = SeasonBlock(player, snowflakes);
  block.Add("end", EndOfDecorating(game));
  block.Add("priceChest", OpenChoices(player, kChestChoice).Length() > 0 ? 0 : NewYearRule(game, "priceChest"));
  block.Add("takenPrize", isTaken).Add("canTakePrize", !isTaken && HasEarnedGift(player));
  block.Add("newYearTree", JSONObject().Add("toys", ToysOnTree(game)).Add("maxToys", NewYearRule(game, "maxToys")));
  return block.Add("newYearPacks", snowflakes.Packs(game)).Add("rewardSnowflakes", snowflakes.Milestones(player));
}

// The winners --------------------------------------------------------------------------------------------------------

void AddWinner(NewYearTree& tree, Id player, int prize) {
  tree.winners.push_back({tree.winners.empty() ? 1 : tree.winners.back().id + 1, player, prize});
  if (tree.winners.size() > kWinnersKept) tree.winners.pop_front();
}

/// Every few minutes one of the computer's players is lucky.
void CatchUpWinners(Game& game) {
  const Occasion now = snowflakes.When(game);
  if (!now.isOn) return;
  const std::vector<Id> company = CompanyOf(game);
  const std::int64_t due = 1 + (game.Time() - now.start) / NewYearRule(game, "secondsBetweenFinds");
  for (NewYearTree& tree = TreeOf(game); tree.companyFinds < due; ++tree.companyFinds)
    AddWinner(tree, company[game.chance() % company.size()],
              game.Roll(game.Data("newYear").GetArray("luckyFinds").Length()));
}

void TellWinners(Call& call) {
  CatchUpWinners(call.game);
  const JSONObject words = call.Data("newYear");
  const auto finds = Read<std::vector<std::string>>(words.Get("luckyFinds"));
  JSONArray logs;
  for (const TreeWinner& winner : TreeOf(call.game).winners) {
    const Player& player = call.game.Players().at(winner.userId);
    logs.Add(
        JSONObject()
            .Add("id", winner.id)
            .Add("userId", player.id)
            .Add("avatarId", player.avatarId)
            .Add("name", player.name)
            .Add("msg", winner.prize == TreeWinner::kGift ? words.GetString("tookTheGift") : finds.at(winner.prize)));
  }
  call.answer.Add("newYear", JSONObject().Add("logs", logs));
}

// The tree -----------------------------------------------------------------------------------------------------------

void PutToys(Call& call) {
  const int count = call.player.TokensOf(treeToys.token);
  if (snowflakes.When(call.game).phase != "open" || count < 1) return call.Refuse(Error::BadRequest);
  if (!treeToys.Spend(call, count)) return;
  TreeOf(call.game).hung[call.player.id] += count;
  call.answer.Add("newYear", NewYearBlock(call.player));
}

/// True when the request is a pick, which is then taken or refused.
bool TakesPick(Call& call, const char* source) {
  const int pick = call.question.Number("cardId");
  if (pick != 0 && !Choose(call.player, source, pick)) call.Refuse(Error::BadRequest);
  return pick != 0;
}

void TakeGift(Call& call) {
  if (TakesPick(call, kGiftChoice) || !snowflakes.IsOpenFor(call)) return;
  if (!HasEarnedGift(call.player)) return call.Refuse(Error::BadRequest);
  JSONObject reward = OpenChoices(call.player, kGiftChoice);
  if (TreeOf(call.game).gifted.insert(call.player.id).second) {
    reward = GrantGift(call.player, kGiftChoice);
    CatchUpWinners(call.game);
    AddWinner(TreeOf(call.game), call.player.id, TreeWinner::kGift);
  }
  if (!reward) return call.Refuse(Error::BadRequest);
  call.answer.Add("reward", reward);
  call.answer.Add("newYear", NewYearBlock(call.player).Add("takenPrize", true).Add("canTakePrize", false));
}

void GiveGiftForTests(Call& call) {
  if (TakesPick(call, kStaffGiftChoice)) return;
  call.answer.Add("reward", GrantGift(call.player, kStaffGiftChoice));
  call.answer.Add("newYear", NewYearBlock(call.player));
}

void RankByToys(Call& call) {
  const auto hung = TreeOf(call.game).hung;
  TellSeasonRanking(call, snowflakes, "toys", [&](const Player& player) {
    return hung.contains(player.id) ? static_cast<int>(std::min<std::int64_t>(hung.at(player.id), INT32_MAX)) : 0;
  });
}

// The ice chest ------------------------------------------------------------------------------------------------------

struct ChestFind {
  int chance = 0;          // in a hundred
  std::string rewardType;  // as `GrantPrizes` reads it
  std::string amount;      // ... and the key of its amount; none: so many prizes
  int from = 1, to = 1;
  int most = 1;    // however many chests are opened at once
  int lucky = -1;  // which of the "luckyFinds" others hear of
  KEPT(chance, rewardType, amount, from, to, most, lucky)
};

/// One find for each chest. Equal ones add up; where there can't be more of one, the chest holds another.
std::map<std::size_t, std::int64_t> DrawFinds(Game& game, const std::vector<ChestFind>& finds, int chests) {
  std::map<std::size_t, std::int64_t> drawn;
  while (chests > 0) {
    int chance = game.Roll(100);
    std::size_t index = 0;
    while (index + 1 < finds.size() && chance >= finds[index].chance) chance -= finds[index++].chance;
    const ChestFind& find = finds[index];
    std::int64_t& amount = drawn[index];
    if (amount == find.most) continue;
    amount = std::min<std::int64_t>(amount + find.from + game.Roll(find.to - find.from + 1), find.most);
    --chests;
  }
  return drawn;
}

/// A choice that was left open comes first, and costs nothing again.
void OpenIceChest(Call& call) {
  constexpr int kMostAtOnce = 500;
  const int chests = call.question.Number("count", 1, kMostAtOnce);
  if (!snowflakes.IsOpenFor(call)) return;
  JSONObject reward = OpenChoices(call.player, kChestChoice);
  if (reward.Length() == 0) {
    if (!snowflakes.Spend(call, chests * NewYearRule(call.game, "priceChest"))) return;
    const auto finds = Read<std::vector<ChestFind>>(call.Data("newYear").Get("chestFinds"));
    CatchUpWinners(call.game);
    JSONArray prizes;
    for (auto [index, amount] : DrawFinds(call.game, finds, chests)) {
      const ChestFind& find = finds[index];
      JSONObject prize = JSONObject().Add("rewardType", find.rewardType);
      if (!find.amount.empty()) prizes.Add(prize.Add(find.amount, amount));
      else
        for (int i = 0; i < amount; ++i) prizes.Add(prize);
      if (find.lucky >= 0) AddWinner(TreeOf(call.game), call.player.id, find.lucky);
    }
    reward = GrantPrizes(call.player, prizes, kChestChoice);
  }
  call.answer.Add("reward", reward);
  call.answer.Add("newYear", NewYearBlock(call.player).Add("priceChest", NewYearRule(call.game, "priceChest")));
}

// The shop -----------------------------------------------------------------------------------------------------------

/// Also takes the pick of a card from the ice chest, which is shown in the same way as those of the shop.
void OpenNewYearShop(Call& call) {
  if (int pick = call.question.Number("cardId"); pick > 0 && Choose(call.player, kChestChoice, pick))
    return void(call.answer.Add("newYear", NewYearBlock(call.player)));
  const JSONObject reward = snowflakes.ClaimNext(call);
  if (call.refusal) return;
  JSONObject block = NewYearBlock(call.player);
  if (reward) block.Add("reward", reward);
  call.answer.Add("newYear", block);
}

void ChangeSnowflakes(Call& call) {
  const JSONObject reward = snowflakes.Exchange(call);
  if (!reward) return;
  call.answer.Add("reward", reward);
  call.answer.Add("newYear", NewYearBlock(call.player));
}

/// The tree is put up a while before it may be decorated.
void TellNewYear(Call& call) {
  const int wait = call.game.SecondsUntil(snowflakes.When(call.game).start);
  if (KnowsEvents(call.player) && wait <= NewYearRule(call.game, "minutesAnnounced") * 60)
    call.answer.Add("newYear", NewYearBlock(call.player));
}

void TellWinterTokens(Player& player, JSONObject& user) {
  for (const TokenEvent* kind : {&snowflakes, &treeToys})
    if (player.tokens.contains(kind->token)) kind->TellTokens(player, user);
}

const Area newYear{{{"/api/main/putToys", PutToys},
                    {"/api/main/getNewYearReward", TakeGift},
                    {"/api/main/openIceChest", OpenIceChest},
                    {"/api/main/newYearLogs", TellWinners},
                    {"/api/main/newYearRating", RankByToys},
                    {"/api/main/newYear", OpenNewYearShop},
                    {"/api/main/changeSnowflake", ChangeSnowflakes},
                    {"/api/admin/newYearPrize", GiveGiftForTests, Who::Tester}},
                   {.asTimePasses = RenewTree, .toPlayerBlock = TellWinterTokens, .toMainState = TellNewYear}};

}  // namespace
}  // namespace practice
