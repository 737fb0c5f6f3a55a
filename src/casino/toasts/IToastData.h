#pragma once

#include "engine/Engine.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// What a toast tells. The kinds are in ToastKinds.h.
class IToastData {
 public:
  virtual ~IToastData() = default;
  // The balance leaves these out until the toast is shown.
  virtual std::int64_t CoinsToAward() const { return 0; }

  std::string Id;                               // with which the server names it; empty for most
  std::optional<Integration::AssetData> Asset;  // its view, where that is not the usual one of its type
};

// A small notice that slides in over the lobby or a game and goes by itself.
struct ToastData {
  Integration::AssetData AssetData;  // its view
  Counted<IToastData> Data;
  std::string Type;  // the name of the server's notice
};

}  // namespace Vorq::Casino
