#pragma once

#include <GLES3/gl3.h>

#include <map>
#include <string>

#include "engine/files/SafeFile.h"

namespace engine {

/// Programs as the graphics driver compiled them, kept in a file for the next start. While this exists, new
/// programs are taken from it. A driver that changed refuses its old ones, and they are compiled again.
class KeptPrograms {
 public:
  /// Keeps nothing when there is no folder.
  explicit KeptPrograms(const std::string& folder);
  ~KeptPrograms();
  KeptPrograms(const KeptPrograms&) = delete;
  KeptPrograms& operator=(const KeptPrograms&) = delete;

  static KeptPrograms* Current() { return _current; }

  /// Whether the program is ready now.
  bool Restore(GLuint program, const std::string& source);
  void Keep(GLuint program, const std::string& source);

 private:
  struct Compiled {
    GLenum format = 0;
    std::string bytes;
    bool isUsed = false;  // else the shaders have changed
  };

  void Read();
  void Write();

  static KeptPrograms* _current;
  SafeFile _file;
  bool _isKeeping = false, _isChanged = false;
  std::map<std::string, Compiled> _programs;  // by their source
};

}  // namespace engine
