#pragma once

#include <set>

#include "DataPiece.h"

namespace Games::Shared {

// The values that a scene has picked out of a reply, by name:
//
//   const std::int64_t coins = data.FetchData<std::int64_t>("CoinsWon").value_or(0);
class ForwarderData {
 public:
  ForwarderData() = default;
  ForwarderData(const std::vector<DataPiece>& dataPieces, bool debug, std::string forwarderObjectName);

  void AddData(const std::string& name, std::any value, bool required = false);
  void RequireData(const std::string& name) { requiredData.insert(name); }
  // Whether all that is required is there.
  bool Valid() const;

  // Empty when there is no such value, or it is of another type: a number knows its width.
  template <class T>
  std::optional<T> FetchData(const std::string& name) const {
    const std::any* value = Find(name, typeid(T));
    return value ? std::optional(std::any_cast<T>(*value)) : std::nullopt;
  }
  // Empty when there is none.
  std::any operator[](const std::string& name) const;

 private:
  const std::any* Find(const std::string& name, const std::type_info& type) const;

  std::map<std::string, std::any> data;
  std::set<std::string> requiredData;
  bool debug = false;
  std::string forwarderName;
};

}  // namespace Games::Shared
