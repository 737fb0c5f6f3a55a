#pragma once

#include "DashButton.h"
#include "base/INetworkData.h"
#include "integration/AssetData.h"

namespace Vorq::Cabinet {

using Integration::INetworkData;

// One of the messages above the dash.
class BetUpMessage : public Component {
 public:
  void Describe(Fields& fields) override;

  void Show();
  void Hide(bool hideImmediate);
  // Seconds until the next message, with or without the time that this one plays.
  float Pause() const { return waitTime; }
  float PauseWhilePlaying() const;

 protected:
  // Its way out is not seen to the end then.
  void OnDisabled() override;

 private:
  void AnimationComplete() { messageContainer->SetActive(false); }

  Ref<Animator> animator;
  Ref<SceneObject> messageContainer;
  float waitTime = 5;
  std::vector<Ref<Clip>> clips;
};

// Shows the player, while nothing else goes on, what a higher bet would bring. The server lists the messages of each
// machine: for each bet from which something is won one that congratulates and one that entices.
class BetUpMessageController : public Component {
 public:
  void Describe(Fields& fields) override;

  // Takes the list from the server's description of a machine.
  void SetData(const INetworkData& messages);
  void SetBetIndex(int betIndex) { currentBetIndex = betIndex; }
  void Hide(bool hideImmediate);
  // A paused controller shows nothing. What is shown already is hidden.
  void Pause();
  void Resume();

  Event<> OnPlay;

 protected:
  void OnStarted() override;
  void OnEnabled() override;

 private:
  struct Message {
    int threshold;
    Ref<BetUpMessage> above, below;
  };

  Ref<BetUpMessage> Load(const std::string& assetId) const;
  Routine ShowMessages(float pause);
  void ShowNext();
  void StartDelay(float pause);

  void DashButtonPressedHandler(Foundation::IAnalyticButton&) { Hide(false); }

  Ref<SceneObject> betUpMessageContainer;
  std::vector<Integration::CabinetInterface::DashButtonType> dashButtonTypes;  // a press of one hides the message
  std::vector<Message> messages;
  size_t currentIndex = 0;
  Ref<BetUpMessage> current;
  int currentBetIndex = 0;
  bool isPaused = false;
  RoutineHandle delay;
};

}  // namespace Vorq::Cabinet
