#pragma once

#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// How a gift-box bonus stands. The server offers a prize; the player takes it, or tries again for a better one, a few
// times. Offers are multiples of the bet.
struct GiftBoxData {
  std::vector<std::string> PickList;        // what is printed on each box
  std::vector<std::string> MultiplierList;  // likewise, on the boxes that multiply the others
  int MaxReplays = 0;

  std::vector<std::string> Wins;  // what is printed on the boxes that win now
  int NumPicksWon = 0;
  std::vector<int> OfferHistory;  // the last one is on the table
  std::int64_t BetMultiplier = 0;
  std::int64_t CurrentOffer = 0;  // in coins
  int ReplaysUsed = 0;
  bool BonusComplete = false;

  std::int64_t TotalOfWins() const { return OfferHistory.empty() ? 0 : OfferHistory.back(); }
  int ReplaysRemaining() const { return MaxReplays - ReplaysUsed; }
  bool GameHasMultipliers() const { return !MultiplierList.empty(); }
  bool WinHasMultipliers() const;
};

class GiftBoxDataForwarder : public Component, public virtual IDataForwarder {
 public:
  // What a message leaves out stays as it was.
  void ForwardData(const INetworkData& networkData) override;
  // Sends the player's choice: "TakeOffer" or "TryAgain". The answer comes with GiftBoxParametersReceivedEvent.
  void RequestNewData(const std::string& message);

  const GiftBoxData& Data() const { return data; }
  bool DataReceived() const { return dataReceived; }  // false while an answer is awaited

  Event<> MachineInfoReceivedEvent;  // what is printed on the boxes is known
  Event<> GiftBoxParametersReceivedEvent;

 private:
  void ReadGiftBoxes(const INetworkData& bonus);
  void ReadParameters(const INetworkData& parameters);

  GiftBoxData data;
  bool winsKnown = false;
  bool dataReceived = false;
};

}  // namespace Games::Shared
