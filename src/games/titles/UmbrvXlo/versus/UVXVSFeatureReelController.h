#pragma once

#include "UVXVSFeatureForwarders.h"
#include "games/core/reels/ReelController.h"

namespace Games::UmbrvXlo {

// The reels of one section in the versus feature: they stop several times for one reply.
class UVXVSFeatureReelController : public ReelController {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  // Where they stop next: after that spin, or -1 for the last one.
  void SetRespinReelStops(int index);
  // Shows the section as the player has left it.
  void SetupReelsOnPowerhit(bool initialSpinComplete, int respinsCompleted);

  Ref<UVXVSFeatureRespinReelStopForwarder> respinReelStopsForwarder;

 protected:
  void OnCreated() override;

 private:
  void OnRespinDataReceived(const IVSFeatureRespinParameters& data) { respinReelStops = data.RespinReelStops; }

  std::vector<std::vector<int>> respinReelStops;
};

}  // namespace Games::UmbrvXlo
