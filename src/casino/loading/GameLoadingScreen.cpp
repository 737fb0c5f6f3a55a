#include "GameLoadingScreen.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

static const Registered<RotatingLoadingMessages> registeredRotatingLoadingMessages;
static const Registered<GameLoadingScreen> registeredGameLoadingScreen;

static constexpr char loading[] = "L", downloading[] = "D", ready[] = "G";

void RotatingLoadingMessages::Describe(Fields& fields) {
  fields(NAMED(mixed));
  fields("MessagesComplete", &RotatingLoadingMessages::MessagesComplete);
}

void RotatingLoadingMessages::OnCreated() {
  std::vector<std::string> texts;
  for (const auto& label : mixed) texts.push_back(label->text);
  Random::Shared().Shuffle(texts);
  for (size_t i = 0; i < texts.size(); ++i) mixed[i]->text = texts[i];
}

void GameLoadingScreen::Describe(Fields& fields) {
  PopupLayerComponent::Describe(fields);
  fields(NAMED(loadBarContainer, skipButton, loadingMessages, loadingStatus));
}

// Without a bar or messages nobody has to wait for them.
void GameLoadingScreen::OnCreated() {
  PopupLayerComponent::OnCreated();
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  const auto bar = loadBarContainer ? bundles->LoadPrefabFromBundle({"application", "LoadingBar"}) : nullptr;
  if (bar) loadingBar = bar->Copy(*loadBarContainer).Get<AnimatedProgressBar>();
  if (loadingBar) loadingBar->ProgressBarFilledEvent.Add(this, &GameLoadingScreen::ProgressBarFilledHandler);
  loadingBarFilled = !loadingBar;
  if (loadingMessages) {
    loadingMessages->MessagesCompleteEvent.Add(this, &GameLoadingScreen::MessagesCompleteHandler);
  }
  allMessagesShown = !loadingMessages;
  if (!skipButton) return;
  skipButton->ClickEvent.Add(this, &GameLoadingScreen::SkipClickHandler);
  skipButton->SetActive(false);
}

// However the slate has come, with its animation or at once.
void GameLoadingScreen::Update() {
  PopupLayerComponent::Update();
  const bool isThere = VisualState() == Foundation::ComponentState::Shown && !sequenceComplete;
  if (loadingBar && isThere && loadingBar->HiddenOrHiding()) loadingBar->Show();
}

void GameLoadingScreen::SetFirstLoad(bool firstLoad) { ShowStatus(firstLoad ? loading : downloading); }

void GameLoadingScreen::ShowStatus(const std::string& status) {
  if (!loadingStatus) return;
  loadingStatus->SetText(status);
  loadingStatus->Owner().SetActive(true);
}

// The bar fills again and again, until the game is there.
void GameLoadingScreen::ProgressBarFilledHandler() {
  if (!gameLoaded) return loadingBar->RestartProgress();
  loadingBarFilled = true;
  OfferToSkip();
}

void GameLoadingScreen::Hide() {
  if (sequenceComplete) return ForceHide();
  gameLoaded = true;
  if (loadingBarFilled) return OfferToSkip();
  loadingBar->FillLoadingBar(0.5f);
}

void GameLoadingScreen::OfferToSkip() {
  ShowStatus(ready);
  if (allMessagesShown) return LoadingSequenceComplete();
  if (skipButton) skipButton->SetActive(true);
}

void GameLoadingScreen::MessagesCompleteHandler() {
  allMessagesShown = true;
  if (loadingBarFilled && gameLoaded) LoadingSequenceComplete();
}

void GameLoadingScreen::LoadingSequenceComplete() {
  sequenceComplete = true;
  if (loadingMessages) {
    loadingMessages->MessagesCompleteEvent.Remove(this, &GameLoadingScreen::MessagesCompleteHandler);
  }
  if (skipButton) skipButton->SetActive(false);
  if (loadingStatus) loadingStatus->Owner().SetActive(false);
  if (loadingBar) loadingBar->Hide();
  LoadingSequenceCompleteEvent();
}

}  // namespace Vorq::Casino
