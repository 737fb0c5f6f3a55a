/*
 * Turns the wild names of a server reply into a list of donkeys, each tied to a scene object, a
 * reel, a row and a multiplier, and moves those objects over the reels. Data handlers only store
 * what they get; the object list is worked out anew from the stored names whenever it is needed,
 * so it can be cleared at will. A spin reply then starts the flight, while a slam, a machine info
 * reply or a finished presentation puts them in place at once. Both paths end with the
 * completed-move condition passing, which is what others wait for. Win boxes and dimming look up
 * their targets in the same list.
 */
#include "CRVMovingWildOverlays.h"

#include <charconv>

#include "base/commands/play/Machines.h"
#include "engine/Contains.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/steps/FlowUtility.h"
#include "platform/Log.h"

namespace Games::CorVandi {

static const Registered<CRVMovingWildOverlays> registeredCRVMovingWildOverlays;
static const Registered<CRVMovingWildPrecogDimDelay> registeredCRVMovingWildPrecogDimDelay;

static constexpr char cellReset[] = "Wild_altColor_Animation_Reset";

static bool Names(const std::string& wild, std::string_view part) { return wild.find(part) != std::string::npos; }

// "WW_3" pays three times; 0 for a name that says nothing of that.
static int MultiplierOf(const std::string& wild, const std::string& kind) {
  // The first hit wins, and the digits need not end the name. "WW_10" contains neither "WW_2",
  // "WW_3", "WW_5" nor "WW_8", so it gets as far as 10; a new value that begins with the digit of
  // an earlier one would need to come before it.
  for (const int multiplier : {2, 3, 5, 8, 10}) {
    if (Names(wild, kind + std::to_string(multiplier))) return multiplier;
  }
  return 0;
}

// Anything that isn't shaped as expected leaves its names empty instead of failing, so the result
// has its full five reels of eight rows whatever came in.
WildNames ReadWildNames(const INetworkData& reels) {
  using namespace DataForwarderUtility;
  const auto isList = [](const INetworkData& data) {
    return Is(data, DataType::Array) || Is(data, DataType::StringArray);
  };
  WildNames names;
  if (!Is(reels, DataType::Object)) return names;
  for (const INetworkData& reel : reels.ChildData()) {
    const std::string name = reel.Name();
    // Starts out of range on purpose: from_chars leaves it alone when the name is no number, and
    // the check below then skips that entry.
    size_t index = names.size();
    std::from_chars(name.data(), name.data() + name.size(), index);
    if (index >= names.size() || !isList(reel)) continue;
    size_t row = 0;
    for (const INetworkData& cell : reel.ChildData()) {
      // Rows beyond the eighth are dropped, as there is no place for them in the array.
      if (row == names[index].size()) break;
      // The row advances even if the cell turns out to be empty or no list, since an empty list
      // stands for a row without a wild. In [ [], [ "WW_3" ] ] the name thus lands in row 1.
      std::string& wild = names[index][row++];
      if (isList(cell) && cell.ChildCount() > 0 && Is(cell[0], DataType::String)) wild = cell[0].GetStringData();
    }
  }
  return names;
}

// Names that differ from those of their members are spelled out here; the rest go through NAMED.
void CRVMovingWildOverlays::Describe(Fields& fields) {
  fields("FlippingAnimation", flippingAnimation);
  fields("FeFlippingAnimation", feFlippingAnimation);
  fields("ResetAnimation", resetAnimation);
  fields("WildExpansionAnimations", wildExpansionAnimations);
  fields("SymbolXPositions", symbolXPositions);
  fields("SymbolYPositions", symbolYPositions);
  fields("WildSymbolObjects", wildSymbolObjects);
  fields("WildSymbolParentObjects", wildSymbolParentObjects);
  fields("AnticipationReels", anticipationReels);
  fields("FEHybridObjects", feHybridObjects);
  fields("BonusHybridObjects", bonusHybridObjects);
  fields("IsFreeGames", isFreeGames);
  fields(NAMED(totalTimeToLerp, expandingWildsReelObjects, wildDataForwarder, currentReelContainer, winsForwarder,
               symbolWindowForwarder, precogActiveCondition, wildsCompletedMove, reel2ExpandConditional,
               reel3ExpandConditional, reel4ExpandConditional, coinStartAudioHolder, coinLandedAudioHolder,
               expandingAudioHolder, linesWinBoxColorsContainer, scatterWinBoxColorsContainer));
}

// Each source is optional. Without a reel container there are no slams, starts or stops to hear
// of, but data and wins still arrive.
void CRVMovingWildOverlays::OnStarted() {
  if (wildDataForwarder) wildDataForwarder->onDataReceived.Add(this, &CRVMovingWildOverlays::OnDataReceived);
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &CRVMovingWildOverlays::OnWinsDataReceived);
  if (symbolWindowForwarder) symbolWindowForwarder->DataReceived.Add(this, &CRVMovingWildOverlays::SymbolWindowData);
  if (!currentReelContainer) return;
  currentReelContainer->Slammed.Add(this, &CRVMovingWildOverlays::ReelSlammed);
  currentReelContainer->AllReelsStarted.Add(this, &CRVMovingWildOverlays::OnSpinStart);
  currentReelContainer->AllReelsStopped.Add(this, &CRVMovingWildOverlays::PerformOnStop);
}

// What the server says

void CRVMovingWildOverlays::OnDataReceived(const ForwarderData& data) {
  isKnown = true;
  savedSymbolReelLocations.clear();
  const auto reels = data.FetchData<INetworkData>("MathPosition");
  wildDataArray = reels ? ReadWildNames(*reels) : WildNames();
  for (int reel = 0; reel < static_cast<int>(wildDataArray.size()); ++reel) {
    // Notes the reels that have an entry in the reply, whether or not a wild is in it.
    // ActivateParentObjects takes the number of groups from their count.
    if (reels && (*reels)[std::to_string(reel)]) savedSymbolReelLocations.push_back(reel);
  }
  FindWildSymbolLocations();
}

// The coins of this spin let the donkeys of the next one out.
void CRVMovingWildOverlays::OnWinsDataReceived(const WinList& wins) {
  // Works one win list behind: three coins in this list set the flag, and the next list moves
  // their cells to previousFELocations, where LerpWilds looks for them. This has to happen before
  // the current cells are cleared.
  if (std::exchange(feTriggered, false)) {
    previousFELocations = std::move(currentFELocations);
  }
  currentFELocations.clear();
  for (const auto& win : wins) {
    if (win->WinName != "FE") continue;
    currentFELocations = win->SymbolLocations;
    // Only a full set of three counts, as LerpWilds picks a coin by index modulo three.
    feTriggered = currentFELocations.size() == 3;
  }
}

void CRVMovingWildOverlays::SymbolWindowData(const SymbolNames& window) {
  std::ptrdiff_t bonuses = 0;
  for (const auto& reel : window) {
    // Looks for a part of the name, so a "WW_BN" counts as well as a plain bonus symbol.
    bonuses += std::ranges::count_if(reel, [](const std::string& symbol) { return Names(symbol, "BN"); });
  }
  hasBonusAnticipation = bonuses >= 2;
}

// Objects are handed out in order, so entry i of the list always has object i. LerpWilds and
// PutBack's groups of three build on that. When the objects run out, the wild is left out.
void CRVMovingWildOverlays::AddWild(int reel, int row, int multiplier) {
  const size_t next = wildLocationList.size();
  if (next < wildSymbolObjects.size()) wildLocationList.push_back({wildSymbolObjects[next], reel, row, multiplier});
}

// On a reel that is wild all over there are three of them, so that it can spread from the middle one. Those that the
// server doesn't name stand where the last one does, and are hidden.
void CRVMovingWildOverlays::FindWildSymbolLocations() {
  constexpr size_t most = 15;
  wildLocationList.clear();
  reelsWithExpandingWilds.clear();
  expandingStartLocations.clear();
  expandingWildMultiplierList.clear();
  for (int reel = 0; reel < static_cast<int>(wildDataArray.size()); ++reel) {
    const size_t first = wildLocationList.size();
    bool isExpanding = false;
    int expandingMultiplier = 0;
    for (int row = 0; row < static_cast<int>(wildDataArray[reel].size()); ++row) {
      const std::string& wild = wildDataArray[reel][row];
      if (wild.empty()) continue;
      // A donkey beyond the limit falls through to the warning below; an "EW_" name needs no
      // object and is still taken in when the list is full.
      if (Names(wild, "WW_") && wildLocationList.size() < most) {
        AddWild(reel, row, MultiplierOf(wild, "WW_"));
      } else if (Names(wild, "EW_")) {
        isExpanding = true;
        if (const int multiplier = MultiplierOf(wild, "EW_")) expandingMultiplier = multiplier;
      } else if (wildLocationList.size() >= most) {
        Platform::Log::Warning("current Wild index is above 15.");
      }
    }
    expandingWildMultiplierList.push_back(expandingMultiplier);
    if (!isExpanding) continue;
    // The first condition makes sure that the last entry belongs to this reel; without it a reel
    // with no donkey would copy one from its neighbour. A single donkey in row 1 becomes three
    // entries for row 1, and if objects are short it stops with fewer.
    while (wildLocationList.size() > first && wildLocationList.size() < std::min(first + 3, wildSymbolObjects.size())) {
      const WildLocationStruct last = wildLocationList.back();
      AddWild(reel, last.heightNum, last.multiplierValue);
    }
    reelsWithExpandingWilds.push_back(reel);
    // The second entry of the reel is the middle donkey. With donkeys in rows 1, 3 and 5 the
    // spread begins at 3, and LerpWilds takes the clip with that index. Without a second entry it
    // is 0.
    expandingStartLocations.push_back(first + 1 < wildLocationList.size() ? wildLocationList[first + 1].heightNum : 0);
    const auto& tells = reel == 2   ? reel2ExpandConditional
                        : reel == 3 ? reel3ExpandConditional
                        : reel == 4 ? reel4ExpandConditional
                                    : nullptr;
    // Only ever switched on here; PreDataForwarded switches it off again before the next reply.
    if (tells) tells->SetPasses(true);
  }
}

bool CRVMovingWildOverlays::IsExpanding(int reel) const { return Contains(reelsWithExpandingWilds, reel); }

// Where they are

glm::vec3 CRVMovingWildOverlays::PlaceOf(const SymbolLocation& cell, const std::vector<float>& xs,
                                         const std::vector<float>& ys) {
  const auto at = [](const std::vector<float>& places, int index) {
    // A reel or row with no position set up gives 0 instead of reading past the list.
    return index >= 0 && index < static_cast<int>(places.size()) ? places[index] : 0;
  };
  // Row 2 on reel 3 gives 10 - 15 - 235 = -240. Over five reels and eight rows this runs from -255
  // to -200, so it is never 0, which PlaceWilds relies on.
  const int depth = cell.row >= 0 && cell.row < 8 ? 5 * cell.row - 5 * cell.reel - 235 : -250;
  return {at(xs, cell.reel), at(ys, cell.row), depth};
}

void CRVMovingWildOverlays::PoseAtEndOf(const Ref<SceneObject>& object, std::string_view clip) {
  auto* const clips = object ? object->Get<ClipPlayer>() : nullptr;
  if (!clips) return;
  // Has to stop first, so that a clip still running doesn't overwrite the pose.
  clips->Stop();
  clips->Pose(clip);
}

void CRVMovingWildOverlays::SetMoved(bool moved) {
  if (wildsCompletedMove) wildsCompletedMove->SetPasses(moved);
}

// There are as many groups as reels with donkeys.
void CRVMovingWildOverlays::ActivateParentObjects() {
  // At least one group stays on, even when the reply has named no reel.
  const size_t groups = std::max<size_t>(1, savedSymbolReelLocations.size());
  for (size_t i = 0; i < wildSymbolParentObjects.size(); ++i) {
    if (wildSymbolParentObjects[i]) wildSymbolParentObjects[i]->SetActive(i < groups);
  }
}

void CRVMovingWildOverlays::PlaceWilds() {
  // Before the first data there is nothing to go by, and going on would switch off the objects
  // that the scene has set up.
  if (!isKnown) return;
  glm::vec3 last{0};
  for (const WildLocationStruct& wild : wildLocationList) {
    const glm::vec3 place = PlaceOf(wild);
    wild.wildObject->localPosition = place;
    // Hides an object that would lie exactly where the one before it does. That catches the copies
    // made by FindWildSymbolLocations because they directly follow their original; the first is
    // always shown, since no place has a depth of 0.
    wild.wildObject->SetActive(place != std::exchange(last, place));
  }
  for (size_t i = wildLocationList.size(); i < wildSymbolObjects.size(); ++i) wildSymbolObjects[i]->SetActive(false);
}

void CRVMovingWildOverlays::BeAtRest(const WildLocationStruct& wild) const {
  if (resetAnimation) PoseAtEndOf(wild.wildObject, resetAnimation->name);
  if (auto* const holder = wild.wildObject->Get<CRVWildOverlayHolder>())
    holder->RestWithMultiplier(wild.multiplierValue);
}

// The way to get everything right without a flight. The list is rebuilt first, as InterruptReset
// may have emptied it, and ShowExpandedReels comes after the list because it leaves out the cells
// under donkeys.
void CRVMovingWildOverlays::SnapWildLocations() {
  SetMoved(true);
  FindWildSymbolLocations();
  PlaceWilds();
  for (const WildLocationStruct& wild : wildLocationList) BeAtRest(wild);
  ShowExpandedReels();
}

// Entries are in row order and may be null, so callers check them. EnableExpandWildObjects uses
// the index as the row, which holds as long as each row has a child: one without is skipped and
// gets no entry.
std::vector<Ref<CRVWildOverlayHolder>> CRVMovingWildOverlays::CellsOf(int reel) const {
  std::vector<Ref<CRVWildOverlayHolder>> cells;
  if (reel < 0 || reel >= static_cast<int>(expandingWildsReelObjects.size()) || !expandingWildsReelObjects[reel])
    return cells;
  for (const auto& row : expandingWildsReelObjects[reel]->Children()) {
    if (!row->Children().empty()) cells.emplace_back(row->Children().front()->Get<CRVWildOverlayHolder>());
  }
  return cells;
}

// The cells that no donkey covers.
void CRVMovingWildOverlays::EnableExpandWildObjects(int reel) {
  int row = 0;
  for (const auto& cell : CellsOf(reel)) {
    bool isThere = false, isCovered = false;
    for (const WildLocationStruct& wild : wildLocationList) {
      isThere |= wild.rowNum == reel;
      isCovered |= wild.IsAt({reel, row});
    }
    // A reel without donkeys keeps its cells as they are. On one with donkeys in rows 1, 3 and 5,
    // cells 0, 2, 4, 6 and 7 are shown.
    if (cell && isThere) cell->Owner().SetActive(!isCovered);
    ++row;
  }
}

void CRVMovingWildOverlays::ShowExpandingMultipliers(bool dim, bool instant) {
  for (int reel = 0; reel < static_cast<int>(expandingWildMultiplierList.size()); ++reel) {
    const int multiplier = expandingWildMultiplierList[reel];
    if (multiplier == 0) continue;
    for (const auto& cell : CellsOf(reel)) {
      if (cell) cell->DisplayMultiplier(multiplier, dim, instant);
    }
  }
}

// At once, without spreading.
void CRVMovingWildOverlays::ShowExpandedReels() {
  for (int reel = 0; reel < static_cast<int>(expandingWildsReelObjects.size()); ++reel) {
    if (IsExpanding(reel)) continue;
    for (const auto& cell : CellsOf(reel)) {
      if (cell) cell->Owner().SetActive(false);
    }
  }
  for (const int reel : reelsWithExpandingWilds) {
    EnableExpandWildObjects(reel);
    if (!wildExpansionAnimations.empty())
      PoseAtEndOf(expandingWildsReelObjects.at(reel), wildExpansionAnimations[0]->name);
  }
  ShowExpandingMultipliers(false, true);
  hadExpandedPrevious = !reelsWithExpandingWilds.empty();
}

// A spin

void CRVMovingWildOverlays::PreDataForwarded(const std::string&) {
  // Comes before the check for being active, so that nobody is left waiting on the condition when
  // this object is switched off.
  SetMoved(true);
  if (!Owner().ActiveInScene()) return;
  for (const auto& tells : {reel2ExpandConditional, reel3ExpandConditional, reel4ExpandConditional}) {
    if (tells && tells->Owner().ActiveInScene()) tells->SetPasses(false);
  }
  for (const WildLocationStruct& wild : wildLocationList) {
    if (resetAnimation) PoseAtEndOf(wild.wildObject, resetAnimation->name);
  }
  for (int reel = 0; reel < static_cast<int>(expandingWildsReelObjects.size()); ++reel) {
    for (const auto& cell : CellsOf(reel)) {
      if (cell) PoseAtEndOf(&cell->Owner(), cellReset);
    }
  }
}

// Whoever has slammed the reels before the reply was there sees no leap.
void CRVMovingWildOverlays::AllDataForwarded(const std::string& command) {
  if (!Owner().ActiveInScene()) return;
  if (command == ServerCommands::GetMachineInfo) {
    ActivateParentObjects();
    SnapWildLocations();
  } else if (command == ServerCommands::PresentationComplete) {
    SnapWildLocations();
  } else if (!Integration::IsSpin(command)) {
    return;
  } else if (currentReelContainer && HasAny(currentReelContainer->State(), ReelState::Slamming)) {
    // Makes the check at the top of SlammedWildLocations see a move still to be made; otherwise it
    // would return early on a bonus anticipation and the new places would not be shown.
    SetMoved(false);
    SlammedWildLocations(-1);
  } else {
    SetMoved(false);
    flight.Stop();
    // If the wait after the last stop is still running, its work is done now. Then it is stopped,
    // or it would take the objects back to their groups in the middle of the flight.
    if (settling) PutBack();
    settling.Stop();
    flight = StartRoutine(LerpWilds());
  }
}

// The flight in order: take start and end places, hide multipliers, change parents, leap, land,
// spread. It can be stopped at any of its waits, and SlammedWildLocations or InterruptReset then
// bring about the final state themselves. After a spin with a spread reel it begins 0.375 seconds
// later.
Routine CRVMovingWildOverlays::LerpWilds() {
  FindWildSymbolLocations();
  if (hadExpandedPrevious) co_await Seconds(0.375);
  // A copy, because Display and SetWildParentBack rebuild the member list and may do so during the
  // waits below.
  const std::vector<WildLocationStruct> flying = wildLocationList;
  std::vector<glm::vec3> starts, ends;
  for (size_t i = 0; i < flying.size(); ++i) {
    // Outside free games the fourth and later ones come out of the coins: object 4 starts at coin
    // 4 % 3 = 1. Without three coins they start where one of the first three stands.
    const bool leavesCoin = !isFreeGames && i >= 3 && previousFELocations.size() == 3;
    glm::vec3 start = wildSymbolObjects[i % 3]->localPosition;
    if (leavesCoin) {
      start = PlaceOf(previousFELocations[i % 3]);
      start.z = -250;
    }
    starts.push_back(start);
    ends.push_back(PlaceOf(flying[i]));
  }
  // A loop of its own, since the one above still reads the old positions of the first three
  // objects.
  for (size_t i = 0; i < flying.size(); ++i) {
    flying[i].wildObject->SetActive(true);
    flying[i].wildObject->localPosition = starts[i];
  }
  for (const auto& wild : wildSymbolObjects) {
    if (auto* const holder = wild->Get<CRVWildOverlayHolder>()) holder->HideMultiplier(true);
  }
  co_await EndOfFrame();

  ActivateParentObjects();
  for (size_t i = 0; hasBonusAnticipation && i < flying.size(); ++i) {
    const size_t reel = flying[i].rowNum;
    // With a near win they move under the object of the reel they fly to, and stay there until
    // PutBack.
    if (reel < anticipationReels.size()) flying[i].wildObject->SetParent(*anticipationReels[reel]);
  }
  // Set once more, so that the leap begins at the right local position whatever the change of
  // parent did to it.
  for (size_t i = 0; i < flying.size(); ++i) flying[i].wildObject->localPosition = starts[i];
  co_await EndOfFrame();

  if (coinStartAudioHolder) coinStartAudioHolder->Play();
  for (size_t i = 0; i < flying.size(); ++i) {
    const Ref<Clip>& leap = isFreeGames || i < 3 ? flippingAnimation : feFlippingAnimation;
    auto* const clips = flying[i].wildObject->Get<ClipPlayer>();
    if (clips && leap) clips->Play(leap->name);
  }
  for (float time = 0; time < totalTimeToLerp;) {
    time += Clock::FrameTime();
    const float way = std::min(1.0f, time / totalTimeToLerp);
    for (size_t i = 0; i < flying.size(); ++i) {
      // The last step takes the end itself, not a sum that might be off by rounding. With 0.6
      // seconds in all, 0.3 is half the way. A total of 0 skips the loop, and PlaceWilds below
      // does the placing.
      flying[i].wildObject->localPosition = way < 1 ? starts[i] + (ends[i] - starts[i]) * way : ends[i];
    }
    co_await NextFrame();
  }

  if (coinLandedAudioHolder) coinLandedAudioHolder->Play();
  PlaceWilds();
  for (const WildLocationStruct& wild : flying) {
    auto* const holder = wild.wildObject->Get<CRVWildOverlayHolder>();
    // PlaceWilds has just hidden the copies, so they get no multiplier.
    if (holder && wild.wildObject->ActiveInScene())
      holder->DisplayMultiplier(wild.multiplierValue, PrecogActive(), false);
  }
  // Coins are good for one flight only.
  previousFELocations.clear();
  hadExpandedPrevious = false;
  if (!reelsWithExpandingWilds.empty()) {
    if (expandingAudioHolder) expandingAudioHolder->Play();
    for (size_t i = 0; i < reelsWithExpandingWilds.size(); ++i) {
      const int reel = reelsWithExpandingWilds[i];
      const size_t start = expandingStartLocations[i];
      EnableExpandWildObjects(reel);
      auto* const clips = expandingWildsReelObjects.at(reel)->Get<ClipPlayer>();
      if (clips && start < wildExpansionAnimations.size()) clips->Play(wildExpansionAnimations[start]->name);
    }
    co_await Seconds(0.75);
    for (const auto& sound : {coinStartAudioHolder, coinLandedAudioHolder, expandingAudioHolder}) {
      if (sound) sound->Stop(true);
    }
    ShowExpandingMultipliers(PrecogActive(), false);
    hadExpandedPrevious = true;
  }
  // Last of all, after any spread, as reels and wins go on from here.
  SetMoved(true);
}

// Who touches a reel before the reply is there sees them when it comes.
void CRVMovingWildOverlays::ReelSlammed(int reel) {
  // A negative number passes without asking whether the reels will land. The container is there
  // for sure, as this is only called through its event.
  if (reel < 0 || currentReelContainer->WillLand()) SlammedWildLocations(reel);
}

void CRVMovingWildOverlays::SlammedWildLocations(int reel) {
  const bool haveMoved = !wildsCompletedMove || wildsCompletedMove->Passes();
  // They have landed already and may lie before the anticipation lights, so they are left there
  // until the reels stop.
  if (haveMoved && hasBonusAnticipation) return;
  SetMoved(true);
  FindWildSymbolLocations();
  // Ends the flight before anything is posed, or its next frame would move the objects again. It
  // also has to come before the routines started below, which it would otherwise stop.
  StopRoutines();
  previousFELocations.clear();
  for (const WildLocationStruct& wild : wildLocationList) BeAtRest(wild);
  if (reel < 0) settling = StartRoutine(SetWildParentBack());
  ShowExpandedReels();
  ActivateParentObjects();
  if (reel >= 0 || hasBonusAnticipation) {
    // Here the placing waits for the next frame; in the other case it is done at once.
    StartRoutine(PlaceAfterScaling());
  } else {
    PlaceWilds();
  }
}

Routine CRVMovingWildOverlays::PlaceAfterScaling() {
  co_await NextFrame();
  PlaceWilds();
}

void CRVMovingWildOverlays::OnSpinStart() {
  for (const auto& text : bonusHybridObjects) text->SetActive(false);
  for (const auto& text : feHybridObjects) {
    // In free games the coin texts stay on through the spin.
    if (!isFreeGames) text->SetActive(false);
  }
}

void CRVMovingWildOverlays::PerformOnStop() {
  // Starts the one second anew, so that only one such wait is running.
  settling.Stop();
  settling = StartRoutine(SetWildParentBack());
}

Routine CRVMovingWildOverlays::SetWildParentBack() {
  co_await Seconds(1);
  PutBack();
  // The list may have been cleared or be out of date after the wait, so it is rebuilt before
  // multipliers are shown at rest.
  FindWildSymbolLocations();
  for (const WildLocationStruct& wild : wildLocationList) {
    if (auto* const holder = wild.wildObject->Get<CRVWildOverlayHolder>())
      holder->RestWithMultiplier(wild.multiplierValue);
  }
}

void CRVMovingWildOverlays::PutBack() {
  // Objects 0 to 2 belong to group 0, 3 to 5 to group 1, and so on: object 7 goes to 7 / 3 = 2.
  // The smaller of the two counts keeps the index within both lists.
  for (size_t i = 0; i < std::min(wildSymbolObjects.size(), 3 * wildSymbolParentObjects.size()); ++i) {
    SceneObject& group = *wildSymbolParentObjects[i / 3];
    if (wildSymbolObjects[i]->Parent() != &group) wildSymbolObjects[i]->SetParent(group);
  }
}

// As a step

void CRVMovingWildOverlays::PerformDelayAction(const DelayCallback& callback) {
  // Kept before the reset, which reports the end through it. The step thus takes no time of its
  // own.
  delayFinished = callback;
  InterruptReset(true);
}

// Free games begin with three of them on the middle reel, and without the paper of the last ones.
void CRVMovingWildOverlays::InterruptReset(bool callDelayFinished) {
  SetMoved(true);
  StopRoutines();
  if (isFreeGames) {
    for (size_t i = 0; i < wildLocationList.size(); ++i) {
      const WildLocationStruct& wild = wildLocationList[i];
      if (auto* const holder = wild.wildObject->Get<CRVWildOverlayHolder>()) holder->HideMultiplier(true);
      if (resetAnimation) PoseAtEndOf(wild.wildObject, resetAnimation->name);
      // Indices 0, 1 and 2 give rows 1, 3 and 5. Further ones repeat these places, and their
      // groups are hidden below. The first flight then starts from here, as LerpWilds reads the
      // positions of the first three objects.
      const int row = 1 + 2 * static_cast<int>(i % 3);
      const size_t deep = static_cast<size_t>(row);
      const int reel = deep < wildLocationList.size() ? wildLocationList[deep].rowNum : 2;
      glm::vec3 place = PlaceOf(SymbolLocation{2, row});
      place.z = static_cast<float>(-230 - 5 * reel);
      wild.wildObject->localPosition = place;
    }
    for (size_t i = 1; i < wildSymbolParentObjects.size(); ++i) {
      if (wildSymbolParentObjects[i]) wildSymbolParentObjects[i]->SetActive(false);
    }
    for (int reel = 0; reel < static_cast<int>(expandingWildsReelObjects.size()); ++reel) {
      for (const auto& cell : CellsOf(reel)) {
        if (cell) cell->Owner().SetActive(false);
      }
    }
  } else {
    for (int reel = 0; reel < static_cast<int>(expandingWildsReelObjects.size()); ++reel) {
      for (const auto& cell : CellsOf(reel)) {
        if (cell) PoseAtEndOf(&cell->Owner(), cellReset);
      }
    }
    SnapWildLocations();
  }
  // Empties only what was worked out. The names stay in wildDataArray, so the next
  // FindWildSymbolLocations brings the lists back; until then WildLocationList gives nothing.
  wildLocationList.clear();
  reelsWithExpandingWilds.clear();
  expandingStartLocations.clear();
  expandingWildMultiplierList.clear();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayFinished, callDelayFinished);
}

// Wins

Ref<CRVWildOverlayHolder> CRVMovingWildOverlays::HolderAt(const SymbolLocation& cell) const {
  for (const WildLocationStruct& wild : wildLocationList) {
    if (wild.IsAt(cell)) return wild.wildObject->Get<CRVWildOverlayHolder>();
  }
  if (!IsExpanding(cell.reel)) return nullptr;
  const std::string name = "WW_AltColor (" + std::to_string(cell.row + 1) + ")";
  for (const auto& each : CellsOf(cell.reel)) {
    if (each && each->Owner().name == name) return each;
  }
  return nullptr;
}

void CRVMovingWildOverlays::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const bool isLine = win->WinType == WinType::LineWin;
  const auto& colors = isLine ? linesWinBoxColorsContainer : scatterWinBoxColorsContainer;
  const Color color = colors ? colors->GetColorForIndex(win->WinIndex) : Color();
  // Needed before HolderAt, because InterruptReset may have left the lists empty.
  FindWildSymbolLocations();
  if (win->WinName != "BN" && win->WinName != "FE") {
    const auto symbols =
        currentReelContainer ? currentReelContainer->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
    const auto isBonus = [&](const WildLocationStruct& wild) {
      const auto reel = static_cast<size_t>(wild.rowNum), row = static_cast<size_t>(wild.heightNum);
      return reel < symbols.size() && row < symbols[reel].size() && symbols[reel][row] &&
             Names(symbols[reel][row]->symbolName, "WW_BN");
    };
    for (const SymbolLocation& cell : win->SymbolLocations) {
      const auto holder = HolderAt(cell);
      if (!holder) continue;
      wildsWithActiveWinBoxes.push_back(holder);
      for (const WildLocationStruct& wild : wildLocationList) holder->DisplayWildWinBox(color, !isBonus(wild));
    }
  }
  // Reported at once, for any win, with or without a box. The boxes stay until Stop.
  complete(*this, win);
}

void CRVMovingWildOverlays::Stop(const Counted<IWinData>&) {
  // The list is emptied while its boxes are hidden, so a second Stop has nothing left to do.
  for (const auto& holder : std::exchange(wildsWithActiveWinBoxes, {})) {
    if (holder) holder->HideWildWinBox();
  }
}

// Waiting for something else

void CRVMovingWildOverlays::DimWildsPrecog(bool dim, bool snap) {
  for (const WildLocationStruct& wild : wildLocationList) {
    if (auto* const holder = wild.wildObject->Get<CRVWildOverlayHolder>()) holder->DimMultiplier(dim, snap);
  }
  // Cells of spread reels are only lit again here, not dimmed: with dim set the loop runs over an
  // empty list. The lookup by reel holds because both lists are filled and cleared together.
  for (const int reel : dim ? std::vector<int>() : reelsWithExpandingWilds) {
    if (expandingWildMultiplierList.at(reel) < 1) continue;
    for (const auto& cell : CellsOf(reel)) {
      if (cell && cell->Owner().ActiveInScene()) cell->DimMultiplier(false, snap);
    }
  }
}

// Fades instead of snapping, and reports the end without waiting for the fade. A missing
// controller doesn't hold up the flow.
void CRVMovingWildPrecogDimDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  if (wildOverlayController) wildOverlayController->DimWildsPrecog(dim, false);
  delayFinished(*this);
}

// Brings about the same state as the step itself, but at once, and leaves the callback alone.
void CRVMovingWildPrecogDimDelay::InterruptReset(bool) {
  if (wildOverlayController) wildOverlayController->DimWildsPrecog(dim, true);
}

}  // namespace Games::CorVandi
