/*
 * Runs the two steps that celebrate a stack, one showing frame, symbol and multiplier, the other
 * putting badges on the last reel, without the rest of the game. The stack is set directly and the
 * multiplier goes through a forwarder; a step is then played, frames pass, and the test reads
 * which objects are active with which clips. A dot in told means that the step has called back as
 * done. Both fixtures wire their step while it is inactive and then switch it on.
 */
#include "games/bonuses/kingstacks/multiplied/MultipliedStacks.h"
#include "games/core/reels/ReelController.h"
#include "games/core/reels/SpinningReels.h"
#include "games/titles/VelMora/VMRBonus.h"

namespace Games::VelMora {
namespace {

struct Stacks : KingStackController {
  void Find(int first, int last, const std::string& symbol) {
    // Puts the result in directly instead of searching the reels. The first and last reel are both
    // counted, so 0 and 2 make a stack of three.
    kingStackInfo = {first, last, 0, symbol};
    reelsWithWins = {0, 1, 2, 3};
  }
};

// Any clip lasts half a second.
const Bundle& Clips() {
  static constexpr const char* names[] = {"KS_3Stack_Left",
                                          "KS_3Stack_Left_Low",
                                          "KS_4Stack_Left",
                                          "KS_4Stack_Left_Low",
                                          "High_Stacks",
                                          "Low_Stacks",
                                          "BN_Reinitiated",
                                          "BN_Initiated_Intro",
                                          "Multiplier_Stacks",
                                          "BN_MultiplierAwarded",
                                          "BN_Initiated_Loop",
                                          "Multiplier_Subsymbol_Intro",
                                          "MultiplierParticleFrame_3Stack_Left"};
  // Built once and kept for the whole run, so references to its clips outlive the tests.
  static const Bundle clips("test_copies", [] {
    Bundle::Files files;
    for (const char* name : names) files[std::string(name) + ".clip.json"] = R"({ "length": 0.5 })";
    return files;
  }());
  return clips;
}

}  // namespace

// Four reels full of M2, with a stack on them that the test names.
class VelMoraStacksTest : public SpinningReels {
 protected:
  VelMoraStacksTest() {
    reels.reels[2] = &AddReel<VMRKingStackReel>(2);
    auto& list = things.Add<SymbolList>();
    // The symbols the base already has are kept, and the three for these tests are added behind
    // them.
    list.allSymbolReferences = symbols.Get<SymbolList>()->allSymbolReferences;
    for (const char* name : {"M2", "M2O", "F5"}) {
      auto& symbol = things.AddChild(name).Add<Symbol>();
      symbol.symbolName = name;
      list.allSymbolReferences.push_back(&symbol);
    }
    auto& thingPool = things.Add<SymbolPool>();
    thingPool.symbolList = &list;
    // Things is activated after its pool has its list and before the reels make use of it.
    things.SetActive(true);
    reels.symbolPool = &thingPool;
    // M2O alone gets badges; M2 has to be swapped for it before any can be seen. They start
    // hidden, and there is one for 3 and one for 10.
    SceneObject& badges = things.Child("M2O")->AddChild("Multipliers");
    badges.Add<ClipPlayer>().Add(Clips().Get<Clip>("Multiplier_Subsymbol_Intro"));
    for (const char* name : {"SubSymbol_3x", "SubSymbol_10x"}) badges.AddChild(name, false);
    controller.reelContainer = &reels;
    Begin();
    for (int reel = 0; reel < 4; ++reel) ReelAt(reel).SnapSymbolWindow({"M2", "M2", "F5"}, 0);
  }
  Ref<ClipPlayer> Player(const std::string& name, const std::vector<const char*>& clips) {
    // The player starts hidden, so it turns up in Seen only once a step has activated it.
    auto& player = parts.AddChild(name, false).Add<ClipPlayer>();
    for (const char* clip : clips) player.Add(Clips().Get<Clip>(clip));
    return &player;
  }
  // What is seen, with the clip that plays there.
  std::string Seen() const {
    std::string seen;
    for (const auto& object : parts.Children()) {
      const auto player = object->Get<ClipPlayer>();
      // Hidden objects and those without a player are passed over. An active object whose clips
      // have all ended still gives its name, so a step that forgets to hide it is found out.
      if (!object->Active() || !player) continue;
      seen += object->name + " ";
      for (const auto& state : player->States()) seen += state->IsPlaying() ? state->name + " " : "";
    }
    return seen;
  }
  void Multiply(std::int64_t times) {
    ForwarderData data;
    data.AddData("Multiplier", times);
    // The multiplier is stored by the forwarder's own handler, the way received data would be.
    multiplier.onDataReceived(data);
  }
  void Play(IDelayElement& step) {
    // Emptied first, so a dot belongs to this play and not to the one before.
    told.clear();
    step.PerformDelayAction({&writer, [this](IDelayElement&) { told += "."; }});
  }

  std::string told;
  SceneObject& things = stage.AddChild("Things", false);
  Stacks& stacks = stage.Add<Stacks>();
  GenericDataForwarder& multiplier = stage.Add<GenericDataForwarder>();
  ReelController& controller = stage.AddChild("Controller", false).Add<ReelController>();
};

class VelMoraShowTest : public VelMoraStacksTest {
 protected:
  VelMoraShowTest() {
    show.kingStackController = &stacks;
    show.reelController = &controller;
    show.multiplierForwarder = &multiplier;
    show.freeGamesParametersForwarder = &freeGames;
    show.kingStackAnimation =
        Player("Frame", {"KS_3Stack_Left", "KS_3Stack_Left_Low", "KS_4Stack_Left", "KS_4Stack_Left_Low"});
    for (const char* name : {"M2", "F5", "Bonus"}) {
      show.symbolObjects.push_back(
          &Player(name, {"High_Stacks", "Low_Stacks", "BN_Initiated_Intro", "BN_Reinitiated", "BN_Initiated_Loop"})
               ->Owner());
    }
    for (const char* name : {"3x", "5x", "10x"})
      show.multiplierAnimations.push_back(Player(name, {"Multiplier_Stacks"}));
    show.Owner().SetActive(true);
    Frames(1);
  }

  FreeGamesParametersForwarder& freeGames = stage.Add<FreeGamesParametersForwarder>();
  VMRKingStackAnimationController& show = stage.AddChild("Show", false).Add<VMRKingStackAnimationController>();
};

TEST_F(VelMoraShowTest, ShowsEachStackInItsOwnWay) {
  // Reels 0 to 2 call for the clips of three and 0 to 3 for those of four; M2 takes the high ones
  // and F5 the low. There is no animation for 4 times, so that case shows frame and symbol alone.
  const struct {
    int last;
    const char* symbol;
    int times;
    const char* seen;
  } cases[] = {
      {2, "M2", 5, "Frame KS_3Stack_Left M2 High_Stacks 5x Multiplier_Stacks "},
      {3, "F5", 10, "Frame KS_4Stack_Left_Low F5 Low_Stacks 10x Multiplier_Stacks "},
      {2, "M2", 4, "Frame KS_3Stack_Left M2 High_Stacks "},
  };
  for (const auto& each : cases) {
    stacks.Find(0, each.last, each.symbol);
    Multiply(each.times);
    Play(show);
    EXPECT_EQ(Seen(), each.seen);
    // The step may not call back while its clips are playing. After 35 frames the clips of half a
    // second are over, it has called back and everything is hidden.
    EXPECT_EQ(told, "");
    Frames(35);
    EXPECT_EQ(told, ".");
    EXPECT_EQ(Seen(), "");
  }
  // No symbol object is named M4. The step must still call back, or whatever waits for it would
  // hang.
  stacks.Find(0, 2, "M4");
  Play(show);
  Frames(2);
  EXPECT_EQ(told, ".") << "of M4 there is nothing to show";
  EXPECT_EQ(Seen(), "");
  // -1 stands for no stack, and the step is done at once without a frame passing.
  stacks.Find(-1, -1, "");
  Play(show);
  EXPECT_EQ(told, ".");
}

// A jam that leads to free games is there until they begin; one that brings more of them goes.
TEST_F(VelMoraShowTest, KeepsTheBonusUntilFreeGamesBegin) {
  stacks.Find(0, 2, "B1");
  IFreeGamesParameters games;
  games.FreeGamesAwarded = 6;
  freeGames.DataReceived(games);
  Play(show);
  // B1 is shown by the object named Bonus. Games are awarded and none is used, so the intro plays
  // first.
  EXPECT_EQ(Seen(), "Frame KS_3Stack_Left_Low Bonus BN_Initiated_Intro ");
  Frames(35);
  EXPECT_EQ(told, ".");
  // The step has called back, yet the bonus stays and loops. It is hidden only when the step's own
  // object is switched off.
  EXPECT_EQ(Seen(), "Bonus BN_Initiated_Loop ");
  show.Owner().SetActive(false);
  EXPECT_EQ(Seen(), "");

  show.Owner().SetActive(true);
  // With 2 games used the free games are under way, so the same stack now plays BN_Reinitiated and
  // is hidden at its end.
  games.FreeGamesUsed = 2;
  freeGames.DataReceived(games);
  Play(show);
  EXPECT_EQ(Seen(), "Frame KS_3Stack_Left_Low Bonus BN_Reinitiated ");
  Frames(35);
  EXPECT_EQ(Seen(), "");
}

class VelMoraBadgesTest : public VelMoraStacksTest {
 protected:
  VelMoraBadgesTest() {
    step.kingStackController = &stacks;
    step.reelController = &controller;
    step.reelContainer = &reels;
    step.multiplierForwarder = &multiplier;
    step.multiplierFrameAnimation = Player("Sparks", {"MultiplierParticleFrame_3Stack_Left"});
    step.kingStacksAnimation = Player("Frame", {"KS_3Stack_Left_Low"});
    step.multiplierAnimation = Player("Award", {"BN_MultiplierAwarded"});
    // These have no players and hang on the stage, so Seen does not list them and they are checked
    // one by one.
    for (const char* name : {"3x", "5x", "10x"}) step.multiplierObjects.push_back(&stage.AddChild(name, false));
    step.Owner().SetActive(true);
    Frames(1);
    stacks.Find(0, 2, "M2");
  }
  // Of the last reel of the stack, with the badges that are seen.
  std::string Badges() {
    std::string badges;
    for (const auto& symbol : ReelAt(2).DisplayingSymbols()) {
      badges += symbol->symbolName;
      // M2 and F5 have no such child and give just their names; an M2O with a badge reads
      // "M2O:SubSymbol_10x".
      if (const auto* all = symbol->Owner().Child("Multipliers")) {
        for (const auto& each : all->Children()) badges += each->Active() ? ":" + each->name : "";
      }
      badges += " ";
    }
    return badges;
  }

  VMRSymbolMultiplierController& step = stage.AddChild("Step", false).Add<VMRSymbolMultiplierController>();
};

TEST_F(VelMoraBadgesTest, StayOnTheLastReelOfTheStack) {
  // Once is no multiplier: the step calls back at once and M2 is not swapped.
  Multiply(1);
  Play(step);
  EXPECT_EQ(told, ".");
  EXPECT_EQ(Badges(), "M2 M2 F5 ");

  Multiply(10);
  Play(step);
  // The badges are there as soon as the step begins, while the sparks still play. F5 does not
  // belong to the stack and is left alone.
  EXPECT_EQ(Badges(), "M2O:SubSymbol_10x M2O:SubSymbol_10x F5 ");
  EXPECT_EQ(Seen(), "Sparks MultiplierParticleFrame_3Stack_Left ");
  // The sparks last half a second, and after 33 frames the frame and the award have taken over,
  // along with the object for 10 times.
  Frames(33);
  EXPECT_NE(Seen().find("Frame KS_3Stack_Left_Low Award BN_MultiplierAwarded"), std::string::npos) << Seen();
  EXPECT_TRUE(step.multiplierObjects[2]->Active());
  Frames(35);
  EXPECT_EQ(told, ".");
  EXPECT_EQ(Seen(), "");
  EXPECT_FALSE(step.multiplierObjects[2]->Active());
  // The animations are hidden at the end, but the badges stay on the reel.
  EXPECT_EQ(Badges(), "M2O:SubSymbol_10x M2O:SubSymbol_10x F5 ");

  // F5 sends the badged symbols away before M2O is asked for again, so badges that stuck to
  // symbols used a second time would be seen here.
  ReelAt(2).SnapSymbolWindow({"F5", "F5", "F5"}, 0);
  ReelAt(2).SnapSymbolWindow({"M2O", "M2O", "F5"}, 0);
  EXPECT_EQ(Badges(), "M2O M2O F5 ") << "they come without badges";
}

TEST_F(VelMoraBadgesTest, AreThereAtOnceForWhoComesBack) {
  Multiply(3);
  // A returning player gets the badges without the step being played, so they must be right with
  // no frame passing and no clip running.
  step.OnPowerHitGameLoaded("FreeGames", {}, {});
  EXPECT_EQ(Badges(), "M2O:SubSymbol_3x M2O:SubSymbol_3x F5 ");
  EXPECT_EQ(Seen(), "");
}

}  // namespace Games::VelMora
