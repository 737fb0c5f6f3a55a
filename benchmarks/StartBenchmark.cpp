#include <benchmark/benchmark.h>

#include "engine/drawing/Picture.h"
#include "practice/app/PracticeApp.h"
#include "practice/session/PracticePlayer.h"

namespace {

using Watch = std::chrono::steady_clock;

double MillisecondsSince(Watch::time_point begin) {
  return std::chrono::duration<double, std::milli>(Watch::now() - begin).count();
}

// What the player waits for first: the loading screen, and then its bar, which stands still as long as a frame takes.
void ShowLoadingScreen(benchmark::State& state) {
  for (auto _ : state) {
    const auto start = Watch::now();
    World world;
    Practice::PracticeApp app;
    app.Start();
    world.Step(1 / 60.0f);
    Picture::OfScreen();
    state.counters["first picture [ms]"] = MillisecondsSince(start);

    Practice::PracticePlayer player(world);
    double longest = 0;
    do {
      const auto frame = Watch::now();
      player.Frame();
      longest = std::max(longest, MillisecondsSince(frame));
    } while (player.Find("LoadingScreen"));
    state.counters["longest frame [ms]"] = longest;
  }
}
BENCHMARK(ShowLoadingScreen)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
