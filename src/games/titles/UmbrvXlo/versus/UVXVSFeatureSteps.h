#pragma once

#include "../coins/UVXOverlayCounters.h"
#include "UVXVSFeatureReelSceneController.h"
#include "games/core/steps/Step.h"

namespace Games::UmbrvXlo {

// Spins one section again in the versus feature, to where the server has said. Who interrupts it slams the reels: it is
// over when they stand.
class UVXVSFeatureRespinDelay : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<UVXVSFeatureReelController> reelController;
  Ref<ReelContainer> reelContainer;  // spins at once, even if it waits for the other section elsewhere
  Ref<UVXVSFeatureReelSceneController> vsReelSceneController;
  Ref<UVXVSFeatureDataForwarder> vsFeatureDataForwarder;
  Ref<UVXOverlaySmartSoundController> smartSoundController;

 protected:
  void OnCreated() override;

 private:
  void OnVSFeatureDataReceived(const IVSFeatureParameters& data) { numberOfRespins = data.NumberOfRespins; }
  void OnRespinReelsStopped();

  int numberOfRespins = 0;
  DelayCallback savedDelayFinished;
};

// Writes on the summary what each section has won.
class UVXVSSetVSSummaryScreenValuesDelay : public Step {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<Label>> zoziduWinValueTextAreas, duvodWinValueTextAreas;
  Ref<UVXVSFeatureWinsForwarder> zoziduWinsForwarder, duvodWinsForwarder;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  void OnZoziduWins(const WinList& wins) { zoziduTotalWinValue = UVXVSFeatureWinsForwarder::TotalOf(wins); }
  void OnDuvodWins(const WinList& wins) { duvodTotalWinValue = UVXVSFeatureWinsForwarder::TotalOf(wins); }

  std::int64_t zoziduTotalWinValue = 0, duvodTotalWinValue = 0;
};

}  // namespace Games::UmbrvXlo
