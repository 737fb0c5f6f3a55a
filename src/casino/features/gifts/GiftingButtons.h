#pragma once

#include "casino/buttons/FacebookButton.h"
#include "foundation/buttons/SkinnableButton.h"

// What stands around the list of gifts.
namespace Vorq::Casino {

// Does for all rows what the player could do for each.
class ProcessAllButton final : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  enum class ProcessAllButtonSkin { AskAll, CollectAll, GiftAll, InviteAll };
  void SetButtonSkin(ProcessAllButtonSkin skin);

 protected:
  // How many there were is known only to the popup, which tells the server.
  void OnInputClick() override;

 private:
  ButtonSkin askAllSkin, collectAllSkin, inviteAllSkin;
};

class SelectAllButton final : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  enum class SelectAllButtonSkin { DeselctAll, SelectAll };
  void SetButtonSkin(SelectAllButtonSkin skin);

 private:
  ButtonSkin deselctAll;
};

// A panel over the list that is as high as the gifts leave room for.
class GiftingOverlay : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(sizeAnimator)); }
  void SetHeight(int numGifts);

 protected:
  void OnEnabled() override { SetHeight(currentGiftCount); }

 private:
  Ref<Animator> sizeAnimator;
  int currentGiftCount = 0;
};

// Asks the player to let the casino see his friends.
class FacebookPermissionsOverlay final : public GiftingOverlay {
 public:
  void Describe(Fields& fields) override;
  Event<> UpdatePermissionsEvent;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ClickHandler(Foundation::IAnalyticButton&) { UpdatePermissionsEvent(); }
  Ref<Foundation::AnalyticButton> permissionsButton;
};

// Asks him to connect with the social network.
class FacebookConnectOverlay final : public GiftingOverlay {
 public:
  void Describe(Fields& fields) override;
  void SetCoinAmount(std::int64_t coins) {
    if (connectButton) connectButton->SetCoinAmount(coins);
  }
  void SetAccountMerged(bool merged) { SetFacebookState(merged); }
  void SetFacebookState(bool merged) {
    if (connectButton) connectButton->SetState(merged);
  }
  Event<> FacebookConnectEvent;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ClickHandler(Foundation::IAnalyticButton&) { FacebookConnectEvent(); }
  Ref<FacebookButton> connectButton;
};

}  // namespace Vorq::Casino
