#include "engine/draw/Gl.h"

#include <array>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/draw/ShaderCache.h"

namespace engine {

namespace {

void Compile(GLuint program, GLenum kind, std::string_view source) {
  const GLuint shader = glCreateShader(kind);
  const std::string_view version =
      ResolvesSamplesInShader() ? "#version 310 es\nprecision highp sampler2DMS;\n" : "#version 300 es\n";
  static constexpr std::string_view kStart =
      "precision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n"
      "precision highp sampler2DArray;\n";
  const GLchar* parts[] = {version.data(), kStart.data(), source.data()};
  const GLint lengths[] = {static_cast<GLint>(version.size()), static_cast<GLint>(kStart.size()),
                           static_cast<GLint>(source.size())};
  glShaderSource(shader, 3, parts, lengths);
  glCompileShader(shader);
  GLint isValid = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isValid);
  std::string message(2000, '\0');
  if (!isValid) glGetShaderInfoLog(shader, static_cast<GLsizei>(message.size()), nullptr, message.data());
  glAttachShader(program, shader);
  glDeleteShader(shader);
  if (!isValid) throw std::runtime_error("A shader does not compile: " + std::string(message.c_str()));
}

void Link(GLuint program) {
  glProgramParameteri(program, GL_PROGRAM_BINARY_RETRIEVABLE_HINT, GL_TRUE);
  glLinkProgram(program);
  GLint isValid = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &isValid);
  std::string message(2000, '\0');
  if (!isValid) glGetProgramInfoLog(program, static_cast<GLsizei>(message.size()), nullptr, message.data());
  if (!isValid) throw std::runtime_error("The shaders cannot be linked: " + std::string(message.c_str()));
}

GlFramebuffer NewFramebuffer() {
  GLuint name = 0;
  glGenFramebuffers(1, &name);
  glBindFramebuffer(GL_FRAMEBUFFER, name);
  return GlFramebuffer(name);
}

GlRenderbuffer Attach(GLenum place, GLenum format, glm::ivec2 size, int samples) {
  GLuint name = 0;
  glGenRenderbuffers(1, &name);
  glBindRenderbuffer(GL_RENDERBUFFER, name);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, size.x, size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, name);
  return GlRenderbuffer(name);
}

}  // namespace

GlBuffer NewGlBuffer() {
  GLuint name = 0;
  glGenBuffers(1, &name);
  return GlBuffer(name);
}

GlVertexArray NewGlVertexArray() {
  GLuint name = 0;
  glGenVertexArrays(1, &name);
  return GlVertexArray(name);
}

void BindGlTexture(int unit, GLenum kind, GLuint texture) {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(kind, texture);
}

bool IsSoftwareRenderer() {
  const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name && std::string_view(name).find("llvmpipe") != std::string_view::npos;
}

bool ResolvesSamplesInShader() {
  if (!IsSoftwareRenderer()) return false;
  GLint major = 0, minor = 0;
  glGetIntegerv(GL_MAJOR_VERSION, &major);
  glGetIntegerv(GL_MINOR_VERSION, &minor);
  return major > 3 || minor >= 1;
}

GlProgram::GlProgram(std::string_view vertex, std::string_view fragment,
                     std::initializer_list<const char*> samplers)
    : _program(glCreateProgram()) {
  ShaderCache* cache = ShaderCache::Current();
  const std::string source = std::string(vertex) + std::string(fragment);
  if (!cache || !cache->Restore(_program, source)) {
    Compile(_program, GL_VERTEX_SHADER, vertex);
    Compile(_program, GL_FRAGMENT_SHADER, fragment);
    Link(_program);
    if (cache) cache->Keep(_program, source);
  }
  Use();
  GLint unit = 0;
  for (const char* sampler : samplers) glUniform1i(Find(sampler), unit++);
}

void GlProgram::Set(const char* name, float value) const {
  glUniform1f(Find(name), value);
}
void GlProgram::Set(const char* name, Vector2 value) const {
  glUniform2f(Find(name), value.x, value.y);
}
void GlProgram::Set(const char* name, Vector3 value) const {
  glUniform3f(Find(name), value.x, value.y, value.z);
}
void GlProgram::Set(const char* name, Vector4 value) const {
  glUniform4f(Find(name), value.x, value.y, value.z, value.w);
}
void GlProgram::Set(const char* name, const Matrix& value) const {
  glUniformMatrix4fv(Find(name), 1, GL_FALSE, &value[0][0]);
}

GlCanvas::GlCanvas(glm::ivec2 size, Kind kind) : _size(size), _framebuffer(NewFramebuffer()) {
  GLuint name = 0;
  glGenTextures(1, &name);
  _texture = GlTexture(name);
  BindGlTexture(0, GL_TEXTURE_2D, name);
  const bool isShadow = kind == Kind::Shadow;
  const GLenum format = isShadow ? GL_DEPTH_COMPONENT16 : kind == Kind::Grey ? GL_R8 : GL_RGBA8;
  glTexStorage2D(GL_TEXTURE_2D, 1, format, size.x, size.y);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  if (isShadow) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  const GLenum place = isShadow ? GL_DEPTH_ATTACHMENT : GL_COLOR_ATTACHMENT0;
  glFramebufferTexture2D(GL_FRAMEBUFFER, place, GL_TEXTURE_2D, name, 0);
}

void GlCanvas::Use() const {
  glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
  glViewport(0, 0, _size.x, _size.y);
}

GlSampledCanvas::GlSampledCanvas(glm::ivec2 size, int samples) : _size(size), _framebuffer(NewFramebuffer()) {
  if (samples == 4 && ResolvesSamplesInShader()) {
    GLuint name = 0;
    glGenTextures(1, &name);
    _texture = GlTexture(name);
    BindGlTexture(0, GL_TEXTURE_2D_MULTISAMPLE, name);
    glTexStorage2DMultisample(GL_TEXTURE_2D_MULTISAMPLE, samples, GL_RGBA8, size.x, size.y, GL_TRUE);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D_MULTISAMPLE, name, 0);
  } else {
    _colour = Attach(GL_COLOR_ATTACHMENT0, GL_RGBA8, size, samples);
  }
  _depth = Attach(GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, size, samples);
}

void GlSampledCanvas::Use() const {
  glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
  glViewport(0, 0, _size.x, _size.y);
}

void GlSampledCanvas::ResolveInto(GLuint framebuffer) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _framebuffer);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
  glBlitFramebuffer(0, 0, _size.x, _size.y, 0, 0, _size.x, _size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void GlSampledCanvas::Discard() const {
  constexpr std::array<GLenum, 2> kAll = {GL_COLOR_ATTACHMENT0, GL_DEPTH_ATTACHMENT};
  glBindFramebuffer(GL_READ_FRAMEBUFFER, _framebuffer);
  glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, kAll.size(), kAll.data());
}

}  // namespace engine
