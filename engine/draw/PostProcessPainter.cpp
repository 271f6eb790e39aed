#include "engine/draw/PostProcessPainter.h"

#include "engine/draw/PostProcessShaders.h"

namespace engine {

namespace {
void DrawWhole() {
  glDrawArrays(GL_TRIANGLES, 0, 3);
}
}  // namespace

PostProcessPainter::PostProcessPainter()
    : _shrink(shaders::kWholeVertex, shaders::kShrinkFragment, {"uPicture"}),
      _smear(shaders::kWholeVertex, shaders::kSmearFragment, {"uPicture"}),
      _finish(shaders::kWholeVertex, shaders::kFinishFragment, {"uPicture", "uBloom"}),
      _nothing(NewGlVertexArray()) {
  if (ResolvesSamplesInShader())
    _resolve = GlProgram(shaders::kWholeVertex, shaders::kResolveFragment, {"uSamples"});
}

void PostProcessPainter::Resolve(const GlSampledCanvas& from, GLuint framebuffer) {
  from.Texture() ? JoinSamples(from, framebuffer) : from.ResolveInto(framebuffer);
  from.Discard();
}

void PostProcessPainter::JoinSamples(const GlSampledCanvas& from, GLuint framebuffer) {
  glDisable(GL_BLEND);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glViewport(0, 0, from.Size().x, from.Size().y);
  glBindVertexArray(_nothing);
  _resolve.Use();
  BindGlTexture(0, GL_TEXTURE_2D_MULTISAMPLE, from.Texture());
  DrawWhole();
}

void PostProcessPainter::Resize(glm::ivec2 size) {
  if (_small.Size() == size) return;
  _small = GlCanvas(size, GlCanvas::Kind::Colour);
  _smeared = GlCanvas(size, GlCanvas::Kind::Colour);
}

void PostProcessPainter::Shrink(const GlCanvas& from, float darkest) {
  glDisable(GL_BLEND);
  glDisable(GL_DEPTH_TEST);
  glDisable(GL_CULL_FACE);
  glBindVertexArray(_nothing);
  _small.Use();
  _shrink.Use();
  _shrink.Set("uStep", Vector2(0.25f) / Vector2(_small.Size()));
  _shrink.Set("uDarkest", darkest);
  BindGlTexture(0, GL_TEXTURE_2D, from.Texture());
  DrawWhole();
}

void PostProcessPainter::Smear(GLuint from, Vector2 step) {
  _smear.Use();
  _smear.Set("uStep", step / Vector2(_small.Size()));
  BindGlTexture(0, GL_TEXTURE_2D, from);
  DrawWhole();
}

void PostProcessPainter::Finish(const GlCanvas& world, const GlCanvas& picture,
                                const engine::Finish& finish) {
  Resize(glm::max(world.Size() / 4, glm::ivec2(1)));
  Shrink(world, 0.72f);
  _smeared.Use();
  Smear(_small.Texture(), {1, 0});
  _small.Use();
  Smear(_smeared.Texture(), {0, 1});

  picture.Use();
  _finish.Use();
  _finish.Set("uStrength", finish.bloom);
  _finish.Set("uSaturation", finish.saturation);
  const Colour &c = finish.corners, &w = finish.warmth;
  _finish.Set("uCorners", Vector4(c.r, c.g, c.b, c.a));
  _finish.Set("uWarmth", Vector3(w.r, w.g, w.b) * w.a);
  BindGlTexture(1, GL_TEXTURE_2D, _small.Texture());
  BindGlTexture(0, GL_TEXTURE_2D, world.Texture());
  DrawWhole();
}

void PostProcessPainter::Blur(const GlCanvas& picture, GLuint target, glm::ivec2 size) {
  Resize(size);
  Shrink(picture, 0);
  _smeared.Use();
  Smear(_small.Texture(), {1, 0});
  glBindFramebuffer(GL_FRAMEBUFFER, target);
  glViewport(0, 0, size.x, size.y);
  Smear(_smeared.Texture(), {0, 1});
}

}  // namespace engine
