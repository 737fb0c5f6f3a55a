#include "integration/ICasinoAssetBundleManager.h"
// The templates below look for views there.
#include "BingoPickBonus.h"
#include "BingoPopupController.h"
#include "casino/model/TimeManager.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/INetworkManager.h"
#include "network/requests/game/CasinoPowerHitRequest.h"

// The presents for a full pattern come in bundles of their own. Where one cannot be had, another one may do.
namespace Vorq::Casino {

using Integration::AssetBundleStatus;
using Integration::ICasinoAssetBundleManager;

static constexpr float secondsForPictures = 15;

void BingoPopupController::CreatePickBonusHandler() {
  if (model->CurrentState() != BingoState::BonusGame || pickBonusGame) return;
  bingoPopup->EnableDash(false);
  bonusView = 0;
  LoadBonus();
}

void BingoPopupController::LoadBonus() {
  if (pickBonusGame) return;
  const auto views = model->BonusGameData().AssetData;
  if (bonusView >= views.size()) return ShowFailure();
  const auto bundles = ICasinoAssetBundleManager::Instance();
  awaitedBundle = views[bonusView].BundleId;
  if (bundles->IsAssetBundleLoaded(awaitedBundle)) return CreateBonus(views[bonusView]);
  ShowLoading(true);
  bundles->ImmediateAssetBundleLoadCompleteEvent.AddUnique(this, &BingoPopupController::BundleLoadedHandler);
  TryNextIn(secondsForPictures);
  bundles->ImmediatelyLoadAssetBundle(awaitedBundle);
}

// One that took too long may still come before the next.
void BingoPopupController::BundleLoadedHandler(const std::string& bundleId, bool loaded) {
  if (awaitedBundle.empty() || pickBonusGame) return;
  const auto views = model->BonusGameData().AssetData;
  const auto view = std::ranges::find(views, bundleId, &Integration::AssetData::BundleId);
  if (loaded && view != views.end()) return CreateBonus(*view);
  if (bundleId == awaitedBundle) TryNextIn(1);
}

void BingoPopupController::TryNextIn(float seconds) {
  TimeManager::RemoveListener(std::exchange(retryTimer, {}));
  TimeManager::OnTimeComplete.AddUnique(this, &BingoPopupController::TimeCompleteHandler);
  retryTimer = TimeManager::AddListener(seconds);
}

void BingoPopupController::TimeCompleteHandler(const std::string& id) {
  if (id != retryTimer) return;
  retryTimer.clear();
  ++bonusView;
  LoadBonus();
}

void BingoPopupController::StopWaiting() {
  TimeManager::RemoveListener(std::exchange(retryTimer, {}));
  awaitedBundle.clear();
}

void BingoPopupController::CreateBonus(const Integration::AssetData& view) {
  StopWaiting();
  ShowLoading(false);
  pickBonusGame = CreateOver<BingoPickBonus>(view);
  if (!pickBonusGame) {
    ++bonusView;
    return LoadBonus();
  }
  pickBonusGame->BonusPickMade.Add(this, &BingoPopupController::BonusPickMadeHandler);
  pickBonusGame->BonusResultScreenShown.Add(this, &BingoPopupController::BonusGameCompleteHandler);
  pickBonusGame->ComponentHidingEvent.Add(this, &BingoPopupController::BonusHidingHandler);
  pickBonusGame->ComponentHiddenEvent.Add(this, &BingoPopupController::BonusHiddenHandler);
  pickBonusGame->SetData(model->BonusGameData());
  pickBonusGame->Show();
  bingoPopup->ShowLevelCelebration(false);
  bingoPopup->AdjustComponentMusicVolume(0, 0.5f);
}

// The player gets his coins all the same.
void BingoPopupController::ShowFailure() {
  StopWaiting();
  bonusAssetsLoadFailed = true;
  RefreshIsBonusActive();
  ShowLoading(false);
  Darken(true);
  if (!assetsLoadFailedDialog) {
    assetsLoadFailedDialog =
        CreateOver<GenericDialog>(Integration::AssetData::FromId("casino_bingo/Dialog_Message_BingoBonusFailure"));
    if (!assetsLoadFailedDialog) return FailureSeen();
    assetsLoadFailedDialog->ComponentHidingEvent.Add({this, [this](View&) { FailureSeen(); }});
  }
  bingoPopup->SetCollectRect(assetsLoadFailedDialog->Owner().EnsureRect().WorldRect());
  assetsLoadFailedDialog->SetDynamicText(
      Integration::CoinUtils::ConvertNumberToCoinString(model->BonusGameData().CoinsAwarded));
  assetsLoadFailedDialog->Show();
}

void BingoPopupController::FailureSeen() {
  Darken(false);
  BonusGameCompleteHandler();
}

void BingoPopupController::ShowLoading(bool show) {
  if (!show && !loadingAnimation) return;
  Darken(show);
  if (!loadingAnimation) {
    SceneObject& animation = OverlayContainer()->AddChild("LoadingAnimation");
    animation.EnsureRect().StretchToParent();
    loadingAnimation = &animation.Add<GlobalLoadingAnimation>();
  }
  show ? loadingAnimation->Show() : loadingAnimation->Hide();
}

void BingoPopupController::Darken(bool dark) {
  if (!dim) dim = ScreenDim::CreateBelow(*OverlayContainer());
  if (dim) dark ? dim->Show() : dim->Hide();
}

// So that he finds open what he has opened, should he be interrupted.
void BingoPopupController::BonusPickMadeHandler(const std::vector<INetworkData>& picks) {
  Integration::INetworkManager::Send(Integration::CasinoPowerHitBingoBonusGameRequest(picks));
}

void BingoPopupController::BonusHidingHandler(View&) {
  bingoPopup->AdjustComponentMusicVolume(1, 0.5f);
  const bool isPaid = model->CurrentState() != BingoState::BonusGame;
  if (isPaid) model->SetCoinsCollected(pickBonusGame->CollectButtonBounds());
}

void BingoPopupController::TearDownBonus() {
  if (pickBonusGame) pickBonusGame->Owner().Destroy();
  pickBonusGame = nullptr;
  RefreshIsBonusActive();
  // The server knows nothing of it yet. The player finds his presents as they are when he comes back.
  if (model->CurrentState() == BingoState::BonusGame) return bingoPopup->Hide();
  bingoPopup->ShowNextBingoCard();
}

}  // namespace Vorq::Casino
