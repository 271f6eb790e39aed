#include <gmock/gmock.h>

#include "services/publisher/LocalStore.h"
#include "tests/engine/Game.h"
#include "tests/engine/content/ContentFolder.h"
#include "tests/engine/files/TemporaryFolder.h"

namespace services {

using namespace engine;

namespace {

/// Pays out what was bought, and remembers the transactions as a real game must.
class Cashier : public Living, public PurchaseListener {
 public:
  bool OnPurchaseComplete(const Product& product, const Purchase& purchase) override {
    story += (purchase.isRestored.value_or(false) ? "restored " : "bought ") + product.id + ";";
    transactions.push_back(product.transactionId);
    receipt = purchase.receipt;
    return paysOut;
  }
  void OnPurchaseFailure(const std::string& reason, const Product*, const std::string&) override { story += reason + ";"; }
  void OnStoreReady() override { story += "ready;"; }
  void OnStoreFailure(const std::string&) override { story += "closed;"; }
  void OnProductsChanged(const std::vector<std::string>&) override {}
  std::string Take() { return std::exchange(story, {}); }
  std::string story, receipt;
  std::vector<std::string> transactions;
  bool paysOut = true;
};

class StoreTest : public GameTest {
 protected:
  StoreTest() {
    content.Write("publisher/products.xml", R"(<products>
      <product id="coins" name="Coins" price="4.99" currency="EUR"/>
      <product id="noads" name="No ads" type="lasting" price="5.99"/></products>)");
    Restart();
  }
  /// As if the game had been killed and started again.
  void Restart() {
    store = MakeLiving<LocalStore>(folder.Path());
    store->answer = [this](const Product&) { return wantsToBuy; };
    store->Register(*cashier);
    store->Open();
  }
  void Buy(const std::string& id) {
    store->Buy(id);
    Step(0.1f, 3);
  }
  ContentFolder content;
  TemporaryFolder folder;
  std::shared_ptr<Cashier> cashier = MakeLiving<Cashier>();
  std::shared_ptr<LocalStore> store;
  bool wantsToBuy = true;
};

}  // namespace

TEST_F(StoreTest, APurchaseIsReportedUntilSomebodyPaysItOutAndThenNeverAgain) {
  cashier->Take();
  cashier->paysOut = false;
  Buy("coins");
  EXPECT_EQ(cashier->Take(), "bought coins;");
  Restart();
  EXPECT_EQ(cashier->Take(), "ready;bought coins;") << "it waits for the next start";
  EXPECT_EQ(cashier->transactions[0], cashier->transactions[1]) << "so that nobody pays it out twice";
  cashier->paysOut = true;
  Restart();
  Restart();
  EXPECT_EQ(cashier->Take(), "ready;bought coins;ready;");
}

TEST_F(StoreTest, ForgedAlteredAndUsedReceiptsAreRefused) {
  Buy("coins");
  cashier->Take();
  const std::string good = store->Receipts().Write("coins");
  std::string forged = good;
  forged[forged.size() - 4] = forged[forged.size() - 4] == 'a' ? 'b' : 'a';
  EXPECT_FALSE(store->Report("coins", forged));
  EXPECT_FALSE(store->Report("noads", good));
  EXPECT_FALSE(store->Report("coins", "{}"));
  EXPECT_FALSE(store->Report("coins", "nonsense"));
  EXPECT_FALSE(store->Report("coins", cashier->receipt)) << "paid out already";
  EXPECT_EQ(cashier->Take(), "");
  EXPECT_TRUE(store->Report("coins", good));
  EXPECT_EQ(TakeMessages().size(), 5u);
}

TEST_F(StoreTest, WhatGoesWrongIsToldAndCostsNothing) {
  cashier->Take();
  wantsToBuy = false;
  Buy("coins");
  Buy("castle");
  wantsToBuy = true;
  store->trouble = Trouble::Fails;
  Buy("coins");
  store->trouble = Trouble::AnswersTwice;
  Buy("coins");
  EXPECT_EQ(cashier->Take(), "Cancelled;UnknownProduct;Failed;bought coins;");
  EXPECT_EQ(TakeMessages().size(), 1u) << "the second answer was refused";
}

TEST_F(StoreTest, OnlyWhatLastsIsRestored) {
  Buy("coins");
  Buy("noads");
  cashier->Take();
  auto restored = store->Restore();
  Step(0.1f, 2);
  EXPECT_EQ(restored.Result(), RestoreResult::Succeeded);
  EXPECT_EQ(cashier->Take(), "restored noads;");
}

TEST_F(StoreTest, PricesAreWrittenAsThePhoneDoes) {
  EXPECT_THAT(store->PriceText("coins"), testing::HasSubstr("4"));
  EXPECT_EQ(store->PriceText("castle"), "");
}

}  // namespace services
