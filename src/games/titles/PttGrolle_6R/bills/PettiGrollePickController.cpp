/*
 * Runs the bill's envelopes: some pay coins, others open a feature that is played before the next
 * pick. The server data becomes a list of values, a pick hands the feature its data, and the
 * feature starts once the button's flow is over. When it completes, its win is recorded in
 * completedFeatures, from which the totals and the saved state are made. For a returning player
 * the picks and wins are restored first, and then the feature that was left open.
 */
#include "PettiGrollePickController.h"

#include "EnvelopePresentation.h"
#include "HospitalChargesMeters.h"
#include "TypoPickController.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::PttGrolle_6R {

using namespace DataForwarderUtility;
using Integration::IntData;

using Scene = HospitalChargesSceneConstants;

static const Registered<PettiGrollePickController> registeredPettiGrollePickController;

static int TimesOf(const Ref<IPickController>& feature) {
  const auto multiplier = feature.As<IPickControllerMultiplier>();
  // 1 is neutral where the multipliers are multiplied with each other.
  return multiplier ? multiplier->GlobalMultiplier() : 1;
}

static bool BoolAt(const INetworkData& data, std::string_view path) {
  // A flag that is missing counts as false.
  const INetworkData found = Find(data, path, DataType::Bool);
  return found && found.GetBoolData();
}

// An envelope

PettiGrollePickValue::PettiGrollePickValue(const Ref<IPickController>& subFeature, const INetworkData& serverData)
    : SubFeature(subFeature),
      FeautureServerData(serverData),
      pickMultiplier(subFeature.As<IPickControllerMultiplier>() ? -1 : 1) {}

// A negative pickMultiplier means that the feature has yet to settle it, so the feature is asked
// each time. UpdateWinAmounts puts a fixed number in its place.
int PettiGrollePickValue::Multiplier() const { return pickMultiplier < 0 ? TimesOf(SubFeature) : pickMultiplier; }

void PettiGrollePickValue::UpdateWinAmounts(std::int64_t amount, int multiplier) {
  pickValue = amount;
  pickMultiplier = multiplier;
}

// The bill

void PettiGrollePickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(NAMED(subFeatures, envelopePresentations));
}

Ref<IPickController> PettiGrollePickController::SubFeatureOf(const std::string& name) const {
  const auto found = std::ranges::find_if(
      subFeatures, [&](const Ref<IPickController>& each) { return each && each->FeatureName() == name; });
  // Null for a name that none of the features has; empty entries in the list are passed over.
  return found == subFeatures.end() ? nullptr : *found;
}

// Null while the feature has not been completed. The pointer leads into completedFeatures and must
// not be kept once that list changes.
const PettiGrollePickController::FeatureWin* PettiGrollePickController::WinOf(
    const Ref<IPickController>& feature) const {
  const auto found = std::ranges::find(completedFeatures, feature->FeatureName(), &FeatureWin::FeatureName);
  return found == completedFeatures.end() ? nullptr : &*found;
}

bool PettiGrollePickController::IsActiveOnFeature(const std::string& nameToCheck) const {
  return nameToCheck == featureName || std::ranges::any_of(subFeatures, [&](const Ref<IPickController>& each) {
           return each && each->IsActiveOnFeature(nameToCheck);
         });
}

bool PettiGrollePickController::HasRequiredData() const {
  // There must be at least as many envelopes as picks made, and an open feature must have its own
  // data too.
  return !availablePicks.empty() && availablePicks.size() >= pickedIndices.size() &&
         (!currentFeature || currentFeature->HasRequiredData());
}

bool PettiGrollePickController::FinalPickSelected() const {
  return std::ranges::any_of(assignedPicks,
                             [](const auto& each) { return each.second->EndsRound || each.second->EndsGame; });
}

// An envelope with something to play that nobody knows here pays what it says, and so never keeps the player waiting.
void PettiGrollePickController::HandleServerData(const INetworkData& data) {
  // Without data the envelopes known so far stay as they are.
  if (!data) return;
  availablePicks.clear();
  const INetworkData picks = Find(data, "AvailablePicks", DataType::ObjectArray);
  for (const INetworkData& pick : picks ? picks.GetObjectArrayData() : std::vector<INetworkData>()) {
    const std::string name = TextAt(pick, "SubBonus");
    const Ref<IPickController> feature = name.empty() ? nullptr : SubFeatureOf(name);
    // The entry only names the feature; its data lies beside the list, under SubBonusData and that
    // name.
    availablePicks.push_back(feature
                                 ? MakeCounted<PettiGrollePickValue>(feature, Find(data, "SubBonusData\\" + name))
                                 : MakeCounted<PettiGrollePickValue>(
                                       LongAt(pick, "PickValue"), BoolAt(pick, "EndRound"), BoolAt(pick, "EndBonus")));
  }
  PickControllerWithIdleButtonsBase::HandleServerData(data);
}

// Adds up coins and multiplies multipliers, but does not apply one to the other. Envelopes with
// 500 and 200 and a completed feature with 1000 and 3 give a sum of 1700 and a globalMultiplier of
// 3.
void PettiGrollePickController::CalculateWin() {
  std::int64_t sum = 0;
  globalMultiplier = 1;
  for (const auto& [index, value] : assignedPicks) {
    // Envelopes may have a value without having been picked, and those pay nothing.
    if (!IsPicked(index)) continue;
    if (!value->SubFeature) {
      sum += value->PickSum();
    } else if (const FeatureWin* win = WinOf(value->SubFeature)) {
      // A feature counts only once it is in completedFeatures; one still being played adds neither
      // coins nor multiplier.
      sum += win->TotalWin;
      globalMultiplier *= win->GlobalMultiplier;
    }
  }
  SetTotalPickSum(sum);
}

void PettiGrollePickController::EnterIdle() {
  Scene::ShowWin(&HospitalChargesMeterBase::ShowMainIdle);
  Scene::ShowOnChart(&HospitalChargesChartMeter::ShowIdle);
  PickControllerWithIdleButtonsBase::EnterIdle();
}

void PettiGrollePickController::ExitIdle() {
  Scene::ShowWin(&HospitalChargesMeterBase::ShowCurrentAward);
  Scene::ShowOnChart(&HospitalChargesChartMeter::Cleanup);
  PickControllerWithIdleButtonsBase::ExitIdle();
}

// A pick

// Whoever opens the next one has seen enough of the last.
void PettiGrollePickController::OnPickSelected(IPickButton& button) {
  // Goes through a copy, so that the loop stays valid even if a slam leads to a change of the
  // list.
  for (const Ref<EnvelopePresentation>& envelope : std::vector(envelopePresentations)) {
    if (envelope && envelope->IsRevealing() && envelope->pickIndex != button.PickIndex()) envelope->SlamReveal();
  }
  PickControllerWithIdleButtonsBase::OnPickSelected(button);
  // Looked up after the base has dealt with the pick.
  const auto value = GetPickValue(button.PickIndex());
  if (!value || !value->SubFeature) return;
  // The feature is prepared while the envelope still opens; it starts to play in
  // OnPickButtonFlowComplete.
  value->SubFeature->Initialize();
  HandOverData(*value, true);
}

void PettiGrollePickController::HandOverData(const PettiGrollePickValue& value, bool cleanupOldData) const {
  // The typo feature takes its data through a method of its own, which is also told whether old
  // data should go: yes for a new pick, no for a returning player.
  if (const auto typo = value.SubFeature.As<TypoPickController>()) {
    typo->SetAcceptedAmount(value.FeautureServerData, cleanupOldData);
  } else {
    value.SubFeature->HandleServerData(value.FeautureServerData);
  }
}

void PettiGrollePickController::OnPickButtonFlowComplete(IPickButton& button) {
  const auto value = GetPickValue(button.PickIndex());
  // The base does not get to finish this pick. OnSubFeatureComplete enters the idle state instead,
  // when the feature is over.
  if (value && value->SubFeature) return StartSubFeature(value->SubFeature);
  PickControllerWithIdleButtonsBase::OnPickButtonFlowComplete(button);
}

void PettiGrollePickController::StartSubFeature(const Ref<IPickController>& feature) {
  // Set and subscribed before Play, as the feature may report something at once and PowerhitData
  // has to include it.
  currentFeature = feature;
  RegisterToFeature(*feature, true);
  feature->Play();
}

void PettiGrollePickController::RegisterToFeature(IPickController& feature, bool subscribe) {
  // Removed in either case, so that subscribing twice does not bring each event twice.
  feature.OnPowerhitDataChanged.Remove(this, &PettiGrollePickController::FeatureDataChanged);
  feature.OnAwardUpdated.Remove(this, &PettiGrollePickController::FeatureAwardUpdated);
  feature.OnPresentationComplete.Remove(this, &PettiGrollePickController::OnSubFeatureComplete);
  if (!subscribe) return;
  feature.OnPowerhitDataChanged.Add(this, &PettiGrollePickController::FeatureDataChanged);
  feature.OnAwardUpdated.Add(this, &PettiGrollePickController::FeatureAwardUpdated);
  feature.OnPresentationComplete.Add(this, &PettiGrollePickController::OnSubFeatureComplete);
}

void PettiGrollePickController::FeatureAwardUpdated(IPickController&) {
  CalculateWin();
  InvokeAwardUpdated();
}

void PettiGrollePickController::OnSubFeatureComplete(IPickController& feature) {
  // Unsubscribed first, so that nothing the feature reports during its cleanup comes back here.
  RegisterToFeature(feature, false);
  const Ref<IPickController> played = &feature;
  // Name, sum and multiplier are read before the feature is cleaned up below.
  const FeatureWin win = {feature.FeatureName(), feature.TotalPickSum(), TimesOf(played)};
  completedFeatures.push_back(win);
  for (const auto& [index, value] : assignedPicks) {
    // From now on the envelope holds fixed numbers and no longer asks the feature, which may be
    // played anew.
    if (value->SubFeature == played) value->UpdateWinAmounts(win.TotalWin, win.GlobalMultiplier);
  }
  feature.Cleanup();
  // Cleared before the state is reported as changed: the feature is then saved as completed and no
  // longer as open.
  currentFeature = {};
  CalculateWin();
  InvokeAwardUpdated();
  InvokePowerhitDataChanged();
  EnterIdle();
}

void PettiGrollePickController::Cleanup() {
  // A feature broken off halfway is unsubscribed before its cleanup and leaves no win behind.
  if (const auto feature = std::exchange(currentFeature, {})) {
    RegisterToFeature(*feature, false);
    feature->Cleanup();
  }
  completedFeatures.clear();
  globalMultiplier = 1;
  PickControllerWithIdleButtonsBase::Cleanup();
  assignedPicks.clear();
}

// The player comes back

INetworkData PettiGrollePickController::PowerhitData() const {
  std::vector<INetworkData> wins;
  for (const FeatureWin& win : completedFeatures) {
    // The name is also written as a field, and it is this field that HandlePowerhitData reads.
    wins.push_back(Integration::ObjectData(win.FeatureName, {Integration::StringData("SubBonus", win.FeatureName),
                                                             Integration::LongData("FeatureWin", win.TotalWin),
                                                             IntData("FeatureMultiplier", win.GlobalMultiplier)}));
  }
  std::vector<INetworkData> items = {Integration::ObjectArrayData("CompletedFeatures", std::move(wins)),
                                     Integration::IntArrayData("PickedIndices", pickedIndices)};
  // The open feature adds its own state, which is looked up by its name on return.
  if (currentFeature) items.push_back(currentFeature->PowerhitData());
  return Integration::ObjectData(featureName, std::move(items));
}

void PettiGrollePickController::HandlePowerhitData(const INetworkData& data) {
  if (!data) return;
  completedFeatures.clear();
  const INetworkData wins = Find(data, "CompletedFeatures", DataType::ObjectArray);
  for (const INetworkData& win : wins ? wins.GetObjectArrayData() : std::vector<INetworkData>()) {
    const INetworkData name = Find(win, "SubBonus", DataType::String), coins = Find(win, "FeatureWin", DataType::Int),
                       times = Find(win, "FeatureMultiplier", DataType::Int);
    // An entry that lacks one of the three is left out, and its feature then counts as not
    // completed.
    if (!name || !coins || !times) continue;
    completedFeatures.push_back({name.GetStringData(), coins.GetLongData(), times.GetIntData()});
  }
  // The order of the picks matters, since the last one decides below whether a feature is still
  // open.
  if (const INetworkData picked = Find(data, "PickedIndices", DataType::IntArray)) {
    pickedIndices = picked.GetIntArrayData();
  }
  PickControllerWithIdleButtonsBase::HandlePowerhitData(data);
  // The envelopes get their wins back, as they had them after OnSubFeatureComplete.
  for (const auto& [index, value] : assignedPicks) {
    const FeatureWin* const win = value->SubFeature ? WinOf(value->SubFeature) : nullptr;
    if (win) value->UpdateWinAmounts(win->TotalWin, win->GlobalMultiplier);
  }
  // Only the last pick can have left a feature open, as the others had to end before the next
  // pick. After 4, 1 and 7 it is envelope 7 that is looked at, and it is resumed if its feature
  // has no recorded win.
  const auto last = pickedIndices.empty() ? nullptr : GetPickValue(pickedIndices.back());
  if (!last || !last->SubFeature || WinOf(last->SubFeature)) return;
  currentFeature = last->SubFeature;
  // The same order as for a new pick, first prepared and then given the server data; the player's
  // progress goes on top.
  currentFeature->Initialize();
  HandOverData(*last, false);
  currentFeature->HandlePowerhitData(Find(data, currentFeature->FeatureName(), DataType::Object));
}

void PettiGrollePickController::OnActivePowerhitLoad() {
  PickControllerWithIdleButtonsBase::OnActivePowerhitLoad();
  Scene::ShowOnChart(&HospitalChargesChartMeter::Cleanup);
  // An open feature sets up its own look. Otherwise a bill that has ended shows again what ended
  // it.
  if (currentFeature) {
    currentFeature->OnActivePowerhitLoad();
  } else if (FinalPickSelected()) {
    Scene::ShowOnChart(&HospitalChargesChartMeter::ShowNotCoveredTriggered);
  }
}

void PettiGrollePickController::OnActivePowerhitControl() {
  if (!currentFeature) return PickControllerWithIdleButtonsBase::OnActivePowerhitControl();
  // The base is passed over while a feature is open, so its control flow is started here.
  powerhitControlFlow->PerformDelayAction({});
  // StartSubFeature has not run for a returning player, so the subscription is made here, before
  // the feature takes over.
  RegisterToFeature(*currentFeature, true);
  currentFeature->OnActivePowerhitControl();
}

}  // namespace Games::PttGrolle_6R
