#include "FromJson.h"
#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/_3HlvnMoor_5R/JackpotReels.h"

namespace Games::_3HlvnMoor_5R {

class WindowSource : public Component, public virtual Shared::IDataReceived<Shared::SymbolNames> {};

// Lanterns hang on the first three reels.
class _3HlvnMoor_5RLanternsTest : public Shared::StepTest {
 protected:
  _3HlvnMoor_5RLanternsTest() {
    lanterns.symbolWindowForwarder = &window;
    wins.overlayDataForwarders = {&lanterns};
    glow.overlayForwarder = &lanterns;
    glow.winsForwarder = &wins;
    glow.jackpotWonCondition = &hasWon;
    for (int reel = 0; reel < 5; ++reel) glow.reelGlow.push_back(&stage.AddChild("Glow", false));
    Frames(1);
  }

  // Which reels glow after a reply with these wins, and whether the game goes on.
  std::string Show(const std::string& overlayWins) {
    const auto reply =
        FromJson(R"({"SpinResult":{"Overlays":{"PresentationPosition":{"0":["Key"],"1":["Key"],"2":["Key"]}},
        "Winnings":{"OverlayWins":)" +
                 overlayWins + "}}}");
    wins.PreDataForwarded("machine/spin");
    lanterns.PreDataForwarded("machine/spin");
    window.DataReceived({{"A"}, {"A"}, {"A"}, {"A"}, {"A"}});
    lanterns.ForwardData(reply["SpinResult"]);
    wins.ForwardData(reply);
    glow.PerformDelayAction(Done());
    std::string lit;
    for (const auto& each : glow.reelGlow) lit += each->Active() ? "*" : "-";
    return lit + Diary();
  }

  WindowSource& window = stage.Add<WindowSource>();
  Shared::OverlayDataForwarder& lanterns = stage.Add<Shared::OverlayDataForwarder>();
  THMMultiOverlayWinForwarder& wins = stage.Add<THMMultiOverlayWinForwarder>();
  Shared::SetableCondition& hasWon = stage.Add<Shared::SetableCondition>();
  DelayedJackpotReelGlowAnimation& glow = stage.Add<DelayedJackpotReelGlowAnimation>();
};

TEST_F(_3HlvnMoor_5RLanternsTest, LightTheReelsOnWhichTheyHaveWon) {
  const std::string two = R"({"0":{"WinType":4,"WinName":"FreeProgOverlay","Locations":[[0,0]]},
                              "1":{"WinType":4,"WinName":"Progressive","Locations":[[1,0],[2,0],[4,0]]}})";
  EXPECT_EQ(Show(two), "-----.") << "the jackpot was another one";
  hasWon.SetPasses(true);
  EXPECT_EQ(Show(two), "-**--") << "not the first, which hangs there anyway, nor where none hangs; and they glow on";
  glow.InterruptReset(true);  // which answers whoever waited
  glow.Cleanup();
  glow.interruptOnStart = true;
  EXPECT_EQ(Show(R"({"0":{"WinType":4,"WinName":"FreeProgOverlay","Locations":[[0,0]]},
                     "1":{"WinType":4,"WinName":"FreeProgOverlay","Locations":[[1,0]]}})"),
            "-*---..")
      << "only the first of that name is left out";
}

}  // namespace Games::_3HlvnMoor_5R
