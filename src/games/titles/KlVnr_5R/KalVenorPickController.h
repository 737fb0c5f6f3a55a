#pragma once

#include "games/bonuses/picks/rounds/ChoiceController.h"

namespace Games::KlVnr_5R {

// The player chooses the dragon with which he plays his free games.
class KalVenorPickController final : public Shared::ChoiceController {};

}  // namespace Games::KlVnr_5R
