#pragma once

#include "CascadingWinsForwarder.h"
#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"

namespace Games::Shared {

// The same where symbols fall: what has led to the feature may have come with any of the falls.
class CascadingWinsBonusCompleteDashDataUpdater : public BonusCompleteDashDataUpdater {
 protected:
  void OnCreated() override;
  std::string WonFeature() const override;

 private:
  void ForwardCascadeWinsHandler(const Counted<CascadesData>& data) { cascadesData = data; }

  Counted<CascadesData> cascadesData;
};

}  // namespace Games::Shared
