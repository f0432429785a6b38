#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace TVK {

/// Turns a record into bytes and back. Every failure is thrown.
template <class T>
class Serializer {
public:
    virtual ~Serializer() = default;
    virtual std::string Serialize(const T& data) const = 0;
    virtual T Deserialize(std::string_view data) const = 0;
};

template <class T>
using SerializerOf = std::unique_ptr<const Serializer<T>>;

}
