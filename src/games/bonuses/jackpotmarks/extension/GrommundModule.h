#pragma once

#include "MarkPlaces.h"
#include "games/bonuses/jackpotmarks/FirstLook.h"
#include "games/bonuses/jackpotmarks/JackpotCelebration.h"
#include "games/bonuses/jackpotmarks/JackpotMarkController.h"
#include "games/bonuses/jackpotmarks/MarkFade.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/data/conditions/DataParsingConditionals.h"
#include "integration/cabinet/CustomRollup.h"

// The parts of the extension with the jackpots on the reels. Each takes what it needs of the game from the blueprint.
namespace Games::Shared {

// Whether the jackpots can be won with the bet.
class GrommundAvailability : public JackpotAvailability, public virtual IDynamicExtensionBlueprintInitializer {
 public:
  void Initialize(IDynamicExtensionBlueprint& blueprint) override;
};

// Passes in the scene of the game for which the extension was built.
class GrommundLocationCondition : public DataParsingGameLocationConditional,
                                  public virtual IDynamicExtensionBlueprintInitializer {
 public:
  void Initialize(IDynamicExtensionBlueprint& blueprint) override;
};

// Adds what the jackpots have to say to the messages of the game. How they begin tells how many jackpots there are.
class GrommundSceneController : public Component, public virtual IDynamicExtensionBlueprintInitializer {
 public:
  void Describe(Fields& fields) override;
  void Initialize(IDynamicExtensionBlueprint& blueprint) override;

  Ref<SceneObject> ReelPositionParent() const { return reelPositionParent; }
  const std::vector<OverlayPosition>& ReelStopPositions() const { return reelStopPositions; }
  bool Initialized() const { return initialized; }

  Ref<SceneObject> reelPositionParent;
  Ref<GrommundDataForwarder> dataForwarder;
  Ref<SceneObject> initiation3ProgMessageParent, initiation4ProgMessageParent, initiation5ProgMessageParent;
  std::vector<Ref<MessageCycleMessage>> gmjMessages;

 protected:
  void OnCreated() override;
  // Places of the extension's own where the game has its places for marks, for whatever it wants to show there.
  virtual void GenerateOverlayPositionsList(const std::vector<OverlayPosition>& overlayPositions);

 private:
  void DataHandler();

  std::vector<OverlayPosition> reelStopPositions;
  bool initialized = false;
};

class GrommundOverlayController : public JackpotMarkController, public virtual IDynamicExtensionBlueprintInitializer {
 public:
  GrommundOverlayController() { allowOverlaysOnGhosts = false; }
  void Describe(Fields& fields) override;
  void Initialize(IDynamicExtensionBlueprint& blueprint) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<AudioHolder> winVoiceOverSound;
  std::vector<GrommundOverlayPlacementObject> overlayPlacers;  // the first one that has a place for it counts
  Ref<GrommundOverlay> triggerSymbol;                          // the first mark of a spin
  std::vector<Ref<GrommundOverlay>> progressiveOverlays;       // those that say which jackpot it is
  std::vector<Ref<AudioHolder>> rollupSounds, terminatorSounds;

 protected:
  void OnStarted() override;
  virtual void OnGMJDataReceived() { UpdateGrommundData(); }
  virtual void UpdateGrommundData();

  void OnReelBounceStarted(int reelIndex) override;
  void ApplyOverlayPosition(OverlayPlacement placement, Ref<JackpotMark>& overlay) override;
  std::vector<Ref<JackpotMark>> AllMarks() const override;
  int ColumnOf(int reelIndex) const override;
  void AddRollupSounds() override;
  void RemoveRollupSounds() override;
  void PlayVoiceOver() override;

  std::vector<Ref<IReel>> possibleReels;  // for each column the one that may carry a mark

 private:
  void DataHandler();
  void AllReelsStoppedHandler() { hasNews = false; }

  bool hasNews = false;  // of marks, for the reels that are about to land
  std::vector<OverlayPosition> reelStopPositions;
  Counted<Integration::CabinetInterface::CustomRollup> customRollupSounds;  // while the dash has them
};

class GrommundCelebrationController : public JackpotCelebration,
                                      public virtual IAllDataForwardedListener,
                                      public virtual IDynamicExtensionBlueprintInitializer {
 public:
  void Describe(Fields& fields) override;
  void Initialize(IDynamicExtensionBlueprint& blueprint) override;
  void AllDataForwarded(const std::string& command) override;
  void LateUpdate() override;  // they stay on their reels when the screen turns

  void Play() override;
  virtual void SnapOff() { ResetCelebration(); }

  Ref<SceneObject> reelFxRoot;  // what each light is a copy of

 protected:
  virtual void InitializeReelFxObjects(const std::vector<Ref<SceneObject>>& reelFxPositions);

 private:
  void SpinHandler();
  void RulesHandler() { Stop(); }

  std::vector<Ref<SceneObject>> places;
  std::vector<LiesOver> placements;
  bool dataFromMachineInfo = false;
};

// Has the jackpots' messages begin anew when the player looks at the game for the first time, and whenever a condition
// changes. They are gone as long as the game has no room for them.
class GrommundMessageHandler : public Component, public virtual IDynamicExtensionBlueprintInitializer {
 public:
  void Describe(Fields& fields) override;
  void Initialize(IDynamicExtensionBlueprint& blueprint) override;

  ConditionObject restartCondition;
  Ref<SetableCondition> grommundJackpotResetCondition;  // passes until they have had their turn
  Ref<SceneObject> messagesParent;

 protected:
  void OnCreated() override;
  virtual void ClearJackpotResetCondition();
  virtual void ConditionChanged(bool) { RestartDelayController(); }
  virtual void MessagesCanCycleConditionOnConditionChangedEvent(bool passes);

 private:
  void RestartDelayController();
  void ClearHandler() { ClearJackpotResetCondition(); }
  void RestartHandler(bool passes) { ConditionChanged(passes); }
  void RoomHandler(bool passes) { MessagesCanCycleConditionOnConditionChangedEvent(passes); }

  const Owned<FirstLook> firstLook = Make<FirstLook>();
  Ref<Shared::MessageCycleManager> messageCycleManager;
  ConditionObject messagesCanCycleCondition;
};

// Fades the marks on certain reels. Flows of the game reach it by a name, through a DelayedGMJOverlayFade.
class GrommundFadeOverlays : public MarkFade {
 public:
  GrommundFadeOverlays() { playType = GMJPlayType::KingStackFade; }
  void Describe(Fields& fields) override { fields(NAMED(overlayController)); }

  void ClearList() { reelsToFade.clear(); }
  void AddToList(int index, bool clearList) { AddToList(std::vector{index}, clearList); }
  void AddToList(const std::vector<int>& indexes, bool clearList);
  void SetPlayType(GMJPlayType type) { playType = type; }

  Ref<GrommundOverlayController> overlayController;

 protected:
  std::vector<int> Reels() const override { return reelsToFade; }
  float Fade(int reel) override;
  void Rest() override;

 private:
  float Play(GrommundOverlay& mark, bool snap) const;

  std::vector<int> reelsToFade;
  std::vector<Ref<GrommundOverlay>> currentlyPlayingOverlays;
};

class DelayedGMJOverlayFade : public MarkFade {
 public:
  DelayedGMJOverlayFade() { playType = GMJPlayType::KingStackFade; }
  void Describe(Fields& fields) override;

  Ref<IDynamicExtensionBuilder> dynamicExtensionBuilder;
  std::string dynamicExtensionDelayName = "FadeGMJDelay";

 protected:
  Ref<GrommundFadeOverlays> DynamicExtensionFadeDelay();
  void Perform() override;
  void Rest() override;
  float Fade(int) override { return 0; }

 private:
  void FadeHandler(IDelayElement&) { Finish(); }

  Ref<GrommundFadeOverlays> dynamicExtensionFadeDelay;
};

// Celebrates a jackpot among the wins of the game.
class GrommundWinCycleController : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(celebrationController, overlayController)); }
  void Cleanup() override;

  Ref<GrommundCelebrationController> celebrationController;
  Ref<GrommundOverlayController> overlayController;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
