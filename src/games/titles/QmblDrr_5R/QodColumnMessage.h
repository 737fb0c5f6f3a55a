#pragma once

#include "QodMultiplierDataForwarder.h"
#include "engine/text/Label.h"

namespace Games::QmblDrr_5R {

enum class ColumnMessageState { Shown, Hidden, Showing, Hiding };

// "2 Spins!", above the multipliers that wait. They move aside for it.
class QodColumnMessage : public Component {
 public:
  void Describe(Fields& fields) override;

  // At once with "snap"; then nobody is told of it.
  void ShowMessage(int spinCount, bool snap);
  void HideMessage(bool snap);
  void Slam();
  bool IsAnimating() const { return State == ColumnMessageState::Showing || State == ColumnMessageState::Hiding; }

  ColumnMessageState State = ColumnMessageState::Shown;
  Event<> OnAnimationComplete;

  Ref<Label> spinTextArea;
  std::string spinTextFormat = "{0} Spins!";
  std::string spinTextSingular = "1 Spin!";
  Ref<ClipPlayer> messageAnimation, columnAnimation;
  Ref<Clip> fadeInClip, fadeOutClip;
  Ref<Clip> shiftDownClip, shiftUpClip;

 private:
  void Snap(bool isShown);
  void Start(bool isShown);
  Routine Wait(bool isShown);
};

// The same where nobody tells it what to say: it looks at the multipliers itself, before and after each spin.
class QodColumnMessagesController final : public QodColumnMessage {
 public:
  void Describe(Fields& fields) override;

  // The spin that begins counts already.
  void PreSpinUpdate();
  void PostSpinUpdate();
  void SnapUpdate();
  bool MessageShowing() const { return State == ColumnMessageState::Shown || State == ColumnMessageState::Showing; }

  Event<> MultiplierPresentationElementComplete;

  Ref<QodMultiplierDataForwarder> dataForwarder;

 protected:
  void OnCreated() override;

 private:
  const MultiplierData* Next() const;
  void OnMessageShiftComplete() { MultiplierPresentationElementComplete(); }
};

}  // namespace Games::QmblDrr_5R
