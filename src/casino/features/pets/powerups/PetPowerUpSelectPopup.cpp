/*
 * Lets the player share out awarded supplies among the kinds of power-ups and sends the result to
 * the server. Each allocator holds its own count; after a change the popup adds the counts up,
 * hands what is left back to all of them as their limit, and opens the CTA button only when
 * nothing is left. The controller fills the popup from the event data, sends the selections when
 * that button is pressed, and hides the popup when the answer to its command arrives.
 */
#include "PetPowerUpSelectPopup.h"

#include "casino/features/Feature.h"
#include "casino/features/pets/PetEvents.h"
#include "casino/features/pets/common/PetMinutes.h"
#include "casino/model/features/IPetModel.h"
#include "casino/views/Switch.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetPowerUpAllocateRequest.h"

namespace Vorq::Casino {

static const Registered<PetPowerUpSelectionAllocator> registeredPetPowerUpSelectionAllocator;
static const Registered<PetPowerUpSelectPopup> registeredPetPowerUpSelectPopup;

// Counts are kept in supplies throughout; only the texts turn them into minutes, at the rate that
// the pet model knows.
static std::string MinutesOf(int supplies) {
  return PetMinutes(ICasinoModel::Instance()->PetModel()->ConvertPetPowerUpCountToTime(supplies));
}

// One kind

void PetPowerUpSelectionAllocator::OnCreated() {
  decreaseAllocationButton->ClickEvent.Add(this, &PetPowerUpSelectionAllocator::DecreaseAllocationButtonClickHandler);
  increaseAllocationButton->ClickEvent.Add(this, &PetPowerUpSelectionAllocator::IncreaseAllocationButtonClickHandler);
}

// Raises no event, so the popup can set several allocators in a row. Whoever calls it from there
// has to call UpdateAllocationCounts afterwards, or the limits and buttons stay as they were.
void PetPowerUpSelectionAllocator::SetAllocationCount(int count) {
  currentAllocationCount = count;
  if (allocationCountText) allocationCountText->SetText(MinutesOf(count) + " mins");
}

void PetPowerUpSelectionAllocator::Change(int by, int possible) {
  // For a decrease this is the own count, for an increase the limit, so a count neither falls
  // below 0 nor takes more than is left. With 5 supplies given out as 2 and 2 the limit is 1: one
  // press makes it 3, the limit becomes 0, and the next press does nothing.
  if (possible < 1) return;
  SetAllocationCount(currentAllocationCount + by);
  AllocationCountChangedEvent();
}

// All of them

void PetPowerUpSelectPopup::Describe(Fields& fields) {
  PopupCTAComponent::Describe(fields);
  fields(NAMED(currentAllocationText, clearButton, quickPickButton, powerUpSelectionAllocators));
}

void PetPowerUpSelectPopup::OnCreated() {
  PopupCTAComponent::OnCreated();
  if (clearButton) clearButton->ClickEvent.Add(this, &PetPowerUpSelectPopup::ClearClickHandler);
  if (quickPickButton) quickPickButton->ClickEvent.Add(this, &PetPowerUpSelectPopup::QuickPickClickHandler);
  for (const Allocator& each : powerUpSelectionAllocators) {
    each->AllocationCountChangedEvent.Add(this, &PetPowerUpSelectPopup::UpdateAllocationCounts);
  }
}

void PetPowerUpSelectPopup::OnEnabled() {
  PopupCTAComponent::OnEnabled();
  UpdateAllocationCounts();
}

void PetPowerUpSelectPopup::SetData(const Counted<IEventData>& eventData) {
  PopupCTAComponent::SetData(eventData);
  // Other event data leaves the award and the counts alone. A new award starts from 0, so that
  // counts from the last one are not taken off it.
  if (const auto award = eventData.As<TriggerPetPowerUpSelectAllocatePopupEvent>()) {
    availableCount = award->PowerUpsAwarded;
    for (const Allocator& each : powerUpSelectionAllocators) each->SetAllocationCount(0);
  }
  UpdateAllocationCounts();
}

std::vector<std::pair<PetPowerUpType, int>> PetPowerUpSelectPopup::PowerUpSelections() const {
  std::vector<std::pair<PetPowerUpType, int>> selections;
  for (const Allocator& each : powerUpSelectionAllocators) {
    // Kinds that were given nothing are listed too, with a count of 0.
    selections.emplace_back(each->PetPowerUpAllocationType(), each->AllocationCount());
  }
  return selections;
}

void PetPowerUpSelectPopup::ClearClickHandler(Foundation::IAnalyticButton&) {
  for (const Allocator& each : powerUpSelectionAllocators) each->SetAllocationCount(0);
  UpdateAllocationCounts();
}

// Evenly. The first ones get what remains.
void PetPowerUpSelectPopup::QuickPickClickHandler(Foundation::IAnalyticButton&) {
  // With 7 supplies and 3 kinds, 7 / 3 gives 2 and the remainder of 1 goes to the first, which
  // makes 3, 2 and 2. Without kinds the loop does not run, so nothing is divided by 0.
  const int kinds = static_cast<int>(powerUpSelectionAllocators.size());
  for (int i = 0; i < kinds; ++i) {
    powerUpSelectionAllocators[static_cast<size_t>(i)]->SetAllocationCount(availableCount / kinds +
                                                                           (i < availableCount % kinds));
  }
  UpdateAllocationCounts();
}

void PetPowerUpSelectPopup::UpdateAllocationCounts() {
  int allocatedCount = 0;
  for (const Allocator& each : powerUpSelectionAllocators) allocatedCount += each->AllocationCount();
  const int left = availableCount - allocatedCount;
  if (currentAllocationText) currentAllocationText->SetText("L " + MinutesOf(left) + " M");
  // Each gets the whole remainder as its limit, not a share of it. That holds only until one of
  // them changes, which is why every change has to come back here.
  for (const Allocator& each : powerUpSelectionAllocators) each->SetAllocationLimit(left);
  Allow(clearButton, allocatedCount > 0);
  Allow(CTAButton, left == 0);
}

// Sends it once, and closes the popup when the server has answered, whatever that is. Whoever wants to play first may
// close it, too.
class PetPowerUpSelectPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<PetPowerUpSelectPopup>();
    // With another kind of component nothing is subscribed, so the handlers below can rely on
    // popup being set.
    if (!popup) return LogIncompatibleComponentError();
    popup->CTAClickEvent.Add(this, &PetPowerUpSelectPopupController::PowerUpsSelectedHandler);
    popup->SetData(eventData);
    ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &PetPowerUpSelectPopupController::MessageHandler);
    ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &PetPowerUpSelectPopupController::MessageHandler);
  }

 private:
  void PowerUpsSelectedHandler(PopupCTAComponent&) {
    // Taken off before sending, so a second press of the button finds nobody who would send the
    // request again.
    popup->CTAClickEvent.Remove(this, &PetPowerUpSelectPopupController::PowerUpsSelectedHandler);
    popup->RestUntilAnswered(ServerCommands::PetAllocateSupplies);
    Integration::INetworkManager::Send(Integration::PetPowerUpAllocateRequest(
        ICasinoModel::Instance()->PetModel()->CurrentPetData().Id, popup->PowerUpSelections()));
  }
  void MessageHandler(const INetworkData& message) {
    // Answers to other requests arrive here as well and must not close the popup.
    if (Integration::TextOf(message["command"]) == ServerCommands::PetAllocateSupplies) popup->Hide();
  }

  Ref<PetPowerUpSelectPopup> popup;
};

static const PopupControllerFor<PetPowerUpSelectPopupController> select(PopupLayerComponentType::PetPowerUpSelect);

}  // namespace Vorq::Casino
