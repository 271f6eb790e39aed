#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace quillmoor {

/// A purchase that was paid out, and what the player still has of it.
struct PaidPurchase {
  std::string transactionId;
  std::map<std::string, int> left;  // by the names of the balances

  /// "T-17 coins=500 retries=2"; only the id once everything is spent.
  std::string ToText() const;
  bool FromText(std::string_view text);
};

/// The balances of a record that grow with purchases. When two devices have each bought something, the larger
/// balance counts as always, but what was bought on either of them is added once. The player spends the
/// newest purchase first: the other device may not know it yet, and must not bring back what is spent.
class PurchasedGoods {
 public:
  std::vector<PaidPurchase> transactions;

  bool Has(const std::string& transactionId) const { return Find(transactionId) != nullptr; }
  /// What the balances gain between these two is the purchase's. Adding one twice changes nothing.
  void BeginPurchase() { _before = Amounts(); }
  void AddPurchase(const std::string& transactionId);
  /// False, and nothing is taken, when one of the balances holds less.
  bool Take(int& balance, int amount);
  /// Whoever gives the player less, such as coins for retries, takes what was bought first.
  void Set(int& balance, int amount);
  /// The player gives up another account, but not what is left of the money spent there.
  void TakeOver(const PurchasedGoods& givenUp);

 protected:
  using Balances = std::vector<std::pair<const char*, int*>>;

  ~PurchasedGoods() = default;
  virtual Balances AllBalances() = 0;
  void MergeGoods(PurchasedGoods& other);

 private:
  const PaidPurchase* Find(const std::string& transactionId) const;
  std::map<std::string, int> Amounts();
  /// What is left in a balance of purchases that the other copy does not know.
  int LeftWithout(const PurchasedGoods& other, const std::string& name, int balance) const;

  std::map<std::string, int> _before;
};

}  // namespace quillmoor
