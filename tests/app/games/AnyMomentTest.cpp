#include <fmt/format.h>

#include "GameNames.h"
#include "app/AppTest.h"
#include "casino/model/IAnimationOverlayController.h"
#include "integration/cabinet/ICabinetManager.h"
#include "practice/server/Machine.h"

using Integration::CabinetInterface::ICabinetManager;

// Whatever the player touches at the very moment when something else happens: the game goes on, and he has what the
// server says. Either works alone. Other seeds bring other pairs, in other games; a fault may need ten of them:
//   for seed in {1..50}; do build/tests --gtest_filter='AnyMomentTest*' --gtest_shuffle --gtest_random_seed=$seed; done
class AnyMomentTest : public AppTest, public testing::WithParamInterface<const char*> {
 protected:
  struct Choice {
    const char* name;
    std::function<void()> happen;
  };

  AnyMomentTest() {
    Start();
    player.emplace(*world, 0.05f);  // somebody in a hurry
    EnterTheLobby();
    server.Give("Coins", 100'000'000);
    server.Give("GameUnlock", 1);
    CloseAllPopups();
    OpenTheGame(game);
  }

  template <class T>
  const T& AnyOf(const std::vector<T>& choices) {
    return choices[random.Range(0, static_cast<int>(choices.size()))];
  }

  void Touch() {
    const std::string button = GetParam();
    if (button == "AutoPlay") {
      player->Tap("Spin", 0.7f);
    } else {
      player->Tap(button);
    }
  }
  static void FlyToThePet() {
    const Rect place = ICabinetManager::Instance()->DashWinMeterBounds();
    Vorq::Casino::IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
        Vorq::Casino::AnimationOverlayType::PetExperienceStream,
        {.ParticleCount = 1, .StartBounds = place, .EndBounds = place});
  }
  void BePutAside() {
    world->SetPaused(true);
    server.PassTime(5);
    world->SetPaused(false);
  }
  void LoseAnswers() {
    server.SetSilent(true);
    player->Watch(1);
    server.DropConnections();
    server.SetSilent(false);
  }

  // Puts aside what lies over the game, until nothing is on its way.
  void Rest() {
    const auto casino = Integration::ICasinoManager::Instance();
    for (int popups = 0; popups < 30; ++popups) {
      if (Practice::ComeHome(*player, 15) && !casino->PopupActive()) break;
      Practice::PutsAside(*player);
      player->Watch(1);
    }
    ComeHome();
    ASSERT_FALSE(player->Find("Dialog_Failure_Refresh(Clone)"));
  }

  Engine::Random random{std::hash<std::string>()(GetParam()) +
                        static_cast<std::uint64_t>(testing::UnitTest::GetInstance()->random_seed())};
  const std::string game = AnyOf(GameNames());
};

TEST_P(AnyMomentTest, TwoThingsHappenAtOnce) {
  const std::vector<Choice> moments = {
      {"at once", [] {}},
      {"while the reels turn", [&] { player->Watch(random.Range(0.1f, 2.0f)); }},
      {"while the win counts",
       [&] { player->WaitUntil([] { return ICabinetManager::Instance()->WinAnimationPlaying(); }, 10); }},
      {"at any moment", [&] { Practice::ComeHome(*player, random.Range(0.0f, 15.0f)); }},
      {"when it is over", [&] { Practice::ComeHome(*player, 60); }},
  };
  const std::vector<Choice> events = {
      {"nothing", [] {}},
      {"something flies to the pet", [] { FlyToThePet(); }},
      {"the next level comes", [&] { server.Give("PlayerLevel", 1); }},
      {"the line breaks", [&] { server.DropConnections(); }},
      {"answers get lost", [&] { LoseAnswers(); }},
      {"the app is put aside", [&] { BePutAside(); }},
  };
  const Practice::Machine machine{"practice/server/data/machines/" + game + ".json"};
  std::vector<std::string> outcomes;  // those that bring something
  for (const auto& outcome : machine["outcomes"].Items()) {
    if (outcome["feature"] || outcome["name"].Text().find("win") != std::string::npos) {
      outcomes.push_back(outcome["name"].Text());
    }
  }
  for (size_t i = 0; i < moments.size() * events.size(); ++i) {
    const Choice &moment = moments[i % moments.size()], &event = events[i / moments.size()];
    const bool touchesFirst = random.Range(0, 2) == 0;
    const std::string outcome = AnyOf(outcomes);
    SCOPED_TRACE(fmt::format("{}: {}, {}, {} the touch: {}", game, outcome, moment.name,
                             touchesFirst ? "after" : "before", event.name));
    server.DealNext({outcome, "loss", "loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    moment.happen();
    if (touchesFirst) Touch();
    event.happen();
    if (!touchesFirst) Touch();
    player->Watch(0.5f);
    if (!Integration::IGameLayer::Instance()->Loaded()) OpenTheGame(game);
    Rest();
    if (HasFatalFailure()) return;
    if (ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled) {
      ASSERT_TRUE(player->WaitUntil([] { return State()->SpinActive(); }, 10)) << "AUTO is lit, but nothing turns";
      ASSERT_TRUE(player->Tap("Spin"));
      Rest();
    }
    EXPECT_EQ(Player()->CoinBalance(), server.Coins());
    if (HasFailure()) return;
  }
  Spin("loss");
  ExpectTheBalanceOfTheServer();
}

INSTANTIATE_TEST_SUITE_P(, AnyMomentTest, testing::Values("Spin", "AutoPlay", "MaxBet", "Info", "Home"),
                         [](const auto& button) { return std::string(button.param); });
