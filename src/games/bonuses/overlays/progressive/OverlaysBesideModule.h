#pragma once

#include "FishingProgressiveOverlayController.h"
#include "games/core/data/generic/GenericDataForwarder.h"

// Badges of a jackpot in games that share another one with the whole casino. That has marks of its own, which lie on
// the best symbols, too. Where both come to the same reel, the badge takes the second-best.
namespace Games::Shared {

// The marks may lie on any reel: 1, or 3 for a dim one.
class FishingLinesProgressiveOverlayController : public FishingProgressiveOverlayController {
 public:
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarder> OverlayPositions_;  // "Presence", or "FLGDOverlays" of the three reels in the middle

 protected:
  void OnCreated() override;
  int RowFor(int reel) const override;

  virtual std::optional<std::vector<int>> MarksIn(const ForwarderData& data) const;
  virtual bool HasMark(int reel) const;
  // Nothing where there is only one symbol to lie on.
  virtual std::optional<int> SecondBestRow(int reel) const;
  // From the top. What nobody has a priority for counts like the best above it.
  std::vector<int> Priorities(int reel) const;

  std::optional<std::vector<int>> tempData;

 private:
  void MarksReceived(const ForwarderData& data) { tempData = MarksIn(data); }
};

// The first reel never has a mark, and the list begins with the second.
class FishingFLPProgressiveOverlayController : public FishingLinesProgressiveOverlayController {
 public:
  void Describe(Fields& fields) override;

 protected:
  std::optional<std::vector<int>> MarksIn(const ForwarderData& data) const override;
  bool HasMark(int reel) const override;
};

}  // namespace Games::Shared
