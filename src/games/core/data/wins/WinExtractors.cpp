/*
 * Reworks numbers from a reply and hands them on as std::any. SubtractWinDataExtractor depends on
 * a total that another component has sent earlier; the others keep no state of their own between
 * calls. An empty std::any means that there is no value, which only the type conversion returns.
 */
#include "WinExtractors.h"

#include <charconv>

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<SubtractWinDataExtractor> registeredSubtractWinDataExtractor;
static const Registered<SumLongsDataExtractor> registeredSumLongsDataExtractor;
static const Registered<TypeConversionDataExtractor> registeredTypeConversionDataExtractor;
static const Registered<WinInitiationExtractor> registeredWinInitiationExtractor;

void SubtractWinDataExtractor::Describe(Fields& fields) { fields("totalWinForwarderObject", totalWinForwarder); }

void SubtractWinDataExtractor::OnCreated() {
  if (totalWinForwarder) totalWinForwarder->DataReceived.Add(this, &SubtractWinDataExtractor::TotalWinHandler);
}

std::any SubtractWinDataExtractor::ExtractData(const INetworkData& data, const DataPiece*) {
  // The last total received, or 0 before the first, is taken off: 1500 after a total of 200 gives
  // 1300. The total therefore has to arrive before this is called.
  return data.GetLongData() - win;
}

std::any SumLongsDataExtractor::ExtractData(const INetworkData& data, const DataPiece*) {
  std::int64_t sum = 0;
  for (const std::string& key : itemValuePaths) {
    // A path that is not found adds nothing, so the sum of none is 0.
    if (const INetworkData item = Find(data, key, DataType::Int)) sum += item.GetLongData();
  }
  return sum;
}

void TypeConversionDataExtractor::Describe(Fields& fields) {
  fields("_dataExtractor", dataExtractor);
  fields(NAMED(targetType));
}

// Nothing when the text is no such number, or one out of range. Halves go to the even neighbour.
template <class T>
static std::any AsNumber(const std::string& text) {
  // The text must be used up to its end, so "12x" is no number.
  const auto read = [&](auto number) -> std::optional<decltype(number)> {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
  };
  // Reading as T first keeps large whole numbers exact; a double cannot hold every integer above
  // 2^53.
  if (const auto number = read(T())) return *number;
  // Gets here for integers with text such as "2.5" or "1e3", which become 2 and 1000.
  const auto number = read(double());
  if (!number) return {};
  if constexpr (std::is_floating_point_v<T>) return T(*number);
  const double rounded = std::nearbyint(*number);
  // For 32 bits this is 2^31: -2147483648 still fits, 2147483648 does not. A power of two is exact
  // as a double, unlike the largest 64-bit integer. NaN fails both comparisons and gives nothing.
  const double limit = std::ldexp(1.0, std::numeric_limits<T>::digits);
  return rounded >= -limit && rounded < limit ? std::any(T(rounded)) : std::any();
}

std::any TypeConversionDataExtractor::ExtractData(const INetworkData& data, const DataPiece* dataPiece) {
  std::any value;
  // The other extractor goes first; the data piece's own type is used only when there is none.
  if (dataExtractor) {
    value = dataExtractor->ExtractData(data, dataPiece);
  } else if (dataPiece) {
    value = Shared::ExtractData(data, dataPiece->type, dataPiece->use64Bit);
  }
  const auto text = TextOf(value);
  if (!text) return {};
  switch (targetType) {
    case TargetType::Int:
      return AsNumber<std::int32_t>(*text);
    case TargetType::Long:
      return AsNumber<std::int64_t>(*text);
    case TargetType::Float:
      return AsNumber<float>(*text);
    case TargetType::Double:
      return AsNumber<double>(*text);
    case TargetType::String:
      return *text;
  }
  return {};
}

static INetworkData FirstOf(const std::vector<std::string>& paths, const INetworkData& data) {
  for (const std::string& path : paths) {
    if (const INetworkData found = path.empty() ? INetworkData() : Find(data, path)) return found;
  }
  return {};
}

std::any WinInitiationExtractor::ExtractData(const INetworkData& data, const DataPiece*) {
  const INetworkData win = FirstOf(winPaths, data);
  const INetworkData initiations = FirstOf(initiationPaths, data);
  // A win of 600 with 4 initiations gives 150.0. A missing win counts as 0, a missing number of
  // initiations as 1.
  return (win ? win.GetDoubleData() : 0) / (initiations ? initiations.GetIntData() : 1);
}

}  // namespace Games::Shared
