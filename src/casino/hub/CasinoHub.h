#pragma once

#include "casino/events/LaunchPopupEvent.h"
#include "casino/manager/ICasinoController.h"
#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

enum class CarouselRoomType;
enum class DialogType;
enum class FullScreenTransitionType;
enum class PopupLayerComponentType;
enum class TournamentType;
struct ProductData;

// The casino hub as the features see it. Where their buttons, tiles, toasts and events lead, they say in Routes.h.
class CasinoHub : public Component, public virtual ICasinoController {
 public:
  void Queue(const Counted<IEventData>& event) { Casino::Queue(event); }
  void Launch(const std::string& popup) { Queue(MakeCounted<LaunchPopupEvent>(popup)); }
  virtual void LaunchGame(const std::string& gameId, bool renderGlobalLoadingSpinner = false,
                          std::optional<TournamentType> tournament = {}) = 0;
  virtual void MakePurchase(const ProductData& product) = 0;
  // To another room of the lobby, out of a game as well.
  virtual void GoToRoom(CarouselRoomType room) = 0;
  virtual std::optional<PopupLayerComponentType> CurrentPopupType() const = 0;
  // The popup gives way to the next one while coins or balls cover the screen.
  virtual void ChangePopup(FullScreenTransitionType transition) = 0;
  virtual void ShowDialog(DialogType dialogType, bool autoHide = false, const std::string& displayMessage = {}) = 0;
  // What was presented is over: the next event has its turn, or the player has.
  virtual void GoOn() = 0;
  // What a spin has won for a feature sets out to it.
  Event<> SpinAwardsEvent;
  // The back key has been pressed. A feature that has a menu open beside the game closes it, and says so.
  Event<bool& /*closed*/> CloseMenuEvent;
};

}  // namespace Vorq::Casino
