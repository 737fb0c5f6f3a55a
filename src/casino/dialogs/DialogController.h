#pragma once

#include "GenericDialog.h"
#include "base/INetworkData.h"
#include "casino/panels/CasinoCabinetPanelController.h"
#include "casino/views/ScreenDim.h"

namespace Vorq::Casino {

class SelfExclusionDialog;

// Shows one dialog at a time. A second one makes the first go and then takes its place; of several that wait only the
// last is shown.
class DialogController : public CasinoCabinetPanelController, public virtual IDialogController {
 public:
  DialogType CurrentDialog() const override;
  bool DialogShown() const override { return bool(currentDialog); }
  bool IsDialogOfTypeShown(DialogType dialogType) const override;
  void ShowDialog(DialogType dialogType, bool autoHide = false, const std::string& dynamicText = {}) override;
  void HideDialog(DialogType dialogType) override;
  void HandleBackKey() override;

  void DisableInteraction() override {}
  void EnableInteraction() override {}
  void Hide() override { UnBindRemote(); }
  void SetActive(bool active) override { active ? BindRemote() : UnBindRemote(); }
  void Show() override { BindRemote(); }

 protected:
  const char* PanelId() const override { return "ScreenSpace_Front"; }
  void InitializeController() override;
  void PanelActive() override;

 private:
  Ref<GenericDialog> Create(DialogType type, const std::string& dynamicText);
  void DiscardQueued();
  void ShowCurrent();
  void Prepare(SelfExclusionDialog& dialog);
  void DeleteAccountHandler();
  void AnswerAccountDeletion(bool accepted);
  void NetworkDataReceivedHandler(const Integration::INetworkData& message);
  void NetworkDataErrorHandler(const Integration::INetworkData& message);
  void HidingHandler(Foundation::IVisualComponent& dialog);
  void HiddenHandler(Foundation::IVisualComponent& dialog);

  Ref<GenericDialog> currentDialog, queuedDialog;
  bool autoHideCurrentDialog = false, autoHideQueuedDialog = false;
  bool awaitsDeletion = false;  // of the account, as the player has confirmed here
  Ref<ScreenDim> dialogBackground;
};

}  // namespace Vorq::Casino
