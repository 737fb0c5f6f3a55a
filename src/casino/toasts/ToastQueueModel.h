#pragma once

#include "IToastQueueModel.h"
#include "casino/model/CoinTicket.h"
#include "casino/model/DataUpdateModel.h"

namespace Vorq::Casino {

// Makes toasts from the server's notices, and drops those that the player can do nothing with any more.
class ToastQueueModel : public DataUpdateModel, public virtual IToastQueueModel {
 public:
  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override {
    Remove([](const ToastData&) { return true; });
  }

  bool ToastsQueued() const override { return !toastQueue.empty(); }
  std::int64_t TotalCoinsFromQueuedToasts() const override;
  void AddToastDataToQueue(const ToastData& toastData) override;
  std::optional<ToastData> GetNextToastData() override;
  void RemoveToasts(const std::string& type) override { Remove(IsOf(type)); }

  // Makes the toast for a notice of the server. Empty when it is not worth one.
  using MakeToast = std::function<Counted<IToastData>(const INetworkData& data)>;
  static void RegisterToast(const std::string& notice, MakeToast make, const std::string& view);

 protected:
  void OnStarted() override;

 private:
  // False when it makes no toast.
  bool TakeNotification(const std::string& notice, const INetworkData& data);
  static Condition IsOf(const std::string& type);
  void Remove(const Condition& isOver);
  void GiftingModelUpdateHandler();
  void PlayerModelUpdateHandler();

  std::vector<ToastData> toastQueue;
  const CoinTicket coins{[this] { return TotalCoinsFromQueuedToasts(); }};
};

// Says which toast a notice of the server makes, and in which view it is shown unless it names one itself:
//
//   static const ServerToast<LevelUpToastData> levelUp(ServerCommands::LevelUp, "Toast_LevelUp");
template <class T>
class ServerToast {
 public:
  // Some notices do not concern every player.
  using Condition = bool (*)(const INetworkData& data);

  explicit ServerToast(const std::string& notice, const std::string& view = "", Condition concerns = nullptr) {
    const auto make = [=](const INetworkData& data) -> Counted<IToastData> {
      if (concerns && !concerns(data)) return {};
      if constexpr (std::constructible_from<T, const INetworkData&>) {
        return MakeCounted<T>(data);
      } else {
        return MakeCounted<T>();
      }
    };
    ToastQueueModel::RegisterToast(notice, make, view);
  }
};

}  // namespace Vorq::Casino
