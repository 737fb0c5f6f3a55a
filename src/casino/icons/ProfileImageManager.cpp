#include "ProfileImageManager.h"

#include "base/AppSettings.h"
#include "casino/views/WebPicture.h"
#include "platform/net/WebAddress.h"

namespace Vorq::Casino {

static bool IsOnThisMachine(const std::string& url, const char* scheme) {
  try {
    return Platform::WebAddress(url, scheme).isThisMachine;
  } catch (const std::exception&) {
    return false;  // nobody gets there
  }
}

// Players bring their own pictures. Their addresses must not reach into the machines of those who see them.
static bool MayBeAsked(const std::string& url) {
  return !IsOnThisMachine(url, "http") || IsOnThisMachine(Integration::AppSettings::ServerUrl(), "ws");
}

Ref<Sprite> ProfileImageManager::LoadProfileImage(const std::string& url) {
  const auto [image, isNew] = images.try_emplace(url);
  if (isNew && !MayBeAsked(url)) return {};
  if (!isNew) return image->second.picture.get();
  image->second.request = Platform::HttpRequest::Make(url);
  image->second.request->sizeLimit = 4 << 20;
  image->second.request->Send();
  return {};
}

// What somebody shows just now stays. He refers to it, and so shares its life.
void ProfileImageManager::ClearImageCache() {
  std::erase_if(images, [](const auto& each) {
    const CachedImage& image = each.second;
    const bool isShown = image.picture && image.picture->Life().use_count() > 2;  // its own, and the one asked for here
    return !image.request && !isShown;
  });
}

void ProfileImageManager::Update() {
  std::vector<std::string> arrived;
  for (auto& [url, image] : images) {
    if (!image.request || !image.request->Response().isDone) continue;
    const auto request = std::exchange(image.request, nullptr);
    if (request->Response().HasFailed()) continue;
    Guard(*this, "picture", [&, &image = image] { image.picture = ReadWebPicture(request->Response().body); });
    if (image.picture) arrived.push_back(url);
  }
  for (const std::string& url : arrived) {
    const auto image = images.find(url);
    if (image != images.end()) ImageLoadedEvent(url, Ref<Sprite>(image->second.picture.get()));
  }
}

}  // namespace Vorq::Casino
