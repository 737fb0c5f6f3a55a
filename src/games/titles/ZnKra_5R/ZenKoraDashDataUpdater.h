#pragma once

#include "games/core/dash/returns/BonusCompleteDashDataUpdater.h"

namespace Games::ZnKra_5R {

using namespace Shared;

// What the dash shows when the player comes back from the wheel.
class ZenKoraDashDataUpdater : public BonusCompleteDashDataUpdater {
 public:
  // Replies tell the total of a bonus in several places. The first one that is there counts.
  struct ZenKoraGenericDataOrganizer : GenericDataOrganizer {
    double GetDoubleTotal() const;
  };

  void Describe(Fields& fields) override;

  std::vector<ZenKoraGenericDataOrganizer> zenKoraCustomDataList;  // by the names of the wins that open a bonus

 protected:
  double GetBonusTotalWin(const std::string& bonusWinName) const override;
  // The spin that has won the wheel is forgotten when the app was closed meanwhile. Nothing else leads back here.
  std::string WonFeature() const override {
    const std::string feature = BonusCompleteDashDataUpdater::WonFeature();
    return feature.empty() && !bonusWinNames.empty() ? bonusWinNames[0] : feature;
  }
};

}  // namespace Games::ZnKra_5R
