#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class IPetModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
};

}  // namespace Vorq::Casino
