/*
 * Reads clips from their JSON files into tracks of timed keys and a list of events, and finds the
 * events that a stretch of playing time passes. Damaged content, keys or events throw while the
 * clip is being constructed, so no half-read clip comes out. EventsBetween repeats the finished
 * list by the clip's length when time runs in rounds.
 */
#include "Clip.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Engine {

static std::unique_ptr<Asset> ReadClip(const AssetFile& file) { return std::make_unique<Clip>(file); }
static const AssetClass clipFiles(".clip.json", &ReadClip);

Clip::Clip(const AssetFile& source) : bundle(source.bundle), file(source.name), content(Loader().Parse(source.bytes)) {
  if (!content) throw std::runtime_error("damaged");
  const ContentValue record(content.get());
  if (const auto value = record.Member("loops")) value->Read(loops);
  // Read before the tracks, since it is the easing of keys that bring none of their own.
  if (const auto value = record.Member("easing")) value->Read(easing);
  const auto things = record.Member("tracks");
  for (size_t i = 0; things && i < things->Size(); ++i) {
    const ContentValue thing = (*things)[i];
    for (size_t j = 0; j < thing.Size(); ++j) ReadTrack(std::string(things->NameAt(i)), thing.NameAt(j), thing[j]);
  }
  const auto calls = record.Member("events");
  for (size_t i = 0; calls && i < calls->Size(); ++i) ReadEvent((*calls)[i]);
  // Read last so that it overrides the length gathered from keys and events: a last key at 1.2 and
  // a "length" of 2 give 2.
  if (const auto value = record.Member("length")) value->Read(length);
}

// Returns how many numbers the value holds, or 0 if it is neither number, vector nor colour.
static int ReadNumbers(const ContentValue& value, glm::vec4& numbers) {
  glm::vec3 vector;
  Color color;
  if (value.Read(numbers.x)) return 1;
  if (value.Read(vector)) {
    numbers = glm::vec4(vector, 0);
    return static_cast<int>(value.Size());
  }
  if (!value.Read(color)) return 0;
  numbers = {color.r, color.g, color.b, color.a};
  return 4;
}

// Takes the letter off "position.x" and says which number it means.
static int TakePart(std::string_view& name) {
  if (name.size() < 2 || name[name.size() - 2] != '.') return -1;
  const size_t part = std::string_view("xyzrgba").find(name.back());
  if (part == std::string_view::npos) return -1;
  name.remove_suffix(2);
  // Both spellings lead to 0 to 3: the y of a position and the g of a colour are 1, and a is 3.
  return static_cast<int>(part < 3 ? part : part - 3);
}

void Clip::ReadTrack(const std::string& path, std::string_view name, const ContentValue& keys) {
  ClipTrack track;
  track.path = path;
  track.numbers = 4;
  track.part = TakePart(name);
  // Works on the name without its part: "Transform.position.x" gives part 0, component "Transform"
  // and field "position". Without a dot, npos + 1 wraps to 0 and the whole name is the field.
  const size_t dot = name.rfind('.');
  if (dot != name.npos) track.component = name.substr(0, dot);
  track.field = name.substr(dot + 1);
  for (size_t i = 0; i < keys.Size(); ++i) {
    ClipTrack::Key key{0, easing, {}, ContentValue(nullptr)};
    if (keys[i].Size() < 2 || !keys[i][0].Read(key.time)) throw std::runtime_error("bad key of " + track.field);
    if (keys[i].Size() > 2 && !keys[i][2].Read(key.easing)) throw std::runtime_error("bad easing of " + track.field);
    key.value = keys[i][1];
    // The smallest count among the keys wins, so a single key that is not numeric makes it 0 for
    // the track.
    track.numbers = std::min(track.numbers, ReadNumbers(key.value, key.numbers));
    length = std::max(length, key.time);
    track.keys.push_back(key);
  }
  if (!track.keys.empty()) tracks.push_back(std::move(track));
}

void Clip::ReadEvent(const ContentValue& event) {
  ClipEvent read;
  if (event.Size() < 2 || !event[0].Read(read.time) || !event[1].Read(read.operation)) {
    throw std::runtime_error("bad event");
  }
  if (event.Size() > 2) read.argument = event[2];
  // An event after the last key makes the clip longer.
  length = std::max(length, read.time);
  events.push_back(std::move(read));
}

bool Clip::Calls(std::string_view operation) const {
  return std::any_of(events.begin(), events.end(), [&](const ClipEvent& each) { return each.operation == operation; });
}

std::vector<ClipEvent> Clip::EventsBetween(double from, double to, bool inRounds) const {
  const auto round = [&](double time) { return inRounds && length > 0 ? std::floor(time / length) : 0; };
  // One more on each side: the end of a round is also the beginning of the next.
  const double first = round(std::min(from, to)) - inRounds, last = round(std::max(from, to)) + inRounds;
  std::vector<std::pair<double, const ClipEvent*>> passed;
  // With length 2, an event at 0.5 and a step from 1.9 to 2.6, rounds -1 to 2 are tried and only
  // 2.5 falls inside.
  for (double each = first; !events.empty() && each <= last; ++each) {
    for (const ClipEvent& event : events) {
      const double time = each * length + event.time;
      // Forwards the start of a step is left out, so an event on the border of two steps is found
      // once. An event at 0 would then be missed on the very first step, hence this exception.
      const bool begins = from == 0 && each == 0 && event.time == 0;
      if (to < from ? time >= to && time < from : (time > from && time <= to) || begins)
        passed.push_back({time, &event});
    }
  }
  // The file may list events out of order. Those at the same time keep the file's order, or the
  // reverse of it when playing backwards.
  std::stable_sort(passed.begin(), passed.end(),
                   [](const auto& one, const auto& other) { return one.first < other.first; });
  if (to < from) std::reverse(passed.begin(), passed.end());
  std::vector<ClipEvent> found;
  for (const auto& [time, event] : passed) found.push_back(*event);
  return found;
}

}  // namespace Engine
