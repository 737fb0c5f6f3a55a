#include <benchmark/benchmark.h>

#include "casino/model/ICasinoModel.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/View.h"
#include "engine/screen/ScreenChanges.h"
#include "integration/games/IGameLayer.h"
#include "platform/Workers.h"
#include "platform/device/Device.h"
#include "practice/app/PracticeApp.h"
#include "practice/server/Machine.h"
#include "practice/session/BadLine.h"
#include "practice/session/Bonuses.h"
#include "practice/session/Lobby.h"

namespace {

using Integration::IGameLayer;
using Vorq::Casino::ICasinoModel;
using Watch = std::chrono::steady_clock;

double SecondsSince(Watch::time_point begin) { return std::chrono::duration<double>(Watch::now() - begin).count(); }
double Resident() { return static_cast<double>(Platform::Device::MemoryOfApp().used) / (1 << 20); }

// The app without a window. Its frames come as fast as they can, so that the time is that of the app alone.
class Session : public Object {
 public:
  Session() { world.ReadyToDraw.Add(this, &Session::Draw); }

  World world;
  Practice::PracticeApp app{{}, 1};
  Practice::PracticePlayer player{world};

  bool EnterTheLobby() {
    app.Start();
    return player.WaitFor("TopHud(Clone)") && player.WaitUntil([&] { return !player.Find("LoadingScreen"); });
  }
  bool OpenTheGame(const std::string& game = "IvrKss_5R") {
    player.Watch(2);
    return Practice::TapTheGame(player, game) && player.WaitUntil([] { return IGameLayer::Instance()->Loaded(); });
  }
  // Puts aside what has opened, and plays on until he may spin or leave.
  bool IsFree() {
    const auto casino = Integration::ICasinoManager::Instance();
    while (player.Tap("NotNow") || (casino->PopupActive() && Practice::PutsAside(player))) player.Watch(1);
    return Practice::ComeHome(player);
  }
  // Whatever the lobby has to say before.
  void OpenAnyGame(const std::string& game) {
    for (int tries = 0; tries < 20 && !IGameLayer::Instance()->Loaded(); ++tries) IsFree() && OpenTheGame(game);
    player.Watch(3);
  }
  void GoHome() {
    for (int tries = 0; tries < 5 && IGameLayer::Instance()->Loaded(); ++tries) {
      if (IsFree()) player.Tap("Home");
      player.Watch(3);
    }
  }
  void Draw() {
    const auto begin = Watch::now();
    View::DrawAll(list);
    longestDrawing = std::max(longestDrawing, SecondsSince(begin));
  }

  DrawList list;
  double longestDrawing = 0;  // seconds
};

// From the start into the game, and as many spins as there are iterations.
void PlaySession(benchmark::State& state) {
  const auto start = Watch::now();
  Session session;
  if (!session.EnterTheLobby()) return state.SkipWithError("The lobby did not open");
  state.counters["start [s]"] = SecondsSince(start);
  state.counters["lobby after [s of the app]"] = Clock::RealNow();
  const auto load = Watch::now();
  if (!session.OpenTheGame()) return state.SkipWithError("The game did not open");
  state.counters["game load [s]"] = SecondsSince(load);
  session.player.Watch(2);

  double longest = 0, all = 0, painting = 0;
  int frames = 0, pictures = 0;
  Picture picture({1334, 750});
  for (auto _ : state) {
    session.player.Tap("Spin");
    while (ICasinoModel::Instance()->ApplicationStateModel()->SpinActive()) {
      const auto frame = Watch::now();
      session.world.Step(1 / 60.0f);
      const double seconds = SecondsSince(frame);
      longest = std::max(longest, seconds);
      all += seconds;
      if (++frames % 8 == 0) std::this_thread::sleep_for(std::chrono::microseconds(100));
      if (frames % 100 != 0) continue;
      Platform::Workers::isInstant = true;  // one core does it all
      const auto paint = std::clock();
      picture.Paint(session.list);
      painting += static_cast<double>(std::clock() - paint) / CLOCKS_PER_SEC;
      ++pictures;
      Platform::Workers::isInstant = false;
    }
    const auto coins = ICasinoModel::Instance()->PlayerModel()->CoinBalance();
    if (coins != session.app.Server()->Coins()) {
      return state.SkipWithError("The player sees another balance than the server");
    }
  }
  state.counters["frame [ms]"] = 1000 * all / frames;
  state.counters["longest frame [ms]"] = 1000 * longest;
  state.counters["painting [ms]"] = 1000 * painting / pictures;
  state.counters["resident [MB]"] = Resident();
}
BENCHMARK(PlaySession)->Iterations(300)->Unit(benchmark::kMillisecond);

// A minute in which nobody plays, on a device without a graphics card: only what has changed is painted.
void WaitForThePlayer(benchmark::State& state, const char* game) {
  static constexpr int frames = 60 * 60;
  Session session;
  if (!session.EnterTheLobby() || !session.OpenTheGame(game)) return state.SkipWithError("The game did not open");
  session.player.Watch(5);
  Platform::Workers::isInstant = true;  // one core does it all
  Picture picture({1334, 750});
  ScreenChanges changes;
  int painted = 0;
  double looking = 0, painting = 0;
  const auto now = [] { return static_cast<double>(std::clock()) / CLOCKS_PER_SEC; };
  const double start = now();
  for (auto _ : state) {
    for (int i = 0; i < frames; ++i) {
      session.world.Step(1 / 60.0f);
      const double stepped = now();
      const std::vector<Rect> areas = changes.Find(session.list, Screen::Size());
      const double looked = now();
      for (const Rect& area : areas) {
        picture.Clear(area);
        picture.Paint(session.list, area);
      }
      looking += looked - stepped;
      painting += now() - looked;
      painted += !areas.empty();
    }
  }
  state.counters["of a core [%]"] = 100 * (now() - start) / 60;
  state.counters["finding changes [%]"] = 100 * looking / 60;
  state.counters["painting [%]"] = 100 * painting / 60;
  state.counters["painted frames [%]"] = 100.0 * painted / frames;
}
BENCHMARK_CAPTURE(WaitForThePlayer, IvrKss_5R, "IvrKss_5R")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(WaitForThePlayer, KlVnr_5R, "KlVnr_5R")->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(WaitForThePlayer, TrpOstrano7, "TrpOstrano7")->Iterations(1)->Unit(benchmark::kMillisecond);

std::vector<std::string> AllGames() {
  std::vector<std::string> games;
  for (const auto& table : std::filesystem::directory_iterator("practice/server/data/machines")) {
    if (table.path().extension() == ".json") games.push_back(table.path().stem());
  }
  return games;
}

// Ten thousand spins on a line that breaks now and then: no coin is lost, and no memory.
void PlayForHours(benchmark::State& state) {
  Session session;
  if (!session.EnterTheLobby() || !session.OpenTheGame()) return state.SkipWithError("The game did not open");
  session.player.Watch(2);
  Practice::PracticePlayer hasty(session.world, 0.05f);
  Engine::Random random(1);
  double before = 0;
  int spins = 0;
  for (auto _ : state) {
    const std::string fault = Practice::SpinOnABadLine(hasty, *session.app.Server(), random);
    if (!fault.empty()) return state.SkipWithError(fault.c_str());
    if (++spins == 1000) before = Resident();
  }
  state.counters["resident [MB]"] = Resident();
  state.counters["more since the first thousand [MB]"] = Resident() - before;
}
BENCHMARK(PlayForHours)->Iterations(10'000)->Unit(benchmark::kMillisecond);

// Somebody who tries out everything, and then everything again: each time a hundred spins in each game, with all that
// they lead to. The label names the game whose frames cost most.
void PlayEveryGame(benchmark::State& state) {
  Session session;
  if (!session.EnterTheLobby()) return state.SkipWithError("The lobby did not open");
  session.app.Server()->Give("GameUnlock", 1);  // some open late
  const auto casino = Integration::ICasinoManager::Instance();
  const auto model = ICasinoModel::Instance()->ApplicationStateModel();
  double dearest = 0, before = 0;
  for (auto _ : state) {
    before = Resident();
    for (const std::string& game : AllGames()) {
      session.OpenAnyGame(game);
      double seconds = 0;
      int frames = 0;
      for (int spin = 0; spin < 100; ++spin) {
        if (!session.IsFree() || !session.player.Tap("Spin")) {
          return state.SkipWithError(("No more spins in " + game).c_str());
        }
        const int end = frames + 10 * 60;  // then there may be something to pick
        for (; frames < end && model->SpinActive() && !casino->PopupActive(); ++frames) {
          const auto frame = Watch::now();
          session.world.Step(1 / 60.0f);
          seconds += SecondsSince(frame);
          if (frames % 8 == 0) std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
      }
      if (seconds / frames > dearest) {
        dearest = seconds / frames;
        state.SetLabel(game);
      }
      session.GoHome();
    }
  }
  state.counters["hours"] = Clock::RealNow() / 3600;
  state.counters["frame of the dearest [ms]"] = 1000 * dearest;
  state.counters["resident [MB]"] = Resident();
  state.counters["more since the first time [MB]"] = Resident() - before;
}
BENCHMARK(PlayEveryGame)->Iterations(2)->Unit(benchmark::kSecond);

// Somebody with a large screen who tries out every game, with a bonus of each. What its pictures take must not grow
// with their number, and the lobby has to be there at once when he comes back.
void LookIntoEveryGame(benchmark::State& state) {
  Screen::Set({2560, 1440});
  Session session;
  if (!session.EnterTheLobby()) return state.SkipWithError("The lobby did not open");
  session.app.Server()->Give("GameUnlock", 1);  // some open late
  const auto pictures = [] { return static_cast<double>(Texture::AllBytes()) / (1 << 20); };
  state.counters["pictures of the first lobby [MB]"] = pictures();
  double inGame = 0, inLobby = 0, wayHome = 0;
  for (auto _ : state) {
    for (const std::string& game : AllGames()) {
      session.OpenAnyGame(game);
      const Practice::Machine machine("practice/server/data/machines/" + game + ".json");
      const auto leadsOn = [](const Practice::Json& outcome) { return outcome["feature"] && !outcome["isDue"]; };
      const auto& outcomes = machine["outcomes"].Items();
      const auto bonus = std::ranges::find_if(outcomes, leadsOn);
      if (bonus != outcomes.end()) session.app.Server()->DealNext({(*bonus)["name"].Text()});
      if (!session.IsFree() || !session.player.Tap("Spin")) return state.SkipWithError(("No spin in " + game).c_str());
      session.IsFree();
      inGame = std::max(inGame, pictures());
      session.longestDrawing = 0;
      session.GoHome();
      wayHome = std::max(wayHome, session.longestDrawing);
      inLobby = std::max(inLobby, pictures());
    }
  }
  state.counters["most in a game [MB]"] = inGame;
  state.counters["most in the lobby [MB]"] = inLobby;
  state.counters["longest drawing on the way home [ms]"] = 1000 * wayHome;
  state.counters["resident [MB]"] = Resident();
}
BENCHMARK(LookIntoEveryGame)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
