/*
 * Keeps two lists of stops, one where the reels land and one where they end, and works out from
 * their difference which reels slip and how far. Both arrive through separate handlers while a
 * reply is forwarded; AllDataForwarded then settles the landing stops and saves them as the last
 * ones before the base class goes on. After the slip UpdateReelStopsPostNudge makes the lists
 * equal, so that no nudge is due until they differ again.
 */
#include "NudgeReelController.h"

#include "base/commands/play/Machines.h"

namespace Games::Shared {

static const Registered<NudgeReelController> registeredNudgeReelController{
    "Assets.Games.FizzoWickle.BaseGame.Control.NudgeReelController"};

static const Registered<NudgeIsDueCondition> registeredNudgeIsDueCondition;

void NudgeReelController::Describe(Fields& fields) {
  ReelController::Describe(fields);
  fields(NAMED(nudgeStopsDataForwarder));
}

void NudgeReelController::OnCreated() {
  if (nudgeStopsDataForwarder) {
    nudgeStopsDataForwarder->DataReceived.Add(this, &NudgeReelController::OnPreNudgeStopsReceived);
  }
  ReelController::OnCreated();
}

void NudgeReelController::OnReelStopsReceived(const std::vector<int>& reelStops) {
  postNudgeReelStops = reelStops;
  reelStopsReceived = true;
}

void NudgeReelController::OnPreNudgeStopsReceived(const std::vector<int>& reelStops) {
  preNudgeReelStops = reelStops;
  receviedPreNudgeStops = true;
}

void NudgeReelController::AllDataForwarded(const std::string& command) {
  // The flag is taken back with each reply, so landing stops from an earlier one don't count for
  // the next. Lists of different length can't be matched reel by reel, and new stops then serve as
  // landing stops, too.
  const bool landsFirst =
      std::exchange(receviedPreNudgeStops, false) && preNudgeReelStops.size() == postNudgeReelStops.size();
  const bool begins = command == ServerCommands::GetMachineInfo || requireReInitialization;
  if (begins || reelStopsReceived) {
    if (begins || !landsFirst) preNudgeReelStops = postNudgeReelStops;
    savedLastReelStops = preNudgeReelStops;
  }
  ReelController::AllDataForwarded(command);
}

bool NudgeReelController::IsReelNudging(int index) const {
  const auto has = [index](const std::vector<int>& stops) {
    return index >= 0 && index < static_cast<int>(stops.size());
  };
  // A reel that either list doesn't reach stays where it is.
  return has(preNudgeReelStops) && has(postNudgeReelStops) && preNudgeReelStops[index] != postNudgeReelStops[index];
}

int NudgeReelController::NudgeDistance(int index, int stripLength) const {
  if (!IsReelNudging(index)) return 0;
  const int direct = postNudgeReelStops[index] - preNudgeReelStops[index];
  // On a strip of 72, from 70 to 2 the direct way is -68 and the one around the end 4, so 4 is
  // taken; from 2 to 70 it is -4. Ways of equal length go around the end.
  const int aroundTheEnd = direct < 0 ? direct + stripLength : direct - stripLength;
  return std::abs(direct) < std::abs(aroundTheEnd) ? direct : aroundTheEnd;
}

int NudgeReelController::NudgeDistance(int index) const {
  const auto reel = reelContainer ? reelContainer->Reel(index).As<NudgeReel>() : nullptr;
  return reel ? NudgeDistance(index, reel->ReelStripLength()) : 0;
}

std::map<int, int> NudgeReelController::GetNudgeDistances(const std::vector<Ref<NudgeReel>>& nudgeReels) const {
  std::map<int, int> distances;
  const int count = std::min(reelContainer->ReelCount(), static_cast<int>(nudgeReels.size()));
  for (int i = 0; i < count; ++i) {
    if (nudgeReels[i] && IsReelNudging(i)) distances[i] = NudgeDistance(i, nudgeReels[i]->ReelStripLength());
  }
  return distances;
}

std::map<int, std::vector<Ref<INudgeSymbol>>> NudgeReelController::GetNudgingSymbols() const {
  std::map<int, std::vector<Ref<INudgeSymbol>>> nudging;
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    if (!IsReelNudging(i)) continue;
    for (const Ref<Symbol>& symbol : reelContainer->Reel(i)->DisplayingSymbols()) {
      // A reel gets an entry only with its first symbol that can move.
      if (const auto moving = symbol.As<INudgeSymbol>()) nudging[i].push_back(moving);
    }
  }
  return nudging;
}

void NudgeReelController::UpdateReelStopsPostNudge() {
  savedLastReelStops = preNudgeReelStops = postNudgeReelStops;
  if (savedLastReelStops.empty()) return;
  SetReelStops(savedLastReelStops);
  // They are there already: no spin waits for these stops.
  if (const auto legacyContainer = reelContainer.As<LegacyReelContainer>()) legacyContainer->ClearSpin();
}

}  // namespace Games::Shared
