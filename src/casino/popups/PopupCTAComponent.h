#pragma once

#include "PopupComponent.h"
#include "casino/buttons/Checkbox.h"
#include "casino/dialogs/GenericDialog.h"
#include "casino/model/CoinTicket.h"
#include "casino/model/IEventData.h"
#include "casino/shelves/ProductDetails.h"
#include "casino/store/ProductData.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/ScreenDim.h"
#include "engine/text/TextInput.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/texts/TallyMeter.h"

namespace Vorq::Casino {

// A popup with a button that does what the popup is about: collect, buy, play now, try again.
//
// Everything else that such popups have in common is there where the content has a place for it: texts that the
// controller fills by their keys, coins that count up, the time that an offer lasts, a field to type in.
class PopupCTAComponent : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  // What the popup is about. With an address to share it, the player may let his friends know.
  virtual void SetData(const Counted<IEventData>& eventData);
  void SetShareUrl(const std::string& url) { shareUrl = url; }

  // Fills one of the texts that the content names, in place of "%DT%". A required one that is missing is reported.
  void SetText(const std::string& id, const std::string& value, bool required = false);
  // One token after the other; the first call begins anew.
  void SetText(const std::string& id, const std::string& placeholderString, const std::string& value, bool initialize);
  // With all that stands around it.
  void ShowText(const std::string& id, bool show);

  // The coins that the popup brings: those of its event, unless the controller knows better. They count up when it is
  // shown, or when the controller says so.
  void SetCoinAwardAmount(std::int64_t value) { coinAwardAmount = value; }
  std::int64_t CoinAwardAmount() const { return coinAwardAmount; }
  void PlayCoinBalanceAnimation();
  // They come with its button, even when those of a win still fly.
  void KeepCoinsUntilItCloses(std::int64_t coins) { keptCoins = coins; }
  // False when a game has counted them already: none fly.
  bool BringsItsCoins() const { return bringsItsCoins; }
  bool CountsCoins() const { return tallyMeter && tallyMeter->RollupActive(); }

  // Until when it is true, in milliseconds of the server's clock.
  void SetExpirationTime(std::int64_t timestamp);

  // What it sells.
  void SetProductData(const Casino::ProductData& product);
  const Casino::ProductData& ProductData() const { return productData; }

  std::string TextEntry() const { return textInputField ? textInputField->Text() : ""; }
  void SetFocusToInput();
  // What was typed cannot be used.
  void ShowErrorMessageDialog();

  // The button has asked this of the server, and rests until the answer. False when it rests already.
  bool RestUntilAnswered(std::string_view command);
  // From where coins fly that the button brings: from the whole popup, when that has other buttons. In the world.
  Rect CTAButtonBounds() const { return (CTAButton ? CTAButton->Owner() : Owner()).EnsureRect().WorldRect(); }
  // Where pictures go that belong to the event.
  Ref<SceneObject> DynamicImageContainer() const { return imageContainer; }

  using PopupComponent::Show;
  void Show(bool autoHide) override;
  void SetActive(bool active) override;

  Event<PopupCTAComponent&> CTAClickEvent;
  Event<> CountdownExpiredEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void ComponentShown() override;
  void ComponentHiding() override;
  virtual void CTAClickHandler(Foundation::IAnalyticButton& button);
  virtual void DispatchCTAClickEvent();
  // True when the click is not done before the player has come back.
  virtual bool AttemptToShareContent();
  virtual void ContentSharedHandler(const std::string& url);

  Ref<Foundation::AnalyticButton> CTAButton;
  Ref<Checkbox> shareCheckbox;

 private:
  struct TextStruct {
    Ref<SceneObject> Container;
    Ref<PlaceholderText> Text;
  };

  // Nullptr when the popup has no such text.
  const TextStruct* FindText(const std::string& id);
  void CountdownExpiredHandler();
  void ShareChoiceHandler(bool share);
  void DescribeClick(bool isShared);
  void ErrorMessageDialogHidingHandler(Foundation::IVisualComponent&);

  std::vector<std::string> textKeys;
  std::vector<Ref<PlaceholderText>> textValues;  // in the order of their keys
  std::vector<Ref<SceneObject>> textContainers;
  std::map<std::string, TextStruct> texts;

  Ref<TallyMeter> tallyMeter;
  bool animateBalance = false;
  bool disableTallyOnShow = false;
  bool bringsItsCoins = true;
  std::int64_t coinAwardAmount = 0;
  CoinTicket keptCoins;

  Ref<CountdownClock> countdownClock;
  bool closeOnExpiration = false;

  Ref<SceneObject> imageContainer;
  Ref<ProductDetails> productDetails;
  Casino::ProductData productData;
  std::string shareUrl;

  Ref<TextInput> textInputField;
  Ref<UserPromptDialog> errorMessageDialog;
  Ref<Casino::ScreenDim> screenDim;  // behind that dialog
};

// One that opens a game, of which the event tells.
class PopupCTALaunchGameComponent : public PopupCTAComponent {
 public:
  void SetData(const Counted<IEventData>& eventData) override;
  const std::string& GameId() const { return gameId; }

 protected:
  std::string gameId;
};

}  // namespace Vorq::Casino
