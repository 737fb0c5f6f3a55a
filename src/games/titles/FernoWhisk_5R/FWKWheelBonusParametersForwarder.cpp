/*
 * Reads the wheel bonus out of a spin result into rounds, wedges and gems, and answers questions
 * about what a round wins. Rounds are sorted by the number in their name, and their place in that
 * order is the index used by the win methods, the current round and the gems' lists of spins. The
 * forwarder keeps the last set it has read, so the players of the wheel can step through the
 * rounds without another reply.
 */
#include "FWKWheelBonusParametersForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::FernoWhisk_5R {

using namespace DataForwarderUtility;

static const Registered<FWKWheelBonusParametersForwarder> registeredFWKWheelBonusParametersForwarder;

std::vector<INetworkData> InOrderOfTheirNumbers(const INetworkData& spins) {
  std::vector<INetworkData> all = spins.ChildData();
  // Compared as text, "10" would come before "2". Names that don't begin with a number count as 0,
  // and equal numbers keep the order in which they came.
  std::ranges::stable_sort(all, {}, [](const INetworkData& each) { return std::atoi(each.Name().c_str()); });
  return all;
}

// What was won

const WheelBonusWedgeData* FWKWheelBonusParameters::FirstWedge(int round) const {
  // A negative round, one past the end and one without wedges all give null. The pointer leads
  // into RoundData and is valid only as long as that isn't changed.
  const bool exists = round >= 0 && round < static_cast<int>(RoundData.size());
  return exists && !RoundData[static_cast<size_t>(round)].empty() ? &RoundData[static_cast<size_t>(round)].front()
                                                                  : nullptr;
}

std::int64_t FWKWheelBonusParameters::WinOf(int round, int initiations) const {
  const WheelBonusWedgeData* const wedge = FirstWedge(round);
  // Only the first wedge of a round pays: a bet multiplier of 5, a base value of 100 and 2
  // initiations make 1000.
  return wedge ? BetMultiplier * wedge->WedgeBaseValue * initiations : 0;
}

std::int64_t FWKWheelBonusParameters::WinsFrom(int round, int initiations) const {
  std::int64_t wins = 0;
  // A negative round, as before the first spin, sums up all of them. With three rounds, starting
  // at 1 adds rounds 1 and 2, and starting at 3 gives 0.
  for (int each = std::max(round, 0); each < TotalRounds; ++each) wins += WinOf(each, initiations);
  return wins;
}

bool FWKWheelBonusParameters::HasSubBonus(int round) const {
  // FirstWedge comes first because it also guards the index. Unlike the win, the sub-bonus may lie
  // on a wedge other than the first.
  return FirstWedge(round) && std::ranges::any_of(RoundData[static_cast<size_t>(round)],
                                                  [](const auto& wedge) { return wedge.WedgeType == "SubBonus"; });
}

int FWKWheelBonusParameters::GemOf(int round) const {
  // If several gems list the same round, the first one counts.
  const auto gem =
      std::ranges::find_if(gemData, [&](const FWKGemData& each) { return std::ranges::count(each.spins, round) > 0; });
  return gem == gemData.end() ? -1 : static_cast<int>(gem - gemData.begin());
}

// How the server tells it

void FWKWheelBonusParametersForwarder::Describe(Fields& fields) {
  WheelBonusParametersForwarder::Describe(fields);
  fields(NAMED(bonusParametersName, totalWinValue));
}

void FWKWheelBonusParametersForwarder::SetCurrentRound(int round) {
  // Only a change of round forgets the wedge. Setting the same round again keeps it.
  if (std::exchange(currentRound, round) != round) CurrentWedgeIndex = -1;
}

static std::vector<WheelBonusWedgeData> ReadWedges(const INetworkData& round) {
  std::vector<WheelBonusWedgeData> wedges;
  const INetworkData landed = Find(round, "LandedWedges", DataType::ObjectArray);
  // A round without landed wedges still gets an empty entry, so the rounds behind it keep their
  // index.
  if (!landed) return wedges;
  for (const INetworkData& wedge : landed.GetObjectArrayData()) {
    wedges.push_back({.WheelStopIndex = static_cast<int>(LongAt(wedge, "WedgeStops")),
                      .WedgeBaseValue = static_cast<int>(LongAt(wedge, "WedgeBaseValue")),
                      .WedgeType = TextAt(wedge, "WedgeType")});
  }
  return wedges;
}

static FWKGemData ReadGem(const INetworkData& gem) {
  const INetworkData spins = Find(gem, "Spins", DataType::IntArray), subBonus = Find(gem, "SubBonus", DataType::Bool);
  // A gem without spins gets an empty list, and GemOf never finds it.
  return {.spins = spins ? spins.GetIntArrayData() : std::vector<int>(),
          .subBonusTriggered = subBonus && subBonus.GetBoolData(),
          .totalValue = LongAt(gem, "TotalValue")};
}

std::optional<IWheelBonusParameters> FWKWheelBonusParametersForwarder::ExtractWheelDataFromSpin(
    const INetworkData& spinResult) {
  const INetworkData data = Find(spinResult, bonusParametersName, DataType::Object);
  // A result without this bonus leaves the parameters, the label and the number of rounds of the
  // last one in place.
  if (!data) return {};
  FWKWheelBonusParameters read;
  read.WheelStopIndex = static_cast<int>(LongAt(data, "WedgeStops"));
  read.WedgeBaseValue = static_cast<int>(LongAt(data, "WedgeBaseValue"));
  read.BetMultiplier = LongAt(data, "BetMultiplier");
  read.TotalBonusWin = LongAt(data, "TotalBonusWin");
  read.TotalBaseGameWin = LongAt(data, "TotalBaseGameWin");
  read.TotalBet = LongAt(data, "TotalBet");
  // The label keeps its text if the reply doesn't name a total.
  if (totalWinValue && data["TotalBonusWin"]) totalWinValue->text = FormatNumber(read.TotalBonusWin, "n0");
  if (const INetworkData rounds = Find(data, "Rounds", DataType::Object)) {
    for (const INetworkData& round : InOrderOfTheirNumbers(rounds)) read.RoundData.push_back(ReadWedges(round));
  }
  // Set in both places: WinsFrom counts by the one in the parameters, while the forwarder's own
  // can be read without them. Without rounds it is 0.
  read.TotalRounds = TotalRounds = static_cast<int>(read.RoundData.size());
  if (const INetworkData gems = Find(data, "GemAwards", DataType::ObjectArray)) {
    for (const INetworkData& gem : gems.GetObjectArrayData()) read.gemData.push_back(ReadGem(gem));
  }
  // The whole set has to be stored here, since the return type holds just the base part and the
  // gems are cut off. They are reached through Parameters().
  parameters = read;
  return read;
}

}  // namespace Games::FernoWhisk_5R
