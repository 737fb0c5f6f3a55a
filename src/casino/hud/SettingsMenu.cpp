/*
 * Wires the entries of the menu and switches the sound. Each entry that leads elsewhere raises an
 * event of the menu, which its owner handles; the audio button is dealt with here. Its skin is
 * read from the master volume each time, so no second flag has to be kept in step.
 */
#include "SettingsMenu.h"

#include "engine/scenes/Switch.h"
#include "foundation/audio/AudioManager.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

using Foundation::AudioManager;
using Foundation::IAnalyticButton;

static const Registered<AudioButton> registeredAudioButton;
static const Registered<SettingsMenu> registeredSettingsMenu;

void AudioButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("MutedSkin", mutedSkin);
}

void SettingsMenu::Describe(Fields& fields) {
  SelfClosingReversableAnimatedComponent::Describe(fields);
  fields(NAMED(audioButton, coinStoreButton, contactButton, settingsButton, socialButton));
  fields(NAMED(fullscreenButton, menuBounds));
}

void SettingsMenu::OnCreated() {
  SelfClosingReversableAnimatedComponent::OnCreated();
  Switch(fullscreenButton, false);
  Switch(menuBounds, false);
  Lead(coinStoreButton, &SettingsMenu::CoinStoreClickEvent);
  Lead(contactButton, &SettingsMenu::ContactClickEvent);
  Lead(settingsButton, &SettingsMenu::SettingsClickEvent);
  Lead(socialButton, &SettingsMenu::SocialClickEvent);
  // Everything below needs the button: ShowSound uses it unchecked, and AudioClickHandler can only
  // be reached through it.
  if (!audioButton) return;
  audioButton->ClickEvent.Add(this, &SettingsMenu::AudioClickHandler);
  ShowSound();
}

void SettingsMenu::Lead(const Ref<Foundation::AnalyticButton>& entry, Event<> SettingsMenu::*where) {
  if (!entry) return;
  entry->ClickEvent.Add({this, [this, where](IAnalyticButton&) {
                           // The menu is told to stay before the event goes out, so that a tap on
                           // its own entry does not count as one elsewhere.
                           StayOpen();
                           (this->*where)();
                         }});
}

void SettingsMenu::AudioClickHandler(IAnalyticButton&) {
  StayOpen();
  // Any volume above 0 goes to 0, and 0 goes to full: 0.4 becomes 0, and the next tap gives 1, not
  // 0.4.
  AudioManager::SetMasterVolume(AudioManager::GetMasterVolume() > 0 ? 0.0f : 1.0f);
  Platform::Settings::Set("appVolume", AudioManager::GetMasterVolume());
  Platform::Settings::Save();
  ShowSound();
}

void SettingsMenu::ShowSound() {
  using enum AudioButton::AudioButtonSkin;
  audioButton->SetButtonSkin(AudioManager::GetMasterVolume() > 0 ? Unmuted : Muted);
}

}  // namespace Vorq::Casino
