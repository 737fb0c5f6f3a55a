/*
 * Turns server messages about opened games into popup events, one for a single game and one for a
 * promotion. Each command is registered with its class and a check on the raw message. ParseData
 * lets the base class read first and settles the asset bundle last, because that depends on the
 * games just read.
 */
#include "GameUnlockEvents.h"

#include "base/commands/offers/OpenToAll.h"
#include "base/commands/play/Levels.h"
#include "integration/games/IAvailableGames.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Casino {

// Whether this app has the game of which they speak.
static bool IsKnownGame(const INetworkData& data) {
  return TextOf(data["type"]) != "ComingSoon" &&
         Integration::IAvailableGames::Instance()->IsSupported(TextOf(data["machineId"]));
}
static bool IsOfKnownGame(const INetworkData& data) {
  // Only the first game is checked: of two listed, the second is not looked at. A message that
  // lists none passes.
  const auto games = ChildrenOf(data["machines"]);
  return games.empty() || Integration::IAvailableGames::Instance()->IsSupported(TextOf(games[0]));
}

static const ServerEvent<SlotUnlockedEvent> game(ServerCommands::GameUnlocked, IsKnownGame);
static const ServerEvent<TriggerPromoGameUnlockPopupEvent> openToAll(ServerCommands::PopupOpenToAllPromo,
                                                                     IsOfKnownGame);

SlotUnlockedEvent::SlotUnlockedEvent()
    : ServerEventData(ServerCommands::GameUnlocked, EventPriority::SlotUnlocked, Repeat::Stays) {}

void SlotUnlockedEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["machineId"], MachineId);
  TakeValue(data["type"], MachineType);
  // MachineId must be read by now, as both names come from it: "abc" gives the view
  // "Popup_SlotUnlock_abc".
  assetData = {Network::CasinoAssetBundles::GetGameUnlockedBundleId(MachineId), "Popup_SlotUnlock_" + MachineId};
}

TriggerPromoGameUnlockPopupEvent::TriggerPromoGameUnlockPopupEvent()
    : LobbyEventData(ServerCommands::PopupOpenToAllPromo, EventPriority::PopupOpenToAllPromo, Repeat::IsAbsorbed) {}

void TriggerPromoGameUnlockPopupEvent::ParseData(const INetworkData& data) {
  ServerEventData::ParseData(data);
  TakeValue(data["expiryTime"], ExpiryTime);
  for (const INetworkData& game : ChildrenOf(data["machines"])) Machines.push_back(TextOf(game));
  TakeValue(data["newGame"], NewGame);
  if (const INetworkData level = data["vipLevel"]) VipUnlockLevel = FromServerText(TextOf(level), VipLevel::Bronze);
  // One text sets both flags: "FeaturedGame" gives true and true, "EarlyAccessLocked" false and
  // false, and other or missing text false and true.
  const std::string sash = TextOf(data["sash"]);
  FeaturedGame = sash == "FeaturedGame";
  Qualified = sash != "EarlyAccessLocked";
  // With exactly one game the bundle "x" becomes "x_unlocked". With none or several it keeps its
  // name.
  if (Machines.size() == 1 && assetData) assetData->BundleId += "_unlocked";
}

}  // namespace Vorq::Casino
