/*
 * Turns names into textures, sprites, materials and meshes, and lets described types store
 * pointers to them as names. Sprites, materials and meshes go through Share, which hands out the
 * living copy or loads a new one; textures go straight to Texture::Load. ContentValue, at the end,
 * writes a thing's name and reads it back through the same loaders. A load that fails gives an
 * empty pointer, while mistakes inside a settings file are logged and the rest of it still counts.
 */
#include "Engine/Render/Content.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Render/Model.h"
#include "Engine/Render/Shapes.h"
#include <unordered_map>

namespace Engine {

namespace {

/// What has been loaded under a name, as long as somebody holds it.
template <class T, class Load>
std::shared_ptr<T> Share(const std::string& name, Load load) {
    // Weak pointers, so that the table itself keeps nothing alive. The table is never destroyed,
    // so it can still be used while other statics are torn down.
    static auto* shared = new std::unordered_map<std::string, std::weak_ptr<T>>;
    if (const auto found = shared->find(name); found != shared->end()) {
        if (auto known = found->second.lock()) return known;
    }
    // A failed load leaves an empty entry, which can't be locked, so the next request tries again.
    std::shared_ptr<T> loaded = load();
    (*shared)[name] = loaded;
    return loaded;
}

void LogProblems(const std::string& file, const JsonReader& json) {
    for (const std::string& problem : json.Problems())
        LogError(file + ":" + problem);
}

/// What stands beside a sprite's picture.
struct SpriteSettings {
    static void Describe(TypeBuilder<SpriteSettings>& type) {
        type.Field("border", &SpriteSettings::border)
            .Field("pivot", &SpriteSettings::pivot)
            .Field("pixelsPerUnit", &SpriteSettings::pixelsPerUnit);
    }
    Vector4 border{0, 0, 0, 0};
    Vector2 pivot{0.5f, 0.5f};
    float pixelsPerUnit = 100;
};

// The kind of JSON value decides what is set: a number, a texture for text, and a color for text
// starting with '#' or anything else.
void ReadMaterialValue(JsonReader& json, Material& material, const std::string& name) {
    switch (json.Peek()) {
    case JsonReader::Token::Number: {
        double number = 0;
        if (json.ReadDecimal(number)) material.SetNumber(name, static_cast<float>(number));
        return;
    }
    case JsonReader::Token::Text: {
        // Reading the text moves the reader on, so the place is kept for reading "#FF8800" again
        // as a color.
        const JsonReader::Place place = json.Here();
        std::string text;
        if (!json.ReadText(text)) return;
        if (text.starts_with('#')) {
            json.GoTo(place);
            break;
        }
        material.SetTexture(name, Content::LoadTexture(text));
        return;
    }
    default:
        break;
    }
    Color color;
    ValueTypeOf<Color>().Read(json, &color);
    material.SetColor(name, color);
}

// Only a missing file gives no material. Members are applied in the order of the file, and those
// that can't be read are left out.
std::shared_ptr<Material> ReadMaterial(const std::string& name) {
    const std::string file = "materials/" + name + ".json";
    const auto text = ReadFile(Folders::Content() / file);
    if (!text) {
        LogError("There is no material " + file);
        return nullptr;
    }
    auto material = Material::Create(name);
    JsonReader json = JsonReader::ForContent(*text);
    std::string_view member;
    json.EnterObject();
    while (json.NextMember(member)) {
        const std::string key(member);
        std::string shader;
        Surface surface = Surface::Opaque;
        bool flag = false;
        std::int64_t order = 0;
        if (key == "shader") {
            if (json.ReadText(shader)) material->SetShader(shader);
        } else if (key == "surface") {
            ValueTypeOf<Surface>().Read(json, &surface);
            material->SetSurface(surface);
        } else if (key == "twoSided") {
            if (json.ReadBool(flag)) material->SetTwoSided(flag);
        } else if (key == "order") {
            if (json.ReadInteger(order, 0, 5000)) material->SetRenderOrder(static_cast<int>(order));
        } else if (key.starts_with('_')) {
            ReadMaterialValue(json, *material, key);
        } else {
            json.ReportUnknown("member", key, {"shader", "surface", "twoSided", "order"});
            // The unknown member's value must be passed over before NextMember can find the next
            // name.
            json.Skip();
        }
    }
    LogProblems(file, json);
    return material;
}

// Names of built-in shapes win over files. Anything else is a model file with an optional node
// after '#'.
std::shared_ptr<Mesh> ReadMesh(const std::string& name) {
    const struct {
        std::string_view name;
        MeshData (*make)();
    } shapes[] = {
        {"box", [] { return Shapes::Box(); }},
        {"sphere", [] { return Shapes::Sphere(); }},
        {"cylinder", [] { return Shapes::Cylinder(0.5f, 0.5f, 1); }},
        {"plane", [] { return Shapes::Plane(); }},
        {"quad", [] { return Shapes::Quad(); }},
    };
    for (const auto& shape : shapes) {
        if (shape.name == name) return Mesh::Create(shape.make(), name);
    }
    const std::size_t split = name.find('#');
    // "models/car.glb#Body" splits at 14 into the file and "Body". Without '#', substr takes the
    // whole name, and the first node that has a mesh is used.
    const auto model = Model::Load(Folders::Content() / name.substr(0, split));
    if (!model) return nullptr;
    const std::string node = split == std::string::npos ? std::string() : name.substr(split + 1);
    for (const Model::Node& candidate : model->nodes) {
        // A node with the right name but no mesh is passed over, and the search goes on.
        if (candidate.mesh && (node.empty() || candidate.name == node)) return candidate.mesh;
    }
    LogError("There is no mesh " + name);
    return nullptr;
}

}

std::shared_ptr<Texture> Content::LoadTexture(const std::string& name) {
    return Texture::Load(Folders::Content() / name, {}, name);
}

// Share knows sprites by the picture's name, so the settings beside it are read again only once
// nobody holds the sprite.
std::shared_ptr<Sprite> Content::LoadSprite(const std::string& name) {
    return Share<Sprite>(name, [&]() -> std::shared_ptr<Sprite> {
        auto texture = LoadTexture(name);
        if (!texture) return nullptr;
        SpriteSettings settings;
        const std::string file = std::filesystem::path(name).replace_extension(".json").string();
        // The settings are optional, so a missing file is no error and leaves the defaults.
        if (std::filesystem::exists(Folders::Content() / file)) {
            const std::string text = ReadFile(Folders::Content() / file).value_or("{}");
            JsonReader json = JsonReader::ForContent(text);
            ValueTypeOf<SpriteSettings>().Read(json, &settings);
            LogProblems(file, json);
        }
        const Rect whole{0, 0, texture->Size().x, texture->Size().y};
        const Vector4& border = settings.border;
        // The border's x, y, z and w are left, bottom, right and top, as in the file.
        auto sprite = Sprite::Create(
            std::move(texture), whole, settings.pivot, {border.x, border.y, border.z, border.w});
        sprite->pixelsPerUnit = settings.pixelsPerUnit;
        return sprite;
    });
}

std::shared_ptr<Material> Content::LoadMaterial(const std::string& name) {
    return Share<Material>(name, [&] { return ReadMaterial(name); });
}

std::shared_ptr<Mesh> Content::LoadMesh(const std::string& name) {
    return Share<Mesh>(name, [&] { return ReadMesh(name); });
}

namespace Detail {

namespace {

// Overloads that choose word and loader by type, so that ContentValue needs just one body for all
// four.
struct Kinds {
    static constexpr const char* NameOf(const Texture*) { return "picture"; }
    static constexpr const char* NameOf(const Sprite*) { return "sprite"; }
    static constexpr const char* NameOf(const Material*) { return "material"; }
    static constexpr const char* NameOf(const Mesh*) { return "mesh"; }

    static void Load(const std::string& name, std::shared_ptr<Texture>& value) {
        value = Content::LoadTexture(name);
    }
    static void Load(const std::string& name, std::shared_ptr<Sprite>& value) {
        value = Content::LoadSprite(name);
    }
    static void Load(const std::string& name, std::shared_ptr<Material>& value) {
        value = Content::LoadMaterial(name);
    }
    static void Load(const std::string& name, std::shared_ptr<Mesh>& value) {
        value = Content::LoadMesh(name);
    }
};

// Sprites keep their name in a field, the others behind a method. Being no template, this overload
// is preferred for sprites.
const std::string& NameIn(const Sprite& sprite) {
    return sprite.name;
}
template <class T>
const std::string& NameIn(const T& value) {
    return value.Name();
}

}

template <class T>
std::string ContentValue<T>::Name() const {
    // The null pointer only selects the overload and is never followed.
    return Kinds::NameOf(static_cast<const T*>(nullptr));
}

template <class T>
void ContentValue<T>::Write(JsonWriter& json, const void* value) const {
    // An empty pointer is written as null, which Read turns back into an empty pointer.
    const auto& pointer = *static_cast<const std::shared_ptr<T>*>(value);
    if (pointer)
        json.Text(NameIn(*pointer));
    else
        json.Null();
}

// Only null or a successful load changes the value; after text that names nothing, or no text at
// all, the old pointer stays.
template <class T>
void ContentValue<T>::Read(JsonReader& json, void* value) const {
    auto& pointer = *static_cast<std::shared_ptr<T>*>(value);
    if (json.ReadNull()) {
        pointer = nullptr;
        return;
    }
    const JsonReader::Place place = json.Here();
    std::string name;
    if (!json.ReadText(name)) return;
    std::shared_ptr<T> loaded;
    Kinds::Load(name, loaded);
    if (loaded) {
        pointer = std::move(loaded);
        return;
    }
    // Goes back so that the refusal concerns the name itself and not what follows it.
    json.GoTo(place);
    json.Refuse("there is no " + Name() + " \"" + name + "\"");
}

// The bodies above are visible in this file only, so each type has to be instantiated here. A
// further type also needs its overloads in Kinds.
template class ContentValue<Texture>;
template class ContentValue<Sprite>;
template class ContentValue<Material>;
template class ContentValue<Mesh>;

}

}
