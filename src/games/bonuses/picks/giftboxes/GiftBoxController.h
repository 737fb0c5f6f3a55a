#pragma once

#include "GiftBoxButtonController.h"
#include "GiftBoxDataForwarder.h"
#include "games/core/media/GameLayerAudioPlayer.h"

namespace Games::Shared {

// One box of the wall, with what it is worth printed on it.
class GiftBox : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textValues)); }

  virtual std::string Value() const { return textValues.empty() ? "" : textValues.front()->text; }
  virtual void SetValue(const std::string& value);
  virtual void PlayAnimation(const std::string& clipName);
  virtual void SnapToLastFrame(const std::string& clipName);
  // Counts what is printed up to the target.
  virtual void StartRollup(int targetValue, float rollupDuration, const Event<>& callback);

  std::vector<Ref<Label>> textValues;

 protected:
  virtual Routine Rollup(int start, int end, float rollupDuration, Event<> callback);

 private:
  Ref<ClipPlayer> AnimationWith(const std::string& clipName) const;
};

// The wall of boxes. Some light up at random, quicker and quicker and then more slowly, until those stay lit that the
// server has named. The player may cut that short.
class GiftBoxController : public Component {
 public:
  using Boxes = std::vector<Ref<GiftBox>>;

  void Describe(Fields& fields) override;

  void StartScramble();
  // Prints what the server has sent.
  void UpdateGiftBoxValues();
  void StopFinalBoxAnimation();

  Event<bool> GiftBoxScrambleComplete;  // whether it was cut short

  Boxes selectedGiftBoxes;  // the winning ones

  Ref<GiftBoxButtonController> buttonController;
  Ref<GiftBoxDataForwarder> giftBoxDataForwarder;
  Boxes giftBoxes;
  Boxes multiplierGiftBoxes;
  Ref<ClipPlayer> boxParentAnimation;
  Ref<Clip> boxResizeAnimationClip;  // makes room for the boxes that multiply
  Ref<Clip> highlightAnimationClip, dimAnimationClip, selectedAnimationClip, resetAnimationClip;
  GameLayerAudioPlayer giftBoxSound_Complete, giftBoxSound_VerySlow;

  // In seconds; the thresholds are parts of the total time.
  float totalTime = 7;
  float startingDisplayInterval = 0.75f;
  float endingAccelDisplayInterval = 0.225f;
  float endingDecelDisplayInterval = 1.25f;
  float accelerationPeakThreshold = 0.42f;
  float decelerationBeginThreshold = 0.71f;
  float waitToStartTime = 1.5f;
  float timeBetweenFinalBoxSounds = 0.5f;
  int minNumBoxesHighlighted = 3;
  int maxNumBoxesHighlighted = 4;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void PlayFlourish() { giftBoxSound_Complete.Play(); }
  virtual bool IsMultiplierWin() const { return giftBoxDataForwarder->Data().WinHasMultipliers(); }
  virtual Routine PlayFinalBoxSounds();

 private:
  void MachineInfoHandler();
  void SelectBonusVersion();
  static void Print(const Boxes& boxes, const std::vector<std::string>& values, const char* suffix);
  static void Play(const Boxes& boxes, const Ref<Clip>& clip);
  static void Snap(const Boxes& boxes, const Ref<Clip>& clip);

  Routine Scramble();
  void UpdateGiftBoxDisplay();
  float DisplayInterval(float elapsed, float current) const;
  void ShowFinalGiftBoxes();
  void AllowSlam();
  void EndSlam();
  void SlamHandler();

  Boxes allGiftBoxes;
  std::vector<size_t> previouslyHighlightedIndices;
  bool versionSet = false;
  bool slamAllowed = false;
  bool slammed = false;
};

}  // namespace Games::Shared
