#include "FreeGamesParametersForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<FreeGamesParametersForwarder> registeredFreeGamesParametersForwarder;
static const Registered<MultiplierForwarder> registeredMultiplierForwarder;

void FreeGamesParametersForwarder::ForwardData(const INetworkData& reply) {
  if (const auto parameters = ExtractData(reply)) InvokeForwardFreeGamesParameters(*parameters);
}

std::optional<IFreeGamesParameters> FreeGamesParametersForwarder::ExtractData(const INetworkData& reply) {
  if (!Is(reply, DataType::Object)) return {};
  const INetworkData limit = Find(reply, "MaxFreeGames", DataType::Int);
  if (limit) currentData.MaxFreeGames = savedMaxFreeGames = limit.GetIntData();
  if (reply.Name() == "FreeGamesParameters") {
    if (!ExtractFreeGamesData(reply)) return {};
  } else if (const INetworkData spinResult = Find(reply, "SpinResult", DataType::Object)) {
    if (!ExtractFreeGamesData(Find(spinResult, "FreeGamesParameters"))) return {};
  } else if (!limit) {
    return {};
  }
  return currentData;
}

bool FreeGamesParametersForwarder::ExtractFreeGamesData(const INetworkData& freeGamesParameters) {
  if (!Is(freeGamesParameters, DataType::Object)) return false;
  const auto number = [&](const char* name, std::int64_t otherwise = 0) {
    return LongAt(freeGamesParameters, name, otherwise);
  };
  // Nobody plays more. Who adds to them must not run out of numbers.
  const auto games = [&](const char* name, std::int64_t otherwise = 0) {
    static constexpr std::int64_t most = 1'000'000;
    return std::clamp(number(name, otherwise), -most, most);
  };
  currentData.FreeGamesAwarded = games("FreeGamesAwarded");
  currentData.FreeGamesUsed = games("FreeGamesUsed");
  currentData.FreeGamesRemaining =
      games("FreeGamesRemaining", currentData.FreeGamesAwarded - currentData.FreeGamesUsed);
  currentData.AdditionalFreeGamesAwarded = static_cast<int>(games("AdditionalFreeGamesAwarded"));
  currentData.TotalBaseGameWin = number("TotalBaseGameWin");
  currentData.TotalBonusWin = number("TotalFreeGamesWin");
  currentData.MaxFreeGames = static_cast<int>(number("CheatedMaxFreeGames", savedMaxFreeGames));
  return true;
}

void MultiplierForwarder::ForwardData(const INetworkData& reply) {
  if (const auto multiplier = ExtractMultiplierData(reply)) {
    currentMultiplier = *multiplier;
    InvokeMultiplierRecieved(currentMultiplier);
  }
  FreeGamesParametersForwarder::ForwardData(reply);
}

std::optional<int> MultiplierForwarder::ExtractMultiplierData(const INetworkData& reply) {
  const INetworkData parameters = Find(reply, "SpinResult\\FreeGamesParameters", DataType::Object);
  return parameters ? std::optional(static_cast<int>(LongAt(parameters, "FreeGamesMultiplier"))) : std::nullopt;
}

}  // namespace Games::Shared
