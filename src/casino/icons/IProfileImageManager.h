#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino {

// Loads the pictures of players, and keeps them until the app is closed.
class IProfileImageManager : public Single<IProfileImageManager> {
 public:
  virtual ~IProfileImageManager() = default;

  // Empty while it is on its way.
  virtual Ref<Sprite> LoadProfileImage(const std::string& url) = 0;
  // Forgets all of them. Other people are seen next.
  virtual void ClearImageCache() {}

  Event<const std::string& /*url*/, const Ref<Sprite>&> ImageLoadedEvent;
};

}  // namespace Vorq::Casino
