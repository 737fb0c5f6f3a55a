#pragma once

#include "ReelContainer.h"

namespace Games::Shared {

// A window in which every cell is a reel of its own. They are listed column by column.
class IndividualReelContainer : public ReelContainer {
 public:
  void Describe(Fields& fields) override;

  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override;  // [column][row]

  int rowCount = 3;
  int columnCount = 5;
};

}  // namespace Games::Shared
