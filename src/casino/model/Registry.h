#pragma once

#include <map>
#include <stdexcept>
#include <string>

#include "engine/content/EnumNames.h"

namespace Vorq::Casino {

// What the features bring, each under a key of its own: a popup, a route, a controller. They register before main
// begins, in whatever order the linker has chosen; so two that want the same are refused, where one would hide the
// other.
template <class Key, class Value>
class Registry {
 public:
  void Add(const Key& key, Value value) {
    if (!entries.emplace(key, std::move(value)).second) throw std::logic_error("two features want " + NameOfKey(key));
  }
  // nullptr when nobody has brought it.
  const Value* Find(const Key& key) const {
    const auto entry = entries.find(key);
    return entry == entries.end() ? nullptr : &entry->second;
  }

 private:
  static std::string NameOfKey(const Key& key) {
    if constexpr (std::is_enum_v<Key>) {
      return std::string(Engine::NameOf(key));
    } else if constexpr (std::is_convertible_v<Key, std::string_view>) {
      return std::string(std::string_view(key));
    } else {
      return key.name();
    }
  }

  std::map<Key, Value> entries;
};

}  // namespace Vorq::Casino
