#pragma once
#include "Engine/Locale/Language.h"
#include "Engine/Scene/Component.h"

namespace Engine {

/// Shows a text: what a label needs in order to follow a term.
class ITermTarget {
public:
    virtual ~ITermTarget() = default;
    virtual void ShowTerm(const std::string& translation) = 0;
};

/// Keeps the text of a label at the translation of a term, also when the language changes. The label is a
/// component of the same object; values for the term come from the nearest TermValues.
class TermLabel : public Component {
public:
    static void Describe(TypeBuilder<TermLabel>& type);

    const std::string& Term() const { return m_Term; }
    /// An empty term leaves the label alone.
    void SetTerm(std::string term);
    /// Translates anew.
    void Refresh();

    void Enabled() override;
    void Disabled() override;

private:
    std::string m_Term;
};

/// Values for the "{[Name]}" places in the terms of the labels on this object and below it.
class TermValues : public Component {
public:
    static void Describe(TypeBuilder<TermValues>& type);

    const TermParameters& Values() const { return m_Values; }
    /// The labels follow at once.
    void Set(const std::string& name, std::string value);

private:
    TermParameters m_Values;
};

}
