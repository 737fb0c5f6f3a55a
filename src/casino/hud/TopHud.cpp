#include "TopHud.h"

namespace Vorq::Casino {

static const Registered<TopHud> registeredTopHud;

void TopHud::Describe(Fields& fields) {
  AnimatedComponent::Describe(fields);
  fields(NAMED(tallyMeter, diamondMeter, coinIcon, lobbyButton, settingsButton, levelText, experienceBar));
}

static void Switch(const Ref<Foundation::AnalyticButton>& button, bool enable) {
  if (!button) return;
  if (enable) {
    button->Enable();
  } else {
    button->Disable();
  }
}

void TopHud::EnableAllButtons(bool enable) {
  Switch(lobbyButton, enable);
  Switch(settingsButton, enable);
}

void TopHud::EnableButton(TopHudButtonType type, bool enable) {
  if (type == TopHudButtonType::Home) Switch(lobbyButton, enable);
  if (type == TopHudButtonType::Settings) Switch(settingsButton, enable);
}

void TopHud::SetInGame(bool inGame) {
  if (lobbyButton) lobbyButton->SetActive(inGame);
}

void TopHud::SetLevel(int level) {
  if (levelText) levelText->text = std::to_string(level);
}

// A new level begins at the left again.
void TopHud::SetLevelProgress(float newProgress, float duration) {
  if (!experienceBar) return;
  if (newProgress < progress || duration <= 0) experienceBar->fillAmount = duration > 0 ? 0 : newProgress;
  progress = newProgress;
  progressSpeed = duration > 0 ? (progress - experienceBar->fillAmount) / duration : 0;
}

void TopHud::Update() {
  AnimatedComponent::Update();
  if (!experienceBar || experienceBar->fillAmount >= progress) return;
  experienceBar->fillAmount = std::min(progress, experienceBar->fillAmount + progressSpeed * Clock::FrameTime());
}

}  // namespace Vorq::Casino
