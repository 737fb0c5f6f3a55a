#pragma once

#include "PopupComponentController.h"

namespace Vorq::Casino {

// Says which controller stands behind a popup. The controller's .cpp names the event that opens it, or the type that it
// shares with others:
//
//   static const PopupControllerFor<TournamentGameListPopupController> gameList("TriggerTournamentGameListPopup");
//   static const PopupControllerFor<CasinoStorePopupController> store(PopupLayerComponentType::CasinoStore);
template <class T>
class PopupControllerFor;

using MakePopupController = Owned<PopupComponentController> (*)();
void RegisterPopupController(PopupLayerComponentType type, MakePopupController make);
void RegisterPopupController(const std::string& eventType, MakePopupController make);

template <class T>
class PopupControllerFor {
 public:
  explicit PopupControllerFor(const auto& key) {
    RegisterPopupController(key, [] { return Owned<PopupComponentController>(Make<T>()); });
  }
};

}  // namespace Vorq::Casino
