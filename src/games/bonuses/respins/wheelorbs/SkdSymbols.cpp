/*
 * Decides what an orb displays: a wheel, a jackpot label or a credit amount. A locked orb reads
 * its record from skdDataForwarder, while one passing on a strip reads creditAmountDataForwarder
 * by its stop index. Both paths set HasWheel first, which then also picks the loops and sounds. A
 * covered variant hides the value until it is revealed. The list and the pool at the end replace
 * their symbols with clones from the triggering game and hand each cloned orb its data sources and
 * sounds.
 */
#include "SkdSymbols.h"

#include "games/core/WriteInto.h"
#include "games/core/data/ShortCoins.h"

namespace Games::Shared {

static const Registered<SkdSymbol> registeredSkdSymbol;
static const Registered<SkdMysterySymbol> registeredSkdMysterySymbol;
static const Registered<SkdSymbolList> registeredSkdSymbolList;
static const Registered<SkdSymbolPool> registeredSkdSymbolPool;
static const Registered<SymbolHasWheelCondition> registeredSymbolHasWheelCondition;

void SkdSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(wheelIcon, orbIcon, wheelLabel, skdDataForwarder, wheelSequencePlayer, orbSequencePlayer, orbSmartSound,
               wheelSmartSound, animation, creditAmountDataForwarder, creditText, progressiveLabels));
}

// Gives a clone the bonus's own data sources and sounds in place of those it was copied with.
void SkdSymbol::Initialize(const SkdSymbolSetup& symbolSetup) {
  skdDataForwarder = symbolSetup.skdDataForwarder;
  creditAmountDataForwarder = symbolSetup.creditAmountDataForwarder;
  orbSmartSound = symbolSetup.orbSmartSound;
  wheelSmartSound = symbolSetup.wheelSmartSound;
  FindParts();
}

// Fills only what is still empty, so parts that were set by hand are kept.
void SkdSymbol::FindParts() {
  if (!wheelSequencePlayer && wheelIcon) wheelSequencePlayer = wheelIcon->Get<SpriteSequencePlayer>();
  if (!orbSequencePlayer && orbIcon) orbSequencePlayer = orbIcon->Get<SpriteSequencePlayer>();
  if (!animation) animation = Owner().Get<ClipPlayer>();
  if (wheelLabel || !wheelIcon) return;
  const auto pictures = wheelIcon->AllBelow<SpriteRenderer>(true);
  // The second picture is taken as the label. With fewer than two there is none, and
  // EnableWheelLogo does nothing.
  if (pictures.size() >= 2) wheelLabel = pictures[1];
}

// What it shows

void SkdSymbol::HideTexts() {
  for (const ProgressiveLabel& label : progressiveLabels) {
    if (label.labelObject) label.labelObject->SetActive(false);
    if (label.smallLabel) label.smallLabel->SetActive(false);
  }
  for (const auto& text : creditText) {
    if (text) text->Owner().SetActive(false);
  }
}

// Null when no label has this level, so callers must check.
const SkdSymbol::ProgressiveLabel* SkdSymbol::LabelOf(int level) const {
  const auto found = std::ranges::find(progressiveLabels, level, &ProgressiveLabel::progLevel);
  return found == progressiveLabels.end() ? nullptr : &*found;
}

void SkdSymbol::EnableWheel(bool enable, const SkdSymbolData* symbolData) {
  const bool presented = enable && symbolData && symbolData->HasPresented;
  // Must come before ShowPaid, or it would hide the amount and the small label that were just
  // switched on.
  if (enable) HideTexts();
  if (presented) ShowPaid(*symbolData);
  // A presented wheel shows its winnings where the logo was, so the two are never on together.
  EnableWheelLogo(!presented);
  if (wheelIcon) wheelIcon->SetActive(enable);
  if (orbIcon) orbIcon->SetActive(!enable);
  if (presented) AnimateOrbLoop();
}

void SkdSymbol::EnableProgressiveLabel(int level, bool hasPresented) {
  HideTexts();
  EnableWheel(false, nullptr);
  const ProgressiveLabel* const label = LabelOf(level);
  if (!label) return;
  // Before presentation the large label stands alone; afterwards the small one leaves room for the
  // amount, which UpdateLockedSymbol adds.
  if (const auto& shown = hasPresented ? label->smallLabel : label->labelObject) shown->SetActive(true);
}

void SkdSymbol::SetSymbolText(std::int64_t value) {
  HideTexts();
  EnableWheel(false, nullptr);
  SetProgressiveText(value);
}

// Hides nothing, unlike SetSymbolText, so an amount can join a label that is already showing. The
// texts are switched on again because HideTexts may have turned them off.
void SkdSymbol::SetProgressiveText(std::int64_t value) {
  WriteInto(creditText, ShortCoins(value));
  for (const auto& text : creditText) {
    if (text) text->Owner().SetActive(true);
  }
}

void SkdSymbol::EnableWheelLogo(bool enable) {
  if (wheelLabel) wheelLabel->SwitchOn(enable);
}

void SkdSymbol::UpdateLockedSymbol(int reel, bool hasPresented) {
  SkdSymbolData* const symbol = skdDataForwarder ? skdDataForwarder->SymbolAt(reel) : nullptr;
  // A cell that is not locked keeps what it shows.
  if (!symbol || !symbol->Locked) return;
  HasWheel = symbol->HasWheel;
  // Written back to the shared record and never cleared here: after one call with true, a later
  // call with false still shows the orb as presented.
  symbol->HasPresented |= hasPresented;
  // The wheel comes first, so a record with both a wheel and a jackpot level is drawn as a wheel.
  if (HasWheel) {
    EnableWheel(true, symbol);
  } else if (symbol->ProgressiveLevel() < 0) {
    SetSymbolText(symbol->Value);
  } else {
    EnableProgressiveLabel(symbol->ProgressiveLevel(), symbol->HasPresented);
    if (symbol->HasPresented) SetProgressiveText(symbol->Value);
  }
}

void SkdSymbol::UpdateReelStopIndex(int reel, int symbolIndex) {
  const auto* const known = creditAmountDataForwarder ? creditAmountDataForwarder->ValueAt(reel, symbolIndex) : nullptr;
  // An amount of exactly 0 on the strip marks a wheel. It is tested before the level, and a
  // position without an entry is never a wheel, even if the default amount is 0.
  HasWheel = known && known->SymbolAmount == 0;
  if (HasWheel) return EnableWheel(true, nullptr);
  if (known && known->ProgressiveLevel >= 0) return EnableProgressiveLabel(known->ProgressiveLevel, false);
  if (!known && !creditAmountDataForwarder) return;
  const std::int64_t amount = known ? known->SymbolAmount : creditAmountDataForwarder->DefaultDisplayAmount();
  // A negative amount stands for a jackpot level: -3 shows the large label of level 3, while 500
  // is written as credits.
  amount < 0 ? EnableProgressiveLabel(static_cast<int>(-amount), false) : SetSymbolText(amount);
}

// Only adds to what is showing; callers hide whatever should not remain.
void SkdSymbol::ShowPaid(const SkdSymbolData& data) {
  SetProgressiveText(data.Value);
  const ProgressiveLabel* const label = LabelOf(data.ProgressiveLevel());
  if (label && label->smallLabel) label->smallLabel->SetActive(true);
}

// A clip takes the great name away.
void SkdSymbol::UpdateProgressiveSymbolText(int reel) {
  const SkdSymbolData* const symbol = skdDataForwarder ? skdDataForwarder->SymbolAt(reel) : nullptr;
  if (symbol && symbol->Locked && symbol->ProgressiveLevel() >= 0) ShowPaid(*symbol);
}

void SkdSymbol::UpdateTriggeringSymbolDisplay(const SkdSymbolData& data) {
  ShowPaid(data);
  const ProgressiveLabel* const label = LabelOf(data.ProgressiveLevel());
  // ShowPaid leaves the large label on, so it is switched off here to keep it from standing behind
  // the small one.
  if (label && label->labelObject) label->labelObject->SetActive(false);
}

// How it moves

void SkdSymbol::AnimateOrbLoop() {
  if (const auto& player = Player()) player->PlayNowOrNextEnable(HasWheel ? "SK_WH_Loop" : "SK_Orb_Loop");
}

float SkdSymbol::AnimateOrbSmart() {
  const auto& player = Player();
  if (!player) return 0;
  const std::string sequence = HasWheel ? "SK_WH_Smart" : "SK_Orb_Smart";
  // The loop takes over when the sequence ends. The returned length covers only the single run, so
  // a step can wait for it.
  player->Play(sequence, {this, &SkdSymbol::AnimateOrbLoop});
  return player->Duration(sequence);
}

void SkdSymbol::PlayOrbSmartSound() {
  if (const auto& sound = HasWheel ? wheelSmartSound : orbSmartSound) sound->PlayOneShot();
}

float SkdSymbol::PlayAnimation(const std::string& animName, bool snap) {
  const auto state = animation ? animation->State(animName) : nullptr;
  // A symbol without this clip costs no time, so a step waiting for the longest is not held up by
  // it.
  if (!state) return 0;
  if (snap) {
    animation->Pose(animName);
    return 0;
  }
  animation->Play(animName);
  return state->Length();
}

void SkdSymbol::OnDisabled() {
  if (const auto& player = Player()) player->Stop();
  // A clip may have been cut short, so the symbol goes back to its reset pose and does not
  // reappear half animated.
  if (animation && animation->Find("Symbol_SK_Reset")) animation->Pose("Symbol_SK_Reset", 0);
}

// Covered

void SkdMysterySymbol::Describe(Fields& fields) {
  SkdSymbol::Describe(fields);
  fields(NAMED(animationPlayer, mysteryObject, revealClip));
}

void SkdMysterySymbol::HideValue() {
  valueHidden = true;
  if (mysteryObject) mysteryObject->SetActive(true);
  if (!animationPlayer || !revealClip) return;
  animationPlayer->Stop();
  // Posed at its first moment, so the cover is back as it was before any reveal.
  animationPlayer->Pose(revealClip->name, 0);
}

void SkdMysterySymbol::RevealValue(const Event<>& callback) {
  revealCallback = callback;
  valueHidden = false;
  if (animationPlayer && revealClip) {
    animationPlayer->Stop();
    animationPlayer->Play(revealClip->name);
  }
  // If the routine cannot start, the callback runs at once, so that whoever waits for the reveal
  // is not left hanging.
  if (!StartRoutine(Reveal())) revealCallback.Take()();
}

Routine SkdMysterySymbol::Reveal() {
  if (revealClip) co_await Seconds(revealClip->length);
  // HideValue may have been called during the wait; then the cover stays, but the callback still
  // runs.
  if (mysteryObject && !valueHidden) mysteryObject->SetActive(false);
  revealCallback.Take()();
}

// Does not touch the callback: a Reveal that is still running calls it when its wait is over.
void SkdMysterySymbol::SnapReveal() {
  valueHidden = false;
  if (animationPlayer && revealClip) {
    animationPlayer->Stop();
    animationPlayer->Pose(revealClip->name);
  }
  if (mysteryObject) mysteryObject->SetActive(false);
}

// Borrowed from the game that has led here

void SkdSymbolList::Describe(Fields& fields) {
  SymbolList::Describe(fields);
  fields(NAMED(symbolSetup));
}

void SkdSymbolList::UpdateAvailableSymbols(SymbolList& symbolList) {
  // The list is emptied before its symbols are destroyed, so it never holds destroyed ones during
  // the loop.
  for (const Ref<Symbol>& symbol : std::exchange(allSymbolReferences, {})) {
    if (symbol) symbol->Owner().Destroy();
  }
  allSymbols.clear();
  for (const Ref<const Symbol>& symbol : symbolList.AllSymbols()) {
    if (!symbol) continue;
    // Cloned under this list's owner, so changes to the copies leave the triggering game's symbols
    // alone.
    Symbol& copy = symbol->Clone(Owner());
    if (auto* const orb = dynamic_cast<SkdSymbol*>(&copy)) orb->Initialize(symbolSetup);
    allSymbolReferences.push_back(&copy);
  }
  FillAllSymbols();
}

void SkdSymbolPool::UpdateSymbolList(SymbolList& triggeringSymbolList) {
  const auto borrowed = symbolList.As<SkdSymbolList>();
  // With any other kind of list the pool stays as it is.
  if (!borrowed) return;
  borrowed->UpdateAvailableSymbols(triggeringSymbolList);
  symbolInfo.clear();
  std::vector<Ref<SceneObject>> unused;
  // Children are gathered first, so that destroying them cannot disturb the collection being
  // walked. They go because they were made from the previous symbols.
  for (const auto& child : Owner().Children()) unused.emplace_back(child.get());
  for (const auto& child : unused) child->Destroy();
  CleanSymbolPool();
}

bool SymbolHasWheelCondition::IsConditionPassing() const {
  const auto orb = parameter.As<SkdSymbol>();
  // An empty parameter or a symbol that is no orb fails the condition.
  return orb && orb->HasWheel;
}

}  // namespace Games::Shared
