#pragma once

#include "casino/model/features/IPetModel.h"

// What the player wants of a pet and gives it, at home, beside a game and on the dash.
namespace Vorq::Casino {

// Asks the server for it. False when the pet cannot do that now; then nobody asks.
bool AskOfPet(const PetData& pet, PetActionType action, const std::string& itemId = {});

// Calls the companion. False while the whistle rests; there is a better one to be bought.
bool WhistleForPet();

// A tap on a pet gives it what it needs most, and lets it show what it has just got.
struct PetTap {
  explicit PetTap(const PetData& pet);

  std::optional<PetActionType> Action;  // for the server to agree to
  std::string ItemId;                   // the toy or trick for it. Without an action the pet shows it by itself.
};

// The animation with which a pet greets what was bought. Empty for what is not for it.
std::string GreetingFor(const ProductDeliverableData& goods);

}  // namespace Vorq::Casino
