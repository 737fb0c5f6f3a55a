#include "RestingButton.h"

#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

static constexpr float longestRest = 10;  // seconds: the timeout. An answer may have been damaged on its way

// Stands beside a button from its first rest on.
class RestingButton final : public Component {
 public:
  bool Begin(Foundation::AnalyticButton& resting, std::string_view command) {
    if (!awaited.empty() && !resting.EnabledState()) return false;
    button = &resting;
    awaited = command;
    button->Disable();
    const auto casino = ICasinoModel::Instance();
    casino->NetworkDataReceivedEvent.AddUnique(this, &RestingButton::MessageHandler);
    casino->NetworkDataErrorEvent.AddUnique(this, &RestingButton::MessageHandler);
    waiting.Stop();
    waiting = StartRoutine(GiveUp());
    return true;
  }

 protected:
  void OnDisabled() override { End(); }

 private:
  // With a lost line the answer may have got lost, too.
  void MessageHandler(const INetworkData& message) {
    const std::string command = Integration::TextOf(message["command"]);
    if (command == awaited || command == ServerCommands::AuthenticateUser) End();
  }
  Routine GiveUp() {
    co_await RealSeconds(longestRest);
    End();
  }
  void End() {
    waiting.Stop();
    if (!std::exchange(awaited, {}).empty() && button) button->Enable();
  }

  Ref<Foundation::AnalyticButton> button;
  std::string awaited;
  RoutineHandle waiting;
};

bool RestUntilAnswered(Foundation::AnalyticButton& button, std::string_view command) {
  const auto known = button.Get<RestingButton>();
  return (known ? *known : button.Owner().Add<RestingButton>()).Begin(button, command);
}

}  // namespace Vorq::Casino
