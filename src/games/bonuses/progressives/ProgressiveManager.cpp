/*
 * Turns server messages into amounts, resets and hits of single jackpots, and hands them to the
 * daemon along with the meters and listeners that register. All sides find a jackpot by a number
 * computed from its game, name, trigger type and bet stop, so they need to share no object. Two
 * negative bet stops stand for the current and the highest bet, and are pointed at real ones
 * whenever those change. Resets are released only when the player can spin again and his win has
 * been counted. Init must run first, as it adds the handlers that drive all this.
 */
#include "ProgressiveManager.h"

#include "base/TakeValue.h"
#include "base/commands/play/Jackpots.h"
#include "base/commands/play/Machines.h"
#include "integration/INetworkManager.h"
#include "integration/bundles/IAssetBundleManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Progressives {

using namespace Integration;
using CabinetInterface::DashButtonType;
using CabinetInterface::ICabinetManager;

void ProgressiveManager::OnCreated() { daemon = &World::Instance().MakePermanent<ProgressiveDaemon>(); }

void ProgressiveManager::Init() {
  // A second call returns here, so the handlers are added only once.
  if (std::exchange(initialized, true)) return;
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerMessageEvent.Add(this, &ProgressiveManager::ServerMessageEvent);
  const auto cabinet = ICabinetManager::Instance();
  cabinet->BetIndexChangedEvent.Add(this, &ProgressiveManager::BetIndexChanged);
  cabinet->EnablingControlEvent.Add(this, &ProgressiveManager::EnablingControl);
  cabinet->WinRollupCompleteEvent.Add(this, &ProgressiveManager::WinRollupComplete);
  IAssetBundleManager::Instance()->LoadAssetBundle("progressives", {});
}

// The identifiers

static constexpr int betStopScalar = 29;

// The same for a text in every run, and hardly ever for two texts.
static std::uint32_t HashOf(const std::string& text) {
  std::uint32_t hash = 2166136261;
  // This is 32-bit FNV-1a. The cast keeps letters above 127 from being sign-extended where char is
  // signed, which would give another hash there.
  for (const char letter : text) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619;
  return hash;
}

int ProgressiveManager::GetProgressiveIdentifier(const std::string& availableGame, const std::string& progressiveName,
                                                 ProgressiveTriggerType triggerType, bool useMaxBet) const {
  return GetProgressiveIdentifier(availableGame, progressiveName, triggerType,
                                  useMaxBet ? MAX_BET_STOP_INDEX : CURRENT_BET_STOP_INDEX);
}

// Type, game and name are mixed in a fixed order into a base that all bet stops of a jackpot
// share; the bet stop then adds 29 times its index. With base B, bet stop 3 gives B + 87 and the
// current bet, -2, gives B - 58. The arithmetic is unsigned because it is meant to wrap, which a
// signed int must not do.
int ProgressiveManager::GetProgressiveIdentifier(const std::string& availableGame, const std::string& progressiveName,
                                                 ProgressiveTriggerType triggerType, int betStopIndex) const {
  std::uint32_t identifier = 23;
  for (const std::uint32_t part :
       {static_cast<std::uint32_t>(triggerType), HashOf(availableGame), HashOf(progressiveName)}) {
    identifier = identifier * 17 + part;
  }
  return ChangeProgressiveIdentifierBetStop(static_cast<int>(identifier * 17), 0, betStopIndex);
}

// Needs neither game nor name, since the bet stop is a plain multiple within the number: from 2 to
// 5 adds 87, from -2 to 3 adds 145. The previous bet stop must be the one the identifier was made
// with, or the result belongs to no bet stop of this jackpot.
int ProgressiveManager::ChangeProgressiveIdentifierBetStop(int progressiveIdentifier, int previousBetStop,
                                                           int newBetStop) {
  const std::uint32_t distance = static_cast<std::uint32_t>(newBetStop) - static_cast<std::uint32_t>(previousBetStop);
  return static_cast<int>(static_cast<std::uint32_t>(progressiveIdentifier) + distance * betStopScalar);
}

// The meters

void ProgressiveManager::RegisterProgressiveMeter(int progressiveIdentifier, Ref<IProgressiveMeter> progressiveMeter) {
  daemon->RegisterProgressiveMeter(progressiveIdentifier, progressiveMeter);
}

// When the program ends, the daemon may go before the last meters.
void ProgressiveManager::UnregisterProgressiveMeter(int progressiveIdentifier,
                                                    Ref<IProgressiveMeter> progressiveMeter) {
  if (daemon) daemon->UnregisterProgressiveMeter(progressiveIdentifier, progressiveMeter);
}

void ProgressiveManager::RegisterProgressiveAvailabilityListener(int progressiveIdentifier,
                                                                 Ref<IProgressiveAvailability> listener) {
  daemon->RegisterProgressiveAvailabilityListener(progressiveIdentifier, listener);
}

void ProgressiveManager::UnregisterProgressiveAvailabilityListener(int progressiveIdentifier,
                                                                   Ref<IProgressiveAvailability> listener) {
  if (daemon) daemon->UnregisterProgressiveAvailabilityListener(progressiveIdentifier, listener);
}

std::int64_t ProgressiveManager::GetCurrentProgressiveValue(int progressiveIdentifier) {
  return daemon->GetCurrentProgressiveValue(progressiveIdentifier);
}

// The bet

void ProgressiveManager::Point(int pseudoBetStop, int betStopIndex) {
  // Before the first update this set is empty and nothing is pointed. That loses nothing, because
  // the callers have stored the bet stop already and ReadLevel uses it for each level it reads.
  for (const int identifier : pseudoIdentifiers[pseudoBetStop]) {
    daemon->UpdateProgressiveReference(identifier,
                                       ChangeProgressiveIdentifierBetStop(identifier, pseudoBetStop, betStopIndex));
  }
  daemon->ProcessQueuedRegistrations();
}

void ProgressiveManager::BetIndexChanged(int betStopIndex, bool) {
  if (std::exchange(currentBetStopIndex, betStopIndex) == betStopIndex) return;
  // The daemon hears of the change while the references still stand for the old bet stop.
  daemon->SignalBetChange();
  Point(CURRENT_BET_STOP_INDEX, betStopIndex);
}

// The player can spin again, and has seen what he has won as soon as that is counted.
void ProgressiveManager::EnablingControl(DashButtonType controlType) {
  if (controlType != DashButtonType::Spin) return;
  // While a win is still being shown, the resets are left to WinRollupComplete; otherwise they
  // happen now.
  waitsForRollup = ICabinetManager::Instance()->WinAnimationPlaying();
  if (!waitsForRollup) daemon->ProcessResets();
}

void ProgressiveManager::WinRollupComplete(bool) {
  // The exchange lets one wait release the resets once. A rollup that completes before the spin
  // button was enabled releases nothing.
  if (std::exchange(waitsForRollup, false)) daemon->ProcessResets();
}

// What the server says

void ProgressiveManager::ServerMessageEvent(const INetworkData& receivedData) {
  const std::string command = TextOf(receivedData["command"]);
  const INetworkData data = receivedData["data"];
  if (command == ServerCommands::ProgressiveJackpotUpdate ||
      command == ServerCommands::LinkedProgressiveJackpotUpdate) {
    ReadUpdate(data["currentState"]);
  } else if (command == ServerCommands::ProgressiveJackpotHit) {
    // A hit message counts as the player's own win, a winner message as somebody else's.
    // ReadHitLevel treats the resets differently for the two.
    ReadHit(data, true);
  } else if (command == ServerCommands::ProgressiveJackpotWinner) {
    ReadHit(data, false);
  } else if (command == ServerCommands::MaxBetStopUpdate) {
    ReadMaxBet(data);
  } else if (command == ServerCommands::GetMachineInfo) {
    const INetworkData betStop = data["machineInfo"]["DefaultBetStop"];
    if (!betStop) return;  // it was refused
    // Forgetting the bet stop gets BetIndexChanged past its comparison. If the default is 4 and 4
    // was already current, it would otherwise return without pointing anything.
    currentBetStopIndex = -1;
    BetIndexChanged(betStop.GetIntData(), false);
  }
}

// "LinkedCasinoTriggered" gives CasinoTriggered and Linked. A word without that ending stays
// GameTriggered, and one with neither beginning stays Unknown, for which ReadLevel makes no
// jackpot.
ProgressiveManager::Level ProgressiveManager::ReadLegacyType(const std::string& game, const INetworkData& type) {
  const std::string text = TextOf(type);
  Level level{game, ""};
  if (text.ends_with("CasinoTriggered")) level.triggerType = ProgressiveTriggerType::CasinoTriggered;
  if (text.starts_with("Linked")) level.rollupType = ProgressiveRollupType::Linked;
  if (text.starts_with("Personal")) level.rollupType = ProgressiveRollupType::Personal;
  return level;
}

void ProgressiveManager::ReadUpdate(const INetworkData& currentState) {
  for (const INetworkData& game : ChildrenOf(currentState)) {
    // A type directly at the game marks the older form, where all its levels share that type and
    // start with a single bet stop. In the newer form the levels lie below their trigger, and each
    // has its own type.
    if (const INetworkData type = game["type"]) {
      Level level = ReadLegacyType(game.Name(), type);
      level.isOverlay =
          level.triggerType == ProgressiveTriggerType::CasinoTriggered && TextOf(game["mechanism"]) == "Overlay";
      for (const INetworkData& data : ChildrenOf(game["levels"])) {
        level.name = data.Name();
        betStopCount = 1;
        ReadLevel(level, data);
      }
      continue;
    }
    for (const INetworkData& trigger : ChildrenOf(game)) {
      Level level{game.Name(), ""};
      if (!FromName(trigger.Name(), level.triggerType)) continue;
      for (const char* key : {"betStopCount", "totalPools"}) {
        // When both keys are there, totalPools wins, as it is read last. With neither, the count
        // last heard stays. The clamp bounds the loop in ReadLevel: 5000 becomes 1000, and a
        // negative count becomes 0.
        if (const INetworkData count = trigger[key]) betStopCount = std::clamp(count.GetIntData(), 0, 1000);
      }
      for (const INetworkData& data : ChildrenOf(trigger["levels"])) {
        level.name = data.Name();
        // Set back for each level, so that one without a readable type doesn't take over that of
        // the level before.
        level.rollupType = ProgressiveRollupType::Unknown;
        FromName(TextOf(data["type"]), level.rollupType);
        level.isOverlay = TextOf(data["mechanism"]) == "Overlay";
        ReadLevel(level, data);
      }
    }
  }
  // Comes after the loops, when the daemon has been given all levels of the message.
  daemon->ProcessQueuedRegistrations();
}

// A single amount holds for every bet stop. One level that cannot be read costs nobody else anything.
void ProgressiveManager::ReadLevel(const Level& level, const INetworkData& data) {
  Guard(*this, "reading a jackpot", [&] {
    const std::vector<std::int64_t> amounts = data["amountByBetStop"].GetLongArrayData();
    const std::vector<std::int64_t> growths = data["growthPerHourByBetStop"].GetLongArrayData();
    // Several amounts set the count themselves: five of them fill bet stops 0 to 4. A single one
    // leaves it, so with a count of 10 entry 0 serves all ten.
    if (amounts.size() > 1) betStopCount = static_cast<int>(amounts.size());
    for (int stop = 0; stop < betStopCount; ++stop) {
      const size_t entry = amounts.size() == 1 ? 0 : static_cast<size_t>(stop);
      // The server counts by the hour, the jackpots by the second: 7200 becomes 2. If there are
      // fewer growths than needed, at() throws and the level ends here, with the bet stops before
      // it already updated.
      const float growthPerSecond = static_cast<float>(growths.at(entry)) / 3600;
      daemon->UpdateProgressive(
          IdentifierOf(level, stop), {amounts.at(entry), growthPerSecond}, [&]() -> Owned<ProgressiveDataBase> {
            if (level.rollupType == ProgressiveRollupType::Unknown) return {};
            if (level.rollupType == ProgressiveRollupType::Linked)
              return Make<LinkedProgressiveData>(level.game, stop, level.triggerType);
            return Make<PersonalProgressiveData>(level.game, stop, level.triggerType, level.isOverlay);
          });
    }
  });
  for (const auto& [pseudo, betStop] :
       {std::pair(CURRENT_BET_STOP_INDEX, currentBetStopIndex), {MAX_BET_STOP_INDEX, maxBetStopIndex}}) {
    const int identifier = IdentifierOf(level, pseudo);
    // Remembered even while the bet stop is still unknown, so that Point can reach this level once
    // it is heard.
    pseudoIdentifiers[pseudo].insert(identifier);
    if (betStop >= 0) daemon->UpdateProgressiveReference(identifier, IdentifierOf(level, betStop));
  }
}

void ProgressiveManager::ReadHit(const INetworkData& data, bool isPlayers) {
  const std::string game = TextOf(data["machineId"]);
  for (const INetworkData& trigger : ChildrenOf(data["byTrigger"])) {
    Level level{game, ""};
    if (!FromName(trigger.Name(), level.triggerType)) continue;
    for (const INetworkData& hit : ChildrenOf(trigger)) {
      level.name = hit.Name();
      level.rollupType = ProgressiveRollupType::Unknown;
      FromName(TextOf(hit["type"]), level.rollupType);
      ReadHitLevel(level, hit, isPlayers, false);
    }
  }
  // A message with triggers is done here, so its levels are not read a second time in the older
  // form.
  if (data["byTrigger"]) return;
  for (const INetworkData& hit : ChildrenOf(data["byLevel"])) {
    if (hit.Name().empty() || hit.DataType() != DataType::Object) continue;
    Level level = ReadLegacyType(game, hit["type"]);
    level.name = TextOf(hit["name"]);
    ReadHitLevel(level, hit, isPlayers, true);
  }
}

// What the player has won waits with its reset until he has seen that; the jackpots at other bets don't.
void ProgressiveManager::ReadHitLevel(const Level& level, const INetworkData& data, bool isPlayers, bool isLegacy) {
  const std::vector<std::int64_t> resets = data["betStopResets"].GetLongArrayData();
  const std::int64_t won = data["amount"] ? data["amount"].GetLongData() : 0;
  const bool isForAllBets = !isLegacy && level.triggerType == ProgressiveTriggerType::CasinoTriggered &&
                            level.rollupType == ProgressiveRollupType::Linked;
  // Each entry is the value from which that bet stop starts again; without entries nothing
  // happens. Suppose there are four and the player has won at bet stop 2: that one is reset along
  // with the amount won, and 0, 1 and 3 without it. A linked, casino-triggered jackpot in the
  // newer form is won at all four. When somebody else has won, personal jackpots are left alone,
  // since this player's are not affected.
  for (int stop = 0; stop < static_cast<int>(resets.size()); ++stop) {
    const int identifier = IdentifierOf(level, stop);
    if (isPlayers && (isForAllBets || stop == currentBetStopIndex)) {
      daemon->ResetProgressive(identifier, won, resets[stop]);
      if (!isLegacy) ProgressiveHit({level.triggerType, level.name, level.rollupType, won});
    } else if (isPlayers || level.rollupType != ProgressiveRollupType::Personal) {
      daemon->ResetProgressive(identifier, resets[stop]);
    }
  }
}

void ProgressiveManager::ReadMaxBet(const INetworkData& data) {
  if (const INetworkData index = data["index"]) {
    const int before = std::exchange(maxBetStopIndex, index.GetIntData());
    if (before != maxBetStopIndex) Point(MAX_BET_STOP_INDEX, maxBetStopIndex);
  }
  for (const auto& [key, trigger] : {std::pair("casinoMinBetIndices", ProgressiveTriggerType::CasinoTriggered),
                                     {"gameMinBetIndices", ProgressiveTriggerType::GameTriggered}}) {
    ProgressiveDataBase::MinBetIndices indices;
    for (const INetworkData& game : ChildrenOf(data[key])) indices[game.Name()] = game.GetIntData();
    // Replaces the whole list of that trigger, so a game that is no longer named loses its entry.
    // A message without the list keeps the old one.
    if (!indices.empty()) ProgressiveDataBase::minBetIndices[trigger] = indices;
  }
}

}  // namespace Vorq::Progressives
