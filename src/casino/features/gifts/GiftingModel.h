/*
 * Declares the model that turns server messages into lists of gifts and offers the day's counts
 * and the state of the tooltip. Rows handed to AwaitAnswer are locked until the server answers or
 * refuses, time runs out or the caller gives up.
 */
#pragma once

#include "GiftListItems.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

// Knows the friends, what they have sent, and how much of it the player may take today.
class GiftingModel final : public DataExpirationModel, public virtual IGiftingModel {
 public:
  // AddGift compares the type of a gift with these texts, so they must match the server's to the
  // letter. Name and text differ for the invitations.
  static constexpr char CasinoGift[] = "CasinoGift";
  static constexpr char Gift[] = "Gift";
  static constexpr char HelpGift[] = "HelpGift";
  static constexpr char HelpRequest[] = "HelpRequest";
  static constexpr char InviteReward[] = "Invite";
  static constexpr char InviteAcceptedReward[] = "InviteAccepted";
  static constexpr char MysteryBonus[] = "MysteryBonus";
  static constexpr char ReferralRewardAccepted[] = "ReferralRewardAccepted";

  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override;

  int GiftsCollected() const override { return giftsCollected; }
  int GiftsCollectedLimit() const override { return giftsCollectedLimit; }
  int AvailableGifts() const override { return availableGifts; }
  GiftingToolTipState ToolTipState() const override { return toolTipState; }
  void AwaitAnswer(const GiftList& items) override;
  void GiveUpWaiting() override;

 protected:
  void OnStarted() override;
  void Update() override;
  void HandleDataExpiration() override;

 private:
  void TakeGifting(const INetworkData& gifting);
  void TakeFriends(const std::vector<INetworkData>& friends);
  void AddGift(const INetworkData& gift);
  // Defined in the .cpp, so it can be used only there.
  template <class Item>
  void Add(GiftList& list, const INetworkData& gift);
  void AddMysteryBonus(const INetworkData& gift);

  void TakeCollectReply(const INetworkData& data);
  void TakeResults(const std::string& command, const std::vector<INetworkData>& results);
  // True if a row was really there to be taken.
  bool Collected(const INetworkData& result);
  void TakeAdReward(const INetworkData& data);
  void ReplyErrorHandler(const INetworkData& message);
  // The server has answered.
  void Settle(const std::string& itemId, bool isSentGift, bool success);

  bool MayBeTaken(const BaseFriendListItemModel& item) const;
  void ResetCasinoGift();
  void AwaitChange(std::int64_t time);
  void Sort();
  void CountGifts();
  void FindWhoCanBeThanked();
  void Changed();

  // giftsCollected is the limit minus what the server still allows; the reward of an advert adds
  // one.
  int giftsCollected = 0, giftsCollectedLimit = 0, availableGifts = 0;
  GiftingToolTipState toolTipState = GiftingToolTipState::Disabled;
  struct Awaited {
    // The same object that the list holds, so a change to it shows there at once.
    Counted<BaseFriendListItemModel> item;
    double until;   // the server has time to answer
    bool selected;  // by the player
  };
  // It may be tried again, as it was.
  void GiveBack(const Awaited& refused) const;
  void Release(const std::function<bool(const Awaited&)>& isOver);
  std::vector<Awaited> awaited;
};

}  // namespace Vorq::Casino
