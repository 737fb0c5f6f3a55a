#pragma once

#include "BrokkaLende.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

namespace Games::NkrLuneMFG_5R {

// The unknown number of coins comes to light digit by digit, from the left: each one spins, and lands. Five places show
// "875", "4,250" or "123.4K".
class NMLFGMysteryCreditsRollupDelay : public TimedStep, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  float timeBetweenRandomValues = 0.05f;
  float digitSpinTime = 1.25f, digitRestTime = 2;  // of each place, in seconds
  std::vector<Ref<SceneObject>> makeRoom;          // until the next time, when there are coins to show
  Ref<AudioHolder> rollupBlipNewDigit, rollupBlip;
  std::vector<Ref<AudioHolder>> rollupTerminators;        // while each place spins
  std::vector<Ref<AudioHolder>> rollupCelebrationSounds;  // for a digit, for the last one, and for all
  Ref<BrokkaLendePickButtonTextController> dataHolder;
  Ref<ClipPlayer> rollupAnimator;                  // makes room for the next place
  std::vector<Ref<ClipPlayer>> positionAnimators;  // of the places; then of the point and the comma
  // The digits of each place and then M, K, B, T and Q; the last place knows only the letters. The first list belongs
  // to the last place.
  std::vector<Ref<SceneObject>> Pos0Digits, Pos1Digits, Pos2Digits, Pos3Digits, Pos4Digits;

 protected:
  void Perform() override;
  Routine DelayForTime() override { return SingleDigitPresentation(); }
  void Rest() override;

 private:
  bool ReadWin();
  void CalculateAndFillAwardValue();
  int GlyphOf(char character, size_t length) const;
  const std::vector<Ref<SceneObject>>& DigitsAt(size_t position) const;
  void ShowOnly(size_t position, int glyph) const;
  Ref<ClipPlayer> Animator(size_t position) const;
  void BringToLight(size_t position) const;
  void ShowOthers(bool areSeen) const;
  void PlayLayout(size_t position, int digit) const;
  Routine SingleDigitPresentation();
  Routine SpinDigit(size_t position);
  void Celebrate() const;
  static void Sound(const std::vector<Ref<AudioHolder>>& sounds, size_t which, bool plays);

  std::vector<int> awardValueSplit;  // what each place shows; -1 for nothing
  std::int64_t totalWin = 0;
  bool isShown = false;  // and stays, until the next choice
  bool containsDecimal = false, containsLetter = false;
};

}  // namespace Games::NkrLuneMFG_5R
