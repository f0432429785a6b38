/*
 * Turns the bytes of a binary glTF file into a Model, with tinygltf doing the parsing and a
 * short-lived Reader the conversion. Materials and meshes are read first, then the nodes of one
 * scene, which refer to both, and last the skins and clips, which need the new node numbers.
 * Positions, normals, turns and bind matrices are mirrored along x on the way, and triangles get
 * the other winding. A broken reference or an unsupported layout throws; Decode catches that, logs
 * it and returns null. Load keeps weak pointers by path, so a model in use is shared.
 */
#include "Engine/Render/Model.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/Texture.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <stdexcept>
#include <tiny_gltf.h>
#include <unordered_map>
#include <utility>

namespace Engine {

namespace {

// Model files have x pointing left where ours points right, and the corners of a triangle's front run the
// other way.
Vector3 Mirrored(const Vector4& point) {
    return {-point.x, point.y, point.z};
}
// A mirror along x keeps the part of a turn about x and reverses those about y and z. The braces
// take w first.
Quaternion MirroredTurn(const Vector4& turn) {
    return {turn.w, turn.x, -turn.y, -turn.z};
}

// A square root stands in for the screen's gamma curve, so linear 0.25 becomes 0.5. Clamping first
// keeps negative values away from the root.
float ToScreen(double linear) {
    return std::sqrt(static_cast<float>(std::clamp(linear, 0.0, 1.0)));
}
// Fewer than three numbers give the default colour. Alpha isn't light, so it skips the curve, and
// it is 1 where the file gives none.
Color ToColor(const std::vector<double>& linear) {
    if (linear.size() < 3) return {};
    return {ToScreen(linear[0]), ToScreen(linear[1]), ToScreen(linear[2]),
        linear.size() > 3 ? static_cast<float>(linear[3]) : 1.0f};
}

// Converts one parsed file. Its materials and meshes keep the file's order, so the file's numbers
// index them directly; only nodes are renumbered. The parsed file is held by reference and must
// outlive the reader.
class Reader {
public:
    explicit Reader(const tinygltf::Model& file) : m_File(file) {}

    std::shared_ptr<Model> Read();

private:
    // Checked lookup for numbers that come from the file; an absent one, which tinygltf gives as
    // -1, throws as well.
    template <class T>
    static const T& At(const std::vector<T>& list, int index) {
        if (index < 0 || index >= static_cast<int>(list.size()))
            throw std::runtime_error("a number leads nowhere");
        return list[static_cast<std::size_t>(index)];
    }
    void Numbers(int accessor, const std::function<void(const float (&)[16])>& take) const;
    std::vector<Vector4> Vectors(int accessor) const;

    void ReadMaterials();
    void ReadMesh(const tinygltf::Mesh& mesh);
    void ReadNode(int index, int parent, int depth);
    void ReadSkins(Model& model) const;
    void ReadClips(Model& model) const;

    const tinygltf::Model& m_File;
    std::shared_ptr<Model> m_Model = std::make_shared<Model>();
    std::vector<std::shared_ptr<Material>> m_Materials;
    std::vector<std::shared_ptr<Mesh>> m_Meshes;
    // Stays -1 for a node that the chosen scene doesn't reach.
    std::vector<int> m_NodeNumbers; ///< from the file's numbers to ours
};

/// Gives the values of an accessor one after the other, as decimals.
void Reader::Numbers(int index, const std::function<void(const float (&)[16])>& take) const {
    const tinygltf::Accessor& accessor = At(m_File.accessors, index);
    const tinygltf::BufferView& view = At(m_File.bufferViews, accessor.bufferView);
    const std::vector<unsigned char>& bytes = At(m_File.buffers, view.buffer).data;
    const int parts = tinygltf::GetNumComponentsInType(static_cast<std::uint32_t>(accessor.type));
    const int size = tinygltf::GetComponentSizeInBytes(static_cast<std::uint32_t>(accessor.componentType));
    const int stride = accessor.ByteStride(view);
    if (parts < 1 || parts > 16 || size < 1 || stride < parts * size)
        throw std::runtime_error("unknown kind of numbers");
    const std::size_t start = view.byteOffset + accessor.byteOffset;
    // Must come before the range check, where count - 1 would wrap around at zero.
    if (accessor.count == 0) return;
    // The count is compared with the buffer's size first so that a huge one can't overflow the
    // product. The last element needs only its own bytes, not a whole stride: 3 elements of 12
    // bytes, 16 apart, take 2 * 16 + 12 = 44.
    if (start > bytes.size() || accessor.count > bytes.size() ||
        (accessor.count - 1) * stride + parts * size > bytes.size() - start) {
        throw std::runtime_error("numbers are missing");
    }
    const auto read = [&](const unsigned char* from) -> float {
        // Copied with memcpy since a value in the file's bytes needn't be aligned. Normalized
        // integers are divided by their largest value: the unsigned byte 51 becomes 51 / 255 =
        // 0.2.
        const auto as = [&](auto value, float full) {
            std::memcpy(&value, from, sizeof(value));
            return accessor.normalized ? static_cast<float>(value) / full : static_cast<float>(value);
        };
        switch (accessor.componentType) {
        case TINYGLTF_COMPONENT_TYPE_BYTE:
            return as(std::int8_t(), 127);
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
            return as(std::uint8_t(), 255);
        case TINYGLTF_COMPONENT_TYPE_SHORT:
            return as(std::int16_t(), 32767);
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
            return as(std::uint16_t(), 65535);
        case TINYGLTF_COMPONENT_TYPE_FLOAT:
            return as(float(), 1);
        // 32-bit integers end up here, as a float can't hold them all exactly; ReadMesh reads such
        // indices itself.
        default:
            throw std::runtime_error("unknown kind of numbers");
        }
    };
    for (std::size_t i = 0; i < accessor.count; ++i) {
        // Parts that the accessor lacks keep these values, so a colour of three parts gets alpha
        // 1.
        float values[16] = {0, 0, 0, 1};
        for (int part = 0; part < parts; ++part)
            values[part] = read(&bytes[start + i * stride + static_cast<std::size_t>(part) * size]);
        take(values);
    }
}

std::vector<Vector4> Reader::Vectors(int accessor) const {
    std::vector<Vector4> vectors;
    Numbers(accessor,
        [&](const float(&values)[16]) { vectors.emplace_back(values[0], values[1], values[2], values[3]); });
    return vectors;
}

void Reader::ReadMaterials() {
    std::vector<std::shared_ptr<Texture>> textures;
    for (const tinygltf::Texture& texture : m_File.textures) {
        const tinygltf::Image& image = At(m_File.images, texture.source);
        // A picture that can't be decoded leaves a null entry, so the numbers of later textures
        // still fit.
        auto pixels = Image::Decode(image.image);
        textures.push_back(pixels
                ? Texture::Create(std::move(*pixels), {.wrap = TextureWrap::Repeat}, image.name)
                : nullptr);
    }
    for (const tinygltf::Material& source : m_File.materials) {
        const auto& surface = source.pbrMetallicRoughness;
        auto material = Material::Create(
            source.name, source.extensions.contains("KHR_materials_unlit") ? "Unlit" : "Lit");
        MaterialLook& look = material->Look();
        look.color = ToColor(surface.baseColorFactor);
        look.emission = ToColor(source.emissiveFactor);
        look.shininess = 1 - static_cast<float>(surface.roughnessFactor);
        const float shine =
            look.shininess > 0 ? 0.1f + 0.5f * look.shininess : 0; // fully rough is cheaper to draw
        look.specular = {shine, shine, shine};
        look.cutoff = static_cast<float>(source.alphaCutoff);
        if (surface.baseColorTexture.index >= 0) look.texture = At(textures, surface.baseColorTexture.index);
        if (source.alphaMode == "BLEND") material->SetSurface(Surface::Transparent);
        if (source.alphaMode == "MASK") material->SetSurface(Surface::Cutout);
        material->SetTwoSided(source.doubleSided);
        m_Materials.push_back(std::move(material));
    }
    m_Materials.push_back(Material::Create("Default")); // for parts without one
}

// Joins the primitives of a mesh into one MeshData, each as a part of its own. Each is first built
// alone in `piece`, because its corner numbers count from its own first position.
void Reader::ReadMesh(const tinygltf::Mesh& mesh) {
    MeshData data;
    for (const tinygltf::Primitive& part : mesh.primitives) {
        if (part.mode != TINYGLTF_MODE_TRIANGLES && part.mode != -1)
            throw std::runtime_error("only triangles can be drawn");
        const auto find = [&](const char* name) {
            const auto found = part.attributes.find(name);
            return found == part.attributes.end() ? std::vector<Vector4>() : Vectors(found->second);
        };
        MeshData piece;
        for (const Vector4& position : find("POSITION"))
            piece.positions.push_back(Mirrored(position));
        for (const Vector4& normal : find("NORMAL"))
            piece.normals.push_back(Mirrored(normal));
        // Texture rows run the other way up here: v 0.25 becomes 0.75.
        for (const Vector4& uv : find("TEXCOORD_0"))
            piece.uvs.emplace_back(uv.x, 1 - uv.y);
        for (const Vector4& color : find("COLOR_0"))
            piece.colors.push_back(Color{ToScreen(color.x), ToScreen(color.y), ToScreen(color.z), color.w});
        const std::size_t count = piece.positions.size();
        if (part.indices >= 0) {
            const tinygltf::Accessor& indices = At(m_File.accessors, part.indices);
            // Copied as integers because a float holds whole numbers exactly only up to 16777216.
            if (indices.componentType == TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT) {
                const tinygltf::BufferView& view = At(m_File.bufferViews, indices.bufferView);
                const auto& bytes = At(m_File.buffers, view.buffer).data;
                const std::size_t start = view.byteOffset + indices.byteOffset;
                // Dividing the remaining bytes instead of multiplying the count avoids an
                // overflow.
                if (start > bytes.size() || indices.count > (bytes.size() - start) / 4)
                    throw std::runtime_error("numbers are missing");
                piece.triangles.resize(indices.count);
                std::memcpy(piece.triangles.data(), bytes.data() + start, indices.count * 4);
            } else {
                Numbers(part.indices, [&](const float(&values)[16]) {
                    piece.triangles.push_back(static_cast<std::uint32_t>(values[0]));
                });
            }
        } else {
            for (std::uint32_t i = 0; i < count; ++i)
                piece.triangles.push_back(i);
        }
        // With 3 positions the corners 0 to 2 are allowed and 3 is refused. This has to pass
        // before a corner is used to look up a position.
        if (std::any_of(piece.triangles.begin(), piece.triangles.end(),
                [count](std::uint32_t corner) { return corner >= count; })) {
            throw std::runtime_error("a triangle has no corner");
        }
        // Changes the file's counter-clockwise fronts to our clockwise ones: (0, 1, 2) becomes (0,
        // 2, 1). It has to happen before ComputeNormals, which works from the triangles.
        for (std::size_t i = 0; i + 2 < piece.triangles.size(); i += 3)
            std::swap(piece.triangles[i + 1], piece.triangles[i + 2]);
        if (piece.normals.size() != count) piece.ComputeNormals();
        // Noted before Append adds to the list, so it points to this part's first entry: after 36
        // entries the second part starts at 36. The first part gets no entry.
        if (&part != &mesh.primitives.front())
            data.partStarts.push_back(static_cast<std::uint32_t>(data.triangles.size()));
        data.Append(piece);
        for (const Vector4& joints : find("JOINTS_0")) {
            const auto number = [&](int i) {
                return static_cast<std::uint8_t>(std::clamp(joints[i], 0.0f, 255.0f));
            };
            data.joints.push_back({number(0), number(1), number(2), number(3)});
        }
        for (const Vector4& weights : find("WEIGHTS_0"))
            data.weights.push_back(weights);
        if (!data.joints.empty()) data.joints.resize(data.positions.size());
        if (!data.joints.empty()) data.weights.resize(data.positions.size());
    }
    m_Meshes.push_back(Mesh::Create(std::move(data), mesh.name));
}

// Adds a node and then its children, depth first. The node is pushed before its children are read,
// so a parent's number is smaller than theirs, which ModelView::Build relies on.
void Reader::ReadNode(int index, int parent, int depth) {
    const tinygltf::Node& source = At(m_File.nodes, index);
    // A node is numbered before its children are read, so a path back to it is found here, as is a
    // node with two parents. The depth limit bounds the recursion on long chains.
    if (depth > 100 || m_NodeNumbers[static_cast<std::size_t>(index)] >= 0)
        throw std::runtime_error("nodes go in circles");
    const int number = static_cast<int>(m_Model->nodes.size());
    m_NodeNumbers[static_cast<std::size_t>(index)] = number;
    Model::Node node;
    node.name = source.name;
    node.parent = parent;
    const auto vector = [](const std::vector<double>& from) {
        Vector4 to(0, 0, 0, 1);
        for (std::size_t i = 0; i < std::min<std::size_t>(from.size(), 4); ++i)
            to[static_cast<int>(i)] = static_cast<float>(from[i]);
        return to;
    };
    if (source.matrix.size() == 16)
        throw std::runtime_error("nodes need position, rotation and scale instead of a matrix");
    if (!source.translation.empty()) node.position = Mirrored(vector(source.translation));
    if (!source.rotation.empty()) node.rotation = MirroredTurn(vector(source.rotation));
    // Scale has no direction along an axis, so the mirror leaves it alone.
    if (!source.scale.empty()) node.scale = Vector3(vector(source.scale));
    if (source.mesh >= 0) {
        node.mesh = At(m_Meshes, source.mesh);
        // One material for each primitive, in the order in which ReadMesh made the parts.
        for (const tinygltf::Primitive& part : At(m_File.meshes, source.mesh).primitives) {
            node.materials.push_back(part.material < 0 ? m_Materials.back() : At(m_Materials, part.material));
        }
    }
    node.skin = source.skin;
    m_Model->nodes.push_back(std::move(node));
    for (const int child : source.children)
        ReadNode(child, number, depth + 1);
}

// A joint outside the scene stays in the list as -1, so the joint numbers stored in the mesh still
// fit.
void Reader::ReadSkins(Model& model) const {
    for (const tinygltf::Skin& source : m_File.skins) {
        Model::Skin skin;
        for (const int joint : source.joints)
            skin.joints.push_back(At(m_NodeNumbers, joint));
        if (source.inverseBindMatrices >= 0) {
            Numbers(source.inverseBindMatrices, [&](const float(&values)[16]) {
                Matrix4 matrix;
                for (int i = 0; i < 16; ++i) {
                    // The matrix comes column by column, so i / 4 is the column and i % 4 the row.
                    // Mirroring x before and after it reverses the entries in either the first row
                    // or the first column, but not the one in both: 1, 2, 3, 4, 8 and 12 change
                    // sign, 0 doesn't.
                    const bool mirrored = (i % 4 == 0) != (i / 4 == 0);
                    matrix[i / 4][i % 4] = mirrored ? -values[i] : values[i];
                }
                skin.toJoint.push_back(matrix);
            });
        }
        // Missing matrices become the identity and surplus ones are dropped, so both lists match.
        skin.toJoint.resize(skin.joints.size(), Matrix4(1));
        model.skins.push_back(std::move(skin));
    }
    for (Model::Node& node : model.nodes) {
        // A skin number past the end makes the mesh a plain one in ModelView::Build.
        if (node.skin >= static_cast<int>(model.skins.size())) node.skin = -1;
    }
}

void Reader::ReadClips(Model& model) const {
    for (const tinygltf::Animation& source : m_File.animations) {
        Model::Clip clip;
        clip.name = source.name;
        for (const tinygltf::AnimationChannel& channel : source.channels) {
            const tinygltf::AnimationSampler& sampler = At(source.samplers, channel.sampler);
            const int node = channel.target_node < 0 ? -1 : At(m_NodeNumbers, channel.target_node);
            // Curves for unreached nodes, for morph weights and with cubic splines are left out;
            // the last hold three values for each time instead of one.
            if (node < 0 || channel.target_path == "weights" || sampler.interpolation == "CUBICSPLINE")
                continue;
            using Target = Model::Curve::Target;
            Model::Curve curve;
            curve.node = node;
            curve.target = channel.target_path == "rotation" ? Target::Rotation
                : channel.target_path == "scale"             ? Target::Scale
                                                             : Target::Position;
            curve.steps = sampler.interpolation == "STEP";
            for (const Vector4& time : Vectors(sampler.input))
                curve.times.push_back(time.x);
            for (const Vector4& value : Vectors(sampler.output)) {
                switch (curve.target) {
                case Target::Position:
                    curve.values.emplace_back(Mirrored(value), 0);
                    break;
                case Target::Rotation:
                    // The same mirror as in MirroredTurn, but with w last.
                    curve.values.emplace_back(value.x, -value.y, -value.z, value.w);
                    break;
                case Target::Scale:
                    curve.values.push_back(value);
                    break;
                }
            }
            // A curve is kept only with one value for each time, and at least one, which back()
            // below needs.
            if (curve.times.empty() || curve.times.size() != curve.values.size()) continue;
            clip.length = std::max(clip.length, curve.times.back());
            clip.curves.push_back(std::move(curve));
        }
        model.clips.push_back(std::move(clip));
    }
}

std::shared_ptr<Model> Reader::Read() {
    ReadMaterials();
    for (const tinygltf::Mesh& mesh : m_File.meshes)
        ReadMesh(mesh);
    m_NodeNumbers.assign(m_File.nodes.size(), -1);
    if (!m_File.scenes.empty()) {
        // No default scene is -1 and means the first one. Nodes of other scenes aren't read, and a
        // file without scenes gives no nodes.
        for (const int root : At(m_File.scenes, std::max(m_File.defaultScene, 0)).nodes)
            ReadNode(root, -1, 0);
    }
    ReadSkins(*m_Model);
    ReadClips(*m_Model);
    return m_Model;
}

/// Pictures stay as they are in the file until a texture is made of them.
bool KeepPicture(tinygltf::Image* image, const int, std::string*, std::string*, int, int,
    const unsigned char* bytes, int size, void*) {
    // These are still encoded; ReadMaterials hands them to Image::Decode.
    image->image.assign(bytes, bytes + size);
    return true;
}

}

std::shared_ptr<const Model> Model::Decode(std::span<const std::uint8_t> file, const std::string& name) {
    tinygltf::TinyGLTF loader;
    loader.SetImageLoader(KeepPicture, nullptr);
    tinygltf::Model source;
    std::string error, warning;
    try {
        if (loader.LoadBinaryFromMemory(
                &source, &error, &warning, file.data(), static_cast<unsigned int>(file.size())))
            return Reader(source).Read();
    } catch (const std::exception& failure) {
        error = failure.what();
    }
    LogError("Can't read the model " + name + ": " + error);
    return nullptr;
}

std::shared_ptr<const Model> Model::Load(const std::filesystem::path& file) {
    // Weak pointers let a model go once nobody holds it; its entry stays and is filled again by
    // the next call. The key is the path as written, so two spellings of one file load it twice.
    static auto* models = new std::unordered_map<std::string, std::weak_ptr<const Model>>;
    auto& known = (*models)[file.string()];
    if (auto model = known.lock()) return model;
    // An unreadable file goes on as empty bytes, which Decode reports and turns into null; the
    // next call then tries again.
    const std::string bytes = ReadFile(file).value_or("");
    auto model = Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()}, file.string());
    known = model;
    return model;
}

}
