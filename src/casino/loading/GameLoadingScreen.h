#pragma once

#include "AnimatedProgressBar.h"
#include "casino/popups/PopupLayerComponent.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/TextFieldWrapper.h"

namespace Vorq::Casino {

// The messages that keep the player company while a game loads. Their animation says when all have been seen.
class RotatingLoadingMessages : public Component {
 public:
  void Describe(Fields& fields) override;

  Event<> MessagesCompleteEvent;

 protected:
  void OnCreated() override;

 private:
  void MessagesComplete() { MessagesCompleteEvent(); }

  std::vector<Ref<Label>> mixed;  // they change places, as most games are there before the second one
};

// Covers the screen with the art of a game while that loads. It stays until the game is there and its messages have
// been seen; whoever knows them can skip the rest.
class GameLoadingScreen : public PopupLayerComponent {
 public:
  void Describe(Fields& fields) override;

  // Whether the game is on this device already, or is being downloaded.
  void SetFirstLoad(bool firstLoad);
  // The game has loaded. The screen goes when its sequence is over.
  void Hide() override;
  // The game does not come.
  void ForceHide() { PopupLayerComponent::Hide(); }

  Event<> LoadingSequenceCompleteEvent;  // the game may be seen

 protected:
  void OnCreated() override;
  void Update() override;

 private:
  void ProgressBarFilledHandler();
  void MessagesCompleteHandler();
  void SkipClickHandler(Foundation::IAnalyticButton&) { LoadingSequenceComplete(); }
  void ShowStatus(const std::string& status);
  void OfferToSkip();
  void LoadingSequenceComplete();

  Ref<SceneObject> loadBarContainer;
  Ref<Foundation::AnalyticButton> skipButton;
  Ref<RotatingLoadingMessages> loadingMessages;
  Ref<Foundation::TextFieldWrapper> loadingStatus;  // a picture for each of its three letters

  Ref<AnimatedProgressBar> loadingBar;
  bool allMessagesShown = false, gameLoaded = false, loadingBarFilled = false;
  bool sequenceComplete = false;
};

}  // namespace Vorq::Casino
