#pragma once
#include "Engine/Core/ValueType.h"
#include <memory>
#include <string>

namespace Engine {

/// A sound or a piece of music, known by the name of its file in content/sounds without the ending. It stays
/// packed in memory and is unpacked while it plays, so that loading one costs little more than reading it.
class AudioClip {
public:
    /// "button_press" is content/sounds/button_press.ogg. Loaded once and shared while anybody holds it;
    /// none, with an error in the log, where there is none.
    static std::shared_ptr<AudioClip> Load(const std::string& name);
    /// From the bytes of an Ogg Vorbis file; none where they are something else. From any thread.
    static std::shared_ptr<AudioClip> FromBytes(std::string name, std::string bytes);

    const std::string& Name() const { return m_Name; }
    float Length() const { return m_Length; } ///< in seconds, at normal pitch
    const std::string& Bytes() const { return m_Bytes; }

private:
    AudioClip(std::string name, std::string bytes, float length)
        : m_Name(std::move(name)), m_Bytes(std::move(bytes)), m_Length(length) {}

    std::string m_Name;
    std::string m_Bytes;
    float m_Length;
};

namespace Detail {

class AudioClipValue final : public ValueType {
public:
    AudioClipValue() : ValueType(Kind::Special) {}
    std::string Name() const override { return "sound"; }
    void Write(JsonWriter& json, const void* value) const override;
    void Read(JsonReader& json, void* value) const override;
    void Copy(const void* from, void* to, const ReferenceMap* references) const override;
    bool IsNone(const void* value) const override;
};

}

template <>
struct CustomValue<std::shared_ptr<AudioClip>> {
    using Type = Detail::AudioClipValue;
};

}
