#pragma once

#include "casino/icons/ProfileImage.h"
#include "casino/model/features/ITournamentModel.h"
#include "engine/ui/LongList.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

// What a tournament pays, in a drawer beside its column.
namespace Vorq::Casino {

// Opens the drawer, and shows whether it is open.
class PaytableButton final : public Foundation::ImageButton {
 public:
  enum class PaytableButtonSkin { Open, Close };

  void Describe(Fields& fields) override;
  void SetButtonSkin(PaytableButtonSkin skin);

 private:
  ButtonSkin closeSkin;
};

// One of the first three, on the podium.
class PaytableLeaderboardEntry final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetPlayerData(const TournamentLeaderboardEntry& entry);
  void SetPayoutData(std::int64_t payout);

 private:
  Ref<Foundation::TextFieldWrapper> playerNameText, pointsText, prizeText;
  Ref<ProfileImage> profileImage;
  std::string initialPlayerNameString = "$Name", initialPointsString = "$Score", initialPrizeString = "%DT%";
};

// A place, or several, and the coins for it.
class PaytableListItem final : public ListRow {
 public:
  void UpdateViews(const TournamentPaytableEntry& model);

 protected:
  void CollectViews() override;

 private:
  Ref<Foundation::TextFieldWrapper> payoutText, rankText;
};

class PaytableScrollList final : public LongList {
 public:
  void Describe(Fields& fields) override;
  void SetData(const std::vector<TournamentPaytableEntry>& prizes);

 protected:
  ListRow& CreateViewsHolder(int) override { return MakeRow<PaytableListItem>(paytableListItem); }
  void UpdateViewsHolder(ListRow& row) override;

 private:
  Ref<SceneObject> paytableListItem;
  std::vector<TournamentPaytableEntry> data;
};

// It closes when the player touches anything else.
class PaytableDrawer final : public Foundation::SelfClosing<Foundation::AnimatedComponent> {
 public:
  void Describe(Fields& fields) override;

  void SetLeaderData(const std::vector<TournamentLeaderboardEntry>& leaders);
  void SetPaytableData(const std::vector<TournamentPaytableEntry>& payoutBuckets);

 protected:
  void Update() override;
  // Whoever pulls the list may let it go anywhere.
  bool CloseInput() const override { return Input::Released() && !isTouched; }

 private:
  Ref<PaytableLeaderboardEntry> firstPlace, secondPlace, thirdPlace;
  Ref<PaytableScrollList> scrollList;
  bool isTouched = false;  // the finger was put down on the drawer
};

}  // namespace Vorq::Casino
