#include "TestSounds.h"
#include "WorldTest.h"
#include "games/titles/HolloMerrin/PerReelAnticipationSmartSound.h"

namespace Games::HolloMerrin {
namespace {

struct TestController : Object, virtual Shared::IAnticipationController {};

// A hen who knows three notes.
class HolloMerrinVoiceTest : public WorldTest {
 protected:
  HolloMerrinVoiceTest() {
    voice.anticipationController = &controller;
    voice.patternId = "Glasses";
    for (AudioClip& note : notes) voice.smartSounds.push_back({&note});
  }

  // What is heard when a reel lands, whatever else the window shows.
  std::string Land(const char* pattern, bool brings, int hits = 1) {
    controller.EligibleReelBounced({.patternId = pattern, .reelStopWasHit = brings, .anticipationHitCount = hits});
    Frames(2);
    std::string heard;
    for (const AudioClip& note : notes) {
      const auto playbacks = Shared::GameLayerAudio::Grouping().GetPlaybackInstances(note.SoundId());
      heard += std::string(playbacks.size(), static_cast<char>('0' + (&note - notes)));
    }
    Frames(20);  // until it is over
    return heard;
  }

  const std::string file = SoundFileOf(0.2f);
  AudioClip notes[3] = {AudioClip(file), AudioClip(file), AudioClip(file)};
  TestController controller;
  SceneObject& object = stage.AddChild("Voice", false);
  PerReelAnticipationSmartSound& voice = object.Add<PerReelAnticipationSmartSound>();
};

}  // namespace

TEST_F(HolloMerrinVoiceTest, SingsHigherWithEachReelThatBringsAGlass) {
  object.SetActive(true);
  Frames(3);
  EXPECT_EQ(Land("Glasses", true, 3), "0");  // three at once are one note, too
  EXPECT_EQ(Land("Glasses", false, 3), "");
  EXPECT_EQ(Land("Roses", true), "");
  EXPECT_EQ(Land("Glasses", true), "1");
  EXPECT_EQ(Land("Glasses", true), "2");
  EXPECT_EQ(Land("Glasses", true), "");
  controller.AnticipationCleared();
  EXPECT_EQ(Land("Glasses", true), "0");
}

TEST_F(HolloMerrinVoiceTest, SkipsNoNoteThatIsMissing) {
  voice.smartSounds[1].smartSoundToPlay = nullptr;
  object.SetActive(true);
  Frames(3);
  EXPECT_EQ(Land("Glasses", true), "0");
  EXPECT_EQ(Land("Glasses", true), "");
  EXPECT_EQ(Land("Glasses", true), "");
}

}  // namespace Games::HolloMerrin
