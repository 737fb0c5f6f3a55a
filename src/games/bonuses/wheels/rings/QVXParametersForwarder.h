#pragma once

#include <array>
#include <map>

#include "games/bonuses/IBonusParameters.h"
#include "games/bonuses/wheels/IWheelPointer.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/summary/BonusCoinWithholderBase.h"

// Three rings of glass, one in the other, with twelve values each. The player chooses what becomes of the three on
// which they stop.
namespace Games::SharedBonuses::QVX {

using namespace Shared;

// Their sum; the same, with rings that may also multiply; or the digits of one number, the inner ring's last.
enum class WheelType { Add, AddAndMultiply, Build };
enum class SegmentEvaluationType { Add, Build, Multiply };
enum class WheelRingValues { InnerWheelRing, MiddleWheelRing, OuterWheelRing };

// What the server has decided.
struct IQVXParameters : IBonusParameters {
  struct Ring {
    int StopIndex = -1;                // none yet
    std::vector<std::int64_t> Values;  // by segment
  };

  const Ring& operator[](WheelRingValues ring) const { return Rings[static_cast<size_t>(ring)]; }
  // That on which the ring stops; 0 when that isn't known.
  std::int64_t ValueOf(WheelRingValues ring) const;
  // What stands on a segment: "250", "3x".
  std::string TextOf(WheelRingValues ring, size_t segment) const;

  QVX::WheelType WheelType = QVX::WheelType::Add;
  std::array<Ring, 3> Rings;
  std::vector<SegmentEvaluationType> OuterWheelSegmentEvaluationTypes;
};

// What stands on the rings for each type of wheel, as the machine describes it.
class SegmentValuesParameters {
 public:
  // Throws when one of the types is missing.
  void SaveSegmentValueData(const INetworkData& qvx);
  void UpdateSegmentValues(IQVXParameters& parameters) const;

 private:
  std::map<WheelType, INetworkData> tables;
};

// Reads that out of a whole reply: the tables when the game opens, and the result of a spin or of the last one.
class QVXParametersForwarder : public Component,
                               public virtual IDataForwarder,
                               public virtual IDataReceived<IQVXParameters> {
 public:
  void ForwardData(const INetworkData& data) override;
  // Those that came last.
  const IQVXParameters& CurrentData() const { return currentData; }

 private:
  std::optional<IQVXParameters> ExtractQVXDataFromSpin(const INetworkData& spinResult) const;

  std::optional<SegmentValuesParameters> segmentValuesParameters;
  IQVXParameters currentData;
};

class QVXCoinWithholder final : public BonusCoinWithholderBase<IQVXParameters> {};

}  // namespace Games::SharedBonuses::QVX
