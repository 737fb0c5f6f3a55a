#pragma once

#include "FreeGamesParametersForwarder.h"
#include "games/core/dash/cabinet/DashSteps.h"
#include "games/core/dash/returns/LegacyDashDataUpdaters.h"
#include "games/core/messages/MessageController.h"

// The dash and the messages during free games.
namespace Games::Shared {

// The game spins by itself only while free games are left.
class FreeGamesEnableAutoPlay : public DelayedEnableAutoPlay {
 public:
  void Describe(Fields& fields) override;

  Ref<FreeGamesParametersForwarder> freeGamesDataForwarder;

 protected:
  void OnStarted() override;
  void Perform() override;
  virtual bool AnyFreeGamesRemaining() const { return freeGamesData.FreeGamesRemaining > 0; }
  virtual void OnFreeGamesDataReceived(const IFreeGamesParameters& parameters) { freeGamesData = parameters; }

  IFreeGamesParameters freeGamesData;
};

// In older games more free games stop the dash, until they have been announced.
class FreeGamesDashDataUpdater : public LegacyDashDataUpdater {
 public:
  void Describe(Fields& fields) override;

  Ref<WinsForwarder> winsForwarder;
  std::vector<std::string> retriggerWinNames;

 protected:
  void OnCreated() override;
  virtual void WinsForwarder_ForwardWins(const WinList& wins);
};

namespace FreeGames {

// A message for each free game.
class MessageController : public Shared::MessageController {
 public:
  void Describe(Fields& fields) override;

  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;
  bool spinIsSequentialIndex = false;
  bool spinIsCyclicalIndex = false;

 protected:
  void OnCreated() override;
  virtual void ApplySpinNumber(std::int64_t spinNumber);
  virtual void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) {
    ApplySpinNumber(parameters.FreeGamesUsed);
  }
};

}  // namespace FreeGames

}  // namespace Games::Shared
