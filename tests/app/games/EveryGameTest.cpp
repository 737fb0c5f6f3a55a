#include <fmt/format.h>

#include <set>

#include "CurtainWatch.h"
#include "FeaturesOf.h"
#include "GameNames.h"
#include "HalfHidden.h"
#include "Interpreter.h"
#include "StillWins.h"
#include "app/AppTest.h"
#include "base/TakeValue.h"
#include "casino/lobby/ICarouselController.h"
#include "detours/Standing.h"
#include "foundation/buttons/AnalyticButton.h"
#include "games/bonuses/cascades/CascadingWinController.h"
#include "games/bonuses/freegames/FreeGamesScreens.h"
#include "games/bonuses/picks/BonusPickScreenSceneController.h"
#include "games/core/flow/scenes/SceneBase.h"
#include "games/core/reels/IReel.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/rules/GameRulesPaytable.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Time.h"
#include "practice/server/Seat.h"

// What a game has saved of its bonus, and not yet had forgotten.
class SavedBonus final : public Interpreter {
 public:
  SavedBonus() { onTheLine = this; }
  ~SavedBonus() override { onTheLine = nullptr; }
  std::string Retell(const std::string& text) override { return text; }
  std::string AnswerTo(const std::string& text) override {
    const Practice::Json request = Practice::Json::Parse(text);
    const Practice::Json& state = request["params"]["PowerHitData"];
    const bool isOfTheGame = state && request["command"].Text().starts_with("machine/");
    if (isOfTheGame && state["ID"].Int() >= 0) saved = state["Clear"].Bool() ? "" : state.Write();
    return "";
  }

  std::string saved;
};

// What the player has answered in a game, and where the server has led him then: "1: FreeGames 7".
class Choice final : public Interpreter {
 public:
  Choice() { onTheLine = this; }
  ~Choice() override { onTheLine = nullptr; }
  std::string Retell(const std::string& text) override {
    const bool isReply = !answer.empty() && text.find("\"spinResult\"") != std::string::npos;
    if (isReply) made += std::exchange(answer, "") + WayOn(Practice::Json::Parse(text)["data"]["spinResult"]);
    return text;
  }
  std::string AnswerTo(const std::string& text) override {
    const Practice::Json request = Practice::Json::Parse(text);
    const auto& response = request["params"]["ClientResponse"].Members();
    if (!response.empty() && made.empty()) answer = response.front().second.Text();
    return "";
  }
  static std::string WayOn(const Practice::Json& spin) {
    return fmt::format(": {} {}", spin["NextLocation"]["Game"].Text(),
                       spin["SpinResult"]["FreeGamesParameters"]["FreeGamesAwarded"].Int());
  }

  std::string answer, made;
};

// Every game that the practice server has a table for, from its tile in the lobby to the coins of its last outcome. A
// new game needs nothing here. To be looked at: build/road/game *.png.
class EveryGameTest : public AppTest, public testing::WithParamInterface<std::string> {
 protected:
  void SetUp() override { OpenTheGame(); }
  void OpenTheGame() {
    Start();
    player.emplace(*world, 0.05f);  // somebody in a hurry
    EnterTheLobby();
    server.Give("GameUnlock", 1);  // some open late
    player->Watch(0.5f);
    Vorq::Casino::ICarouselController::Instance()->MoveTo(game, false);
    player->Watch(2);
    AppTest::OpenTheGame(game);
    SumUpTheReplies();
  }

  // A game may keep the bar with it away for ten seconds after a spin.
  void ExpectTheWayOutIsOpen() {
    const auto isOpen = [&] {
      SceneObject* const home = player->Find("Home");
      const auto button = home ? home->Get<Foundation::AnalyticButton>() : nullptr;
      return button && button->EnabledState();
    };
    EXPECT_TRUE(player->WaitUntil(isOpen, 12));
  }

  // What the dash says has been won. It fades away.
  std::int64_t Win() {
    if (!winMeter) {
      SceneObject* const amount = player->Find("Win/Amount");
      if (amount) winMeter = amount->Get<Label>();
    }
    const bool isSeen = winMeter && winMeter->color.a > 0;
    return isSeen ? Integration::CoinUtils::ConvertCoinStringToNumber(winMeter->text) : 0;
  }
  void SumUpTheReplies() {
    using namespace Integration;
    INetworkManager::Instance()
        ->SelectProxy(ServerProxy::RGS)
        ->ServerMessageEvent.Add({&watcher, [this](const INetworkData& reply) {
                                    const auto won = ValueOr<std::int64_t>(
                                        reply["data"]["spinResult"]["SpinResult"]["Winnings"]["Total"], 0);
                                    paid += won;
                                    wins += won > 0;
                                  }});
  }
  static std::int64_t GreatWin() {
    return 9 * Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentTotalWager();
  }
  // How many great wins the casino has shown.
  int Celebrated() const {
    return server.Acknowledged("BigWinEvent " + game) + server.Acknowledged("ProgressiveJackpotHit " + game);
  }
  // It counts up. Only a new spin clears it.
  void WatchTheWin() {
    world->ReadyToDraw.Add({&watcher, [this] {
                              const std::int64_t now = Win();
                              if (now < shown && (now > 0 || isCleared)) {
                                falls += fmt::format("{} after {}, ", now, shown);
                              }
                              isCleared |= now < shown;
                              const bool isCelebrated = Integration::ICasinoManager::Instance()->PopupQueued();
                              if (isCelebrated && now > 0 && now != shown) counted.insert(now);
                              shown = now;
                            }});
    // What each fall wins is counted before the next one. The casino praises it all in the end.
    for (auto* falls : player->FindAll<Games::Shared::CascadingWinController>()) {
      falls->CascadesCompleteEvent.Add({&watcher, [this] { counted.clear(); }});
    }
  }

  // Reel by reel: "M1 WW F3 / F2 SC M1 / "
  std::string SymbolsInView() {
    std::string symbols;
    for (const auto* reel : player->FindAll<Games::Shared::IReel>()) {
      for (const auto& symbol : reel->DisplayingSymbols()) symbols += symbol->symbolName + " ";
      symbols += "/ ";
    }
    return symbols;
  }

  // What stands on a wedge is what it pays.
  void ExpectTheWheelIsHonest() {
    for (const auto& outcome : machine["outcomes"].Items()) {
      if (!outcome["then"]) continue;
      const auto& wedge = outcome["then"][0]["SpinResult"]["WheelBonusParameters"];
      if (!wedge || wedge["WedgeType"]) continue;  // those with a type have pictures
      const std::string name = "Wedge" + std::to_string(wedge["WedgeStops"].Int());
      EXPECT_EQ(TextOf(name), std::to_string(wedge["WedgeBaseValue"].Int())) << name;
    }
  }

  // There is less room beside the reels.
  void ExpectEachWordFitsATablet() {
    const glm::vec2 usual = Screen::Size(), tablet(1024, 768);
    Screen::Set(tablet);
    player->Watch(0.5f);
    for (const auto* label : player->Find("Machine")->AllBelow<Label>()) {
      const Rect text = label->TextBounds();
      const auto toScreen = [&](glm::vec2 end) {
        return Camera::Main()->WorldToScreen(label->Owner().ToWorld(glm::vec3(end, 0))).x;
      };
      EXPECT_GE(toScreen(text.min), 0) << Identify(*label) << ": " << label->text;
      EXPECT_LE(toScreen(text.max), tablet.x) << Identify(*label) << ": " << label->text;
    }
    Screen::Set(usual);
    player->Watch(0.5f);
  }

  // What the player may take now. An introduction only waits until he has read it, and doesn't come again.
  static std::vector<const Component*> Offers() {
    std::vector<const Component*> offers;
    for (const auto* offer : Games::Shared::IOffer::AllWaiting()) {
      const auto* const component = dynamic_cast<const Component*>(offer);
      const bool isIntroduction = dynamic_cast<const Games::Shared::FreeGames::PressToStartController*>(offer);
      const auto mark = component->Owner().GetAbove<Games::Shared::DiffersEachTime>();
      const bool comesOnce = mark && mark->when == Standing::When::OfferedOnce;
      if (offer->WhatToTouch() && !isIntroduction && !comesOnce) offers.push_back(component);
    }
    return offers;
  }
  // By their names and, where there are several, the numbers by which the server knows them.
  static std::set<std::string> Offered() {
    std::set<std::string> offered;
    for (const auto* offer : Offers()) {
      const auto* const pick = dynamic_cast<const Practice::IPickButton*>(offer);
      offered.insert(Identify(*offer) + (pick ? " " + std::to_string(pick->PickIndex()) : ""));
    }
    return offered;
  }
  static std::string PathOf(const SceneObject* object) {
    return object ? PathOf(object->Parent()) + "/" + object->name : "";
  }

  // What he may touch now to answer so. Nullptr when there is nothing yet.
  SceneObject* ButtonFor(const std::string& answer) {
    for (const auto* pick : OpenPicks()) {
      if (std::to_string(pick->PickIndex()) == answer) return &pick->GameObject();
    }
    for (const auto* screen : player->FindAll<Games::Shared::BonusPickScreenSceneController>()) {
      for (const auto& pick : screen->pickButtons) {
        if (screen->WaitsForThePlayer() && pick.pick == answer) return &pick.button->Owner();
      }
    }
    return nullptr;
  }
  // Where an answer to the outcome leads, as Choice tells it.
  std::string WayAfter(const Practice::Json& outcome, const std::string& answer) const {
    Practice::Json kept;
    Practice::Seat seat(machine, kept, 0);
    Engine::Random random(1);
    seat.Begin(outcome, 1);
    seat.Spin(random);
    seat.Spin(random, answer);
    return answer + Choice::WayOn(seat.LastSpin());
  }

  // What stands there while he does nothing, and what he has won.
  Standing LookAround() {
    Standing standing(false, Standing::When::ComingBack);
    Object viewer;
    world->ReadyToDraw.Add({&viewer, [&] {
                              Engine::Random::Shared() = Engine::Random(1);
                              if (!standing.IsDue()) return;
                              standing.LookAt(player->FindAll<Games::Shared::SceneBase>());
                              standing.Note("Win", FormatNumber(Win(), "n0"));
                            }});
    player->Watch(4);
    return standing;
  }

  // The server won't go on, or won't begin, if the player is home before. The game closes, and he opens it again.
  void BeRefused() {
    const auto isOpen = [] { return Integration::IGameLayer::Instance()->Loaded(); };
    server.RefuseNext("machine/spin");
    for (int tries = 0; tries < 200 && isOpen(); ++tries) {
      if (Practice::ComeHome(*player, 0.5f)) player->Tap("Spin");
    }
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Accept"));
    ASSERT_TRUE(player->WaitUntil(isOpen, 10));
  }

  const std::string game = GetParam();
  const Practice::Machine machine{"practice/server/data/machines/" + game + ".json"};  // with all that it extends
  Object watcher;
  Ref<Label> winMeter;
  // Only a bet takes coins away. What it wins at once may hide it.
  int bets = 0;
  std::int64_t purse = 0;
  const Platform::Poller cashier{[this] {
    const std::int64_t before = std::exchange(purse, server.Coins());
    if (purse < before) ++bets;
  }};
  std::int64_t paid = 0, shown = 0;  // by the spin and all that it has brought
  size_t wins = 0;                   // how many spins have paid that
  bool isCleared = false;
  std::string falls;
  std::set<std::int64_t> counted;  // by the dash, while the casino is about to do so
};

TEST_P(EveryGameTest, PaysWhatTheServerSays) {
  Look("game " + game);
  std::set<std::string> seen;
  WatchTheWin();
  StillWins stillWins(world->Root());
  CurtainWatch curtain(world->Root());
  HalfHidden symbols(world->Root());
  const SavedBonus bonus;
  Object viewer;
  world->ReadyToDraw.Add({&viewer, [&] {
                            stillWins.Watch();
                            curtain.Watch();
                          }});
  const std::int64_t greatWin = GreatWin();
  for (const auto& outcome : machine["outcomes"].Items()) {
    SCOPED_TRACE(outcome["name"].Text());
    counted.clear();
    paid = 0;
    wins = 0;
    isCleared = false;
    server.DealNext({outcome["name"].Text()});
    ASSERT_TRUE(player->Tap("Spin"));
    const bool isNew = outcome["feature"] && seen.insert(outcome["feature"].Text()).second;
    for (int picture = 1; isNew && picture < 9 && !Practice::ComeHome(*player, 4); ++picture) {
      Look(fmt::format("game {} {} {}", game, outcome["name"].Text(), picture));
      if (player->Find("Wedge0")) ExpectTheWheelIsHonest();
    }
    ComeHome();
    if (HasFatalFailure()) return;
    symbols.Look();
    EXPECT_EQ(symbols.Take(), "");
    ExpectTheBalanceOfTheServer();
    ExpectTheWayOutIsOpen();
    // Some games also save what is true at home, and the server may first hear that he is there.
    if (outcome["feature"]) {
      player->WaitUntil([&] { return bonus.saved.empty(); }, 5);
      EXPECT_EQ(bonus.saved, "") << "a server that keeps it opens the game there the next time";
    }
    EXPECT_EQ(stillWins.Take(), "");
    player->WaitUntil([&] { return !curtain.IsLooking(); }, 2);
    EXPECT_EQ(curtain.Take(), "") << "came only after the curtain. " << Standing::advice;
    if (!outcome["feature"] && paid >= greatWin) {
      EXPECT_LE(counted.size(), wins) << "the casino counts these coins";
    }
    if (game == "DOV_GiftBox") continue;  // the parcels have the dash for themselves
    player->WaitUntil([&] { return shown == paid; }, 5);
    EXPECT_EQ(shown, paid);
    EXPECT_EQ(std::exchange(falls, ""), "");
  }
}

// Only a reel that may bring a win breaks the beat.
TEST_P(EveryGameTest, LandsItsReelsInAnEvenBeat) {
  player.emplace(*world);  // somebody who listens
  std::vector<double> landings;
  for (auto* reels : player->FindAll<Games::Shared::ReelContainerBase>()) {
    reels->ReelBounced.Add({&watcher, [&](int) { landings.push_back(Platform::Time::Now()); }});
  }
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  AwaitTheEndOfTheSpin();
  if (player->FindAll<Games::Shared::ReelContainerBase>().empty()) GTEST_SKIP() << "it has none";
  ASSERT_GT(landings.size(), 2);
  double shortest = 1, longest = 0;
  for (size_t i = 1; i < landings.size(); ++i) {
    const double gap = landings[i] - landings[i - 1];
    if (gap == 0 || gap > 0.5) continue;  // some land together
    shortest = std::min(shortest, gap);
    longest = std::max(longest, gap);
  }
  EXPECT_LT(longest - shortest, 0.04) << shortest << " to " << longest;
}

// Where his choice decides how the game goes on, he gets what he has chosen, and each leads home.
TEST_P(EveryGameTest, LetsThePlayerChoose) {
  if (game == "DOV_GiftBox") GTEST_SKIP() << "its own test refuses the offers";
  bool hasChoice = false;
  for (const auto& outcome : machine["outcomes"].Items()) {
    const std::string name = outcome["name"].Text();
    if (!outcome["then"] || !outcome["then"][0]["answers"]) continue;
    hasChoice = true;
    const auto& choices = outcome["then"][0]["answers"].Members();
    for (const auto& [answer, branch] : choices | std::views::drop(1)) {  // the first is everybody's
      SCOPED_TRACE(name + " " + answer);
      server.DealNext({name});
      ASSERT_TRUE(player->Tap("Spin"));
      Choice choice;
      const auto isMade = [&] {
        SceneObject* const button = ButtonFor(answer);
        if (button) player->Tap(*button);  // it may still be coming in
        return !choice.made.empty();
      };
      ASSERT_TRUE(player->WaitUntil(isMade, 60, 0.25f));
      EXPECT_EQ(choice.made, WayAfter(outcome, answer));
      ComeHome();
      ExpectTheBalanceOfTheServer();
    }
  }
  if (!hasChoice) GTEST_SKIP() << "it has none";
}

// Who taps all the time ends what may be ended, and nothing else: he comes home from everywhere, and loses nothing.
TEST_P(EveryGameTest, LetsThePlayerBeImpatient) {
  for (const auto& outcome : machine["outcomes"].Items()) {
    if (!outcome["feature"]) continue;
    SCOPED_TRACE(outcome["name"].Text());
    server.DealNext({outcome["name"].Text()});
    ASSERT_TRUE(player->Tap("Spin"));
    int taps = 0;
    while (++taps < 400 && !Practice::ComeHome(*player, 0.3f)) {
      player->Tap("Spin");
      if (taps % 100 == 0) Practice::PutsAside(*player);  // his level has opened something
    }
    ASSERT_LT(taps, 400);
    ExpectTheBalanceOfTheServer();
  }
}

// Whatever leads elsewhere: the line breaks in the middle of it, the app is closed, or the server refuses something, at
// any moment. The player comes home, and has what the server says. What he has seen to its end doesn't come back.
TEST_P(EveryGameTest, GoesOnAfterAnyInterruption) {
  const auto& outcomes = machine["outcomes"].Items();
  const auto features =
      std::count_if(outcomes.begin(), outcomes.end(), [](const auto& each) { return each["feature"]; });
  const auto mishaps = std::clamp<std::ptrdiff_t>(12 / std::max<std::ptrdiff_t>(features, 1), 1, 4);  // of each
  Engine::Random random(std::hash<std::string>()(game));  // in each game at other moments
  std::map<std::string, int> played;
  for (const auto& outcome : outcomes) {
    if (!outcome["feature"] || ++played[outcome["feature"].Text()] > 3) continue;  // a wheel has sixteen wedges
    const std::string name = outcome["name"].Text();
    SCOPED_TRACE(name);
    bets = 0;
    server.DealNext({name});
    ASSERT_TRUE(player->Tap("Spin"));
    for (int i = 0; i < mishaps; ++i) {
      Practice::ComeHome(*player, random.Range(0.0f, 8.0f));
      switch (random.Range(0, 3)) {
        case 0:
          server.DropConnections();
          break;
        case 1:
          Kill();
          OpenTheGame();
          break;
        default:
          BeRefused();
      }
    }
    ComeHome();
    ExpectTheBalanceOfTheServer();
    EXPECT_LE(bets, 1) << "what goes on costs nothing";
    const std::string symbols = SymbolsInView();
    player->Watch(0.5f);  // until the server has heard that he is home
    Kill();
    OpenTheGame();
    const bool isHome = Practice::ComeHome(*player, 0);
    if (!isHome) Look("again " + game + " " + name);
    EXPECT_TRUE(isHome);
    EXPECT_EQ(SymbolsInView(), symbols);
    ExpectTheBalanceOfTheServer();
    TakeLog();  // a game may say that it goes on
  }
}

// Whoever takes his time is more often away when something waits for him than while something moves. He is offered it
// again, and what he has taken before is his. A great win is celebrated all the same.
TEST_P(EveryGameTest, OffersAgainWhatHasWaited) {
  const auto isOffered = [&] {
    player->WaitUntil([&] { return !Offers().empty() || Practice::ComeHome(*player, 0); }, 200, 0.25f);
    return !Offers().empty();
  };
  // Those with the most in them come first, and then what has something that none of them had.
  std::vector<const Practice::Json*> outcomes;
  for (const auto& outcome : machine["outcomes"].Items()) outcomes.push_back(&outcome);
  std::ranges::sort(outcomes, std::greater(),
                    [](const auto* outcome) { return std::pair(WordsOf(*outcome).size(), outcome->Write().size()); });
  std::set<std::string> known;
  std::map<std::string, int> closed;  // by where he was
  for (const auto* outcome : outcomes) {
    std::set<std::string> words = WordsOf(*outcome);
    if (std::ranges::includes(known, words)) continue;
    known.merge(words);
    const std::string name = (*outcome)["name"].Text();
    SCOPED_TRACE(name);
    paid = 0;
    const int celebrated = Celebrated();
    server.DealNext({name});
    ASSERT_TRUE(player->Tap("Spin"));
    while (isOffered()) {
      // Twice at each place: the second time he has taken something there.
      if (++closed[PathOf(Offers().front()->Owner().Parent())] <= 2) {
        player->Watch(1);
        const auto offered = Offered();
        if (offered.empty()) continue;
        const Standing before = LookAround();
        Kill();
        OpenTheGame();
        player->WaitUntil([&] { return Offered() == offered; }, 20, 0.1f);
        ASSERT_EQ(Offered(), offered);
        player->Watch(2);
        std::string differences = LookAround().ComparedTo(before, 6, 6);
        if (!differences.empty()) differences = LookAround().ComparedTo(before, 6, 6);  // it may still come in
        EXPECT_EQ(differences, "") << Standing::advice;
      }
      const auto isTaken = [&, offered = Offered()] {
        Practice::TakesWhatIsOffered(*player);
        return Offered() != offered;
      };
      ASSERT_TRUE(player->WaitUntil(isTaken, 25, 0.25f)) << "later it goes on by itself";
    }
    ComeHome();
    ExpectTheBalanceOfTheServer();
    EXPECT_TRUE(paid < GreatWin() || Celebrated() > celebrated) << "nobody celebrates " << paid;
  }
}

// Whoever closes the app in a bonus finds in WIN what he has won so far, also on the lines of the spin that has led to
// it.
TEST_P(EveryGameTest, RemembersTheWin) {
  if (game == "DOV_GiftBox") GTEST_SKIP() << "the parcels have the dash for themselves";
  server.DealLineWinsBesides(true);
  Engine::Random random(std::hash<std::string>()(game));
  std::set<std::set<std::string>> known;
  for (const auto& outcome : machine["outcomes"].Items()) {
    if (!outcome["feature"] || !known.insert(FeaturesOf(outcome)).second) continue;
    const std::string name = outcome["name"].Text();
    SCOPED_TRACE(name);
    server.DealNext({name});
    ASSERT_TRUE(player->Tap("Spin"));
    std::int64_t seen = 0;
    for (int closed = 0; closed < 5 && !Practice::ComeHome(*player, random.Range(0.5f, 6.0f)); ++closed) {
      seen = Win();
      const std::int64_t before = server.WonAt(game).before;
      Kill();
      winMeter = nullptr;
      OpenTheGame();
      // At home it is gone when he has seen how it was counted.
      const auto isAtHome = [&] { return seen > 0 && Offers().empty() && Practice::ComeHome(*player, 0); };
      EXPECT_TRUE(player->WaitUntil([&] { return Win() >= before; }, 6, 0.25f) || isAtHome())
          << Win() << " instead of " << before << ", closed " << closed + 1;
      EXPECT_LE(Win(), server.WonAt(game).inAll) << "closed " << closed + 1;
      // What he has seen last may be counted, or even played, once more.
      const auto isAsBefore = [&] { return Win() >= seen || !Offers().empty() || isAtHome(); };
      EXPECT_TRUE(player->WaitUntil(isAsBefore, 20, 0.25f)) << Win() << " instead of " << seen;
    }
    ComeHome();
    player->Watch(1);
    const std::int64_t all = server.WonAt(game).inAll;
    EXPECT_TRUE(Win() == all || (Win() == 0 && seen > 0)) << Win() << " instead of " << all;
    ExpectTheBalanceOfTheServer();
  }
  TakeLog();  // a game may say that it goes on
}

TEST_P(EveryGameTest, TellsItsRules) {
  ExpectEachWordFitsATablet();
  SceneObject* const canvas = player->Find("GameRules")->Child("Canvas");
  const auto isOpen = [&] { return canvas->Active(); };
  const auto button = [&](const char* name) -> SceneObject& { return *canvas->Child(name); };
  const auto cabinet = Integration::CabinetInterface::ICabinetManager::Instance();
  const auto& pays = player->Find("GameRules")->Get<Games::Shared::GameRulesPaytable>()->pays;
  const std::pair<const char*, std::function<void()>> waysOut[] = {
      {"the button", [&] { player->Tap(button("Close")); }},
      {"the back key", [&] { player->GoBack(); }},
      {"patience", [&] { player->Watch(61); }},
  };
  for (const auto& [name, leave] : waysOut) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(player->Tap("Info"));
    ASSERT_TRUE(player->WaitUntil(isOpen, 1));
    player->Watch(0.5f);
    for (const auto* line : player->FindAll<Games::Shared::PaylineDiagram>()) EXPECT_FALSE(line->pattern.empty());
    std::int64_t better = std::numeric_limits<std::int64_t>::max();
    for (const auto* entry : player->FindAll<Games::Shared::PaytableEntry>()) {
      const float halfLine = entry->text->fontSize / 2;  // the space around the lines
      EXPECT_LE(entry->text->TextBounds().Size().y - halfLine, entry->Owner().Rect()->Size().y) << entry->text->text;
      const auto known = std::ranges::find(pays, entry->symbolPlace->GetBelow<Games::Shared::Symbol>()->symbolName,
                                           &Games::Shared::GameRulesPaytable::SymbolPays::symbol);
      if (known == pays.end() || known->linePays.empty()) continue;
      const std::int64_t most = known->linePays.back() * cabinet->GetCurrentDashConfiguration().WagerPerLine;
      EXPECT_NE(entry->text->text.find(FormatNumber(most, "n0")), std::string::npos) << entry->text->text;
      EXPECT_LE(most, std::exchange(better, most)) << "the best comes first";
    }
    EXPECT_LT(better, std::numeric_limits<std::int64_t>::max()) << "nothing says what is paid";
    Look("rules " + game + " 1");
    player->Swipe({-240, 0});
    EXPECT_TRUE(button("Back").Active()) << "pages can be swiped";
    int page = 2;
    Look("rules " + game + " 2");
    for (; button("Next").Active(); ++page) {
      player->Tap(button("Next"));
      Look("rules " + game + " " + std::to_string(page + 1));
    }
    leave();
    player->Watch(0.5f);
    player->Tap("IncreaseBet");
    EXPECT_FALSE(isOpen());
    EXPECT_TRUE(player->Find("Machine"));
    EXPECT_FALSE(Integration::ICasinoManager::Instance()->PopupActive());  // the back key did nothing else
  }
  Spin("loss");
  ExpectTheBalanceOfTheServer();
}

INSTANTIATE_TEST_SUITE_P(Games, EveryGameTest, testing::ValuesIn(GameNames()),
                         [](const auto& game) { return game.param; });
