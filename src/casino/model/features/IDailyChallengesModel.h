#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class IDailyChallengesModel : public virtual IDataUpdateModel {
 public:
  virtual bool IsUnderMaintenance() const { return false; }
  virtual std::string UnderMaintenanceMessage() const { return {}; }
};

}  // namespace Vorq::Casino
