#include "BetUpMessages.h"

#include <numeric>

#include "base/TakeValue.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Cabinet {

using Integration::ChildrenOf;
using Integration::TextOf;
using Integration::ValueOr;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<BetUpMessage> registeredBetUpMessage;
static const Registered<BetUpMessageController> registeredBetUpMessageController;

void BetUpMessage::Describe(Fields& fields) {
  fields("Animator", animator);
  fields("MessageContainer", messageContainer);
  fields("WaitTime", waitTime);
  fields("Clips", clips);
  fields("AnimationComplete", &BetUpMessage::AnimationComplete);
}

// The animator has triggers of these names, or else only states.
static void Start(Animator& animator, const char* wish, const char* other) {
  if (!animator.Controller() || !animator.Controller()->HasParameter(wish)) return animator.Play(wish);
  animator.Set(other, false);
  animator.Set(wish, true);
}

void BetUpMessage::Show() {
  messageContainer->SetActive(true);
  if (animator) Start(*animator, "Show", "Hide");
}

void BetUpMessage::Hide(bool hideImmediate) {
  if (hideImmediate || !Running() || !animator) {
    messageContainer->SetActive(false);
  } else if (messageContainer->Active()) {
    Start(*animator, "Hide", "Show");
  }
}

void BetUpMessage::OnDisabled() {
  if (messageContainer) messageContainer->SetActive(false);
}

float BetUpMessage::PauseWhilePlaying() const {
  return std::accumulate(clips.begin(), clips.end(), waitTime,
                         [](float sum, const Ref<Clip>& clip) { return sum + clip->length; });
}

void BetUpMessageController::Describe(Fields& fields) {
  fields(NAMED(betUpMessageContainer, dashButtonTypes));
  fields.Formerly("BetUpMessageContainer", betUpMessageContainer);
}

void BetUpMessageController::OnStarted() {
  const auto cabinet = ICabinetManager::Instance();
  if (!cabinet) return;
  cabinet->DisablePopupsEvent.Add(this, &BetUpMessageController::Pause);
  for (const DashButtonType type : dashButtonTypes) {
    for (const auto& button : cabinet->DashButtons()->GetButtons(type)) {
      button.As<DashButton>()->ClickEvent.AddUnique(this, &BetUpMessageController::DashButtonPressedHandler);
    }
  }
}

void BetUpMessageController::OnEnabled() {
  if (!isPaused && current) StartDelay(current->Pause());
}

Ref<BetUpMessage> BetUpMessageController::Load(const std::string& assetId) const {
  if (assetId.empty()) return nullptr;
  const auto prefab =
      Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle(Integration::AssetData::FromId(assetId));
  if (!prefab) return nullptr;
  const Ref<BetUpMessage> message = prefab->Copy(*betUpMessageContainer).Get<BetUpMessage>();
  if (message) message->Hide(true);
  return message;
}

void BetUpMessageController::SetData(const INetworkData& list) {
  if (!betUpMessageContainer) return;
  delay.Stop();
  for (const auto& child : betUpMessageContainer->Children()) child->Destroy();
  messages.clear();
  current = nullptr;
  for (const INetworkData& entry : ChildrenOf(list)) {
    messages.push_back(
        {ValueOr(entry["threshold"], 0), Load(TextOf(entry["aboveAssetId"])), Load(TextOf(entry["belowAssetId"]))});
    if (!current) current = messages.back().above ? messages.back().above : messages.back().below;
  }
  if (current && !isPaused) StartDelay(current->Pause());
}

void BetUpMessageController::StartDelay(float pause) {
  delay.Stop();
  if (Running()) delay = StartRoutine(ShowMessages(pause));
}

Routine BetUpMessageController::ShowMessages(float pause) {
  while (current) {
    co_await Seconds(pause);
    ShowNext();
    pause = current->PauseWhilePlaying();
  }
}

void BetUpMessageController::ShowNext() {
  current->Hide(true);
  for (size_t i = 0; i < messages.size(); ++i) {
    currentIndex = (currentIndex + 1) % messages.size();
    const Message& next = messages[currentIndex];
    const Ref<BetUpMessage>& message = currentBetIndex < next.threshold ? next.below : next.above;
    if (!message) continue;
    current = message;
    const auto dash = ICabinetManager::Instance()->GetCurrentDashConfiguration();
    if (dash.AutoPlayEnabled || dash.FreePlay) return;
    current->Show();
    return OnPlay();
  }
}

void BetUpMessageController::Hide(bool hideImmediate) {
  if (!current) return;
  current->Hide(hideImmediate);
  if (!isPaused) StartDelay(current->Pause());
}

void BetUpMessageController::Pause() {
  isPaused = true;
  delay.Stop();
  if (current) current->Hide(false);
}

void BetUpMessageController::Resume() {
  if (!std::exchange(isPaused, false)) return;
  if (current) StartDelay(current->Pause());
}

}  // namespace Vorq::Cabinet
