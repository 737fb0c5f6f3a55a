#pragma once

#include "engine/Engine.h"

namespace Integration::CabinetInterface {

// Every view of the casino and the cabinet has its place in a named panel of the screen's layout. Its owner holds a
// remote to that panel: it may come to power later, when the panel becomes free, and lose it again to another client.
//
//   remote = cabinet.PanelLayoutManager()->RequestControl("UI_Bottom", remote);
//   remote->AddPoweredOnHandler({this, &DashController::PanelPoweredOnHandler});

// What a panel held when it was taken from its client.
using PanelContents = std::vector<Ref<SceneObject>>;
using PoweredOn = Event<>;
using Invalidated = Event<const PanelContents&>;

// Where the content goes when its owner gives the panel back.
enum class UnbindBehavior {
  PowerOff,      // hidden
  FloatBehind,   // it stays on the screen, just behind where the panel was
  FloatInFront,  // or just in front of it
  TempPanel      // to a panel of its own, without any placement
};

// Sizes that a client wishes for its panel.
struct LayoutAdjustment {
  bool unsetMissingSizes = false;
  std::optional<float> preferredHeight = {}, preferredWidth = {}, minimumHeight = {}, minimumWidth = {};
  std::optional<int> priority = {};
};

class IUnboundPanelRemote;

// Owned by the cabinet; clients hold references. Where there is no panel, a remote stands in that does nothing.
class IPanelRemote {
 public:
  virtual ~IPanelRemote() = default;

  virtual bool IsValid() const = 0;
  virtual bool IsPoweredOn() const = 0;
  // Called once: at once when it is so already.
  virtual void AddPoweredOnHandler(const PoweredOn& handler) = 0;
  virtual void RemovePoweredOnHandler(const PoweredOn& handler) = 0;
  virtual void AddInvalidatedHandler(const Invalidated& handler) = 0;
  virtual void RemoveInvalidatedHandler(const Invalidated& handler) = 0;
  virtual PanelContents InvalidateRemote(bool destroyContent) = 0;

  virtual bool AddContent(SceneObject& content) = 0;
  virtual bool RemoveContent(SceneObject& content) = 0;
  virtual PanelContents GetContents() const = 0;
  // The panel takes the size of the content where it has no flexible one.
  virtual bool AddContentAndAdjustSize(SceneObject& content) = 0;

  virtual Rect CurrentRect() const = 0;
  virtual bool HasFlexibleHeight() const = 0;
  virtual bool HasFlexibleWidth() const = 0;
  virtual bool AdjustLayout(const LayoutAdjustment& adjustment) = 0;
  virtual bool HideLayout() = 0;
  virtual bool RestoreLayout() = 0;

  virtual bool IsBound() const = 0;
  virtual Ref<IUnboundPanelRemote> UnBind(UnbindBehavior behavior) = 0;
};

// A remote to a panel of the layout.
class IBoundPanelRemote : public virtual IPanelRemote {};

// A remote to a panel outside the layout: hidden, or floating over it.
class IUnboundPanelRemote : public virtual IPanelRemote {
 public:
  virtual bool IsFloating() const = 0;
  virtual void AdjustFloatingAnchor(bool anchorToParentWidth, bool anchorToParentHeight) = 0;
  virtual void PowerOff() = 0;
};

class IPanelLayoutManager {
 public:
  virtual ~IPanelLayoutManager() = default;

  // A remote to the panel of that name. What the existing remote holds moves along.
  virtual Ref<IBoundPanelRemote> RequestControl(const std::string& panelIdentifier,
                                                Ref<IPanelRemote> existingPanelRemote) = 0;
  virtual Ref<IUnboundPanelRemote> RequestUnboundControl() = 0;
  // Frees what no panel holds any more.
  virtual void ClearLostContentCache() = 0;
  virtual void ForceClearLayout() = 0;
};

}  // namespace Integration::CabinetInterface
