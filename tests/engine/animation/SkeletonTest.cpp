#include "WorldTest.h"
#include "engine/animation/Skeleton.h"
#include "engine/drawing/Picture.h"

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

// A drawing is taken apart at its named groups, and nobody sees the seams.
TEST_F(SkeletonTest, PlaysWhatItWasToldBeforeItAppeared) {
  SceneObject& other = stage.AddChild("Other", false);
  other.Load(R"({ "components": [ { "Engine.Skeleton": { "animations": ["Wave"], "startingAnimation": "Wave" } } ] })",
             &bundle);
  other.Get<Skeleton>()->SetAnimation(0, Animation("Walk"), false);
  other.SetActive(true);
  After(0.5f);
  EXPECT_NEAR(other.localPosition.x, 5, 0.01f);
}

TEST_F(SkeletonTest, MovesTheGroupsOfADrawing) {
  constexpr const char* drawing = R"svg(<svg width="200" height="100" viewBox="0 0 100 50">
      <defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#F00"/><stop offset="1" stop-color="#F00"/></linearGradient></defs>
      <rect x="0" y="40" width="100" height="10" fill="#00F"/>
      <!-- <g id="no"> -->
      <g transform="translate(10 0)">
        <g id="body" transform-origin="30 40"><rect x="20" y="20" width="20" height="20" fill="url(#g)"/>
          <g id="arm" transform-origin="40 25"><rect x="40" y="20" width="20" height="10" fill="#0F0"/></g></g></g></svg>)svg";
  const Bundle figures{"figures",
                       {{"robot.svg", drawing},
                        {"Wave.clip.json", R"({ "easing": "Hold", "tracks": { "arm": { "angle": [ [0, 90] ] } } })"}}};
  SceneObject& robot = stage.AddChild("Robot", false);
  robot.Load(R"({ "components": [ { "Engine.SpriteRenderer": { "sprite": "robot" } },
                                  { "Engine.Skeleton": { "still": ".", "animations": [ "Wave" ] } } ] })",
             &figures);
  Screen::Set({120, 120});
  stage.AddChild("View").Add<Camera>();
  const auto figure = robot.Get<Skeleton>();
  const auto look = [](int x, int y) {
    const Picture picture = Picture::OfScreen();
    const Pixel pixel = picture.At(picture.Size() / 2 + glm::ivec2(x, -y));
    return std::string(pixel.r > 200 ? "red" : pixel.g > 200 ? "green" : pixel.b > 200 ? "blue" : "nothing");
  };
  const auto looks = [&] { return look(-20, -10) + " " + look(30, 0) + " " + look(0, 30) + " " + look(0, -40); };
  robot.SetActive(true);
  figure->SwitchOn(false);
  EXPECT_EQ(looks(), "red green nothing blue");
  figure->SwitchOn(true);
  EXPECT_EQ(looks(), "red green nothing blue");
  figure->SetAnimation(0, figure->FindAnimation("Wave"), false);
  After(0.1f);
  EXPECT_EQ(looks(), "red nothing green blue");
  figure->SetEmptyAnimation(0);
  EXPECT_EQ(looks(), "red green nothing blue");
}

// It would twitch, and show what is drawn for other moments only.
TEST_F(SkeletonTest, KeepsItsPoseWhenAGestureIsOver) {
  const Bundle figures{
      "figures",
      {{"robot.svg", R"(<svg width="9" height="9"><g id="head"><rect width="9" height="9"/></g></svg>)"},
       {"Bows.clip.json", R"({ "tracks": { "head": { "angle": [ [0, 30], [1, 30] ] } } })"},
       {"Nods.clip.json", R"({ "tracks": { "head": { "position.y": [ [0, 0], [0.2, 3] ] } } })"}}};
  SceneObject& robot = stage.AddChild("Robot", false);
  robot.Load(R"({ "components": [ { "Engine.SpriteRenderer": { "sprite": "robot" } },
                                  { "Engine.Skeleton": { "still": ".", "animations": [ "Nods" ],
                                                         "startingAnimation": "Bows", "loop": true } } ] })",
             &figures);
  robot.SetActive(true);
  const auto figure = robot.Get<Skeleton>();
  figure->SetAnimation(1, figure->FindAnimation("Nods"), false);
  figure->AddEmptyAnimation(1);
  for (int frame = 0; frame < 5; ++frame) {
    After(0.1f);
    EXPECT_NEAR(robot.Child("head")->LocalAngles().z, 30, 0.1f) << frame;
  }
}
