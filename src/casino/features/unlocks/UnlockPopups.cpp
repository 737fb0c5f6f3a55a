/*
 * Turns two server messages, about a new tournament and a new room, into events, and lets one
 * popup class show either of them. RoomUnlockedPopup copies the destination out of the event in
 * SetData, and the route for RoomUnlocked later calls Enter to take the player there.
 * GameUnlockedPopup stands apart: it has two buttons that may both lead to sharing, and a flag
 * remembers which was pressed until the share is dealt with.
 */
#include "base/commands/play/Levels.h"
#include "base/commands/play/Tournaments.h"
#include "casino/features/Feature.h"
#include "casino/lobby/ICarouselController.h"

// The player has come far enough for another game, or another room.
namespace Vorq::Casino {

class TournamentUnlockedEvent final : public ServerEventData {
 public:
  TournamentUnlockedEvent() : ServerEventData(ServerCommands::TournamentUnlocked, EventPriority::TournamentUnlocked) {}
  bool ExitScene() const override { return true; }
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    // The base class has read the message by now. The fixed view is only a fallback for when that
    // left no asset.
    if (!assetData) SetView("casino_tournaments/Popup_Onboarding_BrimVoltTrellVane");
    SetBundle("casino_tournaments");
    // Without a room in the message the default, Tournament, stays.
    if (const INetworkData room = data["room"]) RoomType = ConvertRoomStringToCarouselRoomType(TextOf(room));
    TournamentType = TournamentTypes::ConvertTypeStringToEnum(TextOf(data["tournament"]));
  }

  CarouselRoomType RoomType = CarouselRoomType::Tournament;
  Casino::TournamentType TournamentType = Casino::TournamentType::None;
};
static const ServerEvent<TournamentUnlockedEvent> tournament(ServerCommands::TournamentUnlocked);

class RoomUnlockedEvent final : public ServerEventData {
 public:
  RoomUnlockedEvent() : ServerEventData(ServerCommands::RoomUnlocked, EventPriority::RoomUnlocked) {}
  bool ExitScene() const override { return true; }
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    SetView("casino_onboarding_highlimitroom/Popup_Onboarding_HighLimitRoom");
    RoomType = ConvertRoomStringToCarouselRoomType(TextOf(data["room"]));
  }

  CarouselRoomType RoomType = CarouselRoomType::Lobby;
};
static const ServerEvent<RoomUnlockedEvent> room(ServerCommands::RoomUnlocked);

class RoomUnlockedPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("DismissButton", dismissButton);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    // Either event may arrive here. A room event leaves tournamentType alone, a tournament event
    // sets both fields.
    if (const auto room = eventData.As<RoomUnlockedEvent>()) roomType = room->RoomType;
    if (const auto tournament = eventData.As<TournamentUnlockedEvent>()) {
      roomType = tournament->RoomType;
      tournamentType = tournament->TournamentType;
    }
  }
  void Enter(CasinoHub& hub) const {
    hub.GoToRoom(roomType);
    // Its tile may lie beyond the edge of the screen.
    const std::string tile = TournamentTypes::ConvertTournamentTypeEnumToString(tournamentType);
    ICarouselController::Instance()->MoveTo(tile, true);
  }

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    if (dismissButton) dismissButton->ClickEvent.Add(this, &RoomUnlockedPopup::CloseClickHandler);
  }

 private:
  Ref<Foundation::AnalyticButton> dismissButton;
  CarouselRoomType roomType = CarouselRoomType::Lobby;
  TournamentType tournamentType = TournamentType::None;
};
static const Registered<RoomUnlockedPopup> registeredRoomUnlockedPopup;

static const PopupRoute enter(PopupLayerComponentType::RoomUnlocked, [](CasinoHub& hub, PopupCTAComponent& popup) {
  // The route hands over the base type, so the cast finds out whether this popup knows a room to
  // enter. Another kind is ignored.
  if (const auto news = dynamic_cast<RoomUnlockedPopup*>(&popup)) news->Enter(hub);
});

// The player may go there at once, or only let his friends know.
class GameUnlockedPopup final : public PopupCTALaunchGameComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTALaunchGameComponent::Describe(fields);
    fields("DismissButton", dismissButton);
  }

 protected:
  void OnCreated() override {
    PopupCTALaunchGameComponent::OnCreated();
    if (dismissButton) dismissButton->ClickEvent.Add(this, &GameUnlockedPopup::DismissHandler);
  }
  void CTAClickHandler(Foundation::IAnalyticButton& button) override {
    // Set before the base handler runs, so that DispatchCTAClickEvent already finds it if the call
    // leads there.
    launchGameAfterShare = true;
    PopupCTALaunchGameComponent::CTAClickHandler(button);
  }
  bool AttemptToShareContent() override {
    // The button is disabled before the share is tried, whichever button began it, so that it is
    // not pressed again meanwhile.
    if (dismissButton) dismissButton->Disable();
    return PopupCTALaunchGameComponent::AttemptToShareContent();
  }
  // Who has only let his friends know stays where he is.
  void DispatchCTAClickEvent() override {
    if (!launchGameAfterShare) return CloseClickHandler(*dismissButton);
    PopupCTALaunchGameComponent::DispatchCTAClickEvent();
  }

 private:
  // If there is a checkbox and AttemptToShareContent returns true, the popup stays open, and
  // closing it is left to DispatchCTAClickEvent, which sees the flag set to false here. With no
  // checkbox, or when nothing is shared, it closes at once.
  void DismissHandler(Foundation::IAnalyticButton& button) {
    launchGameAfterShare = false;
    const bool isSharing = shareCheckbox && AttemptToShareContent();
    if (!isSharing) CloseClickHandler(button);
  }

  Ref<Foundation::AnalyticButton> dismissButton;
  // Tells DispatchCTAClickEvent what to do after a share: true launches the game, false just
  // closes the popup.
  bool launchGameAfterShare = false;
};
static const Registered<GameUnlockedPopup> registeredGameUnlockedPopup;

}  // namespace Vorq::Casino
