#pragma once

// The lobby with its rooms, tiles and buttons.
namespace ServerCommands {

// What the client asks. The answer has the same name.
inline constexpr char ChangeRoom[] = "account/change/room";
inline constexpr char RefreshPromo[] = "account/promo/refresh";

// What is presented to the player, one after the other.
inline constexpr char DeeplinkIntoLocation[] = "DeeplinkIntoLocation";
inline constexpr char TriggerCarouselRoomsTutorial[] = "TriggerRoomsTutorial";

// New values.
inline constexpr char CarouselUpdate[] = "CarouselUpdate";
inline constexpr char CarouselZeroPositionUpdate[] = "CarouselZeroPositionUpdate";
inline constexpr char WidgetUpdate[] = "CasinoWidgetPanelUpdate";

}  // namespace ServerCommands
