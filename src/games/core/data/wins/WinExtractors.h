#pragma once

#include "games/core/data/IDataReceived.h"
#include "games/core/data/generic/DataPiece.h"

namespace Games::Shared {

// What is left of a value without the win of the spin.
class SubtractWinDataExtractor : public Component, public virtual IDataExtractor {
 public:
  void Describe(Fields& fields) override;

  std::any ExtractData(const INetworkData& data, const DataPiece* dataPiece) override;

  Ref<IDataReceived<std::int64_t>> totalWinForwarder;

 protected:
  void OnCreated() override;

 private:
  void TotalWinHandler(std::int64_t total) { win = total; }

  std::int64_t win = 0;
};

// The sum of some of an object's numbers.
class SumLongsDataExtractor : public Component, public virtual IDataExtractor {
 public:
  void Describe(Fields& fields) override { fields(NAMED(itemValuePaths)); }

  std::any ExtractData(const INetworkData& data, const DataPiece* dataPiece) override;

  std::vector<std::string> itemValuePaths;
};

// A value as another type, for listeners that expect it so.
class TypeConversionDataExtractor : public Component, public virtual IDataExtractor {
 public:
  enum class TargetType { Int, Long, Float, Double, String };

  void Describe(Fields& fields) override;

  std::any ExtractData(const INetworkData& data, const DataPiece* dataPiece) override;

  Ref<IDataExtractor> dataExtractor;  // where the value comes from, when it does not simply lie there
  TargetType targetType = TargetType::Int;
};

// What a feature has won for each time that it was triggered.
class WinInitiationExtractor : public Component, public virtual IDataExtractor {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winPaths, initiationPaths)); }

  std::any ExtractData(const INetworkData& data, const DataPiece* dataPiece) override;

  // The first path that exists counts.
  std::vector<std::string> winPaths;
  std::vector<std::string> initiationPaths;
};

}  // namespace Games::Shared
