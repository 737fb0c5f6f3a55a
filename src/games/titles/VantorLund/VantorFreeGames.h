#pragma once

#include "VantorRespinDataForwarder.h"
#include "games/bonuses/freegames/FreeGamesDash.h"
#include "games/bonuses/freegames/FreeGamesMeters.h"
#include "games/core/media/ParameterizedTextArea.h"

namespace Games::VantorLund {

// The concert goes on by itself as long as there are games left, or somebody has the hiccups.
class VantorFreeGamesEnableAutoPlay : public FreeGamesEnableAutoPlay {
 public:
  void Describe(Fields& fields) override;

  Ref<VantorRespinDataForwarder> respinDataForwarder;

 protected:
  void OnStarted() override;
  bool AnyFreeGamesRemaining() const override {
    return FreeGamesEnableAutoPlay::AnyFreeGamesRemaining() || !overlayLocations.empty();
  }

 private:
  void OverlayLocationsUpdated(const Cells& marked) { overlayLocations = marked; }

  Cells overlayLocations;
};

// Which song of how many. Games that are won on the way count from the next song on.
class VantorFreeGamesMetersController : public Shared::FreeGames::MetersController {
 protected:
  void DisplayMeters(bool displayNextSpin) override;
};

// Tells the player what has brought the free games: each line of bottles is worth three.
class VantorIntroScreenController : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<FreeGamesParametersForwarder> FreeGamesForwarder;
  std::vector<Ref<ParameterizedTextArea>> NumberOfLinesInitiatedText;
  std::vector<Ref<ParameterizedTextArea>> NumberOfFreeGamesAwardedText;

 protected:
  void OnCreated() override;
  virtual void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters);
  virtual void SetNumberOfFreeGamesAwarded(std::int64_t numberOfFreeGames);
  virtual void SetNumberOfLinesText(int numberOfInitiatingLines);
};

}  // namespace Games::VantorLund
