#pragma once

#include "WinBoxContainer.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// A frame that a symbol brings along.
class ICustomWinBox {
 public:
  virtual ~ICustomWinBox() = default;
  virtual void ShowWinBox(std::optional<Color> color) = 0;
  virtual void HideWinBox() = 0;
};

// One that comes and goes with steps.
class CustomWinBox : public Component, public virtual ICustomWinBox {
 public:
  void Describe(Fields& fields) override { fields(NAMED(showDelay, hideDelay)); }
  void ShowWinBox(std::optional<Color> color) override;
  void HideWinBox() override { hideDelay->PerformDelayAction({}); }

  DelayObject showDelay, hideDelay;
};

// Frames symbols with what they bring along, and the others as always.
class CustomWinBoxContainer : public WinBoxContainer {
 public:
  void Describe(Fields& fields) override;
  void DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) override;
  void HideWinBox(const SymbolLocation& location) override;

  Ref<IReelContainer> reelContainer;

 private:
  ICustomWinBox* FindCustomWinBox(const SymbolLocation& location) const;
};

}  // namespace Games::Shared
