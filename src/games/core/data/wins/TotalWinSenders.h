#pragma once

#include "IWinsListModifier.h"
#include "WinsForwarder.h"
#include "games/core/data/IDataForwarderPathSettings.h"

namespace Games::Shared {

// The total as the server states it, of the last spin when a game opens and of each new one.
class TotalWinForwarder : public TotalWinSenderBase,
                          public virtual IDataForwarder,
                          public virtual IDataForwarderPathSettings {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& networkData) override;
};

// The total of some of the wins.
class CalculatedTotalWinSender : public TotalWinSenderBase, public virtual IDataContainer<std::int64_t> {
 public:
  void Describe(Fields& fields) override;

  std::int64_t Data() const override { return total; }

  Ref<WinsForwarder> winsForwarder;
  std::vector<WinType> winTypesToIgnore;
  std::vector<std::string> winNamesToIgnore;  // or parts of names

 protected:
  void OnCreated() override;

 private:
  void ForwardWinsHandler(const WinList& wins);
  bool Counts(const IWinData& win) const;

  std::int64_t total = 0;
};

// The total of the wins that a filter lets through.
class FilteredTotalWinSender : public TotalWinSenderBase {
 public:
  void Describe(Fields& fields) override;

  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winFilter;

 protected:
  void OnStarted() override;

 private:
  void ForwardWinsHandler(const WinList& wins);
};

}  // namespace Games::Shared
