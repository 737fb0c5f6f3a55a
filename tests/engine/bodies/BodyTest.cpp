#include "WorldTest.h"
#include "engine/bodies/Body.h"
#include "engine/drawing/MeshRenderer.h"

namespace {

class BodyTest : public WorldTest {
 protected:
  // What stands still or goes where its object is moved.
  Body& AddSolid(SceneObject& below, glm::vec3 position, glm::vec3 size) {
    SceneObject& object = below.AddChild("Solid");
    object.localPosition = position;
    auto& body = object.Add<Body>();
    body.size = size;
    body.mass = 0;
    return body;
  }
  // 60 wide and 8 thick.
  Body& AddCoin(glm::vec3 position) {
    SceneObject& coin = stage.AddChild("Coin");
    coin.localPosition = position;
    coin.SetLocalAngles({20, 0, 30});
    auto& mesh = coin.Add<MeshRenderer>();
    for (int i = 0; i < 24; ++i) {
      const float angle = glm::radians(static_cast<float>(i) * 15);
      mesh.vertices.emplace_back(30 * std::cos(angle), i % 2 ? 4 : -4, 30 * std::sin(angle));
    }
    auto& body = coin.Add<Body>();
    body.shape = Body::Shape::Hull;
    return body;
  }
  // Where a heap of coins comes to rest when frames take that long.
  std::vector<glm::vec3> PlacesOfHeap(int framesPerSecond) {
    AddSolid(stage, {0, -50, 0}, {2000, 100, 2000});
    std::vector<Body*> coins;
    for (int i = 0; i < 10; ++i) coins.push_back(&AddCoin({i % 3 * 15, 100 + i * 20, 0}));
    Frames(15 * framesPerSecond, 1 / static_cast<float>(framesPerSecond));
    std::vector<glm::vec3> places;
    for (Body* coin : coins) {
      EXPECT_EQ(coin->velocity, glm::vec3(0));
      places.push_back(coin->Owner().localPosition);
    }
    for (const auto& child : stage.Children()) child->Destroy();
    Frames(1);
    return places;
  }
};

}  // namespace

TEST_F(BodyTest, PointerTicksOnThePegsOfAWheel) {
  stage.Load(R"({"children": [{"name": "Pointer", "position": [0, 340], "components": [
    {"Engine.Body": {"size": [20, 80, 20], "drag": 3, "spinDrag": 3, "hinge": {"axis": [0, 0, 1], "point": [0, 40, 0]}}}]}]})");
  SceneObject& object = *stage.Child("Pointer");
  auto& pointer = *object.Get<Body>();
  int ticks = 0;
  pointer.Touched.Add({&pointer, [&](Body&) { ++ticks; }});
  SceneObject& wheel = stage.AddChild("Wheel");
  for (const glm::vec3 place : {glm::vec3(300, 0, 0), glm::vec3(0, -300, 0)}) AddSolid(wheel, place, glm::vec3(16));

  float farthest = 0;
  for (float angle = 0; angle < 225; ++angle) {
    wheel.SetLocalAngles({0, 0, angle});
    Frames(1, 0.02f);
    farthest = std::min(farthest, object.LocalAngles().z);
  }
  EXPECT_GE(ticks, 2);
  EXPECT_LT(farthest, -20);
  Frames(300, 0.02f);
  EXPECT_NEAR(object.LocalAngles().z, 0, 0.5f);
  EXPECT_NEAR(glm::distance(object.ToWorld({0, 40, 0}), glm::vec3(0, 380, 0)), 0, 1);

  pointer.hinge.isLimited = true;
  pointer.hinge.limits = {0, 45};
  for (const float side : {-1.0f, 1.0f}) {
    pointer.gravity = {side * 981, 0, 0};
    Frames(300, 0.02f);
    EXPECT_NEAR(object.LocalAngles().z, side < 0 ? 0 : 45, 2);
  }
}

TEST_F(BodyTest, HangsInItsSceneWhereverThatGoes) {
  stage.Load(R"({"children": [{"name": "Machine", "children": [{"name": "Pointer", "position": [0, 340], "components": [
    {"Engine.Body": {"size": [20, 80, 20], "drag": 3, "spinDrag": 3, "hinge": {"axis": [0, 0, 1], "point": [0, 40, 0]}}}]}]}]})");
  SceneObject& machine = *stage.Child("Machine");
  const SceneObject& pointer = *machine.Child("Pointer");
  Frames(10);
  machine.localPosition = {-300, 20, 0};
  machine.localScale = glm::vec3(0.5f);
  Frames(200);
  EXPECT_NEAR(pointer.localPosition.x, 0, 1);
  EXPECT_NEAR(pointer.localPosition.y, 340, 1);
}

TEST_F(BodyTest, CoinFallsAndRests) {
  Body& floor = AddSolid(stage, {0, -50, 0}, {2000, 100, 2000});
  Body& coin = AddCoin({0, 300, 0});
  const glm::vec3& place = coin.Owner().localPosition;
  coin.isHeld = true;
  Frames(60);
  EXPECT_EQ(place.y, 300);
  coin.isHeld = false;
  Frames(300);
  EXPECT_NEAR(place.y, 4, 1);
  EXPECT_EQ(coin.velocity, glm::vec3(0));

  coin.Push({0, 20'000, 0});
  Frames(10);
  EXPECT_GT(place.y, 20);
  Frames(300);
  EXPECT_NEAR(place.y, 4, 1);

  floor.isSolid = false;
  Frames(60);
  EXPECT_LT(place.y, -100);
  stage.SetActive(false);
  const float restsAt = place.y;
  Frames(60);
  EXPECT_EQ(place.y, restsAt);
}

TEST_F(BodyTest, MayEndWithTheTouchThatItReports) {
  Body& floor = AddSolid(stage, {0, -50, 0}, {2000, 100, 2000});
  const Ref<Body> first = &AddCoin({-200, 50, 0}), second = &AddCoin({200, 50, 0});
  first->Touched.Add({first.Get(), [&](Body&) { first->Owner().Destroy(); }});
  second->Touched.Add({second.Get(), [&](Body&) { stage.SetActive(false); }});
  Frames(60, 0.1f);
  EXPECT_FALSE(first);
  EXPECT_FALSE(second->Running() || floor.Running());
}

TEST_F(BodyTest, GlidesWhereTheScreenIsFasterThanTheSteps) {
  Body& coin = AddCoin({0, 0, 0});
  coin.gravity = glm::vec3(0);
  coin.velocity = {1200, 0, 0};
  Frames(6, 1 / 120.0f);
  for (int i = 0; i < 12; ++i) {
    const float before = coin.Owner().localPosition.x;
    Frames(1, 1 / 120.0f);
    EXPECT_NEAR(coin.Owner().localPosition.x - before, 10, 0.1f);
  }
}

TEST_F(BodyTest, TakesTheSameCourseOnASlowDevice) {
  const auto places = PlacesOfHeap(60);
  EXPECT_EQ(PlacesOfHeap(60), places);
  EXPECT_EQ(PlacesOfHeap(12), places);
}
