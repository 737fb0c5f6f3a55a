#include "DashButton.h"

namespace Vorq::Cabinet {

using Integration::CabinetInterface::MediaContainer;
using Integration::CabinetInterface::MediaContainerType;

static const Registered<DashButton> registeredDashButton;
static const Registered<IncrementBetButton> registeredIncrementBetButton;

void DashButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields(NAMED(type, buttonName));
}

const std::string& DashButton::ButtonName() const {
  if (buttonName.empty()) buttonName = NameOf(type);
  return buttonName;
}

void DashButton::OnInputClick() {
  if (!enabledState) return;
  ImageButton::OnInputClick();
  DashButtonClickEvent(*this);
}

void DashButton::OnInputDown() {
  if (enabledState) ImageButton::OnInputDown();
}

void DashButton::OnInputEnter() {
  hoveredState = true;
  UpdateTexture();
}

// A finger that is lifted no longer hovers, though nothing tells of it.
void DashButton::OnInputUp() {
  hoveredState = false;
  ImageButton::OnInputUp();
}

void DashButton::ResetTexture() {
  hoveredState = false;
  UpdateTexture();
}

void IncrementBetButton::Describe(Fields& fields) {
  DashButton::Describe(fields);
  fields("LimitReachedSkin", limitReachedSkin);
}

void IncrementBetButton::SetButtonSkin(IncrementBetButtonSkin value) {
  skin = value;
  if (!HasCustomSkin()) ShowSkin(skin == IncrementBetButtonSkin::LimitReached ? limitReachedSkin : defaultSkin);
}

// Given back by a game, it looks as the bet wants it.
void IncrementBetButton::ApplySkin(const std::optional<ButtonSkin>& newSkin) {
  DashButton::ApplySkin(newSkin);
  SetButtonSkin(skin);
}

Foundation::SkinnableButton::ButtonSkin ConvertMediaContainersToButtonSkin(const std::vector<MediaContainer>& media) {
  Foundation::SkinnableButton::ButtonSkin skin;
  for (const MediaContainer& container : media) {
    if (container.MediaType != MediaContainerType::Sprite) continue;
    const auto sprite = container.MediaAsset.As<Sprite>();
    if (container.MediaName == "Disabled") skin.Disabled = sprite;
    if (container.MediaName == "Down") skin.Down = sprite;
    if (container.MediaName == "Enabled") skin.Enabled = sprite;
    if (container.MediaName == "Over") skin.Over = sprite;
  }
  return skin;
}

}  // namespace Vorq::Cabinet
