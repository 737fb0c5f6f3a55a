/*
 * Lets two speech steps share one figure and its bubble, and reads label, bubble and diary to see
 * who speaks and when a step reports itself done.
 */
#include "games/core/media/animation/SpeakingFigure.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

class SpeakingFigureTest : public StepTest {};

TEST_F(SpeakingFigureTest, SaysSomethingElseEachTime) {
  auto& figure = stage.AddChild("Figure").Add<SpeakingFigure>();
  figure.bubble = &stage.AddChild("Bubble", false);
  figure.textArea = &figure.bubble->Add<Label>();
  auto& speech = stage.AddChild("Speech").Add<DelayedSpeech>();
  auto& other = stage.AddChild("Other").Add<DelayedSpeech>();
  speech.speaker = other.speaker = &figure;
  speech.lines = {"Junk.", "A boot!"};
  speech.readingTime = 1;
  Frames(1);

  std::string last;
  // With two lines, never repeating the last one means that they alternate over the four rounds.
  for (int i = 0; i < 4; ++i) {
    speech.PerformDelayAction(Done());
    EXPECT_TRUE(figure.bubble->ActiveInScene());
    EXPECT_NE(figure.textArea->text, std::exchange(last, figure.textArea->text));
    // Two frames of 0.4 make 0.8 seconds, short of the reading time of 1; the next two go past it.
    Frames(2, 0.4f);
    EXPECT_EQ(Diary(), "");
    other.InterruptReset(false);
    EXPECT_TRUE(figure.bubble->ActiveInScene()) << "who has not spoken takes nobody's word";
    Frames(2, 0.4f);
    EXPECT_EQ(Diary(), ".");
    EXPECT_FALSE(figure.bubble->ActiveInScene());
  }
  other.PerformDelayAction(Done());
  Frames(1);
  EXPECT_EQ(Diary(), ".") << "there is nothing to say";
  EXPECT_FALSE(figure.bubble->ActiveInScene());
}

}  // namespace Games::Shared
