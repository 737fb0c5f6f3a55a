#include "VipIcon.h"

namespace Vorq::Casino {

static const Registered<VipIconGameObject> registeredVipIconGameObject;
static const Registered<VipIconImage> registeredVipIconImage;

void VipIcon::Describe(Fields& fields) { fields("CurrentVipLevel", currentVipLevel); }

void VipIcon::SetVipLevel(const std::string& vipLevel) { SetVipLevel(FromServerText(vipLevel, VipLevel::Bronze)); }

void VipIcon::SetVipLevel(VipLevel vipLevel) {
  currentVipLevel = vipLevel;
  ShowVipLevel(static_cast<size_t>(vipLevel));
}

void VipIconGameObject::Describe(Fields& fields) {
  VipIcon::Describe(fields);
  auto& [bronze, silver, gold, platinum, sapphire, diamond, blackDiamond] = iconList;
  fields("Bronze, Silver, Gold, Platinum, Sapphire, Diamond, BlackDiamond", bronze, silver, gold, platinum, sapphire,
         diamond, blackDiamond);
}

void VipIconGameObject::ShowVipLevel(size_t place) {
  for (size_t i = 0; i < iconList.size(); ++i) {
    if (iconList[i]) iconList[i]->SetActive(i == place);
  }
}

void VipIconImage::Describe(Fields& fields) {
  VipIcon::Describe(fields);
  fields(NAMED(iconSprites));
}

void VipIconImage::Sprites::Describe(Fields& fields) {
  auto& [bronze, silver, gold, platinum, sapphire, diamond, blackDiamond] = ofTiers;
  fields("Bronze, Silver, Gold, Platinum, Sapphire, Diamond, BlackDiamond", bronze, silver, gold, platinum, sapphire,
         diamond, blackDiamond);
}

void VipIconImage::ShowVipLevel(size_t place) {
  if (const auto image = Get<Image>()) image->sprite = iconSprites.ofTiers.at(place);
}

}  // namespace Vorq::Casino
