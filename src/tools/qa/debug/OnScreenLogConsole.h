#pragma once

#include "LogEntry.h"
#include "base/INetworkData.h"
#include "casino/buttons/Checkbox.h"
#include "casino/menus/ScrollingMenu.h"
#include "engine/Engine.h"
#include "engine/ui/LayoutElement.h"
#include "foundation/buttons/DebugButton.h"
#include "platform/Log.h"

namespace Vorq::Casino::Debug {

using Foundation::DebugButton;
using Foundation::IAnalyticButton;

// What the app logs, on its own screen, for testers without a cable: one entry at a time, of the kinds that are ticked.
// It listens while it is hidden, too, and comes up by itself when something goes wrong.
class OnScreenLogConsole final : public Component {
 public:
  // A kind of server message that may be ticked as well.
  struct ServerMessageToggle {
    std::string type;
    Ref<Checkbox> toggle;
    Ref<DebugButton> clearButton;
    bool IsOn() const { return toggle && toggle->CheckedState(); }
    void Describe(Fields& fields) { fields(NAMED(type, toggle, clearButton)); }
  };

  void Describe(Fields& fields) override;

  // Begins to listen, and ends it.
  void Init();
  void Uninit() { logListener.reset(); }
  void ToggleShow() { Owner().SetActive(!Owner().Active()); }

  void OnLogReceived(const std::string& message, const std::string& stacktrace, Platform::LogLevel type);
  // A message of the server, for those who see it before it is logged.
  void OnServerMessageEvent(const Integration::INetworkData& data);

  const std::vector<LogEntry>& Entries() const { return entries; }

 protected:
  void OnCreated() override;

 private:
  std::vector<Ref<Checkbox>> Toggles() const;
  void OnToggleChanged(bool);
  void OnErrorClearButton() { RemoveEntries({"Error", "Assert", "Exception"}); }
  void OnWarningClearButton() { RemoveEntries({"Warning"}); }
  void OnLogClearButton() { RemoveEntries({"Log"}); }
  void OnTimingLogClearButton() { RemoveEntries({LogEntry::TIMING_LOG_TYPE}); }
  void OnCopyButton();
  void OnClearAllButton();
  void OnShowFirstButtonPressed() { MoveTo(0); }
  void OnShowPreviousButtonPressed() { MoveTo(displayIndex - 1); }
  void OnShowNextButtonPressed() { MoveTo(displayIndex + 1); }
  void OnShowLastButtonPressed() { MoveTo(LastIndex()); }
  void OnExpandButtonPressed();

  void HandleNewMessage(const std::string& message, const std::string& stackTrace, const std::string& type);
  void RemoveEntries(const std::vector<std::string>& types);
  int LastIndex() const { return static_cast<int>(entries.size()) - 1; }
  void MoveTo(int index);
  void ShowEntry();
  Routine ScrollToTop();

  Ref<Label> messageDisplay, indexDisplay, expandButtonLabel;
  Ref<DebugButton> closeButton, copyButton, expandButton;
  Ref<DebugButton> errorClearButton, warningClearButton, logClearButton, timingLogClearButton, clearAllButton;
  Ref<DebugButton> showFirstButton, showPreviousButton, showNextButton, showLastButton;
  Ref<Checkbox> errorToggle, warningToggle, logToggle, timingLogToggle;
  std::vector<ServerMessageToggle> serverMessageToggles;
  Ref<RectTransform> parentTransform, messageTransform;
  Ref<VerticalScrollingMenu> messageScrollRect;
  Ref<LayoutElement> textContainer;
  glm::vec2 expandedParentSize{}, expandedMessageSize{};

  std::optional<Platform::Log::Listener> logListener;
  std::vector<std::string> registeredTypes;  // the kinds that are ticked
  std::vector<LogEntry> entries;             // the oldest first
  int displayIndex = 0;
  bool expanded = false;
  glm::vec2 defaultParentSize{}, defaultMessageSize{};
};

}  // namespace Vorq::Casino::Debug
