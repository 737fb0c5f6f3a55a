#pragma once

#include "CasinoApp.h"

namespace App {

// The casino as a program on a desktop: its command line, its folder and its window.
class Program {
 public:
  // The path is the one by which it was started.
  explicit Program(const char* path);

  // False when the command line says something that is no use.
  bool Read(const std::vector<std::string_view>& words);
  // False when the casino is open already, in another window. Then the player has read so.
  bool Open();
  // Until the player closes the window.
  void Play(World& world, CasinoApp& app);

  CasinoApp::Options options;

 private:
  glm::ivec2 size{1334, 750};
};

}  // namespace App
