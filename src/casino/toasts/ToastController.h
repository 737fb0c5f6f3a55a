#pragma once

#include "IToastController.h"
#include "IToastQueueModel.h"
#include "ToastBase.h"
#include "casino/panels/CasinoCabinetPanelController.h"
#include "integration/cabinet/GamePanel.h"

namespace Vorq::Casino {

class ToastController : public CasinoComponentController, public virtual IToastController {
 public:
  void DisableInteraction() override;
  void EnableInteraction() override;
  void PauseQueue(bool removeCurrentToast) override;
  void ResumeQueue(bool forceShow) override;
  void SetCustomBoundsForVerticalToasts(const std::optional<Rect>& bounds) override;

 protected:
  const char* PanelId() const override { return "Toast"; }
  void InitializeController() override;
  void PanelActive() override;
  void ScaleFactorUpdatedHandler(float factor) override;

 private:
  // Shows the next toast, if it can be shown now.
  void ExecuteQueue();
  Ref<ToastBase> TemplateOf(const Integration::AssetData& view);
  void StandInFront(bool front);
  void DestroyCurrentToast();
  void PlayCoinStream(std::int64_t coins);
  void AdjustVerticalToastToCustomBounds();

  void ToastQueueModelUpdateHandler() { ExecuteQueue(); }
  void ToastsRemovedHandler(const IToastQueueModel::Condition& isOver);
  void ToastClickHandler();
  void ToastShownHandler(Foundation::IVisualComponent&);
  void ToastHiddenHandler(Foundation::IVisualComponent&);
  void ToastStartBlockingAnimationHandler();
  void ToastReleaseBlockingAnimationHandler();
  void CabinetDisplayModeChangedHandler(Integration::CabinetInterface::GamePanelDisplayMode mode,
                                        Integration::CabinetInterface::DisplayModeChangeBehavior);

  Ref<ToastBase> currentToast;
  std::map<std::string, Ref<ToastBase>> templates;
  bool queuePaused = true;
  std::optional<Rect> verticalToastContainerBounds;
  Integration::CabinetInterface::GamePanelDisplayMode currentDisplayMode = {};
};

}  // namespace Vorq::Casino
