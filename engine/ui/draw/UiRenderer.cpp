#include "engine/ui/draw/UiRenderer.h"

#include <GLES3/gl3.h>

#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/draw/TreePainter.h"
#include "engine/ui/draw/UiShader.h"

namespace engine {
namespace {

std::vector<uint32_t> QuadIndices(size_t quads) {
    std::vector<uint32_t> indices;
    for (uint32_t first = 0; first < quads * 4; first += 4)
        for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    return indices;
}

}  // namespace

UiRenderer::UiRenderer() { Service<Rendering>().AddPainter(*this); }

UiRenderer::~UiRenderer() { Service<Rendering>().RemovePainter(*this); }

const QuadList& UiRenderer::Paint(Canvas& canvas) {
    Canvas* const one[] = {&canvas};
    Paint(one, single);
    return single;
}

void UiRenderer::Paint(std::span<Canvas* const> canvases, QuadList& into) {
    // A graphics card is sooner done with some pixels than with a batch.
    const float largePixels = gl::HasSoftwareWindow() ? 40 * 40 : 200 * 200;
    const auto paint = [&] {
        into.Clear();
        for (Canvas* canvas : canvases) {
            Brush brush(into, atlas, canvas->PixelsPerUnit(), Device::ScreenSize(), largePixels);
            TreePainter(brush).PaintRoot(canvas->OwnElement());
        }
    };
    paint();
    if (atlas.IsFull()) {
        atlas.Clear();
        screensArePainted = false;
        paint();
    }
}

void UiRenderer::PaintScreens() {
    const std::span<Canvas* const> all = Service<Canvases>().Sorted();
    const auto first = std::ranges::find_if(all, [](const Canvas* canvas) { return canvas->PixelsPerUnit() > 0; });
    Paint({first, all.end()}, screens);
}

bool UiRenderer::HidesWorld() {
    PaintScreens();
    screensArePainted = true;
    return screens.fillsTarget;
}

void UiRenderer::PaintInWorld(const Camera& camera, const View&) {
    for (Canvas* canvas : Service<Canvases>().Sorted())
        if (canvas->PixelsPerUnit() == 0 && &camera == Camera::Main())
            if (const std::optional<Mat4> toClipSpace = canvas->ToClipSpace()) Draw(Paint(*canvas), true, *toClipSpace);
}

void UiRenderer::PaintOverScreen(glm::ivec2) {
    if (!std::exchange(screensArePainted, false)) PaintScreens();
    const Vec2 pixels = Device::ScreenSize();
    Draw(screens, false, glm::ortho(0.0f, pixels.x, pixels.y, 0.0f));
}

void UiRenderer::Draw(const QuadList& list, bool inWorld, const Mat4& toClipSpace) {
    if (list.batches.empty()) return;
    Upload(list);
    glDisable(GL_CULL_FACE);
    for (const QuadBatch& batch : list.batches) DrawBatch(batch, inWorld, toClipSpace);

    FrameCost::Share& cost = Service<Rendering>().LastCost()[Pass::Screens];
    cost.draws += int(list.batches.size());
    cost.triangles += int64_t(list.vertices.size() / 2);
}

void UiRenderer::Upload(const QuadList& list) {
    if (!atlasTexture.Exists()) atlasTexture.Allocate(glm::ivec2(Atlas::side), gl::Texture::Format::Rgba);
    for (const Atlas::Patch& patch : atlas.TakePatches())
        atlasTexture.Update({patch.x, patch.y}, {patch.width, patch.height}, patch.pixels.data());

    constexpr size_t look = offsetof(UiVertex, look);
    vertexArray.Read(vertices, sizeof(UiVertex),
                     {{0, 2, gl::Attribute::Float, offsetof(UiVertex, position)},
                      {1, 4, gl::Attribute::Float, offsetof(UiVertex, local)},
                      {2, 4, gl::Attribute::Float, look + offsetof(QuadLook, color)},
                      {3, 4, gl::Attribute::Float, look + offsetof(QuadLook, shape)},
                      {4, 4, gl::Attribute::Float, look + offsetof(QuadLook, radius)},
                      {5, 4, gl::Attribute::Float, look + offsetof(QuadLook, detail)},
                      {6, 3, gl::Attribute::Float, look + offsetof(QuadLook, source)}});
    vertices.Upload(list.vertices);
    if (list.vertices.size() / 4 <= indexedQuads) return;
    indexedQuads = std::bit_ceil(list.vertices.size() / 4);
    indices.Upload(QuadIndices(indexedQuads), false);
}

void UiRenderer::DrawBatch(const QuadBatch& batch, bool inWorld, const Mat4& toClipSpace) {
    const QuadClip& clip = batch.clip;
    const auto needed = Variant(batch.hasShapes * Shapes + batch.hasPictures);
    const UiProgram& shader = Use(clip.mask ? Masked : inWorld ? InWorld : needed);
    gl::Set(shader.toClipSpace, toClipSpace);
    gl::Set(shader.isAtlas, batch.texture ? 0.0f : 1.0f);
    gl::Set(shader.clipBox, clip.on ? Vec4(clip.area.Centre(), clip.area.size / 2.0f) : Vec4(-1));
    gl::Set(shader.clipFade, clip.fade);
    gl::Set(shader.clipRadius, clip.radius);
    gl::Set(shader.maskArea, Vec4(clip.maskArea.low, clip.maskArea.size));
    if (clip.mask) clip.mask->Bind(1);
    batch.texture ? batch.texture->Bind(0) : atlasTexture.Bind(0);

    const size_t firstByte = size_t(batch.firstQuad) * 6 * sizeof(uint32_t);
    glDrawElements(GL_TRIANGLES, batch.quadCount * 6, GL_UNSIGNED_INT, reinterpret_cast<const void*>(firstByte));
}

UiRenderer::UiProgram& UiRenderer::Use(Variant variant) {
    constexpr const char* switches[] = {"",
                                        "#define PICTURES\n",
                                        "#define SHAPES\n",
                                        "#define SHAPES\n#define PICTURES\n",
                                        "#define SHAPES\n#define PICTURES\n#define WORLD\n#define MASK\n",
                                        "#define SHAPES\n#define PICTURES\n#define WORLD\n"};
    UiProgram& shader = shaders[variant];
    gl::Program& program = shader.program;
    if (!program.Exists()) {
        program.Build("ui", Concat(switches[variant], uiVertexShader), Concat(switches[variant], uiFragmentShader));
        shader.toClipSpace = program.Uniform("toClipSpace");
        shader.isAtlas = program.Uniform("isAtlas");
        shader.clipBox = program.Uniform("clipBox");
        shader.clipFade = program.Uniform("clipFade");
        shader.clipRadius = program.Uniform("clipRadius");
        shader.maskArea = program.Uniform("maskArea");
        program.Use();
        gl::Set(program.Uniform("mask"), 1);
    }
    program.Use();
    return shader;
}

}  // namespace engine
