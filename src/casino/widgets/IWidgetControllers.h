#pragma once

#include "casino/model/widgets/IWidgetModel.h"
#include "casino/panels/ICasinoComponentController.h"
#include "integration/casino/ProgressivePanelType.h"
#include "integration/games/GameLocation.h"

namespace Vorq::Casino {

class CasinoWidgetPanel;
struct AnimationProperties;

// The buttons of the casino's features along the lower edge of the lobby.
class IFooterController : public virtual ICasinoComponentController, public Single<IFooterController> {
 public:
  virtual void CheckForAndShowQueuedTooltips() = 0;
  virtual void EnableWidgetButton(const std::vector<WidgetType>& types) = 0;
  virtual void DisableWidgetButton(const std::vector<WidgetType>& types) = 0;

  Event<WidgetType> CasinoWidgetClickEvent;
};

// The features beside the game: a menu of buttons, and one panel at a time.
class ICasinoWidgetController : public virtual ICasinoComponentController, public Single<ICasinoWidgetController> {
 public:
  virtual bool CheckSpinCanBePerformed() const = 0;
  virtual void ConfigureForGameLocation(Integration::GameLocation location) = 0;
  virtual bool CurrentPanelInExpandedState() const = 0;
  virtual std::optional<Rect> PanelBounds() const = 0;  // in the world
  virtual void ShowDefaultPanel() = 0;
  virtual void ShowWidgetPanel(WidgetType type, bool userSelected) = 0;
  virtual void ShowProgressivePanel(std::optional<Integration::ProgressivePanelType> type) = 0;
  virtual Ref<SceneObject> ShowProgressiveIconForGameLayerAnimation(Integration::ProgressivePanelType type) = 0;
  virtual void CheckForAndShowQueuedTooltips() = 0;
  // What the last spin has won for the features sets out to them.
  virtual void StartQueuedBingoBallAnimation() = 0;
  virtual void StartQueuedCoinAnimation() = 0;
  // Balls that the player's pet has found set out from there.
  virtual void StartPetBingoBallAnimation(int balls, const AnimationProperties& start) = 0;
  virtual void MuteAudio(bool mute) = 0;
  // The one that is open, also while the side is out of sight. Empty while the menu is in its place.
  virtual Ref<CasinoWidgetPanel> CurrentPanel() const = 0;
  virtual Ref<CasinoWidgetPanel> FindPanel(WidgetType type) const = 0;

  Event<WidgetType> CasinoWidgetClickEvent;
  // Whether the player may touch what stands beside a game, and has to be able to hear it. For what else is there.
  Event<bool> InteractionChangedEvent;
  Event<bool> AudioMutedEvent;
  // For features that do what their panel is asked for.
  Event<CasinoWidgetPanel&> WidgetPanelCreatedEvent;
};

}  // namespace Vorq::Casino
