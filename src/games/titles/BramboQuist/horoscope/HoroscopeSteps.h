#pragma once

#include "HoroscopePickAnimationController.h"
#include "games/core/dash/slams/SlamInput.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/steps/Step.h"

namespace Games::BramboQuist {

// Turns the ring again and again, until all turns are played. A tap shows how the one that goes on ends.
class HoroscopePresentationLoopDelay final : public Step,
                                             public virtual IAllDataForwardedListener,
                                             public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string&) override {}
  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override {}
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  // With -1 no turn has been shown to its end since.
  void SavePowerHitData(bool startSummary, int round) const;
  void StartHoroscopePresentation(int round) { StartRoutine(PlayRound(round)); }
  void RegisterSlamButton(bool enable, void (HoroscopePresentationLoopDelay::*slamCallback)());

  int RoundNumber = 0;  // the next one
  Ref<HoroscopePickAnimationController> pickAnimationController;
  Ref<AudioHolder> reelSpinMusic, rollupSound, rollupTerm;
  bool powerHit = false;  // only shows how the last one has ended, to a player who comes back

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void ShowPreviousRound() const;
  Routine PlayRound(int round);
  void StartRollups(int round);
  Routine PlayRollups(int round);
  void EndRound();
  void OnSlamReels();
  void OnSlamRollups();
  Routine GoOnWithRollups();
  Routine GoOnAfterRollups();
  void LookFor(bool looking) const;

  std::int64_t totalBet = 0;
  std::vector<int> presentingSymbols;
  SlamInput dashButtons;
};

// What the signs do around that: they tempt the player, and then all but one step back.
class HoroscopeAnimationDelay final : public Step {
 public:
  enum class DelayType { IntroAnimationFlash, Reveal, Reset, Powerhit };

  void Describe(Fields& fields) override;

  Ref<HoroscopePickAnimationController> pickAnimationController;
  std::vector<Ref<AudioHolder>> symbolSounds, symbolVO;  // by sign
  std::vector<Ref<AudioHolder>> spinsVO;                 // for two turns, three, and so on
  Ref<SceneObject> bonusSpinsWonMsg;
  DelayType DelayAction = DelayType::IntroAnimationFlash;

  std::string FlashPrompt = "HoroscopeSymbol_FlashPrompt";
  std::string Selected = "HoroscopeSymbol_Selected";
  std::string Unselected = "HoroscopeSymbol_Unselected";
  std::vector<int> unSelectedOrder = {0, 10, 4, 2, 5, 11, 6, 9, 8, 3, 1, 7};

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void WriteSpins(bool alsoInTheMiddle) const;
  void SetFlashSpeed(float speed) const;
  void PlayOnSign(int sign, const std::string& clip) const;
  void PoseSigns() const;
  void RevealPick();
  Routine Announce();
  Routine StepBack();

  bool isRevealing = false;
};

}  // namespace Games::BramboQuist
