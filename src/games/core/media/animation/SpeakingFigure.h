#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/text/Label.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// A figure that has something to say: an angler, a nurse, an old skeleton on his boat. What it says stands in a bubble.
class SpeakingFigure final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(figure, bubble, textArea)); }

  // Returns for how many seconds it moves. Whatever it said before is over; without a text there is no bubble.
  float Speak(const std::string& text, const Ref<Clip>& gesture);
  // It waits again, as it has from the beginning.
  void BeSilent();
  // How often it has spoken. A speech that ends doesn't take away what has been said since.
  int Speeches() const { return speeches; }

  Ref<Skeleton> figure;
  Ref<SceneObject> bubble;
  Ref<Label> textArea;

 private:
  int speeches = 0;
};

// It says one of several lines, and never the same one twice in a row. The step is over when the figure has moved, its
// voice is silent, and the player has had the time to read.
class DelayedSpeech final : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(speaker, gesture, voice, lines, readingTime)); }

  Ref<SpeakingFigure> speaker;
  Ref<Clip> gesture;
  Ref<AudioHolder> voice;
  std::vector<std::string> lines;
  float readingTime = 1.5f;  // in seconds

 protected:
  Routine DelayForTime() override;
  void Rest() override;
  void OnDisabled() override { Rest(); }  // else its bubble would be there when the player comes back

 private:
  std::string NextLine();

  int lastLine = -1;
  int speech = 0;  // its number, while it goes on
};

}  // namespace Games::Shared
