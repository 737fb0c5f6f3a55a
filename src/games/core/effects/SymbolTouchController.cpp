#include "SymbolTouchController.h"

#include "games/core/flow/GameController.h"
#include "games/core/reels/symbols/Symbol.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<SymbolTouchController> registeredSymbolTouchController;
static const Registered<SymbolTouchAudio> registeredSymbolTouchAudio;

bool SymbolTouchEffectBase::Validate(const Symbol& symbol) const {
  return std::ranges::count(applicableSymbols, symbol.symbolName) > 0;
}

void SymbolTouchAudio::Describe(Fields& fields) {
  SymbolTouchEffectBase::Describe(fields);
  fields(NAMED(audio));
}

float SymbolTouchAudio::Perform(Symbol&) {
  audio->Play();
  return audio->clip ? audio->clip->Length() : 0;
}

void SymbolTouchController::Describe(Fields& fields) {
  fields(NAMED(pauseBetweenInput, reelContainer, idleCondition, buttons, touchEffects));
}

void SymbolTouchController::OnStarted() {
  for (size_t reel = 0; reel < buttons.size(); ++reel) {
    const auto& rows = buttons[reel].symbolButtons;
    for (size_t row = 0; row < rows.size(); ++row) {
      if (!rows[row]) continue;
      rows[row]->ButtonPressed.Add({this, [this, reel, row](const std::string&) {
                                      OnButtonPressed(static_cast<int>(reel), static_cast<int>(row));
                                    }});
    }
  }
  Watch(reelContainer->FirstReelStarted, &reelsSpinning, true);
  Watch(reelContainer->AllReelsStopped, &reelsSpinning, false);
  if (const Ref<GameController> game = GameController::Instance()) {
    Watch(game->StartingTransition, &transitioning, true);
    Watch(game->FinishedTransition, &transitioning, false);
    Watch(game->TakingControl);
    Watch(game->ReleasingControl);
    Watch(game->OnSceneControlChanged);
  }
  if (idleCondition) Watch(idleCondition->ConditionChangedEvent);
  Watch(ICasinoManager::Instance()->PopupQueueFinishedEvent);
  Watch(ICabinetManager::Instance()->WinRollupStartedEvent, &rollingUp, true);
  Watch(ICabinetManager::Instance()->WinRollupCompleteEvent, &rollingUp, false);
  EnableTouchInput(false);
}

template <class... Args>
void SymbolTouchController::Watch(Event<Args...>& event, bool* obstacle, bool value) {
  event.Add({this, [this, obstacle, value](Args...) {
               if (obstacle) *obstacle = value;
               CheckIdleChange();
             }});
}

bool SymbolTouchController::CanIdle() const {
  if (reelsSpinning || transitioning || rollingUp || !idleCondition.Passes()) return false;
  const auto casino = ICasinoManager::Instance();
  if (casino->PopupQueued() || casino->PopupActive()) return false;
  const Ref<GameController> game = GameController::Instance();
  return game && game->HasControl() && game->SceneHasControl() && game->AllowGameExit();
}

void SymbolTouchController::CheckIdleChange() {
  if (CanIdle()) {
    EnterIdle();
  } else {
    ExitIdle();
  }
}

void SymbolTouchController::EnterIdle() {
  if (!std::exchange(isIdle, true)) EnableTouchInput(true);
}

void SymbolTouchController::ExitIdle() {
  if (!isIdle) return;
  Cleanup();
  isIdle = false;
  EnableTouchInput(false);
}

void SymbolTouchController::EnableTouchInput(bool enable) const {
  for (const ReelInput& reel : buttons) {
    for (const auto& button : reel.symbolButtons) {
      if (button) button->Owner().SetActive(enable);
    }
  }
}

void SymbolTouchController::OnButtonPressed(int reelIndex, int symbolIndex) {
  if (ICasinoManager::Instance()->UIOverlayingGameWindow()) return;
  PerformSymbolTouchEffect(reelContainer->DisplayingSymbols().at(reelIndex).at(symbolIndex));
}

void SymbolTouchController::PerformSymbolTouchEffect(const Ref<Symbol>& symbol) {
  if (!symbol) return;
  const auto fits = [&](const auto& effect) { return effect && effect->Validate(*symbol); };
  const auto effect = std::ranges::find_if(touchEffects, fits);
  if (effect != touchEffects.end()) StartRoutine(PlayEffect(*effect, symbol));
}

Routine SymbolTouchController::PlayEffect(Ref<SymbolTouchEffectBase> effect, Ref<Symbol> symbol) {
  EnableTouchInput(false);
  activeEffect = effect;
  const float seconds = effect->Perform(*symbol);
  if (seconds > 0) co_await Seconds(seconds + std::max(pauseBetweenInput, 0.0f));
  if (activeEffect) activeEffect->Cleanup();
  activeEffect = nullptr;
  EnableTouchInput(true);
}

void SymbolTouchController::Cleanup() {
  StopRoutines();
  const Ref<SymbolTouchEffectBase> ending = std::exchange(activeEffect, nullptr);
  if (ending) ending->Cleanup();
}

}  // namespace Games::Shared
