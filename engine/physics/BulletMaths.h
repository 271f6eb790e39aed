#pragma once

#include <btBulletDynamicsCommon.h>

#include "engine/Maths.h"

namespace engine {

inline btVector3 ToBullet(const Vector3& v) {
  return {v.x, v.y, v.z};
}
inline btQuaternion ToBullet(const Quaternion& q) {
  return {q.x, q.y, q.z, q.w};
}
inline Vector3 FromBullet(const btVector3& v) {
  return {v.x(), v.y(), v.z()};
}
inline Quaternion FromBullet(const btQuaternion& q) {
  return {q.w(), q.x(), q.y(), q.z()};
}

}  // namespace engine
