#include "LaidOutScene.h"

#include <fmt/format.h>
#include <rapidjson/reader.h>
#include <rapidjson/writer.h>

#include "engine/Engine.h"
#include "engine/content/ContentLayers.h"
#include "platform/LowerCase.h"
#include "practice/server/ContentServer.h"

namespace Practice {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view note = "//";

// Writes beside everything in a file where it stands. Whoever lays something over it lays his own place over that:
//
//   { "//Machine.prefab.json:3": true, "//scale": "Machine.prefab.json:4", "scale": 2 }
class Notes : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Notes> {
 public:
  static std::string Add(const std::string& text, const std::string& file) {
    Notes notes(text, file);
    rapidjson::Reader reader;
    constexpr unsigned flags = rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag;
    return reader.Parse<flags>(notes.stream, notes) ? notes.noted.GetString() : text;
  }

  bool Null() { return writer.Null(); }
  bool Bool(bool value) { return writer.Bool(value); }
  bool Int(int value) { return writer.Int(value); }
  bool Uint(unsigned value) { return writer.Uint(value); }
  bool Int64(std::int64_t value) { return writer.Int64(value); }
  bool Uint64(std::uint64_t value) { return writer.Uint64(value); }
  bool Double(double value) { return writer.Double(value); }
  bool String(const char* value, rapidjson::SizeType size, bool) { return writer.String(value, size); }

  bool Key(const char* name, rapidjson::SizeType size, bool) {
    key.assign(name, size);
    if (levels.back() != Level::Component) Write(std::string(note) + key), Write(Place());
    return Write(key);
  }
  // What stands in a list of components is one, by the name of its class.
  bool StartObject() {
    const bool isComponent = !levels.empty() && levels.back() == Level::Components;
    levels.push_back(isComponent ? Level::Component : Level::Other);
    writer.StartObject();
    return isComponent || (Write(std::string(note) + Place()) && writer.Bool(true));
  }
  bool StartArray() {
    levels.push_back(key == "components" ? Level::Components : Level::Other);
    return writer.StartArray();
  }
  bool EndObject(rapidjson::SizeType) { return levels.pop_back(), writer.EndObject(); }
  bool EndArray(rapidjson::SizeType) { return levels.pop_back(), writer.EndArray(); }

 private:
  enum class Level { Other, Components, Component };

  Notes(const std::string& text, const std::string& file) : text(text), file(file), stream(text.c_str()) {}

  bool Write(const std::string& word) {
    return writer.String(word.data(), static_cast<rapidjson::SizeType>(word.size()));
  }
  std::string Place() {
    for (; counted < stream.Tell(); ++counted) line += text[counted] == '\n';
    return fmt::format("{}:{}", file, line);
  }

  const std::string &text, &file;
  rapidjson::StringStream stream;
  size_t counted = 0;
  int line = 1;
  rapidjson::StringBuffer noted;
  rapidjson::Writer<rapidjson::StringBuffer> writer{noted};
  std::vector<Level> levels;
  std::string key;
};

// The templates and scenes of a bundle and of all that it needs, with notes.
class NotedContent {
 public:
  NotedContent(const fs::path& content, const std::string& game) : content(content), folders(content) {
    const std::string id = Platform::LowerCase(game);
    if (!folders.games.contains(id)) {
      throw std::runtime_error("There is no game " + game + ". ./play --games lists them all, with their titles.");
    }
    home = "game_" + id;
    Load(home);
  }

  const Bundle* Home() const { return bundles.at(home).get(); }
  const std::map<std::string, std::string>& Files() const { return texts.at(home); }
  fs::path Folder() const { return folders.bundles.at(home).lexically_relative(content); }

 private:
  void Load(const std::string& name) {
    if (texts.contains(name)) return;
    const ContentBundle bundle(folders, name);
    auto& files = texts[name];
    Bundle::Files views;
    for (const auto& [file, text] : bundle.files) {
      if (!file.ends_with(".prefab.json") && !file.ends_with(".scene.json")) continue;
      views[file] = files[file] = Notes::Add(text, Place(name, file));
    }
    bundles[name] = std::make_unique<Bundle>(name, views);
    for (const std::string& needed : bundle.dependencies) Load(needed);
  }

  // Where a file lies below the content. Those of the game itself need no folder, and some are the same for every game.
  std::string Place(const std::string& bundle, const std::string& file) const {
    const auto folder = folders.bundles.find(bundle);
    if (folder == folders.bundles.end() || !exists(folder->second / file)) return "games/$Game/game_$game/" + file;
    return bundle == home ? file : (folder->second / file).lexically_relative(content).string();
  }

  fs::path content;
  ContentFolders folders;
  std::string home;
  std::map<std::string, std::map<std::string, std::string>> texts;
  std::map<std::string, std::unique_ptr<Bundle>> bundles;
};

bool IsNote(std::string_view name) { return name.starts_with(note); }

// As content writes it, without the notes.
std::string Written(const ContentValue& value) {
  std::string text;
  double number;
  std::int64_t whole;
  bool truth;
  if (value.Read(text)) {
    for (const auto& [letter, code] : {std::pair("\\", "\\\\"), {"\"", "\\\""}, {"\n", "\\n"}}) {
      text = ReplaceAll(text, letter, code);
    }
    return '"' + text + '"';
  }
  if (value.Read(whole)) return ContentValue::Write(whole);
  if (value.Read(number)) return ContentValue::Write(number);
  if (value.Read(truth)) return ContentValue::Write(truth);
  if (ContentLayers::IsTakenAway(value)) return "null";
  for (size_t i = 0; i < value.Size(); ++i) {
    const std::string name = value.IsRecord() ? std::string(value.NameAt(i)) : "";
    if (IsNote(name)) continue;
    text += (text.empty() ? "" : ", ") + (name.empty() ? "" : '"' + name + "\": ") + Written(value[i]);
  }
  return (value.IsList() ? "[" : "{ ") + text + (value.IsList() ? "]" : " }");
}

std::string Line(size_t indent, const std::string& text, std::string_view place) {
  return fmt::format("{:{}}{:<{}}  {} {}\n", "", indent, text, 90 - indent, note, place);
}

// Who has brought a record, and not only changed it.
std::string_view FirstPlace(const ContentValue& record) {
  for (size_t i = 0; i < record.Size(); ++i) {
    if (IsNote(record.NameAt(i))) return record.NameAt(i).substr(note.size());
  }
  return "";
}

// Its values in the order in which they were first said. What a longer list is made of may come from several files.
std::string Values(const ContentValue& record, size_t indent) {
  static const std::set<std::string_view> ofObjects = {"name", "template", "copies", "step", "components", "children"};
  std::string lines;
  for (size_t i = 0; i < record.Size(); ++i) {
    const std::string name(record.NameAt(i));
    if (IsNote(name) || (indent == 4 && ofObjects.contains(name)) || ContentLayers::IsTakenAway(record[i])) continue;
    std::string place;
    for (const std::string& said : {name, std::string(name == "position" ? "step" : "")}) {  // that of a copy
      if (const auto noted = record.Member(std::string(note) + said); noted && place.empty()) noted->Read(place);
    }
    const ContentValue& value = record[i];
    const bool isLong = value.IsList() && value.Size() > 1 && value[0].IsRecord();
    lines += Line(indent, name + ": " + (isLong ? "" : Written(value)), place);
    for (size_t entry = 0; isLong && entry < value.Size(); ++entry) {
      lines += Line(indent + 4, Written(value[entry]), FirstPlace(value[entry]));
    }
  }
  return lines;
}

std::string Describe(const ContentValue& object, const std::string& path) {
  std::string lines = Line(0, path, FirstPlace(object)) + Values(object, 4);
  const auto components = object.Member("components");
  for (size_t i = 0; components && i < components->Size(); ++i) {
    const ContentValue record = (*components)[i];
    for (size_t j = 0; j < record.Size(); ++j) {
      if (ContentLayers::IsTakenAway(record[j])) continue;
      lines += Line(4, std::string(record.NameAt(j)), FirstPlace(record[j])) + Values(record[j], 8);
    }
  }
  return lines;
}

struct Described {
  std::string path, text;
  size_t depth;
};

// Lays content out as the SceneLoader does, and makes nothing of it.
class Layout {
 public:
  Layout(const Bundle* home, const std::string& scene) : home(home), scene(scene) {}

  std::vector<Described> Read(const std::string& text) {
    Add(Parse(text, scene), 0);
    return std::move(all);
  }

 private:
  ContentValue Parse(std::string_view text, const std::string& file) {
    texts.push_back(SceneLoader(home, file).Parse(text));
    if (!texts.back()) throw std::runtime_error(file + " is damaged.");
    return ContentValue(texts.back().get());
  }

  ContentValue LayOverTemplate(const ContentValue& record) {
    std::string path;
    const auto name = record.Member("template");
    if (!name || !name->Read(path)) return record;
    auto original = Bundle::TemplateFile(path, home);
    for (size_t i = 0; !original && i < templates.size(); ++i) original = Bundle::TemplateFile(path, templates[i]);
    if (!original) return record;
    if (templates.size() == 16) throw std::runtime_error(original->name + " is part of itself.");
    templates.push_back(original->bundle);
    return layers.LayOver(LayOverTemplate(Parse(original->bytes, original->name)), record);
  }

  void Add(const ContentValue& content, size_t depth) {
    const auto outside = templates;
    const ContentValue object = LayOverTemplate(content);
    std::string name;
    if (const auto said = object.Member("name")) said->Read(name);
    paths.resize(depth);
    paths.push_back(depth == 0 ? scene : depth == 1 ? name : paths.back() + "/" + name);
    all.push_back({paths.back(), Describe(object, paths.back()), depth});
    if (const auto children = object.Member("children")) {
      for (const ContentValue& child : layers.Children(*children)) Add(child, depth + 1);
    }
    templates = outside;
  }

  const Bundle* home;
  std::string scene;
  ContentLayers layers;
  std::vector<std::shared_ptr<const void>> texts;
  std::vector<const Bundle*> templates;  // where those of the current object are from
  std::vector<std::string> paths;        // of the current object and those above it
  std::vector<Described> all;
};

}  // namespace

std::string LaidOutScene(const fs::path& project, const std::string& game, std::string_view path) {
  const NotedContent content(project / "practice/content", game);
  const std::string scene(path.substr(0, path.find('/'))), file = scene + ".scene.json";
  const std::string below(path.substr(scene.size()));
  std::string scenes;
  for (const auto& [name, text] : content.Files()) {
    const size_t end = name.find(".scene.json");
    if (end != name.npos) scenes += " " + name.substr(0, end);
  }
  const auto text = content.Files().find(file);
  if (text == content.Files().end()) throw std::runtime_error(game + " has no such scene, but these:" + scenes);

  const std::vector<Described> all = Layout(content.Home(), scene).Read(text->second);
  const Described* first = nullptr;
  for (const Described& each : all) {
    if (("/" + each.path).ends_with(below) && (!first || each.depth < first->depth)) first = &each;
  }
  if (!first)
    throw std::runtime_error("There is no " + below.substr(1) + " in the scene " + scene + " of " + game + ".");
  std::string found = "Files without a folder are those of the game, in practice/content/" + content.Folder().string() +
                      "/, and the others lie below practice/content/.\n\n";
  for (auto each = all.begin() + (first - all.data()); each != all.end(); ++each) {
    if (&*each != first && each->depth <= first->depth) break;
    found += each->text;
  }
  return found;
}

}  // namespace Practice
