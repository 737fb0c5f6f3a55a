#pragma once

#include "ZBRPinataPickValue.h"
#include "ZBRPinataTextController.h"
#include "games/core/media/AudioHolder.h"

namespace Games::ZmBrll_5R {

// One piñata, and what comes out of it.
class ZBRPinataPickDisplay final : public Component {
 public:
  void Describe(Fields& fields) override;

  void EnableStroke();
  void DisablePinataObjects();
  void ResetFlagSprites(bool enable);
  void SetText(std::int64_t value, const std::string& numberFormat);
  // Returns for how many seconds it counts.
  float DisplayText(bool enable, bool picked, bool rollup);
  void EnableCoinWinnings();

  int pickIndex = -1;
  Ref<SceneObject> creditTextParent;
  Ref<RollupMeterBase> rollupMeter;
  Ref<Label> dimText;
  Ref<SceneObject> dimBoard;
  Ref<SceneObject> pinata;
  Ref<ClipPlayer> pinataAnimation;
  Ref<SceneObject> pinataStroke;
  Ref<ClipPlayer> coin;
  Ref<SceneObject> dimCoin;
  Ref<ClipPlayer> flag;
  Ref<SceneObject> dimFlag;
  Ref<ClipPlayer> bigFlag;
  Ref<ClipPlayer> pickAward;

  std::int64_t pickValue = 0;  // what it shows
  bool CoinWon = false;

 protected:
  void OnCreated() override;

 private:
  std::vector<Ref<SpriteRenderer>> flagSpriteRenderers;
  Ref<Sprite> defaultFlagSprite;
};

// Shows what becomes of the piñatas: they are hit, shake and fall, and their prizes come out. The round says when, and
// is told when that has been seen.
class ZBRPinataPickValueDisplay final : public Component, public virtual ICleanup {
 public:
  using Clips = std::vector<Ref<Clip>>;
  using Sounds = std::vector<Ref<AudioHolder>>;

  void Describe(Fields& fields) override;

  // Below 0 nobody has been picked just now: the others swing again.
  void SetPinataStrokes(const std::vector<int>& pickedIndices, int lastPickedIndex);
  void RevealPick(int pickIndex, const Event<>& callback);
  void ShakePinata(int pickIndex, const Event<>& callback);
  void StopShake();
  // The large flag with one more round. It grows out of the small one.
  void PlayFlagAnimation(int pickIndex, int pickCount, const Event<>& callback);
  void SlamFlagAnimation();
  // How it looks in the end.
  void SnapReveals(int pickIndex, bool picked, bool coinBonusComplete);
  void DisplayCoinWinValue();
  void PlayWinVoiceOver();
  void StopAudio();
  void ResetAll();
  void Cleanup() override;

  Ref<IPickController> pickController;
  std::string numberFormat = "{0}";
  Ref<ZBRPinataTextController> textController;
  std::vector<Ref<ZBRPinataPickDisplay>> displays;
  Ref<AudioHolder> pinataPickedAudio, pinataShakeAudio, pickAwardAudio, coinRevealAudio, flagInAudio;
  Sounds pinataFallAudioHolders;  // by the row
  Ref<AudioHolder> masPinatasPlayAgainVO, masPinatasVO;
  Sounds lowWinNarrationHolders, mediumWinNarrationHolders, highWinNarrationHolders;
  // By the piñata. Where there are fewer, they take turns.
  Clips pinataShakeAnimations, pinataResetAnimations, pinataFallAnimations, flagScaleUpAnimations;
  Ref<Clip> pinataIdleOnAnimation, pinataIdleOffAnimation, pickAwardAnimation, coinIdleAnimation, flagInAnimation,
      bigFlagScaleOutAnimation, bigFlagMorePicksExtraRoundAnimation, bigFlagMorePicksInAnimation;
  std::vector<Ref<Label>> moreGamesTextValues;

 protected:
  void OnStarted() override;

 private:
  using Display = Ref<ZBRPinataPickDisplay>;

  void UpdateDisplays(IPickController& controller);
  Display DisplayOf(int pickIndex) const;
  Counted<ZBRPinataPickValue> PrizeAt(int pickIndex) const;
  void Say(ZBRPinataTextController::ZBRPinataTextType text, std::int64_t value = -1) const;

  Routine Reveal(Event<> callback);
  Routine Shake(Event<> callback);
  Routine WaveBigFlag(int pickCount, Event<> callback);
  void Done(const Event<>& callback);

  void PlayAudio(const Ref<AudioHolder>& audioHolder, bool isVoiceOver);
  void ResetCoin(ZBRPinataPickDisplay& entry);
  void ResetFlags(ZBRPinataPickDisplay& entry);
  void HideBigFlag(ZBRPinataPickDisplay& entry);

  Display currentPickDisplay;
  Ref<AudioHolder> currentAudioHolder, currentVOHolder, lastWinVO;
};

}  // namespace Games::ZmBrll_5R
