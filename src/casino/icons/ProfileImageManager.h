#pragma once

#include "IProfileImageManager.h"
#include "platform/net/HttpRequest.h"

namespace Vorq::Casino {

// Fetches each picture once. What could not be had is not asked for again until the cache is cleared.
class ProfileImageManager : public Component, public virtual IProfileImageManager {
 public:
  Ref<Sprite> LoadProfileImage(const std::string& url) override;
  void ClearImageCache() override;

 protected:
  void Update() override;

 private:
  struct CachedImage {
    std::unique_ptr<Platform::HttpRequest> request;  // while it is on its way
    Owned<Sprite> picture;
  };
  std::map<std::string, CachedImage> images;  // by address
};

}  // namespace Vorq::Casino
