#include "StickerCardTheme.h"

#include <fmt/format.h>

#include "engine/scenes/Switch.h"
#include "platform/Log.h"

namespace Vorq::Casino {

static const Registered<Sticker> registeredSticker;
static const Registered<StickerCardTheme> registeredStickerCardTheme;
static const Registered<StickerCardCountdown> registeredStickerCardCountdown;

void Sticker::OnEnabled() {
  if (animator && !animationToPlayOnEnable.empty()) animator->Play(std::exchange(animationToPlayOnEnable, {}));
}

void Sticker::PlayAnimation(const std::string& state, float delay) {
  play.Stop();
  animationToPlayOnEnable = state;
  if (Running()) play = StartRoutine(PlayLater(state, delay));
}

Routine Sticker::PlayLater(std::string state, float delay) {
  animationToPlayOnEnable.clear();
  if (delay > 0) co_await Seconds(delay);
  if (animator) animator->Play(state);
}

std::optional<float> Sticker::GetAnimationDuration(const std::string& state) const {
  if (!animator || !animator->Controller()) return {};
  const auto& states = animator->Controller()->states;
  const auto found = std::ranges::find(states, state, &AnimatorController::State::name);
  return found != states.end() && found->clip ? std::optional(found->clip->length) : std::nullopt;
}

Sticker* StickerCardTheme::GetSticker(int index) const {
  return index >= 0 && index < std::ssize(stickers) ? stickers[static_cast<size_t>(index)].Get() : nullptr;
}

void StickerCardTheme::SetPlaces(int count) {
  if (count > std::ssize(stickers)) {
    Platform::Log::Warning(fmt::format("The sticker card has {} places for {} stickers", stickers.size(), count));
  }
  for (int i = 0; i < std::ssize(stickers); ++i) Switch(stickers[static_cast<size_t>(i)], i < count);
}

void StickerCardTheme::Show(int index, const std::string& state, float delay) const {
  if (Sticker* const sticker = GetSticker(index)) sticker->PlayAnimation(state, delay);
}

std::optional<float> StickerCardTheme::GetAnimationDuration(int index, const std::string& state) const {
  const Sticker* const sticker = GetSticker(index);
  return sticker ? sticker->GetAnimationDuration(state) : std::nullopt;
}

void StickerCardCountdown::Describe(Fields& fields) {
  CountdownClock::Describe(fields);
  fields("LabelDays", labelDays);
}

void StickerCardCountdown::RenderClockText(double remaining) {
  CountdownClock::RenderClockText(remaining);
  if (remaining <= 0) return SetText(labelTimeIsUp);
  const std::string digits = GetCountdownString(remaining, true);
  const size_t endOfWords = digits.find_last_not_of("0123456789:") + 1;
  const std::string prefix = digits.substr(0, digits.find_first_not_of(':', endOfWords));
  const auto seconds = static_cast<std::int64_t>(remaining);
  const std::int64_t days = seconds / 86400, hours = seconds / 3600;
  if (days > 2) return SetText(prefix + ReplaceAll(labelDays, "%DT%", std::to_string(days)));
  const std::string time = Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60);
  SetText(prefix + (hours > 0 ? FormatNumber(hours, "00:") : "") + time);
}

}  // namespace Vorq::Casino
