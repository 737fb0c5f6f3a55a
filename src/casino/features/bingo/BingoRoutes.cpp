#include "BingoEvents.h"
#include "base/commands/play/Bingo.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/features/IBingoModel.h"

// The ways into the bingo hall, and out of it.
namespace Vorq::Casino {

static constexpr char hall[] = "TriggerBingoPopup";

static const PlainServerEvent hallOpens(ServerCommands::TriggerTazzleBingoUnlocked,
                                        {.priority = EventPriority::TriggerBingoPopup,
                                         .repeat = Repeat::RenewsAndStays});

class TriggerTazzleBingoBallsAddedPopupEvent final : public ServerEventData {
 public:
  TriggerTazzleBingoBallsAddedPopupEvent()
      : ServerEventData(ServerCommands::TriggerTazzleBingoBallsAddedPopup, EventPriority::TriggerBingoPopup,
                        Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["bingoUnlocked"], BingoUnlocked);
    TakeValue(data["bingoUnlockLevel"], BingoUnlockLevel);
    const INetworkData balls = data["bingoBallsAdded"], powerUpBalls = data["powerUpBallsAdded"];
    Message = balls ? "I+" + std::to_string(balls.GetIntData()) : "";
    if (powerUpBalls) Message += " L+" + std::to_string(powerUpBalls.GetIntData());
  }

  bool BingoUnlocked = false;
  int BingoUnlockLevel = 0;
  std::string Message;  // "I+5 L+2": the letters are pictures of balls
};
static const ServerEvent<TriggerTazzleBingoBallsAddedPopupEvent> bingoBalls(
    ServerCommands::TriggerTazzleBingoBallsAddedPopup);

// In the last round the lights go out.
static std::optional<Integration::AssetData> View() {
  const bool isBlackout = ICasinoModel::Instance()->BingoModel()->CurrentState() == BingoState::BlackoutBonusGame;
  return Integration::AssetData::FromId(isBlackout ? "casino_bingo_blackout/Popup_Bingo_Blackout"
                                                   : "casino_bingo/Popup_Bingo");
}
static const NamedPopup popup(hall, {.viewNow = View, .priority = EventPriority::TriggerBingoPopup});

static void Open(CasinoHub& hub) {
  if (ICasinoModel::Instance()->BingoModel()->Unlocked()) hub.Launch(hall);
}
static const WidgetRoute button(WidgetType::Bingo, Open);
static const PopupRoute welcome(PopupLayerComponentType::OnboardingTazzleBingo, Open);

static const PopupContent<TriggerTazzleBingoBallsAddedPopupEvent> balls(
    PopupLayerComponentType::BingoBallsAdded,
    [](PopupCTAComponent& popup, const TriggerTazzleBingoBallsAddedPopupEvent& event) {
      popup.SetText("Message", event.Message, true);
      const auto bingo = ICasinoModel::Instance()->BingoModel();
      const bool isLocked = !event.BingoUnlocked && !bingo->Unlocked();
      const int level = event.BingoUnlockLevel > 0 ? event.BingoUnlockLevel : bingo->UnlockLevel();
      popup.ShowText("Disclaimer", isLocked);
      if (isLocked) popup.SetText("Disclaimer", std::to_string(level), true);
      popup.SetText("Button", event.BingoUnlocked ? "PLAY BINGO" : "OK");
    });

static const PopupRoute play(PopupLayerComponentType::BingoBallsAdded, [](CasinoHub& hub) {
  if (ICasinoModel::Instance()->BingoModel()->BingoUnlockedOnAward()) Open(hub);
});

static const ServerEvent<TriggerBingoExtraChanceOfferPopupEvent> moreTime(
    ServerCommands::TriggerTazzleBingoExtraChancePopup);

// Nobody is stopped between two spins for it: it waits until he is home.
static void OfferTime(CasinoHub& hub) {
  const auto open = hub.CurrentPopupType();
  if (open == PopupLayerComponentType::Bingo || open == PopupLayerComponentType::BingoExtraChanceOffer) return;
  const auto offer = MakeCounted<TriggerBingoExtraChanceOfferPopupEvent>(true);
  offer->SetShowInGame(false);
  hub.Queue(offer);
}

static void BringCoins(CasinoHub& hub, const Rect& from) {
  IAnimationOverlayController::Instance()->BringCoins(from);
  hub.UpdateCoinBalance(2);
}

// Who was signed out in the middle of a bonus has left the hall when it is paid.
static void ShowLateCoins(CasinoHub& hub) {
  const auto model = ICasinoModel::Instance();
  const bool isInLobby = model->ApplicationStateModel()->CurrentScene() == ApplicationScene::Lobby;
  if (isInLobby && !hub.CurrentPopupType() && !model->EventQueueModel()->NextEventIsPopup()) hub.UpdateCoinBalance(2);
}

// Balls cover the screen while the hall changes. What is more urgent comes before that.
static void ChangeHalls(CasinoHub& hub) {
  const auto next = ICasinoModel::Instance()->EventQueueModel()->GetNextQueuedEvent(false);
  if (next && next->Type() == hall) return hub.ChangePopup(FullScreenTransitionType::BingoBallShower);
  hub.Queue(MakeCounted<ForceCloseCurrentPopupEvent>());
}

static const Opening opening([](CasinoHub& hub) {
  const auto model = ICasinoModel::Instance()->BingoModel();
  model->ExtraChanceOffer.Add({&hub, [&hub] { OfferTime(hub); }});
  model->CoinsCollected.Add({&hub, [&hub](const Rect& from) { BringCoins(hub, from); }});
  model->DataUpdateEvent.Add({&hub, [&hub] { ShowLateCoins(hub); }});
  model->ForceCloseBingoPopup.Add({&hub, [&hub] { ChangeHalls(hub); }});
});

}  // namespace Vorq::Casino
