#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

class IStickerCardModel : public virtual IDataUpdateModel {};

}  // namespace Vorq::Casino
