#pragma once

#include "SpriteSequence.h"

namespace Games::Shared {

// Plays flip-books on the picture of its object: symbols, characters, fireworks.
class SpriteSequencePlayer : public Component {
 public:
  void Describe(Fields& fields) override;

  // Switches the object on and shows the first frame at once. Another sequence that plays is stopped, and nobody hears
  // of its end. False when this one plays already, or nothing can be shown. The callback comes when the sequence has
  // run out by itself.
  bool Play(const Ref<SpriteSequence>& sequence, const Event<>& callBack = {}, float startTime = 0);
  bool Play(const std::string& sequenceName, const Event<>& callBack = {});
  // The one that was played last, or else the first.
  bool Play(const Event<>& callBack = {});
  // When it cannot be played now, it is as soon as the object is active.
  void PlayNowOrNextEnable(const std::string& sequenceName, const Event<>& callBack = {});
  // Shows the last frame, or the default sprite when that is asked for and there is one.
  void Stop(bool resetSpriteRenderer = false);

  // Shows a frame while whatever plays plays on. Without a sequence, that of the one played last.
  bool JumpToFrame(int frame) { return JumpToFrame(currentSequence, frame); }
  bool JumpToFrame(const std::string& sequenceName, int frame) { return JumpToFrame(GetSequence(sequenceName), frame); }
  bool JumpToFrame(const Ref<SpriteSequence>& sequence, int frame);
  // Stops there.
  virtual bool HoldFrame(int frame) { return HoldFrame(currentSequence, frame); }
  virtual bool HoldFrame(const std::string& sequenceName, int frame);
  virtual bool HoldFrame(const Ref<SpriteSequence>& sequence, int frame);

  bool IsPlaying() const { return playing && Owner().ActiveInScene(); }
  bool IsPlaying(const std::string& sequenceName) const;
  bool IsPlaying(const Ref<SpriteSequence>& sequence) const { return IsPlaying(sequence->sequenceName); }
  Ref<SpriteSequence> GetSequence(const std::string& sequenceName) const;
  float Duration(const std::string& sequenceName) const;
  Ref<Engine::SpriteRenderer> SpriteRenderer();

  std::vector<Ref<SpriteSequence>> spriteSequences;
  bool playOnEnable = false;  // the first one
  bool resetSequenceOnDisable = false;
  Ref<Sprite> defaultSprite;  // shown while nothing plays

  int currentFrame = 0;
  Ref<SpriteSequence> currentSequence;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine PlayFrames(Event<> callBack, float startTime);

  bool playing = false;
  Ref<Engine::SpriteRenderer> spriteRenderer;
  std::string sequenceToPlayOnNextEnable;
  Event<> callbackForPlayOnNextEnable;
};

}  // namespace Games::Shared
