/*
 * Fills small scene components with what outside code hands them: a message, a level, a ball count
 * or a flag. Describe lists the texts, animators and scene objects they write to, and nearly every
 * use tests the reference first. The messaging area alone keeps an object with a life of its own:
 * it loads a prefab, shows a copy, and destroys that copy when one of its views reports that it
 * has hidden. Pausing hides the copy but keeps it for later.
 */
#include "BingoViews.h"

#include "foundation/formats/CoinUtils.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Foundation::IVisualComponent;

static const Registered<BingoMessagingArea> registeredBingoMessagingArea;
static const Registered<BingoClickToAdvanceScreen> registeredBingoClickToAdvanceScreen;
static const Registered<CelebrationLevel> registeredCelebrationLevel;
static const Registered<CelebrationPurchaseBingoBalls> registeredCelebrationPurchaseBingoBalls;
static const Registered<BingoProgressIcon> registeredBingoProgressIcon;
static const Registered<BingoProgressPanel> registeredBingoProgressPanel;
static const Registered<BingoStoreButton> registeredBingoStoreButton;

void ShowTimeOfCard(CountdownClock& clock, const IBingoModel& bingo) {
  // A running card counts down to its end. Otherwise the clock stands still at the card's full
  // duration, or at 0 if the model has none.
  if (const auto end = bingo.ExpiryTime()) return CountDown(&clock, end);
  clock.StopCountdown();  // that of the last card
  clock.SetStartingTime(bingo.Duration().value_or(0));
}

// Messages

void BingoMessagingArea::ShowMessage(const std::string& assetId) {
  // While paused, or with the container out of the scene, a new message is dropped, not kept for
  // later.
  if (!isPaused && messageContainer && messageContainer->ActiveInScene()) {
    HideMessage();
    const auto message =
        assetId.empty()
            ? Ref<Foundation::RandomAnimatedComponent>()
            : Integration::ICasinoAssetBundleManager::Instance()
                  ->LoadPrefabFromBundle<Foundation::RandomAnimatedComponent>(Integration::AssetData::FromId(assetId));
    currentMessage =
        message ? message->Owner().Copy(*messageContainer).Get<Foundation::RandomAnimatedComponent>() : nullptr;
  }
  ShowMessage();
}

void BingoMessagingArea::ShowMessage(const std::string& bingoBall, bool hit) {
  // With the ball "B7" a hit asks for "casino_bingo/Message_B7_Hit".
  ShowMessage(hit ? ReplaceAll("casino_bingo/Message_%DT%_Hit", "%DT%", bingoBall) : std::string());
}

void BingoMessagingArea::ShowMessage() {
  if (!currentMessage) return;
  // This runs again for the same message after a pause or when the area is enabled, so the handler
  // must not be added twice.
  currentMessage->ComponentHiddenEvent.AddUnique(this, &BingoMessagingArea::MessageHiddenHandler);
  currentMessage->Show();
}

// What has hidden is one of the message's views. The message goes with it.
void BingoMessagingArea::MessageHiddenHandler(IVisualComponent& view) {
  if (isPaused) return;  // it comes back
  SceneObject* const message = dynamic_cast<Component&>(view).Owner().Parent();
  // A newer message may have taken its place while this one was hiding, and that one must not be
  // forgotten.
  if (currentMessage && &currentMessage->Owner() == message) currentMessage = nullptr;
  message->Destroy();
}

void BingoMessagingArea::PauseMessage(bool pause) {
  // The flag has to be set before the message hides, because MessageHiddenHandler reads it and
  // would otherwise destroy the message.
  isPaused = pause;
  if (pause) {
    HideMessage();
  } else {
    ShowMessage();
  }
}

// Screens and celebrations

void BingoClickToAdvanceScreen::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields("ClickToAdvanceMessage", clickToAdvanceMessage);
}

void BingoClickToAdvanceScreen::OnCreated() {
  AnimatedComponent::OnCreated();
  // AllowClickToAdvance may have been called before this, so the hint follows the flag.
  if (clickToAdvanceMessage) clickToAdvanceMessage->SetActive(allowClickToAdvance);
}

void BingoClickToAdvanceScreen::AllowClickToAdvance() {
  allowClickToAdvance = true;
  if (clickToAdvanceMessage) clickToAdvanceMessage->SetActive(true);
}

void CelebrationLevel::Describe(Fields& fields) {
  SimpleAnimatedComponent::Describe(fields);
  fields("ShowTooltip", &CelebrationLevel::ShowTooltip);
}

void CelebrationPurchaseBingoBalls::Describe(Fields& fields) {
  SimpleAnimatedComponent::Describe(fields);
  fields("BallAmountText", ballAmountText);
  fields("UpdateBingoBalls", &CelebrationPurchaseBingoBalls::UpdateBingoBalls);
}

void CelebrationPurchaseBingoBalls::SetBallAmount(int ballAmount) {
  if (ballAmountText) ballAmountText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(ballAmount));
}

// The way to the blackout

void BingoProgressIcon::Describe(Fields& fields) {
  fields("CurrentLevelText, UpcomingLevelText", currentLevelText, upcomingLevelText);
}

void BingoProgressIcon::SetLevel(int level) {
  for (const auto& text : {currentLevelText, upcomingLevelText}) {
    if (text) text->SetText(std::to_string(level));
  }
}

void BingoProgressPanel::Describe(Fields& fields) {
  fields("Animator, Icons, LevelCount", animator, icons, levelCount);
}

void BingoProgressPanel::SetCurrentLevel(int level) {
  // Levels count from 1 within a round. With a levelCount of 15, level 15 plays "Progress15" and
  // level 16 plays "Progress1". levelCount must not be 0.
  const int place = level % levelCount;
  if (animator) animator->Play("Progress" + std::to_string(place == 0 ? levelCount : place));
}

void BingoProgressPanel::SetPage(int page) {
  // Pages count from 0. With 15 levels to a page, the icons of page 1 start at level 16.
  int level = page * levelCount;
  for (const auto& icon : icons) icon->SetLevel(++level);
}

void BingoStoreButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("StoreFlash, StoreFlashAnimator", storeFlash, storeFlashAnimator);
}

void BingoStoreButton::ShowFlash(bool show) {
  // Asking again for the present state changes nothing, so a running flash does not start over.
  if (!storeFlash || storeFlash->Active() == show) return;
  storeFlash->SetActive(show);
  if (show && storeFlashAnimator) storeFlashAnimator->Play("Button_StoreFlash_Start");
}

}  // namespace Vorq::Casino
