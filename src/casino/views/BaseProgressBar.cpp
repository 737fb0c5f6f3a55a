#include "BaseProgressBar.h"

namespace Vorq::Casino {

static const Registered<BaseProgressBar> registeredBaseProgressBar;

void BaseProgressBar::Describe(Fields& fields) { fields("ProgressBar, ProgressText", progressBar, progressText); }

void BaseProgressBar::SetProgressBar(float percent) {
  filling.Stop();
  target = percent;
  if (progressBar) progressBar->fillAmount = percent;
}

void BaseProgressBar::SetProgressBar(float percent, float duration, bool resetMeterOnDecrease) {
  if (!progressBar || duration <= 0 || !Running()) return SetProgressBar(percent);
  filling.Stop();
  target = percent;
  const float shown = progressBar->fillAmount;
  filling = StartRoutine(Fill(resetMeterOnDecrease && percent < shown ? 0 : shown, percent, duration));
}

Routine BaseProgressBar::Fill(float from, float to, float duration) {
  for (float time = Clock::FrameTime(); time < duration; time += Clock::FrameTime()) {
    progressBar->fillAmount = std::lerp(from, to, time / duration);
    co_await NextFrame();
  }
  progressBar->fillAmount = to;
}

// Nobody sees it move, so it is there at once.
void BaseProgressBar::OnDisabled() {
  if (target) SetProgressBar(*target);
}

void BaseProgressBar::SetProgressText(const std::string& text) {
  if (progressText) progressText->SetText(text);
}

void BaseProgressBar::SetProgressText(const std::string& placeholder, const std::string& value, bool initialize) {
  if (progressText) progressText->SetText(placeholder, value, initialize);
}

}  // namespace Vorq::Casino
