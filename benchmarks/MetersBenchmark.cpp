#include <benchmark/benchmark.h>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/View.h"
#include "foundation/meters/OdoRollupMeter.h"
#include "foundation/meters/UvOdoRollupMeter.h"
#include "tests/TestBundles.h"
#include "tests/TestContent.h"

using namespace Integration::ProgressiveInterface;

namespace {

// Twenty jackpots at once, a few of them so large that wheels whirl.
class RollingJackpots {
 public:
  RollingJackpots(const std::string& bundleName, const std::string& name) : bundle(LoadContent(bundleName)) {
    Integration::IAssetBundleManager::Use<TestBundles>();
    const auto files = Platform::BundleArchive::Load("practice/content/progressives");
    dynamic_cast<TestBundles&>(*Integration::IAssetBundleManager::Instance()).bundles["progressives"] =
        Make<Bundle>("progressives", files->Contents(), files);
    world.Root().AddChild("Camera").Add<Camera>();
    SceneObject& canvas = world.Root().AddChild("Canvas");
    canvas.Add<Canvas>();
    for (int i = 0; i < 20; ++i) {
      SceneObject& jackpot = bundle.Template(name)->Copy(canvas);
      jackpot.Rect()->SetAnchoredPosition({i % 4 * 280 - 420, i / 4 * 90 - 180});
      meters.push_back(jackpot.GetBelow<RollingMeter>());
      meters.back()->SetMeter(12'345'678);
    }
    Step();
  }

  void Step() {
    seconds += 1 / 60.0;
    for (size_t i = 0; i < meters.size(); ++i) {
      const float growth = static_cast<float>(i + 1);
      meters[i]->ChangeMeter(12'345'678 + static_cast<std::int64_t>(growth * seconds), growth, -1);
    }
    world.Step(1 / 60.0f);
    View::DrawAll(list);
  }

 private:
  World world;
  const Bundle sprites = LoadContent("casino_shared_sprites"), bundle;
  std::vector<Ref<RollingMeter>> meters;
  DrawList list;
  double seconds = 0;
};

void Roll(benchmark::State& state, const char* bundle, const char* name) {
  RollingJackpots jackpots(bundle, name);
  for (auto _ : state) jackpots.Step();
}
BENCHMARK_CAPTURE(Roll, TwentyOdometersOfTexts, "games_shared", "Jackpot")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Roll, TwentyOdometersOfPictures, "casino_carousel", "TileJackpot")->Unit(benchmark::kMicrosecond);

}  // namespace
