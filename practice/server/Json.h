#pragma once

#include <cstdint>
#include <filesystem>
#include <list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace Practice {

// A piece of JSON that can be changed: what stands in the server's tables, what it keeps of its players, and what it
// says to them.
//
//   Json gift = {{"from", "Anna"}, {"reward", table["reward"]}};
//   player["gifts"]["inbox"].Add(gift);
//   for (const auto& [name, price] : table["prices"].Members()) …
//
// Writing makes what is not there yet. What is not there reads as 0, false or empty.
class Json {
 public:
  using List = std::vector<Json>;
  using Object = std::list<std::pair<std::string, Json>>;  // in the order of the text; members stay where they are

  // Throws when the text is not one JSON object. A file may have comments.
  static Json Parse(const std::string& text);
  // For the texts of strangers: each new member is compared with all others of its object.
  static Json Parse(const std::string& text, size_t mostMembers);
  static Json Read(const std::filesystem::path& file);
  std::string Write() const;

  Json() = default;
  Json(std::initializer_list<std::pair<std::string_view, Json>> members)
      : Json(Object(members.begin(), members.end())) {}
  Json(Object members) : value(std::move(members)) {}
  Json(std::string text) : value(std::move(text)) {}
  Json(std::string_view text) : value(std::string(text)) {}
  Json(const char* text) : value(std::string(text)) {}
  Json(bool truth) : value(truth) {}
  template <std::integral T>
  Json(T number) : value(static_cast<std::int64_t>(number)) {}
  template <std::floating_point T>
  Json(T number) : value(static_cast<double>(number)) {}
  template <class T>
  Json(const std::vector<T>& list) : value(List(list.begin(), list.end())) {}

  explicit operator bool() const { return value.index() != 0; }
  bool IsObject() const { return std::holds_alternative<Object>(value); }
  bool IsList() const { return std::holds_alternative<List>(value); }
  bool operator==(const Json&) const = default;

  bool Bool() const;
  int Int() const { return static_cast<int>(Long()); }
  std::int64_t Long() const;
  double Double() const;
  const std::string& Text() const;
  template <class T>
  std::vector<T> ListOf() const;

  const Json& operator[](std::string_view name) const;
  Json& operator[](std::string_view name);
  const Json& operator[](int place) const { return Items().at(static_cast<size_t>(place)); }
  Json& operator[](int place) { return Items().at(static_cast<size_t>(place)); }

  // The elements of a list, the members of an object; none when it is something else.
  const List& Items() const { return As<List>(); }
  List& Items() { return Make<List>(); }
  const Object& Members() const { return As<Object>(); }
  Object& Members() { return Make<Object>(); }
  void Add(Json element) { Items().push_back(std::move(element)); }
  void AddFirst(Json element) { Items().insert(Items().begin(), std::move(element)); }
  Json& operator+=(std::int64_t amount) { return *this = Long() + amount; }

  // Lays another piece over this one: objects grow together, everything else takes the place of what was there, and a
  // null removes it.
  void Lay(const Json& piece);

 private:
  template <class T>
  const T& As() const {
    static const T nothing{};
    const T* const own = std::get_if<T>(&value);
    return own ? *own : nothing;
  }
  template <class T>
  T& Make() {
    return std::holds_alternative<T>(value) ? std::get<T>(value) : value.emplace<T>();
  }

  std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Object> value;
};

template <class T>
std::vector<T> Json::ListOf() const {
  std::vector<T> list;
  for (const Json& each : Items()) {
    if constexpr (std::is_same_v<T, std::string>) {
      list.push_back(each.Text());
    } else {
      list.push_back(static_cast<T>(each.Long()));
    }
  }
  return list;
}

}  // namespace Practice
