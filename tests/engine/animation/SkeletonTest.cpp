#include "WorldTest.h"
#include "engine/animation/Skeleton.h"

namespace {

class SkeletonTest : public WorldTest {
 protected:
  SkeletonTest() {
    stage.Load(R"({ "components": [ { "Engine.Skeleton": { "animations": ["Walk", "Wave"], "setupPose": "Setup",
                      "slots": ["Hat"], "skin": [ { "name": "Cosmetic_Crown", "slot": 0, "sprite": "crown" } ] } } ],
                    "children": [ { "name": "Hat", "components": [ { "Engine.Image": {} } ] } ] })",
               &bundle);
    skeleton = stage.Get<Skeleton>();
    Note(skeleton->Started, " starts ");
    Note(skeleton->Interrupted, " is interrupted ");
    Note(skeleton->Ended, " ends ");
    Note(skeleton->Completed, " is complete ");
    skeleton->KeyFrame.Add({&writer, [this](TrackEntry&, const ClipEvent& event) { diary += event.operation + " "; }});
  }
  void Note(Event<TrackEntry&>& event, const char* text) {
    event.Add({&writer, [this, text](TrackEntry& entry) { diary += entry.clip->name + text; }});
  }
  Ref<Clip> Animation(const char* name) const { return skeleton->FindAnimation(name); }
  std::string After(float seconds) {
    Frames(static_cast<int>(std::lround(seconds * 10)), 0.1f);
    return std::exchange(diary, "");
  }

  const Bundle bundle{"pet",
                      {{"Setup.clip.json", R"({ "tracks": { ".": { "position.x": [ [0, -5] ] } } })"},
                       {"Walk.clip.json",
                        R"({ "tracks": { ".": { "position.x": [ [0, 0], [1, 10] ] } }, "events": [ [0.5, "Step"] ] })"},
                       {"Wave.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 0], [0.5, 3] ] } } })"},
                       {"crown.svg", R"(<svg width="10" height="10"/>)"}}};
  Object writer;
  std::string diary;
  Ref<Skeleton> skeleton;
};

}  // namespace

TEST_F(SkeletonTest, TellsWhatItPlays) {
  const Ref<TrackEntry> walk = &skeleton->SetAnimation(0, Animation("Walk"), false);
  EXPECT_EQ(After(0.9f), "Walk starts Step ");
  EXPECT_FALSE(walk->IsComplete());
  EXPECT_EQ(After(1), "Walk is complete ");
  EXPECT_TRUE(walk->IsComplete());
  EXPECT_EQ(stage.localPosition.x, 10);
  skeleton->SetAnimation(0, Animation("Wave"), true);
  EXPECT_FALSE(walk);
  EXPECT_EQ(After(1.1f), "Walk is interrupted Walk ends Wave starts Wave is complete Wave is complete ");
  skeleton->ClearTracks();
  EXPECT_EQ(After(1), "Wave ends ");
  EXPECT_FALSE(skeleton->FindAnimation("Fly"));
}

TEST_F(SkeletonTest, StandsFrozenAndReturnsToItsSetupPose) {
  TrackEntry& entry = skeleton->SetAnimation(0, Animation("Walk"), false);
  entry.timeScale = 0;
  entry.time = entry.Length();
  skeleton->Advance(0);
  EXPECT_EQ(stage.localPosition.x, 10);
  After(1);
  entry.timeScale = -2;
  After(0.3f);
  EXPECT_NEAR(stage.localPosition.x, 4, 0.01f);
  skeleton->AddEmptyAnimation(0);
  EXPECT_EQ(After(0.5f), "Walk is complete Walk is interrupted Walk ends Setup starts Setup is complete ");
  EXPECT_EQ(stage.localPosition.x, -5);
}

TEST_F(SkeletonTest, WearsWhatItIsGiven) {
  const Skeleton::Attachment& crown = skeleton->skin.at(0);
  skeleton->SetAttachment(crown.slot, crown.sprite);
  EXPECT_EQ(stage.Child("Hat")->Get<Image>()->sprite, crown.sprite);
  EXPECT_TRUE(skeleton->GetAttachment(0));
  skeleton->SetAttachment(7, crown.sprite);
  EXPECT_FALSE(skeleton->GetAttachment(7));
}
