/*
 * Lets a particle system run in small steps of time and counts or inspects what flies after each.
 * Its particles live for one second, so with steps of a tenth they are gone ten frames after they
 * appeared. The tests cover how many are thrown out, what counts as playing or alive, with and
 * without the systems below, and particles thrown out along a path.
 */
#include "WorldTest.h"

namespace {

class ParticleSystemTest : public WorldTest {
 protected:
  ParticleSystemTest() {
    system.playOnEnable = false;
    system.lifetime = glm::vec2(1);
    // Ends between two frames, at 0.9 and 1.0, so rounding can't decide whether one more frame
    // throws out particles.
    system.duration = 0.95f;
  }
  // How many fly after each tenth of a second.
  std::string Count(int frames) {
    std::string counts;
    for (int i = 0; i < frames; ++i) {
      Frames(1, 0.1f);
      counts += std::to_string(system.Particles().size()) + " ";
    }
    return counts;
  }

  ParticleSystem& system = stage.AddChild("Sparks").Add<ParticleSystem>();
};

}  // namespace

TEST_F(ParticleSystemTest, ThrowsOutWhatIsAuthored) {
  const struct {
    const char* name;
    void (*author)(ParticleSystem&);
    std::string counts;
  } cases[] = {
      {"bursts",
       [](ParticleSystem& each) {
         each.bursts = {{0, 3}, {0.25f, 2}};
       },
       "3 3 5 5 5 5 5 5 5 5 2 2 0 "},
      {"a few a second", [](ParticleSystem& each) { each.rateOverTime = 5; }, "0 1 1 2 2 3 3 4 4 4 4 3 3 "},
      {"in rounds",
       [](ParticleSystem& each) {
         each.bursts = {{0.05f, 1}};
         each.duration = 0.2f;
         each.loops = true;
       },
       "1 1 2 2 3 3 4 4 5 5 5 5 5 "},
      {"full",
       [](ParticleSystem& each) {
         each.bursts = {{0, 5000}};
       },
       "1000 1000 1000 "},
  };
  // In the first case three particles start at 0 and two more show in the third frame, at 0.3. The
  // three are gone in the eleventh frame and the two in the thirteenth.
  for (const auto& c : cases) {
    system.bursts.clear();
    system.rateOverTime = 0;
    c.author(system);
    system.Play();
    const auto frames = std::count(c.counts.begin(), c.counts.end(), ' ');
    EXPECT_EQ(Count(static_cast<int>(frames)), c.counts) << c.name;
    system.loops = false;
    system.duration = 0.95f;
    // Takes away what still flies, or it would be counted in the next case.
    system.Stop(true, ParticleSystem::StopMode::EmittingAndClear);
  }
}

TEST_F(ParticleSystemTest, TellsHowFarItIs) {
  auto& child = system.Owner().AddChild("Smoke").Add<ParticleSystem>();
  child.playOnEnable = false;
  child.lifetime = glm::vec2(2);
  for (ParticleSystem* each : {&system, &child}) each->bursts = {{0, 1}};
  system.Play();
  EXPECT_TRUE(system.IsEmitting() && system.IsPlaying() && system.IsAlive());
  Frames(3, 0.1f);
  system.Stop();
  EXPECT_FALSE(system.IsEmitting() || child.IsEmitting());
  EXPECT_TRUE(system.IsPlaying());
  Frames(10, 0.1f);
  EXPECT_TRUE(system.IsStopped());
  // After 1.3 seconds its own particle is gone, but that of the child lives for 2. Without false,
  // the child counts too.
  EXPECT_FALSE(system.IsAlive(false));
  EXPECT_TRUE(system.IsAlive());
  child.Pause();
  Frames(20, 0.1f);
  EXPECT_TRUE(system.IsAlive());
  child.Owner().SetActive(false);
  EXPECT_FALSE(system.IsAlive());
}

TEST_F(ParticleSystemTest, LeavesATrailWhereItWas) {
  system.space = &stage;
  system.speed = glm::vec2(0);
  system.rateOverDistance = 0.5f;
  system.Play();
  for (int i = 1; i <= 3; ++i) {
    system.Owner().localPosition.x = static_cast<float>(i) * 4;
    Frames(1, 0.01f);
  }
  std::vector<float> places;
  for (const Particle& each : system.Particles()) places.push_back(each.position.x);
  // Half a particle for each unit gives two for a step of 4. They are placed in the stage, so they
  // stay behind when the system moves on.
  EXPECT_EQ(places, (std::vector<float>{4, 4, 8, 8, 12, 12}));
  system.Particles().front().remainingLifetime = 0;
  Frames(1, 0.01f);
  EXPECT_EQ(system.Particles().size(), 5u);
}
