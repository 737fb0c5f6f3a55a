#include "CasinoController.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "platform/Log.h"

// Who has the floor. Until he has finished, news and offers wait in the event queue.
namespace Vorq::Casino {

static constexpr double longestShow = 60;  // in seconds, of what ends by itself

bool CasinoController::IsCovered() const {
  const auto adverts = IIntegratedAdsProxy::Instance();
  return dialogController->DialogShown() || (adverts && adverts->IsPlaying());
}

// Nothing but the casino keeps the player from spinning.
bool CasinoController::IsGameIdle() const {
  return Scene() == ApplicationScene::Game && !state->SpinActive() && !state->GameSuppressingPopups() &&
         !IsPopupShowing();
}

// What lies in front comes first, and last what ends by itself.
CasinoController::FloorHolder CasinoController::WhoHasTheFloor() const {
  using enum FloorHolder;
  static const IAnimationOverlayController::Types balls = {AnimationOverlayType::BingoBallAwardedStream,
                                                           AnimationOverlayType::BingoPowerUpBallAwardedStream,
                                                           AnimationOverlayType::PetPowerUpExtraBingoBalls};
  if (IsCovered()) return DialogOrAdvert;
  if (IsPopupShowing()) return Popup;
  if (carousel->TutorialActive()) return Tutorial;
  if (Scene() == ApplicationScene::Lobby && topHud->MenuIsOpen()) return Menu;
  if (state->GameSuppressingPopups()) return Game;
  if (state->SpinActive()) return Spin;
  if (state->BlockingAnimationPlaying()) return Toast;
  if (casinoModel->WaitOnAnimation()) return Animation;
  return IAnimationOverlayController::Instance()->IsAnimationPlaying(balls) ? FlyingBalls : Nobody;
}

// Nobody has to say that he has finished: the next event comes, or the player has the dash back for which he has
// waited. Only a popup says so, because coins may cover the screen for a while after it.
void CasinoController::Update() {
  if (!isInitialized || Scene() == ApplicationScene::Login) return;
  const FloorHolder before = std::exchange(floorHolder, WhoHasTheFloor());
  if (floorHolder == before) return;
  longShow.Stop();
  if (floorHolder >= FloorHolder::Spin) longShow = StartRoutine(ReportLongShow());
  if (before != FloorHolder::Nobody && before != FloorHolder::Popup) ExecuteEventQueue();
}

// The player may be sitting in front of a dead dash.
Routine CasinoController::ReportLongShow() {
  co_await RealSeconds(longestShow);
  Platform::Log::Warning("News and spins have waited for a minute for this: " + std::string(NameOf(floorHolder)));
}

}  // namespace Vorq::Casino
