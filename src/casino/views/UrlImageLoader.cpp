#include "UrlImageLoader.h"

#include "WebPicture.h"

namespace Vorq::Casino {

static const Registered<UrlImageLoader> registeredUrlImageLoader;

void UrlImageLoader::Describe(Fields& fields) {
  fields(NAMED(errorImageContainer, imageContainer, spinnerContainer, image));
}

void UrlImageLoader::SetImage(const std::string& imageUrl) {
  download.Stop();
  request.reset();
  imageToDownload = imageUrl;
  if (Running()) download = StartRoutine(Download());
}

void UrlImageLoader::OnEnabled() {
  if (!imageToDownload.empty()) download = StartRoutine(Download());
}

void UrlImageLoader::ShowOnly(const Ref<SceneObject>& container) const {
  for (const Ref<SceneObject>& each : {errorImageContainer, imageContainer, spinnerContainer}) {
    if (each) each->SetActive(each == container);
  }
}

Routine UrlImageLoader::Download() {
  ShowOnly(spinnerContainer);
  request = Platform::HttpRequest::Make(imageToDownload);
  request->Send();
  co_await Until([this] { return request->Response().isDone; });
  imageToDownload.clear();
  const auto answered = std::exchange(request, nullptr);
  ShowOnly(errorImageContainer);
  if (answered->Response().HasFailed()) co_return;
  picture = ReadWebPicture(answered->Response().body);
  if (image) image->sprite = picture;
  ShowOnly(imageContainer);
}

}  // namespace Vorq::Casino
