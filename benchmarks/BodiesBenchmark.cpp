#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/bodies/Body.h"

namespace {

// One fixed step of coins that fall into a box, from the first moment until they lie there.
void StepHundredFallingCoins(benchmark::State& state) {
  World world;
  const auto add = [&](glm::vec3 position, glm::vec3 size, float mass) {
    SceneObject& object = world.Root().AddChild("Body");
    object.localPosition = position;
    auto& body = object.Add<Body>();
    body.size = size;
    body.mass = mass;
  };
  add({0, -50, 0}, {800, 100, 800}, 0);
  for (const float side : {-250.0f, 250.0f}) {
    add({side, 300, 0}, {100, 600, 600}, 0);
    add({0, 300, side}, {600, 600, 100}, 0);
  }
  for (int i = 0; i < 100; ++i) add({i % 5 * 70 - 140, 50 + i / 25 * 40, i / 5 % 5 * 70 - 140}, {60, 8, 60}, 1);
  for (auto _ : state) world.Step(0.02f);
}
BENCHMARK(StepHundredFallingCoins)->Iterations(150)->Unit(benchmark::kMicrosecond);

}  // namespace
