#pragma once

#include "PettiGrolleRollupMeter.h"
#include "games/bonuses/jackpotmarks/dice/FLGDOverlays.h"
#include "games/bonuses/picks/cycles/PickBonusPresentationBase.h"
#include "games/bonuses/picks/cycles/PickDisplays.h"
#include "games/core/data/ReplyValueForwarders.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"

// The newspaper in the waiting room: the player circles some of its comic strips, and what is behind them is his.
namespace Games::PttGrolle_6R {

// Each strip that he picks gets a pencil's mark of another colour.
class PettiGrolleSimultaneousPickBonusPresentation final : public SimultaneousPickBonusPresentation,
                                                           public virtual ITotalPickWinDataListener {
 public:
  void Describe(Fields& fields) override;

  void LoadOnPowerHit() override;
  void UpdateTotalPickWin(std::int64_t win) override { totalBonusWin = win; }

  Ref<RollupMeterBase> summaryRollupMeter;
  Ref<SceneObject> pickColorParentObject;  // where the marks lie in between
  std::vector<Ref<SceneObject>> pickColorObjects;
  std::vector<Ref<SceneObject>> pickValueParents;  // by the strip

 protected:
  void OnStarted() override;
  void OnPickSelected(IPickButton& button) override;
  void OnOutroCompleted(IDelayElement& delay) override;
  void StartSummary() override;

 private:
  void Mark(int pickIndex);

  std::vector<glm::vec3> defaultColorPositions;
  size_t pickColorIndex = 0;  // the next mark
  std::int64_t totalBonusWin = 0;
};

// Tells the strips what they are worth.
class PettiGrolleDFPickValueDisplay final : public LongWithMultiplierPickValueDisplay {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<PettiGrolleRollupMeter>> rollupMeters;  // by the strip

 protected:
  std::string GetTextForPick(int pickIndex, const LongPickMultiplierValue& value) const override;
  void UpdateTextAreas(const Picks& pickData) override;
};

// Shows what his strips are worth, one after another, as he has picked them.
class DailyFunniesPicksReveal final : public Step, public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatedPickedIndices(const std::vector<int>& indices) override { pickedIndices = indices; }

  bool waitForRollupTerm = false;  // after each of them, not only after the last
  Ref<AudioHolder> rollupAudio, rollupTerminator;
  Ref<AudioHolder> creditRevealAudio, multiplierRevealAudio;
  std::vector<DelayObject> buttonRevealFlows;            // of the first pick, of the second
  std::vector<Ref<PettiGrolleRollupMeter>> pickRollups;  // by the strip

 protected:
  void Perform() override;
  void Rest() override;

 private:
  Ref<PettiGrolleRollupMeter> CurrentRollup() const;
  Routine PlayPicks();
  void SoundLoaded(AudioHolder& sound);
  void PlayRevealAudio();
  bool IsLoading(const Ref<AudioHolder>& sound) const { return sound && soundsToLoad > 0 && !sound->IsClipLoaded(); }
  void StepOver(IDelayElement&) { isWaiting = false; }

  std::vector<int> pickedIndices;
  size_t currentRevealIndex = 0;
  Ref<AudioHolder> awaitedRevealAudio;  // plays as soon as it is there
  int soundsToLoad = 0;
  bool isWaiting = false;
};

// Then shows what the others would have been.
class DailyFunniesDimReveal final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(timeBetweenReveal, revealAudio, pickDisplays)); }
  void Cleanup() override;

  float timeBetweenReveal = 0;  // seconds
  Ref<AudioClip> revealAudio;
  std::vector<Ref<PettiGrolleRollupMeter>> pickDisplays;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void AudioLoaded(int, bool);
  Routine Reveal();

  int revealAudioID = -1;
  bool isPlaying = false;
};

// Opens the newspaper at the page that a tester has asked for.
class DailyFunniesCheatedPresentation final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(cheatForwarder, availableDisplays)); }

  Ref<CheatNameForwarder> cheatForwarder;
  std::vector<Ref<SceneObject>> availableDisplays;  // "Comic1" is the first

 protected:
  void OnStarted() override;
  void Perform() override { Finish(); }
  void Rest() override;

 private:
  void OnCheatNameReceived(const std::string& cheatName);

  Ref<SceneObject> displayToCheat;
};

// The newspapers on the reels light up, and all else stands back.
class PettiGrolleDelayedSetPickSymbols final : public Step {
 public:
  struct SymbolSprite {
    void Describe(Fields& fields) { fields(NAMED(symbol, sprite)); }

    std::string symbol;
    Ref<Sprite> sprite;
  };

  void Describe(Fields& fields) override;

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  std::vector<SymbolSprite> symbolSprites;
  std::vector<Ref<SpriteRenderer>> spriteRenderers;  // reel by reel
  Color litColor, dimColor;
  Ref<SpriteSequence> b2SymbolAnimation;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override { StopRoutines(); }

 private:
  void OnSymbolWindowChanged(const SymbolNames& newSymbolWindow, bool) { symbolWindow = newSymbolWindow; }
  void ShowSymbol(const std::string& name, SpriteRenderer& picture) const;
  Routine WaitSymbolAnimation();

  SymbolNames symbolWindow;
};

// Lays the golden dice back onto the reels when the newspaper has gone.
class SnapReplaceFLPOverlays final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlayController)); }

  Ref<FLGDOverlayController> overlayController;

 protected:
  void Perform() override;
};

}  // namespace Games::PttGrolle_6R
