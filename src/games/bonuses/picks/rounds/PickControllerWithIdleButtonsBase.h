#pragma once

#include "PickControllerBase.h"
#include "games/bonuses/picks/buttons/IPickButton.h"

namespace Games::Shared {

// Tells what a button holds, as soon as the player may know it. Empty before.
template <class T>
class IPickValueHolder {
 public:
  virtual ~IPickValueHolder() = default;
  virtual Counted<T> GetPickValue(int pickIndex) const = 0;
};

// The part that doesn't depend on what lies behind the buttons: they wait for a pick, take it, and show the rest at the
// end.
class IdleButtonsPickController : public PickControllerBase {
 public:
  void Describe(Fields& fields) override;

  void Initialize() override;
  void Cleanup() override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;

  Ref<IPickButtonContainer> pickButtons;
  DelayObject idleFlow, idleCleanupFlow;
  bool autoRevealDimAmounts = false;  // shows what the player has missed
  float unpickedRevealTiming = -1;    // seconds between two of them

 protected:
  void OnIntroComplete() override;
  void PlayOutro() override;

  virtual void OnPickSelected(IPickButton& button);
  virtual void OnPickButtonFlowComplete(IPickButton& button);
  // Gives each picked button its value, and all others theirs after the last pick. Then comes CalculateWin.
  virtual void AssignPickValues() = 0;
  virtual void CalculateWin() = 0;
  virtual void EnablePickButtons(bool enable);
  virtual void EnterIdle();
  virtual void ExitIdle();
  virtual Routine RevealUncpickedValues();

  bool IsPicked(int pickIndex) const { return std::count(pickedIndices.begin(), pickedIndices.end(), pickIndex) > 0; }

  std::vector<int> pickedIndices;  // in order
  bool isIdle = false;
};

// With values of one type, or of what games derive from it. They read them from the server into availablePicks: one for
// each button, those of the picks first.
template <class T>
class PickControllerWithIdleButtonsBase : public IdleButtonsPickController, public virtual IPickValueHolder<T> {
 public:
  Counted<T> GetPickValue(int pickIndex) const override {
    const auto found = assignedPicks.find(pickIndex);
    return found == assignedPicks.end() ? nullptr : found->second;
  }

 protected:
  void AssignPickValues() override {
    if (pickedIndices.empty()) return;
    assignedPicks.clear();
    size_t next = 0;
    const auto assign = [&](int pickIndex) {
      if (next < availablePicks.size()) assignedPicks[pickIndex] = availablePicks[next++];
    };
    for (const int index : pickedIndices) assign(index);
    if (FinalPickSelected()) {
      for (const auto& button : pickButtons->AvailablePickButtons()) assign(button->PickIndex());
    }
    CalculateWin();
  }

  std::vector<Counted<T>> availablePicks;
  std::map<int, Counted<T>> assignedPicks;  // by pick index
};

}  // namespace Games::Shared
