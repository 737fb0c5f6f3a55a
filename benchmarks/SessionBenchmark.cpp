#include <benchmark/benchmark.h>
#include <malloc.h>

#include "app/CasinoApp.h"
#include "casino/model/ICasinoModel.h"
#include "integration/games/IGameLayer.h"
#include "practice/session/PracticePlayer.h"

using Integration::IGameLayer;
using Vorq::Casino::ICasinoModel;

namespace {

using Clock = std::chrono::steady_clock;

double SecondsSince(Clock::time_point begin) { return std::chrono::duration<double>(Clock::now() - begin).count(); }

// A session without a window: from the start into the game, and as many spins as there are iterations. The frames come
// as fast as they can, so that the time is that of the app alone.
void PlaySession(benchmark::State& state) {
  const auto start = Clock::now();
  World world;
  App::CasinoApp app{{}};
  app.Start();
  Practice::PracticePlayer player(world);
  const char* const tile = "Carousel_Game_IvrKss_5R(Clone)";
  const bool isOpen = player.WaitFor("TopHud(Clone)") && player.WaitFor(tile) &&
                      player.WaitUntil([&] { return !player.Find("LoadingScreen"); });
  state.counters["start [s]"] = SecondsSince(start);
  const auto load = Clock::now();
  if (!isOpen || !player.Tap(tile) || !player.WaitUntil([] { return IGameLayer::Instance()->Loaded(); })) {
    return state.SkipWithError("The game did not open");
  }
  state.counters["game load [s]"] = SecondsSince(load);
  player.Watch(2);

  double longest = 0, all = 0;
  int frames = 0;
  for (auto _ : state) {
    player.Tap("Spin");
    while (ICasinoModel::Instance()->ApplicationStateModel()->SpinActive()) {
      const auto frame = Clock::now();
      world.Step(1 / 60.0f);
      const double seconds = SecondsSince(frame);
      longest = std::max(longest, seconds);
      all += seconds;
      if (++frames % 8 == 0) std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    const auto coins = ICasinoModel::Instance()->PlayerModel()->CoinBalance();
    if (coins != app.Server()->Coins()) return state.SkipWithError("The player sees another balance than the server");
  }
  state.counters["frame [ms]"] = 1000 * all / frames;
  state.counters["longest frame [ms]"] = 1000 * longest;
  state.counters["heap [MB]"] = static_cast<double>(mallinfo2().uordblks) / (1 << 20);
}
BENCHMARK(PlaySession)->Iterations(1000)->Unit(benchmark::kMillisecond);

}  // namespace
