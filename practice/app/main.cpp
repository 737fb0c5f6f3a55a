#include <cstdio>
#include <cstdlib>
#include <thread>

#include "PracticeApp.h"
#include "app/Program.h"
#include "catalogue/ComponentCatalogue.h"
#include "catalogue/LaidOutScene.h"
#include "practice/server/ContentServer.h"

namespace {

constexpr char usage[] = R"(
casino-app [--server wss://…] [--data FOLDER] [--size 1334x750] [--game IvrKss_5R] [--outcome "big win"] [--debug]
casino-app --components [WORD]
casino-app --games [WORD]
casino-app --scene IvrKss_5R BaseGame/Machine
casino-app --pack FOLDER

Without a server, here or in src/base/AppSettings.h, the app plays on one of its own, with coins that are worth nothing
anywhere else; --server "" does so in any case. There every spin can be made to end in the same way, by the names in
practice/server/data/machines/; a bonus that was left open in a game is given up then. With --debug the log has all that
the app and the server tell each other. Testers may read it on the screen, and choose there how the next spins end.

With --components it lists what scenes can be put together from: all of it, or what has to do with that word. With --games
it lists the games, with their titles and folders. With --scene it prints what all files together say of a scene or a
part of it, and which of them says what. With --pack it writes the content as clients download it, for any web server,
and prints what the game server answers to "application/assetMap" then.
)";

// What somebody who writes content wants to know. Nothing when the app is to start.
std::optional<std::string> Answer(const std::vector<std::string_view>& words, const std::filesystem::path& project) {
  const std::string_view question = words.empty() ? "" : words[0];
  const std::string_view word = words.size() == 2 ? words[1] : "";
  if (question == "--components" && words.size() < 3) return Practice::ComponentCatalogue(project, word);
  if (question == "--games" && words.size() < 3) return Practice::GameTable(project, word);
  if (question == "--scene" && words.size() == 3)
    return Practice::LaidOutScene(project, std::string(words[1]), words[2]);
  if (question == "--pack" && words.size() == 2) {
    Practice::ContentServer content(project / "practice/content");
    content.WriteTo(word);
    return content.Describe("https://…/").Write() + "\n";
  }
  return std::nullopt;
}

// Takes it out of the command line. Empty when nothing is said of it.
std::string TakeOutcome(std::vector<std::string_view>& words) {
  const auto name = std::ranges::find(words, "--outcome");
  if (words.end() - name < 2) return "";
  const std::string outcome(name[1]);
  words.erase(name, name + 2);
  return outcome;
}

}  // namespace

int main(int count, char** arguments) {
  App::Program program(arguments[0]);
  const std::filesystem::path practice = program.options.practice;
  std::vector<std::string_view> words(arguments + 1, arguments + count);
  try {
    if (const auto answer = Answer(words, practice.parent_path())) {
      std::fputs(answer->c_str(), stdout);
      return EXIT_SUCCESS;
    }
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return EXIT_FAILURE;
  }
  const std::string outcome = TakeOutcome(words);
  if (!program.Read(words)) {
    std::fputs(usage + 1, stderr);
    return EXIT_FAILURE;
  }
  if (!program.Open()) return EXIT_FAILURE;
  World world;
  std::jthread packing;  // whoever closes the app while it starts needn't wait for it
  if (program.options.gameServer.empty()) {
    packing = Practice::ContentServer::Of(practice / "content").PackMeanwhile();
  }
  Practice::PracticeApp app(program.options);
  if (app.Server()) app.Server()->DealAlways(outcome);
  program.Play(world, app);
  return EXIT_SUCCESS;
}
