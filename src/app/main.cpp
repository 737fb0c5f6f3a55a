#include <cstdio>
#include <cstdlib>

#include "CasinoApp.h"
#include "engine/drawing/AppWindow.h"

// casino-app [--server wss://…] [--data FOLDER] [--size 1334x750] [--game IvrKss_5R] [--outcome "big win"] [--debug]
//
// Without a server the app plays on one of its own, with coins that are worth nothing anywhere else. There every spin
// can be made to end in the same way, by the names in practice/server/data/machines/. Testers may read its log on the
// screen.
namespace {

std::filesystem::path HomeFolder() {
  if (const char* const data = std::getenv("XDG_DATA_HOME")) return data;
  const char* const home = std::getenv("HOME");
  return home ? std::filesystem::path(home) / ".local/share" : std::filesystem::temp_directory_path();
}

// The folder "practice" lies above the app, wherever that is started from.
std::string PracticeFolder(const char* app) {
  std::error_code error;
  std::filesystem::path folder = std::filesystem::canonical("/proc/self/exe", error);
  if (error) folder = std::filesystem::absolute(app, error);
  while (folder.has_relative_path()) {
    folder = folder.parent_path();
    if (std::filesystem::exists(folder / "practice/content", error)) return (folder / "practice").string();
  }
  return "practice";
}

}  // namespace

int main(int count, char** arguments) {
  App::CasinoApp::Options options{
      .data = HomeFolder() / "quenbury-slots", .practice = PracticeFolder(arguments[0]), .asksForPayment = true};
  glm::ivec2 size(1334, 750);
  for (int i = 1; i < count; ++i) {
    const std::string_view name = arguments[i];
    if (name == "--debug") {
      options.hasDebugPanel = true;
    } else if (const char* const value = arguments[++i]) {  // a null stands behind the last one
      if (name == "--server") options.gameServer = value;
      if (name == "--data") options.data = value;
      if (name == "--game") options.game = value;
      if (name == "--outcome") options.outcome = value;
      if (name == "--size") std::sscanf(value, "%dx%d", &size.x, &size.y);
    }
  }
  World world;
  App::CasinoApp app(options);
  const auto window = Make<AppWindow>("Quenbury Slots", size);
  app.Start();
  while (window->Step()) {
  }
  world.Quit();
  return EXIT_SUCCESS;
}
