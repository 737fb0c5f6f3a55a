#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/Engine.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/View.h"
#include "engine/screen/ScreenChanges.h"
#include "games/core/reels/ReelContainer.h"
#include "integration/games/IGameLayer.h"
#include "platform/Workers.h"
#include "practice/app/PracticeApp.h"
#include "practice/session/Lobby.h"
#include "tests/TestContent.h"

using namespace Games::Shared;

namespace {

// The reels of the first game, without the game around them.
class SpinningReels {
 public:
  SpinningReels() {
    SceneObject& stage = world.Root().AddChild("Stage", false);
    auto& list = stage.Add<SymbolList>();
    for (const char* name : {"M1", "M2", "M3", "F1", "F2", "F3", "F4", "WD", "SC", "FG", "BN", "JP"}) {
      auto& symbol = *shared.Template("Symbol")->Copy(stage).Get<Symbol>();
      symbol.symbolName = name;
      symbol.Get<SpriteRenderer>()->sprite = game.Get<Sprite>(name);
      list.allSymbolReferences.push_back(&symbol);
    }
    auto& pool = stage.Add<SymbolPool>();
    pool.symbolList = &list;
    ReelContainer& reels = *(container = &stage.Add<ReelContainer>());
    reels.symbolPool = &pool;
    for (int i = 0; i < 5; ++i) {
      reels.reels.push_back(shared.Template("Reel")->Copy(stage).Get<Reel>());
      reels.reels.back()->reelIndex = i;
    }
    stage.SetActive(true);
    world.Step(1 / 60.0f);
    const std::vector<std::string> strip{"M1", "F4", "F2", "SC", "F3", "M2", "F1", "FG", "F4",
                                         "M3", "F2", "BN", "F1", "F3", "M2", "JP", "F4", "F1"};
    reels.Initialize(3, SymbolNames(5, strip), {}, {0, 3, 6, 9, 12});
    reels.PrepareSpin();
    reels.Spin();
    for (int i = 0; i < 60; ++i) world.Step(1 / 60.0f);  // past the wind-up
  }

  World world;
  Ref<ReelContainer> container;

 private:
  const Bundle shared = LoadContent("games_shared"), game = LoadContent("game_ivrkss_5r");
};

void StepAllReelsSpinning(benchmark::State& state) {
  SpinningReels reels;
  for (auto _ : state) reels.world.Step(1 / 60.0f);
  const SymbolNames window = reels.container->SymbolWindow();
  for (int i = 0; i < 10; ++i) reels.world.Step(1 / 60.0f);
  if (reels.container->SymbolWindow() == window) state.SkipWithError("the reels do not spin");
}
BENCHMARK(StepAllReelsSpinning)->Unit(benchmark::kMicrosecond);

// What one core needs for a frame where there is no graphics card.
double MillisecondsToPaint(World& world) {
  constexpr int frames = 60;
  Picture picture({1334, 750});
  ScreenChanges changes;
  DrawList list;
  double seconds = 0;
  Platform::Workers::isInstant = true;
  for (int i = 0; i <= frames; ++i) {
    world.Step(1 / 60.0f);
    View::DrawAll(list);
    const auto start = std::clock();
    for (const Rect& area : changes.Find(list, picture.Size())) {
      picture.Clear(area);
      picture.Paint(list, area);
    }
    if (i > 0) seconds += static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;  // the first paints all
  }
  Platform::Workers::isInstant = false;
  return 1000 * seconds / frames;
}

// The same with all that stands around the reels: the game, the dash and the casino. At most 240.
void StepGameWithAllReelsSpinning(benchmark::State& state) {
  World world;
  Practice::PracticeApp app;
  app.Start();
  Practice::PracticePlayer player(world);
  const bool isOpen = player.WaitFor("TopHud(Clone)") &&
                      player.WaitUntil([&] { return !player.Find("LoadingScreen"); }) &&
                      Practice::TapTheGame(player, "IvrKss_5R") &&
                      player.WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); });
  if (!isOpen) return state.SkipWithError("The game did not open");
  player.Watch(2);
  app.Server()->SetSilent(true);
  player.Tap("Spin");
  player.Watch(1);
  state.counters["painting [ms]"] = MillisecondsToPaint(world);
  for (auto _ : state) world.Step(1 / 60.0f);
  const auto reels = player.Find("Reels")->Get<ReelContainer>();
  if (!Is(reels->State(), ReelState::Spinning)) state.SkipWithError("the reels do not spin");
}
BENCHMARK(StepGameWithAllReelsSpinning)->Iterations(240)->Unit(benchmark::kMicrosecond);

}  // namespace
