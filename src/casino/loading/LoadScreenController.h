#pragma once

#include "AnimatedProgressBar.h"
#include "casino/manager/ICasinoLoader.h"
#include "casino/overlay/FullscreenTransition.h"
#include "casino/popups/PopupCTAComponent.h"
#include "foundation/audio/MusicPlayer.h"
#include "foundation/views/ReversableAnimatedComponent.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// The loading screen: a bar that never stands still, a line that says what goes on, and the question whether to try
// again when something could not be loaded.
class LoadScreenController : public Component, public virtual ICasinoLoader {
 public:
  void Describe(Fields& fields) override;

  void SetState(CasinoLoadingState state) override;
  void SetMarketingTexts(const INetworkData& receivedData) override;
  void SetThemedSkinAssetId(const std::string& assetId) override;
  void ShowThemedSkin() override;
  void SetForcedUpdatePopup(const INetworkData& receivedData) override;
  void StartAnalytics() override;
  void StopAnalytics() override;
  void Hide() override;
  void SetActive(bool active) override { Owner().SetActive(active); }
  void Destroy() override { Owner().Destroy(); }

 protected:
  void OnStarted() override;

 private:
  void HideLoadingScreen();
  void ShowAssetsFailedPopup();
  Routine CycleMarketingTexts();
  Routine ReportProgress();

  void ProgressBarFilledHandler();
  void AppAssetsFailedPopupOKHandler(PopupCTAComponent&);
  void AppAssetsFailedPopupHidden(Foundation::IVisualComponent& popup);
  void ForcedUpdateHandler(PopupCTAComponent&);
  void TransitionScreenHidingHandler();
  void TransitionScreenHiddenHandler(Foundation::IVisualComponent&) { LoadScreenHiddenEvent(); }

  Ref<SceneObject> root, loadBarContainer, themedSkinContainer, transitionContainer;
  Ref<Label> statusText;
  Ref<Foundation::ReversableAnimatedComponent> popupBackground;
  Ref<PopupCTAComponent> assetsFailedPopup, userMessagePopup;
  Ref<PopupCTAComponent> appUpgradePopup;  // maybe with presents for those who get the new version
  Ref<Foundation::MusicPlayer> musicPlayer;
  Ref<AudioClip> audioMusic;
  float marketingMessageInterval = 2.5f;  // seconds
  float musicVolume = 0.8f;

  Ref<AnimatedProgressBar> loadingBar;
  Ref<FullscreenTransition> loadingTransition;
  Ref<Foundation::AnimatedComponent> themedSkin;
  std::optional<Integration::AssetData> themedSkinAssetData;
  std::vector<std::string> marketingMessages;
  std::string forcedUpdateAddress;
  RoutineHandle messageCycle, progressReport;
  bool executeTransitionOnLoadBarFull = false;
  bool loadBarFull = false;
};

}  // namespace Vorq::Casino
