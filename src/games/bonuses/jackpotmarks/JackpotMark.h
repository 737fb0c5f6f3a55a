#pragma once

#include "LiesOver.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "games/core/media/scenes/SpriteColors.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"

namespace Games::Shared {

// The mark of a jackpot, which lies on a symbol when its reel has landed. The first mark of a spin is always the same
// one, of level 0; the second says which jackpot the two are about.
class JackpotMark : public Component {
 public:
  void Describe(Fields& fields) override;

  // It stays there, wherever the place moves.
  void LieOn(Ref<SceneObject> place, glm::vec2 offset);
  void LateUpdate() override { Follow(); }

  int Level() const;
  void SetLevel(int newLevel) { level = std::to_string(newLevel); }

  virtual void Show(bool show) { Owner().SetActive(show); }
  virtual void Dim();
  virtual void ResetDim();
  virtual void PlaySmartAnimation();  // it lands
  virtual void PlayLoopAnimation();
  virtual void StopLoopAnimation();
  virtual void PlaySparkleAnimation() { PlaySparkleBounce(); }  // it has won
  virtual void PlaySparkleBounce();
  virtual void PlaySmartSound() = 0;
  virtual void PlayWinSound() = 0;
  virtual void Stop();

  // Returns the length of the clip, or -1 when there is none.
  float PlayAnimation(const std::string& clipName);
  // Shows it at that time of the clip, or at its end.
  void SnapAnimation(const std::string& clipName, float time = -1);

  std::string level = "0";
  float symbolOffsetX = 0, symbolOffsetY = 0;  // where it lies, as seen from the symbol

  int ReelNumber = -1;  // -1 while it lies nowhere
  int RowNumber = 0;

 protected:
  void OnCreated() override { Initialize(); }
  // Finds what it is made of. Everything else asks for that first, as a hidden mark has not been created yet.
  virtual void Initialize();

  std::string landingClip, loopClip, winClip;
  Ref<ClipPlayer> animationComponent;

 private:
  void Follow();
  Routine LoopAfter(float seconds);

  Ref<SceneObject> mountPoint;
  LiesOver placement;
  glm::vec2 offsetThere{0};
  std::vector<Ref<SpriteDimEffect>> dimEffects;
  bool dimmed = false;
  bool initialized = false;
};

// That of the extension.
class GrommundOverlay : public JackpotMark {
 public:
  void Describe(Fields& fields) override;

  void PlaySmartSound() override;
  void PlayWinSound() override;
  void Stop() override;
  float PlayFadeInAnimation(bool snap) { return PlayFade(fadeInClipName, snap); }
  float PlayFadeOutAnimation(bool snap) { return PlayFade(fadeOutClipName, snap); }
  float PlayFadeKingStackAnimation(bool snap) { return PlayFade(fadeKingStackClipName, snap); }

  std::string jackpotName;  // which one it says
  std::string fadeInClipName, fadeOutClipName, fadeKingStackClipName;
  Ref<AudioHolder> smartSound, winSound;

 private:
  float PlayFade(const std::string& clipName, bool snap);
};

// That of a game's own scene. It may sparkle before it goes on moving.
class LegacyGrommundJackpotOverlay : public JackpotMark {
 public:
  void Describe(Fields& fields) override;

  void StopLoopAnimation() override;
  void PlaySparkleAnimation() override;
  // A mark that was hidden has not loaded them yet.
  void PlaySmartSound() override { smartSound.LoadAndPlay(); }
  void PlayWinSound() override { winSound.LoadAndPlay(); }
  void Stop() override;

  float sparkleBounceDelay = 0.21f;
  Ref<Clip> smartAnimationClip, loopAnimationClip, sparkleBounceClip;
  Ref<SpriteSequencePlayer> sparkleAnimationSequence;
  std::string sequenceName;
  GameLayerAudioPlayer smartSound, winSound;

 protected:
  void OnStarted() override { LoadSounds(); }
  void OnDestroyed() override { UnloadSounds(); }
  void Initialize() override;
  virtual void LoadSounds();
  virtual void UnloadSounds();

 private:
  Routine WaitToPlaySparkleBounce();
};

}  // namespace Games::Shared
