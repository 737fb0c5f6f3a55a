/*
 * Builds the parts of the bingo popup from the current skin and brings them in line with the
 * model. UpdateView() is the way in: with a card it goes on to ShowCard(), which has BuildHall()
 * make what is lacking and then hands the data to the card, the dash, the pattern and the clock. A
 * change of skin throws away the background and the card, builds them again and fills the new
 * card.
 */
#include "BingoPopup.h"
#include "integration/ICasinoAssetBundleManager.h"

// What stands in the bingo hall, and what it shows of the card.
namespace Vorq::Casino {

void BingoPopup::UpdateView() {
  if (!model || !Owner().ActiveInScene() || !isBonusActive) return;
  if (const auto card = model->CurrentCardData()) return ShowCard(*card);
  AdjustComponentMusicVolume(1, 0.5f);
  CoinsCollected();
}

template <class T>
static Ref<T> Create(const Integration::AssetData& view, SceneObject& container) {
  const auto original = Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<T>(view);
  return original ? original->Owner().Copy(container).template Get<T>() : nullptr;
}

// Only what is lacking is loaded, so this may run at each update of the view. A prefab that does
// not load leaves its ref null, and the next call tries again.
void BingoPopup::BuildHall() {
  const BingoPopupSkinData skin = model->BingoPopupSkin();
  if (!background) {
    const auto original =
        Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle(skin.BackgroundAssetData);
    if (original) background = &original->Copy(*backgroundContainer);
  }
  if (!dauber) {
    dauber = Create<BingoDauber>(skin.DauberAssetData, *dauberContainer);
    if (dauber) {
      dauber->CompleteEvent.Add(this, &BingoPopup::DauberOnCompleteEvent);
      dauber->StampCardEvent.Add(this, &BingoPopup::DauberOnStampCardEvent);
      // Read before the next line may set it to zero, or the prefab's own size would be lost.
      dauberScale = dauber->Owner().localScale;
      if (VisualState() != Foundation::ComponentState::Shown) dauber->Owner().localScale = glm::vec3(0);
    }
  }
  if (!bingoCard) bingoCard = Create<BingoCard>(skin.BingoCardAssetData, *bingoCardContainer);
}

void BingoPopup::ShowCard(const BingoPatternData& card) {
  BuildHall();
  if (bingoCard) {
    // The assets go first: SetData() makes the squares, and they take their marks as they are
    // made.
    if (dauber) {
      bingoCard->SetDauberAssets(dauber->HitStamp());
      bingoCard->SetHighlightAsset(dauber->CardHighlight());
    }
    bingoCard->SetData(card.BingoSquares, false);
    bingoCard->ShowHighlights(card);
  }
  if (jackpotTooltipPowerUpText) jackpotTooltipPowerUpText->SetText(std::to_string(model->MinPowerUpBallCount()));
  bingoDash->SetBingoBallCount(model->BingoBallCount(), false, false);
  bingoDash->SetPowerUpBallCount(model->PowerUpBallCount());

  if (dauber) currentPattern->SetHighlightAsset(dauber->PatternHighlight());
  if (bingoCardAnimator->ShownOrShowing()) {
    // Comes after SetData() above, since rotating data leaves numbers and stamps alone and puts no
    // mark on a stamped square.
    if (bingoCard) bingoCard->SetRotatingData(model->CurrentPattern());
    currentPattern->SetRotatingData(model->CurrentPattern());
  }
  currentPattern->SetPatternName(card.PatternName);
  if (currentLevelText) currentLevelText->SetText(std::to_string(card.Level));
  if (progressPanel) {
    progressPanel->SetCurrentLevel(card.Level);
    progressPanel->SetPage(model->BlackoutCount());
  }
  ShowTimeOfCard(*activeCountdownClock, *model);
  ShowSaleButton();
  WelcomePlayer();
}

void BingoPopup::ShowSaleButton() {
  Switch(saleButton, model->SaleActive());
  if (!model->SaleActive() || !saleToolTip || model->SaleToolTipShown()) return;
  SaleToolTipShown();
  saleToolTip->Show();
}

void BingoPopup::WelcomePlayer() {
  // hasWelcomed is set only once the model wants the clip, as || stops before std::exchange
  // otherwise. Later updates find it set and do not load the clip again.
  if (!model->PlayWelcomeAudioClip() || std::exchange(hasWelcomed, true)) return;
  welcomeAudio.Load({this, &BingoPopup::WelcomeClipLoadedHandler});
}

void BingoPopup::WelcomeClipLoadedHandler(int, bool) {
  PlayWelcomeAudio();
  welcomeAudio.Play();
}

void BingoPopup::BingoPopupSkinChangedHandler() {
  if (!model) return;
  if (background) background->Destroy();
  if (bingoCard) bingoCard->Owner().Destroy();
  // BuildHall() fills only empty refs. Without these two lines nothing would be built anew.
  background = nullptr;
  bingoCard = nullptr;
  BuildHall();
  const auto card = model->CurrentCardData();
  if (card && bingoCard) bingoCard->SetData(card->BingoSquares, false);
}

}  // namespace Vorq::Casino
