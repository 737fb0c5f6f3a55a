/*
 * Turns one place in a reply into a typed value held in a std::any. Read looks up the paths and
 * extracts, either with the piece's own extractor or by its declared type, and notes what failed.
 * The notes and hasFreshData last until Reset, as does a value that isn't maintained, so they have
 * to be copied or logged before it. Names splits the name under which the value is later stored.
 */
#include "DataPiece.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

void DataPiece::Describe(Fields& fields) {
  fields(NAMED(name, paths, type, use64Bit, required, maintainOldData, dataExtractor));
}

static bool Accepts(DataType type, DataType found) {
  using enum DataType;
  switch (type) {
    case Object:
      return true;
    case Float:
      // A whole number such as 5 may stand where 5.0 is meant; the reverse is refused, since Int
      // takes nothing but Int.
      return found == Float || found == Int;
    case FloatArray:
      return found == FloatArray || found == IntArray;
    case ObjectArray:
      return found == Array || found == ObjectArray || found == FloatArray || found == IntArray || found == StringArray;
    default:
      return found == type;
  }
}

std::any ExtractData(const INetworkData& data, DataType type, bool use64Bit) {
  // A mismatch gives an empty value rather than an exception; Read notes it as a failure.
  if (!data || !Accepts(type, data.DataType())) return {};
  switch (type) {
    case DataType::Array:
    case DataType::ObjectArray:
      return data.GetObjectArrayData();
    case DataType::Bool:
      return data.GetBoolData();
    case DataType::BoolArray:
      return data.GetBoolArrayData();
    case DataType::Float:
      // The width fixes the stored type, and FetchData matches types exactly: with use64Bit it has
      // to be asked for double, without it for float.
      return use64Bit ? std::any(data.GetDoubleData()) : std::any(data.GetFloatData());
    case DataType::FloatArray:
      return use64Bit ? std::any(data.GetDoubleArrayData()) : std::any(data.GetFloatArrayData());
    case DataType::Int:
      return use64Bit ? std::any(data.GetLongData()) : std::any(data.GetIntData());
    case DataType::IntArray:
      return use64Bit ? std::any(data.GetLongArrayData()) : std::any(data.GetIntArrayData());
    case DataType::Object:
      return data;
    case DataType::String:
      return data.GetStringData();
    case DataType::StringArray:
      return data.GetStringArrayData();
    case DataType::Undefined:
      break;
  }
  return {};
}

std::optional<std::string> TextOf(const std::any& value) {
  if (const auto text = std::any_cast<std::string>(&value)) return *text;
  if (const auto truth = std::any_cast<bool>(&value)) return *truth ? "1" : "0";
  if (const auto number = std::any_cast<std::int32_t>(&value)) return FormatNumber(std::int64_t(*number));
  if (const auto number = std::any_cast<std::int64_t>(&value)) return FormatNumber(*number);
  if (const auto number = std::any_cast<float>(&value)) return FormatNumber(*number);
  if (const auto number = std::any_cast<double>(&value)) return FormatNumber(*number);
  return {};
}

void DataPiece::Read(const INetworkData& data) {
  // There is no stop at the first hit: a later path that is found replaces the value, even with an
  // empty one if its type doesn't fit.
  for (const std::string& path : paths) {
    if (path.empty()) continue;
    const INetworkData found = Find(data, path);
    if (!found) {
      const std::string failed = FailedPath(data, path);
      // For a\b\c this gives [c] @ a\b. Without a backslash end is npos, and npos + 1 wraps to 0,
      // so the whole text is taken.
      const size_t end = failed.rfind('\\');
      failedPaths.push_back(path + " Could Not Find [" + failed.substr(end + 1) + "]" +
                            (end == failed.npos ? "" : " @ " + failed.substr(0, end)));
      continue;
    }
    // Means that the path was found, even if the extraction then fails.
    hasFreshData = true;
    try {
      value = dataExtractor ? dataExtractor->ExtractData(found, this) : ExtractData(found, type, use64Bit);
    } catch (const std::exception&) {
      value.reset();  // a number too large for its type
    }
    if (!value.has_value()) failedPaths.push_back(path + " Failed To Extract Data.  Please Verify Type.");
  }
}

void DataPiece::Reset() {
  if (!maintainOldData) value.reset();
  failedPaths.clear();
  hasFreshData = false;
}

std::vector<std::string> DataPiece::Names() const {
  std::vector<std::string> names;
  // The bound is inclusive, so an empty name still yields one empty entry and callers may use
  // front(). The name "a, b" gives "a" and "b".
  for (size_t start = 0; start <= name.size();) {
    const size_t end = std::min(name.find(',', start), name.size());
    const size_t first = std::min(name.find_first_not_of(' ', start), end);
    names.push_back(name.substr(first, end - first));
    while (names.back().ends_with(' ')) names.back().pop_back();
    start = end + 1;
  }
  return names;
}

}  // namespace Games::Shared
