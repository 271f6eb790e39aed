#include "engine/draw/Gl.h"

#include <stdexcept>
#include <string>

namespace engine {

namespace {

void Compile(GLuint program, GLenum kind, std::string_view source) {
  const GLuint shader = glCreateShader(kind);
  static constexpr std::string_view kStart =
      "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n"
      "precision highp sampler2DArray;\n";
  const GLchar* parts[] = {kStart.data(), source.data()};
  const GLint lengths[] = {static_cast<GLint>(kStart.size()), static_cast<GLint>(source.size())};
  glShaderSource(shader, 2, parts, lengths);
  glCompileShader(shader);
  GLint isRight = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isRight);
  std::string message(2000, '\0');
  if (!isRight) glGetShaderInfoLog(shader, static_cast<GLsizei>(message.size()), nullptr, message.data());
  glAttachShader(program, shader);
  glDeleteShader(shader);
  if (!isRight) throw std::runtime_error("A shader does not compile: " + std::string(message.c_str()));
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

GlProgram::GlProgram(std::string_view vertex, std::string_view fragment,
                     std::initializer_list<const char*> samplers)
    : _program(glCreateProgram()) {
  Compile(_program, GL_VERTEX_SHADER, vertex);
  Compile(_program, GL_FRAGMENT_SHADER, fragment);
  glLinkProgram(_program);
  GLint isRight = 0;
  glGetProgramiv(_program, GL_LINK_STATUS, &isRight);
  std::string message(2000, '\0');
  if (!isRight) glGetProgramInfoLog(_program, static_cast<GLsizei>(message.size()), nullptr, message.data());
  if (!isRight) throw std::runtime_error("Shaders do not fit together: " + std::string(message.c_str()));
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
  glTexStorage2D(GL_TEXTURE_2D, 1, isShadow ? GL_DEPTH_COMPONENT16 : GL_RGBA8, size.x, size.y);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  if (isShadow) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  const GLenum place = isShadow ? GL_DEPTH_ATTACHMENT : GL_COLOR_ATTACHMENT0;
  glFramebufferTexture2D(GL_FRAMEBUFFER, place, GL_TEXTURE_2D, name, 0);
  if (kind == Kind::ColourAndDepth) _depth = Attach(GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, size, 0);
}

void GlCanvas::Use() const {
  glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
  glViewport(0, 0, _size.x, _size.y);
}

GlSampledCanvas::GlSampledCanvas(glm::ivec2 size, int samples) : _size(size), _framebuffer(NewFramebuffer()) {
  _colour = Attach(GL_COLOR_ATTACHMENT0, GL_RGBA8, size, samples);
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

}  // namespace engine
