#include "Reckon.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <stdexcept>

#include "Mechanism.h"

namespace Practice {

std::string UnknownWord(const Json& step) {
  // What every machine understands. The others belong to the mechanisms.
  static const std::set<std::string_view> words = {
      "name",    "weight", "count", "stops",   "stacks",  "puts",  "times", "pays",    "jackpot", "scene",
      "feature", "then",   "part",  "answers", "instead", "saves", "win",   "settled", "isDue"};
  for (const auto& [word, value] : step.Members()) {
    const bool isForReply = std::isupper(static_cast<unsigned char>(word[0]));
    if (!isForReply && !words.contains(word) && !Mechanism::Words().contains(word)) return word;
  }
  return "";
}

Json PieceOfReply(const Json& step) {
  if (const std::string word = UnknownWord(step); !word.empty()) {
    throw std::runtime_error("the machine's table says \"" + word + "\", which means nothing");
  }
  Json::Object piece;
  for (const auto& member : step.Members()) {
    if (std::isupper(static_cast<unsigned char>(member.first[0]))) piece.push_back(member);
  }
  return piece;
}

static const Json& NumberCalled(const std::string& name, const Json& numbers) {
  if (numbers[name]) return numbers[name];
  throw std::runtime_error("the machine's table reckons with \"" + name + "\", which is no number");
}

// Each thing of a list is told of in the same way, and has numbers of its own. Some say more of themselves.
static Json TellOfEach(Json pattern, const Json& numbers) {
  const Json& things = NumberCalled(pattern["each"].Text(), numbers);
  const std::string by = pattern["by"].Text(), under = pattern["under"].Text(), in = pattern["in"].Text();
  const bool isOne = pattern["one"].Bool();
  pattern.Lay({{"each", Json()}, {"by", Json()}, {"under", Json()}, {"in", Json()}, {"one", Json()}});
  Json::List list;
  Json lists = Json::Object(), all = numbers;
  for (const Json& thing : things.Items()) {
    all.Lay(thing);
    list.push_back(Reckon(pattern, all));
    for (const auto& [name, member] : thing.Members()) {
      if (std::isupper(static_cast<unsigned char>(name[0]))) list.back()[name].Lay(member);
    }
    if (!by.empty()) {
      Json& place = lists[std::to_string(thing[by].Int())];
      (in.empty() ? place : place[in]).Add(list.back());
    }
    if (!under.empty()) lists[std::to_string(thing[under].Int())] = list.back();
    for (const auto& [name, member] : thing.Members()) all[name] = numbers[name];  // the next one may not have it
  }
  if (isOne) return list.empty() ? Json() : list.front();
  return by.empty() && under.empty() ? Json(list) : lists;
}

Json Reckon(const Json& piece, const Json& numbers) {
  if (piece["each"]) return TellOfEach(piece, numbers);
  if (piece.IsObject()) {
    Json::Object members;
    for (const auto& [name, member] : piece.Members()) members.emplace_back(name, Reckon(member, numbers));
    return members;
  }
  if (piece.IsList()) {
    Json::List list;
    for (const Json& each : piece.Items()) {
      const Json reckoned = Reckon(each, numbers);
      if (reckoned.IsList() && !each.IsList()) {
        list.insert(list.end(), reckoned.Items().begin(), reckoned.Items().end());
      } else {
        list.push_back(reckoned);
      }
    }
    return list;
  }
  const std::string& text = piece.Text();
  if (!text.starts_with('=')) return piece;
  const size_t star = text.find('*');
  const Json& number = NumberCalled(text.substr(star == std::string::npos ? 1 : star + 1), numbers);
  if (star == std::string::npos || number.IsObject() || number.IsList()) return number;
  return std::llround(std::stod(text.substr(1)) * number.Double());
}

std::int64_t CoinsIn(const Json& thing) {
  if (thing.IsObject()) return thing.Members().empty() ? 0 : CoinsIn(thing.Members().front().second);
  std::int64_t coins = std::max<std::int64_t>(0, thing.Long());
  for (const Json& each : thing.Items()) coins += CoinsIn(each);
  return coins;
}

}  // namespace Practice
