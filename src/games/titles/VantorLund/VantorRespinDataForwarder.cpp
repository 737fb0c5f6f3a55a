/*
 * Queues the respins that replies announce and hands out one for each spin. SetupForNextSpin moves
 * the front of the queue to ReelsToSpin, which stays empty for an ordinary free game, and
 * SpinRefused undoes that.
 */
#include "VantorRespinDataForwarder.h"

namespace Games::VantorLund {

static const Registered<VantorRespinDataForwarder> registeredVantorRespinDataForwarder;
static const Registered<VantorOverlayConditional> registeredVantorOverlayConditional;

void VantorRespinDataForwarder::ForwardData(const INetworkData& node) {
  const INetworkData marked = node["OverlayLocations"];
  // A reply without marks clears the old ones, and the listeners are told in either case.
  OverlayLocations = marked ? marked.GetIntArrayData() : Cells();
  InvokeOverlayDataReceived();
  if (const INetworkData reels = node["ReelsToSpin"]) reelsToSpinQueue.push_back(reels.GetIntArrayData());
}

void VantorRespinDataForwarder::SetupForNextSpin() {
  ReelsToSpin = CheckNextInQueue().value_or(Cells());
  if (ReelsInQueue()) reelsToSpinQueue.pop_front();
  InvokeRespinNextSpinSetup();
}

void VantorRespinDataForwarder::SpinRefused() {
  // It goes back to the front to keep the order. ReelsToSpin is emptied with it, so a second
  // refusal adds nothing.
  if (!ReelsToSpin.empty()) reelsToSpinQueue.push_front(std::exchange(ReelsToSpin, {}));
}

std::optional<Cells> VantorRespinDataForwarder::CheckNextInQueue() const {
  return ReelsInQueue() ? std::optional(reelsToSpinQueue.front()) : std::nullopt;
}

void VantorOverlayConditional::OnStarted() {
  if (!RespinDataForwarder) return;
  RespinDataForwarder->RespinOverlayDataReceived.Add(this, &VantorOverlayConditional::RespinOverlayDataReceived);
  RespinOverlayDataReceived(RespinDataForwarder->OverlayLocations);  // a game that opens may have them already
}

void VantorOverlayConditional::RespinOverlayDataReceived(const Cells& marked) {
  SetPasses(ReelIndex < 0 ? !marked.empty() : Contains(marked, ReelIndex));
}

}  // namespace Games::VantorLund
