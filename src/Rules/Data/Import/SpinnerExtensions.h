/*
 * Holds the labels that special spins put on the spinner, as a table of three levels: the asset
 * lists extensions, an extension lists its values, and a value pairs a colour with a text. A
 * caller finds an extension by name, then reads its values by position, from 0 up to Size() - 1.
 */
#pragma once
#include "Engine/Core/Math.h"
#include "TVK/DataStore/Metadata.h"
#include <string_view>

namespace VRN2 {

/// A labelled segment of the spinner.
class SpinnerExtensionValue {
public:
    SpinnerExtensionValue() = default;
    SpinnerExtensionValue(Engine::Color colour, std::string label)
        : m_Colour(colour), m_Label(std::move(label)) {}

    static void Describe(Engine::TypeBuilder<SpinnerExtensionValue>& type);

    const Engine::Color& GetColour() const { return m_Colour; }
    const std::string& ToString() const { return m_Label; }

private:
    Engine::Color m_Colour;
    std::string m_Label;
};

/// The labels of a special spin, one for each number of the spinner.
class SpinnerExtension {
public:
    SpinnerExtension() = default;
    SpinnerExtension(std::string name, std::vector<SpinnerExtensionValue> values)
        : m_SpinnerName(std::move(name)), m_SpinnerExtensionValues(std::move(values)) {}

    static void Describe(Engine::TypeBuilder<SpinnerExtension>& type);

    /// The number n of the spinner stands at n - 1.
    const SpinnerExtensionValue& operator[](int position) const {
        // The bounds check of at() throws std::out_of_range for a bad position. A negative one
        // fails too, since -1 becomes the largest std::size_t. Number 1 of the spinner is read
        // with position 0.
        return m_SpinnerExtensionValues.at(static_cast<std::size_t>(position));
    }
    int Size() const { return static_cast<int>(m_SpinnerExtensionValues.size()); }
    const std::string& ToString() const { return m_SpinnerName; }

private:
    std::string m_SpinnerName;
    std::vector<SpinnerExtensionValue> m_SpinnerExtensionValues;
};

class SpinnerExtensions : public TVK::ImportableDataAsset {
public:
    std::vector<SpinnerExtension> SpinnerExtensionsData;

    static void Describe(Engine::TypeBuilder<SpinnerExtensions>& type);

    const SpinnerExtension* GetSpinnerExtension(std::string_view name) const;
};

}
