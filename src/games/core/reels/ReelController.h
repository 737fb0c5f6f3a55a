#pragma once

#include "IReelController.h"
#include "ReelContainerBase.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"

namespace Games::Shared {

// Connects the reels of one area to the server's replies: the machine's description sets them up, and each spin's reply
// tells them where to land.
class ReelController : public Component, public virtual IReelController, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  Ref<IReelContainer> ReelContainer() const override { return reelContainer; }
  bool IsSpinning() const override;
  bool WillLand() const override { return reelContainer->WillLand(); }
  bool AwaitsStrips() const override { return parsedStrips.empty(); }
  bool HasBeenInitialized() const { return hasBeenInitialized; }

  void PrepareSpin() override { reelContainer->PrepareSpin(); }
  void Spin() override { reelContainer->Spin(); }
  bool Slam() override;
  void CancelSpin() override { reelContainer->CancelSpin(); }
  virtual void SpinForever(bool spinForever) { reelContainer->SpinForever(spinForever, std::vector<int>()); }
  // The player then slams all reels or none.
  virtual void PreventIndividualReelSlam(bool prevent) { reelContainer->PreventIndividualReelSlam(prevent); }
  // Shows a window at once. The offsets say, for each reel, how far from its stop the strip goes on above.
  virtual void SnapSymbolWindow(const SymbolNames& newSymbolWindow, const std::vector<int>& aboveReelStopOffsets = {});

  // Lets symbols fall into the places of removed ones. These reels cannot, and call back at once.
  virtual void CascadeReels(const SymbolNames& newSymbolWindow, const std::vector<std::vector<int>>& removedSymbols,
                            float cascadeTime, float cascadeDelayTime, float cascadeStaggerTime,
                            const Event<>& cascadeFinished, bool snap);
  virtual void SlamCascades();

  void AllDataForwarded(const std::string& command) override;

  Ref<ReelContainerBase> reelContainer;
  // Two areas may show the same: one saves where it stops, the other one stands there when it is switched on.
  bool useSharedReelStops = false;
  bool saveSharedReelStops = false;
  Ref<IPaylinesForwarder> paylinesForwarder;
  Ref<ReelStripsDataForwarder> reelStripsForwarder;
  Ref<ReelStopsDataForwarder> reelStopsForwarder;
  Ref<ReelStopsDataForwarder> coldStopsForwarder;  // where the reels stand before the first spin

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDestroyed() override { sharedReelStops.clear(); }

  virtual void Initialize(std::optional<int> reelHeight, const SymbolNames& reelStrips,
                          const PaylinePatterns& paylinePatterns, std::vector<int> coldReelStops);
  virtual void SetReelStops(const std::vector<int>& reelStops);
  virtual void PaylinesForwarder_PaylinesChanged(const PaylinePatterns& newPaylines);
  virtual void OnReelStripsReceived(const IReelInfo& info);
  virtual void OnReelStopsReceived(const std::vector<int>& reelStops);

  static inline std::vector<int> sharedReelStops;

  // What the forwarders have brought.
  PaylinePatterns parsedPatterns;
  SymbolNames parsedStrips;
  std::optional<int> reelRows;
  std::vector<int> savedLastReelStops;
  bool requireReInitialization = false;  // new strips or lines
  bool reelStopsReceived = false;        // with the reply that is being forwarded
  bool hasBeenInitialized = false;
};

}  // namespace Games::Shared
