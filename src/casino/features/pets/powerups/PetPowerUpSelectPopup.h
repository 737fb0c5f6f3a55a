#pragma once

#include "casino/popups/PopupCTAComponent.h"
#include "integration/casino/PetPowerUpType.h"

namespace Vorq::Casino {

// How much of his supplies the player gives to one kind of power-ups.
class PetPowerUpSelectionAllocator final : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(powerUpType, allocationCountText, decreaseAllocationButton, increaseAllocationButton));
  }

  void SetAllocationCount(int count);
  int AllocationCount() const { return currentAllocationCount; }
  // What is left to be given.
  void SetAllocationLimit(int limit) { currentAllocationLimit = limit; }
  PetPowerUpType PetPowerUpAllocationType() const { return powerUpType; }

  Event<> AllocationCountChangedEvent;  // by the player

 protected:
  void OnCreated() override;

 private:
  void DecreaseAllocationButtonClickHandler(Foundation::IAnalyticButton&) { Change(-1, currentAllocationCount); }
  void IncreaseAllocationButtonClickHandler(Foundation::IAnalyticButton&) { Change(1, currentAllocationLimit); }
  void Change(int by, int possible);

  PetPowerUpType powerUpType = PetPowerUpType::Unassigned;
  Ref<Foundation::TextFieldWrapper> allocationCountText;
  Ref<Foundation::AnalyticButton> decreaseAllocationButton, increaseAllocationButton;
  int currentAllocationCount = 0;
  int currentAllocationLimit = 0;
};

// Time with power-ups that the player has been given, to be shared out among the kinds. All of it has to be.
class PetPowerUpSelectPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override;
  void SetData(const Counted<IEventData>& eventData) override;

  std::vector<std::pair<PetPowerUpType, int>> PowerUpSelections() const;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  using Allocator = Ref<PetPowerUpSelectionAllocator>;
  void ClearClickHandler(Foundation::IAnalyticButton&);
  void QuickPickClickHandler(Foundation::IAnalyticButton&);
  void UpdateAllocationCounts();

  Ref<Foundation::TextFieldWrapper> currentAllocationText;
  Ref<Foundation::AnalyticButton> clearButton, quickPickButton;
  std::vector<Allocator> powerUpSelectionAllocators;
  int availableCount = 0;
};

}  // namespace Vorq::Casino
