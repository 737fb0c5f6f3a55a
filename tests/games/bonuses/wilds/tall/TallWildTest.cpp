/*
 * Turns reels whose band holds a wild in two halves, WX above WY, and checks that no frame shows
 * one half without the other. The same symbols serve two kinds of reels through a fixture
 * templated on its area. Stops and spin times are varied so that the final symbols arrive at
 * different places of the band. A last test covers the animation of symbols that lead to a bonus.
 */
#include "games/bonuses/wilds/tall/VoQReels.h"
#include "games/bonuses/wilds/tall/VoQSymbolAnimationController.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/legacyreels/LegacyReels.h"

namespace Games::Shared {

namespace {

template <class Area>
class TallWilds : public Area {
 protected:
  TallWilds() {
    // The base class depends on the template parameter, so its members are only found through
    // this->.
    SceneObject& object = this->stage.AddChild("TallSymbols", false);
    auto& list = object.Add<SymbolList>();
    for (const std::string& name : band) {
      auto& symbol = object.AddChild(name).Add<Symbol>();
      symbol.symbolName = name;
      list.allSymbolReferences.push_back(&symbol);
    }
    tallPool = &object.Add<SymbolPool>();
    tallPool->symbolList = &list;
    object.SetActive(true);
  }

  // The rows as they are now, from the top.
  static std::string Rows(const Reel& reel) {
    // The mounts need not be stored in the order in which they are seen; the map sorts them by
    // their index. A mount without a symbol reads as "-".
    std::map<int, std::string> rows;
    for (const auto& mount : reel.symbolMounts) rows[mount.mountIndex] = mount.symbol ? mount.symbol->symbolName : "-";
    std::string seen;
    for (const auto& [row, name] : rows) seen += name + " ";
    return seen;
  }
  // Whether one half is inside the window without the other.
  static bool IsTorn(const std::string& seen) {
    std::istringstream words(seen);
    const std::vector<std::string> rows{std::istream_iterator<std::string>(words), {}};
    for (size_t i = 1; i < rows.size(); ++i) {
      // WX must have WY right below it, and WY must have WX right above: "A WX C" is torn. Only
      // neighbours are compared, so WY in the top row or WX in the bottom one passes, its other
      // half being outside.
      if ((rows[i - 1] == "WX") != (rows[i] == "WY")) return true;
    }
    return false;
  }

  const std::vector<std::string> band{"A", "B", "WX", "WY", "C", "D", "E", "F", "G"};
  Ref<SymbolPool> tallPool;
};

class TallWildTest : public TallWilds<ReelArea> {};
class OlderTallWildTest : public TallWilds<LegacyReels<VoQReel>> {};

class OpenAnimations : public VoQSymbolAnimationController {
 public:
  // The names of those that move.
  std::string Moving() const {
    std::string moving;
    for (const auto& reel : cells) {
      for (const Cell& cell : reel) moving += cell.clipPlayed ? cell.symbol->symbolName : "";
    }
    return moving;
  }
};

}  // namespace

TEST_F(TallWildTest, IsNeverTornWhereTheFinalSymbolsFollowTheOthers) {
  auto& reel = AddReel<VoQReel_Gen2>(0);
  reel.Initialize(0, *tallPool, band, false);
  int torn = 0;
  std::string example;
  for (int stop = 0; stop < 9; ++stop) {
    for (int wait = 0; wait < 9; ++wait) {
      // Nine spin times from 0.4 to 1.04 seconds for each of the nine stops, so that the final
      // symbols meet the band in many positions.
      reel.spinDuration = 0.4f + 0.08f * static_cast<float>(wait);
      reel.PrepareSpin();
      reel.StartSpinProcess();
      reel.TrackSpinTime(true, true);
      reel.SetReelStop(stop);
      // The limit of 200 frames ends the loop for a reel that does not land, which then fails as
      // not idle.
      for (int frame = 0; frame < 200 && !reel.IsIdle(); ++frame) {
        Frames(1);
        if (!reel.IsSpinning() || !IsTorn(Rows(reel))) continue;
        // Counted instead of reported at once, so that 81 spins end in one message with the last
        // example.
        ++torn;
        example = Rows(reel) + "on the way to " + std::to_string(stop);
      }
      EXPECT_TRUE(reel.IsIdle());
      EXPECT_FALSE(IsTorn(Rows(reel))) << Rows(reel);
    }
  }
  EXPECT_EQ(torn, 0) << example;
}

TEST_F(OlderTallWildTest, IsNeverTornEither) {
  reels.symbolPool = tallPool;
  Begin();
  const auto window = [this](int reel) {  // without the rows above and below it, where symbols change
    // The first and the last word are cut off: "X A B C Y " becomes "A B C". The search starts
    // before the final space, which would otherwise be found first.
    const std::string rows = Seen(reel, " ");
    const size_t from = rows.find(' ') + 1;
    return rows.substr(from, rows.rfind(' ', rows.size() - 2) - from);
  };
  for (const auto direction : {SpinDirection::FORWARD, SpinDirection::BACKWARD}) {
    reels.spinSettings.spinDirection = direction;
    for (int spin = 0; spin < 27; ++spin) {
      // The stop is 0, 1 or 2, and the reels stop 3 apart, so together they cover all nine places
      // of the band. Within each group of nine spins the wait grows from 40 to 88 frames.
      const int stop = spin / 9;
      SCOPED_TRACE(spin);
      reels.Initialize(3, {band, band, band}, {}, {0, 0, 0});
      reels.Spin();
      Frames(40 + 6 * (spin % 9));
      reels.SetReelStops({stop, stop + 3, stop + 6});
      int frames = 0;
      for (; reels.State() != ReelState::Stopped; ++frames) {
        for (int reel = 0; reel < 3; ++reel) ASSERT_FALSE(IsTorn(window(reel))) << window(reel);
        Frames(1);
      }
      EXPECT_GT(frames, 20) << "the final symbols come in one after another";
      for (int reel = 0; reel < 3; ++reel) {
        EXPECT_EQ(ReelAt(reel).GetSymbol(0)->symbolName, band[static_cast<size_t>(stop + 3 * reel)]);
      }
    }
  }
  diary.clear();
}

TEST_F(TallWildTest, LetsWhatLeadsToABonusLieStillWhenItLeadsNowhere) {
  auto& animations = stage.Add<OpenAnimations>();
  const std::string clip = R"({ "length": 1 })";
  const Bundle clips{"clips", {{"Nod.clip.json", clip}}};
  animations.animationClip = clips.Get<Clip>("Nod");
  auto& again = stage.Add<SetableCondition>();
  animations.playBonusReinitiationCondition = &again;
  std::vector<std::vector<Ref<Symbol>>> window(1);
  for (const std::string name : {"B1", "M1"}) {
    auto& symbol = stage.AddChild(name).Add<Symbol>();
    symbol.symbolName = name;
    symbol.Owner().Add<ClipPlayer>();
    window[0].push_back(&symbol);
  }
  animations.SetSymbolWindow(window);
  animations.AnimateSymbols({{0, 0}}, "B1");
  // The condition does not pass yet, so B1 stays still although it was asked to move.
  EXPECT_EQ(animations.Moving(), "");
  animations.AnimateSymbols({{0, 1}}, "M1");
  EXPECT_EQ(animations.Moving(), "M1");
  again.SetPasses(true);
  animations.AnimateSymbols({{0, 0}}, "B1");
  // The names come in the order of the cells, not of the calls. M1 is still counted from the call
  // before.
  EXPECT_EQ(animations.Moving(), "B1M1");
}

}  // namespace Games::Shared
