#pragma once

#include "engine/Engine.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// A place for a picture that the server names, such as that of a game. It is there as soon as its bundle is.
class BundledPicture final : public Component {
 public:
  static void Show(SceneObject& place, const Integration::AssetData& picture);

 private:
  void ShowPicture();
  void LoadCompleteHandler(const std::string& bundleId, bool loaded);

  Integration::AssetData assetData;
};

}  // namespace Vorq::Casino
