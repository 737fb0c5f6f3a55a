#include <cstdio>
#include <cstdlib>

#include "Program.h"

static constexpr char usage[] = R"(
players-app [--server wss://…] [--data FOLDER] [--size 1334x750] [--game IvrKss_5R] [--debug]

It needs a server, here or in src/base/AppSettings.h.
)";

// The app as players have it. ./play starts the one in practice/app/, which brings a server of its own.
int main(int count, char** arguments) {
  App::Program program(arguments[0]);
  if (!program.Read({arguments + 1, arguments + count}) || program.options.gameServer.empty()) {
    std::fputs(usage + 1, stderr);
    return EXIT_FAILURE;
  }
  if (!program.Open()) return EXIT_FAILURE;
  World world;
  App::CasinoApp app(program.options);
  program.Play(world, app);
  return EXIT_SUCCESS;
}
