#include "content/kit/Studio.h"

#include <algorithm>
#include <array>

#include "content/kit/Model.h"
#include "engine/render/Letters.h"

namespace content {
namespace {

constexpr int Oversampling = 3;
constexpr int ShadowSize = 512;
constexpr float Far = 1e9f;

// Calls `visit(pixel, depth, weights of the corners)` for each pixel of a triangle given as (x, y, depth).
template <class Visit>
void Fill(const std::array<vec3, 3>& corners, glm::ivec2 size, Visit visit) {
    const auto [a, b, c] = corners;
    const float area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
    if (std::abs(area) < 1e-9f) return;
    const glm::ivec2 low = glm::max(glm::ivec2(glm::min(a, glm::min(b, c))), 0);
    const glm::ivec2 high = glm::min(glm::ivec2(glm::max(a, glm::max(b, c))), size - 1);
    for (int y = low.y; y <= high.y; y++)
        for (int x = low.x; x <= high.x; x++) {
            const vec2 p = vec2(x, y) + 0.5f - vec2(a);
            const float ofB = (p.x * (c.y - a.y) - (c.x - a.x) * p.y) / area;
            const float ofC = ((b.x - a.x) * p.y - p.x * (b.y - a.y)) / area;
            if (ofB < 0 || ofC < 0 || ofB + ofC > 1) continue;
            const vec3 weights = vec3(1 - ofB - ofC, ofB, ofC) / vec3(a.z, b.z, c.z);
            const float depth = 1 / (weights.x + weights.y + weights.z);
            visit(size_t(y * size.x + x), depth, weights * depth);
        }
}

// A camera that frames the whole of a mesh.
class Lens {
public:
    Lens(const Mesh& mesh, vec3 from, float fieldOfView, glm::ivec2 size, float fill) : size(size) {
        const Bounds bounds = mesh.Extent();
        const float distance = glm::length(bounds.Size()) * 0.5f / std::tan(glm::radians(fieldOfView) / 2);
        eye = bounds.Centre() + glm::normalize(from) * distance;
        view = glm::inverse(Looking(eye, -from));
        vec2 low(Far), high(-Far);
        for (const MeshPoint& vertex : mesh.vertices) {
            if (vertex.made == Made::Shade) continue;
            const vec3 seen = Placed(view, vertex.position);
            low = glm::min(low, vec2(seen) / seen.z);
            high = glm::max(high, vec2(seen) / seen.z);
        }
        middle = (low + high) * 0.5f;
        zoom = fill * std::min(float(size.x) / (high.x - low.x), float(size.y) / (high.y - low.y));
    }

    vec3 Project(vec3 point) const {
        const vec3 seen = Placed(view, point);
        return {(vec2(seen) / seen.z - middle) * vec2(zoom, -zoom) + vec2(size) * 0.5f, seen.z};
    }
    float PixelSize(float depth) const { return depth / zoom; }

    // Calls `visit(pixel, depth, the triangle's corners, their weights)` for the triangles of a list that face it.
    template <class Visit>
    void Draw(const Mesh& mesh, const std::vector<uint32_t>& list, bool backsToo, Visit visit) const {
        for (size_t i = 0; i < list.size(); i += 3) {
            const vec3 a = mesh.vertices[list[i]].position;
            const vec3 b = mesh.vertices[list[i + 1]].position;
            const vec3 c = mesh.vertices[list[i + 2]].position;
            if (!backsToo && glm::dot(glm::cross(b - a, c - a), eye - a) < 0) continue;
            Fill({Project(a), Project(b), Project(c)}, size,
                 [&](size_t pixel, float depth, vec3 weights) { visit(pixel, depth, &list[i], weights); });
        }
    }

    glm::ivec2 size;
    vec3 eye{0};

private:
    mat4 view{1};
    vec2 middle{0};
    float zoom = 1;
};

SurfaceFinish FinishIn(const Shot& shot, Made made) {
    if (made != Made::Paint && made != Made::Accent) return FinishOf(made);
    return {glm::mix(0.7f, 0.09f, shot.gloss), glm::mix(0.3f, 1.f, shot.gloss), shot.flakes * 0.45f};
}

float GlowOf(Made made) {
    if (SetOf(made) & SetOf(Made::LampSign, Made::Neon, Made::Screen)) return 1.2f;
    return SetOf(made) & SetOf(Made::LampWhite, Made::LampRed, Made::LampAmber) ? 0.7f : 0;
}

// What glossy things mirror: a bright sky, a dark line of land, a grey floor.
vec3 Surroundings(vec3 direction, float roughness) {
    const float blur = 0.02f + roughness * 0.7f;
    const vec3 sky = glm::mix(vec3(1.55f, 1.55f, 1.6f), vec3(0.55f, 0.72f, 1.15f), Smooth(0, 0.8f, direction.y));
    const vec3 floor = glm::mix(vec3(0.42f, 0.41f, 0.39f), vec3(0.09f, 0.10f, 0.10f), Smooth(-0.35f, 0, direction.y));
    return glm::mix(floor, sky, Smooth(-blur, blur, direction.y + 0.04f));
}

vec3 Film(vec3 light) {
    const vec3 c = light * 0.62f;
    return glm::clamp(c * (2.51f * c + 0.03f) / (c * (2.43f * c + 0.59f) + 0.14f), 0.f, 1.f);
}

float LetterCover(vec2 uv) {
    const ImageData& atlas = LetterPicture();
    const vec2 size(atlas.width, atlas.height);
    const vec2 texel = glm::clamp(uv * size - 0.5f, vec2(0), size - 2.f);
    const uint8_t* first = &atlas.bytes[size_t(int(texel.y) * atlas.width + int(texel.x))];
    const vec2 within = glm::fract(texel);
    const float upper = glm::mix(float(first[0]), float(first[1]), within.x);
    const float lower = glm::mix(float(first[atlas.width]), float(first[atlas.width + 1]), within.x);
    return Smooth(122, 134, glm::mix(upper, lower, within.y));
}

class Sitting {
public:
    Sitting(const Mesh& mesh, const Shot& shot)
        : mesh(mesh),
          shot(shot),
          sun(glm::normalize(Placed(Turned(-38, {0, 1, 0}), glm::normalize(shot.from)) + vec3(0, 0.75f, 0))),
          camera(mesh, shot.from, shot.fieldOfView, glm::ivec2(shot.width, shot.height) * Oversampling, shot.fill),
          sunLens(mesh, sun, 6, glm::ivec2(ShadowSize), 0.98f),
          depths(size_t(camera.size.x * camera.size.y), Far),
          colors(depths.size(), vec4(0)) {}

    ImageData Take() {
        sunLens.Draw(mesh, mesh.solid, true, [&](size_t pixel, float depth, const uint32_t*, vec3) {
            shadowDepths[pixel] = std::min(shadowDepths[pixel], depth);
        });
        camera.Draw(mesh, mesh.solid, false, [&](size_t pixel, float depth, const uint32_t*, vec3) {
            depths[pixel] = std::min(depths[pixel], depth);
        });
        for (const std::vector<uint32_t>* list : {&mesh.solid, &mesh.decal, &mesh.glass})
            camera.Draw(mesh, *list, false, [&](size_t pixel, float depth, const uint32_t* corners, vec3 weights) {
                if (depth > depths[pixel]) return;
                const vec4 over = Shaded(Between(corners, weights));
                colors[pixel] = vec4(vec3(over) * over.a, over.a) + colors[pixel] * (1 - over.a);
            });
        return Developed();
    }

private:
    MeshPoint Between(const uint32_t* corners, vec3 weights) const {
        auto mixed = [&](auto member) {
            return mesh.vertices[corners[0]].*member * weights.x + mesh.vertices[corners[1]].*member * weights.y +
                   mesh.vertices[corners[2]].*member * weights.z;
        };
        return {mixed(&MeshPoint::position), glm::normalize(mixed(&MeshPoint::normal)),
                mixed(&MeshPoint::uv),       mixed(&MeshPoint::color),
                mixed(&MeshPoint::light),    mesh.vertices[corners[0]].made};
    }

    // Each texel counts by how near it is, so that an edge is smooth however large the texels are in the picture.
    float Sunlit(const MeshPoint& point) const {
        const float facing = glm::dot(point.normal, sun), blur = shot.shadowBlur;
        if (facing <= 0) return 0;
        const float texel = sunLens.PixelSize(glm::distance(sunLens.eye, point.position));
        const vec3 seen = sunLens.Project(point.position + point.normal * texel * (1 + blur));
        const glm::ivec2 low(glm::round(vec2(seen) - blur)), high(glm::round(vec2(seen) + blur));
        float lit = 0, all = 0;
        for (int y = low.y; y < high.y; y++)
            for (int x = low.x; x < high.x; x++) {
                const vec2 nearness = blur - glm::abs(vec2(x, y) + 0.5f - vec2(seen));
                const glm::ivec2 at = glm::clamp(glm::ivec2(x, y), 0, ShadowSize - 1);
                if (seen.z - texel < shadowDepths[size_t(at.y * ShadowSize + at.x)]) lit += nearness.x * nearness.y;
                all += nearness.x * nearness.y;
            }
        return facing * lit / all;
    }

    vec3 Albedo(const MeshPoint& point) const {
        if (point.made != Made::Paint && point.made != Made::Accent) return point.color;
        if (shot.wrap) return point.color * shot.wrap(point.uv);
        return point.color * (point.made == Made::Paint ? shot.paint : shot.accent);
    }

    vec4 Shaded(const MeshPoint& point) const {
        if (point.made == Made::Shade) {
            const vec2 edge = 1.f - glm::smoothstep(0.45f, 1.f, glm::abs(point.uv));
            return {0, 0, 0, 0.6f * edge.x * edge.y};
        }
        const SurfaceFinish finish = FinishIn(shot, point.made);
        const vec3 albedo = Albedo(point);
        const vec3 toEye = glm::normalize(camera.eye - point.position);
        const vec3 mirrored = glm::reflect(-toEye, point.normal);
        const float sunlit = Sunlit(point);
        const vec3 ambient =
            glm::mix(vec3(0.42f, 0.39f, 0.36f), vec3(0.72f, 0.80f, 0.98f), point.normal.y * 0.5f + 0.5f);
        const float grazing = std::pow(1 - std::clamp(glm::dot(point.normal, toEye), 0.f, 1.f), 5.f);
        const float coat = (0.045f + 0.8f * grazing * (1 - finish.roughness)) * finish.mirroring;
        const float sharpness = 2 / std::max(finish.roughness * finish.roughness, 0.012f);
        const float glint = std::pow(std::max(0.f, glm::dot(mirrored, sun)), sharpness) * sharpness * 0.12f * sunlit;
        const vec3 reflected = Surroundings(mirrored, finish.roughness) * point.light + glint;
        const vec3 diffuse = albedo * (ambient * point.light + vec3(1.55f, 1.42f, 1.22f) * sunlit + GlowOf(point.made));
        const vec3 light = diffuse * (1 - finish.metal) + reflected * glm::mix(vec3(coat), albedo, finish.metal);
        if (point.made == Made::Glass) return {Film(light * 1.6f), 0.5f + 0.5f * grazing};
        return {Film(light), RangeKindOf(point.made) == RangeKind::Decal ? LetterCover(point.uv) : 1.f};
    }

    ImageData Developed() const {
        ImageData photo(shot.width, shot.height);
        for (int y = 0; y < shot.height; y++)
            for (int x = 0; x < shot.width; x++) {
                vec4 sum(0);
                for (int k = 0; k < Oversampling * Oversampling; k++) {
                    const glm::ivec2 at =
                        glm::ivec2(x, y) * Oversampling + glm::ivec2(k % Oversampling, k / Oversampling);
                    sum += colors[size_t(at.y * camera.size.x + at.x)];
                }
                const vec3 color = sum.a > 0 ? glm::pow(vec3(sum) / sum.a, vec3(1 / 2.2f)) : vec3(0);
                photo.Set(x, y, vec4(color, sum.a / (Oversampling * Oversampling)));
            }
        return photo;
    }

    const Mesh& mesh;
    const Shot& shot;
    vec3 sun;  // direction towards it
    Lens camera, sunLens;
    std::vector<float> shadowDepths = std::vector<float>(ShadowSize * ShadowSize, Far);
    std::vector<float> depths;
    std::vector<vec4> colors;  // multiplied by their cover
};

}  // namespace

ImageData Photograph(const Mesh& mesh, const Shot& shot) { return Sitting(mesh, shot).Take(); }

}  // namespace content
