#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/wins/IWinData.h"

namespace Games::Shared {

// What the suns above the reels have decided: the arrows, by how much each of them multiplies the wins of the spin, and
// what all of them become. Copies share the lists of arrows, which always are those of the last spin.
struct IQTAArrowFeatureParameters {
  Counted<std::vector<SymbolLocation>> Locations = MakeCounted<std::vector<SymbolLocation>>();
  Counted<std::vector<int>> Multipliers = MakeCounted<std::vector<int>>();  // in the same order
  std::string ReplacementSymbol = "XX";                                     // which is none
  std::vector<std::string> SunSymbols = {"XX", "XX", "XX"};                 // from the left
  bool FreeGames = false;

  int ChosenSun() const;  // -1 when no sun shows what the arrows become
};

// By how much all of them multiply together.
int ProductOf(const std::vector<int>& multipliers);

// Reads that out of each reply that has a "SunFeature".
class QTAArrowFeatureForwarder : public Component,
                                 public virtual IDataForwarder,
                                 public virtual IDataReceived<IQTAArrowFeatureParameters> {
 public:
  void ForwardData(const INetworkData& reply) override;
  const IQTAArrowFeatureParameters& GetCurrentData() const { return currentData; }

 protected:
  virtual void InvokeForwardArrowFeatureParameters(const IQTAArrowFeatureParameters& data) { DataReceived(data); }
  // False when there is nothing to tell.
  virtual bool ExtractData(const INetworkData& reply);

  IQTAArrowFeatureParameters currentData;
};

// The numbers that stand on suns and arrows: all that up to four twos and threes can make.
class QTASpriteHolder : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<Sprite> GetSpriteForMultiplier(int multiplier) const;  // empty for a number that there is not

  Ref<Sprite> spriteX2, spriteX3, spriteX4, spriteX6, spriteX8, spriteX9, spriteX12;
  Ref<Sprite> spriteX16, spriteX18, spriteX24, spriteX27, spriteX36, spriteX54, spriteX81;

 protected:
  void OnStarted() override;

 private:
  std::map<int, Ref<Sprite>> multiplierSprites;
};

}  // namespace Games::Shared
