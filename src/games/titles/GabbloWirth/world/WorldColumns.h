#pragma once

#include "WorldBonusData.h"
#include "games/core/legacyreels/LegacyReelContainer.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"

// One telephone on the reels: a small reel, and what it has brought.
namespace Games::GabbloWirth {

// The small reel's strip, and where on it stands what the server has said.
class WorldReelStopGenerator : public Component {
 public:
  static constexpr char BONUS_SYMBOL_NAME[] = "B2", REDIAL_SYMBOL_NAME[] = "BU", NO_ANSWER_SYMBOL_NAME[] = "NA";

  void Describe(Fields& fields) override { fields(NAMED(reelStripString)); }

  virtual int GetRandomPayStop() const { return AnyOf(payStops); }
  virtual int GetRandomRedialStop() const { return AnyOf(redialStops); }
  virtual int GetRandomNoAnswerStop() const { return AnyOf(noAnswerStops); }

  std::string reelStripString;  // names, with blanks between them
  std::vector<std::string> ReelStrip;
  int DefaultStop = 0;  // the telephone itself

 protected:
  void OnCreated() override;
  virtual void SortReelStrip();

 private:
  int AnyOf(const std::vector<int>& stops) const;

  bool defaultStopSet = false;
  std::vector<int> payStops, redialStops, noAnswerStops;
};

class WorldMeterController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(meterAnimation, meterIntroClip, meterValue)); }

  void SetMeterValue(std::int64_t value);
  void SetMeterActive(bool active);
  // Returns for how many seconds.
  float PlayIntroAnimation();
  void PlayIntroAnimationLastFrame();
  void SetMeterValueActive(bool active);

  Ref<ClipPlayer> meterAnimation;  // on the meter itself
  Ref<Clip> meterIntroClip;
  Ref<Label> meterValue;
};

// Moves the symbol that the small reel shows.
class WorldSymbolAnimationController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, busyClip, noAnswerClip, bonusLoopSequence)); }

  // Each returns for how many seconds.
  float PlayBusyAnimation() { return PlayClip(busyClip); }
  float PlayNoAnswerAnimation() { return PlayClip(noAnswerClip); }
  float PlayBonusLoopAnimation();
  void PlayNoAnswerLastFrame();
  void StopAnimation();
  void PlayFirstFrame();
  void PlayLastFrame();

  Ref<ReelContainerBase> reelContainer;
  Ref<Clip> busyClip, noAnswerClip;
  Ref<SpriteSequence> bonusLoopSequence;

 private:
  float PlayClip(const Ref<Clip>& clip);
  void Remember(const Ref<Clip>& clip);

  Ref<ClipPlayer> currentAnimation;
  Ref<Clip> currentAnimationClip;
  Ref<SpriteSequencePlayer> currentSpriteSequencePlayer;
};

// What a symbol of the small reel sounds like.
class WorldSymbolSound : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(symbolSound)); }

  void PlaySymbolSound();
  void StopSymbolSound();

  Ref<AudioClip> symbolSound;

 private:
  void OnLoadCallback(int loadedClipId, bool successfullyLoaded);

  int clipId = -1, playbackInstance = -1;
};

class WorldColumnController : public Component {
 public:
  static constexpr int REEL_ROWS = 1;
  static constexpr float EXTRA_PRESENTATION_TIME = 1;

  void Describe(Fields& fields) override;

  // Empty for other reels than those that clips turn.
  Ref<LegacyReelContainer> ReelContainer() const { return reelContainer.As<LegacyReelContainer>(); }
  int ReelIndex() const { return columnIndex; }
  const Ref<WorldReelStopGenerator>& ReelStopGenerator() const { return reelStopGenerator; }
  const Ref<WorldSymbolAnimationController>& SymbolAnimationController() const { return symbolAnimationController; }
  const Ref<WorldMeterController>& MeterController() const { return meterController; }

  virtual void InitializeReelContainer();
  virtual void RelocateSymbol(int row);
  virtual void RemoveSymbolFromReels();
  virtual void DisplayTotalCreditOverSymbol(std::int64_t runningTotal);
  virtual void PresentAward(WorldBonusResultType resultType, std::int64_t awardValue, std::int64_t runningTotal);
  virtual void SlamAwardPresentation();
  // As it stood when the player left.
  virtual void Powerhit(std::int64_t runningTotal, bool doneSpinning);
  virtual void Cleanup();

  Event<int> AwardPresentationComplete;  // which reel it lies on

  int columnIndex = 0;
  Ref<SceneObject> defaultParent, columnRootTransform;
  Ref<ReelContainerBase> reelContainer;
  std::vector<Ref<SceneObject>> mountPoints;  // by row
  Ref<Label> creditAwardInstanceText, totalCreditAwardText;
  Ref<WorldReelStopGenerator> reelStopGenerator;
  Ref<WorldSymbolAnimationController> symbolAnimationController;
  Ref<WorldMeterController> meterController;

 protected:
  void OnCreated() override;

  virtual void InitializeReelStrips() { reelStrips = {reelStopGenerator->ReelStrip}; }
  virtual void InitializeFakePaylines() { fakePaylines = {{0}}; }
  virtual void ReelContainer_AllReelsStarted();
  virtual void InvokeAwardPresentationComplete() { AwardPresentationComplete(columnIndex); }
  virtual Routine WaitForCreditAward();
  virtual Routine PresentRedial();
  virtual Routine PresentNoAnswer();

 private:
  void ShowStop(int stop);
  Ref<WorldSymbolSound> SymbolSound() const;  // that of the symbol that it shows

  SymbolNames reelStrips;
  PaylinePatterns fakePaylines;
  bool initialized = false;
};

}  // namespace Games::GabbloWirth
