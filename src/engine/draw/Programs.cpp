#include "engine/draw/Programs.h"

#include <GLES3/gl3.h>

#include <string>

#include "engine/life/Errors.h"

namespace engine {

namespace {

constexpr const char* corners = R"(
uniform vec4 view;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 within;
layout(location = 2) in vec4 tint;
out highp vec2 at;
#ifdef TINTED
out lowp vec4 colour;
#endif
void main() {
    gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
    at = within;
#ifdef TINTED
    colour = tint;
#endif
})";

constexpr const char* pixels = R"(
precision mediump float;
in highp vec2 at;
out vec4 result;
#ifdef PICTURE
uniform sampler2D pixels;
#endif
#ifdef TINTED
in lowp vec4 colour;
#endif
#ifdef CHANGED
uniform mat4 change;
#endif
#ifdef CUT
uniform float threshold;
#endif

#ifdef BLUR
uniform highp vec2 shift;
uniform float weights[13];
void main() {
    vec4 sum = texture(pixels, at) * weights[0];
    for (int i = 1; i < 13; ++i) {
        if (weights[i] == 0.0) break;
        highp vec2 away = shift * float(i);
        sum += (texture(pixels, at + away) + texture(pixels, at - away)) * weights[i];
    }
    result = sum;
}
#else
#ifdef OVERLAY
uniform sampler2D under;
uniform highp vec2 shift;
uniform vec4 glow;
#endif
void main() {
    vec4 c = vec4(1.0);
#ifdef PICTURE
    c = texture(pixels, at);
#endif
#ifdef OVERLAY
    float below = min(texture(under, at - shift).a * glow.a, 1.0) * (1.0 - c.a);
    c += vec4(glow.rgb * below, below);
#endif
#ifdef TINTED
    c *= colour;
#endif
#ifdef CHANGED
    c = change * c;
    c.rgb = clamp(c.rgb, 0.0, c.a);
#endif
#ifdef CUT
    if (c.a < threshold) discard;
#endif
    result = c;
}
#endif)";

std::string switches(unsigned what) {
    std::string text = "#version 300 es\n";
    if (what == Program::blur) return text + "#define BLUR\n#define PICTURE\n";
    if (what == Program::overlay)
        return text + "#define OVERLAY\n#define PICTURE\n#define TINTED\n#define CHANGED\n";
    if (what & Program::picture) text += "#define PICTURE\n";
    if (what & Program::tinted) text += "#define TINTED\n";
    if (what & Program::changed) text += "#define CHANGED\n";
    if (what & Program::cut) text += "#define CUT\n";
    return text;
}

unsigned compiled(GLenum kind, const std::string& text) {
    const unsigned shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    return shader;
}

std::string complaintsOf(unsigned program) {
    char message[1000] = "";
    std::string complaints;
    unsigned shaders[2];
    int count = 0;
    glGetAttachedShaders(program, 2, &count, shaders);
    for (int shader = 0; shader < count; ++shader) {
        glGetShaderInfoLog(shaders[shader], sizeof message, nullptr, message);
        complaints += message;
    }
    glGetProgramInfoLog(program, sizeof message, nullptr, message);
    return complaints + message;
}

}  // namespace

void Programs::begin(unsigned what) {
    unsigned& program = made_[what].name;
    if (program) return;
    program = glCreateProgram();
    glAttachShader(program, compiled(GL_VERTEX_SHADER, switches(what) + corners));
    glAttachShader(program, compiled(GL_FRAGMENT_SHADER, switches(what) + pixels));
    glLinkProgram(program);
}

const Program* Programs::use(unsigned what) {
    Program& program = made_[what];
    if (program.refused) return nullptr;
    if (program.ready) {
        glUseProgram(program.name);
        return &program;
    }
    begin(what);
    int fine = 0;
    glGetProgramiv(program.name, GL_LINK_STATUS, &fine);      // waits for the driver
    if (!fine && !glIsProgram(program.name)) return nullptr;  // gone with the context, which comes back anew
    program.refused = !fine;
    if (!fine) throw Error("The graphics driver refuses a program: " + complaintsOf(program.name));
    program.ready = true;
    program.view = glGetUniformLocation(program.name, "view");
    program.change = glGetUniformLocation(program.name, "change");
    program.threshold = glGetUniformLocation(program.name, "threshold");
    program.shift = glGetUniformLocation(program.name, "shift");
    program.weights = glGetUniformLocation(program.name, "weights");
    program.colour = glGetUniformLocation(program.name, "glow");
    glUseProgram(program.name);
    if (what == Program::overlay) glUniform1i(glGetUniformLocation(program.name, "under"), 1);
    return &program;
}

}  // namespace engine
