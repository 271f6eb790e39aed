#include "engine/draw/ShaderCache.h"

#include "engine/Log.h"
#include "engine/files/BinaryReader.h"
#include "engine/files/BinaryWriter.h"

namespace engine {

ShaderCache* ShaderCache::_current = nullptr;

ShaderCache::ShaderCache(const std::string& folder) : _file(folder, "programs") {
  GLint formats = 0;
  glGetIntegerv(GL_NUM_PROGRAM_BINARY_FORMATS, &formats);
  _isKeeping = !folder.empty() && formats > 0;
  if (_isKeeping) Read();
  _current = this;
}

ShaderCache::~ShaderCache() {
  _current = nullptr;
  if (_isChanged) Write();
}

bool ShaderCache::Restore(GLuint program, const std::string& source) {
  const auto found = _programs.find(source);
  if (found == _programs.end()) return false;
  Compiled& compiled = found->second;
  glProgramBinary(program, compiled.format, compiled.bytes.data(),
                  static_cast<GLsizei>(compiled.bytes.size()));
  GLint isReady = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &isReady);
  return compiled.isUsed = isReady != 0;
}

void ShaderCache::Keep(GLuint program, const std::string& source) {
  if (!_isKeeping) return;
  GLint length = 0;
  glGetProgramiv(program, GL_PROGRAM_BINARY_LENGTH, &length);
  Compiled compiled{.bytes = std::string(static_cast<size_t>(length), '\0'), .isUsed = true};
  GLsizei written = 0;
  glGetProgramBinary(program, length, &written, &compiled.format, compiled.bytes.data());
  if (written == 0) return;
  compiled.bytes.resize(static_cast<size_t>(written));
  _programs[source] = std::move(compiled);
  _isChanged = true;
}

void ShaderCache::Read() {
  const std::optional<std::string> bytes = _file.Read();
  if (!bytes) return;
  BinaryReader reader(*bytes);
  constexpr size_t kMinProgram = 6;
  for (int32_t count = reader.ReadCount(kMinProgram); count > 0; --count) {
    Compiled& compiled = _programs[reader.Read<std::string>()];
    compiled.format = reader.Read<GLenum>();
    compiled.bytes = reader.Read<std::string>();
  }
  if (!reader.IsWhole()) _programs.clear();
}

void ShaderCache::Write() {
  std::erase_if(_programs, [](const auto& program) { return !program.second.isUsed; });
  BinaryWriter writer;
  writer.Write(static_cast<int32_t>(_programs.size()));
  for (const auto& [source, compiled] : _programs) {
    writer.Write(source);
    writer.Write(compiled.format);
    writer.Write(compiled.bytes);
  }
  if (const FileResult result = _file.Write(writer.Bytes()); !result)
    Log::Warning("The shaders could not be cached, so the next start takes longer: " + result.problem);
}

}  // namespace engine
