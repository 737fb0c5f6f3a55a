#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/sounds/DelayedAudio.h"

// How older games let a spin sound by its wins.
namespace Games::Shared {

// By the name of a win. Of several that fit, the last one counts.
class DelayedWinAudio : public DelayedAudio {
 public:
  struct WinAudioEntry {
    std::string winName;
    Ref<AudioClip> winAudio;
    Shared::WinType winType = Shared::WinType::Unknown;
    void Describe(Fields& fields) { fields(NAMED(winName, winAudio, winType)); }
  };

  void Describe(Fields& fields) override;

  Ref<WinsForwarder> winsForwarder;
  std::vector<WinAudioEntry> winAudioEntries;

 protected:
  void OnCreated() override;
  virtual void ProcessWins(const WinList& winList);

 private:
  void ForwardWinsHandler(const WinList& wins) { ProcessWins(wins); }
};

// One sound for the highest win, by its name or its symbols. Sounds with priority may also belong to a lower one.
class LegacySymbolSoundController : public Step, public virtual IAllDataForwardedListener {
 public:
  struct SymbolAudioClipEntry {
    std::string winName;  // or a part of it
    std::string symbolName;
    int symbolCount = -1;  // any
    ConditionObject condition;
    Ref<AudioClip> symbolAudioClip;
    bool prioritySound = false;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<WinsForwarder> winsForwarder;
  bool playSoundAsOneShot = true;  // else the step lasts as long as the sound
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  std::vector<SymbolAudioClipEntry> symbolAudioEntries;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

  virtual void AfterGameLoaded();
  virtual const SymbolAudioClipEntry* GetMatchingClipEntry(const WinList& wins) const;
  virtual std::vector<std::string> GetSymbolsInWin(const IWinData& win) const;

  WinList currentWinData;
  SymbolNames currentSymbolWindow;
  Ref<AudioClip> clipToPlay;             // chosen for the last reply
  std::pair<int, int> playback{-1, -1};  // the sound and its playback

 private:
  void ForwardWinsHandler(const WinList& wins) { currentWinData = wins; }
  void SymbolWindowHandler(const SymbolNames& window, bool) { currentSymbolWindow = window; }
  bool Matches(const SymbolAudioClipEntry& entry, const IWinData& win) const;
  Routine WaitForSound(float seconds);

  HeldClips heldClips;
  bool endsAlone = false;  // the sound plays on
};

}  // namespace Games::Shared
