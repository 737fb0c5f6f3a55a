#pragma once

#include "cheats/AutomationCheatSelection.h"
#include "debug/DebugInfo.h"

namespace Vorq::Casino::Debug {

// What testers have on their screen all the time: a few small buttons in a corner, which open the rest.
class DebugPanel final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(debugInfo, cheatSelection, infoButton, cheatsButton)); }

 protected:
  void OnCreated() override;
  void Update() override;

 private:
  void InfoButtonClickHandler(IAnalyticButton&) { debugInfo->Owner().SetActive(!debugInfo->Owner().Active()); }
  void CheatsButtonClickHandler(IAnalyticButton&) { cheatSelection->ToggleDisplay(); }
  void SendCommand(const std::string& command);
  void OfferMessages();
  void HearServer(const INetworkData& received);
  void Pretend(const std::string& label);

  Ref<DebugInfo> debugInfo;
  Ref<AutomationCheatSelection> cheatSelection;
  Ref<DebugButton> infoButton, cheatsButton;
  bool offersMessages = false;
  std::vector<std::string> messagesForWin;  // that come with the next spin that wins
};

}  // namespace Vorq::Casino::Debug
