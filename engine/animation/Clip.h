#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Scene.h"
#include "engine/content/OperationCall.h"

namespace engine {

/// What a clip can move in an object. Places, angles and scales count from where the object rests.
enum class ClipProperty : uint8_t { Move, Turn, Scale, Alpha, Fill };

/// A small film of moving parts, such as a hop or a window that opens. Written as text, one attribute a
/// track:
/// `<part name="body" move="0: 0 0 0, 0.4: 0 0.05 0 sine-in-out"/>`.
class Clip {
 public:
  struct Key {
    float time = 0;
    Vector3 value{0};
    Ease ease = Ease::Linear;  // of the way to this key
  };
  struct Track {
    ClipProperty property;
    std::vector<Key> keys;
    Vector3 At(float time) const;
  };
  struct Part {
    std::string name;  // "self" is the object that plays the clip
    std::vector<Track> tracks;
  };
  struct Call {
    float time = 0;
    OperationCall operation;
  };

  /// The clip at an address; one without any parts stands in for a clip that cannot be read.
  static std::shared_ptr<const Clip> Load(std::string_view address);
  static std::shared_ptr<const Clip> Read(const class Markup& markup);

  float length = 0;
  bool isLooping = false;
  std::vector<Part> parts;
  std::vector<Call> calls;  // by time
};

/// A clip on the objects that it moves.
class ClipPose {
 public:
  ClipPose() = default;
  ClipPose(SceneObject& owner, std::shared_ptr<const Clip> clip);
  const std::shared_ptr<const Clip>& TheClip() const { return _clip; }

  /// Puts every part where it is at this time. While the share is below 1, the pose of the moment when the
  /// clip began shines through.
  void Show(float time, float share = 1);
  /// Remembers where everything is, for a soft passage.
  void RememberStart();
  /// Back to rest, but for what the next clip moves anyway.
  void Rest(const ClipPose* next = nullptr);

 private:
  struct Target {
    Ref<SceneObject> object;
    const Clip::Track* track;
    Vector3 start;
  };
  std::shared_ptr<const Clip> _clip;
  std::vector<Target> _targets;
};

}  // namespace engine
