#include "game/data/PlayerPurchases.h"
#include "tests/game/data/PlayerGame.h"

namespace quillmoor {

/// The game is killed at once after the purchase: it knows of both the coins and the purchase, or of neither.
TEST_F(PlayerTest, APurchaseIsKeptTogetherWithWhatItPaid) {
  PlayerPurchases ledger;
  Restart();
  EXPECT_TRUE(ledger.Has("one")) << "nobody may pay before the coins are there";
  EXPECT_FALSE(ledger.Add("one"));
  run->Start();
  EXPECT_FALSE(ledger.Has("one"));
  const int before = Profile().currencyData().coins;
  Profile().AddCoins(500);
  Profile().AddCoins(7);
  EXPECT_TRUE(ledger.Add("one") && ledger.Add("one"));

  Restart().Start();
  EXPECT_TRUE(ledger.Has("one"));
  EXPECT_FALSE(ledger.Has("two"));
  EXPECT_EQ(Profile().currencyData().coins, before + 507);
  EXPECT_EQ(Profile().currencyData().transactions.size(), 1u);
}

}  // namespace quillmoor
