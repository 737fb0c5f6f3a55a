#include "SettingsMenu.h"

#include "engine/input/Input.h"
#include "engine/scenes/RectTransform.h"
#include "foundation/audio/AudioManager.h"
#include "platform/storage/Settings.h"

namespace Vorq::Casino {

using Foundation::AudioManager;

static const Registered<AudioButton> registeredAudioButton;
static const Registered<SettingsMenu> registeredSettingsMenu;

void AudioButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("MutedSkin", mutedSkin);
}

void AudioButton::OnCreated() {
  ImageButton::OnCreated();
  ShowState();
}

void AudioButton::ShowState() { ShowSkin(AudioManager::GetMasterVolume() > 0 ? defaultSkin : mutedSkin); }

void AudioButton::OnInputClick() {
  ImageButton::OnInputClick();
  AudioManager::SetMasterVolume(AudioManager::GetMasterVolume() > 0 ? 0.0f : 1.0f);
  Platform::Settings::Set("appVolume", AudioManager::GetMasterVolume());
  Platform::Settings::Save();
  ShowState();
}

void SettingsMenu::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(menuBounds));
}

void SettingsMenu::Update() {
  AnimatedComponent::Update();
  if (!Input::Pressed() || !ShownOrShowing() || !menuBounds) return;
  const Canvas* const canvas = Canvas::Above(Owner());
  Camera* const camera = canvas ? const_cast<Canvas*>(canvas)->ViewCamera() : nullptr;
  if (!camera) return;
  const auto place = camera->ScreenToWorld({Input::Position(), 0});
  if (!menuBounds->Rect()->WorldRect().Contains(place)) Hide();
}

}  // namespace Vorq::Casino
