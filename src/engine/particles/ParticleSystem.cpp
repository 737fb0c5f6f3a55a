/*
 * Throws out particles, moves them and draws them as one mesh. Each frame that is not paused,
 * Animate first moves what flies and then, while the system emits, adds up what time, distance and
 * bursts owe in due; the whole part of that becomes particles and the fraction waits for the next
 * frame. Play, Pause and Stop set the flags that steer this. Draw changes nothing in the system:
 * it works out each particle's look from its age.
 */
#include "ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/drawing/Brush.h"
#include "engine/drawing/DrawingSettings.h"
#include "engine/math/Random.h"
#include "engine/routines/Clock.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

static const Registered<ParticleSystem> registeredParticleSystem;

void ParticleSystem::Burst::Describe(Fields& fields) { fields(NAMED(time, count)); }

void ParticleSystem::Describe(Fields& fields) {
  Renderer::Describe(fields);
  fields(NAMED(sprite, shines, playOnEnable, duration, loops, rateOverTime, rateOverDistance, bursts, maxParticles));
  fields(NAMED(radius, area, direction, spread, lifetime, speed, size, angle, spin, flip, gravity));
  fields(NAMED(startColors, sizeOverLife, colorOverLife, space));
}

void ParticleSystem::OnEnabled() {
  if (playOnEnable) Play(false);
}

void ParticleSystem::OnDisabled() { Stop(false, StopMode::EmittingAndClear); }

template <class Code>
void ParticleSystem::ForAll(bool withChildren, Code code) {
  code(*this);
  if (!withChildren) return;
  for (const auto& child : Owner().Children()) {
    for (ParticleSystem* system : child->AllBelow<ParticleSystem>()) code(*system);
  }
}

void ParticleSystem::Play(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& each) {
    if (!each.SwitchedOn() || !each.Owner().ActiveInScene()) return;
    // A paused system only goes on, with its time and due kept. The second exchange is then
    // skipped, so one that was paused while its last particles flew does not begin to emit again.
    // One that emits already is left alone.
    if (std::exchange(each.isPaused, false) || std::exchange(each.isEmitting, true)) return;
    each.time = each.due = 0;
    // Otherwise the way the object went while nothing was emitted would count for
    // rateOverDistance.
    each.lastPosition = each.Owner().WorldPosition();
  });
}

void ParticleSystem::Pause(bool withChildren) {
  // A stopped system must not become paused, or the next Play would merely lift the pause and emit
  // nothing.
  ForAll(withChildren, [](ParticleSystem& each) { each.isPaused = !each.IsStopped(); });
}

void ParticleSystem::Stop(bool withChildren, StopMode mode) {
  ForAll(withChildren, [mode](ParticleSystem& each) {
    each.isEmitting = each.isPaused = false;
    if (mode == StopMode::EmittingAndClear) each.particles.clear();
  });
}

void ParticleSystem::Clear(bool withChildren) {
  ForAll(withChildren, [](ParticleSystem& each) { each.particles.clear(); });
}

bool ParticleSystem::IsAlive(bool withChildren) const {
  bool alive = false;
  const auto look = [&](const ParticleSystem& each) { alive |= each.isEmitting || !each.particles.empty(); };
  // ForAll is not const because other callers change the systems; look only reads them.
  const_cast<ParticleSystem*>(this)->ForAll(withChildren, look);
  return alive;
}

void ParticleSystem::Animate() {
  if (!isPaused) Advance(Clock::FrameTime());
}

void ParticleSystem::Advance(float seconds) {
  // Moving comes first, so new particles are not moved in the frame in which they begin.
  Move(seconds);
  if (isEmitting) EmitFor(seconds);
}

void ParticleSystem::Move(float seconds) {
  for (Particle& each : particles) {
    each.remainingLifetime -= seconds;
    each.velocity += glm::vec3(gravity * seconds, 0);
    each.position += each.velocity * seconds;
    each.angle += each.spin * seconds;
  }
  std::erase_if(particles, [](const Particle& each) { return each.remainingLifetime <= 0; });
}

void ParticleSystem::EmitFor(float seconds) {
  const glm::vec3 position = Owner().WorldPosition();
  due += glm::distance(position, lastPosition) * rateOverDistance;
  lastPosition = position;
  // Cuts the frame at the end of the duration, so that a loop can begin anew within it. With
  // duration 1, time 0.9 and a frame of 0.3 seconds, the steps are 0.1 and, when it loops, 0.2.
  while (isEmitting && seconds > 0) {
    const float step = std::min(seconds, duration - time), end = time + step;
    due += step * rateOverTime;
    for (const Burst& burst : bursts) {
      // The beginning of a step belongs to it and its end to the next one, so a burst at 0 is
      // thrown out in the first step and none counts twice where two steps meet.
      if (burst.time >= time && burst.time < end) due += static_cast<float>(burst.count);
    }
    seconds -= step;
    time = end;
    if (time < duration) continue;
    // A loop without duration would have steps of 0 and never use up the seconds.
    isEmitting = loops && duration > 0;
    if (isEmitting) time = 0;
  }
  const float seen = due * Quality::Particles();
  Emit(static_cast<int>(seen));
  // What is left is turned back into the measure before quality. With due at 5 and a quality of
  // 0.5, seen is 2.5: two are emitted and 0.5 / 0.5 = 1 stays due. At quality 0 nothing is saved
  // up, and the division is avoided.
  due = Quality::Particles() > 0 ? (seen - std::floor(seen)) / Quality::Particles() : 0;
}

void ParticleSystem::Emit(int count) {
  // Particles beyond maxParticles are dropped, not owed. When there is no room, or count is
  // negative, the loop does not run.
  const int room = maxParticles - static_cast<int>(particles.size());
  for (int i = 0; i < std::min(count, room); ++i) particles.push_back(MakeParticle());
}

static float Between(glm::vec2 range) { return Random::Shared().Range(range.x, range.y); }

Particle ParticleSystem::MakeParticle() const {
  static std::uint32_t made = 0;
  constexpr float circle = 2 * glm::pi<float>();
  // The root spreads them evenly over the circle: a quarter of the draws lie within half the
  // radius, which is a quarter of the surface.
  const float around = Between({0, circle}), away = radius * std::sqrt(Between({0, 1}));
  const float heading = glm::radians(direction + Between({-spread / 2, spread / 2}));
  const glm::vec2 within = area * glm::vec2(Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f}));

  Particle particle;
  particle.position = glm::vec3(within + away * glm::vec2(std::cos(around), std::sin(around)), 0);
  particle.velocity = Between(speed) * glm::vec3(std::cos(heading), std::sin(heading), 0);
  if (space) {
    const glm::mat4 intoSpace = glm::inverse(space->WorldMatrix()) * Owner().WorldMatrix();
    particle.position = intoSpace * glm::vec4(particle.position, 1);
    // The 0 keeps the shift between the two spaces out of the velocity, which is only turned and
    // scaled; the position above takes the shift with its 1.
    particle.velocity = intoSpace * glm::vec4(particle.velocity, 0);
  }
  // Draw divides by startLifetime, so it must not be 0.
  particle.startLifetime = particle.remainingLifetime = std::max(Between(lifetime), 0.001f);
  particle.size = Between(size);
  particle.angle = Between(angle);
  particle.spin = Between(spin);
  particle.flip = Between(flip);
  // Only the first and the last colour count; a single one is mixed with itself.
  if (!startColors.empty()) particle.color = Color::Mix(startColors.front(), startColors.back(), Between({0, 1}));
  particle.randomSeed = ++made;
  return particle;
}

// The value at a share of the way through the list.
template <class T, class Mix>
static T Along(const std::vector<T>& values, float share, Mix mix) {
  // The list must not be empty, or size() - 1 would wrap around. For [0, 1, 1, 0] at share 0.25
  // the place is 0.75, between the first two values, which gives 0.75.
  const float place = std::clamp(share, 0.0f, 1.0f) * static_cast<float>(values.size() - 1);
  const size_t before = static_cast<size_t>(place);
  return mix(values[before], values[std::min(before + 1, values.size() - 1)], place - static_cast<float>(before));
}

void ParticleSystem::Draw(Brush& brush) const {
  if (!sprite || particles.empty()) return;
  // Corners are given in the owner's space, so particles that fly in another one are brought over
  // through the world.
  const glm::mat4 toOwner = space ? glm::inverse(Owner().WorldMatrix()) * space->WorldMatrix() : glm::mat4(1);
  // Half the picture's extent at a width of 1: 200 by 100 gives 0.5 by 0.25. The limit avoids
  // dividing by a width of 0.
  const glm::vec2 shape = sprite->Size() / std::max(sprite->Size().x, 1.0f) * 0.5f;
  std::vector<Brush::Corner> corners;
  std::vector<int> triangles;
  corners.reserve(particles.size() * 4);
  triangles.reserve(particles.size() * 6);
  brush.shines = shines;
  const Color own = Dip(brush);
  for (const Particle& each : particles) {
    const float age = 1 - each.remainingLifetime / each.startLifetime;
    Color tint = each.color * own;
    if (!colorOverLife.empty()) tint = tint * Along(colorOverLife, age, Color::Mix);
    float width = each.size;
    if (!sizeOverLife.empty())
      width *= Along(sizeOverLife, age, [](float a, float b, float t) { return a + (b - a) * t; });
    const float face = std::cos(each.flip * (each.startLifetime - each.remainingLifetime) * 2 * glm::pi<float>());
    // The sign is kept, so the back shows the picture mirrored: 0.05 becomes 0.15 and -0.05
    // becomes -0.15.
    const float turn = std::copysign(std::max(std::abs(face), 0.15f), face);  // an edge can be seen as well
    const float angle = glm::radians(each.angle);
    const glm::vec2 right = glm::vec2(std::cos(angle), std::sin(angle)) * (shape.x * width * turn);
    const glm::vec2 up = glm::vec2(-std::sin(angle), std::cos(angle)) * (shape.y * width);
    const glm::vec2 middle = toOwner * glm::vec4(each.position, 1);
    const int first = static_cast<int>(corners.size());
    corners.push_back({middle - right - up, {0, 0}, tint});
    corners.push_back({middle - right + up, {0, 1}, tint});
    corners.push_back({middle + right + up, {1, 1}, tint});
    corners.push_back({middle + right - up, {1, 0}, tint});
    triangles.insert(triangles.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
  }
  // All particles share one patch, so it is asked for at the greater bound of size.
  const float largest = std::max(size.x, size.y);
  brush.Draw(sprite->PatchFor(brush.PixelsPerUnit() * shape * 2.0f * largest), corners, triangles);
}

}  // namespace Engine
