#pragma once

#include "ICasinoComponentController.h"
#include "engine/Engine.h"
#include "foundation/layout/RectTransformScaler.h"
#include "integration/cabinet/PanelRemotes.h"

namespace Vorq::Casino {

// Owns views of the casino and the place on the screen in which they stand: a named panel of the cabinet. All views are
// below one container, which is scaled so that they have the same size in their own units on every screen.
class CasinoCabinetPanelController : public Object {
 protected:
  static constexpr float referenceHeight = 750;
  static constexpr float referenceWidth = 1334;

  void OnCreated() override;

  virtual const char* PanelId() const = 0;
  // Makes the views. The container is there, and lies out of sight until the panel is taken.
  virtual void InitializeController() = 0;
  // The panel is this controller's now.
  virtual void PanelActive() = 0;
  // The view whose size the panel takes over, where it is not up to the layout.
  virtual Ref<SceneObject> SizedContent() const { return {}; }
  // The screen has another size. An override calls its base.
  virtual void ScaleFactorUpdatedHandler(float) { AdjustPanel(); }

  // Takes the panel as soon as it is free, and gives it back.
  void BindRemote();
  void UnBindRemote(
      Integration::CabinetInterface::UnbindBehavior behavior = Integration::CabinetInterface::UnbindBehavior::PowerOff);

  void ScaleToWidth(float reference = referenceWidth);
  // Draws everything in the container in front of what lies in lower layers.
  void AddSortingLayerCanvas(const std::string& sortingLayer, int order);
  // A copy of a template from the content. Empty when there is none.
  template <class T>
  Ref<T> CreateView(const std::string& assetId) {
    const Ref<SceneObject> view = CreateView(assetId, *Container);
    return view ? Ref<T>(view->template Get<T>()) : Ref<T>();
  }
  static Ref<SceneObject> CreateView(const std::string& assetId, SceneObject& below);

  Ref<SceneObject> Container;
  Ref<Integration::CabinetInterface::IPanelRemote> PanelRemote;

 private:
  void AdjustPanel();
  void PanelPoweredOnHandler();

  Ref<Foundation::RectTransformScaler> containerScaler;
};

// A panel that the casino hub shows, hides and switches off.
class CasinoComponentController : public CasinoCabinetPanelController, public virtual ICasinoComponentController {
 public:
  void Show() override { BindRemote(); }
  void Hide() override { UnBindRemote(); }
  void SetActive(bool active) override {
    if (active) {
      BindRemote();
    } else {
      UnBindRemote();
    }
  }
};

}  // namespace Vorq::Casino
