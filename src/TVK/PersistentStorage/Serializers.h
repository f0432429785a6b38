/*
 * Turns records into bytes and back through a chain in which each wrapper owns the next
 * serializer. On writing, the innermost encodes the record and each wrapper transforms the result
 * on its way out; on reading, the outermost undoes its step first. Data must therefore be read
 * with the same stack that wrote them. Compression belongs inside encryption, because encrypted
 * bytes hardly shrink.
 */
#pragma once
#include "Engine/Core/Bytes.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "TVK/PersistentStorage/Serializer.h"
#include <stdexcept>

// Serializers that encode a record, and others that wrap one of those; they stack.

namespace TVK {

template <class T>
class JsonSerializer final : public Serializer<T> {
public:
    explicit JsonSerializer(const Engine::JsonProfile& settings = Engine::SettingsJson)
        : m_JsonSettings(settings) {}

    std::string Serialize(const T& data) const override { return Engine::ToJson(data, m_JsonSettings); }
    T Deserialize(std::string_view data) const override {
        T record{};
        std::string failure;
        // The partly filled record is dropped with the exception, so the caller never receives
        // one.
        if (!Engine::FromJson(data, record, &failure)) throw std::runtime_error(failure);
        return record;
    }

private:
    // Held by value, so the profile object passed in need not outlive the serializer.
    Engine::JsonProfile m_JsonSettings;
};

namespace Detail {
std::string JsonToBson(std::string_view json);
std::string BsonToJson(std::string_view bson);
}

// Goes by way of JSON text in both directions, with the profile for saved games instead of the
// default one of JsonSerializer.
template <class T>
class BsonSerializer final : public Serializer<T> {
public:
    std::string Serialize(const T& data) const override { return Detail::JsonToBson(m_Json.Serialize(data)); }
    T Deserialize(std::string_view data) const override {
        return m_Json.Deserialize(Detail::BsonToJson(data));
    }

private:
    JsonSerializer<T> m_Json{Engine::SavedGameJson};
};

template <class T>
class GzipSerializer final : public Serializer<T> {
public:
    // Takes over the base, which must not be null: both directions call through it.
    explicit GzipSerializer(SerializerOf<T> base) : m_BaseSerializer(std::move(base)) {}

    std::string Serialize(const T& data) const override {
        return Engine::Gzip(m_BaseSerializer->Serialize(data));
    }
    T Deserialize(std::string_view data) const override {
        return m_BaseSerializer->Deserialize(Engine::Gunzip(data));
    }

private:
    SerializerOf<T> m_BaseSerializer;
};

// Key and IV are used just as they are passed, and neither is written to the output, so the reader
// must be built with the same pair.
template <class T>
class AesSerializer final : public Serializer<T> {
public:
    AesSerializer(std::string key, std::string iv, SerializerOf<T> base)
        : m_BaseSerializer(std::move(base)), m_Key(std::move(key)), m_IV(std::move(iv)) {}

    std::string Serialize(const T& data) const override {
        return Engine::AesEncrypt(m_BaseSerializer->Serialize(data), m_Key, m_IV);
    }
    T Deserialize(std::string_view data) const override {
        return m_BaseSerializer->Deserialize(Engine::AesDecrypt(data, m_Key, m_IV));
    }

private:
    SerializerOf<T> m_BaseSerializer;
    std::string m_Key;
    std::string m_IV;
};

/// Encrypts with a new initialisation vector each time, behind a signature that marks the kind of file.
template <class T>
class EncryptSerializer final : public Serializer<T> {
public:
    // Part of the stored layout: the reader cuts the IV off by this length, so another value would
    // make existing data unreadable.
    static constexpr std::size_t IV_LENGTH = 16;

    // Hashing the key lets the caller pass one of any length; the cipher gets a digest of fixed
    // length.
    EncryptSerializer(std::string signature, std::string_view key, SerializerOf<T> base)
        : m_BaseSerializer(std::move(base)), m_Key(Engine::Sha256(key)), m_Signature(std::move(signature)) {}

    std::string Serialize(const T& data) const override {
        const std::vector<std::uint8_t> random = Engine::SecureBytes(IV_LENGTH);
        const std::string iv(random.begin(), random.end());
        // The IV stands in front of the encrypted part because decryption needs it. With a
        // signature of 4 bytes, the IV takes bytes 4 to 19 and the encrypted part starts at 20.
        return m_Signature + iv + Engine::AesEncrypt(m_BaseSerializer->Serialize(data), m_Key, iv);
    }
    T Deserialize(std::string_view data) const override {
        if (!data.starts_with(m_Signature))
            throw std::runtime_error("TVK.Storage.Serializers.EncryptSerializer: Signature mismatch!");
        // Moves only the local view past the signature. From here the offsets count from the IV,
        // and the length check must come before the two cuts below.
        data.remove_prefix(m_Signature.size());
        if (data.size() < IV_LENGTH) throw std::runtime_error("EncryptSerializer: the data are cut off");
        return m_BaseSerializer->Deserialize(
            Engine::AesDecrypt(data.substr(IV_LENGTH), m_Key, data.substr(0, IV_LENGTH)));
    }

private:
    SerializerOf<T> m_BaseSerializer;
    std::string m_Key;
    std::string m_Signature;
};

}
