#pragma once

#include "GiftBoxScreenBase.h"
#include "games/core/media/animation/AnimationPlayers.h"

namespace Games::Shared {

// Shows what the accepted offer is worth, and counts it onto the meter of the dash.
class GiftBoxSummaryScreenController : public GiftBoxScreenBase {
 public:
  void Describe(Fields& fields) override;

  virtual void Show(bool show) { Owner().SetActive(show); }
  virtual void UpdateSummaryInfo();
  virtual void StartSummaryDisplay(const Event<>& summaryCompleteCallback);

  Ref<Label> boxAwardText, lineBetText, currentOfferValue;
  FadingMusic summaryMusic;
  GameLayerAudioPlayer summaryDisplayedSound;
  Ref<SceneObject> summaryScreenParentObject;
  Ref<Sprite> maxBetDimSprite;    // the button for another try looks like this meanwhile
  Ref<Sprite> tryAgainDimSprite;  // and like this afterwards
  Ref<AnimationPlayer> summaryScreenAnimationPlayer;
  std::string offersFadeOut = "OffersFadeOut";  // for games
  std::string offerAccepted = "OfferAccepted";
  std::string totalWinFlash = "TotalWinFlash";
  float summaryUpTime = 5;  // in seconds

 protected:
  void OnCreated() override { Show(false); }
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void SlamSummaryScreen();
  virtual void OnSummaryMusicLoaded(int clipId, bool loaded);
  virtual void ShowFinalSummary();
  virtual void OfferAcceptedFadedIn();
  virtual void SummaryComplete();
  virtual Routine WaitToFlash();
  virtual Routine FadeMusic(float duration, float startVolume, float endVolume);

 private:
  Event<> summaryCompleteAction;
  bool summaryScreenSlammed = false;
};

}  // namespace Games::Shared
