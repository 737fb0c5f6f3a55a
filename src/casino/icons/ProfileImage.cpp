#include "ProfileImage.h"

namespace Vorq::Casino {

static const Registered<ProfileImage> registeredProfileImage;

void ProfileImage::Describe(Fields& fields) { fields(NAMED(defaultSprite, profileImage, levelText, vipIcon)); }

void ProfileImage::ShowPicture(const Ref<Sprite>& picture) {
  if (profileImage) profileImage->sprite = picture;
}

void ProfileImage::LoadProfileImage(const std::string& url) {
  currentImageUrl = url;
  if (!imageManager) {
    imageManager = IProfileImageManager::Instance();
    if (imageManager) imageManager->ImageLoadedEvent.Add(this, &ProfileImage::ImageLoadedHandler);
  }
  const bool isShowable = !url.empty() && url.find(".gif") == std::string::npos;
  const Ref<Sprite> picture = isShowable && imageManager ? imageManager->LoadProfileImage(url) : nullptr;
  ShowPicture(picture ? picture : defaultSprite);
}

void ProfileImage::ImageLoadedHandler(const std::string& url, const Ref<Sprite>& picture) {
  if (url != currentImageUrl || !picture) return;
  ShowPicture(picture);
  ImageLoadedEvent();
}

void ProfileImage::SetPlayerLevel(int level) {
  if (!levelText) return;
  if (level != 0) levelText->SetText(std::to_string(level));
  levelText->Owner().Parent()->SetActive(level != 0);
}

void ProfileImage::SetPlayerVIPTier(VipLevel tier) {
  if (!vipIcon) return;
  vipIcon->Owner().SetActive(true);
  vipIcon->SetVipLevel(tier);
}

void ProfileImage::SetPlayerVIPTier(const std::string& tier) {
  if (!tier.empty()) return SetPlayerVIPTier(FromServerText(tier, VipLevel::Bronze));
  if (vipIcon) vipIcon->Owner().SetActive(false);
}

void ProfileImage::ResetImage() {
  SetPlayerLevel(0);
  SetPlayerVIPTier(VipLevel::Bronze);
  LoadProfileImage("");
}

}  // namespace Vorq::Casino
