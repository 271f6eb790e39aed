#include "game/core/haptics/Haptics.h"
#include "game/core/haptics/HapticsBehaviour.h"
#include "services/phone/FakeVibrator.h"
#include "services/phone/PhoneServices.h"
#include "tests/game/core/CoreTest.h"

namespace quillmoor {

using namespace engine;

class HapticsTest : public CoreTest {
 protected:
  HapticsTest() { services::PhoneServices::TheVibrator() = vibrator; }
  ~HapticsTest() override {
    loop.reset();
    services::PhoneServices::Clear();
  }
  std::string Vibrations() const {
    std::string all;
    for (const auto& entry : vibrator->Entries()) all += entry.text + ", ";
    return all;
  }
  std::shared_ptr<services::FakeVibrator> vibrator = MakeTracked<services::FakeVibrator>();
};

TEST_F(HapticsTest, ASecondExplosionReplacesTheFirst) {
  Haptics::HapticExplosion();
  Step(0.1f);
  Haptics::HapticExplosion();
  EXPECT_EQ(Vibrations(), "heavy, heavy, ");
  Step(0.01f, 60);
  EXPECT_EQ(Vibrations(), "heavy, heavy, pulse 0.8 0.8, pulse 0.7 0.8, pulse 0.6 0.8, pulse 0.5 0.8, ");
}

TEST_F(HapticsTest, NothingVibratesWhileSwitchedOff) {
  Haptics::DisableHaptic();
  Haptics::HapticLight();
  Haptics::HapticExplosion();
  Haptics::ContinuousHaptic(1, 1, 1);
  EXPECT_EQ(SavedFiles::Preferences().GetInt("haptic", 7), 0);
  EXPECT_EQ(Vibrations(), "");
  Haptics::EnableHaptic();
  Haptics::HapticLight();
  EXPECT_EQ(Vibrations(), "light, ");
}

TEST_F(HapticsTest, AnObjectVibratesEachTimeItAppears) {
  auto& behaviour = Place<HapticsBehaviour>();
  behaviour.Owner().SetActive(false);
  behaviour.Owner().SetActive(true);
  behaviour.Trigger();
  EXPECT_EQ(Vibrations(), "medium, medium, ");
}

}  // namespace quillmoor
