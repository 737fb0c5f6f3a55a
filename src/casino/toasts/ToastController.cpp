#include "ToastController.h"

#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Tournaments.h"
#include "base/commands/players/Gifts.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IGiftingModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using namespace Integration::CabinetInterface;
using Integration::ICasinoAssetBundleManager;

void ToastController::InitializeController() {
  ScaleToWidth();
  StandInFront(true);
  ICabinetManager::Instance()->GamePanelManager()->DisplayModeChanged.Add(
      this, &ToastController::CabinetDisplayModeChangedHandler);
  const auto queue = ICasinoModel::Instance()->ToastQueueModel();
  queue->DataUpdateEvent.Add(this, &ToastController::ToastQueueModelUpdateHandler);
  queue->ToastsRemovedEvent.Add(this, &ToastController::ToastsRemovedHandler);
}

void ToastController::ExecuteQueue() {
  const Ref<IToastQueueModel> queue = ICasinoModel::Instance()->ToastQueueModel();
  if (currentToast || queuePaused || !queue->ToastsQueued()) return;
  const std::optional<ToastData> next = queue->GetNextToastData();
  if (!next) return;
  const Ref<ToastBase> view = TemplateOf(next->AssetData);
  if (!view) {
    Platform::Log::Error("Unable to find toast with assetId " + next->AssetData.AssetId());
    return ExecuteQueue();  // the coins of those behind it would be missing from the balance
  }
  currentToast = view->Owner().Copy(*Container).Get<ToastBase>();
  currentToast->ClickEvent.Add(this, &ToastController::ToastClickHandler);
  currentToast->ComponentShownEvent.Add(this, &ToastController::ToastShownHandler);
  currentToast->ComponentHiddenEvent.Add(this, &ToastController::ToastHiddenHandler);
  currentToast->StartBlockingAnimationEvent.Add(this, &ToastController::ToastStartBlockingAnimationHandler);
  currentToast->ReleaseBlockingAnimationEvent.Add(this, &ToastController::ToastReleaseBlockingAnimationHandler);
  Guard(*currentToast, "SetDataModel", [&] { currentToast->SetDataModel(*next); });
  AdjustVerticalToastToCustomBounds();
  if (next->Type == ServerCommands::GiftReceived) {
    currentToast->RestrictCollectingGifts(ICasinoModel::Instance()->GiftingModel()->GiftsCollectedLimitReached());
  }
  BindRemote();
}

Ref<ToastBase> ToastController::TemplateOf(const Integration::AssetData& view) {
  Ref<ToastBase>& known = templates[view.AssetId()];
  if (!known) known = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<ToastBase>(view);
  return known;
}

void ToastController::PanelActive() {
  AdjustVerticalToastToCustomBounds();
  if (currentToast) currentToast->Show(true);
}

void ToastController::DestroyCurrentToast() {
  if (!currentToast) return;
  const Ref<ToastBase> toast = std::exchange(currentToast, {});
  toast->ClickEvent.Remove(this, &ToastController::ToastClickHandler);
  toast->ComponentShownEvent.Remove(this, &ToastController::ToastShownHandler);
  toast->ComponentHiddenEvent.Remove(this, &ToastController::ToastHiddenHandler);
  toast->StartBlockingAnimationEvent.Remove(this, &ToastController::ToastStartBlockingAnimationHandler);
  toast->ReleaseBlockingAnimationEvent.Remove(this, &ToastController::ToastReleaseBlockingAnimationHandler);
  toast->Owner().Destroy();
  ICasinoModel::Instance()->ApplicationStateModel()->SetBlockingAnimationPlayingFlag(false);
}

// What happens to the toast

void ToastController::DisableInteraction() {
  if (currentToast) currentToast->ClickEvent.Remove(this, &ToastController::ToastClickHandler);
}

void ToastController::EnableInteraction() {
  if (currentToast) currentToast->ClickEvent.AddUnique(this, &ToastController::ToastClickHandler);
}

// One tap is enough.
void ToastController::ToastClickHandler() {
  const ToastData toast = currentToast->DataModel();
  currentToast->ClickEvent.Remove(this, &ToastController::ToastClickHandler);
  currentToast->Hide();
  if (toast.Type == ServerCommands::GiftReceived) PlayCoinStream(0);
  ToastClickEvent(toast);
}

void ToastController::ToastShownHandler(Foundation::IVisualComponent&) {
  const ToastData toast = currentToast->DataModel();
  currentToast->ComponentShownEvent.Remove(this, &ToastController::ToastShownHandler);
  const bool isPrize = toast.Type == ServerCommands::LevelUp || toast.Type == ServerCommands::TournamentComplete;
  const std::int64_t coins = toast.Data->CoinsToAward();
  if (isPrize && coins > 0) PlayCoinStream(coins);
  ToastShownEvent(toast);
}

// It may wait behind the popup in which the player has taken, or bought, what it offers.
void ToastController::ToastsRemovedHandler(const IToastQueueModel::Condition& isOver) {
  if (!currentToast || !isOver(currentToast->DataModel())) return;
  currentToast->PreventAutoHide(false);
  currentToast->Hide();
}

void ToastController::ToastHiddenHandler(Foundation::IVisualComponent&) {
  DestroyCurrentToast();
  UnBindRemote();
  ExecuteQueue();
}

void ToastController::PlayCoinStream(std::int64_t coins) {
  if (!currentToast) return;
  IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
      AnimationOverlayType::CoinStream, {.EmissionDuration = 1,
                                         .StreamValue = coins,
                                         .EndPointId = UIAnimationPoint::TopHudCoinBalance,
                                         .StartBounds = currentToast->Owner().EnsureRect().WorldRect()});
}

void ToastController::ToastStartBlockingAnimationHandler() {
  ICasinoModel::Instance()->ApplicationStateModel()->SetBlockingAnimationPlayingFlag(true);
}

void ToastController::ToastReleaseBlockingAnimationHandler() {
  ICasinoModel::Instance()->ApplicationStateModel()->SetBlockingAnimationPlayingFlag(false);
  if (currentToast) ToastHiddenEvent(ToastData(currentToast->DataModel()));
}

// When the others need the screen

// A toast that waits for the end of a popup does so behind it, and doesn't cover the popup's buttons.
void ToastController::StandInFront(bool front) {
  if (front) {
    AddSortingLayerCanvas("Toasts", 10);
  } else {
    AddSortingLayerCanvas("Popups", -1);
  }
}

void ToastController::PauseQueue(bool removeCurrentToast) {
  queuePaused = true;
  StandInFront(false);
  if (removeCurrentToast) DestroyCurrentToast();
  if (currentToast) currentToast->PreventAutoHide(true);
}

// Toasts need the edges of the screen.
static bool LeavesRoom(GamePanelDisplayMode mode) {
  using enum GamePanelDisplayMode;
  constexpr GamePanelDisplayMode edges[] = {HideTopHud, HideRightHud, MinimalTopHud, InvisibleTopHud,
                                            InvisibleRightHud};
  return std::none_of(std::begin(edges), std::end(edges), [=](GamePanelDisplayMode flag) { return Has(mode, flag); });
}

void ToastController::ResumeQueue(bool forceShow) {
  if (!LeavesRoom(currentDisplayMode) || (!forceShow && !queuePaused)) return;
  queuePaused = false;
  StandInFront(true);
  if (currentToast) {
    currentToast->PreventAutoHide(false);
  } else {
    ExecuteQueue();
  }
}

void ToastController::CabinetDisplayModeChangedHandler(GamePanelDisplayMode mode, DisplayModeChangeBehavior) {
  currentDisplayMode = mode;
  if (LeavesRoom(mode)) {
    ResumeQueue(true);
  } else {
    PauseQueue(true);
  }
}

// Where it stands

void ToastController::SetCustomBoundsForVerticalToasts(const std::optional<Rect>& bounds) {
  verticalToastContainerBounds = bounds;
  AdjustVerticalToastToCustomBounds();
}

void ToastController::ScaleFactorUpdatedHandler(float factor) {
  CasinoComponentController::ScaleFactorUpdatedHandler(factor);
  AdjustVerticalToastToCustomBounds();
}

// Others' jackpots are cheered beside the tiles or the reels, over their full height.
void ToastController::AdjustVerticalToastToCustomBounds() {
  if (!verticalToastContainerBounds || !currentToast || !PanelRemote->IsBound()) return;
  if (currentToast->DataModel().Type != ServerCommands::ProgressiveJackpotWinner) return;
  const Rect& bounds = *verticalToastContainerBounds;
  const float top = Container->ToLocal({bounds.max, 0}).y, bottom = Container->ToLocal({bounds.min, 0}).y;
  SceneObject& toast = currentToast->Owner();
  RectTransform& rect = toast.EnsureRect();
  rect.SetAnchors({rect.AnchorMin().x, 0.5f}, {rect.AnchorMax().x, 0.5f});
  rect.SetPivot({1, 0.5f});
  rect.SetSize(1, top - bottom);
  toast.localPosition = {toast.localPosition.x, (top + bottom) / 2, 0};
}

}  // namespace Vorq::Casino
