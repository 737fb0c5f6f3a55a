#pragma once

#include "LineWinsAnticipationPattern.h"

namespace Games::Shared {

// The same for a window in which every cell is a reel of its own. They are numbered column by column.
class IndividualReelsLineAnticipationPattern : public LineWinsAnticipationPattern {
 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

class IndividualReelLineAnticipationPatternLogic : public LineWinsAnticipationPatternLogic {
 public:
  using LineWinsAnticipationPatternLogic::LineWinsAnticipationPatternLogic;

 protected:
  LineHits CountHits(const std::vector<int>& payline) override;
};

}  // namespace Games::Shared
