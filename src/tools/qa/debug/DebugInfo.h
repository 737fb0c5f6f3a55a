#pragma once

#include "DebugInfoModel.h"
#include "DebugItems.h"
#include "DebugSessionLog.h"
#include "DebugUnitTesting.h"
#include "OnScreenLogConsole.h"

namespace Vorq::Casino {
class ICasinoModel;
}

namespace Vorq::Casino::Debug {

// The panel of those who test the casino: what runs here, the log, and the menu that the server offers them. A page of
// the menu closes with the next touch anywhere.
class DebugInfo final : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(const Ref<ICasinoModel>& casinoModel);

  Event<const std::string&> OnSendCommand;  // for the server

 protected:
  void OnCreated() override;
  void Update() override;
  void OnDestroyed() override;

 private:
  void DebugButtonClickHandler(IAnalyticButton& clicked);
  void OnLogsButtonClicked(IAnalyticButton&) { logsConsole->ToggleShow(); }
  void CloseButtonClickHandler(IAnalyticButton&) { Owner().SetActive(false); }
  void CopyAccountIdButtonClickHandler(IAnalyticButton&);
  void PlayAutomationButtonClickHandler(IAnalyticButton&);
  void DebugInfoModelDataUpdateHandler();

  void ShowMenu(const std::vector<DebugMenuNodeData>& nodes);
  DebugButton& AddMenuItem(size_t index);
  void ClearCurrentMenu();
  void ShowSessionLog();

  std::vector<Ref<DebugItem>> DynamicItems, StaticItems;  // shown anew in every frame, or when the server tells
  Ref<DebugButton> LogsButton, DebugMenuButton;
  Ref<DebugButton> CloseButton, CopyAccountIdButton, PlayAutomationButton;  // may be absent
  Ref<OnScreenLogConsole> logsConsole;
  Ref<DebugUnitTesting> UnitTesting;  // may be absent, too
  Ref<DebugSessionLog> SessionLog;
  Ref<SceneObject> SubMenu;
  Ref<DebugButton> SubMenuButton;  // the first one, of which the others are copies
  Ref<SceneObject> automatedPlay;  // plays while it is switched on

  Ref<ICasinoModel> casino;
  Ref<IDebugInfoModel> debugInfoModel;
  std::vector<Ref<DebugButton>> buttonList;
  bool shownThisFrame = false;
};

}  // namespace Vorq::Casino::Debug
