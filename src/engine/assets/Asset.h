#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/content/Fields.h"
#include "engine/objects/Object.h"

namespace Engine {

class Bundle;

// Something that content is made of: a picture, a sound, a clip, a font, a table of values. It belongs to its bundle
// and is gone when that is unloaded; whoever uses it holds a Ref.
class Asset : public Object {
 public:
  std::string name;
};

// A file of a bundle, for the class that makes an asset of it.
struct AssetFile {
  std::string name;  // with its bundle, for the log: "casino_tophud/coin.svg"
  std::string_view bytes;
  const Bundle* bundle;
};

// Says which files become which assets. The .cpp of each asset class has one for each ending:
//
//   static const AssetClass svg(".svg", &ReadPicture);
//
// What cannot be read throws and leaves the content without that asset.
class AssetClass {
 public:
  using Read = std::unique_ptr<Asset> (*)(const AssetFile& file);
  AssetClass(std::string_view ending, Read read);

  // Nullptr for an ending that no class reads.
  static Read Find(std::string_view ending);
};

// A table of values that content writes down once and many refer to, such as the list of games:
//
//   AvailableGames.data.json: { "Vorq.Network.AvailableGamesData": { "universalBundles": [], "games": [ … ] } }
class DataAsset : public Asset {
 public:
  virtual void Describe(Fields& fields) = 0;
};

class DataClass {
 public:
  using Make = std::unique_ptr<DataAsset> (*)();
  DataClass(const std::type_info& type, Make make);
};

//   static const RegisteredData<AvailableGamesData> registeredAvailableGamesData;
template <class T>
class RegisteredData : public DataClass {
 public:
  RegisteredData() : DataClass(typeid(T), [] { return std::unique_ptr<DataAsset>(std::make_unique<T>()); }) {}
};

}  // namespace Engine
