#pragma once

#include "foundation/buttons/SkinnableButton.h"
#include "integration/cabinet/IDashButtonManager.h"
#include "integration/cabinet/MediaContainer.h"

namespace Vorq::Cabinet {

using Integration::CabinetInterface::DashButtonType;

// A button on the dash: spin, bet up, bet down, maximum bet, info.
class DashButton : public Foundation::ImageButton, public virtual Integration::CabinetInterface::IDashButton {
 public:
  void Describe(Fields& fields) override;

  DashButtonType Type() const override { return type; }
  const std::string& ButtonName() const override;
  bool Enabled() const override { return EnabledState(); }
  bool HasCustomSkin() const { return customSkin.has_value(); }
  // Draws it as if nothing touched it.
  void ResetTexture();

 protected:
  void OnInputClick() override;
  void OnInputEnter() override;
  void OnInputDown() override;
  void OnInputUp() override;

 private:
  DashButtonType type = DashButtonType::Custom;
  mutable std::string buttonName;  // that of its type, when it has none of its own
};

// Looks different where the bet cannot go any further.
class IncrementBetButton : public DashButton {
 public:
  enum class IncrementBetButtonSkin { Active, LimitReached };

  void Describe(Fields& fields) override;

  IncrementBetButtonSkin GetButtonSkin() const { return skin; }
  void SetButtonSkin(IncrementBetButtonSkin value);

 protected:
  void ApplySkin(const std::optional<ButtonSkin>& newSkin) override;

 private:
  ButtonSkin limitReachedSkin;
  IncrementBetButtonSkin skin = IncrementBetButtonSkin::Active;
};

// The pictures that a game hands over for a button: "Disabled", "Down", "Enabled" and "Over".
Foundation::SkinnableButton::ButtonSkin ConvertMediaContainersToButtonSkin(
    const std::vector<Integration::CabinetInterface::MediaContainer>& media);

}  // namespace Vorq::Cabinet
