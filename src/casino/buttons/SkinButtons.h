#pragma once

#include "foundation/buttons/SkinnableButton.h"

namespace Vorq::Casino {

// Collects a gift, and may say that one goes back to the friend.
class CollectGiftButton final : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  enum class CollectGiftButtonSkin { Collect, CollectAndGiftBack };
  void SetButtonSkin(CollectGiftButtonSkin skin);

 private:
  ButtonSkin collectAndGiftBackSkin;
};

// Shares a win. It looks different while the player has switched sharing off.
class ShareButton final : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  enum class ShareButtonButtonSkin { ShareDisabled, ShareEnabled };
  void SetButtonSkin(ShareButtonButtonSkin skin);

 private:
  ButtonSkin shareDisabledSkin;
};

}  // namespace Vorq::Casino
