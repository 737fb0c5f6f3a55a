#pragma once

#include "games/core/data/generic/DataPiece.h"

namespace Games::Shared {

// Finds the amount of the jackpot that a spin has hit.
class ProgressiveDataExtractor : public Component, public virtual IDataExtractor {
 public:
  enum class ProgressiveType { CASINO_TRIGGERED, GAME_TRIGGERED, MODULE };

  void Describe(Fields& fields) override { fields(NAMED(progressiveType)); }

  // As a double; the int 0 when none was hit.
  std::any ExtractData(const INetworkData& data, const DataPiece* dataPiece) override;

  ProgressiveType progressiveType = ProgressiveType::CASINO_TRIGGERED;
};

}  // namespace Games::Shared
