#pragma once

#include "GiftBoxController.h"
#include "GiftBoxScreenBase.h"
#include "games/core/flow/IOffer.h"
#include "games/core/media/animation/AnimationPlayers.h"

namespace Games::Shared {

// Says which offer is on the table: "first offer", "final offer".
class GiftBoxOfferLabelController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(offerTextArea, offerLabels)); }

  void SetLabel(int offersUsed);
  void Show() { Show(true); }
  void Hide() { Show(false); }

  Ref<Label> offerTextArea;
  std::vector<std::string> offerLabels;  // by the number of replays

 private:
  void Show(bool show);
};

// Puts the offer on the table, next to those before it, and recommends to take it or to try again. The player chooses;
// the last offer is his in any case.
class GiftBoxOfferScreenController : public GiftBoxScreenBase, public virtual IOffer {
 public:
  // The place of one offer. Its texts have a lit and a dim form.
  struct OfferLabel {
    Ref<Label> offerDimText, offerLitText;
    Ref<Label> offerValueDimText, offerValueLitText;
    Ref<Clip> fadeInAnimationClip;
    void Describe(Fields& fields) {
      fields(NAMED(offerDimText, offerLitText, offerValueDimText, offerValueLitText, fadeInAnimationClip));
    }
  };

  void Describe(Fields& fields) override;

  bool WaitsForThePlayer() const override { return isChoosing; }
  SceneObject* WhatToTouch() const override;

  virtual void ScrambleStarted();
  virtual void StartOfferScreen(bool slammed);

  Event<> GiftBoxOfferScreenCompleteEvent;  // the prize is won
  Event<> RestartGiftBoxCycleEvent;         // the player tries again

  Ref<GiftBoxController> giftBoxController;
  Ref<GiftBoxOfferLabelController> offerLabelController;
  Ref<SceneObject> offerTextObject;  // for games
  Ref<SceneObject> tryAgainTextObject, acceptOfferTextObject;
  Ref<AnimationPlayer> offerLabelsAnimationPlayer;
  Ref<AnimationPlayer> recommendationAnimationPlayer;
  Ref<Clip> offerToTryAgainClip, tryAgainToOfferClip, offerToAcceptClip, acceptToOfferClip, offerAcceptedClip;
  std::vector<OfferLabel> offerLabels;
  bool flashWinMeterWithNag = false;
  float nagWaitTime = 5;                // in seconds; who hesitates that long is reminded
  float nagInterval = 1;                // in seconds
  std::vector<int> thresholdsPerRound;  // from which offer on taking it is recommended, by the number of replays
  float holdFinalOfferTime = 3;         // in seconds
  float winRollupDuration = 1;          // in seconds

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void OnTakeOfferPressed();
  virtual void OnTryAgainPressed();
  virtual void OnSpinResultReceived();

  virtual void PlayAnimation(const Ref<Clip>& clip, const Event<>& callback = {});
  virtual void ResetAnimation(const Ref<Clip>& clip, float time);
  virtual void PlayOfferToTryAgain() { PlayRecommendation(offerToTryAgainClip); }
  virtual void PlayTryAgainToOffer() { PlayRecommendation(tryAgainToOfferClip); }
  virtual void PlayOfferToAccept() { PlayRecommendation(offerToAcceptClip); }
  virtual void PlayAcceptToOffer() { PlayRecommendation(acceptToOfferClip); }
  virtual void PlayOfferAccepted() { PlayAnimation(offerAcceptedClip); }

  virtual void RollupComplete();
  virtual void RegisterButtonEvents();
  virtual void UnregisterButtonEvents();
  virtual void EnableButtons() { EnableChoices(true); }
  virtual void DisableButtons() { EnableChoices(false); }

  virtual void LightCurrentOffer();
  virtual void DimOffers();
  virtual void DisplayOffer(int offerIndex);
  // Goes from the neutral state to the recommendation, or back.
  virtual void DisplayRecommendation(bool showOfferText);
  virtual bool DetermineRecommendation() const;
  virtual void UpdateGiftBoxParams();
  virtual void ResetOfferText();
  virtual void UpdateOfferValues();

  virtual void StartNag() { StartRoutine(Nag()); }
  virtual void StopNag();
  virtual Routine WaitForWinRollup();
  virtual Routine Nag();
  virtual Routine HoldFinalOffer();

 private:
  void PlayRecommendation(const Ref<Clip>& clip);
  Routine HearTakeOffer();
  void EnableChoices(bool enable);
  void Choose(const char* message);
  Ref<SceneObject> RecommendedText() const {
    return DetermineRecommendation() ? acceptOfferTextObject : tryAgainTextObject;
  }

  int replaysUsed = 0;
  std::int64_t totalOfWins = 0;
  bool shuffleSlammed = false;
  bool nagPlaying = false;
  bool isChoosing = false;
};

}  // namespace Games::Shared
