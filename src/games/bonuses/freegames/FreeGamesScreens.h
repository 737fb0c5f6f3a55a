#pragma once

#include "FreeGamesParametersForwarder.h"
#include "games/core/dash/slams/TouchSlammableDelayController.h"
#include "games/core/flow/IOffer.h"
#include "games/core/summary/SummaryScreenController.h"

// What the player sees around his free games: how many he has won, that there are more, and what they have paid.
namespace Games::Shared::FreeGames {

// Waits for a tap on the game or for the spin button.
class PressToStartController : public Component, public virtual IOffer {
 public:
  void Describe(Fields& fields) override;
  bool WaitsForThePlayer() const override { return lookForInput; }

  virtual void Enable(bool enableInput);
  virtual void RequestSpinButton(bool requestControl);

  Event<> InputReceived;

  TapArea taps;
  Ref<TexturedDashButtonController> dashButtonController;

 protected:
  virtual void InputFound() { InputReceived(); }
  void Update() override;

 private:
  bool lookForInput = false;
};

// Tells how many free games there are. Where it has something to show meanwhile, the player starts them himself, or
// they start when he hesitates.
class IntroScreenController : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  std::vector<Ref<SceneObject>> objectsToDisable;
  DelayObject introMono, idleMono, outroMono;
  Ref<Label> initiatedGamesText;
  std::vector<Ref<Label>> multipleinitiatedGamesText;
  Ref<PressToStartController> pressToStartController;
  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;

 protected:
  void OnStarted() override;

  virtual void PlayIntro();
  // Writes how many there are.
  virtual void TellGames();
  virtual void WaitForInput();
  virtual Routine AutoStartFreeGames(float delay);
  virtual void PressToStartController_InputReceived();
  virtual void PlayOutro();
  virtual void OutroComplete() { InterruptReset(true); }
  virtual void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) { freeGamesData = parameters; }

  IFreeGamesParameters freeGamesData;

 private:
  // What still goes on after an interrupt leads nowhere.
  void IntroFinished(IDelayElement&) {
    if (isPlaying) WaitForInput();
  }
  void OutroFinished(IDelayElement&) {
    if (isPlaying) OutroComplete();
  }
  void StopWaiting();

  DelayCallback waiting;
  bool isPlaying = false;
};

// Shows a picture for a number of free games instead of writing it.
class Vesk7IntroScreenController : public IntroScreenController {
 public:
  struct FreeGamesLabel {
    int numberOfFreeGames = 0;  // 0 is a text, for numbers without a picture
    Ref<SceneObject> LabelImage;
    void Describe(Fields& fields) { fields(NAMED(numberOfFreeGames, LabelImage)); }
    // One of them.
    static void Show(const std::vector<FreeGamesLabel>& labels, std::int64_t freeGames);
  };

  void Describe(Fields& fields) override;

  std::vector<FreeGamesLabel> freeGamesAwarded;

 protected:
  void PlayIntro() override;
};

// Tells that a free game has won more of them, or that there cannot be more.
class RetriggerScreenController : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  DelayObject standardRetriggerScreenMono, limitRetriggerScreenMono;
  std::vector<Ref<Label>> numGamesRetriggeredText, maxFreeGamesText;
  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;

 protected:
  void OnCreated() override;

  virtual void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters);
  virtual void ExecuteDelayFinished(const DelayCallback& delayFinished) { delayFinished(*this); }

  std::optional<DelayObject> currentScreenDelay;  // nothing before the first reply
};

// Tells what the free games have paid.
class SummaryScreenController : public SummaryScreenControllerBase {
 public:
  void Describe(Fields& fields) override;

  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;

 protected:
  void OnStarted() override;
  std::int64_t GetWinAmount() const override { return freeGamesData.TotalBonusWin; }
  virtual void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) { freeGamesData = parameters; }

  IFreeGamesParameters freeGamesData;
};

// Free games that were won several times at once pay as often. The screen shows how that comes to the total.
class MultiInitiationSummaryScreenController : public SummaryScreenController, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void ForwardData(const INetworkData& count) override;

  Ref<Label> unmultipliedValue, initiatingWaysValue;

 protected:
  int initiations = 1;
};

// Stays for a second at least, whatever the player does.
class Vesk7SummaryScreenController : public SummaryScreenController {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

 private:
  Routine InterruptWhenAllowed(bool callDelayFinished);

  double canBeInterruptedFrom = 0;
};

}  // namespace Games::Shared::FreeGames
