#pragma once

#include "AnticipationPatternBase.h"

namespace Games::Shared {

// The same symbols on enough reels in a row, counted from the left, wherever they are on them.
class WaysPattern : public AnticipationPatternBase {
 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

class WaysPatternLogic : public AnticipationPatternLogicBase {
 public:
  using AnticipationPatternLogicBase::AnticipationPatternLogicBase;

 protected:
  void UpdateAnticipationData() override;
};

}  // namespace Games::Shared
