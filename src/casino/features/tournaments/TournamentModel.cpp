/*
 * Turns the server's tournament messages into state that views can read, and sends events when it
 * changes. UpdateData picks a handler by command: some handlers fill the table of tournament
 * types, others describe the tournament the player is in. A tournament update passes TakeUpdate,
 * which drops late news, then ParseTournamentUpdateData, and the events about a changed state or
 * type follow. Leaving is learned from messages and from the unloading of a game, and both ways
 * end in Leave. Player level, scene and time are read from the casino model, which must therefore
 * be there before messages arrive.
 */
#include "TournamentModel.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <charconv>

#include "base/ErrorLogger.h"
#include "base/ReadEach.h"
#include "base/commands/Session.h"
#include "base/commands/play/Carousel.h"
#include "base/commands/play/Machines.h"
#include "base/commands/play/Tournaments.h"
#include "casino/icons/IProfileImageManager.h"
#include "casino/lobby/CarouselItemData.h"
#include "casino/model/ICasinoModel.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

static const ModelFor<ITournamentModel, TournamentModel> tournaments;

// Expiry and end times in this file are compared with this one clock. It counts in milliseconds,
// as the panel divides the difference by 1000 to get seconds.
static std::int64_t ServerTime() { return ICasinoModel::Instance()->ServerTime(); }

void TournamentModel::OnStarted() {
  DataUpdateModel::OnStarted();
  // Without a game layer at this moment nothing is subscribed, and leaving is then known from the
  // server's messages alone.
  const auto games = Integration::IGameLayer::Instance();
  if (games) games->FinishedUnloading.Add(this, &TournamentModel::GameUnloadedHandler);
}

void TournamentModel::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (command == ServerCommands::TournamentUpdate) {
    TakeUpdate(data);
  } else if (command == ServerCommands::TournamentConfig) {
    TakeConfigurations(data["byType"]);
  } else if (command == ServerCommands::TournamentsActive) {
    TakeActiveEntries(data);
  } else if (command == ServerCommands::TournamentPositionChanged) {
    userInPayingPosition = data["inPayingPosition"].GetBoolData();
    TournamentPositionChangedEvent(userInPayingPosition);
  } else if (command == ServerCommands::TournamentComplete) {
    TakeResult(data);
  } else if (command == ServerCommands::TournamentUnlocked) {
    Unlock(TournamentTypes::ConvertTypeStringToEnum(TextOf(data["tournament"])));
  } else if (command == ServerCommands::ExitTournament) {
    Leave();
    // TakeUpdate compares later updates with this time. Without it an update sent before the exit
    // would put the player back into the tournament.
    TakeValue(data["serverTime"], leftAt);
    // All types pause together. The next TakeActiveEntries sets the flag anew, to true or false.
    for (auto& [type, configuration] : tournamentConfigurations) configuration.Paused = true;
    TournamentsExitedEvent();
  } else if (command == ServerCommands::ReturnToLobby) {
    // Leave clears the current type, so it is saved first. When the game unloads afterwards,
    // GameUnloadedHandler finds no current type and keeps this value.
    previousType = currentType;
    Leave();
  } else if (command == ServerCommands::AuthenticateUser || Integration::IsLogin(command)) {
    tournamentPanelAssetData.reset();
    infoPopupAssetData.reset();
    UnlockByLevel();
  } else if (command == ServerCommands::CarouselUpdate) {
    carouselUpdateLoaded = true;
  }
}

// The server tells only of those that he has entered.
void TournamentModel::ForgetAccount() {
  for (auto& [type, configuration] : tournamentConfigurations) configuration.CurrentlyEntered = false;
}

// State, id, times and lists of the last update stay as they are. The previous type is left to the
// callers, since ExitTournament does not record one.
void TournamentModel::Leave() {
  currentType.reset();
  tournamentPanelAssetData.reset();
  infoPopupAssetData.reset();
  userInPayingPosition = false;
}

void TournamentModel::GameUnloadedHandler(const std::string&) {
  if (currentType) previousType = currentType;  // else the server has told before
  Leave();
}

// The types

void TournamentModel::TakeConfigurations(const INetworkData& byType) {
  tournamentConfigLoaded = true;
  // Parsing appends to these lists, so a second configuration message would otherwise name a type
  // twice in a room. The configurations themselves are kept, and with them a pause or a
  // maintenance notice.
  for (auto& [room, types] : tournamentAvailabilityLookup) types.clear();
  for (const INetworkData& configData : ChildrenOf(byType)) ParseTournamentConfigurationData(configData);
  DispatchDataUpdateEvent();
}

void TournamentModel::ParseTournamentConfigurationData(const INetworkData& configData) {
  const TournamentType type = TournamentTypes::ConvertTypeStringToEnum(configData.Name());
  TournamentConfiguration& configuration = tournamentConfigurations[type];
  configuration.Type = type;
  TakeValue(configData["roomSize"], configuration.RoomSize);
  TakeValue(configData["maxNumPlacings"], configuration.MaxNumPlacings);
  TakeValue(configData["minNumPlacings"], configuration.MinNumPlacings);
  // One field holds either a number of places or a percentage, and the flag tells which. If the
  // message has both, the percentage wins because it is taken last.
  if (TakeValue(configData["numPlacings"], configuration.PayoutPlacings)) configuration.IsPercentage = false;
  if (TakeValue(configData["percentagePlacings"], configuration.PayoutPlacings)) configuration.IsPercentage = true;
  TakeValue(configData["roomThreshold"], configuration.RoomThreshold);
  TakeValue(configData["popupThreshold"], configuration.SuppressPopupThreshold);
  for (const INetworkData& room : ChildrenOf(configData["applicableRooms"])) {
    tournamentAvailabilityLookup[ConvertRoomStringToCarouselRoomType(TextOf(room))].push_back(type);
  }
  // A type without a level gets 0 and is open from the start. With an unlock level of 15, a player
  // of level 12 finds it locked until Unlock or UnlockByLevel changes that.
  configuration.UnlockLevel = ValueOr(configData["unlockLevel"], 0);
  configuration.Unlocked = ICasinoModel::Instance()->PlayerModel()->Level() >= configuration.UnlockLevel;
  if (TakeValue(configData["expiryTime"], configuration.EntryExpirationTime)) {
    configuration.CurrentlyEntered = ServerTime() < configuration.EntryExpirationTime;
  }
}

void TournamentModel::TakeActiveEntries(const INetworkData& data) {
  for (const INetworkData& entry : ChildrenOf(data["byType"])) {
    // The lookup uses find because operator[] would add an empty configuration for a type the
    // server has not described, and GetTournamentConfigurationByType would then treat it as known.
    const auto known = tournamentConfigurations.find(TournamentTypes::ConvertTypeStringToEnum(entry.Name()));
    if (known == tournamentConfigurations.end()) continue;
    if (TakeValue(entry["expiryTime"], known->second.EntryExpirationTime)) {
      known->second.CurrentlyEntered = ServerTime() < known->second.EntryExpirationTime;
    }
  }
  const bool hasLeft = ValueOr(data["exitedTournaments"], false);
  for (auto& [type, configuration] : tournamentConfigurations) configuration.Paused = hasLeft;
  DispatchDataUpdateEvent();
}

void TournamentModel::Unlock(TournamentType type) {
  const auto known = tournamentConfigurations.find(type);
  if (known == tournamentConfigurations.end()) return;
  // The server's word counts here, whatever the player's level. UnlockByLevel goes by the level
  // alone and overwrites this at the next login.
  known->second.Unlocked = true;
  TournamentUnlockedEvent(type);
}

// The rules may come before the player is known.
void TournamentModel::UnlockByLevel() {
  const int level = ICasinoModel::Instance()->PlayerModel()->Level();
  for (auto& [type, configuration] : tournamentConfigurations) {
    configuration.Unlocked = level >= configuration.UnlockLevel;
  }
}

std::vector<TournamentType> TournamentModel::GetAvailableTournamentTypesForRoom(CarouselRoomType roomType) const {
  const auto types = tournamentAvailabilityLookup.find(roomType);
  return types == tournamentAvailabilityLookup.end() ? std::vector<TournamentType>() : types->second;
}

TournamentConfiguration TournamentModel::GetTournamentConfigurationByType(TournamentType type) const {
  const auto known = tournamentConfigurations.find(type);
  if (known == tournamentConfigurations.end()) {
    ReportMissing(type);
    return {};
  }
  // An entry can run out without a message, so expiry is checked at each read and corrected in
  // this copy only. With an expiry of 5000, a read at 4999 still says entered, while one at 5000
  // says not entered and gives an expiry of 0.
  TournamentConfiguration configuration = known->second;
  if (!configuration.CurrentlyEntered || ServerTime() >= configuration.EntryExpirationTime) {
    configuration.CurrentlyEntered = false;
    configuration.EntryExpirationTime = 0;
  }
  return configuration;
}

void TournamentModel::ReportMissing(TournamentType type) const {
  std::vector<std::string_view> known;
  for (const auto& [each, configuration] : tournamentConfigurations) known.push_back(NameOf(each));
  const auto yesOrNo = [](bool value) { return value ? "True" : "False"; };
  // The two flags and the list of known types let a reader of the log tell a question asked before
  // the configuration came from one about a type the server never named.
  Integration::ErrorLogger::Instance().Log(
      fmt::format("Attempting to access Tournament Configuration data of invalid type: {}, config count: {}, config "
                  "loaded: {}, carousel update loaded: {}, config list: {}",
                  NameOf(type), known.size(), yesOrNo(tournamentConfigLoaded), yesOrNo(carouselUpdateLoaded),
                  fmt::join(known, "|")),
      Platform::LogLevel::Error);
}

void TournamentModel::SetTournamentTypeUnderMaintenance(TournamentType type, bool isUnderMaintenance,
                                                        const std::string& message) {
  // Here operator[] is wanted: a notice may come before the configuration and then creates the
  // entry. ParseTournamentConfigurationData later fills the same entry and leaves the maintenance
  // fields alone.
  TournamentConfiguration& configuration = tournamentConfigurations[type];
  configuration.Type = type;
  configuration.UnderMaintenance = isUnderMaintenance;
  configuration.UnderMaintenanceMessage = message;
}

// The one in which the player is

// Whoever has just left a game may still hear of its tournament. The next game need not belong to it.
static bool IsInLobby() {
  const auto games = Integration::IGameLayer::Instance();
  const auto scene = ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene();
  // A game that is still loading already counts as outside the lobby, so the first updates for its
  // tournament are not dropped. Without a game layer the answer is false.
  return scene == ApplicationScene::Lobby && games && !games->Loading() && !games->Loaded();
}

void TournamentModel::TakeUpdate(const INetworkData& data) {
  // After leaving at 5000, an update stamped 4900 is dropped and one stamped 5000 is taken. An
  // update without a time falls back to leftAt, which is not less than itself, so it passes.
  if (IsInLobby() || ValueOr(data["serverTime"], leftAt) < leftAt) return;
  const TournamentState stateBefore = currentState;
  const auto typeBefore = currentType;
  // This call overwrites the state and type saved above and sends the data event itself, so
  // listeners hear of the new data before the two events below.
  ParseTournamentUpdateData(data);
  const bool isOver =
      currentState == TournamentState::CalculatingResults || currentState == TournamentState::Intermission;
  // Only the step out of Active counts. Going on from CalculatingResults to Intermission sends
  // nothing, so one ending is told once.
  if (stateBefore == TournamentState::Active && isOver) TournamentEnteredIntermissionEvent();
  if (currentType != typeBefore) UserChangedTournamentEvent();
}

static void TakeAsset(const INetworkData& assetId, std::optional<Integration::AssetData>& asset) {
  // An update without an id keeps the asset of an earlier one, until Leave or a login clears it.
  if (assetId)
    asset = Integration::AssetData::FromId(ReplaceAll(TextOf(assetId), "casino_elements_2", "casino_tournaments"));
}

void TournamentModel::ParseTournamentUpdateData(const INetworkData& data) {
  previousType.reset();
  // Stays false unless TakeRunningTournament finds the player in a paid row.
  userInPayingPosition = false;
  TakeValue(data["id"], id);
  if (const INetworkData type = data["type"]) currentType = TournamentTypes::ConvertTypeStringToEnum(TextOf(type));
  TakeAsset(data["tournamentPanelAssetId"], tournamentPanelAssetData);
  TakeAsset(data["infoPopupAssetId"], infoPopupAssetData);

  const std::string state = TextOf(data["state"]);
  if (state == "Active") {
    // The end may have passed before the message is read: with an end of 5000 and a clock at 5000
    // the state becomes CalculatingResults at once. A state text other than the three known here
    // leaves the state unchanged.
    const bool isRunning = ServerTime() < data["endTime"].GetLongData();
    currentState = isRunning ? TournamentState::Active : TournamentState::CalculatingResults;
  } else if (state == "Judging") {
    currentState = TournamentState::CalculatingResults;
  } else if (state == "Intermission") {
    currentState = TournamentState::Intermission;
  }
  // The presence of an end time, not the state, decides whether the pool and rows are read or the
  // lists are emptied.
  if (data["endTime"]) {
    TakeRunningTournament(data);
  } else {
    if (currentState == TournamentState::Active) IProfileImageManager::Instance()->ClearImageCache();
    nextStartTime.reset();  // may come after the results only
    if (const INetworkData start = data["startTime"]) nextStartTime = start.GetLongData();
    topUsers.clear();
    nearbyUsers.clear();
  }
  DispatchDataUpdateEvent();
}

// Reads the digits at the end of the rank text. For "4-10" they begin at index 2 and give 10. For
// "7" nothing but digits is found, npos + 1 wraps to 0, and the result is 7. Text without digits
// at its end, or with a number too large for int, gives 0.
int TournamentPaytableEntry::LastPlace() const {
  int place = 0;
  const size_t begin = Rank.find_last_not_of("0123456789") + 1;
  std::from_chars(Rank.data() + begin, Rank.data() + Rank.size(), place);
  return place;
}

void TournamentModel::TakeRunningTournament(const INetworkData& data) {
  expiryTime = data["endTime"].GetLongData();
  playerCount = data["numPlayers"].GetIntData();
  prizePool = data["prizePool"].GetLongData();
  paytable.clear();
  for (const INetworkData& bucket : data["currentPrizePools"].ChildData()) {
    paytable.push_back({bucket["ranks"].GetStringData(), bucket["amount"].GetLongData()});
  }
  // Buckets "1", "2" and "3-10" start this at 3 and raise it to 10. The bucket count is the lower
  // bound when a rank text yields no number. It must be ready before TakeRows, which marks the
  // paid rows by it.
  payoutThresholdRank = static_cast<int>(paytable.size());
  for (const auto& prize : paytable) payoutThresholdRank = std::max(payoutThresholdRank, prize.LastPlace());
  TakeRows(data["topX"], topUsers);
  TakeRows(data["nearby"], nearbyUsers);
  // Rows marked Empty keep the flags of whoever stood there before, so the type has to be tested
  // first.
  userInPayingPosition = std::ranges::any_of(nearbyUsers, [](const TournamentLeaderboardEntry& row) {
    return row.Type != row.Empty && row.CurrentPlayer && row.InPayingPosition;
  });
}

// A list never grows shorter while the tournament runs: nobody stands in the rows that are left over.
void TournamentModel::TakeRows(const INetworkData& data, Rows& rows) const {
  const std::vector<INetworkData> people = data.ChildData();
  // With five rows from before and three people now, the size stays five, and rows 3 and 4 are
  // marked Empty below while their other fields keep old values.
  rows.resize(std::max(rows.size(), people.size()));
  for (size_t i = 0; i < rows.size(); ++i) {
    TournamentLeaderboardEntry& row = rows[i];
    if (i >= people.size()) {
      row.Type = row.Empty;
      continue;
    }
    const INetworkData& person = people[i];
    row.CurrentPlayer = bool(person["currentPlayer"]);
    row.DisplayName = TextOf(person["name"]);
    row.ImageUrl = TextOf(person["avatarUrl"]);
    // A missing rank becomes -1, which the test for a paid place below rejects.
    row.Rank = ValueOr(person["rank"], -1);
    row.Score = person["score"].GetLongData();
    row.Type = TextOf(person["type"]);
    row.UserVipLevel = TextOf(person["vipLevel"]);
    row.InPayingPosition = row.Rank >= 0 && row.Rank <= payoutThresholdRank;
  }
}

void TournamentModel::TakeResult(const INetworkData& data) {
  const INetworkData result = data["playerResult"];
  // Sent before the result, so that a listening panel takes away its notice about a paid place
  // first.
  TournamentPositionChangedEvent(false);
  TournamentResultProcessedEvent({.CoinsAwarded = result["reward"].GetLongData(),
                                  .Position = result["rank"].GetIntData(),
                                  .TournamentId = data["id"].GetStringData(),
                                  .Type = TournamentTypes::ConvertTypeStringToEnum(data["type"].GetStringData())});
}

}  // namespace Vorq::Casino
