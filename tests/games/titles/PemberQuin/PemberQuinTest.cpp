#include "FromJson.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/PemberQuin/PemberQuinFreeGames.h"
#include "games/titles/PemberQuin/PemberQuinKingStacks.h"
#include "games/titles/TitleClips.h"

namespace Games::PemberQuin {
namespace {

struct Stacks : KingStackController {
  void Find(int first, int last, const std::string& symbol) { kingStackInfo = {first, last, 0, symbol}; }
};
struct ToldWindow : Component, virtual ISymbolWindowForwarder {
  void ForwardData(const INetworkData&) override {}
};
// Symbols that make way until the test says that they have.
struct Way : Component, virtual ISymbolAnimationPlayer {
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override {
    moving.emplace_back(&symbol, complete);
  }
  void StopAnimation(Symbol&) override { ++stopped; }
  void End() {
    for (const auto& [symbol, complete] : std::exchange(moving, {})) complete(*this, *symbol);
  }
  std::vector<std::pair<Ref<Symbol>, SymbolAnimationCallback>> moving;
  int stopped = 0;
};

}  // namespace

// A picture of "A" for three reels, which hangs for half a second, and frames for two places.
class PemberQuinPicturesTest : public SpinningReels {
 protected:
  PemberQuinPicturesTest() {
    picture.symbolName = "A";
    picture.animations = {{3, &painting, TitleClip("In")}};
    for (int first = 0; first < 2; ++first) {
      auto& frame = parts.AddChild("Frame").Add<PemberQuinKingStackFrameComponents>();
      frame.stackSize = 3;
      frame.startingReel = first;
      frame.animationComponent = &parts.AddChild("Wood" + std::to_string(first), false).Add<ClipPlayer>();
      frame.animation = TitleClip("Out");
      picture.frames.push_back(&frame);
    }
    step.kingStackController = &stacks;
    step.reelContainer = &reels;
    step.kingStackAnimations = {&picture};
    auto& holder = parts.Add<SymbolAnimationHolder>();
    holder.applicableSymbolNames = {"A", "B"};
    holder.animationPlayer = &way;
    step.symbolAnimations = {&holder};
    Begin();
  }
  std::string Seen() {
    std::string seen;
    for (const char* name : {"Painting", "Wood0", "Wood1"})
      seen += parts.Child(name)->Active() ? std::string(name) + " " : "";
    return seen;
  }
  void Play() {
    told.clear();
    step.PerformDelayAction({&writer, [this](IDelayElement&) { told += "."; }});
  }

  std::string told;
  Stacks& stacks = stage.Add<Stacks>();
  Way& way = stage.Add<Way>();
  ClipPlayer& painting = parts.AddChild("Painting", false).Add<ClipPlayer>();
  PemberQuinKingStackAnimationComponent& picture = parts.Add<PemberQuinKingStackAnimationComponent>();
  PemberQuinKingStackAnimations& step = parts.Add<PemberQuinKingStackAnimations>();
};

TEST_F(PemberQuinPicturesTest, HangWhereTheStackIsUntilAllIsOver) {
  stacks.Find(1, 3, "A");
  Play();
  EXPECT_EQ(Seen(), "Painting Wood1 ");
  EXPECT_EQ(way.moving.size(), 6) << "A and B on three reels, and no C";
  Frames(35);
  EXPECT_EQ(Seen(), "");
  EXPECT_EQ(told, "") << "the symbols are not back yet";
  way.End();
  EXPECT_EQ(told, ".");

  stacks.Find(0, 2, "A");
  Play();
  way.End();
  EXPECT_EQ(Seen(), "Painting Wood0 ");
  EXPECT_EQ(told, "") << "the picture still hangs";
  Frames(35);
  EXPECT_EQ(told, ".");

  Play();
  step.InterruptReset(true);
  EXPECT_EQ(Seen(), "");
  EXPECT_EQ(way.stopped, 6);

  stacks.Find(0, 2, "D");
  step.symbolAnimations.clear();
  Play();
  EXPECT_EQ(told, ".") << "of D there is nothing to show";
}

class PemberQuinReelTest : public ReelArea {};

TEST_F(PemberQuinReelTest, TakesThePlaceOfTheSymbolWhereTheStackBegins) {
  auto& reel = AddReel<PemberQuinKingStackedReel>(1);
  reel.Initialize(0, pool, strip, false);
  reel.DefaultReelStrip = {"A", "B", "C", "D"};
  ForwarderData data;
  data.AddData("KingStacksReel1", FromJson(R"({"x":[{"Symbol":"G","Index":1,"Amount":2}]})")["x"].GetObjectArrayData());
  reel.UpdateKingStacks(data);
  EXPECT_EQ(reel.ReelStrip(), (std::vector<std::string>{"A", "G", "G", "G", "C", "D"}));
}

// What multiplies the win of the picture is stamped on it, in the size of the picture.
class PemberQuinSaleTest : public WorldTest {};

TEST_F(PemberQuinSaleTest, FindsTheStampOfAWin) {
  auto& stacks = stage.Add<Stacks>();
  auto& window = stage.Add<ToldWindow>();
  auto& wins = stage.Add<WinsForwarder>();
  auto& sale = stage.Add<DelayedPemberQuinMultiplierAnimation>();
  auto &two = stage.AddChild("2").Add<ClipPlayer>(), &three = stage.AddChild("3").Add<ClipPlayer>();
  sale.kingStackController = &stacks;
  sale.symbolWindowForwarder = &window;
  sale.winsForwarder = &wins;
  sale.multiplierObjects = {{"W2", &two}, {"W3", &three}};
  sale.multiplierAnimations = {{3, TitleClip("In")}, {4, TitleClip("Out")}};
  Frames(1);
  window.SymbolWindowChanged({{"M1", "W2"}, {"M1", "M1"}, {"W3", "M1"}, {"F1", "F1"}}, false);
  const auto win = [](const char* name, int row) {
    const auto each = MakeCounted<IWinData>();
    each->WinName = name;
    each->SymbolLocations = {{9, 0}, {1, row}, {row == 0 ? 2 : 0, row}};
    return each;
  };
  stacks.Find(0, 2, "M1");
  wins.ForwardWins({win("F1", 1), win("M1", 0)});
  EXPECT_EQ(sale.FindMultiplierToPlay(), std::pair(Ref<ClipPlayer>(&three), TitleClip("In")));
  stacks.Find(0, 3, "M1");
  wins.ForwardWins({win("M1", 1), win("M1", 0)});
  EXPECT_EQ(sale.FindMultiplierToPlay(), std::pair(Ref<ClipPlayer>(&two), TitleClip("Out")));
  stacks.Find(0, 4, "M1");
  EXPECT_FALSE(sale.FindMultiplierToPlay().first) << "there is none of that size";
  stacks.Find(0, 2, "M2");
  EXPECT_FALSE(sale.FindMultiplierToPlay().first);
}

// Of the marks on the reels those go that lie below the picture.
TEST_F(PemberQuinSaleTest, TakesMarksOffThePicture) {
  auto& stacks = stage.Add<Stacks>();
  auto& data = stage.Add<LegacyGrommundJackpotDataForwarder>();
  auto& fade = stage.Add<DelayedPemberQuinGMJSymbolFade>();
  const auto mark = [&](const char* name, int reel) {
    SceneObject& object = stage.AddChild(name);
    object.Add<LegacyGrommundJackpotOverlay>().ReelNumber = reel;
    return Ref<ClipPlayer>(&object.Add<ClipPlayer>());
  };
  fade.gmjDataForwarder = &data;
  fade.kingStackController = &stacks;
  fade.fadeAnimation = TitleClip("Out");
  fade.triggerOverlay = mark("first", 0);
  fade.gmjOverlays = {{"2", mark("second", 2)}};
  data.SetReelPositionInfo(std::vector{1, 0, 1, 0, 0});
  data.SetLevel("2");
  const auto gone = [&] {
    std::string names;
    fade.PerformDelayAction({});
    for (const auto& each : {fade.triggerOverlay, fade.gmjOverlays[0].overlay}) {
      if (each->IsPlaying()) names += each->Owner().name + " ";
    }
    fade.InterruptReset(false);
    return names;
  };
  EXPECT_EQ(gone(), "") << "no picture";
  stacks.Find(0, 2, "M1");
  EXPECT_EQ(gone(), "first second ");
  stacks.Find(1, 3, "M1");
  EXPECT_EQ(gone(), "second ") << "the first one lies beside it";
  stacks.Find(-1, -1, "");
  fade.useIndicatedReels = true;
  EXPECT_EQ(gone(), "second ") << "the reels that lead to the free games";

  for (const auto& each : {fade.triggerOverlay, fade.gmjOverlays[0].overlay}) {
    each->Get<LegacyGrommundJackpotOverlay>()->ReelNumber = -1;
  }
  fade.useIndicatedReels = false;
  stacks.Find(2, 4, "M1");
  data.SetReelPositionInfo(std::vector{0, 0, 0, 0, 1});
  EXPECT_EQ(gone(), "second ") << "the first one never lies on the last reel, whether it says so or not";
}

}  // namespace Games::PemberQuin
