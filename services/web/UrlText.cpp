#include "services/web/UrlText.h"

#include <cctype>

namespace services {

std::string UrlEncode(std::string_view value) {
  constexpr std::string_view kDigits = "0123456789ABCDEF", kPlain = "-._~";
  std::string encoded;
  for (const char letter : value) {
    const auto byte = static_cast<unsigned char>(letter);
    const bool isPlain = (byte < 128 && std::isalnum(byte)) || kPlain.find(letter) != kPlain.npos;
    if (isPlain) {
      encoded += letter;
    } else {
      encoded += {'%', kDigits[byte / 16], kDigits[byte % 16]};
    }
  }
  return encoded;
}

}  // namespace services
