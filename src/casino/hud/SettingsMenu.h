#pragma once

#include "foundation/buttons/SkinnableButton.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// Shows whether there is sound.
class AudioButton : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  enum class AudioButtonSkin { Muted, Unmuted };
  void SetButtonSkin(AudioButtonSkin skin) { ShowSkin(skin == AudioButtonSkin::Muted ? mutedSkin : defaultSkin); }

 private:
  ButtonSkin mutedSkin;
};

// Drops down from the top HUD, and goes when the player touches anything else. It switches all sound of the app off and
// on; that choice is kept. Its other entries lead elsewhere.
class SettingsMenu : public Foundation::SelfClosingReversableAnimatedComponent, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  Event<> CoinStoreClickEvent;
  Event<> ContactClickEvent;
  Event<> SettingsClickEvent;
  Event<> SocialClickEvent;

 protected:
  void OnCreated() override;
  void OnPointerClick(const PointerEvent&) override { StayOpen(); }

 private:
  void Lead(const Ref<Foundation::AnalyticButton>& entry, Event<> SettingsMenu::*where);
  void AudioClickHandler(Foundation::IAnalyticButton&);
  void ShowSound();

  Ref<SceneObject> fullscreenButton, menuBounds;  // content may have them, and the app no use for them
  Ref<AudioButton> audioButton;
  Ref<Foundation::AnalyticButton> coinStoreButton, contactButton, settingsButton, socialButton;
};

}  // namespace Vorq::Casino
