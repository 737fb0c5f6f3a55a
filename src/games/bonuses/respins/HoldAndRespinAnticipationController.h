#pragma once

#include "HoldAndRespinData.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Orbs that land are greeted, each with the next sound. When only few cells are open, they turn longer.
class OrbAnticipation : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, smartSounds)); }

  Ref<ReelContainer> reelContainer;  // every cell is a reel of its own
  std::vector<Ref<AudioHolder>> smartSounds;

 protected:
  bool PlaySound(int index) const;
};

// In the scene where orbs stay.
class HoldAndRespinAnticipationController : public OrbAnticipation, public virtual IAllDataForwardedListener {
 public:
  struct AnticipationInfo {
    void Describe(Fields& fields) {
      fields(NAMED(numberOfReels, anticipationTime, anticipationStartDelay, anticipationEndDelay));
    }

    int numberOfReels = 0;  // that turn
    float anticipationTime = 0;
    DelayObject anticipationStartDelay, anticipationEndDelay;
  };

  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;

  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  std::vector<AnticipationInfo> ReelAnticipationInfo;
  std::vector<Ref<ClipPlayer>> reelAnticipationOverlays;  // by cell
  Ref<Clip> fadeInAnimation, fadeOutAnimation;
  int rowCount = 3;
  DelayObject OrbLandedFlow;

 protected:
  void OnStarted() override;

  virtual void OnAllReelsStarted();
  virtual void FadeInAnticipationOverlays();
  virtual bool PlaySmartSound(int index, int position) { return PlaySound(index); }

 private:
  void ReelStarted(int position);
  void ReelBounced(int position);
  void ReelsStopped();
  void ReelsSlammed(int position);
  void GreetTogether();  // all that a slam has landed at once
  const AnticipationInfo* InfoFor(int turningCells) const;
  int TurningCells() const;
  void KnowWhereTheyLand();
  Routine Anticipate(float seconds, DelayObject end);
  void HideOverlay(const Ref<ClipPlayer>& overlay);
  void LetThemLand();
  int ColumnOf(int position) const { return rowCount == 0 ? 0 : position / rowCount; }
  bool HoldsOrb(int position) const;

  bool spinSlammed = false;
  bool spinningForever = false;
  int reelsSpinning = 0;
  std::set<int> waitingColumns;  // for their first orb
  int smartSoundIndex = 0;
  int maxSmartSoundCount = 0;
  std::vector<int> reelIndexSpinning;
  bool replyCameFirst = false;  // before the cells began to turn
};

}  // namespace Games::Shared
