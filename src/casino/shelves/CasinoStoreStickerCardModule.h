#pragma once

#include "casino/model/features/IStickerCardModel.h"
#include "casino/texts/CountdownClock.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// Reminds the player in the store of his sticker card: how many stickers it lacks, or how little time it has left.
class CasinoStoreStickerCardModule final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetData(const StickerCardData& data);
  void ShowHighlightAnimation(bool show);
  void ShowTooltip();

 private:
  const std::string& ChooseText(bool& hasClock) const;

  Ref<CountdownClock> countdownClock;
  Ref<SceneObject> countdownClockContainer, highlightAnimation;
  Ref<Foundation::AnimatedComponent> tooltip;
  Ref<PlaceholderText> tooltipText;
  std::string checkProgressText, fourStickersRemainingText, threeStickersRemainingText, twoStickersRemainingText;
  std::string oneStickersRemainingText, timeExpiringText, lastChanceText, expiredText;
  StickerCardData stickerCardData;
};

}  // namespace Vorq::Casino
