#pragma once

#include <string>
#include <string_view>

namespace services {

/// URL-encodes `value`: every byte but ASCII letters, digits and "-._~" becomes "%" and two hexadecimal
/// digits.
std::string UrlEncode(std::string_view value);

}  // namespace services
