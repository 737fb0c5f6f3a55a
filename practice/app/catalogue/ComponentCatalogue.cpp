#include "ComponentCatalogue.h"

#include <fmt/format.h>

#include <fstream>
#include <set>

#include "engine/Engine.h"
#include "engine/content/ContentLayers.h"

namespace Practice {

namespace fs = std::filesystem;

namespace {

// A class as its header shows it. All headers are formatted in one way, so a line tells by its beginning what it is.
struct ClassText {
  std::string file, comment, base;
  std::vector<std::string> lines;
};
using ClassTexts = std::map<std::string, ClassText, std::less<>>;  // by their names in content

bool IsLetter(char c) { return isalnum(static_cast<unsigned char>(c)) || c == '_'; }

// The name that begins there.
std::string NameAt(std::string_view line, size_t at) {
  size_t end = std::min(at, line.size());
  while (end < line.size() && (IsLetter(line[end]) || line[end] == ':')) ++end;
  return ReplaceAll(line.substr(at, end - at), "::", ".");
}

bool HasWord(std::string_view line, std::string_view word) {
  for (size_t at = 0; (at = line.find(word, at)) != line.npos; ++at) {
    const size_t end = at + word.size();
    if ((at == 0 || !IsLetter(line[at - 1])) && (end == line.size() || !IsLetter(line[end]))) return true;
  }
  return false;
}

// The comment that ends above a line, without the examples in it.
std::string CommentAbove(const std::vector<std::string>& lines, size_t line, const std::string& start) {
  size_t first = line;
  while (first > 0 && lines[first - 1].starts_with(start)) --first;
  std::string comment;
  for (; first < line && lines[first] != start; ++first) comment += lines[first].substr(start.size());
  return comment.empty() ? comment : comment.substr(1);
}

std::vector<std::string> ReadLines(const fs::path& file) {
  std::ifstream stream(file);
  std::vector<std::string> lines;
  for (std::string line; std::getline(stream, line);) lines.push_back(line);
  return lines;
}

void ReadClasses(const fs::path& file, const std::string& path, ClassTexts& classes) {
  const std::vector<std::string> lines = ReadLines(file);
  std::string space;
  for (size_t i = 0; i < lines.size(); ++i) {
    const std::string& line = lines[i];
    if (line.starts_with("namespace ")) space = NameAt(line, 10) + ".";
    if (!line.starts_with("class ") || line.ends_with(';') != line.ends_with("};")) continue;
    size_t end = i;
    while (end + 1 < lines.size() && !lines[end].ends_with("};")) ++end;
    const std::string head = line.ends_with('{') || end == i ? line : line + lines[i + 1];
    const size_t base = head.find("public ");
    classes[space + NameAt(line, 6)] = {.file = path,
                                        .comment = CommentAbove(lines, i, "//"),
                                        .base = base == head.npos ? "" : NameAt(head, base + 7),
                                        .lines = {lines.begin() + i, lines.begin() + end}};
  }
}

ClassTexts ReadAllClasses(const fs::path& project) {
  ClassTexts classes;
  std::error_code isMissing;
  for (const auto& file : fs::recursive_directory_iterator(project / "src", isMissing)) {
    const fs::path ending = file.path().extension();
    if (ending == ".h" || ending == ".cpp") ReadClasses(file.path(), file.path().lexically_relative(project), classes);
  }
  return classes;
}

// What the header says of a field, beside it or above it.
std::string Remark(const ClassText& text, std::string name) {
  for (const bool isAsWritten : {true, false}) {
    if (!isAsWritten) name[0] = static_cast<char>(tolower(name[0]));  // "AutoClose" is autoClose there
    for (size_t i = 1; i < text.lines.size(); ++i) {
      const std::string& line = text.lines[i];
      const size_t comment = line.find("//");
      const bool isMember = line.starts_with("  ") && IsLetter(line[2]) && line.find('(') >= comment;
      if (!isMember || !HasWord(line.substr(0, comment), name)) continue;
      return comment == line.npos ? CommentAbove(text.lines, i, "  //") : line.substr(comment + 3);
    }
  }
  return {};
}

constexpr std::string_view shared = "games_shared/";

// Who names a component or a shared template: games, and the shared templates: "games_shared/Farewell".
using Uses = std::map<std::string, std::set<std::string>, std::less<>>;

Uses FindUses(const fs::path& content) {
  Uses uses;
  std::error_code isMissing;
  for (const auto& file : fs::recursive_directory_iterator(content, isMissing)) {
    if (file.path().extension() != ".json") continue;
    const fs::path path = file.path().lexically_relative(content);
    const std::string bundle = *path.begin(), name = path.filename();
    const std::string place = bundle == "games" ? *++path.begin() : fs::path(bundle) / name.substr(0, name.find('.'));
    const bool isOfGames = bundle.starts_with("games");
    for (const std::string& line : ReadLines(file.path())) {
      for (size_t start = 0, end; (start = line.find('"', start)) != line.npos; start = end + 1) {
        end = std::min(line.find('"', start + 1), line.size() - 1);
        const std::string_view words = std::string_view(line).substr(start + 1, end - start - 1);
        for (const std::string_view each : ContentLayers::ClassNames(words)) {
          if (const ComponentClass* const known = ComponentClass::Find(each)) uses[known->name].insert(place);
        }
        // Games may leave out where a template stands.
        const bool isTemplate = isOfGames && std::string_view(line).substr(0, start).ends_with(R"("template": )");
        if (words.starts_with(shared)) uses[std::string(words)].insert(place);
        if (isTemplate && words.find('/') == words.npos) uses[std::string(shared).append(words)].insert(place);
      }
    }
  }
  return uses;
}

// "used by games_shared/Farewell, IvrKss_5R": templates come first, as they show how it is meant.
std::string UsedBy(const Uses& uses, std::string_view name) {
  const auto places = uses.find(name);
  if (places == uses.end()) return "    used by nobody yet\n";
  std::vector<std::string> users(places->second.begin(), places->second.end());
  std::ranges::stable_partition(users, [](const std::string& user) { return user.starts_with(shared); });
  constexpr size_t most = 12;  // pictures and texts are in hundreds
  std::string named;
  for (size_t i = 0; i < std::min(most, users.size()); ++i) named += (i == 0 ? "" : ", ") + users[i];
  if (users.size() > most) named += " and " + std::to_string(users.size() - most) + " more";
  return "    used by " + named + "\n";
}

std::string Entry(const ComponentClass& type, const ClassTexts& texts, const Uses& uses) {
  static const ClassText unknown;
  const auto found = texts.find(type.name);
  const ClassText& own = found == texts.end() ? unknown : found->second;
  std::string entry = type.name + ": " + (own.comment.empty() ? own.base : own.comment) + "\n";
  const auto component = type.New();
  for (const Fields::Field& field : component->AllFields().All()) {
    std::string remark;
    for (const ClassText* text = &own; text && remark.empty();) {
      remark = Remark(*text, std::string(field.name));
      const std::string space = type.name.substr(0, type.name.rfind('.') + 1);
      auto base = texts.find(space + text->base);
      if (base == texts.end()) base = texts.find("Games.Shared." + text->base);
      text = base == texts.end() || text->base.empty() ? nullptr : &base->second;
    }
    entry += "    " + std::string(field.name) + ": " + field.write(field.In(component.get()));
    entry += (remark.empty() ? "" : "  // " + remark) + "\n";
  }
  return entry + UsedBy(uses, type.name);
}

std::string InSmallLetters(std::string text) {
  std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return tolower(c); });
  return text;
}

bool Mentions(const std::string& text, std::string_view word) {
  return InSmallLetters(text).find(InSmallLetters(std::string(word))) != text.npos;
}

// By their headers or folders: what belongs together stands together.
using Entries = std::map<std::string, std::string>;

// The comment with which a file begins.
std::string FirstComment(const fs::path& file) {
  const std::vector<std::string> lines = ReadLines(file);
  size_t end = 0;
  while (end < lines.size() && lines[end].starts_with("//")) ++end;
  return CommentAbove(lines, end, "//");
}

struct Game {
  std::string folder, comment, title, sentence;
};

// Their first comments begin with the title: "Cold Feet: frost grows over a window. …", "Kick It! The last machine …".
std::vector<Game> FindGames(const fs::path& project, std::string_view word) {
  std::vector<Game> games;
  std::error_code isMissing;
  for (const auto& folder : fs::directory_iterator(project / "practice/content/games", isMissing)) {
    const std::string id = folder.path().filename();
    const std::string comment = FirstComment(folder.path() / ("game_" + InSmallLetters(id)) / "BaseGame.scene.json");
    if (comment.empty() || !Mentions(id + "\n" + comment, word)) continue;
    const size_t end = std::min(comment.find_first_of(":!?"), comment.size() - 1);
    const size_t start = std::min(comment.find(' ', end), comment.size() - 1) + 1;
    games.push_back({.folder = id,
                     .comment = comment,
                     .title = comment.substr(0, comment[end] == ':' ? end : end + 1),
                     .sentence = comment.substr(start, comment.find_first_of(".!?", start) + 1 - start)});
  }
  std::ranges::sort(games, {}, &Game::title);
  return games;
}

// What the words in the tables of slot machines mean, by the page that explains them.
std::string MachineWords(const fs::path& project, std::string_view word) {
  constexpr char page[] = "practice/server/data/machines/README.md";
  std::string found;
  for (const std::string& line : ReadLines(project / page)) {
    const size_t middle = line.find(" | ");
    if (!line.starts_with("| `") || !line.ends_with(" |") || !Mentions(line, word)) continue;
    found += line.substr(2, middle - 2) + ": " + line.substr(middle + 3, line.size() - middle - 5) + "\n";
  }
  return found.empty() ? found : page + ("\n" + found);
}

// What shared templates say of themselves in their first lines.
Entries TemplateEntries(const fs::path& project, const Uses& uses, std::string_view word) {
  std::map<fs::path, std::string> sorted;
  std::error_code isMissing;
  for (const auto& file : fs::recursive_directory_iterator(project / "practice/content" / shared, isMissing)) {
    const std::string name = file.path().filename();
    if (const size_t end = name.find(".prefab.json"); end != name.npos) sorted[file.path()] = name.substr(0, end);
  }
  Entries entries;
  for (const auto& [file, name] : sorted) {
    const std::string folder = file.parent_path().lexically_relative(project), full = std::string(shared) + name;
    const std::string entry = full + ": " + FirstComment(file) + "\n";
    if (Mentions(folder + "\n" + entry, word)) entries[folder] += entry + UsedBy(uses, full);
  }
  return entries;
}

}  // namespace

std::string ComponentCatalogue(const fs::path& project, std::string_view word) {
  const ClassTexts texts = ReadAllClasses(project);
  const Uses uses = FindUses(project / "practice/content");
  Entries templates = TemplateEntries(project, uses, word), ofGames, others;
  for (const ComponentClass* const type : ComponentClass::All()) {
    const auto text = texts.find(type->name);
    const std::string file = text == texts.end() ? "src" : text->second.file;
    const std::string entry = Entry(*type, texts, uses);
    if (!Mentions(file + "\n" + entry.substr(0, entry.find('\n')), word)) continue;
    (file.starts_with("src/games/") ? ofGames : others)[file] += entry;
  }
  std::string games;
  for (const Game& game : FindGames(project, word)) games += game.folder + ": " + game.comment + "\n";

  std::string catalogue;
  const auto add = [&](const std::string& text) {
    catalogue += (catalogue.empty() || text.empty() ? "" : "\n") + text;
  };
  for (const auto& [folder, text] : templates) add(folder + "\n" + text);
  if (!games.empty()) add("practice/content/games\n" + games);
  add(MachineWords(project, word));
  for (const Entries* const entries : {&ofGames, &others}) {
    for (const auto& [file, text] : *entries) add(file + "\n" + text);
  }
  return catalogue.empty() ? "Nothing here has to do with \"" + std::string(word) + "\".\n" : catalogue;
}

std::string GameTable(const fs::path& project, std::string_view word) {
  const std::vector<Game> games = FindGames(project, word);
  if (games.empty()) return "No game has to do with \"" + std::string(word) + "\".\n";
  size_t titles = 0, folders = 0;
  for (const Game& game : games) {
    titles = std::max(titles, game.title.size());
    folders = std::max(folders, game.folder.size());
  }
  std::string table;
  for (const Game& game : games) {
    table += fmt::format("{:{}}  {:{}}  {}\n", game.title, titles, game.folder, folders, game.sentence);
  }
  return table;
}

}  // namespace Practice
