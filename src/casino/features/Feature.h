#pragma once

// What a feature plugs itself in with. Nothing outside of its folder has to know it; its .cpp files say, wherever it
// reads best:
//
//   // What the server's messages tell of it, for itself or for others, too
//   static const OwnModel<PiggyModel> model;
//   static const ModelFor<IBingoModel, BingoModel> model;
//   // What the server has the casino present, and what stands behind the popup
//   static const ServerEvent<BallsAddedEvent> balls(ServerCommands::TriggerTazzleBingoBallsAddedPopup);
//   static const PopupControllerFor<BallsAddedController> popup(ServerCommands::TriggerTazzleBingoBallsAddedPopup);
//   // A popup that others open by its name
//   static const NamedPopup bingo("TriggerBingoPopup", {.view = "casino_bingo/Popup_Bingo"});
//   // What a popup says that needs no controller
//   static const PopupContent<BallsAddedEvent> text([](PopupCTAComponent& popup, const BallsAddedEvent& event) { ...
//   });
//   // Where the button leads in all popups of a type
//   static const PopupRoute info(PopupLayerComponentType::BingoBallsAdded, [](CasinoHub& hub) { ... });
//   // An event that is no popup, a button, a tile
//   static const EventRoute<BallEvent> ball([](CasinoHub& hub, const BallEvent& event) { ... });
//   static const WidgetRoute button(WidgetType::Bingo, [](CasinoHub& hub) { hub.Launch("TriggerBingoPopup"); });
//   static const TileRoute tile(CarouselItemType::PromoSpinAndWin, [](CasinoHub& hub) { ... });
//   // A toast, which the server sends with player.Notify(), and what a tap on it does. Its view in casino_toasts/ has
//   // the template "ToastMessage"
//   static const ServerToast<ReceivedToastData> gift(ServerCommands::GiftReceived, "Toast_Gifting_GiftReceived");
//   static const ToastRoute collect(ServerCommands::GiftReceived, [](CasinoHub& hub) { ... });
//   // What it listens to
//   static const Opening opening([](CasinoHub& hub) { ... });
//
// Each button, tile and popup belongs to one feature. When two want the same, the app says so and does not start.
//
// Only names stand elsewhere: what the server calls it all in a header of the feature's own below base/commands/, and
// what other features may ask it in one below casino/model/features/. Only those include them who speak of it. A popup
// needs no PopupLayerComponentType of its own; these are for what many share, and half of the casino compiles with
// them. A new kind of tile does need its CarouselItemType, and beside those the server's name for it.
//
// In the last minutes of a tournament, news that bring no coins are dropped. Those that have to come stand in
// events/TournamentPeace.cpp.
// practice/server/Feature.h is the server's side of it.
#include "casino/events/server/ServerEventData.h"
#include "casino/hub/CasinoHub.h"
#include "casino/hub/Routes.h"
#include "casino/model/DataUpdateModel.h"
#include "casino/popups/CTAPopupController.h"
#include "casino/popups/PopupControllerFor.h"
#include "casino/toasts/ToastKinds.h"
#include "casino/toasts/ToastQueueModel.h"
