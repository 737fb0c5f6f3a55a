/*
 * Puts the coin count that the server last sent in place of the saved one, before the coin pot
 * takes up the data of a loaded game.
 */
#include "IvorKessaCoinJar.h"

namespace Games::IvrKss_5R {

using namespace Integration;

static const Registered<IvorKessaCoinJar> registeredIvorKessaCoinJar;

void IvorKessaCoinJar::Describe(Fields& fields) {
  CoinPotController::Describe(fields);
  fields(NAMED(jarForwarder));
}

void IvorKessaCoinJar::OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                                            const INetworkData& persistentData) {
  const auto coins = jarForwarder ? jarForwarder->LastData().FetchData<int>("Coins") : std::nullopt;
  // With 7 coins told, the base class gets GameData, in it PersistentDataKey(), in it CoinsInPot =
  // 7, and nothing else of what was saved.
  const INetworkData counted =
      coins
          ? ObjectData({}, {ObjectData("GameData", {ObjectData(PersistentDataKey(), {IntData("CoinsInPot", *coins)})})})
          : persistentData;
  CoinPotController::OnPowerHitGameLoaded(featureName, powerhitData, counted);
}

}  // namespace Games::IvrKss_5R
