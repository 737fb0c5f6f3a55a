#pragma once

#include "casino/model/features/IBingoModel.h"
#include "foundation/texts/TextFieldWrapper.h"
#include "foundation/views/AnimatedComponent.h"
#include "foundation/views/SpineAnimatedComponent.h"

namespace Vorq::Casino {

// A ball as it rolls out of the hopper. Its letter and colour are those of its column.
class HopperBingoBall final : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;
  void SetNumber(int number) {
    if (numberText) numberText->SetText(std::to_string(number));
  }

  Event<> EnableInteractionEvent;  // the player has seen it, and the game may go on

 private:
  void EnableInteraction() { EnableInteractionEvent(); }

  Ref<Foundation::TextFieldWrapper> numberText;
};

// The drum with the balls. It lets one out for each play.
class BingoHopper : public Component {
 public:
  void Describe(Fields& fields) override;

  // Without autoHide the ball stays until it is hidden, or the next one comes.
  void PlayBingoBallRedeemedAnimation(const BingoBallData& ball, bool autoHide);
  void HideCurrentBingoBall() {
    if (currentBingoBall) currentBingoBall->Hide();
  }

  // Either may come first.
  Event<> EnableInteraction;
  Event<> HopperBallShown;

 protected:
  void OnEnabled() override;
  void OnRectChanged() override;
  virtual Routine ScaleHopperMask();

 private:
  void BallShownHandler(Foundation::IVisualComponent& ball);
  void BallHiddenHandler(Foundation::IVisualComponent& ball);
  void BallInteractionHandler() { EnableInteraction(); }

  Ref<SceneObject> bingoBallContainer;
  std::vector<Ref<HopperBingoBall>> bingoBalls;  // a template for each column of the card
  Ref<SceneObject> hopperBackground;
  Ref<SpriteMask> hopperMask;
  Ref<HopperBingoBall> currentBingoBall;
  bool autoHideCurrentBingoBall = false;
};

// Flies to the square and stamps it. Where it hits, its animation says "DauberHit".
class BingoDauber final : public Foundation::RandomSpineAnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  using RandomSpineAnimatedComponent::Play;
  void Play() override;

  // What belongs to it on the card and on the pattern beside it: marks on the squares that count, and stamps.
  const Ref<SceneObject>& CardHighlight() const { return cardHighlight; }
  const Ref<SceneObject>& PatternHighlight() const { return patternHighlight; }
  const Ref<RandomSpineAnimatedComponent>& HitStamp() const { return hitStamp; }

  Event<> StampCardEvent;

 protected:
  void AnimationCompleteHandler(TrackEntry& entry) override;
  void AnimationEventHandler(TrackEntry& entry, const ClipEvent& event) override;

 private:
  Ref<SceneObject> cardHighlight, patternHighlight;
  Ref<RandomSpineAnimatedComponent> hitStamp, missStamp;
};

}  // namespace Vorq::Casino
