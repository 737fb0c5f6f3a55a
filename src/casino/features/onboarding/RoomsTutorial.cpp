#include "base/commands/play/Carousel.h"
#include "casino/features/Feature.h"
#include "casino/hud/ITopHudController.h"
#include "casino/lobby/ICarouselController.h"
#include "casino/widgets/IWidgetControllers.h"

namespace Vorq::Casino {

// The server thinks that the player is ready for the other rooms. What else there is to tell comes first.
class TriggerCarouselRoomsTutorialEvent : public EventData {
 public:
  std::string Type() const override { return ServerCommands::TriggerCarouselRoomsTutorial; }
  float Priority() const override { return priority; }
  bool IsPopup() const override { return false; }
  bool ShowInGame() const override { return false; }
  bool ConsolidateEvent(const INetworkData&) override { return true; }
  void ParseData(const INetworkData&) override {}

 private:
  const float priority = EventPriority::EndOfQueue();
};
static const ServerEvent<TriggerCarouselRoomsTutorialEvent> tutorial(ServerCommands::TriggerCarouselRoomsTutorial);

static const EventRoute<TriggerCarouselRoomsTutorialEvent> start([](CasinoHub&,
                                                                    const TriggerCarouselRoomsTutorialEvent&) {
  ICarouselController::Instance()->DisableInteraction();
  ICasinoWidgetController::Instance()->DisableInteraction();
  IFooterController::Instance()->DisableInteraction();
  ITopHudController::Instance()->DisableInteraction();
  ICarouselController::Instance()->StartCarouselTutorial();
});

}  // namespace Vorq::Casino
