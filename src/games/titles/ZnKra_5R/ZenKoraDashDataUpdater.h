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
};

}  // namespace Games::ZnKra_5R
