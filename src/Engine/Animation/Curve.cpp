/*
 * Reads a smooth value out of sorted keys and moves such curves to and from JSON. At finds the two
 * keys around a time and blends them with a cubic whose slopes come from the neighbouring keys. It
 * divides by the distances between key times, so these must strictly rise; Read keeps to that by
 * dropping keys that don't.
 */
#include "Engine/Animation/Curve.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include <algorithm>

namespace Engine {

Vector3 Curve::At(float time) const {
    if (m_Keys.empty()) return {0, 0, 0};
    // The first key later than the time, so a time exactly on a key begins the stretch after it.
    const auto next = std::upper_bound(
        m_Keys.begin(), m_Keys.end(), time, [](float wanted, const Key& key) { return wanted < key.time; });
    if (next == m_Keys.begin()) return m_Keys.front().value;
    if (next == m_Keys.end()) return m_Keys.back().value;

    // The slope at a key follows from the ways to its neighbours, nearer to the flatter one: so the curve
    // stays between the values of its keys, and a key that is a peak stays the peak.
    const auto slope = [&](auto key) {
        // The first and last keys lack a neighbour on one side; the curve is level there.
        if (key == m_Keys.begin() || key + 1 == m_Keys.end()) return Vector3(0, 0, 0);
        const Key &before = *(key - 1), &after = *(key + 1);
        const Vector3 left = (key->value - before.value) / (key->time - before.time);
        const Vector3 right = (after.value - key->value) / (after.time - key->time);
        Vector3 result(0, 0, 0);
        for (int i = 0; i < 3; ++i) {
            // The harmonic mean: ways of 1 and 3 give 2 * 3 / 4 = 1.5. Where the signs differ or
            // one is 0 the slope stays 0, which also avoids dividing by 0.
            if (left[i] * right[i] > 0) result[i] = 2 * left[i] * right[i] / (left[i] + right[i]);
        }
        return result;
    };
    const auto key = next - 1;
    const float width = next->time - key->time;
    const float t = (time - key->time) / width, u = 1 - t;
    // Hermite blend: at t = 0 only key's value is left, at t = 1 only next's. Slopes are per unit
    // of time, so width scales them to this stretch.
    return (1 + 2 * t) * u * u * key->value + t * t * (3 - 2 * t) * next->value +
        width * (t * u * u * slope(key) - t * t * u * slope(next));
}

void CustomValue<Curve>::Type::Write(JsonWriter& json, const void* value) const {
    json.BeginList();
    // Three numbers are written even where fewer were read: [0, 1] comes out as [0, 1, 0, 0],
    // which Read takes for the same key.
    for (const Curve::Key& key : static_cast<const Curve*>(value)->Keys()) {
        json.BeginList();
        json.Decimal(key.time);
        for (int i = 0; i < 3; ++i)
            json.Decimal(key.value[i]);
        json.EndList();
    }
    json.EndList();
}

void CustomValue<Curve>::Type::Read(JsonReader& json, void* value) const {
    if (!json.EnterList()) return;
    std::vector<Curve::Key> keys;
    while (json.NextElement()) {
        std::vector<float> numbers;
        ValueTypeOf<std::vector<float>>().Read(json, &numbers);
        // Only accepted keys are compared: of the times 0, 2, 1, 3 it keeps 0, 2 and 3.
        if (numbers.size() < 2 || numbers.size() > 4 || (!keys.empty() && numbers[0] <= keys.back().time)) {
            json.Report("a key was expected: its time, later than the one before, and one to three numbers");
            continue;
        }
        Curve::Key key{numbers[0], {0, 0, 0}};
        for (std::size_t i = 1; i < numbers.size(); ++i)
            key.value[static_cast<int>(i) - 1] = numbers[i];
        keys.push_back(key);
    }
    *static_cast<Curve*>(value) = Curve(std::move(keys));
}

void CustomValue<Curve>::Type::Copy(const void* from, void* to, const ReferenceMap*) const {
    *static_cast<Curve*>(to) = *static_cast<const Curve*>(from);
}

}
