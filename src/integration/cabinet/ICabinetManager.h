#pragma once

#include "CustomRollup.h"
#include "DashButtonType.h"
#include "GamePanel.h"
#include "IDashButtonManager.h"
#include "MediaContainer.h"
#include "PanelRemotes.h"
#include "WinThresholds.h"
#include "base/INetworkData.h"

namespace Integration::CabinetInterface {

// The bet as it stands on the dash, for the spin request.
struct DashConfiguration {
  bool AutoPlayEnabled = false;
  int BaseBet = 0;
  int BetIndex = 0;  // of the dash
  bool FreePlay = false;
  bool IsMaxBet = false;
  int NumLines = 0;
  int ServerBetIndex = 0;  // the same bet as the server counts
  std::int64_t TotalWager = 0;
  std::int64_t WagerPerLine = 0;
};

// What a game tells the dash after a spin.
struct SpinResult {
  double TotalWinnings = 0;
  double SpinWinnings = 0;
  bool FreePlay = false;
  int WinThreshold = 0;
  bool IsPart = false;  // of what has been paid: the player sees the rest later
};

// The cabinet that stands around every game: the dash with bet, spin and win meter, the layout of the screen's panels,
// and the game's window. Casino and games reach all of it here.
class ICabinetManager : public Single<ICabinetManager> {
 public:
  virtual ~ICabinetManager() = default;

  // Loads the cabinet. The events tell when it stands or could not be loaded; it may then be asked again.
  virtual void Init() = 0;
  // Whether it stands. Before that there is no dash.
  virtual bool IsInitialized() const = 0;
  Event<> CabinetManagerInitializedEvent;
  Event<> CabinetManagerInitializationFailedEvent;

  // The buttons of the dash, for whoever has to know how one stands or wants to use it.
  virtual Ref<IDashButtonManager> DashButtons() const = 0;
  // The panels into which the screen is divided.
  virtual Ref<IPanelLayoutManager> PanelLayoutManager() const = 0;
  // The window in which the game is seen.
  virtual Ref<IGamePanelManager> GamePanelManager() const = 0;

  // The dash

  // Brings the dash and the game's window onto the screen, once a game is there.
  virtual void ShowCabinet() = 0;
  // Takes both off the screen again.
  virtual void HideCabinet() = 0;
  // Gives the dash to the player. If auto-play is on and allowed to, it spins in the next frame, when all have done
  // their part in this one: by then the dash may have been taken again, and the game be busy.
  virtual void EnableDash(bool allowSpinStart) = 0;
  // Takes the dash from the player, for as long as something else has the floor.
  virtual void DisableDash() = 0;
  // Whether the player has it, and may spin. While the reels turn he can only stop them.
  virtual bool IsDashEnabled() const = 0;
  // Switches off all buttons but that for the spin.
  virtual void DisableNonSpinButtons() = 0;
  // Lets the dash speak again, after DisablePopups.
  virtual void EnablePopups() = 0;
  // Silences the tooltips and messages of the dash, which would cover what the game shows.
  virtual void DisablePopups() = 0;
  // Forgets the closed game.
  virtual void ClearDashController() = 0;
  // Whether the player is between two scenes of the game.
  virtual bool Transitioning() const = 0;
  // Says so, for all that should wait until the next scene is there.
  virtual void SetTransitioning(bool transitioning) = 0;
  // Tells the dash that the next spins cost nothing: the bet can't be changed meanwhile.
  virtual void SetFreePlay(bool freePlay) = 0;
  // Shows a new player where to press.
  virtual void ShowOnboardingAnimation() = 0;
  // Writes a text of the dash in the game's own letters.
  virtual void SetDashFont(DashTextField field, const MediaContainer& media) = 0;
  // A place on the dash for something of the game's own.
  virtual Ref<SceneObject> ExternalModuleContainer() const = 0;
  // Opens that place.
  virtual void ShowExternalModule(bool animate) = 0;
  // Closes it.
  virtual void HideExternalModule(bool animate) = 0;

  Event<> ShowGameInfoEvent;                    // the player wants to read the rules
  Event<> SpinButtonIdleAnimationStartedEvent;  // the button draws attention to itself
  Event<> DisablePopupsEvent;

  // The bet

  // All that the dash says of the next spin: the bet, and who plays.
  virtual DashConfiguration GetCurrentDashConfiguration() const = 0;
  // The chosen bet on all lines, without what it costs besides to play for the jackpots.
  virtual std::int64_t GetCurrentTotalWager() const = 0;
  // Chooses the bet for the player: that of free games that he comes back to, for example. "showQualifying" explains
  // what it takes part in; "onlySetCurrentIndex" leaves the buttons as they are.
  virtual void SetBetIndex(int betIndex, bool showQualifying, bool onlySetCurrentIndex) = 0;
  // Lowers the bet until the player can pay for it.
  virtual void SetBetIndexToPlayableAmount(std::int64_t balance) = 0;
  // Takes from the server which bets are open, and which play for the jackpots.
  virtual void SetDashJackpotConfigData(const INetworkData& data) = 0;
  // Offers bets above the usual maximum, or ends the offer.
  virtual void ShowSuperBet(bool show) = 0;
  // Lets the button for a higher bet look as if it led further, or not.
  virtual void UpdateIncrementButtonSkin() = 0;
  // The same for a lower bet.
  virtual void UpdateDecrementButtonSkin() = 0;

  Event<int, bool> BetIndexChangedEvent;    // the index, and whether it is the maximum bet
  Event<bool> IncrementButtonChangedEvent;  // whether it stands for the maximum bet now

  // The spin

  // The reels start: ends the count of the last win, and closes the dash until the reply is there.
  virtual void SpinSequenceStarted() = 0;
  // The reply is there, and all parts of the game know it: from now on the button stops the reels.
  virtual void AllDataReceived() = 0;
  // Ends the player's auto-play. That of the game goes on.
  virtual void StopAutoPlay() = 0;

  Event<> StartSpinEvent;  // a spin is wanted, by the player or by auto-play
  Event<> SlamSpinEvent;   // the player wants the reels to land at once

  // What a game takes over

  // Spins by itself, as in free games, or forbids auto-play. Without a value the player's own wish counts again.
  virtual void SetGameControlledAutoPlay(std::optional<bool> enable, bool performSpinImmediately) = 0;
  // Claims the button and switches it on or off; without a state it is given back.
  virtual void SetGameControlledBehavior(ControlCategory category, DashButtonType controlType,
                                         std::optional<bool> activeState) = 0;
  // Gives the button pictures of the game's own; without any it goes back to its own.
  virtual void SetGameControlledSkin(ControlCategory category, DashButtonType controlType,
                                     const std::vector<MediaContainer>& media) = 0;
  // Gives the button one of the looks that the dash has for it, by its name; without a name its own.
  virtual void SetDashButtonSkin(ControlCategory category, DashButtonType type, const std::string& skinName) = 0;
  // Lets the spin button look the same whatever happens, until the name is empty again.
  virtual void SetForceSpinButtonTextureName(const std::string& name) = 0;

  Event<DashButtonType> GameControlInvokedEvent;  // a click on a button that the game holds
  Event<bool> GameControlledAutoPlayEvent;        // whether the game spins by itself now
  Event<DashButtonType> EnablingControlEvent;     // the player is about to have the button back

  // The win meter

  // Says what the meter counts next.
  virtual void SetSpinResult(const SpinResult& spinResult) = 0;
  // Changes only the amounts of that.
  virtual void SetRollupAmount(std::int64_t spinWinnings, std::int64_t totalWinnings) = 0;
  // Counts the win up, and says how many seconds that takes.
  virtual float PlayWinRollupAnimation() = 0;
  // Brings the count to its end at once, for a player who doesn't want to wait.
  virtual void SlamRollup() = 0;
  // Ends the celebration around the meter. The count itself goes on.
  virtual void StopWinRollupAnimation() = 0;
  // Takes a count for ended that nobody will see to its end.
  virtual void ResetWinAnimation() = 0;
  // Whether a win is being counted.
  virtual bool WinAnimationPlaying() const = 0;
  // Switches the counts off, where the game has another way to show its wins. The coins are then the player's at once.
  virtual void SetRollupEnabled(bool rollupEnabled) = 0;
  // Counts on from what the feature has won so far, instead of from 0 with each spin.
  virtual void SetIncrementScore(bool incrementScore) = 0;
  // Whether the next spin clears the meter. Among free games the total stays.
  virtual void SetFadeOutWinOnNewSpin(bool fadeOutWinOnNewSpin) = 0;
  // Shows a factor instead of coins: "5x".
  virtual void SetUseMultiplierInWinMeter(bool useMultiplier) = 0;
  // Empties the meter at once.
  virtual void ClearWinMeter() = 0;
  // Empties it gently.
  virtual void FadeOutWinMeter() = 0;
  // Lets the win blink, for so many seconds or until it is told to stop.
  virtual void FlashWinMeter(bool flash, float interval, float flashDuration) = 0;
  // Where it stands on the screen, for coins that fly from there.
  virtual Rect DashWinMeterBounds() const = 0;
  // Keeps the next count silent, where the game has sounds for it.
  virtual void MuteRollupSounds(bool muteRollup) = 0;
  // Gives all counts the game's own sound, and another one for their end.
  virtual void SetCustomRollupSounds(Ref<AudioClip> rollup, Ref<AudioClip> terminator) = 0;
  // Goes back to the sounds of the cabinet.
  virtual void ClearCustomRollupSounds() = 0;
  // Gives wins of one size sounds of their own. Those of the highest priority are heard.
  virtual void AddCustomRollupSound(const Counted<CustomRollup>& rollupToAdd) = 0;
  // Takes them away again.
  virtual void RemoveCustomRollupSound(const Counted<CustomRollup>& rollupToRemove) = 0;
  // Says from how many bets on a win counts as great, and is celebrated so.
  virtual void AddWinThresholds(Ref<WinThresholds> newWinThresholds) = 0;
  // Goes back to what counted before.
  virtual void RemoveWinThresholds(Ref<WinThresholds> winThresholdsToRemove) = 0;

  Event<float> WinRollupStartedEvent;  // how many seconds it takes
  Event<bool> WinRollupCompleteEvent;  // whether it was cut short
};

}  // namespace Integration::CabinetInterface
