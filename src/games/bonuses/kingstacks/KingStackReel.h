#pragma once

#include "KingStackInsertions.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/generic/ForwarderData.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"
#include "games/core/reels/Reel.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// A reel whose strip has king stacks put in for single spins.
class KingStackReel : public Reel {
 public:
  // Keeps the strip that it has.
  void Initialize(int reelStop, SymbolPool& symbolPoolToUse, const std::vector<std::string>& reelStripToUse,
                  bool allowPendingSlam) override;

  // Takes those that the reply has for this reel.
  void UpdateKingStacks(const ForwarderData& kingStackForwarderData);
  void ResetReelStrip();

  std::vector<std::string> DefaultReelStrip;  // without any stacks

 protected:
  virtual void InsertSymbols(const KingStackInsertionInfo& stack, std::vector<std::string>& kingStackedStrip) const {
    stack.InsertInto(kingStackedStrip);
  }
};

// Tells which symbols a spin shows, worked out from the strips with their stacks.
class KingStackSymbolWindowDataSender : public Component,
                                        public virtual IPreDataForwardedListener,
                                        public virtual IAllDataForwardedListener,
                                        public virtual IDataReceived<SymbolNames> {
 public:
  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<ReelStripsDataForwarder> reelStripsForwarder;
  Ref<ReelStopsDataForwarder> reelStopsForwarder;
  Ref<KingStackInsertionsDataForwarder> kingStackInsertionsForwarder;

 protected:
  void OnCreated() override;

 private:
  void ReelStopsReceived(const std::vector<int>&) { reelStopsReceived = true; }
  void KingStacksReceived(const std::vector<std::vector<KingStackInsertionInfo>>&) { kingStacksReceived = true; }

  // With the reply that is being forwarded.
  bool reelStopsReceived = false;
  bool kingStacksReceived = false;
};

// A step that takes the stacks out of the strips again.
class ResetKingStackDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(kingStackReels)); }

  std::vector<Ref<KingStackReel>> kingStackReels;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
