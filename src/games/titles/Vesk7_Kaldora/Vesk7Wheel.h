#pragma once

#include "Vesk7WheelRing.h"
#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/bonuses/freegames/FreeGamesScreens.h"
#include "games/bonuses/wheels/Wheel.h"

namespace Games::Vesk7_Kaldora {

// Some wedges bring free games instead of coins. They have a screen of their own, with a picture for each number.
class Vesk7WheelBonusPresentationElements : public Shared::WheelBonusPresentationElementsWithProgressives {
 public:
  using FreeGamesLabel = Shared::FreeGames::Vesk7IntroScreenController::FreeGamesLabel;

  void Describe(Fields& fields) override;

  virtual void PlayFreeGamesSummaryAnimation();
  // As it looks when it is there.
  virtual void SlamFreeGamesSummaryAnimation();
  virtual void SlamWinScreenSummaryAnimation();
  virtual void ResetFreeGamesSummary() { ShowFreeGames(false); }
  virtual void SetFGAwardedValue(std::int64_t freeGames) { FreeGamesLabel::Show(freeGamesAwarded, freeGames); }

  Ref<SceneObject> FreeGames;
  std::vector<FreeGamesLabel> freeGamesAwarded;

 protected:
  void OnStarted() override;

 private:
  void ShowFreeGames(bool show);
};

// The wheel that the player spins. With free games he goes on to them at once, and its music with him.
class Vesk7Wheel : public Shared::Wheel {
 public:
  void Describe(Fields& fields) override;

  using Wheel::SlamWheels;
  virtual void SlamWheels(bool fireWheelSpinComplete);
  void StartPowerhitSummary() override { StartRoutine(HandlePowerhitSummary()); }

  Ref<Shared::FreeGamesParametersForwarder> freeGamesParameters;

 protected:
  void OnStarted() override;
  void OnDisabled() override { freeGamesAwarded = 0; }

  Routine HandleWheelSummary(bool skipWedgeDisplay) override;
  virtual Routine HandlePowerhitSummary();
  void WheelBonusPresentationElements_SummarySlammedEvent() override;

  std::int64_t freeGamesAwarded = 0;  // by this wheel
  Ref<Vesk7WheelBonusPresentationElements> vesk7WheelBonusPresentationElements;

 private:
  void FreeGamesParameters_DataReceived(const Shared::IFreeGamesParameters& parameters);
  void PrepareSummary();
  Routine CountTheCoins();
  Routine FadeAllMusic();
};

}  // namespace Games::Vesk7_Kaldora
