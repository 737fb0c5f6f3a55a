#pragma once

#include <fmt/format.h>

#include "Bonuses.h"
#include "engine/math/Random.h"
#include "practice/server/PracticeServer.h"

namespace Practice {

// Plays one spin in the open game with all that it brings, on a line that breaks during every tenth, at any moment
// (fault injection). Returns what was wrong with it: the player and the server must agree on the coins.
inline std::string SpinOnABadLine(PracticePlayer& player, PracticeServer& server, Engine::Random& random) {
  // A line that breaks while it is being made is given up after half a minute.
  const auto isConnected = [&] { return !player.Find("Dialog_Processing_Reconnect(Clone)"); };
  if (!player.WaitUntil(isConnected, 60)) return "no connection";
  if (!player.Tap("Spin")) return "no button to spin with";
  if (random.Range(0, 10) == 0) {
    player.Watch(random.Range(0.0f, 2.0f));
    server.DropConnections();
  }
  if (!ComeHome(player)) return "a spin without end";
  const std::int64_t coins = Vorq::Casino::ICasinoModel::Instance()->PlayerModel()->CoinBalance();
  return coins == server.Coins() ? "" : fmt::format("{} coins instead of {}", coins, server.Coins());
}

}  // namespace Practice
