#include "app/AppTest.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "foundation/audio/AudioManager.h"
#include "games/core/flow/IOffer.h"
#include "games/core/reels/ReelContainer.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Time.h"

// Players who do not wait: a tap ends at once whatever may be skipped, and nothing is lost by it.
class ImpatienceTest : public AppTest {
 protected:
  void Open(const std::string& game) {
    Start();
    EnterTheLobby();
    OpenTheGame(game);
    auto& cabinet = *Integration::CabinetInterface::ICabinetManager::Instance();
    cabinet.WinRollupStartedEvent.Add({&watcher, [this](float seconds) { counts = seconds > 0; }});
    cabinet.WinRollupCompleteEvent.Add({&watcher, [this](bool) { counts = false; }});
  }

  static bool IsHeard(const char* bundle, const char* name) {
    const auto sound = Bundle::Loaded(bundle)->Get<AudioClip>(name);
    return Foundation::AudioManager::GetGrouping().IsClipPlaying(sound->SoundId());
  }
  // The sound of coins that are counted.
  static bool CoinsAreHeard() { return IsHeard("casino_shared_audio", "win_loop"); }

  Object watcher;
  bool counts = false;
};

TEST_F(ImpatienceTest, ATapEndsAtOnceWhatPlays) {
  for (const char* game : {"IvrKss_5R", "KlVnr_5R", "TrpOstrano7"}) {
    SCOPED_TRACE(game);
    Open(game);
    server.DealNext({"win", "win", "huge win", "loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(0.7f);
    ASSERT_TRUE(player->Tap("Spin"));
    EXPECT_TRUE(player->WaitUntil([&] { return counts; }, 1.5f)) << "the reels have stopped";
    player->Watch(0.7f);
    EXPECT_TRUE(CoinsAreHeard());
    ASSERT_TRUE(player->Tap("Spin"));
    EXPECT_TRUE(player->WaitUntil([&] { return !counts && !CoinsAreHeard(); }, 0.2f));

    EXPECT_TRUE(player->WaitUntil([&] { return counts; }, 10));
    EXPECT_TRUE(player->WaitUntil([&] { return !counts; }, 10));
    player->Watch(0.1f);
    EXPECT_FALSE(CoinsAreHeard()) << "the sound ends with the counting";

    ASSERT_TRUE(player->Tap("Spin"));
    const auto reels = player->Find("Reels")->Get<Games::Shared::ReelContainer>();
    const auto rest = [&] { return Is(reels->State(), Games::Shared::ReelState::Stopped); };
    EXPECT_TRUE(player->WaitUntil([&] { return !rest(); }, 1));
    EXPECT_TRUE(player->WaitUntil(rest, 10));
    player->Watch(0.5f);
    ASSERT_TRUE(player->Tap("Spin"));
    const auto isCelebrated = [&] { return player->Find("CollectWin") != nullptr; };
    EXPECT_TRUE(player->WaitUntil([&] { return isCelebrated() || !rest(); }, 0.2f)) << "nor is he kept by what has won";
    AwaitTheEndOfTheSpin();
    ExpectTheBalanceOfTheServer();
    Quit();
  }
}

// What he sees ends as his finger goes down. When it goes up, the button says SPIN.
TEST_F(ImpatienceTest, WhoeverPressesSTOPWantsNoFurtherSpin) {
  const auto cabinet = [] { return Integration::CabinetInterface::ICabinetManager::Instance(); };
  for (const auto& [game, outcome] :
       {std::pair("QuintAral", "a sun that pays six times"), std::pair("YvnDorra_5R", "a gem and a full coat"),
        std::pair("AmblLth_5R", "one to the right")}) {
    SCOPED_TRACE(game);
    Open(game);
    int bets = 0;
    Integration::INetworkManager::Instance()
        ->SelectProxy(Integration::ServerProxy::RGS)
        ->ServerMessageEvent.Add(
            {&watcher, [&](const Integration::INetworkData& reply) { bets += bool(reply["data"]["spinResult"]); }});
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    for (int taps = 0; taps < 100 && !cabinet()->IsDashEnabled(); ++taps) player->Tap("Spin");
    player->Watch(3);
    EXPECT_EQ(bets, 1);
    EXPECT_TRUE(cabinet()->IsDashEnabled());
    Quit();
  }
}

// On the way into a bonus, while symbols fall or dice roll, in a respin that comes by itself: he hurries that as well.
TEST_F(ImpatienceTest, WhoeverTapsAUTOOrSTOPInHisAutoPlayWantsNoFurtherSpin) {
  const auto cabinet = [] { return Integration::CabinetInterface::ICabinetManager::Instance(); };
  using Case = std::tuple<std::string, std::string, std::string>;
  for (const auto& [game, outcome, button] :
       {Case("IvrKss_5R", "free games", "auto_Enabled"), Case("GlmBrsk", "good win", "stop_Enabled"),
        Case("HathRinnClones", "dice", "stop_Enabled"), Case("FizzoWickle", "refund", "stop_Enabled")}) {
    SCOPED_TRACE(game);
    Open(game);
    const std::int64_t left = server.Coins() - cabinet()->GetCurrentDashConfiguration().TotalWager;
    server.DealNext({outcome, "loss", "loss"});
    ASSERT_TRUE(player->Tap("Spin", 1.2f));
    const auto isMoment = [&] {
      Practice::TakesWhatIsOffered(*player);
      const auto buttons = cabinet()->DashButtons();
      const bool isHeld = !buttons->ButtonIsAvailable(typeid(Integration::CabinetLayerCategory), "Spin");
      return (isHeld || button == "stop_Enabled") && player->Find("Spin")->Get<Image>()->sprite->name == button;
    };
    ASSERT_TRUE(player->WaitUntil(isMoment, 30));
    ASSERT_TRUE(player->Tap("Spin"));
    ComeHome();
    player->Watch(5);
    EXPECT_FALSE(cabinet()->GetCurrentDashConfiguration().AutoPlayEnabled);
    EXPECT_EQ(server.Coins(), left + server.WonAt(game).inAll);
    Quit();
  }
}

TEST_F(ImpatienceTest, TheNextSpinSilencesTheCheersForTheLast) {
  const auto cheers = [] { return IsHeard("games_shared", "nice_win"); };
  Open("IvrKss_5R");
  server.DealNext({"three lines", "loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitUntil(cheers, 10));
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_TRUE(player->WaitUntil([&] { return !cheers(); }, 0.5f));
}

// Whoever watches the log is told of a spin that never ends. Many that follow each other at once are none.
TEST_F(ImpatienceTest, SpinsWithoutAPauseCountOneByOne) {
  Open("IvrKss_5R");
  player.emplace(*world, 0.1f);
  server.DealAlways("loss");
  const std::int64_t coins = server.Coins();
  const double start = Platform::Time::Now();
  while (Platform::Time::Now() < start + 70) player->Tap("Spin");
  EXPECT_LT(server.Coins(), coins - 50 * 100);
}

// While a free game's wins are shown, a tap must not begin the next one beside it.
TEST_F(ImpatienceTest, FreeGamesFollowEachOtherOnABadLine) {
  Open("NmbrFrGms");
  for (const float lost : {10.8f, 12.4f}) {  // seconds after the tap
    SCOPED_TRACE(lost);
    server.DealNext({"free games"});
    ASSERT_TRUE(player->Tap("Spin"));
    const double start = Platform::Time::Now();
    bool isLost = false;
    while (Platform::Time::Now() < start + 40 && !(isLost && Practice::ComeHome(*player, 0))) {
      if (!isLost && Platform::Time::Now() > start + lost) {
        isLost = true;
        server.DropConnections();
      }
      player->Tap("Spin", 0.05f);
      player->Watch(0.2f);
    }
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}

// Each game of the night is counted before the next one, and its guests are seen before that, unless he stops them.
TEST_F(ImpatienceTest, AFreeGameIsOverWhenThePlayerHasSeenEnough) {
  Open("ZnKra_5R");
  server.DealNext({"free games"});
  ASSERT_TRUE(player->Tap("Spin"));
  const double start = Platform::Time::Now();
  while (Platform::Time::Now() < start + 60 && !Practice::ComeHome(*player, 0)) {
    player->Tap("Spin", 0.05f);
    player->Watch(0.2f);
  }
  EXPECT_LT(Platform::Time::Now(), start + 35);
  ExpectTheBalanceOfTheServer();
}

// By a question or by an advert.
TEST_F(ImpatienceTest, AutoPlayWaitsWhileTheGameIsCovered) {
  using namespace Vorq::Casino;
  Open("IvrKss_5R");
  server.DealAlways("loss");
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  player->Watch(1);
  const auto goesOn = [&] {
    const std::int64_t coins = server.Coins();
    return player->WaitUntil([&] { return server.Coins() < coins; }, 5);
  };
  player->GoBack();
  ASSERT_TRUE(player->WaitFor("Dialog_Prompt_ReturnToLobby(Clone)"));
  player->Watch(10);
  EXPECT_EQ(server.Coins(), 99'800) << "only the spin that was under way";
  ASSERT_TRUE(player->Tap("Cancel"));
  EXPECT_TRUE(goesOn());

  const auto adverts = IIntegratedAdsProxy::Instance();
  adverts->ShowRewardAd(AdType::DailyChallenge);
  ASSERT_TRUE(adverts->IsPlaying());
  const std::int64_t coins = server.Coins();
  EXPECT_TRUE(player->WaitUntil([&] { return !adverts->IsPlaying(); }));
  EXPECT_EQ(server.Coins(), coins);
  EXPECT_TRUE(goesOn());
}

// The game has taken the spin button over for its offers. A present has come between, and auto-play wants to go on.
TEST_F(ImpatienceTest, AutoPlayWaitsUntilTheBonusIsOver) {
  Open("DOV_GiftBox");
  server.DealNext({"parcels"});
  server.DealAlways("loss");
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  const auto state = Vorq::Casino::ICasinoModel::Instance()->ApplicationStateModel();
  ASSERT_TRUE(player->WaitUntil([&] { return !state->SpinActive(); }));
  server.AdWatched("PeriodicBonus");
  const char* const present = "Popup_IntegratedRewardsAds_Reward(Clone)";
  ASSERT_TRUE(player->WaitFor(present));
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Close"));
  const std::int64_t coins = server.Coins();
  const auto isAsked = [&] {
    return std::ranges::any_of(player->FindAll<Games::Shared::IOffer>(),
                               [](const auto* offer) { return offer->WaitsForThePlayer(); });
  };
  ASSERT_TRUE(player->WaitUntil(isAsked));
  player->Watch(3);
  EXPECT_TRUE(isAsked());
  EXPECT_EQ(server.Coins(), coins) << "nobody has spun";
}

// Before the free games of Hold Still! the player is asked whether he is ready. Nobody else waits for him there.
TEST_F(ImpatienceTest, AutoPlayIsReadyForTheExam) {
  Open("VandroQuessel");
  const auto isAsked = [&] { return player->Find("Paper/Panel") != nullptr; };
  for (const float touch : {1.2f, 0.1f}) {
    server.DealNext({"the exam"});
    server.DealAlways("loss");
    ASSERT_TRUE(player->Tap("Spin", touch));
    const bool playsByItself = touch > 1;
    EXPECT_EQ(player->WaitUntil(isAsked), !playsByItself);
    ComeHome();
  }
}
