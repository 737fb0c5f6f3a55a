/*
 * Fills one page of daily challenges from the model and passes the player's presses on to whoever
 * listens. Init goes through UpdateView, which has BuildMissingItems put item views in the places,
 * index by index with the challenges, and then writes the data into items, streak, chest and
 * message. challengesInitialized counts new items that have not yet reported back. The page is
 * ready when that count falls to 0.
 */
#include "DailyChallengesProgressPage.h"

#include "casino/views/Switch.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

static const Registered<DailyChallengesProgressPage> registeredDailyChallengesProgressPage;

void DailyChallengesProgressPage::Describe(Fields& fields) {
  fields("DailyChallengeContainers, DailyChallengeSetType, DailyChallengeStreak", dailyChallengeContainers,
         dailyChallengeSetType, dailyChallengeStreak);
  fields("Chest, CompleteMessage, CollectButton", chest, completeMessage, collectButton);
  fields("SetBalance", &DailyChallengesProgressPage::SetBalance);
  fields("ShowTooltip", &DailyChallengesProgressPage::ShowTooltip);
}

void DailyChallengesProgressPage::OnCreated() {
  if (completeMessage) completeMessage->OnOk.Add(this, &DailyChallengesProgressPage::OkHandler);
  if (collectButton) collectButton->ClickEvent.Add(this, &DailyChallengesProgressPage::CollectHandler);
}

// The other page shows the other kind of set. It is made ready, too, so that the popup can turn to it.
void DailyChallengesProgressPage::Init(const IDailyChallengesModel& model) {
  UpdateView(model);
  // An item may report from inside its own Init. The count then goes from 0 to 1 and back, and
  // isInitialized turns true before the next item is built. This assignment, made after the whole
  // loop, replaces that with the final result.
  isInitialized = challengesInitialized == 0;
}

// The next set may come while the player looks at this one, and let him skip other challenges.
void DailyChallengesProgressPage::BuildMissingItems(const IDailyChallengesModel& model) {
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  const std::vector<DailyChallenge>& challenges = model.Set().DailyChallenges;
  dailyChallengeItems.resize(dailyChallengeContainers.size());
  for (size_t i = 0; i < std::min(dailyChallengeContainers.size(), challenges.size()); ++i) {
    Ref<DailyChallengeItem>& item = dailyChallengeItems[i];
    const bool hasSkip = challenges[i].SkipProduct.has_value();
    // A view is replaced only when its challenge can now be skipped and it has no skip button. A
    // view with the button stays even when the product is gone.
    if (item && (item->HasSkipButton() || !hasSkip)) continue;
    const auto view =
        bundles->LoadPrefabFromBundle<DailyChallengeItem>(model.ChallengeAssetData(dailyChallengeSetType, hasSkip));
    // A failed load leaves the slot as it was, with any old view still in it, and the next
    // UpdateView tries again.
    if (!view) continue;
    if (item) item->Owner().Destroy();
    item = view->Owner().Copy(*dailyChallengeContainers[i]).Get<DailyChallengeItem>();
    item->OnCollect.Add(this, &DailyChallengesProgressPage::ItemCollectHandler);
    item->OnInitialized.Add(this, &DailyChallengesProgressPage::ItemInitializedHandler);
    item->OnPlayGame.Add({this, [this](const std::string& gameId) { OnPlayGame(gameId); }});
    item->OnVisitLocation.Add({this, [this](DailyChallengeVisitLocation location) { OnVisitLocation(location); }});
    item->SkipChallenge.Add(this, &DailyChallengesProgressPage::ItemSkipHandler);
    // Counted before Init: a report made during Init would otherwise find 0, take nothing off, and
    // leave the count one too high.
    ++challengesInitialized;
    item->Init(challenges[i], static_cast<int>(i));
  }
}

void DailyChallengesProgressPage::ItemInitializedHandler() {
  // The test keeps the unsigned count from wrapping below 0. A page that is ready stays so while a
  // later update replaces an item.
  if (challengesInitialized > 0) --challengesInitialized;
  isInitialized |= challengesInitialized == 0;
}

void DailyChallengesProgressPage::UpdateView(const IDailyChallengesModel& model) {
  const DailyChallengeSet& set = model.Set();
  for (size_t i = 0; i < dailyChallengeContainers.size(); ++i) {
    Switch(dailyChallengeContainers[i], i < set.DailyChallenges.size());
  }
  BuildMissingItems(model);
  for (size_t i = 0; i < std::min(dailyChallengeItems.size(), set.DailyChallenges.size()); ++i) {
    if (dailyChallengeItems[i]) dailyChallengeItems[i]->UpdateView(set.DailyChallenges[i]);
  }
  if (dailyChallengeStreak) dailyChallengeStreak->SetData(model);
  if (chest) chest->SetCollected(set.DailyChallengesCollected, set.Size());
  Switch(collectButton, set.CoinsInChest().has_value());
  if (chest && model.ExpiryTime()) chest->SetExpirationTime(*model.ExpiryTime());
  // Takes back the Disable of CollectHandler, so each update makes the button answer again.
  if (collectButton) collectButton->Enable();
  if (!completeMessage) return;
  if (model.ExpiryTime()) completeMessage->SetExpirationTime(*model.ExpiryTime());
  completeMessage->ShowCompleteMessage(set.Collected);
  completeMessage->EnableOkButton(true);
}

void DailyChallengesProgressPage::PlayChestAnimation(const std::string& stateName,
                                                     std::optional<std::int64_t> coinAmount) {
  if (!chest) return;
  chest->PlayChestAnimation(stateName);
  // Without an amount the button is switched off and the balance stays as it was. An amount of 0
  // still counts as one.
  Switch(collectButton, coinAmount.has_value());
  if (coinAmount) chest->SetBalance(*coinAmount);
}

void DailyChallengesProgressPage::ItemCollectHandler(const std::string& taskId, DailyChallengeItem& item) {
  for (const auto& each : dailyChallengeItems) {
    if (each) each->EnableCollectButton(false);  // until the answer comes
  }
  OnCollectButtonBounds(item.CollectButtonBounds());
  OnChallengeCollect(taskId);
}

void DailyChallengesProgressPage::ItemSkipHandler(const ProductData& product, DailyChallengeItem& item) {
  // The bounds go first, because the popup stores them and they are read while the skip itself is
  // handled.
  OnSkipButtonBounds(item.SkipButtonBounds());
  SkipChallenge(product);
}

void DailyChallengesProgressPage::CollectHandler(Foundation::IAnalyticButton&) {
  collectButton->Disable();
  OnCollectButtonBounds(collectButton->Owner().EnsureRect().WorldRect());
  OnCollect();
}

}  // namespace Vorq::Casino
