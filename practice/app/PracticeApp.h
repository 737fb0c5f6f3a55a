#pragma once

#include <random>

#include "app/CasinoApp.h"
#include "practice/server/PracticeServer.h"

namespace Practice {

// The casino together with the server that it plays on, unless another one is named.
class PracticeApp final : public App::CasinoApp {
 public:
  // The same luck brings the same spins again.
  explicit PracticeApp(const Options& options = {}, std::uint64_t luck = std::random_device()());

  // Nullptr when it plays on another server.
  PracticeServer* Server() { return server ? &*server : nullptr; }

 private:
  std::optional<PracticeServer> server;
};

}  // namespace Practice
