#pragma once

#include "engine/Engine.h"

namespace Integration::CabinetInterface {

// Which parts of the casino and of the dash a game wants out of the way. A set of flags.
enum class GamePanelDisplayMode {
  Default = 0,
  HideTopHud = 1,
  HideBottomHud = 2,
  HideLeftHud = 4,
  HideRightHud = 8,
  MinimalTopHud = 16,
  MinimalBottomHud = 32,
  InvisibleTopHud = 64,
  InvisibleBottomHud = 128,
  MinimalTopHudLeft = 256,
  MinimalTopHudRight = 512,
  InvisibleLeftHud = 1024,
  InvisibleRightHud = 2048,
  MinimalTopHudFlushLeft = 4096,
  MinimalTopHudFlushRight = 8192,

  AllHudHidden = HideTopHud | HideBottomHud | HideLeftHud | HideRightHud,
  AllHudMinimized = HideLeftHud | HideRightHud | MinimalTopHud | MinimalBottomHud | MinimalTopHudLeft |
                    MinimalTopHudRight | MinimalTopHudFlushLeft | MinimalTopHudFlushRight
};

enum class DisplayModeChangeBehavior { Instant, Animate };

// Whether every flag of the second is set in the first.
constexpr bool Has(GamePanelDisplayMode displayMode, GamePanelDisplayMode flags) {
  return (static_cast<int>(displayMode) & static_cast<int>(flags)) == static_cast<int>(flags);
}
// Whether the two share a flag. Every mode has the default in it.
constexpr bool HasAny(GamePanelDisplayMode displayMode, GamePanelDisplayMode flags) {
  return flags == GamePanelDisplayMode::Default || (static_cast<int>(displayMode) & static_cast<int>(flags)) != 0;
}

// The panel in the middle of the cabinet, behind which the loaded game is seen.
class IGamePanelManager {
 public:
  virtual ~IGamePanelManager() = default;

  // The backdrop of games that bring no cabinet of their own.
  virtual bool FauxBackgroundVisible() const = 0;
  virtual void SetFauxBackgroundVisible(bool visible) = 0;
  virtual std::string CurrentGame() const = 0;
  virtual void SetCurrentGame(const std::string& gameId) = 0;

  virtual GamePanelDisplayMode DisplayMode() const = 0;
  virtual DisplayModeChangeBehavior DisplayModeChangedBehavior() const = 0;
  virtual void ChangeDisplayMode(GamePanelDisplayMode displayMode, DisplayModeChangeBehavior behavior) = 0;

  virtual bool PanelVisible() const = 0;
  virtual bool QueuePanel() = 0;
  virtual bool DequeuePanel() = 0;

  Event<GamePanelDisplayMode, DisplayModeChangeBehavior> DisplayModeChanged;
  Event<bool> VisiblilityChanged;
};

}  // namespace Integration::CabinetInterface
