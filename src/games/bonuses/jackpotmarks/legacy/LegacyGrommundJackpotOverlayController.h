#pragma once

#include "LegacyGrommundJackpot.h"
#include "games/bonuses/jackpotmarks/JackpotMarkController.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// The marks of games that have them in their own scene. Where the server leaves the row open, the mark goes to the best
// symbol of its reel. Games derive their own from it.
class LegacyGrommundJackpotOverlayController : public JackpotMarkController {
 public:
  void Describe(Fields& fields) override;

  Ref<AudioClip> winVoiceOverSound;
  DelayObject rollupSoundsHelper, rollupSoundsCleanup;  // give the dash the sounds of a jackpot, and take them back
  std::vector<Ref<JackpotMark>> overlays;
  Ref<LegacyGrommundJackpotManager> legacyGrommundJackpotManager;  // has what follows, else it stands here
  Ref<IDataReceived<SymbolNames>> symbolWindowSender;              // else the symbols on the reels count
  std::vector<std::string> symbolPriorityList;
  std::vector<StringList> groupedSymbolPriorityList;
  bool randomizeSymbolPriorityList = false;
  std::vector<ReelPositions> reelStopPositions;

 protected:
  void OnStarted() override;
  void OnDestroyed() override;

  Ref<JackpotMark> GetMatchingOverlay(int reelIndex) override;
  std::vector<Ref<JackpotMark>> AllMarks() const override { return overlays; }
  void AddRollupSounds() override { rollupSoundsHelper->PerformDelayAction({}); }
  void RemoveRollupSounds() override { rollupSoundsCleanup->PerformDelayAction({}); }
  void PlayVoiceOver() override;

  void ApplyOverlayPosition(OverlayPlacement placement, Ref<JackpotMark>& overlay) override;
  // Where on the reel the mark goes. They say its row, too; empty when there is no place.
  virtual Ref<SceneObject> GetSymbolMountPoint(int reelIndex, Ref<JackpotMark>& overlay);
  virtual Ref<SceneObject> GetSymbolMountPoint(int reelIndex, const std::vector<std::string>& priorityList,
                                               Ref<JackpotMark>& overlay, bool useRandomization);
  virtual Ref<SceneObject> GetSymbolMountPoint(int reelIndex, const std::string& symbolName, Ref<JackpotMark>& overlay);
  virtual Ref<SceneObject> GetHalfStopMountPoint(int reelIndex, Ref<JackpotMark>& overlay);
  // Whether something else lies there already.
  virtual bool IsTaken(int reelIndex, int row) const { return false; }

  SymbolNames symbolWindow;  // empty while nobody has told it

 private:
  void WindowHandler(const SymbolNames& window) { symbolWindow = window; }
  // The symbols of a reel, and what peeps in above and below. Places without one are "GH".
  std::vector<std::string> NamesOn(int reelIndex) const;
  Ref<SceneObject> PlaceAt(int reelIndex, int row, JackpotMark& overlay) const;

  GameLayerAudioPlayer voiceOver;
};

}  // namespace Games::Shared
