/*
 * Runs the rounds in which an eagle makes an offer and the player accepts or declines it. The data
 * holder reads the replies into cycles, sends the answers, and saves and restores the round. Its
 * listeners note the cycle, the picks and the greatest value, and work out their displays and
 * conditions from these once all pick data is updated. The fish are drawn from a seed that the
 * holder keeps for one offer and saves with the round, so the drawing depends on that seed being
 * restored or made first.
 */
#include "EagleBonus.h"

#include "base/commands/play/Machines.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::MarrelOzzo {

using namespace DataForwarderUtility;

static const Registered<EagleOfferPickDataHolder> registeredEagleOfferPickDataHolder;
static const Registered<EagleOfferPickPresentation> registeredEagleOfferPickPresentation;
static const Registered<EagleBonusPresentationHelper> registeredEagleBonusPresentationHelper;
static const Registered<Eagle> registeredEagle;
static const Registered<EagleHolder> registeredEagleHolder;
static const Registered<EagleProxyDelay> registeredEagleProxyDelay;
static const Registered<EagleBonusWinMeterDisplay> registeredEagleBonusWinMeterDisplay;
static const Registered<WaitForOfferDelay> registeredWaitForOfferDelay;
static const Registered<OfferRecommendationCondition> registeredOfferRecommendationCondition;
static const Registered<OfferResponseCondition> registeredOfferResponseCondition;
static const Registered<ShowOfferCondition> registeredShowOfferCondition;
static const Registered<TrophyPickedCondition> registeredTrophyPickedCondition;

using Controller = MarrelOzzoPowerHitDataController;

// The offers

int EagleOfferPickDataHolder::FishSeed() const {
  // Made on the first request and then kept, so the saved data and the fish drawing get the same
  // number, whichever asks first.
  if (!fishSeed) fishSeed = Random::Shared().Range(0, std::numeric_limits<int>::max());
  return *fishSeed;
}

void EagleOfferPickDataHolder::ResetData() {
  BobberSubBonusPickDataHolder::ResetData();
  fishSeed.reset();
}

bool EagleOfferPickDataHolder::StartNextCycle() {
  const bool goesOn = BobberSubBonusPickDataHolder::StartNextCycle();
  // Only a cycle that really starts gets new fish; when there is none, the last offer keeps its
  // seed.
  if (goesOn) fishSeed.reset();
  return goesOn;
}

// Each offer comes with a reply of its own, which says how many there have been.
void EagleOfferPickDataHolder::ForwardData(const INetworkData& node) {
  if (Is(node, DataType::Int)) {
    // A bare number opens a fresh bonus and is the count of picks per cycle. The reset has to come
    // first, as the count belongs to the new data.
    ResetData();
    GetCycleData(0)->PicksPerCycle = node.GetIntData();
  }
  if (!Is(node, DataType::Int) && !Is(node, DataType::Object)) return;
  newPickDataReceived = true;
  int cycle = 0;
  if (const INetworkData offers = Find(node, "PreviousOffers", DataType::IntArray)) {
    previousOffers = static_cast<int>(offers.GetIntArrayData().size());
    isFinalOffer = previousOffers == MAX_OFFERS;
    // The count includes the offer on the table, so the newest round belongs one lower: two offers
    // put the first round of this reply into cycle 1. An empty list stays at cycle 0.
    cycle = std::max(0, previousOffers - 1);
  }
  if (const INetworkData rounds = Find(node, "Rounds", DataType::Object)) {
    for (const INetworkData& round : rounds.ChildData()) ParseCyclePickData(cycle++, round);
  }
}

void EagleOfferPickDataHolder::AllDataForwarded(const std::string& command) {
  BobberSubBonusPickDataHolder::AllDataForwarded(command);
  if (command == ServerCommands::GetMachineInfo && dataSender) {
    // Turns the count of offers into an index from zero: two offers make cycle 1 the current one.
    dataSender->ForwardCurrentCycleIndexData(previousOffers - 1);
  }
}

void EagleOfferPickDataHolder::RequestPickData() {
  const auto data = CurrentCycleData();
  if (!data || data->PreviouslyPickedIndices.empty()) return;
  // Nothing is asked before the current cycle has a pick. If it can be resolved, the data goes out
  // at once; if not, waitingForPickData notes that it is still owed. The state is saved either
  // way.
  const bool resolved = Resolve(currentCycle);
  SetPasses(resolved);
  if (resolved) ForwardAllData();
  if (!resolved) waitingForPickData = true;
  SavePowerHitData(false);
}

void EagleOfferPickDataHolder::RequestOffer(bool accept) {
  // The answer travels as a pick, 1 or 0. Accepting also marks the saved data to start the
  // summary, because no further eagle follows.
  PowerHitFlows::SendPick(accept ? "1" : "0", GeneratePowerHitData(accept));
}

PickDataHolder::Items EagleOfferPickDataHolder::GeneratePowerHitData(bool startSummary) const {
  Items items = BobberSubBonusPickDataHolder::GeneratePowerHitData(startSummary);
  // Asking for the seed makes one if there is none yet, so the saved data has a seed to give back
  // in ParsePowerhitData.
  items.push_back(Integration::IntData(FISH_SEED_DATA_PATH, FishSeed()));
  return items;
}

void EagleOfferPickDataHolder::SetLocationViaCycleData(MarrelOzzoPowerHitData& record, const IPickCycleData& cycle,
                                                       bool startSummary) const {
  // The bonus ends when the offer is accepted, or when the final one has been picked, since that
  // leaves nothing to wait for. Until then the next location is this bonus again.
  const bool isOver = startSummary || (isFinalOffer && !cycle.PreviouslyPickedIndices.empty());
  record.Location = location;
  record.NextLocation = isOver ? mainBonusLocation : location;
  record.StartSummary = startSummary;
}

bool EagleOfferPickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  Controller::Data = MakeCounted<MarrelOzzoPowerHitData>(gameData);
  const MarrelOzzoPowerHitData record = *Controller::Data;
  SetCurrentCycleValue(std::max(0, previousOffers - 1));
  // Each saved entry is the single pick of the cycle with the same index. The second bound covers
  // a record with fewer entries than there have been offers.
  for (int cycle = 0; cycle <= currentCycle && cycle < std::ssize(record.SubBonusPickedIndices); ++cycle) {
    GetCycleData(cycle)->PreviouslyPickedIndices = {record.SubBonusPickedIndices[cycle]};
  }
  GetCycleData(currentCycle);
  // Without a saved seed the present one stays, or a new one is made when first asked for.
  if (const INetworkData seed = Find(gameData, FISH_SEED_DATA_PATH, DataType::Int)) fishSeed = seed.GetIntData();
  SetPasses(Resolve(currentCycle));
  Controller::PowerhitInSubBonus = true;
  if (dataSender) dataSender->ForwardPowerHitStateData(record.StartSummary);
  return true;
}

void EagleOfferPickPresentation::ResumeAfterPowerHit() {
  // The summary goes before everything else. Otherwise an empty pick list means that the eagles
  // are still to be chosen from, and a filled one goes straight on to the end of the cycle.
  if (playSummaryOnPowerhit) {
    StartSummary();
  } else if (pickedIndices.empty()) {
    StartIdleFlow();
  } else {
    PickCycleComplete();
  }
}

// What there is to know of them

void EagleOfferListener::UpdatePickValueData(const Picks& picksData) {
  // Values of 50, 200 and 75 for picks 0, 1 and 2 give 1. Of equal values the first counts, and no
  // values at all give -1, which matches no eagle.
  const auto greatest = std::ranges::max_element(picksData, {}, &Picks::value_type::second);
  trophyPickIndex = greatest == picksData.end() ? -1 : greatest->first;
}

void EagleBonusPresentationHelper::Describe(Fields& fields) {
  fields(NAMED(offerWinTextArea, totalOffersDisplay, remainingOffersDisplay, totalWinInfoText, pickDataHolder,
               offerFishObjects));
}

void EagleBonusPresentationHelper::UpdatePickCycleWin(std::int64_t win) {
  if (offerWinTextArea) offerWinTextArea->text = InShort(win);
  if (totalWinInfoText) totalWinInfoText->SetText(InShortCapitals(win, false));
}

void EagleBonusPresentationHelper::UpdataCurrentCycleIndex(int cycle) {
  EagleOfferListener::UpdataCurrentCycleIndex(cycle);
  WriteInto({totalOffersDisplay}, std::to_string(MAX_OFFERS));
}

void EagleBonusPresentationHelper::AllPickdataUpdated() {
  // Counts down with each pick as well as with each cycle: in cycle 1 with one eagle picked, 3 - 1
  // - 1 leaves 1.
  const int left = MAX_OFFERS - currentCycle - static_cast<int>(pickedIndices.size());
  WriteInto({remainingOffersDisplay}, std::to_string(left));
}

void EagleBonusPresentationHelper::RefillFish() {
  availableFish.resize(offerFishObjects.size());
  std::iota(availableFish.begin(), availableFish.end(), 0);
  // The next draw starts a new order from whatever seed the data holder has by then.
  fishRng.reset();
}

void EagleBonusPresentationHelper::OnDisabled() { RefillFish(); }

int EagleBonusPresentationHelper::GetRandomFishIndex(bool chosenEagle) {
  if (availableFish.empty()) RefillFish();
  // Still empty after a refill means that there are no fish objects, and drawing from nothing must
  // not be tried.
  if (availableFish.empty()) return 0;
  // The seed is read at the first draw and not at the refill, which leaves time for a saved one to
  // be restored.
  if (!fishRng) fishRng.emplace(pickDataHolder ? pickDataHolder->FishSeed() : 0);
  const auto drawn = availableFish.begin() + fishRng->Next(static_cast<int>(availableFish.size()));
  const int fish = *drawn;
  availableFish.erase(drawn);
  // The other eagles use up a fish too, but must not change the picture beside the offer or the
  // index that FishIndex reports.
  if (!chosenEagle) return fish;
  fishIndex = fish;
  for (int i = 0; i < std::ssize(offerFishObjects); ++i) {
    if (offerFishObjects[i]) offerFishObjects[i]->SetActive(i == fish);
  }
  return fish;
}

void Eagle::Describe(Fields& fields) {
  fields(NAMED(eagleHelper, litObjectParent, dimObjectParent, eagleIndex, eagleStates));
}

void Eagle::Enter(EagleState state, bool) {
  // Until a reset the eagle keeps its fish, so that going from lit to dim does not draw another.
  if (state == EagleState::Reset) fishIndex.reset();
  if (state == EagleState::Dim || state == EagleState::Reveal) EnableFishOrTrophy(state == EagleState::Dim);
}

void Eagle::EnableFishOrTrophy(bool dim) {
  if (!eagleHelper) return;
  if (!fishIndex) {
    const bool hasTrophy = eagleHelper->EagleHasTrophy(Index(eagleIndex));
    // Child 0 is the trophy, so fish 2 is child 3. The trophy takes no fish from the helper. An
    // eagle that first appears lit counts as the chosen one.
    fishIndex = hasTrophy ? 0 : 1 + eagleHelper->GetRandomFishIndex(!dim);
  }
  const auto show = [&](const Ref<SceneObject>& parent, bool isSeen) {
    int place = 0;
    if (!parent) return;
    // When the parent is not to be seen, the test stops before the place is compared and each
    // child is switched off.
    for (const auto& child : parent->Children()) child->SetActive(isSeen && place++ == *fishIndex);
  };
  show(litObjectParent, !dim);
  show(dimObjectParent, dim);
}

void EagleBonusWinMeterDisplay::ForwardData(const INetworkData& result) {
  declinedFirstOffer = !Find(result, "PickBonusParameters");
  // Replies that still have the parameters of the pick bonus are left to the base class; the rest
  // of this method and AllPickdataUpdated deal with the others.
  if (!declinedFirstOffer) return FishingSubBonusWinMeterDisplay::ForwardData(result);
  const INetworkData parameters = Find(result, "SubBonusParameters", DataType::Object);
  if (!parameters) return;
  numInitiations = NumInitiationsIn(parameters);
  // The total has the eagles' part in it, which is taken out here: 900 with 300 from the sub bonus
  // leaves 600.
  pickWin = LongAt(parameters, "TotalPickBonusWin", pickWin) - LongAt(parameters, "TotalSubBonusWin");
}

void EagleBonusWinMeterDisplay::AllPickdataUpdated() {
  if (!declinedFirstOffer || !Controller::Data) return;
  const auto& record = *Controller::Data;
  std::int64_t shown = 0;
  const size_t picked = std::min(record.MainBonusPickedIndices.size(), record.MainBonusBobberValues.size());
  for (size_t i = 0; i < picked; ++i) shown += std::abs(record.MainBonusBobberValues[i]);
  // The win is split by initiations before the values of the picked bobbers come off, and those
  // count by size, whatever their sign. With 600, two initiations and values of 50 and -20, it
  // writes 300 - 70 = 230.
  Write(pickWin / numInitiations - shown);
}

// The player's answer

void WaitForOfferDelay::Describe(Fields& fields) {
  fields(NAMED(acceptButton, declineButton, offerResponseCondition, offerAcceptedCondition, pickDataHolder));
}

void WaitForOfferDelay::OnCreated() {
  if (acceptButton) acceptButton->ButtonPressed.Add(this, &WaitForOfferDelay::Accepted);
  if (declineButton) declineButton->ButtonPressed.Add(this, &WaitForOfferDelay::Declined);
  // The buttons stay off until Perform opens the offer.
  Open(false);
}

void WaitForOfferDelay::Open(bool open) {
  isOpen = open;
  for (const auto& button : {acceptButton, declineButton}) {
    if (button) button->SwitchOn(open);
  }
}

void WaitForOfferDelay::Perform() {
  // The answer to an earlier offer must be gone before the buttons can be pressed again.
  if (offerAcceptedCondition) offerAcceptedCondition->SetPasses(false);
  Open(true);
}

void WaitForOfferDelay::Answer(bool accept) {
  // A press that arrives while no offer is open is dropped, so it sends nothing to the server.
  if (!isOpen) return;
  if (offerAcceptedCondition) offerAcceptedCondition->SetPasses(accept);
  // Cleared before the request goes out; the other way round, a response heard during the request
  // would be wiped. The step then finishes without waiting for the server, and the condition tells
  // when the reply has come.
  if (offerResponseCondition) offerResponseCondition->SetPasses(false);
  if (pickDataHolder) pickDataHolder->RequestOffer(accept);
  Finish();
}

void OfferRecommendationCondition::ForwardData(const INetworkData& node) {
  // Data of another type leaves the last recommendation standing.
  if (Is(node, DataType::Bool)) SetPasses(node.GetBoolData());
}

void OfferResponseCondition::AllDataForwarded(const std::string& command) {
  // Nothing here takes it back; WaitForOfferDelay does that with each answer, through its
  // offerResponseCondition.
  if (Integration::IsSpin(command)) SetPasses(true);
}

void ShowOfferCondition::AllPickdataUpdated() {
  // With no pick yet, eagle 0 stands in for the last one. With three offers, cycles 0 and 1 can
  // pass and cycle 2 cannot, as no eagle comes after it.
  const int last = pickedIndices.empty() ? 0 : pickedIndices.back();
  SetPasses(trophyPickIndex != last && currentCycle + 1 < MAX_OFFERS);
}

}  // namespace Games::MarrelOzzo
