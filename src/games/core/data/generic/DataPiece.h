#pragma once

#include <any>

#include "base/INetworkData.h"
#include "engine/Engine.h"

namespace Games::Shared {

using Integration::INetworkData;

struct DataPiece;

// Computes a value of a reply that does not lie there as such.
class IDataExtractor {
 public:
  virtual ~IDataExtractor() = default;
  // Empty when there is no such value. Whoever asks outside a generic forwarder has no piece.
  virtual std::any ExtractData(const INetworkData& data, const DataPiece* dataPiece) = 0;
};

// One value that a scene wants of a reply.
struct DataPiece {
  void Describe(Fields& fields);

  // Reads the value. What has gone wrong is kept for the scene's author.
  void Read(const INetworkData& data);
  // Forgets the value, unless it stays until there is a new one.
  void Reset();
  std::vector<std::string> Names() const;

  std::string name;                // or several, with commas between
  std::vector<std::string> paths;  // the last that the reply has counts
  Integration::DataType type = Integration::DataType::Array;
  bool use64Bit = false;  // of numbers
  bool required = false;  // without it nothing is told of the reply
  bool maintainOldData = false;
  Ref<IDataExtractor> dataExtractor = {};

  std::any value = {};
  std::vector<std::string> failedPaths = {};
  bool hasFreshData = false;
};

// The value as the type says, empty when it is of another: an int as std::int32_t or std::int64_t, a list as a vector,
// an object as INetworkData. An int may stand for a float.
std::any ExtractData(const INetworkData& data, Integration::DataType type, bool use64Bit);

// The same value as a text from which it can be read again; nothing for lists and objects.
std::optional<std::string> TextOf(const std::any& value);

}  // namespace Games::Shared
