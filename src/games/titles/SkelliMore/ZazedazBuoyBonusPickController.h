#pragma once

#include "BuoyBonusBuoy.h"
#include "games/bonuses/picks/reveals/Catches.h"
#include "games/bonuses/picks/reveals/RevealLoop.h"
#include "games/bonuses/picks/rounds/PickControllerWithIdleButtonsBase.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/IParameterizedDelayElement.h"

namespace Games::SkelliMore {

// What hangs on the rope of one buoy.
struct BuoyValues {
  // The server counts in bets on a line. What is no number is worth nothing.
  BuoyValues(const std::vector<std::string>& entries, std::int64_t betMultiplier);

  std::vector<std::int64_t> winValues;
  std::int64_t totalWin = 0;
};

// The player ties his boat to some buoys. Then all that hangs on them comes up, piece by piece, and nobody knows from
// which buoy the next one is.
class ZazedazBuoyBonusPickController final : public PickControllerWithIdleButtonsBase<BuoyValues> {
 public:
  void Describe(Fields& fields) override;

  const std::vector<Ref<BuoyBonusBuoy>>& Buoys() const { return buoys; }  // by pick index

  bool HasRequiredData() const override { return !availablePicks.empty(); }
  bool FinalPickSelected() const override;
  INetworkData PowerhitData() const override;
  void Initialize() override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void OnActivePowerhitLoad() override;
  void Cleanup() override;

  RevealLoop reveals;
  Ref<PowerhitRNG> rng;  // that of the forwarder, which saves its seed
  Ref<Label> pickDisplay;
  Ref<Label> boatValueDisplay;
  std::vector<Ref<Label>> summaryValueDisplays;
  Ref<IParameterizedDelayElement<Ref<BuoyBonusBuoy>>> buoyActionDelay;
  Ref<IParameterizedDelayElement<std::int64_t>> ferrickAnimationDelay;
  Ref<IParameterizedDelayElement<std::string>> creditValueInfoText;
  Ref<AudioHolder> buoySelectedAudio;
  Ref<SetableCondition> allPicksMadeCondition;
  std::vector<Ref<BuoyBonusBuoy>> buoys;

 protected:
  void OnCreated() override;
  void OnPickSelected(IPickButton& pick) override;
  void EnterIdle() override;
  void PlayOutro() override;
  void CalculateWin() override;

 private:
  Ref<BuoyBonusBuoy> Buoy(int pickIndex) const;
  void TellPicks();
  void TellTotal(std::int64_t total, bool shortened = false);
  void StartNextBuoyReveal(int index);
  void OnBuoyRevealComplete(int seen);
  void OnSlamInputReceived();
  void SetupOutro();

  Catches<> pickRevealOrder;
  int pickCount = 0;
  int grantedPicks = 0;  // by the reply that leads here
  int displayIndex = 0;  // so many reveals are over
};

}  // namespace Games::SkelliMore
