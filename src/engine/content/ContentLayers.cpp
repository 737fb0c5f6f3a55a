#include "ContentLayers.h"

#include <fmt/format.h>
#include <rapidjson/document.h>

#include <algorithm>
#include <deque>
#include <map>
#include <set>

#include "IsSlip.h"
#include "engine/scenes/ComponentClass.h"
#include "platform/Log.h"

namespace Engine {

using Json = rapidjson::Value;
using Allocator = rapidjson::Document::AllocatorType;

struct ContentLayers::Memory {
  Allocator allocator;
  std::deque<Json> values;  // that stay where they are

  static const Json& Of(const ContentValue& value) { return *static_cast<const Json*>(value.json); }
  Json& Copy(const ContentValue& value) { return values.emplace_back(Of(value), allocator); }
};

static std::string_view Text(const Json& value) {
  return value.IsString() ? std::string_view(value.GetString(), value.GetStringLength()) : std::string_view();
}

// Whether an entry of a list is that name or tells it: "Rollup", { "delayElement": "Rollup" }.
static bool Names(const Json& entry, std::string_view name) {
  if (!entry.IsObject()) return Text(entry) == name;
  return std::any_of(entry.MemberBegin(), entry.MemberEnd(),
                     [&](const auto& each) { return Text(each.value) == name; });
}

// A class comes before those whose place it takes, also when one of them had taken its own further below.
static std::string JoinClassNames(const std::vector<std::string_view>& names,
                                  const std::vector<std::string_view>& below) {
  const auto isAmong = [](const std::vector<std::string_view>& all) {
    return [&all](std::string_view name) { return std::find(all.begin(), all.end(), name) != all.end(); };
  };
  std::vector<std::string_view> all = names;
  std::erase_if(all, isAmong(below));
  all.insert(all.end(), below.begin(), below.end());
  const auto first = std::find(all.begin(), all.end(), names.front());
  if (std::any_of(all.begin(), first, isAmong(names))) std::rotate(all.begin(), first, first + 1);
  std::string joined;
  for (const std::string_view name : all) joined += (joined.empty() ? "" : " : ") + std::string(name);
  return joined;
}

static void Lay(Json& below, const Json& above, std::string_view name, Allocator& allocator);

// A null stays, since the template that it takes something away from may come only later.
static void LayMember(Json& record, const Json& name, const Json& above, Allocator& allocator) {
  const auto below = record.FindMember(name);
  if (below != record.MemberEnd()) {
    Lay(below->value, above, Text(name), allocator);
  } else {
    record.AddMember(Json(name, allocator), Json(above, allocator), allocator);
  }
}

// The first component that goes by one of the names and hasn't had its turn.
static Json::Member* FindComponent(Json& list, const std::vector<std::string_view>& names,
                                   const std::set<const Json*>& changed) {
  for (Json& record : list.GetArray()) {
    if (!record.IsObject()) continue;
    for (auto& component : record.GetObject()) {
      const auto others = ContentLayers::ClassNames(Text(component.name));
      const bool isNamed = std::find_first_of(names.begin(), names.end(), others.begin(), others.end()) != names.end();
      if (isNamed && !changed.contains(&component.value)) return &component;
    }
  }
  return nullptr;
}

static void LayComponents(Json& below, const Json& above, Allocator& allocator) {
  std::set<const Json*> changed;
  for (const Json& record : above.GetArray()) {
    if (!record.IsObject()) continue;
    for (const auto& component : record.GetObject()) {
      const auto names = ContentLayers::ClassNames(Text(component.name));
      Json::Member* same = FindComponent(below, names, changed);
      if (!same) {
        Json added(rapidjson::kObjectType);
        added.AddMember(Json(component.name, allocator), Json(component.value, allocator), allocator);
        below.PushBack(added, allocator);
        same = &*below[below.Size() - 1].MemberBegin();
      } else {
        Lay(same->value, component.value, {}, allocator);
        const std::string joined = JoinClassNames(names, ContentLayers::ClassNames(Text(same->name)));
        same->name.SetString(joined.data(), static_cast<rapidjson::SizeType>(joined.size()), allocator);
      }
      changed.insert(&same->value);
    }
  }
}

static std::string_view NameOf(const Json& child) {
  const bool isNamed = child.IsObject() && child.HasMember("name");
  return isNamed ? Text(child["name"]) : std::string_view();
}

static void LayChildren(Json& below, const Json& above, Allocator& allocator) {
  std::vector<bool> isChanged(below.Size());
  for (const Json& child : above.GetArray()) {
    const std::string_view name = NameOf(child);
    rapidjson::SizeType i = 0;
    while (i < isChanged.size() && (name.empty() || isChanged[i] || NameOf(below[i]) != name)) ++i;
    if (i < isChanged.size()) {
      isChanged[i] = true;
      Lay(below[i], child, {}, allocator);
      continue;
    }
    for (i = 0; i < isChanged.size(); ++i) {
      if (!IsSlip(name, NameOf(below[i]))) continue;
      Platform::Log::Warning(
          fmt::format("\"{}\" is one more child, beside the \"{}\" of its template", name, NameOf(below[i])));
    }
    below.PushBack(Json(child, allocator), allocator);
  }
}

static void LayList(Json& below, const Json& above, Allocator& allocator) {
  Json joined(rapidjson::kArrayType);
  Json* next = below.Begin();
  for (const Json& entry : above.GetArray()) {
    if (!Text(entry).starts_with("...")) {
      joined.PushBack(Json(entry, allocator), allocator);
      continue;
    }
    const std::string last(Text(entry).substr(3));
    bool isLast = false;
    for (; next != below.End() && !isLast; ++next) {
      isLast = !last.empty() && Names(*next, last);
      joined.PushBack(*next, allocator);
    }
    if (!last.empty() && !isLast) {
      Platform::Log::Warning(fmt::format("\"...{}\" is all that is left of the list: there is no \"{}\"", last, last));
    }
  }
  below = joined;
}

static void Lay(Json& below, const Json& above, std::string_view name, Allocator& allocator) {
  if (below.IsObject() && above.IsObject()) {
    for (const auto& member : above.GetObject()) LayMember(below, member.name, member.value, allocator);
  } else if (!below.IsArray() || !above.IsArray()) {
    below.CopyFrom(above, allocator);
  } else if (name == "components") {
    LayComponents(below, above, allocator);
  } else if (name == "children") {
    LayChildren(below, above, allocator);
  } else {
    LayList(below, above, allocator);
  }
}

ContentLayers::ContentLayers() : memory(std::make_unique<Memory>()) {}

ContentLayers::~ContentLayers() = default;

bool ContentLayers::IsTakenAway(const ContentValue& value) { return Memory::Of(value).IsNull(); }

std::vector<std::string_view> ContentLayers::ClassNames(std::string_view component) {
  static constexpr std::string_view colon = " : ";
  std::vector<std::string_view> names;
  for (size_t end; (end = component.find(colon)) != component.npos; component.remove_prefix(end + colon.size())) {
    names.push_back(ComponentClass::TodaysName(component.substr(0, end)));
  }
  names.push_back(ComponentClass::TodaysName(component));
  return names;
}

ContentValue ContentLayers::LayOver(const ContentValue& below, const ContentValue& above) {
  Json& joined = memory->Copy(below);
  Lay(joined, Memory::Of(above), {}, memory->allocator);
  return ContentValue(&joined);
}

template <class T>
static T Read(const ContentValue& record, std::string_view member, T value = {}) {
  if (const auto found = record.Member(member)) found->Read(value);
  return value;
}

static void Set(Json& record, const char* member, Json value, Allocator& allocator) {
  record.RemoveMember(member);
  record.AddMember(rapidjson::StringRef(member), value, allocator);
}

// Wherever a copy says "{copy}".
static void TellCopy(Json& value, int number, const std::string& ending, Allocator& allocator) {
  static constexpr std::string_view placeholder = "{copy}";
  if (value.IsObject()) {
    for (auto& member : value.GetObject()) TellCopy(member.value, number, ending, allocator);
  } else if (value.IsArray()) {
    for (Json& entry : value.GetArray()) TellCopy(entry, number, ending, allocator);
  } else if (Text(value) == placeholder) {
    value.SetInt(number);
  } else if (std::string text(Text(value)); text.find(placeholder) != text.npos) {
    for (size_t at; (at = text.find(placeholder)) != text.npos;) text.replace(at, placeholder.size(), ending);
    value.SetString(text.c_str(), allocator);
  }
}

// They stand around the place of the original, in a line or in columns and rows.
std::vector<ContentValue> ContentLayers::Copies(const ContentValue& original) {
  const ContentValue copies = *original.Member("copies");
  int columns = 0, rows = 1;
  const bool isGrid = copies.Size() == 2 && copies[0].Read(columns) && copies[1].Read(rows);
  const bool isNumber = isGrid || copies.Read(columns);
  if (!isNumber) columns = static_cast<int>(copies.Size());

  const auto middle = Read<glm::vec3>(original, "position"), step = Read<glm::vec3>(original, "step");
  const auto fromMiddle = [](int index, int count) { return static_cast<float>(2 * index - count + 1) / 2; };
  std::vector<ContentValue> all;
  for (int i = 0; i < columns * rows; ++i) {
    const int column = i / rows, row = i % rows;
    std::string ending = std::to_string(column) + (isGrid ? std::to_string(row) : "");
    if (!isNumber) copies[static_cast<size_t>(i)].Read(ending);
    const std::string name = (isNumber ? Read<std::string>(original, "name") : "") + ending;
    const float x = fromMiddle(column, columns), y = isGrid ? fromMiddle(row, rows) : x;
    Json position(rapidjson::kArrayType);
    for (const float each : {middle.x + x * step.x, middle.y + y * step.y, middle.z}) {
      position.PushBack(each, memory->allocator);
    }
    Json& copy = memory->Copy(original);
    TellCopy(copy, i, ending, memory->allocator);
    Set(copy, "name", Json(name.c_str(), memory->allocator), memory->allocator);
    if (original.Member("step")) Set(copy, "position", std::move(position), memory->allocator);
    all.push_back(ContentValue(&copy));
  }
  return all;
}

std::vector<ContentValue> ContentLayers::Children(const ContentValue& list) {
  std::vector<ContentValue> children;
  std::map<std::string, size_t> copies;  // which child each is
  for (size_t i = 0; i < list.Size(); ++i) {
    const ContentValue child = list[i];
    const auto changed = copies.find(Read<std::string>(child, "name"));
    if (child.Member("copies")) {
      for (const ContentValue& copy : Copies(child)) {
        copies[Read<std::string>(copy, "name")] = children.size();
        children.push_back(copy);
      }
    } else if (changed != copies.end()) {
      children[changed->second] = LayOver(children[changed->second], child);
    } else {
      children.push_back(child);
    }
  }
  return children;
}

}  // namespace Engine
