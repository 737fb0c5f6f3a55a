#pragma once

#include "ITopHudController.h"
#include "foundation/texts/TallyMeter.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// The bar itself. What its template leaves out is passed over.
class TopHud : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void EnableAllButtons(bool enable);
  void EnableButton(TopHudButtonType type, bool enable);
  void SetInGame(bool inGame);
  void SetLevel(int level);
  void SetLevelProgress(float progress, float duration);

  Ref<TallyMeter> tallyMeter, diamondMeter;
  Ref<SceneObject> coinIcon;
  Ref<Foundation::AnalyticButton> lobbyButton, settingsButton;

 protected:
  void Update() override;

 private:
  Ref<Label> levelText;
  Ref<Image> experienceBar;
  float progress = 0;       // towards the next level
  float progressSpeed = 0;  // a second
};

}  // namespace Vorq::Casino
