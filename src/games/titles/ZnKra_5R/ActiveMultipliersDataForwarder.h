#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/powerhit/KeptForEachBet.h"

namespace Games::ZnKra_5R {

using namespace Shared;

struct ActiveMultipliersData {
  std::string symbolName;
  int remainingSpins = -1;
  bool triggeredThisSpin = false;          // it has come, or may stay longer, since the last spin
  bool displayZeroSpinsRemaining = false;  // that was its last spin, which is still to be shown
};

// The guests of the hotel: symbols that have won and now multiply their wins for a number of spins. Each bet has guests
// of its own. The server counts how long they stay; whoever shows them asks here.
class ActiveMultipliersDataForwarder : public KeptForEachBet<std::vector<ActiveMultipliersData>>,
                                       public virtual IDataForwarder {
 public:
  using MultiplierList = std::vector<ActiveMultipliersData>;  // in the order in which they came first

  void Describe(Fields& fields) override {
    KeptForEachBet::Describe(fields);
    fields(NAMED(featureNameForwarder));
  }

  // Takes the configuration of a part of the game, which is called "Base" or "FreeGames", or the outcome of a spin.
  void ForwardData(const INetworkData& node) override;

  // nullptr for a bet that nothing is known of; -1 is the current one.
  const MultiplierList* GetActiveMultipliersDataList(int betIndex = -1) const;

  // What the list says of a symbol. No for one that is not in it, and for no list.
  static bool GetTriggeredThisSpin(const MultiplierList* list, std::string_view symbolName);
  static bool GetDisplayZeroGamesRemaining(const MultiplierList* list, std::string_view symbolName);
  static int GetRemainingSpins(const MultiplierList* list, std::string_view symbolName);

  // How many spins a symbol stays, in the named part of the game or where the player is now. -1: it never does.
  int GetMaxSpins(const std::string& symbolName, const std::string& gameName = "") const;
  // How many times its wins pay then.
  int GetMultiplierValue(const std::string& symbolName, const std::string& gameName = "") const;

  Event<> DataForwarded;

  Ref<FeatureNameDataForwarder> featureNameForwarder;

 protected:
  std::optional<MultiplierList> ReadState(const INetworkData& savedState) const override;

 private:
  struct Stay {
    int spins = -1;
    int multiplier = 0;
  };

  MultiplierList Present() const;
  void ReadConfiguration(const INetworkData& entry, const std::string& gameName);
  const Stay* FindStay(const std::string& symbolName, const std::string& gameName) const;

  std::map<std::string, std::map<std::string, Stay>> stays;  // by part of the game and symbol
};

}  // namespace Games::ZnKra_5R
