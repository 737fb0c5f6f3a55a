#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/powerhit/ChosenBet.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/reels/SpinMoments.h"

namespace Games::Shared {

// Wilds that lie over the reels for several spins, and are others for each bet. This class knows when something happens
// to them; a subclass says what:
//
//   void Beetles::EndLastSpin() { CountDown(); }            // the reels turn
//   void Beetles::ShowReply() { LandOrFlyAway(next); }      // now, too, and the reply is there
//   void Beetles::ShowAtRest() { Place(shown); }            // at once: a spin was refused, and all is as before
//   void Beetles::ShowBet(int betStop) { … }                // the player has chosen another bet
//
//   void Beetles::BeetlesReceived(const Places& places) { next = places, TakeReply(); }
class LastingWilds : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, canChangeBetStop)); }

  void AllDataForwarded(const std::string& command) override;
  // Whether that has been so in this spin.
  bool ReplyIsShown() const { return replyIsShown; }

  Ref<ReelContainer> reelContainer;
  bool canChangeBetStop = true;  // not in free games: there they belong to the games

 protected:
  void OnCreated() override;

  void TakeReply() { spin->TakeReply(); }
  // Begins by itself with the spin. Whoever changes them before the reels turn calls it: the spin may still be refused.
  void AwaitReply();
  // A reel leaves with what it shows. What stays has to lie over it by now.
  virtual void CoverReels() {}
  virtual void EndLastSpin() = 0;
  virtual void ShowReply() = 0;
  virtual void ShowAtRest() = 0;
  virtual void ShowBet(int betStop) {}

  // Puts a wild on the reel, which takes it along in the next spin. Nothing happens where there is no such place.
  void LeaveOnReel(int reel, int row, const std::string& symbolName) const;
  // What the reel shows there. Empty where there is no such place.
  Ref<Symbol> SymbolAt(int reel, int row) const;

  // Which bet the player has chosen.
  int BetStop() const { return bet->Stop(); }

 private:
  void SpinBegins();
  void ReplyIsDue();
  void BetChanged(int betStop);
  Routine PutBackWithoutReply();

  const Owned<SpinMoments> spin = Make<SpinMoments>();
  const Owned<ChosenBet> bet = Make<ChosenBet>();
  RoutineHandle watching;
  bool replyIsShown = false;
  bool isOpen = false;  // all that the machine says of itself is known
};

}  // namespace Games::Shared
