#pragma once

#include "games/bonuses/picks/rounds/SinglePickController.h"
#include "games/core/dash/slams/SlamInput.h"
#include "games/titles/BramboQuist/Helpers.h"

namespace Games::BramboQuist {

// What a top story has won, by the newest number: those of later stories are still 0.
std::int64_t CurrentStoryAward(const INetworkData& node);
// The same for one of the lines that have led to it.
std::int64_t StoryAwardForEachLine(const INetworkData& node);

// A top story: the player picks, the server has known all along what he finds, and in the end the story pays what it
// says.
class BQTTop5PickController : public PickControllerWithIdleButtonsBase<BasicPickValue> {
 public:
  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override { return !availablePicks.empty(); }
  bool FinalPickSelected() const override {
    return !pickedIndices.empty() && static_cast<int>(pickedIndices.size()) == pickCount;
  }
  void HandleServerData(const INetworkData& node) override;
  void HandlePowerhitData(const INetworkData& node) override;
  void Cleanup() override;

  Ref<SetableCondition> isFinalPickCondition;

 protected:
  void OnPickSelected(IPickButton& button) override;
  void CalculateWin() override {}
  // Reads what there is to find, and how often the player picks.
  virtual void ParseBonusData(const INetworkData& node) = 0;

  void RegisterSlamButton(const Event<>& callback) { dashButtons.Listen(callback); }
  void UnregisterSlamButton() { dashButtons.Ignore(); }
  Ref<ClipPlayer> ButtonAnimation(int pickIndex) const;
  void PlayOnAvailable(const Ref<Clip>& clip) const;
  void PlayOnAll(const Ref<Clip>& clip) const;
  // Ends the story without another look at what was missed.
  void PlayOutroFlow() { PickControllerBase::PlayOutro(); }
  float RevealPause() const { return std::max(unpickedRevealTiming, 0.0f); }
  template <class T>
  const T* ValueOf(int pickIndex) const {
    const auto value = GetPickValue(pickIndex);
    return value ? dynamic_cast<const T*>(&*value) : nullptr;
  }

  int pickCount = 0;
  std::int64_t bonusTotalValue = 0;
  int bonusInitiations = 0;

 private:
  SlamInput dashButtons;
};

}  // namespace Games::BramboQuist
