#include "CasinoStorePages.h"

#include "base/ServerTexts.h"

namespace Vorq::Casino {

using namespace Integration;

static constexpr std::string_view sections[] = {"BingoStore", "CoinStore", "DiamondStore", "PetStore"};
static constexpr std::string_view pages[] = {"BingoTab1",   "BingoTab2",   "Tab1",    "Tab2",    "DiamondTab1",
                                             "DiamondTab2", "PetCosmetic", "PetXP",   "PetFood", "PetPerk",
                                             "PetPowerUp",  "PetToy",      "PetTrick"};

CasinoStoreSection CasinoStoreSections::ConvertCasinoStoreSectionStringToEnum(std::string_view section) {
  return FromServerText(sections, section, CasinoStoreSection::CoinStore);
}
std::string CasinoStoreSections::ConvertCasinoStoreSectionEnumToString(CasinoStoreSection section) {
  return ToServerText(sections, section);
}

CasinoStorePage CasinoStorePages::ConvertCasinoStoreSectionStringToEnum(std::string_view page) {
  return FromServerText(pages, page, CasinoStorePage::CoinDefault);
}
std::string CasinoStorePages::ConvertCasinoStoreSectionEnumToString(CasinoStorePage page) {
  return ToServerText(pages, page);
}

}  // namespace Vorq::Casino
