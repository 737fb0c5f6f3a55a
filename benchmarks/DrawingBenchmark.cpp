#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "engine/Engine.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/View.h"

namespace {

// 2,000 sprites from 20 pictures, on reels, each a little turned.
class Stage {
 public:
  Stage() {
    world.Root().AddChild("Camera").Add<Camera>();
    for (int i = 0; i < 20; ++i) {
      sprites.push_back(std::make_unique<Sprite>(
          fmt::format(R"(<svg width="60" height="60"><circle cx="30" cy="30" r="{}" fill="#fc0"/></svg>)", 10 + i)));
    }
    for (int reel = 0; reel < 50; ++reel) {
      SceneObject& column = world.Root().AddChild("Reel");
      column.localPosition.x = static_cast<float>(reel * 26 - 650);
      for (int row = 0; row < 40; ++row) {
        SceneObject& symbol = column.AddChild("Symbol");
        symbol.localPosition = {0, row * 18 - 360, row % 3};
        symbol.SetLocalAngles({0, 0, row});
        symbol.Add<SpriteRenderer>().sprite = sprites[(reel * 7 + row) % 20].get();
      }
    }
  }

  World world;
  std::vector<std::unique_ptr<Sprite>> sprites;
};

// All but filling the pixels.
void StepAndDrawTwoThousandSprites(benchmark::State& state) {
  Stage stage;
  DrawList list;
  for (auto _ : state) {
    stage.world.Step(1 / 60.0f);
    View::DrawAll(list);
  }
  state.counters["batches"] = static_cast<double>(list.batches.size());
}
BENCHMARK(StepAndDrawTwoThousandSprites)->Unit(benchmark::kMicrosecond);

// The same on a picture in memory, where no graphics card does it: a backdrop and all sprites.
void PaintPicture(benchmark::State& state) {
  Stage stage;
  Sprite backdrop(R"(<svg width="1334" height="750"><rect width="1334" height="750" fill="#238"/></svg>)");
  auto& behind = stage.world.Root().AddChild("Backdrop").Add<SpriteRenderer>();
  behind.sprite = &backdrop;
  behind.sortingOrder = -1;
  DrawList list;
  View::DrawAll(list);
  Picture picture({1334, 750});
  for (auto _ : state) picture.Paint(list);
}
BENCHMARK(PaintPicture)->Unit(benchmark::kMillisecond);

}  // namespace
