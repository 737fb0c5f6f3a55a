#include <SDL_messagebox.h>
#include <malloc.h>

#include <cstdio>
#include <cstdlib>
#include <thread>

#include "CasinoApp.h"
#include "base/AppSettings.h"
#include "catalogue/ComponentCatalogue.h"
#include "catalogue/LaidOutScene.h"
#include "engine/screen/AppWindow.h"
#include "platform/services/local/StandIn.h"
#include "platform/storage/Folders.h"
#include "practice/server/ContentServer.h"

namespace {

constexpr char usage[] = R"(
casino-app [--server wss://…] [--data FOLDER] [--size 1334x750] [--game IvrKss_5R] [--outcome "big win"] [--debug]
casino-app --components [WORD]
casino-app --games [WORD]
casino-app --scene IvrKss_5R BaseGame/Machine
casino-app --pack FOLDER

Without a server the app plays on one of its own, with coins that are worth nothing anywhere else. There every spin can
be made to end in the same way, by the names in practice/server/data/machines/; a bonus that was left open in a game is
given up then. With --debug the log has all that the app and the server tell each other. Testers may read it on the
screen, and choose there how the next spins end.

With --components it lists what scenes can be put together from: all of it, or what has to do with that word. With --games
it lists the games, with their titles and folders. With --scene it prints what all files together say of a scene or a
part of it, and which of them says what. With --pack it writes the content as clients download it, for any web server,
and prints what the game server answers to "application/assetMap" then.
)";

// Each game brings pictures and takes them away again. By default much of their memory stays with the app, in pieces
// too small for the next game's.
void GiveMemoryBack() {
  mallopt(M_ARENA_MAX, 2);
  mallopt(M_MMAP_THRESHOLD, 256 * 1024);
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

// False when the command line says something that is no use.
bool Read(const std::vector<std::string_view>& words, App::CasinoApp::Options& options, glm::ivec2& size) {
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
    } else if (name == "--outcome") {
      options.outcome = value;
    } else if (name != "--size" || std::sscanf(value.c_str(), "%4dx%4d", &size.x, &size.y) != 2 ||
               std::min(size.x, size.y) < 1) {
      return false;
    }
  }
  return true;
}

// What somebody who writes content wants to know. Nothing when the app is to start.
std::optional<std::string> Answer(const std::vector<std::string_view>& words, const std::filesystem::path& project) {
  const std::string_view question = words.empty() ? "" : words[0];
  const std::string_view word = words.size() == 2 ? words[1] : "";
  if (question == "--components" && words.size() < 3) return App::ComponentCatalogue(project, word);
  if (question == "--games" && words.size() < 3) return App::GameTable(project, word);
  if (question == "--scene" && words.size() == 3) return App::LaidOutScene(project, std::string(words[1]), words[2]);
  if (question == "--pack" && words.size() == 2) {
    Practice::ContentServer content(project / "practice/content");
    content.WriteTo(word);
    return content.Describe("https://…/").Write() + "\n";
  }
  return std::nullopt;
}

}  // namespace

int main(int count, char** arguments) {
  App::CasinoApp::Options options{.data = Platform::Folders::Home() / "quenbury-slots",
                                  .practice = PracticeFolder(arguments[0]),
                                  .asksForPayment = true};
  glm::ivec2 size(1334, 750);
  const std::vector<std::string_view> words(arguments + 1, arguments + count);
  try {
    if (const auto answer = Answer(words, std::filesystem::path(options.practice).parent_path())) {
      std::fputs(answer->c_str(), stdout);
      return EXIT_SUCCESS;
    }
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return EXIT_FAILURE;
  }
  if (!Read(words, options, size)) {
    std::fputs(usage + 1, stderr);
    return EXIT_FAILURE;
  }
  options.data = Platform::Folders::Of(options.gameServer, options.data);
  const std::string title = Integration::AppSettings::AppName();
  // Each of two would overwrite what the player has won in the other.
  if (!Platform::Folders::Claim(options.data)) {
    static constexpr char text[] = "The casino is open already, in another window.";
    std::fprintf(stderr, "%s\n", text);
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text, nullptr);
    return EXIT_FAILURE;
  }
  Platform::standInsServe = options.gameServer.empty();
  GiveMemoryBack();
  World world;
  std::jthread packing;  // whoever closes the app while it starts needn't wait for it
  if (options.gameServer.empty()) {
    packing = Practice::ContentServer::Of(std::filesystem::path(options.practice) / "content").PackMeanwhile();
  }
  App::CasinoApp app(options);
  const auto window = Make<AppWindow>(title, size);
  app.Start();
  while (window->Step()) {
  }
  world.Quit();
  return EXIT_SUCCESS;
}
