// A model that can be drawn. It goes to the graphics chip when it is first seen.
#pragma once

#include "engine/assets/Handle.h"
#include "engine/render/MeshData.h"
#include "engine/render/gl/Gl.h"

namespace engine {

class Mesh {
public:
    static constexpr std::string_view assetType = MeshData::assetType;
    static Mesh Decode(ByteReader& reader);

    /// Safe on any thread.
    explicit Mesh(MeshData data = {});

    const MeshData& Data() const { return data; }
    size_t MemorySize() const {
        return data.vertices.size() * sizeof data.vertices[0] + data.indices.size() * sizeof data.indices[0];
    }
    const Bounds& LocalBounds() const { return bounds; }
    /// Of a ball round the middle of the bounds.
    float Radius() const { return radius; }
    MadeSet SurfacesOf(size_t range) const { return surfaces[range]; }

    /// However often it is changed, it is uploaded at most once a frame.
    void Edit(const std::function<void(MeshData&)>& change);
    std::vector<Vec3> Positions() const;
    /// For dents: one place for each vertex. Normals turn as their triangles do, so modelled edges stay as they are.
    void MoveVertices(std::span<const Vec3> positions);

    /// For drawing passes: binds its vertex array, with all changes uploaded.
    gl::VertexArray& Bind() const;
    bool HasShortIndices() const { return data.vertices.size() <= 0xFFFF; }
    int UploadCount() const { return uploads; }

private:
    void Survey();
    void Upload() const;
    std::vector<Vec3> TriangleNormals() const;

    MeshData data;
    Bounds bounds;
    float radius = 0;
    std::vector<MadeSet> surfaces;
    std::vector<Vec3> normalOffsets;  // modelled normals minus those of the triangles, from the first move on

    mutable gl::VertexArray array;
    mutable gl::Buffer vertexBuffer, skinBuffer;
    mutable gl::Buffer indexBuffer{gl::Buffer::Use::Indices};
    mutable bool changed = true;
    mutable int uploads = 0;
};

inline Handle<Mesh> MakeMesh(MeshData data) { return std::make_shared<Mesh>(std::move(data)); }

}  // namespace engine
