#include "SkinButtons.h"

namespace Vorq::Casino {

static const Registered<CollectGiftButton> registeredCollectGiftButton;
static const Registered<ShareButton> registeredShareButton;

void CollectGiftButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("CollectAndGiftBackSkin", collectAndGiftBackSkin);
}

void CollectGiftButton::SetButtonSkin(CollectGiftButtonSkin skin) {
  ShowSkin(skin == CollectGiftButtonSkin::Collect ? defaultSkin : collectAndGiftBackSkin);
}

void ShareButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("ShareDisabledSkin", shareDisabledSkin);
}

void ShareButton::SetButtonSkin(ShareButtonButtonSkin skin) {
  ShowSkin(skin == ShareButtonButtonSkin::ShareEnabled ? defaultSkin : shareDisabledSkin);
}

}  // namespace Vorq::Casino
