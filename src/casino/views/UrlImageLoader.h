#pragma once

#include "engine/Engine.h"
#include "platform/net/HttpRequest.h"

namespace Vorq::Casino {

// Shows a picture from the web: something that turns until it is there, and something else when it cannot be had.
class UrlImageLoader : public Component {
 public:
  void Describe(Fields& fields) override;

  // Takes the place of a picture that is shown or on its way. Hidden, the loader waits until it can be seen.
  void SetImage(const std::string& imageUrl);

 protected:
  void OnEnabled() override;
  void OnDisabled() override { request.reset(); }

 private:
  Routine Download();
  void ShowOnly(const Ref<SceneObject>& container) const;

  Ref<SceneObject> errorImageContainer, imageContainer, spinnerContainer;
  Ref<Image> image;
  std::string imageToDownload;  // until it is there
  RoutineHandle download;
  std::unique_ptr<Platform::HttpRequest> request;
  Owned<Sprite> picture;
};

}  // namespace Vorq::Casino
