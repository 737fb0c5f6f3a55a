/*
 * Plays flip-books on one object and writes down, as a string of digits, which picture its
 * renderer shows at each tenth of a second. The tests drive the player directly, through steps of
 * a flow, or through clips that animate a picture index or a sorting order. Callbacks and steps
 * add to one shared counter, so a test that uses both has to count on from the earlier value.
 */
#include "WorldTest.h"
#include "games/core/media/animation/AnimatorEvents.h"
#include "games/core/media/sprites/DelayedPauseSpriteSequence.h"
#include "games/core/media/sprites/DelayedSpriteSequencePlayer.h"
#include "games/core/media/sprites/DelayedWaitForSpriteSequenceDuration.h"
#include "games/core/media/sprites/SpriteIndexRenderer.h"

namespace Games::Shared {

namespace {

// A player with flip-books of five pictures, which change ten times a second.
class SpriteSequenceTest : public WorldTest {
 protected:
  SpriteSequenceTest() {
    player.spriteSequences = {&AddSequence("forwards", 10), &AddSequence("backwards", -10), &AddSequence("round", 10)};
    player.spriteSequences[2]->loop = true;
  }

  // A negative rate runs through the same pictures from the last to the first, so "backwards" also
  // takes 5 / 10 = 0.5 seconds.
  SpriteSequence& AddSequence(const std::string& name, float frameRate) {
    auto& sequence = object.Add<SpriteSequence>();
    sequence.sequenceName = name;
    sequence.frameRate = frameRate;
    for (Sprite& picture : pictures) sequence.sprites.push_back(&picture);
    return sequence;
  }

  // The number of the picture that is seen, "-" for the default one.
  std::string Seen() const {
    for (size_t i = 0; i < std::size(pictures); ++i) {
      if (renderer.sprite == Ref<Sprite>(&pictures[i])) return std::to_string(i);
    }
    return renderer.sprite ? "-" : "";
  }
  // What is seen in each tenth of a second.
  std::string Watch(int tenths) {
    std::string seen;
    for (int i = 0; i < tenths; ++i) {
      // It looks before it lets time pass, so the first character is what was there when Watch was
      // called, and a later Watch goes on without a gap.
      seen += Seen();
      Frames(1, 0.1f);
    }
    return seen;
  }

  // Mutable, because Seen is const and still needs plain Sprite pointers to compare with the
  // renderer's reference.
  mutable Sprite pictures[5];
  Sprite defaultPicture;
  // The object has to be declared before the renderer and the player, since members are built in
  // this order and both are added to it.
  SceneObject& object = stage.AddChild("Flames");
  SpriteRenderer& renderer = object.Add<SpriteRenderer>();
  SpriteSequencePlayer& player = object.Add<SpriteSequencePlayer>();
  int finished = 0;
  Object caller;
  const Event<> count{&caller, [this] { ++finished; }};
  const DelayCallback countStep{&caller, [this](IDelayElement&) { ++finished; }};
};

}  // namespace

TEST_F(SpriteSequenceTest, PlaysEachWay) {
  EXPECT_TRUE(player.Play("forwards", count));
  EXPECT_FALSE(player.Play("forwards"));
  EXPECT_EQ(Watch(7), "0123444");
  EXPECT_EQ(finished, 1);
  // Without a default picture the last one stays, as above; with one, it takes over once the
  // sequence has ended.
  player.defaultSprite = &defaultPicture;
  player.Play("backwards", count);
  EXPECT_EQ(Watch(7), "43210--");
  EXPECT_EQ(finished, 2);
  player.Play("round", count);
  EXPECT_EQ(Watch(12), "012340123401");
  player.Play("forwards");  // stops the other one at its end
  EXPECT_EQ(Watch(2), "01");
  // The held picture doesn't move on, and the count is still 2 below: the looping sequence never
  // reported, neither at the end of a round nor when it was replaced.
  player.HoldFrame("forwards", 3);
  EXPECT_EQ(Watch(3), "333");
  EXPECT_EQ(finished, 2);
}

TEST_F(SpriteSequenceTest, ShowsSingleFrames) {
  EXPECT_FALSE(player.JumpToFrame("forwards", 5));
  // Only a looping sequence takes numbers outside 0 to 4 and wraps them: 7 becomes 2 and -1
  // becomes 4.
  EXPECT_TRUE(player.JumpToFrame("round", 7));
  EXPECT_EQ(Seen(), "2");
  EXPECT_TRUE(player.JumpToFrame("round", -1));
  EXPECT_EQ(Seen(), "4");
  EXPECT_FALSE(player.Play("unknown"));
}

TEST_F(SpriteSequenceTest, PlaysWhenItsObjectIsSwitchedOn) {
  stage.SetActive(false);
  EXPECT_FALSE(player.Play("forwards"));
  // Play gives up while the stage is off, but this request is kept, with its callback, until the
  // object is active again.
  player.PlayNowOrNextEnable("round", count);
  stage.SetActive(true);
  EXPECT_EQ(Watch(3), "012");
  player.playOnEnable = true;
  stage.SetActive(false);
  stage.SetActive(true);
  EXPECT_EQ(Watch(3), "012");
  EXPECT_TRUE(player.IsPlaying("forwards"));
  // Here only the player's own object is off, and Play works all the same. As playOnEnable is
  // still set, "forwards" must not push aside the one that was asked for.
  object.SetActive(false);
  player.Play("backwards");
  EXPECT_EQ(Watch(3), "432") << "it plays what it is asked for, and only that";
}

TEST_F(SpriteSequenceTest, HoldsNobodyUpWhenItsObjectGoes) {
  // The step has an object of its own, so it stays active when the flames go after 0.2 of their
  // 0.5 seconds, and must still finish, exactly once.
  auto& step = stage.AddChild("Step").Add<DelayedSpriteSequencePlayer>();
  step.spritePlayer = &player;
  step.spriteSequence = player.spriteSequences.front();
  step.PerformDelayAction(countStep);
  Frames(2, 0.1f);
  object.SetActive(false);
  Frames(5, 0.1f);
  EXPECT_EQ(finished, 1);

  player.Play("forwards");
  object.SetActive(false);
  EXPECT_TRUE(player.Play("forwards"));
  EXPECT_EQ(Watch(2), "01");
}

TEST_F(SpriteSequenceTest, IsAStepOfAFlow) {
  auto& step = object.Add<DelayedSpriteSequencePlayer>();
  step.spritePlayer = &player;
  step.spriteSequence = player.spriteSequences[0];
  step.PerformDelayAction(countStep);
  EXPECT_EQ(Watch(4), "0123");
  EXPECT_EQ(finished, 0);
  EXPECT_EQ(Watch(3), "444");
  EXPECT_EQ(finished, 1);
  step.Cleanup();
  EXPECT_EQ(Seen(), "0");

  player.Play("round");
  // This moves the loop on to picture 3, which the pause then holds. The pause reports at once,
  // and its Cleanup starts the loop again from picture 0.
  Watch(3);
  auto& pause = object.Add<DelayedPauseSpriteSequence>();
  pause.spriteSequencePlayer = {&player};
  pause.PerformDelayAction(countStep);
  EXPECT_EQ(finished, 2);
  EXPECT_EQ(Watch(3), "333");
  pause.Cleanup();
  EXPECT_EQ(Watch(3), "012");
}

TEST_F(SpriteSequenceTest, IsFlippedByAClip) {
  const Bundle clips("clips",
                     {{"Flip.clip.json", R"({ "tracks": { ".": { "spriteIndex": [ [0, 1], [0.5, 3] ] } } })"}});
  auto& flipper = object.Add<SpriteAnimationRenderer>();
  for (Sprite& picture : pictures) flipper.spritesToRender.push_back(&picture);
  auto& animation = object.Add<ClipPlayer>();
  animation.Add(clips.Get<Clip>("Flip"));
  animation.Play("Flip");
  // Seven looks give six digits, because the renderer has no picture before the first frame. The
  // index doesn't glide between keys: it is 1 up to 0.4 seconds and 3 from 0.5 on.
  EXPECT_EQ(Watch(7), "111133");
  // There are five pictures, so 9 changes nothing until SetSpriteIndexValid(true), after which the
  // last one is seen.
  flipper.SetSpriteIndex(9);
  EXPECT_EQ(Seen(), "3");
  flipper.SetSpriteIndexValid(true);
  EXPECT_EQ(Seen(), "4");
}

TEST_F(SpriteSequenceTest, IsWaitedForWhetherItPlaysOrNot) {
  SceneObject& waiting = stage.AddChild("Step", false);
  auto& wait = waiting.Add<DelayedWaitForSpriteSequenceDuration>();
  wait.spriteSequence = player.spriteSequences.front();
  waiting.SetActive(true);
  Frames(1);
  wait.PerformDelayAction(countStep);
  // Nothing plays the sequence, so the wait goes by its length of 0.5 seconds: 0.4 is too short
  // and 0.6 is enough.
  Frames(4, 0.1f);
  EXPECT_EQ(finished, 0);
  Frames(2, 0.1f);
  EXPECT_EQ(finished, 1);
}

// Also that of an image, and how far in front it is.
TEST_F(SpriteSequenceTest, IsFlippedAndBroughtToTheFrontByAClip) {
  const Bundle clips("clips",
                     {{"Flip.clip.json", R"({ "tracks": { ".": { "spriteIndex": [ [0, 1], [0.5, 3] ] } } })"},
                      {"Rise.clip.json", R"({ "tracks": { ".": { "orderInLayer": [ [0, 0], [0.5, 8] ] } } })"}});
  const auto play = [&](SceneObject& on, const char* clip) {
    auto& animation = on.Add<ClipPlayer>();
    animation.Add(clips.Get<Clip>(clip));
    animation.Play(clip);
  };
  SceneObject& panel = stage.AddChild("Panel");
  auto& image = panel.Add<Image>();
  auto& flipper = panel.Add<ImageAnimationRenderer>();
  for (Sprite& picture : pictures) flipper.spritesToRender.push_back(&picture);
  object.Add<SortingLayerAnimationProperty>();
  play(panel, "Flip");
  play(object, "Rise");
  Frames(2, 0.1f);
  EXPECT_EQ(image.sprite, Ref<Sprite>(&pictures[1]));
  Frames(6, 0.1f);
  EXPECT_EQ(image.sprite, Ref<Sprite>(&pictures[3]));
  EXPECT_EQ(renderer.sortingOrder, 8);
}

}  // namespace Games::Shared
