#pragma once
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Types.h"

namespace Engine {

/// Writes a value in one of the program's forms. Who writes long texts again and again hands the last one in,
/// so that its memory serves the next.
template <class T>
std::string ToJson(const T& value, const JsonProfile& profile, std::string memory = {}) {
    JsonWriter json(profile, std::move(memory));
    ValueTypeOf<T>().Write(json, &value);
    return json.Take();
}

/// Reads a value that others wrote. Members come in any order and letter case, missing ones keep their
/// default, unknown ones are ignored; what does not fit is refused as a whole: the value stays as it was, and
/// `failure` says what was wrong and where.
template <class T>
bool FromJson(
    std::string_view text, T& value, std::string* failure = nullptr, const JsonLimits& limits = {}) {
    JsonReader json(text, limits);
    T read{};
    ValueTypeOf<T>().Read(json, &read);
    if (!json.HasFailed() && !json.AtEnd()) json.Fail("nothing more was expected here");
    if (json.HasFailed()) {
        if (failure) *failure = json.Failure();
        return false;
    }
    value = std::move(read);
    return true;
}

}
