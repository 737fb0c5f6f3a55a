/*
 * Reads lists of names into one list for each reel. Reels are looked up by their index as a name,
 * "0", "1" and so on, so their order in the reply does not matter.
 */
#include "SymbolNames.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

SymbolNames ReadSymbolNames(const INetworkData& reels) {
  SymbolNames names(reels.ChildCount());
  for (size_t i = 0; i < names.size(); ++i) {
    if (const INetworkData reel = Find(reels, std::to_string(i), DataType::StringArray)) {
      names[i] = reel.GetStringArrayData();
    }
  }
  return names;
}

}  // namespace Games::Shared
