#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Carousel.h"

namespace Integration {

// What the client knows of a promotion has run out; the server sends it anew.
struct RefreshPromoRequest : ServerRequest {
  explicit RefreshPromoRequest(std::string promoId)
      : ServerRequest(ServerCommands::RefreshPromo, {StringData("promoId", std::move(promoId))}) {}
};

struct ResetStickerCardRequest : RefreshPromoRequest {
  ResetStickerCardRequest() : RefreshPromoRequest("StickerCard") {}
};

struct ResetChallengesRequest : ServerRequest {
  explicit ResetChallengesRequest(bool skipAdditional)
      : ServerRequest(ServerCommands::RefreshPromo,
                      {StringData("promoId", "Challenges"), BoolData("skipAdditional", skipAdditional)}) {}
};

}  // namespace Integration
