#include <benchmark/benchmark.h>

#include "engine/Engine.h"

namespace {

const Bundle clips("benchmark_clips", {{"Pulse.clip.json", R"({ "length": 1, "loops": true, "tracks": { ".": {
    "position": [ [0, [0, 0]], [0.5, [10, 20], "OutBack"], [1, [0, 0]] ], "scale": [ [0, 1], [0.5, 1.2], [1, 1] ],
    "angle": [ [0, 0], [1, 360] ], "color": [ [0, "#FFF"], [0.5, "#F80"], [1, "#FFF"] ], "sortingOrder": [ [0, 1], [0.5, 2] ] } } })"}});

// Half a millisecond is what they may take of a frame.
void AdvanceFiveHundredClips(benchmark::State& state) {
  World world;
  for (int i = 0; i < 500; ++i) {
    SceneObject& object = world.Root().AddChild("Button");
    object.Add<SpriteRenderer>();
    auto& player = object.Add<ClipPlayer>();
    player.Add(clips.Get<Clip>("Pulse"));
    player.Play("Pulse");
  }
  for (auto _ : state) world.Step(0.0001f);
}
BENCHMARK(AdvanceFiveHundredClips)->Unit(benchmark::kMicrosecond);

}  // namespace
