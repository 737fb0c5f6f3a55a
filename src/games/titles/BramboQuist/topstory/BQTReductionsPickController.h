/*
 * Describes a bonus in which characters grow step by step and one of them is then guessed. A pick
 * value carries the amounts after each step and a multiplier; a character turns them into clips
 * and a running number; the controller owns the characters and times their turns. The clips are
 * set once on the controller and copied to each character.
 */
#pragma once

#include "BQTTop5PickController.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"
#include "games/core/meters/TextMeters.h"

namespace Games::BramboQuist {

struct BQTReductionsPickValue : BasicPickValue {
  // The base is built before the members, so back() is read before the vector is moved away.
  // Enlargements of 100, 250 and 400 make the value 400, and an empty list makes it 0.
  BQTReductionsPickValue(std::vector<std::int64_t> enlargements, int multiplier)
      : BasicPickValue(enlargements.empty() ? 0 : enlargements.back(), false),
        Enlargements(std::move(enlargements)),
        Multiplier(multiplier) {}

  const std::vector<std::int64_t> Enlargements;  // what is seen after each operation
  const int Multiplier;                          // above 1 for who is younger than he looks
};

struct BQTReductionsCharacterAnimationClipHolder {
  void Describe(Fields& fields) {
    fields(NAMED(buttonIdleClip, buttonResetClip, buttonSelectedRollupClips, buttonUnselectedRollupClips,
                 idleGuessWhoLoopClip, selectedGuessWhoFlipClip, youngerGuessWhoClips, olderGuessWhoClips));
  }

  Ref<Clip> buttonIdleClip, buttonResetClip;
  std::vector<Ref<Clip>> buttonSelectedRollupClips, buttonUnselectedRollupClips;  // one for each operation
  Ref<Clip> idleGuessWhoLoopClip, selectedGuessWhoFlipClip;
  std::vector<Ref<Clip>> youngerGuessWhoClips, olderGuessWhoClips;  // of the others, and of who was picked
};

// Somebody famous, who has something done.
struct BQTReductionsCharacter {
  // animationsHolder isn't among the fields, because the controller's OnStarted fills it.
  void Describe(Fields& fields) {
    fields(NAMED(rollupMeter, rollupTextArea, guessWhoMultiplierText, characterAnimation));
  }

  void SetPickData(const Counted<BasicPickValue>& value, bool isSelected, int highestMultiplier);
  // pickValue is tested first, as Steps() reads through it. With two steps this holds at index -1
  // and 0 and ends at 1.
  bool HasRollupsLeft() const { return pickValue && animationIndex + 1 < Steps(); }
  float PlayRollupAnimation();
  void SnapRollup() const;
  void SnapCharacterRollupAnimations(bool forceClipPlayBeginning) const;
  void SnapToFinalResult(int picksMade, bool isFirstPick);
  void PlayIdleAnimation(bool anyPicked) const;
  float PlayAgeReveal(bool multiplierWon, bool snap) const;
  void Cleanup();

  Ref<TextRollupMeter> rollupMeter;
  Ref<Label> rollupTextArea, guessWhoMultiplierText;
  Ref<ClipPlayer> characterAnimation;
  BQTReductionsCharacterAnimationClipHolder animationsHolder;
  // The step played last, or -1 before the first; SnapToFinalResult sets it past the last clip.
  int animationIndex = -1;
  bool selected = false;
  Counted<BasicPickValue> pickValue;

 private:
  // Call this with pickValue set. A value of another type throws std::bad_cast, as the cast is to
  // a reference.
  const BQTReductionsPickValue& Value() const { return dynamic_cast<const BQTReductionsPickValue&>(*pickValue); }
  int Steps() const { return static_cast<int>(Value().Enlargements.size()); }
  Ref<Clip> GetCharacterRollupClip() const;
  void LetCount(bool counts) const;
};

// Reductions and enlargements: the player picks who has more done, and then guesses who is younger than he looks.
class BQTReductionsPickController final : public BQTTop5PickController {
 public:
  void Describe(Fields& fields) override;

  void OnActivePowerhitLoad() override;
  void Cleanup() override;

  Ref<AudioHolder> rollupSound, rollupTerm, GuessWhoVO, LadyOlderVO, LadyYoungerVO, ManOlderVO, ManYoungerVO, growSound,
      awwwSound, pressedSound, magicSound, popSound;
  float waitBetweenRollups = 0.5f;
  Ref<Label> finalCreditsText, creditsWonText;
  BQTReductionsCharacterAnimationClipHolder characterAnimationsHolder;
  std::vector<BQTReductionsCharacter> characters;
  Ref<PowerhitRNG> powerHitRNG;  // who is next, also for who comes back
  Ref<SetableCondition> firstPickMade;

 protected:
  void OnStarted() override;
  void OnPickSelected(IPickButton& button) override;
  // Left empty, since OnRollupCompleted decides when to go on.
  void OnPickButtonFlowComplete(IPickButton&) override {}
  void AssignPickValues() override;
  void EnterIdle() override;
  void ParseBonusData(const INetworkData& node) override;

 private:
  BQTReductionsCharacter* Character(int pickIndex);
  void PlayNextCharacterAnimation(int pickedIndex);
  void OnRollupCompleted();
  Routine WaitForRollup(float rollupTime);
  Routine WaitForAges(float seconds);
  Routine GuessWho();
  void TellAge(int pickIndex, bool isYounger) const;
  void StopSounds() const;

  int totalEnlargements = 0;
  int highestMultiplier = 1;
  // Counts the steps begun by all characters together, up to totalEnlargements, which is the sum
  // over all picks.
  int currentEnlargmentIndex = 0;
  int currentSelectedCharacter = -1;
  RoutineHandle guessWho;
};

}  // namespace Games::BramboQuist
