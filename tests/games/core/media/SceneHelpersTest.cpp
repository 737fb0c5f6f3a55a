/*
 * Builds small scenes under the fixture's stage, lets frames pass and reads what the helpers have
 * done to the components beside them. Where a helper needs its fields when it wakes, it sits on a
 * child made inactive, is filled in and only then activated. Screen size, quality level and
 * touches go through static calls, not through the scene.
 */
#include "WorldTest.h"
#include "engine/bodies/Body.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawingSettings.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/input/Input.h"
#include "engine/ui/RawImage.h"
#include "games/core/media/scenes/SceneHelpers.h"
#include "games/core/media/scenes/SpriteColors.h"
#include "games/core/media/steps/WaitSteps.h"

namespace Games::Shared {

class SceneHelpersTest : public WorldTest {};

// A picture that fills screens of every shape is never squeezed.
TEST_F(SceneHelpersTest, KeepThePictureInShape) {
  SceneObject& object = stage.AddChild("Sky");
  auto& picture = object.Add<RawImage>();
  object.Add<RawImageAspectRatioAdjuster>();
  // The width of the cut stays 1 and its height is screen height over screen width: 1080 / 1920 =
  // 0.5625 and 1920 / 1080 = 1.7778.
  for (const auto& [size, height] :
       {std::pair(glm::vec2(1920, 1080), 0.5625f), std::pair(glm::vec2(1080, 1920), 1.7778f)}) {
    Screen::Set(size);
    Frames(1);
    EXPECT_EQ(picture.uvRect.Size().x, 1);
    EXPECT_NEAR(picture.uvRect.Size().y, height, 0.001f);
  }
}

TEST_F(SceneHelpersTest, LetFiguresBeginInTheirFirstPose) {
  const Bundle clips("clips",
                     {{"Wave.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 20], [1, 100] ] } } })"}});
  SceneObject& object = stage.AddChild("Figure", false);
  auto& figure = object.Add<Skeleton>();
  figure.animations = {clips.Get<Clip>("Wave")};
  auto& reset = stage.AddChild("Scene", false).Add<SkeletonResetOnEnable>();
  reset.skeletonAnimation = &figure;
  reset.animationName = "Wave";
  object.SetActive(true);
  // The figure stays active while only the reset goes off and on, so the second round starts from
  // a moved figure and must still come back to the first key, 20.
  for (int i = 0; i < 2; ++i) {
    reset.Owner().SetActive(true);
    Frames(30);
    EXPECT_EQ(object.localPosition.y, 20) << "it waits for somebody to move it";
    figure.SetAnimation(0, figure.FindAnimation("Wave"), false);
    // Thirty frames are about half a second, enough to go from 20 to about 60 on the way to 100.
    Frames(30);
    EXPECT_GT(object.localPosition.y, 50);
    reset.Owner().SetActive(false);
  }
}

TEST_F(SceneHelpersTest, ColorAndCallLater) {
  auto& colors = stage.Add<SetSpriteRendererColor>();
  auto& lamp = stage.AddChild("Lamp").Add<SpriteRenderer>();
  // The empty reference comes first, so the lamp changes only if SetColor gets past it.
  colors.spriteRenderers = {{}, &lamp};
  colors.SetColor({1, 0, 0, 1});
  EXPECT_EQ(lamp.color.g, 0);

  int calls = 0;
  auto& later = stage.Add<DelayProxy>();
  // Both calls wait in one proxy: after 45 frames, 0.75 seconds, one is due, and after 65 the
  // other as well.
  for (const float seconds : {0.5f, 1.0f}) later.DelayCallback(seconds, {&stage, [&] { ++calls; }});
  Frames(45);
  EXPECT_EQ(calls, 1);
  Frames(20);
  EXPECT_EQ(calls, 2);
}

// A scene that asks much of the device is drawn more simply, and only that scene.
TEST_F(SceneHelpersTest, DrawMoreSimplyForAScene) {
  const Bundle settings(
      "settings",
      {{"Drawing.data.json",
        R"({ "Engine.DrawingSettings": { "qualityLevels": [ { "name": "Low" }, { "name": "High" } ] } })"}});
  Quality::SetLevel(1);
  // Low is found at index 0, while an unknown name leaves level 1 alone. Either way level 1 holds
  // again a frame after the scene is destroyed.
  for (const auto& [name, level] : {std::pair("Low", 0), std::pair("Unknown", 1)}) {
    SceneObject& scene = stage.AddChild("Scene", false);
    scene.Add<QualitySettingsController>().qualityLevel = name;
    scene.SetActive(true);
    EXPECT_EQ(Quality::Level(), level);
    scene.Destroy();
    Frames(1);
    EXPECT_EQ(Quality::Level(), 1);
  }
}

// The coin is where the finger rubs the card, and what it uncovers is drawn after it.
TEST_F(SceneHelpersTest, FollowTheFingerOverACard) {
  stage.AddChild("View").Add<Camera>();
  for (const float depth : {-500.0f, 500.0f}) {
    SceneObject& card = stage.AddChild("Card");
    card.localPosition.z = depth;
    auto& body = card.Add<Body>();
    body.size = {200, 200, 10};
    body.mass = 0;
  }
  SceneObject& coin = stage.AddChild("Coin", false);
  auto& prize = stage.AddChild("Prize").Add<MeshRenderer>();
  coin.Add<MaskObject>().ObjMasked = {&prize.Owner()};
  coin.SetActive(true);
  for (const glm::vec2 place : {glm::vec2(30, 20), glm::vec2(300, 20)}) {  // the second is beside the card
    Input::Press(0, Screen::Size() / 2.0f + place);
    Frames(2);
    // The card reaches 100 from its middle, so the touch at 300 misses it and the coin keeps the
    // place that the first touch gave it.
    EXPECT_NEAR(coin.localPosition.x, 30, 0.5f);
    EXPECT_NEAR(coin.localPosition.y, 20, 0.5f);
    Input::Release(0, {});
  }
  EXPECT_GT(prize.sortingOrder, 0);
}

}  // namespace Games::Shared
