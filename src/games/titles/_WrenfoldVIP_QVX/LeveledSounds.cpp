#include "LeveledSounds.h"

#include "games/core/data/generic/NumberOf.h"

namespace Games::WrenfoldVIP_QVX {

static const Registered<LeveledReelSmartAudioPlayer> registeredLeveledReelSmartAudioPlayer{
    "Games._WrenfoldVIP_QVX.LeveledReelSmartAudioPlayer"};
static const Registered<LeveledAnticipationSmartSound> registeredLeveledAnticipationSmartSound{
    "Games._WrenfoldVIP_QVX.LeveledAnticipationSmartSound"};
static const Registered<FGSummaryScreenDisplay> registeredFGSummaryScreenDisplay{
    "Games._WrenfoldVIP_QVX.FGSummaryScreenDisplay"};

template <class Sets>
static auto SetOf(const Sets& sets, int multiplier) {
  return std::ranges::find_if(sets, [=](const auto& each) { return each.level == multiplier; });
}

void LeveledReelSmartAudioPlayer::LeveledSmartSound::Describe(Fields& fields) {
  fields(NAMED(name, soundPerReel, soundClips, symbolPerReel, applicableSymbols, mustBeOnPayline));
}

void LeveledReelSmartAudioPlayer::Describe(Fields& fields) {
  ReelAudioPlayer::Describe(fields);
  fields("smartSounds", leveledSounds);
  fields(NAMED(smartSoundOnStop));
}

void LeveledReelSmartAudioPlayer::SetMultiplier(int multiplier) {
  const std::vector<SmartSound> before = std::exchange(smartSounds, {});
  for (const LeveledSmartSound& each : leveledSounds) {
    SmartSound& sound = smartSounds.emplace_back();
    sound.name = each.name;
    sound.soundPerReel = each.soundPerReel;
    sound.symbolPerReel = each.symbolPerReel;
    sound.applicableSymbols = each.applicableSymbols;
    sound.mustBeOnPayline = each.mustBeOnPayline;
    const auto clips = SetOf(each.soundClips, multiplier);
    if (clips != each.soundClips.end()) sound.soundClips = clips->audio;
    for (const auto& clip : sound.soundClips) heldClips.Hold(clip);
  }
  for (const SmartSound& sound : before) {
    for (const auto& clip : sound.soundClips) {
      const bool stays = std::ranges::any_of(
          smartSounds, [&](const SmartSound& now) { return std::ranges::count(now.soundClips, clip) > 0; });
      if (!stays) clipsOfBefore.push_back(clip);
    }
  }
}

void LeveledReelSmartAudioPlayer::ResetReelStopSounds() {
  ReelSmartAudioPlayer::ResetReelStopSounds();
  for (const auto& clip : std::exchange(clipsOfBefore, {})) {
    const bool isBack = std::ranges::any_of(
        smartSounds, [&](const SmartSound& now) { return std::ranges::count(now.soundClips, clip) > 0; });
    if (!isBack) heldClips.Release(clip);
  }
}

void LeveledAnticipationSmartSound::Describe(Fields& fields) {
  AnticipationSmartSound::Describe(fields);
  fields(NAMED(leveledSmartSounds));
}

void LeveledAnticipationSmartSound::OnCreated() {
  AnticipationSmartSound::OnCreated();
  defaultAudio = smartSounds;
}

void LeveledAnticipationSmartSound::SetMultiplier(int multiplier) {
  const auto set = SetOf(leveledSmartSounds, multiplier);
  UnloadSmartSounds(0);
  smartSounds = set == leveledSmartSounds.end() ? defaultAudio : set->smartSounds;
  if (Running()) LoadSmartSounds(static_cast<int>(smartSounds.size()));
}

void FGSummaryScreenDisplay::OnCreated() {
  dataForwarder->onDataReceived.Add(this, &FGSummaryScreenDisplay::OnDataReceived);
}

void FGSummaryScreenDisplay::OnDataReceived(const ForwarderData& data) {
  double sum = 0;
  int winners = 0;
  for (const std::string& name : winNames) {
    const double win = NumberOf(data[name]).value_or(0);
    sum += win;
    winners += win > 0;
  }
  for (const auto& text : sumTexts) {
    if (text) text->color.a = winners > 1 ? 1 : 0;
  }
  meter->ChangeValue(static_cast<std::int64_t>(sum));
}

}  // namespace Games::WrenfoldVIP_QVX
