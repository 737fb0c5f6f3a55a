/*
 * Builds requests that share one command and differ in their feature id. The base puts the id
 * beside an object named "PowerHitData"; each derived type fixes the id and fills that object, so
 * callers need not know the names.
 */
#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Machines.h"
#include "integration/casino/PetStates.h"
#include "integration/casino/PlayerFlags.h"

namespace Integration {

// Has the server keep what a feature wants to remember of the player, such as the hints he has seen.
struct CasinoPowerHitRequest : ServerRequest {
  // The data is nested under its own key, so its names cannot clash with featureId.
  CasinoPowerHitRequest(std::string featureId, std::vector<INetworkData> data)
      : ServerRequest(ServerCommands::CasinoSetPowerHitData,
                      {StringData("featureId", std::move(featureId)), ObjectData("PowerHitData", std::move(data))}) {}
};

// Sends one flag only; a further one in AccountFlags needs its own entry here.
struct CasinoPowerHitAccountFlagsRequest : CasinoPowerHitRequest {
  explicit CasinoPowerHitAccountFlagsRequest(const Vorq::Casino::AccountFlags& flags)
      : CasinoPowerHitRequest("ClientFlags",
                              {BoolData("coinStoreLevelTooltipShown", flags.CoinStoreLevelTooltipShown)}) {}
};

struct CasinoPowerHitPlayerDailySessionFlagsRequest : CasinoPowerHitRequest {
  explicit CasinoPowerHitPlayerDailySessionFlagsRequest(const Vorq::Casino::PlayerDailySessionFlags& flags)
      : CasinoPowerHitRequest("DailySessionFlags",
                              {BoolData("stickerCardTooltipShown", flags.StickerCardTooltipShown)}) {}
};

// Unlike its neighbours, it leaves the names and values inside the data to the caller.
struct CasinoPowerHitBingoBonusGameRequest : CasinoPowerHitRequest {
  explicit CasinoPowerHitBingoBonusGameRequest(std::vector<INetworkData> data)
      : CasinoPowerHitRequest("TazzleBingoBonus", std::move(data)) {}
};

struct CasinoPowerHitPetTutorialRequest : CasinoPowerHitRequest {
  explicit CasinoPowerHitPetTutorialRequest(const Vorq::Casino::PetTutorialStateData& tutorial);
};

}  // namespace Integration
