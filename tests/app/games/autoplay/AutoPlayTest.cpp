/*
 * Plays the bonuses of each game under auto-play and interrupts them with maintenance popups.
 * Handlers added once the game is open count the server's replies to base spins and the starts of
 * the reels. The test then polls one condition that both acts for the player and decides when a
 * bonus is over. Afterwards it stops auto-play, goes home and compares the two counts and the
 * balance.
 */
#include "GameNames.h"
#include "app/AppTest.h"
#include "app/games/FeaturesOf.h"
#include "base/TakeValue.h"
#include "casino/events/ClientEvents.h"
#include "games/core/flow/IOffer.h"
#include "games/core/reels/ReelContainerBase.h"
#include "practice/server/Machine.h"

using Integration::CabinetInterface::ICabinetManager;

// The player holds SPIN down, and news come in the middle of a bonus. Whoever gives the dash back then isn't the last
// to act: each bet is for a spin that he sees, and auto-play goes on.
class AutoPlayTest : public AppTest, public testing::WithParamInterface<std::string> {
 protected:
  void SetUp() override {
    Start();
    player.emplace(*world, 0.05f);  // somebody in a hurry
    EnterTheLobby();
    server.Give("GameUnlock", 1);  // some open late
    player->Watch(0.5f);
    OpenTheGame(GetParam());
    using namespace Integration;
    INetworkManager::Instance()
        ->SelectProxy(ServerProxy::RGS)
        ->ServerMessageEvent.Add({&watcher, [this](const INetworkData& reply) {
                                    const std::string place =
                                        Integration::TextOf(reply["data"]["spinResult"]["Location"]["Game"]);
                                    // A bool adds 0 or 1. A reply without a place counts neither
                                    // as a bet nor as the beginning of a bonus.
                                    bets += place == "Base";
                                    const bool isBonus = !place.empty() && place != "Base";
                                    // Only the first bonus reply sets the time, so later ones
                                    // don't put off the news.
                                    if (isBonus && !bonusBegins) bonusBegins = Clock::Now();
                                  }});
    ICabinetManager::Instance()->GameControlledAutoPlayEvent.Add(
        {&watcher, [this](bool plays) { gameAutoPlays = plays; }});
    const auto reels = player->FindAll<Games::Shared::ReelContainerBase>();
    hasReels = !reels.empty();
    if (hasReels) reels[0]->AllReelsStarted.Add({&watcher, [this] { ++spins; }});
  }

  // One for each way into a bonus, three at most.
  std::vector<std::string> Bonuses() const {
    std::map<std::set<std::string>, std::string> bonuses;
    for (const auto& outcome : machine["outcomes"].Items()) {
      // The first outcome with a given set of features stays; others with the same set are
      // dropped.
      if (outcome["feature"]) bonuses.try_emplace(FeaturesOf(outcome), outcome["name"].Text());
    }
    std::vector<std::string> names;
    for (const auto& [features, name] : bonuses) names.push_back(name);
    // Without the minimum, a game with fewer than three would be filled up with empty names.
    names.resize(std::min<size_t>(names.size(), 3));
    // Added after the cut, so that these two are played in any case.
    if (GetParam() == "NmbrFrGms") names.push_back("frogs stay in the last free game");
    if (GetParam() == "ZnKra_5R") names.push_back("wheel 1: coins");  // a jackpot would end auto-play
    return names;
  }
  std::string Loss() const {
    const auto& all = machine["outcomes"].Items();
    const auto found =
        std::ranges::find_if(all, [](const auto& outcome) { return outcome["name"].Text().starts_with("loss"); });
    return found == all.end() ? "" : (*found)["name"].Text();
  }

  static bool AutoPlays() { return ICabinetManager::Instance()->GetCurrentDashConfiguration().AutoPlayEnabled; }
  bool IsAskedToSpin() {
    const auto offers = Games::Shared::IOffer::AllWaiting();
    return std::ranges::any_of(offers, [&](const auto* offer) { return offer->WhatToTouch() == player->Find("Spin"); });
  }
  static void TellNews() {
    Vorq::Casino::ICasinoModel::Instance()->EventQueueModel()->AddClientEventToQueue(
        MakeCounted<Vorq::Casino::TriggerUnderMaintenanceEvent>("One moment, please."), true);
  }

  const Practice::Machine machine{"practice/server/data/machines/" + GetParam() + ".json"};  // with all that it extends
  Object watcher;
  bool hasReels = false;
  // Replies from the base game, and starts of the first reels found; both begin at 0 for each
  // bonus.
  int bets = 0, spins = 0;
  std::optional<double> bonusBegins;
  bool isTold = false, gameAutoPlays = false;
};

TEST_P(AutoPlayTest, BetsOnlyOnWhatThePlayerSees) {
  server.DealAlways(Loss());
  int count = 0;
  for (const std::string& bonus : Bonuses()) {
    SCOPED_TRACE(bonus);
    bets = spins = 0;
    bonusBegins.reset();
    server.DealNext({bonus});
    ASSERT_TRUE(player->Tap("Spin", 1.2f));
    const bool asksNothing = machine.Outcome(bonus)["settled"].Bool();
    // Stands in for the beginning of the bonus when no reply tells of one.
    const double latest = Clock::Now() + (asksNothing ? 6 : 15);
    // Seconds into the bonus: 0 for the first two bonuses, 1 for the next two, then 2, then 0
    // again.
    const double moment = count / 2 % 3;
    // One popup and two by turns: count 0 gives 1, count 1 gives 2.
    int news = 1 + count++ % 2;  // have yet to be told
    bool isPraised = false;      // which ends auto-play
    double notAskedSince = Clock::Now();
    const auto isOver = [&] {
      const bool isRead = player->Tap("Popup_UnderMaintenance(Clone)/Okay");
      // The clock brings only the first news. A second one follows as soon as the first is read,
      // so it comes right when the dash is given back.
      if (news > 0 && (isRead || (!isTold && Clock::Now() >= bonusBegins.value_or(latest) + moment))) {
        isTold = true;
        TellNews();
        --news;
      }
      isPraised |= player->Find("CollectWin") != nullptr;
      // Whoever hurries a count in what the game plays by itself has not ended his auto-play.
      const auto cabinet = ICabinetManager::Instance();
      const bool isFree = cabinet->GetCurrentDashConfiguration().FreePlay;
      if (isFree && gameAutoPlays && cabinet->WinAnimationPlaying()) player->Tap("Spin");
      // Where he may spin in the bonus himself, auto-play does it soon.
      if (!IsAskedToSpin()) notAskedSince = Clock::Now();
      // While he is asked to spin, auto-play has five seconds to do it. Until then the left side
      // is false and ComeHome isn't called, which might otherwise act in its place.
      const bool isHome = (Clock::Now() > notAskedSince + 5 || !IsAskedToSpin()) && Practice::ComeHome(*player, 0);
      // After a great win, being home with auto-play ended is enough. Otherwise at least four base
      // bets must show that it goes on.
      return news == 0 && (isPraised ? isHome && !AutoPlays() : bets > 3);
    };
    isTold = false;
    ASSERT_TRUE(player->WaitUntil(isOver, 200, 0.25f)) << AwaitedSteps();
    EXPECT_TRUE(isPraised || AutoPlays());
    if (AutoPlays()) player->Tap("Spin");
    while (player->WaitFor("Popup_UnderMaintenance(Clone)", 1)) player->Tap("Okay");
    ComeHome();
    // A bet without a start of the reels would make bets the greater. Without reels it is compared
    // with itself and passes.
    EXPECT_LE(bets, hasReels ? spins : bets);
    ExpectTheBalanceOfTheServer();
    if (HasFailure()) return;
  }
  Spin(Loss());
  GoHome();
}

// The game's name becomes part of the test's name, so it must be unique and made of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(Games, AutoPlayTest, testing::ValuesIn(GameNames()),
                         [](const auto& game) { return game.param; });
