/*
 * Sets up four reels, a dew controller and its data source, so that a test only has to spin with a
 * reply and read the third reel. The controller type is a parameter, which lets a test put in one
 * of its own. Data goes in through the forwarder before the reels start, and the symbols on the
 * reels are the result.
 */
#pragma once

#include "FromJson.h"
#include "TestCabinet.h"
#include "games/bonuses/wilds/growing/DewController.h"
#include "games/core/reels/SpinningReels.h"

namespace Games::Shared {

// Four reels with drops on them. Their steps take no time.
template <class Controller = DewController>
class DewReels : public SpinningReels {
 protected:
  DewReels() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    SceneObject& more = stage.AddChild("More symbols", false);
    auto& list = more.Add<SymbolList>();
    for (const char* name : {"A", "B", "C", "D", "E", "F", "G", "BN", "WX", "WY", "WZ"}) {
      auto& symbol = more.AddChild(name).Add<Symbol>();
      symbol.symbolName = name;
      symbol.Owner().template Add<OverlaySymbol>();
      list.allSymbolReferences.push_back(&symbol);
    }
    auto& morePool = more.Add<SymbolPool>();
    morePool.symbolList = &list;
    reels.symbolPool = &morePool;
    // The list and the pool refer to each other's contents by now; the new pool must be awake
    // before the reels begin with it.
    more.SetActive(true);
    dews.reelContainer = &reels;
    dews.dewDataForwarder = &data;
    SceneObject& dew = parts.AddChild("Dew", false);
    dews.dewTemplate = &dew.Add<Dew>();
    for (int reel = 0; reel < 4; ++reel) {
      auto& places = dews.dewParents.emplace_back();
      for (int row = 0; row < 3; ++row) places.list.push_back(&parts.AddChild("Place"));
    }
    Begin({0, 0, 0, 0});
  }

  // An empty string is a reply that does not mention dews at all, since only the announcement goes
  // out. "{}" does mention them and says that there are none, which makes the old ones leave.
  void Reply(const std::string& dewsOfReels) {
    data.PreDataForwarded("machine/spin");
    if (!dewsOfReels.empty()) data.ForwardData(FromJson(R"({ "DEWS": )" + dewsOfReels + " }"));
  }
  // Of the third reel.
  std::string Reel2() const {
    // Every name is followed by a space, the last one too, as in "A B C ".
    std::string names;
    for (const auto& symbol : reels.Reel(2)->DisplayingSymbols()) names += symbol->symbolName + " ";
    return names;
  }
  void SpinWith(const std::string& dewsOfReels) {
    Reply(dewsOfReels);  // before the reels have started, as mostly
    Spin({0, 0, 0, 0});
    // Two frames are enough after the landing, because the steps themselves take no time.
    Frames(2);
  }

  DewDataForwarder& data = parts.Add<DewDataForwarder>();
  Controller& dews = parts.Add<Controller>();
};

}  // namespace Games::Shared
