#pragma once

#include "games/bonuses/freegames/FreeGamesScreens.h"
#include "games/bonuses/picks/rounds/PickControllerWithIdleButtonsBase.h"
#include "games/core/data/BetInfoForwarder.h"

namespace Games::CorVandi {

using namespace Shared;

// What a piñata holds: coins, free games, and maybe a jackpot.
struct CRVPickValue {
  std::int64_t PickValue = 0;
  int ProgressiveLevel = 0;
  int SpinAward = 0;
};

// The player smashes one piñata. Whichever he takes, it holds what the server names first.
class CRVPickController : public PickControllerWithIdleButtonsBase<CRVPickValue> {
 public:
  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override { return !availablePicks.empty(); }
  bool FinalPickSelected() const override { return pickedIndices.size() == 1; }
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void Cleanup() override;

  Ref<BetInfoForwarder> betInfoForwarder;
  std::vector<Ref<Label>> freeGamesTextAreas, creditsTextAreas, jackpotTextAreas;
  std::vector<Ref<Label>> contentTextAreas;  // one for each piñata, for what it holds
  std::string contentFormat = "{0}\n{1}";    // coins, and free games

 protected:
  void OnStarted() override;
  void CalculateWin() override;

 private:
  void OnBetInfoForwarded(const IBetInfo& bet) { creditsPerLine = bet.CreditsPerLine; }

  std::int64_t creditsPerLine = 0;
};

// Tells of more free games: "+ 3".
class CRVRetriggerScreenController : public FreeGames::RetriggerScreenController {
 protected:
  void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) override;
};

}  // namespace Games::CorVandi
