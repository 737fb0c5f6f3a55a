#pragma once

#include "casino/model/player/PlayerTypes.h"
#include "engine/ui/Image.h"

namespace Vorq::Casino {

// The badge of a tier of the VIP programme.
class VipIcon : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetVipLevel(VipLevel vipLevel);
  // By the server's name for it. What nobody knows is Bronze.
  void SetVipLevel(const std::string& vipLevel);

 protected:
  void OnCreated() override { SetVipLevel(currentVipLevel); }
  // By its place among the tiers.
  virtual void ShowVipLevel(size_t place) = 0;

 private:
  VipLevel currentVipLevel = VipLevel::Bronze;
};

// One that has a view for each tier.
class VipIconGameObject final : public VipIcon {
 public:
  void Describe(Fields& fields) override;

 private:
  void ShowVipLevel(size_t place) override;

  std::array<Ref<SceneObject>, 7> iconList;
};

// One that has a picture for each tier, for the image on its own object.
class VipIconImage final : public VipIcon {
 public:
  void Describe(Fields& fields) override;

 private:
  void ShowVipLevel(size_t place) override;

  struct Sprites {
    std::array<Ref<Sprite>, 7> ofTiers;
    void Describe(Fields& fields);
  };
  Sprites iconSprites;
};

}  // namespace Vorq::Casino
