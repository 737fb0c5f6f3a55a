#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/View.h"

namespace {

// 100 amounts in gold letters with an edge and a shadow, each counting up when the argument is 1.
void DrawHundredAmounts(benchmark::State& state) {
  World world;
  const Bundle fonts("fonts", {{"Win.font.json", R"({ "file": "LeagueSpartan-Bold.otf", "topColor": "#FFF6B0",
                                 "outline": 0.06, "shadowColor": "#00000080" })"}});
  world.Root().AddChild("Camera").Add<Camera>();
  std::vector<Label*> labels;
  for (int i = 0; i < 100; ++i) {
    SceneObject& object = world.Root().AddChild("Amount");
    object.localPosition = {i % 5 * 260 - 520, i / 5 * 36 - 340, 0};
    labels.push_back(&object.Add<Label>());
    labels.back()->text = "1,234,567,890";
    labels.back()->font = fonts.Get<Font>("Win");
    object.Rect()->SetSize({250, 36});
  }
  DrawList list;
  std::int64_t coins = 1'234'567'890;
  for (auto _ : state) {
    world.Step(1 / 60.0f);
    for (Label* label : labels) {
      if (state.range(0) == 1) label->text = FormatNumber(coins += 12345, "n0");
    }
    View::DrawAll(list);
  }
  state.counters["batches"] = static_cast<double>(list.batches.size());
}
BENCHMARK(DrawHundredAmounts)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
