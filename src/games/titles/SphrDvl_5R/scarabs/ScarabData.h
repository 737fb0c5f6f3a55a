#pragma once

#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/data/wins/IWinData.h"

namespace Games::SphrDvl_5R {

using namespace Shared;

// How many kinds of symbols have become wild, and where the last scarab lands. No row has a place for it when that is
// -1.
struct IScarabParameters {
  int ScarabLevel = 0;
  SymbolLocation ScarabLocation;
};

// In free games scarabs unlock one kind of symbols after another. The server says when one comes; it lands on the best
// symbol of the last reel, each time on another row.
class DovelFreeGamesScarabDataForwarder : public Component,
                                          public virtual IDataForwarder,
                                          public virtual IDataReceived<IScarabParameters> {
 public:
  void Describe(Fields& fields) override;

  // Takes what a spin has brought.
  void ForwardData(const INetworkData& spinResult) override;
  const IScarabParameters& GetCurrentData() const { return currentData; }

  std::vector<std::string> symbolPriorites;  // the best first; each may name several
  Ref<SymbolWindowForwarder> updatedSymbolWindow;
  Ref<OverlayDataForwarderBase> overlayData;  // it keeps off what lies there
  Ref<FreeGamesParametersForwarder> freegamesData;

 protected:
  void OnStarted() override;

 private:
  void OnOverlays(const Counted<IOverlayDataParameters>& overlays) { overlayParameters = overlays; }
  void OnFreeGames(const IFreeGamesParameters& parameters);
  int ChooseRow();
  std::optional<int> FreeRow(int rowToIgnore) const;

  IScarabParameters currentData;
  Counted<IOverlayDataParameters> overlayParameters;
  std::vector<int> usedRows;
};

}  // namespace Games::SphrDvl_5R
