#pragma once

#include "games/core/reels/ReelContainer.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// The duvod's reels. They turn until those of the zozidu have landed, and only then land one after another.
class UVXReelContainer : public ReelContainer {
 public:
  void Describe(Fields& fields) override;

  void Spin() override;
  // Spins them alone, without waiting for anybody.
  void UVXBeginRespinSpin() { ReelContainer::Spin(); }
  // From now on they may land.
  void OnZoziduReelContainerReelsStopped();

  Ref<ReelContainer> zoziduReelContainer;

 protected:
  void OnCreated() override;

 private:
  void OnZoziduReelContainerReelBounced(int reelIndex);
};

}  // namespace Games::UmbrvXlo
