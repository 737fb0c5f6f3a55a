#include "Program.h"

#include <SDL_messagebox.h>
#include <malloc.h>

#include <cstdio>

#include "base/AppSettings.h"
#include "engine/screen/AppWindow.h"
#include "platform/services/local/StandIn.h"
#include "platform/storage/Folders.h"

namespace App {

// The folder "practice" lies above the app, wherever that is started from.
static std::string PracticeFolder(const char* app) {
  std::error_code error;
  std::filesystem::path folder = std::filesystem::canonical("/proc/self/exe", error);
  if (error) folder = std::filesystem::absolute(app, error);
  while (folder.has_relative_path()) {
    folder = folder.parent_path();
    if (std::filesystem::exists(folder / "practice/content", error)) return (folder / "practice").string();
  }
  return "practice";
}

// Each game brings pictures and takes them away again. By default much of their memory stays with the app, in pieces
// too small for the next game's.
static void GiveMemoryBack() {
  mallopt(M_ARENA_MAX, 2);
  mallopt(M_MMAP_THRESHOLD, 256 * 1024);
}

Program::Program(const char* path)
    : options{.data = Platform::Folders::Home() / "quenbury-slots",
              .gameServer = Integration::AppSettings::deployment.GameServer,
              .practice = PracticeFolder(path),
              .asksForPayment = true} {}

bool Program::Read(const std::vector<std::string_view>& words) {
  for (size_t i = 0; i < words.size(); ++i) {
    const std::string_view name = words[i];
    if (name == "--debug") {
      options.hasDebugPanel = true;
      continue;
    }
    if (++i == words.size()) return false;
    const std::string value(words[i]);
    if (name == "--server") {
      options.gameServer = value;
    } else if (name == "--data") {
      options.data = value;
    } else if (name == "--game") {
      options.game = value;
    } else if (name != "--size" || std::sscanf(value.c_str(), "%4dx%4d", &size.x, &size.y) != 2 ||
               std::min(size.x, size.y) < 1) {
      return false;
    }
  }
  return true;
}

bool Program::Open() {
  options.data = Platform::Folders::Of(options.gameServer, options.data);
  // Each of two would overwrite what the player has won in the other.
  if (!Platform::Folders::Claim(options.data)) {
    static constexpr char text[] = "The casino is open already, in another window.";
    std::fprintf(stderr, "%s\n", text);
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, Integration::AppSettings::AppName().c_str(), text, nullptr);
    return false;
  }
  Platform::standInsServe = options.gameServer.empty();
  GiveMemoryBack();
  return true;
}

void Program::Play(World& world, CasinoApp& app) {
  const auto window = Make<AppWindow>(Integration::AppSettings::AppName(), size);
  app.Start();
  while (window->Step()) {
  }
  world.Quit();
}

}  // namespace App
