#include "Message.h"

#include <fmt/format.h>
#include <rapidjson/error/en.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "base/NetworkUtils.h"
#include "platform/Files.h"

namespace Practice {

Message::Json Message::Copy(const INetworkData& data) {
  switch (data.DataType()) {
    using enum Integration::DataType;
    case Bool:
      return Json(data.GetBoolData());
    case Int:
      return Json(data.GetLongData());
    case Float:
      return Json(data.GetDoubleData());
    case String:
      return Copy(std::string_view(data.GetStringData()));
    case Undefined:
      return Json();
    case Object: {
      Json object(rapidjson::kObjectType);
      for (const INetworkData& child : data.ChildData()) object.AddMember(Copy(child.Name()), Copy(child), memory);
      return object;
    }
    default:
      return Copy(data.ChildData());
  }
}

Message::Json& Message::Place(std::string_view path) {
  Json* place = &json;
  for (size_t start = 0; start <= path.size();) {
    const size_t end = std::min(path.find('/', start), path.size());
    const Json name = Copy(path.substr(start, end - start));
    if (!place->IsObject()) place->SetObject();
    if (!place->HasMember(name)) place->AddMember(Json(name, memory), Json(), memory);
    place = &place->FindMember(name)->value;
    start = end + 1;
  }
  return *place;
}

std::string Message::Text() const {
  rapidjson::StringBuffer text;
  rapidjson::Writer writer(text);
  json.Accept(writer);
  return {text.GetString(), text.GetSize()};
}

INetworkData ReadTable(const std::filesystem::path& file) {
  const std::string table = Platform::ReadFile(file);
  rapidjson::StringStream source(table.c_str());
  rapidjson::StringBuffer text;
  rapidjson::Writer writer(text);  // leaves out the comments
  const auto result = rapidjson::Reader().Parse<rapidjson::kParseCommentsFlag>(source, writer);
  if (result.IsError()) {
    throw std::runtime_error(fmt::format("{} cannot be read: {} (at {})", file.string(),
                                         rapidjson::GetParseError_En(result.Code()), result.Offset()));
  }
  return Integration::NetworkUtils::TransformResponseData(text.GetString());
}

}  // namespace Practice
