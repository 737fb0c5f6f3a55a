/*
 * Runs a round in which the player hits piñatas and others may fall after each hit.
 * HandleServerData fills two prize lists, and prizes go to piñatas in the order these are opened,
 * so the choice of piñata does not change what comes out. A pick passes from OnPickSelected
 * through hit, reveal and up to two shakes to CheckRoundComplete, which leads to coins, outro or
 * idle. Waiting steps get the next step as a callback; a slam cuts the wait short and moves on by
 * itself. The two lists of picked indices drive all this and are saved for a returning player.
 */
#include "ZBRPinataPickController.h"

#include "engine/input/Collider2D.h"
#include "engine/input/IColliderHandler.h"
#include "engine/input/Input.h"
#include "engine/ui/CanvasPoint.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::ZmBrll_5R {

using namespace DataForwarderUtility;
using enum ZBRPinataPickType;
using GameLoadUtility::RunAfterGameReceivesControl;
using Integration::BoolArrayData;
using Integration::IntArrayData;
using Integration::ObjectData;
using TextType = ZBRPinataTextController::ZBRPinataTextType;
using CharacterState = ZBRPinataCharacterController::CharacterState;

static const Registered<ZBRPinataPickController> registeredZBRPinataPickController;

void ZBRPinataPickController::Describe(Fields& fields) {
  SinglePickController::Describe(fields);
  fields(NAMED(powerhitRNG, coinPickController, characterController, textController, pickValueDisplay));
  fields("slamInputButton", slam.detector);
}

static bool IsAmong(const std::vector<int>& indices, int pickIndex) {
  return std::ranges::count(indices, pickIndex) > 0;
}

// A prize that is no ZBRPinataPickValue counts as Credit, so callers need no check of their own
// before they compare types.
static ZBRPinataPickType TypeOf(const Counted<BasicPickValue>& prize) {
  const auto pinata = prize.As<ZBRPinataPickValue>();
  return pinata ? pinata->PinataPickType : Credit;
}

// The round

std::vector<int> ZBRPinataPickController::AllPickedIndices() const {
  std::vector<int> all = pickedIndices;
  all.insert(all.end(), pickedPinataIndices.begin(), pickedPinataIndices.end());
  return all;
}

std::vector<Ref<IPickButton>> ZBRPinataPickController::UntouchedPinatas() const {
  std::vector<Ref<IPickButton>> pinatas = pickButtons->PickButtons();
  const std::vector<int> touched = AllPickedIndices();
  std::erase_if(pinatas, [&](const auto& pinata) { return !pinata || IsAmong(touched, pinata->PickIndex()); });
  return pinatas;
}

// The check for an empty list matters because pickCount is -1 until the server data arrives: 0 >=
// -1 would otherwise end a round that has not begun.
bool ZBRPinataPickController::FinalPickSelected() const {
  return !pickedIndices.empty() && static_cast<int>(pickedIndices.size()) >= pickCount;
}

// Looks at the latest hit and at the shakes that belong to it, not at earlier picks. Callers
// combine it with coinBonusComplete, because the answer stays true after the coins have been
// played.
bool ZBRPinataPickController::PickTriggeredCoinBonus() const {
  if (pickedIndices.empty()) return false;
  const auto holdsCoins = [this](int pickIndex) { return TypeOf(GetPickValue(pickIndex)) == CoinBonus; };
  return holdsCoins(pickedIndices.back()) || std::ranges::any_of(pinatasToShake, [&](const ShakingPinata& each) {
           return each.falls && holdsCoins(each.pickIndex);
         });
}

// Clamped at 0, since pickCount is -1 after Cleanup. With three picks and one made it tells 2.
void ZBRPinataPickController::TellPicks() const {
  if (!textController) return;
  textController->SetGamesRemainingText(std::max(pickCount - static_cast<int>(pickedIndices.size()), 0));
}

void ZBRPinataPickController::Say(TextType text) const {
  if (textController) textController->SetDisplayingText(text);
}

// Refreshes the award and the saved state together, so that a player who leaves now comes back to
// what was last shown. HandlePowerhitData invokes just the award part, as it has only then read
// the saved state.
void ZBRPinataPickController::Changed() {
  InvokeAwardUpdated();
  InvokePowerhitDataChanged();
}

// The server

void ZBRPinataPickController::HandleServerData(const INetworkData& data) {
  // Empty data leaves the prizes as they are; the buttons are still updated below if the round is
  // idle.
  if (data) {
    availablePicks.clear();
    availablePinataFallPicks.clear();
    pickedPinataIndices.clear();
    pickCount = static_cast<int>(LongAt(data, "PicksPerCycle"));
    TellPicks();
    if (const INetworkData prizes = Find(data, "AvailablePicks", DataType::ObjectArray)) {
      ReadPrizes(prizes.GetObjectArrayData());
    }
  }
  if (isIdle) EnablePickButtons(HasRequiredData());
}

// What has been won says how many times the round pays, and the others follow it.
void ZBRPinataPickController::ReadPrizes(const std::vector<INetworkData>& prizes) {
  std::int64_t multiplier = 1;
  for (const INetworkData& prize : prizes) {
    const INetworkData won = Find(prize, "BonusTotal", DataType::Object);
    // The first multiplier above 1 is kept for the rest of the list, so it reaches this prize and
    // those listed after it. With 3, a later PickValue of 50 becomes 150.
    if (multiplier <= 1) multiplier = LongAt(won, "Multiplier", multiplier);
    std::int64_t value = LongAt(prize, "PickValue") * multiplier;
    const INetworkData fallen = Find(prize, "PinataFell", DataType::Bool);
    const bool fell = fallen && fallen.GetBoolData();
    const std::string type = TextAt(prize, "PickType");
    // The prize alone does not trigger the next round: it must also carry a BonusTotal, which
    // marks it as won.
    if (type == "NextRound") nextRoundTriggered = bool(won);
    // A won coin game passes its whole entry on to the coin controller, which needs it before
    // StartCoinBonus. Its own value is replaced by the first CoinValue times the multiplier;
    // without such values the PickValue stands.
    if (type == "CoinGame" && won && Find(prize, "SubBonusData\\CoinGamePicks")) {
      if (coinPickController) coinPickController->HandleServerData(prize);
      const INetworkData coins = Find(prize, "SubBonusData\\CoinGamePicks\\CoinValue", DataType::IntArray);
      if (coins && coins.ChildCount() > 0) value = multiplier * coins.GetLongArrayData().front();
    }
    const auto kind = type == "NextRound" ? MasPinatas : type == "CoinGame" ? CoinBonus : Credit;
    (fell ? availablePinataFallPicks : availablePicks).push_back(MakeCounted<ZBRPinataPickValue>(value, kind, fell));
  }
  RankPrizes();
}

// Sorts a copy of the handles, so the lists keep the server's order while the rank is written to
// the shared prizes. Values 50, 200 and 100 get ranks 0, 2 and 1; equal values keep their order,
// hits before falls. The cast needs no check because ReadPrizes makes each prize a
// ZBRPinataPickValue.
void ZBRPinataPickController::RankPrizes() const {
  std::vector<Counted<BasicPickValue>> all = availablePicks;
  all.insert(all.end(), availablePinataFallPicks.begin(), availablePinataFallPicks.end());
  std::ranges::stable_sort(all, {}, [](const auto& prize) { return prize->Value; });
  for (size_t rank = 0; rank < all.size(); ++rank) {
    all[rank].As<ZBRPinataPickValue>()->PickValueRank = static_cast<int>(rank);
  }
}

// Deals everything anew from the order of opening. If the player hits piñata 7 and then 3, they
// get availablePicks[0] and [1], while fallen ones draw from their own list in the same way. When
// a list runs out, the piñata stays without a prize.
void ZBRPinataPickController::AssignPickValues() {
  if (pickedIndices.empty()) return;
  assignedPicks.clear();
  size_t next = 0, nextFallen = 0;
  const auto assign = [this](int pickIndex, const auto& prizes, size_t& place) {
    if (place < prizes.size()) assignedPicks[pickIndex] = prizes[place++];
  };
  for (const int index : pickedIndices) assign(index, availablePicks, next);
  for (const int index : pickedPinataIndices) assign(index, availablePinataFallPicks, nextFallen);
  // The untouched piñatas get what is left once nothing more can be hit or fall. Earlier, the
  // leftovers would still be needed for coming picks.
  if (FinalPickSelected() && AllHaveFallen()) {
    for (const auto& pinata : UntouchedPinatas()) assign(pinata->PickIndex(), availablePicks, next);
  }
  CalculateWin();
}

void ZBRPinataPickController::CalculateWin() {
  std::int64_t sum = 0;
  for (const int index : AllPickedIndices()) {
    const auto prize = GetPickValue(index);
    // Coins count once their game is over. With a credit of 100 and coins worth 250, the sum is
    // 100 before the coin game and 350 after it.
    if (prize && (coinBonusComplete || TypeOf(prize) != CoinBonus)) sum += prize->Value;
  }
  SetTotalPickSum(sum);
  // ReadPrizes has already multiplied the values, so any other multiplier here would pay twice.
  SetGlobalMultiplier(1);
}

// Routines and slam stop first, so that no step of the old round goes on over cleared lists. The
// empty shakesToFall makes the next first pick deal the falls again, and pickCount at -1 means no
// data.
void ZBRPinataPickController::Cleanup() {
  StopRoutines();
  slam.Ignore();
  coinBonusComplete = nextRoundTriggered = false;
  availablePicks.clear();
  availablePinataFallPicks.clear();
  assignedPicks.clear();
  pickedPinataIndices.clear();
  shakesToFall.clear();
  pinatasToShake.clear();
  nextPick = {};
  pickCount = pickShakeIndex = -1;
  SinglePickController::Cleanup();
  if (coinPickController) coinPickController->Cleanup();
  TellPicks();
}

// A pick

void ZBRPinataPickController::EnterIdle() {
  // With -1 as the last pick, the untouched piñatas are shown as ready to be hit.
  if (pickValueDisplay) pickValueDisplay->SetPinataStrokes(AllPickedIndices(), -1);
  // The guest still sits and watches when no prize has announced this round.
  const bool sits = characterController && characterController->State() == CharacterState::Watching;
  if (sits) characterController->PlayWatchEnd();
  SinglePickController::EnterIdle();
  // The noted tap is taken out before it is replayed, so it cannot count twice, and the base is
  // already idle when the click arrives. The click goes the same way as a real tap on the button.
  const Ref<IPickButton> next = std::exchange(nextPick, {});
  if (const auto button = next.As<IColliderHandler>()) button->OnColliderClick();
}

void ZBRPinataPickController::OnPickSelected(IPickButton& pick) {
  ExitIdle();
  const int index = pick.PickIndex();
  if (!IsPicked(index)) pickedIndices.push_back(index);
  // The falls are dealt once per round, at the first pick, unless a returning player brought them
  // along. Three picks with two falling prizes give six slots, the first two of them true, and the
  // shuffle then spreads these over the round.
  if (shakesToFall.empty()) {
    shakesToFall.assign(static_cast<size_t>(2 * std::max(pickCount, 1)), false);
    std::fill_n(shakesToFall.begin(), std::min(shakesToFall.size(), availablePinataFallPicks.size()), true);
    for (size_t i = shakesToFall.size(); i > 1; --i) {
      const auto other = static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(i)));
      // Swapped by hand because the elements of a vector<bool> are proxies, not real references to
      // bool.
      const bool falls = shakesToFall[i - 1];
      shakesToFall[i - 1] = shakesToFall[other];
      shakesToFall[other] = falls;
    }
  }
  // The position of the pick is looked up rather than taken from the list's size, so a pick that
  // was already listed keeps its own two slots.
  ChooseShakes(static_cast<size_t>(std::ranges::find(pickedIndices, index) - pickedIndices.begin()));
  if (pickValueDisplay) pickValueDisplay->SetPinataStrokes(AllPickedIndices(), index);
  TellPicks();
  AssignPickValues();
  Changed();
}

// Picks up to two different piñatas to shake and reads from shakesToFall whether they fall. The
// pick must already be in pickedIndices, since its last entry is kept out of the candidates. With
// fewer candidates left, fewer shake.
void ZBRPinataPickController::ChooseShakes(size_t pick) {
  pinatasToShake.clear();
  pickShakeIndex = -1;
  auto candidates = pickButtons->AvailablePickButtons();
  const auto isHit = [this](const Ref<IPickButton>& each) { return each->PickIndex() == pickedIndices.back(); };
  if (std::erase_if(candidates, isHit) > 0) Platform::Log::Warning("!!!DUPLICATE BUTTON BEING USED!!!");
  for (size_t i = 0; i < 2 && !candidates.empty(); ++i) {
    const int count = static_cast<int>(candidates.size());
    // Both the number of picks and the shake shift the offset: the first pick uses 1 and 2, the
    // second 2 and 3.
    const int offset = static_cast<int>(pickedIndices.size() + i);
    const int chosen = powerhitRNG ? powerhitRNG->GetRandomValue(0, count, offset) : 0;
    // Each pick owns two neighbouring slots: pick 0 has 0 and 1, pick 1 has 2 and 3.
    const size_t slot = 2 * pick + i;
    pinatasToShake.push_back(
        {candidates[static_cast<size_t>(chosen)]->PickIndex(), slot < shakesToFall.size() && shakesToFall[slot]});
    // Taken out so that the second shake cannot choose the same piñata.
    candidates.erase(candidates.begin() + chosen);
  }
}

// The slam listens before the hit begins, so the wait can be cut short from its start. Without a
// character the reveal follows at once.
void ZBRPinataPickController::OnPickButtonFlowComplete(IPickButton& pick) {
  slam.Listen({this, &ZBRPinataPickController::OnPickRevealSlammed});
  if (!characterController) return OnCharacterHitStarted();
  characterController->PlayHit(pick.PickIndex(), {this, &ZBRPinataPickController::OnCharacterHitStarted});
}

void ZBRPinataPickController::OnCharacterHitStarted() {
  // Cleanup may have emptied the round while the character was on the way, and back() below needs
  // an entry.
  if (pickedIndices.empty()) return;
  if (!pickValueDisplay) return CheckPinataShake();
  pickValueDisplay->RevealPick(pickedIndices.back(), {this, &ZBRPinataPickController::CheckPinataShake});
}

// Serves as the first step after a reveal and as the callback of each shake, moving pickShakeIndex
// on by itself. With two shakes it goes from -1 to 0 and 1, and at 2 the pick is over. Piñatas
// already listed as fallen are passed over, which lets a returning player resume here.
void ZBRPinataPickController::CheckPinataShake() {
  const auto hasFallen = [this] {
    return IsAmong(pickedPinataIndices, pinatasToShake[static_cast<size_t>(pickShakeIndex)].pickIndex);
  };
  const int count = static_cast<int>(pinatasToShake.size());
  do {
    ++pickShakeIndex;
  } while (pickShakeIndex < count && hasFallen());  // before the player left
  if (pickShakeIndex >= count) {
    slam.Ignore();
    return RunAfterGameReceivesControl({this, &ZBRPinataPickController::CheckRoundComplete});
  }
  // A next piñata has been tapped already, so the remaining falls are settled at once instead of
  // being shown one by one.
  if (nextPick) return OnPinataShakeSlammed();
  const ShakingPinata shaking = pinatasToShake[static_cast<size_t>(pickShakeIndex)];
  // The fall is recorded before the shake is shown. The display looks up the prize when the shake
  // ends and opens the piñata only if it finds a fallen one there; a player who leaves meanwhile
  // also finds it recorded.
  if (shaking.falls) AddPinataFallPick(shaking.pickIndex, false);
  slam.Listen({this, &ZBRPinataPickController::OnPinataShakeSlammed});
  if (!pickValueDisplay) return CheckPinataShake();
  pickValueDisplay->ShakePinata(shaking.pickIndex, {this, &ZBRPinataPickController::CheckPinataShake});
}

// A slam goes through all falling shakes, including one that was recorded before it, so an index
// already listed is left alone. With slammed set, the caller calls Changed once for all of them.
void ZBRPinataPickController::AddPinataFallPick(int pickIndex, bool slammed) {
  if (const auto pinata = pickButtons->Item(pickIndex)) pinata->SetPicked(true);
  if (IsAmong(pickedPinataIndices, pickIndex)) return;
  pickedPinataIndices.push_back(pickIndex);
  AssignPickValues();
  if (!slammed) Changed();
}

// Decides what follows a pick. Coins come before the outro even on the last pick; when they are
// done, OnCoinBonusComplete leads back here with the flag set, and the round goes on to the outro
// or to idle.
void ZBRPinataPickController::CheckRoundComplete() {
  if (pickedIndices.empty()) return;  // the round has been left
  // A noted tap is dropped when no hit follows directly; otherwise EnterIdle would replay it
  // later.
  if (FinalPickSelected() || (PickTriggeredCoinBonus() && !coinBonusComplete)) nextPick = {};
  if (PickTriggeredCoinBonus() && !coinBonusComplete) {
    Say(TextType::GoodLuck);
    slam.Listen({this, &ZBRPinataPickController::OnCharacterWatchSlammed});
    if (!characterController) return StartCoinBonus();
    characterController->PlayWatchStart({this, &ZBRPinataPickController::StartCoinBonus});
  } else if (FinalPickSelected()) {
    PlayOutro();
  } else {
    EnterIdle();
  }
}

// Coins

void ZBRPinataPickController::StartCoinBonus() {
  slam.Ignore();
  if (!coinPickController) return OnCoinBonusComplete(*this);
  // Subscribed before Play, so that an early end is not missed, and with AddUnique so that it is
  // not called twice.
  coinPickController->OnPresentationComplete.AddUnique(this, &ZBRPinataPickController::OnCoinBonusComplete);
  coinPickController->Initialize();
  coinPickController->Play();
}

void ZBRPinataPickController::OnCoinBonusComplete(IPickController&) {
  // The flag has to be set before CalculateWin, which leaves the coins out without it.
  coinBonusComplete = true;
  CalculateWin();
  Changed();
  if (coinPickController) {
    coinPickController->OnPresentationComplete.Remove(this, &ZBRPinataPickController::OnCoinBonusComplete);
    coinPickController->Cleanup();
  }
  if (characterController) characterController->PlayWatchEnd();
  RunAfterGameReceivesControl({this, &ZBRPinataPickController::CheckRoundComplete});
}

// The end of the round

Routine ZBRPinataPickController::RevealUncpickedValues() {
  slam.Listen({this, &ZBRPinataPickController::OnUnpickedRevealsSlammed});
  bool isFirst = true;
  for (const auto& pinata : UntouchedPinatas()) {
    if (!std::exchange(isFirst, false) && unpickedRevealTiming > 0) co_await Seconds(unpickedRevealTiming);
    if (pickValueDisplay && pinata) pickValueDisplay->SnapReveals(pinata->PickIndex(), false, false);
  }
  StartCharacterWatch();
}

void ZBRPinataPickController::StartCharacterWatch() {
  slam.Listen({this, &ZBRPinataPickController::OnCharacterWatchSlammed});
  Say(nextRoundTriggered ? TextType::ExtraRound : TextType::Congrats);
  if (!characterController) return OnCharacterStartWatchComplete();
  characterController->PlayWatchStart({this, &ZBRPinataPickController::OnCharacterStartWatchComplete});
}

// Ends the round, or first waves the flag if another round was won. The flag belongs to the first
// opened piñata that holds MasPinatas; without one, or without a display, the wave is skipped.
void ZBRPinataPickController::OnCharacterStartWatchComplete() {
  slam.Ignore();
  if (!nextRoundTriggered) return StartOutroFlow();
  const std::vector<int> opened = AllPickedIndices();
  const auto flag =
      std::ranges::find_if(opened, [this](int pickIndex) { return TypeOf(GetPickValue(pickIndex)) == MasPinatas; });
  if (flag == opened.end() || !pickValueDisplay) return OnNextRoundTriggeredComplete();
  slam.Listen({this, &ZBRPinataPickController::OnFlagPresentationSlammed});
  pickValueDisplay->PlayFlagAnimation(*flag, pickCount, {this, &ZBRPinataPickController::OnNextRoundTriggeredComplete});
}

void ZBRPinataPickController::OnNextRoundTriggeredComplete() {
  slam.Ignore();
  if (characterController) characterController->PlayWatchEnd();
  StartOutroFlow();
}

// A player in a hurry

// Who taps on another piñata meanwhile has seen enough of this one, and wants that to be hit next.
void ZBRPinataPickController::NoteNextPick() {
  for (const auto& pinata : UntouchedPinatas()) {
    const SceneObject& object = pinata->GameObject();
    const auto area = object.Get<Collider2D>();
    if (area && area->Covers(FromScreen(Input::Position(), object))) nextPick = pinata;
  }
}

void ZBRPinataPickController::OnPickRevealSlammed() {
  slam.Ignore();
  NoteNextPick();
  if (characterController) characterController->SlamHit();
  // Snapping also stops the running reveal, whose callback then does not come, so the shakes are
  // started from here.
  if (pickValueDisplay) pickValueDisplay->SnapReveals(pickedIndices.back(), true, false);
  RunAfterGameReceivesControl({this, &ZBRPinataPickController::CheckPinataShake});
}

// Settles all shakes of this pick at once, whether by a slam or because a next piñata is waiting.
void ZBRPinataPickController::OnPinataShakeSlammed() {
  slam.Ignore();
  NoteNextPick();
  bool anyFell = false;
  if (pickValueDisplay) pickValueDisplay->StopShake();
  // Loops over a copy, so that the list may change during the calls without breaking the loop.
  for (const ShakingPinata& shaking : std::vector(pinatasToShake)) {
    if (!shaking.falls) continue;
    anyFell = true;
    AddPinataFallPick(shaking.pickIndex, true);
  }
  // The award is updated between the two loops, because the snapped reveals show the amounts that
  // the update gives to the displays.
  if (anyFell) Changed();
  for (const ShakingPinata& shaking : std::vector(pinatasToShake)) {
    if (shaking.falls && pickValueDisplay) pickValueDisplay->SnapReveals(shaking.pickIndex, true, false);
  }
  RunAfterGameReceivesControl({this, &ZBRPinataPickController::CheckRoundComplete});
}

void ZBRPinataPickController::OnCharacterWatchSlammed() {
  slam.Ignore();
  if (characterController) characterController->SlamWatchStart();
  // The same handler serves the watch before the coins and the one at the end of the round;
  // unplayed coins tell which it was.
  PickTriggeredCoinBonus() && !coinBonusComplete ? StartCoinBonus() : OnCharacterStartWatchComplete();
}

void ZBRPinataPickController::OnUnpickedRevealsSlammed() {
  // Without this the routine would go on and start the character's watch a second time.
  StopRoutines();
  slam.Ignore();
  for (const auto& pinata : UntouchedPinatas()) {
    if (pickValueDisplay) pickValueDisplay->SnapReveals(pinata->PickIndex(), false, false);
  }
  StartCharacterWatch();
}

void ZBRPinataPickController::OnFlagPresentationSlammed() {
  slam.Ignore();
  if (pickValueDisplay) pickValueDisplay->SlamFlagAnimation();
  // The slammed animation does not call back, so the round is continued here.
  OnNextRoundTriggeredComplete();
}

// The player comes back

INetworkData ZBRPinataPickController::PowerhitData() const {
  std::vector<int> indices;
  std::vector<bool> falls;
  for (const ShakingPinata& each : pinatasToShake) {
    indices.push_back(each.pickIndex);
    falls.push_back(each.falls);
  }
  return ObjectData(
      featureName,
      {IntArrayData("PickedIndices", pickedIndices), IntArrayData("PickedPinataFallIndices", pickedPinataIndices),
       Integration::BoolData("CoinBonusComplete", coinBonusComplete), BoolArrayData("ShakesToFall", shakesToFall),
       ObjectData("PinataShakeData", {IntArrayData("PinataIndices", indices), BoolArrayData("PinataFalls", falls)})});
}

// Needs the prizes from HandleServerData first: that call clears pickedPinataIndices, and
// AssignPickValues deals from its lists. A missing array reads as empty, but a missing
// ShakesToFall keeps the present one.
void ZBRPinataPickController::HandlePowerhitData(const INetworkData& data) {
  const auto indicesAt = [&](const char* path) {
    const INetworkData indices = Find(data, path, DataType::IntArray);
    return indices ? indices.GetIntArrayData() : std::vector<int>();
  };
  const auto truthsAt = [&](const char* path) {
    const INetworkData truths = Find(data, path, DataType::BoolArray);
    return truths ? truths.GetBoolArrayData() : std::vector<bool>();
  };
  pickedIndices = indicesAt("PickedIndices");
  pickedPinataIndices = indicesAt("PickedPinataFallIndices");
  if (const auto shakes = truthsAt("ShakesToFall"); !shakes.empty()) shakesToFall = shakes;
  if (const INetworkData played = Find(data, "CoinBonusComplete", DataType::Bool)) {
    coinBonusComplete = played.GetBoolData();
  }
  // The shakes start over, and CheckPinataShake passes over those that have already fallen.
  pickShakeIndex = -1;
  pinatasToShake.clear();
  const auto indices = indicesAt("PinataShakeData\\PinataIndices");
  const auto falls = truthsAt("PinataShakeData\\PinataFalls");
  for (size_t i = 0; i < std::min(indices.size(), falls.size()); ++i) pinatasToShake.push_back({indices[i], falls[i]});
  for (const int index : AllPickedIndices()) {
    if (const auto pinata = pickButtons->Item(index)) pinata->SetPicked(true);
  }
  AssignPickValues();
  InvokeAwardUpdated();
}

void ZBRPinataPickController::OnActivePowerhitLoad() {
  SinglePickController::OnActivePowerhitLoad();
  InvokeAwardUpdated();  // the piñatas have been hung up anew
  // Coins are awaited here when all hits and falls are done. If some are left, the shakes go on
  // first and CheckRoundComplete finds the coins afterwards.
  const bool awaitsCoins = FinalPickSelected() && AllHaveFallen() && PickTriggeredCoinBonus() && !coinBonusComplete;
  if (awaitsCoins) Say(TextType::GoodLuck);
  if (characterController) {
    awaitsCoins ? characterController->SlamWatchStart() : characterController->SetNextStatePinataIdle(true);
  }
  for (const int index : AllPickedIndices()) {
    // A finished coin game shows its amount, an unfinished one the coin itself.
    if (pickValueDisplay) pickValueDisplay->SnapReveals(index, true, coinBonusComplete);
  }
  TellPicks();
}

// Resumes at one of three places: a round with nothing left to open goes to its coins or the
// outro, a started one goes on with its shakes, and an untouched one waits for a pick.
void ZBRPinataPickController::OnActivePowerhitControl() {
  powerhitControlFlow->PerformDelayAction({});
  if (FinalPickSelected() && AllHaveFallen()) {
    PickTriggeredCoinBonus() && !coinBonusComplete ? StartCoinBonus() : PlayOutro();
  } else if (!pickedIndices.empty()) {
    RunAfterGameReceivesControl({this, &ZBRPinataPickController::CheckPinataShake});
  } else {
    EnterIdle();
  }
}

}  // namespace Games::ZmBrll_5R
