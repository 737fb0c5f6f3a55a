#pragma once

#include "games/bonuses/freegames/FreeGamesMeters.h"
#include "games/core/conditions/ConditionalBase.h"

namespace Games::VandroQuessel {

// Games that are won on the way are counted up before the player's eyes.
class VoQMetersController : public Shared::FreeGames::MetersController {
 protected:
  void DisplayMeters(bool displayNextSpin) override;
};

// Whether there are so many free games, or so many more.
class FreeGamesAwardedCondition : public Shared::ConditionalBase {
 public:
  enum class TypeOfAward { TOTAL_GAMES, RETRIGGER_GAMES };

  void Describe(Fields& fields) override;
  bool Passes() const override;

  Ref<Shared::FreeGamesParametersForwarder> freeGamesParametersForwarder;
  TypeOfAward amountTypeToCheck = TypeOfAward::TOTAL_GAMES;
  int amountOfFreeGamesToMatch = 0;

 protected:
  void OnCreated() override;

 private:
  void FreeGamesParametersRecieved(const Shared::IFreeGamesParameters& told) { freeGamesParameters = told; }

  std::optional<Shared::IFreeGamesParameters> freeGamesParameters;
};

}  // namespace Games::VandroQuessel
