#include "PictureSheet.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "casino/TestScreen.h"
#include "casino/lobby/ContentBundles.h"
#include "casino/overlay/AnimationOverlayController.h"

using namespace Integration;

namespace Vorq::Casino {
namespace {

using enum AnimationOverlayType;

class AnimationOverlayTest : public WorldTest {
 protected:
  AnimationOverlayTest() {
    Screen::Set({1334, 750});
    ICasinoAssetBundleManager::Use<ContentBundles>();
    CabinetInterface::ICabinetManager::Use<TestScreen>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
    overlay = Make<AnimationOverlayController>();
    Note(overlay->StreamAnimationEndPointReachedEvent, "reached ");
    Note(overlay->StreamAnimationExhaustedEvent, "exhausted ");
    Note(overlay->StreamAnimationCompleteEvent, "complete ");
  }

  void Note(Event<AnimationOverlayType, IAnimationOverlayController::EndPoint>& event, const char* text) {
    event.Add(
        {overlay.get(), [this, text](AnimationOverlayType, IAnimationOverlayController::EndPoint) { diary += text; }});
  }
  // How many seconds pass until the diary has another entry.
  float WaitForNews() {
    const std::string before = diary;
    float passed = 0;
    for (; diary == before && passed < 10; passed += 1 / 60.0f) Frames(1);
    return passed;
  }
  static Rect Place(float x, float y) { return {{x - 50, y - 30}, {x + 50, y + 30}}; }

  const Bundle settings = LoadContent("settings"), sprites = LoadContent("casino_shared_sprites"),
               audio = LoadContent("casino_shared_audio");
  Owned<AnimationOverlayController> overlay;
  std::string diary;
};

// Its bundle has a stream of bingo balls: one every tenth of a second, a second after it was won. Those of a power-up
// leave a trail and throw sparks.
class BallStreamTest : public AnimationOverlayTest {
 protected:
  void Win(int balls, AnimationOverlayType type = BingoBallAwardedStream) {
    overlay->CreateAndPlayStreamAnimation(
        type, {.ParticleCount = balls, .StartBounds = Place(0, 0), .EndBounds = Place(400, 200)});
  }
  // What is seen of a stream: "ball ball trail ".
  static std::string Seen(const PrefabParticleStreamAnimation& stream) {
    std::string seen;
    for (const auto& each : stream.Owner().Children()) {
      const auto particles = each->Get<ParticleSystem>();
      if (!each->Active() || each->name == "Sparks") continue;
      seen += !particles ? "ball " : particles->Particles().empty() ? "" : "trail ";
    }
    return seen;
  }

  const Bundle streams{"casino_shared_animation",
                       {{"BingoPowerUpBall_Stream.prefab.json", R"({
      "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
      "components": [ { "Vorq.Casino.PrefabParticleStreamAnimation": {
          "StreamParticlePrefab": "Ball", "StreamTrailParticleSystemPrefab": "Trail", "AttachTrailStreamToParticle": false,
          "EndPointParticleSystem": "Sparks", "ScaleUpDuration": 0.3, "MoveDelay": 0.2, "MoveDuration": 0.5,
          "DelayBetweenParticles": 0.1 } } ],
      "children": [ { "name": "Ball", "active": false },
                    { "name": "Trail", "active": false, "components": [ { "Engine.ParticleSystem": { "rateOverTime": 60, "radius": 40, "lifetime": [0.5, 0.5] } } ] },
                    { "name": "Sparks", "components": [ { "Engine.ParticleSystem": {} } ] } ] })"},
                        {"BingoBall_Stream.prefab.json", R"({
      "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [0, 0] },
      "components": [ { "Vorq.Casino.PrefabParticleStreamAnimation": {
          "StreamParticlePrefab": "Ball", "ScaleUpDuration": 0.3, "MoveDelay": 0.2, "MoveDuration": 0.5, "DelayBetweenParticles": 0.1 } } ],
      "children": [ { "name": "Ball", "active": false, "rect": { "sizeDelta": [56, 56] } } ] })"}}};
};

}  // namespace

// To be looked at: build/coin-stream.png
TEST_F(AnimationOverlayTest, CoinsFlyToTheBalanceAndAreCountedWhenTheFirstIsThere) {
  const Bundle streams = LoadContent("casino_shared_animation");
  overlay->RegisterUiAnimationPoint(UIAnimationPoint::TopHudCoinBalance, Place(-400, 330));
  overlay->CreateAndPlayStreamAnimation(CoinStream, {.EmissionDuration = 2,
                                                     .StreamValue = 5000,
                                                     .EndPointId = UIAnimationPoint::TopHudCoinBalance,
                                                     .StartBounds = Place(100, -200)});
  EXPECT_EQ(overlay->GetActiveStreamsValue(CoinStream), 5000);
  PictureSheet sheet(4);
  for (int i = 0; i < 4; ++i) {
    Frames(10);
    sheet.Add();
  }
  EXPECT_EQ(diary, "");
  EXPECT_NEAR(overlay->GetRemainingParticleSystemStreamTime(CoinStream), 2.15f, 0.1f);
  WaitForNews();
  EXPECT_EQ(overlay->GetActiveStreamsValue(CoinStream), 0);
  for (int i = 0; i < 4; ++i) {
    Frames(6);
    sheet.Add();
  }
  sheet.Save("build/coin-stream.png");

  overlay->SlamActiveStreamAnimation({CoinStream});
  EXPECT_TRUE(overlay->IsAnimationPlaying({CoinStream})) << "some are still under way";
  EXPECT_TRUE(overlay->IsAnimationSlammed({CoinStream}));
  Frames(120);
  EXPECT_EQ(std::exchange(diary, ""), "reached exhausted complete ");
  EXPECT_FALSE(overlay->IsAnimationPlaying({CoinStream}));

  overlay->CreateAndPlayStreamAnimation(
      CoinStream, {.EmissionDuration = 5, .StartBounds = Place(100, -200), .EndBounds = Place(-400, 330)});
  overlay->SlamActiveStreamAnimation({CoinStream});
  Frames(120);
  EXPECT_EQ(diary, "reached exhausted complete ") << "though it had not begun to flow";
}

TEST_F(AnimationOverlayTest, CoinsAreCountedOnASlowPhoneToo) {
  const Bundle streams = LoadContent("casino_shared_animation");
  for (const float frame : {0.1f, 0.15f, 0.2f, 0.25f}) {
    overlay->CreateAndPlayStreamAnimation(
        CoinStream, {.EmissionDuration = 0.1f, .StartBounds = Place(100, -200), .EndBounds = Place(-400, 330)});
    Frames(40, frame);
    EXPECT_EQ(std::exchange(diary, ""), "reached exhausted complete ") << frame;
  }
}

TEST_F(AnimationOverlayTest, GoesNowhereWithoutBeginningAndEnd) {
  overlay->CreateAndPlayStreamAnimation(CoinStream,
                                        {.StartPointId = UIAnimationPoint::FooterBingo, .EndBounds = Rect()});
  EXPECT_EQ(TakeLog(), "Attempting to start stream animation without providing valid coordinates.\n");
  EXPECT_FALSE(overlay->IsAnimationPlaying({CoinStream}));
}

TEST_F(BallStreamTest, BallsThatAreWonTogetherFlyInTurn) {
  std::vector<double> arrivals;
  overlay->StreamAnimationEndPointReachedEvent.Add(
      {overlay.get(), [&](auto, auto) { arrivals.push_back(Clock::Now()); }});
  const double won = Clock::Now();
  Win(3);
  Win(2);
  EXPECT_EQ(overlay->GetRemainingPrefabStreamParticles(BingoBallAwardedStream), 5);
  Frames(120);
  ASSERT_EQ(arrivals.size(), 5u);
  EXPECT_NEAR(arrivals[0] - won, 0.3 + 0.2 + 0.5 * 0.95, 0.05);
  for (size_t ball = 1; ball < 5; ++ball) EXPECT_NEAR(arrivals[ball] - arrivals[ball - 1], 0.1, 0.02) << ball;
  EXPECT_EQ(diary, "reached reached reached exhausted complete reached reached exhausted complete ");
}

TEST_F(BallStreamTest, AreGoneOnceTheyAreThereButForTheirTrail) {
  Win(1, BingoPowerUpBallAwardedStream);
  Frames(50);
  const auto& stream = *TestScreen::Find<PrefabParticleStreamAnimation>();
  EXPECT_EQ(Seen(stream), "trail ball ");
  const float radius = stream.Owner().Children()[0]->Get<ParticleSystem>()->radius;
  EXPECT_LT(radius, 40);
  EXPECT_GT(radius, 15) << "a quarter of the place where it ends";
  WaitForNews();
  EXPECT_EQ(Seen(stream), "trail ");
  EXPECT_EQ(diary, "reached ");
  Frames(40);
  EXPECT_EQ(Seen(stream), "");
  EXPECT_EQ(diary, "reached exhausted ");
}

TEST_F(BallStreamTest, BurstOnceForAPlayerInAHurry) {
  Win(6, BingoPowerUpBallAwardedStream);
  Frames(30);
  const auto& stream = *TestScreen::Find<PrefabParticleStreamAnimation>();
  EXPECT_EQ(Seen(stream), "ball ball ball ball ball ball ");
  overlay->SlamAllActiveStreamAnimations();
  Frames(2);
  EXPECT_EQ(Seen(stream), "");
  EXPECT_EQ(stream.Owner().Child("Sparks")->Get<ParticleSystem>()->Particles().size(), 200u);
}

TEST_F(BallStreamTest, AreThereAtOnceForAPlayerInAHurry) {
  Win(3);
  Frames(5);
  overlay->SlamAllActiveStreamAnimations();
  EXPECT_TRUE(overlay->IsAnimationPlaying({BingoBallAwardedStream})) << "they only have their size";
  Frames(1);
  const auto& stream = *TestScreen::Find<PrefabParticleStreamAnimation>();
  EXPECT_NEAR(stream.Owner().Children()[0]->localScale.x, 750 / 1080.0f, 0.001f);
  overlay->SlamAllActiveStreamAnimations();
  EXPECT_FALSE(overlay->IsAnimationPlaying({BingoBallAwardedStream}));
  Frames(5);
  EXPECT_EQ(diary, "reached exhausted complete ");
  Win(0);
  EXPECT_FALSE(overlay->IsAnimationPlaying({BingoBallAwardedStream}));
}

}  // namespace Vorq::Casino
