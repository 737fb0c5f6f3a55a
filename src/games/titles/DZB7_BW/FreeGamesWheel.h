#pragma once

#include "WheelPointers.h"
#include "games/core/media/sounds/DelayedAudio.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"
#include "games/core/steps/Step.h"

// The clock beside the free games, and Zorbix.
namespace Games::DZB7_BW {

// A step that shows one more point, and draws all of them when its scene is shown or somebody interrupts the flow.
class ClockPointStep : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder)); }

  void InterruptReset(bool callDelayFinished) override;

  Ref<DZB7FreeGamesData> dataForwarder;

 protected:
  void OnCreated() override { ListenTo(dataForwarder, this, &ClockPointStep::OnWheelDataReceived); }
  void OnEnabled() override;
  void Perform() override;

  virtual void OnWheelDataReceived(const ForwarderData& data);
  virtual void Redraw() = 0;
  virtual void ShowNextPoint() = 0;

  ClockPoints clock;
  int numSectionsAdded = 0;  // points of this spin that are shown

 private:
  bool updateOnDataReceived = false;
};

// A small picture of the wheel. Each point fills a quarter of a pointer.
class FreeGamesWheelController : public ClockPointStep {
 public:
  // A pointer as it looks empty, with a quarter, and so on.
  struct PointerSections {
    void Describe(Fields& fields) { fields(NAMED(sections)); }

    std::vector<Ref<SceneObject>> sections;
  };

  void Describe(Fields& fields) override;

  std::vector<PointerSections> pointers;  // the first one is always full
  std::vector<Ref<ParticleSystem>> particles;
  Ref<Shared::DelayedOneShotAudio> partialFillAudio, pointerFilledAudio;

 protected:
  void Redraw() override { UpdatePointers(); }
  void ShowNextPoint() override { IncrementPointerSegment(); }

  virtual void UpdatePointers();
  virtual void UpdatePointer(int pointerIndex, int numSectionsFilled);
  virtual void IncrementPointerSegment();
  virtual void PlayParticles(int currentPointerIndex, int currentSegmentIndex);
  virtual void PlayPointerAudio(int currentSegmentIndex, int currentPointerIndex);

 private:
  int Count() const { return static_cast<int>(pointers.size()); }
};

// Lets Zorbix come as soon as the player has seen enough points.
class DZB7_ZorbixController : public ClockPointStep {
 public:
  void Describe(Fields& fields) override;

  Ref<SceneObject> zorbixAssets;
  Ref<Shared::DelayedAudio> audioPlayer;

 protected:
  void Redraw() override { UpdateZorbixStatus(); }
  void ShowNextPoint() override;

  virtual void UpdateZorbixStatus() { Show(ZorbixTriggered()); }
  virtual bool ZorbixTriggered() const { return clock.ZorbixComes(clock.totalPoints); }
  virtual bool ShouldUpdateZorbix() const { return clock.ZorbixComes(clock.PointsBefore() + numSectionsAdded); }

 private:
  void Show(bool comes);

  bool zorbixSoundPlayed = false;
};

// He stands beside the wheel as well: the clip ends with him, and begins without.
class DZB7WheelZorbixController : public ClockPointStep {
 public:
  void Describe(Fields& fields) override;

  Ref<ClipPlayer> zorbixAnimation;
  Ref<Clip> zorbixClip;

 protected:
  void Redraw() override { UpdateZorbixStatus(); }
  void ShowNextPoint() override { UpdateZorbixStatus(); }

  virtual void UpdateZorbixStatus();
  virtual bool ZorbixTriggered() const { return clock.ZorbixComes(clock.totalPoints); }
};

// Where the pointers come from, for the summary of the free games.
class SummaryTextHelper : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, triggerPointers, pointersFromFreeGames)); }

  Ref<GenericDataForwarderBase> dataForwarder;
  Ref<Label> triggerPointers, pointersFromFreeGames;

 protected:
  void OnCreated() override { ListenTo(dataForwarder, this, &SummaryTextHelper::DataForwarder_onDataReceived); }
  virtual void DataForwarder_onDataReceived(const ForwarderData& data);
  virtual int GetPointersFromFreeGamesValue(const ForwarderData& data) const;
};

// The free games have the music of the wheel, which goes on there.
class FreeGamesMusicController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bonusMusic)); }

  Ref<AudioClip> bonusMusic;

 protected:
  void OnEnabled() override;

 private:
  void AfterGameLoaded();
};

}  // namespace Games::DZB7_BW
