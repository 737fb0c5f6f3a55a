#pragma once

#include "engine/input/Collider2D.h"
#include "engine/input/IColliderHandler.h"
#include "games/core/flow/IOffer.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/meters/TextMeters.h"

namespace Games::QmblDrr_5R {

using namespace Shared;

enum class QuimbleDarroPickType { Credits, QuattrixJackpot, RichesJackpot, AdditionalPicks };

// What one grab brings: coins, a jackpot, or further grabs.
struct QuimbleDarroPickValue {
  std::int64_t PickValue = 0;
  QuimbleDarroPickType PickType = QuimbleDarroPickType::Credits;

  bool IsJackpot() const {
    return PickType == QuimbleDarroPickType::QuattrixJackpot || PickType == QuimbleDarroPickType::RichesJackpot;
  }
};

// The air full of money. Wherever the player touches it, as often as he likes, he grabs something.
class QuimbleDarroPickButton final : public Component, public virtual IColliderHandler, public virtual IOffer {
 public:
  void Describe(Fields& fields) override;

  void Initialize(const Ref<Camera>& camera) { displayCamera = camera; }
  bool Enabled() const;
  void Enable(bool enable);
  bool WaitsForThePlayer() const override;
  void OnColliderDown() override;

  Event<glm::vec2> OnPickMade;  // where, in the world

  Ref<Collider2D> buttonCollider;  // else that of the same object

 private:
  Ref<Collider2D> Area() const;

  Ref<Camera> displayCamera;
};

// What a grab has brought. It appears where the player has touched, and may fly away from there.
class QuimbleDarroAward final : public Component {
 public:
  struct AwardMovement {
    void Describe(Fields& fields) { fields(NAMED(duration, maxMovement, endingPositionReference, applicableAwards)); }
    bool AppliesTo(QuimbleDarroPickType type) const {
      return applicableAwards.empty() || std::ranges::count(applicableAwards, type) > 0;
    }
    glm::vec3 EndFrom(glm::vec3 start) const;

    float duration = 0;
    float maxMovement = 0;  // 0: any way
    Ref<SceneObject> endingPositionReference;
    std::vector<QuimbleDarroPickType> applicableAwards;  // none stands for all
  };

  void Describe(Fields& fields) override;

  void Perform(const QuimbleDarroPickValue& pickValue, glm::vec2 position);
  void Slam(bool invokeEvent);

  Event<QuimbleDarroAward&> OnPresentationComplete;
  QuimbleDarroPickValue PickValue;

  Ref<Label> creditDisplay;
  Ref<SceneObject> quattrixJackpotDisplay, richesJackpotDisplay, additionalPicksDisplay;
  Ref<Clip> introAnimation, outroAnimation;
  float valueHold = 0.5f;  // seconds between the two
  std::vector<AwardMovement> awardMovements;

 private:
  Routine Animate(Ref<ClipPlayer> player);
  Routine Move();
};

// All that has been grabbed and is still in the air.
class QuimbleDarroAwardPool final : public Component {
 public:
  void Describe(Fields& fields) override { fields("template, cloneParent", pattern, cloneParent); }

  void Perform(const QuimbleDarroPickValue& pickValue, glm::vec2 position);
  void SlamAll(bool invokeIndividualEvents, bool invokeFinalEvent);
  void Cleanup() { SlamAll(false, false); }
  bool HasActiveAwards() const { return !activeAwards.empty(); }

  Event<const QuimbleDarroPickValue&, bool> OnAwardPresentationComplete;  // and whether it was cut short
  Event<bool> OnAllPresentationComplete;

  Ref<QuimbleDarroAward> pattern;
  Ref<SceneObject> cloneParent;

 private:
  void AwardShown(QuimbleDarroAward& award);

  std::vector<Ref<QuimbleDarroAward>> activeAwards;
};

// Counts what has been grabbed, with a sound on the way and one at the end.
class QuimbleDarroWinMeter final : public TextRollupMeter {
 public:
  QuimbleDarroWinMeter();
  void Describe(Fields& fields) override;

  // It only counts up. What is not higher is shown at once.
  void SetDisplay(std::int64_t value, bool rollUp, float customRollupDuration = 0,
                  const Ref<AudioHolder>& loopingAudio = {}, const Ref<AudioHolder>& terminatorAudio = {});
  void AddToDisplay(std::int64_t value, bool rollUp) { SetDisplay(Target() + value, rollUp); }
  std::int64_t Target() const { return displayEndValue; }
  void InterruptReset(bool callDelayFinished) override;

  Event<std::int64_t> OnRollupComplete;

  bool showZero = false;
  Ref<AudioHolder> rollupLoopingAudio, rollupTerminatorAudio;

 protected:
  void UpdateTextValue(std::int64_t value, bool keepZeros) override;

 private:
  void SetRollupAudio(const Ref<AudioHolder>& loopingAudio, const Ref<AudioHolder>& terminatorAudio);

  Ref<AudioHolder> loop, terminator;  // of this count
  bool counts = false;
};

}  // namespace Games::QmblDrr_5R
