#pragma once

#include "TestClips.h"
#include "WorldTest.h"
#include "games/core/reels/ReelContainer.h"

namespace Games::Shared {

// Reels of three rows and two half stops over a strip from A to G, and the pool that they take their symbols from.
class ReelArea : public WorldTest {
 protected:
  ReelArea() {
    auto& list = symbols.Add<SymbolList>();
    pool.symbolList = &list;
    for (const std::string& name : strip) {
      auto& symbol = symbols.AddChild(name).Add<Symbol>();
      symbol.symbolName = name;
      list.allSymbolReferences.push_back(&symbol);
    }
    symbols.SetActive(true);
  }

  static float HeightOf(int row) { return -100 * static_cast<float>(row); }

  template <class T = Reel>
  T& AddReel(int index) {
    T& reel = stage.AddChild("Reel" + std::to_string(index)).Add<T>();
    reel.reelIndex = index;
    reel.visibleReelHeight = 3;
    reel.spinDuration = 0.5f;
    for (int row = -1; row <= 3; ++row) {
      SceneObject& mount = reel.Owner().AddChild("Mount");
      mount.localPosition.y = HeightOf(row);
      reel.symbolMounts.push_back({row, &mount, {}, -1, false});
    }
    return reel;
  }

  static std::string Window(const Reel& reel) {
    std::string window;
    for (const auto& symbol : reel.DisplayingSymbolsWithHalfStops()) window += symbol ? symbol->symbolName : "-";
    return window;
  }
  static void ExpectAtRest(const Reel& reel) {
    for (const auto& mount : reel.symbolMounts) {
      EXPECT_EQ(mount.mountPoint->localPosition.y, HeightOf(mount.mountIndex));
    }
  }

  // What the reels tell the game from now on, in its order.
  void KeepDiary(ReelContainerBase& reels) {
    const auto write = [this](const std::string& what) {
      return Event<>{&writer, [this, what] { diary += what + " "; }};
    };
    const auto writeReel = [this](const std::string& what) {
      return Event<int>{&writer, [this, what](int reel) { diary += what + std::to_string(reel) + " "; }};
    };
    reels.FirstReelStarted.Add(write("first"));
    reels.AllReelsStarted.Add(write("all"));
    reels.AllReelsStopped.Add(write("end"));
    reels.ReelStarted.Add(writeReel("start"));
    reels.ReelBounced.Add(writeReel("land"));
    reels.ReelStopped.Add(writeReel("stop"));
    reels.Slammed.Add(writeReel("slam"));
  }

  Object writer;
  std::string diary;
  const std::vector<std::string> strip{"A", "B", "C", "D", "E", "F", "G"};
  SceneObject& symbols = stage.AddChild("Symbols", false);
  SymbolPool& pool = symbols.Add<SymbolPool>();
};

}  // namespace Games::Shared
