/*
 * Ties the parts of the jackpot marks to the game that they are loaded into: availability,
 * messages, marks, lights, fades and the win cycle. The Initialize methods take what they need
 * from the blueprint, and several subscribe to the game's events there. Forwarded data then
 * decides which messages fit, which mark stands for which level and on which reels marks may lie,
 * while reel events make marks land and put the lights out. The fades and the win cycle hold no
 * game data of their own; they drive the marks' controller and, in the win cycle, the lights as
 * well.
 */
#include "GrommundModule.h"

#include "base/commands/play/Machines.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::CabinetInterface::CustomRollup;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<GrommundAvailability> registeredGrommundAvailability;
static const Registered<GrommundLocationCondition> registeredGrommundLocationCondition;
static const Registered<GrommundSceneController> registeredGrommundSceneController;
static const Registered<GrommundMessageHandler> registeredGrommundMessageHandler;
static const Registered<GrommundOverlayController> registeredGrommundOverlayController;
static const Registered<GrommundCelebrationController> registeredGrommundCelebrationController;
static const Registered<GrommundFadeOverlays> registeredGrommundFadeOverlays;
static const Registered<DelayedGMJOverlayFade> registeredDelayedGMJOverlayFade;
static const Registered<GrommundWinCycleController> registeredGrommundWinCycleController;

// Gives null for a blueprint of another type, which the Initialize methods take as their cue to
// leave.
static GrommundDynamicExtensionBlueprint* GameOf(IDynamicExtensionBlueprint& blueprint) {
  return dynamic_cast<GrommundDynamicExtensionBlueprint*>(&blueprint);
}

void GrommundAvailability::Initialize(IDynamicExtensionBlueprint& blueprint) {
  const auto game = GameOf(blueprint);
  if (!game) return;
  // OnDisabled still sees the old name and OnEnabled the new one. Were the name changed first,
  // OnDisabled would work with one that OnEnabled has never seen. When this isn't running, only
  // the name is set.
  if (Running()) OnDisabled();
  gameNameProgressive = game->GameName;
  if (Running()) OnEnabled();
}

void GrommundLocationCondition::Initialize(IDynamicExtensionBlueprint& blueprint) {
  const auto game = GameOf(blueprint);
  // The scene is added to the locations already listed, and only once however often this is
  // called.
  if (!game || game->BuilderSceneName.empty()) return;
  if (std::ranges::count(applicableLocations, game->BuilderSceneName) == 0) {
    applicableLocations.push_back(game->BuilderSceneName);
  }
}

// What they have to say

void GrommundSceneController::Describe(Fields& fields) {
  fields(NAMED(reelPositionParent, dataForwarder, initiation3ProgMessageParent, initiation4ProgMessageParent,
               initiation5ProgMessageParent, gmjMessages));
}

void GrommundSceneController::OnCreated() {
  if (dataForwarder) dataForwarder->GrommundDataReceivedEvent.Add(this, &GrommundSceneController::DataHandler);
}

void GrommundSceneController::DataHandler() {
  // Counts along with the loop, so the three parents stand for 3, 4 and 5 levels. With four active
  // levels only the second is shown; with two or six none is. A missing parent is counted too, so
  // that the others keep their numbers.
  int levels = 3;
  for (const auto& parent :
       {initiation3ProgMessageParent, initiation4ProgMessageParent, initiation5ProgMessageParent}) {
    if (parent) parent->SetActive(dataForwarder->NumActiveLevels() == levels);
    ++levels;
  }
}

void GrommundSceneController::Initialize(IDynamicExtensionBlueprint& blueprint) {
  // A second call would add the messages and positions again. The flag is raised before the
  // blueprint is looked at, so even a first call with another type of blueprint uses up the one
  // chance.
  if (std::exchange(initialized, true)) return;
  const auto game = GameOf(blueprint);
  if (!game) return;
  if (game->MessageCycleManager) game->MessageCycleManager->AddMessages(gmjMessages);
  GenerateOverlayPositionsList(game->OverlayPositions);
}

// Rebuilds the game's columns below reelPositionParent, as children with the names Reel0,
// Position0 and so on. They take the game's places as they are at this moment and don't follow
// them afterwards.
void GrommundSceneController::GenerateOverlayPositionsList(const std::vector<OverlayPosition>& overlayPositions) {
  if (!reelPositionParent) return;
  for (const OverlayPosition& column : overlayPositions) {
    SceneObject& reel = reelPositionParent->AddChild("Reel" + std::to_string(reelStopPositions.size()));
    // This reference is good only until the next column is appended, since the vector may then
    // move its elements.
    auto& places = reelStopPositions.emplace_back().reelPositions;
    for (const Ref<SceneObject>& gamePlace : column.reelPositions) {
      SceneObject& place = reel.AddChild("Position" + std::to_string(places.size()));
      // Position and rotation are carried over in world terms, but the scale is the local one, so
      // sizes agree only where the parents are scaled alike.
      place.SetWorldPosition(gamePlace->WorldPosition());
      place.SetWorldRotation(gamePlace->WorldRotation());
      place.localScale = gamePlace->localScale;
      places.emplace_back(&place);
    }
  }
}

void GrommundMessageHandler::Describe(Fields& fields) {
  fields(NAMED(restartCondition, grommundJackpotResetCondition, messagesParent));
}

void GrommundMessageHandler::OnCreated() {
  // The listener is added before the waiting begins, so that Now can't come too early for it.
  firstLook->Now.Add(this, &GrommundMessageHandler::RestartDelayController);
  firstLook->Await();
  if (restartCondition)
    restartCondition->ConditionChangedEvent.AddUnique(this, &GrommundMessageHandler::RestartHandler);
}

void GrommundMessageHandler::Initialize(IDynamicExtensionBlueprint& blueprint) {
  const auto game = GameOf(blueprint);
  if (!game) return;
  messageCycleManager = game->MessageCycleManager;
  messagesCanCycleCondition = game->MessagesCanCycleCondition;
  if (messagesCanCycleCondition) {
    messagesCanCycleCondition->ConditionChangedEvent.Add(this, &GrommundMessageHandler::RoomHandler);
  }
  // The end of a message cycle and the opening of the rules share one handler.
  if (messageCycleManager) messageCycleManager->IterationComplete.Add(this, &GrommundMessageHandler::ClearHandler);
  if (const auto rules = game->GameRulesController()) rules->Opened.Add(this, &GrommundMessageHandler::ClearHandler);
}

void GrommundMessageHandler::ClearJackpotResetCondition() {
  if (grommundJackpotResetCondition) grommundJackpotResetCondition->SetPasses(false);
}

void GrommundMessageHandler::MessagesCanCycleConditionOnConditionChangedEvent(bool passes) {
  if (messagesParent) messagesParent->SetActive(passes);
}

// The messages are shown or hidden in any case, but the cycle restarts only if there is a
// condition and it passes. The reset condition is set before the cycle snaps, so that whatever the
// snap looks at already finds it passing.
void GrommundMessageHandler::RestartDelayController() {
  const bool passes = messagesCanCycleCondition.Passes();
  MessagesCanCycleConditionOnConditionChangedEvent(passes);
  if (!messagesCanCycleCondition || !passes) return;
  if (grommundJackpotResetCondition) grommundJackpotResetCondition->SetPasses(true);
  if (messageCycleManager) messageCycleManager->SnapMessageCycleForReset();
}

// The marks

void GrommundOverlayController::Describe(Fields& fields) {
  JackpotMarkController::Describe(fields);
  fields(NAMED(winVoiceOverSound, overlayPlacers, triggerSymbol, progressiveOverlays, rollupSounds, terminatorSounds));
}

void GrommundOverlayController::Initialize(IDynamicExtensionBlueprint& blueprint) {
  const auto game = GameOf(blueprint);
  if (!game) return;
  reelContainer = game->ReelContainer();
  gameRulesController = game->GameRulesController();
  lastEligibleIndexOverride = game->LastEligibleIndexOverride;
  reelStopPositions = game->OverlayPositions;
  // Goes behind the placers already listed. As ApplyOverlayPosition takes the first place it is
  // offered, the game's own placer has its turn only after those have offered none.
  if (game->GameSpecificOverlayPlacementMethod) overlayPlacers.push_back(game->GameSpecificOverlayPlacementMethod);
  for (const auto& mark : AllMarks()) {
    if (!mark) continue;
    for (SpriteRenderer* picture : mark->Owner().AllBelow<SpriteRenderer>(true)) {
      picture->sortingOrder = game->OverlayOrderInLayer;
    }
  }
  // Comes after the assignments above, so that the game's reels, rules and positions are known by
  // the time this starts to listen.
  Listen();
  if (reelContainer) reelContainer->AllReelsStopped.Add(this, &GrommundOverlayController::AllReelsStoppedHandler);
}

void GrommundOverlayController::OnStarted() {
  if (!triggerSymbol || progressiveOverlays.empty()) {
    Platform::Log::Warning("GrommundOverlayController - Missing Overlay Data");
  }
  if (dataForwarder) {
    dataForwarder->GrommundDataReceivedEvent.Add(this, &GrommundOverlayController::DataHandler);
  } else {
    Platform::Log::Warning("GrommundOverlayController - Missing GrommundDataForwarder");
  }
}

// The marks of the last spin may be back before the first word on the jackpots has come.
void GrommundOverlayController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) {
    // Levels and possible reels are brought up to date before the base class handles the same
    // data. With hasNews lowered, the next bounce clears this data unless DataHandler has run in
    // between.
    UpdateGrommundData();
    hasNews = false;
  }
  JackpotMarkController::AllDataForwarded(command);
}

void GrommundOverlayController::DataHandler() {
  hasNews = true;
  OnGMJDataReceived();
}

// When the reply has said nothing of marks, those of an earlier spin are still known. They don't land again.
void GrommundOverlayController::OnReelBounceStarted(int reelIndex) {
  // With news, data stays null and the marks of the reply are left alone. Without it, the
  // forwarder is cleared before the base class reacts to the bounce, as it would otherwise still
  // find the old marks there.
  const auto data = hasNews ? nullptr : dataForwarder.As<GrommundDataForwarder>();
  if (data) {
    data->ClearProgressiveData();
    data->SetWin(false);
  }
  JackpotMarkController::OnReelBounceStarted(reelIndex);
}

// Each mark stands for the jackpot that it names. Where the server has one of another name, the last marks of the list
// stand for the jackpots that there are.
void GrommundOverlayController::UpdateGrommundData() {
  const auto data = dataForwarder.As<GrommundDataForwarder>();
  const int levels = data ? data->NumActiveLevels() : 0;
  // With five marks and three levels this is 2: marks 0 and 1 get level -1, and marks 2, 3 and 4
  // get levels 1, 2 and 3. With more levels than marks it is negative: for three marks and four
  // levels it is -1, and the marks get levels 2, 3 and 4.
  const int unused = static_cast<int>(progressiveOverlays.size()) - levels;
  const auto named = std::ranges::count_if(progressiveOverlays, [&](const Ref<GrommundOverlay>& mark) {
    return data && !data->LevelCalled(mark->jackpotName).empty();
  });
  for (int i = 0; levels > 0 && i < static_cast<int>(progressiveOverlays.size()); ++i) {
    GrommundOverlay& mark = *progressiveOverlays[i];
    mark.SetLevel(i < unused ? -1 : i - unused + 1);
    // Names count only if as many marks have a known name as there are levels. Each mark then
    // takes the level found under its name, which is empty where the name is unknown. If the
    // numbers differ, even by one, the numbering just set stands for all marks.
    if (named == levels) mark.level = data->LevelCalled(mark.jackpotName);
  }
  // Emptied first, so that without position data no reel of an earlier reply is left. ColumnOf
  // then answers -1, and ApplyOverlayPosition returns early for columns from 0 up.
  possibleReels.clear();
  if (!data || !data->ReelPositionInfo()) return;
  possibleReels.resize(data->ReelPositionInfo()->size());
  // Earlier placers take precedence: a later one only fills columns that have no reel yet. Placers
  // that aren't eligible are passed over.
  for (const auto& placer : overlayPlacers) {
    for (size_t column = 0; placer && placer->Eligible() && column < possibleReels.size(); ++column) {
      if (!possibleReels[column]) possibleReels[column] = placer->GetReelForColumn(static_cast<int>(column));
    }
  }
}

// The way back from a reel's own index to the column it was chosen for, as the two need not be
// equal. If several columns share a reel, the lowest is given; if none has it, -1.
int GrommundOverlayController::ColumnOf(int reelIndex) const {
  const auto found = std::ranges::find_if(
      possibleReels, [&](const Ref<IReel>& reel) { return reel && reel->ReelIndex() == reelIndex; });
  return found == possibleReels.end() ? -1 : static_cast<int>(found - possibleReels.begin());
}

// The trigger symbol comes first whether it is set or not, so callers have to expect empty
// entries.
std::vector<Ref<JackpotMark>> GrommundOverlayController::AllMarks() const {
  std::vector<Ref<JackpotMark>> all{triggerSymbol};
  all.insert(all.end(), progressiveOverlays.begin(), progressiveOverlays.end());
  return all;
}

void GrommundOverlayController::ApplyOverlayPosition(OverlayPlacement placement, Ref<JackpotMark>& overlay) {
  const int column = overlay->ReelNumber;
  // A column beyond the known ones leaves the caller's mark as it is, whereas a search that finds
  // no place empties it at the end.
  if (column >= static_cast<int>(possibleReels.size())) return;
  for (const auto& placer : overlayPlacers) {
    if (!placer || !placer->Eligible()) continue;
    const auto place = placer->GetMountPointForOverlay(placement, column, possibleReels[column]);
    if (!place) continue;
    const auto& places = reelStopPositions[column].reelPositions;
    // Rows count from 1, so the place at index 0 is row 1. A place that isn't in the column's list
    // gets the number after the last row: 4 for a list of three.
    overlay->RowNumber = 1 + static_cast<int>(std::ranges::find(places, place) - places.begin());
    // Returning here ends the search at the first place found and keeps the mark from being
    // emptied below.
    return LieOn(place, placement, *overlay);
  }
  overlay = {};  // where the last one lay it would only lead astray
}

void GrommundOverlayController::AddRollupSounds() {
  // Takes back an earlier set first, so that this controller has no more than one registered.
  RemoveRollupSounds();
  const auto clipsOf = [](const std::vector<Ref<AudioHolder>>& holders) {
    std::vector<Ref<AudioClip>> clips;
    for (const auto& holder : holders) {
      if (holder && holder->clip) clips.push_back(holder->clip);
    }
    return clips;
  };
  CustomRollup sounds{
      .priority = 1, .RollupSounds = clipsOf(rollupSounds), .TerminatorSounds = clipsOf(terminatorSounds)};
  // Terminator sounds alone are not registered. Holders that are empty or have no clip were left
  // out above, so this also covers a list of nothing but those.
  if (sounds.RollupSounds.empty()) return;
  // Kept as a member because RemoveRollupSounds has to hand the cabinet the same object again.
  customRollupSounds = MakeCounted<CustomRollup>(std::move(sounds));
  ICabinetManager::Instance()->AddCustomRollupSound(customRollupSounds);
}

void GrommundOverlayController::RemoveRollupSounds() {
  // The member is emptied at once, so a second call finds nothing to remove. If the cabinet is
  // gone, the sounds are simply let go.
  const auto sounds = std::exchange(customRollupSounds, {});
  const auto cabinet = ICabinetManager::Instance();
  if (sounds && cabinet) cabinet->RemoveCustomRollupSound(sounds);
}

void GrommundOverlayController::PlayVoiceOver() {
  if (!winVoiceOverSound) return;
  // Loading, playing and unloading are chained through callbacks: the sound starts when it has
  // been loaded and is unloaded when it has been played, so it isn't kept loaded between wins.
  winVoiceOverSound->Load(true, {winVoiceOverSound.Get(), [](AudioHolder& loaded) {
                                   loaded.Play({&loaded, [](AudioHolder& played) { played.Unload(); }});
                                 }});
}

// The lights

void GrommundCelebrationController::Describe(Fields& fields) {
  JackpotCelebration::Describe(fields);
  fields(NAMED(reelFxRoot));
}

void GrommundCelebrationController::Initialize(IDynamicExtensionBlueprint& blueprint) {
  const auto game = GameOf(blueprint);
  if (!game) return;
  if (const auto reels = game->ReelContainer()) {
    reels->FirstReelStarted.Add(this, &GrommundCelebrationController::SpinHandler);
  }
  if (const auto rules = game->GameRulesController()) {
    rules->Opened.Add(this, &GrommundCelebrationController::RulesHandler);
    rules->Closed.Add(this, &GrommundCelebrationController::RulesHandler);
  }
  // Without a root there are no lights to make, but the listeners above stay in place.
  if (!reelFxRoot) return;
  // The order is set on the root before it is copied for each reel, so that the copies start out
  // with it.
  for (SpriteRenderer* picture : reelFxRoot->AllBelow<SpriteRenderer>(true)) {
    picture->sortingOrder = game->ReelFxOrderInLayer;
  }
  InitializeReelFxObjects(game->ReelFxPositions);
}

// Makes one copy of reelFxRoot for each reel that has a place. The root itself must exist, which
// Initialize has checked.
void GrommundCelebrationController::InitializeReelFxObjects(const std::vector<Ref<SceneObject>>& reelFxPositions) {
  reelEffects.clear();
  places = reelFxPositions;
  placements.assign(places.size(), {});
  for (const Ref<SceneObject>& place : reelFxPositions) {
    // The empty entry keeps the numbering: reelEffects, places and placements are all indexed by
    // reel, and LateUpdate walks them together. If the second of three places is empty, the third
    // still becomes effect 2, called Reel2.
    if (!place || !reelFxRoot->Parent()) {
      reelEffects.emplace_back();
      continue;
    }
    SceneObject& copy = reelFxRoot->Copy(*reelFxRoot->Parent());
    copy.name = "Reel" + std::to_string(reelEffects.size());
    copy.SetWorldRotation(place->WorldRotation());
    reelEffects.emplace_back(copy.Get<ClipPlayer>(), "ReelFX_Idle", "ReelFX_Outro",
                             copy.GetBelow<SpriteSequencePlayer>(true));
  }
}

// Puts each active light on its reel's place again, so that it follows a place that moves. Reels
// without a place are skipped.
void GrommundCelebrationController::LateUpdate() {
  for (size_t reel = 0; reel < reelEffects.size(); ++reel) {
    if (!reelEffects[reel].IsActive() || !places[reel]) continue;
    placements[reel].Put(reelEffects[reel].animation->Owner(), *places[reel]);
  }
}

void GrommundCelebrationController::AllDataForwarded(const std::string& command) {
  // If the machine info has already brought up the outline, the flag keeps Play from starting the
  // celebration over it. SpinHandler lowers it when the first reel starts, and later wins play as
  // usual.
  if (command == ServerCommands::GetMachineInfo && ActivateOutline()) dataFromMachineInfo = true;
}

void GrommundCelebrationController::Play() {
  if (!dataFromMachineInfo) JackpotCelebration::Play();
}

void GrommundCelebrationController::SpinHandler() {
  Stop();
  dataFromMachineInfo = false;
}

// Out of the way of a king stack

void GrommundFadeOverlays::AddToList(const std::vector<int>& indexes, bool clearList) {
  if (clearList) ClearList();
  // Appends without looking for duplicates. DelayedGMJOverlayFade asks for a cleared list, so that
  // the reels of its previous fade don't take part again.
  reelsToFade.insert(reelsToFade.end(), indexes.begin(), indexes.end());
}

float GrommundFadeOverlays::Fade(int reel) {
  // A reel with no mark, or with a mark of another type, yields 0 and isn't remembered for Rest.
  const auto mark = overlayController ? overlayController->GetOverlayOnReelIndex(reel).As<GrommundOverlay>() : nullptr;
  if (!mark) return 0;
  const bool snap = playType == GMJPlayType::SnapOn || playType == GMJPlayType::SnapOff;
  // Only animated fades are remembered, because Rest has to bring them to their end; a snapped
  // mark is there already.
  if (!snap) currentlyPlayingOverlays.push_back(mark);
  return Play(*mark, snap);
}

// The king stack has an animation of its own and is sorted out first. FadeIn and SnapOn bring the
// mark back, and whatever is left fades it out. Since snap is passed separately, Rest can finish a
// FadeIn at once without changing playType.
float GrommundFadeOverlays::Play(GrommundOverlay& mark, bool snap) const {
  if (playType == GMJPlayType::KingStackFade) return mark.PlayFadeKingStackAnimation(snap);
  const bool comesBack = playType == GMJPlayType::FadeIn || playType == GMJPlayType::SnapOn;
  return comesBack ? mark.PlayFadeInAnimation(snap) : mark.PlayFadeOutAnimation(snap);
}

// Nobody wants to see one half gone.
void GrommundFadeOverlays::Rest() {
  MarkFade::Rest();
  // The list is emptied before the marks are played, so another Rest has nothing left to do. Each
  // mark that still exists plays the same kind of fade again, this time snapped to its end. That
  // works only while playType is still the one that the fade began with.
  for (const auto& mark : std::exchange(currentlyPlayingOverlays, {})) {
    if (mark) Play(*mark, true);
  }
}

void DelayedGMJOverlayFade::Describe(Fields& fields) {
  MarkFade::Describe(fields);
  fields(NAMED(dynamicExtensionBuilder, dynamicExtensionDelayName));
}

// Looked up when first needed and then kept. If the name leads to another kind of step, the cast
// gives null, and the next call searches again.
Ref<GrommundFadeOverlays> DelayedGMJOverlayFade::DynamicExtensionFadeDelay() {
  if (!dynamicExtensionFadeDelay && dynamicExtensionBuilder) {
    IDelayElement& step = dynamicExtensionBuilder->GetDelay(dynamicExtensionDelayName);
    dynamicExtensionFadeDelay = dynamic_cast<GrommundFadeOverlays*>(&step);
  }
  return dynamicExtensionFadeDelay;
}

void DelayedGMJOverlayFade::Perform() {
  const auto fade = DynamicExtensionFadeDelay();
  const std::vector<int> reels = Reels();
  // With no step or no reels there is nothing to wait for, so this finishes at once instead of
  // holding up the flow.
  if (!fade || reels.empty()) return Finish();
  // Reels and type have to be in place before the action starts, as the fade reads both while it
  // runs.
  fade->AddToList(reels, true);
  fade->SetPlayType(playType);
  fade->PerformDelayAction({this, &DelayedGMJOverlayFade::FadeHandler});
}

void DelayedGMJOverlayFade::Rest() {
  // Uses the stored step and doesn't look it up, so that an interruption before the first Perform
  // has nothing to reset.
  if (dynamicExtensionFadeDelay) dynamicExtensionFadeDelay->InterruptReset(false);
}

// Among the wins

void GrommundWinCycleController::Perform() {
  // Starts lights and marks and finishes without waiting for either. What still runs is ended by
  // Cleanup, which snaps the lights off and stops the marks' loops.
  if (celebrationController) celebrationController->Play();
  if (overlayController) overlayController->Play();
  Finish();
}

void GrommundWinCycleController::Cleanup() {
  if (celebrationController) celebrationController->SnapOff();
  if (overlayController) overlayController->StopLoopAnimations();
}

}  // namespace Games::Shared
