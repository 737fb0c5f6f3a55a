#pragma once

#include "games/bonuses/picks/cycles/PickDataHolder.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/generic/GenericDataForwarder.h"

// The choice of a bonus: free games, fewer of them that pay more, or a number of coins that nobody knows.
namespace Games::NkrLuneMFG_5R {

using namespace Shared;

// One pick for each cycle, which always goes to the server.
class NLMFGBonusPickDataHolder : public PickDataHolder {
 public:
  NLMFGBonusPickDataHolder() { isSinglePick = true; }

  void RequestPickData() override;
  void RequestPowerhitData(const INetworkData& powerhitData) override;
  bool StartNextCycle() override;

 protected:
  Counted<IPickCycleData> GetCycleData(int cycle) override;
  // Who has chosen free games and leaves comes back to them, not to the choice.
  INetworkData PickState() const override { return {}; }
};

// Writes on the buttons what they offer. The fewer games there are, the more they pay; what cannot be divided is left
// over as games that pay as usual, and the button has another form for it.
class BrokkaLendePickButtonTextController : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  // What the server has said last about the choice.
  const INetworkData& BonusChoiceParameters() const { return bonusChoiceParameters; }

  Ref<GenericDataForwarderBase> brokkaLendeDataForwarder, freeGamesDataForwarder;
  Ref<BetInfoForwarder> betInfoForwarder;
  std::vector<Ref<SceneObject>> freeGamesButtons;  // three pairs: without a remainder, and with one
  std::vector<Ref<Label>> buttonValueText, buttonValueRemainderText, buttonFreeGamesAtText;
  std::vector<Ref<Label>> mysteryButtonValueText;  // the least and the most that the unknown may be
  std::vector<Ref<Label>> FreeGamesMultiplier, FreeGamesNumSpins;
  Ref<Label> FreeGamesNumSpinsLabel;

 protected:
  void OnCreated() override;

 private:
  void OnChoiceData(const ForwarderData& data) { currentPickData = data; }
  void OnFreeGamesData(const ForwarderData& data) { currentFreeGamesData = data; }
  void OnBetInfo(const IBetInfo& bet);

  void WriteOffers();
  void WriteOffer(size_t offer, int multiplier);
  void WriteMystery();
  void WriteFreeGames();

  std::optional<ForwarderData> currentPickData, currentFreeGamesData;  // that have yet to be written
  INetworkData bonusChoiceParameters, freeGamesParameters;
  int basicSpins = -1;
  std::int64_t creditsPerLine = 0;
};

}  // namespace Games::NkrLuneMFG_5R
