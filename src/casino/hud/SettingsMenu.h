#pragma once

#include "foundation/buttons/SkinnableButton.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// Switches all sound of the app off and on. The choice is kept.
class AudioButton : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

 protected:
  void OnCreated() override;
  void OnInputClick() override;

 private:
  void ShowState();

  ButtonSkin mutedSkin;
};

// Drops down from the top HUD, and goes when the player touches anything else.
class SettingsMenu : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

 protected:
  void Update() override;

 private:
  Ref<SceneObject> menuBounds;
};

}  // namespace Vorq::Casino
