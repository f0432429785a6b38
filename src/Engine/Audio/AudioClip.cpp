/*
 * Turns the bytes of an Ogg Vorbis file into a clip whose length is known without unpacking it,
 * and stores clip fields in JSON as names. A name that is read goes through Load, which asks a
 * shared table first, and then through FromBytes, which accepts only bytes that ReadLength can
 * measure. The table holds weak pointers, so a clip lives as long as somebody uses it.
 */
#include "Engine/Audio/AudioClip.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include <cstring>
#include <optional>
#include <unordered_map>

namespace Engine {

namespace {

template <class T>
T ReadNumber(std::string_view bytes, std::size_t place) {
    T number;
    std::memcpy(&number, bytes.data() + place, sizeof number);
    return number;
}

/// The seconds that an Ogg Vorbis file lasts, from its first and last page alone; none where it is no such
/// file.
std::optional<float> ReadLength(std::string_view bytes) {
    constexpr std::string_view page = "OggS", head = "\1vorbis";
    constexpr std::size_t pageHeader = 27, position = 6; // in each page: which sample it leads up to
    // The first page has one entry in its segment table, so its content begins at byte 28. The
    // rate follows the 7 bytes of `head`, 4 of version and 1 of channels: 28 + 7 + 5 = 40.
    constexpr std::size_t headAt = pageHeader + 1, rateAt = headAt + head.size() + 5;
    if (bytes.size() < rateAt + 4 || !bytes.starts_with(page) || bytes.substr(headAt, head.size()) != head)
        return std::nullopt;
    const auto rate = ReadNumber<std::uint32_t>(bytes, rateAt);
    // Starts early enough that a whole page header fits behind the find. The first page, checked
    // above, is found at the latest.
    const std::size_t last = bytes.rfind(page, bytes.size() - pageHeader);
    const auto samples = ReadNumber<std::int64_t>(bytes, last + position);
    constexpr std::int64_t mostSeconds = 24 * 60 * 60;
    // The rate is tested first, because the last test divides by it.
    if (rate == 0 || samples <= 0 || samples / rate > mostSeconds) return std::nullopt;
    return static_cast<float>(static_cast<double>(samples) / rate);
}

}

std::shared_ptr<AudioClip> AudioClip::FromBytes(std::string name, std::string bytes) {
    const auto length = ReadLength(bytes);
    if (!length) return nullptr;
    return std::shared_ptr<AudioClip>(new AudioClip(std::move(name), std::move(bytes), *length));
}

std::shared_ptr<AudioClip> AudioClip::Load(const std::string& name) {
    static auto* const shared = new std::unordered_map<std::string, std::weak_ptr<AudioClip>>;
    std::weak_ptr<AudioClip>& known = (*shared)[name];
    if (auto clip = known.lock()) return clip;
    auto bytes = ReadFile(Folders::Content() / "sounds" / (name + ".ogg"));
    auto clip = bytes ? FromBytes(name, std::move(*bytes)) : nullptr;
    if (!clip) LogError("There is no sound \"" + name + "\"");
    // A failed load leaves an empty entry, so the next call tries the file again.
    known = clip;
    return clip;
}

namespace Detail {

namespace {

using Pointer = std::shared_ptr<AudioClip>;

}

void AudioClipValue::Write(JsonWriter& json, const void* value) const {
    const auto& clip = *static_cast<const Pointer*>(value);
    if (clip)
        json.Text(clip->Name());
    else
        json.Null();
}

void AudioClipValue::Read(JsonReader& json, void* value) const {
    auto& clip = *static_cast<Pointer*>(value);
    if (json.ReadNull()) {
        clip = nullptr;
        return;
    }
    const JsonReader::Place place = json.Here();
    std::string name;
    if (!json.ReadText(name)) return;
    if (Pointer loaded = AudioClip::Load(name)) {
        clip = std::move(loaded);
        return;
    }
    // Back to the name, so that the refusal is made there; the field keeps the clip it had.
    json.GoTo(place);
    json.Refuse("there is no sound \"" + name + "\"");
}

void AudioClipValue::Copy(const void* from, void* to, const ReferenceMap*) const {
    *static_cast<Pointer*>(to) = *static_cast<const Pointer*>(from);
}

bool AudioClipValue::IsNone(const void* value) const {
    return !*static_cast<const Pointer*>(value);
}

}

}
