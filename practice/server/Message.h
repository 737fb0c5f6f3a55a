#pragma once

#include <rapidjson/document.h>

#include <filesystem>
#include <string>
#include <string_view>

#include "base/INetworkData.h"

namespace Practice {

using Integration::INetworkData;

// A message to the player, put together value by value:
//
//   Message data;
//   data.Set("player/coins", 100000);
//   data.Set("machineInfo", table["machineInfo"]);
class Message {
 public:
  Message() : json(rapidjson::kObjectType) {}
  explicit Message(const INetworkData& data) : json(Copy(data)) {}
  Message(const Message& other) : json(other.json, memory) {}
  Message(Message&& other) = default;
  Message& operator=(Message other) { return json.Swap(other.json), *this; }

  // Makes the objects on the way to it that are not there yet.
  template <class T>
  void Set(std::string_view path, const T& value) {
    Place(path) = Copy(value);
  }

  std::string Text() const;

 private:
  using Json = rapidjson::GenericValue<rapidjson::UTF8<>, rapidjson::CrtAllocator>;

  Json& Place(std::string_view path);

  static Json Copy(const Message& message) { return Json(message.json, memory); }
  static Json Copy(const INetworkData& data);
  static Json Copy(std::string_view text) { return Json(text.data(), rapidjson::SizeType(text.size()), memory); }
  template <class T>
  requires std::is_arithmetic_v<T>
  static Json Copy(T value) { return Json(value); }
  template <class T>
  static Json Copy(const std::vector<T>& list) {
    Json array(rapidjson::kArrayType);
    for (const T& each : list) array.PushBack(Copy(each), memory);
    return array;
  }

  static inline rapidjson::CrtAllocator memory;
  Json json;
};

// Reads one of the server's tables. They are JSON in which comments are allowed.
INetworkData ReadTable(const std::filesystem::path& file);

}  // namespace Practice
