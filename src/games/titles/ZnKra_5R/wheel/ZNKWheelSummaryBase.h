#pragma once

#include "WheelBonusData.h"
#include "games/core/dash/cabinet/DelayedSetCabinetState.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/animation/AnimationPlayers.h"

namespace Games::ZnKra_5R {

// A screen that tells what the wheel has won:
//
//   way in            with the award
//   loop              while the coins are counted, here and on the dash
//   way out           when both are over
//
// Games that have led from their free games to the wheel go on counting from what those have won.
class ZNKWheelSummaryBase : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void InitializeSummary();
  virtual void StartSummary();
  // The player has seen enough: everything is as it will be in the end.
  virtual void StopSummary();
  virtual void CleanupSummary();
  Event<> SummaryComplete;

  Ref<ZnkWheelBonusParametersForwarder> wheelBonusData;
  Ref<FeatureNameDataForwarder> featureNameForwarder;
  Ref<AnimationHandler> summaryAnimationSetup;
  Ref<AnimationHandler> spinButtonAnimationHandler;
  Ref<AnimationHandler> winMeterAnimationHandler;
  Ref<SceneObject> winMeterParent;
  Ref<Label> winMeterTextValue;
  std::vector<Ref<Label>> creditValueTextAreas;
  std::vector<Ref<AnimationHandler>> fullScreenSetups;  // the first one that is seen goes out with the summary
  Ref<DelayedChangeDisplayMode> changeDisplayModeFg;    // how the screen looks in the free games
  // While the coins are counted, and at their end. By how great the win is, from 1 to 4.
  std::vector<Ref<AudioHolder>> rollupSounds, rollupTerminators;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void OnIntroComplete();
  virtual void OnLoopComplete();
  virtual void OnWinMeterRollupComplete(bool interrupted);
  virtual void CheckStartOutro();
  virtual void SummaryOutro();
  virtual void OnSummaryOutroComplete();
  virtual void InvokeSummaryComplete() { SummaryComplete(); }

  virtual void SetTextValues();
  // Counts the win, or shows at once what it comes to.
  virtual void SetWinMeter(bool rollup);
  // How great the win is. It is counted for so many seconds.
  virtual int GetWinthreshold(std::int64_t betAmount) const;

  bool InFreeGames() const;
  void RestoreDisplayMode() const;
  // Asked to play nothing, or without anything to play it, it calls back at once.
  static void Play(const Ref<AnimationHandler>& animation, AnimationClips clip, const Event<>& complete = {});
  static void ShowReset(const Ref<AnimationHandler>& animation);
  Ref<AnimationHandler> ActiveFullScreenSetup() const;
  void HearCabinet(bool hear);
  Ref<AudioHolder> SoundOf(const std::vector<Ref<AudioHolder>>& sounds) const;

  std::optional<IZnkWheelBonusParameters> wheelBonusParameters;
  bool loopComplete = false;
  bool rollupComplete = false;

 private:
  struct WinAmounts {
    std::int64_t start = 0, end = 0;
  };

  void WheelParametersReceived(const IZnkWheelBonusParameters& parameters) { wheelBonusParameters = parameters; }
  WinAmounts Amounts() const;
  std::int64_t FreeGamesWin() const;
  std::int64_t InitiatingWin() const;
  double WinBefore() const;
  std::int64_t TotalBet() const { return wheelBonusParameters ? wheelBonusParameters->TotalBet : 0; }
  void CabinetRollupComplete(bool interrupted);
  Routine RollUp(WinAmounts amounts, float duration);
  void RolledUp();
};

}  // namespace Games::ZnKra_5R
