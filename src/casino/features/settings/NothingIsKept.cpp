#include "casino/events/LaunchPopupEvent.h"
#include "casino/features/Feature.h"
#include "platform/storage/KeptFile.h"

namespace Vorq::Casino {

static constexpr char notice[] = "TriggerNothingIsKeptPopup";
static const NamedPopup popup(notice, {.view = "casino_carousel/Popup_NothingIsKept"});

// Tells the player once when his device keeps nothing of what he does. He can play on.
class KeepingWatch final : public Component {
 public:
  void Begin(CasinoHub& hub) { StartRoutine(Tell(&hub)); }

 private:
  Routine Tell(Ref<CasinoHub> hub) {
    co_await Until([] { return Platform::KeptFile::hasFailed; });
    hub->Launch(notice);
  }
};
static const Opening watches([](CasinoHub& hub) { hub.Owner().Add<KeepingWatch>().Begin(hub); });

}  // namespace Vorq::Casino
