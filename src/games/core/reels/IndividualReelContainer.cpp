#include "IndividualReelContainer.h"

namespace Games::Shared {

static const Registered<IndividualReelContainer> registeredIndividualReelContainer;

void IndividualReelContainer::Describe(Fields& fields) {
  ReelContainer::Describe(fields);
  fields(NAMED(rowCount, columnCount));
}

std::vector<std::vector<Ref<Symbol>>> IndividualReelContainer::DisplayingSymbols() const {
  std::vector<std::vector<Ref<Symbol>>> symbols(columnCount);
  for (int cell = 0; cell < rowCount * columnCount; ++cell) {
    const Ref<IReel> reel = Reel(cell);
    symbols[cell / rowCount].push_back(reel ? reel->GetSymbol(0) : nullptr);
  }
  return symbols;
}

}  // namespace Games::Shared
