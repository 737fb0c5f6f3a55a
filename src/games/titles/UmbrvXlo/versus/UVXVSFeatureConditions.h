#pragma once

#include "../UVXConstants.h"
#include "UVXVSFeatureReelSceneController.h"
#include "games/core/conditions/ConditionalBase.h"

// What the flows of the versus feature branch on. They are asked when a flow gets there, and tell of no changes.
namespace Games::UmbrvXlo {

// Does the server say that the player backs this section?
class UVXVSReelSectionSelectedConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(vsFeatureDataForwarder, reelSection)); }

  Ref<UVXVSFeatureDataForwarder> vsFeatureDataForwarder;
  UVXConstants::ReelSection reelSection = UVXConstants::ReelSection::ZOZIDU;

 protected:
  void OnStarted() override;

 private:
  void OnVSFeatureDataReceived(const IVSFeatureParameters& data);
};

// Has the player picked this section? That is known before the server answers.
class UVXVSNonDataForwardedSectionSelectedController : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(VSReelSceneController, reelSection)); }
  bool Passes() const override { return VSReelSceneController->GetPickedReelSection() == int(reelSection); }

  Ref<UVXVSFeatureReelSceneController> VSReelSceneController;
  UVXConstants::ReelSection reelSection = UVXConstants::ReelSection::ZOZIDU;
};

// Which section has won more?
class UVXVSReelSectionWinConditional : public ConditionalBase, public virtual IAllDataForwardedListener {
 public:
  enum class ReelSectionWins { ZoziduWins, DuvodWins, Draw };

  void Describe(Fields& fields) override { fields(NAMED(zoziduVSWinForwarder, duvodVSWinForwarder, comparison)); }
  void AllDataForwarded(const std::string& command) override;

  Ref<UVXVSFeatureWinsForwarder> zoziduVSWinForwarder, duvodVSWinForwarder;
  ReelSectionWins comparison = ReelSectionWins::ZoziduWins;

 protected:
  void OnStarted() override;

 private:
  void OnZoziduWins(const WinList& wins) { totalZoziduWin = UVXVSFeatureWinsForwarder::TotalOf(wins); }
  void OnDuvodWins(const WinList& wins) { totalDuvodWin = UVXVSFeatureWinsForwarder::TotalOf(wins); }

  std::int64_t totalZoziduWin = 0, totalDuvodWin = 0;
};

// Will the reels spin again after the spin that is over?
class UVXVSRespinReelsConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(respinDataForwarder, reelSceneController)); }

  Ref<UVXVSFeatureRespinReelStopForwarder> respinDataForwarder;
  Ref<UVXVSFeatureReelSceneController> reelSceneController;

 protected:
  void OnCreated() override;

 private:
  void DataReceivedEvent(const IVSFeatureRespinParameters& data) { respins = int(data.RespinReelStops.size()); }
  void RespinIndexUpdated(int index) { passes = index >= 0 && index < respins; }

  int respins = 0;
};

}  // namespace Games::UmbrvXlo
