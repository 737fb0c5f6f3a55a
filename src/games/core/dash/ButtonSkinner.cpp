#include "ButtonSkinner.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<ButtonSkinner> registeredButtonSkinner;
static const Registered<CanvasButtonSkinner> registeredCanvasButtonSkinner;
static const Registered<ButtonLongPressAnimator> registeredButtonLongPressAnimator;

void ButtonSkinnerBase::Describe(Fields& fields) {
  fields("enabledSprite", ownSkin.enabledSprite);
  fields("disabledSprite", ownSkin.disabledSprite);
  fields("downSprite", ownSkin.downSprite);
  fields("overSprite", ownSkin.overSprite);
  fields(NAMED(allowDisabledDisplay, allowImageUpdateIfButtonDisabled, skins));
}

void ButtonSkinnerBase::OnCreated() {
  slamButton = Get<ButtonBase>();
  if (slamButton) slamButton->EnabledChanged.Add(this, &ButtonSkinnerBase::EnabledChangedHandler);
}

void ButtonSkinnerBase::OnDisabled() {
  mouseDown = false;
  if (allowDisabledDisplay) SetDisabledSprite();
}

// On a canvas, or in the scene.
Ref<Sprite>* ButtonSkinnerBase::Picture() const {
  if (Image* image = Get<Image>()) return &image->sprite;
  if (SpriteRenderer* renderer = Get<SpriteRenderer>()) return &renderer->sprite;
  return nullptr;
}

// A state without a picture of its own looks like the enabled one.
void ButtonSkinnerBase::Show(const Ref<Sprite>& sprite) {
  Ref<Sprite>* const picture = Picture();
  const Ref<Sprite>& shown = sprite ? sprite : Skin().enabledSprite;
  if (picture && shown) *picture = shown;
}

void ButtonSkinnerBase::UpdateButtonImage(bool enabledStatus) {
  if (!enabledStatus && allowDisabledDisplay) return SetDisabledSprite();
  Show(mouseDown ? Skin().downSprite : Skin().enabledSprite);
}

void ButtonSkinnerBase::Refresh() {
  if (allowImageUpdateIfButtonDisabled || ButtonEnabled()) UpdateButtonImage(ButtonEnabled());
}

void ButtonSkinnerBase::HandleMouseDown() {
  if (!allowImageUpdateIfButtonDisabled && !ButtonEnabled()) return;
  mouseDown = true;
  UpdateButtonImage(ButtonEnabled());
}

void ButtonSkinnerBase::HandleMouseUp() {
  if (std::exchange(mouseDown, false)) {
    UpdateButtonImage(ButtonEnabled());
  } else {
    Refresh();
  }
}

void ButtonSkinnerBase::AllowDisplayingDisabled(bool allow) {
  allowDisabledDisplay = allow;
  const Ref<Sprite>* picture = Picture();
  if (allow) {
    UpdateButtonImage(ButtonEnabled());
  } else if (picture && *picture == Skin().disabledSprite) {
    Show(Skin().enabledSprite);
  }
}

void ButtonSkinnerBase::SwapSkin(const std::string& skinName) {
  const auto found =
      std::find_if(skins.begin(), skins.end(), [&](const ButtonSkin& each) { return each.name == skinName; });
  currentSkin = skinName.empty() ? SIZE_MAX : static_cast<size_t>(found - skins.begin());
  UpdateButtonImage(ButtonEnabled());
}

// Being held

void ButtonLongPressAnimator::OnStarted() {
  AnimationExtensions::EnsureClip(buttonAnimation, longPressAnimation);
  if (!button) button = Get<ButtonBase>();
  if (!button) return;
  button->ButtonLongPressStarted.Add(this, &ButtonLongPressAnimator::LongPressStartedHandler);
  button->ButtonLongPressEnded.Add(this, &ButtonLongPressAnimator::LongPressEndedHandler);
}

void ButtonLongPressAnimator::LongPressStartedHandler(const std::string&) {
  if (!buttonAnimation || !longPressAnimation) return;
  buttonAnimation->Owner().SetActive(true);
  buttonAnimation->Play(longPressAnimation->name);
}

void ButtonLongPressAnimator::LongPressEndedHandler(const std::string&, bool) {
  if (!buttonAnimation) return;
  AnimationExtensions::SampleAnimationWithoutPlaying(buttonAnimation, longPressAnimation, 0);
  buttonAnimation->Owner().SetActive(false);
}

}  // namespace Games::Shared
