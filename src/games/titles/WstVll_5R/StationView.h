#pragma once

#include "games/bonuses/freegames/MultiplierController.h"

namespace Games::WstVll_5R {

// Takes the view up to the station of a free game. A "MultiplierController" counts them, by its sequence.
class StationView : public Component, public virtual Shared::IMultiplierDisplayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(viewName, clipName)); }
  void SetMultiplier(int multiplier) override;

  std::string viewName;  // stands in the scene of the landscape, and is known by this name
  std::string clipName;  // of the way to each station, without its number

 protected:
  void OnDisabled() override { station = 1; }

 private:
  int station = 1;
};

}  // namespace Games::WstVll_5R
