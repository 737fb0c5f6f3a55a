#include "SidePanelCoinPotControllerBase.h"
#include "engine/ui/Canvas.h"
#include "games/core/GameLoadUtility.h"
#include "integration/cabinet/ICabinetManager.h"

// How the pot stands in the casino's panel, and leaves it when it is won.
namespace Games::Shared {

using namespace Integration::CabinetInterface;

// As soon as there is a panel, and the game leaves room for it.
void SidePanelCoinPotControllerBase::SetUpPanel() {
  if (!needsSetup || !Running() || !GameLoadUtility::GameLoaded() || !panelGameLayer || !coinListParent) return;
  const auto place = CrossLayerAnimationTransform::Find(PanelId());
  const auto cabinet = ICabinetManager::Instance();
  const auto window = cabinet ? cabinet->GamePanelManager() : nullptr;
  const auto hides = [&](GamePanelDisplayMode side) { return window && Has(window->DisplayMode(), side); };
  if (!place || hides(GamePanelDisplayMode::HideRightHud) || hides(GamePanelDisplayMode::InvisibleRightHud)) {
    CrossLayerAnimationTransform::TransformRegistered.AddUnique(
        this, &SidePanelCoinPotControllerBase::TransformRegisteredHandler);
    if (window) window->DisplayModeChanged.AddUnique(this, &SidePanelCoinPotControllerBase::DisplayModeChangedHandler);
    return;
  }
  needsSetup = false;
  if (Canvas* const canvas = Canvas::Above(place->Owner())) sidePanelCamera = canvas->ViewCamera();
  panelGameLayer->SetParent(place->Owner());
  panelGameLayer->SetSiblingIndex(std::max(panelGameLayer->SiblingIndex() - 2, 0));  // the panel's last two lie over it
  if (!panelGameLayer->Rect()) panelGameLayer->EnsureRect().StretchToParent();
  // All of it fits in there.
  const glm::vec2 room = panelGameLayer->Rect()->Size();
  const glm::vec2 size = coinPotRenderer ? coinPotRenderer->Bounds().Size() : room;
  coinListParent->SetParent(potImage ? potImage->Owner() : *panelGameLayer);
  coinListParent->localPosition = {};
  coinListParent->localScale = glm::vec3(std::min(room.x / size.x, room.y / size.y));
  panelContent = panelGameLayer->Get<IEnabled>();
  if (panelContent) panelContent->EnabledChanged.Add(this, &SidePanelCoinPotControllerBase::PanelEnabledHandler);
  SwapRenderTexture(renderTextureEnabled);
}

// Nothing moves where nobody sees it.
void SidePanelCoinPotControllerBase::PanelEnabledHandler(bool isEnabled) {
  if (isEnabled) return;
  StopAnimations();
  DisableCoinPhysics();
}

void SidePanelCoinPotControllerBase::SwapRenderTexture(bool enableTexture) {
  EnablePotCamera(false);
  renderTextureEnabled = enableTexture;
  if (potImage) potImage->SwitchOn(enableTexture);
}

void SidePanelCoinPotControllerBase::EnablePotCamera(bool enable) {
  if (renderTextureEnabled && coinPotCamera) coinPotCamera->SetActive(enable);
}

// The celebration

glm::vec3 SidePanelCoinPotControllerBase::InPanel(glm::vec3 point, const Ref<Camera>& activeCamera) const {
  if (!sidePanelCamera || !activeCamera || sidePanelCamera == activeCamera) return point;
  return sidePanelCamera->ScreenToWorld(activeCamera->WorldToScreen(point));
}

void SidePanelCoinPotControllerBase::Aim(const Ref<IProgramaticAnimation>& animation, glm::vec3 end,
                                         const Ref<SceneObject>& midPointTarget,
                                         const Ref<Camera>& activeCamera) const {
  animation->Initialize(end);
  const auto arc = animation.As<ProgramaticArcAnimation>();
  if (arc && midPointTarget) arc->MidPoint = InPanel(midPointTarget->WorldPosition(), activeCamera);
}

DelayObject SidePanelCoinPotControllerBase::GetJackpotIntroFlow(const Ref<SceneObject>& celebrationTarget,
                                                                const Ref<SceneObject>& midPointTarget,
                                                                const Ref<Camera>& activeCamera) {
  const auto pot = potIntroAnim ? potIntroAnim->ObjectToAnimate() : nullptr;
  if (!IsInPanel() || !pot || !celebrationTarget) return {};
  if (!std::exchange(isCelebrating, true)) celebrationStartPos = pot->localPosition;
  glm::vec3 end = InPanel(celebrationTarget->WorldPosition(), activeCamera);
  end.z = pot->WorldPosition().z;
  Aim(potIntroAnim, end, midPointTarget, activeCamera);
  return celebrationIntroFlow;
}

DelayObject SidePanelCoinPotControllerBase::GetJackpotOutroFlow(const Ref<SceneObject>& midPointTarget,
                                                                const Ref<Camera>& activeCamera) {
  const auto pot = potOutroAnim ? potOutroAnim->ObjectToAnimate() : nullptr;
  if (!isCelebrating || !pot) return {};
  Aim(potOutroAnim, pot->Parent()->ToWorld(celebrationStartPos), midPointTarget, activeCamera);
  return celebrationOutroFlow;
}

void SidePanelCoinPotControllerBase::CleanupJackpot() {
  if (!std::exchange(isCelebrating, false)) return;
  potIntroAnim->Cleanup();
  if (const auto pot = potIntroAnim->ObjectToAnimate()) pot->localPosition = celebrationStartPos;
  celebrationResetFlow->PerformDelayAction({});
}

}  // namespace Games::Shared
