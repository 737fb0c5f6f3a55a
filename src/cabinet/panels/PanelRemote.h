#pragma once

#include "CabinetPanel.h"

namespace Vorq::Cabinet {

using Integration::CabinetInterface::IBoundPanelRemote;
using Integration::CabinetInterface::Invalidated;
using Integration::CabinetInterface::IPanelRemote;
using Integration::CabinetInterface::IUnboundPanelRemote;
using Integration::CabinetInterface::LayoutAdjustment;
using Integration::CabinetInterface::PanelContents;
using Integration::CabinetInterface::PoweredOn;
using Integration::CabinetInterface::UnbindBehavior;

// A client's content, held together by one scene object that moves: into a panel when its turn has come, floating
// beside it while the client hides, and out of sight otherwise.
class PanelRemote : public Object, public virtual IBoundPanelRemote, public virtual IUnboundPanelRemote {
 public:
  // Out of sight is below this object, which is switched off.
  explicit PanelRemote(SceneObject& outOfSight);

  void Bind(NamedCabinetPanel& panel);
  void PowerOnIn(SceneObject& panelObject);
  void MoveTo(NamedCabinetPanel& otherPanel);

  bool IsValid() const override { return bool(holder); }
  bool IsPoweredOn() const override { return isPoweredOn; }
  void AddPoweredOnHandler(const PoweredOn& handler) override;
  void RemovePoweredOnHandler(const PoweredOn& handler) override { poweredOn.Remove(handler); }
  void AddInvalidatedHandler(const Invalidated& handler) override;
  void RemoveInvalidatedHandler(const Invalidated& handler) override { invalidated.Remove(handler); }
  PanelContents InvalidateRemote(bool destroyContent) override;

  bool AddContent(SceneObject& content) override;
  bool RemoveContent(SceneObject& content) override;
  PanelContents GetContents() const override;
  bool AddContentAndAdjustSize(SceneObject& content) override;

  Rect CurrentRect() const override;
  bool HasFlexibleHeight() const override;
  bool HasFlexibleWidth() const override;
  bool AdjustLayout(const LayoutAdjustment& adjustment) override;
  bool HideLayout() override;
  bool RestoreLayout() override;

  bool IsBound() const override { return bool(panel); }
  Ref<IUnboundPanelRemote> UnBind(UnbindBehavior behavior) override;
  bool IsFloating() const override { return isPoweredOn && !panel; }
  void AdjustFloatingAnchor(bool anchorToParentWidth, bool anchorToParentHeight) override;
  void PowerOff() override { UnBind(UnbindBehavior::PowerOff); }

 private:
  void LeavePanel();
  void Float(const RectTransform& beside, int siblingIndex);
  bool IsInPanel() const { return panel && isPoweredOn; }
  void Wish(const LayoutAdjustment& adjustment);

  Ref<SceneObject> outOfSight, holder;
  Ref<NamedCabinetPanel> panel;  // where it is, or for which it waits
  bool isPoweredOn = false;
  LayoutAdjustment wishes;  // for every panel that it comes to
  PoweredOn poweredOn;
  Invalidated invalidated;
};

// Stands in where there is no such panel.
class NullRemote : public Object, public virtual IBoundPanelRemote, public virtual IUnboundPanelRemote {
 public:
  bool IsValid() const override { return false; }
  bool IsPoweredOn() const override { return false; }
  void AddPoweredOnHandler(const PoweredOn&) override {}
  void RemovePoweredOnHandler(const PoweredOn&) override {}
  void AddInvalidatedHandler(const Invalidated& handler) override { handler({}); }
  void RemoveInvalidatedHandler(const Invalidated&) override {}
  PanelContents InvalidateRemote(bool) override { return {}; }
  bool AddContent(SceneObject&) override { return false; }
  bool RemoveContent(SceneObject&) override { return false; }
  PanelContents GetContents() const override { return {}; }
  bool AddContentAndAdjustSize(SceneObject&) override { return false; }
  Rect CurrentRect() const override { return {}; }
  bool HasFlexibleHeight() const override { return false; }
  bool HasFlexibleWidth() const override { return false; }
  bool AdjustLayout(const LayoutAdjustment&) override { return false; }
  bool HideLayout() override { return false; }
  bool RestoreLayout() override { return false; }
  bool IsBound() const override { return false; }
  Ref<IUnboundPanelRemote> UnBind(UnbindBehavior) override { return this; }
  bool IsFloating() const override { return false; }
  void AdjustFloatingAnchor(bool, bool) override {}
  void PowerOff() override {}
};

}  // namespace Vorq::Cabinet
