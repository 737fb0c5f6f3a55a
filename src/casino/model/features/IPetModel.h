#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// Something for a pet to wear, to play with or to learn.
struct PetItemData {
  std::string Id;
  std::string ProductKey;  // of its pattern among the products
};

class IPetModel : public virtual IDataUpdateModel {
 public:
  virtual bool Unlocked() const { return false; }
  virtual int UnlockLevel() const { return 0; }
  // How long so many uses of a power-up last, in milliseconds.
  virtual std::int64_t ConvertPetPowerUpCountToTime(std::int64_t count) const { return 0; }
};

}  // namespace Vorq::Casino
