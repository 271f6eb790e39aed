#pragma once

#include <string>

namespace quillmoor {

/// The private room that the player hosts, or was invited to by a link.
struct PrivateRoomInfo {
  static inline bool HasLink = false;
  static inline bool IsHost = false;
  static inline std::string RoomName, Region;

  static void SetLinkInfo(std::string roomName, std::string region) {
    Clear();
    HasLink = true;
    RoomName = std::move(roomName);
    Region = std::move(region);
  }
  static void SetHostInfo(std::string roomName, std::string region) {
    SetLinkInfo(std::move(roomName), std::move(region));
    HasLink = false;
    IsHost = true;
  }
  static void Clear() {
    HasLink = IsHost = false;
    RoomName.clear();
    Region.clear();
  }
};

}  // namespace quillmoor
