#pragma once

#include "LegacyAnticipationController.h"
#include "games/core/reels/ReelContainerBase.h"

namespace Games::Shared {

// Begins when enough symbols of its pattern have landed, and ends at the latest when all reels rest.
class LegacyAnticipationPresentationBase : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<LegacyAnticipationController> anticipationController;
  Ref<ReelContainerBase> reelContainer;
  std::string patternId;
  int requiredAnticipationHits = 0;
  bool waitForReelStopToPlay = false;  // until a reel is at rest; else it has landed when it bounces

 protected:
  void OnCreated() override;
  virtual void AnticipationSetup(const std::string& pattern, int possibleReelHits);
  virtual void AnticipationCleared() = 0;
  virtual void EligibleReelProcess(const AnticipationStatus& status) = 0;
  virtual void FirstReelStarted() {}
  virtual void ReelSlammed(int reel) = 0;
  bool IsEnough(const AnticipationStatus& status) const;
};

}  // namespace Games::Shared
