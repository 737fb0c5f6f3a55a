#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "base/NetworkUtils.h"
#include "casino/events/EventQueueModel.h"
#include "casino/hub/CasinoModel.h"
#include "tests/TestCasinoBundles.h"

using namespace Vorq::Casino;

namespace {

// Something that the player is told, each time anew.
class News : public TriggerMessageEvent {
 public:
  std::string Type() const override { return "News"; }
  float Priority() const override { return priority; }
  void ParseData(const INetworkData& data) override { priority = data["priority"].GetFloatData(); }

 private:
  float priority = 0;
};
const ServerEvent<News> news("News");

// A burst of events, as after a long break: read, put in order, and the first one found. 10,000 have 50 ms.
void TakeInEvents(benchmark::State& state) {
  World world;
  Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
  ICasinoModel::Use<CasinoModel>();
  const auto casino = ICasinoModel::Instance();
  casino->ApplicationStateModel()->SetCurrentScene(ApplicationScene::Lobby);
  std::vector<std::string> burst;
  for (int i = 0; i < state.range(0); ++i) {
    burst.push_back(fmt::format(
        R"({{"command": "News", "type": "EVENT", "requestId": "{}", "data": {{"accountId": "7", "priority": {}}}}})", i,
        i % 7));
  }
  for (auto _ : state) {
    for (const std::string& text : burst) {
      casino->NetworkDataReceivedHandler(Integration::NetworkUtils::TransformResponseData(text));
    }
    benchmark::DoNotOptimize(casino->EventQueueModel()->GetNextQueuedEvent(false));
    state.PauseTiming();
    casino->EventQueueModel()->RemoveEventsOfType("News");
    world.Step(1 / 60.0f);
    state.ResumeTiming();
  }
}
BENCHMARK(TakeInEvents)->Arg(100)->Arg(10000)->Unit(benchmark::kMillisecond);

}  // namespace
