#pragma once

#include "../UVXWinEntry.h"
#include "games/core/wins/WinCycleSteps.h"

// Each win is shown on the reels of its section.
namespace Games::UmbrvXlo {

using namespace Shared;

// Adds to a step that shows wins that each section has elements of its own.
template <class Step>
class WithSectionElements : public Step {
 public:
  using Elements = std::vector<Ref<IWinCyclePresentationElement>>;

  void Describe(Fields& fields) override {
    Step::Describe(fields);
    fields(NAMED(zoziduPresentationElements, duvodPresentationElements));
  }

  Elements zoziduPresentationElements, duvodPresentationElements;

 protected:
  // Which section a win belongs to that does not say so itself.
  virtual std::string SectionOfOthers() const { return ""; }
  Elements FindPresentationSectionFromWin(const Counted<IWinData>& win) const {
    const auto entry = win.As<UVXWinEntry>();
    const std::string section = entry ? entry->ReelSection : SectionOfOthers();
    return section == "Zozidu"  ? zoziduPresentationElements
           : section == "Duvod" ? duvodPresentationElements
                                : Elements();
  }
  // A game that shows the wins of one section only would be wrong.
  Elements PresentationElements(const Counted<IWinData>& win) const override {
    const bool areThere = !zoziduPresentationElements.empty() && !duvodPresentationElements.empty();
    return areThere ? FindPresentationSectionFromWin(win) : Elements();
  }
};

class UVXCycleWinsStep : public WithSectionElements<CycleWinsStep> {};

// Wins of other kinds belong to the section that its object is named after.
class UVXAllWinsStep : public WithSectionElements<AllWinsStep> {
 protected:
  std::string SectionOfOthers() const override;
};

}  // namespace Games::UmbrvXlo
