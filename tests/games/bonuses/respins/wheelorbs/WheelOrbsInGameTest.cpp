/*
 * Plays a game with held balls through the whole app, from their landing over the turns and the
 * wheels in some of them to the final sum, also with restarts and a refused request in between. A
 * listener on the server's replies keeps what was paid and how many wheels are to come, and the
 * tests hold the screens against that. Balls writes the reels as text, Held picks the balls out of
 * it, and Bonus gives the scene that the questions about turns and presses go to. For one test an
 * interpreter rewrites the reply that ends the bonus, so that free games follow.
 */
#include <fmt/format.h>

#include "Interpreter.h"
#include "app/AppTest.h"
#include "games/bonuses/respins/wheelorbs/SkdWheelController.h"
#include "integration/INetworkManager.h"
#include "practice/server/Json.h"

using namespace Games::Shared;
using Integration::INetworkData;

// Balls that stay on the reels, and the wheels in them, as a player sees them. Pictures are in build/road.
class WheelOrbsInGameTest : public AppTest {
 protected:
  void SetUp() override { Open(); }
  // Also called after Kill, and so it goes the whole way from the start to the open game and adds
  // the listener again.
  void Open() {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame("OmbreVashaClones");
    Integration::INetworkManager::Instance()
        ->SelectProxy(Integration::ServerProxy::RGS)
        ->ServerMessageEvent.Add({&listener, [this](const INetworkData& reply) {
                                    const INetworkData result = reply["data"]["spinResult"]["SpinResult"];
                                    const INetworkData total = result["Winnings"]["Total"];
                                    paid += total ? total.GetLongData() : 0;
                                    // Replaced and not added up. A reply without wheels leaves the
                                    // number alone, so it lasts while the wheels are played one by
                                    // one.
                                    if (const INetworkData wheels = result["Winnings"]["WheelWins"]) {
                                      wheelsToCome = static_cast<int>(wheels.ChildData().size());
                                    }
                                  }});
  }
  // Sets paid to zero before the press, so that it holds just what the replies since then have
  // brought.
  void SpinFor(const std::string& outcome) {
    paid = 0;
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
  }

  // Joins all parts that are in the scene, so a ball that showed a value and a jackpot at once
  // would read as both and match neither.
  static std::string TextOn(const SkdSymbol& ball) {
    std::string texts;
    for (const char* part : {"Value", "Jackpot0", "Jackpot1", "Jackpot2", "Jackpot3"}) {
      const SceneObject* const text = ball.Owner().Child(part);
      if (text->ActiveInScene()) texts += text->Get<Label>()->text;
    }
    return ball.wheelLabel->Running() ? texts + "WHEEL" : texts;
  }
  // By column and row, and what lies between them: "M1 0.1 200, F3 F2 3.0 WHEEL, "
  std::string Balls() {
    std::string balls;
    for (const auto* reels : player->FindAll<ReelContainer>()) {
      // More than five reels are cells, three to a column: cell 10 is column 10 / 3 = 3 and row 10
      // % 3 = 1, written 3.1 just as row 1 of reel 3 is in the base game.
      const bool areCells = reels->ReelCount() > 5;
      for (int i = 0; i < reels->ReelCount(); ++i) {
        for (int row = 0; row < reels->Reel(i)->ReelHeight(); ++row) {
          const auto symbol = reels->Reel(i)->GetSymbol(row);
          const auto ball = symbol.As<SkdSymbol>();
          // Only a ball gets a comma after it, and that is the mark by which Held finds it.
          balls += ball ? fmt::format("{}.{} {}, ", areCells ? i / 3 : i, areCells ? i % 3 : row, TextOn(*ball))
                        : symbol->symbolName + " ";
        }
      }
    }
    return balls;
  }

  // "0.1 200", "3.0 WHEEL", without what lies between.
  std::vector<std::string> Held() {
    std::vector<std::string> held;
    const std::string balls = Balls();
    // Reads backwards from each comma, to the blank before the text and then to the one before the
    // cell. In "M1 0.1 200, " the comma is at 10 and the blanks are at 6 and 2, so substr(3, 7)
    // gives "0.1 200".
    for (size_t comma = balls.find(','); comma != std::string::npos; comma = balls.find(',', comma + 1)) {
      const size_t text = balls.rfind(' ', comma);
      // Without a blank before it, rfind returns npos, and adding 1 wraps that round to 0.
      const size_t cell = balls.rfind(' ', text - 1) + 1;  // 0 for the first
      held.push_back(balls.substr(cell, comma - cell));
    }
    return held;
  }

  // Null while the bonus is not open. It is looked up anew on each call, because the scene comes
  // and goes during a test.
  SuperKaldoraScene* Bonus() {
    const auto scenes = player->FindAll<SuperKaldoraScene>();
    return scenes.empty() ? nullptr : scenes.front();
  }
  std::string TurnsLeft() { return Bonus() ? TextOf("Title/Left/Number") : ""; }
  bool WaitsForAPress() { return Bonus() && Bonus()->WaitsForThePlayer(); }
  std::int64_t Win() {
    return Integration::CoinUtils::ConvertCoinStringToNumber(player->Find("Win")->Child("Amount")->Get<Label>()->text);
  }

  Object listener;
  std::int64_t paid = 0;
  int wheelsToCome = 0;
};

TEST_F(WheelOrbsInGameTest, StayWithWhatTheyAreWorth) {
  SpinFor("seven balls");
  const auto* const base = player->Find("Reels")->Get<ReelContainer>();
  ASSERT_TRUE(player->WaitUntil([&] { return base->State() == ReelState::Stopped; }));
  const std::string landed = Balls();
  EXPECT_EQ(std::ranges::count(landed, ','), 7) << landed;
  ASSERT_TRUE(player->WaitUntil([&] { return WaitsForAPress(); }));
  // Compared whole, with the symbols between the balls, so nothing on the reels may change when
  // the bonus takes over.
  EXPECT_EQ(Balls(), landed);
  Look("balls stay");

  // Each press is a turn, if it comes soon enough. Whenever another ball lands, the count begins anew.
  std::string counted = TurnsLeft();
  // Ends as soon as no press is awaited any more, and after 12 turns at the latest.
  for (int turn = 0; turn < 12 && WaitsForAPress(); ++turn) {
    ASSERT_TRUE(player->Tap("Spin"));
    // Gives the press time to be taken. Without this the next wait could end at once, on the state
    // from before the press.
    player->WaitUntil([&] { return !WaitsForAPress(); }, 1);
    // After the last turn no press is awaited again; the balls are presented instead, and that
    // ends the wait as well.
    player->WaitUntil([&] { return WaitsForAPress() || Bonus()->PresentingReel() >= 0; }, 20);
    counted += TurnsLeft();
  }
  // The first 3 was read before any press, and the other three numbers follow one turn each. What
  // comes after them is left open.
  EXPECT_TRUE(counted.starts_with("3323")) << counted;  // two balls, none, one
  std::string told;
  // The text of the last look stays in told, so it need not be read again from a screen that may
  // be gone.
  const auto hears = [&] {
    Practice::TakesWhatIsOffered(*player);
    told = TextOf("Summary/Tell/Panel/Number");
    return !told.empty();
  };
  EXPECT_TRUE(player->WaitUntil(hears, 120));
  EXPECT_EQ(Integration::CoinUtils::ConvertCoinStringToNumber(told), paid);
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(Win(), paid);
}

TEST_F(WheelOrbsInGameTest, AreThereAgainAfterTheAppWasClosed) {
  SpinFor("seven balls");
  ASSERT_TRUE(player->WaitUntil([&] { return WaitsForAPress(); }));
  for (int closed = 0; closed < 2; ++closed) {  // before the first turn, and after it
    // Only the balls are noted, since the symbols between them need not come back.
    const std::vector<std::string> held = Held();
    ASSERT_GE(held.size(), 7u);
    Kill();
    Open();
    ASSERT_TRUE(player->WaitUntil([&] { return WaitsForAPress(); }, 10));
    // It goes on by itself, so there may be more of them by now.
    const std::vector<std::string> now = Held();
    for (const std::string& ball : held) EXPECT_TRUE(std::ranges::count(now, ball)) << ball;
    // The second opening is the last thing to check. After the first one, a turn is played, so
    // that the app is closed again in the middle of the bonus.
    if (closed > 0) break;
    ASSERT_TRUE(player->Tap("Spin"));
    player->WaitUntil([&] { return !WaitsForAPress(); }, 1);
    ASSERT_TRUE(player->WaitUntil([&] { return WaitsForAPress(); }, 20));
  }
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// A spin that has also won free games. Their server has them played after the balls.
class FreeGamesFollow final : public Interpreter {
 public:
  // Stands on the line as long as it lives and leaves it when destroyed, so it has to outlive the
  // spins whose replies it is to change. There is one place only: a second interpreter would push
  // out the first.
  FreeGamesFollow() { onTheLine = this; }
  ~FreeGamesFollow() override { onTheLine = nullptr; }
  std::string Retell(const std::string& text) override {
    Practice::Json reply = Practice::Json::Parse(text);
    const Practice::Json& outcome = std::as_const(reply)["data"]["spinResult"];
    // True only for the reply that ends the bonus, which leads from Base.HoldAndRespin to Base.
    // The turns before it lead elsewhere, and their replies are handed back just as they came.
    const bool isLast =
        outcome["Location"]["Game"].Text() == "Base.HoldAndRespin" && outcome["NextLocation"]["Game"].Text() == "Base";
    if (!isLast) return text;
    // Only the way on is replaced. The winnings in the same reply stay as the server sent them.
    reply["data"]["spinResult"]["NextLocation"] = {{"Game", "FreeGames"}, {"Scene", "FreeGames"}};
    return reply.Write();
  }
};

TEST_F(WheelOrbsInGameTest, LeadOnToFreeGames) {
  const FreeGamesFollow bothAreWon;
  SpinFor("balls everywhere");
  const auto haveBegun = [&] {
    Practice::TakesWhatIsOffered(*player);
    return player->Find("FreeGames/Machine") != nullptr;
  };
  // The test ends as soon as the free games are there. They are not played, because the server's
  // own reply led back to Base.
  EXPECT_TRUE(player->WaitUntil(haveBegun, 60, 0.25f));
}

// Each wheel comes out of its own ball, and goes back there. What the ball shows then is what the wheel has won.
TEST_F(WheelOrbsInGameTest, LetTheirWheelsOutOneAfterAnother) {
  SpinFor("all balls");
  // The reels whose wheels have come out, in that order.
  std::vector<int> cells;
  std::vector<float> wayOut, wayBack;  // how far the wheel was from its ball
  // Measured in the plane, without depth, from the flying part to the reel noted last. It needs a
  // wheel in the scene and at least one entry in cells.
  const auto distance = [&] {
    const auto* const wheel = player->FindAll<SkdWheelController>().front();
    const glm::vec2 at(wheel->wheelParent->Child("Flying")->WorldPosition());
    return glm::distance(at, glm::vec2(Bonus()->reelContainer->reels[cells.back()]->Owner().WorldPosition()));
  };
  // Without a controller the answer is no, so front is never asked of an empty list.
  const auto isOut = [&] {
    const auto wheels = player->FindAll<SkdWheelController>();
    return !wheels.empty() && wheels.front()->wheelParent->ActiveInScene();
  };
  // These keep what the look before has seen, so that each way out and each way back is noted
  // once, at the change.
  bool wasOut = false, wasWaiting = false;
  int paying = 0;
  float last = 0;
  // The first 100 looks go by unchecked, since the bonus has not opened at the start. Later the
  // loop ends when there is no bonus and ComeHome succeeds. ComeHome is not even called while the
  // bonus is open, so it cannot play past a wheel unseen.
  for (int i = 0; i < 12000 && (i < 100 || Bonus() || !Practice::ComeHome(*player, 0.05f)); ++i) {
    if (isOut()) {
      if (!wasOut) {
        // Has to come before distance, which measures to the last entry.
        cells.push_back(Bonus()->PresentingReel());
        wayOut.push_back(distance());
        Look(fmt::format("wheel {} comes out", cells.size()));
      }
      // Kept at each look, because once the wheel is gone there is nothing left to measure. What
      // remains is its distance at the last look.
      last = distance();
      const auto* const wheel = player->FindAll<SkdWheelController>().front();
      const bool waits = wheel->spinButton->WaitsForThePlayer(), pays = player->Find("Prize/Number") != nullptr;
      // The exchange is reached only when a wheel waits, and the flag is not set back, so only the
      // first waiting wheel gets a picture.
      if (waits && !std::exchange(wasWaiting, true)) Look("wheel waits");
      // Counts looks with a prize over all the wheels and hits 20 once, which makes one picture.
      if (pays && ++paying == 20) Look("wheel pays");
    } else if (wasOut) {
      wayBack.push_back(last);
    }
    wasOut = isOut();
    Practice::TakesWhatIsOffered(*player);
    player->Watch(0.05f);
  }
  // With fewer than two wheels, the check of their order would prove nothing.
  ASSERT_GE(wheelsToCome, 2) << "the balls of this outcome hold too few wheels";
  EXPECT_EQ(static_cast<int>(cells.size()), wheelsToCome);
  // The cells may not go down from one wheel to the next: 2, 5, 11 passes, and 5, 2 does not.
  EXPECT_TRUE(std::ranges::is_sorted(cells));
  for (const float away : wayOut) EXPECT_LT(away, 40);
  for (const float away : wayBack) EXPECT_LT(away, 40);
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// The game opens anew, with the wheel that he has not seen spin.
TEST_F(WheelOrbsInGameTest, OfferAWheelAgainThatWasRefused) {
  SpinFor("all balls");
  const auto waits = [&] {
    const auto wheels = player->FindAll<SkdWheelController>();
    return !wheels.empty() && wheels.front()->spinButton->WaitsForThePlayer();
  };
  // Takes offers only as long as no wheel waits. Otherwise it might press the wheel's own button,
  // and the wheel would have spun before the refusal is set.
  const auto comesTo = [&] {
    if (!waits()) Practice::TakesWhatIsOffered(*player);
    return waits();
  };
  ASSERT_TRUE(player->WaitUntil(comesTo, 120));
  player->Watch(0.5f);
  // Set only now that the wheel waits, so that the refusal meets its spin and not an earlier turn.
  server.RefuseNext("machine/spin");
  ASSERT_TRUE(player->Tap("Spin"));
  ComeBackAfterARefusal();
  // The wheel has to wait once more, and only then is the rest played to the end and the balance
  // compared.
  EXPECT_TRUE(player->WaitUntil(comesTo, 60));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}
