#pragma once

#include "games/core/media/AudioHolder.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/wins/WinCyclePresentation.h"

namespace Games::Shared {

// Lets a win sound. The win is shown until its sound is over.
class WinCycleSoundController : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(fadeOnStop, fadeOnStopDuration, onlyLongest)); }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  Event<AudioHolder&> OnWinSoundStarted;
  Event<AudioHolder&> OnWinSoundComplete;

  bool fadeOnStop = false;  // else the sound is cut off with its win
  float fadeOnStopDuration = 0.5f;
  // Of the sounds that begin together, also those of other controllers: it belongs to the grandest win.
  bool onlyLongest = false;

 protected:
  // Empty for a win that has none.
  virtual Ref<AudioHolder> GetWinAudio(const Counted<IWinData>& win) const = 0;

 private:
  void PlayAudio(AudioHolder& audio, const Counted<IWinData>& win, const WinCyclePresentationCallback& complete);
  bool IsOutdone(AudioHolder& audio);
  void AudioComplete(AudioHolder& audio, const Counted<IWinData>& win, const WinCyclePresentationCallback& complete);

  static inline Ref<AudioHolder> lastBegun;
  static inline long lastBegin = 0;  // the frame
};

// By the name that the server gives a win, or by its type.
class WinSoundsController : public WinCycleSoundController {
 public:
  struct WinSound {
    std::string winName;
    Ref<AudioHolder> audio;
    WinType winType = WinType::Unknown;  // counts for a sound that has no name

    void Describe(Fields& fields) { fields(NAMED(winName, winType, audio)); }
    bool IsFor(const IWinData& win) const;
  };

  void Describe(Fields& fields) override;

  std::vector<WinSound> winSounds;

 protected:
  Ref<AudioHolder> GetWinAudio(const Counted<IWinData>& win) const override;
};

// Lets steps follow the sounds of wins, such as one that turns down the music.
class WinSoundEventDelays : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<WinCycleSoundController> winSoundController;
  DelayObject onWinSoundStartedDelay;
  DelayObject onWinSoundCompleteDelay;

 protected:
  void OnStarted() override;

 private:
  void WinSoundStartedHandler(AudioHolder&) { onWinSoundStartedDelay->PerformDelayAction({}); }
  void WinSoundCompleteHandler(AudioHolder&) { onWinSoundCompleteDelay->PerformDelayAction({}); }
};

}  // namespace Games::Shared
