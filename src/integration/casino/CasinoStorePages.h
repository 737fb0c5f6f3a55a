#pragma once

#include <string>
#include <string_view>

namespace Vorq::Casino {

// The four parts of the store.
enum class CasinoStoreSection { BingoStore, CoinStore, DiamondStore, PetStore };

struct CasinoStoreSections {
  // The coin store for a text that the client does not know.
  static CasinoStoreSection ConvertCasinoStoreSectionStringToEnum(std::string_view section);
  static std::string ConvertCasinoStoreSectionEnumToString(CasinoStoreSection section);
};

// The pages on which their products stand.
enum class CasinoStorePage {
  BingoDefault,
  BingoHighRoller,
  CoinDefault,
  CoinHighRoller,
  DiamondDefault,
  DiamondHighRoller,
  PetCosmetics,
  PetExperience,
  PetFood,
  PetPerks,
  PetPowerUps,
  PetToys,
  PetTricks
};

struct CasinoStorePages {
  // The first page of coins for a text that the client does not know.
  static CasinoStorePage ConvertCasinoStoreSectionStringToEnum(std::string_view page);
  static std::string ConvertCasinoStoreSectionEnumToString(CasinoStorePage page);
};

}  // namespace Vorq::Casino
