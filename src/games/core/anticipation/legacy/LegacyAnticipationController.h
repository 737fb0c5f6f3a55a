#pragma once

#include "LegacyAnticipationPattern.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::Shared {

// Tells how near a win is while the reels land.
class IAnticipationController {
 public:
  virtual ~IAnticipationController() = default;

  Event<const std::string&, int> AnticipationSetup;      // the pattern, and how many symbols of it will show
  Event<const AnticipationStatus&> EligibleReelBounced;  // a reel has landed
  Event<const AnticipationStatus&> EligibleReelStopped;  // it is at rest; the same again
  Event<> AnticipationCleared;
};

// Looks for near wins in games of the older kind.
class LegacyAnticipationController : public Component, public virtual IAnticipationController {
 public:
  void Describe(Fields& fields) override;

  // Those of the first pattern with that name; none when there is no such pattern.
  std::vector<int> GetPatternReelHits(const std::string& patternName) const;

  Ref<IReelContainer> reelContainer;
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<IPaylinesForwarder> paylinesForwarder;
  std::vector<LegacyAnticipationPattern> anticipationPatterns;

 protected:
  using ReelEvent = Event<const AnticipationStatus&>;

  void OnCreated() override;
  virtual void AllReelsStopped();
  virtual void ReelBounced(int reel);
  virtual void ReelStopped(int reel);
  // Raises the event with what the pattern says of that reel, if it still says anything.
  virtual void ValidateAnticipation(int patternIndex, int reel, const ReelEvent& raised);
  virtual void SymbolWindowChanged(const SymbolNames& symbolWindow, bool reelStripsChanged);
  virtual void PaylinesChanged(const PaylinePatterns& paylines) { paylinesReference = paylines; }

  std::vector<bool> activeAnticipationPatterns;  // which of them still hope, in this spin

 private:
  void Clear();
  int PatternCount() const { return static_cast<int>(anticipationPatterns.size()); }

  PaylinePatterns paylinesReference;
};

}  // namespace Games::Shared
