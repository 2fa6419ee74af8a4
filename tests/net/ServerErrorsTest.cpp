/*
 * Sends error codes from a practice server to the client and checks what comes of them: the
 * dialog, the game state, the marks in the queue and the calls to other rooms. The fixture swaps
 * the hooks for recorders that append to one shared list, done, so calls and their order can be
 * compared. Ask plants a fault, puts a question through the queue and runs the world until the
 * caller has counted an answer or an end.
 */
#include "NetWorld.h"
#include "net/Queue.h"
#include "shell/EventList.h"

namespace {

struct Caller : Component {
  int answers = 0, ends = 0;
  Routine Ask(std::string path, ExchangeOptions options = {}) {
    Answer answer = co_await Exchange(Get(path), kRead, std::move(options));
    // The conditional picks one of the two counters itself, so a finished question adds one to
    // either answers or ends, and a test can wait for their sum.
    ++(answer ? answers : ends);
  }
};

struct ServerErrorsTest : testing::Test {
  NetWorld world;
  Ref<Caller> caller = RequestOf<Caller>();
  std::vector<std::string> done;  // what the rooms above were asked for

  ServerErrorsTest() {
    world.LogIn();
    auto note = [this](const char* what) { return [this, what] { done.push_back(what); }; };
    NetHooks::refusals.stopArenaSearch.Replace(note("arena"));
    NetHooks::refusals.stopTournamentSearch.Replace(note("tournament"));
    NetHooks::refusals.refreshCollection.Replace(note("cards"));
    NetHooks::refusals.emoteLimit.Replace(note("emotes"));
    NetHooks::refusals.allowClanInvite.Replace(note("invite"));
    NetHooks::refusals.tournamentGate.Replace([this](const std::string& text) { done.push_back(text); });
    NetHooks::login.submit.Replace(note("login"));
    NetHooks::login.reset.Replace(note("reset"));
    StateMachine::SetState(GameState::MainMenu);
  }

  /// In the queue, which is to repeat the question.
  void Ask(practice::Fault fault, const std::string& path = "/api/main/avatars", ExchangeOptions options = {}) {
    // The fault must be in place before the question goes out. Both frees are then overruled with
    // Nothing, so that the queue's entry is still there with its marks when the test looks; other
    // options, such as refusalsToo, pass through.
    world.server.Practice().Next(std::move(fault));
    options.unanswered = options.answered = Frees::Nothing;
    Queue("ask", [this, path, options] {
      ActionManager::Repeat();
      caller->Ask(path, options);
    });
    // Counts left from an earlier call would end this wait at once, so a test that asks twice must
    // set both to zero in between.
    ASSERT_TRUE(world.RunUntil([&] { return caller->answers + caller->ends > 0; }));
  }
};

// Bits that can be joined: Waits | Repeats is 3, and 3 & Repeats is 2, which is not zero, so that
// mark counts as set.
enum Mark { Waits = 1, Repeats = 2 };

struct Row {
  int code;
  bool isAnswered;
  int marks;              // that the queue's entry keeps
  std::string text = {};  // its key, or the text itself
  std::string button = {};
  bool closeButton = false;
  GameState state = GameState::MainMenu;
  std::vector<std::string> done = {};

  // GoogleTest finds this by argument lookup and prints the code in a failure message in place of
  // the row's raw bytes.
  friend void PrintTo(const Row& row, std::ostream* out) { *out << row.code; }
};

const std::vector<std::string> kStopped{"arena", "tournament"}, kToCards{"arena", "tournament", "cards"};

struct EveryServerError : ServerErrorsTest, testing::WithParamInterface<Row> {};

}  // namespace

TEST_P(EveryServerError, DoesWhatItsRowSays) {
  const Row& row = GetParam();
  int raised = 0;
  auto subscription = EventList::ServerError.Subscribe([&](int code) { raised = code; });
  Ask({.error = row.code, .timeEnd = 60});

  EXPECT_EQ(raised, row.code);
  EXPECT_EQ(caller->answers == 1, row.isAnswered);
  EXPECT_EQ(ActionManager::IsWaiting(), (row.marks & Waits) != 0);
  EXPECT_EQ(ActionManager::WillRepeat(), (row.marks & Repeats) != 0);
  // A row holds the whole text or its key.
  if (std::string told = world.isDialogOpen ? world.dialog.text : ""; told != row.text)
    EXPECT_EQ(told, Loc::Label(row.text));
  EXPECT_EQ(world.isDialogOpen ? world.dialog.ok : "", row.button);
  EXPECT_EQ(world.isDialogOpen && world.dialog.closeButton, row.closeButton);
  EXPECT_EQ(StateMachine::State(), row.state);
  EXPECT_EQ(done, row.done);
}

// Row 411, for instance, expects no answer, no marks, a dialog with an ok button but no close
// button, the Collection state, and arena, tournament and cards recorded in just that order. The
// last lambda names a test after its code, and GoogleTest wants those names unique, so a code can
// stand in the table once.
INSTANTIATE_TEST_SUITE_P(
    Codes, EveryServerError,
    testing::Values(
        Row{400, false, 0, "", "", false, GameState::Login, {"reset", "login"}},
        Row{401, false, Repeats, "Ваш аккаунт заблокирован. Причина:  (Осталось: 0м)", "", false, GameState::Login},
        Row{407, false, 0, "Некоректный запрос", "", true}, Row{408, true, Waits | Repeats},
        Row{409, false, 0, "Не удалось сохранить колоду", "", true}, Row{410, true, Waits | Repeats},
        Row{411, false, 0, "Установите 4 карты в Команду чтобы начать Бой", "Закрыть", false, GameState::Collection,
            kToCards},
        Row{420, true, Waits | Repeats, "Выбранная карта не может быть улучшена", "", true},
        Row{424, false, 0, "", "", false, GameState::MainMenu, {"emotes"}},
        Row{426, false, 0, "", "", false, GameState::MainMenu, {"tournament"}},
        Row{428,
            false,
            0,
            "",
            "",
            false,
            GameState::MainMenu,
            {"tournament", "Участвуют только карты из вкладки Стрелки"}},
        Row{429, false, 0, "Клан не участвовал в Битве Кланов", "", true},
        Row{430, false, 0, "Нет места в клане", "", true, GameState::MainMenu, {"invite"}},
        Row{431, true, Waits | Repeats, "Вы уже подали заявку в другой клан", "", true},
        Row{435, true, Waits | Repeats, "Недостаточно прав в клане", "Закрыть", true},
        Row{437, true, Waits | Repeats, "Невозможно выгнать игрока из клана", "", true},
        Row{438, true, Waits | Repeats, "У этого игрока уже есть приглашение в клан", "", true},
        Row{444, true, Waits | Repeats, "Кто-то другой пригласил игрока раньше вас", "", true},
        Row{450, true, Waits | Repeats, "Маршал может быть только один, сначала понизьте текущего Маршала", "Закрыть",
            true},
        Row{453, true, Waits | Repeats}, Row{456, true, Waits | Repeats, "Дуэль удалена", "Ок", true},
        Row{458, true, Waits | Repeats, "Дуэль уже запущена", "Ок", true},
        Row{460, true, Waits | Repeats, "Запись не сохранилась", "Ок", true},
        Row{482, false, 0, "Нет активного таймера"},
        Row{483, false, 0, "Ваши карты заняты в набеге, выберите другие", "", true, GameState::Collection, kToCards},
        Row{500, false, 0, "Произошла ошибка на сервере", "", true},
        Row{501, false, Waits | Repeats, "Пожалуйста, ожидайте. Идет обработка запроса"},
        Row{600,
            false,
            0,
            "Идет обслуживание серверов игры. Попробуйте зайти позже",
            "Попробовать снова",
            false,
            GameState::Login,
            {"reset"}},
        Row{601, false, 0,
            "Через 2 минуты начнётся обслуживание серверов игры.\nНачать бой можно будет по окончании обслуживания",
            "Ок", true, GameState::MainMenu, kStopped},
        Row{602, false, 0, "У вас устаревшая версия игры. Требуется обновление", "Обновить", false, GameState::Login},
        Row{603,
            false,
            0,
            "Идет обслуживание серверов игры. Попробуйте зайти позже",
            "Попробовать снова",
            false,
            GameState::Login,
            {"reset"}},
        Row{462, true, Repeats}, Row{7, true, Repeats}),
    [](const auto& info) { return std::to_string(info.param.code); });

// In the table 407 ends the caller without an answer; with refusalsToo the same code counts as an
// answer, while the dialog still opens.
TEST_F(ServerErrorsTest, GivesRefusalsToWhoeverWantsThem) {
  Ask({.error = 407}, "/api/main/avatars", {.refusalsToo = true});
  EXPECT_EQ(caller->answers, 1);
  EXPECT_TRUE(world.isDialogOpen);
}

// Code 420 has another text in the table, where the avatars are asked for, so the text depends on
// the path as well.
TEST_F(ServerErrorsTest, NamesWhatIsMissingForABundle) {
  Ask({.error = 420}, "/api/shop/buyBigBundle");
  EXPECT_EQ(world.dialog.text, "Недостаточно предметов");
}

TEST_F(ServerErrorsTest, TellsHowLongABanLasts) {
  struct Case {
    double hours;
    const char* end;
  };
  // 999'999.9 hours divided by 24 is 41666.66 days, shown as 41666; at 1'000'000 hours the text
  // says for ever instead.
  for (auto [hours, end] : {Case{999'999.9, "(Осталось: 41666д)"}, Case{1'000'000, "(Навсегда)"}}) {
    Player::ban.time = hours * 3600;
    Player::ban.reason = "{0}";  // a reason is a text, not a pattern
    caller->answers = caller->ends = 0;
    Ask({.error = 401});
    EXPECT_THAT(world.dialog.text, testing::EndsWith("{0} " + std::string(end)));
  }
}

TEST_F(ServerErrorsTest, IgnoresTheRefusalOfAnOldSession) {
  world.server.Practice().Next({.delay = 0.1, .error = 400});
  caller->Ask("/api/main/avatars");
  // The token changes while the answer is still held back for 0.1 seconds, so the 400 belongs to a
  // session already replaced. It must end the question without touching the new token or recording
  // a reset or a login.
  Player::token = "a new one";
  ASSERT_TRUE(world.RunUntil([&] { return caller->ends == 1; }));
  EXPECT_EQ(Player::token, "a new one");
  Player::token.clear();  // the next one is on its way
  world.server.Practice().Next({.error = 400});
  caller->Ask("/api/main/avatars");
  ASSERT_TRUE(world.RunUntil([&] { return caller->ends == 2; }));
  EXPECT_TRUE(done.empty());
}

TEST_F(ServerErrorsTest, LeavesNoNoticeBehindWhenNobodyAsksAgain) {
  world.server.Practice().Next({.error = 501});
  // Asked directly and not through the queue, so no entry is there to repeat it, and the dialog
  // must carry its own closing time.
  caller->Ask("/api/main/avatars");
  ASSERT_TRUE(world.RunUntil([&] { return world.isDialogOpen; }));
  EXPECT_EQ(world.dialog.closesAfter, 5);
}
