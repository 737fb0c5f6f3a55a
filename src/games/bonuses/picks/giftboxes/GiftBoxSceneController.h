#pragma once

#include "GiftBoxOfferScreenController.h"
#include "GiftBoxSummaryScreenController.h"
#include "games/core/flow/scenes/SceneControllerBase.h"
#include "games/core/flow/transitions/TransitionController.h"

namespace Games::Shared {

// A gift-box bonus. Each round scrambles the boxes and makes an offer, until one is accepted; then the summary tells
// what it pays. Server and client go through it like this:
//
//   spin reply            the wins and the offer of the first round
//   "TryAgain"            those of the next one, as often as the server allows
//   "TakeOffer"           the bonus is complete, and the game goes where the server says
class GiftBoxSceneController : public SceneControllerBase {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void AllDataForwarded(const std::string& command) override;

  FadingMusic bonusMusic;
  Ref<GiftBoxController> giftBoxController;
  Ref<GiftBoxOfferScreenController> offerScreenController;
  Ref<GiftBoxSummaryScreenController> summaryScreenController;
  Ref<GiftBoxButtonController> buttonController;

 protected:
  void ProcessError(const INetworkData&) override {}

  virtual void OnStartOfferScreen(bool slammed);
  virtual void OnOfferScreenComplete();
  virtual void OnSummaryComplete();
  virtual void RestartGiftBoxCycle();
  virtual void StartBonusMusic();
  virtual void OnBonusMusicLoaded(int, bool) { PlayBonusMusic(); }
  virtual void PlayBonusMusic();
  virtual void StopBonusMusic();
  virtual Routine FadeMusic(float duration, float startVolume, float endVolume);

 private:
  void HearOfferScreen(bool listen);
};

// The way to the bonus and back tells what has been won.
class GiftBoxTransitionController : public TransitionController {
 public:
  void Describe(Fields& fields) override;

  Ref<Label> textArea;
  Ref<GiftBoxDataForwarder> giftBoxBonusDataForwarder;
  Ref<GiftBoxController> giftBoxController;

 protected:
  void OnStarted() override;

 private:
  void ShowCurrentOffer();
  void UpdateGiftBoxes();
};

}  // namespace Games::Shared
