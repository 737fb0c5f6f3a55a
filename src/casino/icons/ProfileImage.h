#pragma once

#include "IProfileImageManager.h"
#include "VipIcon.h"
#include "foundation/texts/TextFieldWrapper.h"

namespace Vorq::Casino {

// A player's picture, with level and VIP badge.
class ProfileImage final : public Component {
 public:
  void Describe(Fields& fields) override;

  // Shows another picture until it is there. Without an address there is none.
  void LoadProfileImage(const std::string& url);
  // Once more.
  void LoadProfileImage() { LoadProfileImage(std::string(currentImageUrl)); }
  void SetPlayerLevel(int level);
  void SetPlayerVIPTier(VipLevel tier);
  // Without a name there is no badge.
  void SetPlayerVIPTier(const std::string& tier);
  // Nobody in particular.
  void ResetImage();

  Event<> ImageLoadedEvent;

 private:
  void ShowPicture(const Ref<Sprite>& picture);
  void ImageLoadedHandler(const std::string& url, const Ref<Sprite>& picture);

  Ref<Sprite> defaultSprite;
  Ref<Image> profileImage;
  Ref<Foundation::TextFieldWrapper> levelText;  // on its badge
  Ref<VipIconImage> vipIcon;
  std::string currentImageUrl;
  Ref<IProfileImageManager> imageManager;
};

}  // namespace Vorq::Casino
