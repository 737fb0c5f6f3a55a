#pragma once

#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/data/IDataForwarderPathSettings.h"

namespace Games::Shared {

// Reads which reels carry a chip of the match-three jackpots: a number for each, and one that is greater than 0 if it
// does. A chip lies on no cell that something else of the game has taken.
//
//   "Modules": { "PT": { "Presence": [0, 1, 0, 1, 1] } }
class Match3OverlayDataForwarder : public OverlayDataForwarderBase, public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override { OverlayDataForwarderBase::ForwardData(data); }

  ConditionObject notBaseCondition;  // whether a game that opens takes the chips that its base game has kept
  std::vector<Ref<OverlayDataForwarderBase>> baseGameOverlayForwarders;  // of what else lies on the symbols
  int reelCount = 5;

 protected:
  void OnStarted() override;
  Counted<IOverlayDataParameters> ExtractData(const INetworkData& node) override;
  bool AllDataRecevied() const override;
  void ResetDataRecevied() override;
  bool SymbolQualifies(const std::string& prioritySymbolName, int symbolColToTest, int symbolRowToTest,
                       const Cells& locationsInUse) const override;

 private:
  void OverlayForwarderOnOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& overlays);
  std::vector<int> WithoutSurplus(const std::vector<int>& presence) const;

  std::vector<Counted<IOverlaySymbolInfo>> additionalOverlayData;
  int baseGameForwardersReceived = 0;
};

// The same where every cell is a reel of its own.
class Match3IndividualReelsOverlayDataForwarder : public Match3OverlayDataForwarder {
 public:
  void Describe(Fields& fields) override;

  std::vector<int> columnHeights;

 protected:
  void CalculateOverlayPositions() override;
};

}  // namespace Games::Shared
