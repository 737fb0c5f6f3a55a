#pragma once

#include "ActiveMultipliersDataForwarder.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/steps/Step.h"

namespace Games::ZnKra_5R {

// What the windows beside the reels can be asked for.
enum class ActiveMultiplierUpdateBehavior {
  SwitchToBaseGame,
  SwitchToFreeGames,
  SnapUpdate,
  PreSpin,
  WinCycle,
  SlamWinCycle,
  StartIdle,
  StopIdle,
  Summary,
  StopSummary,
  SnapToFreeGamesMultipliers
};

// The window of one symbol's room.
struct ActiveMultiplierWindow {
  std::string symbolName;
  Ref<SceneObject> symbolTarget;
  Ref<SceneObject> symbolToMove;        // a copy of the symbol, which flies to its room
  Ref<SceneObject> symbolWindowParent;  // is switched on while somebody stays here
  Ref<SceneObject> initialGamesParent;  // says how long, in the spin in which the symbol has won
  Ref<SceneObject> remainingGamesParent;
  Ref<SceneObject> baseGameMultiplierObject, freeGamesMultiplierObject;  // one of them is seen
  Ref<Label> baseGameMultiplierText, freeGamesMultiplierText;            // how much more its wins pay there
  Ref<ParticleSystem> transitionBurstParticleSystem;
  Ref<ParticleSystem> introBurstParticleSystem;
  Ref<Label> remainingSpinsText, remainingSpinsText2;
  Ref<Label> gamesRemainingText;                 // the word after the number
  Ref<SceneObject> spinsParent, lastSpinParent;  // one of them is seen: the number, or what stands there instead of 0
  Ref<ClipPlayer> animationComponent;
  Ref<Clip> introClip, summaryIntroClip;

  void Describe(Fields& fields);

  bool IsShowing() const { return symbolWindowParent && symbolWindowParent->ActiveInScene(); }
  void UpdateGamesRemainingText(int gamesRemaining) const;
  void Play(const Ref<Clip>& clip) const;
  void PlayAnew(const Ref<Clip>& clip) const;
};

// The windows beside the reels. Who wins on the first reel flies to its room, where the light goes on; the windows
// count down before each spin, and the light goes out when a guest has left. Flows and the wheel bonus ask for all that
// here.
class ActiveMultipliersHelper : public Component {
 public:
  void Describe(Fields& fields) override;

  // The callback comes once, when that has been shown.
  void UpdateMultipliers(ActiveMultiplierUpdateBehavior behavior, const Event<>& callback);

  Ref<ActiveMultipliersDataForwarder> activeMultipliersData;
  Ref<FeatureNameDataForwarder> featureNameDataForwarder;
  float preIdleWait = 5;  // seconds
  glm::vec2 endingScale{0.225f, 0.225f};
  float symbolZPosition = -900;
  float timeBetweenWindowUpdatesForTransition = 0.5f;  // seconds
  Ref<Clip> resetClip, loopClip, bounceClip, outroClip;
  Ref<AudioHolder> windowIntroSound;
  std::vector<Ref<AudioHolder>> summaryWindowSounds;     // one for each window that is shown, in turn
  std::vector<Ref<AudioHolder>> windowTransitionSounds;  // likewise
  std::vector<ActiveMultiplierWindow> multiplierWindows;

 protected:
  void OnStarted() override;

 private:
  using Data = ActiveMultipliersDataForwarder;

  void ShowAtOnce();
  void CountDown();
  void ReceiveWinners(const Event<>& received);
  void FindThemInTheirRooms();
  void StartIdle();
  void StopIdle();
  void StopSummary();
  void ShowParty();
  Routine Summary(Event<> shown);
  Routine ChangeOver(bool toFreeGames, Event<> changed);

  void ListenToReels();
  void OnMachineInfoReceived(const Data::States&) { ShowAtOnce(); }
  void MultipliersReceived();
  void BetChanged(int) { ShowAtOnce(); }
  void OnWinsForwarded(const WinList& wins);
  void OnAllReelsStarted() { StopIdle(); }
  void OnAllReelsStopped();

  const Data::MultiplierList* Guests() const;
  int SpinsLeft(const ActiveMultiplierWindow& window) const;
  int MaxSpins(const ActiveMultiplierWindow& window) const;
  // The place of a symbol's window, -1 when it has none.
  int WindowOf(std::string_view symbolName) const;
  Ref<Symbol> SymbolAt(SymbolLocation place) const;
  void SendToWindow(const Symbol& symbol, int index);
  Routine Flight(int index);
  Routine Idle();
  Routine Burst(Ref<ParticleSystem> burst);

  Ref<IReelContainer> baseGameReelContainer, freeGamesReelContainer;
  std::vector<SymbolLocation> symbolWins;  // of the last spin, where they begin
  std::vector<int> objectsInMotion;        // the windows to which somebody flies
  std::vector<RoutineHandle> flights;
  Event<> winnersReceived;
  RoutineHandle idle, summary;
  bool canIdle = false;
  const Owned<ChosenBet> bet = Make<ChosenBet>();
};

// A step that asks the windows for something. It is over when the first thing that it lists has been shown.
class ActiveMultipliersUpdateDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(activeMultipliersHelper, updateTypes)); }

  Ref<ActiveMultipliersHelper> activeMultipliersHelper;  // else that of the game
  std::vector<ActiveMultiplierUpdateBehavior> updateTypes;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void OnActiveMultiplierUpdateComplete();

  bool flowComplete = true;
};

}  // namespace Games::ZnKra_5R
