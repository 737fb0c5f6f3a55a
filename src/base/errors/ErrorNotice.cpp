/*
 * Turns a fault and the state of the app around it into one nested notice. Each line of the stack
 * trace becomes a frame of the backtrace, and the same text decides the component, the action and
 * the layer. MakeErrorNotice builds and measures the fixed parts first, then shares the room that
 * is left between two lists, which are cut short when it runs out.
 */
#include "ErrorNotice.h"

#include <charconv>

#include "base/AppSettings.h"
#include "base/NetworkUtils.h"
#include "base/TextOrNull.h"
#include "engine/text/Format.h"
#include "platform/device/Device.h"

namespace Integration {

static constexpr size_t maxRequestBodySize = 64000;  // bytes

using Members = std::vector<INetworkData>;

// Measures the members after the request transformation, not as raw text, so that the figure can
// be set against the limit.
static size_t SizeOf(const Members& members) {
  return NetworkUtils::TransformRequestData(ObjectData("", members)).size();
}

static bool Contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

// Empty lines are dropped, so a final line break adds no frame. The views point into the given
// text, which must outlive them and each Frame made from them.
static std::vector<std::string_view> Lines(std::string_view text) {
  std::vector<std::string_view> lines;
  while (!text.empty()) {
    const std::string_view line = text.substr(0, text.find('\n'));
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    if (!line.empty()) lines.push_back(line);
  }
  return lines;
}

namespace {

// One call on the way to the fault:
//
//   Vorq.Casino.Model.CasinoModel:NetworkDataReceivedHandler (INetworkData) (at Scripts/CasinoModel:42)
//   at Vorq.Network.WebSocketServerProxy.Connect() in WebSocketServerProxy.cpp:27
struct Frame {
  explicit Frame(std::string_view line) {
    std::string_view call = line.substr(0, std::min(line.find("(at "), line.find(" in ")));
    const std::string_view place = line.substr(call.size());
    if (const size_t at = call.find("at "); at == call.find_first_not_of(' ')) call.remove_prefix(at + 3);
    // Cutting at the last bracket keeps dots in the parameter types from being taken for the one
    // before the function.
    const std::string_view name = call.substr(0, call.rfind('('));
    file = name.substr(0, name.rfind(Contains(name, ":") ? ':' : '.'));
    function = call.substr(std::min(file.size() + 1, call.size()));
    // Without a colon, the smaller value plus one is the end of the place, so no digits are left
    // to read. For an empty place, size minus one wraps to the largest value and the plus one
    // brings it back to 0.
    const std::string_view number = place.substr(std::min(place.rfind(':'), place.size() - 1) + 1);
    int value;
    // Reading stops at the first character that is no digit, so "42)" gives 42. On failure
    // lineNumber stays empty and Data leaves the line out.
    if (std::from_chars(number.data(), number.data() + number.size(), value).ec == std::errc()) lineNumber = value;
  }

  bool IsOurs() const {
    const std::string_view owner = file.substr(0, file.find('.'));
    return owner != "Engine" && owner != "Platform" && !Contains(file, "ErrorLogger");
  }

  ObjectData Data() const {
    Members members = {StringData("file", std::string(file))};
    if (lineNumber) members.push_back(IntData("line", *lineNumber));
    members.push_back(StringData("function", std::string(function)));
    return ObjectData("", std::move(members));
  }

  std::string_view file, function;
  std::optional<int> lineNumber;
};

// "Android-HD-1.27.0.17018248"
struct ContentVersion {
  // The example gives Android, HD, 1.27.0 and 17018248. A build without a dot leaves both of its
  // fields empty.
  explicit ContentVersion(std::string_view text) {
    const auto takePart = [&text] {
      const std::string_view part = text.substr(0, text.find('-'));
      text.remove_prefix(std::min(part.size() + 1, text.size()));
      return std::string(part);
    };
    platform = takePart();
    assetResolution = takePart();
    const std::string build = takePart();
    const size_t dot = build.rfind('.');
    if (dot == build.npos) return;
    buildVersion = build.substr(0, dot);
    buildNumber = build.substr(dot + 1);
  }

  std::string platform, assetResolution, buildVersion, buildNumber;
};

}  // namespace

// The part of the app in which the fault is.
static std::string LayerOf(std::string_view stackTrace) {
  static constexpr std::pair<const char*, const char*> layers[] = {
      {"Cabinet.", "cabinet"}, {"Casino.", "casino"},   {"ExternalServices.", "externalServices"},
      {"Games.", "game"},      {"Network.", "network"}, {"Foundation.", "foundation"}};
  // The topmost line with a mark decides. Within one line the order of the table does: "Games."
  // and "Network." together give game.
  for (const std::string_view line : Lines(stackTrace)) {
    for (const auto& [mark, layer] : layers) {
      if (Contains(line, mark)) return layer;
    }
  }
  return {};
}

static Members DescribeFault(const Fault& fault, const ErrorContext& context) {
  Members backtrace;
  Members place = {StringData("environment", "production"), StringData("os", Platform::Device::About().system),
                   StringData("hostname", AppSettings::ServerUrl())};
  for (const std::string_view line : Lines(fault.stackTrace)) {
    const Frame frame(line);
    backtrace.push_back(frame.Data());
    // Three members are there from the start, so more than 3 means that an earlier frame of ours
    // has set component and action. Another initial member would need a higher number here.
    if (place.size() > 3 || !frame.IsOurs()) continue;
    place.push_back(StringData("component", std::string(frame.file)));
    place.push_back(StringData("action", std::string(frame.function)));
  }
  // Added before the loop, the version would make the size 4 and keep component and action out.
  if (!context.version.empty()) place.push_back(StringData("version", context.version));
  return {
      ObjectArrayData("errors", {ObjectData("", {StringData("type", fault.type), StringData("message", fault.message),
                                                 ObjectArrayData("backtrace", std::move(backtrace))})}),
      ObjectData("context", std::move(place))};
}

static Members DescribeSession(const Fault& fault, const ErrorContext& context) {
  const Platform::DeviceFacts& device = Platform::Device::About();
  const ContentVersion version(context.version);
  return {StringData("accountId", context.accountId),
          StringData("coins", Engine::FormatNumber(context.userCoins, "n0")),
          BoolData("facebookConnected", context.userFacebookConnected),
          BoolData("firstSession", context.userFirstSession),
          IntData("level", context.userLevel),
          FloatData("levelProgress", context.userLevelProgress),
          StringData("name", context.userName),
          StringData("vipLevelData", context.userVipLevel),
          TextOrNull("version", context.version),
          TextOrNull("platform", version.platform),
          TextOrNull("assetResolution", version.assetResolution),
          TextOrNull("buildVersion", version.buildVersion),
          TextOrNull("buildNumber", version.buildNumber),
          StringData("layer", LayerOf(fault.stackTrace)),
          TextOrNull("currentGameId", context.currentGameId),
          TextOrNull("currentScene", context.currentScene),
          BoolData("gameBonusResultsQueued", context.gameBonusResultsQueued),
          BoolData("idle", context.idle),
          FloatData("batteryLevel", Platform::Device::BatteryLevel()),
          StringData("deviceModel", device.model),
          StringData("deviceName", device.name),
          StringData("deviceType", device.type),
          IntData("graphicsMemorySize", device.graphicsMemory),
          TextOrNull("logSessionId", context.logSessionId),
          StringData("operatingSystem", device.system),
          StringData("operatingSystemFamily", device.systemFamily),
          BoolData("supportsAudio", device.hasSound),
          BoolData("supportsVibration", device.canVibrate),
          IntData("systemMemorySize", device.systemMemory),
          IntData("previousAirbrakesCount", static_cast<int>(context.previousNotices.size())),
          StringArrayData("previousAirbrakes", context.previousNotices),
          StringArrayData("preloadedAssets", context.preloadedAssets)};
}

// As many of the texts as there is room for.
static StringArrayData Fitting(const char* name, const std::vector<std::string>& texts, size_t room) {
  std::vector<std::string> fitting;
  // Each text is measured together with those before it. The first that does not fit ends the
  // loop, even if a later one is shorter, so the result is an unbroken beginning of the list,
  // possibly empty.
  for (const std::string& text : texts) {
    fitting.push_back(text);
    if (SizeOf({StringArrayData(name, fitting)}) < room) continue;
    fitting.pop_back();
    break;
  }
  return StringArrayData(name, std::move(fitting));
}

ObjectData MakeErrorNotice(const Fault& fault, const ErrorContext& context) {
  Members notice = DescribeFault(fault, context);
  Members session = DescribeSession(fault, context);
  const StringData lastServerData("lastServerData", context.lastServerData ? context.lastServerData.ToString() : "");

  // lastServerData is counted now though it is appended last, so the lists cannot take its room.
  size_t used = SizeOf(notice) + SizeOf(session) + SizeOf({lastServerData});
  const auto addFitting = [&](const char* name, const std::vector<std::string>& texts) {
    // With 60000 used the room is 4000. The sizes are unsigned, so without this return 64100 used
    // would wrap to a huge room. The list is then left out altogether.
    if (used >= maxRequestBodySize) return;
    session.push_back(Fitting(name, texts, maxRequestBodySize - used));
    used += SizeOf({session.back()});
  };
  std::vector<std::string> stickies;
  for (const auto& [command, data] : context.stickies) stickies.push_back(data);
  addFitting("stickies", stickies);
  // The notes get what the stickies leave. They are taken from the back, so those at the front of
  // context.notes are dropped first.
  addFitting("stackTrace", {context.notes.rbegin(), context.notes.rend()});

  session.push_back(lastServerData);
  notice.push_back(ObjectData("session", std::move(session)));
  return ObjectData("", std::move(notice));
}

}  // namespace Integration
