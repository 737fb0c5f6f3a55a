#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "base/NetworkUtils.h"
#include "casino/lobby/HorizontalCarouselItemsList.h"
#include "casino/model/ICasinoModel.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/View.h"
#include "engine/input/Input.h"
#include "engine/ui/ColorRect.h"
#include "tests/TestContent.h"
#include "tests/casino/lobby/ContentBundles.h"

using namespace Vorq::Casino;

namespace {

class NewCasino : public Object, public virtual ICasinoModel {};

// A room with many games, and a finger on it.
class DraggedRoom {
 public:
  explicit DraggedRoom(int games) {
    Integration::ICasinoAssetBundleManager::Use<ContentBundles>();
    ICasinoModel::Use<NewCasino>();
    world.Root().AddChild("Camera").Add<Camera>();
    SceneObject& screen = world.Root().AddChild("Screen");
    screen.Add<Canvas>();
    SceneObject& strip = screen.AddChild("Strip");
    strip.EnsureRect().SetSize({1334, 500});
    strip.Add<ColorRect>().color.a = 0;
    auto& list = strip.Add<HorizontalCarouselItemsList>();
    CarouselItems items;
    for (int i = 0; i < games; ++i) {
      items.push_back(MakeCounted<CarouselSlotItemData>(Integration::NetworkUtils::TransformResponseData(fmt::format(
          R"({{"type": "Slot", "id": "IvrKss_5R", "assetId": "casino_games_ivrkss_5r/Carousel_Game_IvrKss_5R",
               "data": {{"state": "{}", "unlockLevel": {}}}}})",
          i % 2 ? "Playable" : "Locked", i))));
    }
    list.SetDataModel(items);
    list.UpdateBounds({{-667, -250}, {667, 250}}, {{-640, -250}, {640, 250}});
    Input::Press(0, finger);
    Step();
    Drag();
  }

  void Drag() {
    finger.x = 700 + 300 * std::cos(0.05f * static_cast<float>(++frame));  // to and fro
    Input::Move(0, finger);
    Step();
  }

  DrawList list;

 private:
  void Step() {
    world.Step(1 / 60.0f);
    View::DrawAll(list);
  }

  const Bundle application = LoadContent("application"), sprites = LoadContent("casino_shared_sprites"),
               audio = LoadContent("casino_shared_audio"), carousel = LoadContent("casino_carousel"),
               game = LoadContent("casino_games_ivrkss_5r");
  World world;
  glm::vec2 finger{1000, 375};
  int frame = 0;
};

// A frame in which the finger moves, all but filling the pixels. What is drawn must not grow with the room.
void DragRoom(benchmark::State& state) {
  DraggedRoom room(static_cast<int>(state.range(0)));
  for (auto _ : state) room.Drag();
  state.counters["vertices"] = static_cast<double>(room.list.vertices.size());
}
BENCHMARK(DragRoom)->Arg(10)->Arg(300)->Iterations(2000)->Unit(benchmark::kMicrosecond);

}  // namespace
