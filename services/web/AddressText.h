#pragma once

#include <string>
#include <string_view>

namespace services {

/// A value as it may stand in a web address: everything but letters, digits and "-._~" becomes "%" and two
/// digits.
std::string EncodeForAddress(std::string_view value);

}  // namespace services
