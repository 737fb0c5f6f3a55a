/*
 * Gives listeners one number for what a spin has won. One sender passes on the number under the
 * server's Total path; the other two listen to a WinsForwarder and add up the award values
 * themselves. Those two also send for an empty list, so listeners then get 0.
 */
#include "TotalWinSenders.h"

namespace Games::Shared {

static const Registered<TotalWinForwarder> registeredTotalWinForwarder;
static const Registered<CalculatedTotalWinSender> registeredCalculatedTotalWinSender;
static const Registered<FilteredTotalWinSender> registeredFilteredTotalWinSender;

std::vector<DataForwardingSetting> TotalWinForwarder::ForwarderSettings() const {
  return SpinOutcomeSettings("SpinResult\\Winnings\\Total");
}

void TotalWinForwarder::ForwardData(const INetworkData& networkData) {
  if (networkData) FireTotalWinReceived(networkData.GetLongData());
}

void CalculatedTotalWinSender::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, winTypesToIgnore, winNamesToIgnore));
}

void CalculatedTotalWinSender::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &CalculatedTotalWinSender::ForwardWinsHandler);
}

// Types must be equal, names only contain the entry: "Free" also leaves out "FreeSpins". Upper and
// lower case differ.
bool CalculatedTotalWinSender::Counts(const IWinData& win) const {
  const auto isIn = [&](const std::string& name) { return win.WinName.find(name) != win.WinName.npos; };
  return !std::count(winTypesToIgnore.begin(), winTypesToIgnore.end(), win.WinType) &&
         std::none_of(winNamesToIgnore.begin(), winNamesToIgnore.end(), isIn);
}

void CalculatedTotalWinSender::ForwardWinsHandler(const WinList& wins) {
  total = 0;
  for (const Counted<IWinData>& win : wins) {
    if (Counts(*win)) total += win->AwardValue;
  }
  // The sum is complete before it is sent, so a listener that asks Data() gets the same number.
  FireTotalWinReceived(total);
}

void FilteredTotalWinSender::Describe(Fields& fields) { fields(NAMED(winsForwarder, winFilter)); }

void FilteredTotalWinSender::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &FilteredTotalWinSender::ForwardWinsHandler);
}

void FilteredTotalWinSender::ForwardWinsHandler(const WinList& wins) {
  std::int64_t total = 0;
  // The filter is not asked about an empty list; the sum is 0 then.
  if (!wins.empty()) {
    for (const Counted<IWinData>& win : winFilter ? winFilter->AdjustWinsList(wins) : wins) total += win->AwardValue;
  }
  FireTotalWinReceived(total);
}

}  // namespace Games::Shared
