#include "SpinningReels.h"
#include "games/core/reels/symbols/StackedSymbols.h"
#include "games/core/wins/StackedSymbolWins.h"

namespace Games::Shared {
namespace {

// Reels over the strip A A A B C A A D, with tall pictures of two and three A.
class StackedSymbolsTest : public ReelArea {
 protected:
  StackedSymbolsTest() {
    struct Strips : ReelStripsDataForwarder {
      using ReelStripsDataForwarder::reelInfo;
    };
    auto& strips = stage.Add<Strips>();
    strips.reelInfo = {{names}, 3};
    auto& controller = pictures.Add<StackedSymbolController>();
    controller.reelStripForwarder = &strips;
    controller.reels = {&reel};
    for (const int count : {2, 3}) {
      auto& picture = originals.AddChild("A", false).Add<StackedSymbol>();
      picture.symbolName = "A";
      picture.stackCount = count;
      picture.stackedWinBox = &picture.Owner().AddChild("Box", false).Add<SpriteRenderer>();
      controller.stackedSymbolList.push_back(&picture);
    }
    pictures.SetActive(true);
    reel.Initialize(0, pool, names, true);
  }

  // From the half stop above the window down: a tall picture by its number, and a point where it hides a symbol.
  std::string Seen() const {
    std::string seen;
    for (const auto& symbol : reel.DisplayingSymbolsWithHalfStops()) {
      const auto picture = symbol->Owner().Parent()->GetBelow<StackedSymbol>();
      seen += picture ? std::to_string(picture->stackCount) : symbol->Owner().Active() ? symbol->symbolName : ".";
    }
    return seen;
  }
  void SpinTo(int stop, bool slam) {
    reel.PrepareSpin();
    reel.StartSpinProcess();
    reel.AdjustSpinDurationForSplice();
    reel.TrackSpinTime(true, true);
    for (int frame = 0; !reel.IsIdle(); ++frame) {
      if (frame == 20) reel.SetReelStop(stop);
      if (frame == 25 && slam) reel.SlamSpin(true, true, true);
      Frames(1);
      ExpectNoFaults();
    }
  }
  // No picture lies over anything else, and nothing is missing.
  void ExpectNoFaults() const {
    const std::vector<Ref<Symbol>> symbols = reel.DisplayingSymbolsWithHalfStops();
    for (int place = 0; place < static_cast<int>(symbols.size()); ++place) {
      const auto mount = symbols[place]->Owner().Parent();
      const auto picture = mount->GetBelow<StackedSymbol>();
      for (int above = place; picture && above >= 0 && above > place - picture->stackCount; --above) {
        EXPECT_EQ(symbols[above]->symbolName, "A") << Seen();
      }
      const bool isSeen = symbols[place]->Owner().Active() || StackOver(*symbols[place]);
      EXPECT_TRUE(isSeen) << Seen() << " " << place;
    }
  }

  const std::vector<std::string> names{"A", "A", "A", "B", "C", "A", "A", "D"};
  Reel& reel = AddReel(0);
  SceneObject& originals = stage.AddChild("Originals", false);
  SceneObject& pictures = stage.AddChild("Pictures", false);
};

}  // namespace

TEST_F(StackedSymbolsTest, DrawsWhatTheWindowShowsOfARun) {
  const std::vector<std::pair<int, const char*>> windows{{0, "D..3B"}, {1, "A.2BC"}, {2, "AABCA"}, {4, "BC.2D"},
                                                         {5, "C.2DA"}, {6, "AADAA"}, {7, "AD.2A"}};
  for (const bool slam : {false, true}) {
    for (const auto& [stop, window] : windows) {
      SpinTo(stop, slam);
      EXPECT_EQ(Seen(), window) << "at " << stop << (slam ? ", slammed" : "");
    }
  }
  EXPECT_LE(pictures.Children().size() + 1, 6u) << "pictures are used again";
}

TEST_F(StackedSymbolsTest, WinsAsAWhole) {
  auto& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  reels.reels = {&reel};
  auto& boxes = stage.Add<StackedWinBoxContainer>();
  boxes.reelContainer = &reels;
  const auto isFramed = [&] { return reel.GetSymbol(2)->Owner().Parent()->GetBelow<SpriteRenderer>() != nullptr; };
  boxes.DisplayWinBox({0, 0}, WinType::Unknown, 0);
  EXPECT_TRUE(isFramed()) << "by its uppermost symbol";
  boxes.HideWinBox({0, 0});
  EXPECT_FALSE(isFramed());
}

}  // namespace Games::Shared
