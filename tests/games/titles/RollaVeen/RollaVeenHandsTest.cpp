/*
 * Sends server replies through forwarders to the dice, the win boxes and the pay board of
 * RollaVeen, and checks the sprites and texts that come out. Each controller is wired on an
 * inactive object and switched on before its first reply. The last test leaves the scene aside and
 * lets the practice machine name the hands. Cards are numbered alike in both parts, thirteen
 * values to a suit.
 */
#include "FromJson.h"
#include "TestCabinet.h"
#include "WorldTest.h"
#include "games/titles/RollaVeen/Dice.h"
#include "games/titles/RollaVeen/HandWins.h"
#include "games/titles/RollaVeen/PaySchedule.h"
#include "practice/server/Machine.h"

namespace Games::RollaVeen {

using Integration::CabinetInterface::ICabinetManager;
using Integration::CabinetInterface::TestCabinet;

namespace {

class RollaVeenHandsTest : public WorldTest {
 protected:
  RollaVeenHandsTest() { ICabinetManager::Use<TestCabinet>(); }
  Label& AddLabel(const std::string& name) { return stage.AddChild(name).Add<Label>(); }
};

// A card by its suit and value, as the deck counts them.
std::string Card(int suit, int value) { return std::to_string(suit * 13 + value); }

}  // namespace

TEST_F(RollaVeenHandsTest, ShowTheCardsThatWereThrown) {
  Sprite suits[4], values[13];
  auto& forwarder = stage.Add<RollaVeenWindowForwarder>();
  // One die on the first reel and two on the second, the same shape as the window in the reply.
  forwarder.pokerWindowDimensions = {1, 2};
  auto& dice = stage.AddChild("Dice", false).Add<RollaVeenController>();
  dice.rollaVeenWindowForwarder = &forwarder;
  for (Sprite& suit : suits) dice.diceSuits.push_back(&suit);
  for (Sprite& value : values) dice.diceValues.push_back(&value);
  for (int die = 0; die < 3; ++die) {
    dice.rollaVeen.push_back({&stage.AddChild("Suit").Add<SpriteRenderer>(),
                              &stage.AddChild("Value").Add<SpriteRenderer>(),
                              &stage.AddChild("Die").Add<ClipPlayer>()});
  }
  dice.Owner().SetActive(true);
  // A result without a window is no throw and must not count as received.
  forwarder.ForwardData(FromJson(R"({"SpinResult": {}})"));
  EXPECT_FALSE(dice.DataReceived);
  forwarder.ForwardData(FromJson(R"({"SpinResult": {"SymbolWindow": {"0": [0], "1": [38, 51]}}})"));
  EXPECT_TRUE(dice.DataReceived);
  dice.SetRollaVeen();
  // The suit is the card divided by 13, the value is the remainder: 38 gives 2 and 12, 51 gives 3
  // and 12. Suit 2 colours its value red, suits 0 and 3 don't.
  const struct {
    size_t suit, value;
    float red;
  } shown[] = {{0, 0, 0}, {2, 12, 1}, {3, 12, 0}};
  for (size_t die = 0; die < 3; ++die) {
    EXPECT_EQ(dice.rollaVeen[die].suitFront->sprite, dice.diceSuits[shown[die].suit]) << die;
    EXPECT_EQ(dice.rollaVeen[die].valueFront->sprite, dice.diceValues[shown[die].value]) << die;
    EXPECT_EQ(dice.rollaVeen[die].valueFront->color.r, shown[die].red) << die;
  }
}

TEST_F(RollaVeenHandsTest, StandOutWithWhatTheyPay) {
  auto& wins = stage.Add<Shared::WinsForwarder>();
  auto& cycle = stage.AddChild("Hands", false).Add<RollaVeenWinCycleController>();
  cycle.winsForwarder = &wins;
  cycle.diceOffsetZPosition = -4;
  for (int line = 0; line < 2; ++line) {
    cycle.diceWinBoxes.push_back({&stage.AddChild("Box", false), &AddLabel("Hand"), &AddLabel("Coins")});
    cycle.diceWinningLines.push_back({{&stage.AddChild("Die")}});
  }
  cycle.Owner().SetActive(true);
  int finished = 0;
  const auto present = [&] { cycle.PerformDelayAction({&stage, [&](Shared::IDelayElement&) { ++finished; }}); };
  // Without a win the callback must come at once, or whoever waits for the win cycle would be held
  // up.
  present();
  EXPECT_EQ(finished, 1) << "nothing has won";

  // Win 1 goes to the box with index 1. There is no box for 7, so that win isn't shown.
  wins.ForwardData(FromJson(R"({"SpinResult": {"Winnings": {"Total": 2500, "PaylineWins": {
      "1": {"WinType": 2, "WinName": "Flush", "Amount": 2000}, "7": {"WinType": 2, "WinName": "Pair", "Amount": 500}}}}})"));
  present();
  EXPECT_FALSE(cycle.StartWinCycle());
  Frames(3);
  EXPECT_EQ(finished, 2);
  EXPECT_FALSE(cycle.diceWinBoxes[0].winBoxObject->Active());
  EXPECT_TRUE(cycle.diceWinBoxes[1].winBoxObject->Active());
  EXPECT_EQ(cycle.diceWinBoxes[1].payLabelText->text + cycle.diceWinBoxes[1].payValueText->text, "FLUSH2,000");
  EXPECT_EQ(cycle.diceWinningLines[1].diceWinArray[0]->localPosition.z, -4);
  cycle.HideAllWinBoxes();
  EXPECT_FALSE(cycle.diceWinBoxes[1].winBoxObject->Active());
  EXPECT_EQ(cycle.diceWinningLines[1].diceWinArray[0]->localPosition.z, 0);
}

TEST_F(RollaVeenHandsTest, PayByTheBetOnALine) {
  struct Dash : TestCabinet {
    Integration::CabinetInterface::DashConfiguration GetCurrentDashConfiguration() const override {
      return {.WagerPerLine = 100};
    }
  };
  ICabinetManager::Use<Dash>();
  auto& forwarder = stage.Add<RollaVeenPaysForwarder>();
  auto& board = stage.AddChild("Board", false).Add<RollaVeenPaysController>();
  board.rollaVeenPaysForwarder = &forwarder;
  board.rollaVeenPays = {{"Flush", &AddLabel("Flush")}, {"Unknown", &AddLabel("Unknown")}};
  board.betAmountChiclets = {&AddLabel("Chip")};
  board.Owner().SetActive(true);
  // A pay is the hand's factor times the coins on a line: 40 * 2500 = 100,000. The empty name, the
  // word in place of a number and the empty bet stop must not upset the rest.
  forwarder.ForwardData(FromJson(
      R"({"PokerPaysTable": {"Flush": 40, "": 3, "Name": "x"}, "BetStops": [{}, {"perLine": 2500}, {"perLine": 100}]})"));
  EXPECT_EQ(board.rollaVeenPays[0].payValueText->text + " " + board.betAmountChiclets[0]->text, "100,000 2.5K");
  // Index 5 lies past the three stops. The dash and the last stop both say 100 per line, which
  // makes 40 * 100 = 4,000.
  ICabinetManager::Instance()->BetIndexChangedEvent(5, false);
  EXPECT_EQ(board.rollaVeenPays[0].payValueText->text + " " + board.betAmountChiclets[0]->text, "4,000 100")
      << "the server may have sent other bets meanwhile";
}

TEST(RollaVeenCardsTest, MakeHands) {
  const Practice::Machine machine("practice/server/data/machines/RollaVeen.json");
  // The order of the cards doesn't matter. Value 12 is high next to 10 and 11 and low next to 0
  // and 1, but 11, 12, 0 is no straight. A pair of 9 pays, a pair of 8 doesn't.
  const struct {
    std::vector<std::string> cards;
    std::string hand;
  } cases[] = {{{Card(1, 12), Card(1, 10), Card(1, 11)}, "RoyalFlush"},
               {{Card(0, 5), Card(0, 7), Card(0, 6)}, "StraightFlush"},
               {{Card(0, 0), Card(2, 0), Card(3, 0)}, "ThreeOfAKind"},
               {{Card(3, 0), Card(3, 7), Card(3, 12)}, "Flush"},
               {{Card(3, 2), Card(0, 0), Card(3, 1)}, "Straight"},
               {{Card(3, 1), Card(0, 12), Card(3, 0)}, "Straight"},
               {{Card(3, 11), Card(0, 12), Card(3, 0)}, ""},
               {{Card(3, 9), Card(0, 3), Card(1, 9)}, "Pair"},
               {{Card(3, 8), Card(0, 3), Card(1, 8)}, ""}};
  for (const auto& [cards, hand] : cases) {
    Practice::Machine::Window window;
    for (int reel = 0; reel < 3; ++reel)
      window.push_back({Card(reel % 2, reel * 4), cards[static_cast<size_t>(reel)], Card(1 - reel % 2, 1 + reel * 4)});
    std::string found;
    for (const auto& win : machine.WinsIn(window, machine.BetAt(0))) {
      if (win.line == 0) found = win.name;
    }
    EXPECT_EQ(found, hand);
  }
}

}  // namespace Games::RollaVeen
