/*
 * Collects log messages as entries and shows one of them at a time. A message gets its type from
 * its text or its severity, is dropped unless that type is wanted, and then either joins an entry
 * like it or goes to the end of the list. OnCreated connects the controls and notes the normal
 * sizes; Init sets the ticks and begins to listen. displayIndex is a position in the list, so
 * whatever removes entries has to correct it before ShowEntry draws.
 */
#include "OnScreenLogConsole.h"

#include "integration/games/IGameLayer.h"
#include "platform/CallStack.h"
#include "platform/device/Device.h"

namespace Vorq::Casino::Debug {

using Platform::LogLevel;

static const Registered<OnScreenLogConsole> registeredOnScreenLogConsole;

static constexpr size_t mostEntries = 1000;  // then the oldest ones go

// OnLogReceived uses the number of the LogLevel as the index, so the order here must match that
// enum.
static constexpr const char* severities[] = {"Error", "Assert", "Warning", "Log", "Exception"};

// Whatever its severity is, a message with such a text is of that kind. The first one counts.
static constexpr std::pair<std::string_view, const char*> FORCED_CHANGED_TYPES[] = {
    {"Invalid SortingGroup index set in Renderer", "Warning"},
    {"ecommerce/ingame/purchase", "Warning"},
    {R"("success": false)", "Error"},
    {R"("type": "ERROR")", "Error"},
    {R"("command": "DevTrackIssue")", LogEntry::DEBUG_TYPE},
    {"TIMING LOG", LogEntry::TIMING_LOG_TYPE},
    {"<TEST RESULT>", LogEntry::UNIT_TEST_TYPE},
    {"duration while system is still playing", "Warning"},
    {"Request Finished with Error! Exception: Could not resolve host", "Warning"}};

// Two messages of the same type that both contain such a text count as repeats, whatever else they
// say.
static constexpr std::string_view DUPLICATE_MESSAGE_PARTIALS[] = {"Sending Ping:"};

static bool IsOneOf(const std::string& type, std::initializer_list<const char*> types) {
  return std::count(types.begin(), types.end(), type) > 0;
}

void OnScreenLogConsole::Describe(Fields& fields) {
  fields(NAMED(messageDisplay, indexDisplay, expandButtonLabel, closeButton, copyButton, expandButton, errorClearButton,
               warningClearButton, logClearButton, timingLogClearButton, clearAllButton, showFirstButton,
               showPreviousButton, showNextButton, showLastButton, errorToggle, warningToggle, logToggle,
               timingLogToggle, serverMessageToggles, parentTransform, messageTransform, messageScrollRect,
               textContainer, expandedParentSize, expandedMessageSize));
}

void OnScreenLogConsole::OnCreated() {
  using Console = OnScreenLogConsole;
  const std::pair<Ref<DebugButton>, void (Console::*)()> buttons[] = {
      {closeButton, &Console::ToggleShow},
      {copyButton, &Console::OnCopyButton},
      {expandButton, &Console::OnExpandButtonPressed},
      {errorClearButton, &Console::OnErrorClearButton},
      {warningClearButton, &Console::OnWarningClearButton},
      {logClearButton, &Console::OnLogClearButton},
      {timingLogClearButton, &Console::OnTimingLogClearButton},
      {clearAllButton, &Console::OnClearAllButton},
      {showFirstButton, &Console::OnShowFirstButtonPressed},
      {showPreviousButton, &Console::OnShowPreviousButtonPressed},
      {showNextButton, &Console::OnShowNextButtonPressed},
      {showLastButton, &Console::OnShowLastButtonPressed}};
  for (const auto& [button, action] : buttons) {
    // The action is captured by value, because the table of buttons is gone by the time of a
    // click.
    if (button) button->ClickEvent.Add({this, [this, action](IAnalyticButton&) { (this->*action)(); }});
  }
  for (const ServerMessageToggle& each : serverMessageToggles) {
    if (!each.clearButton) continue;
    each.clearButton->ClickEvent.Add({this, [this, type = each.type](IAnalyticButton&) { RemoveEntries({type}); }});
  }
  for (const Ref<Checkbox>& toggle : Toggles()) {
    toggle->ChangeCheckboxState.Add(this, &OnScreenLogConsole::OnToggleChanged);
  }
  // Taken before anything is expanded, as these are the sizes that the expand button returns to.
  if (parentTransform) defaultParentSize = parentTransform->Size();
  if (messageTransform) defaultMessageSize = messageTransform->Size();
}

std::vector<Ref<Checkbox>> OnScreenLogConsole::Toggles() const {
  std::vector<Ref<Checkbox>> all = {errorToggle, warningToggle, logToggle, timingLogToggle};
  for (const ServerMessageToggle& each : serverMessageToggles) all.push_back(each.toggle);
  // Checkboxes that are not set are dropped here, so callers can use the result without testing
  // for null.
  std::erase(all, Ref<Checkbox>());
  return all;
}

// Where a mere note comes from is no secret, and not worth the time. An exception is written by who has caught it.
void OnScreenLogConsole::Init() {
  // A second Init replaces the listener instead of adding another, which would record messages
  // twice.
  logListener.emplace(Platform::Log::Written, [this](LogLevel level, const std::string& text) {
    const auto callStack = level == LogLevel::Exception ? Platform::CallStackOfLastThrow : Platform::CallStack;
    OnLogReceived(text, level == LogLevel::Log ? "" : callStack(), level);
  });
  for (const Ref<Checkbox>& toggle : Toggles()) toggle->SetCheckedState(toggle == errorToggle);
  // The same list that OnToggleChanged builds when errors alone are ticked; the two must stay in
  // step.
  registeredTypes = {"Error", "Exception", "Assert"};
  OnClearAllButton();
}

// The kinds of messages

// "    \"summary\": \"No coins\"," is No coins.
static std::string ValueOf(std::string_view line) {
  const auto trim = [](std::string_view text, const char* letters) {
    // For a text made up of these letters alone, begin is held at its size, where substr gives an
    // empty view instead of throwing.
    const size_t begin = std::min(text.find_first_not_of(letters), text.size());
    return text.substr(begin, text.find_last_not_of(letters) + 1 - begin);
  };
  line.remove_prefix(line.find(':') + 1);
  return std::string(trim(trim(line.substr(0, line.find(':')), " \t\r"), "\","));
}

// Goes through the JSON line by line without parsing it, so a field is found only where it begins
// a line. If a field comes twice the last one counts, and a missing one leaves its place empty.
static std::string SummarizeIssue(std::string_view message) {
  std::string id, summary, description;
  while (!message.empty()) {
    std::string_view line = message.substr(0, message.find('\n'));
    // The last line may have no line break after it, and removing more than is left would be
    // undefined.
    message.remove_prefix(std::min(message.size(), line.size() + 1));
    line.remove_prefix(std::min(line.find_first_not_of(" \t"), line.size()));
    if (line.starts_with(R"("issueId":)")) id = ValueOf(line);
    if (line.starts_with(R"("summary":)")) summary = ValueOf(line);
    if (line.starts_with(R"("message":)")) description = ValueOf(line);
  }
  return "ID: " + id + "\nSummary:\n" + summary + "\n\nDesc:\n" + description;
}

void OnScreenLogConsole::OnLogReceived(const std::string& message, const std::string& stacktrace, LogLevel type) {
  // These texts go before the severity: a plain Log message that contains "success": false is
  // filed as an Error.
  for (const auto& [text, forced] : FORCED_CHANGED_TYPES) {
    if (message.find(text) == message.npos) continue;
    std::string shown = message;
    // Compared as string views, since comparing two char pointers would compare addresses and not
    // letters.
    if (forced == std::string_view(LogEntry::DEBUG_TYPE)) shown = SummarizeIssue(message);
    if (forced == std::string_view(LogEntry::UNIT_TEST_TYPE)) shown = ReplaceAll(message, text, "");
    return HandleNewMessage(shown, stacktrace, forced);
  }
  for (const ServerMessageToggle& each : serverMessageToggles) {
    // For a toggle of type "Bonus" this looks for "type": "Bonus" with exactly that spacing, and
    // in plain Log messages alone.
    const bool isIt = type == LogLevel::Log && message.find(R"("type": ")" + each.type + "\"") != message.npos;
    if (isIt) return HandleNewMessage(message, stacktrace, each.type);
  }
  HandleNewMessage(message, stacktrace, severities[static_cast<int>(type)]);
}

// Takes the type straight from the message, so neither the forced texts nor the severity play a
// part, and there is no call stack.
void OnScreenLogConsole::OnServerMessageEvent(const Integration::INetworkData& data) {
  HandleNewMessage(data.ToString(), "", data["type"].GetStringData());
}

// The flag does not tell which checkbox has changed, so the list is built anew from them all. It
// decides about later messages; entries already in the list stay.
void OnScreenLogConsole::OnToggleChanged(bool) {
  registeredTypes.clear();
  const auto isOn = [](const Ref<Checkbox>& toggle) { return toggle && toggle->CheckedState(); };
  // This assigns the list where the others append, so it has to come first.
  if (isOn(errorToggle)) registeredTypes = {"Error", "Exception", "Assert"};
  if (isOn(warningToggle)) registeredTypes.push_back("Warning");
  if (isOn(logToggle)) registeredTypes.push_back("Log");
  if (isOn(timingLogToggle)) registeredTypes.push_back(LogEntry::TIMING_LOG_TYPE);
  for (const ServerMessageToggle& each : serverMessageToggles) {
    if (each.IsOn()) registeredTypes.push_back(each.type);
  }
}

// The entries

// Some messages differ only in what they count, or in when they were written.
static bool AreAlike(const std::string& one, const std::string& other) {
  if (one == other) return true;
  const size_t stamp = one.find("Timestamp");
  // What follows the word is ignored: "Coins 5 Timestamp 10" is like "Coins 5 Timestamp 12", but
  // not like "Coins 6 Timestamp 10".
  if (stamp != one.npos && stamp == other.find("Timestamp") && one.compare(0, stamp, other, 0, stamp) == 0) return true;
  return std::ranges::any_of(DUPLICATE_MESSAGE_PARTIALS, [&](std::string_view part) {
    return one.find(part) != one.npos && other.find(part) != other.npos;
  });
}

void OnScreenLogConsole::HandleNewMessage(const std::string& message, const std::string& stackTrace,
                                          const std::string& type) {
  // Server issues and test results have no checkbox among the fixed ones and are let through
  // whatever is ticked.
  const bool isWanted = IsOneOf(type, {LogEntry::DEBUG_TYPE, LogEntry::UNIT_TEST_TYPE}) ||
                        std::count(registeredTypes.begin(), registeredTypes.end(), type) > 0;
  if (!isWanted) return;
  const auto gameLayer = Integration::IGameLayer::Instance();
  const std::string game = gameLayer ? gameLayer->GameName() : "";
  auto entry = entries.end();
  // Timings and test results are never merged, as each is a result of its own.
  if (!IsOneOf(type, {LogEntry::TIMING_LOG_TYPE, LogEntry::UNIT_TEST_TYPE})) {
    entry = std::ranges::find_if(
        entries, [&](const LogEntry& each) { return each.Type == type && AreAlike(each.Message, message); });
  }
  if (entry != entries.end()) {
    entry->AddOccurrence(Clock::Now(), message, stackTrace, game);
  } else {
    if (entries.size() == mostEntries) {
      entries.erase(entries.begin());
      // The entries have moved down by one, so the index follows to stay on the same message. If
      // the oldest was on show it becomes -1, which ShowEntry raises to 0.
      --displayIndex;
    }
    entries.emplace_back(type, Clock::Now(), message, stackTrace, game);
    // Erasing and appending can both invalidate iterators, so the position is taken anew.
    entry = entries.end() - 1;
  }
  const bool isUrgent = IsOneOf(type, {LogEntry::DEBUG_TYPE, LogEntry::UNIT_TEST_TYPE, "Error", "Exception"});
  if (isUrgent) {
    displayIndex = static_cast<int>(entry - entries.begin());
    // Woken before ShowEntry, which starts its scrolling only while the console is running.
    Owner().SetActive(true);
  }
  // Needed for the less urgent kinds too: the shown entry stays, but its count or the total may
  // have changed.
  ShowEntry();
}

void OnScreenLogConsole::RemoveEntries(const std::vector<std::string>& types) {
  std::vector<LogEntry> kept;
  // Follows the shown entry to its new place. With Warning, Log, Error and the third on show,
  // removing warnings takes the index from 2 to 1, still the Error.
  int index = displayIndex;
  for (int i = 0; i <= LastIndex(); ++i) {
    if (std::count(types.begin(), types.end(), entries[i].Type) == 0) {
      kept.push_back(std::move(entries[i]));
    } else if (i < displayIndex) {
      --index;
    } else if (i == displayIndex) {
      // Entries removed before the shown one can bring the index down to 0 at most, so -1 clearly
      // marks that the shown one itself has gone. The last entry then takes its place.
      index = -1;
    }
  }
  entries = std::move(kept);
  displayIndex = index < 0 ? LastIndex() : index;
  ShowEntry();
}

void OnScreenLogConsole::OnClearAllButton() {
  entries.clear();
  displayIndex = 0;
  ShowEntry();
}

// What is on the screen

void OnScreenLogConsole::MoveTo(int index) {
  // LastIndex is -1 for an empty list, and clamp needs an upper bound that is not below the lower.
  // At either end the buttons stay where they are.
  displayIndex = std::clamp(index, 0, std::max(LastIndex(), 0));
  ShowEntry();
}

void OnScreenLogConsole::ShowEntry() {
  // An empty list also ends up at 0, which is beyond LastIndex, so isThere is false and the
  // display is blank.
  displayIndex = std::max(displayIndex, 0);
  const bool isThere = displayIndex <= LastIndex();
  if (messageDisplay) {
    messageDisplay->text = isThere ? entries[displayIndex].GetDisplay() : "";
    messageDisplay->hasTags = isThere && entries[displayIndex].Type == LogEntry::UNIT_TEST_TYPE;  // which are our own
  }
  if (indexDisplay) {
    indexDisplay->text = isThere ? std::to_string(displayIndex + 1) + " / " + std::to_string(entries.size()) : "- / -";
  }
  if (isThere && Running()) StartRoutine(ScrollToTop());
}

Routine OnScreenLogConsole::ScrollToTop() {
  // The text has just been changed, so its height is measured at the end of the frame. The
  // container gets that height before the menu is laid out.
  co_await EndOfFrame();
  if (textContainer && messageDisplay) textContainer->SetPreferredHeight(messageDisplay->TextBounds().Size().y);
  if (messageScrollRect) messageScrollRect->UpdateMenuLayout(true);
}

void OnScreenLogConsole::OnCopyButton() {
  // In an empty list the index is 0 and LastIndex is -1, so nothing is copied.
  if (displayIndex <= LastIndex()) Platform::Device::CopyToClipboard(entries[displayIndex].ToString());
}

void OnScreenLogConsole::OnExpandButtonPressed() {
  expanded = !expanded;
  if (expandButtonLabel) expandButtonLabel->text = expanded ? "->     <-" : "<-     ->";
  const glm::vec2 messageSize = expanded ? expandedMessageSize : defaultMessageSize;
  if (parentTransform) parentTransform->SetSize(expanded ? expandedParentSize : defaultParentSize);
  if (messageTransform) messageTransform->SetSize(messageSize);
  if (messageScrollRect) messageScrollRect->Owner().EnsureRect().SetSize(messageSize);
  if (textContainer) {
    // The minimum follows the visible area, so that a short message still fills it.
    textContainer->SetMinWidth(messageSize.x);
    textContainer->SetMinHeight(messageSize.y);
  }
  // A new width breaks the lines differently, so the height of the text has to be measured again.
  if (Running()) StartRoutine(ScrollToTop());
}

}  // namespace Vorq::Casino::Debug
