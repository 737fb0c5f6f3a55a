#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/content/EnumNames.h"

namespace Integration {

// For enumerations whose values the server names as the code does. Another value where the text names nothing.
template <Engine::Enumeration T>
T FromServerText(std::string_view text, T otherwise) {
  Engine::FromName(text, otherwise);
  return otherwise;
}

// For enumerations whose values the server names by texts of its own. The texts stand in the order of the values:
//
//   static constexpr std::string_view stores[] = {"BingoStore", "CoinStore", "DiamondStore", "PetStore"};
//   section = FromServerText(stores, text, CasinoStoreSection::CoinStore);
template <Engine::Enumeration T, size_t count>
T FromServerText(const std::string_view (&texts)[count], std::string_view text, T otherwise) {
  const auto found = std::find(texts, texts + count, text);
  return found == texts + count ? otherwise : static_cast<T>(found - texts);
}

template <Engine::Enumeration T, size_t count>
std::string ToServerText(const std::string_view (&texts)[count], T value, std::string_view otherwise = "") {
  const auto place = static_cast<size_t>(value);
  return std::string(place < count ? texts[place] : otherwise);
}

}  // namespace Integration
