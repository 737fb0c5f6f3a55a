#pragma once

#include "PracticePlayer.h"
#include "casino/lobby/ICarouselController.h"

namespace Practice {

// The tile of a game in the lobby.
inline std::string TileOf(const std::string& game) { return "Carousel_Game_" + game + "(Clone)"; }

// Touches a game's tile, wherever it stands in the room. False when it hasn't come after that time.
inline bool TapTheGame(PracticePlayer& player, const std::string& game, float seconds = 30) {
  const auto isTapped = [&] {
    if (const auto lobby = Vorq::Casino::ICarouselController::Instance()) lobby->MoveTo(game, false);
    return player.Tap(TileOf(game));
  };
  return player.WaitUntil(isTapped, seconds);
}

}  // namespace Practice
