/*
 * Turns a server reply into the state of the rings. Tables of values are kept when a reply brings
 * them, because a spin result is read only for the wheel type, the stops and the win. Each result
 * is combined with the kept tables into a fresh IQVXParameters, stored as current and then
 * announced through DataReceived.
 */
#include "QVXParametersForwarder.h"

#include "engine/content/EnumNames.h"
#include "games/bonuses/wheels/WheelBonusParametersForwarder.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::SharedBonuses::QVX {

static const Registered<QVXParametersForwarder> registeredQVXParametersForwarder;
static const Registered<QVXCoinWithholder> registeredQVXCoinWithholder;

static constexpr char MULTIPLIER_IDENTIFIER = 'x';

std::int64_t IQVXParameters::ValueOf(WheelRingValues ring) const {
  // A stop of -1, or one past the end, gives 0. The sign is tested before the cast, which would
  // turn -1 into a huge index.
  const auto& [stop, values] = (*this)[ring];
  return stop >= 0 && stop < std::ssize(values) ? values[static_cast<size_t>(stop)] : 0;
}

std::string IQVXParameters::TextOf(WheelRingValues ring, size_t segment) const {
  const auto& values = (*this)[ring].Values;
  if (segment >= values.size()) return "";
  const std::string text = std::to_string(values[segment]);
  // The evaluation types are looked up for the outer ring only, since no other ring has them. A 3
  // that multiplies becomes "3x".
  const bool multiplies = ring == WheelRingValues::OuterWheelRing &&
                          OuterWheelSegmentEvaluationTypes.at(segment) == SegmentEvaluationType::Multiply;
  return multiplies ? text + MULTIPLIER_IDENTIFIER : text;
}

// The tables

void SegmentValuesParameters::SaveSegmentValueData(const INetworkData& qvx) {
  static constexpr std::pair<WheelType, const char*> names[] = {
      {WheelType::Add, "AddSegmentValues"},
      {WheelType::Build, "BuildSegmentValues"},
      {WheelType::AddAndMultiply, "Add&MultiplySegmentValues"}};
  // The new tables are gathered aside and moved in once all three are read, so a failure midway
  // leaves none rather than a mixture of old and new.
  tables.clear();
  std::map<WheelType, INetworkData> read;
  for (const auto& [type, name] : names) read[type] = qvx[name].GetObjectData();
  tables = std::move(read);
}

// The server counts the rings from the outside.
void SegmentValuesParameters::UpdateSegmentValues(IQVXParameters& parameters) const {
  const INetworkData& table = tables.at(parameters.WheelType);
  const auto usual =
      parameters.WheelType == WheelType::Build ? SegmentEvaluationType::Build : SegmentEvaluationType::Add;
  parameters.OuterWheelSegmentEvaluationTypes.clear();
  for (int i = 0; i < 3; ++i) {
    // Rings starts with the inner ring, so table "0" fills Rings[2] and table "2" fills Rings[0].
    auto& values = parameters.Rings[static_cast<size_t>(2 - i)].Values;
    values.clear();
    for (std::string text : table[std::to_string(i)].GetStringArrayData()) {
      // The ring and the type are tested first, because erase changes the text: "3x" becomes "3"
      // and multiplies, while "250" stays and adds.
      const bool multiplies =
          i == 0 && parameters.WheelType == WheelType::AddAndMultiply && std::erase(text, MULTIPLIER_IDENTIFIER) > 0;
      values.push_back(ReadWedgeValue(text));
      if (i == 0) {
        parameters.OuterWheelSegmentEvaluationTypes.push_back(multiplies ? SegmentEvaluationType::Multiply : usual);
      }
    }
  }
}

// The replies

void QVXParametersForwarder::ForwardData(const INetworkData& data) {
  // The tables come first, as a result in the same reply is read against them.
  if (const INetworkData qvx = data["machineInfo"]["QVX"]) {
    segmentValuesParameters.emplace().SaveSegmentValueData(qvx);
  }
  auto read = ExtractQVXDataFromSpin(data["spinResult"]["SpinResult"]);
  // The last spin counts only when the reply has no new result. With neither, currentData stays
  // and nobody is notified.
  if (!read) read = ExtractQVXDataFromSpin(data["lastSpin"]["SpinResult"]);
  if (!read) return;
  currentData = *read;
  DataReceived(currentData);
}

std::optional<IQVXParameters> QVXParametersForwarder::ExtractQVXDataFromSpin(const INetworkData& spinResult) const {
  const INetworkData data = spinResult["QVXParameters"];
  if (!data) return {};
  IQVXParameters read;
  if (const INetworkData type = data["WheelType"]) {
    std::string name = type.GetStringData();
    // An enumerator can't contain '&', so "Add&Multiply" is looked up as "AddAndMultiply".
    for (size_t place; (place = name.find('&')) != name.npos;) name.replace(place, 1, "And");
    if (!FromName(name, read.WheelType))
      throw std::invalid_argument("There is no type of wheel called \"" + name + "\"");
    if (segmentValuesParameters) segmentValuesParameters->UpdateSegmentValues(read);
  }
  read.TotalBonusWin = DataForwarderUtility::LongAt(data, "TotalQVXWin");
  if (const INetworkData stops = data["WheelStops"]) {
    const std::vector<int> fromOutside = stops.GetIntArrayData();
    // Stops of 4, 7, 1 put 1 on the inner ring and 4 on the outer. Fewer than three throw.
    for (size_t i = 0; i < 3; ++i) read.Rings[i].StopIndex = fromOutside.at(2 - i);
  }
  return read;
}

}  // namespace Games::SharedBonuses::QVX
