/*
 * Tests two things on nudging reels: where jackpot marks are laid on symbols, and how a respin
 * changes the direction of the reels. Both fixtures feed the forwarders with JSON as the server
 * would send it and then ask the controller for its decision. Marks are placed by the rows the
 * symbols will have after the nudge, not by the rows in which they land. The respin depends on the
 * spin's reply and on the marks of the same turn.
 */
#include "TestCabinet.h"
#include "TestCasino.h"
#include "base/commands/play/Machines.h"
#include "games/bonuses/nudges/NudgingReels.h"
#include "games/titles/FizzoWickle/FizzoWickleRespin.h"
#include "games/titles/FizzoWickle/MarksInSymbols.h"

namespace Games::FizzoWickle {

class FizzoWickleMarksTest : public NudgingReels {
 protected:
  FizzoWickleMarksTest() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    auto& list = snacks.Add<SymbolList>();
    for (const std::string& name : strip) {
      auto& snack = snacks.AddChild(name).Add<NudgeSymbolWithOverlay>();
      snack.symbolName = name;
      // The place on the symbol where a mark can be hung.
      snack.symbolWithOverlay.overlayContainer = &snack.Owner().AddChild("Marks");
      list.allSymbolReferences.push_back(&snack);
    }
    pool.symbolList = &list;
    marks.reelContainer = &reels;
    marks.dataForwarder = &data;
    marks.nudgeController = &controller;
    marks.symbolContainer = &marks.Owner();
    for (int level = 0; level < 2; ++level) {
      auto& mark = marks.Owner().AddChild("Mark", false).Add<GrommundJackpotOverlay_SubSymbols>();
      mark.SetLevel(level);
      marks.overlays.push_back(&mark);
    }
    // The controller was made inactive and starts only here, with its references and both marks
    // set.
    marks.Owner().SetActive(true);
    Frames(1);
  }

  // On which symbol a mark lies, and in which row that will be.
  std::string Lay(const std::string& presence, const std::vector<std::string>& priorities) {
    // Takes the marks off first, so that one left from the call before is not found below.
    marks.Stop();
    marks.symbolPriorityList = priorities;
    // Presence has one number for each reel.
    data.UpdateData(FromJson(R"({"Modules":{"GMJ":{"Level":"Level1","Presence":)" + presence + "}}}"));
    marks.AllDataForwarded(ServerCommands::GetMachineInfo);
    for (const auto& mark : marks.overlays) {
      // A mark that has been laid is a child of its symbol, so a symbol above it in the scene
      // tells that it is in use.
      const Symbol* const symbol = mark->Owner().GetAbove<Symbol>();
      if (symbol) return symbol->symbolName + std::to_string(mark->RowNumber);
    }
    return "nowhere";
  }

  SceneObject& snacks = stage.AddChild("Snacks", false);
  LegacyGrommundJackpotDataForwarder& data = stage.AddChild("Data").Add<LegacyGrommundJackpotDataForwarder>();
  GrommundJackpotOverlayController_SubSymbols& marks =
      stage.AddChild("Marks", false).Add<GrommundJackpotOverlayController_SubSymbols>();
};

// The priorities are tried in order, and a symbol that will not be seen is passed over. On the
// first reel E leaves with the nudge, so the mark goes to B in row 0. Presence 1 looks at rows 0
// to 2, so B below the last reel does not count and G in row 1 is taken. Presence 2 also reaches
// the half-seen rows -1 and 3.
TEST_F(FizzoWickleMarksTest, LieOnWhatIsSeenInTheEnd) {
  Land("[2,5,5]", "[1,6,5]");  // CDE goes down and becomes BCD, FGA goes up and becomes GAB, and FGA stays
  EXPECT_EQ(Lay("[1,0,0]", {"E", "B"}), "B0") << "E will be gone";
  EXPECT_EQ(Lay("[0,1,0]", {"F", "B"}), "B2");
  EXPECT_EQ(Lay("[0,0,1]", {"B", "G"}), "G1");
  EXPECT_EQ(Lay("[0,0,2]", {"E", "B"}), "E-1") << "half of it peeps in above";
  EXPECT_EQ(Lay("[0,0,2]", {"B", "E"}), "B3");
  EXPECT_EQ(Lay("[0,0,0]", {"B"}), "nowhere");

  EXPECT_EQ(Lay("[1,0,0]", {"B"}), "B0");
  Slip();
  Frames(60);
  // The mark hangs on the symbol and moves with it, so after the nudge it belongs to the symbol in
  // row 0.
  EXPECT_EQ(marks.overlays[0]->Owner().GetAbove<Symbol>(), reels.Reel(0)->GetSymbol(0).Get()) << "it came along";
  EXPECT_TRUE(marks.overlays[0]->Owner().ActiveInScene());
  marks.Stop();
  // Stop must give the mark back to the controller's own object, or it would stay with a symbol of
  // the reels.
  EXPECT_EQ(marks.overlays[0]->Owner().Parent(), &marks.Owner());
}

class FizzoWickleRespinTest : public NudgingReels {
 protected:
  FizzoWickleRespinTest() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    Integration::ICasinoManager::Use<Integration::TestCasino>();
    respin.respinForwarder = &forwarder;
    respin.reelController = &controller;
    respin.gmjDataForwader = &jackpots;
    direction.respinController = &respin;
    // The direction step gets the same reels that the spin step uses, so Directions can read the
    // result from there.
    for (const auto& reel : step.reels) direction.reels.push_back(reel);
    // The outer two of the three reels are to run backwards in a respin.
    direction.backwardsReels = {0, 2};
    respin.Owner().SetActive(true);
    Frames(1);
  }
  // The marks are told before the spin's reply, so the controller already has those of this turn
  // when it learns of the respin.
  void Tell(bool triggered, const std::string& marksOnReels) {
    jackpots.UpdateData(FromJson(R"({"Modules":{"GMJ":{"Level":"Level1","Presence":)" + marksOnReels + "}}}"));
    forwarder.ForwardData(FromJson(std::string(R"({"spinResult":{"SpinResult":{"RespinTriggered":)") +
                                   (triggered ? "true" : "false") + "}}}"));
  }
  // Runs the direction step and writes one sign for each reel, '<' for backwards.
  std::string Directions() {
    direction.PerformDelayAction({});
    std::string directions;
    for (const auto& reel : step.reels) directions += reel->SpinDirection() == SpinDirection::BACKWARD ? '<' : '>';
    return directions;
  }

  SceneObject& parts = stage.AddChild("Parts", false);
  RespinForwarder& forwarder = stage.AddChild("Forwarder").Add<RespinForwarder>();
  LegacyGrommundJackpotDataForwarder& jackpots = stage.AddChild("Data").Add<LegacyGrommundJackpotDataForwarder>();
  FizzoWickleRespinController& respin = parts.Add<FizzoWickleRespinController>();
  RespinDirectionChange& direction = parts.Add<RespinDirectionChange>();
};

// A respin turns reels 0 and 2 around, and the next spin without one must turn them back. Autoplay
// needs both a respin and marks: a respin with no marks gives false, as do marks with no respin,
// and only the last turn has both.
TEST_F(FizzoWickleRespinTest, RunsBackwardsAndThenForwardsAgain) {
  Tell(true, "[0,0,0]");
  EXPECT_EQ(Directions(), "<><");
  EXPECT_FALSE(respin.ActivateAutoPlay());
  forwarder.ForwardData(FromJson("{}"));
  EXPECT_TRUE(respin.Passes()) << "a reply without a spin changes nothing";
  Tell(false, "[1,1,0]");
  EXPECT_EQ(Directions(), ">>>");
  EXPECT_FALSE(respin.ActivateAutoPlay());
  Tell(true, "[0,1,1]");
  EXPECT_TRUE(respin.ActivateAutoPlay()) << "the player comes back from his jackpot";
}

}  // namespace Games::FizzoWickle
