#include "SpeakingFigure.h"

#include "engine/math/Random.h"

namespace Games::Shared {

static const Registered<SpeakingFigure> registeredSpeakingFigure;
static const Registered<DelayedSpeech> registeredDelayedSpeech;

float SpeakingFigure::Speak(const std::string& text, const Ref<Clip>& gesture) {
  ++speeches;
  if (textArea) textArea->text = text;
  if (bubble) {
    bubble->SetActive(false);  // it pops up anew
    bubble->SetActive(!text.empty());
  }
  if (!figure || !gesture) return 0;
  figure->SetAnimation(0, gesture, false);
  return gesture->length;
}

void SpeakingFigure::BeSilent() {
  if (bubble) bubble->SetActive(false);
  if (figure) figure->SetAnimation(0, figure->startingAnimation, figure->loop);
}

Routine DelayedSpeech::DelayForTime() {
  const std::string line = NextLine();
  float duration = line.empty() ? 0 : readingTime;
  if (speaker) duration = std::max(duration, speaker->Speak(line, gesture));
  speech = speaker ? speaker->Speeches() : 1;
  if (voice) {
    voice->Play();
    if (voice->clip) duration = std::max(duration, voice->clip->Length());
  }
  co_await Seconds(duration);
}

void DelayedSpeech::Rest() {
  TimedStep::Rest();
  const int number = std::exchange(speech, 0);
  if (number == 0) return;
  if (speaker && speaker->Speeches() == number) speaker->BeSilent();
  if (voice) voice->Stop(false);
}

std::string DelayedSpeech::NextLine() {
  const int count = static_cast<int>(lines.size());
  if (count == 0) return "";
  const bool isNew = lastLine < 0 || count == 1;
  lastLine = isNew ? Random::Shared().Range(0, count) : (lastLine + Random::Shared().Range(1, count)) % count;
  return lines[lastLine];
}

}  // namespace Games::Shared
