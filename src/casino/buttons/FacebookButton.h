#pragma once

#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

// Connects the player with the social network. Whoever has not been there yet sees what it brings.
class FacebookButton final : public Foundation::AnalyticButton {
 public:
  void Describe(Fields& fields) override;

  void SetCoinAmount(std::int64_t coins);
  void SetState(bool alreadyMerged);
  // That of the look which is shown.
  Ref<Integration::ClickAnalytic> ClickAnalytic() const { return clickAnalytic; }

 protected:
  void OnInputClick() override;
  void OnInputEnter() override {
    if (EnabledState()) audioOver.Play();
  }

 private:
  Ref<SceneObject> connectButton;
  Ref<DynamicTextImage> rewardButton;
  Ref<Integration::ClickAnalytic> clickAnalytic;
};

}  // namespace Vorq::Casino
