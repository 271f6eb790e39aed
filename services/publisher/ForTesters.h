#pragma once

namespace services {

/// Players get a game without the debug panel. What testers switch there asks this, too, because some of it is
/// saved.
#ifdef QUILLMOOR_PLAYERS
inline constexpr bool kIsForTesters = false;
#else
inline constexpr bool kIsForTesters = true;
#endif

}  // namespace services
