#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <sstream>

#include "GameNames.h"
#include "OtherWords.h"
#include "Standing.h"
#include "app/AppTest.h"
#include "app/games/FeaturesOf.h"
#include "cabinet/dash/DashController.h"
#include "games/core/flow/scenes/SceneBase.h"
#include "integration/INetworkManager.h"
#include "practice/server/Machine.h"

// Whatever the player does on the way, a game stands in the end as if he hadn't. `ALL_DETOURS=1 ./test -R ...` plays
// all outcomes.
class DetourTest : public AppTest, public testing::WithParamInterface<std::string> {
 protected:
  using When = Standing::When;

  void Open() {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    server.Give("GameUnlock", 1);  // some open late
    player->Watch(0.5f);
    OpenTheGame(game);
    using namespace Integration;
    INetworkManager::Instance()
        ->SelectProxy(ServerProxy::RGS)
        ->ServerMessageEvent.Add({&watcher, [this](const INetworkData& reply) {
                                    isAnswered |= bool(reply["data"]["spinResult"]["SpinResult"]);
                                  }});
    world->ReadyToDraw.Add({&watcher, [this] {
                              Engine::Random::Shared() = Engine::Random(1);
                              if (watched && watched->IsDue()) LookAtTheGame(*watched);
                            }});
  }

  // The game as the player sees it, with what he has.
  void LookAtTheGame(Standing& standing) {
    standing.LookAt(player->FindAll<Games::Shared::SceneBase>());
    if (differing[0] == When::AfterOtherSpins) return;  // they pay, too
    standing.Note("Win", TextOf("Win/Amount"));
    standing.Note("Coins", TextOf("Coins"));
  }

  // Three, in each game others.
  std::vector<std::string> Outcomes() const {
    std::vector<std::string> names;
    for (const auto& outcome : machine["outcomes"].Items()) names.push_back(outcome["name"].Text());
    if (playsAll) return names;
    Engine::Random(std::hash<std::string>()(game)).Shuffle(names);
    names.resize(std::min<size_t>(names.size(), 3));
    return names;
  }

  // Two after the other, in which the most happens that happens in none before.
  std::vector<std::vector<std::string>> RichestPairs() const {
    std::vector<std::vector<std::string>> pairs;
    std::set<std::string> known;
    const auto news = [&](const Practice::Json& outcome) {
      return std::ranges::count_if(WordsOf(outcome), [&](const auto& word) { return !known.contains(word); });
    };
    const auto& all = machine["outcomes"].Items();
    for (;;) {
      const auto richest = std::ranges::max_element(all, {}, news);
      if (news(*richest) == 0) return pairs;
      if (pairs.empty() || pairs.back().size() == 2) {
        if (!pairs.empty() && !playsAll) return pairs;
        pairs.emplace_back();
      }
      pairs.back().push_back((*richest)["name"].Text());
      known.merge(WordsOf(*richest));
    }
  }

  // Plays on in a copy of the program, and so as often as one likes from the same moment on.
  std::string InACopy(const std::function<std::string()>& play) {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    std::fflush(nullptr);
    const auto notes = [] {
      return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count();
    };
    const int before = notes();
    const pid_t copy = fork();
    if (copy == 0) {
      prctl(PR_SET_PDEATHSIG, SIGKILL);
      std::string told;
      try {
        told = play();
      } catch (const std::exception& failure) {
        ADD_FAILURE() << failure.what();
      }
      EXPECT_EQ(TakeLog(), "");
      for (size_t sent = 0; sent < told.size();) {
        const ssize_t count = write(ends[1], told.data() + sent, told.size() - sent);
        if (count <= 0) break;
        sent += count;
      }
      std::fflush(nullptr);
      _exit(notes() > before);
    }
    close(ends[1]);
    std::string told;
    char part[1 << 12];
    for (ssize_t count; (count = read(ends[0], part, sizeof part)) > 0;) told.append(part, count);
    close(ends[0]);
    int status = 0;
    waitpid(copy, &status, 0);
    EXPECT_EQ(status, 0) << "see above";
    return told;
  }

  struct Spun {
    explicit Spun(When when = When::Always) : meanwhile(false, when), afterwards(true, when) {}
    Standing meanwhile, afterwards;
  };
  // Plays these outcomes one after the other, in the game as it was opened. The dice depend only on how many follow.
  std::vector<Spun> Play(
      const std::vector<std::string>& outcomes, const std::function<void()>& detour = [] {},
      const std::function<void()>& absence = [] {}) {
    if (!world) Open();
    std::istringstream told(InACopy([&] {
      std::string seen;
      for (size_t i = 0; i < outcomes.size() && !HasFatalFailure(); ++i) {
        Spun spun(differing.at(i));
        server.Seed(outcomes.size() - i);
        server.DealNext({outcomes[i]});
        isAnswered = false;
        EXPECT_TRUE(player->Tap("Spin"));
        EXPECT_TRUE(player->WaitUntil([&] { return isAnswered; }));
        watched = &spun.meanwhile;
        if (i == 0) detour();
        EXPECT_TRUE(Practice::ComeHome(*player)) << AwaitedSteps();
        ExpectTheBalanceOfTheServer();
        watched = nullptr;
        player->WaitUntil([&] { return IsLit("Home"); }, 12);  // a game may keep the bar away for so long
        ExpectAllIsGivenBack();
        if (i == 0) absence();
        watched = &spun.afterwards;
        player->Watch(5);
        watched = nullptr;
        seen += spun.meanwhile.Write() + spun.afterwards.Write();
      }
      return seen;
    }));
    std::vector<Spun> spins(outcomes.size());
    for (Spun& spun : spins) {
      spun.meanwhile = Standing::Read(told);
      spun.afterwards = Standing::Read(told);
    }
    return spins;
  }

  static std::string CompareEnds(const Spun& spun, const Spun& usual) {
    const int half = usual.afterwards.Looks() / 2;
    return spun.afterwards.ComparedTo(usual.afterwards, half, half);
  }
  static std::string Compare(const Spun& spun, const Spun& usual) {
    return spun.meanwhile.ComparedTo(usual.meanwhile, 3, 12) + CompareEnds(spun, usual);
  }
  static void ExpectNone(const std::string& differences, const std::string& where) {
    if (differences.empty()) return;
    ADD_FAILURE() << "Not as usual: " << where << "\n" << differences << Standing::advice;
  }

  bool SaysStop() {
    using enum Vorq::Cabinet::DashController::DashState;
    return player->FindAll<Vorq::Cabinet::DashController>().at(0)->State() == Stopping;
  }
  bool IsLit(const char* name) {
    SceneObject* const object = player->Find(name);
    const auto* const button = object ? object->Get<Foundation::AnalyticButton>() : nullptr;
    return button && button->EnabledState();
  }

  const bool playsAll = std::getenv("ALL_DETOURS") != nullptr;
  const std::string game = GetParam();
  const Practice::Machine machine{"practice/server/data/machines/" + game + ".json"};  // with all that it extends
  std::array<When, 2> differing = {When::ComingBack, When::Always};  // in the first spin, and in the next
  Object watcher;
  bool isAnswered = false;
  Standing* watched = nullptr;
};

TEST_P(DetourTest, EndsAsUsual) {
  const auto stopAfter = [&](float seconds, int taps = 1) {
    return [this, seconds, taps] {
      player->Watch(seconds);
      for (int i = 0; i < taps; ++i) {
        if (SaysStop()) player->Tap("Spin");
        if (taps > 1) player->Watch(0.2f);
      }
    };
  };
  const auto readTheRules = [&] {
    const auto isLit = [&] {
      Practice::ComeHome(*player, 0);  // takes what he is offered
      return IsLit("Info");
    };
    EXPECT_TRUE(player->WaitUntil(isLit, 200));
    player->Tap("Info");
    player->Watch(1);
    EXPECT_TRUE(player->Tap("GameRules/Canvas/Close"));
  };
  const std::vector<std::pair<std::string, std::function<void()>>> stops = {
      {"STOP at once", stopAfter(0.05f)},
      {"STOP soon", stopAfter(0.3f)},
      {"STOP again and again", stopAfter(0.8f, 20)}};
  size_t turn = 0;
  for (const auto& outcome : Outcomes()) {
    auto detours = playsAll ? stops : std::vector{stops[turn++ % stops.size()]};
    detours.emplace_back("the rules", readTheRules);
    const auto usual = Play({outcome, outcome});
    for (const auto& [name, detour] : detours) {
      const auto spins = Play({outcome, outcome}, detour);
      const std::string next = Compare(spins[1], usual[1]);
      ExpectNone(CompareEnds(spins[0], usual[0]) + (next.empty() ? "" : "The next spin:\n" + next),
                 outcome + ", " + name);
    }
  }
}

// After a spin without a win, which nobody shows him again.
TEST_P(DetourTest, StandsAfterAVisitHome) {
  const auto& all = machine["outcomes"].Items();
  const auto isLoss = [](const auto& outcome) { return outcome["name"].Text().starts_with("loss"); };
  const auto found = std::ranges::find_if(all, isLoss);
  ASSERT_TRUE(found != all.end());
  const std::string loss = (*found)["name"].Text(), next = Outcomes().front();
  const auto visitHome = [&] {
    GoHome();
    OpenTheGame(game);
  };
  const auto usual = Play({loss, next});
  const auto spins = Play(
      {loss, next}, [] {}, visitHome);
  ExpectNone(CompareEnds(spins[0], usual[0]) + Compare(spins[1], usual[1]), loss + ", a visit home, " + next);
}

// Its scene was only hidden since the last time, when another outcome may have left more behind.
TEST_P(DetourTest, BeginsEachBonusAnew) {
  std::map<std::set<std::string>, std::vector<std::string>> bonuses;  // by the features to which they lead
  for (const auto& outcome : machine["outcomes"].Items()) {
    if (outcome["feature"]) bonuses[FeaturesOf(outcome)].push_back(outcome["name"].Text());
  }
  differing.fill(When::AfterOtherSpins);
  for (const auto& [features, names] : bonuses) {
    const auto spins = Play({names.back(), names.front()});
    ExpectNone(Compare(spins.back(), Play({names.front()}).back()), names.front() + ", after " + names.back());
  }
}

// Another server says the same otherwise. It is also understood when the player closes the app in the middle, and when
// it is late to hear that he is home: he may spin on.
TEST_P(DetourTest, UnderstandsOtherWords) {
  const auto closeTheApp = [&] {
    player->Watch(5);
    Kill();
    Open();
  };
  const auto pairs = RichestPairs();
  std::vector<std::vector<Spun>> usual;
  for (const auto& outcomes : pairs) usual.push_back(Play(outcomes));
  OtherWords words(world->Root());
  Kill();
  for (size_t pair = 0; pair < pairs.size(); ++pair) {
    words.pauseBeforeReport = 0;
    const auto straight = Play(pairs[pair]);
    words.pauseBeforeReport = 15;
    const auto closed = Play(pairs[pair], closeTheApp);
    for (size_t i = 0; i < straight.size(); ++i) {
      const Spun& expected = usual[pair][i];
      ExpectNone(Compare(straight[i], expected), pairs[pair][i]);
      EXPECT_TRUE(closed[i].afterwards.NotesTheSame(expected.afterwards, "Coins")) << pairs[pair][i] << ", app closed";
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Games, DetourTest, testing::ValuesIn(GameNames()),
                         [](const auto& game) { return game.param; });
