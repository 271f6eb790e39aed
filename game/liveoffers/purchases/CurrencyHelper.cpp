#include "game/liveoffers/purchases/CurrencyHelper.h"

#include <map>

namespace zephro {

std::string CurrencyHelper::GetCurrencyCharacter(const std::string& isoCurrencyCode) {
  static const std::map<std::string, std::string> signs = {
      {"JPY", "¥"}, {"CNY", "¥"}, {"USD", "$"}, {"RUB", "₽"}, {"KRW", "₩"}, {"UAH", "₴"},
      {"EUR", "€"}, {"GBP", "£"}, {"INR", "₹"}, {"TRY", "₺"}, {"VND", "₫"}, {"BRL", "R$"}};
  const auto sign = signs.find(isoCurrencyCode);
  return sign == signs.end() ? isoCurrencyCode : sign->second;
}

}  // namespace zephro
