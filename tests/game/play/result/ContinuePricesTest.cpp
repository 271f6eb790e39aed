#include <gtest/gtest.h>

#include <tuple>

#include "game/play/result/ContinuePrices.h"

namespace quillmoor {

TEST(ContinuePricesTest, TheLastStepAppliesToAllFurtherContinues) {
  auto prices = ContinuePrices::Create({{100, 3, {}}, {150, 2, {}}});
  for (const auto& [index, cost, blocks] :
       {std::tuple(-1, 100, 3), {0, 100, 3}, {1, 150, 2}, {2, 150, 2}, {99, 150, 2}}) {
    EXPECT_EQ(prices->GetPrice(index), cost) << index;
    EXPECT_EQ(prices->GetBlocksToMoveAside(index), blocks) << index;
  }
  prices->SetPrices({50});
  EXPECT_EQ(prices->GetPrice(1), 50);
}

}  // namespace quillmoor
