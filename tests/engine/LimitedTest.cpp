#include <gtest/gtest.h>

#include "engine/Limited.h"

namespace engine {

TEST(Limited, StopsAtItsEnds) {
  EXPECT_EQ(LimitedSum(INT32_MAX, 1), INT32_MAX);
  EXPECT_EQ(LimitedSum(INT32_MIN, -1), INT32_MIN);
  EXPECT_EQ(LimitedSum(INT32_MAX, INT32_MIN), -1);
  EXPECT_EQ(Limited(-7, 0), 0);
}

}  // namespace engine
