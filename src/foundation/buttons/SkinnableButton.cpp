/*
 * Keeps what a button shows in step with its state. In SkinnableButton each change of state first
 * goes to AnalyticButton, which must come before UpdateTexture, because CurrentSprite picks the
 * picture from the state flags. The subclasses differ in where they put that picture: an Image or
 * a SpriteRenderer. AnimatedButton has no skins and plays an animation instead.
 * ButtonSpriteMapping turns a name into a skin for ImageButton.
 */
#include "SkinnableButton.h"

namespace Foundation {

static const Registered<ImageButton> registeredImageButton;
static const Registered<SpriteButton> registeredSpriteButton;
static const Registered<AnimatedButton> registeredAnimatedButton;
static const RegisteredData<ButtonSpriteMapping> registeredButtonSpriteMapping;

void SkinnableButton::Describe(Fields& fields) {
  AnalyticButton::Describe(fields);
  fields("DefaultSkin", defaultSkin);
}

void SkinnableButton::OnCreated() {
  AnalyticButton::OnCreated();
  // A skin that was shown before the button was created is kept; the default only fills the gap.
  ShowSkin(currentSkin.IsEmpty() ? defaultSkin : currentSkin);
}

// It may have gone while it was pressed.
void SkinnableButton::OnEnabled() {
  AnalyticButton::OnEnabled();
  UpdateTexture();
}

void SkinnableButton::Enable() {
  AnalyticButton::Enable();
  UpdateTexture();
}

void SkinnableButton::Disable() {
  AnalyticButton::Disable();
  UpdateTexture();
}

void SkinnableButton::OnInputExit() {
  AnalyticButton::OnInputExit();
  UpdateTexture();
}

void SkinnableButton::OnInputDown() {
  AnalyticButton::OnInputDown();
  UpdateTexture();
}

void SkinnableButton::OnInputUp() {
  AnalyticButton::OnInputUp();
  UpdateTexture();
}

void SkinnableButton::ShowSkin(const ButtonSkin& skin) {
  currentSkin = skin;
  UpdateTexture();
}

Ref<Sprite> SkinnableButton::CurrentSprite() const {
  // Disabled goes before down, and down before hovered. A picture that the skin lacks comes back
  // as null, with no other in its place.
  if (!enabledState) return currentSkin.Disabled;
  return downState ? currentSkin.Down : hoveredState ? currentSkin.Over : currentSkin.Enabled;
}

SkinnableButton::ButtonSkin ButtonSpriteMapping::GetButtonSkin(const std::string& skinName) const {
  const auto found = std::find_if(spriteGroups.begin(), spriteGroups.end(),
                                  [&](const SpriteGroup& group) { return group.keyName == skinName; });
  if (found == spriteGroups.end()) return {};
  const auto spriteOf = [&](MediaName name) {
    // The first entry of a kind counts, later ones are ignored, and a missing one gives a null
    // sprite.
    const auto media = std::ranges::find(found->data, name, &ButtonSpriteData::mediaName);
    return media == found->data.end() ? Ref<Sprite>() : media->sprite;
  };
  using enum MediaName;
  // In the order of the fields of ButtonSkin, which is not that of MediaName.
  return {spriteOf(Disabled), spriteOf(Down), spriteOf(Enabled), spriteOf(Over)};
}

void ImageButton::Describe(Fields& fields) {
  SkinnableButton::Describe(fields);
  fields(NAMED(dimOverlay, spriteMapping));
}

void ImageButton::ApplySkin(const std::optional<ButtonSkin>& skin) {
  customSkin = skin;
  // Given no skin, the button returns to its default one.
  ShowSkin(skin.value_or(defaultSkin));
}

// A skin that nobody knows would make the button invisible.
void ImageButton::SetSkinByName(const std::string& name) {
  if (!spriteMapping) return;
  const ButtonSkin skin = spriteMapping->GetButtonSkin(name);
  ApplySkin(skin.IsEmpty() ? std::nullopt : std::optional(skin));
}

void ImageButton::UpdateTexture() {
  if (const auto image = Get<Image>()) image->sprite = CurrentSprite();
  if (dimOverlay) dimOverlay->SetActive(!enabledState);
}

void SpriteButton::UpdateTexture() {
  if (const auto renderer = Get<SpriteRenderer>()) renderer->sprite = CurrentSprite();
}

void AnimatedButton::Describe(Fields& fields) {
  AnalyticButton::Describe(fields);
  fields("AnimatorComponent", animatorComponent);
  fields("OutAnimation", outAnimation);
  fields("UpMobileAnimation", upMobileAnimation);
  fields("DownMobileAnimation", downMobileAnimation);
}

void AnimatedButton::Play(const std::string& animation) {
  if (animatorComponent) animatorComponent->Play(animation);
}

void AnimatedButton::Disable() {
  AnalyticButton::Disable();
  Play("Default");
}

void AnimatedButton::OnInputDown() {
  AnalyticButton::OnInputDown();
  // Asked so that a press on a disabled button does not replace the "Default" animation that
  // Disable has started.
  if (enabledState) Play(downMobileAnimation);
}

void AnimatedButton::OnInputUp() {
  AnalyticButton::OnInputUp();
  if (enabledState) Play(upMobileAnimation);
}

void AnimatedButton::OnInputExit() {
  AnalyticButton::OnInputExit();
  if (enabledState) Play(outAnimation);
}

}  // namespace Foundation
