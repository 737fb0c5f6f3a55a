/*
 * Runs a pick from the invitation to the reveal. A pressed button sends its index to the server
 * and starts the first presentation. The reveal needs both the end of that presentation and the
 * server's values, in whichever order they come; receivedData and pendingData tell which of the
 * two is still missing. A player who comes back joins the same path through PerformPowerhit, once
 * OnPowerHitGameLoaded has restored pickedIndex.
 */
#include "CynDrasilPickScreen.h"

#include "base/commands/play/Machines.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/GoOnWithoutAnswer.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "games/core/steps/IParameterizedDelayElement.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::CynDrsl_5R {

static const Registered<CynDrasilPickScreen> registeredCynDrasilPickScreen;

static constexpr char PICK_INDEX_POWERHIT_WRITE[] = "PickIndex";
static constexpr char PICK_INDEX_POWERHIT_READ[] = "GameData\\PickIndex";
static constexpr char AVAILABLE_PICKS_DATA[] = "AvailablePicks";

void CynDrasilPickScreen::PickAwardDisplay::Set(int value) const { WriteInto(awardTextAreas, std::to_string(value)); }

void CynDrasilPickScreen::Describe(Fields& fields) {
  fields(NAMED(pickButtons, pickDisplays, availablePicksForwarder, pickSnapOnFlow, pickSnapOffFlow, pickIntroFlow,
               pickIdleFlow, pickSelectionPreDataFlow, pickSelectionPostDataFlow, parameterizedDelays));
}

void CynDrasilPickScreen::OnStarted() {
  pickButtons->OnPickSelected.Add(this, &CynDrasilPickScreen::OnPickButtonSelected);
  availablePicksForwarder->onDataReceived.Add(this, &CynDrasilPickScreen::OnPickDataReceived);
}

void CynDrasilPickScreen::Show(bool animate, bool enterIdle) {
  // Locked until EnterIdle, so that nobody can pick while the screen is still on its way in.
  pickButtons->EnableAll(false);
  if (animate) {
    pickIntroFlow->PerformDelayAction(enterIdle ? DelayCallback(this, &CynDrasilPickScreen::IntroShown)
                                                : DelayCallback());
  } else {
    pickSnapOnFlow->PerformDelayAction({});
    if (enterIdle) EnterIdle();
  }
}

void CynDrasilPickScreen::EnterIdle() {
  pickButtons->CleanupAll();
  pickButtons->EnableAll(true);
  Integration::CabinetInterface::ICabinetManager::Instance()->DisableDash();
  pickIdleFlow->PerformDelayAction({});
}

void CynDrasilPickScreen::OnPickButtonSelected(IPickButton& button) {
  pickedIndex = button.PickIndex();
  pickButtons->EnableAll(false);
  pickIdleFlow->InterruptReset(true);
  // Cleared before the request goes out, so that an answer counts for this pick however early it
  // comes.
  receivedData = pendingData = false;
  GameController::Instance()->RequestManager().SendPick(
      PowerHitFlows::WithNextId({Integration::IntData(PICK_INDEX_POWERHIT_WRITE, pickedIndex)}));
  PresentPick();
}

void CynDrasilPickScreen::PresentPick() {
  for (const DelayObject& each : parameterizedDelays) {
    if (const auto step = each.As<IParameterizedDelayElement<int>>()) step->SetParameter(pickedIndex);
  }
  pickSelectionPreDataFlow->PerformDelayAction({this, &CynDrasilPickScreen::PickShown});
}

void CynDrasilPickScreen::PickShown(IDelayElement&) {
  // If the values are there already, the reveal follows at once. Otherwise pendingData leaves it
  // to whichever method receives them or gives up on them.
  pendingData = !receivedData;
  if (receivedData) Reveal();
}

void CynDrasilPickScreen::OnPickDataReceived(const ForwarderData& data) {
  const auto values = data.FetchData<std::vector<int>>(AVAILABLE_PICKS_DATA);
  if (!values) return;
  pickValues = *values;
  // Values that come before the index is known are just kept; OnPowerHitGameLoaded fills the
  // displays from them later.
  if (pickedIndex < 0) return;
  FillDisplays();
  if (pendingData) Reveal();
}

void CynDrasilPickScreen::FillDisplays() {
  receivedData = true;
  // Value 0 belongs to the pick, so the others start at 1. With pick 1 of three and the values 10,
  // 5, 20, the displays get 5, 0 and 20. Displays for which no value is left stay as they were.
  size_t next = 1;
  for (int i = 0; i < static_cast<int>(pickDisplays.size()); ++i) {
    if (i == pickedIndex) {
      pickDisplays[i].Set(0);
    } else if (next < pickValues.size()) {
      pickDisplays[i].Set(pickValues[next++]);
    }
  }
}

void CynDrasilPickScreen::AllDataForwarded(const std::string& command) {
  // Concerns a spin whose data has all been forwarded while the pick still lacks its values.
  // Without this way out the reveal would go on waiting for them.
  if (!Integration::IsSpin(command) || pickedIndex < 0 || receivedData) return;
  StartRoutine(GoOnWithoutAnswer(*availablePicksForwarder, {this, &CynDrasilPickScreen::GoOnWithoutValues}));
}

// The counter knows how many games there are.
void CynDrasilPickScreen::GoOnWithoutValues() {
  // Counts as received although the displays were not filled, so that PickShown can go on if the
  // presentation is still running.
  receivedData = true;
  if (pendingData) Reveal();
}

void CynDrasilPickScreen::Reveal() {
  pendingData = false;
  pickSelectionPostDataFlow->PerformDelayAction({this, &CynDrasilPickScreen::AllShown});
}

void CynDrasilPickScreen::PickRefused() {
  if (pickedIndex < 0 || receivedData) return;
  // Interrupted without its callback, since PickShown would mark a pick as pending that is just
  // being dropped.
  pickSelectionPreDataFlow->InterruptReset(false);
  Cleanup();
  EnterIdle();
}

// Coming back

void CynDrasilPickScreen::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData,
                                               const INetworkData&) {
  // The default of -1 means that nothing was picked, the same as in pickedIndex itself.
  pickedIndex = static_cast<int>(DataForwarderUtility::LongAt(powerhitData, PICK_INDEX_POWERHIT_READ, -1));
  if (pickedIndex < 0) return;
  FillDisplays();  // no further reply says what they held
  if (pendingData) Reveal();
}

void CynDrasilPickScreen::PerformPowerhit() {
  if (pickedIndex < 0) return EnterIdle();
  if (const auto button = pickButtons->Item(pickedIndex)) button->SetPicked(true);  // not one of those that were left
  PresentPick();
}

void CynDrasilPickScreen::Cleanup() {
  receivedData = pendingData = false;
  pickedIndex = -1;
  pickButtons->EnableAll(false);
  pickButtons->CleanupAll();
}

}  // namespace Games::CynDrsl_5R
