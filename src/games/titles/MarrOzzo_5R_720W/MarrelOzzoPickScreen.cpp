/*
 * Runs a choice in two stages: the bonus pick goes to the server, and the lure pick then uncovers
 * values from its reply. After the first pick the reply and the flow of the chosen bonus run side
 * by side, and the lure buttons open when the later of the two is done. Both picks are -1 until
 * made, which also tells a restored round where to go on. Initialize connects the buttons, and
 * Cleanup disconnects them and clears the round.
 */
#include "MarrelOzzoPickScreen.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/INetworkManager.h"

namespace Games::MarrOzzo_5R_720W {

using namespace Integration;
using namespace DataForwarderUtility;

static const Registered<MarrelOzzoPickScreen> registeredMarrelOzzoPickScreen;

static constexpr char FEATURE_NAME[] = "BonusChoice";
static constexpr char BONUS_PICKED_POWERHIT_DATA[] = "BonusPickedIndex";
static constexpr char LURE_PICKED_POWERHIT_DATA[] = "LurePickedIndex";

void MarrelOzzoPickScreen::Describe(Fields& fields) {
  fields(NAMED(bonusPickButtons, lurePickButtons, lureDisplays, lureValueConditions, lurePickedConditions,
               bonusPickedFlows, lurePickFlows, idleFlow, idleCleanup, powerhitLoadedFlow, powerhitControlFlow));
}

// What was in a lure

void MarrelOzzoPickScreen::LureValueDisplay::Initialize() {
  // A set dimFormatText marks that this has run. A second run would add the lit formats again and
  // might take a number already written for a format.
  if (dimFormatText) return;
  // A missing label still adds an empty format, so that both lists keep the same indices.
  for (const Ref<Label>& label : litValues) litFormatTexts.push_back(label ? label->text : "");
  dimFormatText = dimValue ? dimValue->text : "";
}

void MarrelOzzoPickScreen::LureValueDisplay::SetValue(int value, bool lit) const {
  const auto show = [&](const Ref<Label>& label, const std::string& format, bool isShown) {
    if (!label) return;
    label->text = Format(format, value);
    label->Owner().SetActive(isShown);
  };
  // The number goes into the lit and the dim labels alike; lit only decides which of them are
  // seen. Before Initialize there are no lit formats, and so no lit label is touched.
  for (size_t i = 0; i < litFormatTexts.size(); ++i) show(litValues[i], litFormatTexts[i], lit);
  show(dimValue, dimFormatText.value_or(""), !lit);
}

// The labels get their formats back in place of the number, and are hidden until SetValue shows
// them again.
void MarrelOzzoPickScreen::LureValueDisplay::RestoreTexts() const {
  for (size_t i = 0; i < litFormatTexts.size(); ++i) {
    if (!litValues[i]) continue;
    litValues[i]->text = litFormatTexts[i];
    litValues[i]->Owner().SetActive(false);
  }
  if (dimFormatText && dimValue) {
    dimValue->text = *dimFormatText;
    dimValue->Owner().SetActive(false);
  }
}

// The server

std::string MarrelOzzoPickScreen::FeatureName() const { return FEATURE_NAME; }

INetworkData MarrelOzzoPickScreen::PowerhitData() const {
  return ObjectData(FEATURE_NAME,
                    {IntData(BONUS_PICKED_POWERHIT_DATA, bonusPicked), IntData(LURE_PICKED_POWERHIT_DATA, lurePicked)});
}

void MarrelOzzoPickScreen::OnStarted() {
  const auto gameServer = INetworkManager::Instance()->SelectProxy(ServerProxy::RGS);
  gameServer->ServerMessageEvent.Add(this, &MarrelOzzoPickScreen::ReplyReceived);
  gameServer->ServerErrorEvent.Add(this, &MarrelOzzoPickScreen::PickRefused);
}

void MarrelOzzoPickScreen::HandleServerData(const INetworkData& data) {
  // Dropped even if the new data has no lures, so HasRequiredData can't pass on values of an
  // earlier reply.
  availableLureValues.clear();
  const INetworkData lures = Find(data, "LurePick", DataType::IntArray);
  if (!lures) return;
  availableLureValues = lures.GetIntArrayData();
  PickAnswered();
}

void MarrelOzzoPickScreen::PickAnswered() {
  waitingForServerData = false;
  // If the bonus flow is still playing, OfferLures opens the buttons later. A lure already taken
  // keeps them shut.
  if (bonusPickedFlowComplete && lurePicked < 0) lurePickButtons->EnableAll(true);
}

// Also when it doesn't say what is in the lures.
void MarrelOzzoPickScreen::ReplyReceived(const INetworkData& reply) {
  // HandleServerData may have answered the pick before; then the flag is down and nothing happens
  // twice.
  if (waitingForServerData && IsSpin(TextAt(reply, "command"))) PickAnswered();
}

// Nothing has been chosen then: the player has another try.
void MarrelOzzoPickScreen::PickRefused(const INetworkData& error) {
  if (!waitingForServerData || !IsSpin(TextAt(error, "command"))) return;
  if (bonusPicked < static_cast<int>(bonusPickedFlows.size())) bonusPickedFlows[bonusPicked]->InterruptReset(false);
  // With the bonus flow complete, the idle flow of the lures is already playing and has to stop
  // before the bonuses are offered again.
  if (bonusPickedFlowComplete) idleFlow.lurePickFlow->InterruptReset(false);
  waitingForServerData = bonusPickedFlowComplete = false;
  bonusPicked = -1;
  bonusPickButtons->CleanupAll();
  OfferBonuses();
}

// The player chooses

void MarrelOzzoPickScreen::Initialize() {
  // A repeated call does nothing until Cleanup lowers the flag.
  if (std::exchange(initialized, true)) return;
  bonusPickButtons->OnPickSelected.AddUnique(this, &MarrelOzzoPickScreen::OnBonusPicked);
  lurePickButtons->OnPickSelected.AddUnique(this, &MarrelOzzoPickScreen::OnLurePicked);
  for (LureValueDisplay& display : lureDisplays) display.Initialize();
}

void MarrelOzzoPickScreen::Play() { OfferBonuses(); }

void MarrelOzzoPickScreen::OfferBonuses() {
  idleFlow.bonusPickFlow->PerformDelayAction({});
  bonusPickButtons->EnableAll(true);
}

void MarrelOzzoPickScreen::OfferLures() {
  idleFlow.lurePickFlow->PerformDelayAction({});
  // Set before the check: if the reply is still out, PickAnswered finds it and opens the buttons.
  bonusPickedFlowComplete = true;
  if (!waitingForServerData) lurePickButtons->EnableAll(true);
}

void MarrelOzzoPickScreen::OnBonusPicked(IPickButton& button) {
  idleFlow.bonusPickFlow->InterruptReset(false);
  idleCleanup.bonusPickFlow->PerformDelayAction({});
  bonusPickButtons->EnableAll(false);
  // The pick has to be stored before sending, because PowerhitData reads it; lurePicked goes along
  // as -1.
  bonusPicked = button.PickIndex();
  waitingForServerData = true;
  PowerHitFlows::SendPick(std::to_string(bonusPicked), {PowerhitData()});
  const auto index = static_cast<size_t>(bonusPicked);
  // A pick beyond the list gets an empty delay object instead of reading out of range.
  const DelayObject flow = index < bonusPickedFlows.size() ? bonusPickedFlows[index] : DelayObject();
  flow->PerformDelayAction({this, &MarrelOzzoPickScreen::BonusFlowComplete});
}

void MarrelOzzoPickScreen::BonusFlowComplete(IDelayElement&) { OfferLures(); }

void MarrelOzzoPickScreen::OnLurePicked(IPickButton& button) {
  idleFlow.lurePickFlow->InterruptReset(false);
  idleCleanup.lurePickFlow->PerformDelayAction({});
  lurePickButtons->EnableAll(false);
  lurePicked = button.PickIndex();
  for (int i = 0; i < static_cast<int>(lurePickedConditions.size()); ++i) {
    // Each condition is set, true or false, so at most the one of the picked lure passes.
    if (lurePickedConditions[i]) lurePickedConditions[i]->SetPasses(i == lurePicked);
  }
  PowerHitFlows::Forget();
  // Needs lurePicked, which decides the display that is lit.
  SetLureDisplayValues();
  const auto index = static_cast<size_t>(lurePicked);
  const DelayObject flow = index < lurePickFlows.size() ? lurePickFlows[index] : DelayObject();
  flow->PerformDelayAction({this, &MarrelOzzoPickScreen::LureFlowComplete});
}

void MarrelOzzoPickScreen::SetLureDisplayValues() {
  if (availableLureValues.empty()) return;
  // Value 0 belongs to the picked lure, the others fill the rest in order. With values 12, 5, 8
  // and lure 1 picked, the displays show 5 dim, 12 lit and 8 dim. Displays for which no value is
  // left stay as they are.
  size_t next = 1;
  for (int i = 0; i < static_cast<int>(lureDisplays.size()); ++i) {
    if (i == lurePicked) {
      lureDisplays[i].SetValue(availableLureValues[0], true);
    } else if (next < availableLureValues.size()) {
      lureDisplays[i].SetValue(availableLureValues[next++], false);
    }
  }
  for (const LureValueCondition& each : lureValueConditions) each.UpdateCondition(availableLureValues[0]);
}

void MarrelOzzoPickScreen::Cleanup() {
  availableLureValues.clear();
  bonusPicked = lurePicked = -1;
  bonusPickedFlowComplete = waitingForServerData = false;
  for (const auto& buttons : {bonusPickButtons, lurePickButtons}) {
    buttons->EnableAll(false);
    buttons->CleanupAll();
  }
  // The buttons are reset in any case, but handlers are removed only if Initialize had added them.
  if (!std::exchange(initialized, false)) return;
  bonusPickButtons->OnPickSelected.Remove(this, &MarrelOzzoPickScreen::OnBonusPicked);
  lurePickButtons->OnPickSelected.Remove(this, &MarrelOzzoPickScreen::OnLurePicked);
}

void MarrelOzzoPickScreen::OnDisabled() {
  for (const LureValueDisplay& display : lureDisplays) display.RestoreTexts();
}

// The player comes back

void MarrelOzzoPickScreen::HandlePowerhitData(const INetworkData& data) {
  // An entry that is missing leaves the pick as it was.
  bonusPicked = static_cast<int>(LongAt(data, BONUS_PICKED_POWERHIT_DATA, bonusPicked));
  lurePicked = static_cast<int>(LongAt(data, LURE_PICKED_POWERHIT_DATA, lurePicked));
  if (lurePicked >= 0) SetLureDisplayValues();
}

void MarrelOzzoPickScreen::OnActivePowerhitLoad() {
  // The first pick still open decides the flow; with both made it is the summary.
  const PickStateFlow& flow = powerhitLoadedFlow;
  (bonusPicked < 0  ? flow.bonusPickFlow
   : lurePicked < 0 ? flow.lurePickFlow
                    : flow.summaryFlow)
      ->PerformDelayAction({});
}

void MarrelOzzoPickScreen::OnActivePowerhitControl() {
  if (bonusPicked < 0) {
    powerhitControlFlow.bonusPickFlow->PerformDelayAction({});
    OfferBonuses();
  } else if (lurePicked < 0) {
    powerhitControlFlow.lurePickFlow->PerformDelayAction({});
    // The flow of the bonus isn't played again; OfferLures marks it complete, and the lures open
    // at once unless a reply is awaited.
    OfferLures();
  } else {
    powerhitControlFlow.summaryFlow->PerformDelayAction({});
    // Nothing is left to choose, so the presentation is reported complete without waiting for the
    // summary flow.
    OnPresentationComplete(*this);
  }
}

}  // namespace Games::MarrOzzo_5R_720W
