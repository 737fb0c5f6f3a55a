#include "Json.h"

#include <fmt/format.h>
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/content/LineAt.h"
#include "platform/Files.h"

namespace Practice {

namespace {

// Receives the values in the order of the text.
class Builder : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
 public:
  explicit Builder(size_t mostMembers) : mostMembers(mostMembers) {}

  Json root;

  bool Null() { return Put({}); }
  bool Bool(bool value) { return Put(value); }
  bool Int(int value) { return Put(value); }
  bool Uint(unsigned value) { return Put(value); }
  bool Int64(std::int64_t value) { return Put(value); }
  bool Uint64(std::uint64_t value) { return Put(value); }
  bool Double(double value) { return Put(value); }
  bool String(const char* text, rapidjson::SizeType size, bool) { return Put(std::string_view(text, size)); }
  bool Key(const char* text, rapidjson::SizeType size, bool) {
    key.assign(text, size);
    return open.back()->Members().size() < mostMembers;
  }
  bool StartObject() { return Open(Json::Object()); }
  bool EndObject(rapidjson::SizeType) { return Close(); }
  bool StartArray() { return Open(Json::List()); }
  bool EndArray(rapidjson::SizeType) { return Close(); }

 private:
  static constexpr size_t deepest = 128;  // a hostile text must not exhaust the stack

  Json& Place() {
    if (open.empty()) return root;
    if (open.back()->IsObject()) return (*open.back())[key];
    open.back()->Add({});
    return open.back()->Items().back();
  }
  // False where something stands already: one of the two would be read by nobody.
  bool Put(Json value) {
    Json& place = Place();
    if (place) return false;
    place = std::move(value);
    return true;
  }
  bool Open(Json container) {
    Json& place = Place();
    if (place) return false;
    place = std::move(container);
    open.push_back(&place);
    return open.size() <= deepest;
  }
  bool Close() {
    open.pop_back();
    return true;
  }

  const size_t mostMembers;
  std::vector<Json*> open;
  std::string key;
};

}  // namespace

Json Json::Parse(const std::string& text) { return Parse(text, std::string::npos); }

Json Json::Parse(const std::string& text, size_t mostMembers) {
  Builder builder(mostMembers);
  rapidjson::StringStream source(text.c_str());
  const auto result = rapidjson::Reader().Parse<rapidjson::kParseCommentsFlag>(source, builder);
  if (result.IsError()) {
    const char* const fault = result.Code() == rapidjson::kParseErrorTermination
                                  ? "A name stands there twice, or it is too much."
                                  : rapidjson::GetParseError_En(result.Code());
    throw std::runtime_error(fmt::format("no JSON: {} (line {})", fault, Engine::LineAt(text, result.Offset())));
  }
  return std::move(builder.root);
}

Json Json::Read(const std::filesystem::path& file) {
  try {
    return Parse(Platform::ReadFile(file));
  } catch (const std::exception& fault) {
    throw std::runtime_error(file.string() + ": " + fault.what());
  }
}

std::string Json::Write() const {
  rapidjson::StringBuffer text;
  rapidjson::Writer writer(text);
  const auto write = [&](const auto& self, const Json& json) -> void {
    if (const auto* members = std::get_if<Object>(&json.value)) {
      writer.StartObject();
      for (const auto& [name, member] : *members) {
        if (!member) continue;
        writer.Key(name.c_str(), static_cast<rapidjson::SizeType>(name.size()));
        self(self, member);
      }
      writer.EndObject();
    } else if (const auto* list = std::get_if<List>(&json.value)) {
      writer.StartArray();
      for (const Json& element : *list) self(self, element);
      writer.EndArray();
    } else if (const auto* words = std::get_if<std::string>(&json.value)) {
      writer.String(words->c_str(), static_cast<rapidjson::SizeType>(words->size()));
    } else if (const auto* real = std::get_if<double>(&json.value)) {
      writer.Double(*real);
    } else if (const auto* whole = std::get_if<std::int64_t>(&json.value)) {
      writer.Int64(*whole);
    } else if (const auto* truth = std::get_if<bool>(&json.value)) {
      writer.Bool(*truth);
    } else {
      writer.Null();
    }
  };
  write(write, *this);
  return {text.GetString(), text.GetSize()};
}

bool Json::Bool() const { return As<bool>(); }

std::int64_t Json::Long() const {
  const double* const real = std::get_if<double>(&value);
  return real ? std::llround(*real) : As<std::int64_t>();
}

double Json::Double() const {
  const double* const real = std::get_if<double>(&value);
  return real ? *real : static_cast<double>(As<std::int64_t>());
}

const std::string& Json::Text() const { return As<std::string>(); }

const Json& Json::operator[](std::string_view name) const {
  static const Json nothing;
  const Object& members = Members();
  const auto member = std::ranges::find(members, name, &Object::value_type::first);
  return member == members.end() ? nothing : member->second;
}

Json& Json::operator[](std::string_view name) {
  Object& members = Members();
  const auto member = std::ranges::find(members, name, &Object::value_type::first);
  return member == members.end() ? members.emplace_back(name, Json()).second : member->second;
}

void Json::Lay(const Json& piece) {
  if (!piece) return;
  if (!piece.IsObject()) {
    *this = piece;
    return;
  }
  Members();  // makes an object of it, even when the piece is an empty one
  for (const auto& [name, member] : piece.Members()) {
    if (member) {
      (*this)[name].Lay(member);
    } else {
      std::erase_if(Members(), [&](const auto& own) { return own.first == name; });
    }
  }
}

}  // namespace Practice
