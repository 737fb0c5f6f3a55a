#pragma once

#include "engine/Engine.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// A place for a picture that the server names, such as that of a game. It is there as soon as its bundle is, and takes
// the place of the one before.
class BundledPicture final : public Component {
 public:
  static BundledPicture& Show(SceneObject& place, const Integration::AssetData& picture);
  // A copy of that template. Without one the place is empty.
  static BundledPicture& Show(SceneObject& place, const Ref<SceneObject>& picture);

  const Ref<SceneObject>& Picture() const { return picture; }
  Event<SceneObject&> PictureShownEvent;

 private:
  static BundledPicture& At(SceneObject& place);
  void Replace(const Ref<SceneObject>& original);
  void ShowPicture();
  void LoadCompleteHandler(const std::string& bundleId, bool loaded);

  Integration::AssetData assetData;
  Ref<SceneObject> picture;
};

}  // namespace Vorq::Casino
