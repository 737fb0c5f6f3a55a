#pragma once

#include "base/ServerRequest.h"
#include "integration/casino/CasinoStorePages.h"

namespace Integration {

// The page on which a part of the store opens next time: the one that the player has seen last.
struct SetCasinoStoreSectionDefaultPageRequest : ServerRequest {
  SetCasinoStoreSectionDefaultPageRequest(Vorq::Casino::CasinoStoreSection section, Vorq::Casino::CasinoStorePage page);
};

}  // namespace Integration
