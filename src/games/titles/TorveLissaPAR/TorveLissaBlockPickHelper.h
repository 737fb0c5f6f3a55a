#pragma once

#include "games/core/conditions/SetableCondition.h"
#include "games/core/dash/slams/ISlamInputDetector.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"
#include "games/core/meters/RollupMeterBase.h"

// What the blocks of the temple have in common: how each moment looks and sounds, the keys that the player has found,
// and what flies from a block to the meters.
namespace Games::TorveLissaPAR {

using namespace Shared;

class TorveLissaDoorPickController;
class TorveLissaRoundPickPrefab;

// The moments in the life of a block. Where there are several clips, their order says which is which.
enum class TvLiPresType {
  None,
  BlockSelect,
  CreditWinRollup,
  CreditReveal,
  CreditRevealDim,
  IdleComplete,
  KeyReveal,
  KeyRevealDim,  // the key, and the coins that lie with it
  Reset,
  BlockBreak,
  KeyRevealAudio,
  CreditRevealAudio,
  IdleFlash,
  FadeOutKey,    // of a block that is picked, and of one that is not
  FadeOutValue,  // likewise
  MultAdded,     // on a key, and on coins
  KeyMove,       // to the meters, and to the middle
  KeyValueSnap
};

struct TvLiAudioHolder {
  void Describe(Fields& fields) { fields(NAMED(audioStartDelay, audioHolder)); }
  bool operator==(const TvLiAudioHolder&) const = default;

  float audioStartDelay = 0;  // seconds
  Ref<AudioHolder> audioHolder;
  TvLiPresType presentationType = TvLiPresType::None;  // that of its row
};

struct TvLiBlockPresentation {
  void Describe(Fields& fields) { fields(NAMED(presentationType, animationClips, audioHolders, oneShotAudioFlows)); }

  int AudioClipCount() const { return static_cast<int>(audioHolders.size()); }
  // Both take any when the index is below 0, and the only one whatever it is.
  Ref<Clip> GetAnimationClip(int index) const;
  const TvLiAudioHolder* GetAudio(int index, bool startOneShot) const;

  TvLiPresType presentationType = TvLiPresType::None;
  std::vector<Ref<Clip>> animationClips;
  std::vector<TvLiAudioHolder> audioHolders;
  std::vector<Ref<DelayedOneShotAudio>> oneShotAudioFlows;  // heard with any of them
};

class TorveLissaBlockPickHelper : public Component {
 public:
  static constexpr int any = -1, all = -2;  // of the sounds of a row

  void Describe(Fields& fields) override;

  // Empty while there is no temple.
  static Ref<TorveLissaBlockPickHelper> Instance() { return instance; }

  const TvLiBlockPresentation* GetPresentation(TvLiPresType type) const;
  Ref<Clip> GetAnimationClip(TvLiPresType type, bool startAudio, int animationIndex = any, int audioIndex = any);

  // How many seconds it sounds.
  float StartAudio(TvLiPresType type, int audioIndex = any) { return StartAudio(GetPresentation(type), audioIndex); }
  void StopAudio(TvLiPresType type);
  void StopAllAudio();
  void FadeOutSound(TvLiPresType type, float fadeOutTime, int audioIndex = any);

  int KeysWon() const { return keysWon; }
  void ResetKeysWonConditions();
  void IncrementKeysAwarded(bool startFromZero);
  void DisplayKeysAwarded(bool snap);
  void Cleanup() { keysWon = 0; }
  void SnapWinRollupMeter(std::int64_t value);
  void UpdateMessages(bool enable, bool firstPickMade);
  // One at a time wants to hear of it.
  void EnableSlamButton(bool enable, const Event<>& handler = {});

  // They say how many seconds it flies.
  float AnimateKeyToHUD(SceneObject& block);
  float AnimateKeysToCenter(const std::vector<Ref<SceneObject>>& blocks);
  float AnimateMultiplierToBlock(SceneObject& block);
  // All that still flies has arrived.
  void EndObjectMove();

  std::vector<Ref<SetableCondition>> keysWonConditions;  // one key, two keys …
  Ref<TorveLissaDoorPickController> doorPickController;
  std::vector<TvLiBlockPresentation> presentations;
  Ref<MeterBase> winMeter;
  Ref<Label> awardedMultiplierText;
  // Where the first key goes, and that there is one more room.
  Ref<ClipPlayer> roundMeterAnimation, additionalRoundsAnimation;
  Ref<Clip> roundMeterBounceClip, roundMeterIdleClip;
  Ref<Clip> additionalRoundsIntroClip, additionalRoundsIdleClip, additionalRoundsResetClip;
  // Where the others go: they multiply what lies there.
  Ref<ClipPlayer> awardedMultiplierAnimation;
  Ref<Clip> awardedMultiplierBounceClip, awardedMultiplierIdleClip, awardedMultiplierResetClip;
  Ref<ISlamInputDetector> slamInputDetector;
  Ref<ClipPlayer> multiplierMeterAnimation;
  Ref<Clip> multiplierMeterMoveClip;
  Ref<SceneObject> multiplierMoveObject;
  Ref<SceneObject> keyMoveTemplateToMeter, keyMoveTemplateToSummary;
  Ref<SceneObject> summaryKeyTarget;
  Ref<Camera> UICamera;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 private:
  Ref<TorveLissaRoundPickPrefab> Room() const;
  float StartAudio(const TvLiBlockPresentation* presentation, int audioIndex);
  float StartAudio(const TvLiAudioHolder* audio);
  void PlayAudio(const TvLiAudioHolder& audio);
  Routine PlayAudioLater(TvLiAudioHolder audio);
  void OnAudioComplete(AudioHolder& audioHolder);
  void SlamReceived();

  glm::vec3 OnInterface(SceneObject& block, float depth) const;
  void AddKey(const Ref<SceneObject>& original, SceneObject& block, const Ref<Clip>& clip, float depth);
  Routine MoveObjects(float movementTime, glm::vec3 destination, bool inAnArc);

  static Ref<TorveLissaBlockPickHelper> instance;

  std::vector<TvLiAudioHolder> playingHolders;
  std::vector<Ref<SceneObject>> objectsToMove;
  RoutineHandle flight;
  Event<> slamHandler;
  int keysWon = 0;  // in this room
};

}  // namespace Games::TorveLissaPAR
