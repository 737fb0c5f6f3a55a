#pragma once

#include <typeindex>

#include "casino/lobby/CarouselItemData.h"
#include "casino/model/IEventData.h"
#include "casino/model/Registry.h"
#include "casino/model/widgets/IWidgetModel.h"
#include "casino/popups/PopupLayerComponentType.h"
#include "casino/toasts/IToastData.h"

namespace Vorq::Casino {

class CasinoHub;
class PopupCTAComponent;

// Where a tap or an event leads. The hub knows none of the features; each says in its own .cpp what is behind its
// buttons, tiles, toasts and events:
//
//   static const WidgetRoute button(WidgetType::Bingo, [](CasinoHub& hub) { hub.Launch("TriggerBingoPopup"); });
template <class Key, class... Subject>
class Route {
 public:
  using Handler = std::function<void(CasinoHub&, Subject...)>;

  Route(const Key& key, Handler handler) { Known().Add(key, std::move(handler)); }
  // Where it does not matter which one it was.
  Route(const Key& key, std::function<void(CasinoHub&)> handler) requires(sizeof...(Subject) > 0)
      : Route(key, Handler([handler](CasinoHub& hub, Subject...) { handler(hub); })) {}

  static bool Exists(const Key& key) { return Known().Find(key) != nullptr; }
  // False when there is nothing behind it yet.
  static bool Follow(const Key& key, CasinoHub& hub, Subject... subject) {
    const Handler* const route = Known().Find(key);
    if (route) (*route)(hub, subject...);
    return route != nullptr;
  }

 private:
  // A function, because routes register before main begins.
  static Registry<Key, Handler>& Known() {
    static Registry<Key, Handler> known;
    return known;
  }
};

// A button in the lobby's footer or beside a game.
using WidgetRoute = Route<WidgetType>;
// A tile of the lobby.
using TileRoute = Route<CarouselItemType, const CarouselItemData&>;
// The button of a popup that has no controller of its own. The popup closes with it.
using PopupRoute = Route<PopupLayerComponentType, PopupCTAComponent&>;
// A toast, by the name of the server's notice.
using ToastRoute = Route<std::string, const ToastData&>;

// What a feature does when the casino opens. Most listen to their model here.
class Opening {
 public:
  using Handler = void (*)(CasinoHub&);

  explicit Opening(Handler handler) { All().push_back(handler); }
  static std::vector<Handler>& All() {
    static std::vector<Handler> all;
    return all;
  }
};

// An event that is no popup: this happens when its turn has come.
//
//   static const EventRoute<LaunchGameEvent> launch(
//       [](CasinoHub& hub, const LaunchGameEvent& event) { hub.LaunchGame(event.GameId); });
template <class T = IEventData>
class EventRoute : public Route<std::type_index, const IEventData&> {
 public:
  explicit EventRoute(void (*present)(CasinoHub&, const T&))
      : Route(typeid(T),
              [present](CasinoHub& hub, const IEventData& event) { present(hub, dynamic_cast<const T&>(event)); }) {}
};

}  // namespace Vorq::Casino
