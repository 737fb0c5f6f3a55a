#pragma once

#include "WinMeterAnimator.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Cabinet {

using Integration::CabinetInterface::SpinResult;
using Integration::CabinetInterface::WinThresholds;

// The number on the dash that says what the spin has won. It counts up for as long as the win is celebrated.
class DashWinMeter : public Component {
 public:
  void Describe(Fields& fields) override;
  // For a meter that the dash makes itself.
  void SetParts(Ref<Label> text, Ref<SceneObject> container, Ref<WinMeterAnimator> animator,
                Ref<WinThresholds> thresholds);

  // The roll-up. Returns how many seconds it takes for a bet of so many coins.
  float PlayWinAnimation(std::int64_t totalWager);
  // Brings it to its end at once.
  void SlamRollup();
  // The next reply is that of another bet, or of another game.
  void BeginBet() {
    isNewBet = true;
    wonByBet = 0;
  }
  // A game opens in the middle of a bet: what that has won in all, and with the last reply.
  void ReopenBet(std::int64_t won, std::int64_t win, std::int64_t coins) {
    isNewBet = false;
    wonByBet = won;
    wonBefore = won - win;
    leftOut = 0;
    coinsBefore = coins;
  }
  // What a reply has won, and the coins that the player has now: -1 when it doesn't say. Of some of the win a bonus may
  // have told before.
  void TakeReply(std::int64_t win, std::int64_t coins, std::int64_t toldBefore = 0);
  // Stops the celebration and a count that is under way.
  void InterruptRollup();
  bool WinAnimationActive() const { return winAnimationActive; }
  void ResetWinAnimation() { winAnimationActive = false; }

  // What is shown
  void ShowWinnings();
  void Clear();
  void SetAlpha(float alpha);
  void FadeOut();
  void Flash(bool flash, float interval, float flashDuration);
  Rect Bounds() const;

  // Thresholds decide how a win is celebrated. Those of the highest priority count.
  void AddWinThresholds(Ref<WinThresholds> thresholds);
  void RemoveWinThresholds(Ref<WinThresholds> thresholds) { std::erase(winThresholds, thresholds); }

  SpinResult currentSpin;
  bool incrementScore = false;  // shows the winnings of the whole feature instead of those of the spin
  bool useMultiplierInWinMeter = false;
  bool rollupDisabled = false;
  bool ignoreNextRollup = false;  // the player goes on already
  Ref<WinMeterAnimator> winMeterAnimator;

  Event<float> RollupStartedEvent;  // how many seconds it takes
  Event<bool> RollupCompleteEvent;  // whether it was cut short

 protected:
  void OnCreated() override;
  void OnDisabled() override;

 private:
  std::int64_t Winnings() const;
  std::int64_t StartAmount() const;
  int ThresholdOf(std::int64_t totalWager) const;
  void ShowAmount(std::int64_t amount);
  void AddWhatCameBefore();
  Routine Fade(float alpha, float duration, float delay);
  Routine Blink(float interval, float flashDuration);
  void CountedHandler() { Complete(false); }
  void Complete(bool interrupted);

  Ref<Label> winText;
  Ref<SceneObject> winMeterContainer;
  Ref<WinThresholds> defaultWinThresholds;
  std::vector<Ref<WinThresholds>> winThresholds;  // the highest priority last
  RoutineHandle count, fade, blink;
  bool winAnimationActive = false;
  bool isNewBet = false;
  std::int64_t wonByBet = 0, coinsBefore = 0;
  std::int64_t wonBefore = 0;  // by the bet, without the last reply
  std::int64_t leftOut = 0;    // of that, by those who tell what this reply has won
};

}  // namespace Vorq::Cabinet
