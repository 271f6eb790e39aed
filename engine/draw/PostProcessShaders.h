#pragma once

#include <string_view>

#include "engine/draw/WorldShaders.h"

namespace engine::shaders {

inline constexpr std::string_view kResolveFragment = R"(
out vec4 oColour;
uniform sampler2DMS uSamples;
void main() {
  ivec2 at = ivec2(gl_FragCoord.xy);
  oColour = (texelFetch(uSamples, at, 0) + texelFetch(uSamples, at, 1) + texelFetch(uSamples, at, 2) +
             texelFetch(uSamples, at, 3)) * 0.25;
}
)";

inline constexpr std::string_view kShrinkFragment = R"(
in vec2 vAt;
out vec4 oColour;
uniform sampler2D uPicture;
uniform vec2 uStep;
uniform float uDarkest;                    // darker pixels do not contribute
void main() {
  vec3 sum = texture(uPicture, vAt + uStep).rgb + texture(uPicture, vAt - uStep).rgb +
             texture(uPicture, vAt + vec2(uStep.x, -uStep.y)).rgb + texture(uPicture, vAt + vec2(-uStep.x, uStep.y)).rgb;
  oColour = vec4(max(sum * 0.25 - uDarkest, 0.0) / (1.0 - uDarkest), 1);
}
)";

inline constexpr std::string_view kSmearFragment = R"(
in vec2 vAt;
out vec4 oColour;
uniform sampler2D uPicture;
uniform vec2 uStep;
void main() {
  oColour = texture(uPicture, vAt) * 0.2270 +
            (texture(uPicture, vAt + uStep * 1.3846) + texture(uPicture, vAt - uStep * 1.3846)) * 0.3162 +
            (texture(uPicture, vAt + uStep * 3.2308) + texture(uPicture, vAt - uStep * 3.2308)) * 0.0703;
}
)";

inline constexpr std::string_view kFinishFragment = R"(
in vec2 vAt;
out vec4 oColour;
uniform sampler2D uPicture;
uniform sampler2D uBloom;
uniform float uStrength;
uniform float uSaturation;
uniform vec4 uCorners;
uniform vec3 uWarmth;
void main() {
  vec3 c = texelFetch(uPicture, ivec2(gl_FragCoord.xy), 0).rgb;
  vec3 bloom = texture(uBloom, vAt).rgb * uStrength;
  c += bloom * (1.0 - c);
  c = mix(vec3(dot(c, vec3(0.299, 0.587, 0.114))), c, uSaturation);
  vec2 off = vAt - 0.5;
  c = mix(c, uCorners.rgb, uCorners.a * clamp(dot(off, off) * 2.2 - 0.1, 0.0, 1.0));
  vec2 sun = vAt - vec2(0, 1);
  c += uWarmth * max(1.0 - dot(sun, sun) * 2.5, 0.0) * (1.0 - c);
  oColour = vec4(clamp(c, 0.0, 1.0), 1);
}
)";

}  // namespace engine::shaders
