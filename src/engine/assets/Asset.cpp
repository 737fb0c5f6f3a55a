#include "Asset.h"

#include <map>
#include <stdexcept>

#include "engine/scenes/SceneLoader.h"

namespace Engine {

// Functions, because classes register before main begins.
static auto& Readers() {
  static std::map<std::string, AssetClass::Read, std::less<>> readers;
  return readers;
}
static auto& DataClasses() {
  static std::map<std::string, DataClass::Make, std::less<>> classes;
  return classes;
}

AssetClass::AssetClass(std::string_view ending, Read read) { Readers()[std::string(ending)] = read; }

AssetClass::Read AssetClass::Find(std::string_view ending) {
  const auto found = Readers().find(ending);
  return found == Readers().end() ? nullptr : found->second;
}

DataClass::DataClass(const std::type_info& type, Make make) { DataClasses()[ContentName(type)] = make; }

static std::unique_ptr<Asset> ReadData(const AssetFile& file) {
  std::unique_ptr<DataAsset> data;
  SceneLoader loader(file.bundle, file.name);
  loader.Read(file.bytes, [&](const ContentValue& content) {
    if (!content.IsRecord() || content.Size() != 1) throw std::runtime_error("holds no single record");
    const auto found = DataClasses().find(content.NameAt(0));
    if (found == DataClasses().end()) throw std::runtime_error("unknown class " + std::string(content.NameAt(0)));
    data = found->second();
    Fields fields(data.get());
    data->Describe(fields);
    fields.Load(data.get(), content[0], loader);
  });
  return data;
}
static const AssetClass dataFiles(".data.json", &ReadData);

}  // namespace Engine
